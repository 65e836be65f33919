#!/usr/bin/env python3
"""Draws what the server gives out to download: python3 server/art/make_art.py

Each folder beside this script becomes an atlas of its own, but for CollectionTextures and CrossPromotion, whose pictures are
sent one by one.
"""
import os
import random
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "..", "..", "assets", "Art"))

import make_world_ball_skins as skins  # noqa: E402
from make_card_kit import animal, at as placed, glow, scarf, shade, sparkles  # noqa: E402
from make_icons import gloss, spark, drop, tube  # noqa: E402
from make_ui_kit import *  # noqa: E402

FIR = ("#8fd85c", "#3c9a48", "#1c6a3c", "#0c3c28")
SNOW = ("#ffffff", "#f2f8ff", "#b8d2f0", "#5a7cac")
YELLOW = ("#fff49a", "#ffd91f", "#f0a400", "#9a5800")


def folder(name):
    return sheet(os.path.join(HERE, name))


def put(pictures, name, w, h, shapes, more=""):
    pictures.part(name, 0, 0, w, h, group(shapes, more=f'filter="{drop(w, h)}"'), more)


def sag(w, depth, top=28):
    """A rope that hangs in two bows from the corners and the middle; gives the point at 0 to 1."""
    def at(t):
        u = (t * 2) % 1 if t < 1 else 1
        return w * t, top + depth * 4 * u * (1 - u)
    return at


