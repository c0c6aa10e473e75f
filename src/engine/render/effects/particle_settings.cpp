#include "engine/render/effects/particle_settings.h"

void FieldType<FloatRange>::Read(FloatRange& field, const Json& value, FieldReader& reader) {
    if (value.IsNumber()) {
        field = value.ToFloat();
        return;
    }
    Vec2 ends(0);
    FieldType<Vec2>::Read(ends, value, reader);
    field = {ends.x, ends.y};
}

void ParticleBurst::Describe(Fields& fields) {
    fields("time", &ParticleBurst::time)("count", &ParticleBurst::count);
}

void ParticleSettings::Describe(Fields& fields) {
    using Settings = ParticleSettings;
    fields("from", &Settings::from)("radius", &Settings::radius)("angle", &Settings::angle)("box", &Settings::box)(
        "lifetime", &Settings::lifetime)("speed", &Settings::speed)("size", &Settings::size)("turn", &Settings::turn)(
        "spin", &Settings::spin)("gravity", &Settings::gravity)("drag", &Settings::drag)("wind", &Settings::wind)(
        "colors", &Settings::colors)("sizeOverLife", &Settings::sizeOverLife)("look", &Settings::look)(
        "brightness", &Settings::brightness)("cover", &Settings::cover)("stretch", &Settings::stretch)("flat",
                                                                                                       &Settings::flat);
}
