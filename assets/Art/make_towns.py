#!/usr/bin/env python3
"""Draws the places that players decorate: python3 assets/Art/make_towns.py

Each building fills 500 x 460, with the ground at 400, and a margin of 50 and 30 around that. It has a picture for each of its three
stages. The pictures of the jungle are part of the game, and those of the harbour are downloaded. Backgrounds are 1440 x 2560, drawn at half that size.
"""
import random

from make_ui_kit import *

W, H, GROUND = 500, 460, 400
STRAW = ("#ffe9a0", "#f2bf55", "#c47f28", "#6e3c10")
LEAF = ("#b8f06a", "#4fc04a", "#1d8040", "#0c4830")
STONE = ("#fbf0d2", "#d8c69c", "#9c8a6c", "#54483c")
SLATE = ("#d4eaff", "#7aa8e0", "#3c6cb8", "#14346c")
SEA = ("#b8fff4", "#45cfe6", "#1a8cc8", "#0c4c80")
CLOTH = (RED, GOLD, BLUE, GREEN, PINK)


def shadow(x=250, y=GROUND + 8, rx=200, ry=30):
    return ellipse(x, y, rx, ry, "#10283c", f'fill-opacity=".3" {soft(7)}')


def wood(x, y, w, h, r=8, colours=WOOD):
    return solid(box(x, y, w, h, r), colours, 5)


def flower(x, y, r, colours=PINK):
    at = [(x + r * .62 * math.cos(a), y + r * .62 * math.sin(a)) for a in (i * math.tau / 5 - .4 for i in range(5))]
    return "".join(circle(a, b, r * .5 + 3, colours[3]) for a, b in at) + "".join(circle(a, b, r * .5, colours[1]) for a, b in at) + circle(x, y, r * .38, GOLD[0])


def bush(x, y, s=1.0, blossoms=None):
    lobes = ((-34, 0, 30), (32, 2, 28), (0, -18, 38))
    out = "".join(circle(x + a * s, y - 18 * s + b * s, (r + 6) * s, LEAF[3]) for a, b, r in lobes)
    out += "".join(circle(x + a * s, y - 18 * s + b * s, r * s, slant(f"0 {LEAF[0]}, .5 {LEAF[1]}, 1 {LEAF[2]}")) for a, b, r in lobes)
    return out + ("".join(flower(x + a * s, y - b * s, 13 * s, blossoms) for a, b in ((-30, 24), (8, 46), (34, 16))) if blossoms else "")


def palm(x, y, h, lean=30, s=1.0):
    tx, ty = x + lean, y - h
    trunk = f"M{x - 15 * s} {y}Q{x + lean * .1 - 8} {y - h * .5} {tx - 9 * s} {ty}H{tx + 9 * s}Q{x + lean * .3 + 14} {y - h * .5} {x + 17 * s} {y}Z"
    out = solid(trunk, WOOD, 5)
    for i in range(1, 6):
        t = i / 6
        cx = x + lean * t * t
        out += line(f"M{cx - 10 * s:.0f} {y - h * t:.0f}q{10 * s} 8 {20 * s} 0", WOOD[3], 4, 'stroke-opacity=".5"')
    for a, l in ((-168, 104), (-12, 104), (-140, 112), (-40, 112), (-205, 84), (25, 84), (-92, 84)):
        dx, dy = l * s * math.cos(math.radians(a)), l * s * math.sin(math.radians(a))
        leaf = f"M{tx} {ty}Q{tx + dx * .5 - dy * .1:.0f} {ty + dy * .5 - 46 * s:.0f} {tx + dx:.0f} {ty + dy + 26 * s:.0f}Q{tx + dx * .5:.0f} {ty + dy * .5 + 4 * s:.0f} {tx} {ty + 8}Z"
        out += solid(leaf, LEAF, 5)
    return out + "".join(ball(tx + a * s, ty + 12 * s, 12 * s, WOOD, 4) for a in (-12, 14))


def lamp(x, y, r=15):
    """A paper lantern, lit."""
    return circle(x, y, r * 2.5, paint(rad(x, y, r * 2.5, "0 #ffe070 .75, .5 #ffb040 .25, 1 #ff9020 0"))) + ball(x, y, r, ("#fffbe0", "#ffd450", "#ff9a2a", "#9a4208"), 4) + rect(x - r * .5, y - r - 6, r, 7, 2, "#8a3a06")


def lights(x0, y0, x1, y1, sag=36, count=4):
    out = line(f"M{x0} {y0}Q{(x0 + x1) / 2} {(y0 + y1) / 2 + sag * 2} {x1} {y1}", "#5c2a16", 5)
    for i in range(count):
        t = (i + .5) / count
        out += lamp(x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + sag * 4 * t * (1 - t) + 14, 13)
    return out


def flags(x0, y0, x1, y1, sag=24, count=6):
    out = line(f"M{x0} {y0}Q{(x0 + x1) / 2} {(y0 + y1) / 2 + sag * 2} {x1} {y1}", "#5c2a16", 5)
    for i in range(count):
        t = (i + .5) / count
        x, y, c = x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + sag * 4 * t * (1 - t), CLOTH[i % 5]
        out += path(f"M{x - 15:.0f} {y:.0f}h30l-15 32Z", c[1], f'stroke="{c[3]}" stroke-width="4" stroke-linejoin="round"')
    return out


def pole(x, y, h):
    """Its flag moves (Parts/TownFlag)."""
    return line(f"M{x} {y}V{y - h}", "#5c2a16", 9)


