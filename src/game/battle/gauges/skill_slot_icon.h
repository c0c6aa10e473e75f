#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"
#include "engine/ui/events/pointer_event.h"
#include "game/battle/action_controller.h"
#include "game/battle/input_processor.h"

class Image;
class PlayerActor;

/// One button of a character's action. It fills with SP, and once it is full it takes the gesture that plays the
/// action. A drag over it steers the hero, as anywhere else. Held for a moment it lies in the player's hand, and may be
/// carried to another place at the edge, where it stays.
class SkillSlotIcon final : public Component, public PointerHandler, public DragTarget {
public:
    static void Describe(Fields& fields);

    Ref<Image> powerSourceIconImage;
    Ref<SceneObject> activeAlarmObject;
    Ref<SceneObject> activeSkillOutlineImage;
    Ref<SceneObject> spGaugeObject;
    Ref<Image> spGaugeValueImage;
    Ref<SceneObject> blinkObject;  // plays when it is switched on
    Ref<SceneObject> tapObject;    // shows what to do: on the first road, and when he seems to have forgotten it
    Ref<SceneObject> tapWordObject;
    Ref<SceneObject> tapHandObject;
    Ref<SceneObject> firstTapObject;  // … and until he has done it, the world waits
    bool movable = true;
    bool cachingLastMovedPosition = true;
    float downScale = 0.9f;
    float clickScale = 1.1f;
    float clickAnimationDuration = 0.2f;
    float heldScale = 1.3f;

    void Initialize(PlayerActor& playerActor, const ActionInfo& actionInfo);
    void OnChangedSP(const PlayerActor& playerActor);
    void SetIgnoreSpBlink(bool ignoreBlink) { _ignoreBlink = ignoreBlink; }

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    void PlayAction(eInputType inputType);
    void PlayClickAnimation();
    void LiftWhenHeld();
    void RestorePosition();
    void LieAtEdge();
    /// The hero, a foe or red ground.
    bool HidesSomething() const;
    void UpdateAlpha();
    /// It has been full for long, and he would need it, or it is what he is tried out for.
    bool SeemsForgotten() const;
    void Remind();
    void Call(bool calls);

    Ref<PlayerActor> _playerActor;
    ActionInfo _actionInfo;
    InputProcessor _inputProcessor;
    float _targetScale = 1;
    float _fullFor = 0;        // seconds
    bool _wasUsed = false;     // by this hero, since he came
    double _heldSince = -1;    // nobody holds it still
    bool _isLifted = false;    // and goes where the finger does
    bool _ignoreLerp = false;  // while the click is shown
    bool _ignoreBlink = false;
    Tween _click;
};
