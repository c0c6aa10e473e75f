// Successive pictures of one great moment of the real game, and what is heard meanwhile: the way to judge how much
// weight it has.
//
//     build/release/film_strip FOLDER MOMENT [WIDTH HEIGHT [FRAMES A SECOND [GAP [PICTURES [CHAPTER STAGE [HERO
//     [SKILL...]]]]]]]
//
// A moment such as "boss/Toll" is an attack of the boss who waits there, a hero such as "Actor2103", a skill such as
// "Pierce". "result" and "fallen" are the page after a run, "found" with these tools in the place of skills, "wayon"
// leads from there onto the next road, "join" is who comes at the end of that chapter or at that lamp, or the
// hero who is named, "trial" his first fight, "boxtrial" that of a hero out of a box, "well" where a lifeline is tied,
// "lifeline" what it does; "bites" strike whoever stands still; in a "lastingfight" hardly anybody falls, so that all
// skills fly at once. Chapter "6fog" is the sixth in its fog; there only the stages 1 and 7 can be visited, others with
// a map: "6/BossBasin8GaleMoth". "Actor2103:16" is that hero at level 16, with what he wears by then.
#include <cstdio>
#include <map>

#include "data/actor_rows.h"
#include "data/drops.h"
#include "data/json.h"
#include "data/stage_rows.h"
#include "engine/animation/animator.h"
#include "engine/ui/events/hand.h"
#include "film.h"
#include "game/account/character_data.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/lobby/hero_trial_canvas.h"
#include "game/lobby/recruit_canvas.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/swap_canvas.h"
#include "game/run/visit_testing.h"
#include "game/shop/boxes/character_box_show_canvas.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

Ref<PlayerActor>& Hero() {
    return BattleInstanceManager::instance().playerActor;
}

MonsterActor* Foe(bool boss) {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && (!boss || monster->bossMonster)) return monster.Get();
    return nullptr;
}

/// The next blow fells each.
void WeakenFoes() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster) monster->actorStatus->AddHP(1 - monster->actorStatus->GetHP());
}

float FoesHp() {
    float sum = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster) sum += monster->actorStatus->GetHP();
    return sum;
}

int Stage() {
    return StageManager::Exists() ? StageManager::instance().playStage : 0;
}

// ---- On the Landing

void EnterLanding(Film& film) {
    Hand::Tap(Vec2(film.order.size) * Vec2(0.5f, 0.12f));  // the title goes
    film.Pass(150, false);
}

bool ShootHero(Film& film) {
    EnterLanding(film);
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxShowCanvas", [&film] {
        const std::string& hero = film.order.hero;
        CharacterBoxShowCanvas::instance().ShowCanvas(hero.empty() ? "Actor0104" : hero, {});
    });
    return film.Shoot(false, &CharacterBoxShowCanvas::IsShown);
}

/// Of somebody out of a box, at the end of the road ahead.
bool ShootBoxTrial(Film& film) {
    EnterLanding(film);
    SceneNews::heroTried(film.order.hero.empty() ? "Actor0104" : film.order.hero);
    return film.Shoot(true, &HeroTrialCanvas::IsShown);
}

bool ShootBox(Film& film) {
    const bool tools = film.order.moment.starts_with("boxtools");
    EnterLanding(film);
    RandomBoxScreenCanvas::Reveal(tools ? RandomBoxScreenCanvas::Equip8 : RandomBoxScreenCanvas::Character,
                                  DropProcessor::DropReward(tools ? DropIds::kEquipBox8 : DropIds::kCharacterBox),
                                  [] {});
    film.Pass(240, false);
    if (!film.order.moment.ends_with("wait")) RandomBoxScreenCanvas::instance().OnClickBackground();
    return film.Shoot(false);
}

/// That of the day, with a hero if one is named, or the pay for an errand: it opens by itself.
bool ShootChest(Film& film) {
    constexpr int kPay = 250;
    const bool isErrand = film.order.moment == "errand";
    EnterLanding(film);
    CurrencyData::instance().gold += isErrand ? kPay : 0;
    const Ref<DropProcessor> reward = DropProcessor::DropReward(isErrand ? DropIds::kQuestGold : DropIds::kDailyBox);
    if (!film.order.hero.empty()) DropManager::instance().AddOrigin(film.order.hero);
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, reward, [isErrand] {
        if (isErrand) CurrencyBoxResultCanvas::Show(kPay, 0, 0, false, true);
    });
    return film.Shoot(false);
}

