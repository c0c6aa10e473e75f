/*
 * Decides whether a strike on the post may lead on, and asks or advises the player where it may
 * not yet. CheckNextMap sends lobby strikes through CheckLobby and those during a run to
 * CheckStageSwap. A check that returns false has usually opened a window, and going on as he is
 * then runs through GoAsHeIs, which sets out again once the screen is clear. Static flags remember
 * what was already asked, so that the renewed attempt gets past the same question. ResetFlag
 * before a question makes earlier hits worthless.
 */
#include <algorithm>
#include <functional>
#include <utility>

#include "data/utc_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/spending.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/light_bearer_canvas.h"
#include "game/run/player_busy.h"
#include "game/run/result/advice.h"
#include "game/run/sea_wish.h"
#include "game/run/swap_canvas.h"
#include "game/run/way_on.h"

// Whom the post lets through.

namespace {

using Fits = std::function<bool(const CharacterData&)>;

/// Who would walk, or walks.
const CharacterData* Walker() {
    // PlayerData keeps ownership, so the pointer is for use on the spot and not for storing. It is
    // null when the account has no entry for the actor on the field.
    return PlayerData::instance().GetCharacterData(BattleInstanceManager::instance().playerActor->actorId).get();
}

/// The strongest of the player's other heroes for whom that is true.
const CharacterData* BestOther(const Fits& fits) {
    const CharacterData* best = nullptr;
    // The walker is left out by identity. Among equals the first in the list stays, as a later one
    // must be strictly stronger; if nobody fits, the result is null.
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData)
        if (one.get() != Walker() && fits(*one) && (!best || one->powerLevel > best->powerLevel)) best = one.get();
    return best;
}

/// Everybody fights with the same tools, so that levels alone make the difference. One is gained as quickly as somebody
/// else is sent.
bool IsClearlyStronger(const CharacterData& other) {
    constexpr int kWorthIt = 2;
    // Beside a walker of level 10, a hero of level 12 counts and one of 11 doesn't.
    return other.powerLevel >= Walker()->powerLevel + kWorthIt;
}

/// Who does better there, when the road weakens the walker; else it changes nothing.
struct Spared {
    const CharacterData* hero = nullptr;
    const StagePenaltyTableData* penalty = nullptr;
    std::string words;

    // In chaos mode no penalty is looked up. Without a penalty or a hero who avoids it the result
    // is empty in all its parts, so testing either the hero or the words is enough.
    static Spared Find(const CharacterData& walker) {
        const StagePenaltyTableData* penalty =
            PlayerData::instance().currentChaosMode() ? nullptr : PenaltyAhead(walker.actorId);
        const CharacterData* hero = penalty ? FindSpared(*penalty, walker) : nullptr;
        return hero ? Spared{hero, penalty, TellWhoFitsAhead(*penalty, walker.actorId)} : Spared();
    }

    /// For the question, after which the road doesn't tell of it again.
    std::string Ask() const {
        // Called for its effect, with the answer ignored. Find leaves it out, so the sign can read
        // the words again and again without marking the penalty as told.
        if (hero) IsPenaltyNews(*penalty);
        return words;
    }
};

/// Whoever stays as he is has said that he goes: as soon as the question has left the screen.
Routine GoOn() {
    // CheckNextMap turns down whoever strikes while the player is busy, and the question itself
    // may still be on the screen when its button is pressed.
    co_await Until([] { return !IsPlayerBusy(); });
    GatePillar::SetOut();
}

void GoAsHeIs() {
    Scheduler::Run(GoOn());
}

/// How long the Oil for a walk takes. Who has it sooner than he can decide waits, and is let out of the window.
Routine TellWaitForOil(Ref<ConfirmSpendCanvas> window, int need) {
    constexpr std::int64_t kShort = 2 * 60;  // seconds
    std::int64_t told = 0;
    while (window && window->object().activeInHierarchy()) {
        // Rounded up to whole seconds: a little over 4 still shows 5, and 0 is reached only when
        // nothing is left to wait for.
        const std::int64_t left = (CurrencyData::instance().TimeUntilEnergy(need) + kSecond - 1) / kSecond;
        // Closes the window only if a wait was shown in it before. Opened with enough Oil already
        // there, it stays until the player closes it.
        if (left <= 0 && told > 0) window->ShowCanvas(false);
        // The loop runs in every frame, but the text is written only when the second changes. At
        // 120 seconds it switches to the wording for a short wait; at 121 it still has the other.
        if (left > 0 && std::exchange(told, left) != left)
            SetLocalizedText(window->messageText, GetString(left <= kShort ? "GameUI_OilSoon" : "GameUI_RefillEnergy",
                                                            need, EnergyGaugeCanvas::TellTime(int(left))));
        co_await NextFrame();
    }
}

}  // namespace

