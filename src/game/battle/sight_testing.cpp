/*
 * Measures how plainly heroes, foes and dangers can be seen, by drawing the same moment several
 * times with some renderers switched off and comparing the pictures. Pixels that change when
 * something is left out are what is seen of it. Predicates choose what is left out, Draw takes the
 * pictures, and the Measure functions turn the differences into shares, contrasts or colours. The
 * visible flags of the renderers are shared state: they are changed for one drawing and then put
 * back, so nothing may move or be spawned between the drawings of one measurement.
 */
#include "game/battle/sight_testing.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <vector>

#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/render/screenshot.h"
#include "engine/ui/layout/area.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"

namespace {

using Which = std::function<bool(const Renderer&)>;

bool IsFigure(const Renderer& renderer) {
    return dynamic_cast<const MeshRenderer*>(&renderer) != nullptr;
}

// Answers false for a monster's effects whichever kind is asked for, since only meshes count as
// figures.
bool IsFoe(const Renderer& renderer, bool boss) {
    const MonsterActor* monster = IsFigure(renderer) ? renderer.object().GetInParents<MonsterActor>() : nullptr;
    return monster && monster->bossMonster == boss;
}

}  // namespace

// On the hero's hit layer meshes count too; on his actor layer only what is no mesh, or he himself
// would vanish with his effects.
bool IsOwnSplendour(const Renderer& renderer) {
    const int layer = renderer.object().layer;
    return layer == Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) ||
           (layer == Team::LayerNumber(Team::TEAM0_ACTOR_LAYER) && !IsFigure(renderer));
}

namespace {

// What fills up on the hero's own layers is his splendour and threatens nobody, so it is left out
// here.
bool IsRedGround(const Renderer& renderer) {
    const auto* shape = dynamic_cast<const SoftShape*>(&renderer);
    return shape && FillsUp(shape->shape) && !IsOwnSplendour(renderer);
}

}  // namespace

bool IsDanger(const Renderer& renderer) {
    return IsRedGround(renderer) || renderer.object().layer == Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER);
}

/// The ring at his feet is none of him.
bool IsHero(const Renderer& renderer) {
    return IsFigure(renderer) && renderer.object().GetInParents<PlayerActor>() && !renderer.Get<CrowdRing>();
}

bool IsAnyFoe(const Renderer& renderer) {
    return IsFoe(renderer, false) || IsFoe(renderer, true);
}

namespace {

/// The present moment without some of what stands there.
Picture Draw(FramePainter& painter, const std::vector<Which>& without) {
    // Takes only what is visible now. Whatever was hidden before stays off the list, or it would
    // be switched on at the end.
    std::vector<Renderer*> hidden;
    for (Renderer* renderer : Renderer::All())
        if (renderer->visible && std::ranges::any_of(without, [&](const Which& which) { return which(*renderer); }))
            hidden.push_back(renderer);
    for (Renderer* renderer : hidden) renderer->visible = false;
    Picture result;
    // The picture has to arrive within Paint: the callback writes into a local that is returned
    // right afterwards.
    painter.TakePicture([&](const Picture& picture) { result = picture; });
    painter.Paint();
    for (Renderer* renderer : hidden) renderer->visible = true;
    return result;
}

// Sums red, green and blue, from 0 for equal pixels to 765 for black against white. The fourth
// byte is left out.
int Difference(const Picture& a, const Picture& b, std::size_t pixel) {
    int sum = 0;
    for (std::size_t i = 4 * pixel; i < 4 * pixel + 3; ++i) sum += std::abs(int(a.pixels[i]) - int(b.pixels[i]));
    return sum;
}

constexpr int kSeen = 60;       // of 765: less is a shadow or a breath of light
constexpr float kMuch = 0.03f;  // of the picture

/// How much is seen of some of what stands there, against how much would be without those who may hide it: the present
/// moment with and without them is drawn already.
float WhatIsLeft(FramePainter& painter, const Picture& all, const Picture& plain, const Which& which,
                 const Which& hides) {
    const auto isSeen = [&](const Renderer* renderer) { return renderer->visible && which(*renderer); };
    // Nothing of that kind stands there: -1 says that there is no answer, while 0 would mean
    // wholly hidden. It also saves two drawings.
    if (std::ranges::none_of(Renderer::All(), isSeen)) return -1;
    const std::size_t pixels = all.pixels.size() / 4;
    const Picture allWithout = Draw(painter, {which}), plainWithout = Draw(painter, {which, hides});
    double whole = 0, seen = 0, count = 0;
    for (std::size_t i = 0; i < pixels; ++i) {
        // The contrast it would have if nothing hid it. Pixels where even that is faint say
        // nothing about hiding and are passed over.
        const int contrast = Difference(plain, plainWithout, i);
        if (contrast < kSeen) continue;
        ++count;
        whole += contrast;
        // A pixel with contrast 200 when free and 50 as it is now adds 200 to the whole and 50 to
        // what is seen, a quarter. The smaller of both is taken, so that a glare which raises the
        // contrast in one place can't make up for what is hidden in another.
        seen += std::min(contrast, Difference(all, allWithout, i));
    }
    // Below one pixel in 3000 the share would be chance. This also catches a count of 0, where the
    // whole would be 0 as well.
    return count * 3000 < double(pixels) ? -1.f : float(seen / whole);
}

// Effects count whoever they belong to, but meshes only if they are a monster's or lie on a hit
// layer. So scenery and the hero's body stay in the picture.
bool IsOfFight(const Renderer& renderer) {
    const int layer = renderer.object().layer;
    return !IsFigure(renderer) || renderer.object().GetInParents<MonsterActor>() ||
           layer == Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) ||
           layer == Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER);
}

