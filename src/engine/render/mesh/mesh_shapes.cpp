/*
 * Makes the triangles of basic shapes from a few numbers. Balls, domes and capsules only work out
 * a profile and leave the rest to MakeLathe; tubes and sheets sample smooth curves through Along;
 * a rock is a round box with its vertices pushed about. These shapes end with Smooth and a crease
 * angle, whereas MakeBox and MakeBlades set their normals themselves. The detail level is shared
 * by the whole file and read while a shape is being made, so it has to be set beforehand.
 */
#include "engine/render/mesh/mesh_shapes.h"

#include "engine/render/mesh/mesh_noise.h"

namespace {

float s_detail = 1.f;

// Six segments or fewer are taken as a wanted polygon and stay, though at least 3. Larger counts
// follow the detail but do not fall below 6: at 0.7, 14 become 10, and 7 become 6 instead of 5.
int RoundSegments(int segments) {
    if (segments <= 6) return std::max(segments, 3);
    return std::max(6, static_cast<int>(std::lround(segments * s_detail)));
}

/// The smooth curve through b and c, whose neighbours are a and d.
Vec3 Spline(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    // A Catmull-Rom curve: t = 0 gives b, t = 1 gives c, and the slope at b is half of c - a.
    // Neighbouring pieces therefore meet without a kink.
    return 0.5f * (2.f * b + (c - a) * t + (2.f * a - 5.f * b + 4.f * c - d) * t * t +
                   (3.f * b - a - 3.f * c + d) * t * t * t);
}

/// A point of the smooth curve through all points; t runs from 0 to 1.
Vec3 Along(const std::vector<Vec3>& points, float t) {
    // With four points, t = 0.5 gives place 1.5: halfway between points 1 and 2. At t = 1 the
    // clamp keeps the last piece and the rest becomes 1, which hits the last point. A single point
    // is returned as it is; an empty list is not allowed.
    const int last = static_cast<int>(points.size()) - 1;
    const float place = t * static_cast<float>(last);
    const int from = std::clamp(static_cast<int>(place), 0, std::max(last - 1, 0));
    // Past either end the end point stands in for the missing neighbour.
    auto point = [&](int index) { return points[std::clamp(index, 0, last)]; };
    return Spline(point(from - 1), point(from), point(from + 1), point(from + 2), place - static_cast<float>(from));
}

/// Closed surfaces only: turns all faces over when they look inwards.
void FaceOutwards(MeshData& mesh) {
    // Six times the signed volume; only its sign matters, so it is not divided. On an open surface
    // the sum would depend on where the origin lies.
    float volume = 0.f;
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec3 a = mesh.vertices[mesh.indices[i]].position;
        const Vec3 b = mesh.vertices[mesh.indices[i + 1]].position;
        const Vec3 c = mesh.vertices[mesh.indices[i + 2]].position;
        volume += glm::dot(a, glm::cross(b, c));
    }
    if (volume >= 0.f) return;
    // Swapping two corners reverses the winding; the stored normals are not touched.
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) std::swap(mesh.indices[i + 1], mesh.indices[i + 2]);
}

}  // namespace

float MeshDetail() {
    return s_detail;
}

void SetMeshDetail(float detail) {
    s_detail = detail;
}

