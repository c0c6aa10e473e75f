/*
 * Carries the game from its options to its exit code. Run opens settings, content and window in
 * that order, lets the game or a single template build the scene, and then calls MainLoop::Frame
 * until something quits or the asked number of frames is reached. Painting is not called from that
 * loop: OpenWindow registers it as work of the frame, and _drawn tells it whether the current
 * frame is wanted. A headless run has neither device nor painter, so the code that uses them
 * outside that work checks first.
 */
#include "app/program.h"

#include <SDL_messagebox.h>

#include <chrono>
#include <cmath>
#include <cstdio>
#include <thread>

#include "app/data_lock.h"
#include "app/show_scene.h"
#include "engine/audio/sound_device.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "engine/core/random.h"
#include "engine/core/settings.h"
#include "engine/device/device.h"
#include "engine/input/window_events.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/screenshot.h"
#include "engine/ui/draw/ui_painter.h"
#include "engine/ui/events/input_script.h"
#include "game/account/connect_back_end.h"
#include "game/account/transport.h"
#include "game/basics/option_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/components.h"
#include "game/start_game.h"

namespace {

constexpr int kDefaultWidth = 540;
constexpr int kDefaultHeight = 960;
constexpr int kFramesOfAPicture = 10;  // portraits and blurred panels need some; what came before nobody sees

// Seconds on a clock that never goes back, so differences stay right when the time of day is
// changed. The starting point has no meaning.
double Now() {
    using namespace std::chrono;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}

}  // namespace

Program::Program(const Options& options) : _options(options) {}

// Runs before the members are destroyed, so the scene ends while painter and device still exist.
// Saving comes last and so includes what the ending scene has set.
Program::~Program() {
    Scene::EndAll();
    SoundDevice::Close();
    Settings::Save();
}

int Program::Run() {
    // A prepared account is for trying things out: nothing of it stays on the device.
    if (_options.account.empty()) {
        // The lock is tried before the settings are opened, so a second copy leaves without having
        // read or changed them.
        if (_options.show.empty() && !LockData(_options.data)) return SayThatItIsOpen();
        Settings::Open(_options.data / "settings.json");
        Device::KeepIdIn(_options.data / "device_id");
    } else {
        Settings::OpenInMemory();
    }
    Random::global().SetSeed(_options.seed.value_or(std::uint64_t(Now() * 1e6)));
    if (!OpenContent()) return 1;
    if (!_options.headless && !OpenWindow()) return 1;
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    if (_options.show.empty()) {
        if (!StartPlaying()) return 1;
    } else {
        // The builder has no result to hand back, so a template that cannot be shown is noted in
        // _exitCode and the loop is told to quit.
        Scene::SetBuilder([this] {
            if (BuildShowScene(_options.show)) return;
            _exitCode = 1;
            MainLoop::Quit();
        });
        Scene::Load();
    }
    if (!_options.input.empty() && !InputScript::Play(_options.input)) return 1;

    double last = Now();
    for (int frame = 1; !MainLoop::quitting(); ++frame) {
        // With 300 frames and a screenshot, frames 291 to 300 are painted; the earlier ones run
        // everything but the painting. When 10 or fewer are asked for, all are painted.
        _drawn = _options.screenshot.empty() || frame > _options.frames - kFramesOfAPicture;
        const double start = Now();
        // A run without a window or with a fixed number of frames moves by the same step each time
        // and does not wait, so its course does not depend on the speed of the machine.
        const bool counted = _options.headless || _options.frames;
        // Asked for ahead of the last frame, because that frame does the painting and none follows
        // it. With 0 frames this never matches, as counting starts at 1.
        if (frame == _options.frames) SaveScreenshot();
        MainLoop::Frame(counted ? Time::kStep : float(start - last));
        last = start;
        if (frame == _options.frames) break;
        if (!counted) KeepFrameRate();
    }
    return _exitCode;
}

