#pragma once

/// What drawing may cost. The levels leave out first what is missed least.
struct RenderQuality {
    static constexpr int kHighest = 4;

    /// Pixels of the scene along each side, as a part of the window's. The interface always has all of them.
    float resolution = 1;
    int shadowSide = 1024;
    int shadowTaps = 4;
    bool outlines = true;
    bool bloom = true;
    bool smoothEdges = true;
    /// Light is computed for each pixel of a figure, else for its corners.
    bool pixelLight = true;
    /// How fine round shapes are made.
    float meshDetail = 1;

    static RenderQuality OfLevel(int level);

    static const RenderQuality& current();
    static int level();
    /// Keeps the choice for later starts. Meshes that exist keep their detail.
    static void SetLevel(int level);

    /// Takes what was kept, else what fits the device: call it once, before anything is loaded.
    static void Start();
    /// Goes down a level when the frames of a first start take too long. Tell it what each cost.
    static void ObserveFrame(float drawSeconds);
};
