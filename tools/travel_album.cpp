// Plays as a newcomer does, with a finger, and takes pictures on the way: to see what a player sees.
//
//     build/release/travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM [WORD...]]]]]
//
// The account "" is that of a device on which the game starts for the first time.
// Words: "notes" writes map and player on the pictures, "signs" lets him follow every mark between two runs, with a
// picture before each touch, "beginner" lets him watch less than most do, "skilled" more, "careless" and "still" not at
// all, "runs" keeps his finger on the screen as long as there are foes, "night600" lets him sleep when he is on the
// Landing after 600 seconds, "between" takes pictures only from the end of a walk to the beginning of the next one,
// "labels" prints what words are written over others or over faces, cut or half hidden, with a picture of each, "lines"
// what he is told on a road, when, for how long, and how much it covers of the hero, of foes and of red ground near the
// hero, with a picture of each line, "sound" keeps what he hears, as sound.wav, and names what begins when, "1080x2400"
// is the size of the window. LANG is his language.
//
// After each walk it says how long it took from the last blow to the next fight, and how often he had to stop and touch
// something on the way.
#include <cstdio>
#include <map>
#include <optional>
#include <set>
#include <utility>

#include "album.h"
#include "engine/audio/sound_recording_testing.h"
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/dialogs/notice_canvas.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/walk_button.h"
#include "game/player_view_testing.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"
#include "game/run/sign_follower_testing.h"
#include "game/run/stage_test_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/boxes/character_box_show_canvas.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/words_in_sight_testing.h"

