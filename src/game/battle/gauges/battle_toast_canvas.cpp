#include "game/battle/gauges/battle_toast_canvas.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_charging_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kUsual = 96, kAboveWords = 14;  // units: its height in the template; of its plate
constexpr float kInName = 40;                   // he has a line there

/// The hero with his health above him, and who is fought.
std::vector<FigureOnScreen> FindFigures(float unit) {
    constexpr float kHealth = 88;
    std::vector<FigureOnScreen> figures;
    if (!Camera::main()) return figures;
    if (const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor)
        figures.emplace_back(*hero).head.y += kHealth * unit;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->bossMonster) figures.emplace_back(*monster);
    return figures;
}

}  // namespace

void BattleToastCanvas::Describe(Fields& fields) {
    NoticeCanvas::Describe(fields);
    fields.Add<&BattleToastCanvas::foeMark, &BattleToastCanvas::soughtMark, &BattleToastCanvas::asksForFall>();
}

bool BattleToastCanvas::IsHeroStanding() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    return !hero || !hero->actorStatus->IsDie();
}

void BattleToastCanvas::ShowToast(const std::string& text, float remainTime, float maxAlpha, const Actor* foe) {
    _foe = foe;
    _stage = StageManager::instance().playStage;
    _comesWithBoss = false;
    ShowCanvas(text, remainTime, maxAlpha);
    Shown& shown = _shown[text];
    shown = {Time::now(), shown.times + 1};
    canvasGroup->alpha = 0;
    _waits = true;
    _isInPlaceOfName = false;
}

void BattleToastCanvas::ShowInDark(const std::string& text) {
    constexpr float kUntilFirstFoe = 0.9f;
    constexpr int kAboveDark = 91;
    ShowToast(text, kReadInDark + kUntilFirstFoe);
    Canvas& canvas = Need<Canvas>();
    _usualOrder = canvas.sortOrder();
    canvas.SetSortOrder(kAboveDark);
}

void BattleToastCanvas::ShowWithArrival(const std::string& text, float remainTime) {
    ShowToast(text, remainTime);
    _comesWithBoss = true;
}

void BattleToastCanvas::TellOfSmallFoe(const Actor& foe, const std::string& stringId, float seconds, bool marks) {
    constexpr int kTimesUntilKnown = 3;
    const std::string kind = HurtCauses::KindOf(foe.actorId),
                      text = GetString(stringId, GetString("MonsterName_" + kind));
    if (IsShown() || !instance().IsNewsAbout(foe, text)) return;
    if (!Settings::CountUpTo(kTimesUntilKnown, "_Told" + stringId)) return;
    instance().ShowToast(text, seconds, 1, &foe);
    if (marks) instance().MarkKindOf(foe, std::ranges::count(instance().asksForFall, stringId) > 0);
}

/// All who have to fall; of others himself and the nearest: ten rings would hide what they speak of.
void BattleToastCanvas::MarkKindOf(const Actor& foe, bool untilTheyFall) {
    constexpr std::size_t kEnough = 2;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const std::string kind = HurtCauses::KindOf(foe.actorId);
    std::vector<MonsterActor*> found;
    for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
        if (monster && HurtCauses::KindOf(monster->actorId) == kind) found.push_back(monster.Get());
    std::ranges::sort(found, {}, [&](const MonsterActor* other) {
        return SquaredLength(other->transform().position() - foe.transform().position());
    });
    if (!untilTheyFall && found.size() > kEnough) found.resize(kEnough);
    for (MonsterActor* monster : found) {
        const Ref<SceneObject> mark =
            battle.GetCachedObject(untilTheyFall ? soughtMark : foeMark, monster->transform().position(), kNoRotation);
        if (!mark) return;
        FollowTransform::Follow(*mark, monster->object(), Vec3(0), true);
        EndsWithOwner::Watch(*mark, *monster);
        if (!untilTheyFall) _marks.push_back(mark);
    }
}

