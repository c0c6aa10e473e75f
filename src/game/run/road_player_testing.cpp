/*
 * Drives a run by touches alone. Play looks at the scene anew on each call and acts on the first
 * thing that asks for it: windows before choices, choices before foes, foes before the way on.
 * Walking keeps one finger down and drags it, so whatever taps a button lifts it first through
 * StandStill. Answers, perks, the post and the ultimate share one pause in _nextTap; a call that
 * falls into it does nothing, as the next frame asks again. CarefulPlayer judges danger and reach,
 * while the way round walls and water is found here.
 */
#include "game/run/road_player_testing.h"
#include "game/run/light_bearer_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/battle/field/portal.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/wanted_mark.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/screen_joystick.h"
#include "game/battle/targeting_processor.h"
#include "game/lobby/recruit_canvas.h"
#include "game/run/clear_stage_trigger.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/tool_pair.h"
#include "game/run/stolen_light.h"

namespace {

constexpr float kLaidOutFor = 720;  // pixels
constexpr float kBesideLamp = 1.4f;
constexpr const char* kUltimateButton = "SkillSlotCanvas/Slot/SkillSlotIcon";
constexpr const char* kUltimateLesson = "SkillSlotCanvas/Slot/SkillSlotIcon/Tap/First";
constexpr const char* kTieLineButton = "ReturnScrollPointIndicator/Box/Save";
// What most people take when they may choose. All others come after these.
constexpr const char* kLikedPerks[] = {"Parallel", "Repeat", "AtkBest", "AtkSpeedBest", "CritBetter", "MaxHpBest",
                                       "JumpOn",   "Pierce", "Leech",   "ThickCoat",    "LastLight",  "Diagonal"};

// The index in the list is the rank, lower is better, and a perk that isn't listed gets 12, the
// length of the list. Cards are told apart by the name they show, so it is compared with the
// localized text.
std::ptrdiff_t PlaceAmongPerks(const LevelUpIndicatorButton& card) {
    return std::find_if(std::begin(kLikedPerks), std::end(kLikedPerks),
                        [&](const std::string& perk) { return card.nameText->text == GetString("PerkName_" + perk); }) -
           std::begin(kLikedPerks);
}

// The first one that can be touched is answered, so the order decides when several are open. What
// stands before the first slash must be the name of the canvas, as IsWindowOpen compares just
// that.
constexpr const char* kWindowAnswers[] = {"EventInputLockCanvas/Background",
                                          "EventInfoCanvas/Panel",
                                          "OkCanvas/Panel/Yes",
                                          "EquipBoxResultCanvas/Panel/Buttons/Done",
                                          "RandomBoxScreenCanvas/Background",
                                          "CharacterBoxConfirmCanvas/Panel/No",
                                          "CharacterPowerLevelUpCanvas/Panel/No",
                                          "CashShopCanvas/Content/Home",
                                          "MailCanvas/Content/Home",
                                          "ReturnScrollConfirmCanvas/Panel/Yes",
                                          "SwapCanvas/Content/Back"};

/// Pixels in a window of any size.
Vec2 OnScreen(const Vec2& place) {
    // On a screen 1440 pixels wide the factor is 2, and the finger's {360, 260} becomes {720,
    // 520}. Height is scaled by the width too, so distances keep their shape.
    return place * (float(Screen::size().x) / kLaidOutFor);
}

/// Where his finger begins.
Vec2 Finger() {
    return OnScreen({360, 260});
}

/// Nothing of the interface lies there.
bool IsFieldFree(const Vec2& pixel) {
    // The joystick lies under the rest of the interface, so it is what a touch meets where no
    // button or sign covers the field.
    const SceneObject* touched = EventSystem::ObjectAt(pixel);
    return touched && touched->Get<ScreenJoystick>();
}

/// Most windows are closed: looking through the whole scene for each of them would take half of his time.
bool IsWindowOpen(std::string_view button) {
    const std::string_view name = button.substr(0, button.find('/'));
    return std::ranges::any_of(Canvas::all(), [&](const Canvas* canvas) {
        return canvas->object().name == name && canvas->object().activeInHierarchy();
    });
}

template <class T>
Component* FindShown() {
    // Just one candidate per root is looked at: if it is disabled, the search goes on with the
    // next root, not deeper in the same one.
    for (SceneObject* root : Scene::roots())
        if (T* found = root->activeSelf() ? root->GetInChildren<T>() : nullptr; found && found->activeAndEnabled())
            return found;
    return nullptr;
}

template <class T>
std::vector<T*> FindAll() {
    std::vector<T*> all;
    for (SceneObject* root : Scene::roots())
        if (root->activeSelf()) root->GetAllInChildren(all);
    std::erase_if(all, [](const T* one) { return !one->activeAndEnabled(); });
    return all;
}

const WaysideLamps* FindDarkLamp() {
    const std::vector<WaysideLamps*> lamps = FindAll<WaysideLamps>();
    const auto dark =
        std::ranges::find_if(lamps, [](const WaysideLamps* lamp) { return lamp->seconds > 0 && lamp->isDark(); });
    return dark == lamps.end() ? nullptr : *dark;
}

/// To whoever has to fall and sits behind a wall, if it spares a good part of the way.
const Portal* FindPortalToWanted(const Vec3& position) {
    // The way through has to be more than this much shorter. With 2 to the portal and 3 from its
    // exit to the foe, 2 + 3 + 4 = 9, so it is taken when the foe is 12 away and not when he is 9
    // away.
    constexpr float kSpares = 4;
    const auto way = [](const Vec3& from, const Vec3& to) { return Length(Flat(to - from)); };
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->object().GetInChildren<WantedMark>()) continue;
        const Vec3 wanted = Flat(monster->transform().position());
        // Whoever can be reached in a straight line needs no portal.
        if (!TargetingProcessor::CheckWall(position, wanted, 0.3f)) continue;
        for (const Portal* portal : FindAll<Portal>())
            if (way(position, portal->transform().position()) + way(portal->targetPosition, wanted) + kSpares <
                way(position, wanted))
                return portal;
    }
    return nullptr;
}

}  // namespace

