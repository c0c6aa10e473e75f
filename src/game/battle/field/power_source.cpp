/*
 * Heals an actor of the player's side at the first touch, clears the stage and records both in the
 * save. Collision and trigger events meet in Touch, where _spawnedGatePillar lets just one
 * through; OnEnabled decides whether the well counts as used already. Until then OnUpdate brings
 * up the return point and, if nobody has touched the well, a guide. Both are loaded
 * asynchronously, so their callbacks check again whether they are still wanted, and OnDisabled
 * puts them away.
 */
#include "game/battle/field/power_source.h"

#include <array>

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/client_save_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/field/player_side.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/player_actor.h"
#include "game/battle/quest_battle.h"
#include "game/battle/skill_processor.h"

namespace {

constexpr const char* kMoreHp = "MaxHpPowerSource";  // the level pack of whoever comes unhurt

struct Kind {
    std::string address, name, smallName;
};

const Kind& KindOf(int powerSource) {
    static const Kind s_none;
    static const std::array<Kind, 4> s_kinds = {{{"PowerSourceMagic", "GameUI_Magic", "GameUI_MagicSmall"},
                                                 {"PowerSourceMachine", "GameUI_Machine", "GameUI_MachineSmall"},
                                                 {"PowerSourceNature", "GameUI_Nature", "GameUI_NatureSmall"},
                                                 {"PowerSourceQigong", "GameUI_Qigong", "GameUI_QigongSmall"}}};
    // Index 3 is the last valid one; 4 or -1 gives the entry with empty strings. Both tables are
    // static, so the references handed out by the three getters stay valid.
    return powerSource < 0 || powerSource >= int(s_kinds.size()) ? s_none : s_kinds[std::size_t(powerSource)];
}

}  // namespace

const std::string& PowerSource::Index2Address(int powerSource) {
    return KindOf(powerSource).address;
}
const std::string& PowerSource::Index2Name(int powerSource) {
    return KindOf(powerSource).name;
}
const std::string& PowerSource::Index2SmallName(int powerSource) {
    return KindOf(powerSource).smallName;
}

// ---- Shown

void PowerSource::OnEnabled() {
    ClientSaveData& save = ClientSaveData::instance();
    // Three ways to get here: pulled back by a return scroll, the well counts as used; in a
    // resumed run the save tells; in other cases both the field and the save are reset, or a well
    // used earlier in the run would make this one look used.
    if (NextScene::instance().buildReturnScrollUsedScene)
        _spawnedGatePillar = true;
    else if (save.IsLoadingInProgressGame())
        _spawnedGatePillar = save.powerSource();
    else
        save.powerSource = _spawnedGatePillar = false;
    _guideMessageShowRemainTime = _spawnedGatePillar ? 0 : 5;
    _returnScrollPointShowRemainTime = 0.1f;
}

void PowerSource::OnUpdate() {
    // Runs for a used well too, as the return point does not depend on the healing.
    if (IsDue(_returnScrollPointShowRemainTime)) ShowReturnScrollPoint();
    if (!_spawnedGatePillar && IsDue(_guideMessageShowRemainTime)) ShowGuide();
}

void PowerSource::OnDisabled() {
    // The objects are separate from the well and would stay on the map without this. Either may be
    // missing, if its prefab had not come by now.
    if (_returnScrollObject) _returnScrollObject->SetActive(false);
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    _returnScrollObject = nullptr;
    _objectIndicatorCanvas = nullptr;
}

void PowerSource::ShowReturnScrollPoint() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "ReturnScrollPoint", Bind([this](const Ref<SceneObject>& prefab) {
            // The prefab may arrive after OnDisabled has run; an object placed then would have
            // nobody left to switch it off.
            if (activeAndEnabled())
                _returnScrollObject = BattleInstanceManager::instance().GetCachedObject(
                    prefab, StageManager::instance().currentReturnScrollSpawnPosition, kNoRotation);
        }));
}

void PowerSource::ShowGuide() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "PowerSourceIndicator", Bind([this](const Ref<SceneObject>& prefab) {
            // The well may have been touched while the prefab was loading, and then a guide has no
            // more use.
            if (!activeAndEnabled() || _spawnedGatePillar) return;
            _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(prefab, object());
        }));
}

