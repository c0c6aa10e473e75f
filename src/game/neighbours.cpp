// Stands in for features that are still being written, so that a run can be played. Whoever brings one takes its lines
// out here; they are weak, so that nothing breaks meanwhile.

#include "engine/core/component_type.h"
#include "engine/core/routine.h"
#include "game/presentation/battle_result_canvas.h"

#define STAND_IN __attribute__((weak))

namespace {

template <class T>
Ref<SceneObject> Bare() {
    static const SceneObject::Prototype s_prototype = [] {
        SceneObject::Prototype prototype = SceneObject::CreatePrototype("Bare");
        prototype->Add<T>();
        return prototype;
    }();
    return s_prototype.get();
}

}  // namespace

STAND_IN void BattleResultCanvas::Describe(Fields&) {}
STAND_IN Ref<SceneObject> BattleResultCanvas::Template() {
    return Bare<BattleResultCanvas>();
}
STAND_IN void BattleResultCanvas::RefreshChapterInfo(const std::string&) {
    Scheduler::After(2, [] { Scene::Load(); });
}
