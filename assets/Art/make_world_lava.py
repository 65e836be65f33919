#!/usr/bin/env python3
"""Draws the land of fire, levels 51 to 60: python3 assets/Art/make_world_lava.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, wave, way
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
EDGE = "#2a1020"
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": '<filter id="ID"><feColorMatrix values="0 0 0 0 .1 0 0 0 0 .03 0 0 0 0 .08 0 0 0 1 0"/></filter>',
    "glass": lin(-40, -130, 40, 10, "0 #d8c0f4, .3 #8466a8, .65 #4a3468, 1 #24143c"), "rock": lin(-60, -80, 60, 70, "0 #c8a4a0, .45 #84606c, 1 #442c40"), "fire": lin(0, -110, 0, 0, "0 #f0401c, .5 #ff8a1f, 1 #ffc83a"), "fire2": lin(0, -70, 0, 0, "0 #ffb02a, 1 #fffbd0"),
    "hot": lin(0, -60, 0, 50, "0 #fff6a0, .4 #ffb62e, 1 #f0481a"), "bone": lin(-50, -50, 50, 50, "0 #fffdf0, .5 #f4e0bc, 1 #b48c70"), "iron": lin(-50, -30, 50, 50, "0 #b4a4b8, .45 #6c5870, 1 #302038"), "brass": lin(-40, 0, 40, 0, "0 #ffe9a0, .5 #eba83c, 1 #9a5a18"),
    "egg": rad(-14, -34, 84, "0 #ffc8f0, .4 #d85ad0, .8 #7a2494, 1 #3c0c54"), "lamp": box_rad(.5, .5, .5, "0 #ffd070 .9, .35 #ff8a2a .45, 1 #ff5a1a 0")}


def shade(rx, ry=16, y=40):
    return ellipse(6, y, rx, ry, "#180814", 'fill-opacity=".5" filter="url(#soft)"')


def flames(x, y, k=1.0):
    d = "M0 0C-46 0 -42 -42 -20 -62Q-16 -46 -6 -44Q-12 -84 10 -112C10 -74 50 -58 38 -20Q30 0 0 0Z"
    return f'<g transform="translate({x} {y}) scale({k})">' + path(d, "url(#fire)", f'stroke="#7c1408" stroke-width="7" {LINE}') + path("M0 -3C-26 -3 -22 -26 -10 -38Q-6 -30 -2 -30Q-2 -48 8 -64C8 -44 28 -36 22 -14Q16 -3 0 -3Z", "url(#fire2)") + "</g>"


def spikes():
    """Black glass that grew out of the ground."""
    out = shade(84, 18, 26)
    for x, w, h, t in ((-52, 20, 74, -26), (54, 20, 66, 28), (-20, 26, 128, -9), (26, 24, 104, 12)):
        out += f'<g transform="translate({x} 28) rotate({t})">' + path(f"M{-w} 0L{-w * .8:.0f} {-h * .6:.0f}L0 {-h}L{w * .8:.0f} {-h * .55:.0f}L{w} 0Z", "url(#glass)", f'stroke="#180a2c" stroke-width="7" {LINE}') \
            + path(f"M0 0L{w * .1:.0f} {-h}L{w * .8:.0f} {-h * .55:.0f}L{w} 0Z", "#180a2c", 'fill-opacity=".45"') + stroke(f"M{-w * .45:.0f} -12L{-w * .4:.0f} {-h * .55:.0f}", "#f4e8ff", 5, 'stroke-opacity=".8"') + "</g>"
    return out + stroke("M-62 34Q-30 26 0 34T64 32", "#ff8a2a", 7) + stroke("M-62 34Q-30 26 0 34T64 32", "#ffe070", 3)


def vent():
    """A little mountain that boils over."""
    return circle(0, -40, 130, "url(#lamp)") + shade(92, 18, 46) + path("M-88 46C-62 20 -50 -28 -36 -46Q0 -60 36 -46C50 -28 62 20 88 46Q0 66 -88 46Z", "url(#rock)", f'stroke="{EDGE}" stroke-width="7" {LINE}') \
        + path("M-36 -46Q0 -60 36 -46C42 -34 46 -26 50 -10Q42 0 36 -14Q32 -26 24 -12C22 6 26 22 16 30Q6 36 4 18Q2 -8 -8 -10Q-16 -10 -18 6Q-22 20 -32 12Q-36 0 -42 -28Z", "url(#hot)", f'stroke="#8a2408" stroke-width="5" {LINE}') + ellipse(0, -46, 31, 9, "#8a2408") + ellipse(0, -46, 25, 6, "#fff6b0") \
        + "".join(circle(x, y, r, "#ffb02a", 'stroke="#8a2408" stroke-width="4"') for x, y, r in ((-20, -78, 8), (12, -94, 10), (34, -74, 6))) + stroke("M-62 30Q-54 18 -50 2", "#fff", 6, 'stroke-opacity=".35"')


def bones():
    """Somebody large was here before."""
    ribs = "".join(path(f"M{x} 36Q{x - 12} {-h} {x + 26} {-h - 8}Q{x + 4} {-h + 20} {x + 15} 36Z", "url(#bone)", f'stroke="#5c3a34" stroke-width="6" {LINE}') for x, h in ((20, 30), (46, 22), (70, 10)))
    skull = "M-88 22C-96 -4 -80 -20 -62 -22C-58 -48 -26 -58 -4 -44C16 -32 20 -4 8 14C4 30 -12 34 -28 32L-36 40H-76Z"
    return shade(96, 14, 42) + ribs + path(skull, "url(#bone)", f'stroke="#5c3a34" stroke-width="7" {LINE}') + path("M-30 -26C-18 -34 -4 -26 -6 -12C-10 0 -28 0 -34 -10Z", "#4a2430") + circle(-18, -14, 5, "#ff8a2a") + ellipse(-72, -4, 6, 4, "#4a2430") \
        + "".join(path(f"M{x} 24L{x + 6} 42L{x + 12} 24Z", "#fff", f'stroke="#5c3a34" stroke-width="4" {LINE}') for x in (-80, -64, -48)) + stroke("M-54 -30Q-36 -46 -14 -42", "#fff", 6)


def egg():
    """Warm, and about to hatch."""
    return circle(0, 0, 110, "url(#lamp)") + shade(74, 16, 44) + path("M0 -70C34 -70 50 -20 46 10C42 38 22 46 0 46S-42 38 -46 10C-50 -20 -34 -70 0 -70Z", "url(#egg)", f'stroke="#340a48" stroke-width="7" {LINE}') + "".join(path(f"M{x - r} {y}L{x} {y - r * 1.2:.0f}L{x + r} {y}L{x} {y + r * 1.2:.0f}Z", "#ffb0f0", 'fill-opacity=".75"') for x, y, r in ((-20, -6, 8), (16, -26, 8), (22, 14, 7), (-6, 22, 7), (-12, -42, 6))) \
        + stroke("M14 -62L4 -44L18 -36L8 -18", "#340a48", 5) + stroke("M14 -62L4 -44L18 -36L8 -18", "#ffe070", 2) + stroke("M-32 -14Q-30 -40 -14 -54", "#fff", 7, 'stroke-opacity=".8"') \
        + "".join(path(f"M{x - r} {46}Q{x - r} {46 - r} {x} {46 - r}T{x + r} 46Q{x} {46 + r * .5:.0f} {x - r} 46Z", "url(#rock)", f'stroke="{EDGE}" stroke-width="6" {LINE}') for x, r in ((-50, 22), (52, 20), (-18, 18), (20, 20)))


def brazier():
    """An iron bowl of coals."""
    return circle(0, -50, 150, "url(#lamp)") + shade(52, 13, 74) + stroke("M-26 10L-40 72M26 10L40 72M0 14V76", "#1c0e20", 15) + stroke("M-26 10L-40 72M26 10L40 72M0 14V76", "#8c7490", 6) + flames(0, -8, .95) + path("M-52 -14H52Q50 26 0 28T-52 -14Z", "url(#iron)", f'stroke="#1c0e20" stroke-width="7" {LINE}') \
        + path("M-58 -22H58V-8H-58Z", "url(#brass)", f'stroke="#5a2a18" stroke-width="6" {LINE}') + stroke("M-34 2Q-30 14 -18 18", "#fff", 5, 'stroke-opacity=".5"')


THINGS = {"s": spikes, "v": vent, "b": bones, "e": egg, "f": brazier}


def plates(rng, width, height, size, tones, gap, hot=None):
    """Cooled stone that broke into plates. `hot` tells by place where the cracks still glow."""
    cols, rows = round(width / size), 2 * round(height / size / 1.7)
    dy = height / rows
    corner = {}

    def at(i, j):
        """Corners of a honeycomb, each moved a little; rows repeat."""
        if (i, j % (2 * rows)) not in corner:
            corner[i, j % (2 * rows)] = rng.uniform(-.13, .13) * size, rng.uniform(-.13, .13) * size
        return corner[i, j % (2 * rows)]
    s, glow = "", ""
    for row in range(rows):
        for col in range(-1, cols + 2):
            x, y = (col + (row % 2) * .5) * size, (row + .5) * dy
            points = []
            for k, (a, b) in enumerate(((0, -.66), (.5, -.33), (.5, .33), (0, .66), (-.5, .33), (-.5, -.33))):
                i, j = round(2 * col + row % 2 + 2 * a), 2 * row + (-1, 0, 1, 2, 1, 0)[k]
                mx, my = at(i, j)
                points.append((x + a * size + mx, y + b * dy * 1.01 + my))
            cx, cy = sum(p[0] for p in points) / 6, sum(p[1] for p in points) / 6
            inside = [(px + (cx - px) * gap, py + (cy - py) * gap) for px, py in points]
            d = "M" + "L".join(f"{px:.0f} {py:.0f}" for px, py in inside) + "Z"
            tone = rng.choice(tones)
            s += path(d, tone, f'stroke="{tone}" stroke-width="12" stroke-linejoin="round"') + stroke("M" + "L".join(f"{px:.0f} {py:.0f}" for px, py in (inside[4], inside[5], inside[0])), "#ffd8c8", 4, 'stroke-opacity=".28"')
            if hot and rng.random() < hot(cx, cy):
                glow += stroke("M" + "L".join(f"{px:.0f} {py:.0f}" for px, py in points[:rng.choice((2, 3, 4))]), "#ff8a24", 9) + stroke("M" + "L".join(f"{px:.0f} {py:.0f}" for px, py in points[:2]), "#ffe070", 4)
    return s, glow


def ash(rng, x0, x1, height):
    s = ""
    for _ in range(int(height / 30)):
        x, y, r = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(4, 12)
        s += ellipse(round(x + 3), round(y + 4), r, r * .8, "#2c1424", 'fill-opacity=".5"') + ellipse(round(x), round(y), r, r * .75, rng.choice(("#c8a498", "#a47c80", "#8c6470")))
    return s


def crusts(rng, spots):
    """Islands of black stone on the fire."""
    s = ""
    for x, y, r in spots:
        d = blob(rng, x, y, r, r * .62, .2, 8)
        s += path(d, "#fff0a0", f'stroke="#fff0a0" stroke-width="12" {LINE}') + path(d, "#5c2430", f'stroke="#2c0c1c" stroke-width="6" {LINE}') + path(blob(rng, x - r * .1, y - r * .12, r * .62, r * .32, .2, 8), "#84404c", 'fill-opacity=".8"')
    return s


def sea_of_fire(rng, h, cut=()):
    """Beside it: islands of black stone. Those that the scene's edges cut are whole here."""
    row = [(LAP - min(x, W - x), y, r * 1.25) for x, y, r in cut if min(x, W - x) < r + SOFT] or [(180 + rng.uniform(-20, 20), y, rng.uniform(60, 104)) for y in range(70, round(h) - 60, 196)]
    flow = "".join(stroke(f"M{rng.uniform(60, W - 160):.0f} {rng.uniform(0, h):.0f}q{rng.uniform(10, 26):.0f} -14 {rng.uniform(36, 80):.0f} 0t{rng.uniform(30, 60):.0f} 4", "#fff0a0", round(rng.uniform(4, 9)), f'stroke-opacity="{rng.uniform(.3, .75):.2f}"') for _ in range(round(h / 12)))
    return flow, crusts(rng, [(x, y, rng.uniform(34, 92)) for x, y in scattered(rng, 370, 1070, h, 210, .9)]) + crusts(rng, row)


