#!/usr/bin/env python3
"""Draws the cards' pictures: python3 assets/Art/make_cards.py [Jungle Harbour Desert Peaks Vip]

One function for each card, in the order of its set. Each has a place, a hero that fills most of it, and something going on.
"""
import sys

from make_card_kit import *

BALLS = {"orange": ("#ffc35c", "#ff8b17", "#dd5200", "#8f2e00"), "red": ("#ff8177", "#ec2338", "#ae0a2a", "#66041c"), "yellow": ("#fff49a", "#ffd91f", "#f0a400", "#9a5800"), "green": ("#9cf060", "#3ec832", "#128e2c", "#075420"),
         "blue": ("#9ce6ff", "#30a4ff", "#1264d8", "#062a78"), "purple": ("#b45cf4", "#7c1ed0", "#4c0c94", "#28044e"), "white": ("#ffffff", "#f2f4fc", "#b9c2de", "#626d96")}
HARBOUR = "../../server/art/Harbour/"


# ---- The jungle village

def campfire():
    s = sky("#082444", "#14506c", "#3c9070") + dots(2, 40, "#fff", (0, 0, W, 150), .8, 2.4) + hills(210, ("#1c6458", "#0f4844"), 2, 90, 5) + ground(238, ("#4c8c4c", "#1c4c38")) + foliage(True, False)
    s += glow(132, 190, 150, "#ff9a2a", .8) + shade(132, 256, 80, 12) + "".join(at(solid(box(-58, -11, 116, 22, 11), WOOD, 4) + solid(disc(50, 0, 9), ("#ffe9a0", "#f2bf55", "#c47f28", "#6e3c10"), 3), 132, 250, 1, t) for t in (-14, 14)) + flame(132, 246, 1.45)
    for x, c, m, k in ((44, "red", "glad", 1), (220, "blue", "bliss", -1)):
        s += line(f"M{x + k * 24} 212L{x + k * 62} 158", "#5c2a16", 9) + line(f"M{x + k * 24} 212L{x + k * 62} 158", "#d89a60", 4) + solid(box(x + k * 62 - 11, 140, 22, 24, 8), CREAM, 3.5) + shade(x, 256, 34, 8) + buddy(x, 222, 33, BALLS[c], m, 0, k * 3)
    return s


def bananas():
    banana = solid("M-20 -4C-12 22 22 22 34 -10C38 -16 30 -20 27 -14C16 2 -4 4 -12 -10C-14 -16 -22 -12 -20 -4Z", ("#fffbc0", "#ffdc28", "#f0a010", "#8a5200"), 4)
    s = jungle(3) + line("M232 -10Q214 60 226 130", "#2c6a3c", 12) + line("M232 -10Q214 60 226 130", "#6cc050", 6) + foliage() + shade(126, 266, 62)
    s += at(animal("monkey", (-76, -136), (60, -44), clothes=vest(RED), tilt=-5), 128, 268, 1.12)
    return s + at(banana, 42, 96, 1.25, -40) + at(banana, 48, 92, 1.25, -80) + at(banana, 196, 214, 1.1, 20) + at(banana, 204, 208, 1.1, -14)


def lily_frog():
    s = rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, "0 #8adcc0, .35 #34b4b8, 1 #146a94"))) + hills(84, ("#4cb874", "#2c8a5c"), 5, 50, 5) + rect(0, 88, W, 220, 0, paint(lin(0, 88, 0, H, "0 #5cd4d0, 1 #146a94")))
    s += line("M14 120h60M180 112h70M200 170h50M10 184h36M30 280h50M190 286h60", "#d8fffa", 4, 'stroke-opacity=".7"')
    pad = lambda x, y, r: ellipse(x, y + 7, r + 3, r * .42, "#0c4c60", 'fill-opacity=".5"') + solid(f"M{x} {y}L{x + r * .8:.0f} {y - r * .28:.0f}A{r} {r * .4:.0f} 0 1 1 {x + r * .4:.0f} {y - r * .37:.0f}Z", LEAF, 4)
    s += pad(40, 150, 38) + pad(226, 222, 42) + flower(40, 140, 13, PINK, 6) + pad(132, 258, 108) + shade(132, 256, 60, 12)
    s += at(animal("frog", (-44, -14), (44, -14), sit=True, belly="#f0ffc8"), 132, 262, 1.2) + animal_at_crown(132, 66)
    fly = ellipse(-12, -6, 15, 6, "#d8fbff", 'fill-opacity=".9" stroke="#1c6a94" stroke-width="2" transform="rotate(20)"') + ellipse(12, -6, 15, 6, "#d8fbff", 'fill-opacity=".9" stroke="#1c6a94" stroke-width="2" transform="rotate(-20)"') + line("M0 -8V20", "#1c4c9c", 7) + circle(0, -10, 6, "#2c8cf0", 'stroke="#1c3c80" stroke-width="3"')
    return s + at(fly, 226, 54, 1.1, 35)


def animal_at_crown(x, y):
    return at(hat("crown"), x, y, .7)


def heart_ball():
    s = sky("#ff9ac8", "#ffc8dc", "#fff0d0") + glow(132, 130, 150, "#fff", .9) + cloud(40, 70, .8) + cloud(230, 110, .7) + hills(236, ("#b8ec90", "#6cc858"), 8, 40, 3) + ground(252, ("#a4e070", "#4fa044"))
    heart = lambda x, y, k, c="#ff4a7a": at(path("M0 16C-20 3 -22 -8 -16 -14C-9 -19 -3 -15 0 -8C3 -15 9 -19 16 -14C22 -8 20 3 0 16Z", c, 'stroke="#a8143c" stroke-width="3"'), x, y, k)
    s += heart(46, 130, .9) + heart(222, 62, 1.1) + heart(206, 172, .7) + heart(72, 44, .7, "#ff8ab0") + shade(132, 264, 70)
    s += line("M60 190Q30 200 26 168M204 190Q234 200 238 168", BALLS["red"][3], 17) + line("M60 190Q30 200 26 168M204 190Q234 200 238 168", BALLS["red"][1], 9) + buddy(132, 176, 78, BALLS["red"], "bliss")
    return s + heart(132, 122, 1.3, "#fff0f4") + "".join(flower(x, y, r, c) for x, y, r, c in ((24, 272, 12, PINK), (64, 288, 10, CREAM), (214, 286, 13, PINK), (246, 262, 10, CREAM), (170, 292, 9, PINK)))


def tuk():
    s = jungle(9) + foliage(False, False) + line("M-10 268Q120 230 280 262", "#5c2a16", 30) + line("M-10 266Q120 228 280 260", "#b87442", 19) + line("M10 258Q120 226 250 250", "#f0b880", 5)
    return s + figure("Icons/Gun/Tuk", 132, 146, 244) + big_leaf(24, 268, -40, .7) + big_leaf(240, 262, 46, .7) + flower(48, 262, 11, PINK)


def treehouse():
    s = sky("#4c3c98", "#e8749c", "#ffd08a") + glow(60, 190, 120, "#fff0b0") + hills(230, ("#5c7c8c", "#2c5c64"), 4, 100, 5) + ground(256, ("#8cbc5c", "#2c6c44"))
    return s + figure("Town/Treehouse3", 132, 150, 318) + dots(4, 16, "#fff3a0", (10, 60, 240, 200), 2, 4, 1) + foliage(True, False)


def bamboo():
    s = sky("#c8f4a0", "#6cc878", "#2c9060")
    for x, w, o in ((12, 15, .5), (52, 12, .4), (210, 13, .45), (246, 17, .55), (172, 10, .3), (92, 10, .3)):
        s += rect(x - w / 2, -4, w, 300, 3, "#1c7c4c", f'fill-opacity="{o}"') + "".join(line(f"M{x - w / 2} {y}h{w}", "#c8f4a0", 4, 'stroke-opacity=".5"') for y in range(30 + x % 20, 300, 52))
    s += ground(248, ("#a4e070", "#3c9450")) + shade(132, 266, 74)
    s += at(animal("panda", (-40, -44), (46, -46), sit=True, belly="#ffffff", coat=COATS["panda"], tilt=6), 128, 266, 1.18)
    stalk = solid(box(-7, -74, 14, 148, 5), LEAF, 4) + line("M-7 -24h14M-7 26h14", LEAF[3], 4) + at(big_leaf(0, 0, 0, .36), 6, -40, 1, 50) + at(big_leaf(0, 0, 0, .36), -6, -8, 1, -55)
    return s + at(stalk, 178, 196, 1, 28) + at(solid(disc(0, 0, 13), COATS["panda"], 4), 182, 212) + "".join(big_leaf(x, y, t, .5) for x, y, t in ((-4, 300, 30), (28, 310, 4), (268, 300, -30), (238, 312, -6)))


