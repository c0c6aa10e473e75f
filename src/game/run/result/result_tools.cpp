// What becomes of the tools that he has won: he says it where they lie before him, and not once more at home. Then
// where he goes from there.

#include <algorithm>
#include <set>
#include <utility>

#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/worn_tools.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/run/gate_pillar.h"
#include "game/run/light_bearer_canvas.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/result_prize.h"
#include "game/run/result/result_stage.h"
#include "game/run/result/tool_to_carry.h"
#include "game/run/sea_wish.h"
#include "game/run/way_on.h"
#include "game/showcase/growth_words.h"

namespace {

constexpr float kWholeRow = 600, kBesideGrowth = 320;
constexpr std::size_t kNamedAlone = 3, kNamedBesideTool = 2;  // as many as may have had a card

}  // namespace

/// Whoever joins is met before anything else that waits on the Landing, but for the Loft itself.
bool BattleResultCanvas::CanOfferTools() const {
    const EventManager& events = EventManager::instance();
    const bool isKept =
        _whoJoins ? events.IsStandbyClientEvent(EventManager::OpenTimeSpace) : events.KeepsPlayerInLobby();
    return _clear && !isKept && ContentsManager::IsOpen(ContentsManager::TimeSpace) &&
           TimeSpaceData::instance().grantNewEquip;
}

/// Beside the card of one tool nobody understands a question for two others.
void BattleResultCanvas::AskForPrizeAlone() const {
    if (_whoJoins || _listGrantItem.empty() || !CanOfferTools()) return;
    const EquipTableData* prize = _listGrantItem.front()->cachedEquipTableData();
    const auto isPrize = [=](const EquipDataPtr& tool) { return tool->cachedEquipTableData() == prize; };
    for (std::vector<EquipDataPtr> choice; choice = ToolChoice::Find(), !choice.empty();) {
        if (std::ranges::any_of(choice, isPrize)) return;
        ToolChoice::LeaveInLoft(choice);
    }
}

/// What they make of him together. It stands on the card of a tool, unless that one is offered beside his own: there it
/// would seem to be lost with it.
HeroGrowth BattleResultCanvas::GrowthOnCard() const {
    return CanOfferTools() && !ToolChoice::Find().empty() ? HeroGrowth() : ToolChoice::BestGrowth();
}

/// All that have no card any more, those first that had one.
std::vector<const EquipTableData*> BattleResultCanvas::ToolsBesideCard() const {
    std::vector<const EquipTableData*> found = _newTools;
    for (const EquipDataPtr& tool : _listGrantItem) found.push_back(tool->cachedEquipTableData());
    std::set<std::string> named;
    if (!_whoJoins) named.insert(_listGrantItem.front()->cachedEquipTableData()->nameId);
    std::erase_if(found, [&](const EquipTableData* tool) { return !named.insert(tool->nameId).second; });
    return found;
}

/// With the face of whoever leads: beside the name of the next road it would seem to come from there.
void BattleResultCanvas::ShowGrowth(const std::string& words, float most) {
    const ActorTableData* leader =
        TableDataManager::instance().FindActorTableData(PlayerData::instance().mainCharacterId);
    growthObject->SetActive(leader && !words.empty());
    if (!growthObject->activeSelf()) return;
    growthImage->sprite = LoadNow<Sprite>(leader->portraitAddress);
    growthText->Need<FitText>().most = most;
    SetLocalizedText(growthText, words);
}

/// What the golden button buys. Where it leads to it says itself, but tools that have no card stay named.
void BattleResultCanvas::TellOfLevels() {
    constexpr float kBesideTools = 176;
    const WayOn::Growth growth = _walksOn && !_otherTool ? WayOn::FindGrowth() : WayOn::Growth();
    if (growth.price <= 0) return;
    const bool namesTools = HasPrize() && !_listGrantItem.empty() && !ToolsBesideCard().empty();
    clearRewardObject->SetActive(namesTools);
    clearRewardText->Need<FitText>().most = kBesideGrowth;
    const std::string more = namesTools ? growth.more.TellMost() : TellGrowth(growth.promise, growth.more);
    ShowGrowth(GetString("GameUI_LevelBrings", growth.level, more), namesTools ? kBesideTools : kWholeRow);
}

