#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// What the Landing keeps of the chapters that have been won, and of the sea's own lamp: its children, in turn. The
/// newest one comes with the name of the next chapter.
class Keepsakes final : public SceneInstance<Keepsakes> {
public:
    static void Describe(Fields& fields) { fields.Add<&Keepsakes::arrivalPrefab>(); }

    Ref<SceneObject> arrivalPrefab;  ///< shown where one comes

    void ShowNewest();

    void OnEnabled() override;

private:
    static int Count();
    Routine LetCome(Ref<SceneObject> keepsake);
};
