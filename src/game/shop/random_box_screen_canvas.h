#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "game/account/lobby_drop_info.h"
#include "game/basics/holds_player.h"

class DropProcessor;
class RandomBoxAnimator;
class Text;

/// Reveals what a reward holds: the character walks up to a box, the player taps it, and it spills everything.
///
///     const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kEquipBox1);
///     …the request; once it is booked:
///     RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Equip1, reward, [] { …show the result… });
class RandomBoxScreenCanvas final : public SceneInstance<RandomBoxScreenCanvas> {
public:
    enum eBoxType { Origin, Character, Equip1, Equip8, Dia1_3, Dia4_6, Gold, Origin_Big, NodeWar, Revert };

    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> boxPrefabList;  ///< by eBoxType
    Ref<SceneObject> boxOpenEffectPrefab;
    Ref<SceneObject> boxStagePrefab;  ///< camera and light, from the walk to the box until everything is collected
    Ref<SceneObject> repeatButtonGroupObject;
    Ref<SceneObject> practiceNote;  ///< what the numbers over the faces are, while they lie there
    Ref<Text> goldText;             ///< before somebody steps out: no page counts it after him
    Ref<Text> pearlsText;

    /// Opens the screen and begins. `shown` runs in between, to close the window that has asked for it.
    static void Reveal(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, Action completeAction = {},
                       Action shown = {});
    /// `repeatRemainCount` more character boxes are bought and opened after this one, as long as the player does not
    /// stop it. Then the sums are shown, and `completeAction` is not called.
    void SetInfo(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, int repeatRemainCount, int repeatPrice,
                 Action completeAction);
    /// The result that was shown over it is closed.
    static void Hide();

    /// Opens the box, also when it is not there yet; before and after that it hurries everything.
    void OnClickBackground();
    void OnClickCancelRepeatButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsAtChest() const { return _boxType == Origin || _boxType == Origin_Big; }
    Vec3 BoxPosition() const;
    /// Seconds until there is room for the box.
    float MakeRoom();
    void ResetObject();

    static Routine RevealProcess(Ref<RandomBoxScreenCanvas> self);
    static Routine WalkToBox(Vec3 box);
    static Routine OpenAndSpill(Ref<RandomBoxScreenCanvas> self);
    /// What flies out beside a hero. False where he came alone.
    bool CountMoney();

    // Several boxes in a row.
    static Routine RepeatProcess(Ref<RandomBoxScreenCanvas> self);
    void RequestRepeat();
    void SumReward();
    void ShowSums();

    eBoxType _boxType = Origin;
    Ref<DropProcessor> _dropProcessor;
    Action _completeAction;
    Ref<SceneObject> _boxStage;
    Ref<RandomBoxAnimator> _randomBoxAnimator;
    bool _waitTouch = false;
    HoldsPlayer _shown;

    int _repeatRemainCount = 0;
    int _repeatPrice = 0;
    LobbyDropInfo _sum;
};
