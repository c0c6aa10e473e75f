#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Collider;
class EnvironmentSetting;

/// The stage for characters.
class CharacterInfoGround final : public SceneInstance<CharacterInfoGround> {
public:
    static void Describe(Fields& fields);

    Ref<Collider> planeCollider;   ///< its floor, for fights
    Ref<SceneObject> stoneObject;  ///< what stands around the character
    /// The colours of air and floor, one for each element.
    std::vector<Ref<SceneObject>> powerSourceObjectList;

    /// For a character of that element. A light intensity of 0 is the usual one.
    void ShowPowerSource(int powerSource, float lightIntensity);

    void OnCreated() override;

private:
    Ref<EnvironmentSetting> _environmentSetting;
    float _defaultLightIntensity = 1;
};
