/*
 * Plays attacks of bosses in a real battle scene and checks that the player can see where to run.
 * GreatBlow sets up the boss's map, a camera, a hero and the boss, and its Strike repeats one
 * attack while a callback looks at each frame. LookAround turns the drawn danger into the covered
 * share of the floor and the nearest free place, and IsSeen tells whether a place is visible on
 * the screen. The tests collect attacks that haven't been tried yet, and compare the counts of
 * GreatBlow with limits.
 */
#include <fmt/format.h>

#include <set>

#include "data/stage_rows.h"
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/screen.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/drawn_danger_testing.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr float kFrame = 1 / 30.f;

// Looks at the real type of each behaviour, so classes derived from Signal count too.
template <class Signal>
bool Has(const AnimatorState& state) {
    return std::any_of(state.behaviours.begin(), state.behaviours.end(), [](const StateBehaviourRecipe& behaviour) {
        return dynamic_cast<const Signal*>(behaviour.original.get());
    });
}

// The first map whose boss name contains this id, so a longer name that includes it matches as
// well. A boss without a map of his own fights on a fixed one.
const MapTableData& MapOf(const std::string& boss) {
    const std::span<const MapTableData> maps = TableDataManager::instance().mapTable.dataArray;
    const auto found = std::ranges::find_if(
        maps, [&](const MapTableData& map) { return map.bossName.find(boss) != std::string::npos; });
    return found == maps.end() ? *TableDataManager::instance().FindMapTableData("BossBasin0OldBollard") : *found;
}

// Reads the ground that is current when it is built; after another ground has come it has to be
// built again.
struct Floor {
    Vec3 least, most;
    Floor() {
        const Ground& ground = *BattleInstanceManager::instance().currentGround;
        least = ground.SamplePositionInQuadBound({-100, 0, -100});
        most = ground.SamplePositionInQuadBound({100, 0, 100});
    }
    // Takes shares from 0 to 1: x 0.5 is the middle between left and right, z 0 the near edge.
    Vec3 At(float x, float z) const { return {Lerp(least.x, most.x, x), 0, Lerp(least.z, most.z, z)}; }
};

struct Look {
    float covered = 0;  // part of the floor
    Vec3 safe{0};       // the place nearest to the hero that is not covered
    bool anySafe = false;
};

// Tries places on a grid of half a metre. A free one counts as safe only if the points 0.8 m to
// its left, right, front and back are free too, so that a narrow gap is not offered as a refuge.
// The covered share counts all places, also free ones that are too narrow.
Look LookAround(const Floor& floor, const Vec3& hero) {
    constexpr float kStep = 0.5f, kRoom = 0.8f, kEdge = 0.1f;
    const DrawnDanger danger;
    Look look;
    int places = 0, covered = 0;
    float nearest = 1e9f;
    for (float x = floor.least.x + kEdge; x <= floor.most.x - kEdge; x += kStep)
        for (float z = floor.least.z + kEdge; z <= floor.most.z - kEdge; z += kStep) {
            const Vec3 place(x, 0, z);
            ++places;
            if (danger.Covers(place)) {
                ++covered;
                continue;
            }
            const float way = Length(place - hero);
            // The distance is compared first, which saves the four further lookups for places that
            // couldn't win anyway.
            if (way >= nearest || danger.Covers(place + kRight * kRoom) || danger.Covers(place - kRight * kRoom) ||
                danger.Covers(place + kForward * kRoom) || danger.Covers(place - kForward * kRoom))
                continue;
            nearest = way;
            look.safe = place;
            look.anySafe = true;
        }
    look.covered = float(covered) / float(places);
    return look;
}

/// Not under the gauges above nor the button of the ultimate.
bool IsSeen(const Vec3& place) {
    const Vec2 seen = Vec2(Camera::main()->WorldToScreenPoint(place));
    const Vec2 size(Screen::size());
    constexpr float kSide = 50, kBars = 150, kBelow = 50, kButtonAside = 130, kButtonAbove = 135;
    const bool underButton = seen.x > size.x - kButtonAside && seen.y < kButtonAbove;
    return seen.x > kSide && seen.x < size.x - kSide && seen.y > kBelow && seen.y < size.y - kBars && !underButton;
}

