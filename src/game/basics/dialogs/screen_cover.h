#pragma once
#include "engine/core/instances.h"

/// Lies over everything and takes all touches as long as it is shown; not counted.
template <class T>
class ScreenCover : public SceneService<T> {
public:
    static void Show(bool show) {
        if (show || T::Exists()) T::instance().object().SetActive(show);
    }
    static bool IsShow() { return T::IsShown(); }
};
