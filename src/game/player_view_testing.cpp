/*
 * Tells tests what a player would see and could touch at this moment. One group of functions goes
 * through the canvases and reports texts that are cut, overlap or run over the edge of the screen;
 * it works from the draw entries, which are brought up to date before they are read. Another group
 * finds plates, buttons and the hero and says whether he can be led. The last group projects the
 * meshes of figures through the main camera and measures how much of them lies in a part of the
 * picture or on another figure. Nothing here changes the game; the results are lists, shares from
 * 0 to 1 or readable text.
 */
#include "game/player_view_testing.h"

#include <fmt/format.h>

#include <array>

#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"
#include "game/drops/drop_manager.h"
#include "game/run/gate_pillar.h"

namespace {

void CollectButtons(SceneObject& object, std::vector<SceneObject*>& buttons) {
    // An inactive object hides everything below it, so the whole branch is left out.
    if (!object.activeInHierarchy()) return;
    if (object.Get<Button>() && Hand::CanTouch(object)) buttons.push_back(&object);
    for (SceneObject* child : object.children()) CollectButtons(*child, buttons);
}

// Texts that share no more than this in width or height count as merely touching.
constexpr float kTouch = 4;  // pixels

/// On the screen, without the air around them.
Area LettersOf(Text& text) {
    const Area letters = LettersIn(text);
    // Two opposite corners are enough as long as the text is not turned.
    return {Vec2(text.transform().TransformPoint(Vec3(letters.min, 0))),
            Vec2(text.transform().TransformPoint(Vec3(letters.max, 0)))};
}

// The object needs a parent, whose name becomes part of the plate's name, and a Rect unless it is
// a text.
Plate PlateOf(const SceneObject& object, const Canvas& canvas) {
    Plate plate{object.parent()->name + "/" + object.name, &canvas.root()};
    Text* text = object.Get<Text>();
    const Area area = text ? LettersIn(*text) : object.Need<Rect>().area();
    for (const Vec2& corner : {area.min, area.max}) {
        const Vec3 place = object.transform.TransformPoint({corner, 0});
        // In an overlay the transformed point is a pixel already; a canvas in the world has to go
        // through the camera.
        const Vec2 pixel(canvas.isOverlay() ? place : Camera::main()->WorldToScreenPoint(place));
        plate.min = glm::min(plate.min, pixel), plate.max = glm::max(plate.max, pixel);
    }
    // Groups multiply all the way up: a group at 0.5 inside another at 0.5 leaves 0.25.
    for (const SceneObject* part = &object; part; part = part->parent())
        if (const CanvasGroup* group = part->Get<CanvasGroup>()) plate.alpha *= group->alpha;
    return plate;
}

/// What is seen of it: pictures and words that lie on nothing else.
void Collect(const SceneObject& object, const Canvas& canvas, std::vector<Plate>& plates) {
    constexpr float kSeen = 0.1f;
    // Looking at the object alone is enough, because the walk starts at an active canvas and does
    // not enter inactive branches.
    if (!object.activeSelf()) return;
    if (const CanvasGroup* group = object.Get<CanvasGroup>(); group && group->alpha < kSeen) return;
    const Image* image = object.Get<Image>();
    const Text* text = object.Get<Text>();
    // A picture needs something to draw as well as a visible colour. An empty frame is passed over
    // and its children are looked at instead.
    const bool isSeen =
        (image && image->color.a > kSeen && (image->surface || image->sprite)) || (text && !text->text.empty());
    // The walk ends at the first thing seen on each branch, so the words on a button's plate are
    // not listed apart from it.
    if (isSeen && object.Get<Rect>()) return plates.push_back(PlateOf(object, canvas));
    for (const SceneObject* child : object.children()) Collect(*child, canvas, plates);
}

}  // namespace

Area LettersIn(Text& text) {
    const Area place = text.area();
    // The space between lines is measured below the last line too. At size 20 and a lineStep of
    // 1.2 that is 4, which is taken off again.
    const Vec2 room = place.size(), air(0, text.size * (text.lineStep - 1));
    Vec2 size = text.Measure(text.wrap ? room.x : 0) - air;
    // Only the width is limited to the place. Letters that are too high reach out above and below.
    if (room.x > 0) size.x = std::min(size.x, room.x);
    const float left = text.align == eTextAlign::Left ? 0 : text.align == eTextAlign::Right ? 1 : 0.5f;
    // What is left of the width goes before the letters by the share for their side: nothing, half
    // or all of it. In height they are always centred.
    const Vec2 low = place.min + (room - size) * Vec2(left, 0.5f);
    return {low, low + size};
}