/// Equal distances look equally different.
Vec3 AsSeen(const Picture& picture, std::size_t pixel) {
    // Undoes the gamma of the picture, nearly, because the mixing below needs amounts of light.
    const auto linear = [&](std::size_t i) { return std::pow(float(picture.pixels[4 * pixel + i]) / 255, 2.2f); };
    const float r = linear(0), g = linear(1), b = linear(2);
    const Vec3 cones(std::cbrt(0.4122f * r + 0.5363f * g + 0.0514f * b),
                     std::cbrt(0.2119f * r + 0.6807f * g + 0.1074f * b),
                     std::cbrt(0.0883f * r + 0.2817f * g + 0.6300f * b));
    // This is Oklab: x is lightness, y runs from green to red, z from blue to yellow. Greys have y
    // and z near 0, and white is about (1, 0, 0).
    return {glm::dot(cones, {0.2105f, 0.7936f, -0.0041f}), glm::dot(cones, {1.978f, -2.4286f, 0.4506f}),
            glm::dot(cones, {0.0259f, 0.7828f, -0.8087f})};
}

using Pixels = std::vector<std::size_t>;

Pixels ChangedPixels(const Picture& all, const Picture& without) {
    constexpr int kThere = 24;  // of 765
    Pixels found;
    for (std::size_t i = 0; i < all.pixels.size() / 4; ++i)
        if (Difference(all, without, i) >= kThere) found.push_back(i);
    return found;
}

constexpr std::size_t kLeast = 3000;  // one pixel of so many is seen

/// What is beside them.
Pixels Around(const Picture& all, const Pixels& own) {
    constexpr float kAround = 0.03f;  // of the width
    // In a picture 1280 wide the reach is 38 pixels. At least 2 keeps a rim in tiny ones.
    const int width = all.size.x, height = all.size.y, reach = std::max(int(kAround * float(width)), 2);
    std::vector<char> isNear(std::size_t(width * height), 0);
    for (const std::size_t i : own) {
        const int x = int(i) % width, y = int(i) / width;
        // Marks a square around each pixel, cut off at the borders: at x = 0 with a reach of 38 it
        // fills 39 columns.
        for (int row = std::max(y - reach, 0); row < std::min(y + reach + 1, height); ++row)
            std::fill_n(isNear.begin() + row * width + std::max(x - reach, 0),
                        std::min(x + reach + 1, width) - std::max(x - reach, 0), char(1));
    }
    // Only after all squares are drawn, since the square of a neighbour would mark an own pixel
    // again.
    for (const std::size_t i : own) isNear[i] = 0;
    Pixels around;
    for (std::size_t i = 0; i < isNear.size(); ++i)
        if (isNear[i]) around.push_back(i);
    return around;
}

bool IsSeen(const Picture& all, const Pixels& own) {
    return own.size() * kLeast >= all.pixels.size() / 4;
}

/// -1 where hardly anything of it is in the picture.
float ProminenceOf(const Picture& all, const Pixels& own) {
    constexpr float kEven = 0.02f;  // no ground is more even to eyes
    // Comes first, as the averages below divide by the number of own pixels.
    if (!IsSeen(all, own)) return -1;
    const Pixels around = Around(all, own);
    Vec3 usual(0);
    for (const std::size_t i : around) usual += AsSeen(all, i);
    usual /= float(around.size());
    const auto spread = [&](const Pixels& pixels) {
        float sum = 0;
        for (const std::size_t i : pixels) sum += Length(AsSeen(all, i) - usual);
        return sum / float(pixels.size());
    };
    // How far its colours are from the usual one around it, against how far the surroundings
    // themselves stray. With 0.12 against 0.04 it is 3, so a busy ground lowers it. On a ground of
    // 0.005 the floor of 0.02 counts, which gives 6 and not 24.
    return spread(own) / std::max(spread(around), kEven);
}

