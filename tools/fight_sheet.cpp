// Draws twelve moments of a fight, seen by the game's camera: the way to judge an attack.
//
//     build/release/fight_sheet sheet.png Actor0201/Ultimate OldBollard/Stamp Puddle+Puddle+Kettlecrab
//     build/release/fight_sheet sheet.png Actor0201+SkippingStone+SpareLid Actor2103+ShipsBell//0.3
//
// Two rows each: a character against three monsters, or monsters against Pell; then the action or the state that is
// played once, and perhaps the seconds from picture to picture. Without a state both sides fight as they like; a
// character with perks comes walking, and strikes at some who stand there.
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/input/virtual_axes.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"
#include "picture_sheet.h"

namespace {

constexpr int kColumns = 6;
constexpr int kLines = 2;
constexpr float kMetres = 8;
constexpr float kSecondsBefore = 0.5f;

struct Row {
    std::vector<std::string> fighters;
    std::string state;
    // 0 means not given; then the drawing function picks its own.
    float gap = 0;

    // "Actor2103+ShipsBell//0.3" has its slashes at 19 and 20: two fighters, an empty state, a gap
    // of 0.3. A slash that is missing counts as the end of the text, which leaves the parts behind
    // it unset.
    explicit Row(const std::string& text) {
        const std::size_t first = std::min(text.find('/'), text.size());
        const std::size_t second = std::min(text.find('/', first + 1), text.size());
        // Runs at least once, so fighters[0] exists for any text; the step to end + 1 after the
        // last name ends it.
        for (std::size_t begin = 0; begin <= first;) {
            const std::size_t end = std::min(text.find('+', begin), first);
            fighters.push_back(text.substr(begin, end - begin));
            begin = end + 1;
        }
        if (first < text.size()) state = text.substr(first + 1, second - first - 1);
        if (second < text.size()) gap = std::stof(text.substr(second + 1));
    }
};

// Rounds to the nearest whole number of steps: 2.4 steps give 2 frames, 2.6 give 3. The half step
// also keeps the rounding errors of the sum from adding a frame.
void Wait(float seconds) {
    for (float time = 0; time < seconds - Time::kStep / 2; time += Time::kStep) MainLoop::Frame(Time::kStep);
}

// The address must load and its object must have an Actor, as both are used unchecked.
Actor& Place(const std::string& address, const Vec3& position, float yaw) {
    return *Instantiate(LoadNow(address), position, AngleAxis(yaw, kUp))->Get<Actor>();
}

void TakePictures(PictureSheet& sheet, const Vec3& middle, int index, float gap) {
    for (int i = 0; i < kColumns * kLines; ++i) {
        sheet.Add(middle, i % kColumns, index * kLines + i / kColumns);
        Wait(gap);
    }
}

/// What perks make of his strikes.
void DrawPerks(const Row& row, int index, PictureSheet& sheet) {
    constexpr float kWide = 10, kWay = 2.6f, kMetresASecond = 4;
    sheet.BeginRow(kWide);
    const float range = TableDataManager::instance().FindActorTableData(row.fighters[0])->attackRange;
    // He starts the length of his walk further back than 0.8 of his range, so that at the assumed
    // speed he ends with the monster at the origin within reach.
    Actor& hero = Place(row.fighters[0], {0, 0, -0.8f * range - kWay}, 0);
    for (const Vec3& position : {Vec3(0), Vec3(-1.6f, 0, 0.6f), Vec3(1.8f, 0, 0.4f), Vec3(0.3f, 0, 2.2f)}) {
        Actor& monster = Place("Puddle", position, 180);
        Wait(Time::kStep);
        monster.EnableAI(false);
        ChangeActorStatusAffector::Add(monster, eActorStatus::MaxHpAddRate, 1000);
        // Comes after the higher maximum, so that they are filled up to the new one and outlast
        // the pictures.
        monster.actorStatus->SetHpRatio(1);
    }
    for (std::size_t i = 1; i < row.fighters.size(); ++i)
        static_cast<PlayerActor&>(hero).skillProcessor->AddLevelPack(row.fighters[i], false, 0);
    Wait(kSecondsBefore);
    VirtualAxes::Register("Vertical");
    // 2.6 metres at 4 a second are 0.65 seconds; each turn is exactly one frame.
    for (float time = 0; time < kWay / kMetresASecond; time += Time::kStep) {
        VirtualAxes::Set("Vertical", 1);
        Wait(Time::kStep);
    }
    VirtualAxes::Set("Vertical", 0);
    TakePictures(sheet, {0, 0.6f, -0.35f * range}, index, row.gap > 0 ? row.gap : 0.1f);
}

void DrawRow(const Row& row, int index, PictureSheet& sheet) {
    // The same seed before each row keeps its chances independent of the rows drawn earlier.
    Random::global().SetSeed(1);
    BuildArena();
    if (row.fighters.size() > 1 && row.fighters[0].starts_with("Actor")) return DrawPerks(row, index, sheet);
    sheet.BeginRow(kMetres);
    const bool isHero = row.fighters[0].starts_with("Actor");
    Actor& hero = Place(isHero ? row.fighters[0] : "Actor0201", {0, 0, -2.5f}, 0);
    std::vector<Ref<Actor>> monsters;
    for (const std::string& monster : isHero ? std::vector<std::string>(3, "Kettlecrab") : row.fighters) {
        // Fills outward from the middle: the first gets place 0, then 1 on the right, 1 on the
        // left, 2 on the right, so x is 0, 1.7, -1.7, 3.4. The outer ones also stand 0.8 further
        // back for each place.
        const int place = int(monsters.size() + 1) / 2;
        const Vec3 position(float(monsters.size() % 2 ? place : -place) * 1.7f, 0, isHero ? 0 : 1);
        monsters.emplace_back(Place(monster, position + Vec3(0, 0, float(place) * 0.8f), 180));
    }
    // With a state to show he must not act by himself, or he would break into it.
    hero.EnableAI(row.state.empty());
    Wait(kSecondsBefore);

    float gap = 0.4f;
    if (!row.state.empty()) {
        for (const Ref<Actor>& monster : monsters) monster->EnableAI(false);
        Actor& fighter = isHero ? hero : *monsters[0];
        if (isHero) hero.targetingProcessor->FindNearestMonster(10, 0);
        Animator& animator = *fighter.actionController->animator;
        if (!fighter.actionController->PlayActionByActionName(row.state))
            animator.CrossFade(Animator::Hash(row.state), 0.05f);
        // Both ways of starting should leave the animator in a transition, so none means that the
        // name was not found. The pictures are taken all the same.
        if (!animator.IsInTransition()) std::printf("%s has no %s\n", row.fighters[0].c_str(), row.state.c_str());
        // Read before another frame passes, while the state is still the next one. Twelve pictures
        // have eleven gaps: a length of 1.7 gives 2.2 / 11 = 0.2, and the last picture comes half
        // a second after the end.
        gap = (animator.GetNextStateInfo().length + 0.5f) / (kColumns * kLines - 1);
    }
    if (row.gap > 0) gap = row.gap;
    TakePictures(sheet, {0, 0.6f, -0.7f}, index, gap);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("fight_sheet FILE.png FIGHTER[/STATE[/SECONDS]]...   for example: fight_sheet a.png Puddle/Attack");
        return 1;
    }
    // Each fighter argument takes two lines: three of them make a sheet of six.
    PictureSheet sheet(kColumns, (count - 2) * kLines, 260);
    if (!sheet.Open()) return 1;
    for (int i = 2; i < count; ++i) {
        DrawRow(Row(arguments[i]), i - 2, sheet);
        // Clears the arena and the fighters away before the next row builds its own.
        Scene::EndAll();
    }
    return sheet.Save(arguments[1]) ? 0 : 1;
}
