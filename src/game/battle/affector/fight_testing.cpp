/*
 * Sets up small fights for tests without a real stage. The constructor supplies the stage values,
 * and AddPlayer and AddMonster assemble a prototype with its controller before AddActor makes the
 * actor from it. The other helpers then change effects, status and animation states, or build the
 * rows and hits that are fed into the battle code.
 */
#include "game/battle/affector/fight_testing.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/skill_processor.h"

TestFight::TestFight() {
    stage.standardHp = 1000;
    stage.standardAtk = 100;
    stage.bossHpRatioPer1Line = 1;
    // The manager holds a pointer to this member, so the fixture must outlive whatever still reads
    // the stage.
    StageManager::instance().currentStageTableData = &stage;
}

template <class T>
T& TestFight::AddActor(SceneObject& prototype, const std::string& actorId, const std::string& model,
                       const Vec3& position) {
    // Stays inactive until the id is set and the copy has its model, so that the actor does not
    // start half built.
    prototype.SetActive(false);
    prototype.Add<Body>();
    prototype.Add<CapsuleCollider>()->SetCenter(kUp);
    prototype.Add<T>()->actorId = actorId;
    const Ref<SceneObject> object = Instantiate(Ref<SceneObject>(prototype), position, kNoRotation);
    Instantiate(LoadNow("models/" + model), object.Get());
    object->SetActive(true);
    // The actor gets one frame to start before its AI is switched off and the test receives it.
    Frames(1);
    T& actor = *object->Get<T>();
    actor.EnableAI(false);
    return actor;
}

PlayerActor& TestFight::AddPlayer(const std::string& actorId, const std::string& model) {
    const auto prototype = SceneObject::CreatePrototype(actorId);
    prototype->Add<LocalPlayerController>();
    return AddActor<PlayerActor>(*prototype, actorId, model, Vec3(0));
}

MonsterActor& TestFight::AddMonster(const std::string& monsterId, const Vec3& position) {
    const auto prototype = SceneObject::CreatePrototype(monsterId);
    prototype->Add<PathFinderController>();
    // The id of a monster is also the name of its model.
    return AddActor<MonsterActor>(*prototype, monsterId, monsterId, position);
}

std::shared_ptr<AffectorBase> TestFight::Give(Actor& actor, eAffectorType type, const Row& row, bool managed) {
    // The actor counts as the attacker of its own effect.
    return actor.affectorProcessor->ExecuteAffectorValueWithoutTable(type, row, &actor, managed);
}

void TestFight::SetStatus(Actor& actor, eActorStatus status, float value) {
    // Status is changed by adding, so the difference is given: from 100 to 250 adds 150. HP is
    // filled afterwards, because the maximum may have changed.
    ChangeActorStatusAffector::Add(actor, status, value - actor.actorStatus->GetValue(status));
    actor.actorStatus->SetHpRatio(1);
}

void TestFight::SetState(Actor& actor, eMecanimState state, bool on) {
    const ActionController& actions = *actor.actionController;
    // The state is started and ended under the animation that is playing now, so switch it off
    // before the animator moves on to another.
    const int hash = actions.animator->GetCurrentStateInfo().fullPathHash;
    if (on)
        actions.mecanimState->StartState(int(state), hash, true, false);
    else
        actions.mecanimState->EndState(int(state), hash);
}

AffectorValueLevelTableData TableRow(float fValue1, float fValue2, float fValue3, float fValue4) {
    AffectorValueLevelTableData row;
    row.level = 1;
    row.fValue1 = fValue1;
    row.fValue2 = fValue2;
    row.fValue3 = fValue3;
    row.fValue4 = fValue4;
    row.sValue4 = "";
    return row;
}

HitParameter HitOf(const Actor* attacker, float attack) {
    HitParameter hit;
    const auto status = std::make_shared<StatusBase>();
    status->Set(eActorStatus::Attack, attack);
    hit.statusBase = status;
    // Without an attacker these fields keep their defaults.
    if (attacker) SkillProcessor::CopyEtcStatus(hit.statusStructForHitObject, *attacker);
    // Set after the copy, so that nothing copied can replace it.
    hit.statusStructForHitObject.showHitBlink = true;
    return hit;
}
