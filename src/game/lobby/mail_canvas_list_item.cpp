/*
 * Fills one row of the mail page, folds and unfolds it, and claims its reward. OnCreated reads the
 * two heights from the layout, so it has to run before Initialize, which folds the row to the
 * lower one. From then on OnUpdate moves the height towards whatever the selection asks for and
 * runs the countdown. A claim goes out through PlayFabApiManager, and its callback refreshes the
 * mail badge and then tells the page or reveals the equipment.
 */
#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/equip_box_reward.h"
#include "game/lobby/mail_canvas.h"

namespace {

// Share of the remaining way covered per second: at 60 frames a second a frame covers 15 / 60, a
// quarter of what is left.
constexpr float kUnfoldSpeed = 15;
constexpr float kSnap = 0.1f;
constexpr std::int64_t kOneDay = 24 * 60 * 60 * 1000;
constexpr Color kWhite{1, 1, 1, 1};
constexpr Color kSoonGone{1, 0.54f, 0.54f, 1};
constexpr Color kLater{0.76f, 0.8f, 0.95f, 1};

// A key missing from the text table falls back to `otherwise`, so a letter with an unknown name
// still has a title.
std::string TextOr(const std::string& id, const char* otherwise) {
    return GetString(UIString::instance().HasString(id) ? id : otherwise);
}

}  // namespace

void MailCanvasListItem::Describe(Fields& fields) {
    using M = MailCanvasListItem;
    SelectableListItem::Describe(fields);
    fields.Add<&M::layoutElement, &M::nameText, &M::descRootTransform, &M::descObjectCanvasGroup, &M::remainTimeText,
               &M::descText, &M::noAttachDescText, &M::rewardView, &M::rewardRootObject, &M::alarmRootTransform,
               &M::OnClickButton, &M::OnClickRewardButton>();
}

void MailCanvasListItem::OnCreated() {
    // Unfold overwrites preferredHeight, so the open height has to be kept before the first call.
    _defaultLayoutPreferredHeightMin = layoutElement->minHeight;
    _defaultLayoutPreferredHeightMax = layoutElement->preferredHeight;
}

void MailCanvasListItem::Initialize(const MailCreateInfo& info, int newReceiveDay, std::int64_t validTime) {
    id = info.id;
    receiveDay = newReceiveDay;
    _type = info.tp;
    _value = info.vl;
    _currency = {};
    const bool withReward = !info.tp.empty();
    const int opened = PlayerData::instance().originOpenCount;
    // With an originOpenCount of 4, a letter of day 12 has turn 16. The turn stays 0 as long as
    // the count is 0.
    const int turn = opened > 0 ? newReceiveDay + opened : 0;  // the first one says who brings them
    SetLocalizedText(nameText, TextOr(info.nm, "MailName_None"));
    SetLocalizedText(withReward ? descText : noAttachDescText, TextOr(FindTextInTurn(info.de, turn), "MailDesc_None"));
    descText->object().SetActive(withReward);
    noAttachDescText->object().SetActive(!withReward);
    rewardRootObject->SetActive(withReward);
    // Clears what an earlier letter in this row may have left, as one without a reward starts no
    // countdown of its own.
    remainTimeText->text = "";
    _countdown.Stop();
    if (withReward) {
        SetColors({0.896f, 0.896f, 0.452f, 0.274f}, kWhite, {0.896f, 0.827f, 0, 0.475f});
        _countdown.Start(validTime);
        ShowReward(info);
    } else {
        SetColors({1, 0.392f, 0.392f, 0.274f}, kWhite, {1, 0, 0.392f, 0.427f});
    }
    ShowSelectObject(false);
    // Sets the folded height at once. As the row is not selected, OnUpdate finds it at its goal
    // and nothing glides.
    Unfold(_defaultLayoutPreferredHeightMin);
}

