/*
 * Keeps the books of the drops: totals of the run, lists of the drop objects and processors in the
 * scene, and the requests that lobby draws build up. A DropObject signs in when it is initialized
 * and out when it is collected. When the last monster falls, OnDropLastMonsterInStage tells drops
 * and processors that the battle is over. Later the reserved last drop is applied, and its landing
 * leads back to OnFinishLastDropAnimation, which releases the waiting drops. The lists hold Refs
 * that may have become empty, so the loops test them before use.
 */
#include "game/drops/drop_manager.h"

#include "engine/core/log.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_processor.h"

void DropManager::AddDropItem(const std::string& equipId) {
    // The draws answer "" when they have nothing to give, and that must not count as an item.
    if (!equipId.empty()) _listDropEquipId.push_back(equipId);
}

/// At the last lamp nobody chooses what he could no longer use.
void DropManager::GetStackedDropExp() {
    StageManager& stage = StageManager::instance();
    // The stack is emptied before the last stage is ruled out, so experience from there is not
    // carried along.
    const int stacked = std::exchange(_stackDropExp, 0) + stage.addDropExp;
    if (stage.IsLastStage()) return;
    // The fraction is cut off: 25 stacked at an adjustment of 0.5 is 12.5 and gives 12.
    const int exp = int(float(stacked) * stage.currentStageTableData->dropExpAdjustment);
    if (exp < 0) Log::Error("Invalid Drop Exp : Negative Total Exp!");
    stage.AddExp(exp, reservedLevelPackCount > 0);
}

// ---- What lies on the ground

void DropManager::OnInitializeDropObject(DropObject& dropObject) {
    _listDropObject.emplace_back(dropObject);
}

void DropManager::OnFinalizeDropObject(DropObject& dropObject) {
    // Entries whose object is gone are swept out along with this one.
    std::erase_if(_listDropObject, [&](const Ref<DropObject>& there) { return !there || there == &dropObject; });
}

bool DropManager::HasCoinOnGround(const Vec3& place, float around) const {
    return std::ranges::any_of(_listDropObject, [&](const Ref<DropObject>& there) {
        // Height is left out of the distance, and a coin at exactly `around` no longer counts.
        return there && there->isSeenCoinOnGround() && Length(Flat(there->transform().position() - place)) < around;
    });
}

// Drops hear of it before the processors do. What a chest still holds is booked last.
void DropManager::OnDropLastMonsterInStage() {
    for (const Ref<DropObject>& dropObject : _listDropObject)
        if (dropObject) dropObject->OnAfterBattle();
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor)
        if (processor && processor->object().activeInHierarchy()) processor->OnAfterBattle();
    TakeChest();
}

void DropManager::TakeChest() {
    // The list is emptied as it is read, so a second call books nothing twice.
    for (const std::string& equipId : std::exchange(_shutAway, {})) {
        AddDropItem(equipId);
        DropProcessor::SaveGain({eDropType::Gacha, 0, 1, equipId});
    }
}

// Takes the first processor that is switched off, and creates one only when none is free. The
// result is empty if the object could not be created.
Ref<DropProcessor> DropManager::GetCachedDropProcessor(const Vec3& position) {
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor) {
        if (!processor || processor->object().activeSelf()) continue;
        // The place is set before the object wakes, so it does not start at the spot of its last
        // use.
        processor->transform().SetPosition(position);
        processor->object().SetActive(true);
        return processor;
    }
    const Ref<SceneObject> object = SceneObject::Create("DropProcessor");
    if (!object) return {};
    object->transform.SetPosition(position);
    return _listCachedDropProcessor.emplace_back(object->Add<DropProcessor>());
}

bool DropManager::IsLastDropProcessorInStage(const DropProcessor& dropProcessor) const {
    const DropProcessor* last = nullptr;
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor) {
        if (!processor || !processor->object().activeInHierarchy()) continue;
        // A second active processor, or one that has not yet heard of the end of the battle,
        // settles it. With no active one `last` stays null, and the answer is false as well.
        if (last || !processor->onAfterBattle()) return false;
        last = processor.Get();
    }
    return last == &dropProcessor;
}

bool DropManager::IsAliveAnyDropProcessor() const {
    return std::any_of(
        _listCachedDropProcessor.begin(), _listCachedDropProcessor.end(),
        [](const Ref<DropProcessor>& processor) { return processor && processor->object().activeInHierarchy(); });
}

void DropManager::ApplyLastDropObject() {
    // The reservation is cleared before the call, so IsExistReservedLastDropObject is already
    // false while the drop reacts.
    const Ref<DropObject> last = std::exchange(_reservedLastDropObject, {});
    if (last) last->ApplyLastDropObject();
}

void DropManager::OnFinishLastDropAnimation() {
    // The loop relies on the list keeping its size: the release may start a pull, but collecting,
    // which erases entries, waits for the drop's own update.
    for (const Ref<DropObject>& dropObject : _listDropObject)
        if (dropObject && dropObject->onAfterBattle()) dropObject->OnAfterAllDropAnimation();
}

bool DropManager::IsExistAcquirableDropObject() const {
    // An active processor counts even if nothing of it lies on the ground yet.
    return IsAliveAnyDropProcessor() ||
           std::any_of(_listDropObject.begin(), _listDropObject.end(), [](const Ref<DropObject>& dropObject) {
               return dropObject && dropObject->IsAcquirableForEnd();
           });
}

// ---- What a reward of the lobby holds

void DropManager::AddPowerPoint(const std::string& actorId, int amount) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (!character) return;
    std::vector<CharacterPpRequest>& list = lobbyDraws.info.listCharacterPpRequest;
    const auto found = std::find_if(list.begin(), list.end(), [&](const CharacterPpRequest& there) {
        return there.ChrId == character->serverCharacterId;
    });
    if (found == list.end()) {
        // A character has one entry, where pp is the total after the draws and add is the gain
        // alone. With 40 points, draws of 10 and 5 leave pp at 55 and add at 15.
        list.push_back({character->serverCharacterId, character->pp + amount, amount, actorId});
    } else {
        found->pp += amount;
        found->add += amount;
    }
}

void DropManager::AddOrigin(const std::string& actorId) {
    if (const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId)) {
        lobbyDraws.info.listCharacterTrpRequest.push_back(
            {character->serverCharacterId, character->transcendPoint + 1, actorId});
    } else {
        std::vector<std::string>& list = lobbyDraws.info.listGrantCharacterRequest;
        // A new character is granted once, however often it is drawn.
        if (std::find(list.begin(), list.end(), actorId) == list.end()) list.push_back(actorId);
    }
    // It will be shown.
    AddressableAssetLoadManager::GetAddressableGameObject(CharacterData::GetAddressByActorId(actorId));
}