bool IsCut(Text& text) {
    constexpr float kSmallestPart = 0.8f, kReadable = 22, kRounding = 0.5f;
    // True when no character other than digits, signs and the like is found.
    const bool isNumber = text.text.find_first_not_of("0123456789+-.,:/%x ") == std::string::npos;
    const Ref<FitText> fit = text.Get<FitText>();
    if (isNumber || (fit && fit->width && fit->most <= 0)) return false;  // its place grows with it
    // Without a limit of its own a text may shrink to 0.8 of its size but not below 22: size 30
    // may go down to 24, size 20 not at all.
    const float smallest = text.smallest > 0 ? text.smallest : std::max(text.size * kSmallestPart, kReadable);
    // The place is enlarged instead of the text being shrunk: if size 30 may become 24, a width of
    // 200 counts as 250. The cap at 1 keeps a smallest size above the real one from making the
    // place smaller.
    const Vec2 room = text.area().size() / std::min(smallest / text.size, 1.f);
    const Vec2 taken = text.Measure(text.wrap ? room.x : 0) - Vec2(0, text.size * (text.lineStep - 1));
    // A length of 0 sets no limit, so a place without width or height cuts nothing in that
    // direction.
    const auto isTooLong = [](float length, float most) { return most > 0 && length > most + kRounding; };
    return isTooLong(taken.x, room.x) || isTooLong(taken.y, room.y);
}

std::vector<std::string> CutTexts() {
    std::vector<std::string> cut;
    for (SceneObject* root : Scene::roots()) {
        std::vector<Text*> texts;
        root->GetAllInChildren(texts);
        for (Text* text : texts)
            if (text->activeAndEnabled() && IsCut(*text)) cut.push_back(PathOf(&text->object()) + ": " + text->text);
    }
    return cut;
}

std::vector<std::string> CoveredTexts() {
    std::vector<std::string> covered;
    for (Canvas* canvas : Canvas::all()) {
        // Begun anew for each canvas, so texts are compared only with others on the same one.
        std::vector<std::pair<const Text*, Area>> seen;
        canvas->graphics().Update();
        for (const GraphicList::Entry& entry : canvas->graphics().entries()) {
            auto* text = dynamic_cast<Text*>(entry.graphic);
            // An entry with a negative group belongs to none and counts as fully visible. Texts in
            // groups at half strength or less are left out, as they may be fading over one
            // another.
            const bool isSeen = text && !text->text.empty() && canvas->isOverlay() &&
                                (entry.group < 0 || canvas->graphics().groups()[std::size_t(entry.group)].alpha > 0.5f);
            if (!isSeen) continue;
            const Area area = LettersOf(*text);
            // A text whose middle is cut away by its clip, such as a line scrolled out of a list,
            // is not seen.
            if (!canvas->graphics().Shows(entry.clip, (area.min + area.max) / 2.f)) continue;
            for (const auto& [other, taken] : seen) {
                // Negative where the two lie apart. Texts from 0 to 100 and from 97 to 200 share
                // 3, which is still allowed.
                const Vec2 shared = glm::min(area.max, taken.max) - glm::max(area.min, taken.min);
                if (shared.x > kTouch && shared.y > kTouch)
                    covered.push_back(PathOf(&text->object()) + ": " + text->text + " / " + other->text);
            }
            // Added only after the comparison, so no text meets itself and each pair is looked at
            // once.
            seen.emplace_back(text, area);
        }
    }
    return covered;
}