def needles(at, rng, count, length):
    """Fir along a line, dark below and light above."""
    s = ""
    for shade, reach, n in ((FIR[3], 1.12, count), (FIR[2], 1.0, count), (FIR[1], .86, count), (FIR[0], .6, count // 2)):
        d = ""
        for i in range(n):
            x, y = at((i + rng.random()) / n)
            a = rng.uniform(0, 2 * math.pi)
            d += f"M{x:.0f} {y:.0f}l{math.cos(a) * length * reach:.0f} {math.sin(a) * length * reach * .8:.0f}"
        s += line(d, shade, 9 if shade == FIR[3] else 6)
    return s


def bow(x, y, k, colours=RED):
    wing = "M0 0C-20 -34 -62 -36 -60 -8C-58 20 -22 20 0 0Z"
    s = solid("M-6 4L-34 52L-18 50L-10 62L8 8Z", colours, 5) + solid("M6 4L34 52L18 50L10 62L-8 8Z", colours, 5)
    s += solid(wing, colours, 5) + mirror(solid(wing, colours, 5)) + solid(box(-13, -13, 26, 26, 9), colours, 5)
    return group(s, f"translate({x:g} {y:g}) scale({k:g})")


def gift(x, y, k, paper, ribbon=GOLD):
    bows = path("M0 -34C-12 -58 -36 -56 -32 -42C-30 -34 -14 -32 0 -34C14 -32 30 -34 32 -42C36 -56 12 -58 0 -34Z", ribbon[1], f'stroke="{ribbon[3]}" stroke-width="5" stroke-linejoin="round"')
    s = solid(box(-40, -18, 80, 58, 8), paper, 5) + path(box(-9, -18, 18, 58, 0), ribbon[1]) + solid(box(-46, -36, 92, 22, 7), paper, 5) + path(box(-10, -36, 20, 22, 0), ribbon[1])
    return group(s + bows, f"translate({x:g} {y:g}) scale({k:g})")


def fir(x, y, k, snow=True):
    s = solid(box(-10, 90, 20, 34, 4), WOOD, 5)
    for top, wide, low in ((28, 66, 100), (-14, 54, 52), (-54, 40, 8)):
        s += solid(f"M0 {top - 44}Q{wide * .35:g} {top:g} {wide} {low}Q{wide * .5:g} {low + 10} {wide * .34:g} {low}Q0 {low + 14} {-wide * .34:g} {low}Q{-wide * .5:g} {low + 10} {-wide} {low}Q{-wide * .35:g} {top:g} 0 {top - 44}Z", FIR, 5)
        if snow:
            s += path(f"M0 {top - 40}Q{wide * .2:g} {top - 16} {wide * .34:g} {top + 4}Q{wide * .1:g} {top - 4} 0 {top + 8}Q{-wide * .12:g} {top - 6} {-wide * .34:g} {top + 4}Q{-wide * .2:g} {top - 16} 0 {top - 40}Z", "#fff")
    return group(s, f"translate({x:g} {y:g}) scale({k:g})")


def drift(w, y, h, rng, bumps=6):
    points = [(w * i / bumps, y + rng.uniform(-.5, .5) * h * .3) for i in range(bumps + 1)]
    d = f"M0 {points[0][1]:.0f}"
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        d += f"C{ax + (bx - ax) * .35:.0f} {ay - h * .24:.0f} {bx - (bx - ax) * .35:.0f} {by - h * .24:.0f} {bx:.0f} {by:.0f}"
    return d + f"V{y + h + 40}H0Z"


def christmas():
    out, rng = folder("Xmas2023"), random.Random(24)
    w, at = 1080, sag(1080, 92)
    lights = ""
    for i, c in enumerate((RED, YELLOW, BLUE, PURPLE, YELLOW, RED, BLUE, YELLOW, PURPLE, RED, BLUE, YELLOW)):
        x, y = at((i + .5) / 12)
        lights += line(f"M{x:.0f} {y:.0f}v26", GOLD[3], 5) + ball(x, y + 46, 20, c, 4)
    put(out, "Garland", w, 232, needles(at, rng, 240, 34) + lights + bow(540, 36, 1.05) + bow(52, 44, .7) + bow(1028, 44, .7))
    back, front = drift(w, 96, 100, rng), drift(w, 140, 80, rng, 4)
    scene = path(back, down("0 #dcecff, 1 #a8c8ec")) + fir(120, 66, .62) + fir(228, 84, .46) + fir(962, 66, .6) + gift(800, 128, .78, RED) + gift(872, 140, .6, BLUE) + gift(330, 136, .7, PURPLE)
    out.part("Snow", 0, 0, w, 220, scene + path(front, down("0 #ffffff, .6 #eaf4ff, 1 #c4dcf6")))

    round_ = lambda t: (130 + 80 * math.cos(2 * math.pi * t), 124 + 80 * math.sin(2 * math.pi * t))
    berries = "".join(ball(130 + 80 * math.cos(a), 124 + 80 * math.sin(a), 11, c, 4) for a, c in ((i * math.pi / 4 + .3, (RED, YELLOW)[i % 2]) for i in range(8)))
    put(out, "Wreath", 260, 260, needles(round_, rng, 190, 30) + berries + bow(130, 194, .8))

    coat = ball(128, 176, 66, SNOW, 6) + ball(128, 84, 48, SNOW, 6)
    scarf = solid("M84 112Q128 144 172 112L178 130Q130 162 80 130Z", RED, 5) + solid("M150 130L176 184L150 190L134 138Z", RED, 5)
    hat = solid(box(96, 8, 64, 42, 6), DARK, 5) + path(box(96, 34, 64, 12, 0), RED[1]) + solid(box(78, 44, 100, 14, 7), DARK, 5)
    face = circle(112, 80, 6.5, "#2c1440") + circle(146, 80, 6.5, "#2c1440") + solid("M128 88L176 98L128 104Z", ORANGE, 4) + line("M108 108Q122 120 138 116", "#2c1440", 5)
    arms = line("M66 160L24 126M38 138L20 146M190 160L232 128M218 138L236 148", WOOD[3], 10)
    put(out, "Snowman", 256, 256, arms + coat + scarf + face + hat + "".join(circle(128, y, 7, "#2c1440") for y in (166, 192, 216)))

    hung = "".join(ball(x, y, 9, c, 3) for x, y, c in ((104, 122, RED), (150, 134, YELLOW), (92, 186, BLUE), (128, 196, RED), (168, 188, PURPLE), (74, 250, YELLOW), (112, 256, PURPLE), (150, 252, BLUE), (186, 246, RED)))
    put(out, "Tree", 256, 330, fir(128, 164, 1.28, False) + hung + solid(star(128, 44, 30, .5, 5, 5), GOLD, 5) + gift(60, 290, .5, RED) + gift(200, 292, .46, BLUE))
    put(out, "Gift", 160, 160, gift(80, 92, 1.35, GREEN, RED))
    cap = solid("M30 112C34 56 62 22 104 30C134 36 142 62 136 84C124 66 116 66 110 74C118 88 124 98 126 112Z", RED, 7) + solid(box(16, 98, 124, 34, 17), SNOW, 6) + ball(136, 88, 17, SNOW, 6)
    put(out, "Hat", 160, 150, cap + gloss("M56 86Q62 58 82 48", 7))


def rays(x, y, r, colours, rng, n=14):
    s = ""
    for ring, (colour, width) in enumerate(zip(colours, (9, 7, 5))):
        d = ""
        for i in range(n):
            a = 2 * math.pi * (i + ring * .5) / n
            far = r * (1 - ring * .2) * rng.uniform(.88, 1)
            d += f"M{x + math.cos(a) * r * .2:.0f} {y + math.sin(a) * r * .2:.0f}L{x + math.cos(a) * far:.0f} {y + math.sin(a) * far:.0f}"
            s += circle(x + math.cos(a) * (far + 7), y + math.sin(a) * (far + 7), 6 - ring, colour)
        s += line(d, colour, width)
    return s + spark(x, y, r * .22)


def new_year():
    out, rng = folder("NewYear2023"), random.Random(31)
    w, at = 1080, sag(1080, 84, 24)
    rope = "M" + "L".join("%.0f %.0f" % at(i / 60) for i in range(61))
    flags = ""
    for i in range(18):
        (ax, ay), (bx, by) = at((i + .08) / 18), at((i + .92) / 18)
        c = (PURPLE, GOLD, BLUE, PINK, TEAL, GOLD)[i % 6]
        mx, my = (ax + bx) / 2, (ay + by) / 2
        flags += solid(poly([(ax, ay), (bx, by), (mx, my + 62)], 4), c, 4) + path(star(mx, my + 20, 12, .5, 5, 2), "#fff", 'fill-opacity=".9"')
    put(out, "Garland", w, 200, line(rope, GOLD[3], 10) + line(rope, GOLD[1], 5) + flags + solid(star(540, 36, 34, .52, 5, 7), GOLD, 5))

    heap = ""
    for i in range(230):
        x = rng.uniform(0, w)
        edge = 210 - 92 * abs(2 * x / w - 1) ** 1.6
        y = rng.uniform(edge, 226)
        c = rng.choice((PURPLE, GOLD, BLUE, PINK, TEAL, RED, GREEN))
        heap += group(path(box(-11, -7, 22, 14, 4), c[1], f'stroke="{c[2]}" stroke-width="2"'), f"translate({x:.0f} {y:.0f}) rotate({rng.uniform(0, 180):.0f})")
    streamers = "".join(line(f"M{x} 220q{d * 22} -26 0 -50t0 -50t0 -44", c[1], 9) for x, d, c in ((70, 1, PINK), (142, -1, TEAL), (940, 1, GOLD), (1014, -1, PURPLE)))
    out.part("Confetti", 0, 0, w, 220, streamers + heap)

    dial = circle(128, 124, 72, "#fffaf0", f'stroke="{GOLD[3]}" stroke-width="4"') + "".join(line(f"M128 62v{14 if i % 3 == 0 else 8}", "#5c2a16", 7 if i % 3 == 0 else 5, f'transform="rotate({i * 30} 128 124)"') for i in range(12))
    hands = line("M128 124L104 80", "#5c2a16", 13) + line("M128 124L122 68", "#5c2a16", 9) + circle(128, 124, 10, RED[1])
    put(out, "Clock", 256, 256, solid(disc(128, 124, 94), GOLD, 7) + dial + hands + bow(128, 214, .56, PURPLE) + gloss("M52 96Q62 60 92 46", 8))
    put(out, "FireworkGold", 256, 256, rays(128, 124, 100, ("#ffcb2e", "#ff8a3a", "#fff3a0"), rng))
    put(out, "FireworkBlue", 256, 256, rays(128, 124, 100, ("#2c9ef5", "#a94ff0", "#a8fff0"), rng))
    rocket = solid("M64 14Q94 46 92 96H36Q34 46 64 14Z", RED, 6) + path(box(34, 74, 60, 14, 0), GOLD[1]) + solid("M36 84L14 118L38 110Z", BLUE, 5) + solid("M92 84L114 118L90 110Z", BLUE, 5) + circle(64, 56, 11, "#fff6ea", f'stroke="{RED[3]}" stroke-width="5"')
    flame = solid("M50 102Q64 168 78 102Z", ORANGE, 5) + path("M57 104Q64 138 71 104Z", "#fff3a0")
    put(out, "Rocket", 160, 190, group(flame + rocket, "translate(16 8)"))
    cone = "M80 30L124 128Q80 146 36 128Z"
    dots = "".join(circle(x, y, 8, c[1]) for x, y, c in ((80, 66, GOLD), (66, 96, TEAL), (96, 98, PINK), (80, 122, GOLD)))
    put(out, "Hat", 160, 160, solid(cone, PURPLE, 7) + dots + solid(star(80, 30, 24, .5, 5, 5), GOLD, 5))


def fringe(d, colours, rows, inside):
    """Paper tassels in stripes across a shape."""
    s = solid(d, colours[0], 7)
    stripes = ""
    for i in range(rows):
        y = 20 + i * 26
        c = colours[i % len(colours)]
        teeth = "".join(f"l7 15l7 -15" for _ in range(34))
        stripes += path(f"M-20 {y - 18}H460V{y}H-20Z M-20 {y}{teeth}Z", c[1], f'stroke="{c[2]}" stroke-width="2.5"')
    return s + group(stripes, more=f'clip-path="{paint(clip(path(inside, "#000")))}"')


def pinatas():
    out, rng = folder("Pinatas"), random.Random(5)
    mane = (PINK, YELLOW, TEAL, ORANGE, PURPLE)
    body = star(200, 206, 158, .56, 7, 16)
    tails = "".join(line(f"M{200 + 158 * math.sin(a):.0f} {206 - 158 * math.cos(a):.0f}q{12 * math.sin(a):.0f} 20 {26 * math.sin(a):.0f} 44", c[1], 8) for a, c in ((i * 2 * math.pi / 7 + o, mane[(i + k) % 5]) for i in range(7) for k, o in enumerate((-.06, 0, .06))))
    face = ellipse(164, 196, 17, 20, "#2c1440") + ellipse(236, 196, 17, 20, "#2c1440") + circle(170, 188, 6, "#fff") + circle(242, 188, 6, "#fff") + path("M168 232Q200 272 232 232Z", "#2c1440", 'stroke="#2c1440" stroke-width="7" stroke-linejoin="round"') + path("M182 250Q200 262 218 250Q200 242 182 250Z", RED[1]) + circle(136, 226, 13, PINK[1], 'fill-opacity=".8"') + circle(264, 226, 13, PINK[1], 'fill-opacity=".8"')
    plate = circle(200, 212, 86, "#fff0d2", f'stroke="{ORANGE[3]}" stroke-width="6"')
    rope = line("M200 0V52", WOOD[3], 12) + line("M200 0V52", WOOD[0], 5)
    put(out, "Pinata", 400, 420, rope + tails + fringe(body, mane, 14, body) + plate + face)
    crack = line("M96 124L124 140L112 156L140 164M306 268L276 262L284 282L262 290M196 62L208 90L192 100L204 118", "#2c1440", 9)
    dazed = "".join(line(f"M{x - 13} 183L{x + 13} 209M{x + 13} 183L{x - 13} 209", "#2c1440", 9) for x in (164, 236)) + ellipse(200, 246, 14, 17, "#2c1440") + circle(136, 226, 13, PINK[1], 'fill-opacity=".8"') + circle(264, 226, 13, PINK[1], 'fill-opacity=".8"')
    put(out, "PinataCracked", 400, 420, rope + tails + fringe(body, mane, 14, body) + plate + dazed + crack)

    def sweet(x, y, k, c, turn):
        wings = solid("M-24 0L-56 -24L-50 0L-56 24Z", c, 5) + solid("M24 0L56 -24L50 0L56 24Z", c, 5)
        swirl = line("M-16 -10Q0 -22 14 -12M-18 8Q0 -4 18 6M-8 20Q4 12 14 16", "#fff", 6, 'stroke-opacity=".85"')
        return group(wings + ball(0, 0, 28, c, 5) + swirl, f"translate({x} {y}) rotate({turn}) scale({k})")
    put(out, "Candy", 128, 128, sweet(64, 60, 1, PINK, -24))
    put(out, "Candies", 256, 200, sweet(70, 70, 1, TEAL, 30) + sweet(184, 66, 1, YELLOW, -28) + sweet(66, 142, 1, PURPLE, -14) + sweet(190, 144, 1, RED, 16) + sweet(128, 104, 1.25, PINK, -6))
    stripes = "".join(line(f"M{-26} {y}L{26} {y - 22}", c[1], 13) for y, c in zip(range(-96, 110, 26), (RED, YELLOW, BLUE, GREEN, PINK, ORANGE, TEAL, RED)))
    stick = box(-17, -112, 34, 224, 15)
    put(out, "Stick", 240, 240, group(solid(stick, CREAM, 6) + group(stripes, more=f'clip-path="{paint(clip(path(stick, "#000")))}"'), "translate(120 116) rotate(42)"))
    at = sag(1080, 70, 18)
    rope = "M" + "L".join("%.0f %.0f" % at(i / 60) for i in range(61))
    papers = ""
    for i in range(12):
        (ax, ay), (bx, by) = at((i + .1) / 12), at((i + .9) / 12)
        c, x, y = mane[i % 5], (ax + bx) / 2, (ay + by) / 2
        cut = "".join(circle(x + dx, y + dy, 6, c[3], 'fill-opacity=".5"') for dx, dy in ((-20, 22), (20, 22), (0, 40), (-20, 58), (20, 58))) + path(star(x, y + 22, 12, .5, 5, 2), "#fff", 'fill-opacity=".85"')
        tilt = math.degrees(math.atan2(by - ay, bx - ax))
        papers += group(solid(f"M{x - 34:.0f} {y:.0f}h68v66l-11 12l-11 -12l-12 12l-12 -12l-11 12l-11 -12Z", c, 4) + cut, f"rotate({tilt:.0f} {x:.0f} {y:.0f})")
    put(out, "Garland", 1080, 200, papers + line(rope, WOOD[3], 9) + line(rope, WOOD[0], 4))


def lampion(x, y, k, c):
    s = line("M0 -34V-22", "#5c2a16", 5) + solid("M-22 -20Q-34 4 -22 28H22Q34 4 22 -20Z", c, 5) + line("M-9 -16Q-14 4 -9 24M9 -16Q14 4 9 24", c[0], 4, 'stroke-opacity=".7"')
    return group(s + solid(box(-15, -25, 30, 9, 3), GOLD, 3) + solid(box(-15, 24, 30, 9, 3), GOLD, 3), f"translate({x:.0f} {y:.0f}) scale({k:g})")


def lampions(ends, depth, count, k, first=0):
    """A rope between two points, with lanterns in the colours of the balls."""
    (ax, ay), (bx, by) = ends
    at = lambda t: (ax + (bx - ax) * t, ay + (by - ay) * t + 4 * depth * t * (1 - t))
    rope = "M" + "L".join("%.0f %.0f" % at(i / 24) for i in range(25))
    s = line(rope, WOOD[3], 9) + line(rope, WOOD[0], 4)
    for i in range(count):
        x, y = at((i + .5) / count)
        s += lampion(x, y + 32 * k, k, (RED, YELLOW, GREEN, BLUE, PURPLE)[(i + first) % 5])
    return s


def rocket(x, y, k, c, turn):
    stick = line("M0 20V110", WOOD[3], 13) + line("M0 20V110", WOOD[0], 6)
    s = stick + solid(box(-19, -34, 38, 66, 6), c, 5) + line("M-16 -12L16 -24M-16 12L16 0", "#fff", 8) + solid("M-28 -32L0 -76L28 -32Z", GOLD, 5)
    return placed(s, x, y, k, turn)


def tent(x, y, k, c):
    roof = "M-104 -84Q-30 -104 0 -178Q30 -104 104 -84L92 -66H-92Z"
    walls = solid("M-88 -72H88L98 0H-98Z", CREAM, 5) + "".join(path(f"M{a} -70H{a + 22}L{a * 1.1 + 24:g} -2H{a * 1.1:g}Z", c[1]) for a in (-66, -22, 22))
    s = walls + solid("M-24 0Q-22 -50 0 -62Q22 -50 24 0Z", DARK, 4) + solid(roof, c, 5) + path("M0 -170Q-14 -104 -36 -70H-4ZM0 -170Q14 -104 36 -70H68Q30 -104 0 -170Z", "#fff", 'fill-opacity=".75"')
    return placed(s + line("M0 -178V-206", WOOD[3], 6) + solid("M2 -206L40 -194L2 -182Z", YELLOW, 3), x, y, k)


def fair():
    """What the festival puts up: lanterns along the lower edge of levels, and a view of the fair for their cards."""
    out = folder("Festival_Fair")
    pole = lambda x: shade(x, 346, 30, 7) + line(f"M{x} 30V344", "#700e26", 25) + line(f"M{x} 30V344", "#fff", 15) + line(f"M{x} 40V344", RED[1], 15, 'stroke-dasharray="1 32"') + ball(x, 22, 15, GOLD, 5)
    ropes = lampions(((40, 40), (300, 40)), 44, 4, .8) + lampions(((300, 40), (1300, 40)), 66, 13, .9, 4) + lampions(((1300, 40), (1560, 40)), 44, 4, .8, 2)
    crate = rocket(1188, 170, .82, BLUE, -13) + rocket(1252, 160, .86, PURPLE, 12) + rocket(1220, 150, .96, RED, 1) + solid(box(1154, 216, 132, 130, 8), WOOD, 6) + line("M1160 246H1280M1160 272H1280M1160 298H1280M1160 324H1280", WOOD[3], 4)
    torch = line("M488 186L506 120", WOOD[3], 15) + line("M488 186L506 120", WOOD[0], 7) + glow(510, 98, 52, "#ffd860", .8) + solid("M508 122C484 112 486 90 504 66C506 82 530 88 526 106Q522 120 508 122Z", ORANGE, 4)
    # Both stand high enough to look over the buttons of the level.
    tiger = shade(420, 346, 90, 9) + solid(box(350, 292, 140, 54, 8), WOOD, 6) + line("M356 318H484", WOOD[3], 4) + placed(animal("tiger", (-52, -42), (64, -92), clothes=scarf(RED), look=(8, -2), tilt=5), 420, 296, 1.12)
    out.part("Lanterns", 0, 0, 1600, 350, pole(40) + pole(300) + pole(1300) + pole(1560) + ropes + tiger + torch + shade(1220, 346, 80, 9) + crate)

    rng = random.Random(7)
    sky = path("M0 0H700V290H0Z", down("0 #241c6c, .55 #7a48b4, 1 #ff9c8c")) + "".join(circle(rng.uniform(0, 700), rng.uniform(0, 150), rng.uniform(1, 2.6), "#fff") for _ in range(40))
    ground = path("M0 238Q180 206 350 232T700 226V290H0Z", down("0 #4c9c6c, 1 #2c6450"))
    bursts = ((116, 104, .5, ("#ffd84a", "#ff7a8c", "#fff6b0")), (596, 92, .56, ("#7ae4ff", "#b48cff", "#e8fbff")), (470, 120, .28, ("#9af07a", "#fff6b0", "#e8ffd8")))
    fire = "".join(placed(rays(0, 0, 150, colours, rng), x, y, k) for x, y, k, colours in bursts)
    out.part("View", 0, 0, 700, 290, sky + fire + ground + tent(206, 250, .5, PURPLE) + tent(492, 248, .5, ORANGE) + tent(88, 266, .8, RED) + tent(610, 264, .84, BLUE) + lampions(((-10, 8), (710, 8)), 30, 13, .62))


def balls():
    """Looks of the balls: boiled sweets, what lives in the sea, and dice."""
    for skin, atlas in (("Sweets", "Ball1"), ("Sea", "Ball2"), ("Dice", "Ball3")):
        skins.wear(skin)
        skins.frames(os.path.join(HERE, atlas), ppu=163)


def meadow(w, h):
    sky = path(f"M0 0H{w}V{h}H0Z", down("0 #7fe0ff, .6 #d8f8ff, 1 #fff6d8")) + circle(w * .8, h * .2, h * .1, "#fff3a0") + circle(w * .8, h * .2, h * .16, "#fff3a0", 'fill-opacity=".35"')
    hills = path(f"M0 {h * .62}Q{w * .25} {h * .42} {w * .5} {h * .6}T{w} {h * .56}V{h}H0Z", down("0 #9ae05a, 1 #58b848")) + path(f"M0 {h * .78}Q{w * .3} {h * .62} {w * .62} {h * .76}T{w} {h * .74}V{h}H0Z", down("0 #62cf2e, 1 #2f9e26"))
    return sky + hills


def pot(x, y, k, c, plant):
    return group(plant + solid("M-46 0H46L36 62H-36Z", c, 6) + solid(box(-54, -16, 108, 24, 8), c, 6), f"translate({x:g} {y:g}) scale({k:g})")


def bloom(c):
    petals = "".join(solid(disc(34 * math.cos(i * math.pi / 3), -104 + 34 * math.sin(i * math.pi / 3), 24), c, 5) for i in range(6))
    leaf = solid("M0 -34C-52 -34 -64 -72 -60 -84C-30 -86 -6 -68 0 -34Z", GREEN, 5) + mirror(solid("M0 -24C-48 -24 -60 -58 -56 -70C-28 -72 -6 -56 0 -24Z", GREEN, 5))
    eyes = circle(-9, -108, 5, "#5c2a16") + circle(9, -108, 5, "#5c2a16") + line("M-9 -96Q0 -88 9 -96", "#5c2a16", 4)
    return line("M0 0V-90", FIR[1], 12) + leaf + petals + ball(0, -104, 24, YELLOW, 5) + eyes


def watering_can():
    can = solid("M-60 -30H50V46Q50 60 36 60H-46Q-60 60 -60 46Z", BLUE, 6) + tube("M52 20L104 -30", 11, BLUE, 5) + solid(poly([(90, -52), (124, -18), (112, -8), (78, -42)], 4), SILVER, 5)
    return can + tube("M-58 -10Q-104 0 -62 42", 9, BLUE, 5)


def drops(*places):
    return "".join(path(f"M{x:g} {y:g}q-12 18 0 24q12 -6 0 -24Z", "#eaf8ff", 'stroke="#1666cc" stroke-width="4"') for x, y in places)


WHITE = ("#ffffff", "#fff6ea", "#ffd8a0", "#a8601c")
POTS = ((130, 430, 1.1, BLUE, PINK), (310, 458, 1.25, ORANGE, PURPLE), (650, 458, 1.25, RED, PINK), (830, 430, 1.1, TEAL, WHITE))


def promotion():
    """Another game of the same maker, as a picture for the shop and a wide one. make_film.py makes its film."""
    out = folder("CrossPromotion")
    icon = meadow(512, 512) + pot(256, 366, 1.75, ORANGE, bloom(PINK)) + pot(92, 420, .95, BLUE, bloom(PURPLE)) + pot(420, 420, .95, RED, bloom(WHITE))
    out.part("PipsGarden", 0, 0, 512, 512, icon)
    row = "".join(pot(x, y, k, c, bloom(p)) for x, y, k, c, p in POTS)
    out.part("PipsGardenWide", 0, 0, 960, 540, meadow(960, 540) + row + group(watering_can(), "translate(470 176) scale(1.3)") + drops((612, 176), (640, 206), (604, 226)))


def passes():
    """The season pass, in a look for each theme: what stands above its steps, and its ticket."""
    egg = lambda c: solid("M0 -40C26 -40 32 4 32 14A32 32 0 0 1 -32 14C-32 4 -26 -40 0 -40Z", c, 5) + line("M-28 -2l11 10l11 -10l11 10l11 -10l11 10", "#fff", 6) + circle(-12, 28, 5, "#fff") + circle(12, 28, 5, "#fff")
    pumpkin = line("M0 -26q2 -16 14 -18", FIR[2], 10) + solid(disc(-18, 4, 26), ORANGE, 5) + solid(disc(18, 4, 26), ORANGE, 5) + solid(disc(0, 4, 29), ORANGE, 5) + path("M-16 -4l12 0l-6 -11ZM16 -4l-12 0l6 -11ZM-19 8Q0 32 19 8l-9 5l-9 -6l-9 6Z", "#4c1c08")
    leaf = "".join(group(solid("M0 0C-14 -18 -10 -46 0 -62C10 -46 14 -18 0 0Z", FIR, 4), f"rotate({a})") for a in (-100, -55, -10, 35, 80))
    flower = "".join(solid(disc(22 * math.cos(i * 1.2566), 22 * math.sin(i * 1.2566), 17), PINK, 4) for i in range(5)) + ball(0, 0, 11, YELLOW, 4)
    flake = "".join(group(line("M0 0V-36M-10 -30L0 -20L10 -30M-8 -14L0 -7L8 -14", "#fff", 6), f"rotate({60 * i})") for i in range(6))
    burst = "".join(group(line("M0 -14V-26", c, 7) + circle(0, -38, 5, c), f"rotate({30 * i})") for i, c in enumerate(("#ffe06a", "#ff8ac0", "#7ae4ff") * 4))
    shine = solid(star(0, 0, 34, .5, 5, 7), GOLD, 5)
    white = solid(star(0, 0, 30, .5, 5, 5), SNOW, 5)
    coin = ball(0, 0, 31, GOLD, 5) + path(star(0, 0, 17, .5, 5, 4), "#fff6c0")
    crown = solid(poly([(-40, -22), (-20, -2), (0, -34), (20, -2), (40, -22), (32, 26), (-32, 26)], 5), GOLD, 5) + ball(0, 12, 8, RED, 3)
    looks = {
        "BattlePass": (PINK, "0 #6a2ac8, 1 #f06ac0", (shine, ball(0, 0, 26, TEAL), ball(0, 0, 26, ORANGE))),
        "EggsPass": (GREEN, "0 #7ad8f4, 1 #d8f8b0", (egg(PINK), egg(BLUE), egg(YELLOW))),
        "USAPass": (RED, "0 #16308c, 1 #4a8cf0", (white, solid(star(0, 0, 32, .5, 5, 6), RED, 5), white)),
        "TropicalPass": (TEAL, "0 #12a8b8, 1 #ffe08a", (leaf, flower, leaf)),
        "GoldenPass": (GOLD, "0 #a4560c, 1 #ffdc5a", (coin, crown, shine)),
        "HalloweenPass": (PURPLE, "0 #26104c, 1 #e0701c", (pumpkin, group(ball(0, 0, 24, YELLOW), more='fill-opacity=".9"'), pumpkin)),
        "XmasPass": (RED, "0 #0c4a3c, 1 #3cae64", (flake, bow(0, -10, .8), group(gift(0, 0, .8, RED)))),
        "NewYearPass": (PURPLE, "0 #0c1450, 1 #6a3cc0", (burst, shine, burst)),
    }
    spots = ((0, 70, 176, 1.25, -12), (1, 178, 92, .95, 10), (2, 262, 190, .8, -6), (1, 40, 52, .6, 20), (2, 800, 172, 1.25, 12), (1, 692, 92, .95, -10), (0, 604, 190, .8, 8), (0, 836, 50, .6, -18))
    shape = box(6, 6, 858, 238, 34)
    for name, (colours, sky, motifs) in looks.items():
        out = folder(f"MissionPass_{name}")
        beams = "".join(path(f"M435 300L{435 + 900 * math.sin(a - .07):.0f} {300 - 900 * math.cos(a - .07):.0f}L{435 + 900 * math.sin(a + .07):.0f} {300 - 900 * math.cos(a + .07):.0f}Z", "#fff", 'fill-opacity=".13"') for a in (i * .3 - 1.5 for i in range(11)))
        things = "".join(group(motifs[i], f"translate({x} {y}) rotate({turn}) scale({k})") for i, x, y, k, turn in spots)
        out.part("Title", 0, 0, 870, 250, line(shape, colours[3], 12) + group(path("M0 0H870V250H0Z", down(sky)) + beams + things, more=f'clip-path="{paint(clip(path(shape, "#000")))}"') + path(shape, "none", f'stroke="{colours[0]}" stroke-width="5"'))
        ticket = solid("M-52 -23H52V-9A9 9 0 0 0 52 9V23H-52V9A9 9 0 0 0 -52 -9Z", colours, 5) + line("M22 -17V19", "#fff", 4, 'stroke-dasharray="1 9"') + group(motifs[0], "translate(-16 0) scale(.5)")
        put(out, "Ticket", 128, 128, group(ticket, "translate(64 64) rotate(-14) scale(1.06)"))


def main():
    for family in (christmas, new_year, pinatas, fair, passes, balls, promotion):
        family()


if __name__ == "__main__":
    main()