bool GatePillar::CheckNextMap() {
    // Refuses without a word, as whatever keeps the player busy is on the screen already.
    if (IsPlayerBusy()) return false;
    return CurrentScene::IsInLobby() ? CheckLobby() : CheckStageSwap();
}

bool GatePillar::CheckLobby() {
    const auto refuse = [](const char* stringId) {
        ShowToast(stringId);
        return false;
    };
    if (PlayerData::instance().lobbyDownloadState) return refuse("GameUI_PossibleAfterDownload");
    // Comes before the loft and the Oil, so that the reward can be fetched with a full loft or an
    // empty gauge.
    if (IsMaxPurify()) {
        UIInstanceManager::instance().ShowCanvasAsync("FullChaosSelectCanvas");
        return false;
    }
    // Evaluation stops at the first check that refuses, so two windows never open for one strike.
    return CheckLoft() && CheckEnergy() && CheckWhoWalks() && CheckPowerLevel();
}

bool GatePillar::IsWayFree() {
    // Looks without asking: no window opens and no flag changes. A loft that is nearly full
    // already counts against it, although CheckLoft lets the player pass after one warning.
    return !(IsMaxPurify() && IsClearRoadAhead()) && !TimeSpaceData::instance().IsInventoryNearlyMax() &&
           !PlayerData::instance().lobbyDownloadState && CurrencyData::instance().energy >= RequiredEnergy();
}

/// Whoever would soon be stopped hears of it a few walks before.
bool GatePillar::CheckLoft() {
    const TimeSpaceData& loft = TimeSpaceData::instance();
    // A full loft refuses at each strike; only the warning further down is given once.
    if (loft.IsInventoryVisualMax()) {
        ResetFlag();
        EquipSellCanvas::MakeRoom();
        return false;
    }
    // The exchange stores the present state and hands back the former one. The first strike with a
    // nearly full loft finds false and warns, the next finds true and passes. Once there is room
    // again false is stored, so a later filling warns anew.
    if (std::exchange(s_toldOfLoft, loft.IsInventoryNearlyMax()) || !loft.IsInventoryNearlyMax()) return true;
    ResetFlag();
    FullscreenYesNoCanvas::instance().ShowCanvas(
        true, GetString("GameUI_LoftNearlyFull"),
        GetString("GameUI_LoftNearlyFullDesc", loft.inventoryItemCount(), TimeSpaceData::InventoryVisualMax),
        GetString("GameUI_MakeRoom"),
        [] {
            FullscreenYesNoCanvas::instance().ShowCanvas(false);
            UIInstanceManager::instance().ShowCanvasAsync("EquipSellCanvas");
        },
        &GoAsHeIs);
    return false;
}

int GatePillar::RequiredEnergy() {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt("RequiredEnergyToPlay");
}

bool GatePillar::CheckEnergy() {
    // A client-only game and the tutorial cost no Oil. Exactly the required amount is enough.
    if (PlayerData::instance().clientOnly || ContentsManager::IsTutorialChapter() ||
        CurrencyData::instance().energy >= RequiredEnergy())
        return true;
    ShowRefillEnergyCanvas();
    return false;
}

/// Its own sign may send somebody else.
bool GatePillar::CheckWhoWalks() {
    // This question belongs to open water, and arises only when SeaWish names somebody.
    if (IsClearRoadAhead() || !SeaWish::WhoIsSent()) return true;
    ResetFlag();
    LightBearerCanvas::Ask([](bool changes, bool buysLevels) {
        // The answer is copied into the action because WayOn::Grow may run it long after this
        // callback has ended.
        const Action go = [changes] {
            if (!changes) return SetOut();
            // Must be set before the scene loads, which replaces this post: the new scene takes
            // the first step from here, and the player needn't strike again.
            NextScene::instance().firstStep = &GatePillar::SetOut;
            Scene::Load();
        };
        // Buying levels comes first and takes the walk along as what follows.
        buysLevels ? WayOn::Grow(go) : go();
    });
    return false;
}

