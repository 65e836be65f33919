#!/usr/bin/env python3
"""Draws the coral reef, levels 41 to 50: python3 assets/Art/make_world_seabed.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, way
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
CORALS = {"1": ("#ffc0dc", "#ff6fae", "#c8307c", "#6c1048"), "2": ("#ffdca0", "#ff9a3c", "#d85a1c", "#7a2410"), "3": ("#e4c0ff", "#a86af4", "#6830bc", "#34105c"), "4": ("#ffb4a4", "#fa5a5a", "#bc2448", "#5c0c2c"), "0": ("#2c6cac", "#1c4c90", "#123470", "#0a2050")}
WEEDS = {"1": ("#8cf0b0", "#2cb88c", "#0f7c74", "#064048"), "2": ("#d0f480", "#7cc83c", "#388c3c", "#10482c"), "0": ("#1c6c98", "#124c80", "#0c3464", "#082048")}


def coral(c):
    """Branches from 0,0 towards -y, about 200 long."""
    light, body, deep, edge = c
    arms = "M0 0C-4 -50 4 -90 -2 -186M0 -40C-30 -60 -46 -90 -50 -150M-34 -86C-56 -96 -72 -112 -80 -138M0 -60C30 -76 46 -104 48 -164M30 -96C54 -104 70 -122 76 -150M-2 -120C-16 -134 -22 -152 -24 -174"
    tips = "".join(circle(x, y, 5, light) for x, y in ((-2, -186), (-50, -150), (-80, -138), (48, -164), (76, -150), (-24, -174)))
    return stroke(arms, edge, 32) + stroke(arms, deep, 22) + stroke(arms, body, 16, 'transform="translate(-2 -1)"') + stroke(arms, light, 5, 'transform="translate(-5 -2)" stroke-opacity=".75"') + tips


def fan(c):
    """A flat coral like a leaf of lace."""
    light, body, deep, edge = c
    shape = "M0 0C-30 -20 -96 -50 -92 -118C-88 -176 -40 -204 0 -200C44 -204 92 -170 92 -116C92 -50 30 -20 0 0Z"
    ribs = "M0 -4V-190M0 -40L-60 -150M0 -40L62 -150M0 -20L-82 -108M0 -20L84 -108M-30 -95L-34 -184M32 -96L36 -184M-52 -76L-88 -136M54 -76L88 -136"
    return path(shape, body, f'stroke="{edge}" stroke-width="8" {LINE}') + path("M-20 -30C-70 -60 -84 -90 -80 -124C-74 -168 -36 -190 -4 -190L-2 -60Z", light, 'fill-opacity=".35"') + stroke(ribs, deep, 7, 'stroke-opacity=".75"') + stroke("M-60 -74Q0 -40 60 -74M-78 -116Q0 -66 78 -116M-66 -154Q0 -104 66 -154", deep, 5, 'stroke-opacity=".5"')


def weed(c):
    light, body, deep, edge = c
    blade = lambda x, h, b: path(f"M{x - 11} 0C{x - 40} {-h * .3:.0f} {x + 26} {-h * .5:.0f} {x - 10 + b} {-h}C{x + 44 + b * .4:.0f} {-h * .55:.0f} {x - 8} {-h * .34:.0f} {x + 13} 0Z", body, f'stroke="{edge}" stroke-width="6" {LINE}') \
        + path(f"M{x - 7} -6C{x - 32} {-h * .32:.0f} {x + 28} {-h * .5:.0f} {x - 8 + b} {-h * .94:.0f}C{x + 14} {-h * .55:.0f} {x - 24} {-h * .34:.0f} {x - 1} -4Z", light, 'fill-opacity=".6"')
    return blade(-30, 150, -14) + blade(30, 168, 12) + blade(0, 212, 0)


def tubes(c):
    """An anemone: many soft fingers."""
    light, body, deep, edge = c
    out = ""
    for a, l in ((-62, 78), (62, 78), (-42, 100), (42, 100), (-22, 114), (22, 114), (0, 118)):
        x, y = l * math.sin(math.radians(a)), -l * math.cos(math.radians(a))
        d = f"M{x * .16:.0f} 0Q{x * .3:.0f} {y * .7:.0f} {x:.0f} {y:.0f}"
        out += stroke(d, edge, 30) + stroke(d, body, 19) + stroke(d, light, 6, 'transform="translate(-4 0)" stroke-opacity=".8"') + circle(round(x), round(y), 8, light)
    return out + path("M-46 -10Q0 -34 46 -10Q40 22 0 22T-46 -10Z", deep, f'stroke="{edge}" stroke-width="7" {LINE}')


DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": '<filter id="ID"><feColorMatrix values="0 0 0 0 .02 0 0 0 0 .1 0 0 0 0 .3 0 0 0 1 0"/></filter>',
    "pearl": box_rad(.35, .3, .8, "0 #ffffff, .5 #fff0f8, 1 #d0a8d0"), "shellA": lin(-60, -60, 60, 60, "0 #fff0f8, .45 #ffa8d0, 1 #b04c94"), "shellB": lin(-60, 0, 60, 60, "0 #ffe0f0, .5 #e87cb8, 1 #8c347c"), "inside": lin(0, -40, 0, 20, "0 #ffe8f4, 1 #e89cc8"),
    "iron": lin(-60, -80, 60, 80, "0 #c8e0ec, .45 #6c94ac, 1 #2c4c6c"), "clay": lin(-50, -50, 50, 60, "0 #ffd0a0, .5 #e0905c, 1 #8c4438"), "rock": lin(-50, -60, 50, 60, "0 #8cc4dc, .5 #4884ac, 1 #1c4c80"),
    "glow": box_rad(.5, .5, .5, "0 #fff0ff .8, .4 #ffc0f0 .35, 1 #ffa0f0 0"), "puff": rad(-14, -16, 74, "0 #fff6b0, .5 #ffd03c, 1 #e08c1c")}
for key, colours in CORALS.items():
    DEFS |= {"coral" + key: group(coral(colours)), "fan" + key: group(fan(colours)), "tubes" + key: group(tubes(colours))}
for key, colours in WEEDS.items():
    DEFS["weed" + key] = group(weed(colours))


def shade(rx, ry=18, y=50):
    return ellipse(6, y, rx, ry, "#04204c", 'fill-opacity=".45" filter="url(#soft)"')


def clam():
    """Open, with a pearl."""
    fan_ = lambda y, s: f"M-66 {y}C-76 {y - s * 30} -60 {y - s * 66} -34 {y - s * 62}C-22 {y - s * 80} 22 {y - s * 80} 34 {y - s * 62}C60 {y - s * 66} 76 {y - s * 30} 66 {y}Q0 {y + s * 14} -66 {y}Z"
    return circle(0, 0, 120, "url(#glow)") + shade(78) + path(fan_(0, 1), "url(#shellA)", f'stroke="#5c1c54" stroke-width="7" {LINE}') + path("M-54 -4C-60 -28 -46 -50 -30 -48C-18 -62 18 -62 30 -48C46 -50 60 -28 54 -4Q0 8 -54 -4Z", "url(#inside)") \
        + stroke("M-24 -8L-38 -44M0 -6V-56M24 -8L38 -44", "#d070a8", 5, 'stroke-opacity=".6"') + path("M-66 10Q0 -12 66 10C64 40 36 54 0 54S-64 40 -66 10Z", "url(#shellB)", f'stroke="#5c1c54" stroke-width="7" {LINE}') + stroke("M-34 16L-24 42M0 12V48M34 16L24 42", "#5c1c54", 5, 'stroke-opacity=".4"') \
        + circle(0, 2, 21, "#8c5c94") + circle(0, 2, 17, "url(#pearl)") + circle(-5, -4, 5, "#fff")


def anchor():
    d = "M0 -56V62M-34 -30H34M-62 20Q-56 66 0 66T62 20"
    return shade(74, 16, 74) + f'<g transform="rotate(16)">' + stroke(d, "#142c4c", 27) + stroke(d, "url(#iron)", 15) + "".join(path(f"M{s * 62} 2L{s * 42} 32H{s * 80}Z", "#6c94ac", f'stroke="#142c4c" stroke-width="6" {LINE}') for s in (-1, 1)) \
        + circle(0, -72, 18, "none", 'stroke="#142c4c" stroke-width="18"') + circle(0, -72, 18, "none", 'stroke="#a8c8dc" stroke-width="8"') + "</g>" + stroke("M20 -74C60 -60 30 -20 66 -6S80 40 60 60", "#5c3a1c", 12) + stroke("M20 -74C60 -60 30 -20 66 -6S80 40 60 60", "#e8c48a", 6)


def amphora():
    return shade(60, 15, 66) + '<g transform="rotate(-14)">' + stroke("M-26 -44C-62 -50 -58 -4 -40 4M26 -44C62 -50 58 -4 40 4", "#54241c", 17) + stroke("M-26 -44C-62 -50 -58 -4 -40 4M26 -44C62 -50 58 -4 40 4", "#e0905c", 7) \
        + path("M-24 -66H24Q30 -60 24 -50Q18 -40 28 -26C56 4 44 44 14 68H-14C-44 44 -56 4 -28 -26Q-18 -40 -24 -50Q-30 -60 -24 -66Z", "url(#clay)", f'stroke="#54241c" stroke-width="7" {LINE}') + stroke("M-40 2H40M-38 26H38", "#ffe0b0", 6) + stroke("M-32 14q8 -10 16 0t16 0t16 0t16 0", "#54241c", 4) + ellipse(0, -63, 18, 5, "#3c1410") \
        + stroke("M-28 -12Q-24 -22 -18 -28", "#fff", 6, 'stroke-opacity=".7"') + "</g>" + f'<g transform="translate(44 50) scale(.34)">{starfish("#ffe3b8", "#ff8a4a", "#b8402a")}</g>'


def puffer():
    """A fish that has swallowed too much water."""
    spikes = "".join(f'<g transform="rotate({a})">' + path("M-9 -46L0 -68L9 -46Z", "#ffe48a", f'stroke="#7c4408" stroke-width="5" {LINE}') + "</g>" for a in range(0, 360, 30))
    return shade(52, 12, 78) + path("M44 0L78 -22Q70 0 78 22Z", "#f0a030", f'stroke="#7c4408" stroke-width="6" {LINE}') + spikes + circle(0, 0, 51, "url(#puff)", 'stroke="#7c4408" stroke-width="7"') + ellipse(-6, 24, 34, 20, "#fff8dc", 'fill-opacity=".85"') \
        + "".join(circle(x, -10, 14, "#fff", 'stroke="#7c4408" stroke-width="4"') + circle(x - 2, -8, 7, "#2a1238") + circle(x - 5, -11, 2.6, "#fff") for x in (-26, 12)) + ellipse(-8, 16, 8, 6, "#8c2c3c", 'stroke="#7c4408" stroke-width="4"') + path("M20 10Q40 0 44 18Q34 28 20 20Z", "#ffb83c", f'stroke="#7c4408" stroke-width="5" {LINE}')


def garden():
    """Corals that grow on a stone."""
    return shade(86, 18, 46) + use("coral1", -34, 26, -16, .52) + use("weed2", 44, 24, 8, .5) + use("fan3", 8, 24, 4, .44) + path("M-70 30C-66 2 -30 4 -14 12C10 -4 62 2 70 32Q40 54 0 52T-70 30Z", "url(#rock)", f'stroke="#0c2c5c" stroke-width="7" {LINE}') + stroke("M-52 22Q-40 12 -22 18", "#fff", 5, 'stroke-opacity=".6"') + use("tubes2", 40, 36, 10, .34) + use("tubes4", -44, 40, -12, .3)


THINGS = {"c": clam, "a": anchor, "j": amphora, "p": puffer, "g": garden}


def net(rng, width, height, size, colour, low, high):
    """Light that the waves throw on the ground: a net of bent lines."""
    cols, rows = round(width / size), round(height / size)
    at = {}
    for j in range(rows):
        for i in range(-1, cols + 2):
            at[i, j] = (i + (j % 2) * .5 + rng.uniform(-.26, .26)) * size, (j + rng.uniform(-.26, .26)) * size
    spot = lambda i, j: (at[i, j % rows][0], at[i, j % rows][1] + (j // rows) * height)
    s = ""
    for j in range(rows):
        for i in range(-1, cols + 1):
            x, y = spot(i, j)
            for a, b in ((i + 1, j), (i + (j % 2), j + 1)):
                u, v = spot(a, b)
                s += stroke(f"M{x:.0f} {y:.0f}Q{(x + u) / 2 + rng.uniform(-18, 18):.0f} {(y + v) / 2 + rng.uniform(-18, 18):.0f} {u:.0f} {v:.0f}", colour, round(rng.uniform(4, 11), 1), f'stroke-opacity="{rng.uniform(low, high):.2f}"')
    return s


def sand(rng, x0, x1, height):
    s = ""
    for _ in range(int(height / 44)):
        x, y, l = rng.uniform(x0, x1 - 100), rng.uniform(0, height), rng.uniform(50, 130)
        s += stroke(f"M{x:.0f} {y:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "#2c7ca4", 6, f'stroke-opacity="{rng.uniform(.25, .5):.2f}"') + stroke(f"M{x:.0f} {y + 7:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "#c8fff4", 4, 'stroke-opacity=".35"')
    for _ in range(int(height / 34)):
        x, y, r = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(4, 11)
        s += ellipse(round(x + 2), round(y + 4), r, r * .8, "#0c3c6c", 'fill-opacity=".4"') + ellipse(round(x), round(y), r, r * .75, rng.choice(("#d0f0e8", "#a8dce0", "#ffc8d8", "#ffe0b0")), 'fill-opacity=".9"')
    return s


def bubbles(rng, n, width, height):
    return "".join(circle(round(x), round(y), r, "#d8fffa", 'fill-opacity=".16" stroke="#e8fffc" stroke-opacity=".75" stroke-width="3"') + circle(round(x - r * .35), round(y - r * .4), round(r * .22, 1), "#fff", 'fill-opacity=".9"')
                   for x, y, r in ((rng.uniform(0, width), rng.uniform(0, height), round(rng.uniform(7, 22))) for _ in range(n)))


def reef(rng, h, size=168):
    """Beside it: corals grow on the open ground, here and there."""
    hedge, gardens = "", ""
    for kinds, step, reach in ((("coral0", "weed0"), 44, .78), (("coral1", "weed1", "coral2", "tubes1", "coral3", "weed2", "fan3", "coral4"), 74, .66)):
        for y in range(0, round(h), step):
            turn, k = rng.uniform(-100, 100), reach * rng.uniform(.85, 1.1)
            hedge += use(rng.choice(kinds), 180 - 90 * k * math.sin(math.radians(turn)) + rng.uniform(-20, 20), y, turn, k, rng.choice((-1, 1)))
    for x, y in scattered(rng, 470, MIRROR - 190, h, 330, .9, along(rng, h, 400, MIRROR, MIRROR)):
        gardens += "".join(use(rng.choice(("coral1", "fan1", "coral2", "tubes1", "coral3", "weed2", "fan3", "tubes2", "tubes3", "coral4", "weed1")), x + dx, y + rng.uniform(-16, 16), dx * .5 + rng.uniform(-14, 14), rng.uniform(.5, .78), rng.choice((-1, 1))) for dx in (-84, 84, -44, 46, 0))
    return f'<g filter="url(#soft3)">{net(rng, W, h, size, "#d8fff4", .12, .34)}</g>' + sand(rng, 120, W - 120, h), gardens + hedge


def background():
    rng = random.Random(51)
    defs = DEFS | {"sea": rad(600, 1000, 1500, "0 #8cdcd4, .3 #5cbcc8, .58 #3090b8, .82 #185c98, 1 #0c3470"), "sun": rad(560, 780, 900, "0 #f0fff0 .55, 1 #c8fff4 0"),
                   "dark": rad(W / 2, H / 2, 1500, "0 #06204c 0, .62 #06204c 0, .95 #06204c .7, 1 #06204c .8"), "beam": lin(0, 0, 0, H * .8, "0 #f0fff8 .26, 1 #f0fff8 0")}
    s = f'<rect width="{W}" height="{H}" fill="url(#sea)"/>' + f'<g filter="url(#soft3)">{net(rng, W, H, 168, "#d8fff4", .12, .34)}</g>' + sand(rng, 190, 1250, H) + f'<rect width="{W}" height="{H}" fill="url(#sun)"/>'
    s += "".join(path(f"M{x} -20L{x + w} -20L{x + w * 1.7 + d} {H}L{x + d - w * .6:.0f} {H}Z", "url(#beam)") for x, w, d in ((300, 90, -160), (560, 150, -60), (860, 70, 60), (1040, 120, 160)))
    for x, y, k, t in ((420, 620, 1, 8), (480, 670, .8, 8), (1010, 1680, 1, 188), (950, 1730, .8, 188), (1040, 1750, .7, 188)):  # shadows of fish above
        s += f'<g transform="translate({x} {y}) rotate({t}) scale({k})" filter="url(#soft3)">' + path("M-44 0C-26 -24 16 -24 36 0L62 -18Q54 0 62 18L36 0C16 24 -26 24 -44 0Z", "#0c4478", 'fill-opacity=".3"') + "</g>"

    def ring(kinds, spacing, depth, lo, hi, jitter=30):
        return "".join(use(rng.choice(kinds), x, y, a, rng.uniform(lo, hi), rng.choice((-1, 1))) for x, y, a in edge_points(rng, spacing, depth, jitter))
    for kinds, spacing, depth, lo, hi, o, f in ((("coral0", "weed0", "coral0"), 60, -180, 1.0, 1.3, .35, "soft20"), (("coral1", "weed1", "coral2", "tubes1", "coral3", "weed2", "fan3", "coral4"), 84, -196, .85, 1.15, .45, "soft20"),
                                                (("tubes2", "coral4", "tubes3", "weed2", "fan1", "coral1", "tubes4"), 124, -216, .68, .95, .45, "soft")):
        one = ring(kinds, spacing, depth, lo, hi)
        s += f'<g transform="translate(10 26)" opacity="{o}" filter="url(#{f})"><g filter="url(#black)">{one}</g></g>{one}'
    for kind, x, y, k in (("j", 1210, 1040, .95), ("a", 236, 1180, 1), ("p", 1190, 1500, .8), ("c", 240, 1720, .9), ("g", 1196, 2080, 1.15), ("j", 246, 2130, .9), ("p", 236, 830, .62)):
        s += f'<g transform="translate({x} {y}) scale({k})">{THINGS[kind]()}</g>'
    s += ring(("coral0", "weed0", "coral0"), 80, -430, 1.2, 1.7) + bubbles(rng, 34, W, H) + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    Sheet("MapBgs", defs).part("Seabed", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    lying, standing = reef(random.Random(5), H)
    Sheet("MapBgs", defs).side("Seabed", beside(defs, "sea") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Seabed_Clam", -122, -122, 244, 244, clam())
    sheet.part("Seabed_Anchor", -100, -112, 200, 212, anchor())
    sheet.part("Seabed_Jar", -84, -84, 172, 178, amphora())
    sheet.part("Seabed_Puffer", -84, -82, 176, 184, puffer())
    sheet.part("Seabed_Corals", -112, -98, 224, 172, garden())


def strip_of_pearls():
    """Deep blue ground between shells and pearls."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #081c4c 0, .06 #081c4c .5, .13 #122458, .25 #1c3470, .5 #284484, .75 #1c3470, .87 #122458, .94 #081c4c .5, 1 #081c4c 0"), "rim": lin(0, 0, 0, 18, "0 #ffe8f4, .45 #f49cc4, 1 #a84c8c"), "pearl": box_rad(.35, .3, .8, "0 #ffffff, .5 #fff4e8, 1 #e0b8a8")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + stroke("M0 56q16 -10 32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0M0 90q16 10 32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0", "#7ca8f0", 4, 'stroke-opacity=".32"')
    s += "".join(circle(x, y, r, "#a8d0ff", 'fill-opacity=".35"') for x, y, r in ((28, 74, 4), (84, 66, 3), (122, 78, 5), (178, 70, 3), (220, 76, 4)))
    for y in (9, 117):
        s += f'<rect y="{y - 2}" width="256" height="22" fill="#4c1448"/><g transform="translate(0 {y})"><rect width="256" height="18" fill="url(#rim)"/></g>'
        s += "".join(stroke(f"M{x} {y + 2}v14", "#a84c8c", 3, 'stroke-opacity=".6"') for x in range(8, 256, 16))
        s += "".join(circle(x, y + 9, 12, "#4c1448") + circle(x, y + 9, 9, "url(#pearl)") + circle(x - 3, y + 6, 2.6, "#fff") for x in (32, 96, 160, 224))
    strip("Seabed", 144, defs, s)


