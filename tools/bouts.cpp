// Lets heroes fight every boss on his own ground, as strong as those who come that far, each time with other skills:
// how long it takes, what it costs, for how much of it he only waits, how often each of his attacks comes and what it
// costs, and what he did when in a usual fight. For balance; some minutes for all bosses and three heroes. At places
// that are named the first eight fight, or whoever is named as well: who loses least is advised there (`SUGGESTED` in
// tools/tables/walks.py). Where no boss waits, all small ones have to fall.
//
// A lamp can turn out to be several maps: "3/6/Cloister3L" is one of them at the sixth lamp of the third chapter. Some
// bosses only wait in fog: "4/6/Causeway2LaneKeeper" is that map at the sixth lamp of the fourth chapter's fog, for
// whoever has just lost to the middle boss of its road. There bosses grow with what heroes have grown at home, which
// these have not: how long they last says `journey` with "stages".
//
// Who is "short" lacks a level: no lamp should take him longer than half a minute. Who is "strong" has twice the
// attack, who is "back" as well, and has fallen on that road without it.
//
// Who is "careless" only strikes, who is "still" doesn't even walk off: no boss should fall to them unharmed. Who is
// "rooted" doesn't even follow him. Those two stand where they come in, in two corners, and at the feet of the boss:
// "easy" says how often a third of their HP was left, "calm" how long nothing reached them and what he did then,
// "strikes" which attacks do, "hidden" how long the boss was out of sight or under the thumb, "covered" how long he
// stood over the hero, and how long at a stretch, "walks" how many metres in ten seconds the hero had to go, "lingers"
// for how long he stayed at most within two metres: a boss whom one fights from one spot is dull. "middle" says for how
// much of it the boss was nearer to the middle of the room than to a wall. "stood in" says for
// how much of a common fight somebody who doesn't strike stands in the hero with more than a quarter of himself.
// "sees" says which forms of danger he sends, and how much of all that each of them is.
// "ultimates" says how often he used his, and how much of the boss's HP was gone three seconds later: one must see it
// bite.
//
//     build/release/bouts [skilled|typical|beginner|careless|still|rooted [FIGHTS
//     [CHAPTER/STAGE[/MAP]|HERO|short|strong|back...]]]
#include <algorithm>
#include <cstdio>
#include <map>
#include <span>

#include "boss_turns.h"
#include "data/stage_rows.h"
#include "encounters.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/danger_forms_testing.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/shows_through.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

// The first three strike from afar, strike close, and shoot slowly.
constexpr const char* kHeroes[] = {"Actor0201", "Actor0104", "Actor1005", "Actor1002", "Actor2103", "Actor0030",
                                   "Actor1108", "Actor1039", "Actor0211", "Actor0221", "Actor1012", "Actor0114",
                                   "Actor2116", "Actor2121", "Actor1017", "Actor0031", "Actor1141"};
constexpr const char* kCrowd = "small ones";
constexpr float kNearlyFallen = 0.46f;  // HP: no blow takes more, and he is healed there and plays on
constexpr float kHelp = 0.4f;           // HP; what his skills heal still counts
constexpr float kEasily = 1.f / 3;      // HP left, for whoever stands still
constexpr float kClose = 1.5f;          // metres
constexpr float kCamp = 2;              // metres around a place where one stays
constexpr float kAtOnce = 4;            // seconds
constexpr float kBites = 3;             // seconds
constexpr float kLevelShort = 0.7f, kStrong = 2;
constexpr float kLongest = 100;  // seconds
constexpr const char* kSpots[] = {"", "left", "right", "feet"};

struct Place {
    int chapter, stage;
    std::string map;
    float attack = 1;  // times that of who comes there
    bool isBack = false;
    std::string spot;  // where he stands, if he does

    bool fog() const {
        const MapTableData* row = TableDataManager::instance().FindMapTableData(map);
        return row && !row->bossName.empty();
    }
};