def thornback():
    s = sky("#0c3c44", "#147058", "#5cb45c") + rays(132, 150, 16, "#d8ffa0", .16) + hills(226, ("#0f5a48", "#06302e"), 3, 110, 6) + ground(250, ("#2c7c48", "#0c3c34")) + foliage(True)
    for x, y in ((36, 96), (232, 110), (214, 60)):
        s += ellipse(x - 7, y, 5, 7, "#ffe25a") + ellipse(x + 7, y, 5, 7, "#ffe25a") + circle(x - 6, y + 1, 2, "#06302e") + circle(x + 8, y + 1, 2, "#06302e")
    return s + shade(132, 264, 90, 14) + figure("Icons/Boss/Thornback", 132, 164, 276)


def temple():
    s = royal("#fffbd0", "#ffc83a", "#2c9a6c") + hills(216, ("#5cbc78", "#2c8a5c"), 2, 80, 5) + ground(250, ("#c4e878", "#4fa044"))
    s += figure("Town/Temple3", 132, 140, 350) + glow(132, 62, 60, "#fff6b0", 1) + jewel(132, 40, .72, ("#d8fff0", "#3ff0c0", "#0c9c8c", "#08485c")) + sparkles(4, 10, "#fffbe0", (20, 16, 224, 130))
    return s + big_leaf(-8, 306, 42, .8) + big_leaf(272, 306, -42, .8)


# ---- The harbour

def crab():
    s = beach() + shade(132, 268, 80, 12)
    tower = lambda x, w, h: solid(box(x - w / 2, 244 - h, w, h, 3), ("#fff0c0", "#f2cc88", "#cc9450", "#7c4c24"), 4) + "".join(rect(x - w / 2 + i * w / 3 + 1, 236 - h, w / 5, 12, 2, "#f2cc88", 'stroke="#7c4c24" stroke-width="3"') for i in range(3))
    s += tower(210, 34, 70) + tower(182, 30, 44) + tower(236, 30, 48) + line("M210 166V136", INK, 4) + solid("M212 138L236 145L212 154Z", RED, 3)
    return s + at(FACES["crab"], 4, 82, 1.5) + at(solid("M-20 -18H20L14 20H-14Z", BLUE, 4) + line("M-18 -18Q0 -44 18 -18", BLUE[3], 5), 232, 268, .8, 12) + at(figure("MapBgItems/Beach_Star", 0, 0, 46), 28, 280, 1, 20)


def market():
    s = sky("#5cc4f4", "#d8f6ff", "#fff0c8") + cloud(46, 60, .8) + cloud(226, 84, .6) + ground(250, ("#f4d8a0", "#c89458"))
    n, a = 6, 44
    s += solid(box(16, 60, 14, 200, 4), WOOD, 4) + solid(box(234, 60, 14, 200, 4), WOOD, 4) + rect(30, 40, 204, 200, 0, paint(lin(0, 40, 0, 240, "0 #5c2a16, 1 #a8603a")))
    s += at(animal("cat", (-74, -112), (56, -30), clothes=apron("#ffe0e8"), tilt=4), 138, 262, 1.08) + fish(54, 134, .95, BLUE, True)
    s += "".join(path(f"M{a * i} 46L{14 + i * 39.3:.0f} -14H{14 + (i + 1) * 39.3:.0f}L{a * (i + 1)} 46a22 20 0 0 1 -44 0Z", (RED[1], "#fffaf0")[i % 2], f'stroke="{RED[3]}" stroke-width="4" stroke-linejoin="round"') for i in range(n))
    s += solid(box(4, 232, 256, 60, 10), WOOD, 5) + line("M10 262H254", WOOD[3], 3.5, 'stroke-opacity=".5"')
    for x, c in ((44, ORANGE), (218, BALLS["red"]), (92, LEAF)):
        s += "".join(ball(x - 16 + i * 16, 226 - (i == 1) * 11, 11, c, 3) for i in (0, 2, 1))
    return s


def clownfish():
    s = undersea() + coral(36, 274, 1.3, PINK) + coral(236, 276, 1.05, PURPLE) + weed(206, 280, .9)
    arms = "".join(limb([(132 + i * 15, 274), (132 + i * 22, 240), (132 + i * 25 + (-8 if i % 2 else 8), 214)], ("#ffe0f0", "#ff9ac8", "#d85a98", "#8a1c58"), 13) for i in (-3, 3, -2, 2, -1, 1, 0))
    return s + fish(126, 128, 2.05, ORANGE) + arms + fish(216, 50, .62, ("#fff49a", "#ffd91f", "#f0a400", "#9a5800"), True, False) + fish(178, 34, .46, ("#fff49a", "#ffd91f", "#f0a400", "#9a5800"), True, False)


def captain():
    s = sky("#2f9cf0", "#8adcff", "#eafcff") + cloud(40, 56, .8) + cloud(226, 90, .7) + rect(0, 170, W, 60, 0, "#1f8cd0") + line("M10 186h40M70 196h50M190 184h60", "#fff", 3, 'stroke-opacity=".6"') + rect(0, 216, W, 90, 0, paint(lin(0, 216, 0, 304, "0 #e09a58, 1 #8a4a28"))) + line("M0 216H264", "#5c2a16", 6) + line("M0 246H264M0 276H264", "#5c2a16", 3, 'stroke-opacity=".4"')
    s += at(animal("penguin", (-56, -58), (56, -58), clothes=solid("M-38 -70Q-44 -40 -40 -10L40 -10Q44 -40 38 -70Q0 -84 -38 -70Z", BLUE, 4) + "".join(circle(x, y, 4, GOLD[1], f'stroke="{GOLD[3]}" stroke-width="2"') for x in (-10, 10) for y in (-52, -36)), belly=""), 132, 238, 1.06)
    s += at(hat("captain"), 132, 58, 1.25)
    wheel = "".join(group(solid(box(-6, -66, 12, 132, 6), WOOD, 4), f"rotate({a})") for a in (0, 45, 90, 135)) + circle(0, 0, 42, "none", f'stroke="{WOOD[3]}" stroke-width="20"') + circle(0, 0, 42, "none", f'stroke="{WOOD[1]}" stroke-width="12"') + circle(0, 0, 42, "none", f'stroke="{WOOD[0]}" stroke-width="3" stroke-dasharray="40 26"') + solid(disc(0, 0, 13), GOLD, 4)
    return s + at(wheel, 132, 240, 1.05, 12) + "".join(at(solid(disc(0, 0, 13), COATS["penguin"], 4), x, 206) for x in (84, 180))


def bottle_post():
    s = sky("#ff9a7a", "#ffd08a", "#fff0c0") + glow(196, 96, 110, "#fffbe0", 1) + circle(196, 96, 30, "#fffbe8") + rect(0, 140, W, 170, 0, paint(lin(0, 140, 0, H, "0 #f0a890, .2 #3cb4c8, 1 #0c4c94")))
    wave = lambda y, c, o, d=0: path(f"M{-40 + d} {y}q22 -22 44 0t44 0t44 0t44 0t44 0t44 0t44 0t44 0V310H-40Z", c, f'fill-opacity="{o}"')
    bottle = solid("M-30 -30Q-30 -46 -12 -52V-84H12V-52Q30 -46 30 -30V60Q30 74 16 74H-16Q-30 74 -30 60Z", ("#eafff0", "#8ae8c0", "#2ca890", "#0c5450"), 5) + solid(box(-13, -104, 26, 26, 5), ("#ffe0a8", "#d8a060", "#a06a38", "#5c3418"), 4)
    letter = solid(box(-18, -34, 36, 84, 6), PAPER, 4) + line("M-9 -18H9M-9 -4H9M-9 10H6", "#c99a62", 4) + solid("M0 44C-12 36 -13 28 -9 24C-5 22 -1 24 0 28C1 24 5 22 9 24C13 28 12 36 0 44Z", RED, 2.5)
    s += wave(176, "#2ca0c4", .8) + at(bottle + group(letter, more='opacity=".95"') + line("M-20 -24V50", "#fff", 7, 'stroke-opacity=".75"'), 120, 186, 1.35, 24) + wave(236, "#1a7cb4", .92, 14) + line("M-26 238q22 -22 44 0t44 0t44 0t44 0t44 0t44 0t44 0", "#fff", 5) + wave(270, "#0c5494", .9)
    gull = solid("M0 10Q-30 -36 -84 -22Q-40 -8 -14 24Q0 34 14 24Q40 -8 84 -22Q30 -36 0 10Z", SILVER, 4) + circle(0, 14, 11, "#fff") + path("M-5 20h10l-5 13Z", "#ff9a26")
    return s + at(gull, 60, 56, .62, -8) + at(gull, 116, 32, .36, 10)


