/*
 * Ends objects after a delay: DisableObject counts game time down itself, while DestroyObject
 * hands its delay to DestroyLater once.
 */
#include "game/basics/widgets/timed_object.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"

void DisableObject::Describe(Fields& fields) {
    fields.Add<&DisableObject::delayTime>();
}

void DisableObject::OnUpdate() {
    // OnEnabled refills _remainTime, so each new activation gets the full delay.
    _remainTime -= Time::delta();
    if (_remainTime <= 0) object().SetActive(false);
}

void DestroyObject::Describe(Fields& fields) {
    fields.Add<&DestroyObject::delayTime>();
}

void DestroyObject::OnStart() {
    DestroyLater(object(), delayTime);
}
