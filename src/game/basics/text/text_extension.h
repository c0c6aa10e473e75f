#pragma once
#include <string>

#include "engine/core/ref.h"

class Text;

/// Sets a translated text, in the font of the language. What a template draws in a font of its own, such as titles,
/// keeps that.
void SetLocalizedText(const Ref<Text>& text, const std::string& value);
/// The font for what is never translated: numbers, names.
void SetUnlocalizedFont(const Ref<Text>& text);
/// Runs a gain up to its amount: "+0" to "+410". Goes on while the game is paused.
void CountUp(const Ref<Text>& text, int from, int to, float seconds);
