// Plays late fights with many skills, and says how often a hero's own shots and lights hide what a player has to see.
//
//     build/release/sight_check FOLDER [HERO[+SKILL...]...]
//
// Each hero fights a crowd and a boss in several chapters. A picture of the worst moments of each goes to the folder.
//
//     build/release/sight_check FOLDER skilled|typical|beginner|careless|still|rooted [BOSS|HERO...]
//
// Somebody who plays like that fights every boss there is, or those who are named: for how much of that time less than
// a third of the hero is seen, and how long that lasts at most.
//
//     build/release/sight_check FOLDER framed skilled|typical|... [walls] [BOSS|HERO|CHAPTER|WIDTHxHEIGHT...]
//
// The same, and in two common fights of each road, with a picture of where most of a hero lies on each boss: for how
// much of the time the hero, whom he aims at, or the boss stands outside the picture or under the thumb, and is cut
// off, for how much of it the left or the right edge cuts whom he aims at ("beside") and how long at a stretch, for how
// much of his strikes any edge, and the left or the right one, cuts off more than a seventh of the boss with all that
// he holds out ("strikes"), for how much of the time the hero stands right under the boss's gauge ("high"), or more
// than a tenth of him lies on the boss or behind him ("heap"), for how much of it he stands less than 2.5 metres from a
// wall at his side ("at a wall"), how many metres from the hero he begins a strike, and how many strikes he begins
// closer than three ("winds up"), for how much of it he and all whom he has called show more than two dangers
// ("dangers"), words or gauges over the screen lie on the boss or on the hero ("words"), or the
// ultimate's button on the hero ("button"), how much of the picture lies beyond the floor, and how much it moves while
// he stands still. With "walls" he runs from one side wall to the other, and strikes from there.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <map>
#include <set>

#include "album.h"
#include "data/stage_rows.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/sight_testing.h"
#include "game/battle/skill_processor.h"
#include "game/battle/team.h"
#include "game/player_view_testing.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kSize(270, 480);
constexpr float kSeconds = 15, kEvery = 0.3f, kStep = 1 / 30.f, kHidden = 0.5f;

/// He steps aside again and again, as people do, so that what he gets for walking is seen too.
constexpr int kTurn = 18;
constexpr Vec3 kWays[] = {{-1, 0, 0}, {0, 0, -1}, {1, 0, 0}, {0, 0, 1}};

struct Place {
    int chapter, stage;
};
constexpr Place kPlaces[] = {{5, 7}, {5, 11}, {8, 9}};

/// What people have after half a walk.
const std::vector<std::vector<std::string>> kSkills{
    {"Diagonal", "Diagonal", "Diagonal", "Pierce", "AtkSpeedBest", "AtkSpeedBest", "AtkSpeedBest", "SkippingStone",
     "SkippingStone", "Repeat", "Repeat", "AtkBest", "OnTheMove"},
    {"Parallel", "Parallel", "Repeat", "AtkBest", "AtkBest", "AtkSpeedBest", "ColdHands", "PassItOn", "LastEmbers",
     "BowWave", "SlowPost", "JumpOn", "DeadLetters", "LongShadow"}};

std::vector<std::string> Split(const std::string& names) {
    std::vector<std::string> parts;
    for (std::size_t begin = 0; begin < names.size(); begin += parts.back().size() + 1)
        parts.push_back(names.substr(begin, names.find('+', begin) - begin));
    return parts;
}

/// Of many moments: how many there were, in how many of them it was hidden, and how much was left of it.
struct Tally {
    int moments = 0, hidden = 0;
    float sum = 0;

    void Add(float seen) {
        if (seen < 0) return;
        ++moments;
        hidden += seen < kHidden;
        sum += seen;
    }
    void Print(const char* name) const {
        std::printf("  %s %3.0f%% hidden, %3.0f%% seen", name, 100. * hidden / std::max(moments, 1),
                    100. * double(sum) / std::max(moments, 1));
    }
};

