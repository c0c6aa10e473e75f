/*
 * Writes the parts of a model as rest plus offset. Bind has to come first: it finds the parts,
 * keeps their rest and gives each one the index that it has in `_pose`. Each Pose then lets the
 * clip player fill `_pose`, the soft layers and the tool change it, and Write pass it to the
 * transforms; a hit stop leaves these steps out. OnLateUpdate measures the velocity that gives the
 * next Pose the pace of the walk.
 */
#include "engine/animation/figure.h"

#include "engine/animation/animator_controller.h"
#include "engine/core/scene_object.h"

namespace {

constexpr float kHitStop = 0.06f;
constexpr float kBetweenHitStops = 0.15f;
constexpr float kFurthestStep = 2;  // metres in a frame; more is no movement but a new place

}  // namespace

void Figure::Describe(Fields& fields) {
    fields.Add<&Figure::weight, &Figure::fallsInPlace>();
}

void Figure::CopyFrom(const Figure& other, const CloneMap& map) {
    _parts = other._parts;
    for (Part& part : _parts) part.object = map.Map(part.object);
}

void Figure::Bind(const AnimatorController& controller) {
    std::vector<std::string> names = controller.parts;
    const auto indexOf = [&](const char* name) { return std::find(names.begin(), names.end(), name) - names.begin(); };
    for (const char* soft : {"root", "torso", "head"})  // lean and look also where no clip moves them
        if (indexOf(soft) == std::ptrdiff_t(names.size())) names.emplace_back(soft);
    // CopyFrom has brought the rest along. Read again from the parts, it would take in the offsets
    // of the running clip.
    const bool copied = _parts.size() == names.size();  // of a live one, whose parts are not at rest
    _parts.resize(names.size());
    for (std::size_t i = 0; i < _parts.size() && !copied; ++i) {
        SceneObject* found = object().FindInTree(names[i]);
        if (!found) continue;
        const Transform& rest = found->transform;
        _parts[i] = {found, rest.localPosition(), rest.localRotation(), rest.localScale()};
    }
    // -1 stands for a part that is missing in the list or in the model; OffsetOf turns it into
    // null.
    const auto find = [&](const char* name) {
        const auto index = std::size_t(indexOf(name));
        return index < names.size() && _parts[index].object ? int(index) : -1;
    };
    _root = find("root");
    _shade = find("shade");
    _torso = find("torso");
    _head = find("head");
    _handR = find("handR");
    _handL = find("handL");
    _tool = find("tool");
    if (_tool >= 0) _grip = _parts[std::size_t(_tool)].object->Find("grip");
    _pose.resize(_parts.size());
    _player.Bind(controller, _parts.size());
    _hit = controller.FindClip("hit");
}

// There are two flags because OnLateUpdate may set `_placed` in the very frame of switching on,
// while `_settled` waits for the next Pose to settle the soft layers.
void Figure::OnEnabled() {
    _placed = _settled = false;
    _still = 0;
    _player.Forget();
}

void Figure::Flinch(const Vec3& direction, float power) {
    // At weight 5 a blow of power 1 counts as 1 / 2.24, about 0.45. The floor of 0.1 keeps the
    // divisor above 0.
    _soft.Flinch(direction, power / std::sqrt(std::max(weight, 0.1f)));
    _player.AddOnce(_hit);
    if (!_inAction) HitStop(power);  // whoever strikes goes on, so that a warning stays true
}

void Figure::HitStop(float power) {
    if (_sinceHitStop < kBetweenHitStops) return;  // a stream of shots must not glue a figure down
    // 0.06 s up to power 2, 0.09 s at 3, and 0.12 s from 4 on.
    _still = kHitStop * std::clamp(power / 2, 1.f, 2.f);
    _sinceHitStop = 0;
}

