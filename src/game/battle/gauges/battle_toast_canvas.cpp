/*
 * Shows one banner of text during a fight and decides when it may be seen and whether a text is
 * worth repeating. ShowToast notes time and count under the text itself and leaves the banner
 * invisible; OnUpdate then closes it, holds it back or lets it take its place. TellOfSmallFoe
 * first asks HasJustSpoken and IsNewsAbout, which read those notes, and marks the foes afterwards.
 * A text that OnUpdate cuts off early is noted as such, so that it may be told again.
 */
#include "game/battle/gauges/battle_toast_canvas.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/looks/follow_transform.h"

void BattleToastCanvas::Describe(Fields& fields) {
    NoticeCanvas::Describe(fields);
    fields.Add<&BattleToastCanvas::foeMark, &BattleToastCanvas::soughtMark, &BattleToastCanvas::asksForFall>();
}

bool BattleToastCanvas::IsHeroStanding() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    // Without a hero the answer is yes, so a missing hero takes no text away.
    return !hero || !hero->actorStatus->IsDie();
}

void BattleToastCanvas::ShowToast(const std::string& text, float remainTime, float maxAlpha, const Actor* foe) {
    _foe = foe;
    _stage = StageManager::instance().playStage;
    _comesWithBoss = false;
    ShowCanvas(text, remainTime, maxAlpha);
    Shown& shown = _shown[text];
    // The new entry also clears wasCutShort. A text cut short at its first showing therefore
    // stands at two showings after the next, and IsNewsAbout refuses it from then on.
    shown = {Time::now(), shown.times + 1};
    _spokeAt = Time::now();
    canvasGroup->alpha = 0;
    _waits = true;
}

void BattleToastCanvas::ShowWithArrival(const std::string& text, float remainTime) {
    ShowToast(text, remainTime);
    // Has to follow ShowToast, which clears the flag for every text.
    _comesWithBoss = true;
}

void BattleToastCanvas::TellOfSmallFoe(const Actor& foe, const std::string& stringId, float seconds, bool marks) {
    constexpr int kTimesUntilKnown = 3;
    const std::string kind = HurtCauses::KindOf(foe.actorId),
                      text = GetString(stringId, GetString("MonsterName_" + kind));
    if (HasJustSpoken() || !instance().IsNewsAbout(foe, text)) return;
    // Asked last, so that a telling refused above uses up none of the three. The key holds the
    // string id and not the kind: foes that share the words share the count.
    if (!Settings::CountUpTo(kTimesUntilKnown, "_Told" + stringId)) return;
    instance().ShowToast(text, seconds, 1, &foe);
    if (marks) instance().MarkKindOf(foe, std::ranges::count(instance().asksForFall, stringId) > 0);
}

/// All who have to fall; of others himself and the nearest: ten rings would hide what they speak of.
void BattleToastCanvas::MarkKindOf(const Actor& foe, bool untilTheyFall) {
    constexpr std::size_t kEnough = 2;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const std::string kind = HurtCauses::KindOf(foe.actorId);
    std::vector<MonsterActor*> found;
    for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
        if (monster && HurtCauses::KindOf(monster->actorId) == kind) found.push_back(monster.Get());
    // The foe himself is at distance 0 and comes first if he is in the list, so cutting it to two
    // leaves him and his nearest neighbour.
    std::ranges::sort(found, {}, [&](const MonsterActor* other) {
        return SquaredLength(other->transform().position() - foe.transform().position());
    });
    if (!untilTheyFall && found.size() > kEnough) found.resize(kEnough);
    for (MonsterActor* monster : found) {
        const Ref<SceneObject> mark =
            battle.GetCachedObject(untilTheyFall ? soughtMark : foeMark, monster->transform().position(), kNoRotation);
        if (!mark) return;
        FollowTransform::Follow(*mark, monster->object(), Vec3(0), true);
        EndsWithOwner::Watch(*mark, *monster);
        // Only marks that go with the banner are kept for OnDisabled. The others stay when it
        // closes and are left to EndsWithOwner.
        if (!untilTheyFall) _marks.push_back(mark);
    }
}

void BattleToastCanvas::OnDisabled() {
    // The list is emptied before the loop, so a later disabling does not touch marks that the pool
    // may have given out again.
    for (const Ref<SceneObject>& mark : std::exchange(_marks, {}))
        if (mark) mark->SetActive(false);
}

