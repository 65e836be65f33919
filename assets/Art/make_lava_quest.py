#!/usr/bin/env python3
"""Draws the way over the lava: python3 assets/Art/make_lava_quest.py

Rocks float under the stars. Players stand at y 40 on a Rock, and at y 60 on the Shore. The surface of the lava repeats every 240.
"""
import random

from make_event_scenes import *

QUEST = sheet("LavaQuest")
OWN = 'data-own="1"'

# ---- Rocks: a flat top in the light of the stars, cracks full of fire below
top = "M10 42C40 14 150 6 220 8C300 10 392 16 420 42C392 66 300 74 214 74C130 74 40 68 10 42Z"
body = "M10 42L50 104L96 112L128 160L196 172L250 156L300 164L338 116L388 100L420 42C392 66 300 74 214 74C130 74 40 68 10 42Z"
cracks = "M92 82L112 106L104 128M206 84L190 118L212 150M318 82L300 112L316 138M150 96L160 120M258 92L262 122"
rock = solid(body, ROCK, 7) + line(cracks, "#ff7a1c", 9, 'stroke-opacity=".9"') + line(cracks, "#ffe06a", 4)
rock += solid(top, ("#e8ddf4", "#b4a4d0", "#8a78ac", "#2c2248"), 6) + line("M40 36C110 18 300 16 384 32", "#fff", 6, 'stroke-opacity=".55"')
rock += ellipse(120, 50, 26, 7, "#8a78ac") + ellipse(300, 44, 34, 8, "#8a78ac") + ellipse(214, 58, 18, 5, "#8a78ac")
QUEST.part("Rock", 0, 0, 430, 180, rock)

# The last one, with what they came for
QUEST.part("Pot", 0, 0, 260, 190, glow(130, 100, 120, "#fff0a0", .8) + heap(130, 176, 230, 4) + figure("Icons/ChestGold", 130, 92, 170) + sparkles(8, 8, "#fff", (20, 10, 220, 110), 8, 17))

# Its middle is as wide as a phone; wide windows see it end in the lava. The last point keeps the light of both alike.
level, rim = "M-20 70C120 26 320 16 520 24C720 16 960 28 1120 66", "C960 96 760 110 560 108C340 112 120 102 -20 70Z"
inside, outside = paint(clip(rect(165, 0, 770, 330, 0))), paint(clip(path("M0 0H165V330H0ZM935 0H1100V330H935Z")))
top = "M165 33.4C120 38.5 96 62 74 92", "M935 36.1C980 40.9 1004 62 1026 92"
middle = solid(level + "V400H-20Z", ROCK, 8) + path(level + rim, "#b4a4d0")
slope = solid(top[0] + "C40 128 52 190 30 236Q8 300 12 400H1088Q1092 300 1070 236C1048 190 1060 128 1026 92C1004 62 980 40.9 935 36.1ZM-20 70ZM520 21ZM1120 400Z", ROCK, 8)
slope += path(top[0] + "Q110 93.0 165 97.0Z" + top[1] + "Q990 88.0 935 92.0Z", "#b4a4d0")
light = line("M60 52C240 26 420 28 540 32C720 26 900 34 1040 54", "#fff", 6, 'stroke-opacity=".5"')
s = group(middle, more=f'clip-path="{inside}"') + group(slope, more=f'clip-path="{outside}"') + group(light, more=f'clip-path="{paint(clip(rect(145, 0, 810, 330, 0)))}"')
cracks = "M140 130L180 190L160 260M420 140L390 210L430 290M720 136L760 200L730 280M960 120L930 190L960 250"
s += line(cracks, "#ff7a1c", 12, 'stroke-opacity=".9"') + line(cracks, "#ffe06a", 5)
QUEST.part("Shore", 0, 0, 1100, 330, s, OWN)

# ---- Lava
QUEST.part("Surface", 0, 0, 240, 160, path("M0 40Q30 14 60 40T120 40T180 40T240 40V170H0Z", paint(lin(0, 20, 0, 160, "0 #ffd84a, .35 #ff9a24, 1 #f4641c"))) + line("M-60 40Q-30 14 0 40T60 40T120 40T180 40T240 40T300 40", "#fff6b0", 10), OWN)
QUEST.part("Deep", 0, 0, 32, 1024, rect(0, 0, 32, 1024, 0, paint(lin(0, 0, 0, 1024, "0 #f4641c, .2 #dc3c18, .55 #a01c1c, 1 #5c0e20"))), OWN)

def streams():
    """What glows and boils in the depth of the lava, where it has risen high."""
    rng, s = random.Random(5), ""
    for i in range(26):
        x, y, w = rng.randrange(-60, 1300), 60 + 36 * i, rng.randrange(44, 92)
        d = f"M{x} {y}q{w} {-w // 2} {2 * w} 0" + f"t{2 * w} 0" * rng.randrange(0, 2)
        s += line(d, "#ff7a24", 30, f'stroke-opacity="{.6 - y / 2600:.2f}"') + line(d, "#ffc04a", 9, f'stroke-opacity="{.8 - y / 2000:.2f}"')
    for i in range(34):
        x, y, r = round(rng.uniform(30, 1410)), round(rng.uniform(40, 960)), round(rng.uniform(10, 30))
        s += circle(x, y, r, "#ffa03a", f'fill-opacity="{.75 - y / 2200:.2f}" stroke="#ffd86a" stroke-width="5"') + circle(x - r * .3, y - r * .35, r * .24, "#fff6c0")
    QUEST.part("Streams", 0, 0, 1440, 1000, s, 'data-own="1" data-scale="0.5"')


