#include "game/battle/field/object_indicator_canvas.h"

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/run/visit_testing.h"

// The lower it lies, the nearer and the larger it is.
TEST(ObjectIndicator, ABoxThatANoticePushesDownIsNotCutByTheEdge) {
    TestScene scene("new");
    EnterRun(scene);
    const Camera& camera = *Camera::main();
    const Vec2 screen(Screen::size());
    const Ref<SceneObject> post = SceneObject::Create("Post");
    Vec3 place(0);  // just so far from the edge that the box still stands beside it
    for (int i = 0; i < 100; ++i) {
        const Vec2 away = screen * Vec2(0.7f, 0.9f) - Vec2(camera.WorldToScreenPoint(place));
        place += Vec3(away.x, 0, away.y) * 0.005f;
    }
    post->transform.SetPosition(place);
    const Ref<ObjectIndicatorCanvas> sign = ObjectIndicatorCanvas::Place(LoadNow("BossSign"), post);
    scene.Run(1);
    BattleToastCanvas::instance().ShowToast("Fresh legs.", 5);
    scene.Run(0.5f);
    const Rect& box = *sign->contentGroupRectTransform;
    const Vec3 toEdge = kRight * (box.width() * box.transform().scale().x * 0.5f);
    EXPECT_LE(camera.WorldToScreenPoint(box.transform().position() + toEdge).x, screen.x);
}
