"""What strikes by itself: where a hero walks and stands (on teal ground), what comes flying (violet) and who fights
beside him (green)."""
import math

from shapes import (AMBER, CORAL, CREAM, DARK, GOLD, IRON, LIME, NAVY, SKY, VIOLET, WOOD, ball, circle, flat, hoop,
                    placed, rope, soft, star, turned)


def footprint(x, y, turn, color=("F0641E", "FFE070")):
    sole = soft([(-0.2, -0.72), (0.2, -0.72), (0.22, -0.2), (0.36, 0.2), (0.32, 0.5), (-0.34, 0.5), (-0.36, 0.2), (-0.22, -0.2)], 2)
    toes = [circle(size, at, high, 10) for size, at, high in (
        (0.14, -0.3, 0.7), (0.11, -0.06, 0.78), (0.1, 0.14, 0.74), (0.09, 0.32, 0.64))]
    return [flat(placed(form, x, y, turn, 0.9), list(color), 0.24, 0.07) for form in (sole, *toes)]


def spines():
    return [turned([(0, 0.4), (0.17, 0.4), (0, 1.12)], GOLD, turnZ=30 * i + 15, segments=8) for i in range(12)]


def weed(x, lean, high, color=LIME):
    return flat(soft([(x - 0.16, -0.95), (x + 0.16, -0.95), (x + 0.3 + lean * 0.2, -0.3), (x + 0.1 + lean * 0.5, 0.2),
                      (x + 0.24 + lean, high * 0.75), (x + lean, high), (x - 0.2 + lean * 0.7, high * 0.5), (x - 0.22 + lean * 0.4, 0),
                      (x - 0.06 + lean * 0.1, -0.4)], 1), color, 0.26, 0.06)


def sparks():
    found = []
    for i in range(8):
        drop = soft([(-0.1, 0.46), (0.1, 0.46), (0.17, 0.92), (0, 1.14), (-0.17, 0.92)], 1)
        found.append(flat(placed(drop, 0, 0, 45 * i), SKY if i % 2 else CREAM, 0.28, 0.06))
    return found


def bolt(x, y, size, z=0):
    return flat(placed([(0.2, 1.1), (-0.62, -0.12), (-0.08, -0.12), (-0.3, -1.1), (0.62, 0.24), (0.08, 0.24), (0.5, 1.1)], x, y, 0, size),
                ["F08A1E", "FFF08A"], 0.34 * size, 0.08 * size, move=[0, 0, z])


def moon(color):
    """Thick in its middle."""
    return rope([(x, y, 0, 0.04 + 0.3 * math.sin(math.pi * i / 12)) for i, (x, y) in enumerate(circle(0.72, 0, 0, 13, 50, 310))], color,
                steps=2, segments=14)


def net():
    cords = []
    for place in (-0.45, 0, 0.45):
        reach = math.sqrt(0.81 - place * place)
        cords += [rope([(place, -reach), (place, 0, -0.2), (place, reach)], CREAM, 0.055),
                  rope([(-reach, place), (0, place, -0.24), (reach, place)], CREAM, 0.055)]
    return cords + [hoop(0.9, 0.07, CREAM)] + [
        ball(0.17, AMBER, 0.95 * math.cos(math.pi * i / 4), 0.95 * math.sin(math.pi * i / 4), -0.04) for i in range(8)]


def eddy(turns, outer, inner, color, radius):
    count = int(turns * 8)
    return rope([(math.cos(math.pi * i / 4) * (outer + (inner - outer) * i / count), 0.5 - 0.9 * i / count,
                  math.sin(math.pi * i / 4) * (outer + (inner - outer) * i / count), radius * (1 - 0.5 * i / count))
                 for i in range(count + 1)], color)


def shadow(x=0, z=0):
    """Pale blue, like all who fight for a hero."""
    return [turned([(0, -0.95), (0.6, -0.95), (0.62, -0.8), (0.34, 0.05), (0, 0.05)], SKY, move=[x, 0, z]),
            ball(0.36, CREAM, x, 0.14, z - 0.04),
            turned([(0, 0.28), (0.62, 0.26), (0.66, 0.34), (0.34, 0.42), (0.16, 0.9), (0, 1.2)], SKY, move=[x, 0, z]),
            ball(0.07, DARK, x - 0.13, 0.14, z - 0.38), ball(0.07, DARK, x + 0.13, 0.14, z - 0.38)]


