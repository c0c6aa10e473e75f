/*
 * Works out a hero's outline in each update from the map's line colour, the lamps, his level
 * packs, his rank and the crowd ring, then writes colour and width into his own materials. The
 * inputs of the last write are kept, so the materials are touched only when one of them changes.
 */
#include "game/battle/hero_line.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/shader_property.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/honour.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/looks/material_copies.h"

void HeroLine::OnUpdate() {
    static const int s_color = ShaderPropertyId("_OutlineColor"), s_width = ShaderPropertyId("_OutlineWidth");
    constexpr float kBrightest = 20;
    constexpr float kWidth = 1.35f, kWider = 0.055f, kInCrowd = 0.5f, kGlare = 1.5f;
    const Color kShine{6, 3.7f, 1, 1}, kPale = Color::Hex(0xFFF0D8);
    const SkillProcessor* skills = Get<SkillProcessor>();
    const int knacks = skills ? std::min(skills->CountLevelPacks(), kMostKnacks) : 0;
    const PlayerActor* hero = Get<PlayerActor>();
    const float rank = hero ? Honour::RankOf(hero->actorId) : 0;
    if (!_ring) _ring = object().GetInChildren<CrowdRing>();
    const float crowd = _ring ? _ring->lost() : 0;
    const Color& line = EnvironmentSetting::s_heroLine;
    const Color& now = line.a > 0 && Environment::lamps < 0.5f ? kPale : line;  // also a pale map gets dark
    // All four start at zero, so a hero without line, packs, rank or crowd leaves here before
    // OwnMaterialsWith is ever called.
    if (_color == now && _knacks == knacks && _rank == rank && _crowd == crowd) return;
    _color = now;
    _knacks = knacks;
    _rank = rank;
    _crowd = crowd;
    if (_materials.empty()) _materials = OwnMaterialsWith(object(), s_color);
    const bool isPale = _color.g > 0.5f;  // a dark line that shone would be lost on snow
    // Knacks and rank share one scale of 20: 6 knacks and rank 4 give 0.5, half way to the shine,
    // and a sum above 20 adds nothing.
    Color color = isPale ? Lerp(_color, kShine, Clamp01((float(knacks) + rank) / kBrightest)) : _color;
    if (isPale) color = Lerp(color, {color.r * kGlare, color.g * kGlare, color.b * kGlare, color.a}, crowd);
    for (const MaterialRef& material : _materials) {
        material->SetColor(s_color, color);
        // 14 knacks without a crowd give 1.35 + 0.77 = 2.12. Without a line (alpha 0) the width is
        // 1.
        material->SetFloat(s_width, _color.a > 0 ? kWidth + kWider * float(knacks) + kInCrowd * crowd : 1);
    }
}
