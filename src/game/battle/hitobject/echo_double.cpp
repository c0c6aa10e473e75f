#include "game/battle/hitobject/echo_double.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "engine/ui/draw/sprite.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/targeting_processor.h"

void EchoDouble::Describe(Fields& fields) {
    fields.Add<&EchoDouble::thread, &EchoDouble::brightness, &EchoDouble::flare, &EchoDouble::color>();
    fields.AddOptional<&EchoDouble::figure>();
}

void EchoDouble::StayFor(Actor& owner) {
    _owner = owner;
    _flare = 1;
    if (figure && std::exchange(_lookedLike, owner.actorId) != owner.actorId) LookLike(owner.actorId);
}

/// The figure that sits for the portrait, as if it were of light.
void EchoDouble::LookLike(const std::string& actorId) {
    for (SceneObject* child : figure->children()) Destroy(child);
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    const Asset<Sprite> portrait = row ? LoadNow<Sprite>(row->portraitAddress) : nullptr;
    if (!portrait || !portrait->model) return;
    const Ref<SceneObject> copy = Instantiate(portrait->model, figure.Get());
    const MaterialRef light = Material::Make("Shield");
    light->SetColor(ShaderPropertyId("_TintColor"), color);
    light->SetFloat(ShaderPropertyId("_Cover"), 0.9f);
    std::vector<Renderer*> renderers;
    copy->GetAllInChildren(renderers);
    for (Renderer* renderer : renderers) {
        auto* mesh = dynamic_cast<MeshRenderer*>(renderer);
        renderer->visible = mesh != nullptr;
        if (!mesh) continue;
        mesh->outline = mesh->castShadow = false;
        mesh->SetSharedMaterials({light});
    }
}

void EchoDouble::KeepWithin(float metres) {
    const Vec3 way = Flat(_owner->transform().position() - transform().position());
    if (Length(way) > metres) transform().SetPosition(transform().position() + way * (1 - metres / Length(way)));
}

void EchoDouble::Strike() {
    const Ref<Animator> figures = object().GetInChildren<Animator>();
    if (!figures) return;
    Animator& animator = *figures;
    animator.speed = _owner->actionController->attackAniSpeedRatio;
    animator.CrossFade(Animator::Hash("Attack"), 0.02f, 0);
}

void EchoDouble::OnUpdate() {
    if (!_owner || !_owner->object().activeInHierarchy()) return object().SetActive(false);
    _flare = std::max(_flare - Time::delta() * 2.5f, 0.f);
    const Transform* target = _owner->targetingProcessor->GetTargetTransform();
    const Vec3 way = target ? Flat(target->position() - transform().position()) : Vec3(0);
    if (Length(way) > 0.1f) transform().SetRotation(LookRotation(way));
}

void EchoDouble::OnLateUpdate() {
    if (!_owner) return;
    constexpr float kAboveGround = 0.07f;
    thread->brightness = brightness * (1 + flare * _flare);
    thread->SetPoint(0, Flat(transform().position()) + kUp * kAboveGround);
    thread->SetPoint(1, Flat(_owner->transform().position()) + kUp * kAboveGround);
}