/// What they look like together, from afar: how bright, and which colour. Of that its direction says which, its length
/// how plainly, from 0 to 1.
Vec3 ColorOf(const Picture& all, const Pixels& pixels) {
    constexpr float kPlain = 0.04f, kBrightness = 2;
    Vec3 sum(0);
    for (const std::size_t i : pixels) {
        const Vec3 seen = AsSeen(all, i);
        const Vec2 color(seen.y, seen.z);
        // Shortens strong colours and leaves weak ones weak: a length of 0.04 becomes 0.5, 0.12
        // becomes 0.75, grey stays 0. In the sum opposite colours cancel out, as they do from
        // afar.
        sum += Vec3(kBrightness * seen.x, color / (glm::length(color) + kPlain));
    }
    // No pixels give zero instead of a division by zero.
    return sum / float(std::max(pixels.size(), std::size_t(1)));
}

/// In pixels from the top left corner.
Area PlaceInPicture(const SceneObject& figure, const glm::ivec2& size) {
    std::vector<MeshRenderer*> parts;
    figure.GetAllInChildren(parts);
    // Starts inside out, so that the first vertex sets both corners.
    Area place{Vec2(1e9f), Vec2(-1e9f)};
    for (const MeshRenderer* part : parts) {
        // Parts without an outline would widen the place beyond the figure, and with it the share
        // of pixels it claims.
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : part->mesh()->data().vertices) {
            const Vec3 point = part->transform().TransformPoint(vertex.position);
            const Vec2 seen = Vec2(Camera::main()->WorldToScreenPoint(point)) / Vec2(Screen::size());
            // Goes through shares of the screen, because the picture may have another size, and
            // turns y round, which grows upwards on the screen and downwards in the picture.
            const Vec2 pixel = Vec2(seen.x, 1 - seen.y) * Vec2(size);
            place = {glm::min(place.min, pixel), glm::max(place.max, pixel)};
        }
    }
    return place;
}

/// They say where somebody stands, but are none of him.
class WithoutShadows {
public:
    // Remembers only those who cast a shadow now, so that the destructor gives none to a mesh that
    // had none. The meshes must outlive this object.
    WithoutShadows() {
        for (Renderer* renderer : Renderer::All())
            if (auto* mesh = dynamic_cast<MeshRenderer*>(renderer);
                mesh && mesh->castShadow && mesh->object().GetInParents<Actor>())
                _shadows.push_back(mesh);
        for (MeshRenderer* mesh : _shadows) mesh->castShadow = false;
    }
    ~WithoutShadows() {
        for (MeshRenderer* mesh : _shadows) mesh->castShadow = true;
    }
    // A copy would bring the shadows back as soon as the first of both is gone.
    WithoutShadows(const WithoutShadows&) = delete;
    WithoutShadows& operator=(const WithoutShadows&) = delete;

private:
    std::vector<MeshRenderer*> _shadows;
};

}  // namespace

// The last value is the share of the picture for one of them, so count must not be 0: four who
// cover 8000 pixels of 1000 x 500 have 0.004 each. If nothing of them is seen, the prominence is
// -1 and the other two are 0.
Appearance MeasureAppearance(FramePainter& painter, const Which& which, int count) {
    // Has to live until the last drawing; with shadows in only some of the pictures they would
    // count as changed pixels.
    const WithoutShadows plain;
    const Picture all = Draw(painter, {});
    const Pixels own = ChangedPixels(all, Draw(painter, {which}));
    return {ProminenceOf(all, own), Length(ColorOf(all, own) - ColorOf(all, Around(all, own))),
            float(own.size()) / float(count * all.size.x * all.size.y)};
}

Vec3 MeasureFloor(FramePainter& painter) {
    const Picture all = Draw(painter, {&IsOfFight, &IsHero});
    // The middle half of the width, and from two to four fifths of the height below the top: in
    // 1000 x 500 that is x from 250 to 749 and y from 200 to 399.
    Pixels middle;
    for (int y = all.size.y * 2 / 5; y < all.size.y * 4 / 5; ++y)
        for (int x = all.size.x / 4; x < all.size.x * 3 / 4; ++x) middle.push_back(std::size_t(y * all.size.x + x));
    return ColorOf(all, middle);
}

