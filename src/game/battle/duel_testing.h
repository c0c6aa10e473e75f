#pragma once
#include <string>

/// What a fight of one against one has come to.
struct Duel {
    // While the character only stood there.
    int attacks = 0;         // that the monster has begun
    float everySeconds = 0;  // from one to the next
    int hits = 0;            // how often the character lost HP
    float hpPerHit = 0;      // in shares of the whole
    // After that.
    bool won = false;
    float seconds = 0;  // until the monster fell
};

/// In an empty arena: the character stands and takes it for a while, then walks up and strikes until the monster falls.
/// It cannot die.
Duel FightDuel(const std::string& character, const std::string& monster);
