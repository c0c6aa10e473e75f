// A run through a chapter: entering it, reporting how it ended, leaving it.

#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/equipment_lists.h"
#include "backend/joining.h"
#include "backend/open_run.h"
#include "backend/quest_progress.h"
#include "backend/server_functions.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

/// The device stops rolling items at 212. Several can come at once.
constexpr int kMostItems = 250;
// Bounds the seals a run may report: ending at stage 2 allows 300 * 3 = 900.
constexpr int kSealsOfStage = 300;

/// Marks an unlock whose presentation is due. The device does the same, but it may be killed before it says so.
void AnnounceUnlock(Call& call, const char* event) {
    Json events = Json::ParseOrNull(call.player.userData.Text(Record::kServerEvents));
    // An event that is already listed keeps its entry, so announcing twice changes nothing.
    if (events.Has(event)) return;
    events[event] = 1;
    call.player.userData.Set(Record::kServerEvents, events.Dump());
}

void ClearNewestChapter(Call& call, const ChapterTableData& chapter, int stage) {
    Player& player = call.player;
    // Stages count from 0: with a maxStage of 10, the last stage is reported as 9, and 9 + 1
    // passes.
    Require(stage + 1 >= chapter.maxStage, "the chapter's last stage was not won");
    Require(player.userData.Number(Record::kChaos) == 0, "nobody clears a chapter in the fog");
    call.wallet.Add("GO", chapter.chestGold);
    call.wallet.Add("DI", chapter.chestDiamond);
    // The chapter just reached. The joining actor, the fog and the unlock below all go by this new
    // number, not by the chapter that was won.
    const int highest = call.HighestChapter() + 1;
    player.statistics.Set(Record::kHighestPlayChapter, highest);
    // The best stage belongs to the newest chapter, so it starts again at zero for the next one.
    player.statistics.Set(Record::kHighestClearStage, 0);
    player.userData.Add(Record::kSelectedChapter, 1);
    // From this limit on, a newly reached chapter starts in the fog, without a fall first.
    if (highest >= call.Constant("ChaosChapterLimit")) player.userData.Set(Record::kChaos, 1);
    if (const ActorTableData* actor = call.tables.FindActorJoiningAt(highest))
        call.answer["adChrId"] = JoinPlayer(player, call.tables, *actor).id;
    switch (highest) {
        case OpenContents::Research:
            AnnounceUnlock(call, "research");
            break;
        case OpenContents::NodeWar:
            AnnounceUnlock(call, "node");
            break;
        case OpenContents::Balance:
            AnnounceUnlock(call, "balance");
            break;
        case OpenContents::EquipOption:
            AnnounceUnlock(call, "powers");
            break;
        case OpenContents::SecondDailyBox:
            AnnounceUnlock(call, "bigChest");
            // A daily box taken earlier today still counts towards the second box, although that
            // one is unlocked only now.
            if (call.UsedToday(Record::kLastDailyBox)) player.readOnlyData.Add(Record::kSecondDailyBoxFill, 1);
            break;
        case OpenContents::Reconstruct:
            for (const char* event : {"reconstruct", "lifelines", "crowns"}) AnnounceUnlock(call, event);
            break;
        default:
            break;
    }
}

void FallInNewestChapter(Call& call, int stage) {
    Player& player = call.player;
    // The best stage only rises here; a shorter run leaves it alone.
    if (stage > player.statistics.Number(Record::kHighestClearStage))
        player.statistics.Set(Record::kHighestClearStage, stage);
    // Before the fog is part of the game, a fall has no further effect.
    if (call.HighestChapter() < OpenContents::Chaos) return;
    player.userData.Set(Record::kChaos, 1);
    player.userData.Set(Record::kChaosOpened, 1);
    AnnounceUnlock(call, "chaos");
}

/// Open Water is never cleared: some wait at its lamps, and whoever lights several of these brings them all home.
void JoinAtLamps(Call& call, int chapter, int lampsLit) {
    const auto isAboard = [&](const std::string& id) { return call.player.FindCharacterByActor(id).has_value(); };
    // The loop ends because an actor who has joined is then found by isAboard and is not picked
    // again. JoinPlayer must therefore have added the character before the next round.
    Json joined = Json::Object();
    while (const ActorTableData* actor = call.tables.FindActorAtLamps(chapter, lampsLit, isAboard))
        joined[actor->actorId] = JoinPlayer(call.player, call.tables, *actor).id;
    // Here adChrId is a JSON text that maps actor ids to character ids, while ClearNewestChapter
    // puts a single id there.
    if (!joined.members().empty()) call.answer["adChrId"] = joined.Dump();
}

