/*
 * Photographs models into the squares of one shared texture. Find queues a sitting under its key;
 * Work seats up to four guests in a far-off room and draws them at its next call, so a picture
 * takes at least two calls. Draw paints a guest on black and on white and derives colour and cover
 * from the difference. Places hold until the texture is full or the graphics context changes; then
 * all is dropped and the version grows, which tells users to call Find again.
 */
#include "engine/ui/draw/picture_studio.h"

#include <GLES3/gl3.h>

#include <cmath>

#include "engine/core/scene.h"
#include "engine/render/draw_state.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/graphics_device.h"
#include "engine/render/render_texture.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/scene_painter.h"
#include "engine/render/shader_program.h"
#include "engine/render/shader_property.h"
#include "engine/render/vertex_stream.h"

namespace {

constexpr int kGuestsAtOnce = 4;
// 12 * 12 = 144 pictures.
constexpr int kMostPictures = PictureStudio::kInRow * PictureStudio::kInRow;
constexpr float kFieldOfView = 20;
constexpr int kShadowSide = 512;
constexpr int kLayer = 31;
constexpr Vec3 kRoom{0, -2000, 0};  // far from everything that the game shows
// Metres. At this field of view a square picture would have to be taken from some 283 metres away
// before the middle of the next guest came into sight.
constexpr float kBetween = 50;

// Vertices 0, 1 and 2 land on (-1, -1), (3, -1) and (-1, 3): one triangle that covers the whole
// target, with `place` from 0 to 1 inside it.
constexpr const char* kCornerShader = R"(
out vec2 place;
void main() {
    place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
    gl_Position = vec4(place * 2. - 1., 0., 1.);
})";

// What differs between a black and a white ground is not covered.
constexpr const char* kCutOutShader = R"(
in vec2 place;
uniform sampler2D _Black, _White;
out vec4 result;
void main() {
    vec3 black = texture(_Black, place).rgb, white = texture(_White, place).rgb;
    float cover = clamp(1. - dot(white - black, vec3(1. / 3.)), 0., 1.);
    vec3 color = sqrt(clamp(black / max(cover, .01), 0., 1.));
    color = mix(vec3(dot(color, vec3(.3, .59, .11))), color, 1.12);
    result = vec4(mix(color, color * color * (3. - 2. * color), .3), cover);
})";

/// Of everything that has a shape, and of the shades on the ground as far as one sees them.
std::vector<Vec3> PointsOf(const SceneObject& object) {
    constexpr float kSeenOfShade = 0.75f;
    std::vector<Vec3> points;
    const auto add = [&](const Renderer& renderer, const Vec3& point) {
        points.emplace_back(renderer.transform().matrix() * Vec4(point, 1));
    };
    std::vector<Renderer*> renderers;
    object.GetAllInChildren(renderers);
    for (const Renderer* renderer : renderers) {
        // What is not drawn must not widen the picture.
        if (!renderer->activeAndEnabled() || !renderer->visible) continue;
        if (const auto* solid = dynamic_cast<const MeshRenderer*>(renderer); solid && solid->mesh()) {
            for (const MeshVertex& vertex : solid->mesh()->data().vertices) add(*solid, vertex.position);
        } else if (const auto* shade = dynamic_cast<const SoftShape*>(renderer);
                   shade && shade->cover > 0 && !shade->facesCamera) {
            const Vec2 reach = shade->size * kSeenOfShade;
            for (const float side : {-1.f, 1.f}) {
                add(*shade, kRight * (side * reach.x));
                add(*shade, kForward * (side * reach.y));
            }
        }
    }
    return points;
}

/// From where the camera sees the whole model, as it stands now.
Vec3 PlaceForAllOf(const SceneObject& object, float slope) {
    constexpr float kMargin = 1.04f;  // for outlines
    const std::vector<Vec3> points = PointsOf(object);
    // With nothing to measure, the camera stands one metre before the object's own point.
    if (points.empty()) return object.transform.position() - kForward;
    Vec3 low = points[0], high = low;
    for (const Vec3& point : points) low = glm::min(low, point), high = glm::max(high, point);
    const Vec3 middle = (low + high) / 2.f;
    float distance = 0;
    for (const Vec3& point : points) {
        const Vec3 off = point - middle;
        // A point is in sight when its offset is at most slope * (distance + off.z). So one metre
        // aside at a slope of 0.176 takes 1.04 / 0.176 = 5.9 metres, and one more if the point is
        // a metre nearer.
        distance = std::max(distance, std::max(std::fabs(off.x), std::fabs(off.y)) * kMargin / slope - off.z);
    }
    return middle - kForward * distance;
}

