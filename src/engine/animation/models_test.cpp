/*
 * Instantiates the models under actors/models/, except files ending in Rig.json, and checks them
 * against their own animator controllers. Each part that a controller lists must be in the tree,
 * and each limb must still reach its end point after a cross-fade into each state.
 */
#include "engine/animation/animator.h"
#include "engine/animation/components.h"
#include "engine/animation/limb.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/engine_testing.h"
#include "engine/render/components.h"

// A clip that names a part which the model does not have would move nothing, and nobody would notice.
TEST(Models, HaveAllPartsThatTheirClipsMove) {
    TestEngine engine;
    AddAnimationComponents(ComponentRegistry::global());
    AddRenderComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), "", ""});
    int models = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (!file.starts_with("actors/models/") || file.ends_with("Rig.json")) continue;
        SCOPED_TRACE(file);
        const Ref<SceneObject> model = Instantiate(LoadNow(entry.address));
        ASSERT_TRUE(model);
        Animator* animator = model->Get<Animator>();
        ASSERT_TRUE(animator && animator->controller);
        for (const std::string& part : animator->controller->parts)
            EXPECT_TRUE(model->FindInTree(part)) << "there is no part \"" << part << '"';
        std::vector<Limb*> limbs;
        model->GetAllInChildren(limbs);
        for (const AnimatorState& state : animator->controller->states) {
            animator->CrossFade(state.hash, 0.1f);
            // Runs longer than the fade of 0.1 s, so that the pose measured below belongs to the
            // new state.
            engine.Run(0.2f);
            for (const Limb* limb : limbs) {
                const Vec3 hand = limb->end->transform.TransformPoint(limb->endPoint);
                // The tip of the mesh is at (0, length, 0) before scaling, so LayTube has to bring
                // exactly this point to the hand.
                EXPECT_LT(Length(limb->transform().TransformPoint({0, limb->length, 0}) - hand), 0.01f)
                    << limb->object().name << " has come off in " << state.name;
            }
        }
        Destroy(model);
        ++models;
    }
    // With an empty catalog the loop would check nothing and the test would pass.
    EXPECT_GT(models, 0);
}
