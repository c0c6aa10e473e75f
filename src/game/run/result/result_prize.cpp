/*
 * Plays the arrival of a prize step by step, with Present as the coroutine that sets the order. A
 * chest, if there is one, falls and opens first; then the prize appears alone, lands with a shake,
 * and gives way to the card. All steps read _content, so Prepare has to come before Present.
 * ShowStar also fills the picture, frame and name of the card, which ShowCard relies on. The chest
 * and its burst are hung under Harvest, whose instance must exist by then.
 */
#include "game/run/result/result_prize.h"

#include <vector>

#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/tween.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_stage.h"

namespace {

constexpr Vec3 kPlace{-0.05f, 0, -1.7f};  // before hero and boss
constexpr float kAbovePicture = 3.4f, kFallSeconds = 0.32f, kOpenSeconds = 0.2f, kLookSeconds = 0.3f;

/// The picture shakes with it.
void Burst(const Ref<SceneObject>& prefab) {
    Instantiate(prefab, &Harvest::instance().object())->transform.SetLocalPosition(kPlace);
    ResultStage::Shake();
}

Ref<SceneObject> Drop(const Ref<SceneObject>& prefab) {
    const Ref<SceneObject> thing = Instantiate(prefab, &Harvest::instance().object());
    const auto show = [thing](float above) { thing->transform.SetLocalPosition(kPlace + kUp * above); };
    // Placed at once, so that it does not show at the prefab's own position before the tween first
    // moves it.
    show(kAbovePicture);
    // Unscaled like the clock that Present waits by, or the two would drift apart when game time
    // is slowed or halted.
    Tween::To<float>(thing, kAbovePicture, 0, kFallSeconds, show).SetEase(eEase::InQuad).Unscaled();
    return thing;
}

void Shrink(const Ref<SceneObject>& thing) {
    constexpr float kSeconds = 0.22f;
    Tween::To<float>(thing, 1, 0, kSeconds, [thing](float size) {
        thing->transform.SetLocalScale(Vec3(size));
    }).Unscaled();
}

}  // namespace

void ResultPrize::Describe(Fields& fields) {
    using R = ResultPrize;
    fields.Add<&R::chestPrefab, &R::dustPrefab, &R::burstPrefab, &R::glowObject, &R::starObject, &R::starImage,
               &R::medalObject, &R::fallTween, &R::leapTween, &R::cardObject, &R::pictureImage, &R::frameImage,
               &R::nameText, &R::useText, &R::gainRoot, &R::gainPrefab>();
}

// Somebody who joins goes before a tool, and with neither the prize is Pearls. The star leaps if
// Present has set _chest, and falls otherwise.
void ResultPrize::ShowStar() {
    constexpr Color kFriend = Color::Hex(0x8CF0A0);
    const ActorTableData* hero = _content.whoJoins;
    // Cleared when a hero joins, so that the colours below need to test the tool alone; Pearls
    // thereby share the colour of a friend.
    const EquipTableData* tool = hero ? nullptr : _content.tool;
    const Asset<Sprite> picture = LoadNow<Sprite>(hero   ? hero->portraitAddress
                                                  : tool ? tool->shotAddress
                                                         : std::string("PicturePearls3"));
    const std::string name = hero   ? GetString("GameUI_PrizeJoins", GetString(hero->lowNameId))
                             : tool ? GetString(tool->nameId)
                                    : GetString("ShopUI_DiamondReward");
    for (const Ref<Image>& image : {starImage, pictureImage}) image->sprite = picture;
    frameImage->color = tool ? GetGradeTitleBarColor(tool->grade) : kFriend;
    nameText->color = tool ? GetGradeDropObjectNameColor(tool->grade) : kFriend;
    SetLocalizedText(nameText, name);
    medalObject->SetActive(hero);
    starObject->SetActive(true);
    (_chest ? leapTween : fallTween)->Restart();
}

// Keeps the same order of choice as ShowStar, so text and picture agree. Pearls give an empty
// text, and a tool's joinsInWith, where it is filled, serves as the text key in place of the
// general one.
std::string ResultPrize::TellUse() const {
    if (_content.whoJoins) return GetString(_content.whoJoins->descId);
    if (!_content.tool) return "";
    const std::string& joinsIn = _content.tool->joinsInWith;
    return GetString(joinsIn.empty() ? "GameUI_PrizeTool" : joinsIn);
}

void ResultPrize::ShowCard() {
    SetLocalizedText(useText, TellUse());
    starObject->SetActive(false);
    glowObject->SetActive(false);
    cardObject->SetActive(true);
    if (_content.carried) ResultStage::TryOn(*_content.carried);
    SoundManager::instance().PlaySFX("ToolBetter");
    if (_content.pearls == 0) return;
    const Ref<SceneObject> pearls = Instantiate(gainPrefab, gainRoot.Get());
    pearls->Find("Icon")->Need<Image>().sprite = LoadNow<Sprite>("IconPearl");
    SetLocalizedText(pearls->Find("Value")->Get<Text>(),
                     FormatText("+{0:N0}", {FormatValue(_content.pearls)}));
}

void ResultPrize::OpenChest() {
    Burst(burstPrefab);
    std::vector<TweenAnimation*> movements;
    _chest->FindInTree("Lid")->GetAllInChildren(movements);
    for (TweenAnimation* movement : movements) movement->Restart();
    opened();
}

// Static and holding a Ref, because the page may go away during a wait; self is therefore tested
// after each one before it is used again. Unhurried, the waits add up to 1.14 seconds with a chest
// and 0.62 without.
Routine ResultPrize::Present(Ref<ResultPrize> self) {
    const auto pause = [self](float seconds) {
        // The end is fixed when the pause is made. Once hurryObject is inactive this and all later
        // pauses end early, yet no step is left out, so the card still gets everything. Testing
        // self first keeps the other tests from reaching into a page that is gone.
        return Until([self, end = Time::unscaledNow() + seconds] {
            return !self || !self->hurryObject->activeSelf() || Time::unscaledNow() >= end;
        });
    };
    if (self->_content.chest) {
        self->_chest = Drop(self->chestPrefab);
        // As long as the tween in Drop, so the lid flies when the chest touches the ground.
        co_await pause(kFallSeconds);
        if (!self) co_return;
        self->OpenChest();
        co_await pause(kOpenSeconds);
        if (!self) co_return;
    }
    self->ShowStar();
    // Shake and sound follow this wait and not the tween itself, so fallTween and leapTween have
    // to land within kFallSeconds.
    co_await pause(kFallSeconds);
    if (!self) co_return;
    ResultStage::Shake();
    SoundManager::instance().PlaySFX("PrizeLands");
    co_await pause(kLookSeconds);
    if (!self) co_return;
    self->ShowCard();
    // Only after the card is up, so the chest stays in view while the prize leaps out of it.
    if (self->_chest) Shrink(self->_chest);
}
