#pragma once
#include "engine/core/component.h"

class Fields;

/// Tells the box that an object stands in how long it is, instead of its Rect. Below 0: nothing is said.
class LayoutElement final : public Component {
public:
    static void Describe(Fields& fields);

    float minWidth = -1, minHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    /// Takes the room along the box that the others leave.
    bool fill = false;
    /// Stands where it likes and takes no room.
    bool ignored = false;
};
