#pragma once
#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/input/input.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"

/// Takes touches and draws nothing.
class TestPlate final : public Graphic {
public:
    TestPlate() { touchTarget = true; }
    bool Refresh() override { return false; }
};

/// An engine with a screen of 720 x 1280 pixels, one for each unit, and a finger.
class TestUi : public TestEngine {
public:
    TestUi() { Screen::SetSizeWithoutWindow({720, 1280}); }
    ~TestUi() override { Input::ReleaseAll(); }

    /// A part with a size, in the middle of its parent.
    template <class T = Rect>
    T* Part(const std::string& name, SceneObject* parent, const Vec2& size, const Vec2& middle = Vec2(0)) {
        SceneObject* object = SceneObject::Create(name, parent).Get();
        Rect* rect = object->Add<Rect>();
        rect->SetAnchors(Vec2(0.5f), Vec2(0.5f));
        rect->SetSize(size);
        rect->SetAnchoredPosition(middle);
        return object->GetOrAdd<T>();
    }

    /// One frame with that touch, in pixels.
    void Finger(Touch::ePhase phase, const Vec2& pixel, int id = 0) {
        Input::Feed({id, phase, pixel});
        Frames(1);
    }
    void Down(const Vec2& pixel, int id = 0) { Finger(Touch::ePhase::Down, pixel, id); }
    void Move(const Vec2& pixel, int id = 0) { Finger(Touch::ePhase::Move, pixel, id); }
    void Up(const Vec2& pixel, int id = 0) { Finger(Touch::ePhase::Up, pixel, id); }
    /// Meant for what lies there, however soon it follows another one.
    void Tap(const Vec2& pixel) { EventSystem::ForgetClick(), Down(pixel), Up(pixel); }
};
