#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Slider;
struct CharacterData;
class Text;
struct PowerLevelCost;

/// How far the next level of a hero is, or what comes after the last one.
class LevelGoal final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> wordsText;
    Ref<Slider> gauge;
    Ref<Text> alsoText;  ///< in the place of the gauge: what it takes besides gold
    // What is short.
    Ref<SceneObject> coin;
    Ref<SceneObject> pearl;
    bool namesHero = false;   ///< on the Landing: whose goal it is
    bool beforeRoad = false;  ///< the next one, where all levels that he can pay come at once

    /// For somebody who has so much gold. False when nothing is left to save for.
    bool Show(const std::string& actorId, int gold);
    /// The gold is there, and Pearls are what he waits for.
    bool lacksPearls() const { return _lacksPearls; }
    /// Gold is all that he waits for.
    bool lacksGold() const { return _lacksGold; }
    /// It takes more than what the first line counts, or is to be had somewhere.
    void TellAlso(const std::string& words);

private:
    bool ShowBeyondLevels(const CharacterData& hero, int gold);
    std::string TellGold(int have, int need, const std::string& goal) const;
    void ShowPractice(const PowerLevelCost& cost, int level);
    void ShowPearls(const char* id, int price);
    void ShowWay(const std::string& words, int have, int need);

    bool _lacksPearls = false;
    bool _lacksGold = false;
};
