/*
 * Simulates particles on the CPU and hands them to the draw list as quads. Each late update first
 * moves the living ones, then gives birth to those that are due from bursts and rate, and at last
 * checks whether the object may be switched off. Particles live in world space or in that of the
 * object; the choice is applied once at birth and again when drawing, and both must agree.
 * Playing, emission and living particles are separate states: a stopped system still moves and
 * draws what is left.
 */
#include "engine/render/effects/particle_system.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/mesh_renderer.h"

namespace {

constexpr int kMostParticles = 2000;  // of one effect

// Spreads the colours evenly over a life from 0 to 1. With three colours, a life of 0.75 gives
// place 1.5: halfway between the second and the third. Both indices are held at the last colour,
// so a life of 1 stays inside the list.
Color OverLife(const std::vector<Color>& colors, float life) {
    if (colors.empty()) return {};
    const float place = life * float(colors.size() - 1);
    const auto from = std::min(std::size_t(place), colors.size() - 1);
    return Lerp(colors[from], colors[std::min(from + 1, colors.size() - 1)], place - float(from));
}

Vec3 InCone(float degrees) {
    // The root spreads directions evenly over the opening instead of crowding them around the
    // axis. With 15 degrees, a draw of 0.25 gives 7.5 degrees, so a quarter of the particles fly
    // within the inner half of the angle.
    const float angle = degrees * kDegrees * std::sqrt(Random::looks().Value());
    const Vec2 aside = Random::looks().OnCircle() * std::sin(angle);
    return {aside.x, aside.y, std::cos(angle)};
}

}  // namespace

void ParticleSystem::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&ParticleSystem::particles, &ParticleSystem::duration, &ParticleSystem::looping,
               &ParticleSystem::startDelay, &ParticleSystem::rate, &ParticleSystem::rateMultiplier,
               &ParticleSystem::bursts, &ParticleSystem::mostParticles, &ParticleSystem::worldSpace,
               &ParticleSystem::playOnEnable, &ParticleSystem::unscaledTime, &ParticleSystem::endsObject,
               &ParticleSystem::startColor, &ParticleSystem::_emission>();
    fields.AddOptional<&ParticleSystem::_source>();
    fields.Add<&ParticleSystem::Emit>();
}

void ParticleSystem::OnCreated() {
    EffectRenderer::OnCreated();
    // Has to come before the reserve below, where a negative number would turn into a huge size.
    if (mostParticles < 0 || mostParticles > kMostParticles) {
        Log::Error("{}: mostParticles lies between 0 and {}, not {}", object().name, kMostParticles, mostParticles);
        mostParticles = kMostParticles;
    }
    _live.reserve(std::size_t(mostParticles));
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    // An object from a pool comes back with its old particles still in the list, so each start
    // begins empty.
    Clear();
    _playing = false;
    if (playOnEnable) Play(false);
    if (!endsObject) return;
    // The list is made anew at each start. A system that is hung below later is not waited for
    // until the next one.
    std::vector<ParticleSystem*> below;
    object().GetAllInChildren(below);
    _below.assign(below.begin(), below.end());
}

/// What it hangs on may be switched off as well, and must not bring it back.
void ParticleSystem::OnDisabled() {
    Renderer::OnDisabled();
    if (endsObject) object().SetActive(false);
}

void ParticleSystem::ForOthersBelow(void (ParticleSystem::*call)(bool)) {
    std::vector<ParticleSystem*> all;
    object().GetAllInChildren(all);
    // Each one is called with false, so that it does not walk through its own children again.
    for (ParticleSystem* system : all)
        if (system != this) (system->*call)(false);
}

void ParticleSystem::Play(bool withChildren) {
    _playing = true;
    // The delay is time below 0: with a startDelay of 0.5 the clock starts at -0.5, and Advance
    // emits nothing until it has passed 0. Particles that still fly are kept.
    _time = -startDelay;
    _owed = 0;
    if (withChildren) ForOthersBelow(&ParticleSystem::Play);
}

void ParticleSystem::Stop(bool withChildren) {
    _playing = false;
    if (withChildren) ForOthersBelow(&ParticleSystem::Stop);
}

void ParticleSystem::Clear() {
    _live.clear();
}