def map_way():
    rng = random.Random(14)
    world.DEFS = DEFS | {"sea": lin(0, 0, W, 0, "0 #0c3c7c, .18 #2478ac, .34 #54b4c4, .5 #84d8d0, .66 #54b4c4, .82 #2478ac, 1 #0c3c7c"), "dark": lin(0, 0, W, 0, "0 #06204c .75, .13 #06204c .2, .25 #06204c 0, .75 #06204c 0, .87 #06204c .2, 1 #06204c .75")}
    s = f'<rect width="{W}" height="{world.P}" fill="url(#sea)"/>' + endless(f'<g filter="url(#soft3)">{net(rng, W, world.P, 163.4, "#d8fff4", .14, .36)}</g>', "net") + endless(sand(rng, 270, 1170, world.P), "ground1")
    # the way: pale sand between shells
    s += stroke(way(9), "#06305c", 112, 'stroke-opacity=".35"') + stroke(way(), "#b88c68", 100) + stroke(way(), "#ffe8c0", 88) + stroke(way(4), "#f8d8a4", 70)
    marks, y, i = "", 0.0, 0
    while y < world.P - 1:
        a = 2 * math.pi * (world.P - y) / world.TURN
        x, turn = W / 2 + world.SWING * math.sin(a), math.degrees(math.atan(world.SWING * 2 * math.pi / world.TURN * math.cos(a)))
        rim = lambda dx: circle(dx, 0, 11, "#8c5c74") + circle(dx, 0, 8, "#fff4f8") + circle(dx - 2, -3, 3, "#fff")
        marks += place(rim(-47) + rim(47) + ellipse(rng.uniform(-20, 20), 0, 8, 5, "#e0b078", 'fill-opacity=".7"'), x, y, 1, turn)
        step = 52 / math.hypot(1, world.SWING * 2 * math.pi / world.TURN * math.cos(a))
        y += step if y + step < world.P - 20 else world.P - y
    s += endless(marks, "marks")

    def growth(kinds, spacing, depth, lo, hi):
        out, y = "", 0.0
        while y < world.P:
            for x, a in ((depth, 78), (W - depth, -78)):
                out += use(rng.choice(kinds), x + rng.uniform(-34, 34), y + rng.uniform(-20, 20), a + rng.uniform(-36, 36), rng.uniform(lo, hi), rng.choice((-1, 1)))
            y += spacing
        return out
    for i, (kinds, spacing, depth, lo, hi, o) in enumerate(((("coral0", "weed0"), 56, 150, 1.0, 1.3, .4), (("coral1", "weed1", "coral2", "tubes1", "coral3", "weed2", "fan3", "coral4"), 76, 118, .9, 1.2, .45), (("tubes2", "coral4", "tubes3", "weed2", "fan1", "coral1", "tubes4"), 116, 96, .7, 1.0, .45))):
        one = growth(kinds, spacing, depth, lo, hi)
        s += endless(f'<g transform="translate(10 26)" opacity="{o}" filter="url(#soft20)"><g filter="url(#black)">{one}</g></g>{one}', f"growth{i}")
    things = ""
    for kind, x, y, k in (("g", 880, 230, .95), ("c", 740, 230, .7), ("p", 840, 350, .55), ("a", 520, 720, .85), ("j", 640, 740, .7), ("c", 570, 850, .65), ("g", 900, 1220, .95), ("j", 760, 1220, .75), ("p", 840, 1350, .6), ("c", 520, 1710, .75), ("g", 660, 1720, .8), ("a", 560, 1840, .6)):
        things += place(THINGS[kind](), x, y, k)
    s += endless(things, "things") + endless(growth(("coral0", "weed0"), 72, -120, 1.1, 1.5), "near") + endless(bubbles(rng, 26, W, world.P), "bubbles") + f'<rect width="{W}" height="{world.P}" fill="url(#dark)"/>'
    world.write("Seabed", s, "sea", reef(random.Random(6), world.P, 163.4))


