#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

struct Area;

/// On words and buttons that stand on the Landing: while the title is shown, the ring of the menu is open or a reward
/// is revealed, they are not drawn and take no touches.
class MakesRoom final : public Component {
public:
    static void Describe(Fields& fields) {
        fields.AddOptional<&MakesRoom::forNotices, &MakesRoom::forBeginners, &MakesRoom::forPlayer,
                           &MakesRoom::forPlaces, &MakesRoom::onlyWhole>();
    }

    bool forNotices = false;  ///< stands where a new chapter, what has opened and what has grown are told
    bool forBeginners =
        false;               ///< leads them on: after the chest, if it calls, and until the post has a sign of its own
    bool forPlayer = false;  ///< would lie across him where he stands
    bool forPlaces = false;  ///< says least: not while some place has something to say
    bool onlyWhole = false;  ///< fades, with its CanvasGroup, where something cuts it or it hides him

    void OnEnabled() override { OnUpdate(); }
    void OnUpdate() override;

private:
    bool FadeIfInTheWay();
    bool IsAnyPlate(bool (*condition)(const Area&)) const;

    float _patience = 20;  // seconds: he may not want one
};
