#include "game/account/connection_dialogs.h"

#include "engine/core/registration.h"
#include "engine/core/scene.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/text/ui_string.h"

namespace {

/// Also over the spinners: who waits for an answer that never comes may cover the screen later.
constexpr int kOverTheSpinners = 145;

/// Whatever happens after the first such message has the same end.
struct LastMessage final : SceneService<LastMessage> {
    bool shown = false;
};

void ShowLastMessage(const std::string& text, Action ok) {
    // Another dialog may have taken its place meanwhile.
    if (std::exchange(LastMessage::instance().shown, true) && OkCanvas::instance().object().activeSelf()) return;
    OkCanvas::instance().ShowCanvas(true, GetString("SystemUI_Info"), text, std::move(ok), kOverTheSpinners);
}

}  // namespace

bool HasDialogs() {
    return !CurrentScene::IsBuilding();
}

void ShowLostSession(Action restart) {
    ShowLastMessage(GetString("GameUI_LoseSession"), std::move(restart));
}

void ShowDisconnected(Action restart) {
    ShowLastMessage(GetString("SystemUI_DisconnectServer"), std::move(restart));
}

void RestartWithMessage(const std::string& stringId, const std::vector<std::string>& arguments) {
    ShowLastMessage(GetString(stringId, arguments), [] {
        PlayerData::instance().ResetData();
        Scene::Load();
    });
}

void AskToReconnect(Action yes, Action no, bool ignoreBackgroundNoButton) {
    YesNoCanvas::instance().ShowCanvas(true, GetString("SystemUI_Connection"), GetString("SystemUI_Reconnect"),
                                       GetString("SystemUI_TryAgain"), std::move(yes), std::move(no),
                                       ignoreBackgroundNoButton);
}
