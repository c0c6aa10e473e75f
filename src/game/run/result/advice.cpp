#include "game/run/result/advice.h"

#include <algorithm>

#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/lost_tries.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/sure_hero.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"
#include "game/run/return_scroll_point.h"
#include "game/run/swap_canvas.h"
#include "game/shop/cash_shop_canvas.h"

namespace {

constexpr const char* kToLevel = "GameUI_ToLevel";

/// He owns some, and has come past a well.
bool HasForgottenLine() {
    const StageManager& stage = StageManager::instance();
    return stage.IsUsableReturnScroll() && !stage.IsSavedReturnScrollPoint() && ReturnScrollPoint::Exists();
}

/// Each boss has a rule of his own.
const MapTableData* MapOfBoss() {
    const std::string map = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    return StageManager::instance().bossStage() ? BattleInstanceManager::instance().GetCachedMapTableData(map)
                                                : nullptr;
}

/// What would have helped against whatever felled him.
std::string AgainstCause() {
    if (HasForgottenLine()) return GetString("GameUI_AdviceTowLine");
    const HurtCauses& causes = HurtCauses::instance();
    if (const std::string own = causes.OwnAnswerToWorst(); !own.empty()) return own;
    const eHurtBy cause = causes.worst();
    const MapTableData* map = MapOfBoss();
    const bool isByBoss = map && !map->descriptionId.empty() && !causes.isBySmallFoe();
    if (isByBoss && cause == eHurtBy::Amount) return GetString(map->descriptionId);
    if (isByBoss || cause == eHurtBy::Lasting || cause == eHurtBy::Trap) return causes.AnswerToWorst();
    return GetString(FindTextInTurn(cause == eHurtBy::Shot    ? "GameUI_AdviceShot"
                                    : cause == eHurtBy::Touch ? "GameUI_AdviceTouch"
                                                              : "GameUI_AdviceRed",
                                    StageManager::instance().playChapter));
}

/// Of foes only bosses are named: others he may not know by name.
std::string TellFall() {
    const MapTableData* map = HurtCauses::instance().isBySmallFoe() ? nullptr : MapOfBoss();
    return map && !map->nameId.empty() ? GetString("GameUI_FelledBy", GetString(map->nameId), AgainstCause())
                                       : AgainstCause();
}

/// On the whole walk, not only in this stage: a boss behind his shield looks unhurt, too.
bool HasHurtNobody() {
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    return StageManager::instance().playerExp() == 0 && DropManager::instance().stackDropExp() == 0 &&
           std::all_of(monsters.begin(), monsters.end(), [](const Ref<MonsterActor>& monster) {
               return !monster || monster->actorStatus->GetHPRatio() >= 1;
           });
}

Action Page(const char* screen) {
    return [screen] { UIInstanceManager::instance().ShowCanvasAsync(screen); };
}

Advice Tell(const std::string& actorId, const std::string& id, const char* button = nullptr, Action lead = {}) {
    return {GetString(id, CharacterData::GetLowNameByActorId(actorId)), button, std::move(lead)};
}

/// To the list, where he is chosen. Who leads stands on the Landing anyway.
Advice ForOther(std::string words, const CharacterData& other) {
    if (other.actorId == PlayerData::instance().mainCharacterId) return {std::move(words)};
    return {std::move(words), "GameUI_ToHeroes", [id = other.actorId] { SwapCanvas::ShowFor(id); }};
}

/// Whose levels are many more. That his own are few sends nobody anywhere: what to do against the blow does more.
Advice ForStrength(const CharacterData& hero) {
    const auto& heroes = PlayerData::instance().listCharacterData;
    const CharacterData& strongest = **std::max_element(
        heroes.begin(), heroes.end(), [](const auto& a, const auto& b) { return a->powerLevel < b->powerLevel; });
    constexpr int kWorthIt = 2;  // levels; one is gained as quickly
    if (PlayerData::instance().swappable() && strongest.powerLevel >= hero.powerLevel + kWorthIt)
        return ForOther(
            GetString("GameUI_AdviceHero", CharacterData::GetLowNameByActorId(strongest.actorId), strongest.powerLevel),
            strongest);
    return {};
}

/// Where this place weakens him.
Advice ForSpared(const CharacterData& hero) {
    const StagePenaltyTableData* penalty = BattleInstanceManager::instance().playerActor->currentStagePenaltyTableData;
    if (!penalty || !PlayerData::instance().swappable() ||
        !PlayerActor::IsPenaltyForPowerSource(*penalty, hero.actorId))
        return {};
    const CharacterData* spared = FindSpared(*penalty, hero);
    return spared ? ForOther(TellWhoFitsHere(*penalty, hero.actorId), *spared) : Advice();
}

/// Somebody else may lead by then.
void OfferLevel() {
    if (PowerLevelCost::Of(PlayerData::instance().mainCharacterId).IsLevelForSale()) CharacterListCanvas::ShowLeader();
}

/// What makes that hero stronger at once, what costs nothing first.
std::vector<Advice> WaysToGrow(const std::string& actorId) {
    std::vector<Advice> ways;
    // Then the Landing offers the level, with all that the gold is enough for.
    if (IsBestWorthATap())
        ways.push_back({GetString("GameUI_AdviceTools", CharacterData::GetLowNameByActorId(actorId)), "GameUI_UseTools",
                        &ToolChoice::TakeBestOrAsk, true});
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const int onScales = hero ? PracticeOffer::LevelsOnScales(*hero).last : 0;
    if (hero && (onScales > 0 || PowerLevelCost::Of(actorId).IsLevelForSale())) {
        const int level = std::max({LevelsInReach::AtOnce(*hero).last, hero->powerLevel + 1, onScales});
        ways.push_back({GetString("GameUI_AdviceLevel", CharacterData::GetLowNameByActorId(actorId), level), kToLevel,
                        &OfferLevel, true});
    }
    if (CashShopCanvas::IsBoxForBeginner() && SureHero::IsInBox())
        ways.push_back(Tell(actorId, "GameUI_AdviceHeroBox", "GameUI_ToBox", &CashShopCanvas::ShowForBox));
    return ways;
}

/// For which the Landing calls, too.
bool HasGifts() {
    return !ContentsManager::IsTutorialChapter() && MailData::instance().IsWorthAVisit();
}

Advice TellOfLetters(const std::string& actorId) {
    return Tell(actorId, "GameUI_AdviceLetters", "GameUI_ToLetters", Page("MailCanvas"));
}

/// Else he opens them by himself.
bool IsNewToLetters() {
    constexpr int kLastChapter = 3;
    return HasGifts() && PlayerData::instance().highestPlayChapter <= kLastChapter;
}

}  // namespace