std::vector<std::string> CollidingTexts() {
    constexpr float kSeen = 0.5f, kPlate = 0.6f;
    struct Part {
        const Text* text;  // null for a plate
        Area area;
    };
    std::vector<Canvas*> canvases = Canvas::all();
    // False sorts before true, and canvases of the same sort keep their order. The order of parts
    // therefore stands for what is drawn over what.
    std::ranges::stable_sort(canvases, {}, &Canvas::isOverlay);  // those in the scene lie below
    std::vector<Part> parts;
    std::vector<std::string> colliding;
    for (Canvas* canvas : canvases) {
        const bool isSceneSeen = Camera::main() && !Canvas::IsSceneHidden() && !StackCanvas::IsStacked();
        // Canvases in the world are skipped when there is no camera or when a screen hides the
        // scene, for their texts cannot collide with anything then.
        if (!canvas->isOverlay() && !isSceneSeen) continue;
        canvas->graphics().Update();
        for (const GraphicList::Entry& entry : canvas->graphics().entries()) {
            const float alpha = entry.group < 0 ? 1 : canvas->graphics().groups()[std::size_t(entry.group)].alpha;
            if (alpha * entry.graphic->color.a < kSeen) continue;
            auto* text = dynamic_cast<Text*>(entry.graphic);
            const auto* image = dynamic_cast<const Image*>(entry.graphic);
            // Only a fairly solid surface counts as a plate, since words would still show through
            // a fainter one.
            const bool isPlate = image && image->surface && alpha * image->color.a > kPlate;
            if (!isPlate && (!text || text->text.empty())) continue;
            Area own = entry.graphic->area();
            if (text) {
                // For a text in the world the measured size is laid around the middle of its
                // place. One in an overlay uses the exact letters further down.
                const Vec2 half = text->Measure(text->wrap ? own.size().x : 0) / 2.f;
                own = {own.center() - half, own.center() + half};
            }
            const auto pixel = [&](const Vec2& corner) {
                const Vec3 place = entry.graphic->transform().TransformPoint(Vec3(corner, 0));
                return Vec2(canvas->isOverlay() ? place : Camera::main()->WorldToScreenPoint(place));
            };
            const Area area = text && canvas->isOverlay() ? LettersOf(*text) : Area{pixel(own.min), pixel(own.max)};
            if (!canvas->graphics().Shows(entry.clip, area.center())) continue;
            // Only texts are checked, each against the parts drawn before it. Plates pass through
            // this loop untouched and are just added at the end.
            for (std::size_t i = 0; text && i < parts.size(); ++i) {
                if (!parts[i].text) continue;
                const Vec2 low = glm::max(area.min, parts[i].area.min), high = glm::min(area.max, parts[i].area.max);
                if (high.x - low.x <= kTouch || high.y - low.y <= kTouch) continue;
                // An overlap whose middle lies off the screen bothers nobody.
                if (!Area{Vec2(0), Vec2(Screen::size())}.Contains((low + high) / 2.f)) continue;
                // The search starts at the earlier text, so it finds only plates laid over that
                // text and under the new one. If such a plate holds the middle of the overlap, the
                // earlier text is hidden there and nothing collides.
                const bool isCovered =
                    std::any_of(parts.begin() + std::ptrdiff_t(i), parts.end(),
                                [&](const Part& part) { return !part.text && part.area.Contains((low + high) / 2.f); });
                if (!isCovered)
                    colliding.push_back(PathOf(&text->object()) + ": " + text->text + " / " +
                                        PathOf(&parts[i].text->object()) + ": " + parts[i].text->text);
            }
            // For a plate text is null here, which is how the loop above tells the two kinds
            // apart.
            parts.push_back({text, area});
        }
    }
    return colliding;
}

std::vector<std::string> TextsOverTheEdge() {
    std::vector<std::string> over;
    for (Canvas* canvas : Canvas::all()) {
        if (!canvas->isOverlay()) continue;  // what stands in the world may be passed
        canvas->graphics().Update();
        for (const GraphicList::Entry& entry : canvas->graphics().entries()) {
            auto* text = dynamic_cast<Text*>(entry.graphic);
            const float alpha = entry.group < 0 ? 1 : canvas->graphics().groups()[std::size_t(entry.group)].alpha;
            if (!text || text->text.empty() || alpha == 0 || entry.clip >= 0)
                continue;  // a list goes on below its edge
            const Area area = LettersOf(*text);
            const float width = float(Screen::size().x);
            // A text wholly outside the screen is not reported, only one that is partly seen.
            // Above and below nothing is checked.
            const bool isSeen = area.max.x > 0 && area.min.x < width;
            // On a screen 720 wide a text that ends at 723 passes and one that ends at 725 is
            // reported.
            if (isSeen && (area.min.x < -kTouch || area.max.x > width + kTouch))
                over.push_back(PathOf(&text->object()) + ": " + text->text);
        }
    }
    return over;
}

std::vector<Plate> FindPlates() {
    std::vector<Plate> plates;
    for (const Canvas* canvas : Canvas::all())
        if (canvas->enabled() && canvas->object().activeInHierarchy()) Collect(canvas->object(), *canvas, plates);
    return plates;
}

