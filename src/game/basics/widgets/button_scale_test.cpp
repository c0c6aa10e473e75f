/*
 * Checks two button effects in a running engine: the scale that gives way under a press, with the
 * input lock that goes with its rebound, and the picture that a menu tab lifts. Each test builds
 * its own objects, calls handlers or sets fields, lets time run and then reads the transform.
 */
#include "game/basics/widgets/button_scale.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/basics/widgets/menu_button.h"

TEST(ButtonScale, AButtonGivesWayAndJumpsBack) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Button");
    auto* button = object->Add<Button>();
    auto* scale = object->Add<ButtonScale>();
    scale->lockCanvasInputInAnimation = true;
    const auto size = [&] { return object->transform.localScale().x; };

    scale->OnPointerDown({});
    engine.Run(1);
    EXPECT_NEAR(size(), 0.9f, 0.01f);
    scale->OnPointerUp({});
    button->Click();
    // At 0.1 s the rebound is past full size and input is still locked; 0.2 s later both must be
    // over.
    engine.Run(0.1f);
    EXPECT_NEAR(size(), 1.1f, 0.02f);
    EXPECT_FALSE(EventSystem::enabled());
    engine.Run(0.2f);
    EXPECT_FLOAT_EQ(size(), 1);
    EXPECT_TRUE(EventSystem::enabled());

    scale->OnPointerDown({});
    engine.Run(1);
    object->SetActive(false);
    EXPECT_FLOAT_EQ(size(), 1) << "whoever comes back is not small";

    object->SetActive(true);
    // The handler is called directly here, so the scale itself has to respect interactable.
    button->interactable = false;
    scale->OnPointerDown({});
    engine.Run(1);
    EXPECT_FLOAT_EQ(size(), 1);
}

TEST(MenuButton, RaisesItsPictureWhileItIsOn) {
    TestEngine engine;
    const Ref<SceneObject> tab = SceneObject::Create("Tab");
    Rect* picture = SceneObject::Create("Picture", tab.Get())->Add<Rect>();
    auto* button = tab->Add<MenuButton>();
    button->foregroundTransform = picture;
    // On comes first, so the second pass starts from the raised place and checks the way back.
    for (const bool on : {true, false}) {
        button->isOn = on;
        engine.Run(1);
        EXPECT_EQ(picture->anchoredPosition(), on ? Vec2(-8, 8) : Vec2(0));
    }
}