struct Bout {
    float seconds = 0, lost = 0, hardest = 0;
    float lent = 0;                               // HP that kept him alive
    bool isBeaten = false;                        // without them
    float safe = 1000;                            // seconds before the first hit
    std::vector<std::pair<float, float>> losses;  // seconds, and HP until then
    int hits = 0;
    std::string foe;
    float waits = 0;    // seconds in which he only stood or walked
    float crowded = 0;  // seconds in which three or more small ones stood around the hero
    float stoodIn = 0;  // seconds in which one of them stood in the hero without striking
    float hidden = 0;   // seconds in which the boss was outside of the picture, or under the ultimate's button
    float covered = 0;  // seconds in which the hero was seen through the boss
    float longestCovered = 0, coveredNow = 0;
    float ultimates = 0, bitten = 0;     // how many, and the HP that the boss lost to them
    float walked = 0;                    // metres
    float lingered = 0, lingersNow = 0;  // seconds around one place, at most
    float inMiddle = 0;                  // seconds in which the boss was nearer to it than to a wall
    struct Deed {
        float times = 0, cost = 0, struck = 0;  // so often did it strike at all
        float flooded = 0;                      // seconds in which more of the floor was red than free
    };
    std::map<std::string, Deed> deeds;                 // of the boss
    std::vector<std::pair<float, std::string>> order;  // seconds, and what he began then
    BossTurns turns;
    DangerForms dangers;
};

std::vector<MonsterActor*> Foes(bool onlyBosses) {
    std::vector<MonsterActor*> foes;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && (monster->bossMonster || !onlyBosses) && !monster->actorStatus->IsDie())
            foes.push_back(monster.Get());
    return foes;
}

/// Half of how wide somebody is drawn. His body is narrower.
float HalfWidth(const MonsterActor& foe) {
    static std::map<std::string, float> s_known;
    const auto [known, isNew] = s_known.try_emplace(foe.actorId);
    if (!isNew) return known->second;
    std::vector<MeshRenderer*> parts;
    foe.object().GetAllInChildren(parts);
    Vec3 least(1e9f), most(-1e9f);
    for (const MeshRenderer* part : parts) {
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : part->mesh()->data().vertices) {
            const Vec3 point = foe.transform().InverseTransformPoint(part->transform().TransformPoint(vertex.position));
            least = glm::min(least, point);
            most = glm::max(most, point);
        }
    }
    return known->second = (most.x - least.x + most.z - least.z) / 4;
}

/// He has come close, doesn't strike, and covers the hero with more than a quarter of himself.
bool StandsIn(const PlayerActor& hero, const MonsterActor& foe) {
    constexpr float kHero = 0.6f, kPart = 0.25f;  // half of his width, without what he holds
    if (!foe.GetCollider()->enabled() || foe.actionController->mecanimState->IsState(eMecanimState::Attack))
        return false;
    const float distance = Length(Flat(foe.transform().position() - hero.transform().position()));
    return distance < kHero + HalfWidth(foe) * (1 - 2 * kPart);
}

/// The corners are that on the left where he comes in, and that on the right behind the boss.
Vec3 FindSpot(const std::string& spot, const PlayerActor& hero, const MonsterActor& boss) {
    constexpr float kFar = 50;
    const Vec3 place = hero.transform().position(), there = Flat(boss.transform().position());
    const Ground& ground = *BattleInstanceManager::instance().currentGround;
    if (spot == "left") return ground.SamplePositionInQuadBound({-kFar, place.y, -kFar});
    if (spot == "right") return ground.SamplePositionInQuadBound({kFar, place.y, kFar});
    if (spot == "feet") return there + Normalize(Flat(place) - there) * ColliderUtil::GetRadius(boss.GetCollider());
    return place;
}

bool IsInMiddle(const MonsterActor& boss) {
    constexpr float kFar = 50;
    const Ground& ground = *BattleInstanceManager::instance().currentGround;
    const Vec3 least = ground.SamplePositionInQuadBound({-kFar, 0, -kFar}),
               most = ground.SamplePositionInQuadBound({kFar, 0, kFar});
    const Vec3 away = glm::abs(boss.transform().position() - (least + most) / 2.f) / ((most - least) / 2.f);
    return std::max(away.x, away.z) < 0.5f;
}

bool IsHidden(const MonsterActor& boss) {
    constexpr float kEdge = 0.04f, kUnderGauge = 0.9f;
    constexpr Vec2 kButton(0.7f, 0.18f);
    const Vec3 pixel = Camera::main()->WorldToScreenPoint(boss.transform().position() + kUp);
    const Vec2 place = Vec2(pixel) / Vec2(Screen::size());
    return std::fabs(place.x - 0.5f) > 0.5f - kEdge || place.y < kEdge || place.y > kUnderGauge ||
           (place.x > kButton.x && place.y < kButton.y);
}

