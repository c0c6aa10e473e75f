/*
 * Finds an object by its path, works out the pixel at which its middle is seen, and feeds a press
 * and a lifting there to Input. Click first puts that pixel to the event system's own hit test, so
 * a covered object gives an error line instead of a tap on something else.
 */
#include "engine/ui/events/hand.h"

#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/input/input.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"

namespace {

// Searches depth first, and the path may begin at any depth: "Panel/Ok" also finds
// "OkCanvas/Panel/Ok". Where the first name fits but the rest does not, the search goes on among
// the children.
SceneObject* FindBelow(SceneObject& object, std::string_view path) {
    if (!object.activeInHierarchy()) return nullptr;
    const std::size_t slash = path.find('/');
    if (object.name == path.substr(0, slash)) {
        SceneObject* found = slash == std::string_view::npos ? &object : object.Find(path.substr(slash + 1));
        if (found && found->activeInHierarchy()) return found;
    }
    for (SceneObject* child : object.children())
        if (SceneObject* found = FindBelow(*child, path)) return found;
    return nullptr;
}

}  // namespace

SceneObject* Hand::Find(const std::string& path) {
    for (SceneObject* root : Scene::roots())
        if (SceneObject* found = FindBelow(*root, path)) return found;
    return nullptr;
}

Vec2 Hand::PixelOf(const SceneObject& object) {
    const Rect* rect = Rect::Around(object);
    const Canvas* canvas = object.GetInParents<Canvas>();
    if (!rect || !canvas) return Vec2(0);
    const Vec3 middle = object.transform.TransformPoint({rect->area().center(), 0});
    // Positions on an overlay canvas are pixels already and need no camera.
    if (canvas->isOverlay()) return Vec2(middle);
    const Ref<Camera>& own = canvas->root().eventCamera;
    const Camera* camera = own ? own.Get() : Camera::main();
    return camera ? Vec2(camera->WorldToScreenPoint(middle)) : Vec2(0);
}

void Hand::Tap(const Vec2& pixel) {
    // Without this, a tap soon after a click on another page could pass for the second half of a
    // double click.
    EventSystem::ForgetClick();
    Input::Feed({0, Touch::ePhase::Down, pixel});
    Input::Feed({0, Touch::ePhase::Up, pixel});
}

bool Hand::CanTouch(const SceneObject& object) {
    const SceneObject* touched = EventSystem::ObjectAt(PixelOf(object));
    while (touched && touched != &object) touched = touched->parent();
    return touched;
}

bool Hand::Click(const std::string& path) {
    const SceneObject* wanted = Find(path);
    if (!wanted) {
        Log::Error("click on \"{}\": there is no such object, or it is switched off", path);
        return false;
    }
    const Vec2 pixel = PixelOf(*wanted);
    if (!CanTouch(*wanted)) {
        const SceneObject* hit = EventSystem::ObjectAt(pixel);
        Log::Error("click on \"{}\": {}", path,
                   hit ? "\"" + hit->name + "\" lies over it" : "nothing there takes touches");
        return false;
    }
    Tap(pixel);
    return true;
}