bool ShootFlats(Film& film) {
    FlatsPlayer walker(film.scene);
    if (!walker.Enter() || !walker.ChooseLevel(true)) return false;
    walker.FightUntil([] { return Foe(false); }, 20);
    for (int i = 0; i < film.order.pictures; ++i) {
        film.TakePicture(i, float(i) * film.order.gap);
        walker.FightUntil([] { return false; }, film.order.gap);
    }
    return true;
}

bool ShootResult(Film& film) {
    film.Pass(60, true);
    DropManager::instance().AddDropGold(640);
    DropManager::instance().AddDropSeal(4);
    const bool won = film.order.moment == "result";
    StageManager& stage = StageManager::instance();
    stage.playStage = won ? stage.GetCurrentMaxStage() : std::min(9, stage.GetCurrentMaxStage());
    stage.currentStageTableData =
        TableDataManager::instance().FindStageTableData(stage.playChapter, stage.playStage, film.order.fog);
    if (!won) Hero()->actorStatus->SetHpRatio(0);
    std::vector<std::string> found = film.order.tools;
    if (won && stage.playChapter > 0)  // on the first road nobody finds any
        found = {DropManager::instance().GetPrizeEquipId(), "Equip0101"};
    Json tools = Json::Array();
    for (const std::string& tool : found)
        tools.Add(Json::Object({{"ItemId", tool}, {"CustomData", Json::Object({{"mainOp", "99999"}})}}));
    const std::string granted = found.empty() ? "" : Json::Object({{"ItemGrantResults", tools}}).Dump();
    BattleResultCanvas::instance().RefreshChapterInfo(granted);
    if (!found.empty()) TimeSpaceData::instance().OnRecvGrantEquip(granted, 0);
    film.Pass(1, false);
    return film.Shoot(false);
}

/// From the golden button of that page into the next road, with the levels that he can pay.
bool ShootWayOn(Film& film) {
    if (!film.player.PlayUntil([] { return Stage() == 1; }, 60)) return false;
    film.Pass(60, true);
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    ++PlayerData::instance().highestPlayChapter;
    PlayerData::instance().sharedDailyBoxOpened = true;
    BattleResultCanvas::instance().RefreshChapterInfo("");
    film.Pass(int(3 / film.order.step), false);
    for (int i = 0; i < 10; ++i) {  // portraits take some pictures
        film.Pass(1, false);
        film.album.painter().Paint();
    }
    film.TakePicture(-1, 0);
    if (!BattleResultCanvas::instance().walksOn()) return false;
    BattleResultCanvas::instance().OnClickExitButton();
    return film.Shoot(true, [] { return true; });
}

/// What follows the first clear of a chapter, or a walk that ends at a lamp of Open Water.
bool ShootJoining(Film& film) {
    if (!film.order.hero.empty()) {
        EnterLanding(film);
        RecruitCanvas::Introduce(film.order.hero);
        return film.Shoot(false);
    }
    const auto& [chapter, stage] = std::pair(film.order.chapter, film.order.stage);
    EnterRun(film.scene);
    OpenChapter(film.scene, chapter, film.order.fog);
    if (const ActorTableData* met = PlayerData::instance().FindWhoWaits(chapter, stage)) {
        film.Pass(60, true);
        EventManager::instance().OnEventLampsLit(chapter, Json::Object({{met->actorId, "film"}}).Dump());
        BattleResultCanvas::instance().RefreshChapterInfo("");
    } else {
        VisitStage(film.scene, StageManager::instance().GetCurrentMaxStage());
        if (!film.player.PlayUntil([] { return Foe(true); }, 20)) return false;
        WeakenFoes();
    }
    const bool isTrial = film.order.moment == "trial";
    if (!film.player.PlayUntil(isTrial ? &HeroTrialCanvas::IsShown : &RecruitCanvas::IsShown, 60)) return false;
    return film.Shoot(isTrial);
}

// ---- In a fight

/// Fights are filmed as they are for those who come that far. He only has more patience.
void Strengthen() {
    ArmHero(*StageManager::instance().currentStageTableData, 3);
}

bool ShootAttackOfBoss(Film& film) {
    if (!Foe(true)) return false;
    for (Actor* fighter : {static_cast<Actor*>(Foe(true)), static_cast<Actor*>(Hero().Get())})  // nobody falls
        ChangeActorStatusAffector::Add(*fighter, eActorStatus::AttackAddRate, -0.98f);
    ChangeActorStatusAffector::Add(*Foe(true), eActorStatus::MaxHpAddRate, 100);
    Foe(true)->actorStatus->SetHpRatio(1);
    Foe(true)->EnableAI(false);
    film.Pass(330, true);  // it ends what it does
    Foe(true)->transform().LookAt(Hero()->transform().position());
    Foe(true)->actionController->animator->CrossFade(Animator::Hash(film.order.moment.substr(5)), 0.05f);
    return film.Shoot(true);
}

