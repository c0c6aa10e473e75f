#pragma once
#include <vector>

#include "engine/core/component.h"

class LineRenderer;

/// Lines that a flying hit object draws behind it, from where it began. They fade when it ends.
class HitObjectLineRenderer final : public Component {
public:
    void InitializeSignal();
    void DisableLineRenderer(bool immediate);

    void OnLateUpdate() override;

private:
    struct Line {
        Ref<LineRenderer> renderer;
        float startWidth;
    };
    std::vector<Line> _lines;
    bool _collected = false;
    bool _fading = false;
    float _width = 0;  // as a part of each line's own
};
