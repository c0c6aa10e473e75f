#include "game/battle/sight_testing.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <vector>

#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"

namespace {

using Which = std::function<bool(const Renderer&)>;

bool IsFigure(const Renderer& renderer) {
    return dynamic_cast<const MeshRenderer*>(&renderer) != nullptr;
}

bool IsOwnSplendour(const Renderer& renderer) {
    const int layer = renderer.object().layer;
    return layer == Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) ||
           (layer == Team::LayerNumber(Team::TEAM0_ACTOR_LAYER) && !IsFigure(renderer));
}

bool IsDanger(const Renderer& renderer) {
    if (IsOwnSplendour(renderer)) return false;
    if (renderer.object().layer == Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER)) return true;
    const auto* shape = dynamic_cast<const SoftShape*>(&renderer);
    return shape && (shape->shape == eEffectShape::Warning || shape->shape == eEffectShape::Lane ||
                     shape->shape == eEffectShape::Cone);
}

/// The ring at his feet is none of him.
bool IsHero(const Renderer& renderer) {
    return IsFigure(renderer) && renderer.object().GetInParents<PlayerActor>() && !renderer.Get<CrowdRing>();
}

bool IsFoe(const Renderer& renderer, bool boss) {
    const MonsterActor* monster = IsFigure(renderer) ? renderer.object().GetInParents<MonsterActor>() : nullptr;
    return monster && monster->bossMonster == boss;
}

/// The present moment without some of what stands there.
Picture Draw(FramePainter& painter, const std::vector<Which>& without) {
    std::vector<Renderer*> hidden;
    for (Renderer* renderer : Renderer::All())
        if (renderer->visible && std::ranges::any_of(without, [&](const Which& which) { return which(*renderer); }))
            hidden.push_back(renderer);
    for (Renderer* renderer : hidden) renderer->visible = false;
    Picture result;
    painter.TakePicture([&](const Picture& picture) { result = picture; });
    painter.Paint();
    for (Renderer* renderer : hidden) renderer->visible = true;
    return result;
}

int Difference(const Picture& a, const Picture& b, std::size_t pixel) {
    int sum = 0;
    for (std::size_t i = 4 * pixel; i < 4 * pixel + 3; ++i) sum += std::abs(int(a.pixels[i]) - int(b.pixels[i]));
    return sum;
}

constexpr int kSeen = 60;       // of 765: less is a shadow or a breath of light
constexpr float kMuch = 0.03f;  // of the picture

/// How much is seen of some of what stands there, against how much would be without those who may hide it: the present
/// moment with and without them is drawn already.
float WhatIsLeft(FramePainter& painter, const Picture& all, const Picture& plain, const Which& which,
                 const Which& hides) {
    const auto isSeen = [&](const Renderer* renderer) { return renderer->visible && which(*renderer); };
    if (std::ranges::none_of(Renderer::All(), isSeen)) return -1;
    const std::size_t pixels = all.pixels.size() / 4;
    const Picture allWithout = Draw(painter, {which}), plainWithout = Draw(painter, {which, hides});
    double whole = 0, seen = 0, count = 0;
    for (std::size_t i = 0; i < pixels; ++i) {
        const int contrast = Difference(plain, plainWithout, i);
        if (contrast < kSeen) continue;
        ++count;
        whole += contrast;
        seen += std::min(contrast, Difference(all, allWithout, i));
    }
    return count * 3000 < double(pixels) ? -1.f : float(seen / whole);
}

bool IsOfFight(const Renderer& renderer) {
    const int layer = renderer.object().layer;
    return !IsFigure(renderer) || renderer.object().GetInParents<MonsterActor>() ||
           layer == Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) ||
           layer == Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER);
}

}  // namespace

Sight MeasureSight(FramePainter& painter) {
    const Picture all = Draw(painter, {}), plain = Draw(painter, {&IsOwnSplendour});
    const std::size_t pixels = all.pixels.size() / 4;
    Sight sight;
    for (std::size_t i = 0; i < pixels; ++i) sight.covered += Difference(all, plain, i) >= kSeen;
    sight.covered /= float(pixels);
    if (sight.covered < kMuch) return sight;
    const auto left = [&](const Which& which) { return WhatIsLeft(painter, all, plain, which, &IsOwnSplendour); };
    sight.hero = left(&IsHero);
    sight.danger = left(&IsDanger);
    sight.boss = left([](const Renderer& renderer) { return IsFoe(renderer, true); });
    sight.foes = left([](const Renderer& renderer) { return IsFoe(renderer, false); });
    return sight;
}

float MeasureHero(FramePainter& painter) {
    return WhatIsLeft(painter, Draw(painter, {}), Draw(painter, {&IsOfFight}), &IsHero, &IsOfFight);
}
