#include "game/battle/affector/impact.h"

#include <algorithm>
#include <array>

#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/die_dissolve.h"
#include "game/battle/monster_actor.h"
#include "game/battle/new_strength.h"
#include "game/battle/team.h"
#include "game/battle/thrown_back.h"
#include "game/looks/hit_blink.h"

namespace {

constexpr float kShareOfBoss = 10;  // what takes a hundredth from him is no small blow
constexpr float kMostShare = 1.5f;
constexpr float kHail = 0.06f;  // the small blows of one are less than that

/// The light of the last blows. Shots that strike somebody together share one: beside each other they would hide him.
struct Light {
    Ref<Actor> struck;
    Ref<SceneObject> blow;
    double since = 0;
};

Light& LightOn(Actor& struck) {
    static std::array<Light, 8> s_lights;
    const auto same = std::ranges::find_if(s_lights, [&](const Light& light) { return light.struck == &struck; });
    if (same != s_lights.end()) return *same;
    Light& oldest = *std::ranges::min_element(s_lights, {}, &Light::since);
    oldest = {&struck, {}, 0};
    return oldest;
}

}  // namespace

Impact::Impact(Actor& struck, const HitParameter& hit, float damage, float left, bool critical)
    : _struck(struck),
      _hit(hit),
      _critical(critical),
      _isBoss(struck.IsMonsterActor() && static_cast<MonsterActor&>(struck).bossMonster) {
    const float whole = std::max(struck.actorStatus->GetValue(eActorStatus::MaxHp), 1.f);
    _share = std::min(damage / whole * (_isBoss ? kShareOfBoss : 1), kMostShare);
    _surplus = (damage - left) / whole;
}

void Impact::Show() const {
    ShowBlink(_struck.object(), _hit, 0.8f + 0.5f * _share);
    if (Figure* figure = _struck.object().GetInChildren<Figure>())
        figure->Flinch(-Flat(_hit.contactNormal), std::min(0.9f + 4 * _share, 4.5f));
    if (_struck.IsMonsterActor() && !_hit.statusStructForHitObject.monsterActor) {
        ShowBlow();
        ThrowBack();
    }
    StopStriker();
}

/// Not by a hail, nor by what stays in him: it would carry him along.
void Impact::ThrowBack() const {
    if (_share < kHail) return;
    const Actor* striker =
        BattleInstanceManager::instance().FindActorByInstanceId(_hit.statusStructForHitObject.actorInstanceId);
    if (striker && striker->IsPlayerActor())
        ThrownBack::instance().Throw(static_cast<MonsterActor&>(_struck), *striker, _share);
}

/// Where it landed. None for the small ones of a hail: it would hide whom they strike. Of an ultimate that strikes all
/// at once each shows little, or together they would blind.
void Impact::ShowBlow() const {
    constexpr float kHard = 0.5f;
    constexpr double kTogether = 0.1;
    constexpr float kOverHero = 0.4f;  // who strikes at close range stands before it
    if (!BattleManager::Exists() || (_share < kHail && !_critical)) return;
    const BattleManager& battle = BattleManager::instance();
    const StatusStructForHitObject& hit = _hit.statusStructForHitObject;
    const bool strikesAll = !hit.normalAttack && hit.targetDetectType == eTargetDetectType::Area;
    const bool hard = !strikesAll && (_critical || _share >= kHard);
    const Ref<SceneObject>& prefab = hard ? battle.hardBlowPrefab : battle.blowPrefab;
    const float size = strikesAll ? 0.6f : 0.7f + 0.5f * _share;
    Light& light = LightOn(_struck);
    const double since = Time::now() - light.since;
    if (light.blow && light.blow->activeSelf() && since >= 0 && since < kTogether) {
        light.blow->transform.SetLocalScale(Vec3(std::max(size, light.blow->transform.localScale().x)));
        return;
    }
    const Quat away = LookRotation(-Flat(_hit.contactNormal));
    const Vec3 place = _hit.contactPoint + kUp * kOverHero;
    light.blow = BattleInstanceManager::instance().GetCachedObject(prefab, place, away);
    Team::SetOwner(*light.blow, hit.teamId);
    light.blow->transform.SetLocalScale(Vec3(size));
    light.since = Time::now();
}

/// Who strikes with what he holds in his hand feels it too.
void Impact::StopStriker() const {
    constexpr float kArm = 3;
    const StatusStructForHitObject& hit = _hit.statusStructForHitObject;
    const Actor* striker = BattleInstanceManager::instance().FindActorByInstanceId(hit.actorInstanceId);
    if (!striker || hit.targetDetectType != eTargetDetectType::Area ||
        Length(striker->transform().position() - _struck.transform().position()) > kArm)
        return;
    if (Figure* figure = striker->object().GetInChildren<Figure>()) figure->HitStop();
}

void Impact::ThrowOff() const {
    constexpr float kBreaks = 0.35f;
    if (!_struck.IsMonsterActor() || _isBoss) return;
    if (BattleManager::Exists()) {
        const BattleManager& battle = BattleManager::instance();
        const bool isByNewStrength = NewStrength::instance().Fells(_surplus);
        if (_surplus > kBreaks || isByNewStrength)
            DieAshParticle::ShowPieces(_struck.object(),
                                       isByNewStrength ? battle.breakInGoldPrefab : battle.breakPrefab);
    }
    Figure* figure = _struck.object().GetInChildren<Figure>();
    const Vec3 away = Flat(-_hit.contactNormal);
    if (!figure || away == Vec3(0)) return;
    figure->Fling(Normalize(away) * (3 + 13 * _share) + kUp * (4 + 5 * _share));
}

void Impact::ShowBlink(SceneObject& struck, const HitParameter& hit, float power) {
    if (hit.statusStructForHitObject.showHitBlink) HitBlink::ShowHitBlink(struck, power);
    if (hit.statusStructForHitObject.showHitRimBlink) HitRimBlink::ShowHitRimBlink(struck, hit.contactNormal);
}
