/*
 * Puts a character that a box has brought on the stage and tells whether it is new or has come
 * again. ShowCanvas can be called again while the canvas is open: it clears the last guest, then
 * takes the next from the cache or loads it, and both ways end in ShowActor. OnEnabled and
 * OnDisabled ask StackCanvas whether another canvas merely covered this one; a real close goes
 * through OnClosed, which brings the player's own actor back. _playerActor holds the guest while
 * one stands there and null while one is awaited.
 */
#include "game/shop/boxes/character_box_show_canvas.h"

#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_list_canvas.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"

void CharacterBoxShowCanvas::Describe(Fields& fields) {
    CharacterShowCanvasBase::Describe(fields);
    using C = CharacterBoxShowCanvas;
    fields.Add<&C::characterNameText, &C::characterDescText, &C::levelText, &C::confirmText, &C::confirmFace,
               &C::riseObject, &C::riseText, &C::newObject, &C::buttonsObject, &C::effectPrefab, &C::OnClickStoryButton,
               &C::OnClickConfirmButton, &C::OnClickRiseButton>();
}

// The player's own character leaves the scene to the guest, and comes back.
void CharacterBoxShowCanvas::OnEnabled() {
    // True means it was only covered and comes back: the player's actor is already hidden, so
    // nothing is set up twice.
    if (StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }))) return;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    SetInfoCameraMode(true, player->actorId);
    player->object().SetActive(false);
    // OnClosed leaves the player's own actor here; null says that no guest stands yet, which the
    // load callback in ShowCanvas tests.
    _playerActor = nullptr;
}

void CharacterBoxShowCanvas::OnDisabled() {
    // The manager can be gone before this canvas when the scene ends, and OnClosed needs it.
    if (!StackCanvas::Pop(object()) && BattleInstanceManager::Exists()) OnClosed();
}

void CharacterBoxShowCanvas::Close() {
    if (Exists()) instance().object().SetActive(false);
}

void CharacterBoxShowCanvas::OnClosed() {
    // Before the next line, or the player's own actor would be the one that is hidden.
    HideActor();
    _playerActor = BattleInstanceManager::instance().playerActor;
    if (!_playerActor) return;  // the scene ends
    _playerActor->object().SetActive(true);
    SetInfoCameraMode(false, "");
}

void CharacterBoxShowCanvas::HideActor() {
    if (_effectObject) _effectObject->SetActive(false);
    if (_playerActor) _playerActor->object().SetActive(false);
    _playerActor = nullptr;
}

void CharacterBoxShowCanvas::ShowCanvas(const std::string& actorId, Action okAction, bool isLast) {
    HideActor();
    _actorId = actorId;
    UnseenHeroes::Remove(actorId);
    _okAction = std::move(okAction);
    if (PlayerActor* cached = BattleInstanceManager::instance().GetCachedPlayerActor(actorId)) {
        cached->object().SetActive(true);
        ShowActor(cached);
    } else {
        // Loading takes time, so the callback carries its own actorId: an answer for an earlier
        // guest, one after closing, or a second one for the same guest creates nothing.
        AddressableAssetLoadManager::GetAddressableGameObject(
            CharacterData::GetAddressByActorId(actorId), Bind([this, actorId](const Ref<SceneObject>& prefab) {
                // The player may be with the next one already.
                if (_actorId == actorId && object().activeInHierarchy() && !_playerActor)
                    ShowActor(Instantiate(prefab)->Get<PlayerActor>());
            }));
    }
    SetInfoCameraMode(true, actorId);
    const CharacterDataPtr owned = PlayerData::instance().GetCharacterData(actorId);
    newObject->SetActive(false);  // it appears anew
    // Owned with no transcendPoint is new too. Below, owned may be null only while isNew holds, so
    // isNew must be tested before owned is read.
    const bool isNew = !owned || owned->transcendPoint == 0;
    newObject->SetActive(isNew);
    levelText->object().SetActive(isNew && owned);
    if (isNew && owned) TellLevel();
    // The two need opposite values of isNew, so they can't both be true; for a guest who isn't the
    // last both are false and the button stays hidden.
    const bool canRise = !isNew && isLast && owned->IsTranscendAlarmState();
    const bool canTry = isNew && owned && isLast;
    riseObject->SetActive(canRise || canTry);
    SetLocalizedText(riseText, canTry ? GetString("GameUI_TryHero", CharacterData::GetLowNameByActorId(actorId))
                                      : GetString("HeroUI_Rise"));
    confirmFace->flat = canRise || canTry;
    SetLocalizedText(confirmText, GetString(canRise  ? "GameUI_NotNow"
                                            : canTry ? "SystemUI_Later"
                                            : isNew  ? "ShopUI_Welcome"
                                                     : "SystemUI_Ok"));
    constexpr float kArrivalSeconds = 0.8f;  // in the dark, and a quick thumb would never see who has come
    buttonsObject->SetActive(false);
    Scheduler::After(kArrivalSeconds, Bind([this] { buttonsObject->SetActive(true); }));
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (!row) return;
    SetLocalizedText(characterNameText, GetString(row->nameId));
    // At the highest level there is no next one to count towards, so the description takes its
    // place.
    SetLocalizedText(characterDescText, isNew || owned->transcendLevel == CharacterData::TranscendLevelMax
                                            ? GetString(row->descId)
                                            : TellOfMastery(*owned));
}