namespace {

constexpr int kFramesOfAPicture = 6;  // portraits need some
constexpr const char* kLeaveLoft = "LobbyCanvas/Top/Leave";
constexpr std::int64_t kNight = 20 * 3600 * 1000;
constexpr float kSecondsToLook = 1.5f, kSecondsToRead = 2.5f;

/// On the Landing, with everything there that has something to say.
bool IsEvening() {
    return CurrentScene::IsInLobby() && !CurrentScene::IsBuilding() && !ContentsManager::IsTutorialChapter();
}

/// A box that opens needs no touch: one watches it, until a page says what it held.
bool OpensByItself() {
    return RandomBoxScreenCanvas::IsShown() && !CharacterBoxResultCanvas::IsShown() &&
           !CharacterBoxShowCanvas::IsShown() && !CurrencyBoxResultCanvas::IsShown() &&
           !EquipBoxResultCanvas::IsShown();
}

/// What else there is to do is shown after that.
bool IsNewsTold() {
    return AutoEquipResultCanvas::IsShown() || EventInfoCanvas::IsNew();
}

/// Nobody looks for more to do where the golden button calls for the walk.
bool CallsForWalk() {
    return TestScene::IsShown("LobbyCanvas/Menu/Walk") &&
           !LobbyCanvas::instance().dotMainMenuButton->Need<WalkButton>().waits;
}

/// Which map it is, and how the player is.
void ShowNotes() {
    if (!StageManager::Exists() || !BattleInstanceManager::instance().playerActor) return;
    StageManager& stage = StageManager::instance();
    if (!StageTestCanvas::Exists()) {
        const StageTableData* row = stage.currentStageTableData;
        Instantiate(LoadNow("StageTestCanvas"));
        stage.currentStageTableData = row;
    }
    const ActorStatus& player = *BattleInstanceManager::instance().playerActor->actorStatus;
    StageTestCanvas& notes = StageTestCanvas::instance();
    notes.RefreshCurrentMapText(stage.playChapter, stage.playStage,
                                StageDataManager::instance().GetCachedMap(stage.playStage));
    notes.RefreshCurrentStatText(player.GetHP(), player.GetSP());
}

/// Somebody who has not understood that a finger has to be lifted.
bool RunsFromFoes(RoadPlayer& player, float now) {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (!battle.playerActor || battle.GetLiveMonsterList().empty() || LevelUpIndicatorCanvas::IsShow()) return false;
    constexpr float kTurn = 75;  // degrees a second
    player.Walk(AngleAxis(now * kTurn, kUp) * kForward);
    return true;
}

/// On the Landing, too, whoever is new fights in an arena for a while.
bool TriesOut(RoadPlayer& player) {
    constexpr float kReach = 4, kEnough = 8;
    static float s_seconds = 0;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    s_seconds = battle.experienceActor ? s_seconds + Time::kStep : 0;
    if (s_seconds == 0 || s_seconds > kEnough || battle.GetLiveMonsterList().empty()) return false;
    const Vec3 way =
        battle.GetLiveMonsterList().front()->transform().position() - battle.experienceActor->transform().position();
    Length(way) > kReach ? player.Walk(way) : player.StandStill();
    return true;
}

/// Words over words, words that are cut or half hidden, and words on faces or on the hero: told once each, when they
/// stay for longer than a moment.
class Labels {
public:
    /// What is new, or empty.
    std::string Look() {
        constexpr int kMoment = 3;  // looks
        std::map<std::string, int> seen;
        std::string news;
        for (const std::string& text : WordsInTheWay())
            if ((seen[text] = _seen[text] + 1) == kMoment && _told.insert(text).second) news += text + '\n';
        _seen = seen;
        return news;
    }

private:
    std::map<std::string, int> _seen;
    std::set<std::string> _told;
};

/// What one reads on a road while one walks and fights, and what lies behind it.
class Lines {
public:
    /// The name for a picture of a line that has just been read, or empty.
    std::string Look(float now) {
        constexpr float kRead = 0.5f, kSeen = 0.5f;
        for (const Plate& plate : IsOnRoad() ? FindPlates() : std::vector<Plate>()) {
            const SceneObject& canvas = plate.canvas->object();
            if (plate.alpha < kSeen || !Speaks(canvas)) continue;
            const std::string text = canvas.GetInChildren<Text>()->text;
            if (text.empty()) continue;
            Line& line = _lines.try_emplace(text, Line{.from = now}).first->second;
            line.until = now;
            Measure(plate, line);
        }
        std::string name;
        for (auto entry = _lines.begin(); entry != _lines.end();) {
            auto& [text, line] = *entry;
            if (!line.isKept && line.until - line.from > kRead) {
                char words[32];
                std::snprintf(words, sizeof words, "line %06.1f", line.from);
                name = words, line.isKept = true;
            }
            const bool isOver = now - line.until > kRead;
            if (isOver) {
                std::printf("%06.1f line %.1f s \"%s\"%s\n", line.from, line.until - line.from, text.c_str(),
                            line.Covers().c_str());
                std::fflush(stdout);
            }
            entry = isOver ? _lines.erase(entry) : std::next(entry);
        }
        return name;
    }

private:
    struct Line {
        float from = 0, until = 0;
        bool isKept = false;
        std::map<std::string, float> covered;  // the most of each at any moment

        std::string Covers() const {
            constexpr float kLeast = 0.1f;
            std::string all;
            for (const auto& [what, share] : covered)
                if (share > kLeast) all += ", over " + std::to_string(int(share * 100)) + "% of " + what;
            return all;
        }
    };

    static bool Speaks(const SceneObject& canvas) {
        return canvas.GetInChildren<Text>() &&
               (canvas.GetInChildren<NoticeCanvas>() || canvas.GetInParents<MultipleLineIndicatorCanvas>());
    }

    static void Measure(const Plate& plate, Line& line) {
        const Vec2 size(Screen::size());
        const Area part{plate.min / size, plate.max / size};
        const auto cover = [&](const std::string& what, float share) {
            line.covered[what] = std::max(line.covered[what], share);
        };
        cover("the hero", ShareWithin(part, Hero()->object()));
        for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
            if (foe) cover(foe->actorId, ShareWithin(part, foe->object()));
        constexpr int kNear = 3;  // metres
        int red = 0, below = 0;
        for (int x = -kNear; x <= kNear; ++x)
            for (int z = -kNear; z <= kNear; ++z) {
                const Vec3 place = Flat(Hero()->transform().position()) + Vec3(x, 0, z);
                if (!WarnedGround::instance().Covers(place)) continue;
                ++red, below += part.Contains(Vec2(Camera::main()->WorldToScreenPoint(place)) / size);
            }
        if (red > 0) cover("red ground", float(below) / float(red));
    }

