"""What a hero learns for himself alone, on his page and among the skills of a walk."""
from companions import bolt, footprint, shadow
from shapes import (AMBER, CREAM, GOLD, IRON, NAVY, SKY, VIOLET, WOOD, ball, flame, flat, hoop, rope, soft, star,
                    turned)

PICTURES = {
    "WarmGlass": ([8, -14, 0], [
        hoop(0.62, 0.12, GOLD, -0.2, 0.24), ball(0.6, SKY, -0.2, 0.24, 0, scale=[1, 1, 0.25]),
        rope([(0.3, -0.26), (0.95, -0.92)], WOOD, 0.15), ball(0.12, "FFFFFF", -0.4, 0.46, -0.12, scale=[1.4, 0.8, 0.5])]),
    "WhiteHeat": ([6, -12, 0], [flame(1.05, ["3A6AE8", "9AE8FF"]), flame(0.58, ["C8F0FF", "FFFFFF"], 0, -0.3, -0.2)]),
    "PartingLight": ([6, 0, 0], [flat(star(9, 1.35, 0.95), GOLD, 0.2, 0.06, move=[0, 0.1, 0.6])] + shadow()),
    "OneMoreEcho": ([6, 0, 0], shadow(-0.52, 0.1) + shadow(0.52, -0.1)),
    "SpareKey": ([8, -16, -24], [
        rope([(0, -1.1), (0, 0.3)], GOLD, 0.13), flat([(0, -1.1), (0.44, -1.1), (0.44, -0.72), (0, -0.72)], GOLD, 0.2, 0.05),
        hoop(0.34, 0.13, GOLD, -0.42, 0.56), hoop(0.34, 0.13, GOLD, 0.42, 0.56), ball(0.2, AMBER, 0, 0.42)]),
    "LastSpring": ([16, -10, 0], [
        rope([(0.5 * x, -0.95 + 0.09 * i, 0.5 * z) for i in range(17) for x, z in [((1, 0), (0, 1), (-1, 0), (0, -1))[i % 4]]],
             IRON, 0.1),
        flat(star(8, 0.62, 0.36, 0, 0.82), GOLD, 0.3, 0.06)]),
    "IcyTrack": ([8, -10, 0], footprint(-0.44, -0.32, 14, SKY) + footprint(0.44, 0.32, -8, SKY)),
    "LongChain": ([10, -20, 0], [
        hoop(0.36, 0.13, color, at, at, 0, scale=size) for at, color, size in
        ((-0.6, IRON, 1), (0, GOLD, 1), (0.6, IRON, 1))]),
    "HaulIn": ([8, -14, 12], [
        hoop(0.2, 0.09, GOLD, 0, 0.98), rope([(0, 0.76), (0, -0.86)], IRON, 0.14), rope([(-0.5, 0.44), (0.5, 0.44)], WOOD, 0.12),
        rope([(-0.86, -0.2), (-0.62, -0.74), (0, -0.98), (0.62, -0.74), (0.86, -0.2)], IRON, 0.15),
        flat([(0.56, -0.24), (1.16, -0.24), (0.9, 0.16)], IRON, 0.3, 0.07, mirror=1)]),
    "FeatherLight": ([8, -14, -30], [
        flat(soft([(0, -0.7), (0.36, -0.3), (0.44, 0.3), (0.2, 0.95), (0, 1.15), (-0.3, 0.8), (-0.42, 0.2), (-0.32, -0.36)], 1),
             ["6AB8F0", "FFFFFF"], 0.18, 0.06),
        rope([(0, -1.2), (0, 0.86)], GOLD, 0.06, move=[0, 0, -0.08])]),
    "FullLadle": ([22, 0, 0], [
        turned([(0, -0.9), (0.5, -0.86), (0.84, -0.4), (0.8, 0.1), (0.92, 0.2), (0.9, 0.32), (0.72, 0.32), (0.7, 0.16)], NAVY),
        turned([(0.72, 0.14), (0.4, 0.24), (0, 0.28)], ["FF8A1E", "FFE880"]),
        flame(0.42, AMBER, 0, 0.62), ball(0.11, GOLD, 0.42, 0.66), ball(0.08, GOLD, -0.42, 0.74)]),
    "StickyBottom": ([10, 0, 0], [flame(0.62, AMBER, -0.3, 0.06, 0.2), flame(0.5, GOLD, 0.4, -0.06, 0.16)] + [
        ball(size, ["3A1A24", "A85A4A"], x, y, z) for size, x, y, z in
        ((0.4, -0.66, -0.62, 0), (0.44, 0.04, -0.62, -0.14), (0.38, 0.72, -0.64, 0))]),
    "WideCircle": ([30, 0, 18], [
        turned([(0, -0.1), (0.8, -0.1), (0.92, 0), (0.8, 0.1), (0, 0.1)], SKY), turned([(0, 0.1), (0.42, 0.1), (0.36, 0.2), (0, 0.2)], GOLD),
        rope([(-1.3, -0.16, 0.5), (-0.9, -0.5, -0.7), (0, -0.6, -1.1)], CREAM, 0.07)]),
    "Overture": ([8, -12, 0], [
        ball(0.34, VIOLET, -0.56, -0.7, 0, scale=[1.2, 0.9, 0.8]), ball(0.34, VIOLET, 0.5, -0.5, 0, scale=[1.2, 0.9, 0.8]),
        rope([(-0.24, -0.66), (-0.24, 0.7)], VIOLET, 0.09), rope([(0.82, -0.46), (0.82, 0.9)], VIOLET, 0.09),
        flat([(-0.33, 0.5), (0.91, 0.7), (0.91, 1.06), (-0.33, 0.86)], VIOLET, 0.26, 0.07), bolt(0.3, 0, 0.5, -0.4)]),
    "Encore": ([6, -12, 0], [bolt(-0.42, 0.1, 0.9), bolt(0.46, -0.1, 0.9, -0.1)]),
    "DeepToll": ([10, -10, 14], [
        turned([(0, -0.6), (0.86, -0.66), (0.84, -0.5), (0.6, -0.2), (0.5, 0.4), (0.3, 0.7), (0, 0.76)], GOLD),
        hoop(0.16, 0.07, AMBER, 0, 0.9), ball(0.2, WOOD, 0, -0.76)]),
}
