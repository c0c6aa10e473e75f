/*
 * Builds small maps of boxes, makes meshes from them and checks the paths found as well as walkers
 * that follow them through real physics steps. Meadow gives the floor and the wall, AddWalker a
 * complete character. A change to the map counts only after the next Build, so the tests call it
 * again each time.
 */
#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/movement/base_agent_controller.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace {

constexpr int kGiant = 7;
const Bounds kVolume{{-10, -5, -10}, {10, 5, 10}};

Ref<SceneObject> AddBox(const Vec3& position, const Vec3& size) {
    const auto object = SceneObject::Create("Box");
    object->transform.SetPosition(position);
    object->Add<BoxCollider>()->SetSize(size);
    return object;
}

/// A floor of 20 by 20, and a wall along x with a gap of two metres at its right end.
struct Meadow : TestEngine {
    Ref<SceneObject> floor, wall;

    Meadow() {
        Navigation::DefineAgentType(kGiant, {1.5f, 3});
        // The top of the floor lies at y = 0: -0.5 plus half the height of 1.
        floor = AddBox({0, -0.5f, 0}, {20, 1, 20});
        // It reaches from x = -1 - 9 = -10 to -1 + 9 = 8, while the floor ends at 10.
        wall = AddBox({-1, 1, 0}, {18, 2, 1});
    }
};

BaseAgentController& AddWalker(const Vec3& position) {
    const auto object = SceneObject::Create("Walker");
    object->transform.SetPosition(position);
    auto* collider = object->Add<CapsuleCollider>();
    collider->SetRadius(0.4f);
    collider->SetHeight(1.8f);
    // Half of the height, so that the object's position is at its feet.
    collider->SetCenter({0, 0.9f, 0});
    object->Add<Body>();
    object->Add<NavigationAgent>();
    auto& controller = *object->Add<BaseAgentController>();
    // Comes after the agent was added, so that both get the speed.
    controller.SetSpeed(4);
    return controller;
}

}  // namespace

TEST(Navigation, LeadsRoundWallsOrAsNearAsItCan) {
    Meadow field;
    std::vector<Vec3> corners;
    Vec3 found;
    EXPECT_EQ(Navigation::FindPath({0, 0, -5}, {0, 0, 5}, 0, corners), ePath::None) << "nothing was built";
    EXPECT_FALSE(Navigation::SamplePosition({0, 0, 5}, 50, 0, found));

    Navigation::Build(0, kVolume);
    Navigation::Build(kGiant, kVolume);
    ASSERT_EQ(Navigation::FindPath({0, 0, -5}, {0, 0, 5}, 0, corners), ePath::Complete);
    float highest = -10;
    for (const Vec3& corner : corners) highest = std::max(highest, corner.x);
    // The gap begins at 8 and a walker of radius 0.4 keeps that far from the wall, so the path has
    // to pass near 8.4.
    EXPECT_GT(highest, 8.3f) << "through the gap";
    // A radius of 1.5 needs three metres, and the gap has two.
    EXPECT_EQ(Navigation::FindPath({0, 0, -5}, {0, 0, 5}, kGiant, corners), ePath::Partial) << "too wide for it";
    // The near side of the wall is at -0.5. The giant's middle stays another 1.5 away, at about
    // -2.
    EXPECT_LT(corners.back().z, -1.5f);

    ASSERT_TRUE(Navigation::SamplePosition({0, 0, 0.2f}, 2, 0, found));
    // Half the wall and the radius make 0.5 + 0.4 = 0.9. Either side will do, hence the absolute
    // value.
    EXPECT_NEAR(std::fabs(found.z), 0.95f, 0.15f) << "beside the wall, never inside it";
    // From the middle of the wall the ground is about 0.9 away, more than the radius of 0.5.
    EXPECT_FALSE(Navigation::SamplePosition({0, 0, 0}, 0.5f, 0, found));

    // The wall now runs along z and covers x from -1.5 to -0.5, so the way at x = 3 is open.
    field.wall->transform.SetRotation(AngleAxis(90, kUp));
    Navigation::Build(0, kVolume);
    EXPECT_EQ(Navigation::FindPath({3, 0, -5}, {3, 0, 5}, 0, corners), ePath::Complete);
    // Start and end alone: a straight way has no corner between them.
    EXPECT_EQ(corners.size(), 2u) << "the wall was turned out of the way";
    EXPECT_FALSE(Navigation::SamplePosition({-1, 0, 5}, 0.5f, 0, found)) << "and stands here now";

    field.wall->SetActive(false);
    Navigation::Build(0, kVolume);
    ASSERT_EQ(Navigation::FindPath({0, 0, -5}, {0, 0, 5}, 0, corners), ePath::Complete);
    EXPECT_EQ(corners.size(), 2u);
    Navigation::Clear(0);
    EXPECT_FALSE(Navigation::HasMesh(0));
}

TEST(Navigation, WhoStandsInsideABroadThingFindsTheGroundBesideItAndNotItsTop) {
    Meadow field;
    const Vec3 middle(-5, 0, -5.5f);
    AddBox(middle + kUp, {6, 2, 6});
    Navigation::Build(0, kVolume);
    Vec3 found;
    ASSERT_TRUE(Navigation::SamplePosition(middle, 8, 0, found));
    // The box covers three metres to each side of the middle. Its top is only two metres up and
    // thus nearer than the ground, but SamplePosition looks at most one metre up.
    EXPECT_GT(Length(Flat(found - middle)), 3);
}

TEST(Movement, AWalkerReachesAPointBehindAWall) {
    Meadow field;
    BaseAgentController& walker = AddWalker({0, 0, -5});
    Navigation::Build(0, kVolume);
    walker.agent()->SetDestination({0, 0, 5});
    // The way through the gap is about 20.5 metres, some five seconds at speed 4. The rest is for
    // braking.
    field.Run(8);
    EXPECT_FALSE(walker.agent()->hasPath());
    EXPECT_EQ(walker.moveDirection(), Vec3(0));
    const Vec3 position = walker.transform().position();
    EXPECT_NEAR(Length(Flat(position - Vec3(0, 0, 5))), walker.stoppingDistance, 0.1f);
    EXPECT_NEAR(position.y, 0, 0.05f);
    // The last stretch leads from the gap at x = 8.4 back to x = 0, mostly against x.
    EXPECT_LT(walker.transform().forward().x, -0.7f) << "it looks where it went";
}

TEST(Movement, ADestinationIsTriedAgainUntilAWayOpens) {
    Meadow field;
    BaseAgentController& walker = AddWalker({0, 0, -5});
    walker.agent()->SetDestination({0, 0, -9});
    field.Run(1);
    // Without a mesh there is no path, so the walker must not have moved at all.
    EXPECT_EQ(walker.transform().position().z, -5);
    Navigation::Build(0, kVolume);
    // No new SetDestination is needed: the agent plans again within about half a second, then
    // walks from -5 to about -8, one metre short of its goal.
    field.Run(3);
    EXPECT_LT(walker.transform().position().z, -7.5f);
}
