#include "game/battle/field/on_off_collider_area.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/player_side.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

void OnOffColliderArea::Describe(Fields& fields) {
    using O = OnOffColliderArea;
    fields.Add<&O::activeDuration, &O::cooltimeDuration, &O::activeGroundEffectObject, &O::activeOrbEffectObject,
               &O::gaugeRootObject, &O::gaugeSlider, &O::worldCanvas, &O::cooltimeRootObject, &O::cooltimeText>();
}

void OnOffColliderArea::Activate(const Collider& collider) {
    if (activeRemainTime > 0 || _cooltimeRemainTime > 0 || !FindPlayerSideActor(collider)) return;
    activeRemainTime = activeDuration;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        OnOffColliderAffector::OnLight(*monster->affectorProcessor, activeDuration);
    ShowLit(true);
}

void OnOffColliderArea::ShowLit(bool lit) {
    activeGroundEffectObject->SetActive(lit);
    activeOrbEffectObject->SetActive(lit);
    gaugeRootObject->SetActive(lit);
    cooltimeRootObject->SetActive(!lit);
    _wasLit = true;
    worldCanvas->SetActive(true);
    gaugeSlider->SetValue(1);
}

void OnOffColliderArea::OnUpdate() {
    if (!_wasLit) TellOfWhoHides();
    if (activeRemainTime > 0) {
        activeRemainTime = std::max(activeRemainTime - Time::delta(), 0.f);
        gaugeSlider->SetValue(activeRemainTime / activeDuration);
        if (activeRemainTime > 0) return;
        ShowLit(false);
        _cooltimeRemainTime = cooltimeDuration;
    }
    if (_cooltimeRemainTime > 0) UpdateCooltime();
}

void OnOffColliderArea::TellOfWhoHides() {
    constexpr float kSeconds = 4;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (OnOffColliderAffector::IsActive(*monster->affectorProcessor))
            return BattleToastCanvas::TellOfSmallFoe(*monster, "GameUI_Beacon", kSeconds);
}

void OnOffColliderArea::UpdateCooltime() {
    _cooltimeRemainTime = std::max(_cooltimeRemainTime - Time::delta(), 0.f);
    cooltimeText->text = _cooltimeRemainTime > 1 ? std::to_string(int(_cooltimeRemainTime + 1))
                                                 : fmt::format("{:.1f}", _cooltimeRemainTime);
    if (_cooltimeRemainTime == 0) worldCanvas->SetActive(false);
}

void OnOffColliderArea::OnDisabled() {
    activeGroundEffectObject->SetActive(false);
    activeOrbEffectObject->SetActive(false);
    worldCanvas->SetActive(false);
    activeRemainTime = _cooltimeRemainTime = 0;
    _wasLit = false;
}
