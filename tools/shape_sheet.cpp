// Draws models as dark shapes side by side, in colour below: whoever needs his colours to be known needs another body.
//
//     build/release/shape_sheet sheet.png Pell Osk Mab grown/DrumMajor
//
// Seen as on a page, then as in a fight, from two sides.
#include "engine/animation/animator.h"
#include "engine/components.h"
#include "engine/render/shader_property.h"
#include "picture_sheet.h"

namespace {

constexpr float kStep = 1 / 120.f;
constexpr float kHeight = 2.9f;  // metres in a picture: all are drawn to the same scale

struct View {
    float pitch, yaw;
};
constexpr View kViews[] = {{6, 196}, {44, 150}, {44, -30}};

void Darken(SceneObject& figure) {
    std::vector<MeshRenderer*> renderers;
    figure.GetAllInChildren(renderers);
    for (MeshRenderer* renderer : renderers)
        for (const MaterialRef& material : renderer->materials()) {
            material->SetColor(ShaderPropertyId("_Color"), {0, 0, 0, 1});
            material->SetColor(ShaderPropertyId("_EmissiveColor"), {0, 0, 0, 1});
        }
}

void DrawColumn(const std::string& model, int column, PictureSheet& sheet) {
    const Ref<SceneObject> figure =
        Instantiate(LoadNow(model.find('/') == std::string::npos ? "models/" + model : model));
    if (!figure) return;
    sheet.BeginRow(kHeight);
    for (const bool dark : {false, true}) {
        if (dark) Darken(*figure);
        int row = dark ? 0 : int(std::size(kViews));
        for (const View& view : kViews) {
            figure->transform.SetRotation(Euler(0, view.yaw, 0));
            for (float time = 0; time < 1; time += kStep) MainLoop::Frame(kStep);
            sheet.Add({0, kHeight * 0.4f, 0}, column, row++, view.pitch);
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("shape_sheet FILE.png MODEL...   for example: shape_sheet sheet.png Pell Osk Mab");
        return 1;
    }
    AddEngineComponents(ComponentRegistry::global());
    PictureSheet sheet(count - 2, 2 * int(std::size(kViews)), 200);
    if (!sheet.Open()) return 1;
    for (int i = 2; i < count; ++i) {
        DrawColumn(arguments[i], i - 2, sheet);
        Scene::EndAll();
    }
    return sheet.Save(arguments[1]) ? 0 : 1;
}