void RoadPlayer::Touch(Touch::ePhase phase, const Vec2& position) {
    Input::Feed({.phase = phase, .position = position});
}

/// Round what stands in the way, along the same side of it until it is past.
void RoadPlayer::WalkTowards(const Vec3& place) {
    const Vec3 position = Flat(BattleInstanceManager::instance().fightingActor()->transform().position());
    // While he strays, the goal is ignored, or he would turn back into the corner at once.
    if (Time::now() < _straysUntil) return Walk(_stray);
    const bool isOnRoad = StageManager::Exists() && StageManager::instance().playStage > 0;
    if (isOnRoad && Time::now() > _looksBackAt) {  // caught at a corner?
        // Looked at every two seconds. The place is compared only if the check comes less than a
        // second late: after a pause in walking, say for a fight on the spot, the old place tells
        // nothing about being stuck.
        const bool isCaught = Time::now() < _looksBackAt + 1 && Length(position - _lastPlace) < 0.3f;
        _looksBackAt = Time::now() + 2;
        _lastPlace = position;
        if (isCaught) {
            // Any direction for one second, from the next call on. The other side is tried
            // afterwards, since the one he kept to has led him here.
            _stray = AngleAxis(Random::global().Range(0, 360), kUp) * kForward;
            _straysUntil = Time::now() + 1;
            _side = -_side;
        }
    }
    const Vec3 there = Flat(place) - position;
    const Vec3 way = Normalize(there);
    // From 3 away he looks 1.5 ahead, from 5 the full 2. At 1.5 or nearer nothing is left to look
    // at, the loop is skipped and he walks straight on.
    const float sight = std::min(Length(there) - 1.5f, 2.f);  // what it goes to may itself be a wall
    // Straight ahead first, then 15 degrees to the side he keeps to, 15 to the other, and so on up
    // to 135. The smallest turn that is free of walls and water wins.
    for (float angle = 0; angle < 150 && sight > 0; angle += 15)
        for (const float side : {_side, -_side}) {
            const Vec3 around = AngleAxis(angle * side, kUp) * way;
            const Vec3 seen = position + around * sight;
            if (TargetingProcessor::CheckWall(position, seen, 0.3f) || IsWaterBetween(position, seen)) continue;
            // Kept for the next frames, else he would swing to and fro before a wide wall. Walking
            // straight leaves it as it was.
            if (angle > 0) _side = side;
            return Walk(around);
        }
    // Blocked all round: he pushes straight on until the look back above finds him caught.
    Walk(way);
}

void RoadPlayer::Walk(const Vec3& way) {
    // Only a new touch needs a free spot. A finger that is already down keeps steering even when
    // something appears beneath it.
    if (!Input::Finger() && !IsFieldFree(Finger())) return;
    if (!Input::Finger()) Touch(Touch::ePhase::Down, Finger());
    // The ground's x and z become the screen's x and y. A way of length 1 drags the finger by 90
    // pixels of the layout.
    Touch(Touch::ePhase::Move, Finger() + OnScreen(Vec2(way.x, way.z) * 90.f));
}

void RoadPlayer::StandStill() {
    if (Input::Finger()) Touch(Touch::ePhase::Up, Finger());
}