struct Tallies {
    Tally hero, danger, boss, foes;
    float covered = 0;

    void Add(const Sight& sight) {
        hero.Add(sight.hero);
        danger.Add(sight.danger);
        boss.Add(sight.boss);
        foes.Add(sight.foes);
        if (sight.hero >= 0) covered += sight.covered;
    }
    void Print(const std::string& name) const {
        std::printf("%-22s", name.c_str());
        hero.Print("hero");
        danger.Print("danger");
        boss.Print("boss");
        foes.Print("foes");
        std::printf("  own %2.0f%% of the picture in %d moments\n", 100. * double(covered) / std::max(hero.moments, 1),
                    hero.moments);
        std::fflush(stdout);
    }
};

void Fight(Album& album, const std::string& hero, const std::vector<std::string>& skills, const Place& place,
           const std::string& name, Tallies& tallies) {
    TestScene scene("new");
    Random::global().SetSeed(5);
    Screen::SetSizeWithoutWindow(kSize);
    RoadPlayer player(scene);
    EnterRun(scene);
    OpenChapter(scene, place.chapter, false);
    TakeHero(scene, hero);
    auto& battle = BattleInstanceManager::instance();
    for (const std::string& skill : skills) battle.playerActor->skillProcessor->AddLevelPack(skill, false, 0);
    VisitStage(scene, place.stage);
    const auto isFight = [&] { return !battle.GetLiveMonsterList().empty(); };
    if (!player.PlayUntil(isFight, 20)) return (void)std::printf("%s: nobody is there\n", name.c_str());
    ArmHero(*StageManager::instance().currentStageTableData, 3);
    ChangeActorStatusAffector::Add(*battle.playerActor, eActorStatus::AttackAddRate, -0.9f);  // so that it lasts
    float worst = 1;
    int frame = 0;
    for (float time = 0; time < kSeconds && isFight(); time += kEvery) {
        for (float left = kEvery; left > kStep / 2; left -= kStep) {
            battle.playerActor->actorStatus->SetHpRatio(1);
            frame++ / kTurn % 3 == 0 ? player.Walk(kWays[frame / kTurn / 3 % 4]) : player.Play();
            scene.Frames(1, kStep);
        }
        album.painter().Paint();
        const Sight sight = MeasureSight(album.painter());
        tallies.Add(sight);
        float least = 1;
        for (const float seen : {sight.hero, sight.danger, sight.boss, sight.foes})
            if (seen >= 0) least = std::min(least, seen);
        if (least >= worst) continue;
        worst = least;
        album.Keep(name);
        album.painter().Paint();
    }
}

/// Where somebody waits: on his road, and who is met in fog alone on the first of his maps.
struct BossPlace {
    std::string boss, map;
    int chapter = 0, stage = 0;
};

std::vector<BossPlace> PlacesOfBosses() {
    TestScene scene("new");
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<BossPlace> places;
    std::set<std::string> known{""};
    for (const StageTableData& row : tables.stageTable.dataArray) {
        const MapTableData* map = tables.FindMapTableData(row.firstFixedMap);
        if (!row.chaos && map && known.insert(map->bossName).second)
            places.push_back({map->bossName, map->mapId, row.chapter, row.stage});
    }
    const BossPlace last = places.back();
    for (const MapTableData& map : tables.mapTable.dataArray)
        if (known.insert(map.bossName).second) places.push_back({map.bossName, map.mapId, last.chapter, last.stage});
    return places;
}

/// For how much of a fight he is as good as gone.
struct Hiding {
    static constexpr float kLittle = 1 / 3.f;
    float seconds = 0, hidden = 0, longest = 0, now = 0, seen = 0;

    void Add(float share, float time) {
        seconds += time;
        seen += share * time;
        now = share < kLittle ? now + time : 0;
        if (share < kLittle) hidden += time;
        longest = std::max(longest, now);
    }
    void Print(const std::string& name) const {
        std::printf("%-32s hidden %4.1f%%, at most %3.1f s, seen %3.0f%% in %3.0f s\n", name.c_str(),
                    100. * double(hidden / seconds), double(longest), 100. * double(seen / seconds), double(seconds));
        std::fflush(stdout);
    }
};

