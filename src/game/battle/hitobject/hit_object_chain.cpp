/*
 * Draws a chain from a hit object back to the hand of the actor that threw it. The links are
 * created once; each late update looks for the hand if it is still unknown, hides the thrown part
 * and lays the links along a sagging, writhing curve.
 */
#include "game/battle/hitobject/hit_object_chain.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/hit_object.h"

void HitObjectChain::Describe(Fields& fields) {
    fields.Add<&HitObjectChain::link, &HitObjectChain::count, &HitObjectChain::pitch, &HitObjectChain::ring,
               &HitObjectChain::hand, &HitObjectChain::thrown>();
}

void HitObjectChain::OnCreated() {
    for (int i = 0; i < count; ++i) _links.push_back(Instantiate(link, &object())->Get<Renderer>());
}

void HitObjectChain::FindHand() {
    const int thrower = Need<HitObject>().statusStructForHitObject().actorInstanceId;
    const Actor* actor = BattleInstanceManager::instance().FindActorByInstanceId(thrower);
    if (!actor) return;
    DummyFinder& parts = actor->actionController->dummyFinder();
    _hand = parts.FindTransform(hand).object();
    _thrown = parts.FindTransform(thrown).object().Get<Renderer>();
    // Must be read before ShowInHand first hides the part, or the chain would always count as
    // torn.
    _reachesHand = _thrown && _thrown->visible;
}

void HitObjectChain::ShowInHand(bool shown) {
    if (_thrown) _thrown->visible = shown;
}

void HitObjectChain::OnLateUpdate() {
    constexpr int kTorn = 4;
    if (!_hand) FindHand();
    ShowInHand(false);
    const float scale = _links.front()->transform().localScale().x;  // as large as the shot is drawn
    const Vec3 from = transform().TransformPoint(ring * scale);
    const Vec3 way = (_hand ? _hand->transform.position() : from) - from;
    // Links spread when the way is long: 10 links of pitch 0.2 over 3 m stand 0.3 apart.
    const float distance = Length(way), step = _reachesHand ? std::max(pitch, distance / float(count)) : pitch * scale;
    const float sag = 0.12f * std::min(distance, 3.f);
    // It writhes until it is taut.
    const Vec3 aside = Normalize(Vec3(way.z, 0, -way.x));
    // The remainder is taken in double, so the angle stays precise as time grows.
    const float turn = float(std::fmod(22 * Time::now(), 2 * double(kPi)));
    // With 10 links of pitch 0.2 the writhing ends at 1.6 m.
    const float slack = 0.2f * std::max(1 - distance / (0.8f * pitch * float(count)), 0.f);
    for (int i = 0; i < count; ++i) {
        // Dividing by at least one step avoids a zero distance; then only the first link shows, at
        // 0.5.
        const float share = (float(i) + 0.5f) * step / std::max(distance, step);
        Renderer& shown = *_links[std::size_t(i)];
        shown.visible = share < 1 && (_reachesHand || i < kTorn);
        if (!shown.visible) continue;
        const float phase = 9 * share + turn, width = slack * std::sin(kPi * share);
        // The slope of the curve below, neglecting the change in width, so links point along it.
        const Vec3 along = way - kUp * (4 * sag * (1 - 2 * share)) + aside * (9 * width * std::cos(phase));
        shown.transform().SetPose(
            from + way * share - kUp * (4 * sag * share * (1 - share)) + aside * (width * std::sin(phase)),
            LookRotation(along) * AngleAxis(i % 2 ? 90.f : 0.f, kForward));
    }
}