void EnterGame(Call& call) {
    const OpenRun run(call, "run");
    const std::string& key = call.Text("Flg");
    // Resuming after a crash goes by the key the device still holds and costs no energy.
    if (call.Flag("ByCrash")) {
        call.answer = run.Resume(key);
        return;
    }
    // The first chapter is free: with a highest chapter of 0 nothing is paid.
    if (call.HighestChapter() > 0) call.wallet.Pay("EN", call.Constant("RequiredEnergyToPlay"));
    call.answer = run.Open(key);
}

void EndGame(Call& call) {
    const OpenRun run(call, "run");
    const std::string key = call.Text("Flg");
    // A report that was already handled stops here, before any gold, item or quest progress could
    // be granted a second time.
    if (run.Repeats(key)) return;

    const int chapter = call.Whole("Plch", 0, call.HighestChapter());
    const auto& row = Known(call.tables.FindChapterTableData(chapter), "no such chapter");
    // The larger limit is taken because a chapter can have a different number of stages in the
    // fog. The exact one for a clear is checked in ClearNewestChapter.
    const int stage = call.Whole("St", 0, std::max(row.maxStage, row.maxChaosStage));
    const int gold = call.Whole("Go");
    Require(gold <= MostGoldOfRun(call.tables, chapter, stage + 1), "more gold than a run can bring");
    const int seals = call.Whole("Se", 0, kSealsOfStage * (stage + 1));
    // Owning 245 items leaves room for 5. Owning 260 gives 0 rather than -10, which would become a
    // huge number in the cast to size_t below.
    const int room = std::max(0, kMostItems - call.player.ItemCount());

    call.wallet.Add("GO", gold);
    call.player.userData.Add(Record::kSeals, seals);
    const auto items = GrantItems(call, "Lst", "LstCs", static_cast<std::size_t>(room));
    // Keys are charged for the legends among the items GrantItems returned, not for those in the
    // request.
    call.wallet.Pay("LE", kLegendKeysOfItem * CountLegends(items));

    // Added to the stage below, a clear counts as 1: winning stage 3 makes 4 lamps. The device's
    // own "Best" is capped at the chapter's fog stages before the two are compared.
    const bool clear = call.Flag("Cl");
    // A run in the fog does not move the newest chapter forwards, whatever the "Cl" flag says. A
    // run of an older chapter outside the fog changes neither progress nor fog.
    if (call.Text("Cha") == "1") {
        call.player.userData.Add(Record::kPurifyCount, 1);
        // Only the device remembers earlier walks, on which somebody may have been passed.
        JoinAtLamps(call, chapter, std::max(stage + clear, std::min(call.Whole("Best"), row.maxChaosStage)));
    } else if (chapter == call.HighestChapter()) {
        clear ? ClearNewestChapter(call, row, stage) : FallInNewestChapter(call, stage);
    }
    ProceedWithQuest(call, call.Whole("Qst"));
    run.Close(key);
}

void CancelGame(Call& call) {
    OpenRun(call, "run").Drop();
}

/// Leaving a challenge of the newest chapter brings its fog back.
void CancelChallenge(Call& call) {
    OpenRun(call, "run").Drop();
    const int highest = call.HighestChapter();
    // The fog returns only if the newest chapter is still selected; someone who has gone back to
    // an older one is left alone.
    if (highest >= OpenContents::Chaos && call.player.userData.Number(Record::kSelectedChapter) >= highest)
        call.player.userData.Set(Record::kChaos, 1);
}

/// Who does not get the answer asks again.
void UseReturnScroll(Call& call) {
    // The scroll is charged only when UseLine reports a new use, so a repeated request need not
    // cost another.
    if (OpenRun(call, "run").UseLine(call.Text("Flg"))) call.wallet.Pay("RE", 1);
}

}  // namespace

void AddRunFunctions(ServerFunctions& functions) {
    functions["EnterGame"] = {EnterGame};
    // Naming members makes the answer JSON. The other functions here have none and answer with
    // plain text, which is how EnterGame can return the bare key.
    functions["EndGame"] = {EndGame, {"adChrId", "itmRet"}};
    functions["CancelGame"] = {CancelGame};
    functions["CancelChallenge"] = {CancelChallenge};
    functions["UseReturnScroll"] = {UseReturnScroll};
}
