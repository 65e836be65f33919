#!/usr/bin/env python3
"""Draws the pyramid of the daily challenge, and the lamps on it: python3 assets/Art/make_challenge.py"""
from make_event_scenes import *

STONE = ("#f8d8b0", "#d8a07c", "#9c6478", "#4c2858")
W, H = 1440, 2400  # the menu shows 1080 x 1920 of it, or a little more

rng = random.Random(8)
LEDGES = ((954, 150), (1172, 272), (1410, 392), (1630, 500), (1850, 612), (2110, 730))  # where the lamps stand, and half the width of the step below


EVENING = rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, "0 #0e0a38, .32 #3c2a80, .62 #a05aa0, .8 #ff9a8a, 1 #ffc89a")))
DUNES = (("M0 1790Q240 1680 560 1760T1440 1700", paint(lin(0, 1690, 0, 2100, "0 #e0988c, 1 #a8607c"))), ("M0 1900Q360 1800 760 1870T1440 1830", paint(lin(0, 1820, 0, 2300, "0 #f0b48c, 1 #c07c5c"))),
         ("M0 2080Q380 2000 760 2070T1440 2030", paint(lin(0, 2010, 0, 2400, "0 #ffdcac, .5 #f0b47c, 1 #d08c58"))))


def sky():
    s = EVENING
    s += dots(5, 170, "#fff", (0, 0, W, 1200), 2, 6)
    s += rays(720, 760, 26, "#f0b8ff", .13, 1300) + glow(720, 800, 700, "#d87cff", .7)
    for x, y, k in ((150, 1560, .62), (1330, 1520, .8), (420, 1640, .36)):  # smaller ones, far away
        s += path(f"M{x} {y - 560 * k}L{x + 520 * k} {y + 240}H{x - 520 * k}Z", "#6c4088", 'fill-opacity=".75"') + path(f"M{x} {y - 560 * k}L{x + 520 * k} {y + 240}H{x + 60 * k}Z", "#4c2c74", 'fill-opacity=".5"')
    return s + "".join(path(d + "V2400H0Z", sand) for d, sand in DUNES[:2])


def beside():
    """The desert goes on, but there is one pyramid."""
    s = EVENING + dots(6, 170, "#fff", (0, 0, W, 1200), 2, 6) + rays(720 + LAP - W, 760, 26, "#f0b8ff", .13, 1300) + "".join(path(goes_on(d) + "V2400H0Z", sand) for d, sand in DUNES) + line(goes_on(DUNES[2][0]), "#fff", 7, 'stroke-opacity=".4" transform="translate(0 4)"')
    s += "".join(line(f"M{x} {y}q60 -24 130 0t130 0", "#c88450", 7, 'stroke-opacity=".45"') for x, y in ((260, 2190), (620, 2260), (880, 2170), (380, 2330), (760, 2350)))
    rock = "M8 1752C40 1640 44 1300 84 1150Q96 1086 150 1096L196 1060Q262 1050 276 1120C300 1240 330 1270 336 1400C350 1560 390 1680 430 1752Z"
    things = path(rock, "#6c4088") + path("M196 1060Q262 1050 276 1120C300 1240 330 1270 336 1400C350 1560 390 1680 430 1752H230C270 1500 210 1300 196 1060Z", "#4c2c74", 'fill-opacity=".5"') + ellipse(218, 1762, 216, 20, "#d8938a")
    things += palm(560, 2060, 230, 40, .9) + palm(640, 2070, 180, -30, .8) + palm(150, 2190, 330, 30, 1.2) + palm(240, 2200, 250, -20, 1.05) + cactus(430, 2230, 1) + cactus(980, 2150, .8) + cactus(1080, 2290, 1.1)
    return s, things


def cactus(x, y, k):
    return at(solid("M-14 0V-120Q0 -140 14 -120V0Z", GREEN, 5) + line("M-14 -50H-44V-84M14 -34H46V-72", GREEN[3], 22) + line("M-14 -50H-44V-84M14 -34H46V-72", GREEN[1], 12), x, y, k)


def step(top, half, low):
    """A storey: courses of stone, lit from the left, under a ledge with a painted frieze."""
    x0, wide, tall = 720 - half, 2 * half, low - top
    inside = paint(clip(rect(x0, top, wide, tall + 20, 10)))
    s, rows = rect(x0, top, wide, tall + 20, 10, paint(lin(x0, 0, x0 + wide, 0, "0 #f8cc9c, .4 #dca47c, .75 #ac7478, 1 #744c70"))), max(2, round((tall - 56) / 62))
    for row in range(rows):
        y, h = top + 56 + row * (tall - 56) / rows, (tall - 56) / rows
        x = x0 - rng.uniform(20, 90)
        while x < x0 + wide:
            w = rng.uniform(96, 150)
            tint = rng.random()
            s += rect(round(x + 4), round(y + 4), round(w - 8), round(h - 8), 11, "#fff" if tint > .5 else "#4c2858", f'fill-opacity="{.05 + .11 * abs(tint - .5):.2f}"') + rect(round(x), round(y), round(w), round(h), 11, "none", 'stroke="#4c2858" stroke-opacity=".3" stroke-width="6"')
            s += line(f"M{x + 16:.0f} {y + 10:.0f}H{x + w - 22:.0f}", "#fff", 4, 'stroke-opacity=".28"')
            x += w
    s = rect(x0 - 7, top - 7, wide + 14, tall + 27, 14, STONE[3]) + group(s, more=f'clip-path="{inside}"')
    frieze = solid(box(x0 - 26, top - 6, wide + 52, 50, 14), ("#ffe9b8", "#f0b878", "#a86878", "#4c2858"), 7)
    for i in range(int(wide / 62)):
        x = 720 + (i - (int(wide / 62) - 1) / 2) * 62
        frieze += (circle(x, top + 20, 11, "#2fb8b0", 'stroke="#14606c" stroke-width="4"'), path(f"M{x} {top + 6}l14 14l-14 14l-14 -14Z", "#e8584c", 'stroke="#7c2430" stroke-width="4" stroke-linejoin="round"'))[i % 2]
    return s + path(f"M{x0 - 10} {top + 44}H{x0 + wide + 10}V{top + 62}H{x0 - 10}Z", "#2c1440", 'fill-opacity=".28"') + frieze


