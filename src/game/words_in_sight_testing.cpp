/*
 * Turns what the canvases draw into a flat list of parts in pixels, from the lowest to the
 * uppermost, and asks of it which words are hidden, pale or in the way. FindParts makes that list
 * anew for each question, and a later place in it means lying above, which the searches up and
 * down the list depend on. How much is covered is estimated from a grid of points. Faces and the
 * hero are measured through the main camera, so those questions are put only where there is one
 * and the scene is not hidden. The answers are sentences with the paths of the objects, and
 * WordsInTheWay gathers several of them into one list.
 */
#include "game/words_in_sight_testing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <regex>

#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/dialogs/notice_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"
#include "game/player_view_testing.h"

namespace {

// Least opacity that counts as seen. A group at 0.8 with a colour at 0.6 gives 0.48 and is passed
// over.
constexpr float kSeen = 0.5f;

/// Something drawn, in pixels.
struct Part {
    // Neither pointer is owned, so a part is good only as long as the scene stays as it is.
    Canvas* canvas;
    const Graphic* graphic;
    Area area;
    // Tells what the graphic is: a Text if true, otherwise an Image. The casts without a check all
    // over this code rely on it.
    bool isText;
    // Which clip of the canvas's graphics holds for this part; Shows() takes it.
    int clip;

    bool IsShownAt(const Vec2& pixel) const { return canvas->graphics().Shows(clip, pixel); }

    /// Icons and round buttons leave the corners of their area free.
    bool Covers(const Vec2& pixel) const {
        // Only for images, as the cast below does not ask.
        if (!area.Contains(pixel)) return false;
        const auto& image = static_cast<const Image&>(*graphic);
        const Vec2 half = area.size() / 2.f, from = pixel - area.center();
        // Canvas units for one pixel. An image 100 units high and 50 pixels high on the screen
        // gives 2, and a radius of 20 units becomes 10 pixels.
        const float units = image.area().size().y / area.size().y;
        // Without a surface the corner is half the width, so a picture of 40 x 40 counts as a
        // circle of radius 20: a pixel 15 to the right and 15 up is 21.2 away and stays free.
        const float corner = image.surface ? std::min(image.surface->radius / units, std::min(half.x, half.y)) : half.x;
        // How far the pixel lies outside the inner rectangle that the rounding leaves. With half
        // sizes 50 and 20 and a corner of 10, a pixel at (48, 18) is 8 beyond on both axes, 11.3
        // in all, and so not covered.
        const Vec2 beyond = glm::max(glm::abs(from) - (half - corner), Vec2(0));
        return glm::length(beyond) <= corner;
    }
};

bool IsSolid(const Image& image) {
    // A surface counts by the fainter end of its gradient, so one that fades from 1 to 0.1 hides
    // nothing. Rings and partly filled images are left out, while a sprite counts at once.
    constexpr float kHides = 0.15f;
    if (image.sprite) return true;
    if (!image.surface || image.surface->ring > 0 || image.fill != eFill::None) return false;
    return std::min(image.surface->top.a, image.surface->bottom.a) * image.color.a > kHides;
}

/// Pages look at stages of their own, and leave all else behind the camera.
bool IsInFront(const Vec3& place) {
    // Needs a main camera; FindParts has passed over the canvases in the scene before this if
    // there is none.
    const Transform& camera = Camera::main()->transform();
    return glm::dot(place - camera.position(), camera.forward()) > 0;
}

/// From the lowest to the uppermost.
std::vector<Part> FindParts() {
    std::vector<Canvas*> canvases = Canvas::all();
    // false sorts before true, and the stable sort keeps the order the canvases had within both
    // groups.
    std::ranges::stable_sort(canvases, {}, &Canvas::isOverlay);  // those in the scene lie below
    std::vector<Part> parts;
    for (Canvas* canvas : canvases) {
        if (!canvas->isOverlay() && (!Camera::main() || Canvas::IsSceneHidden())) continue;
        // Brings the entries up to date, so a change made since the last frame is seen without
        // running another.
        canvas->graphics().Update();
        for (const GraphicList::Entry& entry : canvas->graphics().entries()) {
            // A negative group means that the graphic belongs to none, and nothing dims it.
            const float alpha = entry.group < 0 ? 1 : canvas->graphics().groups()[std::size_t(entry.group)].alpha;
            auto* text = dynamic_cast<Text*>(entry.graphic);
            const auto* image = dynamic_cast<const Image*>(entry.graphic);
            const bool isSeen = text ? !text->text.empty() : image && IsSolid(*image);
            if (!isSeen || alpha * entry.graphic->color.a < kSeen) continue;
            // Of a text just the letters count, so the empty rest of its rectangle is never hidden
            // and never in the way.
            const Area own = text ? LettersIn(*text) : entry.graphic->area();
            // Overlay canvases are already placed in pixels; those in the scene have to go through
            // the camera.
            const auto pixel = [&](const Vec2& corner) {
                const Vec3 place = entry.graphic->transform().TransformPoint(Vec3(corner, 0));
                return Vec2(canvas->isOverlay() ? place : Camera::main()->WorldToScreenPoint(place));
            };
            // A point behind the camera can be projected into the picture too, so it has to be
            // dropped here.
            if (!canvas->isOverlay() && !IsInFront(entry.graphic->transform().position())) continue;
            const Vec2 a = pixel(own.min), b = pixel(own.max);
            // Which corner is the smaller one can change on the way to the screen, so both are
            // sorted again.
            const Area area{glm::min(a, b), glm::max(a, b)};
            // The middle decides: what a list has scrolled more than half out of sight is dropped,
            // and the rest stays with its whole area.
            if (canvas->graphics().Shows(entry.clip, area.center()))
                parts.push_back({canvas, entry.graphic, area, text != nullptr, entry.clip});
        }
    }
    return parts;
}

// The tree's own root counts as within. A null object, or one whose parents end without meeting
// the tree, gives false.
bool IsWithin(const SceneObject* object, const SceneObject& tree) {
    while (object && object != &tree) object = object->parent();
    return object;
}

/// Points spread evenly over an area that satisfy a condition, as a share.
template <class Condition>
float ShareOf(const Area& area, int columns, int rows, Condition&& condition) {
    // The points are the middles of equal cells: 4 columns over 100 pixels stand at 12.5, 37.5,
    // 62.5 and 87.5. The condition is called exactly once for each point, and HalfHiddenTexts
    // counts along with that.
    int count = 0;
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y)
            count += condition(area.min + area.size() * (Vec2(x, y) + 0.5f) / Vec2(columns, rows));
    return float(count) / float(columns * rows);
}

