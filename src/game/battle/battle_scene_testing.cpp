#include "game/battle/battle_scene_testing.h"

#include "engine/animation/animator.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/components.h"
#include "game/shell/table_data_manager.h"
#include "game/stage/battle_manager.h"
#include "game/stage/ground.h"
#include "game/stage/stage_manager.h"

namespace {

Collider& AddBox(SceneObject& parent, const Vec3& position, const Vec3& size) {
    const Ref<SceneObject> box = SceneObject::Create("Box", &parent);
    box->transform.SetLocalPosition(position);
    BoxCollider* collider = box->Add<BoxCollider>();
    collider->SetSize(size);
    return *collider;
}

/// Reads a controller from text; "@Address" finds templates as in a file.
std::shared_ptr<const AnimatorController> ReadController(const std::string& text) {
    AssetReader reader{ContentEntry()};
    auto controller = std::make_shared<AnimatorController>();
    FieldType<AnimatorController>::Read(*controller, Json::ParseOrNull(text), reader);
    return controller;
}

template <class T>
T& Place(const std::string& address, const Vec3& position, const std::string& signals, const char* base) {
    const SceneObject::Prototype prototype = SceneObject::CopyPrototype(*LoadNow(address));
    if (!signals.empty())
        prototype->GetInChildren<Animator>()->controller = ReadController(
            fmt::format(R"({{ "base": "@fight/{}", "states": {{ "Attack": {{ "length": 1, "behaviours": [{}] }} }} }})",
                        base, signals));
    return *Instantiate(Ref<SceneObject>(prototype.get()), position, kNoRotation)->template Get<T>();
}

}  // namespace

BattleScene::BattleScene() {
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    const Ref<SceneObject> scene = SceneObject::Create("Scene");
    scene->Add<TableDataManager>();
    StageManager* stage = scene->Add<StageManager>();
    stage->playChapter = 1;
    stage->playStage = 1;
    stage->currentStageTableData = TableDataManager::instance().FindStageTableData(1, 1, false);
    BattleManager* manager = scene->Add<BattleManager>();
    manager->targetCircleObject = LoadNow("TargetCircle");
    manager->targetCircleSleepObject = LoadNow("TargetCircleSleep");
    manager->rangeIndicatorPrefab = LoadNow("RangeIndicator");

    const Ref<SceneObject> ground = SceneObject::Create("Ground", scene.Get());
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.currentGround = ground->Add<Ground>();
    battle.planeCollider = AddBox(*ground, {0, -0.5f, 0}, {40, 1, 40});
    for (const float side : {-1.f, 1.f}) {
        AddBox(*ground, {side * 12, 1, 0}, {1, 4, 25});
        AddBox(*ground, {0, 1, side * 12}, {25, 4, 1});
    }
}

PlayerActor& BattleScene::AddHero(const std::string& address, const Vec3& position, const std::string& signals) {
    return Place<PlayerActor>(address, position, signals, "Hero");
}

MonsterActor& BattleScene::AddMonster(const std::string& address, const Vec3& position, const std::string& signals) {
    return Place<MonsterActor>(address, position, signals, "Creature");
}

bool BattleScene::RunUntil(const std::function<bool()>& condition, float seconds) {
    for (float time = 0; time < seconds; time += Time::kStep) {
        if (condition()) return true;
        Frames(1);
    }
    return condition();
}