Prominence MeasureProminence(FramePainter& painter) {
    const WithoutShadows plain;
    const Picture all = Draw(painter, {});
    const auto pixelsOf = [&](const Which& which) { return ChangedPixels(all, Draw(painter, {which})); };
    Prominence result;
    // Unlike in IsHero, meshes of the ring at his feet count here.
    result.hero = ProminenceOf(
        all, pixelsOf([](const Renderer& one) { return IsFigure(one) && one.object().GetInParents<PlayerActor>(); }));
    std::vector<std::pair<Area, Pixels>> foes;
    for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
        if (foe) foes.push_back({PlaceInPicture(foe->object(), all.size), {}});
    // One drawing without any foe serves for all of them; its pixels are then dealt out by the
    // places found above.
    for (const std::size_t i : pixelsOf(&IsAnyFoe)) {
        const Vec2 pixel(float(int(i) % all.size.x), float(int(i) / all.size.x));
        // Where several stand before each other it counts for the one who is nearest to it.
        const auto distance = [&](const auto& foe) {
            // Distance is measured in sizes of the place, so that big ones reach further: 40
            // pixels beside the middle of one 100 wide is 0.4, 60 beside the middle of one 300
            // wide is 0.2, and the latter gets the pixel.
            return foe.first.Contains(pixel) ? glm::length((pixel - foe.first.center()) / foe.first.size()) : 1e9f;
        };
        const auto whose = std::ranges::min_element(foes, {}, distance);
        // Pixels outside all places, such as a wing tip without outline, belong to nobody and are
        // dropped.
        if (whose != foes.end() && distance(*whose) < 1e9f) whose->second.push_back(i);
    }
    for (const auto& [place, pixels] : foes)
        if (const float seen = ProminenceOf(all, pixels); seen >= 0) result.foes.push_back(seen);
    return result;
}

Sight MeasureSight(FramePainter& painter) {
    const Picture all = Draw(painter, {}), plain = Draw(painter, {&IsOwnSplendour});
    const std::size_t pixels = all.pixels.size() / 4;
    Sight sight;
    for (std::size_t i = 0; i < pixels; ++i) sight.covered += Difference(all, plain, i) >= kSeen;
    sight.covered /= float(pixels);
    // With so little covered there is nothing to compare, and the other values stay as Sight sets
    // them.
    if (sight.covered < kMuch) return sight;
    // Both pictures are used again, so each question costs at most two more drawings.
    const auto left = [&](const Which& which) { return WhatIsLeft(painter, all, plain, which, &IsOwnSplendour); };
    sight.hero = left(&IsHero);
    sight.danger = left(&IsDanger);
    sight.boss = left([](const Renderer& renderer) { return IsFoe(renderer, true); });
    sight.foes = left([](const Renderer& renderer) { return IsFoe(renderer, false); });
    return sight;
}

// Compares the hero in the midst of the fight with the hero alone in the scenery.
float MeasureHero(FramePainter& painter) {
    return WhatIsLeft(painter, Draw(painter, {}), Draw(painter, {&IsOfFight}), &IsHero, &IsOfFight);
}

float MeasureRedGround(FramePainter& painter) {
    // Red ground is itself of the fight and must be spared here: left out of the plain picture, it
    // would have no contrast to measure against.
    const Which hides = [](const Renderer& one) {
        return !IsRedGround(one) && IsOfFight(one) && !one.object().GetInParents<PlayerActor>();
    };
    return WhatIsLeft(painter, Draw(painter, {}), Draw(painter, {hides}), &IsRedGround, hides);
}

// The mean change as eyes see it, over changed pixels only: something small but glaring is louder
// than something large and faint. -1 if too little changes.
float MeasureLoudness(FramePainter& painter, const Which& which) {
    const Picture all = Draw(painter, {}), without = Draw(painter, {which});
    const Pixels changed = ChangedPixels(all, without);
    if (changed.size() * kLeast < all.pixels.size() / 4) return -1;
    float sum = 0;
    for (const std::size_t i : changed) sum += Length(AsSeen(all, i) - AsSeen(without, i));
    return sum / float(changed.size());
}

float MeasureRed(FramePainter& painter) {
    constexpr int kBright = 110, kAlmostGrey = 2;
    const auto isAboutToStrike = [](const Renderer& one) {
        const auto* part = dynamic_cast<const MeshRenderer*>(&one);
        return part && part->outline && part->yields < 0.5f && IsAnyFoe(one);
    };
    const Picture all = Draw(painter, {});
    const auto isRed = [&](std::size_t pixel) {
        const unsigned char* color = &all.pixels[4 * pixel];
        // Red must be bright and more than twice the stronger of the other two: (200, 90, 60) is
        // red, (200, 110, 60) is not.
        return color[0] > kBright && color[0] > kAlmostGrey * std::max(color[1], color[2]);
    };
    const Picture without = Draw(painter, {&IsDanger, isAboutToStrike});
    std::size_t red = 0, danger = 0;
    for (std::size_t i = 0; i < all.pixels.size() / 4; ++i) red += isRed(i);
    for (const std::size_t i : ChangedPixels(all, without)) danger += isRed(i);
    // The share of red that comes from danger or from foes about to strike: 4000 of 5000 red
    // pixels give 0.8. Changed pixels are a part of the whole picture, so it never exceeds 1.
    return red * kLeast < all.pixels.size() / 4 ? -1 : float(danger) / float(red);
}
