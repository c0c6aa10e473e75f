/*
 * Measures what a page adds by scoring a hero twice, once with the page before it and once with it
 * read, and turning the differences into percent. Of asks this for the leader first and turns to
 * the other heroes only when the leader's gain is too small. Every measurement passes through the
 * one shared researchLevel and the battle model's status, so they can't overlap.
 */
#include "game/lobby/research/page_gain.h"

#include <algorithm>
#include <array>
#include <utility>

#include "game/account/player_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

namespace {

/// Attack and HP as the hero shows them with so many pages read. `model` may be anybody's: what sets heroes of one
/// level apart multiplies both sides of the comparison.
std::array<float, 2> ScoresWith(int pages, const CharacterData& hero, ActorStatus& model) {
    int& read = PlayerData::instance().researchLevel;
    // GetDisplayValueOf takes no page count, so the global level is swapped for the call and put
    // back right after.
    const int before = std::exchange(read, pages);
    std::array<float, 2> scores{};
    model.GetDisplayValueOf(hero, scores[0], scores[1]);
    read = before;
    return scores;
}

PageGain GainOf(const CharacterData& hero, int page, ActorStatus& model) {
    // Page 5 is measured as 4 pages against 5, whatever level the player has.
    const auto now = ScoresWith(page - 1, hero, model), next = ScoresWith(page, hero, model);
    model.InitializeActorStatus();  // as he is
    return {hero.actorId, StatusBase::PercentOfAttack(next[0] - now[0]), StatusBase::PercentOfMaxHp(next[1] - now[1])};
}

}  // namespace

bool PageGain::IsFelt() const {
    constexpr int kFelt = 4;
    // One value is enough: 4 and 0 is felt, 3 and 3 is not.
    return std::max(attack, hp) >= kFelt;
}

PageGain PageGain::Of(int page) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const Ref<PlayerActor>& model = BattleInstanceManager::instance().playerActor;
    if (!leader || !model) return {};
    PageGain ofLeader = GainOf(*leader, page, *model->actorStatus);
    if (ofLeader.IsFelt()) return ofLeader;
    PageGain most = ofLeader;
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        const PageGain gain = GainOf(*hero, page, *model->actorStatus);
        // A tie keeps the earlier one, and the leader comes first.
        if (gain.attack + gain.hp > most.attack + most.hp) most = gain;
    }
    return most.IsFelt() ? most : ofLeader;
}
