/*
 * Switches lamps between a dark and a lit object, and sends a light forward along z that puts out
 * the lamps it passes and uncovers footprints behind it. Somebody of the player's side who stays
 * in a lamp's trigger lights it again, and from then on neither the thief nor the trigger changes
 * it until it is next enabled. Apart from these, a row of visitors shows at most one child, and
 * only for a chapter's first victory.
 */
#include "game/run/stolen_light.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/player_side.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/chapter_goal.h"

void WaysideLamps::OnEnabled() {
    _isRescued = ClientSaveData::instance().IsLoadingClearedStage();
    _stayed = 0;
    if (fills) fills->transform.SetLocalScale(Vec3(0));
    // Lamps without a staying time start lit and wait to be put out; those with one start dark. On
    // a stage that was already cleared both burn at once.
    Burn(_isRescued || seconds == 0);
    goesOut->SetActive(false);
    catches->SetActive(false);
}

void WaysideLamps::GoOut() {
    // The thief calls this in every frame for each lamp behind him, so the test for a lit one
    // makes the effect start only once.
    if (_isRescued || !lit->activeSelf()) return;
    Burn(false);
    goesOut->SetActive(true);
}

void WaysideLamps::OnTriggerStay(Collider& other) {
    if (_isRescued || !FindPlayerSideActor(other)) return;
    // Leaving does not reset the sum: two visits of one second fill a lamp that asks for two.
    _stayed += Time::kStep;
    if (fills) fills->transform.SetLocalScale(Vec3(std::min(_stayed / seconds, 1.f)));
    if (_stayed < seconds) return;
    _isRescued = true;
    Burn(true);
    catches->SetActive(true);
}

void WaysideLamps::Burn(bool on) {
    dark->SetActive(!on);
    lit->SetActive(on);
}

void LightThief::OnEnabled() {
    light->transform.SetLocalPosition(Vec3(0));
    light->SetActive(false);
    for (SceneObject* print : prints->children()) print->SetActive(false);
    _waits = patience;
}

void LightThief::OnUpdate() {
    constexpr float kSpeed = 6, kOutOfSight = 34;
    Transform& his = light->transform;
    // Past the limit the light was hidden by the last step; going on would show it again for a
    // moment. At speed 6 the 34 units take about 5.7 seconds.
    if (CurrentScene::IsBuilding() || his.localPosition().z > kOutOfSight) return;
    _waits -= Time::delta();
    light->SetActive(true);
    if (_waits > 0) return;
    his.SetLocalPosition(his.localPosition() + kForward * (kSpeed * Time::delta()));
    light->SetActive(his.localPosition().z < kOutOfSight);
    const auto hasPassed = [&](const Transform& place) { return place.position().z < his.position().z; };
    for (const Ref<WaysideLamps>& pair : lamps)
        if (hasPassed(pair->transform())) pair->GoOut();
    for (SceneObject* print : prints->children())
        if (hasPassed(print->transform)) print->SetActive(true);
}

float LooksIn::Seconds() {
    constexpr float kVisit = 1;
    return ChapterGoal::IsFirstVictory(StageManager::instance().playChapter) ? kVisit : 0;
}

/// Not where the hero stands: he comes at the other side.
void LooksIn::OnEnabled() {
    const auto& visitors = object().children();
    const int last = int(visitors.size()) - 1;
    // Counts down to the child to show: with three children and chapter 5 it starts at 2, so the
    // third one matches zero. From -1 it never gets to zero, and all stay hidden.
    int before = Seconds() > 0 ? std::min(StageManager::instance().playChapter, last) : -1;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    const bool isHeroRight = hero && hero->transform().position().x > transform().position().x;
    for (SceneObject* visitor : visitors) {
        Vec3 place = visitor->transform.localPosition();
        // Only the sign is replaced, so the distance from the middle stays the same however often
        // this runs.
        place.x = std::copysign(place.x, isHeroRight ? -1.f : 1.f);
        visitor->transform.SetLocalPosition(place);
        visitor->SetActive(before-- == 0);
    }
}
