/*
 * Shows a tool large before the camera, then lets it shrink into its owner. Show loads the model,
 * removes the moment shown before, builds a new one around the pixel and starts FlyTo. That
 * routine waits, flies, destroys the object and then reports the arrival; its waits and its tween
 * run on real time, so a halted game doesn't hold them up.
 */
#include "game/drops/tool_moment.h"

#include <cmath>

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/camera.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/grade_colors.h"

void ToolMoment::Describe(Fields& fields) {
    fields.Add<&ToolMoment::turningObject, &ToolMoment::light, &ToolMoment::height>();
}

void ToolMoment::Show(const EquipTableData& row, const Vec2& pixel, const Ref<SceneObject>& owner, Action arrived) {
    constexpr float kFromCamera = 6;  // nobody stands that near
    // The callback keeps row by reference, so the row has to outlive the loading.
    AddressableAssetLoadManager::GetAddressableGameObject(row.prefabAddress, [=, &row](const Ref<SceneObject>& prefab) {
        const Ref<Camera>& camera = Camera::main();
        // Either may have gone while the model was loading; then nothing is shown.
        if (!camera || !owner) return;
        Destroy(s_shown);  // the last one is what he looks at
        s_shown = Instantiate(LoadNow("ToolMoment"));
        ToolMoment& moment = s_shown->Need<ToolMoment>();
        const Ray ray = camera->ScreenPointToRay(pixel);
        // What the view spans at that distance: with 60 degrees it is 2 * 6 * tan(30), about 6.9,
        // so a height of 0.5 gives a scale of about 3.5.
        const float seen = 2 * kFromCamera * std::tan(camera->fieldOfView / 2 * kDegrees);
        s_shown->transform.SetPose(ray.origin + ray.direction * kFromCamera, camera->transform().rotation());
        s_shown->transform.SetLocalScale(Vec3(moment.height * seen));
        const Ref<SceneObject> tool = Instantiate(prefab, moment.turningObject.Get());
        tool->transform.SetLocalRotation(Euler(0, 0, tool->Need<EquipPrefabInfo>().turnUpright));
        moment.light->color = GetGradeTitleBarColor(row.grade);
        SoundManager::instance().PlaySFX("ToolBetter");
        moment.Run(moment.FlyTo(owner, arrived));
    });
}

// Takes its arguments by value, because it goes on after Show has returned.
Routine ToolMoment::FlyTo(Ref<SceneObject> owner, Action arrived) {
    constexpr float kLookSeconds = 1.3f, kFlySeconds = 0.3f, kHeart = 0.9f;
    co_await RealSeconds(kLookSeconds);
    // An owner who went away during the look is not flown to, but arrived is still called.
    if (owner) {
        const Vec3 from = transform().position(), to = owner->transform.position() + kUp * kHeart;
        const float size = transform().localScale().x;
        Tween::To<float>(this, 0, 1, kFlySeconds, [=, this](float way) {
            // Squared, it starts slowly: after half the time it has gone a quarter of the way and
            // is half as large.
            transform().SetPosition(Lerp(from, to, way * way));
            transform().SetLocalScale(Vec3(size * (1 - way)));
        }).Unscaled();
        co_await RealSeconds(kFlySeconds);
    }
    Destroy(&object());
    if (arrived) arrived();
}
