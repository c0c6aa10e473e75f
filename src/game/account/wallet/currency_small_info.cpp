/*
 * Shows both balances and lets a gain count up: the number starts at the old amount and climbs
 * while a countdown runs off, and the icon shrinks from swollen to its normal size. `RefreshInfo`
 * takes over the new amounts, and `OnUpdate` redraws as the countdowns move.
 */
#include "game/account/wallet/currency_small_info.h"

#include <cmath>

#include "engine/device/purchases.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kSwell = 0.15f;
constexpr int kLongest = 9'999'999;  // what has more digits would lie over what stands beside it

std::string Amount(int amount) {
    constexpr double kTenthOfAMillion = 1e5;
    if (amount <= kLongest) return FormatText("{0:N0}", {amount});
    // Rounds down to a tenth: 19,990,000 becomes 199 tenths and reads 19.9M, not 20.0M.
    return FormatText("{0:0.0}M", {std::floor(amount / kTenthOfAMillion) / 10});  // never more than there is
}

}  // namespace

void CurrencySmallInfo::Describe(Fields& fields) {
    using C = CurrencySmallInfo;
    fields.Add<&C::diamondText, &C::goldText, &C::diamondIconTransform, &C::goldIconTransform, &C::OnClickDiamondButton,
               &C::OnClickGoldButton>();
}

void CurrencySmallInfo::OnEnabled() {
    _pearls = _gold = {};
    RefreshInfo();
}

void CurrencySmallInfo::RefreshInfo() {
    Refresh(_pearls, CurrencyData::instance().dia);
    Refresh(_gold, CurrencyData::instance().gold);
    // A running countdown is drawn by `OnUpdate`; without one, the amount has to be drawn here.
    if (!_pearls.left.IsRunning()) Show(_pearls, *diamondText, *diamondIconTransform);
    if (!_gold.left.IsRunning()) Show(_gold, *goldText, *goldIconTransform);
}

void CurrencySmallInfo::OnUpdate() {
    if (_pearls.left.Update()) Show(_pearls, *diamondText, *diamondIconTransform);
    if (_gold.left.Update()) Show(_gold, *goldText, *goldIconTransform);
}

void CurrencySmallInfo::Refresh(Sum& sum, int amount) {
    const int before = std::exchange(sum.amount, amount);
    if (before == amount) return;
    // A negative earlier amount means that none was known, so the first one appears without
    // counting. From 100 to 130 the gain is 30; from 130 to 100 it is 0 and the loss shows at
    // once.
    sum.gain = before < 0 ? 0 : std::max(amount - before, 0);
    sum.left = {};
    if (sum.gain > 0) sum.left.Start(float(sum.gain));
}

void CurrencySmallInfo::Show(const Sum& sum, Text& text, SceneObject& chip) {
    const int left = std::max(sum.left.left(), 0);
    text.text = Amount(sum.amount - left);
    // With 50 left of a gain of 100 the scale is 1 + 0.15 * 50 / 100 = 1.075. The lower bound of 1
    // avoids dividing by zero when there is no gain.
    chip.transform.SetLocalScale(Vec3(1 + kSwell * float(left) / float(std::max(sum.gain, 1))));
}

void CurrencySmallInfo::OnClickDiamondButton() {
    const std::string earned = Purchases::IsOpen() ? "" : '\n' + GetString("GameUI_PearlsEarned");
    TooltipCanvas::Show(true, TooltipCanvas::LeftBottom, GetString("GameUI_DiamondDesc") + earned, 300,
                        diamondIconTransform, kBelowIcon);
}

void CurrencySmallInfo::OnClickGoldButton() {
    TooltipCanvas::Show(true, TooltipCanvas::LeftBottom, GetString("GameUI_GoldDesc"), 300, goldIconTransform,
                        kBelowIcon);
}
