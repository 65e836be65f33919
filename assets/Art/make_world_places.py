#!/usr/bin/env python3
"""Draws the worlds and their paths: python3 assets/Art/make_world_places.py [Jungle Beach Desert Galaxy]

A background is 1440 x 2560; a 9:16 phone shows the middle 1080 x 1920. The middle stays calm so that
balls read on it, and growth comes in from the edges.
"""
import sys

from make_world_kit import *

W, H = 1440, 2560
SAFE = (180, 320, 1260, 2240)


def use(name, x, y, turn=0, size=1, flip=1, more=""):
    grow = f"scale({size * flip:.2f} {size:.2f})"
    return f'<use href="#{name}" transform="translate({x:.0f} {y:.0f}) rotate({turn:.0f}) {grow}" {more}/>'


def group(shapes):
    return f'<g id="ID">{shapes}</g>'


def blob(rng, cx, cy, rx, ry, rough=.12, points=10):
    """A soft closed outline."""
    p = []
    for i in range(points):
        a, q = 2 * math.pi * i / points, 1 + rng.uniform(-rough, rough)
        p.append((cx + math.cos(a) * rx * q, cy + math.sin(a) * ry * q))
    return smooth(p)


def smooth(p):
    """A closed curve through the points."""
    n, d = len(p), f"M{p[0][0]:.0f} {p[0][1]:.0f}"
    for i in range(n):
        a, b, c, e = p[i - 1], p[i], p[(i + 1) % n], p[(i + 2) % n]
        d += "C%.0f %.0f %.0f %.0f %.0f %.0f" % (b[0] + (c[0] - a[0]) / 6, b[1] + (c[1] - a[1]) / 6,
                                                  c[0] - (e[0] - b[0]) / 6, c[1] - (e[1] - b[1]) / 6, c[0], c[1])
    return d + "Z"


def edge_points(rng, spacing, depth, jitter=30):
    """Points round the visible box, `depth` inside it, each with the angle of a leaf that points inward."""
    x0, y0, x1, y1 = SAFE[0] + depth, SAFE[1] + depth, SAFE[2] - depth, SAFE[3] - depth
    out = []
    for side in range(4):
        length = (y1 - y0) if side % 2 else (x1 - x0)
        for i in range(int(length / spacing) + 1):
            t = (i + rng.uniform(.1, .9)) * spacing
            j = rng.uniform(-jitter, jitter)
            x, y, a = ((x0 + t, y0 + j, 180), (x1 + j, y0 + t, 270), (x1 - t, y1 + j, 0), (x0 + j, y1 - t, 90))[side]
            out.append((x, y, a + rng.uniform(-34, 34)))
    rng.shuffle(out)
    return out


# ---- leaves: base at 0,0, tip toward -y, about 200 long
def broad_leaf(light, dark, rib):
    half = "M0 0C{s}58 -34 {s}64 -120 0 -205"
    left = "M0 0C-62 -36 -66 -124 0 -205Q8 -100 0 0Z"
    right = "M0 0C62 -36 66 -124 0 -205Q8 -100 0 0Z"
    veins = "".join(f"M2 {-30 - i * 26}Q{s * 20} {-44 - i * 26} {s * (44 - i * 4.5):.0f} {-58 - i * 25}" for i in range(6) for s in (-1, 1))
    return path(left, light) + path(right, dark) + path(veins, "none", f'stroke="{rib}" stroke-opacity=".35" stroke-width="3"') \
        + path("M0 4Q8 -100 0 -196", "none", f'stroke="{rib}" stroke-width="5" stroke-linecap="round"')


def fern_leaf(light, dark, rib):
    out = ""
    for i in range(11):
        y, l = -18 - i * 17, 62 * math.sin(math.pi * (i + 2.2) / 13.5)
        for s, c in ((-1, light), (1, dark)):
            out += path(f"M0 {y}C{s * l * .4:.0f} {y - 20} {s * l * .8:.0f} {y - 24} {s * l:.0f} {y - 30}C{s * l * .8:.0f} {y - 4} {s * l * .4:.0f} {y + 6} 0 {y + 4}Z", c)
    return out + path("M0 4L0 -204", "none", f'stroke="{rib}" stroke-width="5" stroke-linecap="round"')


def split_leaf(light, dark, rib):
    """A round leaf with deep cuts."""
    def side(s):
        p = f"M0 0C{s * 20} 22 {s * 70} 20 {s * 88} -14"
        for i in range(4):
            y = -22 - i * 38
            x = 96 - i * i * 5 - i * 3
            p += f"L{s * 34} {y + 2}L{s * x} {y - 14}C{s * (x + 4)} {y - 26} {s * (x - 6)} {y - 32} {s * (x - 14)} {y - 36}"
        return p + f"L{s * 24} -172C{s * 22} -190 {s * 8} -200 0 -206Z"
    return path(side(-1), light, 'stroke-linejoin="round"') + path(side(1), dark) \
        + path("M0 6L0 -192", "none", f'stroke="{rib}" stroke-width="6" stroke-linecap="round"')


def flower(petal, deep, heart, n=5):
    out = ""
    for i in range(n):
        out += f'<g transform="rotate({360 * i / n:.0f})">' + path("M0 0C-30 -14 -26 -52 0 -52C26 -52 30 -14 0 0Z", petal, f'stroke="{deep}" stroke-width="3"') \
            + path("M0 -12L0 -34", "none", f'stroke="{deep}" stroke-opacity=".6" stroke-width="4" stroke-linecap="round"') + "</g>"
    return out + circle(0, 0, 13, heart, f'stroke="{deep}" stroke-width="3"') + circle(-4, -4, 4, "#fff", 'fill-opacity=".8"')


def stone(rng, x, y, rx, ry, top, side, line):
    d = blob(rng, x, y, rx, ry, .09, 8)
    return path(blob(rng, x + 6, y + 14, rx * 1.05, ry, .05, 8), "#1c1230", 'fill-opacity=".3" filter="url(#soft)"') \
        + path(d, side, f'transform="translate(0 {ry * .22:.0f})" stroke="{line}" stroke-width="4"') + path(d, top, f'stroke="{line}" stroke-width="4"') \
        + path(f"M{x - rx * .55:.0f} {y - ry * .35:.0f}Q{x - rx * .3:.0f} {y - ry * .72:.0f} {x + rx * .15:.0f} {y - ry * .68:.0f}", "none", 'stroke="#fff" stroke-opacity=".45" stroke-width="6" stroke-linecap="round"')


JUNGLE_LINE = 'stroke="#4a3420" stroke-width="6" stroke-linejoin="round"'


