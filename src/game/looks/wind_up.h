#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

class MeshRenderer;

/// Whoever is about to strike shows it himself, since others may stand on his red ground: he rears up, in an ever
/// brighter line, and is small again as soon as he has struck.
class WindUp final : public Component {
public:
    static void Show(SceneObject& root, float seconds);
    /// Something has stopped him.
    static void End(SceneObject& root);

    void OnUpdate() override;
    void OnDisabled() override;

private:
    struct Line {
        MaterialRef material;
        Color color;
        float width;
    };
    void Collect();
    /// 0: as always, 1: strikes.
    void Rear(float height);

    std::vector<Line> _lines;
    struct Part {
        Ref<MeshRenderer> renderer;
        float yields;  // while he does nothing
    };
    std::vector<Part> _parts;
    Ref<SceneObject> _model;
    Vec3 _size{1};
    float _seconds = 0, _age = 0, _height = 0;
};