void RoadPlayer::TapPost() {
    const Vec3 post = GatePillar::instance().transform().position();
    const Vec2 pixel(Camera::main()->WorldToScreenPoint(post + kUp));
    if (!IsFieldFree(pixel)) return WalkTowards(post);  // out of the picture, or hidden by a sign
    // The finger that steers has to be up before another touch can begin on the post.
    StandStill();
    if (Time::now() < _nextTap) return;
    _nextTap = Time::now() + 1;
    Touch(Touch::ePhase::Down, pixel);
    Touch(Touch::ePhase::Up, pixel);
}

void RoadPlayer::LeaveResult() {
    StandStill();
    const BattleResultCanvas& page = BattleResultCanvas::instance();
    // Home is taken if it is offered and he doesn't follow gold, otherwise the other exit.
    const Ref<SceneObject>& exit =
        page.homeObject->activeSelf() && !followsGold ? page.homeObject : page.exitGroupObject;
    const bool isAsked = page.toolPair->object().activeInHierarchy() && page.toolPair->isOpen();
    const SceneObject& next = isAsked ? *page.toolPair->heldObjects.front()->parent() : *exit;  // what he has won
    // Tapped only when the button itself is what lies under its middle, so nothing that covers it
    // is hit instead.
    if (next.activeInHierarchy() && EventSystem::ObjectAt(Hand::PixelOf(next)) == &next) Hand::Tap(Hand::PixelOf(next));
}

void RoadPlayer::ChoosePerk() {
    StandStill();
    if (Time::now() < _nextTap) return;
    _nextTap = Time::now() + 1;
    std::vector<LevelUpIndicatorButton*> cards;
    LevelUpIndicatorCanvas::instance().object().GetAllInChildren(cards);
    std::erase_if(cards, [](const LevelUpIndicatorButton* card) { return !card->activeAndEnabled(); });
    // Among equals min_element keeps the first, so when no card is a liked one, the first card is
    // taken.
    const auto best = std::min_element(cards.begin(), cards.end(), [](const auto* one, const auto* other) {
        return PlaceAmongPerks(*one) < PlaceAmongPerks(*other);
    });
    if (best != cards.end()) Hand::Tap(Hand::PixelOf((*best)->object()));
}

void RoadPlayer::Answer(const std::string& button) {
    StandStill();
    // The finger is lifted even during the pause, so he stands while he waits for the next tap.
    if (Time::now() < _nextTap) return;
    _nextTap = Time::now() + 1;
    Hand::Click(button);
}

/// Whoever grows on his way lets the button do that.
void RoadPlayer::SetOutAs(const std::string& choice) {
    const std::string grow = choice + "Grow";
    Answer(TestScene::IsShown(grow) ? grow : choice);
}

bool RoadPlayer::AnswerWindow() {
    const auto* shown = std::find_if(std::begin(kWindowAnswers), std::end(kWindowAnswers), [](const char* button) {
        // The cheap look at the open canvases comes first and spares the search for a button in
        // most cases.
        return IsWindowOpen(button) && TestScene::IsShown(button) && Hand::CanTouch(*TestScene::Find(button));
    });
    if (shown == std::end(kWindowAnswers)) return false;
    Answer(*shown);
    // True also when the tap was held back by the pause: the window is still open, and nothing
    // behind it may be played.
    return true;
}

/// The buttons come once he was seen.
bool RoadPlayer::AnswerNewHero() {
    if (!RecruitCanvas::IsShown()) return false;
    const std::string home = "RecruitCanvas/Top/Home", stay = "RecruitCanvas/Panel/Choice/Stay";
    // The page is up but its buttons can't be touched yet. True keeps Play from going on to the
    // field meanwhile.
    if (!TestScene::IsShown(stay) || !Hand::CanTouch(*Hand::Find(stay))) return StandStill(), true;
    !followsGold&& TestScene::IsShown(home) ? Answer(home) : SetOutAs(stay);
    return true;
}

