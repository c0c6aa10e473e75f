#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

struct EquipTableData;

/// The tools in use, spread behind a hero's back like the tail of a peacock, where the camera of a fight sees them:
/// whoever wins a new one looks different from the next fight on. The best one stands in the middle, and each is as
/// large as its grade.
class WornTools final : public Component {
public:
    static void Describe(Fields& fields);

    std::string bone;  ///< of the figure above it, which carries them
    int most = 0;
    float reach = 0;  ///< from the middle of the fan to that of a tool whose size is 1
    float first = 0;  ///< degrees from the upright to the first on each side: his head stays free
    float step = 0;   ///< to the next one
    float bestSize = 1;
    std::vector<float> gradeSizeList;
    std::vector<Ref<SceneObject>> gradeLightList;  ///< of the best tool

    using Rows = std::vector<const EquipTableData*>;
    /// Those in use, the best one first.
    static Rows FindBest(int most);

    /// Also one that waits to be put to use: what it will look like.
    void TryOn(const EquipTableData& row) { _tried = &row; }

    void OnStart() override;
    void OnUpdate() override;

private:
    void Hang(const EquipTableData& row, int place, bool isNew);

    const EquipTableData* _tried = nullptr;
    bool _seen = false;
    Rows _worn;
    std::vector<Ref<SceneObject>> _tools;
};
