#pragma once
#include <cstdint>

#include "engine/core/math.h"

class Material;
class PropertyBlock;

/// Which of the programs of a surface shader draws an instance.
enum class eSurfacePass {
    Plain,
    Lively,
    Dissolving,
    Outline,
    DissolvingOutline,
    Shadow,
    HiddenEdge,
    Covered,  // only finds where the next two belong
    CoveredDepth,
    Hidden,
    Veil,
    Border,
    Faint,  // seen through by the part `extra` names as dissolved
};

/// What the shader "Surface" reads for each instance besides its place: the properties of its material, packed.
struct SurfaceLook {
    std::uint8_t tintFlash[4] = {255, 255, 255, 0};
    /// Red, green, blue; how much it stands out of fog.
    std::uint8_t emissive[4] = {255, 255, 255, 0};
    std::int8_t rimFlash[4] = {};
    /// Red, green, blue; the width in quarters.
    std::uint8_t outline[4] = {0, 0, 0, 64};
    /// Hue, part dissolved, standing rim, how much the outline has a colour of its own.
    std::uint8_t extra[4] = {};

    static SurfaceLook Of(const Material& material, const PropertyBlock& block);
    eSurfacePass Pass(const Material& material) const;
    /// Darker, colder and with a fainter line: 0 as it is, 1 as far as it may.
    void StepBack(float amount);
};

/// An instance as graphics memory has it.
struct SurfaceInstance {
    Vec4 rows[3];
    SurfaceLook look;
};
