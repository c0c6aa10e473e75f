#pragma once
#include "engine/render/scene/camera.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/run/gate_pillar.h"
#include "game/test_scene_testing.h"

/// What somebody does on the Landing.

inline const std::string kRing = "DotMainMenuCanvas/Stand/Ring/";

/// Signs wait until the title is gone.
inline void EndTitle(TestScene& scene) {
    TitleCanvas::FadeIfShown();
    ASSERT_TRUE(scene.RunUntil([] { return !TitleCanvas::IsShown(); }, 2));
    scene.Frames(2);
}

/// He has been called to everything there before, and has walked this evening.
inline void KnowTheLanding() {
    VisitCalls::instance().OnLeaving();
    OwnRecords::Set("_KnownOnLanding", -1);
}

inline void MeetEverybodyInBoxes() {
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        if (row.IsInBoxes() && !PlayerData::instance().ContainsActor(row.actorId))
            PlayerData::instance().AddNewCharacter(row.actorId, 'C' + row.actorId);
}

inline void OpenMenu(TestScene& scene) {
    scene.Click("LobbyCanvas/Menu");
    ASSERT_TRUE(scene.RunUntil([] { return DotMainMenuCanvas::IsShown(); }, 2));
    scene.Frames(20);
}

inline void OpenFromMenu(TestScene& scene, const std::string& button, const std::string& screen) {
    OpenMenu(scene);
    scene.Click(kRing + button + "/Button");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(screen); }, 2)) << screen;
}

/// "Stay" or "Lead" where he is asked who walks next. His gold stays his.
inline void SendNext(TestScene& scene, const std::string& who) {
    scene.Click("RecruitCanvas/Panel/Choice/" + who);
}

/// Of what lies over the picture.
inline Area PixelsOf(const std::string& name) {
    const Rect& box = TestScene::Find(name)->Need<Rect>();
    const auto pixel = [&](const Vec2& corner) { return Vec2(box.transform().TransformPoint({corner, 0})); };
    return {pixel(box.area().min), pixel(box.area().max)};
}

inline void TapAt(const Vec3& place) {
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(place)));
}
inline void TapPost() {
    TapAt(GatePillar::instance().transform().position() + kUp);
}
