// What becomes of the tools that he has won: he says it where they lie before him, and not once more at home. Then
// where he goes from there.

#include <optional>
#include <utility>
#include <vector>

#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/unseen_heroes.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/growth_promise.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/worn_tools.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/hero/level_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/light_bearer_canvas.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/result_prize.h"
#include "game/run/result/result_stage.h"
#include "game/run/result/tool_pair.h"
#include "game/run/sea_wish.h"
#include "game/run/way_on.h"

namespace {

constexpr float kWholeRow = 600, kBesideButton = 250, kNewsBesideButton = 330;

}  // namespace

/// What the last boss has left fights along on the next road, so everybody sees at once what it does. Where somebody
/// joins he is the news, and the tool that the player knows is kept unless he would hit harder with the other one.
EquipDataPtr BattleResultCanvas::FindToolToCarry() const {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    if (!_clear || !tools.grantNewEquip || !ContentsManager::IsOpen(ContentsManager::TimeSpace)) return nullptr;
    if (HasPrize() && !_whoJoins && !_listGrantItem.empty()) {
        const EquipTableData* prize = _listGrantItem.front()->cachedEquipTableData();
        const EquipDataPtr stronger = tools.FindStrongerEquip(prize->equipType);
        if (!prize->joinsInWith.empty() && stronger && stronger->cachedEquipTableData() == prize) return stronger;
    }
    const std::vector<EquipDataPtr> choice = ToolChoice::Find();
    if (choice.empty()) return nullptr;
    const bool isFirstKnown = choice.front()->cachedEquipTableData() == WornTools::FindCarried();
    const EquipDataPtr known = isFirstKnown ? choice.front() : choice.back();
    const EquipDataPtr other = isFirstKnown ? choice.back() : choice.front();
    return !_whoJoins || ToolChoice::IsStronger(*other, *known) ? other : known;
}

/// Nobody is stopped for it: he keeps the one that he knows, and the new one is a touch away.
void BattleResultCanvas::OfferOtherTool() {
    if (!_otherTool) return;
    if (HasPrize()) {
        prize->cardObject->SetActive(false);
        toolPair->question->SetActive(true);
    }
    toolPair->Offer(_otherTool, _carriedTool, [this](const EquipDataPtr& taken) {
        if (taken != _carriedTool) std::swap(_carriedTool, _otherTool);
        ResultStage::TryOn(*_carriedTool->cachedEquipTableData());
        TellGrowthOfAll();
    });
}

/// The tools that he has won, and the levels that the golden button buys.
std::string BattleResultCanvas::TellCauseOfGrowth(int level, bool areToolsFelt) const {
    std::vector<std::string> tools;
    for (const auto& [slot, tool] : ToolChoice::StandsWith(_carriedTool))
        if (tool != TimeSpaceData::instance().GetEquippedDataByType(slot))
            tools.push_back(tool->cachedEquipTableData()->nameId);
    const std::string ofLevel = level > 0 ? GetString("GameUI_WithLevel", level) : "";
    const bool hasRoom = _tellsGrowthByGold || !leadObject->activeSelf();
    if (!areToolsFelt || tools.empty() || (!hasRoom && level > 0)) return ofLevel;
    // Beside a level the number would be cut off, and beside the question for it he would seem to have to carry it.
    const bool isNamed = tools.size() == 1 && hasRoom && level == 0 && !_otherTool;
    const std::string ofTools =
        isNamed ? GetString("GameUI_WithTool", GetString(tools.front())) : GetString("GameUI_WithTools");
    return ofLevel.empty() ? ofTools : GetString("GameUI_WithBoth", ofLevel, ofTools);
}