def surfer():
    s = sky("#1f9cf0", "#8ae4ff", "#fffbe0") + glow(220, 44, 90, "#fffbe0", 1) + circle(220, 44, 22, "#fffbe8")
    curl = "M-10 310V120C20 40 110 10 176 60C140 52 112 70 108 104C104 150 180 200 274 206V310Z"
    s += path(curl, paint(lin(0, 40, 0, 300, "0 #c8fff4, .3 #3cd0dc, 1 #0c6cb4"))) + line("M-10 124C20 44 110 14 176 62", "#fff", 14) + "".join(circle(x, y, r, "#fff") for x, y, r in ((178, 62, 13), (160, 52, 12), (190, 76, 8), (140, 44, 11), (200, 92, 5), (176, 88, 5)))
    s += line("M20 150C40 100 70 76 104 70M16 200C30 150 56 116 92 98M60 220C60 180 74 150 96 132", "#fff", 5, 'stroke-opacity=".6"')
    board = solid("M-112 0Q-60 -20 40 -16Q100 -12 116 -2Q90 16 20 16Q-70 16 -112 0Z", ("#fffbc0", "#ffdc28", "#f0a010", "#8a5200"), 5) + line("M-84 0Q0 -6 92 -1", RED[1], 7)
    dog = animal("dog", (-76, -112), (74, -96), clothes=solid("M-39 -34L-44 -8Q0 4 44 -8L39 -34Q0 -24 -39 -34Z", RED, 4) + "".join(flower(x, -17, 4, CREAM) for x in (-24, 0, 24)), tilt=-6)
    glasses = at(solid("M-44 -10H-6Q-6 14 -24 14T-44 -10ZM6 -10H44Q42 14 24 14T6 -10Z", DARK, 3.5) + line("M-8 -6H8M-36 -4L-26 6M14 -4L24 6", "#8ad8ff", 4), 3, -132, 1.02, -6)
    s += at(at(board, 0, 4) + at(dog + glasses, -2, -4, .98), 140, 238, 1.02, -9)
    return s + path("M-10 286Q40 256 100 270T274 262V310H-10Z", "#fff", 'fill-opacity=".95"') + "".join(circle(x, y, r, "#fff") for x, y, r in ((40, 262, 9), (20, 246, 6), (232, 246, 7), (250, 232, 5), (66, 256, 6)))


def lighthouse():
    s = sky("#101848", "#3c3c8c", "#e87c8c") + dots(6, 30, "#fff", (0, 0, W, 130), .8, 2.4) + rect(0, 206, W, 110, 0, paint(lin(0, 206, 0, 304, "0 #3c6cb0, 1 #142c68"))) + line("M10 224h50M190 220h60M20 252h40M206 260h50", "#c8e4ff", 3, 'stroke-opacity=".6"')
    s += path("M116 62L-20 6V134ZM148 62L284 6V134Z", paint(lin(0, 0, W, 0, "0 #fff6b0 0, .45 #fff2a0 .95, .55 #fff2a0 .95, 1 #fff6b0 0")))
    s += solid("M20 290Q50 228 132 226T250 290L270 320H0Z", ROCK, 5) + solid("M92 244L106 92H158L172 244Z", CREAM, 5)
    for y in (110, 160, 210):
        k = (y - 92) / 152 * 14
        s += path(f"M{105 - k:.0f} {y}H{159 + k:.0f}L{162 + k:.0f} {y + 26}H{102 - k:.0f}Z", slant(f"0 {RED[0]}, .4 {RED[1]}, 1 {RED[2]}"))
    s += solid("M118 244V222a14 14 0 0 1 28 0V244Z", WOOD, 4) + solid(box(96, 84, 72, 13, 5), STEEL, 4) + glow(132, 62, 60, "#fffbd0", 1) + solid(box(108, 44, 48, 42, 6), ("#fffce0", "#ffe680", "#ffb840", "#6e3410"), 5)
    s += buddy(132, 68, 15, BALLS["yellow"], "glad") + solid("M98 46Q104 14 132 10T166 46Z", RED, 5) + ball(132, 8, 6, GOLD, 3)
    return s + line("M0 284q20 -14 40 0t40 0t40 0t40 0t40 0t40 0t40 0", "#fff", 6, 'stroke-opacity=".9"')


def inky():
    s = sky("#38b8d8", "#1c5cb0", "#1c2478") + rays(132, -30, 22, "#e0fffa", .18, 420) + hills(250, ("#1c3c8c", "#141c5c"), 7, 60, 4) + coral(26, 286, 1.1, ORANGE) + coral(244, 290, .9, PINK)
    s += "".join(ellipse(x, y, r, r * .8, "#1a0a3c", f'fill-opacity="{o}"') for x, y, r, o in ((40, 70, 34, .5), (74, 50, 26, .45), (222, 92, 36, .5), (196, 60, 24, .4), (56, 104, 22, .35)))
    return s + figure("Icons/Boss/Inky", 132, 158, 282) + dots(6, 12, "#fff", (10, 20, 240, 240), 2, 5, .8)


def treasure():
    s = sky("#2cc8d8", "#0c7cb8", "#0c3c84") + rays(132, -20, 16, "#fffbd0", .3, 420) + hills(240, ("#125c9c", "#0c3c74"), 3, 60, 4) + ground(254, ("#ffe8b0", "#c89458"), 8) + coral(24, 280, 1.2, PINK) + weed(244, 282, 1.1) + glow(132, 168, 140, "#ffe070", .9)
    s += shade(132, 274, 96, 12) + chest(132, 266, 1.5) + jewel(132, 96, .74, PINK, -8) + coin(74, 118, 16, -20) + coin(192, 112, 15, 24) + coin(46, 274, 15) + coin(222, 278, 13) + sparkles(11, 12, "#fffbe0", (30, 30, 204, 130))
    return s + fish(218, 62, .72, ORANGE) + fish(40, 66, .55, BLUE, True)


# ---- Desert nights