streams()
crust = solid("M8 40C30 6 110 2 150 20C190 30 196 60 160 72C120 92 40 86 16 68C4 60 2 50 8 40Z", ("#8a3a34", "#6a2430", "#4c1626", "#34101c"), 5) + line("M50 34L84 52L76 74M84 52L130 44", "#ff8a2c", 6)
QUEST.part("Crust", 0, 0, 200, 94, crust)
heaven = rect(0, 0, 32, 1024, 0, paint(lin(0, 0, 0, 1024, "0 #120c38, .5 #2c1650, .8 #6c2454, 1 #b43c2c")))
QUEST.part("Sky", 0, 0, 32, 1024, heaven, OWN)


def islet(x, y, k, o):
    """A rock that floats far away."""
    s = path("M-60 0Q0 -14 60 0L34 30L8 52L-30 32Z", "#3c2468") + path("M-60 0Q0 -14 60 0Q0 12 -60 0Z", "#6c4c9c") + line("M-14 16L-4 34M20 12L12 28", "#ff8a3c", 4)
    return group(s, f"translate({x} {y}) scale({k})", f'opacity="{o}"')


# ---- The heavens: clouds of stars, planets, and a trail of far rocks
s = "".join(group(circle(0, 0, r, paint(rad(0, 0, r, f"0 {c} {o}, .5 {c} {o * .45:.2f}, 1 {c} 0"))), f"translate({x} {y}) rotate({t}) scale(1 {k})") for x, y, r, c, o, t, k in (
    (260, 270, 420, "#7c4cf4", .55, -24, .5), (840, 420, 460, "#e04c9c", .42, 18, .5), (420, 700, 480, "#3c6cf4", .36, -14, .5), (760, 200, 300, "#4cc8f4", .3, 30, .45), (560, 960, 560, "#ff6c3c", .3, 0, .4)))
DEFS["middle"] = f'<mask id="ID" maskUnits="userSpaceOnUse" x="0" y="0" width="1080" height="1200">{rect(0, 0, 1080, 1200, 0, paint(lin(0, 0, 1080, 0, "0 #fff 0, .08 #fff .18, .2 #fff .8, .28 #fff, .72 #fff, .8 #fff .8, .92 #fff .18, 1 #fff 0")))}</mask>'
s = group(s, more='mask="url(#middle)"')  # the clouds end before the picture does, where only wide windows look
s += dots(5, 190, "#fff", (10, 10, 1060, 1180), 1.2, 4.2) + dots(8, 16, "#ffe6a0", (10, 10, 1060, 1100), 4, 6) + sparkles(3, 12, "#fff", (40, 40, 1000, 1000), 10, 24)
ringed = circle(0, 0, 92, paint(rad(-34, -38, 150, "0 #ffe0a0, .5 #f0964c, 1 #8c3460"))) + line("M-78 -34Q0 -10 84 -30M-90 6Q0 34 90 8M-70 52Q0 74 72 50", "#ffd08c", 9, 'stroke-opacity=".45"')
s += at(path("M-150 30A160 40 -14 0 1 150 -34L130 -30A140 30 -14 0 0 -130 26Z", "#c88c5c", 'fill-opacity=".8"') + ringed + line("M-156 38Q0 96 156 -42", "#fff0b0", 17) + line("M-156 38Q0 96 156 -42", "#e8a45c", 7), 790, 250, 1)
s += circle(250, 330, 52, paint(rad(232, 308, 90, "0 #c8d8ff, .6 #7c8ce0, 1 #3c3c94"))) + circle(236, 316, 10, "#5c6cc0") + circle(266, 346, 8, "#5c6cc0") + circle(260, 310, 5, "#5c6cc0")
s += circle(850, 720, 30, paint(rad(840, 708, 54, "0 #b8fff0, .6 #3cc8a8, 1 #14605c")))
s += islet(200, 560, .9, .7) + islet(890, 560, .7, .6) + islet(540, 120, .5, .5) + islet(190, 860, 1.1, .7) + islet(890, 940, 1.2, .7) + line("M300 90L420 150M640 40L700 72", "#fff", 4, 'stroke-opacity=".6"')
QUEST.part("Stars", 0, 0, 1080, 1200, s, OWN)
# Beside them there are neither planets nor rocks.
s = "".join(group(circle(0, 0, r, paint(rad(0, 0, r, f"0 {c} {o}, .5 {c} {o * .45:.2f}, 1 {c} 0"))), f"translate({x} {y}) rotate({t}) scale(1 {k})") for x, y, r, c, o, t, k in (
    (480, 420, 420, "#3c6cf4", .4, -24, .5), (860, 900, 400, "#7c4cf4", .45, 18, .5), (520, 1330, 420, "#e04c9c", .36, -10, .5)))
QUEST.side("Stars", s + dots(6, 230, "#fff", (0, 10, 1440, 1580), 1.6, 5.6) + dots(9, 12, "#ffe6a0", (60, 10, 900, 1460), 5, 8) + sparkles(4, 9, "#fff", (200, 50, 560, 1330), 13, 32), soft=LAP, h=1600)