/// In one line. By the boss who stands beside him, if he has felled that one himself.
std::string BattleResultCanvas::TellGrowth(int level, bool areToolsFelt, const HeroGrowth& growth) const {
    const std::string& walker = BattleInstanceManager::instance().playerActor->actorId;
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(walker);
    const auto strength = [&](const HeroScore& score) { return FoeAhead::Hero::Rated(*hero, score.attack, score.hp); };
    const auto boss = _nextChapter && hero && PlayerData::instance().mainCharacterId == walker
                          ? FoeAhead::FindLastBoss(strength(growth.before), strength(growth.after))
                          : std::nullopt;
    if (!boss) return GetString("GameUI_GrowthWith", TellCauseOfGrowth(level, areToolsFelt), growth.TellMost());
    GrowthPromise::instance().Remember(GrowthPromise::Words{
        GrowthPromise::Boss, GetString("GameUI_BossTook", boss->name, boss->toFell.before, boss->toFell.after)});
    return GetString("GameUI_BossTookWith", boss->name, boss->toFell.before,
                     TellCauseOfGrowth(level, areToolsFelt && level == 0), boss->toFell.after);
}

/// One line for all of it: below the gold, as that pays for it, or with the face of whoever leads, as it would seem to
/// come from the next road beside the name of that.
void BattleResultCanvas::TellGrowthOfAll() {
    const WayOn::Growth levels = _walksOn && !IsSomebodySent() ? WayOn::FindGrowth(_carriedTool) : WayOn::Growth();
    const HeroGrowth tools = LeaderGrowthWith(ToolChoice::StandsWith(_carriedTool));
    const ActorTableData* leader =
        TableDataManager::instance().FindActorTableData(PlayerData::instance().mainCharacterId);
    clearRewardText->Need<FitText>().most = leadObject->activeSelf() ? kNewsBesideButton : kWholeRow;
    const bool isRowFree = _clear || clearRewardText->text.empty();  // whoever has fallen reads what still waits there
    const bool isTold = leader && isRowFree && (levels.price > 0 || (_clear && tools.IsFelt()));
    growthObject->SetActive(isTold && !_tellsGrowthByGold);
    if (isTold || _otherTool) clearRewardObject->SetActive(false);
    const std::string words =
        isTold ? TellGrowth(levels.level, tools.IsFelt(), levels.price > 0 ? levels.more : tools) : "";
    _growthByGold = _tellsGrowthByGold ? words : "";
    if (_tellsGrowthByGold) return ShowGoal(DropManager::instance().GetStackedDropGold());
    if (!isTold) return;
    growthImage->sprite = LoadNow<Sprite>(leader->portraitAddress);
    growthText->Need<FitText>().most = leadObject->activeSelf() ? kBesideButton : kWholeRow;
    SetLocalizedText(growthText, words);
}

/// In the place of how far the next level is.
void BattleResultCanvas::TellByGold() const {
    constexpr Color kGrowth = Color::Hex(0x8CF0A0);
    levelGoal->gauge->object().SetActive(false);
    levelGoal->wordsText->color = kGrowth;
    SetLocalizedText(levelGoal->wordsText, _growthByGold);
}

/// So wide is the other button, and what leads on takes the rest. 0: all.
void BattleResultCanvas::ShowBeside(float width) {
    constexpr float kBetweenTwo = 12;
    Rect &keep = keepObject->Need<Rect>(), &exit = exitGroupObject->Need<Rect>();
    const Rect& home = homeObject->Need<Rect>();
    const float left = homeObject->activeSelf() ? home.offsetMax().x + kBetweenTwo : home.offsetMin().x;
    keep.SetOffsets({left, keep.offsetMin().y}, {left + width, keep.offsetMax().y});
    exit.SetOffsets({width > 0 ? left + width + kBetweenTwo : left, exit.offsetMin().y}, exit.offsetMax());
    exitGroupObject->SetActive(true);
    keepObject->SetActive(width > 0);  // the later one hears the back key
}

void BattleResultCanvas::HideWays() {
    for (const Ref<SceneObject>& button : {exitGroupObject, keepObject, homeObject, leadObject})
        button->SetActive(false);
}

/// He has come with this road, and nobody introduces him any more.
bool BattleResultCanvas::TakesAlong() const {
    return _whoJoins && !UnseenHeroes::IsIntroduced(*_whoJoins) &&
           PlayerData::instance().ContainsActor(_whoJoins->actorId);
}

