#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/ui/layout/area.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/gauges/head_place.h"

class CanvasGroup;
class Text;
class TweenAnimation;

/// One word over an actor. It drifts aside and fades; the fade switches it off, which gives it back to its pool.
class FloatingDamageText final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> damageText;
    Ref<SceneObject> positionAnimationTransform;
    Ref<TweenAnimation> alphaTweenAnimation;
    Ref<CanvasGroup> look;

    void InitializeText(eFloatingDamageType floatingDamageType, Actor& actor, const Vec3& targetPosition);

    /// Somebody still reads that over him.
    bool Says(eFloatingDamageType word, const Actor& actor) const;
    /// Another word comes over the same one.
    void GiveWay(const Actor& actor);
    /// Over a foe: one of many words.
    bool isBrief() const { return _isBrief; }
    /// Where both have no room: words over heroes come first, then the latest.
    bool ComesBefore(const FloatingDamageText& other) const;
    /// The letters alone, in pixels.
    Area GetArea() const;

    void OnLateUpdate() override;

private:
    void SetLook(bool isShout);

    Ref<Actor> _actor;
    eFloatingDamageType _word{};
    HeadPlace _place;
    Vec3 _targetPosition{0};
    float _firstPositionAniRemainTime = 0;
    bool _isBrief = false;
};