def totem():
    """A carved head that has seen better days."""
    moss = path("M-66 -66C-50 -92 10 -96 40 -84C62 -78 70 -64 62 -56C48 -60 44 -44 32 -50C22 -62 10 -46 -4 -56C-18 -64 -26 -46 -40 -54C-52 -60 -62 -50 -66 -66Z", "#6cc04a", 'stroke="#2f6a34" stroke-width="5" stroke-linejoin="round"')
    return ellipse(10, 96, 84, 22, "#12240e", 'fill-opacity=".45" filter="url(#soft)"') + path("M-74 96L-66 -58Q-62 -82 -40 -84H40Q62 -82 66 -58L74 96Q0 112 -74 96Z", "url(#rock)", JUNGLE_LINE) \
        + path("M-52 -30H-10L-4 -14L4 -14L10 -30H52L46 -8H14L8 26H-8L-14 -8H-46Z", "url(#rock2)", JUNGLE_LINE.replace("6", "4")) \
        + circle(-30, 8, 13, "#4a3420") + circle(30, 8, 13, "#4a3420") + circle(-30, 9, 8, "#7dffd0") + circle(30, 9, 8, "#7dffd0") \
        + path("M-42 46H42V74H-42Z", "#4a3420") + "".join(f'<rect x="{x}" y="50" width="16" height="20" rx="3" fill="#fff2cc"/>' for x in (-38, -18, 2, 22)) + moss \
        + path("M-62 -20L-66 70", "none", 'stroke="#fff" stroke-opacity=".5" stroke-width="6" stroke-linecap="round"')


def mushrooms():
    out = ellipse(6, 50, 66, 16, "#12240e", 'fill-opacity=".45" filter="url(#soft)"')
    for x, y, k in ((-34, 22, .7), (36, 28, .6), (0, 10, 1)):
        out += f'<g transform="translate({x} {y}) scale({k})">' + path("M-14 -8Q-20 40 -16 44H16Q20 40 14 -8Z", "#fff0d2", JUNGLE_LINE) \
            + path("M-52 -2C-52 -44 -26 -60 0 -60C26 -60 52 -44 52 -2Q0 14 -52 -2Z", "url(#cap)", JUNGLE_LINE) + circle(-20, -28, 9, "#fff0d2") + circle(14, -38, 7, "#fff0d2") + circle(30, -14, 6, "#fff0d2") + circle(-2, -12, 6, "#fff0d2") \
            + path("M-40 -22Q-32 -46 -12 -52", "none", 'stroke="#fff" stroke-opacity=".8" stroke-width="6" stroke-linecap="round"') + "</g>"
    return out


def torch():
    return circle(0, -30, 130, "url(#lamp)") + ellipse(6, 92, 34, 12, "#12240e", 'fill-opacity=".45" filter="url(#soft)"') + path("M-13 -8L-8 92H8L13 -8Z", "#9a6234", JUNGLE_LINE) \
        + path("M-26 -22H26L18 12H-18Z", "#e8a62a", JUNGLE_LINE) + path("M0 -92C10 -70 32 -62 28 -38C26 -22 12 -16 0 -16C-12 -16 -26 -22 -28 -38C-30 -54 -14 -56 -16 -74C-8 -70 -2 -78 0 -92Z", "#ff7a1f", 'stroke="#b8340e" stroke-width="5" stroke-linejoin="round"') \
        + path("M0 -62C6 -50 16 -46 14 -34C12 -24 6 -21 0 -21C-6 -21 -13 -25 -13 -34C-13 -44 -2 -48 0 -62Z", "#ffe25a")


def bush(kinds="123"):
    out = "".join(use(k + kinds[i % len(kinds)], x, y, t, z, f) for i, (k, x, y, t, z, f) in enumerate((
        ("fern", -18, 40, -74, .62, 1), ("fern", 18, 40, 74, .62, -1), ("broad", -12, 44, -46, .68, 1), ("broad", 14, 44, 44, .68, -1), ("split", -4, 48, -18, .6, 1), ("fern", 10, 50, 18, .66, 1), ("broad", 0, 54, 0, .5, 1))))
    return ellipse(6, 52, 90, 22, "#12240e", 'fill-opacity=".4" filter="url(#soft)"') + out + use("flowerA", -26, 22, 10, .62) + use("flowerB", 30, 30, 30, .56)


def ruins(rng):
    return stone(rng, -36, 14, 52, 42, "#c4bfa2", "#7f7a62", "#43382a") + stone(rng, 40, 30, 40, 32, "#b2ad90", "#706b55", "#43382a") \
        + path("M-78 -8C-60 -34 -22 -32 -10 -20C-22 -10 -30 -18 -40 -8C-52 -14 -62 0 -78 -8Z", "#6cc04a", 'stroke="#2f6a34" stroke-width="4" stroke-linejoin="round"') + path("M-50 22a14 14 0 1 1 14 14a8 8 0 1 1 -6 -12", "none", 'stroke="#7a6440" stroke-width="5" stroke-linecap="round"')