/// One attack, again and again, at a hero who stands in one place after the other.
class GreatBlow {
public:
    // Keeps a reference to the attack, so the caller's state has to outlive this object.
    GreatBlow(const std::string& boss, const AnimatorState& attack) : _attack(attack) {
        Screen::SetSizeWithoutWindow({540, 960});
        const MapTableData& map = MapOf(boss);
        Instantiate(LoadNow(map.ground), Vec3(0), kNoRotation);
        Instantiate(LoadNow(map.wall), Vec3(0), kNoRotation);
        // The member was built before this map's ground was there, so it is measured again.
        // AddCamera needs the new edges as limits.
        _floor = Floor();
        AddCamera();
        _hero = _scene.AddHero("Actor0201", {0, 0, -4});
        _foe = _scene.AddMonster(boss, _home);
        CustomFollowCamera::instance().targetTransform = _hero->object();
        // The foe first gets time to find a target. Only then do both lose their AI, so that from
        // here on Strike alone decides who attacks and where they stand.
        _scene.RunUntil([&] { return _foe->targetingProcessor->GetTargetCount() > 0; }, 2);
        _hero->EnableAI(false);
        _foe->EnableAI(false);
    }

    /// Of the floor, as seen from its middle.
    float MeasureCovered() {
        float most = 0;
        int frame = 0;
        Strike(_floor.At(0.5f, 0.35f), [&](const Vec3& place) {
            constexpr int kSometimes = 6;
            // The grid is costly, so it is searched in every sixth frame, five times a second. The
            // two cheaper values below are taken in each frame, and isLit stays true once it was.
            if (frame++ % kSometimes == 0) most = std::max(most, LookAround(_floor, place).covered);
            mostSeen = std::max(mostSeen, WarnedGround::instance().MeasureSeen());
            isLit |= Environment::flooded == 1;
        });
        return most;
    }

    /// Each time that he has to run, and how often he doesn't see where to.
    void Sweep() {
        for (const float x : {0.07f, 0.5f, 0.93f})
            for (const float z : {0.05f, 0.4f, 0.95f}) {
                // Farther off than any place on the floor, so the first safe place always counts
                // as a new case.
                constexpr Vec3 kNone(1000);
                Vec3 known = kNone;
                float since = 0;
                Strike(_floor.At(x, z), [&](const Vec3& place) {
                    // Out of danger the last refuge is forgotten: the next danger is a new case
                    // even if it leads to the same place.
                    if (!DrawnDanger().Covers(place)) return void(known = kNone);
                    const Look look = LookAround(_floor, place);
                    if (look.covered < kMost || !look.anySafe) return;
                    constexpr float kAnother = 1.5f, kSoon = 0.5f;  // metres, seconds
                    // Small shifts of the nearest place belong to the same case. It is compared
                    // with the place at which the case began, so many small steps in one direction
                    // add up to a new one.
                    if (Length(look.safe - known) > kAnother) {
                        known = look.safe;
                        since = 0;
                        ++cases;
                    }
                    // True in just one frame per case, the one in which half a second is reached;
                    // the camera has that long to turn. If the refuge changes earlier, the clock
                    // starts again, and the case before it stays counted without being judged.
                    const bool isSoon = since < kSoon && since + kFrame >= kSoon;
                    since += kFrame;
                    // Both ends of the way must be visible, the hero's own place as well as the
                    // refuge.
                    if (!isSoon || (IsSeen(look.safe) && IsSeen(place))) return;
                    ++unseen;
                    where += fmt::format(" {:.0f},{:.0f} > {:.0f},{:.0f};", place.x, place.z, look.safe.x, look.safe.z);
                });
            }
    }

    /// He strikes from one side at a hero at the wall of the other: how often the left or right edge cuts him.
    void WatchBoss() {
        constexpr float kHalfOfHim = 1.8f;
        const auto isSeen = [](const Vec3& point) {
            const float seen = Vec2(Camera::main()->WorldToScreenPoint(point)).x / float(Screen::size().x);
            return seen > 0 && seen < 1;
        };
        for (const float side : {-1.f, 1.f})
            for (const float z : {0.3f, 0.5f, 0.7f}) {
                // Strike puts the boss here. For side -1 he stands at x 2.5 while the hero is at
                // 0.05 of the width, so the two are far apart and the camera has to hold both.
                _home = {-side * 2.5f, 0, 1};
                Strike(_floor.At(0.5f + side * 0.45f, z), [&](const Vec3&) {
                    const Vec3 boss = _foe->transform().position();
                    // Here a case is a single frame, not a danger as in Sweep.
                    ++cases;
                    unseen += !isSeen(boss - kRight * kHalfOfHim) || !isSeen(boss + kRight * kHalfOfHim);
                });
            }
    }

    static constexpr float kMost = 0.5f;  // of the floor
    int cases = 0, unseen = 0;
    float mostSeen = 0;  // of the floor in the picture
    bool isLit = false;  // what is free of it
    std::string where;

private:
    Vec3 _home{0, 0, 4};

    /// As in the game.
    void AddCamera() const {
        const Ref<SceneObject> eye = SceneObject::Create("Camera");
        eye->transform.SetRotation(AngleAxis(44, kRight));
        eye->Add<Camera>();
        eye->Add<CameraFovController>()->horizontalFov = 17.4f;
        CustomFollowCamera& follow = *eye->Add<CustomFollowCamera>();
        follow.SetDistanceToTarget(31.5f);
        follow.aimOffset = {0, 0, 5.5f};
        follow.mostLookBack = 8;
        follow.OnLoadPlaneObject(_floor.most.z, _floor.least.z, _floor.least.x, _floor.most.x);
    }

