// Random play: how characters grow.

#include "data/drops.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/random_client_testing.h"

namespace {

// True means that a request went out, false that this hero or the purse does not allow the play;
// the other plays here answer in the same way. The row is that of the next level, so a hero at the
// last level ends at the null check.
bool PowerLevel(RandomClient& c) {
    const CharacterDataPtr hero = c.AnyHero();
    const PowerLevelTableData* next = c.tables().FindPowerLevelTableData(hero->powerLevel + 1);
    if (!next) return false;
    // A breakthrough takes the place of the level-up and costs diamonds, priced by the next
    // level's row and the hero's grade. The level itself has to wait for a later play.
    if (hero->needLimitBreak()) {
        const int price = next->LimitBreakDiamond(c.tables().FindActorTableData(hero->actorId)->grade);
        if (!c.PaysDia(price)) return false;
        c.api().RequestCharacterLimitBreak(hero, price, {});
        return true;
    }
    const int price = GoldForLevel(*next);
    if (!hero->IsPlusAlarmState() || !c.PaysGold(price)) return false;
    c.api().RequestCharacterPowerLevelUp(hero, price, {});
    return true;
}

// The hero names his own price, and the same number is held against the purse and put into the
// request.
bool Transcend(RandomClient& c) {
    const CharacterDataPtr hero = c.AnyHero();
    if (!hero->IsTranscendAlarmState() || !c.PaysGold(hero->transcendPrice())) return false;
    c.api().RequestCharacterTranscend(hero, hero->transcendPrice(), {});
    return true;
}

// Spends points while there are any; only a hero without free points gets as far as the reset.
bool Stats(RandomClient& c) {
    const CharacterDataPtr hero = c.AnyHero();
    if (hero->remainStatPoint() > 0) {
        // One roll splits all the points between the first and the last stat: with 7 left and a
        // roll of 2 the request carries 2, 0, 0, 5. The four always add up to what was left.
        const int first = c.Roll(0, hero->remainStatPoint());
        c.api().RequestApplyCharacterStats(hero, first, 0, 0, hero->remainStatPoint() - first, {});
        return true;
    }
    const int price = c.Constant("StatsResetDiamond");
    // A hero who has no points at all has nothing to take back.
    if (hero->maxStatPoint() == 0 || !c.PaysDia(price)) return false;
    c.api().RequestResetCharacterStats(hero, price, {});
    return true;
}

bool Train(RandomClient& c) {
    const CharacterDataPtr hero = c.AnyHero();
    const ActorTableData& row = *c.tables().FindActorTableData(hero->actorId);
    if (hero->transcendLevel < 2 || hero->trainingValue >= 10000) return false;
    // Gold comes first, and diamonds only once the day's training for gold is done. When both are
    // done, nothing is sent.
    const bool gold = !c.player().dailyTrainingGoldCompleted;
    const int price = gold ? c.player().GoldOfToday(c.Constant("TrainingGold")) : c.Constant("TrainingDiamond");
    if (!gold && c.player().dailyTrainingDiaCompleted) return false;
    if (gold ? !c.PaysGold(price) : !c.PaysDia(price)) return false;
    // Cut to what is missing up to 10000: at 9950 a roll of 80 becomes 50. The check above has
    // made sure that at least 1 is missing.
    const int gain = std::min(c.Roll(row.trainingMin, row.trainingMax), 10000 - hero->trainingValue);
    // The price goes either into the gold or into the diamond argument; the other one is 0.
    c.api().RequestCharacterTraining(hero, gold ? gain : gain * c.Constant("TrainingMulti"), gold ? price : 0,
                                     gold ? 0 : price, {});
    return true;
}

bool Wings(RandomClient& c) {
    const CharacterDataPtr hero = c.AnyHero();
    if (hero->transcendLevel < 3) return false;
    if (hero->HasWing() && c.Chance(30)) {
        c.api().RequestHideWing(hero, !hero->wingHide, {});
        return true;
    }
    // Type 0 is all that a hero without a wing can ask for. The type is also the index into the
    // prices, so their order must not change.
    const int type = hero->HasWing() ? c.Roll(0, 2) : 0;
    constexpr const char* prices[] = {"WingsChange", "WingsLook", "WingsAbility"};
    if (!c.PaysDia(c.Constant(prices[type]))) return false;
    // Picks among the grades that the table lists for one kind. The request below asks for kinds 0
    // to 3, so each of them needs at least one row.
    const auto grade = [&](int kind) {
        std::vector<int> grades;
        for (const WingPowerTableData& row : c.tables().wingPowerTable.dataArray)
            if (row.wingType == kind) grades.push_back(row.grade);
        return c.Pick(grades);
    };
    const auto looks = c.tables().wingLookTable.dataArray;
    const int look = looks[std::size_t(c.Roll(0, int(looks.size()) - 1))].wingLookId;
    c.api().RequestChangeWing(hero, type, look, grade(0), grade(1), grade(2), grade(3), c.Constant(prices[type]), {});
    return true;
}

// Buys the points first, as long as they have not been bought and the diamonds suffice. Otherwise
// it spends what is in store.
bool Balance(RandomClient& c) {
    if (!ContentsManager::IsOpen(ContentsManager::Balance)) return false;
    const int diaPrice = c.Constant("BalancePowerPointsDiamond");
    if (!c.player().balancePpPurchased && c.PaysDia(diaPrice)) {
        c.api().RequestPurchaseBalancePp(c.Constant("BalancePowerPointsDay"), diaPrice, {});
        return true;
    }
    int best = 0;
    for (const CharacterDataPtr& hero : c.player().listCharacterData) best = std::max(best, hero->pp);
    const CharacterDataPtr hero = c.AnyHero();
    // Nobody gets past the best hero, past the store or more than 5 at once: with a best of 40, a
    // hero at 37 and 10 in store it is 3. For the best hero himself it is 0, which the check below
    // turns away.
    const int points = std::min({best - hero->pp, c.player().balancePp, 5});
    const int price = points * c.Constant("BalanceGoldOnce");
    if (points < 1 || !c.PaysGold(price)) return false;
    c.api().RequestUseBalancePp(hero, points, price, {});
    return true;
}

// Takes two plays for one hero: the first reports that he was tried, a later one fetches the
// reward if research is open. A hero who has been rewarded is left alone.
bool TryOut(RandomClient& c) {
    const std::string actorId = c.AnyHero()->actorId;
    ExperienceData& tried = ExperienceData::instance();
    if (tried.IsRewarded(actorId)) return false;
    if (tried.IsPlayed(actorId)) {
        if (!ContentsManager::IsOpen(ContentsManager::Research)) return false;
        tried.ReceiveRewardWithoutPlay(actorId);
    } else {
        tried.OnUseUltimateSkill(actorId);
    }
    return true;
}

bool MainCharacter(RandomClient& c) {
    c.api().RequestSelectMainCharacter(c.AnyHero()->actorId, {});
    return true;
}

bool CharacterBox(RandomClient& c) {
    const int price = c.tables().FindShopBoxTableData("CharacterBox")->requiredDiamond;
    if (!c.PaysDia(price)) return false;
    // The contents are rolled here, after the price has been checked, and travel with the request.
    c.api().RequestCharacterBox(c.RollBox(DropIds::kCharacterBox), price, {});
    return true;
}

}  // namespace

// The functions above can be reached only through this list, so a new play has to be entered here.
std::vector<RandomClient::Play> HeroPlays() {
    return {{"power level", PowerLevel},
            {"transcend", Transcend},
            {"stats", Stats},
            {"training", Train},
            {"wings", Wings},
            {"balance", Balance},
            {"try out", TryOut},
            {"main character", MainCharacter},
            {"character box", CharacterBox}};
}
