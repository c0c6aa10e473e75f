#pragma once
#include <GLES3/gl3.h>

#include <algorithm>
#include <ctime>

#include "engine/render/frame/frame_painter.h"

/// Milliseconds of all processors, the middle of many pictures: others who are at work here matter little.
inline double CostOf(FramePainter& painter) {
    double times[15];
    for (double& time : times) {
        const std::clock_t begin = std::clock();
        painter.Paint();
        glFinish();
        time = double(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
    }
    std::sort(std::begin(times), std::end(times));
    return times[7];
}