/// A small picture of a whole thing has a line that is as wide in each of them, however large the thing is.
void DrawLineAround(const SceneObject& object, float half) {
    constexpr float kLine = 1.5f;  // for what is a metre high from its middle
    // Changes the shared air, so Draw calls this after it has reset the air and before it puts the
    // old one back.
    Environment::air.outline = kLine * half;
    std::vector<MeshRenderer*> renderers;
    object.GetAllInChildren(renderers);
    for (MeshRenderer* renderer : renderers) renderer->outline = true;
}

}  // namespace

PictureStudio::PictureStudio() = default;
PictureStudio::~PictureStudio() = default;

PictureStudio& PictureStudio::instance() {
    static PictureStudio studio;
    return studio;
}

// Leaves _version alone: it must only grow, or users could take an old place for a current one.
void PictureStudio::Close() {
    for (auto* texture : {&_texture, &_onBlack, &_onWhite}) texture->reset();
    _painter.reset();
    _cutOut.reset();
    _places.clear();
    _waiting.clear();
    _seated.clear();
    _drawn = 0;
}

int PictureStudio::Find(std::uint64_t key, const Sitting& sitting) {
    // Only the first call for a key queues its sitting. Later ones get the place, and a different
    // sitting under the same key is ignored.
    const auto [found, isNew] = _places.try_emplace(key, -1);
    if (isNew) _waiting.push_back({key, sitting, nullptr});
    return found->second;
}

void PictureStudio::Work() {
    // The seated ones count because they are about to take places: 142 drawn and 4 seated do not
    // fit into 144. All places are then given out anew from 0.
    if (_context != GraphicsDevice::context() || _drawn + int(_seated.size()) > kMostPictures) {
        _context = GraphicsDevice::context();
        for (const Guest& guest : _seated) Destroy(guest.object);
        Close();
        ++_version;  // whoever still wants a picture asks again
    }
    for (std::size_t i = 0; i < _seated.size(); ++i) {
        Guest& guest = _seated[i];
        // The place is stored and the counter moved on before Draw runs.
        if (guest.object)
            Draw(guest, _places[guest.key] = _drawn++);
        else
            _places.erase(guest.key);  // its scene has ended: to be asked for again
        Destroy(guest.object);
    }
    // Also when a guest was lost, since its key is free again and has to be asked for.
    if (!_seated.empty()) ++_version;
    _seated.clear();
    // They take their first pose before the next frame is drawn.
    while (!_waiting.empty() && int(_seated.size()) < kGuestsAtOnce && !Scene::ending()) {
        Guest guest = std::move(_waiting.front());  // a page's first pictures lie at its top
        _waiting.erase(_waiting.begin());
        if (!guest.sitting.model && !guest.sitting.mesh) {
            _places.erase(guest.key);  // its page has closed meanwhile, and may open again
            continue;
        }
        // The place is a seat in the room here, from 0 to 3; for Draw it is a square of the
        // texture.
        Seat(guest, int(_seated.size()));
        _seated.push_back(std::move(guest));
    }
}

void PictureStudio::Seat(Guest& guest, int place) {
    const Vec3 seat = kRoom + kRight * (kBetween * float(place));
    if (guest.sitting.mesh) {
        guest.object = SceneObject::Create("Sitter");
        // The guest stays seated without an object, and the next Work frees its key.
        if (!guest.object) return;
        guest.object->transform.SetPosition(seat);
        guest.object->transform.SetRotation(guest.sitting.turn);
        guest.object->Add<MeshRenderer>()->SetMesh(guest.sitting.mesh);
    } else {
        guest.object = Instantiate(guest.sitting.model, seat, guest.sitting.turn);
    }
    // The camera in Draw takes this layer alone.
    if (guest.object) guest.object->SetLayerOfTree(kLayer);
}

