/*
 * Fits canvases to the screen, puts them in order and turns pixels into points on them. OnEnabled
 * enters a canvas in s_enabled; from that list LayoutAll fits the outermost overlays to the screen
 * and all() builds the sorted list that IsSceneHidden goes through. Scale, camera and the choice
 * between screen and scene come from root(), so canvases within one another share them.
 */
#include "engine/ui/canvas/canvas.h"

#include <cmath>
#include <limits>

#include "engine/core/fields.h"
#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"

namespace {

std::vector<Canvas*> s_enabled;  // in the order in which they were switched on
std::vector<Canvas*> s_sorted;

/// What stands in the scene is seen below the whole screen, so it may not take its touches.
constexpr int kInScene = -50;

/// Where an overlay is looked at from: before everything on it, however it turns.
constexpr float kInFrontOfAll = -1e4f;

}  // namespace

void Canvas::Describe(Fields& fields) {
    fields.Add<&Canvas::world, &Canvas::inFront, &Canvas::hidesScene, &Canvas::wide, &Canvas::_sortOrder>();
    fields.AddOptional<&Canvas::eventCamera, &Canvas::leastHeight, &Canvas::spread, &Canvas::widest,
                       &Canvas::spreadHeight>();
}

// Without an order of its own it asks the next canvas above, and so on up; the outermost falls
// back to 0.
int Canvas::sortOrder() const {
    if (_sortOrder != kOfParent) return _sortOrder;
    const Canvas* above = parentCanvas();
    return above ? above->sortOrder() : 0;
}

void Canvas::SetSortOrder(int order) {
    _sortOrder = order;
    // The order can change what sorts() says, and with it which GraphicList the graphics below
    // belong to.
    object().TouchTree();
}

Canvas* Canvas::parentCanvas() const {
    const SceneObject* parent = object().parent();
    return parent ? parent->GetInParents<Canvas>() : nullptr;
}

const Canvas& Canvas::root() const {
    const Canvas* top = this;
    while (const Canvas* above = top->parentCanvas()) top = above;
    return *top;
}

float Canvas::scaleFactor() const {
    const Canvas& top = root();
    const Vec2 screen(Screen::size());
    // Compares proportions: with spread 1440 and spreadHeight 900 a window of 1440x900 is low and
    // gets scale 1, one of 1400x900 is not and gets 900 / 1280.
    const bool isLow = top.spreadHeight > 0 && screen.x * top.spreadHeight >= screen.y * top.spread;
    return std::min(screen.x / kWidth, screen.y / (isLow ? top.spreadHeight : top.leastHeight));
}

float Canvas::width() const {
    const float screen = float(Screen::size().x) / scaleFactor();
    // With spread 1440 and widest 1600, 1400 units give 720, 1500 stay 1500 and 2560 become 1600;
    // a widest of 0 leaves spread.
    return wide ? screen : screen >= spread ? std::max(std::min(screen, widest), spread) : kWidth;
}

void Canvas::FillScreen() {
    const Vec2 screen(Screen::size());
    // The fields are read again only once the screen has another size than at the last fitting.
    if (world || screen == _screen || parentCanvas()) return;
    _screen = screen;
    const float scale = scaleFactor();
    transform().SetLocalScale({scale, scale, 1});
    transform().SetPose(Vec3(screen * 0.5f, 0), kNoRotation);
    Rect& rect = *object().GetOrAdd<Rect>();
    rect.SetAnchors(Vec2(0.5f), Vec2(0.5f));
    rect.SetSizeDelta({width(), screen.y / scale});
}

Ray Canvas::RayFrom(const Vec2& pixel) const {
    const Canvas& top = root();
    const Camera* camera = top.eventCamera ? top.eventCamera.Get() : Camera::main();
    return top.world && camera ? camera->ScreenPointToRay(pixel) : Ray{{pixel, kInFrontOfAll}, kForward};
}

Vec2 Canvas::PointOn(const Transform& plane, const Vec2& pixel) const {
    const Ray ray = RayFrom(pixel);
    const Vec3 x(plane.matrix()[0]), y(plane.matrix()[1]);
    const Vec3 normal = glm::cross(x, y), from = plane.position() - ray.origin;
    const float away = glm::dot(from, normal) / glm::dot(ray.direction, normal);
    // Edge-on, without a size or behind the camera nothing can be pointed at.
    if (!(away >= 0 && std::isfinite(away))) return Vec2(std::numeric_limits<float>::infinity());
    const Vec3 point = ray.direction * away - from;
    // The axes carry the scale, hence the division by their squared length: 10 pixels along an
    // axis of length 2 are 20 / 4 = 5 units.
    return {glm::dot(point, x) / glm::dot(x, x), glm::dot(point, y) / glm::dot(y, y)};
}

bool Canvas::IsSceneHidden() {
    return std::any_of(all().begin(), all().end(), [](const Canvas* canvas) {
        const auto* group = canvas->Get<CanvasGroup>();
        // Rounded up, so that a fraction of a pixel lost in the scale does not count as a visible
        // side.
        const bool covers = float(Screen::size().x) <= std::ceil(canvas->width() * canvas->scaleFactor());
        return canvas->hidesScene && covers && canvas->isOverlay() && (!group || group->alpha >= 1);
    });
}

const std::vector<Canvas*>& Canvas::all() {
    static std::vector<int> s_orders;
    s_sorted.clear();
    s_orders.clear();
    for (Canvas* canvas : s_enabled) {
        if (!canvas->sorts()) continue;
        const int order = canvas->sortOrder() + (canvas->isOverlay() ? 0 : kInScene);
        // Behind equal orders, so that of these the one switched on last lies highest.
        const auto place = std::upper_bound(s_orders.begin(), s_orders.end(), order) - s_orders.begin();
        s_orders.insert(s_orders.begin() + place, order);
        s_sorted.insert(s_sorted.begin() + place, canvas);
    }
    return s_sorted;
}

void Canvas::LayoutAll() {
    for (std::size_t i = 0; i < s_enabled.size(); ++i) s_enabled[i]->FillScreen();
}

void Canvas::OnCreated() {
    FillScreen();
}

void Canvas::OnEnabled() {
    // The first canvas enters LayoutAll in the main loop, once for all of them.
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Deliver, &Canvas::LayoutAll), true);
    EventSystem::Join();
    s_enabled.push_back(this);
    object().TouchTree();
    FillScreen();
}

void Canvas::OnDisabled() {
    std::erase(s_enabled, this);
    object().TouchTree();
}