def roof(x, y, w, h, colours, thatch=True):
    """Its eaves lie at y, around x."""
    d = f"M{x - w / 2} {y}Q{x - w * .28} {y - h * .5} {x - w * .08} {y - h}Q{x} {y - h * 1.1} {x + w * .08} {y - h}Q{x + w * .28} {y - h * .5} {x + w / 2} {y}Q{x + w * .25} {y + 22} {x} {y + 20}T{x - w / 2} {y}Z"
    out = solid(d, colours)
    for k in (-.34, -.2, -.07, .07, .2, .34):
        out += line(f"M{x + w * k * .3:.0f} {y - h * .78:.0f}Q{x + w * k * .62:.0f} {y - h * .4:.0f} {x + w * k:.0f} {y + 4:.0f}", colours[3], 4, 'stroke-opacity=".4"')
    return out + (line(f"M{x - w * .22:.0f} {y - h * .42:.0f}Q{x} {y - h * .26:.0f} {x + w * .22:.0f} {y - h * .42:.0f}", colours[0], 6, 'stroke-opacity=".8"') if thatch else "")


def window(x, y, r=20):
    return circle(x, y, r * 2, paint(rad(x, y, r * 2, "0 #ffe070 .6, 1 #ffb040 0"))) + solid(disc(x, y, r), ("#fffce0", "#ffe070", "#ffb038", "#6e3410"), 6) + line(f"M{x - r} {y}h{2 * r}M{x} {y - r}v{2 * r}", "#6e3410", 5)


def hut(x, y, w, h, top, walls=CREAM, door=True, windows=1):
    out = solid(box(x - w / 2, y - h, w, h, 16), walls)
    for k in (-.5, .5):
        out += wood(x + w * k - 10, y - h, 20, h + 2)
    if door:
        out += solid(f"M{x - 28} {y}V{y - 66}a28 28 0 0 1 56 0V{y}Z", ("#c8824a", "#8c4c28", "#5c2c16", "#3c180c"), 6) + circle(x + 13, y - 36, 5, GOLD[1])
    if windows:
        for k in ((-.32, .32) if windows > 1 else (.33,)):
            out += window(x + w * k, y - h * .55, 17)
    return out + roof(x, y - h + 16, w * 1.42, h * .95, top)


def blaze(x, y, s=1.0):
    """Its light; the flame itself moves (Parts/TownFlame)."""
    return circle(x, y - 40 * s, 100 * s, paint(rad(x, y - 40 * s, 100 * s, "0 #ffd050 .8, .5 #ff9020 .25, 1 #ff7010 0")))


def flame(x, y, s=1.0):
    out = ""
    for k, c in ((1, "#f2591c"), (.72, "#ffa526"), (.44, "#fff09a")):
        a = s * k
        out += path(f"M{x} {y}C{x - 52 * a} {y} {x - 44 * a} {y - 52 * a} {x - 18 * a} {y - 72 * a}Q{x - 14 * a} {y - 54 * a} {x - 4 * a} {y - 52 * a}Q{x - 10 * a} {y - 92 * a} {x + 12 * a} {y - 122 * a}C{x + 10 * a} {y - 84 * a} {x + 54 * a} {y - 66 * a} {x + 42 * a} {y - 24 * a}Q{x + 32 * a} {y} {x} {y}Z", c)
    return out


def stones(points, r=20):
    return "".join(solid(f"M{x - r} {y}q0 {-r} {r * .8} {-r}h{r * .4}q{r * .8} 0 {r * .8} {r}q0 {r * .45} {-r * .6} {r * .45}h{-r * .8}q{-r * .6} 0 {-r * .6} {-r * .45}Z", STONE, 5) for x, y in points)


def crate(x, y, goods):
    out = "".join(ball(x - 30 + i * 20, y - 58 - (i % 2) * 10, 15, goods, 4) for i in range(4))
    return out + wood(x - 48, y - 54, 96, 54) + line(f"M{x - 42} {y - 28}h84", WOOD[3], 4, 'stroke-opacity=".6"')


# ---- The jungle village

def fire(n):
    s = shadow(rx=70 + 44 * n)
    if n > 2:
        for x, c in ((62, RED), (438, BLUE)):                 # carved posts with lanterns between them
            s += wood(x - 26, 150, 52, 254, 14) + solid(disc(x, 196, 24), c, 5) + circle(x - 9, 192, 6, "#fff") + circle(x + 9, 192, 6, "#fff") + line(f"M{x - 10} 208q10 9 20 0", "#fff", 5)
            s += solid(poly([(x - 44, 152), (x, 104), (x + 44, 152)], 8), GOLD, 5) + "".join(rect(x - 22, y, 44, 10, 4, CLOTH[i][1]) for i, y in enumerate((244, 268, 292)))
        s += lights(86, 160, 414, 160, 30, 6)
    if n > 1:
        for x in (112, 388):
            s += wood(x - 62, 356, 124, 42, 20) + solid(disc(x - 48 if x < 250 else x + 48, 377, 19), STRAW, 4)
    s += "".join(f'<g transform="rotate({a} 250 382)">{wood(170, 368, 160, 28, 13)}</g>' for a in (-16, 16))
    s += blaze(250, 378, (.8, 1.1, 1.45)[n - 1])
    if n == 2:
        s += line("M150 392L186 214M350 392L314 214M172 222H328", WOOD[3], 15) + line("M150 392L186 214M350 392L314 214M172 222H328", WOOD[1], 7)
        s += line("M250 224V256", "#3c3050", 6) + solid("M200 256H300Q304 322 250 322T200 256Z", STEEL, 6) + ellipse(250, 256, 50, 11, LEAF[0])
    return s + stones([(174, 398), (212, 412), (252, 416), (292, 412), (328, 398)], 22)