std::vector<SceneObject*> AllButtons() {
    std::vector<SceneObject*> buttons;
    for (SceneObject* root : Scene::roots()) CollectButtons(*root, buttons);
    return buttons;
}

PlayerActor* Hero() {
    // May be null, either without a battle or before it has its player, so callers have to check.
    return BattleInstanceManager::Exists() ? BattleInstanceManager::instance().playerActor.Get() : nullptr;
}

bool IsFree() {
    // Three places in the lower part of the screen; one that reaches the joystick is enough.
    constexpr Vec2 kFingers[] = {{360, 260}, {150, 400}, {570, 400}};  // a callout may lie there
    const auto leads = [](const Vec2& finger) {
        const SceneObject* touched = EventSystem::ObjectAt(finger);
        // The joystick may be the touched object itself or stand above it. Anything else on top,
        // such as a button, would take the finger.
        return touched && touched->GetInParents<ScreenJoystick>();
    };
    return Hero() && !StackCanvas::IsStacked() && !HoldsPlayer::IsAny() &&
           std::any_of(std::begin(kFingers), std::end(kFingers), leads);
}

std::string PathOf(const SceneObject* object) {
    // Goes up to the root first and writes the names on the way back, so they stand from the
    // outermost to the object itself, parted by slashes.
    return object ? PathOf(object->parent()) + '/' + object->name : "";
}

bool IsOnRoad() {
    // The managers are asked whether they exist before the rest, and the hero must be there too.
    // WhatIsThere relies on this and uses them without asking again.
    return !CurrentScene::IsInLobby() && !CurrentScene::IsBuilding() && BattleManager::Exists() &&
           !BattleManager::IsNodeWar() && StageManager::Exists() && Hero();
}

namespace {

/// Where each point of somebody's body is seen, as parts of the picture.
template <typename Visit>
void VisitPoints(const SceneObject& figure, const Visit& visit) {
    std::vector<MeshRenderer*> bodies;
    figure.GetAllInChildren(bodies);
    for (const MeshRenderer* body : bodies) {
        // Only meshes with an outline count as the body; the others, as well as hidden ones, would
        // distort the measure.
        if (!body->mesh() || !body->outline || !body->object().activeInHierarchy()) continue;
        // Each corner goes from the mesh into the world, through the camera to a pixel, and is
        // then divided by the screen size: the picture runs from 0 to 1 both ways. A main camera
        // is needed.
        for (const MeshVertex& vertex : body->mesh()->data().vertices)
            visit(Vec2(Camera::main()->WorldToScreenPoint(body->transform().TransformPoint(vertex.position))) /
                  Vec2(Screen::size()));
    }
}

}  // namespace

float ShareWithin(const Area& part, const SceneObject& figure) {
    // Corners are counted, not surface, so finely built parts of a body weigh more than coarse
    // ones.
    int all = 0, within = 0;
    VisitPoints(figure, [&](const Vec2& point) {
        ++all;
        within += part.Contains(point);
    });
    // A figure without any visible body gives 0 instead of a division by zero.
    return float(within) / float(std::max(all, 1));
}

float ShareOfBoundsWithin(const Area& part, const SceneObject& figure) {
    // Starts inside out, so that the first point sets both ends. If no point comes, the minimum
    // stays above the maximum and the result is 0.
    Area bounds{Vec2(1e9f), Vec2(-1e9f)};
    VisitPoints(figure, [&](const Vec2& point) {
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    });
    if (bounds.min.x >= bounds.max.x) return 0;
    // Where the two do not meet the difference is negative, and two negative sides would multiply
    // to a false area; hence the lower limit of 0.
    const Vec2 seen = glm::max(glm::min(bounds.max, part.max) - glm::max(bounds.min, part.min), Vec2(0));
    // Bounds from 0.2 to 0.6 in both directions and a part that covers all of them from x = 0.4 on
    // give 0.2 * 0.4 / 0.16, one half.
    return seen.x * seen.y / (bounds.size().x * bounds.size().y);
}

namespace {

/// What a figure covers of a part of the picture.
struct Shape {
    // The part is divided into 40 by 40 cells, 1600 in all, whatever its proportions are.
    static constexpr int kSide = 40;
    Area part;
    std::array<bool, kSide * kSide> covered{};