Bout Fight(TestScene& scene, RoadPlayer& player, const Place& place) {
    if (place.map.empty())
        VisitStage(scene, place.stage);
    else
        VisitMap(scene, place.map, place.stage);
    Bout bout;
    if (!player.PlayUntil([] { return !Foes(false).empty(); }, 20)) return bout;
    const bool boss = !Foes(true).empty();
    bout.foe = boss ? Foes(true).front()->actorId : kCrowd;
    const Ref<PlayerActor> hero = BattleInstanceManager::instance().playerActor;
    if (!place.spot.empty()) {
        constexpr float kNear = 0.2f, kLongestWay = 6;  // seconds
        const Vec3 spot = FindSpot(place.spot, *hero, *Foes(false).front());
        const auto way = [&] { return Flat(spot - hero->transform().position()); };
        scene.RunUntil([&] { return player.Walk(Normalize(way())), Length(way()) < kNear; }, kLongestWay);
    }
    hero->actorStatus->SetHpRatio(1);
    float hp = 1;
    float hpOfBoss = 1, bitesUntil = 0;
    std::string doing;
    const AnimatorState* before = nullptr;
    bool hasStruck = false;
    Vec3 last = Flat(hero->transform().position()), camp = last;
    player.PlayUntil(
        [&] {
            if (!hero) return true;  // the last blow ended the run
            bout.seconds += Time::delta();
            const Vec3 here = Flat(hero->transform().position());
            bout.walked += Length(here - std::exchange(last, here));
            bout.lingersNow += Time::delta();
            if (Length(here - camp) > kCamp) camp = here, bout.lingersNow = 0;
            bout.lingered = std::max(bout.lingered, bout.lingersNow);
            const std::vector<MonsterActor*> foes = Foes(boss);
            if (boss && !foes.empty()) {
                bout.dangers.Look();
                const AnimatorState* now = DeedOf(*foes.front());
                if (!now) bout.waits += Time::delta();
                if (IsHidden(*foes.front())) bout.hidden += Time::delta();
                if (IsInMiddle(*foes.front())) bout.inMiddle += Time::delta();
                const bool isCovered = hero->Need<ShowsThrough>().IsBehindBoss();
                if (isCovered) bout.covered += Time::delta();
                bout.coveredNow = isCovered ? bout.coveredNow + Time::delta() : 0;
                bout.longestCovered = std::max(bout.longestCovered, bout.coveredNow);
                if (now && now != before) {
                    ++bout.deeds[doing = now->name].times, hasStruck = false;
                    bout.order.emplace_back(bout.seconds, doing);
                    bout.turns.Note(bout.seconds, *now);
                }
                before = now;
                if (Environment::flooded > 0.5f && !doing.empty()) bout.deeds[doing].flooded += Time::delta();
                const bool isUltimate = hero->actionController->mecanimState->IsState(eMecanimState::Ultimate);
                if (isUltimate && bout.seconds > bitesUntil) ++bout.ultimates, bitesUntil = bout.seconds + kBites;
                const float hpNow = foes.front()->actorStatus->GetHPRatio();
                if (bout.seconds < bitesUntil) bout.bitten += hpOfBoss - hpNow;
                hpOfBoss = hpNow;
            }
            const auto close = std::ranges::count_if(foes, [&](const MonsterActor* foe) {
                return Length(foe->transform().position() - hero->transform().position()) < kClose;
            });
            if (!boss && close >= 3) bout.crowded += Time::delta();
            if (!boss && std::ranges::any_of(foes, [&](const MonsterActor* foe) { return StandsIn(*hero, *foe); }))
                bout.stoodIn += Time::delta();
            const float left = hero->actorStatus->GetHPRatio();
            if (left < hp - 0.0001f) {
                ++bout.hits;
                bout.safe = std::min(bout.safe, bout.seconds);
                bout.lost += hp - left;
                if (boss) bout.deeds[doing].cost += hp - left;
                if (boss && !std::exchange(hasStruck, true)) ++bout.deeds[doing].struck;
                bout.hardest = std::max(bout.hardest, hp - left);
                bout.losses.emplace_back(bout.seconds, bout.lost);
            }
            hp = left;
            bout.isBeaten |= hp <= bout.lent;
            if (hp < kNearlyFallen) hero->actorStatus->SetHpRatio(hp += kHelp), bout.lent += kHelp;
            if (!boss && !BattleInstanceManager::instance().CheckFinishSequentialMonster()) return false;
            return std::all_of(foes.begin(), foes.end(), [&](const MonsterActor* foe) {
                return boss && foe->actorStatus->GetHPRatio() < 0.1f;  // the last blow would bring a level
            });
        },
        kLongest);
    return bout;
}

struct Calm {
    float seconds = 0;
    std::string deeds;  // of the boss, meanwhile

