#pragma once
#include <memory>
#include <string>

#include "backend/backend.h"
#include "engine/core/engine_testing.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/experience_data.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/support_data.h"
#include "game/account/time_space_data.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/dialogs_testing.h"

/// The player's side of an account and the real back end, with one clock that the test moves.
class AccountTest : public testing::Test {
public:
    explicit AccountTest(Backend::Options options = {});
    ~AccountTest() override;

    /// A prepared state of the content: "new", "loft", "veteran". Signs in.
    void PlayAs(const std::string& account);
    void Login(bool create = false);
    /// As after a restart of the program's scene: everything is read anew.
    void LoginAgain();
    /// The program ends without warning and is started again. What lies on the disk and at the back end stays.
    void Kill();
    /// One frame brings the answers of all that has been sent.
    void Answer(int frames = 2) { engine.Frames(frames); }
    /// Lets so much time go by, frame by frame.
    void Wait(float seconds);

    /// Everything that the client knows of the account, for comparing.
    static std::string State();
    bool Executed(const std::string& function) const;
    int Count(const std::string& function) const;
    void Disturb(const std::string& name, Backend::Disturbance::eKind kind) { backend->Disturb(name, {kind}); }

    TestEngine engine;
    std::int64_t now;
    std::shared_ptr<Backend> backend;
    std::string device = "device";

    PlayFabApiManager& api() { return PlayFabApiManager::instance(); }
    PlayerData& player() { return PlayerData::instance(); }
    CurrencyData& wallet() { return CurrencyData::instance(); }
    TimeSpaceData& inventory() { return TimeSpaceData::instance(); }
};
