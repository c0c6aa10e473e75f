// Opens screens over the real Landing and takes a picture of each: to see what a player sees, with what he owns.
//
//     build/release/screen_album FOLDER ACCOUNT WIDTHxHEIGHT STEP...
//
// ACCOUNT may be a folder that build/release/journey has played in.
// Steps: "CashShopCanvas" shows a screen, "Tabs/TodayTab" touches a thing, "120,560" a place in the picture,
// "Actor2103" chooses a hero in CharacterListCanvas, "at -2,3" puts the hero there on the Landing, "level 16" lets him
// have grown so far, "best tools" puts them to use, "back" presses the key, "chapter 12" announces that chapter and
// "fog" the first one, "film" takes thirty pictures a second of what the next step starts, "cost" says how long a
// picture takes. LANG is the player's language.
#include <cstdio>

#include "album.h"
#include "engine/input/input.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "game/account/account_news.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/tool_choice.h"
#include "game/hero/character_list_canvas.h"
#include "game/test_scene_testing.h"

namespace {

constexpr int kFramesToSettle = 90, kFramesOfAFilm = 24, kFramesOfAPicture = 8;

void Do(const std::string& step) {
    if (Vec2 place; std::sscanf(step.c_str(), "%f,%f", &place.x, &place.y) == 2) {
        Hand::Tap({place.x, float(Screen::size().y) - place.y});
    } else if (std::sscanf(step.c_str(), "at %f,%f", &place.x, &place.y) == 2) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition({place.x, 0, place.y});
    } else if (step == "back") {
        Input::FeedKey(eKey::Escape, true);
        Input::FeedKey(eKey::Escape, false);
    } else if (int chapter = 0; std::sscanf(step.c_str(), "chapter %d", &chapter) == 1) {
        PlayerData::instance().selectedChapter = PlayerData::instance().highestPlayChapter = chapter;
        AccountNews::chapterOpened(chapter);
    } else if (int level = 0; std::sscanf(step.c_str(), "level %d", &level) == 1) {
        const std::string& hero = BattleInstanceManager::instance().playerActor->actorId;
        PlayerData::instance().GetCharacterData(hero)->powerLevel = level;
    } else if (step == "best tools") {
        ToolChoice::TakeBest();
    } else if (step == "fog") {
        AccountNews::chaosOpened();
    } else if (step.starts_with("Actor")) {
        CharacterListCanvas::instance().OnClickListItem(step);
    } else if (step == "EquipListCanvas") {
        UIInstanceManager::instance().ShowCanvasAsync(
            step, [] { EquipListCanvas::instance().RefreshInfo(TimeSpaceData::Axe); });
    } else if (step.ends_with("Canvas")) {
        UIInstanceManager::instance().ShowCanvasAsync(step, {});
    } else {
        Hand::Click(step);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 5) return std::puts("screen_album FOLDER ACCOUNT WIDTHxHEIGHT STEP..."), 1;
    glm::ivec2 size(540, 960);
    std::sscanf(arguments[3], "%dx%d", &size.x, &size.y);
    Album album(arguments[1], size);

    TestScene scene(album.Borrow(arguments[2]));
    Screen::SetSizeWithoutWindow(size);
    SceneNews::lobbyTouched();
    scene.RunUntil([] { return !CurrentScene::instance().title; });
    const auto frame = [&](bool isSeen) {
        scene.Frames(1);
        if (isSeen) album.painter().Paint();
    };
    const auto save = [&](std::string name) {
        std::replace(name.begin(), name.end(), '/', '.');
        album.Keep(name);
    };
    bool isFilm = false;
    for (int i = 4; i < count; ++i) {
        const std::string step = arguments[i];
        if (step == "film") {
            isFilm = true;
            continue;
        }
        if (step == "cost") {
            std::printf("%-30s %5.1f ms\n", arguments[i - 1], album.CostOfPicture());
            continue;
        }
        char number[16];
        std::snprintf(number, sizeof number, "%02d ", i - 3);
        Do(step);
        for (int at = 0; at < kFramesToSettle; ++at) {
            const int shown = at / 2;
            if (isFilm && at % 2 == 0 && shown < kFramesOfAFilm)
                save(number + step + ' ' + std::to_string(100 + shown));
            if (at == kFramesToSettle - 1) save(number + step);
            frame(isFilm || at >= kFramesToSettle - kFramesOfAPicture);
        }
        isFilm = false;
    }
}
