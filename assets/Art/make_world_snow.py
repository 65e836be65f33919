#!/usr/bin/env python3
"""Draws the snowy mountains, levels 31 to 40: python3 assets/Art/make_world_snow.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import edges, endless, place, stroke, wave, way
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
EDGE = "#16406c"
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": '<filter id="ID"><feColorMatrix values="0 0 0 0 .1 0 0 0 0 .2 0 0 0 0 .45 0 0 0 1 0"/></filter>',
    "needles": lin(-70, -200, 70, 0, "0 #5cc4a4, .45 #26847c, 1 #0c4460"), "needles2": lin(-70, -200, 70, 0, "0 #3c9c9c, .5 #1a6478, 1 #0a3458"), "cap": lin(-50, -200, 50, 0, "0 #ffffff, .55 #f4faff, 1 #a8c8f0"),
    "trunk": lin(-12, 0, 12, 0, "0 #c08a5c, 1 #6a3e2c"), "drift": box_lin(0, 0, 0, 1, "0 #ffffff, .6 #f0f8ff, 1 #b8d4f4"), "ice": lin(-30, -120, 30, 0, "0 #ffffff, .3 #b8f0ff, .7 #58b4f0, 1 #2a6cc4"),
    "lamp": box_rad(.5, .5, .5, "0 #ffd88a .95, .35 #ffb04a .45, 1 #ff9a2a 0"), "cool": box_rad(.5, .5, .5, "0 #c8fcff .7, .4 #6ad0ff .3, 1 #4aa0ff 0"), "wood": lin(-60, -60, 60, 60, "0 #ffc88a, .5 #c87c48, 1 #7c4028"),
    "pond": lin(0, -40, 0, 40, "0 #7cc8f4, .5 #b4e8ff, 1 #8cd4f8"), "rock": lin(-50, -60, 50, 60, "0 #b4c0e0, .5 #7484b4, 1 #3c4a84")}


def pine(near=True):
    """Stands at 0,0 and is 220 high, with snow on each storey."""
    s = path("M-13 -34H13L16 6Q0 12 -16 6Z", "url(#trunk)", f'stroke="#3c2030" stroke-width="6" {LINE}')
    for w, a, b in ((82, -20, -112), (66, -74, -166), (46, -130, -222)):
        s += path(f"M{-w} {a}Q{-w * .35:.0f} {(a + b) / 2:.0f} 0 {b}Q{w * .35:.0f} {(a + b) / 2:.0f} {w} {a}Q{w * .8:.0f} {a + 14} {w * .5:.0f} {a + 6}Q{w * .25:.0f} {a + 18} 0 {a + 8}Q{-w * .25:.0f} {a + 18} {-w * .5:.0f} {a + 6}Q{-w * .8:.0f} {a + 14} {-w} {a}Z",
                  f"url(#needles{'' if near else '2'})", f'stroke="#083050" stroke-width="7" {LINE}')
        k, y = .62, a + (b - a) * .34
        s += path(f"M{-w * k:.0f} {y + 6:.0f}Q{-w * .3:.0f} {(a + b) / 2:.0f} 0 {b + 4}Q{w * .3:.0f} {(a + b) / 2:.0f} {w * k:.0f} {y + 6:.0f}q{-w * .1:.0f} 14 {-w * .24:.0f} 2q{-w * .16:.0f} 18 {-w * .36:.0f} 2q{-w * .18:.0f} 16 {-w * .34:.0f} -2q{-w * .16:.0f} 12 {-w * .3:.0f} -2Z", "url(#cap)")
    return s


def snowy(x, y, rx, ry):
    """A soft heap of snow."""
    return f'<g transform="translate({x:.0f} {y:.0f})">' + ellipse(8, ry * .5, rx * 1.05, ry * .7, "#4c7cc0", 'fill-opacity=".3" filter="url(#soft)"') \
        + path(f"M{-rx} {ry * .5:.0f}C{-rx} {-ry * .5:.0f} {-rx * .5:.0f} {-ry} {-rx * .1:.0f} {-ry * .8:.0f}C{rx * .3:.0f} {-ry * 1.2:.0f} {rx} {-ry * .6:.0f} {rx} {ry * .5:.0f}Q0 {ry:.0f} {-rx} {ry * .5:.0f}Z", "url(#drift)", f'stroke="#8cb4e4" stroke-width="5" {LINE}') \
        + stroke(f"M{-rx * .7:.0f} {-ry * .1:.0f}Q{-rx * .5:.0f} {-ry * .6:.0f} {-rx * .1:.0f} {-ry * .6:.0f}", "#fff", 7) + "</g>"


def crystal():
    out = circle(0, -30, 130, "url(#cool)") + ellipse(6, 8, 74, 18, "#12306c", 'fill-opacity=".35" filter="url(#soft)"')
    for x, w, h, t in ((-40, 20, 84, -24), (42, 20, 74, 26), (-14, 24, 128, -8), (22, 22, 108, 10)):
        out += f'<g transform="translate({x} 6) rotate({t})">' + path(f"M{-w} 0V{-h + w}L0 {-h}L{w} {-h + w}V0Z", "url(#ice)", f'stroke="#1c4c94" stroke-width="6" {LINE}') + path(f"M0 0V{-h}L{w} {-h + w}V0Z", "#2a78d0", 'fill-opacity=".4"') + stroke(f"M{-w * .5:.0f} -12V{-h + w + 8}", "#fff", 6) + "</g>"
    return out + snowy(0, 8, 62, 18)


def lantern():
    """A lamp on a post, with snow on its hat."""
    return circle(0, -92, 150, "url(#lamp)") + ellipse(6, 12, 40, 12, "#12306c", 'fill-opacity=".4" filter="url(#soft)"') + path("M-9 10L-6 -62H6L9 10Z", "url(#wood)", f'stroke="#4c2420" stroke-width="6" {LINE}') \
        + path("M-30 -62H30L22 -118H-22Z", "#ffe48a", f'stroke="#4c2420" stroke-width="6" {LINE}') + ellipse(0, -86, 13, 20, "#fffdf0") + stroke("M0 -62V-118M-27 -74H27", "#8a4a28", 4) \
        + path("M-36 -114Q0 -158 36 -114Z", "url(#wood)", f'stroke="#4c2420" stroke-width="6" {LINE}') + path("M-34 -118Q-20 -152 0 -152T34 -118q-8 10 -17 1q-8 12 -17 1q-9 11 -17 -1q-9 9 -17 -1Z", "#fff", 'stroke="#a8c8f0" stroke-width="3"') + snowy(0, 12, 30, 11)


def rocks(rng):
    out = ""
    for x, y, rx, ry in ((-34, 4, 44, 40), (38, 14, 36, 30)):
        out += ellipse(x + 4, y + ry * .6, rx * 1.1, ry * .4, "#12306c", 'fill-opacity=".35" filter="url(#soft)"') + path(blob(rng, x, y, rx, ry, .08, 8), "url(#rock)", f'stroke="#26326a" stroke-width="6" {LINE}') \
            + path(f"M{x - rx * .95:.0f} {y - ry * .1:.0f}C{x - rx * .9:.0f} {y - ry * 1.1:.0f} {x + rx * .8:.0f} {y - ry * 1.25:.0f} {x + rx * .96:.0f} {y - ry * .1:.0f}q{-rx * .2:.0f} 14 {-rx * .42:.0f} 2q{-rx * .24:.0f} 18 {-rx * .5:.0f} 1q{-rx * .22:.0f} 14 {-rx * .48:.0f} 1q{-rx * .24:.0f} 10 {-rx * .5:.0f} -4Z", "url(#cap)", 'stroke="#a8c8f0" stroke-width="3"')
    return out


def sledge():
    return ellipse(4, 26, 92, 16, "#12306c", 'fill-opacity=".35" filter="url(#soft)"') + stroke("M-84 22H58Q84 20 88 -6", "#2c3654", 15) + stroke("M-84 22H58Q84 20 88 -6", "#dfe9f6", 7) + stroke("M-52 -2V18M34 -2V18", "#5c2a16", 11) \
        + path("M-84 -14H48Q78 -16 84 -44L94 -40Q96 4 54 4H-84Z", "#f0483c", f'stroke="#700e26" stroke-width="6" {LINE}') + stroke("M-74 -7H46", "#ff9a88", 5) \
        + path("M-62 -16V-58Q-62 -66 -54 -66H-12Q-4 -66 -4 -58V-16Z", "#3ab0e8", f'stroke="#0c3c70" stroke-width="6" {LINE}') + stroke("M-33 -64V-18M-60 -42H-6", "#ffd24a", 8) + path("M-33 -66C-54 -92 -66 -66 -33 -66C0 -66 -12 -92 -33 -66Z", "#ffd24a", f'stroke="#8a4208" stroke-width="4" {LINE}') \
        + circle(24, -36, 21, "#3ec832", f'stroke="#075420" stroke-width="6"') + stroke("M24 -55V-17M5 -36H43", "#fff", 6)


THINGS = {"p": pine, "k": crystal, "l": lantern, "s": sledge, "r": lambda: rocks(random.Random(3))}


def trees(rng, x0, x1, y0, y1, step, lo, hi):
    """A wood, from the far trees to the near ones."""
    s, y = "", y0
    while y < y1:
        x, k = rng.uniform(x0, x1), rng.uniform(lo, hi)
        s += f'<g transform="translate({x:.0f} {y:.0f}) scale({k:.2f})"><ellipse cx="22" cy="8" rx="92" ry="24" fill="#2a5ca8" fill-opacity=".38" filter="url(#soft)"/><use href="#pine{rng.choice("112")}"/></g>'
        y += step * rng.uniform(.7, 1.3)
    return s


def ground(rng, x0, x1, height):
    """What lies on the snow: drifts, tracks, twinkling."""
    s = ""
    for _ in range(int(height / 48)):                       # drifts that the wind made
        x, y, l = rng.uniform(x0, x1 - 120), rng.uniform(0, height), rng.uniform(80, 220)
        s += path(f"M{x:.0f} {y:.0f}q{l * .3:.0f} -26 {l * .6:.0f} -8t{l * .4:.0f} 8q{-l * .4:.0f} 16 {-l:.0f} 0Z", "#b4d0f0", f'fill-opacity="{rng.uniform(.3, .6):.2f}"') + stroke(f"M{x:.0f} {y:.0f}q{l * .3:.0f} -26 {l * .6:.0f} -8t{l * .4:.0f} 8", "#ffffff", 7, 'stroke-opacity=".85"')
    for _ in range(int(height / 300)):                      # paws went here
        x, y, a = rng.uniform(x0 + 40, x1 - 160), rng.uniform(80, height - 80), rng.uniform(-.6, .6)
        for i in range(6):
            px, py = x + i * 40 * math.cos(a) + (i % 2) * 14 * math.sin(a), y + i * 40 * math.sin(a) + (i % 2) * 22 * math.cos(a)
            s += ellipse(round(px), round(py), 8, 7, "#8cb0e0", 'fill-opacity=".7"') + "".join(circle(round(px + 11 * math.cos(a + t)), round(py + 11 * math.sin(a + t)), 2.8, "#8cb0e0", 'fill-opacity=".7"') for t in (-.7, 0, .7))
    for _ in range(int(height / 40)):
        x, y, r = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(5, 13)
        if rng.random() < .55:
            s += path(f"M{x:.0f} {y - r:.0f}Q{x:.0f} {y:.0f} {x + r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y + r:.0f}Q{x:.0f} {y:.0f} {x - r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y - r:.0f}Z", "#fff")
        else:
            s += ellipse(round(x + 3), round(y + 4), r, r * .8, "#5c88c4", 'fill-opacity=".35"') + ellipse(round(x), round(y), r, r * .75, "#9cb4dc") + path(f"M{x - r:.0f} {y:.0f}A{r:.0f} {r * .8:.0f} 0 0 1 {x + r:.0f} {y:.0f}Q{x:.0f} {y - r * .3:.0f} {x - r:.0f} {y:.0f}Z", "#fff")
    return s


def pond(x, y, rx, ry, rng):
    d = blob(rng, 0, 0, rx, ry, .08, 10)
    return f'<g transform="translate({x} {y})">' + path(d, "#fff", f'stroke="#fff" stroke-width="22" {LINE}') + path(d, "url(#pond)", f'stroke="#6aa8dc" stroke-width="6"') \
        + stroke(f"M{-rx * .6:.0f} {ry * .1:.0f}l{rx * .5:.0f} {-ry * .4:.0f}M{-rx * .2:.0f} {ry * .35:.0f}l{rx * .7:.0f} {-ry * .55:.0f}M{rx * .3:.0f} {ry * .4:.0f}l{rx * .25:.0f} {-ry * .2:.0f}", "#fff", 8, 'stroke-opacity=".8"') + "</g>"


def wood(rng, h):
    """Beside it: trees stand together, or far apart."""
    spots = [(x, y, rng.uniform(.9, 1.3)) for x, y in scattered(rng, 130, MIRROR - 70, h, 130, .56, along(rng, h, 74, 130, 240) + along(rng, h, 190, MIRROR, MIRROR)) if x < 300 or rng.random() < .6]
    trunks = "".join(f'<g transform="translate({x:.0f} {y:.0f}) scale({k:.2f})"><ellipse cx="22" cy="8" rx="92" ry="24" fill="#2a5ca8" fill-opacity=".38" filter="url(#soft)"/><use href="#pine{rng.choice("112")}"/></g>' for x, y, k in spots)
    return ground(rng, 120, W - 120, h), trunks


def background():
    rng = random.Random(41)
    defs = DEFS | {"snow": rad(620, 1000, 1500, "0 #f4f8ff, .35 #e2edfb, .62 #c4daf4, .85 #8cb4e4, 1 #5484c8"), "sun": rad(480, 760, 800, "0 #fff4dc .8, 1 #fff4dc 0"), "dusk": rad(1150, 1800, 700, "0 #b0b4f0 .5, 1 #b0b4f0 0"),
                   "dark": rad(W / 2, H / 2, 1500, "0 #0c2c64 0, .66 #0c2c64 0, .95 #0c2c64 .6, 1 #0c2c64 .7"), "pine1": group(pine()), "pine2": group(pine(False))}
    s = f'<rect width="{W}" height="{H}" fill="url(#snow)"/><rect width="{W}" height="{H}" fill="url(#sun)"/><rect width="{W}" height="{H}" fill="url(#dusk)"/>'
    s += ground(rng, 180, 1270, H) + pond(1130, 1010, 120, 66, rng) + pond(330, 1870, 110, 60, rng)
    for x0, side in ((230, -1), (1210, 1)):                 # heaps of snow where the wood begins
        y = 300
        while y < 2320:
            r = rng.uniform(60, 110)
            s += snowy(x0 + side * rng.uniform(0, 50), y, r, r * .46)
            y += rng.uniform(90, 170)
    s += trees(rng, 60, W - 60, 40, 300, 12, 1.0, 1.35)      # the far edge, which only tall phones show
    left, right = trees(rng, -30, 90, 330, 2420, 62, 1.0, 1.45) + trees(rng, 110, 205, 430, 2330, 175, .8, 1.1), trees(rng, 1350, 1470, 330, 2420, 62, 1.0, 1.45) + trees(rng, 1235, 1330, 430, 2330, 175, .8, 1.1)
    s += left + right
    for kind, x, y, k in (("k", 1196, 700, .9), ("r", 236, 1060, .95), ("s", 1186, 1380, .8), ("k", 250, 1500, .85), ("l", 1196, 1760, .95), ("r", 1190, 2080, 1), ("l", 250, 2130, .9)):
        s += f'<g transform="translate({x} {y}) scale({k})">{THINGS[kind]()}</g>'
    s += trees(rng, 20, W - 20, 2505, 2800, 10, .95, 1.18)   # the near edge
    flakes = "".join(circle(round(rng.uniform(0, W)), round(rng.uniform(0, H)), round(rng.uniform(4, 10), 1), "#fff", f'fill-opacity="{rng.uniform(.5, .95):.2f}"') for _ in range(70))
    s += flakes + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>'
    Sheet("MapBgs", defs).part("Snow", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    lying, standing = wood(random.Random(5), H)
    Sheet("MapBgs", defs).side("Snow", beside(defs, "snow") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    low = lambda shapes, dy: f'<g transform="translate(0 {dy})">{shapes}</g>'
    sheet.part("Snow_Pine", -100, -128, 204, 248, low(ellipse(14, 6, 88, 20, "#2a5ca8", 'fill-opacity=".38" filter="url(#soft)"') + pine(), 100))
    sheet.part("Snow_Crystal", -132, -124, 264, 276, low(crystal(), 50))
    sheet.part("Snow_Lantern", -152, -176, 304, 306, low(lantern(), 70))
    sheet.part("Snow_Rocks", -96, -66, 190, 136, rocks(random.Random(3)))
    sheet.part("Snow_Sledge", -104, -92, 212, 144, sledge())


def strip_of_ice():
    """A run of blue ice between walls of snow."""
    rng = random.Random(6)
    defs = {"bed": lin(0, 8, 0, 136, "0 #0c2854 0, .06 #0c2854 .5, .13 #122c58, .24 #1c4070, .5 #285488, .76 #1c4070, .87 #122c58, .94 #0c2854 .5, 1 #0c2854 0"), "snow": lin(0, 0, 0, 26, "0 #ffffff, .55 #eaf4ff, 1 #9cbce8")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + stroke("M18 58l30 -8M70 92l44 -10M126 52l22 6M168 90l40 -14M222 56l20 -5", "#9cd4ff", 4, 'stroke-opacity=".45"')
    for y, turned in ((28, " scale(1 -1)"), (116, "")):
        widths = [rng.choice((30, 36, 40, 26)) for _ in range(9)]
        heaps = "M0 8" + "".join(f"a{w * 128 / sum(widths):.2f} {rng.uniform(6, 9):.1f} 0 0 1 {w * 256 / sum(widths):.2f} 0" for w in widths)
        s += f'<g transform="translate(0 {y}){turned}">' + path(heaps + "V22H0Z", "url(#snow)") + path(heaps, "none", 'stroke="#3c6cb0" stroke-width="5"') + '<rect y="21" width="256" height="5" fill="#8cb4e4" fill-opacity=".6"/></g>'
    strip("Snow", 144, defs, s)


def map_way():
    rng = random.Random(12)
    world.DEFS = DEFS | {"snow": lin(0, 0, W, 0, "0 #5c8ccc, .16 #a8c8ee, .32 #e0ecfa, .5 #f6faff, .68 #e0ecfa, .84 #a8c8ee, 1 #5c8ccc"), "pine1": group(pine()), "pine2": group(pine(False)),
                         "dark": lin(0, 0, W, 0, "0 #0c2c64 .6, .13 #0c2c64 .15, .24 #0c2c64 0, .76 #0c2c64 0, .87 #0c2c64 .15, 1 #0c2c64 .6")}
    s = f'<rect width="{W}" height="{world.P}" fill="url(#snow)"/>' + endless(ground(rng, 270, 1170, world.P), "ground1")
    # the way: trodden snow between red and white poles
    s += stroke(way(10), "#3c6cb0", 112, 'stroke-opacity=".3"') + stroke(way(), "#8cb0e0", 104) + stroke(way(), "#c4daf6", 92) + stroke(way(-4), "#dceafc", 74)
    marks, y = "", 0.0
    while y < world.P - 1:
        a = 2 * math.pi * (world.P - y) / world.TURN
        x, turn = W / 2 + world.SWING * math.sin(a), math.degrees(math.atan(world.SWING * 2 * math.pi / world.TURN * math.cos(a)))
        marks += place("".join(ellipse(dx, dy, 9, 13, "#8cb0e0", 'fill-opacity=".75"') for dx, dy in ((-14, 8), (14, -10))), x, y, 1, turn)
        step = 56 / math.hypot(1, world.SWING * 2 * math.pi / world.TURN * math.cos(a))
        y += step if y + step < world.P - 20 else world.P - y
    s += endless(marks, "marks")
    things = ""
    for kind, x, y, k in (("k", 870, 230, .8), ("l", 730, 260, .8), ("r", 870, 350, .65), ("s", 540, 740, .8), ("l", 640, 860, .7), ("r", 520, 850, .6), ("k", 900, 1240, .85), ("l", 770, 1220, .8), ("r", 850, 1360, .7), ("s", 560, 1730, .75), ("l", 680, 1760, .75), ("k", 520, 1860, .6)):
        things += place(THINGS[kind](), x, y, k)
    for x, y, k in ((930, 200, .62), (460, 690, .66), (980, 1210, .62), (470, 1680, .62), (820, 190, .5), (600, 680, .5), (1010, 1290, .52)):
        things += place(ellipse(14, 6, 88, 20, "#2a5ca8", 'fill-opacity=".35" filter="url(#soft)"') + '<use href="#pine1"/>', x, y, k)
    s += endless(things, "things") + endless(woods(rng), "woods") + f'<rect width="{W}" height="{world.P}" fill="url(#dark)"/>'
    world.write("Snow", s, "snow", wood(random.Random(6), world.P))


def woods(rng):
    """Both woods of the map, in order of their feet."""
    spots = []
    for near, far in ((250, 30), (W - 250, W - 30)):
        y = 0
        while y < world.P:
            spots += [(y + rng.uniform(0, 40), near + (far - near) * t + rng.uniform(-40, 40), .78 + .5 * t) for t in (0, .55, 1.05) if t or rng.random() < .5]
            y += 74
    return "".join(f'<g transform="translate({x:.0f} {y:.0f}) scale({k:.2f})"><ellipse cx="22" cy="8" rx="92" ry="24" fill="#2a5ca8" fill-opacity=".38" filter="url(#soft)"/><use href="#pine{rng.choice("112")}"/></g>' for y, x, k in sorted(spots))


def hut():
    """A cabin under thick snow."""
    return circle(0, 40, 190, "url(#lamp)") + path("M-120 100V-10H120V100Z", "url(#wood)", f'stroke="#4c2420" stroke-width="8" {LINE}') + stroke("M-116 22H116M-116 50H116M-116 76H116", "#6a3424", 5, 'stroke-opacity=".6"') \
        + path("M52 -110V-50H92V-80V-110Z", "#a86068", f'stroke="#4c2420" stroke-width="7" {LINE}') + path("M46 -112Q72 -134 98 -112V-100H46Z", "#fff", 'stroke="#a8c8f0" stroke-width="4"') \
        + path("M-162 10L0 -130L162 10Q130 30 116 6L0 -84L-116 6Q-130 30 -162 10Z", "url(#cap)", f'stroke="{EDGE}" stroke-width="7" {LINE}') + path("M-24 100V44Q0 20 24 44V100Z", "#5c2a1c", f'stroke="#3c1814" stroke-width="6"') \
        + "".join(f'<rect x="{x}" y="36" width="40" height="36" rx="6" fill="#ffe680" stroke="#4c2420" stroke-width="6"/>' + stroke(f"M{x + 20} 38V70M{x + 2} 54H{x + 38}", "#8a4a28", 4) for x in (-92, 52))


def far_island():
    world.DEFS = dict(DEFS)
    peak = lambda: path("M-170 110L-40 -150L20 -60L60 -110L180 110Z", "#9cb8e4", f'stroke="{EDGE}" stroke-width="8" {LINE}') + path("M-40 -150L20 -60L60 -110L180 110H60L0 0Z", "#6484c0") \
        + path("M-98 -34L-40 -150L20 -60L60 -110L104 -32L78 -44L58 -22L34 -48L8 -16L-22 -56L-46 -14L-66 -46Z", "#fff", f'stroke="{EDGE}" stroke-width="5" {LINE}')
    world.island("Snow", "#ffffff", "#b4d4f6", "#2c5c9c", ("#c8e4ff", "#7cb0e8", "#3c6cb4"), (
        (peak, 470, 170, 1.15), (pine, 200, 240, .85), (pine, 280, 210, .7), (pine, 700, 230, .95), (pine, 770, 280, .75), (hut, 420, 270, .72), (lantern, 590, 340, .7), (crystal, 270, 330, .75), (sledge, 660, 340, .6), (pine, 150, 300, .7)), 6)


def title():
    w, h = 1080, 720
    rng = random.Random(18)
    d = DEFS | {"sky": lin(0, 0, 0, 520, "0 #3c7ce0, .5 #8cc8ff, .85 #ffe4ec, 1 #fff4e4"), "sun": rad(800, 190, 320, "0 #fffbe8, .2 #fff3c8 .8, 1 #fff3c8 0"), "rockL": lin(0, 120, 0, 560, "0 #b4c8f0, 1 #dce8fc"), "rockR": lin(0, 120, 0, 560, "0 #5c7cc0, 1 #9cb8e8"),
                "ground": lin(0, 520, 0, 720, "0 #ffffff, 1 #a8c8f0"), "pine1": group(pine()), "pine2": group(pine(False))}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + circle(800, 190, 320, "url(#sun)") + circle(800, 190, 56, "#fffdf0")
    for x, top, half in ((180, 250, 250), (930, 270, 240), (560, 110, 340)):
        base = 560
        s += path(f"M{x - half} {base}L{x} {top}L{x + half} {base}Z", "url(#rockL)") + path(f"M{x} {top}L{x + half} {base}H{x + half * .1:.0f}L{x - half * .06:.0f} {top + (base - top) * .55:.0f}L{x + half * .08:.0f} {top + (base - top) * .3:.0f}Z", "url(#rockR)")
        a = (base - top) * .34
        s += path(f"M{x - half * .34:.0f} {top + a:.0f}L{x} {top}L{x + half * .34:.0f} {top + a:.0f}l{-half * .1:.0f} -14l{-half * .1:.0f} 30l{-half * .12:.0f} -34l{-half * .12:.0f} 36l{-half * .12:.0f} -30Z", "#fff")
    s += path("M0 540C200 490 380 520 560 530C760 540 900 490 1080 530V720H0Z", "url(#ground)") + stroke("M0 540C200 490 380 520 560 530C760 540 900 490 1080 530", "#fff", 8)
    for x, y, k in ((60, 600, 1.25), (170, 570, .95), (250, 560, .7), (330, 552, .5), (800, 556, .55), (880, 572, .85), (990, 610, 1.3), (1060, 570, .95), (720, 548, .42)):
        s += f'<g transform="translate({x} {y}) scale({k})"><ellipse cx="22" cy="8" rx="92" ry="20" fill="#2a5ca8" fill-opacity=".35" filter="url(#soft)"/><use href="#pine1"/></g>'
    s += f'<g transform="translate(560 530) scale(1.05)">{hut()}</g>' + path("M540 640C520 670 430 690 400 720H720C690 690 600 670 586 640Z", "#c4daf6", 'fill-opacity=".8"')
    for draw, x, y, k in ((lantern, 330, 660, 1), (sledge, 800, 660, .95), (crystal, 180, 690, .8), (lantern, 700, 640, .75)):
        s += f'<g transform="translate({x} {y}) scale({k})">{draw()}</g>'
    s += "".join(circle(round(rng.uniform(0, w)), round(rng.uniform(0, h)), round(rng.uniform(2.5, 7), 1), "#fff", f'fill-opacity="{rng.uniform(.6, 1):.2f}"') for _ in range(80))
    Sheet("Worlds", d).part("Snow_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, strip_of_ice, map_way, far_island, title):
        draw()