STANDS = {
    "BrightSteps": ([8, -10, 0], footprint(-0.44, -0.32, 14) + footprint(0.44, 0.32, -8)),
    "PilotLights": ([24, 0, 0], [
        turned([(0.9, 0), (0.97, -0.07), (1.04, 0), (0.97, 0.07), (0.9, 0)], CREAM) | {"segments": 32},
        turned([(0, -0.7), (0.46, -0.7), (0.5, -0.58), (0.3, -0.4), (0.17, 0.2), (0.3, 0.3), (0, 0.34)], VIOLET),
        ball(0.34, VIOLET, 0, 0.58),
        ball(0.32, GOLD, -0.82, 0, -0.52), ball(0.32, GOLD, 0.82, 0, -0.52), ball(0.26, GOLD, 0.34, 0.04, 0.92)]),
    "OnTheMove": ([8, -12, 0], [
        flat(soft([(-0.5, -0.72), (0.95, -0.72), (1, -0.4), (0.72, -0.14), (0.24, 0), (0.2, 0.85), (-0.5, 0.85)], 1), WOOD, 0.6, 0.14),
        flat([(-0.56, -0.92), (1.02, -0.92), (1.02, -0.66), (-0.56, -0.66)], CREAM, 0.68, 0.06),
        flat([(-0.58, 0.66), (0.28, 0.66), (0.28, 0.94), (-0.58, 0.94)], GOLD, 0.7, 0.08),
        flat(soft([(-0.2, -0.2), (-0.2, 0.3), (-0.7, 0.62), (-1.28, 0.78), (-1.1, 0.42), (-1.18, 0.3), (-0.86, 0.06), (-0.9, -0.06)], 1),
             CREAM, 0.18, 0.05, move=[0, 0, -0.4])]),
    "UrchinCoat": ([8, 0, 0], spines() + [
        ball(0.62, ["7A2E9A", "E08AF0"]),
        ball(0.15, CREAM, -0.2, 0.06, -0.56), ball(0.15, CREAM, 0.2, 0.06, -0.56), ball(0.08, DARK, -0.19, 0.05, -0.7), ball(0.08, DARK, 0.19, 0.05, -0.7)]),
    "WetFeet": ([8, -8, 0], [weed(-0.5, -0.34, 0.7), weed(0.5, 0.34, 0.62), weed(0, 0.1, 1.05, ["6AB420", "F0FF9A"]),
                             ball(0.3, WOOD, -0.36, -0.94, -0.14), ball(0.36, WOOD, 0.24, -0.96, -0.18)]),
    "CirclingMoon": ([8, -16, -16], [moon(["F0A03A", "FFF6B0"]), flat(star(5, 0.36, 0.16, 0.5, 0.06), CREAM, 0.24, 0.04)]),
}

