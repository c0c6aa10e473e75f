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

const std::vector<std::pair<std::string_view, eEmitFrom>>& NamesOf(eEmitFrom) {
    static const std::vector<std::pair<std::string_view, eEmitFrom>> s_names{
        {"Point", eEmitFrom::Point},   {"Sphere", eEmitFrom::Sphere}, {"Cone", eEmitFrom::Cone},
        {"Circle", eEmitFrom::Circle}, {"Box", eEmitFrom::Box},       {"Mesh", eEmitFrom::Mesh}};
    return s_names;
}

void ParticleBurst::Describe(Fields& fields) {
    fields("time", &ParticleBurst::time);
    fields("count", &ParticleBurst::count);
}

void ParticleSettings::Describe(Fields& fields) {
    using Settings = ParticleSettings;
    fields("from", &Settings::from);
    fields("radius", &Settings::radius);
    fields("angle", &Settings::angle);
    fields("box", &Settings::box);
    fields("lifetime", &Settings::lifetime);
    fields("speed", &Settings::speed);
    fields("size", &Settings::size);
    fields("turn", &Settings::turn);
    fields("spin", &Settings::spin);
    fields("gravity", &Settings::gravity);
    fields("drag", &Settings::drag);
    fields("wind", &Settings::wind);
    fields("colors", &Settings::colors);
    fields("sizeOverLife", &Settings::sizeOverLife);
    fields("look", &Settings::look);
    fields("brightness", &Settings::brightness);
    fields("cover", &Settings::cover);
    fields("stretch", &Settings::stretch);
    fields("flat", &Settings::flat);
}
