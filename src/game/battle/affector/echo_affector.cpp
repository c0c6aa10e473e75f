/*
 * Leaves doubles of the owner where he has struck, which repeat his blows. OnFire notes the place
 * and lets the present doubles fire; Update puts a new one there once he has walked away from it.
 * OnHit tells how much a hit gains when its target is between him and a double. All of them share
 * the list of doubles, which is kept with the oldest first.
 */
#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/echo_double.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"

namespace {

constexpr float kCarried = 3;      // metres: nobody walks so far in a frame
constexpr float kBetween = -0.4f;  // cosine of the angle under which somebody sees both of them

}  // namespace

void EchoAffector::OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit, const HitOrigin& origin) {
    auto* own = affectorProcessor.First<EchoAffector>();
    if (!own) return;
    own->_stand = own->_actor->transform().position();
    own->_hasStruck = true;
    // Without a description of their own the doubles repeat his blow, with its strength times
    // fValue1. Their own description is fired at unchanged strength.
    const bool isLikeHis = own->_row.sValue2.empty();
    const Asset<MeHitObject> blow =
        isLikeHis ? meHit.shared_from_this() : DescriptionOf(own->FindPreloadObject(own->_row.sValue2), *own->_actor);
    HitOrigin weaker = origin;
    if (isLikeHis) weaker.strength *= own->_row.fValue1;
    // A double may have vanished since Update last cleared the list, so the reference is checked
    // here.
    for (const Ref<EchoDouble>& echo : own->_echoes)
        if (echo) own->Fire(blow, *echo, weaker);
}

float EchoAffector::OnHit(AffectorProcessor& affectorProcessor, const AffectorProcessor& struck) {
    auto* own = affectorProcessor.First<EchoAffector>();
    if (!own) return 0;
    const Vec3 place = struck.transform().position(), way = Flat(own->_actor->transform().position() - place);
    float value = 0;
    for (const Ref<EchoDouble>& echo : own->_echoes) {
        if (!echo || !echo->object().activeSelf()) continue;
        const Vec3 other = Flat(echo->transform().position() - place);
        // Compares cosines without dividing by the lengths. At distances of 2 and 3 the product
        // must be -2.4 or less, which is an angle of about 114 degrees or more as seen from the
        // target.
        if (glm::dot(way, other) > kBetween * Length(way) * Length(other)) continue;
        echo->Flare();
        // Set and not added up: two doubles behind the target bring as much as one, but both
        // flare.
        value = own->_row.fValue2;
    }
    return value;
}

void EchoAffector::Fire(const Asset<MeHitObject>& meHit, const EchoDouble& echo, const HitOrigin& origin) const {
    // The blow starts at the double while the owner counts as the attacker. A missing description
    // fires nothing.
    if (meHit) HitObject::InitializeHit(echo.transform(), *meHit, *_actor, echo.transform(), origin);
}

void EchoAffector::Update() {
    // Must come first: the steps below use the doubles without checking them again.
    std::erase_if(_echoes, [](const Ref<EchoDouble>& echo) { return !echo || !echo->object().activeSelf(); });
    if (!IsOwnerAlive() || BattleManager::IsWon()) return Undo();
    const float way = Length(Flat(_actor->transform().position() - _stand));
    // With fValue3 at 2, a double stays once he is more than 2 metres away, but none does at 5 or
    // more, since then he was carried off. Either way the place is used up until he strikes again.
    if (_hasStruck && way > _row.fValue3) {
        _hasStruck = false;
        if (way < _row.fValue3 + kCarried) Stay();
    }
    for (const Ref<EchoDouble>& echo : _echoes) echo->KeepWithin(_row.fValue4);
    FollowBlows();
}

/// One more stays where the owner has struck last, and the oldest makes room.
void EchoAffector::Stay() {
    const Ref<SceneObject> echo = ShowEffect(_row.sValue1, _stand, _actor->transform().rotation());
    if (!echo) return;
    BattleInstanceManager::instance().OnInitializeSummonObject(*echo);
    echo->Get<EchoDouble>()->StayFor(*_actor);
    _echoes.push_back(echo->Get<EchoDouble>());
    // With iValue1 at 2, the third double pushes out the first; with the bonus it is the fourth
    // that does.
    const int most = _row.iValue1 + (DefaultContainerAffector::ContainsValue(*_affectorProcessor, kOneMore) ? 1 : 0);
    if (int(_echoes.size()) <= most) return;
    if (DefaultContainerAffector::ContainsValue(*_affectorProcessor, kBursts))
        Fire(DescriptionOf(FindPreloadObject(_row.sValue3), *_actor), *_echoes.front(), {});
    // Comes after the burst, which needs the place of the double.
    _echoes.front()->object().SetActive(false);
    _echoes.erase(_echoes.begin());
}

void EchoAffector::FollowBlows() {
    const Animator& animator = *_actor->actionController->animator;
    const AnimatorStateInfo next = animator.GetNextStateInfo();
    // During a transition the state that is being entered counts, so a new blow is noticed while
    // it still blends in.
    const AnimatorStateInfo now = next.fullPathHash ? next : animator.GetCurrentStateInfo();
    const float time = now.IsName(Animator::Hash("Attack")) ? now.normalizedTime : kNoBlow;
    // Time grows within a blow, so a smaller value than in the last frame means that another has
    // begun: 0.9 followed by 0.05 makes the doubles strike, 0.05 followed by 0.1 does not.
    if (time < std::exchange(_blowTime, time))
        for (const Ref<EchoDouble>& echo : _echoes) echo->Strike();
}

void EchoAffector::Undo() {
    for (const Ref<EchoDouble>& echo : _echoes)
        if (echo) echo->object().SetActive(false);
    _echoes.clear();
    // Otherwise the last strike could still leave a double after all were put away.
    _hasStruck = false;
}