    std::map<std::string, Line> _lines;
};

/// Whom he plays in each fight, when that is somebody else than in the last one.
void TellWhoFights(float now) {
    static std::string s_last;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    const bool isTrial = bool(BattleInstanceManager::instance().experienceActor);
    if (!hero || (CurrentScene::IsInLobby() && !isTrial) ||
        BattleInstanceManager::instance().GetLiveMonsterList().empty())
        return;
    if (s_last == hero->actorId) return;
    s_last = hero->actorId;
    std::printf("%06.1f fights as %s, level %d, %s chapter %d\n", now,
                CharacterData::GetLowNameByActorId(s_last).c_str(), hero->actorStatus->powerLevel,
                isTrial ? "for the first time in" : "in", StageManager::instance().playChapter);
    std::fflush(stdout);
}

bool FightsOnRoad() {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    return !CurrentScene::IsInLobby() && StageManager::Exists() && StageManager::instance().playStage > 0 &&
           !battle.experienceActor && !BattleResultCanvas::IsShown() && !battle.GetLiveMonsterList().empty();
}

/// From the last blow of a walk to the first one of the next.
class WayBack {
public:
    void Stop() { ++_stops; }
    /// No fight since the album began, or since a walk ended.
    bool IsBetween() const { return _isOver || _lastFight == 0; }

