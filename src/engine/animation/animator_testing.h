#pragma once
#include "engine/animation/animator.h"
#include "engine/core/engine_testing.h"

/// Reads a controller from text without any content. What is wrong with it fails the test.
class ControllerReader final : public FieldReader {
public:
    static std::shared_ptr<const AnimatorController> Read(const std::string& text) {
        ControllerReader reader;
        auto controller = std::make_shared<AnimatorController>();
        std::string error;
        Json json;
        EXPECT_TRUE(Json::Parse(text, json, &error)) << error;
        FieldType<AnimatorController>::Read(*controller, json, reader);
        return controller;
    }

    Object* Resolve(const std::string& path, bool (*)(Component&)) override {
        Error("there is no \"" + path + '"');
        return nullptr;
    }
    void Bind(const Json&, EventBindings&) override { Error("nothing can be bound here"); }
    void Error(const std::string& message) override { ADD_FAILURE() << path() << ": " << message; }
};

/// An animator on an object of its own.
inline Animator* MakeAnimator(const std::string& controllerText) {
    const auto prototype = SceneObject::CreatePrototype("Figure");
    prototype->Add<Animator>()->controller = ControllerReader::Read(controllerText);
    return Instantiate(Ref<SceneObject>(prototype.get()))->Get<Animator>();
}
