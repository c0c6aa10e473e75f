#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/ui/layout/area.h"

/// What keeps the words of a fight apart. A word over something, or the plate that it stands on: where the side of the
/// picture would cut it off, it stands further in, and where the button of the ultimate, the stick or a plate that
/// `stays` would cover it, or another word of the scene, at the nearest free height. One that `leavesHero` lies neither
/// on him nor on his gauge, and what `isWritten` on a thing is gone where it would have to leave it.
class StayReadable final : public Component {
public:
    static void Describe(Fields& fields) {
        fields.AddOptional<&StayReadable::stays, &StayReadable::leavesHero, &StayReadable::isWritten>();
    }

    bool stays = false;  ///< a bar or a notice: has its place, and others make room for it
    bool leavesHero = false;
    bool isWritten = false;

    /// How far a word has to move to the side to be whole, in pixels of the screen. It is gone once what it stands
    /// over has left the picture.
    static float WayInside(float middle, float halfWidth);
    /// Whether something there, in pixels, would lie on a plate that stays.
    static bool IsOnPlate(const Vec2& middle, const Vec2& half);
    /// Whether something there would cover a foe who is alive.
    static bool IsOnFoe(const Vec2& middle, const Vec2& half);

    void OnStart() override;
    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    struct Place {
        Vec2 middle{0}, half{0};  // pixels
        Vec2 size{0};             // units
    };
    Place FindPlace() const;
    bool IsSeen() const;
    static std::vector<Vec2> TakenByPlates(const Vec2& middle, const Vec2& half);
    /// By words that have found theirs in this frame.
    static void TakeWords(std::vector<Vec2>& taken, const Vec2& middle, const Vec2& half);
    void Remember(const Vec2& middle, const Vec2& half) const;

    inline static std::vector<StayReadable*> s_plates;
    inline static std::vector<Place> s_words;
    inline static int s_frame = 0;  ///< to which they belong
    Vec3 _rest{0};
};