bool ShootBlow(Film& film) {
    if (film.order.moment == "crit") ChangeActorStatusAffector::Add(*Hero(), eActorStatus::CriticalRate, 1);
    if (film.order.moment == "kill") WeakenFoes();
    return film.Shoot(true, [hp = FoesHp()] { return FoesHp() < hp; });
}

bool ShootHurt(Film& film) {
    if (film.order.moment == "defeat") {
        ChangeActorStatusAffector::Add(*Hero(), eActorStatus::AttackAddRate, -0.98f);
        Hero()->actorStatus->AddHP(1 - Hero()->actorStatus->GetHP());
    }
    film.player.StandStill();
    return film.Shoot(false, [hp = Hero()->actorStatus->GetHP()] { return Hero()->actorStatus->GetHP() < hp; });
}

bool ShootUltimate(Film& film) {
    Hero()->actorStatus->AddSP(1000);
    film.Pass(20, true);
    return film.Shoot(true, [] { return Hero()->actorStatus->GetSPRatio() < 1; });
}

bool ShootEndOfBoss(Film& film) {
    film.Pass(120, true);
    const Ref<MonsterActor> foe = Foe(true);
    WeakenFoes();
    return film.Shoot(true, [&] { return !foe || foe->actorStatus->IsDie(); });
}

bool ShootPost(Film& film) {
    WeakenFoes();
    if (film.order.moment == "post") return film.Shoot(true, [] { return !Foe(false); });
    if (!film.player.PlayUntil([] { return GatePillar::IsShown(); }, 30)) return false;
    if (film.order.moment == "next") return film.Shoot(true, [] { return GatePillar::instance().processing(); });
    film.player.StandStill();
    PlayerData::instance().AddNewCharacter("Actor1005", "", 1, false);
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", {});
    film.Pass(80, false);
    for (int i = 0; i < 10; ++i) {  // portraits take some pictures
        film.Pass(1, false);
        film.album.painter().Paint();
    }
    film.TakePicture(-1, 0);
    SwapCanvas::instance().OnClickYesButton();
    return film.Shoot(false, [] { return !SwapCanvas::IsShown(); });
}

bool ShootFight(Film& film) {
    return film.Shoot(true);
}

/// As it looks late in a walk: nobody falls, so that all skills are seen at once.
bool ShootLastingFight(Film& film) {
    constexpr float kUntilAllFly = 3, kTough = 1e6f;
    const auto fight = [&](float seconds) {
        for (float left = seconds; left > film.order.step / 2; left -= film.order.step) {
            for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
                if (!monster) continue;
                if (monster->actorStatus->GetValue(eActorStatus::MaxHpAddRate) < kTough)
                    ChangeActorStatusAffector::Add(*monster, eActorStatus::MaxHpAddRate, kTough);
                monster->actorStatus->SetHpRatio(1);
            }
            Hero()->actorStatus->SetHpRatio(1);
            film.Pass(1, true);
        }
    };
    fight(kUntilAllFly);
    film.sound.Forget();
    for (int i = 0; i < film.order.pictures; ++i) {
        film.TakePicture(i, float(i) * film.order.gap);
        fight(film.order.gap);
    }
    return true;
}

/// What he sees who steps aside from nobody.
bool ShootBites(Film& film) {
    constexpr float kUntilTheyCome = 2;
    ChangeActorStatusAffector::Add(*Hero(), eActorStatus::AttackAddRate, -0.98f);
    film.player.StandStill();
    film.Pass(int(kUntilTheyCome / film.order.step), false);
    return film.Shoot(false);
}

bool ShootArrival(Film& film) {
    return film.Shoot(false);
}

bool ShootLevel(Film& film) {
    return film.Shoot(true, [] { return StageManager::instance().playerLevel() > 1; });
}

