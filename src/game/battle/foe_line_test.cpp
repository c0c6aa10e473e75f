/*
 * Checks the colour of the line around foes, once by pixels and once by material. The first test
 * paints a blackened foe with and without his outline and counts the pixels that the line makes
 * brighter. The second fetches a foe from the pool twice, on other ground each time, and reads the
 * line's colour from his material. Both set the static EnvironmentSetting::s_heroLine before the
 * foe appears and zero it at the end, because it outlives the test.
 */
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"
#include "engine/render/shader_property.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/looks/material_copies.h"
#include "game/looks/wind_up.h"

// A dozen dark clocks on dark stone were one smudge, and on ice a pale line is one more crack.
TEST(FoeLine, IsBrightOnDarkGroundAndDarkOnPaleGround) {
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 270, .height = 480, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here: " << error;
    FramePainter painter;
    const auto paint = [&] {
        Picture result;
        // The callback fills a local variable, so the picture has to arrive during Paint, before
        // result is returned.
        painter.TakePicture([&](const Picture& picture) { result = picture; });
        painter.Paint();
        return result;
    };
    // How many pixels are brighter by the line of a black foe.
    const auto lineOn = [&](const Color& heroLine) {
        BattleScene scene;
        Environment::lamps = 1;
        EnvironmentSetting::s_heroLine = heroLine;
        const MonsterActor& foe = scene.AddMonster("Cogling", {0, 0, 4});
        const Ref<SceneObject> camera = SceneObject::Create("Camera");
        camera->Add<Camera>();
        camera->transform.SetPosition({0, 11, -4});
        camera->transform.LookAt({0, 0.5f, 4});
        scene.Frames(2);
        for (const MaterialRef& material : OwnMaterialsWith(foe.object(), ShaderPropertyId("_Color")))
            material->SetColor(ShaderPropertyId("_Color"), {0, 0, 0, 1});
        const Picture all = paint();
        std::vector<MeshRenderer*> parts;
        foe.object().GetAllInChildren(parts);
        // No frame is run between the two pictures, so the foe keeps his pose and only the outline
        // differs.
        for (MeshRenderer* part : parts) part->outline = false;
        const Picture without = paint();
        int brighter = 0;
        for (int i = 0; i < all.size.x * all.size.y; ++i) {
            const auto green = [&](const Picture& picture) { return int(picture.pixels[std::size_t(4 * i + 1)]); };
            // Green is the second of four values per pixel. Where it is 40 without the line, it
            // has to reach 131 with it to count.
            brighter += green(all) > green(without) + 90;
        }
        return brighter;
    };
    const int onDark = lineOn({1, 0.9f, 0.8f, 1}), onPale = lineOn({0.1f, 0.1f, 0.3f, 1});
    EnvironmentSetting::s_heroLine = {0, 0, 0, 0};
    EXPECT_GT(onDark, 180);
    EXPECT_LT(onPale, 10);
}

// The way of the Open Water leads from ice to dark stone, and foes come from one pool.
TEST(FoeLine, IsThatOfTheGroundInEachLife) {
    BattleScene scene;
    scene.AddHero("Actor0201").EnableAI(false);
    Environment::lamps = 1;
    const SceneObject* last = nullptr;
    for (const bool isPale : {true, false}) {
        EnvironmentSetting::s_heroLine = isPale ? Color{0.1f, 0.1f, 0.3f, 1} : Color{1, 0.9f, 0.8f, 1};
        const Ref<SceneObject> foe =
            BattleInstanceManager::instance().GetCachedObject(LoadNow("Puddle"), {0, 0, 9}, kNoRotation);
        // The first round has nothing to compare with. The second must get the same object back,
        // or the test would not show that a used foe changes his line.
        EXPECT_TRUE(!last || last == foe.Get());
        last = foe.Get();
        scene.Frames(2);
        WindUp::Show(*foe, 0.1f);
        scene.Run(1);
        const int line = ShaderPropertyId("_OutlineColor");
        // Both ground colours have an alpha of 1, so the material's alpha is not simply theirs:
        // below 0.5 stands for pale ground.
        EXPECT_EQ(OwnMaterialsWith(*foe, line).front()->GetColor(line).a < 0.5f, isPale);
        foe->SetActive(false);
    }
    EnvironmentSetting::s_heroLine = {0, 0, 0, 0};
}
