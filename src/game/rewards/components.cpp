#include "game/rewards/components.h"

#include "engine/core/component_type.h"
#include "game/rewards/boxes/currency_box_result_canvas.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_object.h"
#include "game/rewards/drop_object_group.h"
#include "game/rewards/drop_processor.h"
#include "game/rewards/effectors/effector_deformer.h"
#include "game/rewards/effectors/effector_val.h"
#include "game/rewards/random_box_animator.h"
#include "game/rewards/random_box_screen_canvas.h"

void AddRewardsComponents(ComponentRegistry& registry) {
    registry.Add<DropManager>("DropManager");
    registry.Add<DropObject>("DropObject");
    registry.Add<DropObjectGroup>("DropObjectGroup");
    registry.Add<DropProcessor>("DropProcessor");

    registry.Add<RandomBoxAnimator>("RandomBoxAnimator");
    registry.Add<RandomBoxScreenCanvas>("RandomBoxScreenCanvas");
    registry.Add<CurrencyBoxResultCanvas>("CurrencyBoxResultCanvas");

    registry.Add<EffectorVal>("EffectorVal");
    registry.Add<ObjectScaleEffectorDeformer>("ObjectScaleEffectorDeformer");
    registry.Add<ObjectTransformEffectorDeformer>("ObjectTransformEffectorDeformer");
}
