#pragma once
#include <string>

#include "engine/core/math.h"

class SceneObject;

/// Uses the interface as a player's hand would, for tests and scripted input: what it does arrives in the coming frame
/// and has to find its way past everything that lies above.
class Hand {
public:
    /// Touches the middle of an object, such as "OkCanvas/Panel/Ok"; a name that is there only once needs no way to it.
    /// False and an error line when it cannot be touched.
    static bool Click(const std::string& path);
    static void Tap(const Vec2& pixel);
    /// Whether a touch of its middle finds it, or a part of it.
    static bool CanTouch(const SceneObject& object);

    /// The first active object of that path; null when there is none.
    static SceneObject* Find(const std::string& path);
    /// Where the middle of an object of the interface is seen.
    static Vec2 PixelOf(const SceneObject& object);
};