void PictureStudio::Draw(const Guest& guest, int place) {
    if (!_texture) {
        _texture = std::make_unique<RenderTexture>(kInRow * kSide, kInRow * kSide);
        // Twice the side of a picture, so four texels go into each one of the result. Floats keep
        // the small differences between both grounds.
        for (auto* ground : {&_onBlack, &_onWhite})
            *ground = std::make_unique<RenderTexture>(2 * kSide, 2 * kSide, 24, eTextureFormat::Rgba16F);
        _painter = std::make_unique<ScenePainter>();
        _cutOut = std::make_unique<ShaderProgram>("Cut-out", kCornerShader, kCutOutShader);
    }
    // Camera and light are never switched on: they serve this picture alone.
    const Ref<SceneObject> room = SceneObject::Create("Picture studio");
    if (!room) return;
    room->SetActive(false);
    const Sitting& sitting = guest.sitting;
    Camera* camera = room->Add<Camera>();
    camera->fieldOfView = kFieldOfView;
    // The targets are square, so any other aspect is stretched to fill them. Whoever shows the
    // picture has to give it its width back.
    camera->aspect = sitting.aspect;
    camera->layers = 1 << kLayer;
    const float slope = std::tan(kFieldOfView / 2 * kDegrees);
    const Vec3 feet = guest.object->transform.position();
    room->transform.SetPosition(sitting.height > 0 ? feet + sitting.middle - kForward * (sitting.height / 2 / slope)
                                                   : PlaceForAllOf(*guest.object, slope));
    // Depth of what the camera looks at. A height of 1 gives 0.5 / 0.176 = 2.8 metres, with planes
    // at 0.7 and 11.3.
    const float distance = feet.z + sitting.middle.z - room->transform.position().z;
    camera->nearPlane = distance / 4;
    camera->farPlane = distance * 4;

    const Ref<SceneObject> lamp = SceneObject::Create("Light", room.Get());
    Light* light = lamp->Add<Light>();
    light->kind = eLight::Directional;
    light->color = Color::Hex(0xFFE9C8);
    light->intensity = 1.35f;
    lamp->transform.SetForward({0.5f, -0.7f, 0.6f});

    // These are shared with the game's own scene, so copies are kept until both paintings are
    // done.
    const auto before = std::tuple(Environment::air, Environment::ambient, Environment::sun);
    Environment::air = Air();
    Environment::air.fogHeight = kRoom.y * 2;
    Environment::air.fogDistance = 1e6f;
    if (sitting.height <= 0) DrawLineAround(*guest.object, distance * slope);
    Environment::ambient = {0.5f, 0.5f, 0.5f, 1};
    Environment::sun = light;
    // Nothing but the background may differ between the two paintings, or the difference would be
    // taken for transparency.
    camera->background = {0, 0, 0, 1};
    _painter->Paint(*camera, *_onBlack, {.shadowSide = kShadowSide, .outlines = true});
    camera->background = {1, 1, 1, 1};
    _painter->Paint(*camera, *_onWhite, {.shadowSide = kShadowSide, .outlines = true});
    // Has to come before the room goes, as the sun still points to its light.
    std::tie(Environment::air, Environment::ambient, Environment::sun) = before;
    Destroy(room);

    static const int s_black = ShaderPropertyId("_Black"), s_white = ShaderPropertyId("_White");
    _texture->BindTarget();
    // Place 13 is the second square of the second row, at (256, 256). Rows count from the bottom.
    glViewport(place % kInRow * kSide, place / kInRow * kSide, kSide, kSide);
    DrawState().Apply();
    // A grey of 0.25 that covers half gives 0.125 on black and 0.625 on white: cover is 1 - 0.5,
    // and the colour sqrt(0.125 / 0.5) = 0.5.
    _cutOut->Use();
    _cutOut->Set(s_black, *_onBlack);
    _cutOut->Set(s_white, *_onWhite);
    DrawFullScreen();
}
