#pragma once
#include <functional>
#include <string>

struct CharacterData;

/// The nearest thing that can be bought for a hero: a level, or his next Mastery.
struct GrowthStep {
    enum eKind {
        None,
        Level,
        Mastery,
        Meeting,   ///< he has to be met once more for it, and the shop sells that today
        Practice,  ///< he lacks it for his level, and the shop sells some
        Break,     ///< he has the Pearls to go beyond his last level
    };

    eKind kind = None;
    int price = 0;  ///< in gold, of all that it takes

    bool operator==(const GrowthStep&) const = default;
    bool IsForSale() const;
    bool IsOfMastery() const { return kind == Mastery || kind == Meeting; }

    static GrowthStep NearestOf(const std::string& actorId);
    /// Also where his next level costs less.
    static GrowthStep MasteryOf(const std::string& actorId);
    /// Gold that this hero takes is not missed when whoever walks comes to his own next step.
    static bool IsSpare(const std::string& actorId, int price);
    /// Something waits on his pages, and it is free or the gold for it is to spare. Levels and points call for
    /// whoever walks alone: the Landing itself offers those who can walk instead.
    static bool Calls(const CharacterData& hero);

    /// The gold for which he is met once more today; 0 while nobody sells it.
    inline static std::function<int(const std::string& actorId)> priceOfMeeting;
    /// Asks at once whether he buys it, and leads to his Mastery afterwards.
    inline static std::function<void(const std::string& actorId)> showMeeting;
};
