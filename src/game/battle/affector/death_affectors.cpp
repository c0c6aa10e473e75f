/*
 * Two ways to die other than by lost health: a chance to kill at one blow, and a monster that ends
 * itself. The second sets the health to zero, runs the owner's death and may hide renderers, which
 * it remembers so that Undo can show the same ones again.
 */
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"

bool InstantDeathAffector::CheckInstantDeath(const AffectorProcessor& attackerProcessor, const Actor& defenderActor) {
    const float strength = attackerProcessor.Sum<InstantDeathAffector>(&Row::fValue2);
    if (strength == 0) return false;
    if (defenderActor.IsMonsterActor() && static_cast<const MonsterActor&>(defenderActor).bossMonster) return false;
    if (defenderActor.actionController->mecanimState->IsState(eMecanimState::DontDie)) return false;
    // The chance grows ever more slowly with the summed strength: 1 gives about 0.56, 3 about
    // 0.83, and 9 reaches certainty.
    return Random::global().Value() <= 10 / 9.f * strength / (strength + 1);
}

bool SuicideAffector::CheckSuicide(const AffectorProcessor& affectorProcessor, float& suicideLifeTime,
                                   bool& needRestoreSuicide) {
    const SuicideAffector* suicide = affectorProcessor.First<SuicideAffector>();
    if (!suicide) return false;
    suicideLifeTime = suicide->_row.fValue1;
    needRestoreSuicide = suicide->_row.iValue1 > 0;
    return true;
}

void SuicideAffector::RestoreRenderer(const AffectorProcessor& affectorProcessor) {
    if (SuicideAffector* suicide = affectorProcessor.First<SuicideAffector>()) suicide->Undo();
}

void SuicideAffector::Start(const HitParameter& /*hitParameter*/) {
    // Health goes to zero before OnDie, so that whatever runs there finds the owner without any.
    _actor->actorStatus->SetHpRatio(0);
    _actor->OnDie();
    CrossFade(_row.sValue1);
    if (_row.iValue1 != 1 && _row.iValue1 != 2) return;
    std::vector<Renderer*> renderers;
    _actor->object().GetAllInChildren(renderers);
    for (Renderer* renderer : renderers) {
        // Renderers that were invisible before are passed over, or Undo would show them. In mode 1
        // it is therefore the first visible one that is hidden.
        if (!renderer->visible) continue;
        renderer->visible = false;
        _hidden.push_back(renderer);
        if (_row.iValue1 == 1) break;
    }
}

// Can run twice, through RestoreRenderer and again when the effect ends: the emptied list leaves
// the second call nothing to do. Renderers that are gone by then are skipped.
void SuicideAffector::Undo() {
    for (const Ref<Renderer>& renderer : _hidden)
        if (renderer) renderer->visible = true;
    _hidden.clear();
}