/// Who walks is asked elsewhere: he has just come, and whoever leads has a road before him.
void CharacterBoxShowCanvas::TellLevel() const {
    // Needs an owned character. At level 5 with a best of 12 the text gets both numbers; at 12 of
    // 12 it gets the level alone.
    const int level = PlayerData::instance().GetCharacterData(_actorId)->powerLevel, best = HighestHeroLevel();
    const std::string name = CharacterData::GetLowNameByActorId(_actorId);
    SetLocalizedText(levelText, level < best ? GetString("ShopUI_LearnsFast", name, level, best)
                                             : GetString("ShopUI_KeepsUp", name, level));
}

std::string CharacterBoxShowCanvas::TellOfMastery(const CharacterData& hero) {
    if (hero.IsTranscendAlarmState()) return GetString("ShopUI_MetForMastery");
    // Points beyond what the present level took: 7 held where it took 4 makes 3 steps towards the
    // next. ShowCanvas doesn't ask at the highest level, so there is a next one.
    const int steps = hero.transcendPoint - CharacterData::GetTranscendPoint(hero.transcendLevel);
    if (steps <= 0) return "";  // he has risen since
    return GetString("ShopUI_MetAgain", steps, CharacterData::GetTranscendDenominatorPoint(hero.transcendLevel + 1));
}

void CharacterBoxShowCanvas::ShowActor(const Ref<PlayerActor>& actor) {
    if (!actor) return;
    _playerActor = actor;
    OnLoadedPlayerActor(true);
    Cheer();
    _effectObject = BattleInstanceManager::instance().GetCachedObject(effectPrefab, rootOffsetPosition, kNoRotation);
}

void CharacterBoxShowCanvas::OnClickStoryButton() {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId);
    if (row) ShowExplanation(GetString(row->storyId), characterNameText->object());
}

void CharacterBoxShowCanvas::OnClickConfirmButton() {
    // Emptied before it runs: a second tap does nothing, and an action that calls ShowCanvas again
    // keeps the new one it sets.
    if (_okAction) std::exchange(_okAction, {})();
}

/// What he has come for again is one touch away.
void CharacterBoxShowCanvas::OnClickRiseButton() {
    // The same test as in ShowCanvas; the button is shown for owned characters only.
    const bool isNew = PlayerData::instance().GetCharacterData(_actorId)->transcendPoint == 0;
    CharacterBoxConfirmCanvas::EndWithHero();
    isNew ? SceneNews::heroTried(_actorId) : CharacterListCanvas::ShowHeroForMastery(_actorId);
}