bool BattleToastCanvas::HasJustSpoken() {
    constexpr double kLooksUp = 8;
    if (!Exists()) return false;
    const BattleToastCanvas& self = instance();
    const bool isOfThisFight = self._spokeAt && self._stage == StageManager::instance().playStage;
    // The eight seconds run from the start of the text: one that stood for three leaves five of
    // silence. A banner still in view counts whatever stage it came from.
    return IsShown() || (isOfThisFight && Time::now() - *self._spokeAt < kLooksUp);
}

bool BattleToastCanvas::WasShownLately(const std::string& text) const {
    constexpr double kFight = 30;
    const auto shown = _shown.find(text);
    return shown != _shown.end() && !shown->second.wasCutShort && Time::now() - shown->second.last < kFight;
}

bool BattleToastCanvas::IsNewsAbout(const Actor& foe, const std::string& text, int attackState) const {
    if (BattleInstanceManager::instance().experienceActor) return false;
    const auto shown = _shown.find(text);
    if (shown == _shown.end()) return true;
    const auto& [last, times, wasCutShort] = shown->second;
    if (times > 1) return false;
    // Told once at second 100 with the hero hurt at 110, it is no news at 120, because 30 seconds
    // have not passed, but it is at 131.
    return wasCutShort ||
           (!WasShownLately(text) && HurtCauses::instance().HasHurtSince(last, foe.actorId, attackState));
}

void BattleToastCanvas::OnUpdate() {
    if (_foe && (_foe->actorStatus->IsDie() || !IsHeroStanding())) {
        constexpr double kRead = 1.5;
        const auto shown = _shown.find(messageText->text);
        if (shown != _shown.end() && Time::now() - shown->second.last < kRead) {
            shown->second.wasCutShort = true;  // the next one tells
            // Without this HasJustSpoken would hold back the next foe's telling for the rest of
            // the eight seconds.
            _spokeAt.reset();
        }
        return object().SetActive(false);
    }
    const bool isBossNamed = BossMonsterGaugeCanvas::IsArriving();
    if (isBossNamed && _comesWithBoss) return StandBelowName();
    constexpr double kRead = 1.7;  // the name comes first
    // Judged once, in the first frame after the arrival. After the full 2.6 seconds of a boss's
    // trick the text goes with the name; if the card left after one second, it stays on as an
    // ordinary banner.
    if (std::exchange(_comesWithBoss, false) && Time::now() - _shown[messageText->text].last > kRead)
        return object().SetActive(false);
    if (isBossNamed || LevelUpIndicatorCanvas::IsShow()) {
        if (isBossNamed && _stage != StageManager::instance().playStage) return object().SetActive(false);
        // The base update is skipped here, so the banner is held back instead of running on
        // unseen.
        canvasGroup->alpha = 0;
        _waits = true;
        return;
    }
    if (std::exchange(_waits, false)) TakePlace();
    NoticeCanvas::OnUpdate();
}

/// Together with his name, and where it stays: nobody reads what moves about.
void BattleToastCanvas::StandBelowName() {
    NoticeCanvas::OnUpdate();
    const CanvasGroup& name = *BossMonsterGaugeCanvas::instance().namePlate;
    // Set after the base update so that the name's fading has the last word. Plate and parent
    // multiply: 0.5 and 0.5 give 0.25.
    canvasGroup->alpha = name.alpha * name.object().parent()->Need<CanvasGroup>().alpha;
    // Moved only while invisible; from the first visible frame on it keeps its place.
    if (canvasGroup->alpha == 0) TakePlace();
}

void BattleToastCanvas::TakePlace() {
    constexpr float kUsual = 96, kAboveWords = 14;  // units: its height in the template; of its plate
    Rect& plate = *Rect::Around(*messageText->object().parent());
    // Words 40.2 units high give a plate of 41 + 14 = 55, which is then raised by (96 - 55) / 2 =
    // 20.5. With its pivot in the middle its upper edge stays where that of a plate of 96 would
    // be.
    const float height = std::ceil(messageText->Measure(messageText->Need<FitText>().most).y) + kAboveWords;
    for (Rect* part : {&plate, &messageText->Need<Rect>()}) part->SetHeight(height);
    Transform& place = plate.transform();
    // Remembered once, because each shift starts from the template's place; otherwise the shifts
    // would add up from text to text.
    if (!_usualPlace) _usualPlace = place.localPosition();
    place.SetLocalPosition(*_usualPlace + kUp * ((kUsual - height) / 2));
}