def thicket(rng, h, flowers=5):
    """Beside the jungle: leaf on leaf, without a gap; only a few are bright."""
    s = ""
    for shade, step, count, size in (("0", 150, 1, 1.5), ("1", 150, 1, 1.35), ("1", 190, .8, 1.25), ("2", 230, .6, 1.15), ("3", 300, .3, .95)):
        for y in range(0, h, step * 2 // 3):
            for x in range(60, W, step):
                if rng.random() < count:
                    k, turn = size * rng.uniform(.85, 1.15), 180 + rng.uniform(-62, 62)
                    tip = 215 * k * math.sin(math.radians(turn))
                    s += use(rng.choice(("broad", "fern", "split", "broad")) + shade, min(max(x + rng.uniform(-50, 50), 98 * k - min(tip, 0)), W - 98 * k - max(tip, 0)), y + rng.uniform(-40, 40), turn, k)
    for y in range(0, h, 56):                               # bright ones lean over the dark of the scene's edge
        k = rng.uniform(.75, 1.05)
        s += use(rng.choice(("broad", "fern", "split")) + rng.choice("1223"), 228 * k, y, 270 + rng.uniform(-30, 30), k)
    return "", s + "".join(use("flowerA", x, y, rng.uniform(0, 70), rng.uniform(.9, 1.3)) for x, y in scattered(rng, 330, 1110, h, 420, 1)[:flowers])


def jungle():
    rng = random.Random(4)
    shades = {  # far to near
        "1": ("#2f8f5b", "#1f7050", "#8fdc8c"), "2": ("#58b94c", "#35923f", "#c8f08a"), "3": ("#86d44f", "#55ad3c", "#e4fba0"),
        "0": ("#0f4b44", "#0b3c3c", "#1b6a58")}
    defs = {"soft": blur(9), "soft20": blur(20), "soft60": blur(60),
            "ground": rad(W / 2, H * .47, 1500, "0 #f6dc9c, .36 #e2cc80, .62 #a9c468, 1 #4f9a5c"),
            "rock": lin(-60, -90, 60, 110, "0 #f6e6bc, .5 #cbb482, 1 #86704a"), "rock2": lin(0, -30, 0, 30, "0 #a88e5e, 1 #e6d4a2"), "cap": lin(-30, -60, 30, 10, "0 #ff9a8a, .5 #ec4a4a, 1 #a81f40"),
            "lamp": box_rad(.5, .5, .5, "0 #ffd88a .85, .35 #ffb04a .4, 1 #ff9a2a 0"), "glow": rad(560, 900, 900, "0 #fff3c0 .55, 1 #fff3c0 0"),
            "dark": rad(W / 2, H / 2, 1500, "0 #06302e 0, .62 #06302e 0, .95 #06302e .75, 1 #06302e .85"),
            "flowerA": group(flower("#ff7fb0", "#c93a78", "#ffe06a")), "flowerB": group(flower("#fff6e4", "#e0a060", "#ffb02a", 6))}
    for k, c in shades.items():
        defs["broad" + k], defs["fern" + k], defs["split" + k] = group(broad_leaf(*c)), group(fern_leaf(*c)), group(split_leaf(*c))
    s = f'<rect width="{W}" height="{H}" fill="url(#ground)"/>'
    # old paving under moss
    for row in range(-1, 17):
        for col in range(-1, 9):
            x, y = col * 190 + (95 if row % 2 else 0) + 30, row * 165 + 40
            d = math.hypot((x - W / 2) / 620, (y - H * .48) / 1000)
            if rng.random() < .2 + d * .35:
                continue
            p = [(x - 86, y - 72), (x + 86, y - 72), (x + 86, y + 72), (x - 86, y + 72)]
            p = [(a + rng.uniform(-9, 9), b + rng.uniform(-9, 9)) for a, b in p]
            q = "M" + "L".join(f"{a:.0f} {b:.0f}" for a, b in p) + "Z"
            tone = rng.choice(("#f2dca2", "#e8d294", "#fae6b4", "#dcce8c"))
            s += path(q, "#7f8a58", 'fill-opacity=".35" transform="translate(4 7)" stroke="#7f8a58" stroke-opacity=".35" stroke-width="16" stroke-linejoin="round"') \
                + path(q, tone, f'stroke="{tone}" stroke-width="16" stroke-linejoin="round" opacity="{.62 - min(.4, d * .25):.2f}"')
    for _ in range(34):                                     # moss between the stones
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        s += path(blob(rng, x, y, rng.uniform(30, 110), rng.uniform(24, 70), .25), "#86b850", f'fill-opacity="{rng.uniform(.18, .4):.2f}"')
    s += f'<rect width="{W}" height="{H}" fill="url(#glow)"/>'
    spots = ""                                              # sun through the canopy
    for _ in range(44):
        x, y, r = rng.uniform(150, 1290), rng.uniform(250, 2300), rng.uniform(18, 70)
        spots += path(blob(rng, x, y, r, r * .7, .2, 7), "#fff6c4", f'fill-opacity="{rng.uniform(.2, .5):.2f}"')
    s += f'<g filter="url(#soft)">{spots}</g>'
    for _ in range(26):                                     # fallen petals
        x, y, t = rng.uniform(220, 1220), rng.uniform(350, 2200), rng.uniform(0, 360)
        s += f'<g transform="translate({x:.0f} {y:.0f}) rotate({t:.0f})">' + path("M2 5C-8 -2 -6 -16 4 -18C12 -12 12 -2 2 5Z", "#7a6a40", 'fill-opacity=".35" transform="translate(2 4)"') + path("M0 4C-10 -3 -8 -17 2 -19C10 -13 10 -3 0 4Z", rng.choice(("#ff9ac0", "#ffc0d8", "#fff0dc", "#c8e070"))) + "</g>"
    for _ in range(60):                                     # small tufts and pebbles
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        if rng.random() < .55:
            s += path(f"M{x:.0f} {y:.0f}q-9 -10 -12 -24M{x:.0f} {y:.0f}q0 -14 2 -30M{x:.0f} {y:.0f}q8 -8 14 -20", "none", 'stroke="#6f9a4a" stroke-opacity=".7" stroke-width="5" stroke-linecap="round"')
        else:
            r = rng.uniform(6, 13)
            s += ellipse(x + 2, y + 4, r, r * .8, "#5f6a48", 'fill-opacity=".35"') + ellipse(x, y, r, r * .75, "#e6dcb6", 'fill-opacity=".8"')
    # growth from the edges, with its shadow on the ground
    kinds = ("broad", "fern", "split", "broad", "fern")
    def ring(shade, spacing, depth, lo, hi):
        out = ""
        for x, y, a in edge_points(rng, spacing, depth):
            out += use(rng.choice(kinds) + shade, x, y, a, rng.uniform(lo, hi), rng.choice((-1, 1)))
        return out
    first = ring("1", 74, -195, 1.0, 1.45)
    s += f'<g transform="translate(16 34)" opacity=".42" filter="url(#soft20)"><g filter="url(#black)">{first}</g></g>' + first
    second = ring("2", 92, -222, .95, 1.35)
    s += f'<g transform="translate(8 20)" opacity=".45" filter="url(#soft)"><g filter="url(#black)">{second}</g></g>' + second
    third = ring("3", 150, -235, .8, 1.15)
    s += f'<g transform="translate(8 16)" opacity=".4" filter="url(#soft)"><g filter="url(#black)">{third}</g></g>' + third
    for x, y, a in edge_points(rng, 300, -60, 30):
        s += use(rng.choice(("flowerA", "flowerA", "flowerB")), x, y, a, rng.uniform(.7, 1.05))
    for draw, x, y, k in ((mushrooms, 1214, 1010, .95), (lambda: ruins(rng), 226, 1300, 1.1), (torch, 214, 2010, .95), (totem, 1214, 2070, 1.1), (mushrooms, 250, 880, .7)):
        s += f'<g transform="translate({x} {y}) scale({k})">{draw()}</g>'
    for x, y, k in ((190, 620, 1), (1266, 640, 1), (1254, 1110, 1.05), (180, 1400, 1.1), (190, 2140, 1.1), (1260, 2210, 1.2), (1262, 1560, 1)):
        s += f'<g transform="translate({x} {y}) scale({k})">{bush()}</g>'
    s += ring("0", 70, -335, 1.1, 1.7)
    s += f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    defs["black"] = '<filter id="ID"><feColorMatrix values="0 0 0 0 .05 0 0 0 0 .12 0 0 0 0 .16 0 0 0 1 0"/></filter>'
    Sheet("MapBgs", defs).part("Jungle", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    Sheet("MapBgs", defs).side("Jungle", beside(defs, "ground"), thicket(random.Random(5), H)[1], beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Jungle_Totem", -96, -100, 204, 230, totem())
    sheet.part("Jungle_Mushrooms", -78, -62, 162, 138, mushrooms())
    sheet.part("Jungle_Torch", -130, -160, 260, 274, torch())
    sheet.part("Jungle_Bush", -160, -112, 320, 196, bush())
    sheet.part("Jungle_Ruins", -104, -48, 208, 130, ruins(random.Random(1)))


# ---- paths: strips that repeat along x, the chain's middle at half height
def strip(name, height, defs, shapes, width=256):
    Sheet("MapLines", defs).part(name, 0, 0, width, height, shapes, 'data-own="1"')


def blocks(rng, y, h, length, width, tones, line, light):
    """A row of stones that fits the strip's end to its start."""
    out, x = "", 0
    while x < width:
        l = length if x + 1.6 * length < width else width - x
        t = rng.choice(tones)
        out += f'<rect x="{x + 1.5:g}" y="{y}" width="{l - 3:g}" height="{h}" rx="5" fill="{t}" stroke="{line}" stroke-width="3"/>' \
            + f'<rect x="{x + 6:g}" y="{y + 3}" width="{l - 12:g}" height="3.5" rx="1.7" fill="{light}" fill-opacity=".7"/>'
        x += l
    return out


def jungle_path():
    rng = random.Random(2)
    defs = {"bed": lin(0, 8, 0, 136, "0 #2e1a12 0, .06 #2e1a12 .5, .12 #3c2418, .2 #5f3d28, .5 #7c5436, .8 #5f3d28, .88 #3c2418, .94 #2e1a12 .5, 1 #2e1a12 0")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>'
    for x, y, r in ((30, 56, 5), (74, 92, 4), (120, 50, 3.5), (150, 84, 6), (196, 62, 4), (226, 96, 3)):
        s += ellipse(x, y + 2, r, r * .7, "#452a1a", 'fill-opacity=".6"') + ellipse(x, y, r, r * .7, "#a87a50", 'fill-opacity=".8"')
    tones = ("#d8cb9e", "#cbbd8d", "#e3d7ae", "#bdb384")
    s += blocks(rng, 12, 15, 52, 256, tones, "#5a4630", "#fff8d8") + blocks(rng, 117, 15, 60, 256, tones, "#5a4630", "#fff8d8")
    for x, y in ((48, 14), (150, 12), (214, 130), (92, 131)):
        s += path(f"M{x - 14} {y + 4}q6 -12 14 -8q12 -6 14 6q-14 8 -28 2Z", "#6fae45", 'fill-opacity=".95"')
    strip("Jungle", 144, defs, s)


# ---- beach
def shore(rng, grow, rough):
    """The outline of the dry sand: a rounded frame a little inside the visible box."""
    x0, y0, x1, y1 = SAFE[0] - grow, SAFE[1] - grow, SAFE[2] + grow, SAFE[3] + grow
    p = []
    for ax, ay, bx, by, n in ((x0 + 170, y0, x1 - 170, y0, 5), (x1, y0 + 170, x1, y1 - 170, 9), (x1 - 170, y1, x0 + 170, y1, 5), (x0, y1 - 170, x0, y0 + 170, 9)):
        for i in range(n):
            t = i / (n - 1)
            p.append((ax + (bx - ax) * t + rng.uniform(-rough, rough), ay + (by - ay) * t + rng.uniform(-rough, rough)))
    return smooth(p)


def palm_leaf(light, dark, rib):
    out = ""
    for i in range(15):
        t = i / 14
        y, l = -10 - t * 250, 96 * math.sin(math.pi * (.16 + t * .8)) + 8
        for s, c in ((-1, light), (1, dark)):
            out += path(f"M0 {y:.0f}Q{s * l * .5:.0f} {y - 14:.0f} {s * l:.0f} {y + 18 - t * 60:.0f}Q{s * l * .5:.0f} {y + 12:.0f} 0 {y + 17:.0f}Z", c)
    return out + path("M0 6Q6 -130 0 -276", "none", f'stroke="{rib}" stroke-width="6" stroke-linecap="round"')


def starfish(light, body, deep):
    pts = []
    for i in range(10):
        a, r = math.pi * i / 5 - math.pi / 2, 50 if i % 2 == 0 else 21
        pts.append((math.cos(a) * r, math.sin(a) * r))
    d = smooth(pts)
    dots = "".join(circle(math.cos(2 * math.pi * i / 5 - math.pi / 2) * q, math.sin(2 * math.pi * i / 5 - math.pi / 2) * q, 4.5 - q * .05, light) for i in range(5) for q in (12, 24, 35))
    return path(d, body, f'stroke="{deep}" stroke-width="5" stroke-linejoin="round"') + dots


def scallop(light, body, deep):
    fan = "M0 34C-14 34 -18 26 -18 20C-46 10 -52 -18 -38 -32C-28 -44 -10 -46 0 -46C10 -46 28 -44 38 -32C52 -18 46 10 18 20C18 26 14 34 0 34Z"
    ribs = "".join(f"M{x * .25:.0f} 18L{x} {y}" for x, y in ((-34, -24), (-18, -38), (0, -42), (18, -38), (34, -24)))
    return path(fan, body, f'stroke="{deep}" stroke-width="5" stroke-linejoin="round"') + path(ribs, "none", f'stroke="{deep}" stroke-opacity=".55" stroke-width="4" stroke-linecap="round"') \
        + path("M-30 -28Q-22 -38 -8 -39", "none", f'stroke="{light}" stroke-width="6" stroke-linecap="round"')


def parasol(a, b, deep):
    """From above, eight panels."""
    out = circle(14, 26, 112, "#3a2440", 'fill-opacity=".35" filter="url(#soft)"')
    for i in range(8):
        a0, a1 = math.pi * i / 4, math.pi * (i + 1) / 4
        m = (a0 + a1) / 2
        out += path(f"M0 0L{110 * math.cos(a0):.0f} {110 * math.sin(a0):.0f}Q{108 * math.cos(m):.0f} {108 * math.sin(m):.0f} {110 * math.cos(a1):.0f} {110 * math.sin(a1):.0f}Z",
                    (a, b)[i % 2], f'stroke="{deep}" stroke-width="4" stroke-linejoin="round"')
    return out + circle(0, 0, 110, "url(#dome)") + circle(0, 0, 12, "#fff2c8", f'stroke="{deep}" stroke-width="4"')


def crab():
    d = "#8c1f2a"
    legs = "".join(path(f"M{s * 30} {4 + i * 9}Q{s * 52} {-4 + i * 9} {s * 62} {14 + i * 12}", "none", f'stroke="{d}" stroke-width="9" stroke-linecap="round"')
                   + path(f"M{s * 30} {4 + i * 9}Q{s * 52} {-4 + i * 9} {s * 62} {14 + i * 12}", "none", 'stroke="#ff7a4a" stroke-width="4" stroke-linecap="round"') for s in (-1, 1) for i in range(3))
    claws = "".join(f'<g transform="translate({s * 52} -30) scale({s} 1)">' + path("M-16 16C-6 22 18 14 20 -6C22 -22 8 -30 -2 -24L6 -10L-10 -18C-20 -8 -22 8 -16 16Z", "#ff6a3a", f'stroke="{d}" stroke-width="4.5" stroke-linejoin="round"') + "</g>" for s in (-1, 1))
    eyes = "".join(path(f"M{s * 13} -20V-34", "none", f'stroke="{d}" stroke-width="7"') + circle(s * 13, -38, 11, "#fff", f'stroke="{d}" stroke-width="4"') + circle(s * 12, -37, 5.5, "#2a1238") + circle(s * 12 - 2, -39, 2, "#fff") for s in (-1, 1))
    return ellipse(2, 26, 52, 20, "#3a2440", 'fill-opacity=".35" filter="url(#soft)"') + legs + claws \
        + ellipse(0, 4, 42, 30, "#ff6a3a", f'stroke="{d}" stroke-width="5"') + path("M-30 -6Q-20 -18 -4 -19", "none", 'stroke="#ffd0a8" stroke-width="6" stroke-linecap="round"') + eyes \
        + path("M-12 8Q0 19 12 8", "none", f'stroke="{d}" stroke-width="4.5" stroke-linecap="round"') + circle(-24, 8, 6, "#ff3a5a", 'fill-opacity=".5"') + circle(24, 8, 6, "#ff3a5a", 'fill-opacity=".5"')


def shadowed(shapes, dx=8, dy=16, dark=.4, f="soft"):
    return f'<g transform="translate({dx} {dy})" opacity="{dark}" filter="url(#{f})"><g filter="url(#black)">{shapes}</g></g>{shapes}'


BLACK = '<filter id="ID"><feColorMatrix values="0 0 0 0 .1 0 0 0 0 .05 0 0 0 0 .2 0 0 0 1 0"/></filter>'


def palm_crown(rng, x, y, k=1.0):
    leaves = "".join(use("palm" + "12"[i % 2], 0, 0, i * 40 + rng.uniform(-10, 10), rng.uniform(.62, .78)) for i in range(9))
    return f'<g transform="translate({x:.0f} {y:.0f}) scale({k:.2f})">' + shadowed(leaves, 14, 30, .38, "soft20") + circle(-12, 6, 20, "#8a5228", 'stroke="#4f2a18" stroke-width="5"') + circle(16, -4, 20, "#a8683a", 'stroke="#4f2a18" stroke-width="5"') + "</g>"


def open_sea(rng, h, palms):
    """Beside the beach: small islands. `palms` stand where the beach has some that reach beyond its picture."""
    glitter = ""
    for _ in range(110):
        x, y = rng.uniform(90, W - 90), rng.uniform(0, h)
        glitter += path(f"M{x:.0f} {y:.0f}q{rng.uniform(10, 22):.0f} -9 {rng.uniform(26, 56):.0f} 0", "none", f'stroke="#c8fff4" stroke-opacity="{rng.uniform(.2, .5):.2f}" stroke-width="5" stroke-linecap="round"')
    isles, crowns = "", ""
    for x, y, rx, ry in ((500, .24, 150, 108), (740, .5, 180, 124), (560, .77, 120, 92)):
        d = blob(rng, x, y * h, rx, ry, .1, 9)
        for width, colour, o in ((120, "#5fe6dc", .5), (80, "#94f2e0", .6), (46, "#ffffff", .9), (24, "#d8b280", 1)):
            isles += path(d, "none", f'stroke="{colour}" stroke-opacity="{o}" stroke-width="{width}" stroke-linejoin="round"')
        isles += path(d, "#fbe2b0", 'stroke="#ecca94" stroke-width="8"') + path(blob(rng, x - rx * .1, y * h - ry * .1, rx * .7, ry * .6, .1, 9), "#fff0c8", 'fill-opacity=".7"')
        crowns += palm_crown(rng, x - rx * .2, y * h - ry * .35, rx / 190)
    return glitter, isles + crowns + "".join(palm_crown(rng, *at) for at in palms)


def beach():
    rng = random.Random(11)
    defs = {"soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
            "sand": rad(620, 1000, 1400, "0 #fff0c8, .5 #f6dda8, 1 #e2b87c"), "sea": rad(W / 2, H / 2, 1500, "0 #3fd8d8, .62 #22b4d0, 1 #0f6fae"),
            "dome": rad(-40, -46, 160, "0 #ffffff .5, .4 #ffffff .08, .7 #40103a .08, 1 #40103a .4"),
            "starA": group(starfish("#ffe3b8", "#ff8a4a", "#b8402a")), "starB": group(starfish("#ffe0f0", "#e86aa8", "#98306a")),
            "shellA": group(scallop("#fff", "#ffd2c2", "#b06a6a")), "shellB": group(scallop("#fff", "#d8e6ff", "#6a7ab0")),
            "palm1": group(palm_leaf("#3fae5a", "#238a50", "#b8ee80")), "palm2": group(palm_leaf("#7fd04a", "#49a83e", "#e6fba0")), "palm0": group(palm_leaf("#12695a", "#0d5450", "#2a9a6a"))}
    line = shore(rng, -52, 24)
    s = f'<rect width="{W}" height="{H}" fill="url(#sea)"/>'
    for _ in range(150):                                    # glitter on the water
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        s += path(f"M{x:.0f} {y:.0f}q{rng.uniform(10, 22):.0f} -9 {rng.uniform(26, 56):.0f} 0", "none", f'stroke="#c8fff4" stroke-opacity="{rng.uniform(.2, .5):.2f}" stroke-width="5" stroke-linecap="round"')
    for width, colour, o in ((250, "#5fe6dc", .5), (160, "#94f2e0", .6), (96, "#ffffff", .45), (70, "#ffffff", .95), (52, "#c8a070", 1), (30, "#d8b280", 1)):
        s += path(line, "none", f'stroke="{colour}" stroke-opacity="{o}" stroke-width="{width}" stroke-linejoin="round"')
    s += path(line, "url(#sand)", 'stroke="#ecca94" stroke-width="10"')
    for _ in range(60):                                     # ripples that the wind left
        x, y, l = rng.uniform(230, 1150), rng.uniform(380, 2160), rng.uniform(50, 130)
        s += path(f"M{x:.0f} {y:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "none", f'stroke="#d9ae74" stroke-opacity="{rng.uniform(.25, .5):.2f}" stroke-width="6" stroke-linecap="round"') \
            + path(f"M{x:.0f} {y + 7:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "none", 'stroke="#fff8e0" stroke-opacity=".5" stroke-width="4" stroke-linecap="round"')
    for _ in range(70):
        x, y, r = rng.uniform(230, 1210), rng.uniform(360, 2200), rng.uniform(4, 10)
        s += ellipse(x + 2, y + 3, r, r * .8, "#b08850", 'fill-opacity=".4"') + ellipse(x, y, r, r * .75, rng.choice(("#fff6e0", "#e8c8a8", "#f0b8a0")))
    for x, y, t, k, n in ((300, 1180, 20, .8, "starA"), (1180, 700, -15, .8, "shellA"), (1160, 1500, 30, .85, "starB"), (290, 1720, -20, .8, "shellB"), (1190, 2000, 12, .75, "shellA"), (270, 620, 40, .7, "starB")):
        s += shadowed(use(n, x, y, t, k), 4, 8, .35)
    leaves = ""
    for cx, cy, shades in ((150, 260, "12"), (1310, 250, "12"), (120, 2330, "12"), (1330, 2340, "12")):
        one = "".join(use("palm" + rng.choice(shades), cx, cy, i * 33 + rng.uniform(-9, 9), rng.uniform(.95, 1.3)) for i in range(11))
        leaves += shadowed(one, 22, 44, .38, "soft20") + circle(cx - 14, cy + 8, 24, "#8a5228", 'stroke="#4f2a18" stroke-width="5"') + circle(cx + 20, cy - 6, 24, "#a8683a", 'stroke="#4f2a18" stroke-width="5"') + circle(cx + 13, cy - 14, 6, "#f0c090")
    s += leaves
    Sheet("MapBgs", defs).part("Beach", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    glitter, isles = open_sea(random.Random(5), H, ((320, 130, .7), (188, 290, .8), (340, 390, .66), (330, 2200, .7), (186, 2300, .8), (320, 2440, .66)))
    Sheet("MapBgs", defs).side("Beach", beside(defs, "sea") + glitter, isles)
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Beach_Parasol", -130, -124, 268, 280, parasol("#ff5f6a", "#fff4e0", "#a02a48"))
    sheet.part("Beach_Crab", -88, -64, 176, 128, crab())
    sheet.part("Beach_Star", -64, -66, 132, 136, shadowed(starfish("#ffe3b8", "#ff8a4a", "#b8402a"), 4, 8, .35))
    sheet.part("Beach_Shell", -60, -60, 124, 116, shadowed(scallop("#fff", "#ffd2c2", "#b06a6a"), 4, 8, .35))
    palm = "".join(use("palm" + "12"[i % 2], 0, 0, i * 40 + i * i % 7 * 2, .72) for i in range(9))
    sheet.part("Beach_Palm", -220, -220, 450, 460, shadowed(palm, 14, 28, .38) + circle(-12, 6, 20, "#8a5228", 'stroke="#4f2a18" stroke-width="5"') + circle(16, -4, 20, "#a8683a", 'stroke="#4f2a18" stroke-width="5"'))
    ball = circle(6, 16, 50, "#3a2440", 'fill-opacity=".35" filter="url(#soft)"') + circle(0, 0, 50, "#fff6ea")
    for i, c in enumerate(("#ff5f6a", "#35c6d8", "#ffc83a")):
        ball += f'<g transform="rotate({i * 120 + 10})">' + path("M0 -6Q-22 -30 -24 -44A50 50 0 0 1 24 -44Q22 -30 0 -6Z", c) + "</g>"
    sheet.part("Beach_Ball", -64, -60, 132, 136, ball + '<g transform="scale(.46)">' + circle(0, 0, 108, "url(#dome)") + "</g>" + circle(0, 0, 50, "none", 'stroke="#7a3050" stroke-width="5"'))


def beach_path():
    rng = random.Random(3)
    defs = {"bed": lin(0, 8, 0, 136, "0 #5a3226 0, .07 #5a3226 .5, .14 #0a3450, .26 #0e4a68, .5 #14607e, .74 #0e4a68, .86 #0a3450, .93 #5a3226 .5, 1 #5a3226 0")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + path("M0 58q16 -8 32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0M0 88q16 8 32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0", "none", 'stroke="#3f9ab4" stroke-opacity=".45" stroke-width="5"')
    for y in (19, 125):                                     # a rope on pegs
        s += path(f"M0 {y}H256", "none", 'stroke="#7a4a2c" stroke-width="17"') + path(f"M0 {y}H256", "none", 'stroke="#f2d29a" stroke-width="11"')
        s += "".join(path(f"M{x} {y - 5}l10 10", "none", 'stroke="#b98850" stroke-width="4" stroke-linecap="round"') for x in range(3, 256, 16))
        for x in (64, 192):
            s += circle(x, y, 13, "#7a4a2c") + circle(x, y, 9.5, "#fff6e4") + circle(x - 2, y - 3, 3.5, "#ffb8b0")
    strip("Beach", 144, defs, s)


# ---- desert at night
def cactus(deep="#0f4a4a"):
    arm = lambda d, w, c: path(d, "none", f'stroke="{c}" stroke-width="{w}" stroke-linecap="round" stroke-linejoin="round"')
    ds = ("M0 70V-58", "M0 26H-44V-18", "M0 4H42V-44")
    out = ellipse(10, 72, 60, 18, "#0a0824", 'fill-opacity=".5" filter="url(#soft)"') + "".join(arm(d, w, deep) for d, w in zip(ds, (56, 40, 38)))
    out += "".join(arm(d, w, "#2f9a78") for d, w in zip(ds, (46, 30, 28))) + "".join(arm(d, w, "#6ad8a0") for d, w in (("M-10 64V-60", 9), ("M-50 14V-18", 7), ("M36 -4V-44", 7)))
    for x, y in ((10, -30), (12, 10), (4, 44), (-40, 0), (46, -24)):
        out += path(f"M{x - 5} {y}l5 -6l5 6", "none", 'stroke="#d8ffe0" stroke-width="3" stroke-linecap="round"')
    return out + f'<g transform="translate(2 -82) scale(.52)">{flower("#ff8fd0", "#a82a7a", "#ffe06a")}</g><g transform="translate(-44 -38) scale(.36)">{flower("#ffb0e0", "#a82a7a", "#ffe06a")}</g>'


def lantern():
    return circle(0, 10, 150, "url(#lamp)") + ellipse(6, 66, 44, 14, "#0a0824", 'fill-opacity=".5" filter="url(#soft)"') \
        + path("M-34 52H34L28 66H-28ZM-30 -34H30L16 -54H-16Z", "#e8a63a", 'stroke="#5a2a18" stroke-width="5" stroke-linejoin="round"') \
        + path("M-28 -34H28L34 52H-34Z", "#ffdf7a", 'stroke="#5a2a18" stroke-width="5" stroke-linejoin="round"') + ellipse(0, 18, 15, 26, "#fff") \
        + path("M-10 -34L-12 52M10 -34L12 52M-31 8H31", "none", 'stroke="#8a4a1a" stroke-width="5"') + path("M-12 -56C-12 -78 12 -78 12 -56", "none", 'stroke="#5a2a18" stroke-width="7"')


def jar():
    return ellipse(8, 64, 52, 16, "#0a0824", 'fill-opacity=".5" filter="url(#soft)"') + path("M-22 -58H22Q30 -58 28 -48Q24 -36 30 -28C62 -4 54 50 26 66H-26C-54 50 -62 -4 -30 -28Q-24 -36 -28 -48Q-30 -58 -22 -58Z", "url(#clay)", 'stroke="#43204a" stroke-width="6" stroke-linejoin="round"') \
        + path("M-48 4L-34 18L-18 2L0 18L18 2L34 18L48 4", "none", 'stroke="#ffe0a0" stroke-width="7" stroke-linejoin="round"') + path("M-46 30H46", "none", 'stroke="#5ff2ff" stroke-width="6"') \
        + ellipse(0, -55, 20, 6, "#2a1038") + path("M-38 -8Q-32 -22 -20 -26", "none", 'stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round"')


def crystal():
    out = circle(0, 10, 130, "url(#cool)") + ellipse(6, 60, 66, 16, "#0a0824", 'fill-opacity=".5" filter="url(#soft)"')
    for x, y, w, h, t in ((-34, 56, 17, 74, -20), (34, 58, 17, 64, 22), (0, 62, 24, 120, 2)):
        out += f'<g transform="translate({x} {y}) rotate({t})">' + path(f"M{-w} 0L{-w} {-h + w}L0 {-h}L0 0Z", "#c8fbff") + path(f"M0 0L0 {-h}L{w} {-h + w}L{w} 0Z", "#2aa6dc") \
            + path(f"M{-w} 0L{-w} {-h + w}L0 {-h}L{w} {-h + w}L{w} 0Z", "none", 'stroke="#123a7c" stroke-width="5" stroke-linejoin="round"') + path(f"M{-w * .5:.0f} -10V{-h + w + 8}", "none", 'stroke="#fff" stroke-width="5" stroke-linecap="round"') + "</g>"
    return out


def column():
    l = 'stroke="#1d1a48" stroke-width="6" stroke-linejoin="round"'
    return ellipse(10, 84, 70, 20, "#0a0824", 'fill-opacity=".5" filter="url(#soft)"') + path("M-58 62H58V88H-58Z", "url(#rock)", l) + path("M-40 62L-40 -50L-22 -66L-6 -52L12 -74L40 -56V62Z", "url(#rock)", l) \
        + path("M-20 56V-44M0 56V-40M20 56V-52", "none", 'stroke="#2c2862" stroke-opacity=".55" stroke-width="7" stroke-linecap="round"') + circle(0, 4, 20, "#1d1a48") + circle(0, 4, 15, "#eba83c") + circle(0, 4, 7, "#fff0b0")


def wide_dunes(rng, h):
    """Beside the desert: stones and a few things that grow or were left behind."""
    crests = ""
    for i in range(round(h / 245)):
        y, w = i * h / round(h / 245), [rng.uniform(-60, 60) for _ in range(5)]
        crest = f"M-40 {y:.0f}" + "".join(f"S{x - 150} {y + w[k] - 30:.0f} {x} {y + w[k]:.0f}" for k, x in enumerate((260, 560, 880, 1180, 1490)))
        crests += path(crest + f"V{y + 190:.0f}H-40Z", "url(#dune)") + path(crest, "none", 'stroke="#f0e4f4" stroke-opacity=".4" stroke-width="7"')
    for _ in range(90):
        x, y, r = rng.uniform(0, W), rng.uniform(0, h), rng.uniform(5, 12)
        crests += ellipse(x + 3, y + 4, r, r * .8, "#3a3470", 'fill-opacity=".5"') + ellipse(x, y, r, r * .75, "#cfc6e6", 'fill-opacity=".8"')
    things = ""
    for i, (x, y) in enumerate(scattered(rng, 340, 1100, h, 250, .8)):
        r = rng.uniform(36, 74)
        things += f'<g transform="translate({x:.0f} {y:.0f}) scale({rng.uniform(.9, 1.15):.2f})">{(cactus, crystal, column)[i // 3 % 3]()}</g>' if i % 3 == 1 and x < ONCE else stone(rng, x, y, r, r * .8, "#a49cd0", "#5c5698", "#2a2660")
    return f'<g filter="url(#soft3)">{crests}</g>', things


def desert():
    rng = random.Random(23)
    defs = {"soft": blur(9), "soft20": blur(20), "black": BLACK,
            "sand": rad(W / 2, 1000, 1500, "0 #b3a5c9, .4 #9488b8, .72 #5f5a98, 1 #2c2a66"), "dark": rad(W / 2, H / 2, 1480, "0 #0e0c34 0, .6 #0e0c34 0, .95 #0e0c34 .75, 1 #0e0c34 .85"),
            "lamp": box_rad(.5, .5, .5, "0 #ffd88a .85, .35 #ffb04a .4, 1 #ff9a2a 0"), "cool": box_rad(.5, .5, .5, "0 #8afcff .6, .4 #3ad0ff .28, 1 #2aa0ff 0"),
            "clay": lin(-50, -50, 50, 60, "0 #ffb48a, .5 #d06a5a, 1 #7a2f5a"), "rock": lin(-50, -70, 50, 90, "0 #d8d2f4, .5 #8a84c0, 1 #46427e"),
            "soft3": blur(3), "dune": box_lin(0, 0, 0, 1, "0 #5a5290 .42, .6 #5a5290 0")}
    s = f'<rect width="{W}" height="{H}" fill="url(#sand)"/>'
    dunes = ""                                              # crests in moonlight, each with its dark side
    for i in range(11):
        y = i * 250 + rng.uniform(-40, 40)
        w = [rng.uniform(-70, 70) for _ in range(5)]
        crest = f"M-40 {y:.0f}" + "".join(f"S{x - 150} {y + w[k] - 30:.0f} {x} {y + w[k]:.0f}" for k, x in enumerate((260, 560, 880, 1180, 1490)))
        dunes += path(crest + f"V{y + 190:.0f}H-40Z", "url(#dune)") + path(crest, "none", 'stroke="#f0e4f4" stroke-opacity=".4" stroke-width="7"')
    s += f'<g filter="url(#soft3)">{dunes}</g>'
    for _ in range(46):
        x, y, l = rng.uniform(150, 1200), rng.uniform(330, 2200), rng.uniform(50, 130)
        s += path(f"M{x:.0f} {y:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "none", f'stroke="#6a6298" stroke-opacity="{rng.uniform(.25, .5):.2f}" stroke-width="6" stroke-linecap="round"')
    for _ in range(60):
        x, y, r = rng.uniform(100, 1340), rng.uniform(200, 2360), rng.uniform(5, 12)
        s += ellipse(x + 3, y + 4, r, r * .8, "#3a3470", 'fill-opacity=".5"') + ellipse(x, y, r, r * .75, "#cfc6e6", 'fill-opacity=".8"')
    for x0, step in ((196, 0), (1244, 1)):                  # stones along both sides
        y = 300
        while y < 2300:
            r = rng.uniform(34, 78)
            x = x0 + (-1 if step == 0 else 1) * rng.uniform(10, 70)
            s += stone(rng, x, y, r, r * .8, "#a49cd0", "#5c5698", "#2a2660")
            y += r * 1.9 + rng.uniform(0, 40)
    things = {"c": cactus, "l": lantern, "j": jar, "k": crystal, "o": column}
    for kind, x, y, k in (("c", 1240, 760, 1.05), ("j", 214, 980, .9), ("c", 182, 1420, 1.25), ("l", 1246, 1180, .85),
                          ("k", 190, 1840, 1.1), ("o", 1270, 1640, 1.25), ("j", 1230, 1960, 1), ("l", 250, 2200, .85), ("c", 1200, 2130, 1)):
        s += f'<g transform="translate({x} {y}) scale({k})">{things[kind]()}</g>'
    for y0, y1 in ((40, 262), (2335, 2600)):                # ruins that only tall phones show, from the far ones to the near ones
        rocks = [(y0 + (y1 - y0) * i / 33, i * 457 % W) for i in range(34)]
        for i, (y, x) in enumerate(rocks):
            r = rng.uniform(52, 78)
            s += stone(rng, x, y, r, r * .72, *(("#8c84bc", "#4a4688"), ("#a49cd0", "#5c5698"))[i % 2], "#2a2660")
            if i % 5 == 2 and y > H / 2:
                s += f'<g transform="translate({x + 70} {y - 10:.0f}) scale(.8)">{things["ckoclkj"[i // 5]]()}</g>'
    s += f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    Sheet("MapBgs", defs).part("Desert", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    dunes, things = wide_dunes(random.Random(5), H)
    Sheet("MapBgs", defs).side("Desert", beside(defs, "sand") + dunes, things, beside(defs, "dark"), soft=120)
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Desert_Cactus", -80, -116, 170, 216, cactus())
    sheet.part("Desert_Lantern", -150, -140, 300, 300, lantern())
    sheet.part("Desert_Jar", -72, -70, 150, 164, jar())
    sheet.part("Desert_Crystal", -130, -120, 260, 260, crystal())
    sheet.part("Desert_Column", -76, -86, 170, 206, column())


def desert_path():
    defs = {"bed": lin(0, 8, 0, 136, "0 #120f38 0, .07 #120f38 .55, .13 #252050, .24 #3f3870, .5 #544c86, .76 #3f3870, .87 #252050, .93 #120f38 .55, 1 #120f38 0"),
            "gold": lin(0, 0, 0, 14, "0 #ffe9a0, .5 #eba83c, 1 #9a5a18")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>'
    for x in (0, 64, 128, 192, 256):
        s += path(f"M{x} 32V112", "none", 'stroke="#4a4480" stroke-opacity=".6" stroke-width="4"')
    for x in (32, 96, 160, 224):
        s += path(f"M{x - 9} 72L{x} 63L{x + 9} 72L{x} 81Z", "#8a80b8", 'fill-opacity=".45"')
    for y in (12, 118):
        s += f'<rect y="{y - 2}" width="256" height="18" fill="#2a1a3c"/><g transform="translate(0 {y})"><rect width="256" height="14" fill="url(#gold)"/></g>'
        for x in (16, 48, 80, 112, 144, 176, 208, 240):
            s += path(f"M{x - 9} {y + 7}L{x} {y + 1}L{x + 9} {y + 7}L{x} {y + 13}Z", "#7a3a18") + path(f"M{x - 6} {y + 7}L{x} {y + 3}L{x + 6} {y + 7}L{x} {y + 11}Z", "#5ff2ff")
    strip("Desert", 144, defs, s)


def deep_space(defs, rng, h):
    """Beside it: clouds of light and stars, but no planet."""
    s = ""
    for i, (x, y, rx, ry, turn, colour, o) in enumerate(((560, 700, 400, 190, -32, "#2f9ae0", .4), (880, 1330, 420, 200, -32, "#b04ad8", .45), (600, 1950, 400, 180, -28, "#4ae0d0", .25))):
        defs[f"haze{i}"] = box_rad(.5, .5, .5, f"0 {colour} {o}, .5 {colour} {o * .45:.2f}, .8 {colour} {o * .1:.3f}, 1 {colour} 0")
        s += f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="url(#haze{i})" transform="rotate({turn} {x} {y})"/>'
    for _ in range(260):
        s += circle(round(rng.uniform(0, W)), round(rng.uniform(0, h)), round(rng.uniform(1, 4.2), 1), rng.choice(("#fff", "#fff", "#ffe9a0", "#a0e6ff")), f'fill-opacity="{rng.uniform(.3, .9):.2f}"')
    return s


def galaxy():
    """The place of a space quest: deep sky around a calm middle."""
    rng = random.Random(31)
    defs = {"sky": rad(W / 2, H * .45, 1500, "0 #3a2f8a, .4 #2a1f6e, .75 #1a1250, 1 #0a0828"),
            "ring": lin(-130, -60, 130, 60, "0 #fff0c0, .5 #ffb86a, 1 #c05a8a"), "warm": rad(-26, -30, 150, "0 #ffe0b0, .4 #ff9a6a, .8 #c03a78, 1 #5a1458"),
            "cool": rad(-20, -24, 120, "0 #d0fff4, .4 #4ad0d8, .8 #1f6ac0, 1 #142a78"), "moon": rad(-14, -18, 90, "0 #fff, .5 #d8d2f4, 1 #6a62a8")}
    s = f'<rect width="{W}" height="{H}" fill="url(#sky)"/>'
    clouds = ((420, 620, 760, 260, -32, "#b04ad8", .5), (1050, 1500, 820, 290, -32, "#2f9ae0", .45), (640, 2080, 700, 240, -28, "#e05aa8", .38), (1080, 460, 520, 210, -36, "#4ae0d0", .3))
    haze = ""
    for i, (x, y, rx, ry, turn, colour, o) in enumerate(clouds):
        defs[f"cloud{i}"] = box_rad(.5, .5, .5, f"0 {colour} {o}, .5 {colour} {o * .45:.2f}, 1 {colour} 0")
        haze += f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="url(#cloud{i})" transform="rotate({turn} {x} {y})"/>'
    s += haze
    for _ in range(330):
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        middle = SAFE[0] + 130 < x < SAFE[2] - 130 and SAFE[1] + 150 < y < SAFE[3] - 150
        s += circle(round(x), round(y), round(rng.uniform(1, 2.6 if middle else 4.6), 1), rng.choice(("#fff", "#fff", "#ffe9a0", "#a0e6ff")), f'fill-opacity="{rng.uniform(.3, .6 if middle else 1):.2f}"')
    for x, y, r in ((250, 900, 16), (1200, 980, 20), (1150, 2150, 17), (300, 2010, 14), (720, 380, 13)):
        s += path(f"M{x} {y - r * 2}Q{x} {y} {x + r * 2} {y}Q{x} {y} {x} {y + r * 2}Q{x} {y} {x - r * 2} {y}Q{x} {y} {x} {y - r * 2}Z", "#fff", 'fill-opacity=".9"')
    planet = circle(0, 0, 118, "#3a0c48") + circle(0, 0, 112, "url(#warm)") + path("M-100 -34Q0 6 108 -26M-110 14Q0 56 110 20", "none", 'stroke="#fff" stroke-opacity=".22" stroke-width="16" stroke-linecap="round"')
    s += f'<g transform="translate(1190 2080) scale(1.1)"><ellipse rx="206" ry="46" fill="none" stroke="#3a0c48" stroke-width="34" transform="rotate(-18)"/><ellipse rx="206" ry="46" fill="none" stroke="url(#ring)" stroke-width="22" transform="rotate(-18)"/>{planet}' \
        + '<path d="M-196 64A206 46 -18 0 0 196 -64" fill="none" stroke="#3a0c48" stroke-width="34"/><path d="M-196 64A206 46 -18 0 0 196 -64" fill="none" stroke="url(#ring)" stroke-width="22"/></g>'
    s += f'<g transform="translate(240 470)">{circle(0, 0, 88, "#0c1a50")}{circle(0, 0, 82, "url(#cool)")}{path("M-60 -20Q-10 -50 40 -30Q20 0 -30 0Z M-20 40Q30 20 62 36Q30 66 -10 62Z", "#c8ffd0", """fill-opacity=".55" """)}</g>'
    s += f'<g transform="translate(215 1740)">{circle(0, 0, 60, "#2c2660")}{circle(0, 0, 55, "url(#moon)")}{circle(-16, 10, 12, "#8a82c0")}{circle(20, -14, 8, "#8a82c0")}{circle(14, 26, 7, "#8a82c0")}</g>'
    Sheet("MapBgs", defs).part("Galaxy", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    Sheet("MapBgs", defs).side("Galaxy", beside(defs, "sky") + deep_space(defs, random.Random(5), H), soft=LAP)


def galaxy_path():
    """A bridge of light."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #0a0828 0, .07 #0a0828 .5, .13 #1c1258, .3 #33257e, .5 #4a37a0, .7 #33257e, .87 #1c1258, .93 #0a0828 .5, 1 #0a0828 0"), "light": lin(0, 0, 0, 12, "0 #e0ffff, .5 #4ad8ff, 1 #2a6ae0")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>'
    for x, y, r in ((20, 52, 2.5), (58, 92, 3), (92, 60, 2), (130, 98, 2.5), (166, 48, 3), (204, 84, 2), (236, 62, 2.5)):
        s += circle(x, y, r, "#d0e6ff", 'fill-opacity=".8"')
    for y in (13, 119):
        s += f'<rect y="{y - 5}" width="256" height="22" fill="#4ad8ff" fill-opacity=".28"/><g transform="translate(0 {y})"><rect width="256" height="12" fill="url(#light)"/></g>'
        s += "".join(f'<rect x="{x}" y="{y + 2}" width="20" height="8" rx="4" fill="#fff"/>' for x in (22, 86, 150, 214))
    strip("18_Tex_Galaxy", 144, defs, s)


PLACES = {"Jungle": (jungle, jungle_path), "Beach": (beach, beach_path), "Desert": (desert, desert_path), "Galaxy": (galaxy, galaxy_path)}


def main():
    for name in sys.argv[1:] or PLACES:
        for draw in PLACES[name]:
            draw()


if __name__ == "__main__":
    main()