// ---- Touched

void PowerSource::OnContactBegin(std::span<const Contact> contacts) {
    Touch(*contacts.front().other);
}

void PowerSource::OnTriggerEnter(Collider& other) {
    Touch(other);
}

void PowerSource::Touch(const Collider& collider) {
    Actor* actor = FindPlayerSideActor(collider);
    // Later touches end here, so the healing, the level pack and the clearing of the stage happen
    // once for each time the well is enabled unused.
    if (_spawnedGatePillar || !actor) return;
    // Read before Heal, which raises the ratio: afterwards a hurt player healed to the full would
    // pass for unhurt and get the level pack as well.
    const bool wasUnhurt = actor->actorStatus->GetHPRatio() >= 1;
    if (wasUnhurt) AddMaxHp(*actor);
    Heal(*actor);
    BattleManager::instance().OnClearStage();
    _spawnedGatePillar = true;
    ClientSaveData& save = ClientSaveData::instance();
    save.powerSource = true;
    // Taken after the healing, so that a resumed run starts with the healed values while
    // powerSource keeps the well from being used a second time.
    save.hpRatio = actor->actorStatus->GetHPRatio();
    save.spRatio = actor->actorStatus->GetSPRatio();
    ReportForQuests(QuestData::eQuestClearType::PowerSource);
    Scheduler::Run(ShowScreenHeal(this, wasUnhurt));
}

/// Who comes unhurt gets something else out of it.
void PowerSource::AddMaxHp(Actor& actor) {
    // Another actor of the player's side is healed but gets no level pack, since packs are kept by
    // the id of a player actor.
    if (auto* player = dynamic_cast<PlayerActor*>(&actor)) {
        LevelPackDataManager& levelPacks = LevelPackDataManager::instance();
        levelPacks.AddLevelPack(player->actorId, kMoreHp);
        player->skillProcessor->AddLevelPack(kMoreHp, false, 0);
        // The manager's data is copied to the save after the pack was added; taken earlier, the
        // copy would lack it.
        ClientSaveData::instance().levelPackData = levelPacks.GetCachedLevelPackData();
    }
}

void PowerSource::Heal(Actor& actor) {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // The actor's own rate is added to the constant and does not multiply it: 0.4 and 0.1 make
    // 0.5.
    HealAffector::Apply(actor, battle.GetCachedGlobalConstantFloat("PowerSourceHeal") +
                                   actor.actorStatus->GetValue(eActorStatus::PowerSourceHealAddRate));
    // The constant is a share of the maximum: at 100 MaxSp and 0.5 it adds 50, whatever the actor
    // has left.
    actor.actorStatus->AddSP(actor.actorStatus->GetValue(eActorStatus::MaxSp) *
                             battle.GetCachedGlobalConstantFloat("PowerSourceSpHeal"));
    battle.GetCachedObject(BattleManager::instance().healEffectPrefab, actor.transform().position(), kNoRotation,
                           &actor.object());
}

// Static and with a Ref, because the well can be gone when the routine wakes from its wait; self
// has to be tested before it is used again.
Routine PowerSource::ShowScreenHeal(Ref<PowerSource> self, bool wasUnhurt) {
    FlashCanvas::Flash(0.4f, 1);
    co_await Seconds(0.2f);
    if (!self) co_return;
    if (self->_objectIndicatorCanvas) self->_objectIndicatorCanvas->object().SetActive(false);
    // Before a boss the card that says how he fights comes alone: what the well does is seen, and was told at others.
    if (StageManager::instance().IsBeforeBoss()) co_return;
    // Judged by the ratio after the healing, so the words tell the result and not the configured
    // rate. It matters just for whoever came hurt.
    const bool isWhole = BattleInstanceManager::instance().playerActor->actorStatus->GetHPRatio() >= 1;
    const std::string healed = GetString(isWhole ? "PowerSourceUI_All" : "PowerSourceUI_Half");
    BattleToastCanvas::instance().ShowToast(wasUnhurt ? GetString("GameUI_MaxHpIncrease", LevelPackNumbers(kMoreHp, 1))
                                                      : GetVariedString("PowerSourceUI_Heal", healed),
                                            2.5f);
}