FLIGHTS = {
    "BowWave": ([8, 0, 0], sparks() + [flat(star(8, 0.48, 0.3), GOLD, 0.5, 0.07)]),
    "CastNet": ([14, -10, 0], net()),
    "PassItOn": ([6, -18, 0], [bolt(0, 0, 1)]),
    "RollingWave": ([6, -10, 0], [
        flat(soft([(-1.15, -0.8), (1.1, -0.8), (0.6, -0.56), (0.3, -0.2), (0.34, 0.14), (0.62, 0.24), (0.9, 0.06), (0.82, 0.5),
                   (0.42, 0.82), (-0.1, 0.8), (-0.56, 0.4), (-0.8, -0.2)], 2), SKY, 0.6, 0.14),
        ball(0.2, CREAM, 0.9, 0.2, -0.1), ball(0.24, CREAM, 0.68, 0.58, -0.1), ball(0.24, CREAM, 0.3, 0.84, -0.1), ball(0.2, CREAM, -0.1, 0.84, -0.1),
        ball(0.13, CREAM, 1.1, 0.56)]),
    "NightMoths": ([8, 0, 12], [
        flat(soft([(0.06, 0), (0.3, 0.62), (0.86, 0.96), (1.16, 0.7), (0.98, 0.16), (0.5, -0.1)], 1), ["E0963A", "FFF0B0"], 0.16, 0.05, mirror=1),
        flat(soft([(0.06, -0.02), (0.62, -0.12), (0.86, -0.46), (0.62, -0.86), (0.26, -0.62)], 1), AMBER, 0.16, 0.05, mirror=1),
        ball(0.17, NAVY, 0.66, 0.5, -0.08, scale=[1, 1, 0.4], mirror=1),
        ball(0.18, WOOD, 0, 0, -0.08, scale=[0.9, 3, 1]), ball(0.2, WOOD, 0, 0.52, -0.12),
        rope([(0.06, 0.64), (0.16, 0.92), (0.36, 1.04)], WOOD, 0.045, mirror=1)]),
    "Whirlpool": ([38, 0, 0], [
        turned([(0, -0.8), (0.3, -0.75), (0.7, -0.3), (1.12, 0.24), (1.1, 0.34), (0.66, 0.1), (0.3, -0.4), (0, -0.5)], ["155A9A", "4AC8E8"]) | {"segments": 32},
        eddy(2.1, 1.08, 0.16, CREAM, 0.1)]),
    "LooseCannon": ([8, -16, 0], [
        turned([(0, -0.62), (0.3, -0.6), (0.42, -0.4), (0.36, 0.5), (0.46, 0.56), (0.46, 0.76), (0.3, 0.78), (0.28, 0.6), (0, 0.6)], GOLD,
               turnZ=-58, move=[0.1, 0.16, 0]),
        turned([(0, -0.1), (0.5, -0.1), (0.5, 0.1), (0, 0.1)], WOOD, turnX=90, move=[-0.16, -0.42, -0.4]),
        ball(0.16, IRON, -0.16, -0.42, -0.5), ball(0.32, ["1C2046", "7484C8"], 0.98, 0.88)]),
    "WishingStar": ([8, -10, 0], [
        flat(star(5, 0.78, 0.38, -0.34, -0.32, 75), ["F0922A", "FFF08A"], 0.44, 0.12),
        rope([(0.1, 0.1), (0.98, 0.98)], SKY, 0.12), rope([(-0.16, 0.4, 0.1), (0.42, 0.98, 0.1)], SKY, 0.09),
        rope([(0.4, -0.16, 0.1), (0.98, 0.42, 0.1)], SKY, 0.09)]),
    "LastChord": ([6, -8, 0], [
        ball(0.42, ["4A5A9A", "C8D6FF"], -0.56, 0.4), ball(0.56, ["4A5A9A", "E8F0FF"], 0, 0.6), ball(0.42, ["4A5A9A", "C8D6FF"], 0.56, 0.4),
        ball(0.36, ["4A5A9A", "A8B8F0"], -0.2, 0.24, -0.1), ball(0.36, ["4A5A9A", "A8B8F0"], 0.26, 0.24, -0.1),
        bolt(0.02, -0.4, 0.66, -0.2)]),
    "PassingShip": ([8, -16, 0], [
        flat(soft([(-0.66, -0.95), (0.6, -0.95), (1.1, -0.3), (0.6, -0.42), (-0.6, -0.42), (-1.06, -0.3)], 1), WOOD, 0.6, 0.14),
        flat([(-0.05, -0.5), (0.05, -0.5), (0.05, 1.05), (-0.05, 1.05)], WOOD, 0.14, 0.03),
        flat(soft([(0.08, -0.28), (0.86, -0.2), (0.66, 0.4), (0.08, 0.92)], 1), CREAM, 0.2, 0.06),
        flat(soft([(-0.1, -0.28), (-0.72, -0.2), (-0.5, 0.3), (-0.1, 0.66)], 1), CORAL, 0.2, 0.06),
        flat([(0.04, 0.94), (0.46, 1.06), (0.04, 1.2)], GOLD, 0.12, 0.02)]),
}

FRIENDS = {"LongShadow": ([6, -14, 0], shadow())}
PICTURES = STANDS | FLIGHTS | FRIENDS
