#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/drops.h"
#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class DropObject;
struct DropTableData;

/// Rolls rows of the drop table and spills what came out, piece by piece. Pooled.
///
/// In a run nothing counts before it has been picked up. What the lobby and the Far Flats roll goes into the draws of
/// DropManager at once, and the pieces only show it.
class DropProcessor final : public Component {
public:
    using enum eDropType;
    static bool FloatRange(eDropType dropType) { return dropType == Gold || dropType == Ultimate; }

    /// One piece to be spilled.
    struct DropObjectInfo {
        eDropType dropType = None;
        float floatValue = 0;
        int intValue = 0;
        std::string stringValue;  ///< who or what it is
    };

    /// The battle of the stage is over: its pieces need not wait any longer.
    void OnAfterBattle();
    bool onAfterBattle() const { return _onAfterBattle; }
    /// What has been won is the player's from then on, even if the program is killed before he has picked it up.
    static void SaveGain(const DropObjectInfo& gain);

    /// Rolls up to two rows where `rootTransform` stands. With `ignoreStartDrop` nothing is seen before `StartDrop`.
    static Ref<DropProcessor> Drop(Transform& rootTransform, const std::string& dropId, const std::string& addDropId,
                                   bool onAfterBattle, bool ignoreStartDrop);
    /// A reward of the lobby, for a box that spills it once the back end has booked it.
    static Ref<DropProcessor> DropReward(const std::string& dropId, float range = kBoxRange,
                                         const std::string& addDropId = "");
    /// What a reward has left behind whose request failed.
    static void ForgetReward();
    static void DropSp(float dropSpValue);
    static bool IsPlayerGleaning();
    void StartDrop();
    bool Holds(eDropType dropType) const;

    /// So far pieces fall around the player who stands before a box, not onto him.
    static constexpr float kBoxRange = 3.7f;
    void AdjustDropRange(float adjustRadius) { _adjustDropRange = adjustRadius; }
    void AdjustDropDelay(float adjustDelay) { _adjustDropDelay = adjustDelay; }

    /// The chance of a character, as it is after all those that are no longer drawn.
    static float AdjustOriginDropProbability(float tableProbability, bool originDrop);
    struct CharacterOdds {
        std::array<float, 3> newByGrade{};
        float known = 0;  ///< somebody owned, who gets a transcend point

        float anybodyNew() const { return newByGrade[0] + newByGrade[1] + newByGrade[2]; }
    };
    /// What the row of a character box gives this player now.
    static CharacterOdds GetOriginProbability(const std::string& dropId);

    void OnDisabled() override;

private:
    struct Entry;
    void DropRow(const DropTableData& row);
    /// False for what cannot drop at all now.
    static bool AdjustInRun(Entry& entry);
    void AdjustForPacket(Entry& entry);
    void Yield(const Entry& entry);
    void Add(eDropType dropType, float floatValue, int intValue, const std::string& stringValue);
    void AdjustDrop();
    void HideNeedlessPractice();

    static Routine DropProcess(Ref<DropProcessor> self);
    Ref<DropObject> Spill(const DropObjectInfo& info);
    Vec3 GetDropPosition() const;

    static bool IsPacketMode();
    static float GetCharacterShare(bool originDrop);
    static float ValueOfPlayer(int dropAdjustType);

    bool _onAfterBattle = false;
    std::vector<DropObjectInfo> _listDropObjectInfo;
    std::size_t _spilled = 0;    // that many of them
    float _adjustDropRange = 0;  // 0: as usual
    float _adjustDropDelay = 0;
    inline static Ref<DropProcessor> s_prepared;  // rolled, but not yet seen
};