def pond(n):
    rx = (130, 180, 222)[n - 1]
    ry = rx * .36
    y = 350
    s = ellipse(250, y + 8, rx + 26, ry + 22, "#10283c", f'fill-opacity=".25" {soft(6)}')
    s += ellipse(250, y, rx + 20, ry + 16, STONE[3]) + ellipse(250, y - 3, rx + 14, ry + 11, down(f"0 {STONE[0]}, 1 {STONE[2]}")) + ellipse(250, y, rx, ry, SEA[3]) + ellipse(250, y + 5, rx - 5, ry - 5, down(f"0 {SEA[2]}, .5 {SEA[1]}, 1 {SEA[0]}"))
    s += "".join(line(f"M{250 + a * rx:.0f} {y + b * ry:.0f}q18 -9 36 0t36 0", "#fff", 6, 'stroke-opacity=".75"') for a, b in ((-.7, .1), (.1, -.4), (.2, .55)))
    if n > 2:                                                  # a fountain
        s += line("M250 150Q160 120 152 330M250 150Q340 120 348 330M250 150Q206 130 202 346M250 150Q294 130 298 346", "#d8fffa", 11, 'stroke-opacity=".7"') + "".join(ellipse(x, y, 26, 8, "#fff", 'fill-opacity=".7"') for x, y in ((152, 330), (348, 330), (202, 346), (298, 346)))
        s += solid("M226 350L236 230H264L274 350Z", STONE) + solid("M176 226H324Q312 262 250 262T176 226Z", STONE) + ellipse(250, 226, 70, 11, SEA[0])
        s += ball(250, 180, 36, GOLD) + ball(230, 146, 14, GOLD, 4) + ball(270, 146, 14, GOLD, 4) + circle(230, 145, 6, "#3c180c") + circle(270, 145, 6, "#3c180c") + line("M232 186q18 16 36 0", "#8a4208", 6)
    if n > 1:
        for x, dy in ((250 - rx * .6, 10), (250 + rx * .62, 2)):
            s += ellipse(x, y + dy + 4, 40, 15, LEAF[3]) + ellipse(x, y + dy, 36, 12, LEAF[1]) + flower(x, y + dy - 12, 20)
        s += bush(250 - rx - 2, y + 14, .8, PINK) + bush(250 + rx + 2, y + 14, .8, GOLD)
    return s + stones([(250 - rx * .75, y + ry * .85), (250 + rx * .8, y + ry * .8), (250 - rx * .1, y + ry + 12)], 19)


def jungle_hut(n):
    s = shadow(rx=150 + 24 * n)
    if n == 1:                                                 # a tent of leaves
        s += solid(poly([(110, 400), (250, 180), (390, 400)], 14), LEAF) + solid(poly([(196, 400), (250, 262), (304, 400)], 10), ("#8a5a3a", "#5c3420", "#3c1c10", "#28100a"), 5)
        s += line("M250 190L162 384M250 190L338 384", LEAF[0], 6, 'stroke-opacity=".8"') + line("M232 156L262 204M268 156L238 204", WOOD[3], 12)
        return s + bush(112, 408, .7)
    if n == 2:
        return s + hut(250, 400, 240, 150, STRAW, windows=2) + bush(98, 408, .9, PINK) + stones([(372, 406), (404, 412)], 20)
    s += hut(368, 400, 170, 130, ("#ffc0d8", "#f2689c", "#b82e68", "#6a1038"), door=False, windows=2)
    s += hut(200, 400, 250, 170, STRAW, windows=2)
    s += solid(disc(200, 158, 26), GOLD, 5) + flower(200, 158, 22) + pole(200, 84, 60)
    return s + lights(70, 250, 330, 250, 22, 5) + bush(46, 410, .9, PINK) + bush(440, 412, .9, GOLD) + "".join(flower(x, 414, 14, c) for x, c in ((110, RED), (290, PURPLE), (330, PINK)))


def treehouse(n):
    s = shadow(rx=130 + 24 * n)
    crown = lambda pts: "".join(circle(x, y, r + 7, LEAF[3]) for x, y, r in pts) + "".join(circle(x, y, r, slant(f"0 {LEAF[0]}, .4 {LEAF[1]}, 1 {LEAF[2]}")) for x, y, r in pts)
    trunk = solid("M180 404Q214 376 212 300L206 130H294L288 300Q286 376 320 404Q284 396 250 406Q214 396 180 404Z", WOOD)
    if n > 1:
        s += crown(((130, 130, 62), (370, 130, 62), (190, 84, 66), (310, 84, 66), (250, 64, 60)))
    s += trunk
    if n == 1:
        s += crown(((176, 130, 54), (324, 130, 54), (250, 92, 70)))
    ladder = lambda x, top: line(f"M{x - 20} 402V{top}M{x + 20} 402V{top}", WOOD[3], 12) + line(f"M{x - 20} 402V{top}M{x + 20} 402V{top}", WOOD[0], 5) + "".join(line(f"M{x - 20} {y}h40", WOOD[3], 11) + line(f"M{x - 18} {y}h36", WOOD[0], 5) for y in range(int(top) + 16, 396, 26))
    s += wood(112, 268, 276, 26, 10)
    if n > 1:
        s += hut(250, 270, 170, 116, STRAW if n == 2 else ("#a8f0ff", "#3cb4e8", "#1a70b8", "#0c3c70"), windows=2)
    if n > 2:
        s += line("M388 282Q430 330 470 268", WOOD[3], 9) + hut(430, 330, 84, 72, ("#ffc0d8", "#f2689c", "#b82e68", "#6a1038"), door=False, windows=0) + window(430, 296, 15) + wood(376, 328, 110, 18) + line("M430 346V402", WOOD[3], 22) + line("M430 346V402", WOOD[1], 12)
        s += lights(112, 286, 388, 286, 26, 5) + flags(60, 150, 190, 120, 12, 4) + pole(250, 80, 56)
    s += ladder(160, 292)
    return s + bush(330, 410, .7 + .1 * n, PINK if n > 1 else None) + (bush(74, 410, .9, GOLD) if n > 2 else "")