Advice Advice::ToGrow(const std::string& actorId) {
    std::vector<Advice> ways = WaysToGrow(actorId);
    if (IsNewToLetters()) ways.push_back(TellOfLetters(actorId));
    if (ways.empty()) return {};
    const int ignored = std::max(LostTries::Count() - 1, 0);  // whoever falls again hears of the next one
    return ways[std::size_t(ignored) % ways.size()];
}

/// The gold and the button tell of a level that waits. The words say something else.
Advice Advice::After(bool won) {
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const int chapter = StageManager::instance().playChapter;
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(player.actorId);
    const auto tell = [&](const std::string& id) { return Tell(player.actorId, id); };
    if (hero && PlayerData::instance().HasOutgrown(chapter, hero->powerLevel)) return tell("GameUI_AdviceOutgrown");
    if (won) {
        std::vector<Advice> ways = WaysToGrow(player.actorId);
        if (!ways.empty() && ways.front().button == kToLevel) ways.front().words.clear();
        if (!ways.empty()) return ways.front();
        Advice letters = IsNewToLetters() ? TellOfLetters(player.actorId) : Advice{};
        letters.words.clear();  // there he reads what lies ahead
        return letters;
    }
    const bool learns = chapter < 2;
    if (learns && HasHurtNobody()) return tell("GameUI_AdviceStrike");
    if (learns && player.actorStatus->GetSPRatio() >= 1) return tell("GameUI_AdviceUltimate");
    if (Advice spared = hero ? ForSpared(*hero) : Advice{}; !spared.words.empty()) return spared;
    Advice advice = ToGrow(player.actorId);
    if (!advice.lead && !HasForgottenLine()) {
        if (Advice strength = hero ? ForStrength(*hero) : Advice{}; !strength.words.empty()) return strength;
        // Foes of Open Water match whoever comes: nothing in a letter is worth the way home.
        if (HasGifts() && !StageManager::IsOnOpenWater()) advice = TellOfLetters(player.actorId);
    }
    advice.words = TellFall();  // where to grow the button says
    return advice;
}
