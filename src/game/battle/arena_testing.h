/*
 * Sets up a scene in which fights can be tested without a real map. The order counts: components
 * and content come first, then the tables, the stage row read from them, the battle manager, and
 * at last the ground. Each step uses what the earlier ones have put in place.
 */
#pragma once
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/components.h"
#include "game/run/battle_mode_processor_base.h"

// The position is relative to the parent. The collider is returned so that the caller can name its
// object or keep it.
inline Collider& AddBox(SceneObject& parent, const Vec3& position, const Vec3& size) {
    const Ref<SceneObject> box = SceneObject::Create("Box", &parent);
    box->transform.SetLocalPosition(position);
    BoxCollider* collider = box->Add<BoxCollider>();
    collider->SetSize(size);
    return *collider;
}

/// The real content, the first stage of chapter 1, and an empty floor of 23 by 23 m with walls around it.
inline void BuildArena() {
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    const Ref<SceneObject> scene = SceneObject::Create("Scene");
    scene->Add<TableDataManager>();
    StageManager* stage = scene->Add<StageManager>();
    stage->playChapter = 1;
    stage->playStage = 1;
    // The stage manager keeps a pointer to this row, so it has to outlive the function. Being a
    // copy, it can be altered without touching the table.
    static StageTableData s_stage;
    s_stage = *TableDataManager::instance().FindStageTableData(1, 1, false);
    s_stage.bossHpRatioPer1Line = 1;  // bosses may come too
    stage->currentStageTableData = &s_stage;
    Instantiate(LoadNow("BattleManager"), scene.Get());
    BattleManager::instance().Initialize(std::make_unique<BattleModeProcessorBase>());

    const Ref<SceneObject> floor = SceneObject::Create("Ground", scene.Get());
    floor->SetActive(false);  // it reads its edges when it is switched on
    // The walls are 1 m thick and centred 12 m out, so their inner faces lie at 11.5 m and leave
    // 23 m between them. Their length of 25 m closes the corners.
    AddBox(*floor, {-12, 1, 0}, {1, 4, 25}).object().name = "QuadLeft";
    AddBox(*floor, {12, 1, 0}, {1, 4, 25}).object().name = "QuadRight";
    AddBox(*floor, {0, 1, -12}, {25, 4, 1}).object().name = "QuadDown";
    AddBox(*floor, {0, 1, 12}, {25, 4, 1}).object().name = "QuadUp";
    // Centred at -0.5 and 1 m thick, its upper face lies at height 0, where the tests expect a
    // standing monster.
    BattleInstanceManager::instance().planeCollider = AddBox(*floor, {0, -0.5f, 0}, {40, 1, 40});
    // Assigned while the object is still off, so the root with the four walls is known when the
    // ground reads its edges.
    floor->Add<Ground>()->quadRootObject = floor;
    floor->SetActive(true);
}
