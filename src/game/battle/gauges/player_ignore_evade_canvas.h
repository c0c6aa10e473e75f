#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/battle/gauges/head_place.h"

class PlayerActor;
class Text;

/// A percentage over the player's head: how well it aims, or how far an attack is charged. It goes once it stands
/// still, and gives way to foes and to what is to be read.
class PlayerIgnoreEvadeCanvas final : public SceneService<PlayerIgnoreEvadeCanvas> {
public:
    enum eImageType { Accuracy, Charging };

    static void Describe(Fields& fields);

    Ref<SceneObject> rootObject;  // what is seen of it
    std::vector<Ref<SceneObject>> imageObjectList;
    Ref<Text> percentText;

    void ShowIgnoreEvade(bool show, PlayerActor* playerActor = nullptr);
    void SetImageType(eImageType imageType);
    void SetPercent(float rate);

    void OnLateUpdate() override;

private:
    void StepAsideForScreens();
    bool HidesSomething() const;

    HeadPlace _place;
    int _percent = -1;
    double _changed = 0;
    bool _isNamed = false;  // beside his HP nobody knows what a second percentage counts
};