/// As strong as those who come that far, but slow to win. False where nobody waits.
bool BeginFight(TestScene& scene, RoadPlayer& player, const std::string& hero, const BossPlace& place) {
    const float kLasts = place.boss.empty() ? -0.85f : -0.6f;  // common foes have less HP
    EnterRun(scene);
    OpenChapter(scene, place.chapter, false);
    TakeHero(scene, hero);
    place.map.empty() ? VisitStage(scene, place.stage) : VisitMap(scene, place.map, place.stage);
    auto& battle = BattleInstanceManager::instance();
    if (!player.PlayUntil([&] { return !battle.GetLiveMonsterList().empty(); }, 20)) return false;
    ArmHero(*StageManager::instance().currentStageTableData, 3);
    ChangeActorStatusAffector::Add(*battle.playerActor, eActorStatus::AttackAddRate, kLasts);
    return true;
}

Hiding FightBoss(Album& album, const std::string& hero, const BossPlace& place, const Care& care) {
    constexpr float kFight = 30, kLook = 0.5f;
    TestScene scene("new");
    Random::global().SetSeed(5);
    Screen::SetSizeWithoutWindow(kSize);
    RoadPlayer player(scene, care);
    auto& battle = BattleInstanceManager::instance();
    const auto isFight = [&] { return !battle.GetLiveMonsterList().empty(); };
    Hiding hiding;
    if (!BeginFight(scene, player, hero, place)) return hiding;
    float worst = 1;
    for (float time = 0; time < kFight && isFight(); time += kLook) {
        for (float left = kLook; left > kStep / 2; left -= kStep) {
            battle.playerActor->actorStatus->SetHpRatio(1);
            player.Play();
            scene.Frames(1, kStep);
        }
        const float seen = std::max(MeasureHero(album.painter()), 0.f);
        hiding.Add(seen, kLook);
        if (seen >= worst) continue;
        worst = seen;
        album.Keep(place.boss + "_" + hero);
        album.painter().Paint();
    }
    return hiding;
}

/// How somebody stands in the picture: his middle outside or under the thumb, or more than a tenth of him.
struct Framed {
    static constexpr float kCut = 0.9f;
    Area free{{0, 0.2f}, {1, 1}};
    float seconds = 0, outside = 0, cut = 0, now = 0, longest = 0;

    void Look(const Component& figure, const Collider* body, float time) {
        const Vec3 middle = figure.transform().position() + kUp * std::max(ColliderUtil::GetHeight(body), 0.f) * 0.5f;
        seconds += time;
        if (!free.Contains(Vec2(Camera::main()->WorldToScreenPoint(middle)) / Vec2(Screen::size()))) outside += time;
        const bool isCut = ShareWithin(free, figure.object()) < kCut;
        if (isCut) cut += time;
        now = isCut ? now + time : 0;
        longest = std::max(longest, now);
    }
    void Add(const Framed& other) {
        seconds += other.seconds;
        outside += other.outside;
        cut += other.cut;
        longest = std::max(longest, other.longest);
    }
    void Print(const char* name) const {
        if (seconds == 0) return;
        std::printf("  %s %4.1f%% %5.1f%%", name, 100. * double(outside / seconds), 100. * double(cut / seconds));
    }
};

/// The name of a boss, his gauge and what is said about him lie on more than his hat.
bool IsUnderWords(const SceneObject& figure) {
    constexpr float kHat = 0.08f, kSeen = 0.3f;
    return std::ranges::any_of(FindPlates(), [&](const Plate& plate) {
        const std::string& canvas = plate.canvas->object().name;
        if (plate.alpha < kSeen || !(canvas.starts_with("BattleToast") || canvas.starts_with("BossMonster")))
            return false;
        const Vec2 picture(Screen::size());
        return ShareOfBoundsWithin({plate.min / picture, plate.max / picture}, figure) > kHat;
    });
}

