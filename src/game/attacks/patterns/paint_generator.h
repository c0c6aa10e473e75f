#pragma once
#include <vector>

#include "game/attacks/patterns/timed_generator.h"

/// Fires a drawing: each row of the text is a line of shots, "*" is a shot and everything else a gap. It reads as the
/// attacker sees it, so that the last row flies first. Rows that begin with "#" are comments.
class PaintGenerator final : public TimedGenerator {
public:
    PaintGenerator() { interval = 0.1f; }
    static void Describe(Fields& fields);

    std::string paintDataText;
    bool useWorldSpaceDirection = false;
    float centerAngleY = 0;
    float betweenAngle = 4;

    /// Rows in the order in which they fly.
    std::vector<std::string> LoadPaintData() const;

private:
    void Start() override;
    int Fire() override;

    std::vector<std::string> _paintData;
    bool _loaded = false;
};