/// How bright an eye finds it, 0 to 1.
float Brightness(const Color& color) {
    // Screen colours are not linear to the eye, so each channel is straightened by the sRGB curve
    // before the weights, which add up to 1, are applied.
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

float Contrast(const Color& one, const Color& other) {
    // The braces matter: this form of std::minmax returns copies, while with two plain arguments
    // it would refer to values that are already gone. The result runs from 1 for equal brightness
    // to 21 for black on white, whichever colour comes first.
    const auto [dark, light] = std::minmax({Brightness(one), Brightness(other)});
    return (light + 0.05f) / (dark + 0.05f);
}

/// Its own, and those of single words.
std::vector<Color> ColorsIn(const Text& text) {
    // Static, so that the expression is built only once. It takes the six digits of
    // "<color=#8CF0A0>"; colours given by name are not matched.
    static const std::regex kMark("<color=#([0-9A-Fa-f]{6})");
    std::vector<Color> colors{text.color};
    for (std::sregex_iterator mark(text.text.begin(), text.text.end(), kMark), end; mark != end; ++mark)
        colors.push_back(Color::Hex(unsigned(std::stoul((*mark)[1], nullptr, 16))));
    return colors;
}

/// What lies right below some words, if it is the face of a button.
const Image* FindFace(const std::vector<Part>& parts, std::size_t words) {
    const Part& text = parts[words];
    // Goes down from the words, and the first image of the same canvas under their middle decides.
    // If that is no plain surface of a button the answer is null, even if a button lies further
    // below. An image that is returned has a surface, which PaleTexts uses without asking.
    for (std::size_t i = words; i-- > 0;) {
        const Part& part = parts[i];
        if (part.isText || part.canvas != text.canvas || !part.Covers(text.area.center())) continue;
        const auto& image = static_cast<const Image&>(*part.graphic);
        return image.surface && !image.sprite && image.object().GetInParents<Button>() ? &image : nullptr;
    }
    return nullptr;
}

struct Face {
    const SceneObject* head;
    Area area;  // pixels
};

void CollectFaces(const SceneObject& object, std::vector<Face>& faces) {
    if (!object.activeSelf()) return;
    // Goes down until something is called "head" and takes all below it as one face. Branches that
    // are switched off are left out.
    if (object.name != "head") {
        for (const SceneObject* child : object.children()) CollectFaces(*child, faces);
        return;
    }
    std::vector<MeshRenderer*> bodies;
    object.GetAllInChildren(bodies);
    // Inside out at first, so that the first vertex sets both corners. If no body counts it stays
    // so and fails the test against the screen below, and no face is added.
    Area area{Vec2(1e9f), Vec2(-1e9f)};
    for (const MeshRenderer* body : bodies) {
        if (!body->mesh() || !body->outline || !body->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : body->mesh()->data().vertices) {
            const Vec2 pixel(Camera::main()->WorldToScreenPoint(body->transform().TransformPoint(vertex.position)));
            area = {glm::min(area.min, pixel), glm::max(area.max, pixel)};
        }
    }
    if (area.max.x > 0 && area.max.y > 0 && area.min.x < float(Screen::size().x) &&
        area.min.y < float(Screen::size().y))
        faces.push_back({&object, area});
}

}  // namespace

