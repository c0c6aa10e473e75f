/*
 * Lights the character stage and shows the one look that belongs to the character's element.
 */
#include "game/showcase/character_info_ground.h"

#include "engine/physics/collider.h"
#include "game/battle/field/environment_setting.h"

void CharacterInfoGround::Describe(Fields& fields) {
    using C = CharacterInfoGround;
    fields.Add<&C::planeCollider, &C::stoneObject, &C::powerSourceObjectList>();
}

void CharacterInfoGround::OnCreated() {
    _environmentSetting = object().GetInChildren<EnvironmentSetting>();
    // Noted once, before ShowPowerSource overwrites it, so that the usual light can return after a
    // special one.
    if (_environmentSetting) _defaultLightIntensity = _environmentSetting->defaultDirectionalLightIntensity();
}

void CharacterInfoGround::ShowPowerSource(int powerSource, float lightIntensity) {
    if (_environmentSetting)
        _environmentSetting->SetDefaultLightIntensity(lightIntensity > 0 ? lightIntensity : _defaultLightIntensity);
    // Switched on anew, it also gives the scene its air back.
    for (const Ref<SceneObject>& look : powerSourceObjectList) look->SetActive(false);
    // Comes after all looks are off, so one stays on. An index outside the list throws.
    powerSourceObjectList.at(std::size_t(powerSource))->SetActive(true);
}
