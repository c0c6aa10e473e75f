#include "game/lobby/level_sign.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/holds_player.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_goal.h"
#include "game/hero/practice_offer.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/free_pearls.h"

namespace {

const char* NameOfCall(const GrowthStep& step) {
    return step.IsOfMastery()                  ? "GameUI_MasteryWaits"
           : step.kind == GrowthStep::Break    ? "GameUI_BreakWaits"
           : step.kind == GrowthStep::Practice ? "GameUI_PracticeWaits"
                                               : "GameUI_LevelWaits";
}

}  // namespace

void LevelSign::Describe(Fields& fields) {
    fields.Add<&LevelSign::plate, &LevelSign::nameText, &LevelSign::goal, &LevelSign::OnClickPlate>();
}

/// Those that he has seen in the Loft, and left there, are no news.
bool LevelSign::HasNewTools() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace) || TimeSpaceGround::IsShown() || !tools.grantNewEquip ||
        !tools.HasBetterEquip())
        return false;
    constexpr double kWeighEvery = 0.5;  // that takes longer than all else here
    if (Time::now() >= _weighAgainAt) {
        _weighAgainAt = Time::now() + kWeighEvery;
        _isWorthATap = IsBestWorthATap();
    }
    return _isWorthATap;
}

void LevelSign::OnClickPlate() {
    if (HoldsPlayer::IsAny()) return;  // he is on his way elsewhere, and would be taken off the stage
    if (_isForTools) return TimeSpaceData::instance().AutoEquip();
    if (goal->object().activeSelf() && goal->lacksPearls())
        if (const FreePearls pearls = FreePearls::Find(); pearls.words) return pearls.Show();
    if (_nearest.kind == GrowthStep::Meeting) return CashShopCanvas::ShowForMeeting(_leader);
    if (_nearest.kind == GrowthStep::Practice && _nearest.IsForSale()) return PracticeOffer::show(_leader);
    _nearest.kind == GrowthStep::Mastery ? CharacterListCanvas::ShowLeaderForMastery()
                                         : CharacterListCanvas::ShowLeader();
}

void LevelSign::OnUpdate() {
    Refresh();
    plate->SetActive(_calls && !waits);
    goal->object().SetActive(_hasGoal && !waits);
}

void LevelSign::Refresh() {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    const bool isFree =
        !ContentsManager::IsTutorialChapter() && !TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown();
    const PowerLevelCost cost = PowerLevelCost::Of(leader);
    const GrowthStep nearest = GrowthStep::NearestOf(leader);
    const CurrencyData& wallet = CurrencyData::instance();
    const int gold = isFree ? wallet.gold : -1;
    const bool isForFirstBox = TreasureChestIndicatorCanvas::IsForHero();
    // He is called to the chest, and will find practice; or he has just found some.
    const bool isForBox =
        isForFirstBox || TreasureChestIndicatorCanvas::IsDailyBoxType() || CashShopCanvas::HasBeginnerHadHisGift();
    const bool isForTools = isFree && HasNewTools();
    const bool isForSale =
        isFree && !isForTools && nearest.IsForSale() && !(isForBox && nearest.kind == GrowthStep::Practice);
    if (gold == _gold && wallet.dia == _pearls && cost == _cost && nearest == _nearest && leader == _leader &&
        isForBox == _isForBox && isForTools == _isForTools)
        return;
    _leader = leader, _cost = cost, _nearest = nearest, _gold = gold, _pearls = wallet.dia, _isForBox = isForBox;
    _isForTools = isForTools;
    if (isForTools)
        SetLocalizedText(nameText, GetString("GameUI_ToolsWait", LeaderGainByBest()));
    else if (isForSale)
        SetLocalizedText(nameText, GetString(NameOfCall(nearest), CharacterData::GetLowNameByActorId(leader)));
    _calls = isForTools || isForSale;
    _hasGoal = isFree && !_calls && !isForFirstBox && goal->Show(leader, wallet.gold);
    if (!_hasGoal || !goal->lacksPearls()) return;
    if (const FreePearls pearls = FreePearls::Find(); pearls.words) goal->TellAlso(GetString(pearls.words));
}
