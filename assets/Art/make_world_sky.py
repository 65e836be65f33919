#!/usr/bin/env python3
"""Draws the world above the clouds: python3 assets/Art/make_world_sky.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, way
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
EARTH = "#7a4438"                                            # the edge of whatever floats
RAINBOW = ("#ff6f7c", "#ffa850", "#ffe05c", "#7ce070", "#58c4ff", "#a88cff")
CLOTHS = {"Red": ("#f84c5c", "#fff4e0", "#7c1430"), "Sun": ("#ffc22e", "#f8703c", "#8c3c0c"), "Violet": ("#9c6cf0", "#ffd0ec", "#40207c")}
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
    "puff": lin(0, -70, 0, 46, "0 #ffffff, .55 #ffffff, 1 #bfe2fa"), "wool": rad(-14, -22, 84, "0 #ffffff, .6 #fff8f0, 1 #d8cce8"),
    "leaf": rad(-26, -110, 120, "0 #d4f870, .5 #6cc83c, 1 #2c8c44"), "bark": lin(-16, 0, 16, 0, "0 #d89c64, 1 #8c5034"), "wicker": lin(-24, 0, 24, 0, "0 #ffd48c, .5 #d8945a, 1 #94542c"),
    "gold": lin(-20, -20, 20, 20, "0 #fff6b0, .45 #ffcb2e, 1 #d8780c"), "round": rad(-26, -64, 132, "0 #fff .5, .3 #fff .1, .6 #40104c 0, 1 #40104c .42"),
    "cliff": lin(0, -60, 0, 240, "0 #e8a878, .4 #b87058, 1 #7a4450"), "turf": rad(-20, -30, 150, "0 #d8f88c, .6 #98dc58, 1 #64b848")}


def shade(rx, ry=14, y=60):
    return ellipse(6, y, rx, ry, "#1c4a44", 'fill-opacity=".34" filter="url(#soft)"')


def cloud(puffs=((-84, 4, 38), (-42, -24, 50), (22, -32, 58), (78, -6, 44), (0, 10, 46), (44, 14, 38), (-44, 14, 36)), line="#84c0ec"):
    """Seen far and near: one outline round all its puffs."""
    return "".join(circle(x, y, r + 5, line) for x, y, r in puffs) + "".join(circle(x, y, r, "url(#puff)") for x, y, r in puffs) \
        + "".join(path(f"M{x - r * .62:.0f} {y - r * .3:.0f}A{r * .7:.0f} {r * .7:.0f} 0 0 1 {x + r * .1:.0f} {y - r * .68:.0f}", "none", f'stroke="#fff" stroke-width="6" {LINE}') for x, y, r in puffs[1:3])


def rainbow(x, y, r, width, strength=.8):
    band = width / len(RAINBOW)
    return f'<g opacity="{strength}">' + "".join(circle(x, y, r - band * i, "none", f'stroke="{c}" stroke-width="{band + 1:.1f}"') for i, c in enumerate(RAINBOW)) + "</g>"


def balloon(colours="Red", flies=False):
    """For travellers. One that has landed throws a shadow."""
    body, other, line = CLOTHS[colours]
    edge = f'stroke="{line}" stroke-width="6" {LINE}'
    skin = "M0 -148C52 -148 78 -112 76 -74C74 -32 34 -8 20 22H-20C-34 -8 -74 -32 -76 -74C-78 -112 -52 -148 0 -148Z"
    out = ("" if flies else shade(42, 11, 84)) + stroke("M-17 24L-15 52M17 24L15 52M0 24V50", "#7a4428", 4) + path(skin, other)
    for a, b in ((-76, -46), (-18, 18), (46, 76)):
        out += path(f"M{a * .12:.0f} -148C{a * .8:.0f} -144 {a} -112 {a} -76C{a * .98:.0f} -34 {a * .4:.0f} -8 {a * .26:.0f} 22H{b * .26:.0f}C{b * .4:.0f} -8 {b * .98:.0f} -34 {b} -76C{b} -112 {b * .8:.0f} -144 {b * .12:.0f} -148Z", body)
    out += path(skin, "url(#round)", edge) + path("M-22 18H22L18 30H-18Z", "url(#gold)", f'stroke="{line}" stroke-width="5" {LINE}') + stroke("M-50 -92Q-46 -120 -22 -130", "#fff", 8, 'stroke-opacity=".85"')
    return out + path("M-24 50H24L19 84Q0 90 -19 84Z", "url(#wicker)", f'stroke="#5c2c1c" stroke-width="6" {LINE}') + stroke("M-20 62H20M-18 73H18", "#8c5030", 4)


def kite(body="#ff5c8c", other="#ffe05c", line="#7c1448"):
    """Has come down for a rest; its tail still plays with the wind."""
    edge = f'stroke="{line}" stroke-width="6" {LINE}'
    tail = stroke("M14 44C40 70 -10 84 14 104C30 118 54 104 66 114", line, 5)
    bows = "".join(place(path("M0 0L-15 -9V9ZM0 0L15 -9V9Z", c, f'stroke="{line}" stroke-width="4" {LINE}'), x, y, 1, t) for x, y, t, c in ((25, 66, 40, "#58c4ff"), (6, 92, -30, "#ffe05c"), (44, 110, 0, "#ff5c8c")))
    shape = "M-10 -84L50 -24L14 44L-58 -16Z"
    return shade(48, 12, 62) + tail + bows + path(shape, body) + path("M-10 -84L50 -24L-2 -20Z", other) + path("M14 44L-58 -16L-2 -20Z", other) + path(shape, "none", edge) + stroke("M-10 -84L14 44M-58 -16L50 -24", line, 4) + stroke("M-44 -18L-14 -66", "#fff", 6, 'stroke-opacity=".7"')


def sheep():
    """Maybe a cloud that liked the grass."""
    line = "#5c4470"
    puffs = ((-40, 2, 27), (-24, -24, 28), (10, -32, 30), (38, -12, 27), (34, 14, 25), (4, 20, 28), (-22, 20, 25), (0, -6, 34))
    legs = stroke("M-24 34V60M-4 40V64M18 40V64M34 32V58", line, 17) + stroke("M-24 34V58M-4 40V62M18 40V62M34 32V56", "#8c7498", 7)
    face = path("M-74 -24C-70 -38 -46 -40 -38 -26C-30 -8 -40 18 -56 18C-74 18 -80 -8 -74 -24Z", "#6c5480", f'stroke="{line}" stroke-width="6" {LINE}')
    ears = ellipse(-34, -22, 15, 8, "#8c7498", f'stroke="{line}" stroke-width="5" transform="rotate(24 -34 -22)"')
    return shade(52, 11, 62) + legs + "".join(circle(x, y, r + 6, line) for x, y, r in puffs) + "".join(circle(x, y, r, "url(#wool)") for x, y, r in puffs) + stroke("M2 -14Q12 -24 20 -12M-16 10Q-6 0 2 10M18 8Q28 0 34 10", "#c8b8dc", 5) \
        + face + ears + circle(-62, -8, 5, "#fff") + circle(-63, -7, 2.6, "#2c1c40") + circle(-46, -8, 5, "#fff") + circle(-47, -7, 2.6, "#2c1c40") + stroke("M-60 8Q-55 12 -50 8", "#ffc8d8", 4) + "".join(circle(x, y, 12, "#fff8f0", f'stroke="{line}" stroke-width="5"') for x, y in ((-58, -36), (-44, -38))) + circle(-51, -40, 11, "#ffffff")


def pinwheel():
    """Turns as long as somebody looks."""
    line = "#3c2c70"
    out = shade(24, 9, 86) + stroke("M0 -30V82", "#7a4428", 15) + stroke("M0 -30V82", "#ffe0b0", 6)
    for i, (c, d) in enumerate((("#ff5c6c", "#c82848"), ("#ffcb2e", "#e88c14"), ("#48c0ff", "#1c7cdc"), ("#78dc50", "#349c3c"))):
        out += f'<g transform="translate(0 -34) rotate({i * 90 + 12})">' + path("M0 0C-10 -30 -2 -60 36 -62C40 -40 28 -16 0 0Z", c, f'stroke="{line}" stroke-width="5" {LINE}') + path("M0 0C10 -22 24 -34 36 -62C40 -40 28 -16 0 0Z", d) + "</g>"
    return out + circle(0, -34, 11, "url(#gold)", f'stroke="{line}" stroke-width="5"')


def tree():
    """As round as a cloud, and full of cherries."""
    line = "#1c5c3c"
    puffs = ((-46, -66, 38), (-22, -108, 42), (26, -112, 42), (50, -70, 37), (2, -62, 44))
    out = shade(56, 14, 58) + path("M-15 -40Q-12 20 -26 58Q0 66 26 58Q12 20 15 -40Z", "url(#bark)", f'stroke="#5c2c1c" stroke-width="6" {LINE}')
    out += "".join(circle(x, y, r + 6, line) for x, y, r in puffs) + "".join(circle(x, y, r, "url(#leaf)") for x, y, r in puffs) + stroke("M-50 -96Q-44 -130 -12 -136M8 -140Q26 -142 40 -130", "#f0ffb0", 6, 'stroke-opacity=".8"')
    return out + "".join(circle(x, y, 9, "#ff4c60", 'stroke="#8c1430" stroke-width="4"') + circle(x - 3, y - 3, 2.6, "#fff") for x, y in ((-40, -62), (-8, -92), (30, -108), (38, -60), (2, -50), (-26, -118)))


def islet(rng, k=1.0):
    """A piece of meadow that has drifted off."""
    top = blob(rng, 0, 0, 118, 40, .08, 10)
    return path("M-116 4C-96 60 -54 66 -34 112C-22 140 -6 152 4 152C16 150 26 128 38 104C56 68 100 60 116 4Z", "url(#cliff)", f'stroke="{EARTH}" stroke-width="7" {LINE}') + stroke("M-50 40l8 26M0 46l4 50M50 42l-8 22", EARTH, 6, 'stroke-opacity=".4"') \
        + path(top, "#4c9c40", f'stroke="#2c6c3c" stroke-width="7" transform="translate(0 9)"') + path(top, "url(#turf)", 'stroke="#2c6c3c" stroke-width="6"')


THINGS = {"B": balloon, "S": lambda: balloon("Sun"), "V": lambda: balloon("Violet"), "k": kite, "K": lambda: kite("#58c4ff", "#fff4e0", "#1c4884"), "s": sheep, "p": pinwheel, "t": tree}


def grass(rng, x0, x1, height, count, calm=None):
    """Blades, clover and daisies; none where `calm` says so."""
    s = ""
    for _ in range(count):
        x, y = rng.uniform(x0, x1), rng.uniform(0, height)
        s += stroke(f"M{x:.0f} {y:.0f}q-7 -8 -10 -20M{x:.0f} {y:.0f}q0 -12 2 -25M{x:.0f} {y:.0f}q7 -7 12 -17", rng.choice(("#5ca848", "#eaffb4")), 4, f'stroke-opacity="{rng.uniform(.25, .5):.2f}"')
    for _ in range(count // 4):
        x, y, k = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(.7, 1.1)
        if calm and calm(x, y):
            continue
        c, heart = rng.choice((("#ffffff", "#ffcb2e"), ("#ffffff", "#ffcb2e"), ("#ffb4d0", "#fff0a0")))
        s += place(circle(3, 6, 11, "#2c6c3c", 'fill-opacity=".3"') + "".join(ellipse(0, -9, 5.5, 8, c, f'stroke="#5c9c6c" stroke-width="2" transform="rotate({a})"') for a in range(0, 360, 60)) + circle(0, 0, 5, heart), x, y, k)
    return s


def open_air(rng, h, banks):
    """Beside the meadow: clouds, and pieces of it that have drifted off. `banks` of clouds cover the islets that the scene's edge cuts."""
    far = "".join(use("cloud", rng.uniform(250, 1050), rng.uniform(0, h), 0, rng.uniform(.5, 1), rng.choice((-1, 1)), 'opacity=".5"') for _ in range(round(h / 100)))
    things, kinds = "", "tBkVsSpK"
    for i, (x, y) in enumerate(scattered(rng, 460, 1100, h, 300, .9, along(rng, h, 500, MIRROR, MIRROR))):
        if i % 2 or x > ONCE:
            things += use("cloud", x, y, 0, rng.uniform(.8, 1.2), rng.choice((-1, 1)))
        else:
            kind = kinds[i // 2 % len(kinds)]
            things += place(islet(rng) + place(THINGS[kind](), 0, -50 if kind != "t" else -40, .8), x, y, rng.uniform(.75, .95))
    return far, things + "".join(use("cloud", x + dx, y + dy, 0, k, rng.choice((-1, 1))) for y in banks for x in [rng.uniform(180, 210)] for dx, dy, k in ((160, -24, .9), (0, -44, 1.35), (24, 40, 1.35)))


def background():
    rng = random.Random(41)
    defs = DEFS | {"sky": lin(0, 0, 0, H, "0 #38b0f8, .25 #7cd0ff, .6 #a8e4ff, 1 #58bcf8"), "meadow": rad(W / 2, 1120, 1150, "0 #d0f094, .5 #bce880, .85 #98d860, 1 #80cc54"), "light": rad(520, 760, 900, "0 #fffce0 .45, .6 #fffce0 .1, 1 #fffce0 0"),
                   "rock": lin(0, 2060, 0, 2420, "0 #e8a878, .4 #b87058, 1 #74405c")}
    defs["cloud"] = group(cloud())
    s = f'<rect width="{W}" height="{H}" fill="url(#sky)"/>' + rainbow(W / 2, 1010, 800, 120)
    for _ in range(34):                                     # far below
        s += use("cloud", rng.uniform(0, W), rng.uniform(60, H), 0, rng.uniform(.5, 1), rng.choice((-1, 1)), 'opacity=".5"')
    for x, y, k, what in ((70, 760, .8, "t"), (1376, 1180, .8, "B"), (64, 1700, .8, "V"), (1384, 1900, .75, "p"), (1380, 520, .7, "K")):
        s += place(islet(rng) + place(THINGS[what](), 0, -50 if what != "t" else -40, .8), x, y, k)
    for x, y, k in ((60, 430, 1.3), (330, 330, 1.1), (1120, 320, 1.2), (1400, 760, 1.2), (40, 1160, 1.2), (1410, 1480, 1.25), (30, 1420, 1), (1390, 980, .9), (30, 2000, 1.2)):
        s += use("cloud", x, y, 0, k)
    coast = shore(random.Random(7), -78, 26)
    low = "M264 1940C244 2120 282 2204 340 2232C360 2330 420 2350 470 2300C520 2400 600 2440 650 2330C700 2410 800 2440 850 2330C900 2380 980 2390 1020 2290C1080 2330 1130 2270 1122 2216C1172 2180 1194 2100 1164 1940Z"
    s += path(low, "url(#rock)", f'stroke="{EARTH}" stroke-width="9" {LINE}') + stroke("M330 2200l10 70M470 2230l-8 50M600 2230l14 110M720 2240l-6 60M850 2230l12 70M1010 2220l-14 60", EARTH, 9, 'stroke-opacity=".4"')
    s += path(coast, "#2c6c3c", f'transform="translate(0 30)" stroke="#2c6c3c" stroke-width="10" {LINE}') + path(coast, "#58a844", f'transform="translate(0 20)" stroke="#58a844" stroke-width="4" {LINE}') + path(coast, "url(#meadow)", f'stroke="#3c8c40" stroke-width="8" {LINE}')
    defs["coast"] = f'<clipPath id="ID">{path(coast, "#000")}</clipPath>'
    mown = "".join(f'<rect x="0" y="{y}" width="{W}" height="150" fill="#78c450" fill-opacity=".16"/>' for y in range(280, 2400, 300))
    hem = stroke(coast, "#f0ffb8", 26, 'stroke-opacity=".55"')
    s += f'<g clip-path="url(#coast)">{mown}{hem}{grass(rng, 200, 1240, H, 210, lambda x, y: 330 < x < 1110)}<rect width="{W}" height="{H}" fill="url(#light)"/></g>'
    for kind, x, y, k in (("t", 1174, 880, .8), ("s", 262, 1010, .8), ("p", 1170, 1300, .85), ("k", 266, 1470, .85), ("s", 1170, 1770, -.8), ("t", 264, 1850, .8), ("k", 1150, 2100, .8), ("p", 290, 2100, .8)):
        s += f'<g transform="translate({x} {y}) scale({k} {abs(k)})">{THINGS[kind]()}</g>'
    for x, y, k in ((176, 560, .75), (1262, 690, .8), (170, 1240, .8), (1272, 1080, .7), (168, 1650, .75), (1270, 1540, .8), (1266, 1950, .7), (172, 2010, .6)):
        s += use("cloud", x, y, 0, k, -1 if x > 900 else 1)
    for x, y, k in ((190, 2330, 1.5), (430, 2440, 1.4), (1010, 2450, 1.5), (1270, 2320, 1.5), (720, 2500, 1.7), (150, 2520, 1.5), (1330, 2520, 1.6)):
        s += use("cloud", x, y, 0, k, -1 if x > 900 else 1)
    Sheet("MapBgs", defs).part("Sky", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    lying, standing = open_air(random.Random(5), H, (430, 710, 1170, 1430, 1700, 1930, 2330, 2500))
    Sheet("MapBgs", defs).side("Sky", beside(defs, "sky") + lying, standing, soft=LAP)
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Sky_Balloon", -86, -158, 172, 258, balloon())
    sheet.part("Sky_Kite", -72, -94, 148, 222, kite())
    sheet.part("Sky_Sheep", -84, -72, 164, 150, sheep())
    sheet.part("Sky_Pinwheel", -78, -108, 156, 210, pinwheel())
    sheet.part("Sky_Cloud", -136, -98, 272, 160, cloud())
    sheet.part("Sky_Tree", -98, -166, 196, 246, tree())


def planks():
    """A rope bridge that hangs between clouds."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #2c1c30 0, .07 #2c1c30 .5, .14 #40283c, .26 #64443c, .5 #805848, .74 #64443c, .86 #40283c, .93 #2c1c30 .5, 1 #2c1c30 0")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + "".join(stroke(f"M{x} 32V112", "#2c1828", 5, 'stroke-opacity=".55"') + stroke(f"M{x + 5} 36V108", "#c89878", 3, 'stroke-opacity=".28"') for x in range(0, 257, 32))
    for y, sign in ((18, -1), (126, 1)):
        puffs = [(x, y + sign * (i % 2) * 2, 15 if i % 2 else 19) for i, x in enumerate(range(0, 257, 32))]
        s += "".join(circle(x, py, r + 4, "#3c80c0") for x, py, r in puffs) + "".join(circle(x, py + 1, r, "#9cccf0") + circle(x, py - 2, r - 4, "#dcf0ff") for x, py, r in puffs)
    strip("Sky", 144, defs, s)


def map_way():
    rng = random.Random(43)
    P = world.P
    world.DEFS = DEFS | {"sky": lin(0, 0, W, 0, "0 #38a8f4, .3 #88d4ff, .7 #88d4ff, 1 #38a8f4"), "meadow": lin(300, 0, 1140, 0, "0 #8cd458, .3 #b8e67c, .6 #c8ee8c, 1 #8cd458"), "cloud": group(cloud())}
    s = f'<rect width="{W}" height="{P}" fill="url(#sky)"/>'
    far = "".join(use("cloud", x, y, 0, rng.uniform(.6, 1.1), rng.choice((-1, 1)), 'opacity=".6"') for y in range(0, P, 120) for x in (rng.uniform(20, 260), rng.uniform(1180, W - 20), rng.uniform(300, 1140)))
    s += endless(far, "far")
    isles, ground = "", ""
    for i in range(4):                                      # each holds one bend of the way, and is broad there
        y, side = 490 * i + 245, 1 if i % 2 else -1
        bends = (405, -60), (398, -190), (331, -252), (262, -258), (110, -222), (-60, -172), (-220, -128), (-290, -118), (-331, -119), (-368, -112), (-402, -50), (-398, 40), (-368, 88), (-331, 94), (-290, 94), (-220, 100), (-60, 134), (110, 182), (262, 212), (331, 208), (398, 160), (412, 50)
        shape = smooth([(W / 2 + side * dx, y + dy + (rng.uniform(-9, 9) if abs(dx) < 250 else 0)) for dx, dy in bends])  # level where wide windows see the edge in a mirror
        isles += path(shape, "#7a4450", f'transform="translate(0 50)" stroke="#7a4450" stroke-width="12" {LINE}') + path(shape, "#c8805c", f'transform="translate(0 34)" stroke="#a8604c" stroke-width="8" {LINE}') + path(shape, "#4c9c40", f'transform="translate(0 14)" stroke="#2c6c3c" stroke-width="9" {LINE}') + path(shape, "url(#meadow)", f'stroke="#3c8c40" stroke-width="7" {LINE}')
        ground += place(grass(rng, -150, 250, 300, 40), W / 2 + side * 60 - 60, y - 160)
    s += endless(isles, "isles") + endless(ground, "ground1")
    # the way: trodden earth on the islands, rope bridges between them
    s += stroke(way(), "#c48c50", 90) + stroke(way(), "#f4d49c", 77)
    bridges = ""
    for i in range(4):
        deck = '<rect x="-46" y="-92" width="92" height="184" rx="10" fill="#5c2c2c"/>' + "".join(f'<rect x="-42" y="{dy}" width="84" height="19" rx="6" fill="{("#e8b078", "#d89c64")[k % 2]}" stroke="#7a4428" stroke-width="4"/>' for k, dy in enumerate(range(-90, 80, 23)))
        ropes = "".join(stroke(f"M{side * 52} -94Q{side * 42} 0 {side * 52} 94", "#7a4428", 12) + stroke(f"M{side * 52} -94Q{side * 42} 0 {side * 52} 94", "#fff0d0", 5) + "".join(circle(side * 52, py, 12, "#7a4428") + circle(side * 52, py, 7.5, "#ffcb2e") for py in (-94, 94)) for side in (-1, 1))
        bridges += place(deck + ropes, W / 2, 490 * i, 1, -56 if i % 2 else 56)
    s += endless(bridges, "bridges")
    things = ""
    for kind, x, y, k in (("t", 1051, 262, .8), ("s", 770, 320, .65), ("t", 389, 755, .8), ("s", 700, 775, .65), ("p", 985, 610, .7), ("t", 1051, 1240, .75), ("p", 770, 1300, .65), ("t", 389, 1090, .7), ("t", 389, 1740, .75), ("s", 690, 1750, .65), ("K", 985, 1885, .65), ("k", 440, 115, .7)):
        things += f'<g transform="translate({x} {y}) scale({k} {abs(k)})">{THINGS[kind]()}</g>'
    near = "".join(use("cloud", x, y, 0, k, f) for x, y, k, f in ((70, 245, 1.5, 1), (1380, 330, 1.4, -1), (60, 760, 1.3, -1), (1390, 860, 1.5, 1), (80, 1230, 1.5, 1), (1370, 1330, 1.3, 1), (50, 1700, 1.4, -1), (1380, 1790, 1.5, -1), (250, 480, .8, 1), (1190, 980, .8, 1), (240, 1470, .8, -1), (1200, 1960, .8, 1)))
    world.write("Sky", s + endless(things, "things") + endless(near, "near"), "sky", open_air(random.Random(6), P, (290, 810, 1280, 1740)), soft=LAP)


def far_island():
    world.DEFS = DEFS | {"cloud": group(cloud())}
    rng = random.Random(45)
    bow = lambda: path("M-250 60A250 250 0 0 1 250 60", "none", 'stroke="#fff" stroke-width="90" stroke-opacity=".35"') + "".join(path(f"M{-r} 60A{r} {r} 0 0 1 {r} 60", "none", f'stroke="{c}" stroke-width="14"') for r, c in zip(range(284, 200, -13), RAINBOW))
    world.island("Sky", "#c8f08c", "#68bc4c", "#2c6c3c", ("#e8a878", "#b87058", "#74405c"), (
        (bow, 440, 190, 1), (lambda: use("cloud", 0, 0), 176, 236, .9), (lambda: use("cloud", 0, 0, 0, 1, -1), 706, 240, .95), (lambda: balloon("Sun", True), 300, 130, .8), (balloon, 470, 190, 1.35), (tree, 640, 300, 1), (sheep, 300, 320, .85), (pinwheel, 730, 320, .75), (tree, 196, 300, .8), (kite, 560, 330, .7),
        (lambda: use("cloud", 0, 0), 250, 560, .8), (lambda: use("cloud", 0, 0, 0, 1, -1), 660, 580, .9)), 11)


def title():
    w, h = 1080, 720
    rng = random.Random(46)
    d = DEFS | {"sky": lin(0, 0, 0, 620, "0 #2c9cf4, .6 #a0e0ff, 1 #fff4dc"), "sun": rad(830, 130, 280, "0 #fffbe0, .2 #fff6c0 .8, 1 #fff3b0 0"), "cloud": group(cloud()), "meadow": lin(0, 520, 0, 720, "0 #c8f08c, 1 #58b04c")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + circle(830, 130, 280, "url(#sun)") + circle(830, 130, 54, "#fffdf0") + rainbow(470, 660, 520, 96, .85)
    s += "".join(use("cloud", rng.uniform(0, w), rng.uniform(90, 500), 0, rng.uniform(.4, .9), 1, 'opacity=".75"') for _ in range(12))
    s += place(islet(rng) + place(tree(), -40, -44, .8) + place(sheep(), 50, -40, .55), 180, 360, 1.05) + place(islet(rng) + place(pinwheel(), 0, -74, .9), 900, 400, .9)
    s += place(balloon("Red", True), 520, 262, 1.5) + place(balloon("Sun", True), 770, 260, .9) + place(balloon("Violet", True), 330, 180, .75)
    s += "".join(use("cloud", x, 560, 0, k) for x, k in ((60, 1.4), (330, 1.1), (760, 1.2), (1030, 1.5)))
    s += path("M0 610C200 560 420 590 560 580S940 560 1080 606V720H0Z", "url(#meadow)", f'stroke="#3c8c40" stroke-width="8"') + place(sheep(), 330, 610, 1) + place(kite(), 760, 600, 1) + place(tree(), 110, 620, 1.25) + place(tree(), 960, 630, 1.3) + place(pinwheel(), 600, 610, .8)
    Sheet("Worlds", d).part("Sky_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, planks, map_way, far_island, title):
        draw()
