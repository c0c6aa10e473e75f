#include "game/run/result/result_prize.h"

#include <algorithm>

#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/tween.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/grade_colors.h"
#include "game/equip/leader_score.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_stage.h"

namespace {

constexpr Vec3 kPlace{-0.05f, 0, -1.7f};  // before hero and boss
constexpr float kAbovePicture = 3.4f, kFallSeconds = 0.32f, kOpenSeconds = 0.45f, kLookSeconds = 0.4f,
                kReadSeconds = 1.1f;

constexpr float kBeforeGlow = -76;  // where a card stands as long as more are to come

/// The picture shakes with it.
void Burst(const Ref<SceneObject>& prefab) {
    Instantiate(prefab, &Harvest::instance().object())->transform.SetLocalPosition(kPlace);
    ResultStage::Shake();
}

Ref<SceneObject> Drop(const Ref<SceneObject>& prefab) {
    const Ref<SceneObject> thing = Instantiate(prefab, &Harvest::instance().object());
    const auto show = [thing](float above) { thing->transform.SetLocalPosition(kPlace + kUp * above); };
    show(kAbovePicture);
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
               &R::medalObject, &R::starText, &R::fallTween, &R::leapTween, &R::cardObject, &R::pictureImage,
               &R::frameImage, &R::nameText, &R::useText, &R::gainRoot, &R::gainPrefab, &R::openObject,
               &R::OnClickOpen>();
}

ResultPrize::Gift ResultPrize::Prize() const {
    if (_content.whoJoins) return {.hero = _content.whoJoins};
    return {.tool = _content.tools.empty() ? nullptr : _content.tools.front()->cachedEquipTableData()};
}

void ResultPrize::AddGain(const std::string& sprite, const std::string& words) {
    const Ref<SceneObject> gain = Instantiate(gainPrefab, gainRoot.Get());
    gain->Find("Icon")->Need<Image>().sprite = LoadNow<Sprite>(sprite);
    SetLocalizedText(gain->Find("Value")->Get<Text>(), words);
}

/// By all tools together, so it stands beside the hero's face: beside a tool it would seem to be what that one is
/// worth, and be another number at the next prize. They are no part of who joins, and stand below him.
void ResultPrize::ShowGains() {
    const std::string& actorId = BattleInstanceManager::instance().playerActor->actorId;
    if (!_content.whoJoins && !_content.tools.empty() && _content.growth.IsFelt())
        AddGain(TableDataManager::instance().FindActorTableData(actorId)->portraitAddress,
                _content.growth.TellAttack());
    if (_content.chest) AddGain("IconPearl", FormatText("+{0:N0}", {FormatValue(_content.chest->chestDiamond)}));
}

auto ResultPrize::Pause(float seconds) {
    return Until([self = Ref<ResultPrize>(this), end = Time::unscaledNow() + seconds] {
        return !self || !self->hurryObject->activeSelf() || Time::unscaledNow() >= end;
    });
}

void ResultPrize::ShowStar(const Gift& gift) {
    constexpr Color kFriend = Color::Hex(0x8CF0A0);
    const auto& [hero, tool] = gift;
    const Asset<Sprite> picture = LoadNow<Sprite>(hero   ? hero->portraitAddress
                                                  : tool ? tool->shotAddress
                                                         : std::string("PicturePearls3"));
    const std::string name = hero   ? GetString("GameUI_PrizeJoins", GetString(hero->lowNameId))
                             : tool ? GetString(tool->nameId)
                                    : GetString("ShopUI_DiamondReward");
    for (const Ref<Image>& image : {starImage, pictureImage}) image->sprite = picture;
    frameImage->color = tool ? GetGradeTitleBarColor(tool->grade) : kFriend;
    for (const Ref<Text>& text : {starText, nameText}) {
        text->color = tool ? GetGradeDropObjectNameColor(tool->grade) : kFriend;
        SetLocalizedText(text, name);
    }
    medalObject->SetActive(hero);
    cardObject->SetActive(false);
    starObject->SetActive(true);
    (_chest ? leapTween : fallTween)->Restart();
}

std::string ResultPrize::TellUse(const Gift& gift) const {
    const auto& [hero, tool] = gift;
    if (hero) return GetString(hero->descId);
    if (!tool) return "";
    return tool->joinsInWith.empty()
               ? GetString("GameUI_PrizeTool", LeaderGrowthOverNone(ToolForSale(*tool)).TellAttack())
               : GetString(tool->joinsInWith);
}

void ResultPrize::ShowCard(const Gift& gift) {
    SetLocalizedText(useText, TellUse(gift));
    starObject->SetActive(false);
    cardObject->SetActive(true);
    const bool isPrize = gift.hero == Prize().hero && gift.tool == Prize().tool;
    cardObject->Need<Rect>().SetAnchoredPosition({0, isPrize ? 0 : kBeforeGlow});
    if (gift.tool) ResultStage::TryOn(*gift.tool);
    SoundManager::instance().PlaySFX("ToolBetter");
}

void ResultPrize::OpenChest() {
    openObject->SetActive(false);
    hurryObject->SetActive(true);  // also for whoever has hurried through what came before
    Burst(burstPrefab);
    std::vector<TweenAnimation*> movements;
    _chest->FindInTree("Lid")->GetAllInChildren(movements);
    for (TweenAnimation* movement : movements) movement->Restart();
    opened();
}

/// It falls, and then one reads what it does.
Routine ResultPrize::Give(Ref<ResultPrize> self, Gift gift) {
    self->ShowStar(gift);
    co_await RealSeconds(kFallSeconds);
    if (!self) co_return;
    ResultStage::Shake();
    SoundManager::instance().PlaySFX("PrizeLands");
    co_await self->Pause(kLookSeconds);
    if (self) self->ShowCard(gift);
}

Routine ResultPrize::Present(Ref<ResultPrize> self) {
    if (self->_content.chest) {
        self->_chest = Drop(self->chestPrefab);
        co_await RealSeconds(kFallSeconds);
        if (!self) co_return;
        Burst(self->dustPrefab);
        self->hurryObject->SetActive(false);
        self->openObject->SetActive(true);
        co_await Until([self] { return !self || self->_opened; });
        if (!self) co_return;
        self->OpenChest();
        co_await RealSeconds(kOpenSeconds);
        if (!self) co_return;
    }
    for (const EquipTableData* tool : self->_content.newTools) {
        self->hurryObject->SetActive(true);  // each touch leads on to the next one
        Routine given = Give(self, {.tool = tool});
        co_await given;
        if (self) co_await self->Pause(kReadSeconds);
        if (!self) co_return;
    }
    Routine given = Give(self, self->Prize());
    co_await given;
    if (!self) co_return;
    self->glowObject->SetActive(false);
    self->ShowGains();
    if (self->_chest) Shrink(self->_chest);
    if (!self->_content.tools.empty()) ResultStage::TryOn(*self->_content.tools.front()->cachedEquipTableData());
}

void ResultPrize::OnClickOpen() {
    _opened = true;
}
