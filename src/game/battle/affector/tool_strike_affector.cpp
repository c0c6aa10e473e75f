/*
 * Lets a tool join in when its owner strikes: an effect is shown on the one struck, who receives
 * the affectors of sValue2, while the owner receives those of sValue3. Each affector keeps its own
 * pause of fValue2 seconds, measured from _lastTime. The same time tells FindLatest which of them
 * joined in last.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"

void ToolStrikeAffector::Start(const HitParameter& /*hitParameter*/) {
    for (const std::string& address : BattleInstanceManager::instance().GetCachedString2StringList(_row.sValue1))
        AddressableAssetLoadManager::GetAddressableGameObject(address, [](const Ref<SceneObject>& prefab) {
            BattleInstanceManager::instance().AddCommonPoolPreloadObjectList(prefab);
        });
}

void ToolStrikeAffector::OnStrike(AffectorProcessor& affectorProcessor, AffectorProcessor& struck) {
    affectorProcessor.ForEach<ToolStrikeAffector>([&](ToolStrikeAffector& own) {
        // With fValue2 of 3 and a last time of 10, strikes before 13 pass without the tool.
        if (Time::now() - own._lastTime >= own._row.fValue2) own.JoinIn(struck);
    });
}

std::string ToolStrikeAffector::FindLatest(const AffectorProcessor& affectorProcessor) {
    const ToolStrikeAffector* latest = nullptr;
    affectorProcessor.ForEach<ToolStrikeAffector>([&](const ToolStrikeAffector& own) {
        // Of equal times the one met first stays; an owner without such an affector gets an empty
        // id.
        if (!latest || own._lastTime > latest->_lastTime) latest = &own;
    });
    return latest ? latest->affectorValueId : "";
}

void ToolStrikeAffector::JoinIn(AffectorProcessor& struck) {
    constexpr float kChest = 0.8f;
    // Set before the affectors below are applied, so a strike that they bring about finds the
    // pause already running.
    _lastTime = Time::now();
    ShowEffect("ToolJoinsIn", struck.transform().position() + kUp * kChest, kNoRotation);
    const HitParameter hit = AffectorProcessor::MakeHitParameter(*_actor);
    const bool isBoss = struck.actor->IsMonsterActor() && static_cast<const MonsterActor&>(*struck.actor).bossMonster;
    for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(_row.sValue2)) {
        struck.ApplyAffectorValue(id, hit);
        // With three ids in the list, a boss gets the first and others get all three.
        if (_row.iValue1 == 1 && isBoss) break;
    }
    for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(_row.sValue3))
        _affectorProcessor->ApplyAffectorValue(id, hit);
}
