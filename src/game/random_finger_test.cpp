#include <sstream>

#include "data/utc_time.h"
#include "engine/core/scene.h"
#include "engine/device/foreground.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/button.h"
#include "game/account/account_testing.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"
#include "game/run/gate_pillar.h"
#include "game/test_scene_testing.h"

namespace {

constexpr int kTaps = 700;

void CollectButtons(SceneObject& object, std::vector<SceneObject*>& buttons) {
    if (!object.activeInHierarchy()) return;
    if (object.Get<Button>()) {
        const SceneObject* touched = EventSystem::ObjectAt(Hand::PixelOf(object));
        while (touched && touched != &object) touched = touched->parent();
        if (touched) buttons.push_back(&object);
    }
    for (SceneObject* child : object.children()) CollectButtons(*child, buttons);
}

/// What the client knows of the account. The order of its characters is the player's choice.
std::vector<std::string> SortedState() {
    CurrencyData::instance().energy = 0;  // it grows while the game starts
    std::istringstream state(AccountTest::State());
    std::vector<std::string> lines;
    for (std::string line; std::getline(state, line);) lines.push_back(line);
    std::sort(lines.begin(), lines.end());
    return lines;
}

/// The ground under his feet can be touched, and nothing holds him.
bool IsFree() {
    const Vec3 feet = BattleInstanceManager::instance().playerActor->transform().position();
    const SceneObject* touched = EventSystem::ObjectAt(Vec2(Camera::main()->WorldToScreenPoint(feet)));
    return touched && touched->GetInParents<ScreenJoystick>() && !StackCanvas::IsStacked() && !HoldsPlayer::IsAny();
}

/// Whatever is open in the lobby can be closed.
void ExpectAWayOut(TestScene& scene, const std::string& way) {
    for (int key = 0; key < 20 && CurrentScene::IsInLobby() && !IsFree(); ++key) {
        scene.Press(eKey::Escape);
        scene.RunUntil([] { return false; }, 1.5f);
    }
    EXPECT_TRUE(!CurrentScene::IsInLobby() || IsFree()) << way;
}

class RandomFinger : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Accounts, RandomFinger, testing::Values("loft", "fog", "veteran"));

}  // namespace

/// Somebody taps whatever there is, once or twice, at any time, and looks away now and then. Nothing complains or locks
/// him out, and a new login shows the same.
TEST_P(RandomFinger, BreaksNothing) {
    TestScene scene(GetParam());
    Random finger(24);  // the game has its own
    std::string way;
    for (int tap = 0; tap < kTaps; ++tap) {
        std::vector<SceneObject*> buttons;
        for (SceneObject* root : Scene::roots()) CollectButtons(*root, buttons);
        Vec2 pixel(finger.Range(0, 720), finger.Range(0, 1280));
        if (GatePillar::IsShown() && finger.Below(0, 15) == 0) {
            pixel = Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp));
            way += "post\n";
        } else if (!buttons.empty() && finger.Below(0, 10) > 0) {
            const SceneObject& button = *buttons[std::size_t(finger.Below(0, int(buttons.size())))];
            pixel = Hand::PixelOf(button);
            way += button.parent()->name + '/' + button.name + '\n';
        }
        for (int times = finger.Below(1, 3); times > 0; --times) {
            Hand::Tap(pixel);
            scene.Frames(2);
        }
        if (finger.Below(0, 20) == 0) scene.Press(eKey::Escape);
        if (finger.Below(0, 25) == 0) scene.now = UtcMidnight(UtcDateOf(scene.now)) + kDay - kSecond;
        if (finger.Below(0, 20) == 0) Foreground::Set(false);
        scene.RunUntil([] { return false; }, finger.Range(0, 1.5f));
        Foreground::Set(true);
    }
    scene.RunUntil([] { return false; }, 5);  // what is being presented may still be booked
    ExpectAWayOut(scene, way);
    const std::vector<std::string> state = SortedState();
    scene.KillAndStartAgain();
    EXPECT_EQ(SortedState(), state) << way;
}