void MailCanvasListItem::ShowReward(const MailCreateInfo& info) {
    // A type other than "cu" is drawn as a box. Only currency goes into _currency, which
    // ClaimCurrency later sends and reports.
    if (info.tp == "cu") {
        rewardView->ShowCurrency(info.vl, info.cn);
        _currency.Add(info.vl, info.cn);
    } else {
        rewardView->ShowEquipBox(info.vl);
    }
    AlarmObject::Show(alarmRootTransform);
    AlarmObject::SetWaiting(alarmRootTransform, true);  // the button that takes all is what calls
}

// ---- Folding

void MailCanvasListItem::OnClickButton() {
    MailCanvas::instance().OnClickListItem(id, receiveDay);
    SoundManager::instance().PlaySFX(IsSelected() ? "GridOff" : "GridOn");
}

void MailCanvasListItem::OnUpdate() {
    SelectableListItem::OnUpdate();
    const float goal = IsSelected() ? _defaultLayoutPreferredHeightMax : _defaultLayoutPreferredHeightMin;
    const float height = layoutElement->preferredHeight;
    // The exact comparison works because the last step lands on the goal itself: within kSnap the
    // height is set to it, where Lerp alone would only come closer.
    if (height != goal) {
        const float next = Lerp(height, goal, Time::unscaledDelta() * kUnfoldSpeed);
        Unfold(std::abs(goal - next) < kSnap ? goal : next);
    }
    remainTimeText->color = _countdown.Remaining() < kOneDay ? kSoonGone : kLater;
    // Goes on only once the time has run out. The row is hidden first, so that the page no longer
    // finds it when it checks whether it is empty.
    if (!_countdown.Update(remainTimeText)) return;
    object().SetActive(false);
    MailCanvas::instance().ShowWhetherEmpty();
}

void MailCanvasListItem::Unfold(float height) {
    layoutElement->preferredHeight = height;
    const float open = InverseLerp(_defaultLayoutPreferredHeightMin, _defaultLayoutPreferredHeightMax, height);
    descRootTransform->transform.SetLocalScale({1, open, 1});
    // The text stays invisible until nine tenths are open, so it is not seen squashed: at 0.95
    // alpha is 0.5, at 1 it is 1.
    descObjectCanvasGroup->alpha = 10 * std::max(0.f, open - 0.9f);
}

void MailCanvasListItem::ComeFrom(float height) {
    contentRectTransform->SetAnchoredPosition({0, height});
}

// ---- Taking the reward

void MailCanvasListItem::OnClickRewardButton() {
    if (_type == "cu") ClaimCurrency();
    if (_type == "be") ClaimEquipBox();
}

void MailCanvasListItem::ClaimCurrency() {
    PlayFabApiManager::instance().RequestReceiveMailPresent(
        id, receiveDay, _type, _currency, "",
        [id = id, day = receiveDay, reward = _currency](bool, const std::string&) {
            DotMainMenuCanvas::RefreshMailAlarmObject(true);
            if (MailCanvas::IsShown()) MailCanvas::instance().OnTaken(id, day, reward);
        });
}

bool MailCanvasListItem::LacksRoom() const {
    return _type == "be" && TimeSpaceData::instance().IsInventoryVisualMax();
}

void MailCanvasListItem::ClaimEquipBox() {
    // Room is checked before anything is rolled or sent, so a full inventory leaves the letter
    // untouched.
    if (LacksRoom()) return EquipSellCanvas::MakeRoom();
    const EquipBoxReward reward = EquipBoxReward::Roll(_value, 1);
    if (reward.listEquipId.empty()) return;
    PlayFabApiManager::instance().RequestReceiveMailPresent(id, receiveDay, _type, {}, reward.listEquipId.front(),
                                                            [reward](bool failure, const std::string& itmRet) {
                                                                // A failed request reveals nothing and leaves the
                                                                // badge as it was.
                                                                if (failure) return;
                                                                DotMainMenuCanvas::RefreshMailAlarmObject(true);
                                                                reward.Reveal(itmRet);
                                                            });
}
