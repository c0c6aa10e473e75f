#pragma once
#include <string>

#include "engine/core/component.h"

class Fields;

/// Lets the text on the same object show a string id: { "type": "LocalizedText", "uiStringKey": "GameUI_Confirm" }.
class LocalizedText final : public Component {
public:
    static void Describe(Fields& fields);

    std::string uiStringKey;

    void RefreshText();
    void OnCreated() override { RefreshText(); }
};

/// Gives the text on the same object the font for what is never translated: numbers, names.
class UnlocalizedText final : public Component {
public:
    void OnCreated() override;
};