void BattleToastCanvas::OnDisabled() {
    if (const auto order = std::exchange(_usualOrder, std::nullopt)) Need<Canvas>().SetSortOrder(*order);
    for (const Ref<SceneObject>& mark : std::exchange(_marks, {}))
        if (mark) mark->SetActive(false);
}

bool BattleToastCanvas::WasShownLately(const std::string& text) const {
    constexpr double kFight = 30;
    const auto shown = _shown.find(text);
    return shown != _shown.end() && !shown->second.wasCutShort && Time::now() - shown->second.last < kFight;
}

bool BattleToastCanvas::IsNewsAbout(const Actor& foe, const std::string& text, int attackState) const {
    if (BattleInstanceManager::instance().experienceActor) return false;
    const auto shown = _shown.find(text);
    if (shown == _shown.end()) return true;
    const auto& [last, times, wasCutShort] = shown->second;
    if (times > 1) return false;
    return wasCutShort ||
           (!WasShownLately(text) && HurtCauses::instance().HasHurtSince(last, foe.actorId, attackState));
}

void BattleToastCanvas::OnUpdate() {
    if (_foe && (_foe->actorStatus->IsDie() || !IsHeroStanding())) {
        constexpr double kRead = 1.5;
        const auto shown = _shown.find(messageText->text);
        if (shown != _shown.end() && Time::now() - shown->second.last < kRead)
            shown->second.wasCutShort = true;  // the next one tells
        return object().SetActive(false);
    }
    const bool isBossNamed = BossMonsterGaugeCanvas::IsArriving();
    if (isBossNamed && _comesWithBoss) return StandBelowName();
    constexpr double kRead = 1.7;  // the name comes first
    if (std::exchange(_comesWithBoss, false) && Time::now() - _shown[messageText->text].last > kRead)
        return object().SetActive(false);
    if (isBossNamed || LevelUpIndicatorCanvas::IsShow()) {
        if (isBossNamed && _stage != StageManager::instance().playStage) return object().SetActive(false);
        canvasGroup->alpha = 0;
        _waits = true;
        return;
    }
    if (std::exchange(_waits, false))
        FindRoom();
    else
        MakeWay();
    NoticeCanvas::OnUpdate();
}

void BattleToastCanvas::SetHeight(float height) {
    messageText->Need<Rect>().SetHeight(height);
    Rect::Around(*messageText->object().parent())->SetHeight(height);
}

/// Where his gauge will be. There it stays: nobody reads what moves about.
void BattleToastCanvas::StandBelowName() {
    NoticeCanvas::OnUpdate();
    const CanvasGroup& name = *BossMonsterGaugeCanvas::instance().namePlate;
    canvasGroup->alpha = name.alpha * name.object().parent()->Need<CanvasGroup>().alpha;
    if (canvasGroup->alpha == 0) FindRoom();
    _waits = true;  // until nobody is below it
}

/// The feet of somebody whom it would cover there, or who would be nearer to it than so many units.
std::optional<float> BattleToastCanvas::FindCovered(float y, float air) const {
    const float unit = Need<Canvas>().scaleFactor();
    const float half = (Rect::Around(*messageText->object().parent())->height() / 2 + air) * unit;
    for (const FigureOnScreen& figure : FindFigures(unit))
        if (figure.feet.y < y + half && figure.head.y > y - half) return figure.feet.y;
    return std::nullopt;
}

/// Whether a blow will land on the floor that is seen behind it.
bool BattleToastCanvas::IsOnDanger(float y) const {
    if (!WarnedGround::instance().IsAny()) return false;
    const Rect& box = *Rect::Around(*messageText->object().parent());
    const Vec2 half = box.size() * (Need<Canvas>().scaleFactor() / 2);
    return std::ranges::any_of(
        std::initializer_list<Vec2>{{-1, -1}, {0, -1}, {1, -1}, {-1, 1}, {0, 1}, {1, 1}}, [&](const Vec2& corner) {
            const Vec2 pixel = Vec2(box.transform().position().x, y) + half * corner;
            const Ray sight = Camera::main()->ScreenPointToRay(pixel);
            const float way = -sight.origin.y / sight.direction.y;
            return way > 0 && WarnedGround::instance().IsNear(sight.origin + way * sight.direction, 0);
        });
}

