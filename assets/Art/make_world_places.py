#!/usr/bin/env python3
"""Draws the worlds and their paths: python3 assets/Art/make_world_places.py [Jungle Beach Desert]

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


def jungle():
    rng = random.Random(4)
    shades = {  # far to near
        "1": ("#2f8f5b", "#1f7050", "#8fdc8c"), "2": ("#58b94c", "#35923f", "#c8f08a"), "3": ("#86d44f", "#55ad3c", "#e4fba0"),
        "0": ("#0f4b44", "#0b3c3c", "#1b6a58")}
    defs = {"soft": blur(9), "soft20": blur(20), "soft60": blur(60),
            "ground": rad(W / 2, H * .47, 1500, "0 #d3c490, .45 #b9b07a, .75 #8fa068, 1 #4f7a55"),
            "glow": rad(560, 900, 900, "0 #fff3c0 .55, 1 #fff3c0 0"),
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
            tone = rng.choice(("#d9cc9c", "#cfc592", "#e0d3a6", "#c6c08c"))
            s += path(q, "#7f8a58", 'fill-opacity=".35" transform="translate(4 7)" stroke="#7f8a58" stroke-opacity=".35" stroke-width="16" stroke-linejoin="round"') \
                + path(q, tone, f'stroke="{tone}" stroke-width="16" stroke-linejoin="round" opacity="{.62 - min(.4, d * .25):.2f}"')
    for _ in range(34):                                     # moss between the stones
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        s += path(blob(rng, x, y, rng.uniform(30, 110), rng.uniform(24, 70), .25), "#7fa35a", f'fill-opacity="{rng.uniform(.18, .4):.2f}"')
    s += f'<rect width="{W}" height="{H}" fill="url(#glow)"/>'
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
    s += ring("0", 70, -335, 1.1, 1.7)
    s += f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    defs["black"] = '<filter id="ID"><feColorMatrix values="0 0 0 0 .05 0 0 0 0 .12 0 0 0 0 .16 0 0 0 1 0"/></filter>'
    Sheet("Worlds", defs).part("Jungle_Back", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')


# ---- paths: strips that repeat along x, the chain's middle at half height
def strip(name, height, defs, shapes, width=256):
    Sheet("Path", defs).part(name, 0, 0, width, height, shapes, 'data-own="1"')


def blocks(rng, y, h, length, width, tones, line, light):
    """A row of stones that fits the strip's end to its start."""
    out, x = "", 0
    while x < width:
        l = length if x + 1.6 * length < width else width - x
        t = rng.choice(tones)
        out += f'<rect x="{x + 1.5:g}" y="{y}" width="{l - 3:g}" height="{h}" rx="5" fill="{t}" stroke="{line}" stroke-width="3"/>' \
            + f'<rect x="{x + 6:g}" y="{y + 3}" width="{l - 12:g}" height="3.5" rx="1.700" fill="{light}" fill-opacity=".7"/>'
        x += l
    return out.replace("1.700", "1.7")


def jungle_path():
    rng = random.Random(2)
    defs = {"bed": lin(0, 8, 0, 136, "0 #2b2a1c 0, .06 #2b2a1c .5, .12 #3f3f2a, .2 #6a6544, .5 #857d55, .8 #6a6544, .88 #3f3f2a, .94 #2b2a1c .5, 1 #2b2a1c 0")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>'
    for x, y, r in ((30, 56, 5), (74, 92, 4), (120, 50, 3.5), (150, 84, 6), (196, 62, 4), (226, 96, 3)):
        s += ellipse(x, y + 2, r, r * .7, "#4d492f", 'fill-opacity=".6"') + ellipse(x, y, r, r * .7, "#a59a6c", 'fill-opacity=".8"')
    tones = ("#d8cb9e", "#cbbd8d", "#e3d7ae", "#bdb384")
    s += blocks(rng, 12, 15, 52, 256, tones, "#5b5636", "#fff8d8") + blocks(rng, 117, 15, 60, 256, tones, "#5b5636", "#fff8d8")
    for x, y in ((48, 14), (150, 12), (214, 130), (92, 131)):
        s += path(f"M{x - 14} {y + 4}q6 -12 14 -8q12 -6 14 6q-14 8 -28 2Z", "#6fae45", 'fill-opacity=".95"')
    strip("Jungle_Line", 144, defs, s)


PLACES = {"Jungle": (jungle, jungle_path)}


def main():
    for name in sys.argv[1:] or PLACES:
        for draw in PLACES[name]:
            draw()


if __name__ == "__main__":
    main()