bool GatePillar::CanAdviseFor(int chapter) {
    // Also vouches for the walker: where this is true, the callers below may dereference Walker()
    // without another test.
    return s_suggestedChapter != chapter && PlayerData::instance().swappable() && Walker() &&
           ContentsManager::IsOpen(ContentsManager::Chapter);
}

std::string GatePillar::TellWhomRoadSpares() {
    // Reads the words directly instead of through Ask, so that the sign doesn't use up the news.
    return CanAdviseFor(PlayerData::instance().selectedChapter) ? Spared::Find(*Walker()).words : "";
}

bool GatePillar::AdviseSpared(Action stay) {
    const int chapter = StageManager::instance().playChapter;
    const Spared spared = CanAdviseFor(chapter) ? Spared::Find(*Walker()) : Spared();
    // Here `stay` is dropped without being called, so on false the caller has to go on by itself.
    if (!spared.hero) return false;
    // Marks the chapter as asked before the window opens. CheckPowerLevel on leaving then passes
    // through CanAdviseFor without asking a second time.
    s_suggestedChapter = chapter;
    Advise(spared.Ask(), *spared.hero, std::move(stay));
    return true;
}

bool GatePillar::CheckPowerLevel() {
    const int chapter = StageManager::instance().playChapter;
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row || !CanAdviseFor(chapter)) return true;
    const CharacterData* walker = Walker();
    std::string reason;
    const CharacterData* better = nullptr;
    const auto hasOutgrown = [chapter](const CharacterData& hero) {
        return PlayerData::instance().HasOutgrown(chapter, hero.powerLevel);
    };
    // On open water the table's suggested level doesn't count against a walker whom the lamp
    // suits.
    const bool matchesWalker = !ContentsManager::HasClearRoad(chapter) && OpenWater::MatchesWalker();
    if (hasOutgrown(*walker)) {
        reason = GetString("GameUI_EnterTooPowerfulDesc");
        // The strongest hero who has not outgrown the chapter, who may well be weaker than the
        // walker.
        better = BestOther(std::not_fn(hasOutgrown));
    } else if (!matchesWalker && walker->powerLevel < row->suggestedPowerLevel) {
        reason = GetString("GameUI_EnterInfoDesc");
        better = BestOther([=](const CharacterData& other) {
            // With a walker of 10, heroes of 11 and 14 lead to the one of 14. On open water nobody
            // is offered until the walker has his light.
            return IsClearlyStronger(other) && (ContentsManager::HasClearRoad(chapter) || OpenWater::HasLight(*walker));
        });
    } else {
        // Reached when the level is right in both directions; only then does the road's penalty
        // matter.
        const Spared spared = Spared::Find(*walker);
        better = spared.hero, reason = spared.Ask();
    }
    // The chapter isn't marked as asked here, so a later change of hero or level can still bring
    // up a question.
    if (reason.empty()) return true;
    s_suggestedChapter = chapter;
    if (better) return Advise(reason, *better, &GoAsHeIs), false;
    // Growth would only make an outgrown chapter easier still, so that case gets an empty Advice
    // and has no lead to follow.
    const Advice growth = hasOutgrown(*walker) ? Advice{} : Advice::ToGrow(walker->actorId);
    if (growth.lead) return AdviseGrowth(reason, growth), false;
    // The player goes in all the same: with nobody to send, the toast merely tells him why.
    if (hasOutgrown(*walker)) ToastCanvas::instance().ShowToast(reason);  // how hard a road is stands on its sign
    return true;
}

void GatePillar::AdviseGrowth(const std::string& reason, const Advice& growth) {
    ResetFlag();
    FullscreenYesNoCanvas::instance().ShowCanvas(
        true, GetString("GameUI_EnterInfo"), reason + "\n" + growth.words + "\n" + GetString("GameUI_EnterGrowFirst"),
        GetString(growth.button),
        [lead = growth.lead] {
            // Closed before the lead runs, which may bring up a window of its own.
            FullscreenYesNoCanvas::instance().ShowCanvas(false);
            lead();
        },
        &GoAsHeIs);
}

