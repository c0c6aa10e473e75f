/*
 * Turns a command line into an Order and films by it: Film steps the scene frame by frame, lets
 * the player act if asked, and keeps pictures at even gaps. Shoot first waits for a moment to
 * begin, then drops the sound so far, so that pictures and sound start together. The Order must
 * outlive the Film, which holds only a reference.
 */
#pragma once
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "album.h"
#include "engine/audio/sound_recording_testing.h"
#include "engine/render/scene/screen.h"
#include "game/run/road_player_testing.h"

/// What the command line asks for.
struct Order {
    // Needs a folder and a moment; whatever else is left out gets its default.
    Order(int count, char** arguments)
        : folder(arguments[1]), moment(arguments[2]), skills(arguments + std::min(count, 11), arguments + count) {
        const auto number = [&](int i, float otherwise) { return count > i ? std::stof(arguments[i]) : otherwise; };
        size = {int(number(3, 540)), int(number(4, 960))};
        step = 1 / number(5, 60);
        gap = number(6, 0.1f);
        pictures = int(number(7, 8));
        // The number ends at the first other character, so "6fog" gives 6 here and the fog below.
        chapter = int(number(8, 0));
        fog = count > 8 && std::string(arguments[8]).ends_with("fog");
        boss = moment.starts_with("boss") || moment == "win";
        stage = int(number(9, boss ? 4 : 2));
        // Keeps the slash: "6/BossBasin8GaleMoth" gives "/BossBasin8GaleMoth", and without a slash
        // the map is empty.
        if (count > 9) map = std::string(arguments[9]).substr(std::strcspn(arguments[9], "/"));
        if (count > 10) hero = arguments[10];
        if (moment == "found") tools.swap(skills);
        // "Actor2103:16" splits into level 16 and "Actor2103"; the level is read before the name
        // is cut.
        if (const std::size_t end = hero.find(':'); end != std::string::npos) {
            level = std::stoi(hero.substr(end + 1));
            hero.resize(end);
        }
    }

    const char* folder;
    std::string moment, map, hero;
    std::vector<std::string> skills, tools;
    glm::ivec2 size;
    float step, gap;
    int pictures, chapter, stage, level = 0;
    bool fog, boss;
};

/// The game as somebody plays it, before a camera and a microphone.
struct Film {
    const Order& order;
    Album album;
    SoundRecording sound;
    // Must stay above player, which is built from it.
    TestScene scene;
    RoadPlayer player;

    Film(const Order& order, const char* account)
        : order(order), album(order.folder, order.size), scene(account), player(scene) {
        Screen::SetSizeWithoutWindow(order.size);
    }
    // Runs before the members are destroyed, so the recording is still there.
    ~Film() { sound.Save(std::filesystem::path(order.folder) / "sound.wav"); }

    void Pass(int frames, bool plays) {
        for (int i = 0; i < frames; ++i) {
            if (plays) player.Play();
            scene.Frames(1, order.step);
        }
    }
    void TakePicture(int index, float time) {
        char name[32];
        // Picture 3 at 0.3 seconds is named "03_0030".
        std::snprintf(name, sizeof name, "%02d_%04.0f", index, double(time * 100));
        album.Keep(name);
        album.painter().Paint();
    }
    bool Shoot(bool plays) {
        return Shoot(plays, [] { return true; });
    }
    /// From the moment on in which it begins; false when that did not come.
    bool Shoot(bool plays, const std::function<bool()>& begins) {
        bool began = false;
        // Asks before each frame, so what has already begun costs none; at 60 frames a second it
        // gives up after 20 seconds.
        for (int i = 0; i < 1200 && !(began = begins()); ++i) {
            Pass(1, plays);
            if (i % 3 == 0) album.painter().Paint();
        }
        constexpr float kPortraitsCome = 0.6f;  // they are drawn while others are, and fade in
        float time = 0;
        sound.Forget();
        for (int i = 0; i < order.pictures; ++i) {
            TakePicture(i, time);
            // Half a step of slack absorbs rounding: 0.1 at 60 a second gives six frames.
            for (float left = order.gap; left > order.step / 2; left -= order.step) {
                Pass(1, plays);
                time += order.step;
                // Leaves out the last frame of a gap, since TakePicture paints next.
                if (left > order.step * 1.5f && left < kPortraitsCome) album.painter().Paint();
            }
        }
        return began;
    }
};