void ParticleSystem::EmitFrom(const Ref<MeshRenderer>& source) {
    _source = source;
    particles.from = eEmitFrom::Mesh;
}

void ParticleSystem::OnLateUpdate() {
    Advance(unscaledTime ? Time::unscaledDelta() : Time::delta());
    // Checked after the step, so particles born in this frame keep the object on.
    if (endsObject && HasEnded()) EndObject();
}

void ParticleSystem::EndObject() {
    // Systems that are gone or switched off do not hold up the end. One that loops does, for as
    // long as it plays.
    for (const Ref<ParticleSystem>& system : _below)
        if (system && system->activeAndEnabled() && !system->HasEnded()) return;
    object().SetActive(false);
}

void ParticleSystem::Advance(float seconds) {
    if (seconds <= 0) return;
    // Moving comes before emission, so new particles are first drawn where they were born, with an
    // age of 0. It also comes before the check for playing, so that those in flight finish after a
    // stop.
    Move(seconds);
    if (!_playing) return;
    const float from = _time;
    _time += seconds;
    if (_time <= 0) return;
    EmitOverTime(from, std::min(_time, duration));
    if (_time < duration) return;
    if (!looping) {
        _playing = false;
        return;
    }
    // The rest of the step belongs to the next round. With a duration of 1, a step from 0.95 to
    // 1.05 emits up to 1 here above, and then from the start to 0.05.
    _time = duration > 0 ? std::fmod(_time, duration) : 0;
    EmitOverTime(-1, _time);
}

void ParticleSystem::EmitOverTime(float from, float to) {
    // Nothing is owed while emission is off, so no crowd appears when it is turned on again.
    // Bursts whose time passes meanwhile are left out.
    if (!_emission) return;
    // The start of the span counts and its end does not, so a burst on the border of two steps
    // comes once.
    for (const ParticleBurst& burst : bursts)
        if (burst.time >= from && burst.time < to) Emit(burst.count);
    // Only time after 0 is paid for, not the delay. At a rate of 10, steps of 0.04 seconds add 0.4
    // each: the third reaches 1.2, emits one particle and keeps 0.2.
    _owed += std::max(to - std::max(from, 0.f), 0.f) * rate * rateMultiplier;
    const int whole = int(_owed);
    _owed -= float(whole);
    Emit(whole);
}

void ParticleSystem::Emit(int count) {
    Random& dice = Random::looks();
    // What goes beyond mostParticles is dropped, not made up for later.
    for (int i = 0; i < count && particleCount() < mostParticles; ++i) {
        Particle particle{};
        Vec3 direction(0);
        particle.color = startColor;
        Place(particle, direction);
        particle.velocity = direction * particles.speed.Draw(dice);
        // Draw divides the age by the lifetime, so it must not be 0.
        particle.lifetime = std::max(particles.lifetime.Draw(dice), 1e-3f);
        particle.size = particles.size.Draw(dice);
        particle.turn = particles.turn.Draw(dice);
        particle.spin = particles.spin.Draw(dice);
        _live.push_back(particle);
    }
}

// Finds the place of birth and the direction in local space and turns both into world space at the
// end if worldSpace is set. The particle must come in zeroed, since a point leaves its position
// untouched.
void ParticleSystem::Place(Particle& particle, Vec3& direction) const {
    Random& dice = Random::looks();
    const MeshRenderer* source = _source.Get();
    const Transform* space = &transform();
    switch (particles.from) {
        case eEmitFrom::Point:
            direction = dice.OnSphere();
            break;
        case eEmitFrom::Sphere:
            direction = dice.OnSphere();
            particle.position = direction * particles.radius;
            break;
        case eEmitFrom::Cone:
            direction = InCone(particles.angle);
            particle.position = Vec3(dice.InsideCircle() * particles.radius, 0);
            break;
        case eEmitFrom::Circle: {
            const Vec2 way = dice.OnCircle();
            direction = {way.x, 0, way.y};
            particle.position = direction * particles.radius;
            break;
        }
        case eEmitFrom::Box:
            direction = kForward;
            // The box is given by its full edges around the object: an edge of 2 reaches from -1
            // to 1.
            for (int axis = 0; axis < 3; ++axis)
                particle.position[axis] = dice.Range(-0.5f, 0.5f) * particles.box[axis];
            break;
        case eEmitFrom::Mesh:
            // Without a mesh or vertices the direction stays 0, and the particle starts at the
            // object without speed of its own.
            if (source && source->mesh() && !source->mesh()->data().vertices.empty()) {
                const std::vector<MeshVertex>& vertices = source->mesh()->data().vertices;
                // Picks a vertex, not a spot on a triangle, so finely divided parts of a mesh give
                // more particles.
                const MeshVertex& vertex = vertices[std::size_t(dice.Below(0, int(vertices.size())))];
                particle.position = vertex.position;
                direction = vertex.normal;
                if (particles.paintedByMesh) {
                    particle.color.r *= vertex.color.r;
                    particle.color.g *= vertex.color.g;
                    particle.color.b *= vertex.color.b;
                }
                // The vertex is local to the object that wears the mesh, not to this one.
                space = &source->transform();
            }
            break;
    }
    if (!worldSpace) return;
    particle.position = space->TransformPoint(particle.position);
    direction = space->TransformDirection(direction);
}

