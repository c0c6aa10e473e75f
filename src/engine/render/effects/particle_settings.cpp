/*
 * Tells the template reader which fields particles and bursts have, and how a range is read.
 */
#include "engine/render/effects/particle_settings.h"

void FieldType<FloatRange>::Read(FloatRange& field, const Json& value, FieldReader& reader) {
    if (value.IsNumber()) {
        // A single number fills both ends: 0.5 becomes 0.5 to 0.5, and Draw then returns it
        // without using the dice.
        field = value.ToFloat();
        return;
    }
    Vec2 ends(0);
    // The pair is read as a Vec2, x being the lower end and y the upper one.
    FieldType<Vec2>::Read(ends, value, reader);
    field = {ends.x, ends.y};
}

void ParticleBurst::Describe(Fields& fields) {
    fields.Add<&ParticleBurst::time, &ParticleBurst::count>();
}

void ParticleSettings::Describe(Fields& fields) {
    using Settings = ParticleSettings;
    fields.Add<&Settings::from, &Settings::radius, &Settings::angle, &Settings::box, &Settings::lifetime,
               &Settings::speed, &Settings::size, &Settings::turn, &Settings::spin, &Settings::gravity, &Settings::drag,
               &Settings::wind, &Settings::colors, &Settings::paintedByMesh, &Settings::sizeOverLife, &Settings::look,
               &Settings::brightness, &Settings::cover, &Settings::stretch, &Settings::flat>();
}
