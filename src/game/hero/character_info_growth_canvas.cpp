/*
 * Fills the page on which a hero gains levels. RefreshInfo takes the selected hero's table row,
 * stores _actorId and _cost, and then calls the partial refreshes, which build on these two.
 * RefreshStatus shows what he is and what the next step would give him; RefreshRequired turns
 * _cost into the bar, the price button and its badge. The button may stand for a level, a limit
 * break or practice, or show that he is at his maximum. Heroes who are not owned are shown as
 * well, so their CharacterData can be null.
 */
#include "game/hero/character_info_growth_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/experience_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/color_util.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/power_source.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_pack_icon.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/growth_step.h"
#include "game/hero/other_growth.h"
#include "game/showcase/element_mark.h"
#include "game/showcase/hero_score.h"

namespace {

// Indexed by grade, from 0 to 2. For a grade outside that range RefreshInfo leaves the colour as
// it was.
constexpr Color kGradeColors[] = {{0.5f, 0.5f, 0.5f}, {0, 0.51f, 1}, {1, 0.5f, 0}};

/// Why his next level is so cheap.
std::string TellLesson(const std::string& actorId) {
    // Expects an owned hero, since his data is used directly. If the highest level is 12, a hero
    // of level 7 gets a text that names 12, and one of level 12 gets none.
    const int highest = HighestHeroLevel();
    return PlayerData::instance().GetCharacterData(actorId)->powerLevel < highest ? GetString("HeroUI_Learns", highest)
                                                                                  : "";
}

}  // namespace

void CharacterInfoGrowthCanvas::Describe(Fields& fields) {
    using C = CharacterInfoGrowthCanvas;
    fields.Add<&C::gradeBackImage, &C::gradeText, &C::nameText, &C::descText, &C::powerSourceText, &C::powerSourceMark,
               &C::experienceRewardGroupObject, &C::swapButton, &C::ultimateSkillMark, &C::ultimateText,
               &C::packIconList, &C::limitBreakRectObject, &C::limitBreakLevelText, &C::powerLevelNameText,
               &C::powerLevelText, &C::nextPowerLevelArrow, &C::nextPowerLevelText, &C::hpText, &C::atkText,
               &C::hpGainText, &C::attackGainText, &C::sliderRectObject, &C::ppSlider, &C::sliderFillImage, &C::ppText,
               &C::balanceButtonObject, &C::priceButton, &C::priceNameText, &C::alarmRootTransform, &C::afterMaxText,
               &C::otherGrowth, &C::OnClickLevelUpButton, &C::OnClickMainCharacter, &C::OnClickExperience,
               &C::OnClickBalanceButton, &C::OnClickStoryButton, &C::OnClickRatings, &C::OnClickUltimate,
               &C::OnClickLevelPack1Button, &C::OnClickLevelPack2Button, &C::OnClickGaugeDetailButton>();
}

void CharacterInfoGrowthCanvas::RefreshInfo() {
    const ActorTableData* row =
        TableDataManager::instance().FindActorTableData(CharacterListCanvas::instance().selectedActorId());
    // An unknown id changes nothing: the page and _actorId stay with the hero shown before.
    if (!row) return;
    _actorId = row->actorId;
    gradeBackImage->object().parent()->SetActive(ContentsManager::HaveElementsCounted());
    if (row->grade >= 0 && row->grade < 3) gradeBackImage->color = kGradeColors[row->grade];
    SetLocalizedText(gradeText, GetString("GameUI_CharGrade" + std::to_string(row->grade)));
    SetLocalizedText(nameText, GetString(row->nameId));
    SetLocalizedText(descText, GetString(row->descId));
    SetLocalizedText(powerSourceText, GetString(PowerSource::Index2Name(row->powerSource)));
    powerSourceMark->Show(row->powerSource);
    ultimateSkillMark->Show(row->powerSource);
    SetLocalizedText(ultimateText, GetString(row->ultimateId));
    experienceRewardGroupObject->SetActive(ContentsManager::IsOpen(ContentsManager::Research) &&
                                           !ExperienceData::instance().IsRewarded(_actorId));
    // Flat for whoever cannot be made the main hero now: he is not owned, or he already is the
    // one.
    swapButton->flat =
        !PlayerData::instance().ContainsActor(_actorId) || PlayerData::instance().mainCharacterId == _actorId;
    // Must be set before the refreshes below, as RefreshStatus and RefreshRequired choose what to
    // show by its step.
    _cost = PowerLevelCost::Of(_actorId);
    RefreshExclusivePacks();
    RefreshStatus();
    RefreshRequired();
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_actorId);
    // HasMorePages looks at all heroes, so this part appears for every owned hero as soon as one
    // of them has points or a mastery.
    otherGrowth->object().SetActive(character && CharacterInfoCanvas::HasMorePages());
    // Being active repeats the condition of the line above, so character is not null here.
    if (otherGrowth->object().activeSelf()) otherGrowth->Show(*character);
}

