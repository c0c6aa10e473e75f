// Draws twelve moments of a motion side by side, seen by the game's camera: the way to judge a new clip.
//
//     build/release/clip_sheet sheet.png Pell/Attack Pell/4 Puddle/Die/200
//
// One row each: a model and one of its states, or metres a second to see it walk; then, if wanted, where it looks, in
// degrees (0: away from the camera).
#include "engine/animation/animator.h"
#include "engine/components.h"
#include "picture_sheet.h"

namespace {

constexpr int kColumns = 12;
constexpr float kStep = 1 / 120.f;

struct Row {
    std::string model, state;
    float speed = 0;  // metres a second, instead of a state
    float yaw = -20;

    explicit Row(const std::string& text) {
        const std::size_t first = text.find('/');
        const std::size_t second = std::min(text.find('/', first + 1), text.size());
        model = text.substr(0, first);
        if (first != std::string::npos) state = text.substr(first + 1, second - first - 1);
        if (second < text.size()) yaw = std::stof(text.substr(second + 1));
        if (!state.empty() && std::isdigit(static_cast<unsigned char>(state[0]))) speed = std::stof(state);
    }
};

float HeightOf(const SceneObject& object) {
    float height = object.transform.position().y;
    for (const SceneObject* child : object.children()) height = std::max(height, HeightOf(*child));
    return height;
}

void DrawRow(const Row& row, int index, PictureSheet& sheet) {
    const Ref<SceneObject> figure = Instantiate(LoadNow("models/" + row.model));
    if (!figure) return;
    figure->transform.SetRotation(Euler(0, row.yaw, 0));
    Animator& animator = *figure->Get<Animator>();
    const int state = Animator::Hash(row.speed > 0 ? "Move" : row.state);
    if (!animator.HasState(state)) std::printf("%s has no state \"%s\"\n", row.model.c_str(), row.state.c_str());

    const float height = HeightOf(*figure) + 0.3f;
    sheet.BeginRow(1.4f * height + 1.2f);
    float gap = 0.5f / kColumns;
    for (float time = -1; time < 0; time += kStep) {  // comes to rest first
        figure->transform.MoveLocal({0, 0, row.speed * kStep});
        MainLoop::Frame(kStep);
    }
    animator.CrossFade(state, 0.02f);
    if (row.speed <= 0 && animator.IsInTransition()) gap = animator.GetNextStateInfo().length / (kColumns - 1);
    float shown = 0;
    for (int column = 0; column < kColumns; ++column) {
        for (; shown < gap * float(column); shown += kStep) {
            figure->transform.MoveLocal({0, 0, row.speed * kStep});
            MainLoop::Frame(kStep);
        }
        sheet.Add(Flat(figure->transform.position()) + Vec3(0, height / 2, 0), column, index);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("clip_sheet FILE.png MODEL/STATE[/YAW]...   for example: clip_sheet sheet.png Pell/Attack Pell/4");
        return 1;
    }
    AddEngineComponents(ComponentRegistry::global());
    PictureSheet sheet(kColumns, count - 2, 200);
    if (!sheet.Open()) return 1;
    for (int i = 2; i < count; ++i) {
        DrawRow(Row(arguments[i]), i - 2, sheet);
        Scene::EndAll();
    }
    return sheet.Save(arguments[1]) ? 0 : 1;
}