std::vector<std::string> PaleTexts() {
    // The least contrast that passes, and the thickness from which an outline counts.
    constexpr float kReadable = 4.5f, kStandsAlone = 2;  // with such a line around it
    std::vector<std::string> pale;
    const std::vector<Part> parts = FindParts();
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const Image* face = parts[i].isText ? FindFace(parts, i) : nullptr;
        if (!face) continue;
        const auto& text = static_cast<const Text&>(*parts[i].graphic);
        // The height of the words within the face, in the face's own units, since its colour runs
        // from bottom to top. With an area from -20 to 20 and words at 0, the share is 0.5 and the
        // colour the even mixture of both ends.
        const float middle = face->transform().InverseTransformPoint(text.transform().position()).y;
        const Area& area = face->area();
        const Color there = Lerp(face->surface->bottom, face->surface->top, (middle - area.min.y) / area.size().y);
        for (const Color& color : ColorsIn(text)) {
            // The better of the two contrasts counts: 1.4 against the face still passes with 6
            // against a thick outline. Each colour is judged alone, so one text may be listed more
            // than once.
            const float line = text.outline >= kStandsAlone ? Contrast(color, text.outlineColor) : 0;
            if (const float contrast = std::max(Contrast(color, there), line); contrast < kReadable)
                pale.push_back(fmt::format("{} \"{}\": {:.1f}", PathOf(&text.object()), text.text, contrast));
        }
    }
    return pale;
}

std::vector<Area> FacesOf(const SceneObject& figure) {
    // The main camera has to exist, since CollectFaces asks it for the pixels of each vertex.
    std::vector<Face> faces;
    CollectFaces(figure, faces);
    std::vector<Area> areas;
    for (const Face& face : faces) areas.push_back(face.area);
    return areas;
}

std::vector<std::string> HalfHiddenTexts() {
    // Below the first share the words count as free, above the second as hidden altogether. Of the
    // 60 points below, at least 7 have to be covered.
    constexpr float kLeast = 0.1f, kWhole = 0.9f;
    const std::vector<Part> parts = FindParts();
    std::vector<std::string> hidden;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (!parts[i].isText) continue;
        const Part* above = nullptr;
        int shown = 0, all = 0;  // a list may end in the middle of a word
        // Only parts later in the list are searched, as they lie above. The count runs over all
        // points, including those a clip cuts off, and the last covered point names what lies
        // above.
        const float share = ShareOf(parts[i].area, 20, 3, [&](const Vec2& pixel) {
            ++all;
            if (!parts[i].IsShownAt(pixel)) return false;
            ++shown;
            const auto covers = [&](const Part& part) { return !part.isText && part.Covers(pixel); };
            const auto found = std::find_if(parts.begin() + std::ptrdiff_t(i) + 1, parts.end(), covers);
            if (found != parts.end()) above = &*found;
            return found != parts.end();
        });
        // The upper limit shrinks with what the clip shows. If 30 of 60 points are shown and all
        // of them covered, the share is 0.5 against a limit of 0.45, so the words count as wholly
        // hidden. Past the lower limit at least one point was covered, so above is not null.
        if (share > kLeast && share < kWhole * float(shown) / float(all))
            hidden.push_back(PathOf(&parts[i].graphic->object()) + ": " +
                             static_cast<const Text*>(parts[i].graphic)->text + " / behind " +
                             PathOf(&above->graphic->object()));
    }
    return hidden;
}

std::vector<std::string> TextsOverHero() {
    constexpr float kMost = 0.15f, kSide = 0.25f;  // of his picture; of his height
    std::vector<std::string> over;
    const bool isFight = Camera::main() && !Canvas::IsSceneHidden() && !StackCanvas::IsStacked();
    // Exists() is asked before instance(), and without a fight the hero stays null and the list
    // empty.
    const Ref<PlayerActor> hero =
        isFight && BattleInstanceManager::Exists() ? BattleInstanceManager::instance().playerActor : nullptr;
    if (!hero) return over;
    const FigureOnScreen figure(*hero);
    // A quarter of his height to either side: 200 pixels from feet to head make a box of 100 x
    // 200.
    const Vec2 side((figure.head.y - figure.feet.y) * kSide, 0);
    const Area body{figure.feet - side, figure.head + side};
    for (const Part& part : FindParts()) {
        // Overlay canvases are passed over unless they hold a NoticeCanvas; words in the scene
        // always count.
        const bool isOverHead = part.canvas->isOverlay() && !part.canvas->object().GetInChildren<NoticeCanvas>();
        if (isOverHead || !part.isText) continue;
        if (ShareOf(body, 6, 12, [&](const Vec2& pixel) { return part.area.Contains(pixel); }) > kMost)
            over.push_back(PathOf(&part.graphic->object()) + ": " + static_cast<const Text*>(part.graphic)->text +
                           " / on the hero");
    }
    return over;
}

