#include "game/battle/gauges/battle_toast_canvas.h"

#include <algorithm>
#include <vector>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kTwoLines = 96, kOneLine = 56;
constexpr float kInName = 40;  // he has a line there

/// The hero, and who is fought.
std::vector<FigureOnScreen> FindFigures() {
    std::vector<FigureOnScreen> figures;
    if (!Camera::main()) return figures;
    if (const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor) figures.emplace_back(*hero);
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->bossMonster) figures.emplace_back(*monster);
    return figures;
}

/// Whether a blow will land on the floor that is seen there.
bool IsOnDanger(const Vec2& middle, const Vec2& half) {
    if (!WarnedGround::instance().IsAny()) return false;
    for (const Vec2 corner : {Vec2(-1, -1), Vec2(0, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(0, 1), Vec2(1, 1)}) {
        const Ray sight = Camera::main()->ScreenPointToRay(middle + half * corner);
        if (sight.direction.y >= 0) continue;
        const Vec3 floor = sight.origin - sight.direction * (sight.origin.y / sight.direction.y);
        if (WarnedGround::instance().IsNear(floor, 0)) return true;
    }
    return false;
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
    if (marks) instance().MarkAllOf(kind, std::ranges::count(instance().asksForFall, stringId) > 0);
}

void BattleToastCanvas::MarkAllOf(const std::string& kind, bool untilTheyFall) {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList()) {
        if (!monster || HurtCauses::KindOf(monster->actorId) != kind) continue;
        const Ref<SceneObject> mark =
            battle.GetCachedObject(untilTheyFall ? soughtMark : foeMark, monster->transform().position(), kNoRotation);
        if (!mark) return;
        FollowTransform::Follow(*mark, monster->object(), Vec3(0), true);
        EndsWithOwner::Watch(*mark, *monster);
        if (!untilTheyFall) _marks.push_back(mark);
    }
}

void BattleToastCanvas::OnDisabled() {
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
    constexpr double kRead = 1.9;  // the name comes first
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

/// And below his gauge. There it stays: nobody reads what moves about.
void BattleToastCanvas::StandBelowName() {
    NoticeCanvas::OnUpdate();
    const CanvasGroup& name = *BossMonsterGaugeCanvas::instance().namePlate;
    canvasGroup->alpha = name.alpha * name.object().parent()->Need<CanvasGroup>().alpha;
    if (canvasGroup->alpha == 0) FindRoom();
    _waits = true;  // until nobody is below it
}

/// The nearest to those who fight that lies neither on them nor on red ground, and not below `from`; at most `highest`.
float BattleToastCanvas::FindHeight(float from, float highest) const {
    constexpr float kAir = 64, kStep = 8;  // units: over the hero stands his health
    const Rect& box = *Rect::Around(*messageText->object().parent());
    const Vec2 middle(box.transform().position());
    const float unit = box.transform().TransformPoint(kUp).y - middle.y;
    const Vec2 half = box.size() * (unit / 2);
    const std::vector<FigureOnScreen> figures = FindFigures();
    const auto isFree = [&](float y) {
        return std::ranges::all_of(figures, [&](const auto& one) { return one.head.y + kAir * unit < y - half.y; }) &&
               !IsOnDanger({middle.x, y}, half);
    };
    while (from < highest && !isFree(from)) from += kStep * unit;
    return std::min(from, highest);
}

/// Whoever comes towards it pushes it up.
void BattleToastCanvas::MakeWay() {
    constexpr float kPace = 1.2f;  // heights of the picture a second
    if (_highest <= 0 || !Camera::main()) return;
    Transform& place = messageText->object().parent()->transform;
    const float now = place.position().y, height = float(Screen::size().y);
    const float wanted = FindHeight(now, _highest);
    if (wanted > now) place.SetPosition({place.position().x, MoveTowards(now, wanted, kPace * height * Time::delta()), 0});
}

void BattleToastCanvas::FindRoom() {
    constexpr float kHigher = 36;  // right below the gauge of a boss: there is little room over his head
    constexpr float kWidest = 460, kAir = 8, kAirBelow = 40;
    const float width = messageText->Measure().x;
    const float height = width <= messageText->Need<FitText>().most ? kOneLine : kTwoLines;
    SetHeight(height);
    _highest = 0;
    Transform& place = messageText->object().parent()->transform;
    if (!_usualPlace) _usualPlace = place.localPosition();
    place.SetLocalPosition(*_usualPlace + kUp * (kHigher + (kTwoLines - height) / 2));
    const std::vector<FigureOnScreen> figures = FindFigures();
    if (figures.empty()) return;
    const float middle = place.position().y;
    const float unit = place.TransformPoint(kUp).y - middle, half = unit * (height / 2 + kAir);
    const auto covers = [half](float y, const FigureOnScreen& figure) {
        return figure.feet.y < y + half && figure.head.y > y - half;
    };
    if (BossMonsterGaugeCanvas::IsArriving()) return;  // whoever walks up to him sees him come down the picture
    constexpr float kLowest = 0.35f;                   // of the picture: there is the thumb
    float free = middle;
    for (auto there = figures.begin(); there != figures.end();) {
        there = std::ranges::find_if(figures, [&](const FigureOnScreen& figure) { return covers(free, figure); });
        if (there != figures.end()) free = there->feet.y - unit * (height / 2 + kAirBelow);
    }
    if (free == middle && BossMonsterGaugeCanvas::IsShow()) {
        constexpr float kNear = 0.7f;  // of the picture: between them lies what they throw
        _highest = middle;
        free = FindHeight(std::min(kNear * float(Screen::size().y), middle), middle);
    }
    if (free > kLowest * float(Screen::size().y)) return place.SetPosition({place.position().x, free, 0});
    const float name =
        BossMonsterGaugeCanvas::IsShow() ? BossMonsterGaugeCanvas::instance().ownerPlate->transform().position().y : 0;
    const auto isUpThere = [&](const FigureOnScreen& figure) { return figure.head.y > name - unit * kInName / 2; };
    _isInPlaceOfName = name > 0 && width < kWidest && std::ranges::none_of(figures, isUpThere);
    if (!_isInPlaceOfName) return;
    SetHeight(kInName);
    place.SetPosition({place.position().x, name, 0});
}
