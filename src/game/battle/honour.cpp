#include "game/battle/honour.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "data/equip_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/effects/trail_renderer.h"
#include "engine/render/shader_property.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/looks/material_copies.h"

namespace {

constexpr float kBehindLeaders = 1 / 3.f;  // of what leading shots show

std::string IdOfLook(int level) {
    return "HeroUI_Look_" + std::to_string(level);
}

/// On shots and hits: who fights.
Ref<PlayerActor> HeroOf(const Component& honour) {
    const Ref<PlayerActor> wearer = honour.object().GetInParents<PlayerActor>();
    return wearer ? wearer : BattleInstanceManager::instance().playerActor;
}

/// The colours begin with that of who has no tool.
Color ColorOfBestTool(const std::vector<Color>& colors) {
    std::size_t best = 0;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(slot))
            best = std::max(best, std::size_t(tool->cachedEquipTableData()->grade) + 1);
    return colors[best];
}

/// Damage that he gains on the way shows as well, and at once.
float RankOfWalk(const PlayerActor& hero) {
    constexpr float kMost = 8;
    const float gained =
        std::max(ChangeActorStatusAffector::GetValue(*hero.affectorProcessor, eActorStatus::AttackAddRate), 0.f);
    return kMost * gained / (1 + gained);
}

}  // namespace

void OwnColor::Describe(Fields& fields) {
    fields.Add<&OwnColor::color>();
}

void Honour::Describe(Fields& fields) {
    fields.Add<&Honour::level, &Honour::mastery, &Honour::knack, &Honour::bone>();
}

float Honour::RankOf(const std::string& actorId) {
    constexpr float kMost = 9, kLevelsToHalf = 16;
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (!character) return 0;
    const float levels = float(character->powerLevel - 1);
    return kMost * levels / (levels + kLevelsToHalf) + float(character->transcendLevel);
}

int Honour::FindLook(int before, int level) {
    while (level > before && !UIString::instance().HasString(IdOfLook(level))) --level;
    return level > before ? level : 0;
}

std::string Honour::NameOfLook(int level) {
    return GetString(IdOfLook(level));
}

void Honour::OnEnabled() {
    _wearer = object().GetInParents<PlayerActor>();
    if (!_ownColor && !bone.empty()) _ownColor = object().GetInParents<OwnColor>();
    Show(HeroOf(*this).Get());
}

void Honour::OnStart() {
    if (!bone.empty() && _wearer) object().SetParent(_wearer->object().FindInTree(bone), false);
}

void Honour::Dye(const Color& color) {
    static const int s_color = ShaderPropertyId("_Color");
    for (const MaterialRef& material : OwnMaterialsWith(object(), s_color)) material->SetColor(s_color, color);
    std::vector<TrailRenderer*> trails;
    object().GetAllInChildren(trails);
    for (TrailRenderer* trail : trails) trail->startColor = color.WithAlpha(trail->startColor.a);
}

void Honour::OnUpdate() {
    if (_wearer) Show(_wearer.Get());
}

void Honour::Show(const PlayerActor* hero) {
    const CharacterDataPtr character = hero ? PlayerData::instance().GetCharacterData(hero->actorId) : nullptr;
    const bool earned = character && character->powerLevel >= level && character->transcendLevel >= mastery &&
                        (knack.empty() || hero->skillProcessor->GetLevelPackStackCount(knack) > 0);
    for (SceneObject* child : object().children()) {
        if (child->activeSelf() == earned) continue;
        child->SetActive(earned);
        if (_ownColor && earned) Dye(_ownColor->color);
    }
}

void HonourTrail::Describe(Fields& fields) {
    fields.Add<&HonourTrail::secondsForEach, &HonourTrail::widthForEach, &HonourTrail::sizeForEach,
               &HonourTrail::gradeColors, &HonourTrail::great>();
}

void HonourTrail::OnEnabled() {
    const Ref<PlayerActor> hero = HeroOf(*this);
    constexpr float kMost = 6;
    const float rank = hero ? std::min(Honour::RankOf(hero->actorId) + RankOfWalk(*hero), kMost) : 0;
    const bool leads = Lead(), isWhole = leads || great;
    for (SceneObject* part : object().children()) part->SetActive(leads);
    auto& trail = Need<TrailRenderer>();
    std::vector<TrailRenderer*> trails;
    object().parent()->GetAllInChildren(trails);
    for (TrailRenderer* other : trails) other->visible = isWhole || other == &trail;
    const float shown = leads ? 1 : kBehindLeaders;
    trail.seconds = secondsForEach * rank * shown;
    trail.startWidth = widthForEach * rank * shown;
    trail.startColor = ColorOfBestTool(gradeColors);
    _size = isWhole ? 1 + sizeForEach * rank : SizeBehindLeaders();
    _unfolded = 0;
    OnLateUpdate();
}

/// Of those that set out at once only such as fly side by side, or one wing of a fan would be larger than the other.
bool HonourTrail::Lead() {
    constexpr float kSameWay = 0.95f, kAtOnce = 0.07f;  // seconds
    static std::array<Ref<HonourTrail>, 2> s_leaders;
    _start = Time::now();
    _way = transform().forward();
    Ref<HonourTrail>* place = nullptr;
    for (Ref<HonourTrail>& other : s_leaders) {
        if (!other || other == this || !other->object().activeInHierarchy())
            place = &other;
        else if (_start - other->_start < kAtOnce && glm::dot(other->_way, _way) < kSameWay)
            return false;
    }
    if (place) *place = this;
    return place;
}

/// The larger it is, the more it shrinks: a rivet is still found, and five anchors are no heap.
float HonourTrail::SizeBehindLeaders() const {
    constexpr float kSmall = 0.15f, kMost = 0.6f;
    const auto* body = object().parent()->Get<SphereCollider>();
    return body ? std::clamp(kSmall / body->radius(), kBehindLeaders, kMost) : kMost;
}

/// What is large already looks less and less larger than it was: somebody has to see past it.
float HonourTrail::SeenSize() const {
    constexpr float kLarge = 1.6f;
    const float shot = object().parent()->transform.scale().x, size = shot * _size;
    return size > kLarge ? std::sqrt(size * kLarge) / shot : _size;
}

void HonourTrail::OnLateUpdate() {
    constexpr float kSeconds = 0.08f, kFolded = 0.1f;
    const float size = SeenSize();
    if (std::exchange(_seenSize, size) == size && _unfolded == 1) return;
    _unfolded = std::min(_unfolded + Time::delta() / kSeconds, 1.f);
    for (SceneObject* part : object().parent()->children())  // not the shot itself: it strikes as ever
        part->transform.SetLocalScale(Vec3(size));
    transform().SetLocalScale(Vec3(size * std::lerp(kFolded, 1.f, _unfolded)));
}
