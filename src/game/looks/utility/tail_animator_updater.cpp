/*
 * Runs several steps of each tail below an object at once. The component keeps the list: it is
 * searched for only while empty, so tails added later are not noticed, and destroyed ones are
 * skipped.
 */
#include "game/looks/utility/tail_animator_updater.h"

#include "engine/animation/soft_tail.h"
#include "engine/core/scene_object.h"

void TailAnimatorUpdater::UpdateAnimator(SceneObject& root, int updateCount) {
    TailAnimatorUpdater& self = *root.GetOrAdd<TailAnimatorUpdater>();
    if (self._tailAnimatorList.empty()) {
        std::vector<SoftTail*> tails;
        root.GetAllInChildren(tails);
        self._tailAnimatorList.assign(tails.begin(), tails.end());
    }
    for (const Ref<SoftTail>& tail : self._tailAnimatorList)
        for (int i = 0; tail && i < updateCount; ++i) tail->CalculateOffsets();
}