    bool operator<(const Calm& other) const { return seconds < other.seconds; }
};

/// The longest time in which nothing strikes him.
Calm LongestCalm(const Bout& bout) {
    float from = 0, longest = 0, last = 0;
    const auto end = [&](float now) {
        if (now - last > longest) from = last, longest = now - last;
        last = now;
    };
    for (const auto& [seconds, lost] : bout.losses) end(seconds);
    end(bout.seconds);
    Calm calm{longest};
    for (const auto& [seconds, deed] : bout.order)
        if (seconds >= from && seconds < from + longest) calm.deeds += " " + deed;
    return calm;
}

/// The most that a hero loses within four seconds.
float MostAtOnce(const Bout& bout) {
    float most = 0, before = 0;
    for (auto first = bout.losses.begin(), last = first; last != bout.losses.end(); ++last) {
        for (; first->first < last->first - kAtOnce; ++first) before = first->second;
        most = std::max(most, last->second - before);
    }
    return most;
}

void PrintDangers(const std::vector<Bout>& bouts) {
    std::map<std::string, DangerForms::Form> forms;
    int all = 0;
    for (const Bout& bout : bouts) {
        all += bout.dangers.CountAll();
        for (const auto& [shapes, form] : bout.dangers.forms())
            forms.try_emplace(shapes, DangerForms::Form{form.name}).first->second.times += form.times;
    }
    std::printf("  sees");
    for (const auto& [shapes, form] : forms)
        std::printf(" %s(%s) %d %%,", shapes.c_str(), form.name.c_str(), 100 * form.times / all);
}

void Print(std::vector<Bout> bouts, const Place& place, const std::string& heroId) {
    std::map<std::string, Bout::Deed> deeds;
    float lost = 0, hits = 0, beaten = 0, hardest = 0, seconds = 0, waits = 0, crowded = 0, stoodIn = 0, hidden = 0,
          safe = 1000, atOnce = 0, easy = 0, covered = 0, longestCovered = 0, walked = 0, lingered = 0, ultimates = 0,
          bitten = 0, inMiddle = 0;
    Calm calm;
    for (const Bout& bout : bouts) {
        lost += bout.lost, hits += float(bout.hits), beaten += bout.isBeaten;
        calm = std::max(calm, LongestCalm(bout));
        easy += bout.lost < 1 - kEasily && bout.seconds < kLongest;
        hardest = std::max(hardest, bout.hardest);
        atOnce = std::max(atOnce, MostAtOnce(bout));
        safe = std::min(safe, bout.safe);
        seconds += bout.seconds, waits += bout.waits, crowded += bout.crowded, stoodIn += bout.stoodIn,
            hidden += bout.hidden;
        covered += bout.covered, longestCovered = std::max(longestCovered, bout.longestCovered);
        walked += bout.walked, lingered += bout.lingered, inMiddle += bout.inMiddle;
        ultimates += bout.ultimates, bitten += bout.bitten;
        for (const auto& [name, deed] : bout.deeds)
            deeds[name].times += deed.times, deeds[name].cost += deed.cost, deeds[name].struck += deed.struck,
                deeds[name].flooded += deed.flooded;
    }
    const float count = float(bouts.size());
    std::sort(bouts.begin(), bouts.end(), [](const Bout& a, const Bout& b) { return a.seconds < b.seconds; });
    std::printf(
        "%2d/%-2d %-11s %-13s %s %-5s %3.0f s  %4.1f hits  %3.0f %% HP  hardest %2.0f %%  in 4 s %2.0f %%  first after "
        "%3.1f s  "
        "beats %3.0f %%  easy %3.0f %%  calm %2.0f s:%s  waits %2.0f %%  crowded %2.0f %%  stood in %4.1f %%  hidden "
        "%3.1f %%  "
        "covered %3.1f %%, %3.1f s  walks %2.0f m  lingers %2.0f s  middle %2.0f %%  "
        "ultimates %.1f take %2.0f %% each  ",
        place.chapter, place.stage, place.map.c_str(), bouts.front().foe.c_str(), heroId.c_str(), place.spot.c_str(),
        bouts[bouts.size() / 2].seconds, hits / count, 100 * lost / count, 100 * hardest, 100 * atOnce, safe,
        100 * beaten / count, 100 * easy / count, calm.seconds, calm.deeds.c_str(),
        100 * waits / std::max(seconds, 1.f), 100 * crowded / std::max(seconds, 1.f),
        100 * stoodIn / std::max(seconds, 1.f), 100 * hidden / std::max(seconds, 1.f),
        100 * covered / std::max(seconds, 1.f), longestCovered, 10 * walked / std::max(seconds, 1.f), lingered / count,
        100 * inMiddle / std::max(seconds, 1.f), ultimates / count, 100 * bitten / std::max(ultimates, 1.f));
    for (const auto& [name, deed] : deeds) {
        std::printf("  %s %.1f times %.0f %%, strikes %.0f %%", name.c_str(), deed.times / count,
                    100 * deed.cost / count, 100 * deed.struck / std::max(deed.times, 1.f));
        if (deed.flooded > 0) std::printf(", floods %.0f s", deed.flooded / count);
    }
    PrintDangers(bouts);
    bouts[bouts.size() / 2].turns.Print();
    std::puts("");
    std::fflush(stdout);
}