bool IsUnderButton(const SceneObject& figure) {
    constexpr float kEdge = 0.2f;
    if (!SkillSlotCanvas::IsShown()) return false;
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const Vec2 picture(Screen::size());
    return ShareOfBoundsWithin({(button.middle - button.radius) / picture, (button.middle + button.radius) / picture},
                               figure) > kEdge;
}

/// Beside him there is no room for a hero.
bool IsAtWall(const Vec3& boss) {
    constexpr float kRoom = 2.5f;
    const Ground& ground = *BattleInstanceManager::instance().currentGround;
    return std::ranges::any_of(std::array{Vec3(kRoom, 0, 0), Vec3(-kRoom, 0, 0)}, [&](const Vec3& way) {
        return Length(Flat(ground.SamplePositionInQuadBound(boss + way) - boss - way)) > 0.01f;
    });
}

/// Red ground, ground that hurts and shots of one and the same foe are three.
int CountDangers() {
    enum eKind { Warned, Hurting, Shots };
    std::set<std::pair<int, eKind>> dangers;
    for (SceneObject* root : Scene::roots()) {
        if (!root->activeSelf()) continue;
        std::vector<AttackIndicator*> warnings;
        root->GetAllInChildren(warnings);
        for (const AttackIndicator* warning : warnings)
            if (warning->object().activeInHierarchy() && warning->attacker())
                dangers.emplace(warning->attacker()->instanceId(), Warned);
        std::vector<HitObject*> hits;
        root->GetAllInChildren(hits);
        for (const HitObject* hit : hits) {
            const StatusStructForHitObject& from = hit->statusStructForHitObject();
            if (hit->object().activeInHierarchy() && hit->signal() && from.teamId == Team::DefaultMonster)
                dangers.emplace(from.actorInstanceId, hit->signal()->useHitStay ? Hurting : Shots);
        }
    }
    return int(dangers.size());
}

/// How much of the picture nobody can walk on.
float ShareBeyondFloor() {
    constexpr int kColumns = 9, kRows = 16;
    constexpr float kBesideThings = 1.2f;
    int beyond = 0;
    for (int i = 0; i < kColumns * kRows; ++i) {
        const Vec2 cell(i % kColumns, i / kColumns), point = (cell + 0.5f) / Vec2(kColumns, kRows);
        const Ray sight = Camera::main()->ScreenPointToRay(Vec2(Screen::size()) * point);
        Vec3 found;
        beyond += !Navigation::SamplePosition(sight.origin - sight.direction * (sight.origin.y / sight.direction.y),
                                              kBesideThings, 0, found);
    }
    return float(beyond) / (kColumns * kRows);
}

/// How a fight lies in the picture, and how much that moves while the hero stands still.
struct Framing {
    Framed hero{{{0, 0}, {1, 1}}}, target, boss, fall;  // the thumb gives way to the hero
    Framed beside{{{0, -9}, {1, 9}}};                   // whom he aims at, by the left and the right edge
    // The boss from the moment in which he winds up, and for how much of that he is cut.
    float striking = 0, strikesCut = 0, strikesBeside = 0;
    float standing = 0, drift = 0, fastest = 0, high = 0;
    // More than a tenth of the hero lies on the boss, or behind him.
    float fighting = 0, heap = 0, heapNow = 0, longestHeap = 0, worstHeap = 0;
    float atWall = 0;  // the boss
    int blows = 0, closeBlows = 0;
    float metres = 0;  // from the hero, over all blows
    float dangers = 0;
    float wordsOnBoss = 0, wordsOnHero = 0, button = 0, beyond = 0, mostBeyond = 0;