    void Look(float now) {
        const bool isTrial = bool(BattleInstanceManager::instance().experienceActor);
        _isOver |= BattleResultCanvas::IsShown();
        if (isTrial) _trial += Time::kStep;
        if (!FightsOnRoad()) return;
        if (std::exchange(_isOver, false))
            std::printf("%06.1f way back: %d stops, %.1f s, and %.1f s with somebody new\n", now, _stops,
                        now - _lastFight - _trial, _trial);
        _lastFight = now, _trial = 0, _stops = 0;
    }

private:
    bool _isOver = false;
    int _stops = 0;
    float _lastFight = 0, _trial = 0;
};

/// What asks for an answer on the way; a person reads it first.
std::string Question() {
    for (const char* screen : {"OkCanvas", "FullscreenYesNoCanvas", "LevelUpIndicatorCanvas", "LightBearerCanvas",
                               "BattleResultCanvas/Panel/Gains/Exit", "RecruitCanvas"})
        if (TestScene::IsShown(screen)) return screen;
    return "";
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM [WORD...]]]]]"), 1;
    const auto number = [&](int i, float otherwise) { return count > i ? std::stof(arguments[i]) : otherwise; };
    const float seconds = number(3, 60), every = number(4, 2), from = number(5, 0);
    const std::vector<std::string> words(arguments + std::min(count, 6), arguments + count);
    const auto has = [&](const char* word) { return std::find(words.begin(), words.end(), word) != words.end(); };
    glm::ivec2 size(720, 1280);
    float bedtime = 1e9f;
    for (const std::string& word : words) {
        std::sscanf(word.c_str(), "%dx%d", &size.x, &size.y);
        std::sscanf(word.c_str(), "night%f", &bedtime);
    }
    Album album(arguments[1], size);
    std::optional<SoundRecording> sound;
    if (has("sound")) sound.emplace();

    TestScene scene(album.Borrow(count > 2 ? arguments[2] : "new"));
    Screen::SetSizeWithoutWindow(size);
    const auto person = std::ranges::find_if(words, [](const std::string& word) { return kPeople.contains(word); });
    RoadPlayer player(scene, kPeople.at(person == words.end() ? "typical" : *person));
    player.followsGold = has("signs");
    SignFollower signs;
    const int gap = int(every / Time::kStep), fromFrame = int(from / Time::kStep);
    const int look = int(kSecondsToLook / Time::kStep);
    int looksUntil = 0;
    bool wasEvening = false, sawNothing = false, allSeen = false;
    std::string question;
    Labels labels;
    Lines lines;
    WayBack wayBack;
    for (int frame = 0; frame < fromFrame + int(seconds / Time::kStep); ++frame) {
        const bool isEvening = has("signs") && IsEvening();
        if (isEvening && !wasEvening) signs.Forget(), looksUntil = frame + look, allSeen = false;
        wasEvening = isEvening;
        if (isEvening && float(frame) * Time::kStep > bedtime) {
            scene.now += kNight, bedtime = 1e9f, wasEvening = false;
            scene.Kill();
            continue;
        }
        const std::string asked = Question();
        if (asked != question) looksUntil = frame + int(kSecondsToRead / Time::kStep);
        if (asked != question && !asked.empty()) wayBack.Stop();
        question = asked;
        const bool evening = isEvening && !allSeen && question.empty();
        const bool reads = !question.empty() && frame < looksUntil;
        const bool watches = evening && OpensByItself();
        if (watches) looksUntil = frame + look;
        if (evening && IsNewsTold()) looksUntil = std::max(looksUntil, frame + look / 2);  // he has read it
        const int left = (evening || reads) && !watches ? looksUntil - frame : gap - frame % gap;
        const float now = float(frame) * Time::kStep;
        TellWhoFights(now);
        wayBack.Look(now);
        if (has("labels") && frame % 10 == 0)
            if (const std::string news = labels.Look(); !news.empty()) {
                char name[32];
                std::snprintf(name, sizeof name, "label %06.1f", now);
                std::printf("%s %s", name, news.c_str());
                album.Keep(name);
                album.painter().Paint();
            }
        if (has("lines") && frame % 10 == 0)
            if (const std::string name = lines.Look(now); !name.empty()) album.Keep(name), album.painter().Paint();
        if (frame >= fromFrame && left <= kFramesOfAPicture && (!has("between") || wayBack.IsBetween())) {
            if (has("notes")) ShowNotes();
            if (left == 1) {
                char name[32];
                std::snprintf(name, sizeof name, "%07.2f", now);  // two may follow each other at once
                album.Keep(name);
            }
            album.painter().Paint();
        }
        if (reads) {
            player.StandStill();
        } else if (!has("signs") && TestScene::IsShown(kLeaveLoft)) {  // he was led there
            player.StandStill();
            if (frame % look == 0) Hand::Click(kLeaveLoft);
        } else if (!evening) {
            if (!has("runs") || !RunsFromFoes(player, now)) player.Play();
        } else if (TriesOut(player)) {
            if (frame + 1 >= looksUntil) looksUntil = frame + gap;
        } else if (frame >= looksUntil) {
            player.StandStill();
            std::string touched = signs.Follow();
            if (touched.empty() && TestScene::IsShown("TitleCanvas")) Hand::Tap(Vec2(size) * 0.5f), touched = "title";
            const bool sawNothingBefore = std::exchange(sawNothing, touched.empty());  // some signs come a moment later
            allSeen = touched.empty() && (sawNothingBefore || CallsForWalk());
            if (!touched.empty() && !touched.starts_with("cover ")) wayBack.Stop();  // that goes by itself
            if (allSeen || !touched.empty()) std::printf("%06.1f %s\n", now, allSeen ? "the road" : touched.c_str());
            looksUntil = frame + look;
            std::fflush(stdout);
            if (allSeen && TestScene::IsShown(kLeaveLoft)) Hand::Click(kLeaveLoft), allSeen = false;
        }
        scene.Frames(1);
    }
    if (sound) sound->Save(std::filesystem::path(arguments[1]) / "sound.wav");
}
