/*
 * Sets up battles in which strikes can be counted frame by frame. Shot and Area build descriptions
 * that both use the affector edited in the constructor, and Fire launches one from an attacker's
 * transform. Hits then steps the battle and compares the health of each added target before and
 * after a frame. Targets must be added before Hits runs, because its counts follow their order.
 */
#include "game/battle/hitobject/hit_testing.h"

#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/status_affectors.h"

HitScene::HitScene() : hero(AddHero("Actor0201")) {
    TableDataManager::instance().affectorValueLevelTable.Edit(std::string("MonsterStrike"), 1)->sValue4 = "even";
    Frames(2);
    hero.EnableAI(false);
}

MonsterActor& HitScene::AddTarget(const Vec3& position) {
    MonsterActor& monster = AddMonster("Puddle", position);
    Frames(1);
    monster.EnableAI(false);
    ChangeActorStatusAffector::Add(monster, eActorStatus::MaxHp, 10000);
    // Fills health up to the maximum set just above, so it has to come second.
    monster.actorStatus->SetHpRatio(1);
    _targets.push_back(&monster);
    return monster;
}

std::vector<int> HitScene::Hits(float seconds) {
    std::vector<int> hits(_targets.size());
    // A step that has begun runs in full: 0.1 seconds at a step of 0.04 would be 3 frames.
    for (float time = 0; time < seconds; time += Time::kStep) {
        std::vector<float> before;
        for (const MonsterActor* target : _targets) before.push_back(target->actorStatus->GetHP());
        Frames(1);
        for (std::size_t i = 0; i < _targets.size(); ++i) {
            const float lost = before[i] - _targets[i]->actorStatus->GetHP();
            // Two strikes within one frame add 1, since only their sum shows. A target that gained
            // health has lost less than 0 and adds nothing.
            hits[i] += lost > 0;
            _targets[i]->actorStatus->AddHP(lost);
        }
    }
    return hits;
}

void HitScene::AddWall(const Vec3& center, const Vec3& size) const {
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->transform.SetPosition(center);
    wall->Add<BoxCollider>()->SetSize(size);
}

std::shared_ptr<MeHitObject> HitScene::Shot() {
    auto shot = std::make_shared<MeHitObject>();
    shot->targetDetectType = eTargetDetectType::Collider;
    shot->hitObjectPrefab = LoadNow("Shot");
    shot->movable = true;
    shot->lifeTime = 5;
    shot->speed = 10;
    shot->offset = {0, 0.75f, 0};
    shot->affectorValueIdList = {"MonsterStrike"};
    return shot;
}

std::shared_ptr<MeHitObject> HitScene::Area(float radius, float angle) {
    auto area = std::make_shared<MeHitObject>();
    area->targetDetectType = eTargetDetectType::Area;
    area->areaDistanceMax = radius;
    area->areaAngle = angle;
    area->areaHeightMax = 2;
    area->affectorValueIdList = {"MonsterStrike"};
    return area;
}

HitObject* HitScene::Fire(const std::shared_ptr<const MeHitObject>& meHit, Actor& attacker) {
    return HitObject::InitializeHit(attacker.transform(), *meHit, attacker, attacker.transform());
}

int HitScene::Live() {
    int live = 0;
    // Looks at active root objects only, so a hit that is switched off or hangs below another
    // object is not counted.
    for (const SceneObject* object : Scene::roots()) live += object->activeSelf() && object->Get<HitObject>();
    return live;
}
