// Successive pictures of one great moment of the real game: the way to judge how much weight it has.
//
//     build/release/film_strip FOLDER MOMENT [WIDTH HEIGHT [FRAMES A SECOND [GAP [PICTURES [CHAPTER STAGE [HERO
//     [KNACK...]]]]]]]
//
// A moment such as "boss/Toll" is an attack of the boss who waits there, a hero such as "Actor2103", a knack such as
// "Pierce". "result" and "fallen" are the page after a run. Chapter "6fog" is the sixth in its fog; there only
// the stages 1 and 7 can be visited.
#include <cstdio>
#include <map>

#include "album.h"
#include "data/drops.h"
#include "data/stage_rows.h"
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"
#include "game/run/swap_canvas.h"
#include "game/run/visit_testing.h"
#include "game/shop/boxes/character_box_show_canvas.h"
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

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return std::puts("film_strip FOLDER MOMENT [WIDTH HEIGHT [FRAMES A SECOND [GAP [PICTURES]]]]"), 1;
    const std::string moment = arguments[2];
    const auto number = [&](int i, float otherwise) { return count > i ? std::stof(arguments[i]) : otherwise; };
    const int width = int(number(3, 540)), height = int(number(4, 960));
    const float step = 1 / number(5, 60), gap = number(6, 0.1f);
    const int pictures = int(number(7, 8));
    Album album(arguments[1], {width, height});

    const bool lobby = moment.starts_with("box") || moment.starts_with("hero");
    const bool flats = moment == "flats", result = moment == "result" || moment == "fallen";
    TestScene scene(moment == "hero" || result ? "loft" : lobby ? "veteran" : flats ? "fog" : "new");
    Screen::SetSizeWithoutWindow({width, height});
    RoadPlayer player(scene);
    const auto pass = [&](bool plays) {
        if (plays) player.Play();
        scene.Frames(1, step);
    };
    const auto until = [&](float seconds, auto condition) {
        const bool came = player.PlayUntil(condition, seconds);
        if (!came) std::printf("%s: it did not come\n", moment.c_str());
        return came;
    };
    const auto stage = [] { return StageManager::Exists() ? StageManager::instance().playStage : 0; };
    const auto inFight = [&] { return Hero() && Foe(false) && stage() > 0; };
    const auto takePicture = [&](int i, float time) {
        char name[32];
        std::snprintf(name, sizeof name, "%02d_%04.0f", i, double(time * 100));
        album.Keep(name);
        album.painter().Paint();
    };
    const auto film = [&](const std::function<bool()>& begins, bool plays) {
        for (int i = 0; i < 1200 && !begins(); ++i) {
            pass(plays);
            if (i % 3 == 0) album.painter().Paint();
        }
        float time = 0;
        for (int i = 0; i < pictures; ++i) {
            takePicture(i, time);
            for (float left = gap; left > step / 2; left -= step) {
                pass(plays);
                time += step;
                if (left > step * 1.5f && left < 0.15f) album.painter().Paint();
            }
        }
    };

    if (flats) {
        FlatsPlayer walker(scene);
        if (!walker.Enter() || !walker.ChooseLevel(true)) return std::puts("nobody came to the Flats"), 1;
        walker.FightUntil([] { return Foe(false); }, 20);
        for (int i = 0; i < pictures; ++i) {
            takePicture(i, float(i) * gap);
            walker.FightUntil([] { return false; }, gap);
        }
        return 0;
    }
    if (lobby) {
        Hand::Tap({width * 0.5f, height * 0.12f});
        for (int i = 0; i < 150; ++i) pass(false);
        if (moment == "hero") {
            const std::string who = count > 10 ? arguments[10] : "Actor0104";
            UIInstanceManager::instance().ShowCanvasAsync(
                "CharacterBoxShowCanvas", [who] { CharacterBoxShowCanvas::instance().ShowCanvas(who, {}); });
            return film(&CharacterBoxShowCanvas::IsShown, false), 0;
        }
        const bool tools = moment == "boxtools";
        const Ref<DropProcessor> reward =
            tools ? DropProcessor::DropReward(DropIds::kEquipBox8) : DropProcessor::DropReward(DropIds::kCharacterBox);
        RandomBoxScreenCanvas::Reveal(tools ? RandomBoxScreenCanvas::Equip8 : RandomBoxScreenCanvas::Character, reward,
                                      [] {});
        for (int i = 0; i < 240; ++i) pass(false);
        if (moment.ends_with("wait")) return film([] { return true; }, false), 0;
        RandomBoxScreenCanvas::instance().OnClickBackground();
        film([] { return true; }, false);
        return 0;
    }

    if (result) {
        if (!until(60, [&] { return stage() == 1; })) return 1;
        for (int i = 0; i < 60; ++i) pass(true);
        DropManager::instance().AddDropGold(640);
        DropManager::instance().AddDropSeal(4);
        const bool won = moment == "result";
        StageManager::instance().playStage = won ? StageManager::instance().GetCurrentMaxStage() : 9;
        if (!won) Hero()->actorStatus->SetHpRatio(0);
        const char* tools = R"({"ItemGrantResults": [{"ItemId": "Equip3302"}, {"ItemId": "Equip0101"}]})";
        BattleResultCanvas::instance().RefreshChapterInfo(won ? tools : "");
        pass(false);
        return film([] { return true; }, false), 0;
    }
    const bool boss = moment.starts_with("boss") || moment == "win";
    const int chapter = int(number(8, 0)), at = int(number(9, boss ? 4 : 2));
    EnterRun(scene);
    OpenChapter(scene, chapter, count > 8 && std::string(arguments[8]).ends_with("fog"));
    if (count > 10) TakeHero(scene, arguments[10]);
    for (int i = 11; i < count; ++i) Hero()->skillProcessor->AddLevelPack(arguments[i], false, 0);
    VisitStage(scene, at);
    if (!until(20, [&] { return inFight() && (!boss || Foe(true)); })) return 1;
    if (chapter > 1 && moment != "hurt" && moment != "defeat") {  // a newcomer would not see the end of it
        // A whole fight is filmed as it is for those who come that far; he only has more patience.
        const StageTableData& row = *StageManager::instance().currentStageTableData;
        if (moment == "bossfight")
            ArmHero(row, 3);
        else
            ChangeActorStatusAffector::Add(*Hero(), eActorStatus::MaxHp, 100 * row.standardAtk);
        Hero()->actorStatus->SetHpRatio(1);
    }
    if (moment == "bossin") return film([] { return true; }, false), 0;
    for (int i = 0; i < 90; ++i) pass(true);
    if (moment.starts_with("boss/")) {
        ChangeActorStatusAffector::Add(*Foe(true), eActorStatus::AttackAddRate, -0.98f);
        Foe(true)->EnableAI(false);
        for (int i = 0; i < 150; ++i) pass(true);  // it ends what it does
        Foe(true)->actionController->animator->CrossFade(Animator::Hash(moment.substr(5)), 0.05f);
        return film([] { return true; }, true), 0;
    }
    if (moment == "post" || moment == "next" || moment == "change") {
        WeakenFoes();
        if (moment == "post") return film([&] { return !Foe(false); }, true), 0;
        if (!until(30, [] { return GatePillar::IsShown(); })) return 1;
        if (moment == "next") return film([] { return GatePillar::instance().processing(); }, true), 0;
        player.StandStill();
        PlayerData::instance().AddNewCharacter("Actor1005", "", 1, false);
        UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", {});
        for (int i = 0; i < 90; ++i) {
            pass(false);
            if (i > 80) album.painter().Paint();  // portraits take some pictures
        }
        takePicture(-1, 0);
        SwapCanvas::instance().OnClickYesButton();
        return film([] { return !SwapCanvas::IsShown(); }, false), 0;
    }
    if (moment == "fight" || moment == "bossfight") return film([] { return true; }, true), 0;
    if (moment == "hit" || moment == "crit" || moment == "kill") {
        if (moment == "crit") ChangeActorStatusAffector::Add(*Hero(), eActorStatus::CriticalRate, 1);
        float hp = FoesHp();
        if (moment == "kill") WeakenFoes();
        hp = FoesHp();
        film([&] { return FoesHp() < hp; }, true);
    } else if (moment == "hurt" || moment == "defeat") {
        if (moment == "defeat") ChangeActorStatusAffector::Add(*Hero(), eActorStatus::AttackAddRate, -0.98f);
        if (moment == "defeat") Hero()->actorStatus->AddHP(1 - Hero()->actorStatus->GetHP());
        player.StandStill();
        const float hp = Hero()->actorStatus->GetHP();
        film([&] { return Hero()->actorStatus->GetHP() < hp; }, false);
    } else if (moment == "ultimate") {
        Hero()->actorStatus->AddSP(1000);
        for (int i = 0; i < 20; ++i) pass(true);
        film([] { return Hero()->actorStatus->GetSPRatio() < 1; }, true);
    } else if (moment == "bossout" || moment == "win") {
        for (int i = 0; i < 120; ++i) pass(true);
        const Ref<MonsterActor> foe = Foe(true);
        WeakenFoes();
        film([&] { return !foe || foe->actorStatus->IsDie(); }, true);
    } else if (moment == "level") {
        film([] { return StageManager::instance().playerLevel() > 1; }, true);
    }
    return 0;
}