void ParticleSystem::Move(float seconds) {
    const Vec3 push = particles.wind - kUp * particles.gravity;
    // A power of the time makes the loss independent of the frame rate. With a drag of 0.5, one
    // step of a second keeps 0.5, and two of half a second keep about 0.71 each, which is 0.5
    // again.
    const float kept = std::pow(1 - Clamp01(particles.drag), seconds);
    std::size_t left = 0;
    for (Particle& particle : _live) {
        particle.age += seconds;
        if (particle.age >= particle.lifetime) continue;
        particle.velocity = particle.velocity * kept + push * seconds;
        particle.position += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
        // Survivors close the gaps in the same pass and keep their order. The place written never
        // runs ahead of the one read.
        _live[left++] = particle;
    }
    _live.resize(left);
}

void ParticleSystem::Draw(DrawList& list, const CameraView& view) {
    if (_live.empty()) return;
    // Standing particles are sorted as one group by the depth of the object, not one by one.
    particles.flat ? list.BeginQuadsOnGround(particles.look, 0) : list.BeginQuads(view.DepthOf(transform().position()));
    const Color tint = Tinted({});
    const Vec3 right = transform().right(), forward = transform().forward();
    // World particles ignore the scale of the object. Local ones take the length of its x axis for
    // all directions.
    const float scale = worldSpace ? 1 : Length(Vec3(transform().matrix()[0]));
    for (const Particle& particle : _live) {
        const float life = particle.age / particle.lifetime;
        const float size =
            particle.size * scale * (particles.sizeOverLife.empty() ? 1 : particles.sizeOverLife.Evaluate(life));
        Vec3 position = particle.position, velocity = particle.velocity;
        if (!worldSpace) {
            position = transform().TransformPoint(position);
            velocity = transform().TransformVector(velocity);
        }
        Vec3 across = view.right, along = view.up;
        if (particles.flat) across = right, along = forward;
        if (particles.stretch > 0) {
            // Along its way, as wide as before.
            const Vec3 side = glm::cross(velocity, view.forward);
            // Flying straight at the viewer leaves no side to stretch along, so the quad keeps its
            // usual axes.
            if (SquaredLength(side) > 1e-8f) {
                across = Normalize(side);
                // The later product with the size leaves size plus speed times stretch. A size of
                // 0.1, a speed of 5 and a stretch of 0.02 give 0.1 + 0.1 = 0.2.
                along = Normalize(velocity) * (1 + Length(velocity) * particles.stretch / std::max(size, 1e-4f));
            }
        } else if (particle.turn != 0) {
            const float angle = particle.turn * kDegrees;
            // The old across is still needed for along in the next line, so the new one waits in a
            // variable.
            const Vec3 turned = across * std::cos(angle) + along * std::sin(angle);
            along = along * std::cos(angle) - across * std::sin(angle);
            across = turned;
        }
        Color color = OverLife(particles.colors, life);
        color = {color.r * particle.color.r * tint.r, color.g * particle.color.g * tint.g,
                 color.b * particle.color.b * tint.b, color.a * particle.color.a * tint.a};
        list.AddQuad({position, across * size, along * size, Pack(color), particles.brightness, float(particles.look),
                      life, particles.cover});
    }
}
