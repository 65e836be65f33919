#!/usr/bin/env python3
"""Draws the way through the levels: python3 assets/Art/make_map.py [Jungle Beach Desert]

A world is 1440 wide and repeats after 1960: four cells of 490, with three levels each. A 9:16 phone shows the middle 1080. The
way swings to both sides; the levels lie on it at fixed heights (AreaMenuMain_LevelView), and the home's buttons cover
the edges of the map. So important things stand between these buttons and the way, or, for wide screens, beyond the buttons.
"""
import sys

from make_world_places import *

W, P = 1440, 1960
SWING, TURN = 235, 980  # of the way: how far to a side, and how high until it comes back


def way(dy=0.0, step=35):
    """The middle of the way, from below the picture to above it."""
    points = [(W / 2 + SWING * math.sin(2 * math.pi * (P - y) / TURN), y) for y in range(-420, P + 421, step)]
    return "M" + "L".join(f"{x:.1f} {y + dy:.0f}" for x, y in points)


def endless(shapes, name):
    """What is drawn near an end is also seen at the other one."""
    DEFS[name] = f'<g id="ID">{shapes}</g>'
    return "".join(f'<use href="#{name}" y="{dy}"/>' for dy in (-P, 0, P))


def wave(rng, base, swing):
    """An edge that runs up the picture and fits its own start."""
    a = [(k, rng.uniform(0, 6.3), swing / (1 + .45 * i)) for i, k in enumerate((2, 3, 5, 7))]
    return lambda y: base + sum(s * math.sin(2 * math.pi * k * y / P + p) for k, p, s in a) / 2


def edges(left, right, grow=0):
    ys = range(-400, P + 401, 40)
    return "M" + "L".join(f"{left(y) - grow:.0f} {y}" for y in ys) + "L" + "L".join(f"{right(y) + grow:.0f} {y}" for y in reversed(ys)) + "Z"


def place(shapes, x, y, size=1.0, turn=0):
    return f'<g transform="translate({x:.0f} {y:.0f}) rotate({turn:.0f}) scale({size:g})">{shapes}</g>'


def write(name, shapes, ground, beyond, soft=SOFT):
    """A world's way. Below it lies the gradient `ground`, and what grows beside it is `beyond`: things on the ground, and upright ones."""
    margin, full = 160, lambda each: f'<rect width="{W}" height="{P}" fill="url(#{each})"/>'
    for each in ground, "dark":                                 # where only wide windows look, it gets no darker
        if each in DEFS:
            colour, opacity = colour_at(DEFS[each], margin, 0)
            shapes = shapes.replace(full(each), (full(each) if opacity == 1 else f'<rect x="{margin}" width="{W - 2 * margin}" height="{P}" fill="url(#{each})"/>') + "".join(f'<rect x="{x}" width="{margin}" height="{P}" fill="{colour}" fill-opacity="{opacity}"/>' for x in (0, W - margin)))
            DEFS[each + "Beside"] = lin(0, 0, W, 0, f"0 {colour} {opacity}, 1 {colour} {opacity}")
    sheet, (lying, standing) = Sheet("MapWays", DEFS), beyond
    sheet.part(name, 0, 0, W, P, shapes, 'data-own="1" data-scale="0.75"')
    lying, standing = full(ground + "Beside") + endless(lying, "lying"), endless(standing, "standing")
    if "dark" in DEFS:                                          # on upright things it lies to their very edges
        colour, opacity = colour_at(DEFS["dark"], margin, 0)
        channels = "".join(f'<feFunc{c} type="linear" slope="{1 - opacity:g}" intercept="{int(colour[i:i + 2], 16) / 255 * opacity:.4f}"/>' for c, i in zip("RGB", (1, 3, 5)))
        DEFS["darker"] = f'<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="{W}" height="{P}" color-interpolation-filters="sRGB"><feComponentTransfer>{channels}</feComponentTransfer></filter>'
        lying, standing = lying + full("darkBeside"), f'<g filter="url(#darker)">{standing}</g>'
    sheet.side(name, lying, standing, soft=soft, h=P)