    void Look(const MonsterActor* foe, float time) {
        const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
        constexpr float kHigh = 2 / 3.f;
        const Vec3 feet = Camera::main()->WorldToScreenPoint(player.transform().position());
        if (foe && feet.y > kHigh * float(Screen::size().y)) high += time;
        hero.Look(player, player.GetCollider(), time);
        if (const Collider* aimedAt = player.playerAI->targetCollider.Get()) {
            target.Look(*aimedAt, aimedAt, time);
            beside.Look(*aimedAt, aimedAt, time);
        }
        if (!foe) return;
        const bool isDown = foe->actorStatus->IsDie();
        (isDown ? fall : boss).Look(*foe, foe->GetCollider(), time);
        const bool strikes = foe->actionController->mecanimState->IsState(eMecanimState::Attack);
        if (isDown) return;
        constexpr float kHeap = 0.1f;
        const float share = ShareOn(player.object(), foe->object());
        const bool isHeap = share > kHeap;
        worstHeap = std::max(worstHeap, share);
        fighting += time;
        if (IsAtWall(foe->transform().position())) atWall += time;
        if (CountDangers() > 2) dangers += time;
        if (IsUnderWords(foe->object())) wordsOnBoss += time;
        if (IsUnderWords(player.object())) wordsOnHero += time;
        if (IsUnderButton(player.object())) button += time;
        const float water = ShareBeyondFloor();
        beyond += water * time;
        mostBeyond = std::max(mostBeyond, water);
        if (isHeap) heap += time;
        heapNow = isHeap ? heapNow + time : 0;
        longestHeap = std::max(longestHeap, heapNow);
        if (!strikes) return;
        constexpr float kWhole = 0.85f;
        constexpr Area kFree{{0, 0.16f}, {1, 0.92f}}, kBetweenSides{{0, -9}, {1, 9}};
        striking += time;
        if (ShareOfBoundsWithin(kFree, foe->object()) < kWhole) strikesCut += time;
        if (ShareOfBoundsWithin(kBetweenSides, foe->object()) < kWhole) strikesBeside += time;
    }
    void NoteBlow(const MonsterActor& foe) {
        constexpr float kClose = 3;
        const bool strikes = foe.actionController->mecanimState->IsState(eMecanimState::Attack);
        if (std::exchange(_strikes, strikes) || !strikes) return;
        const Vec3 place = BattleInstanceManager::instance().playerActor->transform().position();
        const float distance = Length(Flat(foe.transform().position() - place));
        ++blows;
        closeBlows += distance < kClose;
        metres += distance;
    }
    void Follow(float time) {
        const Vec3 place = BattleInstanceManager::instance().playerActor->transform().position();
        const Ray look = Camera::main()->ScreenPointToRay(Vec2(Screen::size()) * 0.5f);
        const Vec3 middle = look.origin - look.direction * (look.origin.y / look.direction.y);
        constexpr float kStands = 0.02f, kSettles = 0.5f;
        _still = Length(place - _place) < kStands ? _still + time : 0;
        if (_still > kSettles) {
            standing += time;
            drift += Length(middle - _middle);
            fastest = std::max(fastest, Length(middle - _middle) / time);
        }
        _place = place;
        _middle = middle;
    }
    void Add(const Framing& other) {
        hero.Add(other.hero);
        target.Add(other.target);
        beside.Add(other.beside);
        boss.Add(other.boss);
        fall.Add(other.fall);
        striking += other.striking;
        strikesCut += other.strikesCut;
        strikesBeside += other.strikesBeside;
        standing += other.standing;
        drift += other.drift;
        high += other.high;
        fighting += other.fighting;
        heap += other.heap;
        longestHeap = std::max(longestHeap, other.longestHeap);
        atWall += other.atWall;
        blows += other.blows;
        closeBlows += other.closeBlows;
        metres += other.metres;
        dangers += other.dangers;
        wordsOnBoss += other.wordsOnBoss;
        wordsOnHero += other.wordsOnHero;
        button += other.button;
        beyond += other.beyond;
        mostBeyond = std::max(mostBeyond, other.mostBeyond);
        fastest = std::max(fastest, other.fastest);
    }
    void Print(const std::string& name) const {
        std::printf("%-20s", name.c_str());
        hero.Print("hero");
        target.Print("target");
        beside.Print("beside");
        std::printf(" at most %3.1f s", double(beside.longest));
        boss.Print("boss");
        if (striking > 0)
            std::printf("  strikes %4.1f%% %4.1f%%", 100. * double(strikesCut / striking),
                        100. * double(strikesBeside / striking));
        fall.Print("his fall");
        if (fighting > 0)
            std::printf(
                "  heap %4.1f%% at most %3.1f s  at a wall %4.1f%%  words %4.1f%% %4.1f%%  button %4.1f%%"
                "  beyond %2.0f%%, at most %2.0f%%",
                100. * double(heap / fighting), double(longestHeap), 100. * double(atWall / fighting),
                100. * double(wordsOnBoss / fighting), 100. * double(wordsOnHero / fighting),
                100. * double(button / fighting), 100. * double(beyond / fighting), 100. * double(mostBeyond));
        if (blows > 0)
            std::printf("  winds up %3.1f m %4.1f%%  dangers %4.1f%%", double(metres) / blows,
                        100. * closeBlows / blows, 100. * double(dangers / fighting));
        std::printf("  high %4.1f%%", 100. * double(high / std::max(hero.seconds, kStep)));
        std::printf("  moves %.2f m/s, at most %4.1f\n", double(drift / std::max(standing, kStep)), double(fastest));
        std::fflush(stdout);
    }

private:
    bool _strikes = false;
    float _still = 0;
    Vec3 _place{0}, _middle{0};
};