bool GatePillar::CheckSuggestedActor(const std::vector<std::string>& suggestedActorIdList, const std::string& actorId) {
    // An empty list contains nobody. CheckStageSwap then finds no better hero either, and the way
    // is free.
    return std::find(suggestedActorIdList.begin(), suggestedActorIdList.end(), actorId) != suggestedActorIdList.end();
}

/// Before a boss somebody else may do better. Whoever has come for a light of his own is the one to earn it.
bool GatePillar::CheckStageSwap() {
    const StageManager& stage = StageManager::instance();
    const MapTableData* next = stage.nextMapTableData;
    const CharacterData* walker = Walker();  // of an account that was only half read there may be none
    // The walker is tested before its actorId is read. s_advised ends the matter first, whether it
    // was set by an earlier question or by a completed swap.
    if (s_advised || !walker || !stage.currentStageTableData->swap || !stage.IsBeforeBoss() ||
        CheckSuggestedActor(next->suggestedActorId, walker->actorId))
        return true;
    // Somebody stronger would take the fight from a walker who still has to earn his light at a
    // lamp that suits him.
    if (StageManager::IsOnOpenWater() && OpenWater::MatchesWalker() && !OpenWater::HasLight(*walker)) return true;
    const CharacterData* better = BestOther([next](const CharacterData& other) {
        // The other must be worth the change, free of the penalty ahead and on the boss's list, or
        // the swap would trade one drawback for another.
        return IsClearlyStronger(other) && !PenaltyAhead(other.actorId) &&
               CheckSuggestedActor(next->suggestedActorId, other.actorId);
    });
    if (!better) return true;
    Advise(GetString("GameUI_EnterRecommendDesc", GetString(next->nameId),
                     CharacterData::GetLowNameByActorId(better->actorId)),
           *better, &GoAsHeIs);
    return false;
}

/// Once in a walk: whatever the player answers, the next strike counts, and "No" is one. Who says yes finds that hero
/// chosen.
void GatePillar::Advise(const std::string& reason, const CharacterData& better, Action stay) {
    ResetFlag();
    // Set by the questions in the lobby too, so after one of them CheckStageSwap stays silent
    // until the post next appears in a lobby.
    s_advised = true;
    const CharacterData& walker = *Walker();
    FullscreenYesNoCanvas& question = FullscreenYesNoCanvas::instance();
    question.ShowCanvas(
        true, GetString("GameUI_EnterInfo"),
        reason + "\n" +
            GetString("GameUI_EnterSendDesc", CharacterData::GetLowNameByActorId(better.actorId), better.powerLevel,
                      CharacterData::GetLowNameByActorId(walker.actorId), walker.powerLevel),
        GetString("SystemUI_Send", CharacterData::GetLowNameByActorId(better.actorId)),
        [actorId = better.actorId] {
            // Works with a copied id, since the window can outlast the reference to the hero.
            FullscreenYesNoCanvas::instance().ShowCanvas(false);
            SwapCanvas::ShowFor(actorId);
        },
        std::move(stay));
    question.ShowFaces({better.actorId});
}

void GatePillar::ShowRefillEnergyCanvas() {
    ResetFlag();
    UIInstanceManager::instance().ShowCanvasAsync(
        "ConfirmSpendCanvas", Bind([] {
            // Price and need are read when the window has arrived and are copied into the
            // purchase, so the request carries the amounts that the player was shown.
            const int price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("RefillEnergyDiamond");
            const int energy = RequiredEnergy();
            ConfirmSpendCanvas::instance().ShowCanvas(
                true, GetString("GameUI_Oil"), GetString("GameUI_OilDesc", energy), GetString("ShopUI_Buy"),
                CurrencyData::Diamond, price, true, [=] {
                    // Whoever can't pay sends no request, and this window stays open.
                    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
                    PlayFabApiManager::instance().RequestRefillEnergy(price, energy, [] {
                        CurrencySmallInfoCanvas::RefreshInfo();
                        // Closes when the purchase is reported done and not at the press of the
                        // button, with the amounts on display refreshed first.
                        ConfirmSpendCanvas::instance().ShowCanvas(false);
                    });
                });
            // Started after ShowCanvas, because the routine ends as soon as it finds the window
            // inactive.
            Scheduler::Run(TellWaitForOil(&ConfirmSpendCanvas::instance(), energy));
        }));
}