std::vector<std::string> PlatesOverPlates() {
    constexpr float kTouch = 5, kPage = 0.5f;  // pixels; of the picture
    std::vector<std::string> over;
    if (!IsOnRoad() || Canvas::IsSceneHidden() || StackCanvas::IsStacked()) return over;
    const auto isSeen = [](const Plate& plate) {
        const SceneObject& screen = plate.canvas->object();
        const bool isBelowAll = screen.GetInChildren<DamageCanvas>() || screen.GetInChildren<ScreenJoystick>();
        if (isBelowAll) return false;  // a hue, and where the thumb is
        const Vec2 size = plate.max - plate.min, whole(Screen::size());
        return plate.alpha > kSeen && size.x * size.y < kPage * whole.x * whole.y;
    };
    std::vector<Plate> plates = FindPlates();
    std::erase_if(plates, [&](const Plate& plate) { return !isSeen(plate); });
    // With j below i each pair is met once, and no plate is compared with itself.
    for (std::size_t i = 0; i < plates.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) {
            const Plate &one = plates[i], &other = plates[j];
            // The rectangle both share. Where they lie apart a side is negative, so the smaller
            // side has to exceed the limit: a strip 4 pixels wide is let go, however long it is.
            const Vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
            if (one.canvas != other.canvas && std::min(shared.x, shared.y) > kTouch)
                over.push_back(fmt::format("{}/{} and {}/{}", one.canvas->object().name, one.name,
                                           other.canvas->object().name, other.name));
        }
    return over;
}

std::vector<std::string> TextsOverFaces() {
    constexpr float kMost = 0.3f;
    std::vector<std::string> over;
    // Has to come before CollectFaces, which needs the camera.
    if (!Camera::main() || Canvas::IsSceneHidden() || StackCanvas::IsStacked()) return over;
    std::vector<Face> faces;
    for (const SceneObject* root : Scene::roots()) CollectFaces(*root, faces);
    for (const Part& part : FindParts()) {
        if (part.canvas->isOverlay() || !part.isText) continue;
        for (const Face& face : faces) {
            // Each text is measured against each face alone, on 36 points, of which at least 11
            // have to lie within its letters.
            const float share = ShareOf(face.area, 6, 6, [&](const Vec2& pixel) { return part.area.Contains(pixel); });
            if (share > kMost)
                over.push_back(PathOf(&part.graphic->object()) + ": " + static_cast<const Text*>(part.graphic)->text +
                               " / on the face of " + PathOf(face.head));
        }
    }
    return over;
}

std::vector<std::string> WordsInTheWay() {
    std::vector<std::string> all;
    for (const auto& find : {&CollidingTexts, &CutTexts, &TextsOverTheEdge, &HalfHiddenTexts, &TextsOverFaces,
                             &TextsOverHero, &PlatesOverPlates})
        for (std::string& text : find()) {
            // Judged by the sentence, which names the words and, for hidden ones, also what lies
            // over them, so either of the two can excuse it.
            const bool isMeant =
                text.find("StageTestCanvas") != std::string::npos || text.find("/TooltipCanvas/") != std::string::npos;
            if (!isMeant) all.push_back(std::move(text));
        }
    return all;
}

std::vector<std::string> ButtonsBehindNothing() {
    const std::vector<Part> parts = FindParts();
    std::vector<std::string> dead;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const SceneObject& button = parts[i].graphic->object();
        const Vec2 middle = parts[i].area.center();
        // Left are images that carry a Button themselves and that a finger does not reach.
        if (parts[i].isText || !button.Get<Button>() || Hand::CanTouch(button)) continue;
        const SceneObject* touched = EventSystem::ObjectAt(middle);
        const Canvas* canvas = touched ? touched->GetInParents<Canvas>() : nullptr;
        // A button under another page is meant to be out of reach, so only what belongs to the
        // same root canvas counts. If nothing was touched the canvas is null and the rest is not
        // asked.
        const bool isSamePage = canvas && !touched->Get<HurryButton>() && &canvas->root() == &parts[i].canvas->root();
        // Something visible over the middle explains to the eye why the button does not answer.
        // The button's own children do not count as such.
        const auto covers = [&](const Part& part) {
            return !part.isText && !IsWithin(&part.graphic->object(), button) && part.Covers(middle);
        };
        if (isSamePage && std::find_if(parts.begin() + std::ptrdiff_t(i) + 1, parts.end(), covers) == parts.end())
            dead.push_back(PathOf(&button) + " / behind " + PathOf(touched));
    }
    return dead;
}
