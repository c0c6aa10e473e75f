/*
 * Remembers whom a hit object has struck and when each one who stays in it was last let through.
 * The two lists are independent, and Clear empties both.
 */
#include "game/battle/hitobject/hit_gates.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/hitobject/hit_parameter.h"
#include "game/battle/hitobject/me_hit_object.h"

void HitGates::Clear() {
    _struck.clear();
    _times.clear();
}

bool HitGates::IsStruck(const AffectorProcessor& processor) const {
    return std::find(_struck.begin(), _struck.end(), &processor) != _struck.end();
}

void HitGates::Remember(AffectorProcessor& processor) {
    _struck.emplace_back(processor);
}

bool HitGates::CheckHitStayInterval(AffectorProcessor& processor, const MeHitObject& meHit,
                                    const StatusStructForHitObject& attacker) {
    // More bites shorten the wait: 0.6 seconds with 3 bites make 0.2.
    const float interval = meHit.hitStayInterval / float(attacker.bites);
    // Here the processor itself keeps the time under an id, so hit objects with the same id can
    // share one interval.
    if (meHit.hitStayIgnoreDuplicate)
        return processor.CheckHitStayInterval(meHit.hitStayIdForIgnoreDuplicate, interval, attacker.actorInstanceId);
    for (auto& [known, time] : _times)
        if (known == &processor) return IsDue(time, interval);
    _times.emplace_back(processor, Time::now());
    return true;
}

bool HitGates::IsDue(double& lastTime, float interval) {
    const double late = Time::now() - lastTime - interval;
    if (late <= 0) return false;
    // A small delay is credited to the next turn: due at 0.10 but seen at 0.12, it notes 0.10.
    // After a delay of a frame or more it counts from now, so missed turns are not made up in a
    // burst.
    lastTime = Time::now() - (late < Time::delta() ? late : 0);
    return true;
}
