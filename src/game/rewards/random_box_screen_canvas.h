#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/state/character_request.h"

class DropProcessor;
class RandomBoxAnimator;

/// Reveals what a reward holds: the character walks up to a box, the player taps it, and it spills everything.
///
///     const Ref<DropProcessor> reward = DropProcessor::DropReward("Wkdql");
///     …the request; once it is booked:
///     RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Equip1, reward, [] { …show the result… });
class RandomBoxScreenCanvas final : public SceneInstance<RandomBoxScreenCanvas> {
public:
    enum eBoxType { Origin, Character, Equip1, Equip8, Dia1_3, Dia4_6, Gold, Origin_Big, NodeWar, Revert };

    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> boxPrefabList;  ///< by eBoxType
    Ref<SceneObject> boxOpenEffectPrefab;
    Ref<SceneObject> repeatButtonGroupObject;

    /// Opens the screen and begins. `shown` runs in between, to close the window that has asked for it.
    static void Reveal(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, Action completeAction = {},
                       Action shown = {});
    /// `repeatRemainCount` more character boxes are bought and opened right after this one, as long as the player does
    /// not stop it. Then the sums are shown, and `completeAction` is not called.
    void SetInfo(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, int repeatRemainCount, int repeatPrice,
                 Action completeAction);
    /// Closes it, if there is one.
    static void Hide();

    void OnClickBackground() { _waitTouch = false; }
    void OnClickCancelRepeatButton();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _waitTouch = false;
};
