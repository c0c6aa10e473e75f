/*
 * Keeps the monsters below one object together: they are collected on creation, their local places
 * are recorded at the start, and each later enabling puts them back there and switches them on.
 * When none is active any more, a flag is set and the next update switches the whole group off.
 * Otherwise that update counts down to the next levelling of HP among the living.
 */
#include "game/battle/group_monster.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/monster_actor.h"

void GroupMonster::Describe(Fields& fields) {
    fields.Add<&GroupMonster::shareCurrentHp, &GroupMonster::shareCurrentHpInterval>();
}

void GroupMonster::OnCreated() {
    std::vector<MonsterActor*> members;
    object().GetAllInChildren(members);
    listMonsterActor.assign(members.begin(), members.end());
}

void GroupMonster::OnStart() {
    _started = true;
    InitializeGroup();
}

void GroupMonster::OnEnabled() {
    // The first enabling comes before the start, when no places have been recorded yet.
    if (_started) ReinitializeGroup();
}

void GroupMonster::InitializeGroup() {
    for (const Ref<MonsterActor>& member : listMonsterActor) {
        // Both lists run parallel to `listMonsterActor`, and `ReinitializeGroup` reads them by the
        // same index.
        _listPosition.push_back(member->transform().localPosition());
        _listRotation.push_back(member->transform().localRotation());
    }
    InitializeCommon();
}

void GroupMonster::ReinitializeGroup() {
    // A reservation left over from before would switch the group off again at its next update.
    _reservedDisable = false;
    for (std::size_t i = 0; i < listMonsterActor.size(); ++i) {
        Transform& member = listMonsterActor[i]->transform();
        member.SetLocalPosition(_listPosition[i]);
        member.SetLocalRotation(_listRotation[i]);
        member.object().SetActive(true);
    }
    InitializeCommon();
}

void GroupMonster::CheckAllDisable() {
    _reservedDisable =
        std::none_of(listMonsterActor.begin(), listMonsterActor.end(),
                     [](const Ref<MonsterActor>& member) { return member && member->object().activeSelf(); });
}

bool GroupMonster::IsLastAliveMonster(const MonsterActor& monsterActor) const {
    return std::none_of(listMonsterActor.begin(), listMonsterActor.end(), [&](const Ref<MonsterActor>& other) {
        // A boss who asks counts everybody else, while the others look past living bosses.
        return other && other != &monsterActor && (monsterActor.bossMonster || !other->bossMonster) &&
               !other->actorStatus->IsDie();
    });
}

void GroupMonster::OnUpdate() {
    if (_reservedDisable) {
        _reservedDisable = false;
        object().SetActive(false);
    } else {
        UpdateShareCurrentHp();
    }
}

void GroupMonster::UpdateShareCurrentHp() {
    // With an interval of 0 the time left stays 0, so the levelling never begins.
    if (_shareCurrentHpRemainTime <= 0) return;
    _shareCurrentHpRemainTime -= Time::delta();
    if (_shareCurrentHpRemainTime > 0) return;
    // Adding keeps the overshoot: with an interval of 1 and -0.02 left, the next wait is 0.98.
    _shareCurrentHpRemainTime += shareCurrentHpInterval;

    float sum = 0;
    for (const Ref<MonsterActor>& member : listMonsterActor)
        if (!member->actorStatus->IsDie()) sum += member->actorStatus->GetHP();
    // The dead count too: each one lost pulls the others down.
    const float share = sum / float(listMonsterActor.size());
    // The difference may be negative. HP of 90 and 30 beside one dead member give 120 / 3 = 40, so
    // one living member is asked to lose 50 and the other to gain 10.
    for (const Ref<MonsterActor>& member : listMonsterActor)
        if (!member->actorStatus->IsDie()) member->actorStatus->AddHP(share - member->actorStatus->GetHP());
}
