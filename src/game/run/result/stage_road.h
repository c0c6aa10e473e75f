#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Image;

/// The stages of a chapter as lamps along a road. Those that were reached are lit; bosses have larger ones.
class StageRoad final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> lampPrefab;
    Ref<SceneObject> bossLampPrefab;
    Ref<SceneObject> lampRoot;

    void Initialize(int chapter, int stageCount, bool chaos);
    void ShowReached(int stage);

private:
    void Place(const std::vector<bool>& hasBoss);

    std::vector<Ref<Image>> _lamps;
    int _reached = 0;
};