def stairs():
    """Up the middle of it, narrower with each storey."""
    s = ""
    for (top, half), (low, below) in list(zip(LEDGES, LEDGES[1:]))[::-1]:
        a, b, n = 46 + half * .07, 46 + below * .07, 6
        s += path(f"M{720 - a} {top}H{720 + a}L{720 + b} {low}H{720 - b}Z", paint(lin(0, top, 0, low, "0 #ffe4b4, 1 #d8987c")), 'stroke="#4c2858" stroke-width="7" stroke-linejoin="round"')
        for i in range(1, n):
            y, w = top + (low - top) * i / n, a + (b - a) * i / n
            s += line(f"M{720 - w + 5:.0f} {y:.0f}H{720 + w - 5:.0f}", "#7c4868", 6, 'stroke-opacity=".55"') + line(f"M{720 - w + 8:.0f} {y + 7:.0f}H{720 + w - 8:.0f}", "#fff", 4, 'stroke-opacity=".4"')
    return s


def obelisk(x, y, k):
    s = shade(0, 6, 70, 14) + solid("M-34 0L-24 -270L0 -320L24 -270L34 0Z", STONE, 8) + path("M-24 -270L0 -320L24 -270Z", GOLD[1], f'stroke="{GOLD[3]}" stroke-width="6" stroke-linejoin="round"') + solid(box(-48, -22, 96, 30, 8), STONE, 7)
    return at(s + circle(0, -208, 12, "#2fb8b0", 'stroke="#14606c" stroke-width="4"') + line("M-12 -160H12M-13 -130H13M-15 -100H15", "#7c4868", 7), x, y, k)


def torch(x, y, k):
    return at(glow(0, -150, 190, "#ffb040", .7) + solid("M-12 0L-16 -110H16L12 0Z", WOOD, 6) + solid("M-38 -132H38L24 -96H-24Z", GOLD, 6) + at(flame(0, 0, .95), 0, -128), x, y, k)


s = sky()
s += solid("M628 954V800H812V954Z", STONE, 9) + glow(720, 900, 150, "#ffe08a", 1) + path("M676 954V872Q676 836 720 836T764 872V954Z", "#fff0b0", 'stroke="#4c2858" stroke-width="8"') + solid("M600 812L624 770H816L840 812Z", GOLD, 8)  # the king's house
s += ellipse(720, 2120, 830, 60, "#3c1848", f'fill-opacity=".35" {soft(18)}')
for (top, half), (low, _) in zip(LEDGES, LEDGES[1:]):
    s += step(top, half + 14, low)
s += stairs()
s += path(DUNES[2][0] + "V2400H0Z", DUNES[2][1]) + line("M0 2084Q380 2004 760 2074T1440 2034", "#fff", 7, 'stroke-opacity=".4"')
s += "".join(line(f"M{x} {y}q60 -24 130 0t130 0", "#c88450", 7, 'stroke-opacity=".45"') for x, y in ((60, 2170), (420, 2240), (880, 2170), (1100, 2290), (180, 2330), (640, 2350)))
s += obelisk(238, 2110, 1.0) + obelisk(1202, 2096, 1.0) + torch(356, 2130, .9) + torch(1084, 2122, .9) + palm(120, 2180, 300, 60, 1.15) + palm(1330, 2170, 300, -60, 1.2)
s += cactus(300, 2240, .9) + cactus(1180, 2230, 1.0)
SCENES.part("ChallengeMap", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
SCENES.side("ChallengeMap", *beside(), h=H)
moon = glow(330, 330, 330, "#e8e0ff", .55) + circle(330, 330, 104, "#f4f0ff") + circle(292, 300, 18, "#d8d0f4") + circle(362, 360, 26, "#d8d0f4") + circle(320, 390, 11, "#d8d0f4")
SCENES.part("ChallengeMoon", 0, 0, 660, 660, moon, 'data-own="1" data-scale="0.75"')

LAMPS = sheet("Emblems")
bowl = solid("M20 96Q110 160 200 96L172 158H160L168 190H52L60 158H48Z", GOLD, 8) + line("M34 104Q110 150 186 104", "#fffbe0", 5, 'stroke-opacity=".7"')
LAMPS.part("Lamp", 0, 60, 220, 140, bowl, 'data-own="1"')
LAMPS.part("LampFire", -20, 20, 260, 262, at(flame(0, 0, 1.7), 110, 216), 'data-own="1"')