MeshData MakeBox(Vec3 size, float bevel) {
    const Vec3 half = size * 0.5f;
    // Keeps a little of each side even when the bevel is too large: a box 1 wide takes at most
    // 0.49, which leaves a strip of 0.02.
    bevel = std::min(bevel, std::min({half.x, half.y, half.z}) * 0.98f);
    MeshData mesh;
    // Three vertices at each of the eight corners, one for each side that meets there: bits of a corner are its signs.
    for (int corner = 0; corner < 8; ++corner) {
        const Vec3 sign(corner & 1 ? 1.f : -1.f, corner & 2 ? 1.f : -1.f, corner & 4 ? 1.f : -1.f);
        for (int axis = 0; axis < 3; ++axis) {
            MeshVertex vertex;
            // All three coordinates are drawn in by the bevel, then the one along the axis goes
            // back to the full extent. A box of 2 with a bevel of 0.1 has (1, 0.9, 0.9) as the x
            // vertex of its last corner. The normal is that of the side, so sides are shaded flat
            // and the cuts blend from one side to the next.
            vertex.position = sign * (half - bevel);
            vertex.position[axis] = sign[axis] * half[axis];
            vertex.normal = Vec3(0.f);
            vertex.normal[axis] = sign[axis];
            mesh.AddVertex(vertex);
        }
    }
    // Relies on the order in which the loops above add vertices: three in a row for each corner.
    auto at = [](int corner, int axis) { return static_cast<std::uint32_t>(corner * 3 + axis); };
    for (int axis = 0; axis < 3; ++axis) {
        // Bits that flip a corner along the other two axes; for x they are 2 and 4.
        const int u = 1 << ((axis + 1) % 3), v = 1 << ((axis + 2) % 3);
        // The corners run in the same order on both opposite sides, so this order alone does not
        // tell which way a face looks.
        for (int side : {0, 1 << axis}) {
            mesh.AddFace(at(side, axis), at(side | u, axis), at(side | u | v, axis));
            mesh.AddFace(at(side, axis), at(side | u | v, axis), at(side | v, axis));
        }
        // The four cut edges that run along this axis.
        const int a = (axis + 1) % 3, b = (axis + 2) % 3;
        // The edge fixes the signs across the axis, and its two ends differ in the axis bit. The
        // strip joins the vertices of the two sides that meet there.
        for (int edge : {0, u, v, u | v}) {
            const int end = edge | 1 << axis;
            mesh.AddFace(at(edge, a), at(edge, b), at(end, b));
            mesh.AddFace(at(edge, a), at(end, b), at(end, a));
        }
    }
    // A triangle closes the gap that three cut edges leave at each corner.
    for (int corner = 0; corner < 8; ++corner) mesh.AddFace(at(corner, 0), at(corner, 1), at(corner, 2));
    return mesh;
}

// Needs a radius above 0 and at least one step, since both end up as divisors. A radius of half
// the size makes a cube into a ball, which MakeRock uses.
MeshData MakeRoundBox(Vec3 size, float radius, int steps) {
    const Vec3 half = size * 0.5f;
    radius = std::min(radius, std::min({half.x, half.y, half.z}));
    const int lines = 2 * steps + 2;
    // A grid over each side, dense where the side bends, pushed onto the rounded hull.
    auto place = [&](int line, float extent) {
        // Lines in the second half mirror those in the first. The tangent spaces them so that they
        // lie at equal angles once pushed onto the arc: an extent of 1, a radius of 0.4 and 2
        // steps give -1, -0.77, -0.6, 0.6, 0.77, 1.
        const int step = line <= steps ? line : lines - 1 - line;
        const float inCorner = std::tan((static_cast<float>(step) / static_cast<float>(steps) - 1.f) * kPi / 4.f);
        const float value = -(extent - radius) + inCorner * radius;
        return line <= steps ? value : -value;
    };
    MeshData mesh;
    for (int axis = 0; axis < 3; ++axis) {
        const int u = (axis + 1) % 3, v = (axis + 2) % 3;
        for (float sign : {-1.f, 1.f}) {
            auto point = [&](int i, int j) {
                Vec3 outer;
                outer[axis] = sign * half[axis];
                outer[u] = place(i, half[u]);
                outer[v] = place(j, half[v]);
                // The nearest point of a box that is smaller by the radius on every side; the hull
                // lies exactly one radius away from it. On the flat part this changes nothing.
                const Vec3 inner = glm::clamp(outer, radius - half, half - radius);
                return inner + glm::normalize(outer - inner) * radius;
            };
            for (int i = 0; i + 1 < lines; ++i) {
                for (int j = 0; j + 1 < lines; ++j) {
                    // The same grid is seen from behind on the negative side, so its corners have
                    // to run the other way round to face outwards.
                    if (sign > 0.f)
                        mesh.AddQuad(point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1));
                    else
                        mesh.AddQuad(point(i, j), point(i, j + 1), point(i + 1, j + 1), point(i + 1, j));
                }
            }
        }
    }
    mesh.Smooth(70.f);
    return mesh;
}

