/*
 * Keeps a list of the living drawers, sorted by order, which constructor and destructor maintain
 * and the static functions walk. A drawer must not be created or destroyed from within a walk, as
 * that changes the vector under the loop.
 */
#include "engine/render/frame_drawer.h"

namespace {

// Built at the first call, so even a drawer with static lifetime finds the list ready.
std::vector<std::pair<int, FrameDrawer*>>& Drawers() {
    static std::vector<std::pair<int, FrameDrawer*>> drawers;
    return drawers;
}

}  // namespace

FrameDrawer::FrameDrawer(int order) : _order(order) {
    auto& drawers = Drawers();
    // The place after all equal orders: with 0, 0, 5 in the list, another 0 goes third, so equals
    // draw in order of creation.
    const auto place = std::upper_bound(drawers.begin(), drawers.end(), order,
                                        [](int value, const auto& drawer) { return value < drawer.first; });
    drawers.insert(place, {order, this});
}

FrameDrawer::~FrameDrawer() {
    std::erase(Drawers(), std::pair{_order, this});
}

bool FrameDrawer::AnyHidesScene() {
    return std::any_of(Drawers().begin(), Drawers().end(),
                       [](const auto& drawer) { return drawer.second->HidesScene(); });
}

void FrameDrawer::DrawAllInScene(const CameraView& view) {
    for (const auto& [order, drawer] : Drawers()) drawer->DrawInScene(view);
}

void FrameDrawer::DrawAllOnScreen(glm::ivec2 size) {
    for (const auto& [order, drawer] : Drawers()) drawer->DrawOnScreen(size);
}
