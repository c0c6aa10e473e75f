"""What grounds and walls are built of: recipes of meshes, and things with colliders."""
from template import node

STONE, LANE, BORDER, MOSS = ["445A64", "567078"], ["5E6E76", "6C7C80"], ["8A9298", "A4AAA8"], "3F6F62"
PLANKS, FOOT, WALL = ["40566A", "5A7082"], ["232B4C", "5A6288"], ["56646E", "A4ACA8"]
BEHIND, AHEAD = 16, 34  # how far a road goes on, for who looks along it


def mesh(shapes, shadow=False, shader="Scenery"):
    result = {"type": "MeshRenderer"}
    if shader:
        result["materials"] = [shader]
    if not shadow:
        result["castShadow"] = False
    return result | {"mesh": shapes}


def slabs(width, length, tint, x=0, z=0, seed=1, y=0, **more):
    return {"slabs": [width, length], "tint": tint, "seed": seed, **more, "move": [x, y, z]}


def paved(width, length, seed):
    """A road of large stones in the middle, with a border, and smaller ones at its sides."""
    road, border = 4.6, 0.32
    rest = (width - road) / 2 - border
    at = road / 2 + border + rest / 2
    return [slabs(road, length, LANE, seed=seed, columns=3, moss=MOSS)] + [
        slabs(rest, length, STONE, x=way * at, seed=seed + i, moss=MOSS) for i, way in ((1, -1), (2, 1))] + [
        slabs(border, length, BORDER, x=way * (road + border) / 2, y=0.012, seed=seed + i, columns=1)
        for i, way in ((3, -1), (4, 1))]


def planks(width, length, seed, z=0, tint=PLANKS, y=0):
    return slabs(width, length, tint, z=z, seed=seed, y=y, tile=0.5, stretch=6)


def dam(width, length, z=0):
    """What a floor stands on, in the sea."""
    return {"box": [width, 1.6, length], "bevel": 0.12, "move": [0, -0.87, z], "color": FOOT}


def road_behind(length, seed):
    z = -(length + BEHIND) / 2
    return [dam(5.6, BEHIND, z), slabs(4.6, BEHIND, LANE, z=z, seed=seed, columns=3, moss=MOSS)]


def parapet(width, length, seed, gate=4.8, height=0.78):
    """Low walls along the sides, and at the ends beside the road."""
    def wall(reach, x, z, turn, number):
        shape = {"wall": [reach, height, 0.6], "tile": height, "seed": seed + number, "tint": WALL}
        return shape | ({"turnY": 90} if turn else {}) | {"move": [x, 0, z]}

    side, end = width / 2 + 0.4, length / 2 + 0.4
    rest = (width + 1.4 - gate) / 2
    at = gate / 2 + rest / 2
    return [wall(length + 0.2, -side, 0, True, 0), wall(length + 0.2, side, 0, True, 1)] + [
        wall(rest, x * at, z * end, False, 2 + i) for i, (x, z) in enumerate(((-1, -1), (1, -1), (-1, 1), (1, 1)))]


def plants(width, length, seed, petals=("8FB4D8", "B0A0D8")):
    """Grass and fallen petals beside the road."""
    road = 2.8
    strip = width / 2 - road
    at = road + strip / 2
    shapes = []
    for i, way in enumerate((-1, 1)):
        shapes.append({"blades": [9, 0.38, 0.4], "color": ["1F5A48", "A8DC62"],
                       "scatter": [int(length * strip / 4), strip, length - 1, seed + i], "move": [way * at, -0.02, 0]})
        shapes.append({"outline": [[0.075, 0], [0, 0.04], [-0.075, 0], [0, -0.04]], "thickness": 0.012, "bevel": 0.002,
                       "turnX": 90, "color": petals[i], "scatter": [int(length * 0.7), strip + 1, length - 1, seed + 2 + i],
                       "move": [way * at, 0.02, 0]})
    return node("Plants", None, [mesh(shapes, shader="Plants")])