def castle(k=1.0):
    """Towers of a sunken town."""
    tower = lambda x, w, h, c: path(f"M{x - w} 100L{x - w * .86:.0f} {-h}H{x + w * .86:.0f}L{x + w} 100Z", "url(#rock)", f'stroke="#0c2c5c" stroke-width="8" {LINE}') + path(f"M{x - w * 1.15:.0f} {-h}Q{x - w * .3:.0f} {-h - 30} {x} {-h - w * 2:.0f}Q{x + w * .3:.0f} {-h - 30} {x + w * 1.15:.0f} {-h}Q{x} {-h + 14} {x - w * 1.15:.0f} {-h}Z", c, f'stroke="#4c1448" stroke-width="8" {LINE}') \
        + circle(x, -h + 44, 13, "#0c2c5c") + circle(x, -h + 44, 9, "#ffe680")
    return tower(-84, 40, 40, "#ff8ac0") + tower(86, 40, 56, "#a878f4") + tower(0, 54, 96, "#ff9a4c") + path("M-26 100V56Q0 28 26 56V100Z", "#0c2c5c") + circle(0, 78, 15, "#ffe680", 'fill-opacity=".8"') + stroke("M-44 -20V20M-40 40V60", "#fff", 6, 'stroke-opacity=".35"')