MeshData MakeLathe(const std::vector<Vec2>& profile, const LatheOptions& options) {
    // Waves and tips keep the full number of segments whatever the detail is, because fewer could
    // miss their crests: 5 lobes on 20 segments have just 4 points each.
    const bool wavy = options.lobes > 0 || options.tips > 0;
    const int segments = wavy ? std::max(options.segments, 3) : RoundSegments(options.segments);
    const int last = static_cast<int>(profile.size()) - 1;
    auto point = [&](int ring, int segment) {
        // The remainder sends the last column back to angle 0, so the seam closes on exactly the
        // same points.
        const float angle = static_cast<float>(segment % segments) * 2.f * kPi / static_cast<float>(segments);
        const float up = static_cast<float>(ring) / static_cast<float>(std::max(last, 1));
        float radius = profile[ring].x;
        float height = profile[ring].y;
        if (options.lobes > 0) {
            // A depth of 0.2 lets the radius swing between 0.8 and 1.2 of the profile. Fading goes
            // by the number of the ring, not by its height.
            const float depth = options.lobeDepth * (options.lobesFade ? 1.f - up : 1.f);
            radius *= 1.f + depth * std::cos(angle * static_cast<float>(options.lobes));
        }
        if (ring == 0 && options.tips > 0)
            height += options.tipLength * std::cos(angle * static_cast<float>(options.tips));
        return Vec3(std::sin(angle) * radius, height, std::cos(angle) * radius);
    };
    MeshData mesh;
    // Faces look outwards only if the profile runs from bottom to top, and nothing turns them over
    // later. No lids are added: a profile has to begin and end at radius 0 to be closed. Fewer
    // than two points give no faces.
    for (int ring = 0; ring < last; ++ring) {
        for (int segment = 0; segment < segments; ++segment) {
            mesh.AddQuad(point(ring, segment), point(ring, segment + 1), point(ring + 1, segment + 1),
                         point(ring + 1, segment));
        }
    }
    mesh.Smooth(options.crease);
    return mesh;
}

MeshData MakeBall(float radius, int segments) {
    // Takes the root of the detail, so rings get fewer more slowly than segments, which MakeLathe
    // reduces by the full factor. For 32 segments at 0.7 that makes 16 rings and 22 segments.
    const int rings = std::max(4, static_cast<int>(std::lround(segments * 0.6f * std::sqrt(s_detail))));
    std::vector<Vec2> profile;
    for (int ring = 0; ring <= rings; ++ring) {
        const float angle = kPi * (static_cast<float>(ring) / static_cast<float>(rings) - 0.5f);
        // The poles are set to exactly 0, as rounding would leave the cosine slightly off and the
        // ball not quite closed.
        profile.emplace_back(ring == 0 || ring == rings ? 0.f : std::cos(angle) * radius, std::sin(angle) * radius);
    }
    return MakeLathe(profile, {.segments = segments, .crease = 80.f});
}

MeshData MakeDome(float radius, float height, int segments) {
    constexpr int kRings = 4;
    // Starting in the middle of the floor closes the dome from below. The rim is sharper than the
    // crease of 50 degrees, while the steps of a half ball differ by 22.5.
    std::vector<Vec2> profile{{0.f, 0.f}};
    for (int ring = 0; ring <= kRings; ++ring) {
        const float angle = kPi / 2.f * static_cast<float>(ring) / kRings;
        profile.emplace_back(ring == kRings ? 0.f : std::cos(angle) * radius, std::sin(angle) * height);
    }
    return MakeLathe(profile, {.segments = segments, .crease = 50.f});
}

MeshData MakeCapsule(float bottomRadius, float topRadius, float height, int segments) {
    constexpr int kRings = 3;
    std::vector<Vec2> profile;
    // The lower half ball ends at height 0 and the upper one begins at `height`; the lathe joins
    // these two rings, which gives the straight side. Radii of 1 and a height of 2 reach from y =
    // -1 to 3.
    for (int ring = 0; ring <= kRings; ++ring) {
        const float angle = kPi / 2.f * (static_cast<float>(ring) / kRings - 1.f);
        profile.emplace_back(ring == 0 ? 0.f : std::cos(angle) * bottomRadius, std::sin(angle) * bottomRadius);
    }
    for (int ring = 0; ring <= kRings; ++ring) {
        const float angle = kPi / 2.f * static_cast<float>(ring) / kRings;
        profile.emplace_back(ring == kRings ? 0.f : std::cos(angle) * topRadius, height + std::sin(angle) * topRadius);
    }
    return MakeLathe(profile, {.segments = segments, .crease = 80.f});
}