    void Fill(const SceneObject& figure) {
        std::vector<MeshRenderer*> bodies;
        figure.GetAllInChildren(bodies);
        for (const MeshRenderer* body : bodies) {
            if (!body->mesh() || !body->outline || !body->object().activeInHierarchy()) continue;
            const MeshData& mesh = body->mesh()->data();
            std::vector<Vec2> points;
            // Every corner is projected once beforehand, as neighbouring triangles share them.
            for (const MeshVertex& vertex : mesh.vertices) points.push_back(PlaceOf(*body, vertex.position));
            // Three indices make a triangle; an incomplete rest at the end is passed over.
            for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3)
                Fill(points[mesh.indices[i]], points[mesh.indices[i + 1]], points[mesh.indices[i + 2]]);
        }
    }

private:
    Vec2 PlaceOf(const MeshRenderer& body, const Vec3& point) const {
        const Vec2 seen =
            Vec2(Camera::main()->WorldToScreenPoint(body.transform().TransformPoint(point))) / Vec2(Screen::size());
        // Measured in cells from the corner of the part: if it runs from 0.2 to 0.6, a point at
        // 0.3 lands at 10. The part must not be empty, or this divides by zero.
        return (seen - part.min) / part.size() * float(kSide);
    }
    void Fill(const Vec2& a, const Vec2& b, const Vec2& c) {
        // Twice the signed area of the triangle: its sign tells on which side of the line the
        // point lies.
        const auto side = [](const Vec2& from, const Vec2& to, const Vec2& point) {
            return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
        };
        const float turn = side(a, b, c);
        // Cut to the grid, so that no cell outside the array is written however far the triangle
        // reaches.
        const Vec2 low = glm::max(glm::min(a, glm::min(b, c)), Vec2(0)),
                   high = glm::min(glm::max(a, glm::max(b, c)), Vec2(kSide - 1));
        // A triangle seen edge-on has no area. It is left out because its zero would make every
        // test below come true.
        for (int y = int(low.y); turn != 0 && y <= int(high.y); ++y)
            for (int x = int(low.x); x <= int(high.x); ++x) {
                const Vec2 middle = Vec2(x, y) + 0.5f;
                // Multiplied by turn, the test holds for both directions of winding, so faces
                // turned away from the camera are filled as well.
                if (side(a, b, middle) * turn >= 0 && side(b, c, middle) * turn >= 0 && side(c, a, middle) * turn >= 0)
                    covered[std::size_t(y * kSide + x)] = true;
            }
    }
};

}  // namespace

float ShareOn(const SceneObject& figure, const SceneObject& other) {
    Area bounds{Vec2(1e9f), Vec2(-1e9f)};
    VisitPoints(figure, [&](const Vec2& point) {
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    });
    // No visible point of the figure: there is nothing that could be covered.
    if (bounds.min.x >= bounds.max.x) return 0;
    // Both grids lie over the bounds of the first figure, so that equal indices mean the same
    // place in the picture.
    Shape own{bounds}, others{bounds};
    own.Fill(figure);
    others.Fill(other);
    int all = 0, shared = 0;
    for (std::size_t i = 0; i < own.covered.size(); ++i) {
        all += own.covered[i];
        // Counts cells that both figures fill, without asking which of the two stands in front.
        shared += own.covered[i] && others.covered[i];
    }
    // The share is taken from the first figure's own cells: if it fills 800 and 200 of them are
    // shared, the result is 0.25.
    return float(shared) / float(std::max(all, 1));
}

std::string WhatIsThere() {
    std::string text = HoldsPlayer::IsAny() ? "he is held; " : "";
    if (StackCanvas::IsStacked()) text += "a screen is open; ";
    // Mentioned only when time does not run at its usual pace.
    if (Time::scale() != 1) text += fmt::format("time goes {} times as fast; ", Time::scale());
    // The values below come from managers and a hero that exist only on the road, so this check
    // has to come first.
    if (IsOnRoad()) {
        const ClientSaveData& save = ClientSaveData::instance();
        text += fmt::format("stage {}, {} foes, {}{}{}{}; ", StageManager::instance().playStage,
                            BattleInstanceManager::instance().GetLiveMonsterList().size(), save.won() ? "won, " : "",
                            Hero()->actorStatus->IsDie() ? "fallen, " : "", GatePillar::IsShown() ? "post, " : "",
                            DropManager::instance().IsExistAcquirableDropObject() ? "things to pick up" : "");
    }
    // The same point as the first finger in IsFree, so the text shows what keeps him from being
    // led.
    text += "his finger touches " + PathOf(EventSystem::ObjectAt({360, 260}));
    for (const SceneObject* button : AllButtons()) text += "; button " + PathOf(button);
    return text + '\n';
}
