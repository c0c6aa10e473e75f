/*
 * Keeps the enabled layouts in one list and arranges them from the deepest object up, so that an
 * outer one measures children whose own layouts have run.
 */
#include "engine/ui/layout/layout.h"

#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"

namespace {

struct Member {
    Layout* layout;
    int depth;
};
std::vector<Member> s_members;

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* at = object.parent(); at; at = at->parent()) ++depth;
    return depth;
}

}  // namespace

void Layout::ArrangeAll() {
    bool ordered = true;
    for (std::size_t i = 0; i < s_members.size(); ++i) {
        // Taken anew in each pass, since an object may have got another parent.
        s_members[i].depth = DepthOf(s_members[i].layout->object());
        ordered &= i == 0 || s_members[i - 1].depth >= s_members[i].depth;
    }
    if (!ordered)
        std::stable_sort(s_members.begin(), s_members.end(),
                         [](const Member& a, const Member& b) { return a.depth > b.depth; });
    // An index stays valid when Arrange enables another layout and the list grows.
    for (std::size_t i = 0; i < s_members.size(); ++i) s_members[i].layout->Arrange();
}

// A subclass that overrides this has to call it, or it is not arranged.
void Layout::OnEnabled() {
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Layout, &Layout::ArrangeAll), true);
    s_members.push_back({this, 0});
}

void Layout::OnDisabled() {
    std::erase_if(s_members, [this](const Member& member) { return member.layout == this; });
}
