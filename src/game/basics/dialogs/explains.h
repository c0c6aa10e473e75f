#pragma once
#include <string>

#include "engine/core/component.h"

class Fields;

/// A mark in the scene that says what it is when it is tapped.
class Explains final : public Component {
public:
    static void Describe(Fields& fields);

    std::string textId;
    std::string constantId;  ///< the number that the text names

    void OnClick();
};
