/*
 * Raises walls on four diagonal sides of the owner in turn, each with its own end time. Update
 * first moves and expires the standing walls, then creates the next one if it is due. A slot in
 * _walls without an object is free, and Undo empties them all.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "game/battle/actor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/monster_actor.h"

namespace {

/// Forward right, back right, back left, forward left.
Vec3 DirectionOf(int side) {
    // Side 0 gives (1, 0, 1), side 2 the opposite. Normalized, every wall stands one unit away,
    // along world axes, so the walls do not turn with the owner.
    const float right = side < 2 ? 1 : -1, forward = side == 0 || side == 3 ? 1 : -1;
    return Normalize(Vec3(right, 0, forward));
}

}  // namespace

void CreateWallAffector::Start(const HitParameter& /*hitParameter*/) {
    _nextCreateTime = Time::now() + _row.fValue2;
}

void CreateWallAffector::Update() {
    MoveWalls();
    // Comes after MoveWalls, so standing walls still follow and expire. An interval of zero or
    // less must stop here, since the loop below would never end with it.
    if (_row.fValue2 <= 0 || Time::now() < _nextCreateTime || MonsterActor::IsLeftOver(*_actor)) return;
    CreateWall(_nextSide);
    _nextSide = (_nextSide + 1) % int(_walls.size());
    while (_nextCreateTime <= Time::now()) _nextCreateTime += _row.fValue2;  // what was missed is not made up for
}

void CreateWallAffector::CreateWall(int side) {
    Wall& wall = _walls[std::size_t(side)];
    // A side comes round again after four intervals. With fValue2 at 2, a wall meant to stand 10 s
    // is replaced after 8.
    if (wall.object) wall.object->SetActive(false);
    const Vec3 direction = DirectionOf(side);
    wall.object = ShowEffect(_row.sValue1, _actor->transform().position() + direction + kUp, LookRotation(-direction));
    wall.endTime = CalcEndTime(_row.fValue3);
    if (!wall.object) return;
    wall.object->SetLayerOfTree(Layers::Number("Team0Barrier"));
    // Only shots from outside are held.
    std::vector<Collider*> colliders;
    wall.object->GetAllInChildren(colliders);
    for (Collider* collider : colliders) collider->SetFace(-kForward);
}

void CreateWallAffector::MoveWalls() {
    for (int side = 0; side < int(_walls.size()); ++side) {
        Wall& wall = _walls[std::size_t(side)];
        if (!wall.object) continue;
        wall.object->transform.SetPosition(_actor->transform().position() + DirectionOf(side) + kUp);
        if (Time::now() <= wall.endTime) continue;
        wall.object->SetActive(false);
        wall.object = nullptr;
    }
}

void CreateWallAffector::Undo() {
    for (Wall& wall : _walls) {
        if (wall.object) wall.object->SetActive(false);
        wall.object = nullptr;
    }
}
