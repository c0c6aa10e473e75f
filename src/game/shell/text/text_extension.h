#pragma once
#include <string>

#include "engine/core/ref.h"

class Text;

/// Sets a translated text, with the font of the language. What a template draws in a font of its own, such as titles,
/// keeps that.
void SetLocalizedText(const Ref<Text>& text, const std::string& value);
