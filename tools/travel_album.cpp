// Plays as a newcomer does, with a finger, and takes pictures on the way: to see what a player sees.
//
//     build/release/travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM [notes]]]]]
#include <cstdio>
#include <filesystem>

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/screenshot.h"
#include "engine/ui/draw/ui_painter.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/stage_test_canvas.h"

namespace {

constexpr int kFramesOfAPicture = 6;  // portraits need some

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

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM [notes]]]]]"), 1;
    const auto number = [&](int i, float otherwise) { return count > i ? std::stof(arguments[i]) : otherwise; };
    const float seconds = number(3, 60), every = number(4, 2), from = number(5, 0);
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 720, .height = 1280, .offscreen = true}, error);
    if (!device) return std::printf("nothing can be drawn here: %s\n", error.c_str()), 1;
    RenderQuality::Start();
    FramePainter painter;
    UiPainter interface;
    std::filesystem::create_directories(arguments[1]);

    TestScene scene(count > 2 ? arguments[2] : "new");
    RoadPlayer player(scene);
    const int gap = int(every / Time::kStep);
    int frame = 0;
    player.PlayUntil(
        [&] {
            const int passed = frame++ - int(from / Time::kStep), left = gap - passed % gap;
            if (passed < 0 || left > kFramesOfAPicture) return false;
            if (count > 6) ShowNotes();
            if (left == 1)
                painter.TakePicture([&](const Picture& picture) {
                    char name[32];
                    std::snprintf(name, sizeof name, "%06.1f.png", float(frame) * Time::kStep);
                    picture.SavePng(std::filesystem::path(arguments[1]) / name);
                });
            painter.Paint();
            return false;
        },
        from + seconds);
}