    // Runs the attack once from _home towards the place, and calls look after each frame of it,
    // but not during the calm before.
    void Strike(const Vec3& place, const std::function<void(const Vec3& place)>& look) {
        // The hero is put back and healed before every frame, so blows can neither push him away
        // nor kill him, and he never runs.
        const auto pass = [&] {
            _hero->transform().SetPosition(place);
            _hero->actorStatus->SetHpRatio(1);
            _scene.Frames(1, kFrame);
        };
        _foe->transform().SetPosition(_home);
        _foe->transform().LookAt(place);
        CustomFollowCamera::instance().immediatelyUpdate = true;  // it knows nothing of the last blow
        constexpr float kCalm = 1.2f, kAfter = 0.3f;
        // About 36 frames in which the camera settles and what is left of the previous blow can
        // fade.
        for (float time = 0; time < kCalm; time += kFrame) pass();
        _foe->actionController->animator->CrossFade(AnimatorHash(_attack.name), 0.05f);
        // Goes on a little beyond the animation, for danger that is still drawn when it ends.
        for (float time = 0; time < _attack.length + kAfter; time += kFrame) {
            pass();
            look(place);
        }
    }

    // Declared first, so it is built before the floor is measured and destroyed after everything
    // that lives in it.
    BattleScene _scene;
    const AnimatorState& _attack;
    Ref<PlayerActor> _hero;
    Ref<MonsterActor> _foe;
    Floor _floor;
};

std::vector<std::string> AllBosses() {
    BattleScene scene;
    std::vector<std::string> bosses;
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        if (row.boss) bosses.push_back(row.monsterId);
    return bosses;
}

/// Many have attacks of others, which are seen once on each ground.
std::vector<AnimatorState> NewAttacksOf(const std::string& boss, std::set<std::string>& known) {
    BattleScene scene;
    std::vector<AnimatorState> attacks;
    const std::string& map = MapOf(boss).mapId;
    // The key holds name, length, number of behaviours and the first letter of the map. It is
    // inserted only for attacks that carry one of the two signals, and an attack whose key is
    // already known from an earlier boss is left out.
    for (const AnimatorState& state : ControllerOf(*LoadNow(boss)).states)
        if ((Has<MeAttackIndicatorSignal>(state) || Has<MeHitObjectSignal>(state)) &&
            known.insert(fmt::format("{} {} {} {}", state.name, state.length, state.behaviours.size(), map[0])).second)
            attacks.push_back(state);
    return attacks;
}

}  // namespace

// Two red lanes filled the picture, and the free one was a sliver at its edge.
TEST(SafePlaces, AreInThePictureWhenABossStrikesEverythingElse) {
    std::set<std::string> known;
    int all = 0, unseen = 0;
    for (const std::string& boss : AllBosses())
        for (const AnimatorState& attack : NewAttacksOf(boss, known)) {
            GreatBlow blow(boss, attack);
            const float covered = blow.MeasureCovered();
            constexpr float kMuch = 0.4f;
            EXPECT_TRUE(blow.isLit || blow.mostSeen < kMuch) << boss << ", " << attack.name << ": a whole floor in red";
            // While less than half of the floor is covered, a refuge is easy to find, and the long
            // sweep is spared.
            if (covered < GreatBlow::kMost) continue;
            blow.Sweep();
            all += blow.cases;
            // One case in five may fail for a single attack: of 10 cases, 2 are allowed.
            unseen += blow.unseen;
            // Of two places that are nearly as far away it shows one.
            EXPECT_LE(blow.unseen * 5, blow.cases) << boss << ", " << attack.name << ":" << blow.where;
        }
    // Makes sure that the sweeps found enough to judge. Over all attacks the limit is stricter,
    // under one in twenty: of 200 cases, 9 may fail.
    EXPECT_GT(all, 150);
    EXPECT_LT(unseen * 20, all);
}

// The picture turned to where to run, and half of the boss was outside just when he wound up.
TEST(SafePlaces, AreShownTogetherWithTheBoss) {
    std::set<std::string> known;
    for (const AnimatorState& attack : NewAttacksOf("MadamCoral", known)) {
        if (attack.name != "Parasols") continue;
        GreatBlow blow("MadamCoral", attack);
        blow.WatchBoss();
        // Six strikes give more than 300 frames only if each is watched for over 50, which is
        // about 1.7 seconds.
        EXPECT_GT(blow.cases, 300);
        EXPECT_EQ(blow.unseen, 0);
    }
}
