/*
 * Sets up fights for tests and steps them frame by frame. A fighter is made from a copy of its
 * template, whose controller is replaced if the test describes an attack of its own, and is then
 * placed in the arena. Tests may also work on a private copy of the stage row, and wait for a
 * condition with a time limit.
 */
#include "game/battle/battle_scene_testing.h"

#include "engine/animation/animator.h"
#include "game/battle/arena_testing.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

std::shared_ptr<const AnimatorController> ReadController(const std::string& text) {
    AssetReader reader{ContentEntry()};
    auto controller = std::make_shared<AnimatorController>();
    FieldType<AnimatorController>::Read(*controller, Json::ParseOrNull(text), reader);
    return controller;
}

const AnimatorController& ControllerOf(const SceneObject& fighter) {
    // Static, so that the reference returned for a fighter without a controller stays valid.
    static const AnimatorController s_none;
    const Animator* animator = fighter.GetInChildren<Animator>();
    return animator && animator->controller ? *animator->controller : s_none;
}

namespace {

template <class T>
T& Place(const std::string& address, const Vec3& position, const std::string& signals, const char* base) {
    const SceneObject::Prototype prototype = SceneObject::CopyPrototype(*LoadNow(address));
    // The controller is exchanged on the copied prototype before Instantiate, so the fighter has
    // it from its first moment.
    if (!signals.empty())
        prototype->GetInChildren<Animator>()->controller = ReadController(
            fmt::format(R"({{ "base": "@fight/{}", "states": {{ "Attack": {{ "length": 1, "behaviours": [{}] }} }} }})",
                        base, signals));
    return *Instantiate(Ref<SceneObject>(prototype.get()), position, kNoRotation)->template Get<T>();
}

}  // namespace

BattleScene::BattleScene() {
    BuildArena();
}

PlayerActor& BattleScene::AddHero(const std::string& address, const Vec3& position, const std::string& signals) {
    return Place<PlayerActor>(address, position, signals, "Hero");
}

MonsterActor& BattleScene::AddMonster(const std::string& address, const Vec3& position, const std::string& signals) {
    return Place<MonsterActor>(address, position, signals, "Creature");
}

StageTableData& BattleScene::BecomeRoom() {
    // Changes by the test go to this copy and leave the original row alone. The stage manager gets
    // a plain pointer to it, so _room must keep the copy alive.
    _room = std::make_shared<StageTableData>(*StageManager::instance().currentStageTableData);
    _room->bossHpRatioPer1Line = 0;
    StageManager::instance().currentStageTableData = _room.get();
    return *_room;
}

bool BattleScene::RunUntil(const std::function<bool()>& condition, float seconds) {
    for (float time = 0; time < seconds; time += Time::kStep) {
        if (condition()) return true;
        Frames(1);
    }
    // Asked once more after the last frame, so a condition that this frame fulfils still counts.
    // With zero seconds it is asked once and no frame runs.
    return condition();
}
