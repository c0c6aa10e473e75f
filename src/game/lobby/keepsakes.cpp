/*
 * Shows as many children of its object as the player has earned, in their order. OnEnabled leaves
 * out one that still has to be presented, and ShowNewest later lets that one grow into its place.
 */
#include "game/lobby/keepsakes.h"

#include "engine/core/tween.h"
#include "game/account/event_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/battle/battle_instance_manager.h"

// With highestPlayChapter at 3 and no win on open water this is 2; one win there makes it 3.
int Keepsakes::Count() {
    return PlayerData::instance().highestPlayChapter - 1 + int(OpenWater::Wins() > 0);
}

void Keepsakes::OnEnabled() {
    SetInstance(this);
    int there = Count() - int(EventManager::instance().IsKeepsakeToBePresented());
    for (SceneObject* keepsake : object().children()) keepsake->SetActive(there-- > 0);
}

void Keepsakes::ShowNewest() {
    const int newest = Count() - 1;
    if (newest >= 0 && newest < int(object().children().size())) Run(LetCome(object().children()[newest]));
}

// The full scale is read before it is shrunk, since the tween has to end there.
Routine Keepsakes::LetCome(Ref<SceneObject> keepsake) {
    constexpr float kReading = 0.9f, kGrowing = 0.7f, kLow = 0.05f;
    keepsake->SetActive(false);
    co_await Seconds(kReading);
    const Vec3 whole = keepsake->transform.localScale();
    keepsake->SetActive(true);
    keepsake->transform.SetLocalScale(whole * kLow);
    Tween::Scale(keepsake, whole, kGrowing).SetEase(eEase::OutBack);
    BattleInstanceManager::instance().GetCachedObject(arrivalPrefab, keepsake->transform.position(), kNoRotation);
}
