#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Fields;
class Light;

/// The colours of the air over a map. Fog rises from the ground up to `fogHeight` and begins `fogDistance` metres from
/// the camera.
struct Air {
    static void Describe(Fields& fields);

    Color sky = Color::Hex(0x8599CF);
    Color ground = Color::Hex(0x826985);
    Color rim = Color::Hex(0x9CBCFA);
    float rimIntensity = 1.2f;
    Color fogLow = Color::Hex(0x2C2F5E);
    Color fogHigh = Color::Hex(0x8A7FB8);
    float fogHeight = 0;
    float fogDepth = 4.5f;
    float fogDistance = 37.5f;
    float fogReach = 14;
    /// How wide the dark lines around figures are, against the usual: more where the ground is as pale as they are.
    float outline = 1;
};

/// What lights the scene as a whole.
class Environment {
public:
    /// The light whose shadows are seen.
    inline static Ref<Light> sun;
    /// That one, or the first of its kind that is on, as long as nobody has chosen; null when there is none.
    static const Light* FindSun();
    /// Grey leaves the air as it is; brighter and darker ones scale its light.
    inline static Color ambient{0.5f, 0.5f, 0.5f, 1};
    inline static Air air;
    /// How brightly lamps burn: point lights, what glows on scenery, shapes that say so.
    inline static float lamps = 1;
    /// Who stands there is seen through all that opens before him, so many metres wide; 0: nothing opens.
    inline static Vec3 openingPlace{0};
    inline static float openingRadius = 0;
    /// A bit for each layer whose lights get thinner where together they would cover more of the picture than this part
    /// of it. See light_budget.h.
    inline static unsigned yieldingLayers = 0;
    inline static float lightBudget = 1;
    /// How far each of them makes room for a crowd, wherever it is: solid things are seen through, and sparks that lie
    /// on each other get thinner. 0: not at all, 1: as far as they may.
    inline static float amidCrowd = 0;
    /// How much paler they are where warnings matter: 0 as they are, 1 as far as they may. That is much for rings,
    /// signs and lines, which look like warnings, less for sparks, and nothing for shots.
    inline static float paleLights = 0;
    /// Solid things on the first of these layers are seen behind all figures and below all warnings, wherever they are;
    /// those on the others are as clear as figures, and open where they are high.
    inline static unsigned layersBehind = 0;
    inline static unsigned clearLayers = 0;
    /// How much thinner all of that is around the player's character than elsewhere: 0 not at all, 1 gone.
    inline static float yieldsAround = 0;
    /// Warnings for all of the floor end at its edges: x and z, from the lesser to the greater ones. Equal: it has
    /// none.
    inline static Vec2 floorFrom{0}, floorTo{0};
    /// Where warnings cover much of what is seen, the rest of the floor is well lit: 0 not at all, 1 as far as it may.
    inline static float flooded = 0;
    /// How far scenery steps back behind whoever stands on it, darker and greyer: 0 as it is, 1 as far as it may.
    inline static float quiet = 0;
};

/// Gives the scene its air each time it is switched on.
class Atmosphere final : public Component {
public:
    static void Describe(Fields& fields);

    Air air;

    void OnEnabled() override { Environment::air = air; }
};
