/*
 * Words a purchase by the hits it saves, else by its text and the greater news in percent.
 */
#include "game/showcase/growth_words.h"

std::string TellGrowth(const GrowthPromise::Words& promise, const HeroGrowth& growth) {
    if (promise.CountsHits()) return promise.Tell();
    return (promise.text.empty() ? "" : promise.text + '\n') + growth.TellMost(promise.SpeaksOfHp());
}
