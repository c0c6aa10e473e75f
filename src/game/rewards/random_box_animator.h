#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// A reward box that opens.
class RandomBoxAnimator final : public Component {
public:
    static void Describe(Fields& fields);
};
