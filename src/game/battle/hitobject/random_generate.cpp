#include "game/battle/hitobject/random_generate.h"

#include "engine/core/random.h"
#include "engine/core/scene.h"

void RandomGenerate::Describe(Fields& fields) {
    fields.Add<&RandomGenerate::objects, &RandomGenerate::appearance, &RandomGenerate::area,
               &RandomGenerate::randamRotation>();
}

void RandomGenerate::OnStart() {
    Random& dice = Random::global();
    for (int i = 0; i < appearance; ++i) {
        const Quat rotation = AngleAxis(randamRotation ? float(dice.Below(0, 180)) : 0, kUp);
        for (const Ref<SceneObject>& object : objects)
            Instantiate(object, Vec3(dice.Range(-area.x, area.x), dice.Range(0, area.y), dice.Range(0, area.z)),
                        rotation);
    }
}