def prop(name, x, z, turn=0, scale=None):
    return node(None, [x, 0, z], include=f"@props/{name}", **({"rotation": [0, turn, 0]} if turn else {}),
                **({"scale": scale} if scale else {}))


# ---- Obstacles: a mesh, and a collider

RADIUS = dict(Bollard=0.3, BushPink=0.45, BushYellow=0.45, Column=0.5, Crate=0.38, CrystalBlue=0.35, CrystalViolet=0.35,
              LampPillar=0.7, Lantern=0.22, Mooring=0.27, NetRack=0.5, Urn=0.3)


def solid(name, x, z, turn=0, scale=None):
    """A thing that stands in the way."""
    return prop(name, x, z, turn, scale) | {"components": [round_collider(2 * RADIUS[name])]}


def corners(width, length, near, far, light="Lantern"):
    """Two things on the left and a light and one thing on the right of where the player comes in, and something at both
    sides of the post, so near the edge that nobody gets behind it."""
    x, z = width / 2 - 1.8, length / 2
    return [solid(near[0], -x, 3.4 - z, 20), solid(near[1], 0.15 - x, 4.25 - z, -14, 0.9), solid(light, x, 5.4 - z),
            solid(near[2], x + 0.2, 2.6 - z, 50), solid(far[0], -x, z - 0.6, 30), solid(far[1], x, z - 0.65, -40)]


def box_collider(width, depth, height=2.4):
    return {"type": "BoxCollider", "size": [width, height, depth], "center": [0, height / 2, 0]}


def round_collider(diameter, height=3):
    return {"type": "CapsuleCollider", "radius": diameter / 2, "height": height, "center": [0, height / 2 - 0.5, 0]}


def block(x, z, width, depth, turn=0):
    """As long and as deep as that; each place builds its own."""
    return node("Block", [x, 0, z], [box_collider(width, depth)], **({"rotation": [0, turn, 0]} if turn else {}))


def pillar(x, z, diameter):
    return node("Pillar", [x, 0, z], [round_collider(diameter)])


BESIDE_THE_WAY = (-2, -4), (2, 0.6)


def pillars_beside():
    """Whoever comes in sees the boss, and even the widest boss walks round them."""
    return [pillar(x, z, 1.2) for x, z in BESIDE_THE_WAY]


def brink(x, z, width, depth, turn=0):
    """Water: nobody walks there, and shots fly over it."""
    return node("Brink", [x, 0, z], [box_collider(width, depth)], layer="Brink", **({"rotation": [0, turn, 0]} if turn else {}))


def pool(x, z, width, depth):
    """Framed water; without a depth it is round."""
    collider = box_collider(width, depth) if depth else round_collider(width)
    return node("Pool", [x, 0, z], [collider], layer="Brink")


def basin(width, depth, stone, water):
    rim = 0.34
    sides = [{"box": [rim, 0.34, depth], "bevel": 0.06, "move": [(width - rim) / 2, 0.17, 0], "color": stone, "mirror": True},
             *[{"box": [width, 0.34, rim], "bevel": 0.06, "move": [0, 0.17, way * (depth - rim) / 2], "color": stone}
               for way in (-1, 1)]]
    return [{"box": [width - rim, 0.1, depth - rim], "move": [0, 0.12, 0], "color": water, "gloss": 1}, *sides]


def pond(diameter, stone, water):
    r = diameter / 2
    return [{"lathe": [[r - 0.2, 0.17], [0, 0.17]], "segments": 40, "color": water, "gloss": 1},
            {"lathe": [[r, 0], [r, 0.24], [r - 0.08, 0.34], [r - 0.26, 0.34], [r - 0.34, 0.24], [r - 0.34, 0.1]],
             "segments": 40, "crease": 50, "color": stone}]


