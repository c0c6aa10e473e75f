#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"

namespace {

struct Plate {
    std::string name;
    const Canvas* canvas;
    Vec2 min{1e9f}, max{-1e9f};  // pixels
};

Plate PlateOf(const SceneObject& object, const Canvas& canvas) {
    Plate plate{object.parent()->name + "/" + object.name, &canvas.root()};
    const Area& area = object.Need<Rect>().area();
    for (const Vec2& corner : {area.min, area.max}) {
        const Vec3 place = object.transform.TransformPoint({corner, 0});
        const Vec2 pixel(canvas.isOverlay() ? place : Camera::main()->WorldToScreenPoint(place));
        plate.min = glm::min(plate.min, pixel), plate.max = glm::max(plate.max, pixel);
    }
    return plate;
}

/// What is seen of it: pictures and words that lie on nothing else.
void Collect(const SceneObject& object, const Canvas& canvas, std::vector<Plate>& plates) {
    constexpr float kSeen = 0.1f;
    if (!object.activeSelf()) return;
    if (const CanvasGroup* group = object.Get<CanvasGroup>(); group && group->alpha < kSeen) return;
    const Image* image = object.Get<Image>();
    const Text* text = object.Get<Text>();
    if ((image && image->color.a > kSeen && (image->surface || image->sprite)) || (text && !text->text.empty()))
        return plates.push_back(PlateOf(object, canvas));
    for (const SceneObject* child : object.children()) Collect(*child, canvas, plates);
}

std::vector<Plate> FindPlates() {
    std::vector<Plate> plates;
    for (const Canvas* canvas : Canvas::all())
        if (canvas->enabled() && canvas->object().activeInHierarchy()) Collect(canvas->object(), *canvas, plates);
    return plates;
}

}  // namespace

TEST(LobbySigns, NoneLiesOverAnother) {
    constexpr float kTouching = 10;  // pixels
    for (const char* account : {"fog", "thinfog"})
        for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(768, 1024), glm::ivec2(960, 540)}) {
            TestScene scene(account);
            Screen::SetSizeWithoutWindow(size);
            EndTitle(scene);
            for (const Vec3& place :
                 {Vec3(0, 0, -2), Vec3(-3.5f, 0, -3.5f), Vec3(1.5f, 0, -3.5f), Vec3(3.2f, 0, 1), Vec3(-1, 0, 5)}) {
                BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
                scene.Run(2.5f);
                const std::vector<Plate> plates = FindPlates();
                EXPECT_GT(plates.size(), 4u);
                for (const Plate& one : plates)
                    for (const Plate& other : plates) {
                        const Vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
                        if (one.canvas >= other.canvas) continue;
                        EXPECT_LT(std::min(shared.x, shared.y), kTouching)
                            << one.name << " and " << other.name << " from " << place.x << ", " << place.z << " in "
                            << size.x << " x " << size.y;
                    }
            }
        }
}