def background():
    rng = random.Random(61)
    defs = DEFS | {"lava": rad(W / 2, H / 2, 1520, "0 #ffd84a, .5 #ffb02a, .7 #f8641c, .86 #c8281c, 1 #6c0c1c"), "light": rad(600, 960, 1150, "0 #ffe8d0 .5, .5 #ffc8a0 .16, 1 #401830 .28"), "dark": rad(W / 2, H / 2, 1500, "0 #240814 0, .68 #240814 0, .96 #240814 .6, 1 #240814 .7"), "land": lin(0, 0, W, H, "0 #5c3c48, 1 #3c2434")}
    s = f'<rect width="{W}" height="{H}" fill="url(#lava)"/>'
    for _ in range(150):                                    # the fire flows
        x, y = rng.choice((rng.uniform(0, 240), rng.uniform(1200, W), rng.uniform(0, W))), rng.uniform(0, H)
        s += stroke(f"M{x:.0f} {y:.0f}q{rng.uniform(10, 26):.0f} -14 {rng.uniform(36, 80):.0f} 0t{rng.uniform(30, 60):.0f} 4", "#fff0a0", round(rng.uniform(4, 9)), f'stroke-opacity="{rng.uniform(.3, .75):.2f}"')
    spots = [(rng.choice((rng.uniform(10, 120), rng.uniform(W - 120, W - 10))), y, rng.uniform(26, 62)) for y in range(120, H, 118)] + [(x, rng.choice((rng.uniform(90, 230), rng.uniform(H - 230, H - 90))), rng.uniform(30, 66)) for x in range(160, W - 100, 150)]
    s += crusts(rng, spots)
    line = shore(rng, -58, 34)
    mask = f'<clipPath id="ID">{path(line, "#000")}</clipPath>'
    defs["coast"] = mask
    stones, glow = plates(rng, W, H, 172, ("#a4706c", "#986668", "#ae7a72", "#8e5e64", "#b0847a"), .085, lambda x, y: max(0, max(abs(x - W / 2) / 520, abs(y - H / 2) / 960) ** 7 * .75))
    for width, colour, o in ((150, "#ffe070", .5), (92, "#fff6b0", .9), (64, "#2c0c1c", 1), (40, "#5c3040", 1)):
        s += stroke(line, colour, width, f'stroke-opacity="{o}"')
    s += path(line, "url(#land)") + f'<g clip-path="url(#coast)">{stones}<g filter="url(#soft3)">{glow}</g>{glow}{ash(rng, 200, 1240, H)}<rect width="{W}" height="{H}" fill="url(#light)"/></g>' + stroke(line, "#e0b0a0", 8, 'stroke-opacity=".55"')
    for kind, x, y, k in (("e", 1196, 900, .9), ("v", 240, 1010, 1.05), ("b", 1176, 1330, 1), ("f", 246, 1490, .95), ("s", 1196, 1790, 1.15), ("e", 250, 1890, .85), ("v", 1180, 2110, 1), ("b", 280, 2140, .9)):
        s += f'<g transform="translate({x} {y}) scale({k})">{THINGS[kind]()}</g>'
    s += "".join(circle(round(rng.uniform(0, W)), round(rng.uniform(0, H)), round(rng.uniform(3, 8), 1), rng.choice(("#ffd060", "#ff9a3a", "#fff0a0")), f'fill-opacity="{rng.uniform(.5, 1):.2f}"') for _ in range(60)) + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    Sheet("MapBgs", defs).part("Lava", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    lying, standing = sea_of_fire(random.Random(5), H, spots)
    Sheet("MapBgs", defs).side("Lava", beside(defs, "lava") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Lava_Spikes", -106, -110, 216, 172, spikes())
    sheet.part("Lava_Vent", -132, -172, 264, 264, vent())
    sheet.part("Lava_Bones", -108, -62, 224, 130, bones())
    sheet.part("Lava_Egg", -112, -112, 224, 224, egg())
    sheet.part("Lava_Brazier", -152, -202, 304, 304, brazier())


def strip_of_iron():
    """Cool slate between bars of brass, with embers in the joints."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #140a1c 0, .06 #140a1c .55, .13 #241830, .25 #382a48, .5 #483858, .75 #382a48, .87 #241830, .94 #140a1c .55, 1 #140a1c 0"), "bar": lin(0, 0, 0, 18, "0 #ffd8a8, .45 #c87c4c, 1 #6c3028")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>'
    for x in (0, 64, 128, 192, 256):
        s += stroke(f"M{x} 34V110", "#1c1024", 5, 'stroke-opacity=".7"')
    s += stroke("M20 60l14 10l-4 12M98 92l10 -12l14 4M150 56l12 8M212 84l10 -8l12 6", "#1c1024", 4, 'stroke-opacity=".5"')
    for y in (9, 117):
        s += f'<rect y="{y - 2}" width="256" height="22" fill="#34101c"/><g transform="translate(0 {y})"><rect width="256" height="18" fill="url(#bar)"/></g>'
        s += "".join(f'<rect x="{x - 5}" y="{y}" width="10" height="18" fill="#5c1810"/><rect x="{x - 2.500}" y="{y + 1}" width="5" height="16" fill="#ffb83a"/>' for x in (32, 96, 160, 224)) + "".join(circle(x, y + 9, 5.5, "#5c2418") + circle(x - 1, y + 8, 3.5, "#ffe9c0") for x in (0, 64, 128, 192, 256))
    strip("Lava", 144, defs, s)


def map_way():
    rng = random.Random(16)
    world.DEFS = DEFS | {"lava": lin(0, 0, W, 0, "0 #8c1418, .1 #e04a1c, .22 #ffb02a, .5 #ffd84a, .78 #ffb02a, .9 #e04a1c, 1 #8c1418"), "light": lin(0, 0, W, 0, "0 #401830 .3, .35 #ffc8a0 .1, .5 #ffe8d0 .38, .65 #ffc8a0 .1, 1 #401830 .3"), "dark": lin(0, 0, W, 0, "0 #240814 .55, .1 #240814 .1, .2 #240814 0, .8 #240814 0, .9 #240814 .1, 1 #240814 .55")}
    P = world.P
    left, right = wave(rng, 318, 60), wave(rng, 1122, 60)
    s = f'<rect width="{W}" height="{P}" fill="url(#lava)"/>'
    flow = ""
    for _ in range(110):
        x, y = rng.choice((rng.uniform(0, 300), rng.uniform(1140, W))), rng.uniform(0, P)
        flow += stroke(f"M{x:.0f} {y:.0f}q{rng.uniform(10, 26):.0f} -14 {rng.uniform(36, 80):.0f} 0t{rng.uniform(30, 60):.0f} 4", "#fff0a0", round(rng.uniform(4, 9)), f'stroke-opacity="{rng.uniform(.3, .75):.2f}"')
    spots = [(rng.choice((rng.uniform(10, 210), rng.uniform(W - 210, W - 10))), y, rng.uniform(28, 66)) for y in range(40, P, 98)]
    islands = [crusts(rng, [spot]) for spot in spots]
    s += endless(flow + "".join(each for each, (x, _, _) in zip(islands, spots) if 110 < x < W - 110), "flow")  # those at the edges lie in the side picture
    coast = world.edges(left, right)
    world.DEFS["coast"] = f'<clipPath id="ID">{path(coast, "#000")}</clipPath>'
    for width, colour, o in ((140, "#ffe070", .5), (88, "#fff6b0", .9), (60, "#2c0c1c", 1), (38, "#5c3040", 1)):
        s += stroke(coast, colour, width, f'stroke-opacity="{o}"')
    stones, glow = plates(rng, W, P, 160, ("#a4706c", "#986668", "#ae7a72", "#8e5e64", "#b0847a"), .085, lambda x, y: max(0, (abs(x - W / 2) / 400) ** 6 * .5))
    s += path(coast, "#4c3040") + f'<g clip-path="url(#coast)">{endless(stones, "stones")}{endless(glow, "glow")}{endless(ash(rng, 300, 1140, P), "ash")}<rect width="{W}" height="{P}" fill="url(#light)"/></g>' + stroke(coast, "#e0b0a0", 8, 'stroke-opacity=".5"')
    # the way: slabs over a stream of fire
    s += stroke(way(10), "#240814", 114, 'stroke-opacity=".4"') + stroke(way(), "#34101c", 104) + stroke(way(), "#ff7a1f", 92) + stroke(way(), "#ffc83a", 76)
    slabs, y = "", 0.0
    while y < P - 1:
        a = 2 * math.pi * (P - y) / world.TURN
        x, turn = W / 2 + world.SWING * math.sin(a), math.degrees(math.atan(world.SWING * 2 * math.pi / world.TURN * math.cos(a)))
        slabs += place(f'<rect x="-45" y="-18" width="90" height="37" rx="9" fill="#34182c"/><rect x="-42" y="-18" width="84" height="31" rx="8" fill="{rng.choice(("#7c6478", "#8a7084", "#70586c"))}"/>' + stroke("M-32 -11H22", "#ffe0d0", 4, 'stroke-opacity=".5"'), x, y, 1, turn)
        step = 45 / math.hypot(1, world.SWING * 2 * math.pi / world.TURN * math.cos(a))
        y += step if y + step < P - 16 else P - y
    s += endless(slabs, "slabs")
    things = ""
    for kind, x, y, k in (("v", 890, 240, .9), ("f", 740, 240, .72), ("b", 850, 350, .65), ("s", 510, 730, .9), ("e", 640, 730, .75), ("f", 600, 860, .62), ("b", 900, 1230, .85), ("s", 760, 1240, .75), ("e", 860, 1360, .62), ("v", 540, 1720, .85), ("f", 680, 1730, .7), ("b", 560, 1850, .6)):
        things += place(THINGS[kind](), x, y, k)
    sparks = "".join(circle(round(rng.uniform(0, W)), round(rng.uniform(0, P)), round(rng.uniform(3, 8), 1), rng.choice(("#ffd060", "#ff9a3a", "#fff0a0")), f'fill-opacity="{rng.uniform(.5, 1):.2f}"') for _ in range(46))
    world.write("Lava", s + endless(things, "things") + endless(sparks, "sparks") + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>', "lava", sea_of_fire(random.Random(6), P))


def mountain(glow=170):
    """The great volcano, 300 wide."""
    return circle(0, -120, glow, "url(#lamp)") + path("M-180 110C-110 70 -70 -50 -48 -118Q0 -138 48 -118C70 -50 110 70 180 110Q0 140 -180 110Z", "url(#rock)", f'stroke="{EDGE}" stroke-width="9" {LINE}') + path("M48 -118C70 -50 110 70 180 110Q120 126 50 128Q76 20 20 -126Z", "#2a1020", 'fill-opacity=".35"') \
        + path("M-48 -118Q0 -138 48 -118C56 -94 62 -76 70 -54Q60 -36 50 -56Q42 -76 34 -56C32 -20 52 20 34 56Q18 70 14 40Q12 -14 -4 -34Q-18 -44 -20 -18C-20 6 -26 26 -40 14Q-48 -14 -62 -76Z", "url(#hot)", f'stroke="#8a2408" stroke-width="6" {LINE}') + ellipse(0, -119, 42, 11, "#8a2408") + ellipse(0, -119, 34, 7, "#fff6b0")


def far_island():
    world.DEFS = dict(DEFS)
    world.island("Lava", "#b08c90", "#6c4858", "#2a1020", ("#8c6470", "#5c3848", "#30141f"), (
        (lambda: mountain(118), 450, 170, 1.15), (spikes, 210, 240, 1), (spikes, 720, 230, .9), (brazier, 330, 320, .7), (egg, 610, 330, .75), (vent, 760, 300, .65), (bones, 220, 330, .7), (brazier, 500, 345, .55)), 8)


def title():
    w, h = 1080, 720
    rng = random.Random(25)
    d = DEFS | {"sky": lin(0, 0, 0, 540, "0 #2c0c34, .4 #84203c, .75 #f05a24, 1 #ffc04a"), "far": lin(0, 300, 0, 560, "0 #5c2440, 1 #8c3c3c"), "ground": lin(0, 540, 0, 720, "0 #84606c, 1 #3c2030"), "river": lin(0, 540, 0, 720, "0 #fff6a0, .5 #ffb02a, 1 #f0581c"), "cloud": rad(0, 0, 90, "0 #c86a54, .6 #7c3448, 1 #4c1c3c")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + "".join(circle(round(rng.uniform(0, w)), round(rng.uniform(0, 520)), round(rng.uniform(1.5, 5), 1), "#ffd060", f'fill-opacity="{rng.uniform(.4, 1):.2f}"') for _ in range(90))
    s += path("M0 520L120 380L210 450L330 340L430 500H640L760 350L870 460L970 370L1080 470V720H0Z", "url(#far)")
    for x, y, k in ((470, 96, .8), (600, 74, .95), (540, 40, 1.1), (420, 50, .7), (670, 30, .8)):
        s += f'<g transform="translate({x} {y}) scale({k})">{circle(0, 0, 84, "url(#cloud)")}</g>'
    s += f'<g transform="translate(540 420) scale(1.75)">{mountain()}</g>'
    s += "".join(stroke(f"M540 200Q{540 + a * .5:.0f} {b - 60} {540 + a} {b}", "#ffb83a", 9, 'stroke-opacity=".75"') + circle(540 + a, b, 13, "#fff0a0", 'stroke="#c8301c" stroke-width="6"') for a, b in ((-190, 150), (-110, 80), (130, 90), (210, 170)))
    s += path("M0 590C200 550 380 590 540 578C740 566 900 600 1080 566V720H0Z", "url(#ground)") + path("M500 584C470 620 640 630 600 664C570 690 470 690 440 720H700C740 680 640 650 690 622C720 604 620 596 600 580Z", "url(#river)", f'stroke="#5c1418" stroke-width="9" {LINE}')
    for draw, x, y, k in ((spikes, 110, 620, 1.5), (brazier, 290, 610, 1.05), (egg, 250, 680, .85), (spikes, 980, 620, 1.45), (brazier, 800, 610, 1.05), (bones, 860, 676, .95), (vent, 400, 640, .7)):
        s += f'<g transform="translate({x} {y}) scale({k})">{draw()}</g>'
    Sheet("Worlds", d).part("Lava_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, strip_of_iron, map_way, far_island, title):
        draw()