/// Below the card of the prize.
void BattleResultCanvas::TellOfTools() {
    const std::vector<const EquipTableData*> others = ToolsBesideCard();
    std::string words = NameNextChapter();
    if (!others.empty()) {
        const bool isRoadNews = !_walksOn && !_whoJoins && !_advice.button;  // a button names it, or takes the room
        const std::string next = isRoadNews ? '\n' + words : "";
        const std::size_t named = std::min(others.size(), _whoJoins ? kNamedAlone : kNamedBesideTool);
        std::string names = GetString(others.front()->nameId);
        for (std::size_t i = 1; i < named; ++i) names += ", " + GetString(others[i]->nameId);
        if (named < others.size()) names = GetString("GameUI_AlsoFoundTools", names, int(others.size() - named));
        words = (_whoJoins ? names : GetString("GameUI_AlsoWon", names)) + next;
        clearRewardImage->sprite = LoadNow<Sprite>(others.front()->shotAddress);
    }
    if (!_advice.button) clearRewardText->Need<FitText>().most = kWholeRow;
    SetLocalizedText(clearRewardText, words);
}

/// Who walks on Open Water has tried every way to fight. He is asked for the best tool that he has found there, if it
/// is better than that of its stand and fights otherwise than the one on his back.
std::vector<EquipDataPtr> BattleResultCanvas::FindToolsToChooseFrom() const {
    std::vector<EquipDataPtr> choice = ToolChoice::Find();
    const EquipTableData* carried = WornTools::FindCarried();
    if (!choice.empty() || !carried || ContentsManager::HasClearRoad(StageManager::instance().playChapter))
        return choice;
    EquipDataPtr best;
    int most = 0;
    for (const EquipDataPtr& tool : _listGrantItem) {
        const std::string& way = tool->cachedEquipTableData()->joinsInWith;
        const int gain = way.empty() || way == carried->joinsInWith ? 0 : LeaderGainBy(tool);
        if (gain > most) most = gain, best = tool;
    }
    if (best) choice = {TimeSpaceData::instance().GetEquippedDataByType(carried->equipType), best};
    return choice;
}

/// He goes on with what he has just won, which is never the weaker one, unless he touches the other one.
/// Where somebody joins he is the news, and the tool that the player knows is kept unless he would hit harder with the
/// other one.
void BattleResultCanvas::OfferTools() {
    if (!CanOfferTools()) return;
    const std::vector<EquipDataPtr> choice = FindToolsToChooseFrom();
    if (choice.empty()) return;
    const bool isFirstKnown = choice.front()->cachedEquipTableData() == WornTools::FindCarried();
    const EquipDataPtr known = isFirstKnown ? choice.front() : choice.back();
    const EquipDataPtr other = isFirstKnown ? choice.back() : choice.front();
    const bool isAsked = !_whoJoins || ToolChoice::IsStronger(*other, *known);
    _carriedTool = isAsked ? other : known;
    _otherTool = isAsked ? known : nullptr;
}

/// All that was found makes room for the one question. What else a chest held stays named below it.
void BattleResultCanvas::ShowToolChoice() {
    constexpr float kRaised = 35, kRaisedForPearls = 82;
    itemGroupObject->SetActive(false);
    prize->cardObject->SetActive(false);
    if (HasPrize()) {
        Rect& place = toolChoiceObject->Need<Rect>();
        place.SetAnchoredPosition(place.anchoredPosition() + Vec2(0, _chest ? kRaisedForPearls : kRaised));
    }
    if (_chest) {
        clearRewardImage->sprite = LoadNow<Sprite>("IconPearl");
        SetLocalizedText(clearRewardText, FormatText("+{0:N0}", {FormatValue(_chest->chestDiamond)}));
        clearRewardObject->SetActive(true);
    }
    toolChoiceObject->SetActive(true);
    ShowBothTools();
}

/// His own one on the left, whichever he takes.
void BattleResultCanvas::ShowBothTools() {
    const bool keeps = _carriedTool->cachedEquipTableData() == WornTools::FindCarried();
    (keeps ? ownTool : wonTool)->Show(_carriedTool, _otherTool, true);
    (keeps ? wonTool : ownTool)->Show(_otherTool, _carriedTool, false);
}

