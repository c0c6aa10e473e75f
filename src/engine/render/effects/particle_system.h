#pragma once
#include "engine/render/effects/particle_settings.h"
#include "engine/render/scene/renderer.h"

class MeshRenderer;

/// Many small lights, flakes or puffs. The simulation runs without a window as well, since the game waits for effects
/// to end.
class ParticleSystem final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    ParticleSettings particles;
    /// Seconds of emission; a looping system begins again.
    float duration = 1;
    bool looping = true;
    float startDelay = 0;
    /// New particles a second.
    float rate = 10;
    float rateMultiplier = 1;
    std::vector<ParticleBurst> bursts;
    int mostParticles = 200;
    /// Born particles stay where they are while the object moves on.
    bool worldSpace = true;
    bool playOnEnable = true;
    /// Goes on in real time while the game is slowed down or paused.
    bool unscaledTime = false;
    /// Switches its object off when everything below it has ended, which gives it back to its pool.
    bool endsObject = false;
    /// Multiplies the colours of new particles.
    Color startColor;

    /// Also what lies below in the tree, unless told otherwise. Starts from the beginning.
    void Play(bool withChildren = true);
    /// No new particles; those that fly end by themselves.
    void Stop(bool withChildren = true);
    void Clear();
    bool isPlaying() const { return _playing; }

    /// The tap alone: the time of the system runs on.
    bool emission() const { return _emission; }
    void SetEmission(bool on) { _emission = on; }
    int particleCount() const { return int(_live.size()); }

    /// Particles are born on the surface of what that one draws.
    void EmitFrom(const Ref<MeshRenderer>& source);
    void Emit(int count);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    void Draw(DrawList& list, const CameraView& view) override;

private:
    struct Particle {
        Vec3 position;
        Vec3 velocity;
        float age;
        float lifetime;
        float size;
        float turn;
        float spin;
        Color color;
    };

    void ForOthersBelow(void (ParticleSystem::*call)(bool));
    bool HasEnded() const { return !_playing && _live.empty(); }
    void EndObject();
    void Advance(float seconds);
    void Move(float seconds);
    void EmitOverTime(float from, float to);
    void Place(Particle& particle, Vec3& direction) const;

    std::vector<Particle> _live;
    std::vector<Ref<ParticleSystem>> _below;  // only when they decide about the end
    Ref<MeshRenderer> _source;
    bool _emission = true;
    bool _playing = false;
    float _time = 0;
    float _owed = 0;  // parts of a particle that the next step adds up
};