void CharacterInfoGrowthCanvas::RefreshExclusivePacks() {
    // All icons are hidden first, and those that find a pack are filled again, so none is left
    // over from the hero shown before.
    for (const Ref<CharacterInfoPackIcon>& icon : packIconList) icon->object().SetActive(false);
    const TableDataManager& tables = TableDataManager::instance();
    const int maxLevel = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxStageLevel");
    std::size_t used = 0;
    // The counter moves on only when a pack is found, so levels without one leave no gap. With two
    // icons and packs at levels 3, 9 and 20, the first two are shown and the search stops at 9.
    for (int level = 1; level <= maxLevel && used < packIconList.size(); ++level) {
        const std::string* packId = tables.FindActorLevelPackByLevel(_actorId, level);
        const LevelPackTableData* pack = packId ? tables.FindLevelPackTableData(*packId) : nullptr;
        if (pack) packIconList[used++]->Initialize(*pack, level);
    }
}

void CharacterInfoGrowthCanvas::RefreshStatus() {
    PlayerActor* model = BattleInstanceManager::instance().GetCachedPlayerActor(_actorId);
    // Without the actor there is no status to read, and the texts stay as they were.
    if (!model) return;
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_actorId);
    ActorStatus& status = *model->actorStatus;
    const int limitBreakLevel = character ? character->limitBreakLevel : 0;
    // After a first limit break the name also tells the highest level he can reach at present.
    SetLocalizedText(powerLevelNameText, limitBreakLevel > 0 ? GetString("GameUI_CharLbPower", status.powerLevel,
                                                                         character->maxPowerLevelOfCurrentLimitBreak())
                                                             : GetString("GameUI_CharPower", status.powerLevel));
    powerLevelText->text = std::to_string(status.powerLevel);
    // An owned hero is rated by his data; for any other the plain attack and health of his model
    // are converted for display.
    const HeroScore score = character ? HeroScore::Of(*character)
                                      : HeroScore{StatusBase::GetDisplayAttack(status.GetValue(eActorStatus::Attack)),
                                                  StatusBase::GetDisplayMaxHp(status.GetValue(eActorStatus::MaxHp))};
    hpText->text = score.HpText();
    atkText->text = score.AttackText();

    // The step alone is not enough: growth is worked out from the hero's own data, which only an
    // owned hero has.
    const bool hasNext = character && _cost.step == PowerLevelCost::Level;
    const HeroGrowth growth = hasNext ? HeroGrowth::ByNextLevel(*character) : HeroGrowth{};
    // Ratings hardly move while a level makes blows half as hard again: beside such a promise they would look like a
    // lie.
    for (const Ref<Text>& rating : {hpText, atkText}) rating->object().parent()->SetActive(!hasNext);
    SetLocalizedText(hpGainText, hasNext ? growth.TellHpOfLevel() : "");
    SetLocalizedText(attackGainText, hasNext ? growth.TellAttack() : "");
    nextPowerLevelText->object().SetActive(hasNext);
    nextPowerLevelArrow->SetActive(hasNext);
    const bool waitsForBreak = character && _cost.step == PowerLevelCost::LimitBreak;
    limitBreakRectObject->SetActive(waitsForBreak);
    if (waitsForBreak)
        SetLocalizedText(limitBreakLevelText,
                         GetString("HeroUI_LevelsAfterBreak", character->maxPowerLevelOfCurrentLimitBreak(1)));
    // Only clears the line. RefreshRequired fills it again where there is something to tell, so it
    // has to run after this method.
    priceButton->ShowGain("");
    if (hasNext) nextPowerLevelText->text = std::to_string(status.powerLevel + 1);
}

