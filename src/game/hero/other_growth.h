#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class PriceButton;
class Text;
struct CharacterData;

/// What makes a hero stronger beside his levels: a line for each, with what it does for him now and its price. Each
/// leads to its page. He has at most three, as the last Mastery has no line.
class OtherGrowth final : public Component {
public:
    static void Describe(Fields& fields);

    // One for each, in the order of the pages.
    enum eKind { Mastery, Points, Training, Wings, Amount };
    std::vector<Ref<PriceButton>> lines;
    std::vector<Ref<Text>> gainTexts;
    std::vector<Ref<SceneObject>> alarmRoots;

    void Show(const CharacterData& hero);

    void OnClickMastery();
    void OnClickPoints();
    void OnClickTraining();
    void OnClickWings();

private:
    void ShowMastery(const CharacterData& hero);
    void ShowPoints(const CharacterData& hero);
    void ShowTraining(const CharacterData& hero);
    void ShowWings(const CharacterData& hero);
    void Tell(eKind kind, const std::string& gain);
    /// Nothing can be done there now.
    void TellQuietly(eKind kind, const std::string& why);
};