void BattleResultCanvas::Carry(const EquipDataPtr& tool) {
    if (tool == _carriedTool) return;
    _otherTool = std::exchange(_carriedTool, tool);
    ResultStage::TryOn(*_carriedTool->cachedEquipTableData());
    ShowBothTools();
}

void BattleResultCanvas::OnClickOwnTool() {
    Carry(_carriedTool->cachedEquipTableData() == WornTools::FindCarried() ? _carriedTool : _otherTool);
}

void BattleResultCanvas::OnClickWonTool() {
    Carry(_carriedTool->cachedEquipTableData() == WornTools::FindCarried() ? _otherTool : _carriedTool);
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
    return _whoJoins && !UnseenHeroes::IsIntroduced(*_whoJoins) && PlayerData::instance().ContainsActor(_whoJoins->actorId);
}

/// One touch, and he walks next; another one, and whoever has won does. The tools that hang in the Loft need no words
/// beside that.
void BattleResultCanvas::OfferNewcomer() {
    const std::string& walker = BattleInstanceManager::instance().playerActor->actorId;
    const bool isTaken = PlayerData::instance().mainCharacterId == _whoJoins->actorId;
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);  // whoever is not taken has been answered
    growthObject->SetActive(false);
    clearRewardObject->SetActive(false);
    SetLocalizedText(leadText, GetString("GameUI_TakeInstead",
                                         CharacterData::GetLowNameByActorId(isTaken ? walker : _whoJoins->actorId)));
    leadObject->SetActive(true);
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

/// To whoever waits, or onto the next road, where it is said apart who also buys levels for it. Who has other plans
/// finds a quiet way beside it.
void BattleResultCanvas::ShowWayOn() {
    constexpr float kQuiet = 196;
    std::string way = GetString("GameUI_BackToLobby"), other;
    const bool hasCompany = (_whoJoins && !TakesAlong()) || EventManager::instance().HasCompany();
    _walksOn = _clear && !hasCompany && !IsBesideRoad() && WayOn::IsOpen();
    homeObject->SetActive(_walksOn);
    if (_walksOn) {
        way = GatePillar::TellWhereTo();
        if (WayOn::HasGiftsAtHome()) AlarmObject::Show(homeAlarmObject);
        if (const WayOn::Growth growth = WayOn::FindGrowth(_carriedTool); growth.price > 0 && !IsSomebodySent()) {
            const std::string& leader = PlayerData::instance().mainCharacterId;
            const std::string price = TakesAlong()
                                          ? GetString("GameUI_HeroToLevel", CharacterData::GetLowNameByActorId(leader),
                                                      growth.level, growth.price)
                                          : GetString("GameUI_LevelFirst", growth.level, growth.price);
            other = std::exchange(way, GetString("GameUI_LevelAndGo") + "\n<size=24>" + price + "</size>");
            if (_otherTool || TakesAlong()) other.clear();  // that asks enough, and the house keeps his gold, too
        }
    } else if (_whoJoins && !TakesAlong()) {
        way = GetString("GameUI_TryHero", GetString(_whoJoins->lowNameId));
        if (!_otherTool) other = GetString("SystemUI_Later");
    }
    for (const auto& [button, words] : {std::pair(exitGroupObject, way), std::pair(keepObject, other)}) {
        Text& label = *button->GetInChildren<Text>();
        label.wrap = true;
        SetLocalizedText(&label, words);
    }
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

void BattleResultCanvas::WalkOn(bool buysLevels) {
    const std::function<void(bool)> go = Bind([this](bool buys) {
        HideWays();
        const Action begin =
            Bind([this, buys] { WayOn::Begin(buys, Bind([this](Action firstStep) { Leave(std::move(firstStep)); })); });
        _carriedTool ? ToolChoice::Take(_carriedTool, begin) : begin();
    });
    if (!IsSomebodySent()) return go(buysLevels);
    LightBearerCanvas::Ask([go](bool, bool buys) { go(buys); });
}

/// Wherever he goes he has them, and nobody asks for them there.
void BattleResultCanvas::LeaveWithTools() {
    HideWays();
    const Action leave = Bind([this] { Leave({}); });
    if (_carriedTool) return ToolChoice::Take(_carriedTool, leave);
    CanOfferTools() ? ToolChoice::TakeBest(leave) : leave();
}