/// He is offered one at a well, or falls behind it and comes back.
bool ShootLifeline(Film& film) {
    constexpr int kWell = 9;  // before the middle boss
    EnterRun(film.scene);
    VisitStage(film.scene, kWell);
    if (film.order.moment == "well")
        return film.Shoot(true, [] { return TestScene::IsShown("ReturnScrollPointIndicator/Box/Save"); });
    if (!film.player.PlayUntil([] { return Stage() > kWell && Foe(true); }, 30)) return false;
    ChangeActorStatusAffector::Add(*Hero(), eActorStatus::AttackAddRate, -0.98f);
    film.Pass(60, true);
    Foe(true)->actorStatus->SetHpRatio(0.4f);
    film.player.StandStill();
    Hero()->actorStatus->AddHP(-Hero()->actorStatus->GetHP());
    return film.Shoot(true);
}

/// Onto the wanted stage, until somebody is there to fight.
bool EnterFight(Film& film) {
    const Order& order = film.order;
    EnterRun(film.scene);
    OpenChapter(film.scene, order.chapter, order.fog);
    if (!order.hero.empty()) TakeHero(film.scene, order.hero);
    for (const std::string& skill : order.skills) Hero()->skillProcessor->AddLevelPack(skill, false, 0);
    if (order.map.empty())
        VisitStage(film.scene, order.stage);
    else
        VisitMap(film.scene, order.map.substr(1), order.stage);
    if (!film.player.PlayUntil([&] { return Hero() && Foe(order.boss) && Stage() > 0; }, 20)) return false;
    if (order.chapter > 1 && order.moment != "hurt" && order.moment != "defeat") Strengthen();
    if (order.level > 0) PlayerData::instance().GetCharacterData(Hero()->actorId)->powerLevel = order.level;
    if (order.moment != "bossin" && order.moment != "lastingfight") film.Pass(90, true);
    return true;
}

constexpr const char* kFighter = "new";

struct Moment {
    const char* account;
    bool (*shoot)(Film& film);
};

const std::map<std::string, Moment> kMoments{
    {"hero", {"loft", &ShootHero}},
    {"box", {"veteran", &ShootBox}},
    {"boxwait", {"veteran", &ShootBox}},
    {"boxtools", {"veteran", &ShootBox}},
    {"boxtoolswait", {"veteran", &ShootBox}},
    {"flats", {"fog", &ShootFlats}},
    {"result", {kFighter, &ShootResult}},
    {"fallen", {kFighter, &ShootResult}},
    {"found", {kFighter, &ShootResult}},
    {"wayon", {"loft", &ShootWayOn}},
    {"fight", {kFighter, &ShootFight}},
    {"lastingfight", {kFighter, &ShootLastingFight}},
    {"bites", {kFighter, &ShootBites}},
    {"bossin", {kFighter, &ShootArrival}},
    {"bossfight", {kFighter, &ShootFight}},
    {"boss/", {kFighter, &ShootAttackOfBoss}},
    {"hit", {kFighter, &ShootBlow}},
    {"crit", {kFighter, &ShootBlow}},
    {"kill", {kFighter, &ShootBlow}},
    {"hurt", {kFighter, &ShootHurt}},
    {"defeat", {kFighter, &ShootHurt}},
    {"ultimate", {kFighter, &ShootUltimate}},
    {"bossout", {kFighter, &ShootEndOfBoss}},
    {"win", {kFighter, &ShootEndOfBoss}},
    {"level", {kFighter, &ShootLevel}},
    {"post", {kFighter, &ShootPost}},
    {"next", {kFighter, &ShootPost}},
    {"change", {kFighter, &ShootPost}},
    {"chest", {"loft", &ShootChest}},
    {"errand", {"loft", &ShootChest}},
    {"join", {"fog", &ShootJoining}},
    {"trial", {"fog", &ShootJoining}},
    {"boxtrial", {"veteran", &ShootBoxTrial}},
    {"well", {"veteran", &ShootLifeline}},
    {"lifeline", {"veteran", &ShootLifeline}},
};

}  // namespace

int main(int count, char** arguments) {
    const std::string name = count > 2 ? arguments[2] : "";
    const auto moment = kMoments.find(name.starts_with("boss/") ? "boss/" : name);
    if (moment == kMoments.end()) {
        std::puts("film_strip FOLDER MOMENT [WIDTH HEIGHT [FRAMES A SECOND [GAP [PICTURES [CHAPTER STAGE [HERO ...");
        std::printf("moments:");
        for (const auto& [each, how] : kMoments) std::printf(" %s", each.c_str());
        return std::puts(""), 1;
    }
    const Order order(count, arguments);
    const auto [account, shoot] = moment->second;
    Film film(order, account);
    if ((account != kFighter || EnterFight(film)) && shoot(film)) return 0;
    std::printf("%s: it did not come\n", name.c_str());
    return 1;
}
