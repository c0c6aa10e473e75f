#include "game/run/result/result_prize.h"

#include <algorithm>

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
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/grade_colors.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_stage.h"

namespace {

constexpr Vec3 kPlace{-0.05f, 0, -1.7f};  // before hero and boss
constexpr float kAbovePicture = 3.4f, kFallSeconds = 0.32f, kOpenSeconds = 0.45f, kLookSeconds = 0.4f;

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
               &R::frameImage, &R::nameText, &R::useText, &R::gainRoot, &R::gainPrefab, &R::alsoObject, &R::openObject,
               &R::OnClickOpen>();
}

const EquipTableData* ResultPrize::Tool() const {
    const bool isPrize = !_content.whoJoins && !_content.tools.empty();
    return isPrize ? _content.tools.front()->cachedEquipTableData() : nullptr;
}

void ResultPrize::ShowGain(SceneObject& gain, const std::string& sprite, const std::string& words) {
    gain.Find("Icon")->Need<Image>().sprite = LoadNow<Sprite>(sprite);
    SetLocalizedText(gain.Find("Value")->Get<Text>(), words);
}

void ResultPrize::AddGain(const std::string& sprite, const std::string& words) {
    ShowGain(*Instantiate(gainPrefab, gainRoot.Get()), sprite, words);
}

/// One sum for all of them: the Landing will show the same. What helps nobody lies in the Loft and says nothing here.
void ResultPrize::ShowTools() {
    if (_content.tools.empty() || _content.growth.HitsHarder() <= 0) return;
    const EquipTableData& best = *_content.tools.front()->cachedEquipTableData();
    const std::string growth = _content.growth.TellAttack();
    if (!_content.whoJoins) return AddGain(best.shotAddress, growth);
    const int more = int(_content.tools.size()) - 1;
    const std::string found =
        GetString(more > 0 ? "GameUI_AlsoFoundTools" : "GameUI_AlsoFound", GetString(best.nameId), more);
    ShowGain(*alsoObject, best.shotAddress, found + '\n' + growth);
    alsoObject->SetActive(true);
}

auto ResultPrize::Pause(float seconds) {
    return Until([self = Ref<ResultPrize>(this), end = Time::unscaledNow() + seconds] {
        return !self || !self->hurryObject->activeSelf() || Time::unscaledNow() >= end;
    });
}

void ResultPrize::ShowStar() {
    constexpr Color kFriend = Color::Hex(0x8CF0A0);
    const ActorTableData* hero = _content.whoJoins;
    const EquipTableData* tool = Tool();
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
    starObject->SetActive(true);
    (_chest ? leapTween : fallTween)->Restart();
}

std::string ResultPrize::TellUse() const {
    if (_content.whoJoins) return GetString(_content.whoJoins->descId);
    const EquipTableData* tool = Tool();
    if (!tool) return "";
    const EquipTableData* promised =
        _content.chest ? nullptr : DropManager::instance().PromisePrize(StageManager::instance().playChapter);
    if (promised && promised->nameId != tool->nameId)
        return GetString("GameUI_PrizeInstead", GetString(promised->nameId));
    return GetString(tool->joinsInWith.empty() ? "GameUI_PrizeTool" : tool->joinsInWith);
}

void ResultPrize::ShowCard() {
    SetLocalizedText(useText, TellUse());
    ShowTools();
    if (_content.chest) AddGain("IconPearl", FormatText("+{0:N0}", {FormatValue(_content.chest->chestDiamond)}));
    glowObject->SetActive(false);
    starObject->SetActive(false);
    cardObject->SetActive(true);
    if (_chest) Shrink(_chest);
    if (!_content.tools.empty()) ResultStage::TryOn(*_content.tools.front()->cachedEquipTableData());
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
    self->ShowStar();
    co_await RealSeconds(kFallSeconds);
    if (!self) co_return;
    ResultStage::Shake();
    SoundManager::instance().PlaySFX("PrizeLands");
    co_await self->Pause(kLookSeconds);
    if (!self) co_return;
    self->ShowCard();
}

void ResultPrize::OnClickOpen() {
    _opened = true;
}
