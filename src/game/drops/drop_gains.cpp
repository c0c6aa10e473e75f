// What the player gets from a thing that was picked up.

#include "game/basics/current_scene.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_object.h"

// Closes the books on this drop: glow, gains, sound, then the manager's list and the object
// itself. Gains and sound come first because they still read _dropType and the values that
// Initialize stored.
void DropObject::GetDropObject() {
    // CheckPull has already put the glow out when it started the pull. This is for a drop that the
    // player reached without one.
    if (!_pullStarted) DiableEffectObject();
    // In the lobby it only shows what has been booked already.
    if (!CurrentScene::IsInLobby()) ApplyToBattle();
    PlayGainSound();
    // From here OnUpdate returns at once, until Initialize prepares the object for its next use.
    _initialized = false;
    DropManager::instance().OnFinalizeDropObject(*this);
    object().SetActive(false);
}

// Kinds without a case here, such as Diamond, change nothing in the battle.
void DropObject::ApplyToBattle() const {
    DropManager& drops = DropManager::instance();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& player = *battle.playerActor;
    // Exists is asked first, so the instance is not touched where there is no stage.
    const bool isLastLamp = StageManager::Exists() && StageManager::instance().IsLastStage();
    switch (_dropType) {
        case DropProcessor::Gold:
            drops.AddDropGold(_floatValue);
            if (isLastLamp) drops.treasure.gold += _floatValue;
            break;
        case DropProcessor::Seal:
            drops.AddDropSeal(1);
            break;
        case DropProcessor::Gacha:
            drops.AddDropItem(_stringValue);
            if (isLastLamp) ++drops.treasure.tools;
            break;
        case DropProcessor::LevelPack: {
            // For a LevelPack the value is only a flag: 1 leads to Show(true, 0, 0, 1), and 0 to
            // Show(true, 0, 1, 0).
            const bool noHit = _floatValue > 0;
            LevelUpIndicatorCanvas::Show(true, 0, noHit ? 0 : 1, noHit ? 1 : 0);
            break;
        }
        case DropProcessor::Heart:
            HealAffector::Apply(player, battle.GetCachedGlobalConstantFloat("DropHeal"));
            break;
        default:
            break;
    }
}

void DropObject::PlayGainSound() const {
    const char* name = "DropGainObject";
    switch (_dropType) {
        case DropProcessor::Gold:
            // Gold is silent in a battle. In the lobby it plays the default sound, as do the kinds
            // that have no case.
            if (!CurrentScene::IsInLobby()) return;
            break;
        case DropProcessor::LevelPack:
            if (_floatValue > 0) name = "DropGainNoHitLevelPack";
            break;
        case DropProcessor::Heart:
            name = "DropGainHeart";
            break;
        case DropProcessor::Gacha:
            name = "DropGainEquip";
            break;
        case DropProcessor::Diamond:
            name = "DropGainDiamond";
            break;
        case DropProcessor::Origin:
            name = "DropGainOrigin";
            break;
        default:
            break;
    }
    SoundManager& sound = SoundManager::instance();
    // The check goes by name, so kinds that share the default name also share its answer.
    if (sound.CheckSameFrameSound(name)) return;
    sound.PlaySFX(name);
    sound.RegisterCharacterSound(name);
}