MeshData MakeTube(const std::vector<Vec3>& points, const std::vector<float>& radii, const TubeOptions& options) {
    // Only a detail below 1 changes a tube: 7 segments become 6 at 0.7, and steps are capped at 2.
    // Above 1 the given numbers stay.
    const int segments = s_detail < 1.f && options.segments > 5 ? std::max(5, RoundSegments(options.segments))
                                                                : std::max(options.segments, 3);
    const int steps = s_detail < 1.f ? std::min(options.steps, 2) : std::max(options.steps, 1);
    // Counts the spans, so there is one more ring than this: 4 points with 3 steps give 9 spans
    // and 10 rings. At least two points are needed.
    const int rings = (static_cast<int>(points.size()) - 1) * steps;
    std::vector<Vec3> way(rings + 1);
    for (int ring = 0; ring <= rings; ++ring)
        way[ring] = Along(points, static_cast<float>(ring) / static_cast<float>(rings));
    auto radius = [&](int ring) {
        // Radii change in a straight line between points, although the way itself is curved. With
        // 3 steps, ring 4 lies a third of the way from the second radius to the third; the last
        // ring takes the last radius.
        const int from = std::min(ring / steps, static_cast<int>(radii.size()) - 1);
        const int to = std::min(from + 1, static_cast<int>(radii.size()) - 1);
        return glm::mix(radii[from], radii[to], static_cast<float>(ring % steps) / static_cast<float>(steps));
    };

    // The frame is carried from ring to ring, so that the tube does not twist.
    Vec3 up(0.f, 0.f, 1.f);
    // A way that starts almost along z would leave next to nothing of the cross product below, so
    // x serves as the first direction instead.
    if (std::abs(glm::normalize(way[1] - way[0]).z) > 0.9f) up = {1.f, 0.f, 0.f};
    std::vector<Vec3> hull;
    for (int ring = 0; ring <= rings; ++ring) {
        // The direction is taken from the ring before to the ring after, at the ends from one
        // neighbour alone. Each ring builds on the `up` of the one before, so they have to be made
        // in order.
        const Vec3 along = glm::normalize(way[std::min(ring + 1, rings)] - way[std::max(ring - 1, 0)]);
        const Vec3 side = glm::normalize(glm::cross(up, along));
        up = glm::cross(along, side);
        for (int segment = 0; segment < segments; ++segment) {
            const float angle = static_cast<float>(segment) * 2.f * kPi / static_cast<float>(segments);
            hull.push_back(way[ring] + (side * std::cos(angle) + up * (std::sin(angle) * options.flat)) * radius(ring));
        }
    }
    MeshData mesh;
    for (int segment = 0; segment < segments; ++segment) {
        const int next = (segment + 1) % segments;
        for (int ring = 0; ring < rings; ++ring) {
            const int here = ring * segments, there = here + segments;
            mesh.AddQuad(hull[here + segment], hull[here + next], hull[there + next], hull[there + segment]);
        }
        const int end = rings * segments;
        // Fans around the first and last point close both ends, which FaceOutwards depends on. It
        // matters for a negative `flat`, which mirrors the cross-section and turns all faces
        // inwards.
        mesh.AddTriangle(way[0], hull[next], hull[segment]);
        mesh.AddTriangle(way[rings], hull[end + segment], hull[end + next]);
    }
    FaceOutwards(mesh);
    mesh.Smooth(75.f);
    return mesh;
}

MeshData MakeSheet(const std::vector<std::vector<Vec3>>& rows, const SheetOptions& options) {
    const int columns = std::max(options.columns, 1), lines = std::max(options.rows, 1);
    // First a point on each row at u, then the curve through those points at v.
    auto surface = [&](float u, float v) {
        std::vector<Vec3> column;
        for (const std::vector<Vec3>& row : rows) column.push_back(Along(row, u));
        return Along(column, v);
    };
    auto normalAt = [&](float u, float v) {
        constexpr float kStep = 0.01f;
        // Steps are cut off at the border, which leaves a one-sided difference there. Where the
        // sheet shrinks to a point there is no direction, and straight up is taken.
        const Vec3 across = surface(std::min(u + kStep, 1.f), v) - surface(std::max(u - kStep, 0.f), v);
        const Vec3 down = surface(u, std::min(v + kStep, 1.f)) - surface(u, std::max(v - kStep, 0.f));
        const Vec3 normal = glm::cross(across, down);
        return glm::length(normal) > 1e-9f ? glm::normalize(normal) : Vec3(0.f, 1.f, 0.f);
    };
    std::vector<Vec3> front, back;
    for (int i = 0; i <= columns; ++i) {
        for (int j = 0; j <= lines; ++j) {
            const float u = static_cast<float>(i) / static_cast<float>(columns);
            const float v = static_cast<float>(j) / static_cast<float>(lines);
            const Vec3 normal = normalAt(u, v);
            // The first row stays in place and the last moves by the full depth. Columns have to
            // number more than twice the folds: 3 folds on 6 columns would meet the sine only at
            // its zeros and stay flat.
            const float fold = std::sin(u * kPi * 2.f * static_cast<float>(options.folds)) * options.foldDepth * v;
            const Vec3 point = surface(u, v) + normal * fold;
            front.push_back(point + normal * (options.thickness * 0.5f));
            back.push_back(point - normal * (options.thickness * 0.5f));
        }
    }
    // Matches the loops above, which store one column after the other with lines + 1 points each.
    auto at = [&](int i, int j) { return i * (lines + 1) + j; };
    MeshData mesh;
    for (int i = 0; i < columns; ++i) {
        for (int j = 0; j < lines; ++j) {
            mesh.AddQuad(front[at(i, j)], front[at(i + 1, j)], front[at(i + 1, j + 1)], front[at(i, j + 1)]);
            // The back runs in the opposite order to look away from the front; the quads along the
            // four borders close the gap between them.
            mesh.AddQuad(back[at(i, j + 1)], back[at(i + 1, j + 1)], back[at(i + 1, j)], back[at(i, j)]);
        }
        mesh.AddQuad(back[at(i, 0)], back[at(i + 1, 0)], front[at(i + 1, 0)], front[at(i, 0)]);
        mesh.AddQuad(front[at(i, lines)], front[at(i + 1, lines)], back[at(i + 1, lines)], back[at(i, lines)]);
    }
    for (int j = 0; j < lines; ++j) {
        mesh.AddQuad(front[at(0, j)], front[at(0, j + 1)], back[at(0, j + 1)], back[at(0, j)]);
        mesh.AddQuad(back[at(columns, j)], back[at(columns, j + 1)], front[at(columns, j + 1)], front[at(columns, j)]);
    }
    mesh.Smooth(options.crease);
    return mesh;
}

