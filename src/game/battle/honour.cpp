#include "game/battle/honour.h"

#include "engine/core/scene_object.h"
#include "engine/render/effects/trail_renderer.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

void Honour::Describe(Fields& fields) {
    fields.Add<&Honour::level, &Honour::mastery>();
}

float Honour::RankOf(const std::string& actorId) {
    constexpr float kMost = 9, kLevelsToHalf = 16;
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (!character) return 0;
    const float levels = float(character->powerLevel - 1);
    return kMost * levels / (levels + kLevelsToHalf) + float(character->transcendLevel);
}

int Honour::LevelsToNext(const PlayerActor& hero) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(hero.actorId);
    std::vector<Honour*> all;
    hero.object().GetAllInChildren(all);
    int nearest = 0;
    for (const Honour* one : all) {
        const int missing = character ? one->level - character->powerLevel : 0;
        if (missing > 0 && (nearest == 0 || missing < nearest)) nearest = missing;
    }
    return nearest;
}

bool Honour::IsEarned() const {
    const PlayerActor* hero = object().GetInParents<PlayerActor>();
    const CharacterDataPtr character = hero ? PlayerData::instance().GetCharacterData(hero->actorId) : nullptr;
    return character && character->powerLevel >= level && character->transcendLevel >= mastery;
}

void Honour::OnEnabled() {
    OnUpdate();
}

void Honour::OnUpdate() {
    const bool earned = IsEarned();
    for (SceneObject* child : object().children())
        if (child->activeSelf() != earned) child->SetActive(earned);
}

void HonourTrail::Describe(Fields& fields) {
    fields.Add<&HonourTrail::secondsForEach, &HonourTrail::widthForEach, &HonourTrail::sizeForEach>();
}

void HonourTrail::OnEnabled() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    const float rank = hero ? Honour::RankOf(hero->actorId) : 0;
    auto& trail = Need<TrailRenderer>();
    trail.seconds = secondsForEach * rank;
    trail.startWidth = widthForEach * rank;
    for (SceneObject* part : object().parent()->children())  // not the shot itself: it strikes as ever
        part->transform.SetLocalScale(Vec3(1 + sizeForEach * rank));
}
