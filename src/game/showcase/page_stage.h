#pragma once
#include <vector>

#include "engine/core/component.h"
#include "game/showcase/stage_camera.h"

class Canvas;
class Fields;
class Rect;

/// Behind a page: a place of its own in the scene instead of a plain ground, as long as the page is seen. It stands on
/// a part of the page, so that whatever the page uncovers when it closes is there before the camera comes back.
class PageStage final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> ground;
    StagePose view;
    float fieldOfView = 20;
    /// Columns of what the page offers. Where they reach above the heads of the company that stands on the ground, it
    /// goes: only slices of it would be seen between the goods.
    std::vector<Ref<Rect>> goods;
    /// How far to the right it stands where the page has two columns: over the one that begins further down.
    float stepAside = 0;
    /// Where it stands beside a full page instead, in a window whose sides have room for it.
    Vec3 besidePage{0};

    void OnLateUpdate() override;
    void OnDisabled() override { _camera.Leave(); }

private:
    bool IsFull() const;
    bool HasRoomBeside(const Canvas& page) const;

    StageCamera _camera;
};
