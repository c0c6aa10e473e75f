/*
 * Builds a mesh from a JSON recipe, in which the first member names a shape and the later ones are
 * settings for it or changes to it. BuildMesh passes the recipe to BuildShapes, which has
 * BuildShape make each entry: it finds the maker in Shapes, then applies the entries of Changes in
 * the order they are written. A group leads back into BuildShapes, so recipes can be nested.
 * Problems travel up as RecipeError, gathering the names of the shapes on their way, until
 * BuildMesh turns them into a text.
 */
#include "engine/render/mesh/mesh_recipe.h"

#include "engine/render/mesh/mesh_bend.h"
#include "engine/render/mesh/mesh_colors.h"
#include "engine/render/mesh/mesh_noise.h"
#include "engine/render/mesh/mesh_outline.h"
#include "engine/render/mesh/mesh_paving.h"
#include "engine/render/mesh/mesh_shapes.h"
#include "engine/render/mesh/recipe_values.h"

namespace {

// Declared ahead because Group, itself an entry of the table of shapes, calls back into it.
MeshData BuildShapes(const Json& recipe);

// Needs at least two numbers in each row, which is why the callers ask Rows for 2.
std::vector<Vec2> ToOutline(const std::vector<std::vector<float>>& rows) {
    std::vector<Vec2> points;
    for (const std::vector<float>& row : rows) points.emplace_back(row[0], row[1]);
    return points;
}

// Like the other makers, it gets the whole recipe object for its settings and, apart from that,
// the value that stands beside the name of the shape.
MeshData Box(const RecipeValues& values, const Json& size) {
    return MakeBox(RecipeValues::ToVec3(size, "box"), values.Number("bevel", 0.03f));
}

MeshData RoundBox(const RecipeValues& values, const Json& size) {
    return MakeRoundBox(RecipeValues::ToVec3(size, "roundBox"), values.Number("radius", 0.05f),
                        values.Whole("steps", 1));
}

// The profile is read by name through `values`, so the second argument is not needed.
MeshData Lathe(const RecipeValues& values, const Json&) {
    LatheOptions options{.segments = values.Whole("segments", 14), .crease = values.Number("crease", 40)};
    std::vector<float> lobes = values.Numbers("lobes");
    // `fadingLobes` counts if there are no `lobes`; the two cannot be combined.
    if (lobes.empty()) {
        lobes = values.Numbers("fadingLobes");
        options.lobesFade = true;
    }
    // A count and a depth belong together: a list with fewer than two numbers changes nothing.
    if (lobes.size() > 1) options.lobes = int(lobes[0]), options.lobeDepth = lobes[1];
    const std::vector<float> tips = values.Numbers("tips");
    if (tips.size() > 1) options.tips = int(tips[0]), options.tipLength = tips[1];
    return MakeLathe(ToOutline(values.Rows("lathe", 2)), options);
}

MeshData Ball(const RecipeValues& values, const Json& radius) {
    return MakeBall(RecipeValues::ToNumber(radius, "ball"), values.Whole("segments", 12));
}

MeshData Dome(const RecipeValues& values, const Json& arguments) {
    const std::vector<float> size = RecipeValues::ToNumbers(arguments, "dome", 2);
    return MakeDome(size[0], size[1], values.Whole("segments", 14));
}

MeshData Capsule(const RecipeValues& values, const Json& arguments) {
    const Vec3 size = RecipeValues::ToVec3(arguments, "capsule");
    return MakeCapsule(size.x, size.y, size.z, values.Whole("segments", 10));
}

MeshData Cylinder(const RecipeValues& values, const Json& arguments) {
    const Vec3 size = RecipeValues::ToVec3(arguments, "cylinder");
    const float bevel = values.Number("bevel", 0.01f);
    // The profile runs from the middle of the foot up the side to the middle of the top, in pairs
    // of radius and height. Sizes 0.2, 0.1 and 1 with a bevel of 0.01 give (0, 0), (0.19, 0),
    // (0.2, 0.01), (0.1, 0.99), (0.09, 1) and (0, 1).
    return MakeLathe(
        {{0, 0}, {size.x - bevel, 0}, {size.x, bevel}, {size.y, size.z - bevel}, {size.y - bevel, size.z}, {0, size.z}},
        {.segments = values.Whole("segments", 14), .crease = 50});
}

MeshData Tube(const RecipeValues& values, const Json&) {
    std::vector<Vec3> points;
    std::vector<float> radii;
    // A row is x, y, z and the radius there; both lists grow together, so that index i means the
    // same place in each.
    for (const std::vector<float>& row : values.Rows("tube", 4)) {
        points.emplace_back(row[0], row[1], row[2]);
        radii.push_back(row[3]);
    }
    return MakeTube(
        points, radii,
        {.segments = values.Whole("segments", 7), .steps = values.Whole("steps", 3), .flat = values.Number("flat", 1)});
}

// Shared by outline, polygon and gear, which differ in where their corners come from. A missing
// `bevelDepth` becomes -1, which MakeOutline reads as equal to `bevel`.
MeshData Outline(const RecipeValues& values, std::vector<Vec2> outline) {
    return MakeOutline(std::move(outline), {.thickness = values.Number("thickness", 0.1f),
                                            .bevel = values.Number("bevel", 0.02f),
                                            .bevelDepth = values.Number("bevelDepth", -1),
                                            .crease = values.Number("crease", 30)});
}

MeshData FreeOutline(const RecipeValues& values, const Json&) {
    return Outline(values, ToOutline(values.Rows("outline", 2)));
}

MeshData Tiles(const RecipeValues& values, const Json& arguments) {
    const float bevel = values.Number("bevel", 0);
    MeshData mesh;
    // Each tile is a list of corners and each corner a pair, the second number of which MakeTile
    // lays along z. One bevel holds for them all.
    for (const Json& tile : arguments.elements()) {
        std::vector<Vec2> corners;
        for (const Json& corner : tile.elements()) {
            const std::vector<float> place = RecipeValues::ToNumbers(corner, "tiles", 2);
            corners.emplace_back(place[0], place[1]);
        }
        mesh.Append(MakeTile(std::move(corners), bevel));
    }
    return mesh;
}

MeshData Polygon(const RecipeValues& values, const Json& arguments) {
    // Number of corners, radius and, if there is a third number, the turn in degrees.
    const std::vector<float> size = RecipeValues::ToNumbers(arguments, "polygon", 2);
    return Outline(values,
                   PolygonOutline(RecipeValues::ToWhole(size[0], "polygon"), size[1], size.size() > 2 ? size[2] : 0));
}

MeshData Gear(const RecipeValues& values, const Json& arguments) {
    const Vec3 size = RecipeValues::ToVec3(arguments, "gear");
    return Outline(values, GearOutline(RecipeValues::ToWhole(size.x, "gear"), size.y, size.z));
}

MeshData Strokes(const RecipeValues& values, const Json& arguments) {
    const float width = values.Number("width", 0.06f);
    const float depth = values.Number("depth", 0.05f);
    MeshData mesh;
    for (const Json& stroke : arguments.elements()) {
        const std::vector<float> ends = RecipeValues::ToNumbers(stroke, "strokes", 4);
        const Vec2 from(ends[0], ends[1]), way = Vec2(ends[2], ends[3]) - from;
        // Longer than the stroke by one width, so each end reaches half a width past its point and
        // strokes that meet in a corner overlap. A stroke without length becomes a square dot.
        MeshData line = MakeBox({width, glm::length(way) + width, depth}, width * 0.25f);
        // The box is made upright along y: a stroke to the right, (1, 0), gives atan2(-1, 0), a
        // turn of -90 degrees. AngleAxis takes degrees, hence the division.
        line.Transform(glm::mat4_cast(AngleAxis(std::atan2(-way.x, way.y) / kDegrees, kForward)));
        line.Move(Vec3(from + way * 0.5f, 0));
        mesh.Append(line);
    }
    return mesh;
}

MeshData Sheet(const RecipeValues& values, const Json& arguments) {
    std::vector<std::vector<Vec3>> rows;
    for (const Json& row : arguments.elements()) {
        // Points into `rows`, so it must not be used after the next row has been added.
        std::vector<Vec3>& points = rows.emplace_back();
        for (const Json& point : row.elements()) points.push_back(RecipeValues::ToVec3(point, "sheet"));
        // The first row is compared with itself here and so sets the length for those that follow.
        if (points.size() < 2 || points.size() != rows[0].size())
            throw RecipeError("sheet needs rows of equally many points, two at least");
    }
    if (rows.size() < 2) throw RecipeError("sheet needs two rows at least");
    SheetOptions options{.thickness = values.Number("thickness", 0.03f), .crease = values.Number("crease", 60)};
    const std::vector<float> grid = values.Numbers("grid"), folds = values.Numbers("folds");
    if (grid.size() > 1) {
        options.columns = RecipeValues::ToWhole(grid[0], "grid");
        options.rows = RecipeValues::ToWhole(grid[1], "grid");
    }
    if (folds.size() > 1) options.folds = int(folds[0]), options.foldDepth = folds[1];
    return MakeSheet(rows, options);
}

MeshData Rock(const RecipeValues& values, const Json& radius) {
    return MakeRock(RecipeValues::ToNumber(radius, "rock"), values.Whole("seed", 1), values.Number("roughness", 0.3f),
                    values.Number("crease", 30));
}

MeshData Blades(const RecipeValues& values, const Json& size) {
    const Vec3 arguments = RecipeValues::ToVec3(size, "blades");
    return MakeBlades(RecipeValues::ToWhole(arguments.x, "blades"), arguments.y, arguments.z,
                      values.Number("width", 0.034f), values.Whole("seed", 1));
}

// The finished group counts as one shape, so the changes written after it work on all its parts
// together.
MeshData Group(const RecipeValues&, const Json& shapes) {
    return BuildShapes(shapes);
}

// Widens or narrows the mesh around the y axis, by the first number at its foot and the second at
// its top.
void Taper(MeshData& mesh, const Json& arguments) {
    const std::vector<float> sizes = RecipeValues::ToNumbers(arguments, "taper", 2);
    // The lower limit keeps a flat mesh from dividing by zero.
    const float low = mesh.Min().y, height = std::max(mesh.Max().y - low, 1e-6f);
    const float slope = (sizes[0] - sizes[1]) / height;
    for (MeshVertex& vertex : mesh.vertices) {
        const float size = glm::mix(sizes[0], sizes[1], (vertex.position.y - low) / height);
        // The distance from the axis, weighted by how far the normal points sideways. It has to be
        // taken before the position is scaled below.
        const float out =
            std::hypot(vertex.position.x, vertex.position.z) * std::hypot(vertex.normal.x, vertex.normal.z);
        // A side that narrows upwards faces up a little. Going from 1 to 0.5 over a height of 2
        // makes the slope 0.25, so a level normal at distance 1 gets 0.25 upwards before it is
        // normalised. Normals that point straight up or down stay as they are.
        vertex.normal = glm::normalize(vertex.normal + Vec3(0, slope * out, 0));
        vertex.position.x *= size;
        vertex.position.z *= size;
    }
}

/// Pushes the top aside and bends what is below after it.
void Lean(MeshData& mesh, const Json& arguments) {
    const std::vector<float> way = RecipeValues::ToNumbers(arguments, "lean", 2);
    const float low = mesh.Min().y, height = std::max(mesh.Max().y - low, 1e-6f);
    for (MeshVertex& vertex : mesh.vertices) {
        const float up = (vertex.position.y - low) / height;
        // The square keeps the foot in place and upright: halfway up, a point moves by a quarter
        // of the way.
        vertex.position += Vec3(way[0], 0, way[1]) * (up * up);
    }
    mesh.Smooth(70);
}

void BendRoad(MeshData& mesh, const Json& arguments) {
    std::vector<Bend> way;
    for (const Json& bend : arguments.elements()) {
        const std::vector<float> values = RecipeValues::ToNumbers(bend, "bend", 3);
        // Bends may touch but not overlap: after one that begins at 0 with length 5, the next may
        // begin at 5. The order in the recipe has to be the order along the road.
        if (values[1] <= 0 || (!way.empty() && values[0] < way.back().begin + way.back().length))
            throw RecipeError("bend needs turns with a length, one after the other");
        way.push_back({values[0], values[1], values[2]});
    }
    BendAlong(mesh, way);
}

// Turns around the origin, so a turn written after a move swings the shape along a circle, while
// one before it spins the shape where it is.
void Turn(MeshData& mesh, float degrees, const Vec3& axis) {
    mesh.Transform(glm::mat4_cast(AngleAxis(degrees, axis)));
}

void TurnX(MeshData& mesh, const Json& degrees) {
    Turn(mesh, RecipeValues::ToNumber(degrees, "turnX"), kRight);
}

void TurnY(MeshData& mesh, const Json& degrees) {
    Turn(mesh, RecipeValues::ToNumber(degrees, "turnY"), kUp);
}

void TurnZ(MeshData& mesh, const Json& degrees) {
    Turn(mesh, RecipeValues::ToNumber(degrees, "turnZ"), kForward);
}

void Scale(MeshData& mesh, const Json& value) {
    // A single number scales the three axes alike, a list scales each by its own.
    const Vec3 factor = value.IsNumber() ? Vec3(value.ToFloat()) : RecipeValues::ToVec3(value, "scale");
    Mat4 matrix(1);
    for (int axis = 0; axis < 3; ++axis) matrix[axis][axis] = factor[axis];
    mesh.Transform(matrix);
}

// Adds the mirrored half to the mesh instead of replacing it, so half a shape is enough in a
// recipe. The copy is made first because Append changes the mesh.
void Mirror(MeshData& mesh) {
    MeshData other = mesh;
    Mat4 matrix(1);
    matrix[0][0] = -1;
    other.Transform(matrix);
    mesh.Append(other);
}

void Ring(MeshData& mesh, const Json& value) {
    // The number includes the shape itself: 4 adds copies at 90, 180 and 270 degrees, and 1 or
    // less adds nothing.
    const int copies = RecipeValues::ToWhole(RecipeValues::ToNumber(value, "ring"), "ring");
    // Kept apart because the mesh grows in the loop; copying from it would repeat the earlier
    // copies too.
    const MeshData one = mesh;
    for (int i = 1; i < copies; ++i) {
        MeshData next = one;
        Turn(next, 360.f * float(i) / float(copies), kUp);
        mesh.Append(next);
    }
}

// Takes a number of copies, the extent along x and along z, and optionally a seed, which is 1 if
// left out.
void Scatter(MeshData& mesh, const Json& arguments) {
    const std::vector<float> area = RecipeValues::ToNumbers(arguments, "scatter", 3);
    // Empties the mesh, so the shape itself does not stay at the origin; a count of 0 or less
    // leaves nothing.
    const MeshData one = std::exchange(mesh, {});
    const auto count = std::uint32_t(std::max(RecipeValues::ToWhole(area[0], "scatter"), 0));
    const auto seed = std::uint32_t(area.size() > 3 ? int(area[3]) : 1);
    for (std::uint32_t i = 0; i < count; ++i) {
        // Each copy has a seed of its own, and `which` separates its place, turn and size. The
        // same recipe therefore scatters alike each time.
        auto dice = [&](std::uint32_t which) { return FixedRandom(seed * 977 + i, which); };
        MeshData next = one;
        // Sizes run from 0.7 to 1.3. The move comes afterwards, so the place within the area is
        // neither turned nor scaled.
        next.Transform(glm::mat4_cast(AngleAxis(360 * dice(3), kUp)) * (0.7f + 0.6f * dice(4)));
        next.Move({(dice(1) - 0.5f) * area[1], 0, (dice(2) - 0.5f) * area[2]});
        mesh.Append(next);
    }
}

using MakeShape = MeshData (*)(const RecipeValues& values, const Json& arguments);
// Built at the first call and kept. The keys are views and own no text, so they have to be
// literals or something else that lives as long as the map.
const std::map<std::string_view, MakeShape>& Shapes() {
    static const std::map<std::string_view, MakeShape> s_shapes{{"box", Box},
                                                                {"roundBox", RoundBox},
                                                                {"lathe", Lathe},
                                                                {"ball", Ball},
                                                                {"dome", Dome},
                                                                {"capsule", Capsule},
                                                                {"cylinder", Cylinder},
                                                                {"tube", Tube},
                                                                {"gear", Gear},
                                                                {"rock", Rock},
                                                                {"polygon", Polygon},
                                                                {"strokes", Strokes},
                                                                {"outline", FreeOutline},
                                                                {"tiles", Tiles},
                                                                {"sheet", Sheet},
                                                                {"group", Group},
                                                                {"slabs", MakeSlabs},
                                                                {"sand", MakeSand},
                                                                {"ringStones", MakeRingStones},
                                                                {"wall", MakeWall},
                                                                {"blades", Blades}};
    return s_shapes;
}

using Change = void (*)(MeshData& mesh, const Json& value);
// What may follow the shape in a recipe. A name must not be here and in IsSetting at once:
// BuildShape looks here first and would apply it as a change.
const std::map<std::string_view, Change>& Changes() {
    static const std::map<std::string_view, Change> s_changes{
        {"move", [](MeshData& mesh, const Json& value) { mesh.Move(RecipeValues::ToVec3(value, "move")); }},
        {"turnX", TurnX},
        {"turnY", TurnY},
        {"turnZ", TurnZ},
        {"smooth", [](MeshData& mesh, const Json& value) { mesh.Smooth(RecipeValues::ToNumber(value, "smooth")); }},
        {"mirror", [](MeshData& mesh, const Json&) { Mirror(mesh); }},
        {"ring", Ring},
        {"gloss",
         [](MeshData& mesh, const Json& value) {
             const float gloss = RecipeValues::ToNumber(value, "gloss");
             for (MeshVertex& vertex : mesh.vertices) vertex.gloss = gloss;
         }},
        {"scale", Scale},
        {"press",
         [](MeshData& mesh, const Json& value) {
             const float height = RecipeValues::ToNumber(value, "press");
             // Flattens towards y = 0 but keeps the normals, so the light falls on the shape as if
             // it still had its height.
             for (MeshVertex& vertex : mesh.vertices) vertex.position.y *= height;
         }},
        {"scatter", Scatter},
        {"taper", Taper},
        {"lean", Lean},
        {"bend", BendRoad},
        {"color", PaintColor},
        {"glow", PaintGlow}};
    return s_changes;
}

// Names that the makers read for themselves, so BuildShape passes over them. A new setting has to
// be entered here: otherwise recipes that use it are refused, and BeginningOf would take shapes
// that differ in it for the same.
bool IsSetting(std::string_view name) {
    static constexpr std::string_view kSettings[] = {
        "bevel",     "radius",    "steps",      "segments", "crease", "lobes", "fadingLobes", "tips",
        "flat",      "thickness", "bevelDepth", "width",    "depth",  "grid",  "folds",       "seed",
        "roughness", "tile",      "columns",    "stretch",  "tint",   "moss",  "height"};
    return std::find(std::begin(kSettings), std::end(kSettings), name) != std::end(kSettings);
}

/// The shape itself, without what is then done to it.
Json BeginningOf(const Json& recipe) {
    // The first member is kept whatever its name, the later ones if they are settings: a box with
    // `move` and `bevel` leaves the box and its `bevel`.
    Json beginning = Json::Object();
    for (const auto& [name, value] : recipe.members())
        if (beginning.empty() || IsSetting(name)) beginning[name] = value;
    return beginning;
}

bool BeginAlike(const Json& one, const Json& other) {
    const auto &first = one.members(), &second = other.members();
    // The first members are compared before the two copies are built, so shapes that differ there
    // cost little.
    return !first.empty() && !second.empty() && first[0] == second[0] && BeginningOf(one) == BeginningOf(other);
}

/// Heaps and fences repeat a shape many times: `beginning` passes it on to the next one if that begins alike.
MeshData BuildShape(const Json& recipe, MeshData& beginning, bool nextBeginsAlike) {
    const auto& members = recipe.members();
    // Just the first member can name the shape, so its place in the recipe matters.
    const auto shape = members.empty() ? Shapes().end() : Shapes().find(members[0].first);
    if (shape == Shapes().end()) throw RecipeError("a shape has to begin with its name");
    try {
        // A mesh that is already there comes from the shape before, which BeginAlike has found to
        // begin like this one.
        if (beginning.vertices.empty()) beginning = shape->second(RecipeValues(recipe), members[0].second);
        // Copies the mesh if the next shape wants it too, otherwise takes it and leaves
        // `beginning` empty. Without that the next, different shape would be given this one.
        MeshData mesh = nextBeginsAlike ? beginning : std::exchange(beginning, {});
        // The order of the recipe is kept, as turning and then moving gives another result than
        // moving and then turning.
        for (std::size_t i = 1; i < members.size(); ++i) {
            const auto& [name, value] = members[i];
            const auto change = Changes().find(name);
            if (change != Changes().end())
                change->second(mesh, value);
            else if (!IsSetting(name))
                throw RecipeError("there is no \"" + name + "\"");
        }
        return mesh;
    } catch (const std::exception& problem) {
        // Puts the name of the shape in front at each level, so a problem inside a group reads
        // like a path: "group: box: ...". Other standard exceptions become a RecipeError here as
        // well, the one kind that BuildMesh catches.
        throw RecipeError(members[0].first + ": " + problem.what());
    }
}

MeshData BuildShapes(const Json& recipe) {
    // `beginning` lives as long as this list, so nothing is shared between a group and the shapes
    // around it.
    MeshData mesh, beginning;
    if (!recipe.IsArray()) return BuildShape(recipe, beginning, false);
    const auto& shapes = recipe.elements();
    // Looks one shape ahead: five equal posts in a row are made once and copied, but one different
    // shape between them makes the rest start anew.
    for (std::size_t i = 0; i < shapes.size(); ++i)
        mesh.Append(BuildShape(shapes[i], beginning, i + 1 < shapes.size() && BeginAlike(shapes[i], shapes[i + 1])));
    return mesh;
}

}  // namespace

// On a problem the result is an empty mesh and `error` says why. On success `error` is left as it
// was, so the caller has to clear it beforehand if it is used to tell the two apart.
MeshData BuildMesh(const Json& recipe, std::string& error) {
    try {
        MeshData mesh = BuildShapes(recipe);
        // Asks for "not less" instead of "greater or equal" so that NaN, for which both
        // comparisons are false, is refused as well.
        for (const MeshVertex& vertex : mesh.vertices)
            if (!(Length(vertex.position) < 100'000)) throw RecipeError("a shape reaches out of the world");
        return mesh;
    } catch (const RecipeError& problem) {
        error = problem.what();
        return {};
    }
}