// After its pose, when bodies stand where they are drawn: by the steps of physics it would seem to stumble.
void Figure::OnLateUpdate() {
    const Vec3 position = transform().position();
    const Vec3 way = Flat(position - _body.position);
    _body.position = position;
    if (SquaredLength(way) > kFurthestStep * kFurthestStep) _placed = _settled = false;
    if (!std::exchange(_placed, true))
        _body.velocity = Vec3(0);
    else if (_delta > 0)
        _body.velocity += (way / _delta - _body.velocity) * (1 - std::exp(-_delta / 0.04f));
}

void Figure::FollowBody() {
    _body.yaw = YawOf(transform().forward());
    if (!std::exchange(_settled, true)) _soft.Settle(_body.yaw);
    _body.target.reset();
    if (lookTarget) _body.target = lookTarget->transform.position();
}

void Figure::Pose(ShownClip shown, float delta, float speed) {
    if (std::exchange(_play, shown.play) != shown.play) {
        // Lies before the first key, so MoveModel starts again, and even a track with a single key
        // at 0 is applied once.
        _modelTime = -1;
        // Starts out true, so the first play shows the main clip and the second one the other.
        if (shown.otherClip) _otherTurn = !_otherTurn;
    }
    if (shown.otherClip && _otherTurn) shown.clip = shown.otherClip;
    _delta = delta;
    FollowBody();
    MoveModel(shown);
    _sinceHitStop += delta;
    if (_still > 0) {
        _still -= delta;
        // Write is not reached, so the parts keep their last places, while MoveModel above has
        // already gone on.
        if (_still > 0) return;
        _player.Bridge(kHitStop);  // catches up with what went on meanwhile
    }
    _inAction = shown.clip && !shown.clip->loop;
    _player.Update(shown, delta * speed, Length(_body.velocity), _pose);
    _soft.Apply(delta, _body, shown.clip ? shown.clip->look : 1, OffsetOf(_root), OffsetOf(_torso), OffsetOf(_head));
    if (_shade >= 0) OffsetOf(_shade)->pos += Flat(_soft.flown());
    if (_tool >= 0 && _handR >= 0) HoldTool(shown.clip && shown.clip->hands == 2, delta);
    Write();
}

void Figure::HoldTool(bool bothHands, float delta) {
    PartOffset& tool = *OffsetOf(_tool);
    tool.pos += OffsetOf(_handR)->pos;
    _bothHands += ((bothHands ? 1.f : 0.f) - _bothHands) * (1 - std::exp(-delta * 22));
    if (_bothHands < 0.01f || _handL < 0 || !_grip) return;
    const Part& part = _parts[std::size_t(_tool)];
    // In the space of the tool's parent, so the left hand needs the same parent. At `_bothHands` 1
    // its offset becomes the grip less its own rest, which puts it right on the grip.
    const Vec3 grip = part.position + tool.pos + Euler(tool.turn) * (part.rotation * _grip->transform.localPosition());
    PartOffset& left = *OffsetOf(_handL);
    left.pos += (grip - _parts[std::size_t(_handL)].position - left.pos) * _bothHands;
}

void Figure::Write() {
    // Starts from the rest each time, so offsets do not pile up. A missing object keeps its slot,
    // or the indices would shift.
    for (std::size_t i = 0; i < _parts.size(); ++i) {
        const Part& part = _parts[i];
        SceneObject* there = part.object.Get();
        if (!there) continue;
        const PartOffset& offset = _pose[i];
        const Quat rotation = offset.turn == Vec3(0) ? part.rotation : Euler(offset.turn) * part.rotation;
        there->transform.SetLocalPlace(part.position + offset.pos, rotation, part.scale * offset.size);
    }
}

// Only up to the last key: from then on the game may put it somewhere else.
void Figure::MoveModel(const ShownClip& shown) {
    if (!shown.clip || shown.clip->modelTrack.empty()) return;
    const ClipTrack& track = shown.clip->modelTrack;
    // Looks at the time of the call before, so the call that first passes the last key still sets
    // the final position.
    if (_modelTime >= track.duration()) return;
    _modelTime = shown.clip->TimeOf(shown.normalizedTime, shown.speed);
    transform().SetLocalPosition(track.Sample(_modelTime));
}
