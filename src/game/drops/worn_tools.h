#pragma once
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/time_space_data.h"
#include "game/battle/held_affectors.h"

struct EquipTableData;

/// What a hero's tools are to him in a fight. One of them hangs on his back, as large as its grade, where the camera
/// sees it and his face and hat stay free: whoever carries another one looks different from the next fight on. That one
/// joins in with what it can; the others only make him stronger.
class WornTools final : public Component {
public:
    static void Describe(Fields& fields);

    std::string bone;  ///< of the figure above it, which carries them
    float reach = 0;   ///< from his neck to the middle of a tool whose size is 1
    float angle = 0;   ///< degrees from the upright
    std::vector<float> gradeSizeList;
    std::vector<Ref<SceneObject>> gradeLightList;

    using Rows = std::vector<const EquipTableData*>;
    /// Those in use, the best one first.
    static Rows FindUsed();
    /// That hangs on his back: which one is the player's choice, else the best of those that join in.
    static const EquipTableData* FindCarried();
    /// From now on the one of this slot.
    static void Carry(int slot);

    /// It would fight along in a way in which none has that he carried.
    static bool IsUntried(const EquipTableData& row);
    /// He has chosen between it and another one.
    static void Know(const EquipTableData& row);

    /// A tool in a fight stays in sight, as the one who wears it.
    static void ShowOverEffects(const SceneObject& tool);

    /// Also one that waits to be put to use: what it will look like.
    void TryOn(const EquipTableData& row) { _tried = &row; }
    /// As it hangs there.
    const Ref<SceneObject>& tool() const { return _tool; }

    void OnStart() override;
    void OnUpdate() override;

private:
    /// What is in use, and its strength. To put it in order takes memory, which no frame of a fight should.
    using Slots = std::array<std::pair<const EquipTableData*, float>, TimeSpaceData::Amount>;
    static Slots LookAtSlots();

    void KeepCarrying() const;
    void JoinIn();
    void Hang(const EquipTableData& row, bool isNew);

    const EquipTableData* _tried = nullptr;
    bool _seen = false;
    Slots _slots{};
    int _choice = -1;  // it was found for
    const EquipTableData* _carried = nullptr;
    HeldAffectors _joining;
    const EquipTableData* _worn = nullptr;
    Ref<SceneObject> _tool;
};