MeshData MakeRock(float radius, int seed, float roughness, float crease) {
    // Half the size equals the radius, so this is a ball of radius 1 whose vertices can be scaled
    // directly.
    MeshData mesh = MakeRoundBox(Vec3(2.f), 1.f, s_detail < 1.f ? 1 : 2);
    for (MeshVertex& vertex : mesh.vertices) {
        // The push depends on the position alone, so vertices that share a place move together and
        // no cracks open.
        const float push = SmoothNoise(vertex.position * 1.7f + static_cast<float>(seed) * 7.3f);
        // A push of 0.5 keeps the radius. With a roughness of 0.2, a push of 0 gives 0.8 of it and
        // a push of 1 gives 1.2.
        vertex.position *= radius * (1.f - roughness + 2.f * roughness * push);
    }
    // The normals from MakeRoundBox belong to the ball, not to the dented surface.
    mesh.Smooth(crease);
    return mesh;
}

MeshData MakeBlades(int count, float height, float spread, float width, int seed) {
    MeshData mesh;
    for (int blade = 0; blade < count; ++blade) {
        // Each blade turns about 137.5 degrees further than the last, which spreads them around
        // without rows. Later blades also stand further out, up to half the spread.
        const float angle = float(blade) * 2.4f, share = float(blade) / float(std::max(count, 1));
        const Vec3 out(std::cos(angle), 0, std::sin(angle)), side = Vec3(-out.z, 0, out.x) * width;
        const float tall = height * (0.6f + 0.4f * FixedRandom(std::uint32_t(seed), std::uint32_t(blade)));
        const float reach = spread * (0.3f + 0.4f * FixedRandom(std::uint32_t(seed), std::uint32_t(blade) + 100));
        const Vec3 foot = out * (spread * 0.5f * share);
        // At the bend a blade has 68% of its height but only 40% of its reach, so it rises steeply
        // first and then leans outwards. It narrows from twice the width at the foot to a point.
        const Vec3 bend = foot + out * (reach * 0.4f) + kUp * (tall * 0.68f), tip = foot + out * reach + kUp * tall;
        const auto first = std::uint32_t(mesh.vertices.size());
        for (const Vec3& corner : {foot - side, foot + side, bend - side * 0.8f, bend + side * 0.8f, tip}) {
            MeshVertex vertex;
            vertex.position = corner;
            // Lit like the ground it stands on: leaves of single triangles would flicker otherwise.
            vertex.normal = glm::normalize(out * 0.3f + kUp);
            mesh.AddVertex(vertex);
        }
        // Two triangles below the bend and one above, each added again in reverse because back
        // faces are not drawn. Both sides share the five vertices and so the same light.
        for (const auto& [a, b, c] : {std::array{0u, 1u, 3u}, {0u, 3u, 2u}, {2u, 3u, 4u}})
            mesh.indices.insert(mesh.indices.end(), {first + a, first + b, first + c, first + a, first + c, first + b});
    }
    return mesh;
}
