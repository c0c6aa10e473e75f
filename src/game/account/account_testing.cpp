/*
 * Joins the client's account classes to a real back end inside the test process, with one clock
 * for both. The constructor opens the content, builds the scene and sets the transport; then
 * PlayAs or Login signs in, and Wait moves clock and frames together. State writes the client's
 * side of the account as text, so that a test can compare it before and after a new login.
 */
#include "game/account/account_testing.h"

#include <fmt/format.h>

#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "game/account/embedded_transport.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"
#include "game/components.h"

namespace {

void BuildScene() {
    SceneObject::Create("Tables")->Add<TableDataManager>();
}

}  // namespace

// The clock starts at noon UTC, half a day from the change of date on either side: midnight of 3
// May plus 12 * 3600 seconds.
AccountTest::AccountTest(Backend::Options options)
    : now(UtcMidnight({2026, 5, 3}) + 12 * 3600 * kSecond), backend(std::make_shared<Backend>(std::move(options))) {
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    BuildScene();
    // Client and back end read the same `now` through this function, so they can't disagree about
    // the day. It holds the address of the fixture, which is why the destructor has to put the
    // device's own clock back.
    ServerTime::deviceClock = [this] { return now; };
    backend->clock = ServerTime::deviceClock;
    Scene::SetBuilder(&BuildScene);
    PlayFabApiManager::SetTransport(std::make_unique<EmbeddedTransport>(backend));
}

AccountTest::~AccountTest() {
    ServerTime::deviceClock = &::UtcNow;  // others may follow in the same process
}

// The id that the back end gives for the prepared account is kept as `device`, so every later
// Login enters the same account.
void AccountTest::PlayAs(const std::string& account) {
    device = backend->PrepareAccount(account);
    Login();
}

void AccountTest::Login(bool create) {
    api().Send("LoginWithCustomID", Json::Object({{"CustomId", device}, {"CreateAccount", create}}),
               [this](const BackendAnswer& answer) {
                   // A failed assertion leaves only this callback. Login itself goes on, and its
                   // check of `loginned` then fails as well.
                   ASSERT_TRUE(answer.Succeeded()) << answer.errorReport;
                   api().OnRecvLoginResult(answer.result);
               });
    Answer(3);
    EXPECT_TRUE(player().loginned);
}

// Signs in without leave to create an account, so the account must already be at the back end.
void AccountTest::LoginAgain() {
    player().ResetData();
    Login();
}

// Back end, clock and device id belong to the fixture and outlive the scene. Nobody is signed in
// afterwards by this method; the test calls Login itself.
void AccountTest::Kill() {
    Scene::EndAll();
    BuildScene();
}

void AccountTest::Wait(float seconds) {
    const std::int64_t start = now;
    const int frames = int(std::ceil(seconds / Time::kStep));
    // Each time is worked out from the start, not added to the last one, so that cut-off fractions
    // don't pile up. With steps of a sixtieth of a second, three frames give 50 ms; adding 16 ms
    // each time would give 48. The clock moves before the frame, which therefore sees the new
    // time.
    for (int frame = 1; frame <= frames; ++frame) {
        now = start + std::int64_t(1000.0 * frame * Time::kStep);
        engine.Frames(1);
    }
}

bool AccountTest::Executed(const std::string& function) const {
    return Count(function) > 0;
}

int AccountTest::Count(const std::string& function) const {
    const auto& calls = backend->executed();
    return int(std::count_if(calls.begin(), calls.end(), [&](const auto& call) { return call.name == function; }));
}

// A value that is not added here can change without any comparison noticing, so new account data
// needs its line too.
std::string AccountTest::State() {
    const PlayerData& p = PlayerData::instance();
    const CurrencyData& c = CurrencyData::instance();
    const QuestData& q = QuestData::instance();
    std::string state;
    const auto add = [&](const char* name, const auto&... values) {
        // One line for each call: the name, then every value after a space, so add("package", 3)
        // gives "package 3".
        state += name;
        ((state += fmt::format(" {}", values)), ...);
        state += '\n';
    };
    add("wallet", c.gold, c.dia, c.energy, c.energyMax, c.legendKey, c.returnScroll, c.equipBoxKey, c.legendEquipKey,
        c.dailyDiaRemainCount);
    add("progress", p.highestPlayChapter, p.highestClearStage, p.selectedChapter, p.mainCharacterId, p.sealCount,
        p.researchLevel, p.termsConfirmed);
    add("chaos", p.chaosMode, p.chaosModeOpened, p.purifyCount, p.todayFreePurifyApplied);
    add("boxes", p.sharedDailyBoxOpened, p.secondDailyBoxFillCount, p.notStreakCount, p.notStreakCharCount,
        p.notStreakLegendCharCount, p.originOpenCount, p.characterBoxOpenCount);
    add("balance", p.balancePp, p.balancePpPurchased, p.balancePpBuyCount);
    add("days", p.sharedDailyPackageOpened, p.dailyTrainingGoldCompleted, p.dailyTrainingDiaCompleted);
    add("nodewar", p.nodeWarCleared, p.nodeWarAgainOpened, p.nodeWarClearLevel, p.nodeWarCurrentLevel,
        p.nodeWarBoostRemainCount);
    for (const int level : p.listLevelPackage) add("package", level);
    add("quest", q.todayQuestRewardedCount, int(q.currentQuestStep), q.currentQuestIndex,
        q.currentQuestProceedingCount);
    for (const CharacterDataPtr& h : p.listCharacterData) {
        add("hero", h->actorId, h->serverCharacterId, h->powerLevel, h->pp, h->limitBreakLevel, h->transcendPoint,
            h->transcendLevel, h->trainingValue, h->wingLookId, h->wingHide);
        // The index comes from the element's address, so the loop must go by reference. Five
        // points at index 2 give "stat 2 5". Zeros are left out: an empty list and one full of
        // zeros read the same.
        for (const int& point : h->listStatPoint)
            if (point != 0) add("stat", &point - h->listStatPoint.data(), point);
        for (const int& grade : h->listWingGradeId)
            if (grade != 0) add("wing", &grade - h->listWingGradeId.data(), grade);
    }
    add("reconstruct", TimeSpaceData::instance().reconstructPoint);
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        for (const EquipDataPtr& i : TimeSpaceData::instance().GetEquipListByType(slot)) {
            // Items follow the order of the inventory's list, so the same items in another order
            // count as a difference.
            add("item", i->uniqueId, i->equipId, i->isLock, i->enhanceLevel, NumberText(i->mainOption),
                i->transmuteRemainCount, TimeSpaceData::instance().IsEquipped(*i));
            for (const auto& option : i->listRandomOptionInfo)
                add("option", ActorStatusName(option.statusType), NumberText(option.value));
        }
    return state;
}