/// Every few seconds he runs to the other side wall.
void PlayAtWalls(RoadPlayer& player, float time) {
    constexpr float kStays = 5, kRuns = 1.6f;
    const float side = int(time / kStays) % 2 ? -1 : 1;
    std::fmod(time, kStays) < kRuns ? player.Walk({side, 0, 0}) : player.Play();
}

/// The boss falls at the end, by the hero's own strikes.
Framing FrameFight(Album& album, const std::string& hero, const BossPlace& place, const Care& care,
                   const glm::ivec2& size, bool atWalls) {
    constexpr float kFight = 30, kTillHeFalls = 8, kFall = 2.5f, kLost = 0.8f;
    constexpr int kEach = 5;  // frames
    TestScene scene("new");
    Random::global().SetSeed(5);
    Screen::SetSizeWithoutWindow(size);
    RoadPlayer player(scene, care);
    auto& battle = BattleInstanceManager::instance();
    const auto isFight = [&] { return !battle.GetLiveMonsterList().empty(); };
    Framing framing;
    if (!BeginFight(scene, player, hero, place)) return framing;
    Ref<MonsterActor> boss;
    for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
        if (monster && monster->bossMonster) boss = monster;
    float fallen = 0;
    int frame = 0;
    for (float time = 0; time < kFight + kTillHeFalls && fallen < kFall && (isFight() || boss); time += kStep) {
        battle.playerActor->actorStatus->SetHpRatio(1);
        const bool isDown = boss && boss->actorStatus->IsDie();
        // He shows all that he does, also at his last HP.
        if (boss && !isDown) boss->actorStatus->SetHpRatio(time > kFight ? 0.001f : 1 - kLost * time / kFight);
        if (isDown) fallen += kStep;
        isDown ? player.StandStill() : atWalls ? PlayAtWalls(player, time) : player.Play();
        scene.Frames(1, kStep);
        if (boss && !boss->object().activeInHierarchy()) break;
        if (!isDown) framing.Follow(kStep);
        if (boss && !isDown) framing.NoteBlow(*boss);
        if (++frame % kEach != 0) continue;
        const float worst = framing.worstHeap;
        framing.Look(boss.Get(), kStep * kEach);
        if (framing.worstHeap <= worst) continue;
        album.Keep(place.boss + "_" + hero);
        album.painter().Paint();
    }
    return framing;
}