/// Below the gauge of a boss, as near over those who fight as neither they nor red ground are behind it; below them
/// where they are up there. None where there is no room.
std::optional<float> BattleToastCanvas::FindHeight() const {
    constexpr float kStep = 8, kAir = 8, kAirAbove = 28, kAirBelow = 40, kCharge = 36;  // units
    constexpr float kNearest = 0.7f, kLowest = 0.35f;  // of the picture: there is the thumb
    const float unit = Need<Canvas>().scaleFactor(), picture = float(Screen::size().y);
    float free = _highest - (BossMonsterChargingCanvas::IsShown() ? kCharge * unit : 0);
    if (!FindCovered(free, kAir)) {
        const float nearest = BossMonsterGaugeCanvas::IsShow() ? kNearest * picture : free;
        for (float y = free; y >= nearest && !FindCovered(y, kAirAbove) && !IsOnDanger(y); y -= kStep * unit) free = y;
        return free;
    }
    const float half = Rect::Around(*messageText->object().parent())->height() / 2;
    while (const std::optional<float> feet = FindCovered(free, kAir)) free = *feet - (half + kAirBelow) * unit;
    return free > kLowest * picture ? std::optional(free) : std::nullopt;
}

/// For whoever comes there. Else it stays where it is: nobody reads what moves about.
void BattleToastCanvas::MakeWay() {
    constexpr float kPace = 1.2f;  // heights of the picture a second
    if (!Camera::main() || !BossMonsterGaugeCanvas::IsShow() || _isInPlaceOfName) return;
    Transform& place = messageText->object().parent()->transform;
    const Vec3 now = place.position();
    if (!FindCovered(now.y, 0) && (now.y >= _highest || !IsOnDanger(now.y))) return;
    const std::optional<float> free = FindHeight();
    if (!free) return FindRoom();
    place.SetPosition({now.x, MoveTowards(now.y, *free, kPace * float(Screen::size().y) * Time::delta()), 0});
}

void BattleToastCanvas::FindRoom() {
    constexpr float kHigher = 36, kGauge = 30;  // right below the gauge of a boss: there is little room over his head
    constexpr float kWidest = 460;
    const float height = std::ceil(messageText->Measure(messageText->Need<FitText>().most).y) + kAboveWords;
    SetHeight(height);
    Transform& place = messageText->object().parent()->transform;
    if (!_usualPlace) _usualPlace = place.localPosition();
    const float higher = kHigher + (BossMonsterGaugeCanvas::IsArriving() ? kGauge : 0);
    place.SetLocalPosition(*_usualPlace + kUp * (higher + (kUsual - height) / 2));
    _highest = place.position().y;
    if (!Camera::main() || BossMonsterGaugeCanvas::IsArriving()) return;  // whoever walks up to him sees him come down
    if (const std::optional<float> free = FindHeight()) return place.SetPosition({place.position().x, *free, 0});
    if (!BossMonsterGaugeCanvas::IsShow()) return;
    const float name = BossMonsterGaugeCanvas::instance().ownerPlate->transform().position().y;
    const float unit = Need<Canvas>().scaleFactor();
    const auto isUpThere = [&](const FigureOnScreen& figure) { return figure.head.y > name - unit * kInName / 2; };
    _isInPlaceOfName = messageText->Measure().x < kWidest && std::ranges::none_of(FindFigures(unit), isUpThere);
    if (!_isInPlaceOfName) return;
    SetHeight(kInName);
    place.SetPosition({place.position().x, name, 0});
}