/// One touch, and he walks next; another one, and whoever has won does.
void BattleResultCanvas::OfferNewcomer() {
    const std::string& walker = BattleInstanceManager::instance().playerActor->actorId;
    const bool isTaken = PlayerData::instance().mainCharacterId == _whoJoins->actorId;
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);  // whoever is not taken has been answered
    clearRewardObject->SetActive(false);
    SetLocalizedText(leadText, GetString("GameUI_TakeInstead",
                                         CharacterData::GetLowNameByActorId(isTaken ? walker : _whoJoins->actorId)));
    leadObject->SetActive(true);
    TellGrowthOfAll();
}

void BattleResultCanvas::TakeOtherHero() {
    const std::string& walker = BattleInstanceManager::instance().playerActor->actorId;
    const bool isTaken = PlayerData::instance().mainCharacterId == _whoJoins->actorId;
    PlayFabApiManager::instance().RequestSelectMainCharacter(isTaken ? walker : _whoJoins->actorId, Bind([this] {
                                                                 ShowWayOn();
                                                                 OfferNewcomer();
                                                             }));
}

/// By the sign before Open Water. Then it is asked who walks, and who takes which level.
bool BattleResultCanvas::IsSomebodySent() {
    return !GatePillar::IsClearRoadAhead() && SeaWish::WhoIsSent();
}

/// To whoever waits, or onto the next road. There the button names the level that it buys, and the price; whoever keeps
/// his gold goes by the house.
void BattleResultCanvas::ShowWayOn() {
    constexpr float kQuiet = 196;
    std::string way = GetString("GameUI_BackToLobby"), other;
    const bool hasCompany = (_whoJoins && !TakesAlong()) || EventManager::instance().HasCompany();
    _walksOn = (_clear || _advice.isOnTheWay) && !hasCompany && !IsBesideRoad() && WayOn::IsOpen();
    homeObject->SetActive(_walksOn);
    PriceButton& exit = exitGroupObject->Need<PriceButton>();
    exit.HidePrice();
    if (_walksOn) {
        way = _clear ? GatePillar::TellWhereTo() : GetString("SystemUI_TryAgain");
        if (const WayOn::Growth growth = WayOn::FindGrowth(_carriedTool); growth.price > 0 && !IsSomebodySent()) {
            way = GetString("GameUI_LevelAndGo", growth.level,
                            CharacterData::GetLowNameByActorId(PlayerData::instance().mainCharacterId));
            exit.Show(CurrencyData::Gold, growth.price);
        }
    } else if (_whoJoins && !TakesAlong()) {
        way = GetString("GameUI_TryHero", GetString(_whoJoins->lowNameId));
        other = GetString("SystemUI_Later");
    }
    SetLocalizedText(exitGroupObject->GetInChildren<Text>(), way);
    SetLocalizedText(keepObject->GetInChildren<Text>(), other);
    ShowBeside(other.empty() ? 0 : kQuiet);
}

/// Whoever fell is made one offer: what would have helped most, or another try. The house leads home.
void BattleResultCanvas::OfferAdviceAlone() {
    _followsAdvice = true;
    homeObject->SetActive(true);
    SetLocalizedText(exitGroupObject->GetInChildren<Text>(), leadText->text);
    ShowBeside(0);
    leadObject->SetActive(false);
}

void BattleResultCanvas::WalkOn() {
    const std::function<void(bool)> go = Bind([this](bool buysLevels) {
        HideWays();
        WayOn::Begin(buysLevels, Bind([this](Action firstStep) { Leave(std::move(firstStep)); }), _carriedTool);
    });
    if (!IsSomebodySent()) return go(true);
    LightBearerCanvas::Ask([go](bool, bool buys) { go(buys); });
}

/// Wherever he goes he has them, and nobody asks for them there.
void BattleResultCanvas::LeaveWithTools() {
    HideWays();
    const Action leave = Bind([this] { Leave({}); });
    if (_carriedTool) return ToolChoice::Take(_carriedTool, leave);
    _clear&& TimeSpaceData::instance().grantNewEquip&& ContentsManager::IsOpen(ContentsManager::TimeSpace)
        ? ToolChoice::TakeBest(leave)
        : leave();
}