def far_island():
    world.DEFS = dict(DEFS)
    c = lambda name, turn=0: lambda: use(name, 0, 0, turn)
    world.island("Seabed", "#8ce4d8", "#3094b4", "#0c3468", ("#6cc0d8", "#2c78ac", "#123c74"), (
        (c("weed1", -6), 190, 230, .9), (c("coral1", -10), 270, 220, .85), (c("fan3", 12), 650, 220, .85), (c("weed2", 8), 730, 240, .95), (castle, 450, 200, 1.05), (clam, 580, 330, .75), (c("tubes2"), 250, 320, .62), (garden, 690, 320, .8), (amphora, 370, 335, .6), (c("coral4", 14), 800, 270, .6)), 7)


def title():
    w, h = 1080, 720
    rng = random.Random(21)
    d = DEFS | {"sky": lin(0, 0, 0, 620, "0 #9cf4e8, .3 #3cbcd8, .7 #1c70b4, 1 #124c90"), "beam": lin(0, 0, 0, 600, "0 #ffffff .45, 1 #ffffff 0"), "far": lin(0, 300, 0, 600, "0 #2c88b8, 1 #1c609c"), "ground": lin(0, 540, 0, 720, "0 #ffe8bc, 1 #c89c74")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + "".join(path(f"M{x} -10H{x + 70}L{x + b + 130} 640H{x + b - 60}Z", "url(#beam)") for x, b in ((160, -160), (360, -60), (560, 0), (760, 90), (930, 190)))
    s += path("M0 470C90 380 170 440 260 400C360 350 420 430 540 410C680 380 760 430 860 380C960 350 1020 420 1080 400V720H0Z", "url(#far)")
    for x, y, k, f in ((250, 200, 1, 1), (310, 240, .8, 1), (205, 250, .7, 1), (850, 170, 1, -1), (800, 215, .75, -1), (900, 225, .7, -1)):
        s += f'<g transform="translate({x} {y}) scale({k * f} {k})">' + path("M36 0L66 -22Q56 0 66 22Z", "#ffb83c", f'stroke="#7c4408" stroke-width="5" {LINE}') + path("M-44 0C-26 -28 20 -28 42 0C20 28 -26 28 -44 0Z", "#ffd84a", f'stroke="#7c4408" stroke-width="5" {LINE}') + stroke("M-6 -16Q2 0 -6 16M14 -12Q20 0 14 12", "#fff", 6) + circle(-24, -4, 6, "#2a1238") + circle(-26, -6, 2.200, "#fff") + "</g>"
    s += f'<g transform="translate(540 470) scale(1.7)">{castle()}</g>' + path("M0 600C200 560 360 590 540 580C740 570 900 600 1080 570V720H0Z", "url(#ground)")
    for name, x, y, t, k in (("fan3", 60, 640, 6, 1.3), ("weed1", 170, 620, -4, 1.2), ("coral1", 270, 640, 4, 1.05), ("tubes2", 360, 650, 0, .8), ("coral2", 1010, 640, -6, 1.3), ("weed2", 910, 620, 6, 1.25), ("fan4", 810, 640, -8, .95), ("tubes3", 720, 650, 0, .75)):
        s += ellipse(x, y + 4, 80 * k, 14 * k, "#5c3c2c", 'fill-opacity=".35" filter="url(#soft)"') + use(name, x, y, t, k)
    for draw, x, y, k in ((clam, 470, 670, .85), (amphora, 620, 668, .8), (anchor, 210, 670, .6)):
        s += f'<g transform="translate({x} {y}) scale({k})">{draw()}</g>'
    Sheet("Worlds", d).part("Seabed_Title", 0, 0, w, h, s + bubbles(rng, 28, w, 600), 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, strip_of_pearls, map_way, far_island, title):
        draw()