def temple(n):
    s = shadow(rx=230)
    step = lambda x, y, w, h, c=STONE: solid(box(x - w / 2, y - h, w, h, 9), c)
    s += step(250, 402, 440, 52)
    if n == 1:
        s += step(150, 354, 70, 130) + step(346, 354, 70, 74) + step(180, 228, 150, 34) + stones([(300, 352), (404, 352), (420, 408)], 24)
        return s + line("M120 232Q104 280 124 330M200 250Q212 284 198 312", LEAF[2], 11) + bush(60, 408, .9) + bush(346, 290, .6)
    s += step(250, 354, 370, 104) + step(250, 254, 280, 84) + step(250, 174, 190, 66)
    s += solid("M206 402V286a44 44 0 0 1 88 0V402Z", ("#6a5a70", "#3c2c50", "#241838", "#140a24"), 7)
    for x in (110, 390):
        s += solid(box(x - 26, 276, 52, 56, 10), TEAL, 5) + line(f"M{x - 12} 300h6M{x + 6} 300h6M{x - 10} 316q10 8 20 0", TEAL[3], 6)
    if n == 2:
        return s + line("M86 262Q70 300 84 340M352 176Q374 210 360 246", LEAF[2], 11) + bush(40, 408, .9, PINK) + bush(460, 408, .9)
    s += solid(poly([(140, 112), (250, 18), (360, 112)], 12), GOLD) + solid(disc(250, 78, 22), TEAL, 5) + "".join(step(x, 256, 26, 84, GOLD) for x in (132, 368))
    s += circle(250, 330, 100, paint(rad(250, 330, 100, "0 #ffe070 .7, 1 #ffb040 0"))) + solid("M216 402V290a34 34 0 0 1 68 0V402Z", ("#fffbd0", "#ffdc60", "#ffa030", "#a04a08"), 4)
    for x in (64, 436):                                        # water from the walls
        s += ellipse(x, 400, 62, 20, SEA[3]) + ellipse(x, 398, 56, 15, down(f"0 {SEA[1]}, 1 {SEA[0]}"))
        fall = f"M{x - 17} 268Q{x - 18} 330 {x - 30} 392Q{x} 404 {x + 30} 392Q{x + 18} 330 {x + 17} 268Z"
        s += path(fall, down(f"0 {SEA[1]}, .6 #9cf0f8, 1 #f4ffff"), 'fill-opacity=".95"') + line(f"M{x - 8} 276Q{x - 9} 330 {x - 15} 384M{x + 9} 276Q{x + 10} 320 {x + 14} 360", "#fff", 5, 'stroke-opacity=".7"')
        s += "".join(circle(x + a, 394 - b, r, "#fff", 'fill-opacity=".92"') for a, b, r in ((-30, 2, 12), (-12, 0, 15), (10, 1, 14), (30, 3, 11)))
        s += solid(f"M{x - 32} 246H{x + 32}L{x + 22} 276H{x - 22}Z", GOLD, 5)
    for x in (160, 340):                                       # bowls of fire
        s += wood(x - 6, 356, 12, 42, 4) + solid(f"M{x - 24} 338H{x + 24}Q{x + 18} 364 {x} 364T{x - 24} 338Z", STEEL, 5) + blaze(x, 340, .5)
    return s + flags(134, 170, 366, 170, 16, 8) + bush(132, 412, .7, PINK) + bush(368, 412, .7, GOLD)


# ---- The harbour

def waves(x, y, w):
    return ellipse(x, y + 4, w / 2, 24, "#fff", 'fill-opacity=".35"') + line(f"M{x - w * .42:.0f} {y}q{w * .105:.0f} 16 {w * .21:.0f} 0t{w * .21:.0f} 0t{w * .21:.0f} 0t{w * .21:.0f} 0", "#fff", 9, 'stroke-opacity=".85"')


def boat(n):
    if n == 1:
        s = solid("M120 316H380Q362 392 312 396H188Q138 392 120 316Z", WOOD) + ellipse(250, 318, 126, 15, WOOD[3]) + line("M176 290L96 388M324 290L404 388", WOOD[3], 14) + line("M176 290L96 388M324 290L404 388", WOOD[0], 6)
        return s + line("M140 350H360", CREAM[0], 9) + waves(250, 396, 360)
    s = line("M250 320V60", WOOD[3], 20) + line("M250 320V60", WOOD[1], 10)
    s += solid("M264 78Q410 150 396 286H264Z", RED if n == 2 else GOLD) + solid("M236 104Q140 190 132 286H236Z", CREAM)
    if n == 2:
        s += line("M264 150Q330 170 388 214", "#fff", 16, 'stroke-opacity=".8"')
        return s + solid("M90 306H420Q400 394 330 398H170Q110 392 90 306Z", BLUE) + line("M112 336H398", "#fff", 11) + waves(250, 398, 420) + pole(250, 66, 26)
    s += solid(star(322, 216, 38, .5), RED, 5)
    s += solid(box(96, 238, 104, 74, 12), CREAM) + window(126, 272, 15) + window(170, 272, 15) + solid(box(84, 222, 128, 24, 10), RED, 5)
    s += solid("M30 284Q80 306 130 304H400Q440 300 472 262Q470 392 372 402H140Q60 396 30 284Z", RED) + line("M62 326Q110 340 160 340H390Q430 334 456 312", GOLD[1], 13)
    s += "".join(window(x, 366, 14) for x in (160, 224, 288, 352)) + flags(250, 70, 464, 266, 0, 7) + flags(40, 284, 250, 70, 0, 7) + pole(250, 66, 44)
    return s + waves(250, 402, 470)