def stroke(d, colour, width, more=""):
    return path(d, "none", f'stroke="{colour}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round" {more}')


def beach():
    rng = random.Random(5)
    DEFS.update({"soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
                 "sand": lin(300, 0, 1140, 0, "0 #efcd96, .3 #fbe9bd, .6 #fdeec6, 1 #ecc890"), "sea": lin(0, 0, W, 0, "0 #0f7fba, .16 #22b4d0, .3 #4fe0da, .7 #4fe0da, .84 #22b4d0, 1 #0f7fba"),
                 "dome": rad(-40, -46, 160, "0 #ffffff .5, .4 #ffffff .08, .7 #40103a .08, 1 #40103a .4"),
                 "starA": group(starfish("#ffe3b8", "#ff8a4a", "#b8402a")), "starB": group(starfish("#ffe0f0", "#e86aa8", "#98306a")),
                 "shellA": group(scallop("#fff", "#ffd2c2", "#b06a6a")), "shellB": group(scallop("#fff", "#d8e6ff", "#6a7ab0")),
                 "palm1": group(palm_leaf("#3fae5a", "#238a50", "#b8ee80")), "palm2": group(palm_leaf("#7fd04a", "#49a83e", "#e6fba0"))})
    left, right = wave(rng, 322, 54), wave(rng, 1118, 54)
    s = f'<rect width="{W}" height="{P}" fill="url(#sea)"/>'
    glitter = ""
    for _ in range(120):
        x, y = rng.choice((rng.uniform(0, 300), rng.uniform(1140, W))), rng.uniform(0, P)
        glitter += stroke(f"M{x:.0f} {y:.0f}q{rng.uniform(10, 22):.0f} -9 {rng.uniform(26, 56):.0f} 0", "#c8fff4", 5, f'stroke-opacity="{rng.uniform(.2, .5):.2f}"')
    s += endless(glitter, "glitter")
    line = edges(left, right)
    for width, colour, o in ((230, "#5fe6dc", .5), (150, "#94f2e0", .6), (92, "#ffffff", .45), (66, "#ffffff", .95), (48, "#c8a070", 1), (28, "#d8b280", 1)):
        s += stroke(line, colour, width, f'stroke-opacity="{o}"')
    s += path(line, "url(#sand)", 'stroke="#ecca94" stroke-width="10"')
    ground = ""
    for _ in range(46):
        x, y, l = rng.uniform(370, 960), rng.uniform(0, P), rng.uniform(50, 120)
        ground += stroke(f"M{x:.0f} {y:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "#d9ae74", 6, f'stroke-opacity="{rng.uniform(.25, .5):.2f}"') + stroke(f"M{x:.0f} {y + 7:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "#fff8e0", 4, 'stroke-opacity=".5"')
    for _ in range(60):
        x, y, r = rng.uniform(370, 1070), rng.uniform(0, P), rng.uniform(4, 9)
        ground += ellipse(x + 2, y + 3, r, r * .8, "#b08850", 'fill-opacity=".4"') + ellipse(x, y, r, r * .75, rng.choice(("#fff6e0", "#e8c8a8", "#f0b8a0")))
    s += endless(ground, "ground1")
    # the way: damp sand that many feet have trodden, with stones along it
    s += stroke(way(), "#c89a5e", 96, 'stroke-opacity=".35"') + stroke(way(), "#dcb47a", 82) + stroke(way(5), "#e6c48c", 70)
    things = ""
    for n, x, y, t, k in (("starA", 690, 250, 20, .7), ("shellA", 700, 690, -15, .7), ("starB", 750, 1150, 30, .7), ("shellB", 690, 1250, -20, .65), ("shellA", 730, 1700, 12, .6), ("starB", 500, 1830, 40, .65), ("shellB", 480, 640, 20, .6), ("starA", 880, 1340, -20, .6)):
        things += shadowed(use(n, x, y, t, k), 4, 8, .35)
    things += place(crab(), 800, 180, .9) + place(parasol("#ff5f6a", "#fff4e0", "#a02a48"), 540, 750, .85) + place(parasol("#2fb4e8", "#fff4e0", "#145a8a"), 900, 1220, .8) + place(crab(), 590, 1700, .9)
    ball = circle(6, 16, 50, "#3a2440", 'fill-opacity=".35" filter="url(#soft)"') + circle(0, 0, 50, "#fff6ea")
    for i, c in enumerate(("#ff5f6a", "#35c6d8", "#ffc83a")):
        ball += f'<g transform="rotate({i * 120 + 10})">' + path("M0 -6Q-22 -30 -24 -44A50 50 0 0 1 24 -44Q22 -30 0 -6Z", c) + "</g>"
    ball += '<g transform="scale(.46)">' + circle(0, 0, 108, "url(#dome)") + "</g>" + circle(0, 0, 50, "none", 'stroke="#7a3050" stroke-width="5"')
    things += place(ball, 655, 820, .6) + place(ball, 900, 300, .55)
    for x, y, k in ((300, 120, 1), (1150, 560, 1.05), (280, 880, 1.1), (1160, 1080, .95), (300, 1400, 1), (1130, 1700, 1.1), (90, 560, 1.2), (1360, 260, 1.2), (80, 1700, 1.15), (1370, 1360, 1.2)):
        palm = "".join(use("palm" + "12"[i % 2], 0, 0, i * 40 + rng.uniform(-10, 10), rng.uniform(.62, .78)) for i in range(9))
        things += place(shadowed(palm, 14, 30, .38, "soft20") + circle(-12, 6, 20, "#8a5228", 'stroke="#4f2a18" stroke-width="5"') + circle(16, -4, 20, "#a8683a", 'stroke="#4f2a18" stroke-width="5"'), x, y, k)
    write("Beach", s + endless(things, "things"), "sea", open_sea(random.Random(6), P, ((330, 350, .62), (188, 270, .8), (188, 566, .8), (188, 1366, .8), (320, 1480, .6), (188, 1690, .8))))


def jungle():
    rng = random.Random(8)
    shades = {"1": ("#2f8f5b", "#1f7050", "#8fdc8c"), "2": ("#58b94c", "#35923f", "#c8f08a"), "3": ("#86d44f", "#55ad3c", "#e4fba0"), "0": ("#0f4b44", "#0b3c3c", "#1b6a58")}
    DEFS.update({"soft": blur(9), "soft20": blur(20), "black": '<filter id="ID"><feColorMatrix values="0 0 0 0 .05 0 0 0 0 .12 0 0 0 0 .16 0 0 0 1 0"/></filter>',
                 "ground": lin(0, 0, W, 0, "0 #3f8a58, .2 #86b45e, .34 #c8cc78, .5 #ecd894, .66 #c8cc78, .8 #86b45e, 1 #3f8a58"),
                 "rock": lin(-60, -90, 60, 110, "0 #f6e6bc, .5 #cbb482, 1 #86704a"), "rock2": lin(0, -30, 0, 30, "0 #a88e5e, 1 #e6d4a2"), "cap": lin(-30, -60, 30, 10, "0 #ff9a8a, .5 #ec4a4a, 1 #a81f40"),
                 "lamp": box_rad(.5, .5, .5, "0 #ffd88a .85, .35 #ffb04a .4, 1 #ff9a2a 0"), "dark": lin(0, 0, W, 0, "0 #06302e .8, .12 #06302e .25, .25 #06302e 0, .75 #06302e 0, .88 #06302e .25, 1 #06302e .8"),
                 "flowerA": group(flower("#ff7fb0", "#c93a78", "#ffe06a")), "flowerB": group(flower("#fff6e4", "#e0a060", "#ffb02a", 6))})
    for k, c in shades.items():
        DEFS["broad" + k], DEFS["fern" + k], DEFS["split" + k] = group(broad_leaf(*c)), group(fern_leaf(*c)), group(split_leaf(*c))
    s = f'<rect width="{W}" height="{P}" fill="url(#ground)"/>'
    ground = ""
    for _ in range(40):
        x, y = rng.uniform(250, 1190), rng.uniform(0, P)
        ground += path(blob(rng, x, y, rng.uniform(40, 120), rng.uniform(26, 70), .25), rng.choice(("#a8c864", "#86b850", "#d8dc90")), f'fill-opacity="{rng.uniform(.25, .5):.2f}"')
    for _ in range(70):
        x, y = rng.uniform(260, 1180), rng.uniform(0, P)
        if rng.random() < .6:
            ground += stroke(f"M{x:.0f} {y:.0f}q-9 -10 -12 -24M{x:.0f} {y:.0f}q0 -14 2 -30M{x:.0f} {y:.0f}q8 -8 14 -20", "#6f9a4a", 5, 'stroke-opacity=".8"')
        else:
            r = rng.uniform(6, 12)
            ground += ellipse(x + 2, y + 4, r, r * .8, "#5f6a48", 'fill-opacity=".35"') + ellipse(x, y, r, r * .75, "#f2e8c4", 'fill-opacity=".9"')
    s += endless(ground, "ground1")
    # the way: old paving
    s += stroke(way(8), "#4f5f38", 112, 'stroke-opacity=".35"') + stroke(way(), "#8a7a4e", 104) + stroke(way(), "#cfc08a", 92)
    paving, y = "", 0.0
    while y < P - 1:
        a = 2 * math.pi * (P - y) / TURN
        x, turn = W / 2 + SWING * math.sin(a), math.degrees(math.atan(SWING * 2 * math.pi / TURN * math.cos(a)))
        length = math.hypot(1, SWING * 2 * math.pi / TURN * math.cos(a))
        for k, (dx, w) in enumerate(((-23, 40), (21, 42)) if int(y / 35) % 2 else ((-30, 26), (0, 30), (30, 26))):
            tone = rng.choice(("#f6e8b8", "#ecdba4", "#fdf2ca", "#e2cf96"))
            paving += place(f'<rect x="{dx - w / 2}" y="-15" width="{w}" height="30" rx="9" fill="{tone}" stroke="#a8965e" stroke-width="3"/>', x, y, 1, turn)
        y += 35 / length if y + 35 / length < P - 12 else P - y
    s += endless(paving, "paving")
    spots = "".join(path(blob(rng, rng.uniform(330, 1110), rng.uniform(0, P), r, r * .7, .2, 7), "#fff6c4", f'fill-opacity="{rng.uniform(.2, .45):.2f}"') for r in [rng.uniform(18, 62) for _ in range(40)])
    s += endless(f'<g filter="url(#soft)">{spots}</g>', "spots")
    kinds = ("broad", "fern", "split", "broad", "fern")

    def growth(shade, spacing, depth, lo, hi):
        out, y = "", 0.0
        while y < P:
            for x, a in ((depth, 90), (W - depth, 270)):
                out += use(rng.choice(kinds) + shade, x + rng.uniform(-34, 34), y + rng.uniform(-20, 20), a + rng.uniform(-40, 40), rng.uniform(lo, hi), rng.choice((-1, 1)))
            y += spacing
        return out
    for i, (shade, spacing, depth, lo, hi, more) in enumerate((("1", 62, 150, 1.0, 1.45, .45), ("2", 82, 110, .95, 1.3, .45), ("3", 130, 100, .8, 1.1, .4))):
        one = growth(shade, spacing, depth, lo, hi)
        s += endless(f'<g transform="translate(10 26)" opacity="{more}" filter="url(#soft20)"><g filter="url(#black)">{one}</g></g>{one}', f"growth{i}")
    things = ""
    for draw, x, y, k in ((totem, 880, 240, .85), (mushrooms, 740, 200, .7), (lambda: ruins(rng), 720, 300, .75), (torch, 500, 690, .8), (mushrooms, 620, 800, .8), (lambda: ruins(rng), 660, 690, .7), (totem, 900, 1230, .8), (torch, 740, 1210, .75),
                          (mushrooms, 860, 1370, .65), (totem, 500, 1720, .8), (mushrooms, 690, 1730, .75), (lambda: ruins(rng), 590, 1830, .75)):
        things += place(draw(), x, y, k)
    for x, y, k in ((400, 90, .8), (1050, 480, .85), (390, 900, .85), (1060, 1450, .9), (1050, 80, .7), (400, 1880, .75), (1080, 1800, .8), (420, 560, .7)):
        things += place(bush(), x, y, k)
    for _ in range(16):
        things += use(rng.choice(("flowerA", "flowerB")), rng.choice((rng.uniform(270, 380), rng.uniform(1060, 1170))), rng.uniform(0, P), rng.uniform(0, 90), rng.uniform(.5, .8))
    s += endless(things, "things") + endless(growth("0", 70, -10, 1.0, 1.4), "near") + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>'
    write("Jungle", s, "ground", thicket(random.Random(6), P))


def desert():
    rng = random.Random(31)
    DEFS.update({"soft": blur(9), "soft20": blur(20), "black": BLACK, "sand": lin(0, 0, W, 0, "0 #34306e, .2 #665f9e, .38 #978bbb, .5 #ab9ec6, .62 #978bbb, .8 #665f9e, 1 #34306e"),
                 "lamp": box_rad(.5, .5, .5, "0 #ffd88a .85, .35 #ffb04a .4, 1 #ff9a2a 0"), "cool": box_rad(.5, .5, .5, "0 #8afcff .6, .4 #3ad0ff .28, 1 #2aa0ff 0"),
                 "clay": lin(-50, -50, 50, 60, "0 #ffb48a, .5 #d06a5a, 1 #7a2f5a"), "rock": lin(-50, -70, 50, 90, "0 #d8d2f4, .5 #8a84c0, 1 #46427e"), "soft3": blur(3), "dune": box_lin(0, 0, 0, 1, "0 #5a5290 .42, .6 #5a5290 0"),
                 "dark": lin(0, 0, W, 0, "0 #0e0c34 .7, .14 #0e0c34 .2, .25 #0e0c34 0, .75 #0e0c34 0, .86 #0e0c34 .2, 1 #0e0c34 .7")})
    s = f'<rect width="{W}" height="{P}" fill="url(#sand)"/>'
    dunes = ""
    for i in range(8):
        y, w = i * P / 8, [rng.uniform(-60, 60) for _ in range(5)]
        crest = f"M-40 {y:.0f}" + "".join(f"S{x - 150} {y + w[k] - 30:.0f} {x} {y + w[k]:.0f}" for k, x in enumerate((260, 560, 880, 1180, 1490)))
        dunes += path(crest + f"V{y + 190:.0f}H-40Z", "url(#dune)") + stroke(crest, "#f0e4f4", 7, 'stroke-opacity=".4"')
    for _ in range(40):
        x, y, l = rng.uniform(300, 1060), rng.uniform(0, P), rng.uniform(50, 130)
        dunes += stroke(f"M{x:.0f} {y:.0f}q{l / 4:.0f} -12 {l / 2:.0f} 0t{l / 2:.0f} 0", "#6a6298", 6, f'stroke-opacity="{rng.uniform(.25, .5):.2f}"')
    for _ in range(50):
        x, y, r = rng.uniform(260, 1180), rng.uniform(0, P), rng.uniform(5, 11)
        dunes += ellipse(x + 3, y + 4, r, r * .8, "#3a3470", 'fill-opacity=".5"') + ellipse(x, y, r, r * .75, "#cfc6e6", 'fill-opacity=".8"')
    s += endless(dunes, "ground1")
    # the way: tiles with a golden rim that shine in the dark
    s += stroke(way(8), "#141038", 112, 'stroke-opacity=".4"') + stroke(way(), "#2a1a3c", 106) + stroke(way(), "#e8ab42", 98) + stroke(way(), "#2a1a3c", 84) + stroke(way(), "#574f92", 78) + stroke(way(), "#6a62a8", 60)
    tiles, y = "", 0.0
    while y < P - 1:
        a = 2 * math.pi * (P - y) / TURN
        x, turn = W / 2 + SWING * math.sin(a), math.degrees(math.atan(SWING * 2 * math.pi / TURN * math.cos(a)))
        tiles += place(path("M-16 0L0 -16L16 0L0 16Z", "#8fe8ff", 'fill-opacity=".5"') + path("M-8 0L0 -8L8 0L0 8Z", "#e8fdff", 'fill-opacity=".8"'), x, y, 1, turn)
        step = 70 / math.hypot(1, SWING * 2 * math.pi / TURN * math.cos(a))
        y += step if y + step < P - 24 else P - y
    s += endless(tiles, "tiles")
    sides = ""
    for x0, side in ((250, -1), (1190, 1)):
        y = 0.0
        while y < P - 60:
            r = rng.uniform(34, 74)
            sides += stone(rng, x0 + side * rng.uniform(0, 70), y, r, r * .8, "#a49cd0", "#5c5698", "#2a2660")
            y += r * 1.9 + rng.uniform(0, 60)
    things = ""
    kinds = {"c": cactus, "l": lantern, "j": jar, "k": crystal, "o": column}
    for kind, x, y, k in (("c", 900, 230, .95), ("l", 760, 220, .75), ("j", 850, 350, .6), ("k", 520, 720, .95), ("j", 670, 720, .75), ("l", 600, 850, .65), ("o", 900, 1200, .95), ("c", 750, 1220, .75),
                          ("k", 860, 1350, .6), ("l", 510, 1700, .8), ("o", 650, 1690, .85), ("j", 560, 1830, .7), ("o", 1090, 1000, .8), ("l", 1070, 520, .75), ("c", 1080, 1560, .8), ("o", 380, 480, .8), ("j", 380, 1440, .85),
                          ("c", 130, 300, 1.2), ("o", 1330, 700, 1.3), ("k", 110, 1200, 1.1), ("c", 1320, 1600, 1.2)):
        things += place(kinds[kind](), x, y, k)
    write("Desert", s + endless(sides, "sides") + endless(things, "things") + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>', "sand", wide_dunes(random.Random(6), P))


# ---- Islands: the worlds from far above
def island(name, top, deep, edge, rock, things, seed):
    rng = random.Random(seed)
    w, h = 900, 640
    DEFS["isle"] = lin(0, 120, 0, 420, f"0 {top}, 1 {deep}")
    DEFS["cliff"] = lin(0, 300, 0, 560, f"0 {rock[0]}, .5 {rock[1]}, 1 {rock[2]}")
    shore = blob(rng, 450, 270, 370, 150, .07, 14)
    low = "M86 280C110 420 250 470 330 540C380 590 420 610 450 612C490 610 530 580 570 530C660 470 800 420 814 280Z"
    s = ellipse(450, 560, 300, 50, "#1c2a58", 'fill-opacity=".25" filter="url(#soft20)"')
    s += path(low, "url(#cliff)", f'stroke="{edge}" stroke-width="9" stroke-linejoin="round"')
    for x, y, l in ((230, 420, 60), (330, 470, 90), (450, 480, 100), (560, 450, 80), (670, 410, 60)):
        s += stroke(f"M{x} {y}q{rng.uniform(-14, 14):.0f} {l / 2:.0f} 4 {l}", edge, 8, 'stroke-opacity=".35"')
    s += path(shore, edge, f'transform="translate(0 16)" stroke="{edge}" stroke-width="9"') + path(shore, "url(#isle)", f'stroke="{edge}" stroke-width="9"')
    s += path(blob(rng, 430, 250, 300, 100, .12, 12), "#fff", 'fill-opacity=".16"')
    for draw, x, y, k in things:
        s += place(draw(), x, y, k)
    Sheet("Home", DEFS).part("Island/" + name, 0, -110, w, h + 110, s, 'data-scale="0.8"')


def islands():
    global DEFS
    DEFS = {}
    jungle()
    temple = lambda: path("M-150 110H150L118 50H-118ZM-112 50H112L82 -8H-82ZM-78 -8H78L52 -60H-52Z", "url(#rock)", JUNGLE_LINE) + path("M-34 -60V-110H34V-60ZM-48 -108H48L0 -150Z", "url(#rock)", JUNGLE_LINE) \
        + path("M-22 110V66Q0 40 22 66V110Z", "#4a3420") + path("M-22 110V66Q0 40 22 66V110Z", "url(#lamp)") + circle(0, -82, 13, "#7dffd0", 'stroke="#4a3420" stroke-width="5"')
    island("Jungle", "#b8e06a", "#4f9a48", "#1f4a34", ("#c8a070", "#96683c", "#5c3a22"), (
        (bush, 210, 190, .9), (bush, 690, 180, .9), (temple, 450, 190, 1.15), (totem, 270, 290, .75), (torch, 330, 330, .6), (mushrooms, 620, 330, .7), (bush, 700, 290, 1), (bush, 170, 280, .9), (torch, 570, 335, .6)), 3)
    DEFS = {}
    beach()

    def palm():
        crown = "".join(use("palm" + "12"[i % 2], 0, -150, a, .55) for i, a in enumerate((-118, -84, -52, -20, 16, 50, 84, 116)))
        return ellipse(14, 6, 60, 14, "#3a2440", 'fill-opacity=".3"') + stroke("M0 0Q-16 -80 0 -150", "#6a3a20", 34) + stroke("M0 0Q-16 -80 0 -150", "#b87a48", 22) + crown + circle(-10, -140, 14, "#8a5228") + circle(12, -144, 14, "#a8683a")
    island("Beach", "#fff0c4", "#e8bc80", "#96683c", ("#f0cc94", "#cc9a62", "#8a5a38"), (
        (palm, 230, 230, 1.05), (palm, 680, 220, 1.15), (lambda: parasol("#ff5f6a", "#fff4e0", "#a02a48"), 450, 230, .8), (palm, 320, 200, .8), (crab, 560, 310, .8), (crab, 300, 330, .6), (lambda: shadowed(starfish("#ffe0f0", "#e86aa8", "#98306a"), 4, 8, .35), 420, 350, .6), (palm, 770, 280, .7)), 4)
    DEFS = {}
    desert()
    pyramid = lambda: path("M0 -170L190 110H-190Z", "#d8b0a0", 'stroke="#3a2050" stroke-width="8" stroke-linejoin="round"') + path("M0 -170L190 110H40Z", "#8a5a90") + path("M0 -170L30 -126L6 -118L-28 -130Z", "#ffd65a") \
        + "".join(stroke(f"M{-190 + i * 34} {110 - i * 50}H{30 + 8 * i}", "#3a2050", 4, 'stroke-opacity=".3"') for i in range(1, 5))
    island("Desert", "#b8a8d8", "#6a62a0", "#1d1a48", ("#8a80b8", "#57508c", "#2a2660"), (
        (pyramid, 330, 190, .8), (pyramid, 540, 190, 1.05), (cactus, 200, 250, .9), (cactus, 720, 260, 1), (lantern, 400, 330, .65), (crystal, 650, 330, .7), (jar, 270, 330, .65), (column, 780, 230, .6)), 5)


WAYS = {"Jungle": jungle, "Beach": beach, "Desert": desert}


def main():
    global DEFS
    for world in sys.argv[1:] or WAYS:
        DEFS = {}
        WAYS[world]()
    if not sys.argv[1:]:
        islands()


DEFS = {}
if __name__ == "__main__":
    main()
