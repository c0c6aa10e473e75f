#include "engine/animation/animator.h"
#include "engine/animation/components.h"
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
        for (const AnimatorState& state : animator->controller->states) {
            animator->CrossFade(state.hash, 0.1f);
            engine.Run(0.2f);
        }
        Destroy(model);
        ++models;
    }
    EXPECT_GT(models, 0);
}
