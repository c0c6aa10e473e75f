#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/core/math.h"

class SceneObject;
struct ActorTableData;

/// The colours of somebody or something as eyes sum them up: how much of it has each, from the height of the game's
/// camera, from before and from behind. Light and shade change on every road, so how bright a colour is counts half.
class Palette {
public:
    /// As it stands now, with everything below it.
    static Palette Of(const SceneObject& thing);
    /// Of a model, an actor or a ground, by its address.
    static Palette Of(const std::string& address);

    /// 0 no colour in common, 1 the same ones in the same parts.
    float LikenessTo(const Palette& other) const;
    /// How much of it has this colour, 0 to 1.
    float ShareOf(const Color& color) const;

private:
    struct Paint {
        float points = 0;
        float weight = 0;  // by how vivid it is: nobody is known by his white, grey or skin
    };
    void Add(const Vec3& color);
    float Overlap(const Palette& other) const;

    std::map<std::array<int, 3>, Paint> _paints;  // by what eyes make of them
};

/// The ground of warnings.
constexpr Color kDangerRed = Color::Hex(0xFF1F42);

/// Of a road without fog: the small ones who wait there, and what they stand on.
std::map<std::string, Palette> FoesOfRoad(int chapter);
std::map<std::string, Palette> GroundsOfRoad(int chapter);
/// Of all places, Open Water as well.
std::map<std::string, Palette> Bosses();

/// Where most players walk with him: the first one everywhere, others on the road that they join on and two more, while
/// they are tried out. None where nobody knows when he comes.
std::vector<int> RoadsOfMany(const ActorTableData& hero);
