#pragma once

/// What is behind all soft motion: 1 to 3 Hz is cloth, 4 to 6 Hz is flesh; with damping 1 it never swings over.
template <class T>
struct Spring {
    T value{0};
    T speed{0};

    void Step(T target, float hertz, float damping, float delta) {
        const int parts = 1 + int(delta * 59);  // never longer than a sixtieth
        const float step = delta / float(parts);
        const float w = 6.2832f * hertz;
        for (int part = 0; part < parts; ++part) {
            speed += ((target - value) * (w * w) - speed * (2 * damping * w)) * step;
            value += speed * step;
        }
    }
};
