// Draws ten moments of effects and shots side by side, seen by the game's camera.
//
//     build/release/effect_sheet sheet.png HitSpark AreaStamp/0.06 ShotSpark/+16
//
// One row each: a template; then, if wanted, seconds from one moment to the next, or "+" and the metres a second at
// which it flies.
#include "engine/components.h"
#include "game/components.h"
#include "picture_sheet.h"

namespace {

constexpr int kColumns = 10;
constexpr float kStep = 1 / 60.f;
constexpr float kMetres = 2.6f;
constexpr float kFlightHeight = 0.75f;

void DrawRow(const std::string& text, int index, PictureSheet& sheet) {
    const std::size_t slash = std::min(text.find('/'), text.size());
    const bool flies = text.find('+') < text.size();
    const float number = slash < text.size() ? std::stof(text.substr(slash + 1)) : 0.04f;
    const float speed = flies ? number : 0, gap = flies ? 0.04f : number;
    const Ref<SceneObject> original = LoadNow(text.substr(0, slash));
    if (!original) return;
    sheet.BeginRow(kMetres);
    const Ref<SceneObject> effect =
        Instantiate(original, Vec3(0, flies ? kFlightHeight : 0.03f, 0), AngleAxis(flies ? 25 : 0, kUp));
    float time = flies ? -0.3f : 0;
    for (int column = 0; column < kColumns; ++column) {
        for (; time <= gap * float(column); time += kStep) {
            effect->transform.MoveLocal({0, 0, speed * kStep});
            MainLoop::Frame(kStep);
        }
        sheet.Add(effect->transform.position() + Vec3(0, flies ? 0 : 0.5f, 0), column, index);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("effect_sheet FILE.png TEMPLATE[/SECONDS|/+SPEED]...   for example: effect_sheet sheet.png HitSpark");
        return 1;
    }
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    PictureSheet sheet(kColumns, count - 2, 200);
    if (!sheet.Open()) return 1;
    for (int i = 2; i < count; ++i) {
        DrawRow(arguments[i], i - 2, sheet);
        Scene::EndAll();
    }
    return sheet.Save(arguments[1]) ? 0 : 1;
}
