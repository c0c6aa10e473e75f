#include "game/battle/hitobject/warned_ground.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/screen.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/attack_indicator.h"

namespace {

constexpr float kTogether = 0.25f;  // seconds between blows that count as one

/// Places on the floor, a metre from each other, that are in the picture.
template <class Action>
void ForEachSeen(const Action& action) {
    const Camera* camera = Camera::main();
    if (!camera) return;
    constexpr float kStep = 1;
    const Vec2 size(Screen::size()), from = Environment::floorFrom, to = Environment::floorTo;
    for (float x = from.x + kStep / 2; x < to.x; x += kStep)
        for (float z = from.y + kStep / 2; z < to.y; z += kStep) {
            const Vec3 seen = camera->WorldToScreenPoint({x, 0, z});
            if (seen.x > 0 && seen.x < size.x && seen.y > 0 && seen.y < size.y) action(Vec3(x, 0, z));
        }
}

}  // namespace

float WarnedGround::MeasureSeen() const {
    int seen = 0, warned = 0;
    ForEachSeen([&](const Vec3& place) {
        ++seen;
        warned += Covers(place);
    });
    return seen > 0 ? float(warned) / float(seen) : 0;
}

/// What strikes later steps back where something else strikes before, there or right beside it.
void WarnedGround::PutInOrder() {
    constexpr float kBeside = 2;  // metres
    std::vector<bool> waits(_warnings.size());
    std::vector<std::size_t> there;
    ForEachSeen([&](const Vec3& place) {
        there.clear();
        for (std::size_t i = 0; i < _warnings.size(); ++i)
            if (_warnings[i]->Covers(place) || _warnings[i]->Covers(place + kForward * kBeside) ||
                _warnings[i]->Covers(place + kRight * kBeside))
                there.push_back(i);
        if (there.size() < 2) return;
        const auto left = [&](std::size_t i) { return _warnings[i]->secondsLeft(); };
        const float first = left(*std::ranges::min_element(there, {}, left));
        for (const std::size_t i : there)
            if (left(i) > first + kTogether) waits[i] = true;
    });
    for (std::size_t i = 0; i < waits.size(); ++i) _warnings[i]->StandBack(waits[i]);
}

void WarnedGround::OnLateUpdate() {
    constexpr float kBetweenLooks = 0.1f, kFlood = 0.34f, kEbb = 0.26f, kSeconds = 0.2f;
    if (Time::now() >= _looksAt) {
        _looksAt = Time::now() + kBetweenLooks;
        const float seen = IsAny() ? MeasureSeen() : 0;
        _isFlooded = seen > (_isFlooded ? kEbb : kFlood);
        if (_warnings.size() > 1) PutInOrder();
    }
    Environment::flooded = MoveTowards(Environment::flooded, _isFlooded ? 1 : 0, Time::delta() / kSeconds);
}

void WarnedGround::OnDisabled() {
    Environment::flooded = 0;
}

bool WarnedGround::IsNear(const Vec3& place, float distance) const {
    return std::any_of(_warnings.begin(), _warnings.end(),
                       [&](const AttackIndicator* warning) { return warning->IsNear(place, distance); });
}

bool WarnedGround::IsFresh(const Vec3& place) const {
    constexpr float kFresh = 0.5f, kSoon = 0.3f, kThere = 1;  // of the time until it strikes; seconds; metres
    if (Time::now() < _announcedAt + kSoon && Length(Flat(place - _announced)) < kThere) return true;
    return std::any_of(_warnings.begin(), _warnings.end(), [&](const AttackIndicator* warning) {
        return warning->progress() < kFresh && warning->IsNear(place, 0);
    });
}

bool WarnedGround::StrikesBefore(const Vec3& place, float seconds) const {
    return std::ranges::any_of(_warnings, [&](const AttackIndicator* warning) {
        return warning->secondsLeft() + kTogether < seconds && warning->Covers(place);
    });
}

void WarnedGround::Announce(const Vec3& place) {
    _announced = place;
    _announcedAt = Time::now();
}

bool WarnedGround::Covers(const Vec3& place) const {
    return std::ranges::any_of(_warnings, [&](const AttackIndicator* warning) { return warning->Covers(place); }) &&
           std::ranges::none_of(_warnings, [&](const AttackIndicator* warning) { return warning->Spares(place); });
}

/// Of the free ground that begins there, as far as one looks.
Vec3 WarnedGround::InMiddle(const Vec3& place, const Vec3& ahead) const {
    constexpr float kStep = 0.5f, kMost = 2.5f;
    const Ground* ground = BattleInstanceManager::instance().currentGround.Get();
    float free = 0;
    while (free < kMost) {
        const Vec3 next = place + ahead * (free + kStep);
        if (Covers(next) || (ground && !ground->IsInQuadBound(next))) break;
        free += kStep;
    }
    return place + ahead * (free / 2);
}

std::optional<WarnedGround::Refuge> WarnedGround::FindRefuge(const Vec3& from) const {
    if (!Covers(from)) return {};
    constexpr float kStep = 0.5f, kFurthest = 16, kRoom = 0.8f;  // a sliver at the edge of the floor is none
    constexpr int kDirections = 24;
    const Ground* ground = BattleInstanceManager::instance().currentGround.Get();
    for (float way = kStep; way < kFurthest; way += kStep)
        for (int i = 0; i < kDirections; ++i) {
            const Vec3 ahead = AngleAxis(360.f / kDirections * float(i), kUp) * kForward;
            const Vec3 place = from + ahead * way, aside = Vec3(ahead.z, 0, -ahead.x) * kRoom;
            if ((!ground || ground->IsInQuadBound(place)) && !Covers(place) && !Covers(place + ahead * kRoom) &&
                !Covers(place - ahead * kRoom) && !Covers(place + aside) && !Covers(place - aside))
                return Refuge{InMiddle(place, ahead), way};
        }
    return {};
}
