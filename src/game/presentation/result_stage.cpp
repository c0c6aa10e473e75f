/*
 * Sets up a character's model before a separate camera and refits that camera's field of view on
 * each update.
 */
#include "game/presentation/result_stage.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/draw/sprite.h"
#include "game/battle/camera_fov_controller.h"
#include "game/shell/table_data_manager.h"

void ResultStage::Describe(Fields& fields) {
    fields("characterRoot", &ResultStage::characterRoot)("camera", &ResultStage::camera);
}

void ResultStage::OnCreated() {
    // Kept because OnUpdate overwrites the camera's value; fitting an already fitted value would
    // add up from frame to frame.
    _fieldOfView = camera->fieldOfView;
    OnUpdate();
}

void ResultStage::OnUpdate() {
    camera->fieldOfView = CameraFovController::StageFovOnScreen(_fieldOfView);
}

void ResultStage::ShowCharacter(const std::string& actorId) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // The figure that sits for the portrait: only the looks, nothing that fights.
    const Asset<Sprite> portrait = row ? LoadNow<Sprite>(row->portraitAddress) : nullptr;
    // An unknown id, a missing portrait or one without a model leaves the stage as it was.
    if (!portrait || !portrait->model) return;
    const Ref<SceneObject> figure = Instantiate(portrait->model, characterRoot.Get());
    if (Animator* animator = figure->GetInChildren<Animator>()) {
        // Lets the figure keep moving while game time is slowed or stopped.
        animator->unscaledTime = true;
        animator->Play(Animator::Hash("InfoIdle"));
    }
}