void CharacterInfoGrowthCanvas::RefreshRequired() {
    const bool owned = PlayerData::instance().ContainsActor(_actorId);
    const bool isLevel = _cost.step == PowerLevelCost::Level;
    AlarmObject::Hide(alarmRootTransform);
    balanceButtonObject->SetActive(CanScalesHelp());

    // Only a level that lacks points counts as not full; a limit break and the maximum are full by
    // definition.
    const bool isFull = !isLevel || _cost.HasEnoughPp();
    // The bar disappears when a level has all its points, because only the price is left then. It
    // stays for a limit break and at the maximum.
    sliderRectObject->SetActive(owned && !(isLevel && isFull));
    // The division is reached only while points for a level are missing: 30 of 40 fill the bar to
    // 0.75.
    ppSlider->SetValue(isFull ? 1 : float(_cost.havePp) / float(_cost.needPp));
    sliderFillImage->color = _cost.step == PowerLevelCost::LimitBreak ? ColorUtil::halfGray() : Color();
    ppText->text = isLevel && !isFull
                       ? GetString("GameUI_SpacedFraction", _cost.havePp, _cost.needPp)
                       : GetString(_cost.step == PowerLevelCost::Max ? "GameUI_OverPp" : "GameUI_NowPp", _cost.havePp);

    // Nothing is left to buy, so the method ends here with a hint at what comes next: more
    // research while its level is below the maximum, or else another hero.
    if (_cost.step == PowerLevelCost::Max) {
        const bool hasPages = PlayerData::instance().researchLevel <
                              BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxResearchLevel");
        SetLocalizedText(afterMaxText, GetString(hasPages ? "HeroUI_NextForAlmanac" : "HeroUI_NextHero"));
        return priceButton->ShowMax();
    }
    // Practice takes the place of the level's price when an owned hero lacks points. An offer
    // counts only with a price above 0; otherwise the usual price below is shown.
    _practice = owned && !isFull ? PracticeOffer::Of(_actorId) : PracticeOffer();
    if (_practice.price > 0) {
        priceButton->Show(_practice.currencyType, _practice.price);
        if (_practice.TakesPearls()) priceButton->Need<ButtonFace>().flat = true;
        // Points above 0 mean that the payment brings practice directly, and the gain can be told.
        // Otherwise the button is named for opening a box.
        SetLocalizedText(priceNameText, GetString(_practice.points > 0 ? "HeroUI_Practise" : "HeroUI_OpenBox"));
        return priceButton->ShowGain(_practice.points > 0 ? TellPractice(_actorId, _practice.points, false)
                                                          : GetString("HeroUI_ForPractice"));
    }
    // Also reached by a level whose points are missing but for which there is no practice on
    // offer; the last argument tells the button so.
    priceButton->Show(_cost.currencyType, _cost.price, !owned || !isFull);
    SetLocalizedText(priceNameText, GetString(isLevel ? "HeroUI_LevelUp" : "HeroUI_LimitBreak"));
    // Asked only for owned heroes, as TellLesson needs their data.
    if (isLevel && owned) priceButton->ShowGain(TellLesson(_actorId));
    if (!isLevel) {
        const CharacterData& character = *PlayerData::instance().GetCharacterData(_actorId);
        // The gain is the distance between the limit after the next break and the present one:
        // from 20 to 30 it is 10 levels.
        const int levels = character.maxPowerLevelOfCurrentLimitBreak(1) - character.maxPowerLevelOfCurrentLimitBreak();
        priceButton->ShowGain(GetString("HeroUI_BreakGain", levels));
    }
    if (!owned || !(_cost.IsLevelForSale() || _cost.CanBreak())) return;
    AlarmObject::Show(alarmRootTransform, false, false, true);
    // Only the price of a level is weighed against what can be spared; the badge of a limit break
    // never waits.
    AlarmObject::SetWaiting(alarmRootTransform, isLevel && !GrowthStep::IsSpare(_actorId, _cost.price));
}