def pier(n):
    end = (330, 410, 470)[n - 1]
    s = "".join(wood(x, 330, 24, 80) for x in range(60, end - 20, 90))
    s += "".join(wood(x, 306 + (x // 36 % 2) * 3, 34, 38, 6) for x in range(36, end - 30, 36))
    if n == 1:
        return s + wood(52, 250, 22, 70) + line("M64 262q60 46 130 40", "#e8d0a0", 8) + waves(190, 408, 330)
    for x in range(50, end, 120):
        s += wood(x - 11, 246, 22, 66) + solid(disc(x, 242, 15), GOLD if n > 2 else RED, 4)
    if n == 2:
        s += line("M50 258q60 34 120 0t120 0t120 0", "#e8d0a0", 8) + crate(230, 306, ("#d8f0ff", "#7cb8e0", "#4078a8", "#1c3c60")) + solid(disc(344, 282, 26), RED) + circle(344, 282, 11, "#7cd8f0")
        return s + waves(230, 410, 420)
    for x in (150, 350):
        s += wood(x - 11, 160, 22, 150)
    s += roof(250, 176, 320, 130, ("#a8f0ff", "#3cb4e8", "#1a70b8", "#0c3c70")) + pole(250, 52, 40) + lights(140, 190, 360, 190, 18, 5)
    s += wood(200, 262, 100, 16) + wood(240, 276, 20, 34) + ball(226, 246, 16, ("#ffe0a0", "#ffa526", "#e06a08", "#8a3a06"), 4) + ball(266, 246, 16, GREEN, 4)
    return s + crate(430, 306, ("#ffc0b0", "#ff6a58", "#c02c38", "#6a1020")) + lamp(50, 222, 17) + waves(250, 410, 470)


def house(n):
    s = shadow(rx=150 + 26 * n)
    if n == 1:
        s += line("M250 396V190", WOOD[3], 16) + line("M250 396V190", CREAM[1], 7) + solid("M90 226Q110 110 250 100T410 226Q370 204 330 226Q290 204 250 226Q210 204 170 226Q130 204 90 226Z", RED)
        s += path("M170 226Q176 140 250 102Q200 150 210 214ZM330 226Q324 140 250 102Q300 150 290 214Z", "#fff", 'fill-opacity=".9"')
        return s + solid(poly([(120, 396), (170, 360), (300, 360), (260, 396)], 8), BLUE, 5) + ball(350, 376, 25, GOLD)
    s += palm(410 if n == 2 else 430, 402, 250 if n == 2 else 290, 10)
    for x in (140, 230, 320):
        s += wood(x - 12, 330, 24, 74)
    s += wood(92, 322, 284, 24, 8)
    s += hut(234, 326, 220, 124 if n == 2 else 130, STRAW if n == 2 else TEAL, walls=CREAM if n == 2 else ("#fff", "#ffe0a8", "#f0b060", "#8a4a20"), windows=2)
    s += "".join(wood(196 - i * 10, 344 + i * 20, 76 + i * 20, 18, 5) for i in range(3))
    if n > 2:
        s += palm(44, 404, 220, 14, .85) + lights(86, 222, 384, 222, 24, 6) + solid("M356 404Q330 320 364 236Q398 320 376 404Z", PINK, 5) + line("M365 256V396", "#fff", 7) + solid("M398 404Q376 330 406 258Q436 330 418 404Z", GOLD, 5) + line("M407 276V396", "#fff", 7)
        s += bush(84, 412, .7, PINK) + pole(234, 92, 48)
    return s


def awning(x, y, w, colours):
    n = 6
    a = w / n
    out = path(f"M{x} {y}L{x + 16} {y - 62}H{x + w - 16}L{x + w} {y}Z", colours[3], f'stroke="{colours[3]}" stroke-width="12" stroke-linejoin="round"')
    for i in range(n):
        t0, t1 = x + 16 + (w - 32) * i / n, x + 16 + (w - 32) * (i + 1) / n
        c = colours[1] if i % 2 == 0 else "#fffaf0"
        out += path(f"M{x + a * i:.1f} {y}L{t0:.1f} {y - 62}H{t1:.1f}L{x + a * (i + 1):.1f} {y}a{a / 2:.1f} {a / 2:.1f} 0 0 1 {-a:.1f} 0Z", c, f'stroke="{colours[3]}" stroke-width="3"')
    return out


def market(n):
    fruit = (("#ffc35c", "#ff8b17", "#dd5200", "#8f2e00"), GREEN, RED)
    s = shadow(rx=150 + 26 * n)
    if n == 1:
        return s + crate(190, 402, fruit[0]) + crate(306, 402, fruit[1]) + crate(248, 348, fruit[2])
    if n == 2:
        s += "".join(wood(x, 190, 20, 212) for x in (100, 380)) + rect(118, 230, 264, 120, 0, "#7a3e20")
        s += crate(180, 330, fruit[0]) + crate(312, 330, fruit[1]) + wood(86, 324, 328, 76, 10) + awning(74, 226, 352, RED)
        return s + crate(430, 406, fruit[2])
    s += solid(box(100, 110, 300, 290, 12), ("#fff", "#ffe0a8", "#f0b060", "#8a4a20")) + roof(250, 118, 400, 92, ("#ffb090", "#f2683c", "#b8341c", "#6a180c"), False)
    s += "".join(window(x, 160, 20) for x in (160, 250, 340)) + rect(118, 250, 264, 90, 0, "#7a3e20")
    s += "".join(crate(x, 336, c) for x, c in zip((166, 250, 334), fruit)) + wood(76, 330, 348, 72, 10) + awning(62, 246, 376, BLUE)
    s += solid("M206 366q44 -34 82 0l22 -18v36l-22 -18q-38 34 -82 0Z", GOLD, 4) + circle(224, 362, 5, "#5c2a16")
    return s + crate(44, 408, fruit[1]) + crate(456, 408, fruit[0]) + flags(60, 120, 440, 120, 20, 9) + pole(250, 34, 26)


def lighthouse(n):
    s = shadow(rx=190) + stones([(100, 396), (152, 404), (350, 404), (404, 396)], 38) + solid("M110 402Q130 340 250 336T390 402Z", STONE)
    if n == 1:
        return s + wood(236, 190, 28, 160) + wood(200, 186, 100, 18) + lamp(250, 160, 26)
    top, w0, w1 = (170, 130, 100) if n == 2 else (110, 156, 106)
    tower = f"M{250 - w0 / 2} 356L{250 - w1 / 2} {top}H{250 + w1 / 2}L{250 + w0 / 2} 356Z"
    s += solid(tower, CREAM)
    inside = paint(clip(path(tower, "#000")))
    bands = "".join(rect(140, y, 220, 40, 0, slant(f"0 {RED[0]}, .4 {RED[1]}, 1 {RED[2]}")) for y in range(top + 30, 350, 80))
    s += group(bands, more=f'clip-path="{inside}"') + solid("M228 358V318a22 22 0 0 1 44 0V358Z", WOOD, 5) + window(250, top + 92, 15)
    if n > 2:                                                  # the keeper's house
        s += hut(392, 402, 116, 86, ("#a8f0ff", "#3cb4e8", "#1a70b8", "#0c3c70"), windows=0)
    s += circle(250, top - 30, 76, paint(rad(250, top - 30, 76, "0 #ffe070 .9, 1 #ffb040 0"))) + solid(box(216, top - 60, 68, 62, 8), ("#fffce0", "#ffe680", "#ffb840", "#6e3410"), 6) + wood(250 - w1 * .66, top - 6, w1 * 1.32, 18, 6, STEEL)
    s += solid(f"M202 {top - 56}Q212 {top - 98} 250 {top - 102}T298 {top - 56}Z", RED)
    return s + (lights(196, top + 16, 60, 330, 10, 5) + bush(80, 412, .8, PINK) if n > 2 else "")


# ---- Backgrounds

def background(pictures, name, shapes):
    pictures.part(name, 0, 0, 720, 1280, group(shapes, "scale(.5)"))


def clouds(*places):
    return "".join(ellipse(x + a * k, y + b * k, r * k, r * .62 * k, "#fff", 'fill-opacity=".85"') for x, y, k in places for a, b, r in ((-90, 16, 70), (0, -14, 96), (96, 14, 74)))


def hills(rng, y, colours, size, step):
    pts = [(x + rng.uniform(-30, 30), y + rng.uniform(-40, 40), rng.uniform(size * .8, size * 1.2)) for x in range(-40, 1500, step)]
    return "".join(circle(x, a, r, down(f"0 {colours[0]}, 1 {colours[1]}")) for x, a, r in pts) + rect(0, y, 1440, 2560 - y, 0, colours[1])


def sky(top, low):
    return rect(0, 0, 1440, 2560, 0, paint(lin(0, 0, 0, 1100, f"0 {top}, 1 {low}")))


def sun(colour):
    """Its light ends before the picture does."""
    return circle(1120, 420, 320, paint(rad(1120, 420, 320, f"0 {colour} .95, .36 {colour} .5, .7 {colour} .16, 1 {colour} 0"))) + clouds((250, 470, 1.2), (880, 350, .9), (1250, 640, 1))


def tufts(rng, count):
    s = ""
    for _ in range(count):
        x, y = rng.uniform(0, 1440), rng.uniform(1110, 2500)
        s += line(f"M{x:.0f} {y:.0f}q-4 -16 -12 -22M{x:.0f} {y:.0f}q2 -18 4 -28M{x:.0f} {y:.0f}q6 -14 16 -18", "#3f8c3c", 5, 'stroke-opacity=".55"')
    return s


def blossom(rng, x, y):
    return line(f"M{x:.0f} {y:.0f}v22", "#3f8c3c", 5) + flower(x, y, rng.uniform(11, 19), rng.choice((PINK, GOLD, PURPLE, RED, CREAM)))


JUNGLE_SKY, HARBOUR_SKY = sky("#5cc4f4", "#e4fbe8"), sky("#3cacf0", "#d8f6ff")
MEADOW, GRASS = "M0 1060Q360 980 720 1030T1440 1050", paint(lin(0, 1000, 0, 2560, "0 #b4e470, .5 #84cc50, 1 #4fa044"))


def jungle_hills(rng):
    return hills(rng, 800, ("#a8dcb0", "#86c8a0"), 150, 150) + hills(rng, 900, ("#6cc47c", "#3fa068"), 120, 120) + hills(rng, 990, ("#3f9c5c", "#1f7850"), 90, 96)


def jungle_ground(rng):
    s = JUNGLE_SKY + sun("#fff4b0") + jungle_hills(rng) + path(MEADOW + "V2560H0Z", GRASS)
    way = "M680 1040Q700 1300 600 1440T760 1760T640 2560H900Q960 2000 940 1780T800 1440T764 1040Z"
    for d in ("M450 1466Q540 1526 700 1500T990 1466", "M404 2066Q640 2120 900 2040", "M1036 2066Q940 2100 860 2050"):  # to the doors
        s += line(d, "#6a9a3c", 62) + line(d, "#f0d69c", 60, 'transform="translate(0 -8)"')
    s += path(way, "#6a9a3c") + path(way, paint(lin(0, 1100, 0, 2560, "0 #fbe8b4, 1 #e0b878")), 'transform="translate(0 -8)"')
    s += tufts(rng, 150)
    for _ in range(70):                                        # a meadow in bloom
        s += blossom(rng, rng.choice((rng.uniform(220, 620), rng.uniform(960, 1220))), rng.uniform(1880, 2480))
    s += stones([(480, 2070), (520, 2086), (1010, 1960), (1000, 2290), (1050, 2300)], 26)
    for x, y, k in ((170, 1150, 1.7), (1270, 1150, 1.7), (0, 1830, 1.9), (1440, 1850, 1.9), (220, 2330, 2.2), (1230, 2330, 2.2)):
        s += bush(x, y, k, PINK if x < 700 else GOLD)
    return s


def jungle_side(rng):
    """Meadows without the way."""
    s = JUNGLE_SKY + jungle_hills(rng) + path(goes_on(MEADOW) + "V2560H0Z", GRASS) + tufts(rng, 150)
    things = clouds((176, 648, .8), (470, 600, .9), (760, 390, 1.2), (1040, 560, .8)) + "".join(blossom(rng, rng.uniform(270, 1170), rng.uniform(1300, 2480)) for _ in range(70))
    things += stones([(1040, 1420), (1090, 1436), (1010, 1880), (760, 2230)], 26)
    for x, y, k in ((600, 1130, 1.2), (990, 1250, 1.5), (430, 1330, 1.3), (860, 1660, 1.6), (560, 1620, 1.4), (1010, 2080, 2), (640, 2020, 1.7), (430, 2290, 2.1), (830, 2420, 2.3)):
        things += bush(x, y, k, PINK if x > 700 else GOLD)
    return s, things + tree(160, 1120, 2.1) + tree(236, 1160, 1.5) + bush(180, 1850, 2, GOLD)


def tree(x, y, s):
    return wood(x - 12 * s, y - 130 * s, 24 * s, 130 * s) + bush(x, y - 70 * s, 1.06 * s) + bush(x, y - 124 * s, s)


def harbour_side(rng):
    """The coast goes on, without the lighthouse's hill."""
    s = HARBOUR_SKY + OPEN_SEA + path("M560 930Q700 800 900 930Z", "#4ca880") + path(goes_on(HILL) + "V1780H0Z", SAND) + surf(rng, goes_on)
    things = clouds((176, 648, .8), (470, 600, .9), (760, 390, 1.2), (1040, 560, .8))
    for x, y, k in ((560, 1180, 1), (980, 1290, 1.4), (640, 1440, 1.2), (430, 1556, 1.1), (900, 1600, 1)):
        things += bush(x, y, k, PINK if x > 700 else GOLD)
    return s, things + bush(150, 1130, 1.5, GOLD) + bush(154, 1640, 1.3, GOLD)


OPEN_SEA = rect(0, 900, 1440, 400, 0, paint(lin(0, 900, 0, 1200, "0 #2a9cd8, 1 #5cd4e4")))
HILL, SAND = "M0 1080Q280 1020 400 980Q470 880 720 876Q970 880 1040 980Q1200 1020 1440 1040", paint(lin(0, 1000, 0, 1760, "0 #fff4d0, 1 #f4d294"))


def harbour_ground(rng):
    s = HARBOUR_SKY + sun("#fff0a0") + OPEN_SEA + path("M0 930Q140 850 300 930ZM1130 930Q1290 830 1440 920V930Z", "#4ca880")
    s += path(HILL + "V1780H0Z", SAND) + surf(rng)
    for x, y, k in ((30, 1130, 1.5), (1410, 1130, 1.5), (26, 1640, 1.3), (1414, 1640, 1.3)):  # long phones show none of them
        s += bush(x, y, k, PINK if x < 700 else GOLD)
    return s


def surf(rng, line_of=str):
    """Pebbles on the sand, and the sea."""
    s = ""
    for _ in range(110):
        x, y = rng.uniform(0, 1440), rng.uniform(1100, 1640)
        s += ellipse(x, y, rng.uniform(5, 12), 5, "#d8a868", 'fill-opacity=".5"')
    shore = lambda d: line_of(f"M0 {1690 + d}Q240 {1630 + d} 480 {1690 + d}T960 {1690 + d}T1440 {1680 + d}") + "V2560H0Z"
    s += path(shore(-26), "#e0b878") + path(shore(0), "#fff") + path(shore(26), "#a8f4ec") + path(shore(70), paint(lin(0, 1700, 0, 2560, "0 #5cdce0, .3 #2cb0dc, 1 #1470b8")))
    for _ in range(60):
        x, y = rng.uniform(0, 1400), rng.uniform(1830, 2540)
        s += line(f"M{x:.0f} {y:.0f}q22 -12 44 0t44 0", "#fff", 7, f'stroke-opacity="{rng.uniform(.2, .6):.2f}"')
    return s


VILLAGE, HARBOUR = sheet("Town"), sheet("../../server/art/Harbour")
VILLAGE.side("Ground", *jungle_side(random.Random(5)))
VILLAGE.side("Harbour", *harbour_side(random.Random(5)))                       # with the game, as phones would download it for nothing
for pictures, ground, items in ((VILLAGE, jungle_ground, (pond, fire, jungle_hut, treehouse, temple)), (HARBOUR, harbour_ground, (pier, boat, market, house, lighthouse))):
    background(pictures, "Ground", ground(random.Random(4)))
    for draw in items:
        for stage in (1, 2, 3):
            pictures.part(draw.__name__.title().replace("_", "") + str(stage), -50, -30, W + 100, H + 60, draw(stage))

VILLAGE.part("Wave", 0, 0, 180, 40, line("M10 22q20 -16 40 0t40 0t40 0t40 0", "#fff", 9))
wing = path("M0 0C-10 -44 -58 -52 -56 -18C-55 0 -24 8 0 0ZM0 0C-44 2 -50 40 -26 42C-10 42 -2 20 0 0Z", PINK[1], f'stroke="{PINK[3]}" stroke-width="5"') + circle(-36, -22, 7, PINK[0])
VILLAGE.part("Butterfly", -64, -56, 128, 106, wing + mirror(wing) + line("M0 -14V26", "#5c1a3c", 9))
VILLAGE.part("Smoke", 0, 0, 100, 100, circle(50, 50, 50, paint(rad(50, 50, 50, "0 #fff 1, .7 #f4f4fc .95, .86 #c8d0e4 .8, 1 #b8c4dc 0"))))
VILLAGE.part("Flame", 0, 0, 120, 126, flame(60, 124, .98))
for colour, name in ((RED, "Red"), (GOLD, "Gold"), (BLUE, "Blue")):
    VILLAGE.part("Flag" + name, -1, -4, 92, 72, solid("M5 7q26 -10 40 4t36 2l-14 22l12 20q-20 12 -38 0t-36 2Z", colour, 4))
duck = solid("M22 56Q8 30 4 36Q6 84 50 88H92Q128 84 122 50Q112 62 92 56Z", CREAM) + solid("M44 54Q70 44 92 62Q78 80 56 74Z", GOLD, 4)
duck += solid("M128 36l30 8q-8 14 -32 10Z", ("#ffd08a", "#ff9a26", "#d8620c", "#8a3a06"), 4) + ball(106, 34, 28, CREAM) + circle(114, 28, 6, "#3c180c") + circle(116, 26, 2, "#fff") + circle(102, 42, 6, "#ff9ab0")
VILLAGE.part("Duck", 0, 0, 164, 96, duck)
feathers = solid("M70 52Q30 60 4 96Q50 96 92 74Z", BLUE, 5) + solid("M60 46Q90 14 138 24Q168 34 160 62Q120 88 76 72Z", RED, 5)
feathers += solid("M96 46Q70 -6 26 4Q36 50 84 66Z", GOLD, 5) + solid("M156 34q26 0 22 26q-14 2 -22 -8Z", STEEL, 4) + circle(144, 38, 10, "#fff") + circle(147, 38, 5, "#241838")
VILLAGE.part("Parrot", 0, 0, 184, 100, feathers)
dolphin = solid("M8 108Q30 26 104 18Q112 2 132 0Q130 14 126 22Q168 34 190 70Q206 72 206 82Q196 90 176 84Q120 60 76 82Q46 98 34 124Q22 138 4 140Q12 124 8 108Z", SLATE)
dolphin += path("M186 82Q130 52 74 78Q110 46 186 82Z", "#fff", 'fill-opacity=".85"') + circle(166, 62, 6, "#0c2c50") + solid("M112 66q-4 30 -26 40q-6 -22 4 -38Z", SLATE, 4)
VILLAGE.part("Beam", 0, 0, 560, 130, path("M280 65L0 0V130ZM280 65L560 0V130Z", paint(lin(0, 0, 560, 0, "0 #fff6b0 0, .5 #fff2a0 .95, 1 #fff6b0 0"))))
VILLAGE.part("Dolphin", 0, 0, 210, 144, dolphin)
VILLAGE.part("Gull", -90, -40, 180, 80, solid("M0 10Q-30 -36 -84 -22Q-40 -8 -14 24Q0 34 14 24Q40 -8 84 -22Q30 -36 0 10Z", SILVER, 4) + circle(0, 14, 11, "#fff") + path("M-5 20h10l-5 13Z", "#ff9a26"))

plot = ellipse(180, 112, 166, 46, "#7a5a34", 'fill-opacity=".55"') + ellipse(180, 108, 156, 40, "#e8c48a") + ellipse(180, 112, 130, 28, "#d4a468")
for x, y in ((34, 104), (326, 104), (92, 140), (268, 140)):
    plot += wood(x - 8, y - 44, 16, 48, 5)
plot += line("M34 72Q62 96 92 108Q180 124 268 108Q298 96 326 72", "#fff6e0", 6) + wood(172, 40, 16, 70, 5) + wood(124, 8, 112, 50, 10) + line("M150 34h60M192 20l18 14l-18 14", "#fff6e0", 8)
VILLAGE.part("Plot", 0, 0, 360, 170, plot)
# The same in the water: piles that carry the sign, and buoys on a rope.
plot = ellipse(180, 118, 168, 44, "#fff", 'fill-opacity=".28"') + "".join(wood(x - 12, y, 24, 124 - y, 6) + line(f"M{x - 26} 124q13 9 26 0t26 0", "#fff", 7) for x, y in ((146, 52), (214, 52)))
plot += wood(118, 12, 124, 52, 10) + line("M152 38h56M192 24l18 14l-18 14", "#fff6e0", 8)
plot += line("M30 112Q60 134 96 140Q180 154 264 140Q300 134 330 112", "#fff6e0", 6)
for x, y, colour in ((30, 104, RED), (96, 134, GOLD), (264, 134, RED), (330, 104, GOLD)):
    plot += solid(disc(x, y, 19), colour, 5) + path(f"M{x - 15} {y - 5}a16 16 0 0 1 30 0q-15 7 -30 0Z", "#fff8ec") + line(f"M{x - 26} {y + 17}q13 9 26 0t26 0", "#fff", 7)
VILLAGE.part("PlotSea", 0, 0, 360, 170, plot)