void RoadPlayer::Play() {
    // These returns are an order of precedence. What lies over the field comes first, since a
    // touch meant for the field would land on it.
    if (AnswerWindow()) return;
    if (LightBearerCanvas::IsShown())
        return SetOutAs(std::string("LightBearerCanvas/Panel/Choice/") + (followsGold ? "Lead" : "Stay"));
    if (BattleResultCanvas::IsShown()) return LeaveResult();
    if (AnswerNewHero()) return;
    if (LevelUpIndicatorCanvas::IsShow()) return ChoosePerk();
    if (FullscreenYesNoCanvas::IsShow()) return Answer("FullscreenYesNoCanvas/Panel/Answers/No");
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    if (!hero) return;
    // The eyes belong to one hero, so they are made anew when another one fights. That happens
    // before Fight or UseUltimate can run, which rely on both members being set.
    if (hero != _hero) _eyes = std::make_unique<CarefulPlayer>(*hero, _care);
    _hero = hero;
    const Vec3 position = hero->transform().position();
    const auto distance = [&](const Component& to) { return Length(Flat(to.transform().position() - position)); };

    const MonsterActor* nearest = nullptr;
    bool isAnyHidden = false;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        // A foe under this affector is not taken as a target, but he still counts, so the road
        // isn't held to be clear.
        const bool isHidden = monster && OnOffColliderAffector::IsActive(*monster->affectorProcessor);
        isAnyHidden |= isHidden;
        if (monster && !isHidden && (!nearest || distance(*monster) < distance(*nearest))) nearest = monster.Get();
    }
    // Whoever is rooted uses his ultimate at most, and doesn't go anywhere while a foe is left.
    if (_care.rooted && (nearest || isAnyHidden)) {
        if (!nearest || !UseUltimate(*nearest)) StandStill();
        return;
    }
    if (!nearest && isAnyHidden) return WalkTowards(FindShown<OnOffColliderArea>()->transform().position());
    // Goes before fighting. Once he is within 1.4 of the lamp the search goes on below, so he can
    // fight beside it.
    if (const WaysideLamps* lamp = FindDarkLamp(); lamp && distance(*lamp) > kBesideLamp)
        return WalkTowards(lamp->transform().position());
    if (const Portal* portal = nearest ? FindPortalToWanted(position) : nullptr) {
        constexpr float kInPortal = 0.8f;
        // Inside the portal he waits instead of walking through it.
        return distance(*portal) > kInPortal ? WalkTowards(portal->transform().position()) : StandStill();
    }
    if (nearest) return Fight(*nearest);
    // He stays until this is gone, before he looks for the line, the post or any other goal.
    if (BattleInstanceManager::instance().experienceActor) return StandStill();
    // Without a lifeline to spend the button is passed over, or he would tap it again and again
    // and never reach the post.
    if (CurrencyData::instance().returnScroll > 0 && TestScene::IsShown(kTieLineButton) &&
        Hand::CanTouch(*Hand::Find(kTieLineButton)))
        return Answer(kTieLineButton);
    if (GatePillar::IsShown()) return TapPost();
    Component* goal = FindShown<PowerSource>();
    if (!goal) goal = FindShown<ClearStageTrigger>();
    if (goal) return WalkTowards(goal->transform().position());
    StandStill();
}

/// As soon as it is ready, among several foes or before a boss.
bool RoadPlayer::UseUltimate(const MonsterActor& monster) {
    // Among ordinary foes at least three must be alive.
    const bool worthIt = monster.bossMonster || BattleInstanceManager::instance().GetLiveMonsterList().size() > 2;
    if (!worthIt || _hero->actorStatus->GetSPRatio() < 1 || !TestScene::IsShown(kUltimateButton)) return false;
    const float distance = Length(Flat(monster.transform().position() - _hero->transform().position()));
    // False lets Fight walk nearer first.
    if (distance > _hero->playerAI->currentAttackRange()) return false;
    StandStill();
    constexpr double kFindsButton = 1.2;
    // The exchange lets the delay start only once, when the lesson is first seen. It runs on
    // unscaled time, so a slowed game doesn't stretch it.
    if (TestScene::IsShown(kUltimateLesson) && !std::exchange(_sawLesson, true))
        _pressesAt = Time::unscaledNow() + kFindsButton;
    // True without a tap: he stands and waits, and Fight must not walk off with him.
    if (Time::now() < _nextTap || Time::unscaledNow() < _pressesAt) return true;
    _nextTap = Time::now() + 0.5;
    Hand::Click(kUltimateButton);
    return true;
}

/// Goes to where it can be struck, around walls, and stands still there.
void RoadPlayer::Fight(const MonsterActor& monster) {
    if (UseUltimate(monster)) return;
    // A ready ultimate goes even before this, but stepping out of danger comes before any
    // approach.
    if (const Vec3 way = _eyes->WayOutOfDanger(); way != Vec3(0)) return Walk(way);
    const Vec3 position = _hero->transform().position(), target = Flat(monster.transform().position());
    if (!TargetingProcessor::CheckWall(position, target, 0.3f)) {
        const Vec3 way = _eyes->WayToStrike();
        if (way == Vec3(0)) return StandStill();
        // The straight way is blocked by water alone, so the path below has to lead him round it.
        if (!IsWaterBetween(position, target)) return Walk(way);
    }
    std::vector<Vec3> corners;
    if (Navigation::FindPath(position, target, monster.pathFinderController->agent()->agentTypeId, corners) !=
        ePath::None)
        for (const Vec3& corner : corners)
            if (Length(Flat(corner - position)) > 0.3f) return WalkTowards(corner);
    WalkTowards(target);
}

bool RoadPlayer::PlayUntil(const std::function<bool()>& condition, float seconds) {
    return _scene.RunUntil(
        [&] {
            // Asked before he plays, so the frame in which it comes true gets no further touch
            // from him.
            if (condition()) return true;
            Play();
            return false;
        },
        seconds);
}