/// On a run of its own, so that nobody keeps what he has won, and each has other skills.
Bout FightOnOwnRun(const Place& place, const std::string& heroId, Care care, int number) {
    constexpr int kMiddleBoss = 10;
    TestScene scene("new");
    EnterRun(scene);
    const bool fog = place.fog();
    OpenChapter(scene, place.chapter, fog);
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (battle.playerActor->actorId != heroId) TakeHero(scene, heroId);
    const TableDataManager& tables = TableDataManager::instance();
    const StageTableData* row = tables.FindStageTableData(place.chapter, fog ? kMiddleBoss : place.stage, false);
    if (!row) {  // Open Water has no road, and its way is planned from the first lamp on
        row = tables.FindStageTableData(place.chapter, place.stage, true);
        StageDataManager::instance().CalcNextStageInfo(place.chapter, 1, place.chapter, 0);
    }
    RoadPlayer player(scene, care);
    Random::global().SetSeed(std::uint64_t(number));
    ArmHero(*row, 1);
    const CharacterData& character = *PlayerData::instance().GetCharacterData(heroId);
    if (place.isBack) LostTries::Add(FoeAhead::Hero::Of(character).attack / kStrong);
    LearnSkills(scene, player, *row);
    ChangeActorStatusAffector::Add(*battle.playerActor, eActorStatus::AttackAddRate, place.attack - 1);
    return Fight(scene, player, place);
}

std::vector<Bout> FightAll(const Place& place, const std::string& heroId, Care care, int fights) {
    std::vector<Bout> bouts;
    for (int number = 1; number <= fights; ++number) bouts.push_back(FightOnOwnRun(place, heroId, care, number));
    return bouts;
}

/// On all roads.
std::vector<Place> PlacesOfBosses() {
    TestScene scene("new");
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<Place> places;
    for (const StageTableData& row : tables.stageTable.dataArray) {
        const MapTableData* map = tables.FindMapTableData(row.firstFixedMap);
        if (!row.chaos && map && !map->bossName.empty()) places.push_back({row.chapter, row.stage, ""});
    }
    return places;
}

}  // namespace

int main(int count, char** arguments) {
    const auto person = kPeople.find(count > 1 ? arguments[1] : "typical");
    if (person == kPeople.end())
        return std::puts(
                   "bouts [skilled|typical|beginner|careless|still|rooted [FIGHTS [CHAPTER/STAGE[/MAP]|HERO...]]]"),
               1;
    const int fights = count > 2 ? std::atoi(arguments[2]) : 10;
    std::vector<Place> places;
    std::vector<std::string> heroes;
    float attack = 1;
    bool isBack = false;
    for (int i = 3, chapter, stage, map = 0; i < count; ++i, map = 0)
        if (std::sscanf(arguments[i], "%d/%d/%n", &chapter, &stage, &map) == 2)
            places.push_back({chapter, stage, map > 0 ? arguments[i] + map : ""});
        else if (std::string_view(arguments[i]) == "short")
            attack = kLevelShort;
        else if (std::string_view(arguments[i]) == "strong")
            attack = kStrong;
        else if (std::string_view(arguments[i]) == "back")
            attack = kStrong, isBack = true;
        else
            heroes.emplace_back(arguments[i]);
    if (heroes.empty()) heroes.assign(kHeroes, kHeroes + (places.empty() ? 3 : std::size(kHeroes)));
    if (places.empty()) places = PlacesOfBosses();
    for (Place& place : places) {
        place.attack = attack, place.isBack = isBack;
        for (const std::string& hero : heroes)
            for (const char* spot : person->second.stands ? std::span(kSpots) : std::span(kSpots, 1)) {
                place.spot = spot;
                Print(FightAll(place, hero, person->second, fights), place, hero);
            }
    }
}