def cactus():
    s = sky("#ff8a6a", "#ffc07a", "#ffe8b0") + glow(60, 90, 120, "#fffbe0", 1) + circle(60, 90, 32, "#fffbe8") + hills(226, ("#e8946c", "#c06a5c"), 4, 50, 2) + ground(246, ("#ffd89a", "#d08a5c")) + shade(134, 264, 70)
    c = ("#b4f0a0", "#4cbc70", "#1c8460", "#0c4848")
    s += limb([(90, 190), (44, 190), (46, 140)], c, 32) + limb([(176, 172), (226, 174), (222, 116)], c, 30) + solid("M92 262V112Q92 62 134 62T176 112V262Q134 272 92 262Z", c, 6)
    s += line("M112 92V120M112 200V240M156 92V104M156 204V246M134 220V250", c[3], 4, 'stroke-opacity=".35"') + "".join(line(f"M{x} {y}l5 -7l5 7", "#eaffd8", 3) for x, y in ((98, 232), (160, 228), (128, 200), (40, 168), (216, 148), (100, 78), (152, 76)))
    s += at(solid("M-46 -12H-4Q-4 16 -24 16T-46 -12ZM4 -12H46Q44 16 24 16T4 -12Z", DARK, 4) + line("M-6 -8H6M-38 -4L-26 8M12 -4L24 8", "#8ad8ff", 5), 134, 126) + path("M116 156Q134 162 152 156Q148 178 134 178T116 156Z", "#8a1c34", f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"')
    return s + flower(134, 56, 15, PINK, 6) + flower(46, 124, 9, PINK) + flower(222, 100, 9, CREAM)


def snake():
    s = desert() + shade(132, 270, 70)
    c = ("#fff0a0", "#ffb83a", "#e8701c", "#7c2c10")
    body = "M132 190C60 180 80 128 132 136C188 146 190 92 140 76"
    s += line(body, c[3], 44) + line(body, slant(f"0 {c[0]}, .5 {c[1]}, 1 {c[2]}"), 34) + line(body, "#d8442c", 9, 'stroke-dasharray="2 24"')
    head = solid("M-42 0C-44 -34 -20 -42 4 -38C34 -34 50 -20 50 -2C50 18 30 26 2 26S-40 24 -42 0Z", c, 5) + ellipse(-6, -12, 7, 9, INK) + circle(-8, -16, 3, "#fff") + ellipse(22, -10, 7, 9, INK) + circle(20, -14, 3, "#fff") + line("M-8 10Q14 20 36 6", INK, 4) + line("M38 8L58 14M58 14l9 -3M58 14l6 7", "#e8304a", 4) + circle(-22, 4, 6, "#ff5a7a", 'fill-opacity=".5"')
    s += at(head, 126, 66, 1.12, -4)
    pot = ("#ffc09a", "#d8705c", "#8a3458", "#43204a")
    s += solid("M92 176H172Q182 176 178 190Q172 200 182 210C218 238 204 280 174 284H90C60 280 46 238 82 210Q92 200 86 190Q82 176 92 176Z", pot, 6) + ellipse(132, 184, 36, 8, "#2a1038") + line("M62 240L82 226L104 240L126 226L148 240L170 226L200 240", "#ffe0a0", 7) + line("M62 258H202", TEAL[1], 6)
    note = lambda x, y, k: at(ellipse(0, 0, 8, 6, "#fff3a0") + line("M7 -1V-28Q18 -24 18 -14", "#fff3a0", 4), x, y, k)
    return s + note(38, 128, 1) + note(222, 150, 1.1) + note(54, 72, .8) + line("M132 178Q110 176 104 160", c[3], 0)


def star_ball():
    s = sky("#100c40", "#3c2c94", "#a05cb8") + dots(12, 60, "#fff", (0, 0, W, 220), .8, 2.8) + sparkles(5, 7, "#fff", (10, 10, 240, 160), 4, 9) + hills(270, ("#7c5ca4", "#3c3478"), 4, 40, 2)
    for w, c, o in ((86, "#ff9a3a", .55), (60, "#ffd24a", .75), (32, "#fffbd0", .95)):
        s += path(f"M{120 - w * .7:.0f} {176 - w * .7:.0f}L270 -10L{120 + w * .7:.0f} {176 + w * .7:.0f}Z", paint(lin(120, 176, 270, -6, f"0 {c} {o}, 1 {c} 0")))
    s += glow(112, 180, 120, "#ffd24a", .8) + at(solid(star(0, 0, 92, .6, 5, 26), BALLS["yellow"], 7), 112, 182, 1, -14)
    face = "".join(ellipse(x, 0, 9, 12, INK) + circle(x - 3, -5, 4, "#fff") + ellipse(x * 1.9, 16, 9, 6, "#ff7a5a", 'fill-opacity=".6"') for x in (-20, 20))
    return s + at(face + path("M-14 14Q0 19 14 14Q12 32 0 32T-14 14Z", "#8a1c34", f'stroke="{INK}" stroke-width="4"'), 112, 180, 1.1, -14) + sparkle(206, 70, 14) + sparkle(58, 76, 11) + sparkle(222, 180, 10)


def skara():
    s = cave("#b45cff") + crystals(34, 258, 1.05, ("#ffe0ff", "#e07af0", "#9a34c8", "#4c1070")) + crystals(234, 262, .9, ICE) + rays(132, 150, 14, "#ffd8ff", .2)
    return s + shade(132, 264, 80) + figure("Icons/Gun/Skara", 132, 156, 256) + sparkles(6, 8, "#fff", (20, 20, 224, 130), 5, 10)


def stargazer():
    s = sky("#0c0c3c", "#28287c", "#6a4ca8") + dots(13, 70, "#fff", (0, 0, W, 200), .8, 2.6) + line("M28 44L66 26L104 48L96 86L52 84L28 44M104 48L150 30", "#8ad8ff", 2, 'stroke-opacity=".7"') + "".join(sparkle(x, y, 8, "#e0f6ff") for x, y in ((28, 44), (66, 26), (104, 48), (96, 86), (52, 84), (150, 30)))
    s += hills(250, ("#4c3c8c", "#241c5c"), 5, 30, 2) + ground(262, ("#8a70b8", "#3c3078"), 8) + shade(110, 272, 60)
    s += at(animal("owl", (-50, -36), (46, -70), clothes=solid("M-40 -78Q0 -62 40 -78L44 -8Q0 6 -44 -8Z", BLUE, 4) + "".join(path(star(x, y, 6, .5, 5, 1), "#ffe25a") for x, y in ((-22, -40), (14, -26), (-4, -54), (24, -48))), tilt=8), 104, 272, 1.08) + at(hat("wizard", BLUE), 112, 84, 1.02, 10)
    scope = solid(box(-50, -13, 56, 26, 6), WOOD, 4) + solid(box(2, -17, 52, 34, 6), GOLD, 4) + solid(box(50, -22, 16, 44, 6), GOLD, 4) + line("M-40 -5H40", "#fff", 4, 'stroke-opacity=".6"')
    return s + line("M196 180L176 270M196 180L200 274M196 180L226 268", WOOD[3], 11) + line("M196 180L176 270M196 180L200 274M196 180L226 268", WOOD[1], 5) + at(scope, 194, 164, 1.1, -36) + glow(240, 126, 26, "#fffbd0", 1)


def carpet():
    s = sky("#1c1454", "#5c3c9c", "#e87ca0") + dots(3, 44, "#fff", (0, 0, W, 150), .8, 2.4) + glow(62, 76, 100, "#fff6d8", .9) + circle(62, 76, 38, "#fffbe8") + circle(50, 66, 8, "#f0dcc0") + circle(74, 90, 11, "#f0dcc0")
    s += hills(272, ("#8a5ca0", "#5c4088"), 6, 50, 2) + cloud(30, 230, 1, "#ffd8e8", .7) + cloud(240, 250, .9, "#ffd8e8", .7)
    rug = solid("M-112 8Q-70 -22 -20 -2T112 -16Q122 0 112 16Q60 34 0 22T-104 40Q-122 26 -112 8Z", RED, 5) + line("M-98 16Q-60 -6 -16 10T100 -2", GOLD[1], 6) + line("M-92 28Q-56 10 -10 20T100 8", GOLD[1], 3) + "".join(line(f"M{x} {y}l{d} 10", GOLD[1], 5) for x, y, d in ((-112, 20, -12), (-110, 32, -10), (114, -8, 12), (114, 6, 12)))
    s += at(rug, 136, 240, 1.05, -4) + at(animal("cat", (-74, -112), (56, -30), sit=True, clothes=vest(TEAL), tilt=-4), 132, 242, 1.04)
    fez = solid("M-24 8L-18 -36Q0 -44 18 -36L24 8Q0 -2 -24 8Z", RED, 4) + line("M0 -38Q26 -40 30 -10", GOLD[1], 4) + solid("M25 -12H35L37 8H23Z", GOLD, 3)
    return s + at(fez, 126, 68, 1.02, -4) + sparkles(3, 8, "#ffe98a", (150, 150, 100, 100), 4, 9)


def pyramid():
    s = sky("#ff7a5a", "#ffb45a", "#fff0b0") + glow(132, 120, 180, "#fffbe0", 1) + rays(132, 92, 16, "#fff", .28) + circle(132, 92, 64, "#fffbe0", 'fill-opacity=".95"') + ground(236, ("#ffd08a", "#c87a54"))
    s += path("M132 60L20 244H168Z", paint(lin(40, 60, 150, 250, "0 #fff0b8, 1 #e8a45c"))) + path("M132 60L244 244H168Z", paint(lin(132, 60, 240, 250, "0 #c8705c, 1 #7c3c5c"))) + path("M132 60L20 244H244Z", "none", 'stroke="#5c2440" stroke-width="6" stroke-linejoin="round"')
    s += "".join(line(f"M{132 - t * 112:.0f} {60 + t * 184:.0f}L{132 + t * 36:.0f} {60 + t * 184:.0f}L{132 + t * 112:.0f} {60 + t * 184:.0f}", "#5c2440", 3, 'stroke-opacity=".35"') for t in (.3, .46, .62, .78, .9))
    s += path("M132 60L108 100L140 104L156 100Z", GOLD[1]) + line("M132 60L107 101L140 105L157 101Z", GOLD[3], 4) + glow(128, 84, 40, "#fffbd0", .9) + path("M82 244L90 200H116L120 244Z", "#5c2440") + glow(104, 226, 30, "#ffd24a", 1)
    return s + palm(34, 270, 108, -14, .9) + palm(232, 274, 120, 12, .9) + path("M40 284Q132 262 230 286Q132 302 40 284Z", "#4ccce0", 'stroke="#8a5a3c" stroke-width="5"') + line("M90 284h50M160 288h30", "#fff", 3)


def dune_king():
    s = sky("#3c1c5c", "#a84c7c", "#ffb06a") + rays(132, 150, 16, "#ffe0a0", .2)
    for y, x0, k in ((60, -20, 1), (110, 30, -1), (220, -10, 1), (258, 20, -1)):
        s += line(f"M{x0} {y}Q80 {y - 26 * k} 150 {y}T290 {y - 10}", "#ffd89a", 12, 'stroke-opacity=".4"')
    s += figure("Icons/Boss/DuneKing", 132, 152, 292)
    return s + line("M-10 262Q60 236 140 262T280 250", "#ffe4b0", 16, 'stroke-opacity=".9"') + line("M-10 286Q70 262 150 284T280 276", "#f0b878", 22)


def lamp():
    s = rect(0, 0, W, H, 0, paint(rad(132, 120, 230, "0 #8a6af0, .5 #3c2a9c, 1 #140c48"))) + rays(132, 110, 16, "#a0f0ff", .22) + sparkles(14, 12, "#ffe98a")
    c = ("#d8fbff", "#4cc8f4", "#1c74d0", "#0c2c78")
    s += solid("M74 232C56 214 96 204 92 178C86 150 70 160 74 136L186 130C196 156 176 166 164 190C150 220 110 236 74 232Z", c, 5)
    s += limb([(84, 140), (34, 150), (30, 106)], c, 24) + limb([(180, 140), (232, 150), (236, 104)], c, 24) + solid("M80 128Q132 104 184 128Q188 168 132 174T80 128Z", c, 5) + solid(disc(30, 98, 15), c, 4) + solid(disc(236, 96, 15), c, 4)
    s += "".join(at(solid(box(-15, -7, 30, 14, 6), GOLD, 3.5), x, 122, 1, t) for x, t in ((33, 4), (234, -4)))
    s += solid("M132 18C170 18 184 44 180 74C176 108 158 122 132 122S88 108 84 74C80 44 94 18 132 18Z", c, 5) + path("M122 22Q124 8 142 5Q136 12 142 22Z", "#141058", 'stroke="#141058" stroke-width="5" stroke-linejoin="round"') + solid(box(117, 16, 30, 11, 5), GOLD, 3.5)
    s += "".join(ellipse(x, 68, 8, 11, INK) + circle(x - 2, 63, 3.5, "#fff") + line(f"M{x - 11} {48 + d}L{x + 11} {48 - d}", "#141058", 6) for x, d in ((112, 3), (152, -3))) + path("M112 86Q132 94 152 86Q148 108 132 108T112 86Z", "#8a1c34", f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"') + ellipse(98, 86, 7, 5, "#ff8ab0", 'fill-opacity=".7"') + ellipse(166, 86, 7, 5, "#ff8ab0", 'fill-opacity=".7"') + circle(84, 84, 6, GOLD[1], f'stroke="{GOLD[3]}" stroke-width="3"')
    body = solid("M40 244C60 232 96 228 132 228C176 228 200 240 222 218C232 208 248 212 244 224C228 262 196 284 150 286H112C76 284 60 264 40 244Z", GOLD, 6) + solid("M110 284H154L166 300H98Z", GOLD, 5) + solid("M106 230Q132 212 158 230Z", GOLD, 4) + line("M44 250C10 240 14 280 74 274", GOLD[3], 16) + line("M44 250C10 240 14 280 74 274", GOLD[1], 8) + jewel(134, 256, .5, RED) + line("M78 246Q100 238 120 238", "#fff", 6, 'stroke-opacity=".8"')
    return s + glow(132, 226, 80, "#ffe070", .6) + body


# ---- Snowy peaks

def snowman():
    s = snow() + pine(30, 236, .8) + pine(238, 240, .95) + shade(132, 270, 74) + line("M74 176L22 140M40 152L30 128M190 176L244 142M226 154L240 130", "#6a3a20", 9)
    white = ("#ffffff", "#f4faff", "#a8ccf0", "#3c6ca8")
    s += solid(disc(132, 216, 58), white, 6) + solid(disc(132, 112, 52), white, 6) + "".join(ball(132, y, 7, DARK, 2) for y in (194, 220, 246)) + solid("M84 150Q132 172 180 150L184 168Q132 194 80 168Z", RED, 4) + solid("M158 170L182 162L190 220L164 222Z", RED, 4) + line("M166 214l2 14M176 214l2 13M186 213l2 12", RED[3], 4)
    s += ellipse(112, 104, 7, 9, INK) + ellipse(152, 104, 7, 9, INK) + circle(110, 100, 3, "#fff") + circle(150, 100, 3, "#fff") + solid("M126 114L76 128Q82 136 130 130Z", ORANGE, 4) + "".join(circle(x, y, 3.5, INK) for x, y in ((114, 140), (124, 145), (136, 146), (148, 142), (158, 135)))
    return s + solid(box(82, 54, 100, 14, 6), DARK, 5) + solid(box(98, 6, 68, 52, 8), DARK, 5) + rect(99, 42, 66, 13, 0, RED[1]) + flower(158, 46, 7, CREAM) + dots(9, 12, "#fff", (0, 0, W, 290), 3, 6, 1)


def cocoa():
    s = room(("#c87c54", "#8a4a38"), ("#a85c38", "#5c2c20")) + solid(box(150, 22, 96, 108, 10), WOOD, 5) + rect(158, 30, 80, 92, 4, paint(lin(0, 30, 0, 122, "0 #1c2c74, 1 #6a8ce0"))) + dots(4, 22, "#fff", (160, 32, 76, 86), 1.5, 3.5, 1) + path("M158 122V104Q198 90 238 106V122Z", "#fff") + line("M198 30V122M158 76H238", WOOD[1], 7)
    s += glow(30, 220, 140, "#ff9a3a", .8) + shade(116, 272, 80)
    s += at(animal("koala", (-30, -46), (34, -46), sit=True, clothes=solid("M-42 -78Q0 -60 42 -78L50 -6Q0 10 -50 -6Z", RED, 4) + line("M-46 -36H46M-48 -18H48M-22 -68V-2M0 -64V2M22 -68V-2", "#ffd0a8", 4, 'stroke-opacity=".8"')), 116, 274, 1.18)
    mug = solid(box(-26, -24, 52, 50, 10), TEAL, 4.5) + line("M26 -12Q48 -10 44 6T26 14", TEAL[3], 12) + line("M26 -12Q48 -10 44 6T26 14", TEAL[1], 5) + ellipse(0, -22, 22, 6, "#6a3418") + "".join(solid(box(x, -34, 13, 11, 4), CREAM, 2.5) for x in (-16, -2, 7)) + path("M0 12C-12 4 -13 -3 -9 -7C-5 -9 -1 -7 0 -3C1 -7 5 -9 9 -7C13 -3 12 4 0 12Z", "#fff")
    return s + at(mug, 118, 220, 1) + line("M106 172q-8 -10 0 -20t0 -20M130 172q-8 -10 0 -20", "#fff", 5, 'stroke-opacity=".0"') + line("M104 178q-7 -8 0 -16M122 174q-7 -8 0 -16", "#fff", 0) + "".join(at(solid(disc(0, 0, 13), COATS["koala"], 4), x, 224) for x in (86, 150))


def skater():
    s = sky("#8a9cf0", "#d0d8ff", "#fff0f8") + peaks(176, ("#e8ecff", "#a8b8ec"), "#fff", 2, 90, 4) + rect(0, 172, W, 140, 0, paint(lin(0, 172, 0, H, "0 #e8fbff, 1 #7cc4ec"))) + pine(20, 184, .6) + pine(248, 186, .7) + pine(222, 180, .5)
    s += line("M-10 270Q80 300 150 262T280 214M10 226Q60 250 110 236M190 290q40 -6 70 -26", "#fff", 5) + shade(130, 270, 60, 9, .25)
    blade = lambda x: solid(box(x - 20, -6, 40, 14, 6), RED, 3.5) + line(f"M{x - 22} 14H{x + 22}q8 0 8 -7", STEEL[3], 8) + line(f"M{x - 22} 14H{x + 22}q8 0 8 -7", "#fff", 3.5)
    s += at(animal("rabbit", (-78, -96), (76, -104), clothes=solid("M-38 -58L-54 -20Q0 -2 54 -20L38 -58Q0 -46 -38 -58Z", PINK, 4) + scarf(TEAL), tilt=4) + blade(-22) + blade(22), 130, 256, 1.04, -9)
    return s + dots(8, 22, "#fff", (0, 0, W, 250), 2, 5, 1) + sparkles(2, 5, "#fff", (20, 190, 220, 90), 6, 10)


def sledge():
    s = sky("#4c9cec", "#a8dcff", "#eefaff") + peaks(170, ("#d4ecff", "#94c0ec"), "#fff", 7, 120, 3) + path("M-10 130L274 262V310H-10Z", paint(lin(0, 130, 0, 304, "0 #fff, 1 #b8dcf8"))) + pine(232, 238, .7) + pine(34, 142, .5)
    sled = solid("M-92 -20H64Q96 -22 100 -48L112 -44Q110 -6 70 -4H-92Z", RED, 5) + line("M-70 -4L-76 16M-10 -4L-12 16M44 -4L46 16", WOOD[3], 9) + line("M-100 18H60Q92 18 98 -6", STEEL[3], 11) + line("M-100 18H60Q92 18 98 -6", "#dfe9f6", 5)
    riders = buddy(-58, -52, 32, BALLS["white"], "bliss") + at(hat("wool", BLUE), -58, -76, .62) + buddy(0, -56, 35, BALLS["orange"], "glad") + at(hat("wool", RED), 0, -84, .68, 6) + buddy(58, -48, 30, BALLS["purple"], "oh", 0, 4) + at(hat("wool", GREEN), 60, -70, .58, 10)
    s += at(riders + sled, 134, 208, 1.06, 25)
    return s + "".join(circle(x, y, r, "#fff", 'stroke="#a8ccf0" stroke-width="2"') for x, y, r in ((20, 176, 12), (34, 192, 9), (6, 196, 14), (50, 206, 7), (236, 268, 12), (252, 252, 9), (216, 282, 8))) + dots(5, 18, "#fff", (0, 0, W, 150), 2, 5, 1)


def post():
    s = snow(("#ff9aa8", "#ffd0c0", "#fff6ec")) + pine(26, 240, .85) + pine(244, 244, .7) + shade(126, 270, 66)
    s += at(animal("reindeer", (-52, -34), (74, -106), clothes=tunic(BLUE) + belt()), 126, 270, 1.04)
    s += at(solid("M-40 0Q-44 -28 0 -30T40 0L60 4Q30 14 0 6T-40 0Z", BLUE, 4) + solid(star(0, -12, 9, .5, 5, 2), GOLD, 2.5), 126, 80, .8)
    letter = lambda c: solid(box(-30, -20, 60, 40, 5), PAPER, 4) + line("M-28 -17L0 6L28 -17", PAPER[3], 4) + circle(0, 4, 8, c, 'stroke="#700e26" stroke-width="2.5"')
    sack = solid("M-36 -46C-64 -20 -62 28 -36 32H36C62 28 64 -20 36 -46Z", ("#ffd9a0", "#d98f4a", "#a05626", "#522410"), 5) + at(letter(RED[1]), -16, -52, .7, -20) + at(letter(BLUE[1]), 20, -52, .7, 16) + solid(box(-42, -48, 84, 14, 7), RED, 4) + at(letter(RED[1]), 0, 0, .62)
    return s + at(letter(RED[1]), 206, 142, 1, 12) + at(sack, 54, 242, .92, -4) + dots(8, 20, "#fff", (0, 0, W, 240), 2, 5, 1)


def cabin():
    s = sky("#0a1440", "#14406c", "#2c7c8c") + dots(10, 50, "#fff", (0, 0, W, 140), .8, 2.4)
    for d, c, o in (("M-10 90C50 20 110 120 170 60S250 20 280 50", "#5cffb0", .6), ("M-10 130C60 70 120 150 190 96S260 70 280 90", "#8a7aff", .5)):
        s += line(d, c, 46, f'stroke-opacity="{o * .4:.2f}" {soft(8)}') + line(d, c, 16, f'stroke-opacity="{o}" {soft(5)}')
    s += peaks(220, ("#6a8cc0", "#3c5c98"), "#e0f0ff", 4, 90, 3) + ground(236, ("#e0f0ff", "#7ca4d8")) + pine(26, 250, .95) + pine(240, 252, 1.05) + pine(60, 236, .6) + glow(132, 210, 130, "#ffb84a", .7)
    s += solid(box(72, 168, 124, 92, 6), WOOD, 5) + "".join(line(f"M74 {y}H194", WOOD[3], 4, 'stroke-opacity=".5"') for y in (190, 212, 234)) + solid(box(168, 92, 22, 50, 4), ("#d8a0a0", "#a86068", "#6c3444", "#341828"), 4) + "".join(circle(x, y, r, "#e8ecff", 'fill-opacity=".75"') for x, y, r in ((180, 78, 10), (190, 60, 13), (206, 40, 16)))
    s += solid("M44 176L134 98L224 176Q134 160 44 176Z", ("#ffffff", "#f4faff", "#a8ccf0", "#2c4c84"), 6) + solid("M84 260V214a18 18 0 0 1 36 0V260Z", ("#c8824a", "#8c4c28", "#5c2c16", "#3c180c"), 5)
    s += rect(140, 196, 42, 38, 6, "#5c2a16") + rect(145, 201, 32, 28, 3, "#ffe680") + buddy(161, 218, 12, BALLS["green"], "bliss") + line("M161 201V229", "#5c2a16", 0) + glow(161, 214, 40, "#ffe680", .5)
    return s + path("M104 304Q108 280 84 262H120Q134 286 160 304Z", "#fff", 'fill-opacity=".8"') + lantern(206, 206, .42, GOLD)


def boomer():
    s = snow() + rays(140, 160, 12, "#fff", .25) + solid("M-10 250Q30 216 70 250T150 250T230 250T290 250V310H-10Z", ("#ffffff", "#f0f8ff", "#a8ccf0", "#5c8cc8"), 5)
    s += shade(132, 262, 80) + figure("Icons/Gun/Boomer", 126, 160, 262) + "".join(solid(disc(x, y, r), ("#ffffff", "#f4faff", "#a8ccf0", "#3c6ca8"), 4) for x, y, r in ((40, 270, 17), (70, 282, 15), (14, 284, 16), (42, 246, 13), (224, 278, 18), (250, 264, 13)))
    return s + "".join(solid(disc(x, y, r), ("#ffffff", "#f4faff", "#a8ccf0", "#3c6ca8"), 4) + line(f"M{x - 8} {y + r + 8}l-10 16M{x + 4} {y + r + 8}l-6 16", "#fff", 4) for x, y, r in ((40, 48, 15), (96, 26, 12), (232, 60, 12)))


def frostpaw():
    s = rect(0, 0, W, H, 0, paint(rad(132, 150, 220, "0 #c8f4ff, .5 #3c9ce0, 1 #0c2c78"))) + rays(132, 150, 14, "#fff", .2) + path("M0 0H264V30L246 104L226 32L206 76L186 16L160 50L136 10L110 56L88 18L62 92L40 30L20 120L0 50Z", "#e0f8ff", 'fill-opacity=".85" stroke="#1c5490" stroke-width="4" stroke-linejoin="round"')
    s += ground(250, ("#ffffff", "#8cc4f0")) + crystals(24, 268, 1) + crystals(242, 270, .95) + shade(132, 266, 90, 14)
    return s + figure("Icons/Boss/Frostpaw", 132, 164, 282) + dots(5, 16, "#fff", (0, 60, W, 220), 2, 5, 1)


def ice_dragon():
    s = rect(0, 0, W, H, 0, paint(rad(132, 130, 230, "0 #ffffff, .35 #a8ecff, .7 #4c8cf0, 1 #2c2c9c"))) + rays(132, 130, 18, "#fff", .35) + peaks(320, ("#b8dcff", "#6a9ce8"), "#fff", 3, 130, 3)
    c = ("#ffffff", "#a0e0ff", "#3c94ec", "#143c84")
    wing_ = "M0 0C-10 -50 -50 -90 -104 -92C-96 -76 -98 -62 -106 -48C-92 -48 -86 -38 -88 -20C-74 -26 -62 -18 -58 0C-44 -10 -20 -8 0 0Z"
    for f in (False, True):
        s += at(solid(wing_, ("#e8e0ff", "#a890ff", "#5c4cd8", "#241c70"), 6) + line("M-6 -4L-100 -88M-6 -4L-102 -48M-6 -4L-86 -20", "#241c70", 4, 'stroke-opacity=".5"'), 166 if f else 98, 176, 1.12, 0, f)
    s += limb([(168, 236), (226, 262), (222, 212)], c, 22) + solid(poly([(222, 206), (204, 196), (224, 168), (242, 196)], 4), c, 4)
    spikes = "".join(solid(poly(p, 6), ("#f0e0ff", "#b08aff", "#6a4cd8", "#241c70"), 4) for p in ([(40, 62), (36, 30), (62, 46)], [(62, 50), (80, 8), (98, 50)], [(98, 46), (124, 30), (120, 62)]))
    face = spikes + make_avatars.head(c, 52, 46, 94) + ellipse(80, 114, 36, 20, "#ffffff", 'fill-opacity=".85"') + make_avatars.eyes(24, 84, 9) + make_avatars.cheeks(40, 104) + line("M70 106V107M90 106V107", c[3], 5) + make_avatars.grin(114, 14)
    s += at(animal("dragon", (-54, -40), (54, -40), coat=c, belly="#ffffff"), 132, 276, 1) + at(group(face, "translate(-80 -92)"), 132, 136, 1.42)
    return s + "".join(at(sparkle(0, 0, 10), x, y) for x, y in ((30, 40), (234, 36), (132, 26), (18, 200), (246, 150))) + jewel(132, 232, .6, ICE) + dots(6, 16, "#fff", (0, 0, W, 290), 2, 4.5, 1)


# ---- The golden circle

def king():
    s = rect(0, 0, W, H, 0, paint(rad(132, 120, 230, "0 #d870c8, .5 #8a2c9c, 1 #3c1060"))) + rays(132, 120, 16, "#ffe0a0", .25)
    curtain = solid("M-10 -10H64C70 80 50 150 18 190Q0 200 -10 200Z", RED, 5) + line("M14 -6Q20 90 6 160M40 -6Q44 80 26 140", RED[3], 4, 'stroke-opacity=".45"')
    s += curtain + mirror(curtain, W / 2) + ground(262, ("#ffd86a", "#b8641c"), 4) + shade(132, 272, 72)
    ermine = solid("M-46 -86Q0 -58 46 -86L52 -62Q0 -34 -52 -62Z", CREAM, 4) + "".join(ellipse(x, y, 3, 5, INK) for x, y in ((-32, -64), (-12, -56), (12, -56), (32, -64)))
    s += at(animal("lion", (-62, -52), (50, -36), behind=cape(RED), clothes=tunic(PURPLE) + belt() + ermine), 132, 274, 1.1)
    sceptre = solid(box(-6, -46, 12, 130, 6), GOLD, 4) + solid(disc(0, -58, 18), BALLS["blue"], 4) + ellipse(-6, -64, 5, 3, "#fff") + solid(star(0, -86, 14, .5, 5, 3), GOLD, 3)
    return s + at(sceptre, 56, 204, 1.05, -10) + at(solid(disc(0, 0, 13), COATS["lion"], 4), 62, 218) + at(hat("crown"), 132, 70, 1.3) + sparkles(8, 8, "#ffe98a", (60, 10, 150, 70), 5, 10)


def unicorn():
    s = sky("#a8c8ff", "#e8d0ff", "#ffd8ec") + glow(132, 130, 160, "#fff", .9)
    for r, c in ((156, "#ff7a8a"), (143, "#ffb05a"), (130, "#ffe25a"), (117, "#8ae87a"), (104, "#6ac0ff"), (91, "#c08aff")):
        s += circle(132, 220, r, "none", f'stroke="{c}" stroke-width="14"')
    s += cloud(20, 224, 1.3) + cloud(248, 226, 1.3) + sparkles(9, 12, "#fff", (10, 10, 244, 120))
    wing_ = "".join(at(solid(f"M0 0C-20 -22 -60 -26 -{l} -10C-66 4 -30 10 0 8Z", ("#ffffff", "#ffeef8", "#e8b8e0", "#7c4c94"), 4), 0, y, 1, t) for l, y, t in ((64, 14, -18), (76, 6, 4), (86, 0, 26)))
    s += at(wing_, 92, 206, 1.1) + at(wing_, 172, 206, 1.1, 0, True)
    s += at(animal("unicorn", (-50, -34), (50, -34), clothes=path("M0 -22C-15 -32 -16 -40 -12 -44C-7 -48 -2 -45 0 -40C2 -45 7 -48 12 -44C16 -40 15 -32 0 -22Z", PINK[1])), 132, 268, 1.12)
    return s + cloud(70, 278, 1.5, o=1) + cloud(190, 282, 1.6, o=1) + cloud(132, 296, 1.8, o=1)


def rocket():
    s = rect(0, 0, W, H, 0, paint(rad(150, 120, 240, "0 #4c3cb0, .5 #241c6c, 1 #0a0828"))) + dots(15, 80, "#fff", (0, 0, W, H), .8, 2.8) + sparkles(4, 6, "#fff", (10, 10, 240, 280), 4, 8)
    s += at(solid(disc(0, 0, 34), ("#ffe0b0", "#ff9a6a", "#c03a78", "#5a1458"), 4) + line("M-52 12Q0 28 52 -12", "#5a1458", 12) + line("M-52 12Q0 28 52 -12", "#ffd88a", 6), 216, 62) + solid(disc(34, 214, 22), ("#fff", "#d8d2f4", "#8a82c0", "#3c3470"), 4) + circle(28, 208, 5, "#8a82c0") + circle(42, 222, 4, "#8a82c0")
    body = solid("M0 -128C44 -92 48 -20 36 40H-36C-48 -20 -44 -92 0 -128Z", ("#ffffff", "#eef2ff", "#a8b4dc", "#2c3470"), 6) + solid("M0 -128C20 -112 32 -88 37 -66Q0 -52 -37 -66C-32 -88 -20 -112 0 -128Z", RED, 5) + solid("M-38 0L-70 46L-36 40ZM38 0L70 46L36 40Z", RED, 5) + solid(box(-26, 38, 52, 14, 5), STEEL, 4)
    fire = glow(0, 90, 80, "#ffa030", .8) + path("M-24 54Q-28 100 0 142Q28 100 24 54Z", "#f2591c", 'stroke="#8a2008" stroke-width="4"') + path("M-15 54Q-17 84 0 114Q17 84 15 54Z", "#ffb02a") + path("M-8 54Q-9 70 0 90Q9 70 8 54Z", "#fffbd0")
    robot = circle(0, -22, 40, "#2c3470") + circle(0, -22, 34, "#5cc8f0") + group(group(FACES["robot"], "translate(-80 -92)"), "translate(0 -16) scale(.56)") + circle(0, -22, 37, "none", f'stroke="{GOLD[1]}" stroke-width="7"')
    return s + at(fire + body + robot, 138, 156, 1.16, 28)


def fireworks():
    s = festival() + firework(56, 62, 46, "#ffd24a", 14) + firework(212, 46, 40, "#ff7fb8", 14) + firework(140, 26, 26, "#7dffd0", 10) + lantern(26, 160, .8) + lantern(240, 150, .9, ORANGE) + shade(132, 270, 66)
    s += at(animal("tiger", (-78, -110), (78, -110), clothes=vest(RED) + belt()), 132, 270, 1.1) + at(hat("party", TEAL), 132, 78, .96)
    rocket_ = solid(box(-8, -30, 16, 44, 5), RED, 3.5) + solid("M-12 -28L0 -50L12 -28Z", GOLD, 3.5) + line("M0 14V46", "#5c2a16", 4) + line("M-8 -12H8", "#fff", 4)
    return s + at(rocket_, 38, 134, 1, -14) + at(rocket_, 226, 134, 1, 14) + sparkles(12, 8, "#ffe98a", (10, 70, 244, 150), 4, 8)


def silva():
    s = rect(0, 0, W, H, 0, paint(rad(132, 110, 230, "0 #e8f4ff, .4 #8aa0e0, .75 #3c3c8c, 1 #181448"))) + circle(132, 118, 104, "#fffdf0", 'fill-opacity=".9"') + circle(88, 76, 13, "#dfe4f4") + circle(180, 90, 18, "#dfe4f4") + circle(164, 44, 9, "#dfe4f4") + dots(16, 40, "#fff", (0, 0, W, 260), 1, 2.6)
    s += path("M-10 262C30 240 60 268 96 256S170 240 200 258S250 250 274 262V310H-10Z", "#181448") + "".join(at(big_leaf(0, 0, 0, .8, ("#5c5ca8", "#34347c", "#1c1c54", "#0c0c34")), x, y, 1, t) for x, y, t in ((0, 306, 30), (34, 314, 4), (264, 306, -30), (230, 314, -4)))
    return s + shade(132, 262, 72) + figure("Icons/Gun/Silva", 132, 156, 264) + sparkles(17, 10, "#fff", (10, 10, 244, 220), 6, 12)


def cinder():
    return volcano() + rays(132, 150, 14, "#ffd060", .2) + shade(132, 268, 90, 14, .5) + figure("Icons/Boss/Cinder", 132, 156, 286) + flame(28, 290, .7) + flame(240, 292, .8) + dots(18, 22, "#ffe070", (0, 20, W, 260), 1.5, 4, 1)


def quetz():
    s = royal("#fffbd0", "#3cc8a0", "#0c4c6c") + path("M40 310L70 250H194L224 310Z", STONE[1], f'stroke="{STONE[3]}" stroke-width="5"') + path("M62 266H202M54 284H210", "none", f'stroke="{STONE[3]}" stroke-width="4" stroke-opacity=".5"') + solid(disc(132, 140, 122), GOLD, 5) + circle(132, 140, 104, "#0c5c6c") + rays(132, 140, 18, "#ffe070", .45, 128)
    s += "".join(group(path("M0 -121L8 -109L0 -104L-8 -109Z", RED[1]), f"translate(132 140) rotate({a})") for a in range(0, 360, 20))
    return s + figure("Icons/Gun/Quetz", 132, 146, 280) + sparkles(19, 9, "#fffbe0")


def phoenix():
    s = rect(0, 0, W, H, 0, paint(rad(132, 120, 230, "0 #fffbd0, .35 #ffb03a, .7 #d8342c, 1 #4c0c3c"))) + rays(132, 120, 18, "#fff", .3) + dots(20, 30, "#fffbd0", (0, 0, W, H), 1.5, 4, 1)
    hot = (("#ffb05a", "#f0501c", "#b81c24", "#5c0c1c"), ("#fff49a", "#ffa52a", "#ec501c", "#7c1810"), ("#fffbe0", "#ffe25a", "#ffa01f", "#a84a08"))
    for a, l, c in ((-34, 118, hot[0]), (34, 118, hot[0]), (-17, 132, hot[1]), (17, 132, hot[1]), (0, 140, hot[0])):  # the tail
        s += at(solid(f"M-7 0C-20 {l * .5:.0f} -13 {l * .8:.0f} 0 {l}C13 {l * .8:.0f} 20 {l * .5:.0f} 7 0Z", c, 4) + circle(0, l * .78, 7, "#4cc8f4", 'stroke="#0c3c84" stroke-width="3"'), 132, 168, .92, a)
    for flip in (False, True):                                 # wings, from the far feathers to the near ones
        wing_ = ""
        for c, l, turns in ((hot[0], 128, (74, 58, 42, 26, 10)), (hot[1], 96, (66, 48, 30, 12)), (hot[2], 62, (58, 36, 14))):
            wing_ += "".join(group(solid(f"M0 -8C-{l * .4:.0f} -20 -{l * .85:.0f} -16 -{l} 0C-{l * .85:.0f} 13 -{l * .4:.0f} 14 0 10Z", c, 4), f"rotate({t})") for t in turns)
        s += at(wing_, 162 if flip else 102, 168, 1, 0, flip)
    s += "".join(solid(f"M132 76C{132 + d * .4:.0f} 56 {132 + d:.0f} 50 {132 + d * 1.3:.0f} {y}C{132 + d * .4:.0f} {y + 16} {138 + d * .2:.0f} 62 136 80Z", c, 4) for d, y, c in ((-34, 26, hot[0]), (34, 26, hot[0]), (-13, 12, hot[2]), (13, 12, hot[2])))
    s += solid("M132 66C162 66 176 86 174 112C172 134 164 142 168 166C172 194 152 212 132 212S92 194 96 166C100 142 92 134 90 112C88 86 102 66 132 66Z", hot[1], 6) + path("M132 150C150 150 154 164 151 182C148 198 142 204 132 204S116 198 113 182C110 164 114 150 132 150Z", "#fff6b0", 'fill-opacity=".85"') + line("M122 168q10 8 20 0M122 184q10 8 20 0", "#ec8a2c", 3.5)
    s += "".join(ellipse(x, 104, 9, 11, INK) + circle(x - 3, 99, 4, "#fff") + line(f"M{x - 13} {88 - d}L{x + 13} {88 + d}", hot[0][3], 6.5) for x, d in ((112, 5), (152, -5))) + solid("M114 116Q132 106 150 116Q142 138 132 142Q122 138 114 116Z", GOLD, 4)
    return s + sparkles(21, 8, "#fff", (10, 10, 244, 100), 6, 11)


def rainbow_ball():
    s = rect(0, 0, W, H, 0, paint(rad(132, 150, 230, "0 #ffffff, .3 #ffd8f8, .6 #a06af0, 1 #2c1070"))) + rays(132, 152, 20, "#fff", .4) + dots(22, 30, "#fff", (0, 0, W, H), 1, 3, 1)
    colours = [BALLS[n] for n in ("red", "orange", "yellow", "green", "blue", "purple")]
    behind, front = "", ""
    for i, c in enumerate(colours):
        a = math.tau * (i + .25) / 6
        x, y = 132 + 110 * math.cos(a), 196 + 40 * math.sin(a)
        one = ball(round(x), round(y), round(17 + 6 * math.sin(a)), c, 4)
        behind, front = (behind + one, front) if math.sin(a) < 0 else (behind, front + one)
    s += ellipse(132, 196, 110, 40, "none", 'stroke="#fff" stroke-width="5" stroke-opacity=".8"') + behind
    globe = paint(clip(circle(132, 156, 74, "#000")))
    wedges = "".join(path(f"M132 156Q{132 + 60 * math.cos(a + .1):.0f} {156 + 60 * math.sin(a + .1):.0f} {132 + 110 * math.cos(a + .5):.0f} {156 + 110 * math.sin(a + .5):.0f}L{132 + 110 * math.cos(a + 1.6):.0f} {156 + 110 * math.sin(a + 1.6):.0f}Q{132 + 60 * math.cos(a + 1.15):.0f} {156 + 60 * math.sin(a + 1.15):.0f} 132 156Z", c[1]) for a, c in ((math.tau * i / 6, c) for i, c in enumerate(colours)))
    s += circle(132, 156, 81, "#2c1070") + circle(132, 156, 74, "#fff") + group(wedges, more=f'clip-path="{globe}"') + circle(132, 156, 74, paint(rad(108, 124, 110, "0 #fff .75, .4 #fff .1, .75 #2c1070 0, 1 #2c1070 .5"))) + ellipse(104, 116, 20, 12, "#fff", 'fill-opacity=".95" transform="rotate(-32 104 116)"')
    face = "".join(ellipse(x, 0, 10, 14, INK) + circle(x - 3, -6, 4.5, "#fff") + ellipse(x * 1.9, 18, 10, 6, "#ff5a8a", 'fill-opacity=".65"') for x in (-22, 22))
    return s + at(face + path("M-16 16Q0 22 16 16Q14 38 0 38T-16 16Z", "#8a1c34", f'stroke="{INK}" stroke-width="4"'), 132, 152) + front + at(hat("crown"), 132, 80, 1.35) + sparkles(23, 9, "#fff", (10, 10, 244, 100), 6, 12)


SETS = {
    "Jungle": (campfire, bananas, lily_frog, heart_ball, tuk, treehouse, bamboo, thornback, temple),
    "Harbour": (crab, market, clownfish, captain, bottle_post, surfer, lighthouse, inky, treasure),
    "Desert": (cactus, snake, star_ball, skara, stargazer, carpet, pyramid, dune_king, lamp),
    "Peaks": (snowman, cocoa, skater, sledge, post, cabin, boomer, frostpaw, ice_dragon),
    "Vip": (king, unicorn, rocket, fireworks, silva, cinder, quetz, phoenix, rainbow_ball),
}


def main():
    for name in sys.argv[1:] or SETS:
        pictures = sheet("../../server/art/CollectionTextures" if name == "Peaks" else "Cards/" + name)  # those are downloaded
        for draw in SETS[name]:
            pictures.part(draw.__name__.title().replace("_", ""), 0, 0, W, H, draw(), 'data-scale="1.25"')


if __name__ == "__main__":
    main()