void CheckFraming(const std::string& folder, const std::vector<std::string>& names, const Care& care) {
    std::vector<std::string> heroes, places;
    glm::ivec2 size(540, 960);
    bool atWalls = false;
    for (const std::string& name : names) {
        glm::ivec2 asked;
        if (name == "walls")
            atWalls = true;
        else if (std::sscanf(name.c_str(), "%dx%d", &asked.x, &asked.y) == 2)
            size = asked;
        else
            (name.starts_with("Actor") ? heroes : places).push_back(name);
    }
    if (heroes.empty()) heroes = {"Actor0201", "Actor0104"};
    Album album(folder.c_str(), size);
    std::vector<BossPlace> fights = PlacesOfBosses();
    constexpr int kLastRoad = 17, kCommon[] = {2, 6};
    for (int chapter = 1; chapter <= kLastRoad; ++chapter)
        for (const int stage : kCommon) fights.push_back({"", "", chapter, stage});
    Framing bosses, others;
    for (const BossPlace& place : fights) {
        const std::string chapter = std::to_string(place.chapter);
        if (!places.empty() && std::ranges::find(places, place.boss) == places.end() &&
            std::ranges::find(places, chapter) == places.end())
            continue;
        Framing framing;
        for (const std::string& hero : heroes) framing.Add(FrameFight(album, hero, place, care, size, atWalls));
        framing.Print(chapter + " " + (place.boss.empty() ? "lamp " + std::to_string(place.stage) : place.boss));
        (place.boss.empty() ? others : bosses).Add(framing);
    }
    bosses.Print("all bosses");
    others.Print("common fights");
}

void CheckBosses(Album& album, const std::vector<std::string>& names, const Care& care) {
    std::vector<std::string> heroes, bosses;
    for (const std::string& name : names) (name.starts_with("Actor") ? heroes : bosses).push_back(name);
    if (heroes.empty()) heroes = {"Actor0201", "Actor0104"};  // one strikes from afar, one close
    Hiding all;
    for (const BossPlace& place : PlacesOfBosses()) {
        if (!bosses.empty() && std::ranges::find(bosses, place.boss) == bosses.end()) continue;
        for (const std::string& hero : heroes) {
            const Hiding hiding = FightBoss(album, hero, place, care);
            hiding.Print(std::to_string(place.chapter) + " " + place.boss + " " + hero);
            all.seconds += hiding.seconds, all.hidden += hiding.hidden, all.seen += hiding.seen;
            all.longest = std::max(all.longest, hiding.longest);
        }
    }
    all.Print("all");
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("sight_check FOLDER [HERO[+SKILL...]...|typical|careless|... [BOSS|HERO...]]"), 1;
    std::vector<std::string> heroes(arguments + 2, arguments + count);
    if (heroes.empty())
        heroes = {"Actor0201", "Actor1002", "Actor2103", "Actor1012",
                  "Actor2116", "Actor2121", "Actor0104", "Actor1017"};
    if (heroes[0] == "framed" && heroes.size() > 1)
        return CheckFraming(arguments[1], {heroes.begin() + 2, heroes.end()}, kPeople.at(heroes[1])), 0;
    Album album(arguments[1], kSize);
    if (const auto person = kPeople.find(heroes[0]); person != kPeople.end())
        return CheckBosses(album, {heroes.begin() + 1, heroes.end()}, person->second), 0;
    for (const std::string& words : heroes) {
        const std::vector<std::string> parts = Split(words);
        const std::vector<std::string> own(parts.begin() + 1, parts.end());
        Tallies tallies;
        for (std::size_t set = 0; set < (own.empty() ? kSkills.size() : 1); ++set)
            for (const Place& place : kPlaces)
                Fight(album, parts[0], own.empty() ? kSkills[set] : own, place,
                      parts[0] + "_" + std::to_string(set) + "_" + std::to_string(place.chapter) + "_" +
                          std::to_string(place.stage),
                      tallies);
        tallies.Print(parts[0]);
    }
}