bool Program::StartPlaying() const {
    BackEndConnection connection = ConnectBackEnd(_options.data, _options.account);
    // A prepared account cannot be played without a device id. For the player's own account an
    // empty id is no failure and leaves the settings as they are.
    if (!_options.account.empty() && connection.deviceId.empty()) return false;  // the log says why
    if (!connection.deviceId.empty()) Settings::Set("device_id", connection.deviceId);
    StartGame(std::move(connection.transport));
    return true;
}

/// In the language of the device: the settings belong to the other copy.
int Program::SayThatItIsOpen() const {
    Settings::OpenInMemory();
    if (!OpenContent()) return 1;
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    UIString::instance().Initialize(OptionManager::instance().language);
    const std::string text = GetString("SystemUI_AlreadyOpen");
    std::fprintf(stderr, "%s\n", text.c_str());
    if (!_options.headless && _options.screenshot.empty())
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Kestrand", text.c_str(), nullptr);
    return 1;
}

bool Program::OpenContent() const {
    const auto installed = Content::FindInstalled();
    if (installed.empty()) {
        std::fprintf(stderr, "The folder \"content\" with the game's data is missing beside the program.\n");
        return false;
    }
    // Reads a folder from the settings, so these have to be open before this is called.
    Content::Open({installed, Settings::GetText("_content_folder"), _options.data / "cache"});
    return true;
}

bool Program::OpenWindow() {
    GraphicsDevice::Settings settings;
    settings.title = "Kestrand";
    settings.width = _options.width ? _options.width : kDefaultWidth;
    settings.height = _options.height ? _options.height : kDefaultHeight;
    settings.offscreen = !_options.screenshot.empty();
    std::string error;
    _device = GraphicsDevice::Open(settings, error);
    if (!_device) {
        std::fprintf(stderr, "The game cannot draw here: %s\n", error.c_str());
        return false;
    }
    if (_device->offscreen() && !_options.frames)
        std::fprintf(stderr, "There is no display here: the game runs unseen. See --screenshot in --help.\n");
    RenderQuality::Start();
    _painter = std::make_unique<FramePainter>();
    _interface = std::make_unique<UiPainter>();
    MainLoop::Add(eFrameWork::Deliver, &WindowEvents::Read);
    // The registered work keeps a pointer to this object, so the Program has to outlive the frames
    // of the main loop.
    MainLoop::Add(eFrameWork::Draw, [this] {
        if (_drawn && !WindowEvents::hidden()) _painter->Paint();
    });
    if (!_options.frames) SoundDevice::Open();
    return true;
}

void Program::SaveScreenshot() {
    if (_options.screenshot.empty() || !_painter) return;
    // The callback holds its own copy of the path, so it does not depend on this call still
    // running when the picture arrives.
    _painter->TakePicture([file = _options.screenshot](const Picture& picture) {
        if (!picture.SavePng(file)) Log::Error("{} could not be written", file.string());
    });
}

// What one frame oversleeps is taken from the next one's wait, so that the rate is really kept.
void Program::KeepFrameRate() {
    // A frame that is already late starts the count afresh instead of rushing the next ones: due
    // at 10.017 s but finished at 10.050 s, it does not wait, and the following frame is due one
    // interval after 10.050.
    _nextFrame = std::max(_nextFrame + 1 / FramesPerSecond(), Now());
    std::this_thread::sleep_for(std::chrono::duration<double>(_nextFrame - Now()));
}

// What was asked for, or what is near by and comes out even: 55 frames on a screen that shows 60 would jerk five times
// a second.
double Program::FramesPerSecond() const {
    const double asked = Time::targetFrameRate(), screen = _device ? _device->refreshRate() : 0;
    // On a 60 Hz screen a wish for 55 gives a divisor of 1 and so 60, which is within a tenth and
    // is taken. A wish for 45 also leads to 60, but 15 away is too far, so 45 stays. Without a
    // device the screen counts as 0, and the wish stays as well.
    const double even = screen / std::max(std::round(screen / asked), 1.0);
    return std::abs(even - asked) < asked / 10 ? even : asked;
}
