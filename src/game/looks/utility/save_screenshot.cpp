/*
 * Saves the screen as a numbered PNG when C is pressed in a build without NDEBUG. The key creates
 * a PictureKeeper, which reads the target when it is drawn. The next OnUpdate destroys it, so one
 * press does not go on saving frames.
 */
#include "game/looks/utility/save_screenshot.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/screenshot.h"

namespace {

#ifdef NDEBUG
constexpr bool kForDevelopers = false;
#else
constexpr bool kForDevelopers = true;
#endif

constexpr int kAfterEverything = 1000;

/// Files of earlier times stay.
std::string FindFreeName(const std::string& prefix) {
    // Takes the lowest free number: with 0 and 1 on the disk it returns 2, and a gap is filled
    // first.
    for (int id = 0;; ++id) {
        const std::string file = prefix + std::to_string(id) + ".png";
        if (!std::filesystem::exists(file)) return file;
    }
}

class PictureKeeper final : public FrameDrawer {
public:
    explicit PictureKeeper(std::string prefix) : FrameDrawer(kAfterEverything), _prefix(std::move(prefix)) {}
    void DrawOnScreen(glm::ivec2 size) override {
        const std::string file = FindFreeName(_prefix);
        if (!ReadTarget(size).SavePng(file)) Log::Error("{} could not be written", file);
    }

private:
    std::string _prefix;
};

}  // namespace

// Defined here because the header only declares FrameDrawer, and the unique_ptr needs the complete
// type to delete it.
SaveScreenshot::SaveScreenshot() = default;
SaveScreenshot::~SaveScreenshot() = default;

void SaveScreenshot::Describe(Fields& fields) {
    fields.Add<&SaveScreenshot::screenFilePrefix>();
}

void SaveScreenshot::OnUpdate() {
    _camera.reset();
    if (kForDevelopers && Input::KeyDown(eKey::C)) _camera = std::make_unique<PictureKeeper>(screenFilePrefix);
}