def post(x, z):
    """0.8 metres wide, with a brass band."""
    return node("Post", [x, 0, z], [box_collider(0.8, 0.8), mesh([
        {"box": [1, 0.24, 1], "bevel": 0.05, "move": [0, 0.12, 0], "color": ["4A5278", "9AA0BE"]},
        {"box": [0.76, 1.2, 0.76], "bevel": 0.06, "taper": [1.04, 0.94], "move": [0, 0.8, 0], "color": ["5A6288", "A9AFCA"]},
        {"box": [0.84, 0.1, 0.84], "bevel": 0.03, "move": [0, 1.08, 0], "color": "F2B544", "gloss": 0.8},
        {"box": [0.96, 0.2, 0.96], "bevel": 0.06, "move": [0, 1.44, 0], "color": ["6A7196", "D0D3E2"]}], True, None)])


def bollard(x, z, diameter=1):
    """A mooring post as thick as a barrel, with rope."""
    r = diameter / 2
    return node("Pillar", [x, 0, z], [round_collider(diameter), mesh([
        {"lathe": [[0, 0], [r + 0.08, 0], [r + 0.08, 0.1], [r * 0.88, 0.18], [r * 0.84, 1.1], [r, 1.2], [r, 1.4],
                   [r * 0.7, 1.5], [0, 1.52]], "segments": 14, "crease": 40, "color": ["4A3038", "B07A56"]},
        {"lathe": [[r * 0.86, 0.42], [r + 0.06, 0.46], [r + 0.06, 0.8], [r * 0.86, 0.84]], "segments": 14, "crease": 50,
         "lobes": [12, 0.03], "color": ["A8742E", "F6D98A"]}], True, None)])


def salt_heap(x, z, diameter=1.3):
    r = diameter / 2
    return node("Heap", [x, 0, z],
                [round_collider(diameter),
                 mesh([
                     {"lathe": [[0, -0.05], [r + 0.2, -0.02], [r, 0.14], [r * 0.84, 0.36], [r * 0.72, 0.4],
                                [r * 0.54, 0.76], [r * 0.42, 0.8], [r * 0.18, 1.16], [0, 1.22]],
                      "segments": 20, "crease": 35, "lobes": [5, 0.05], "color": ["6E7C9C", "B0BCD6"]},
                     *[{"rock": size, "seed": i, "roughness": 0.4, "move": [round(r * x, 2), y, round(r * z, 2)],
                        "color": ["7E8CAA", "B8C4DC"]}
                       for i, (size, x, y, z) in enumerate(((0.15, 0.86, 0.12, -0.5), (0.11, -0.7, 0.42, -0.36),
                                                            (0.12, -0.3, 0.08, -1.05), (0.09, 0.36, 0.8, -0.3)))]],
                      True, None)])


def salt_pan(x, z, width=2.6, depth=1.7):
    """A copper pan on stones, with brine in it."""
    return node("Pan", [x, 0, z], [box_collider(width, depth), mesh([
        {"box": [width - 0.3, 0.5, depth - 0.3], "bevel": 0.08, "move": [0, 0.25, 0], "color": ["3E3450", "6A5A78"]},
        {"box": [width, 0.34, depth], "bevel": 0.1, "move": [0, 0.62, 0], "color": ["5E4444", "A87260"], "gloss": 0.7},
        {"box": [width - 0.3, 0.04, depth - 0.3], "bevel": 0.01, "move": [0, 0.79, 0], "color": "84A4B4", "gloss": 0.9},
        # Salt has grown in its corners, rivets hold its rim.
        *[{"lathe": [[r, 0], [r * 0.7, 0.03], [0, 0.05]], "segments": 9, "lobes": [4, 0.12], "crease": 30,
           "move": [x * (width / 2 - 0.15 - r), 0.8, z * (depth / 2 - 0.15 - r)], "color": ["98A8BC", "BCC8DC"]}
          for x, z, r in ((-1, 1, 0.34), (1, -1, 0.26), (0.3, 1, 0.18))],
        *[{"ball": 0.035, "segments": 5, "move": [round(width * (i / 8 - 0.5) * 0.94, 2), 0.64, way * depth / 2],
           "color": "C89880"} for i in range(9) for way in (-1, 1)]], True, None)])
