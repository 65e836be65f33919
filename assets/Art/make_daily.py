#!/usr/bin/env python3
"""Draws what moves in the gifts of the day, the wheel and the cards to pick from: python3 assets/Art/make_daily.py"""
from make_event_scenes import *

DAILY = sheet("Emblems")
OWN = 'data-own="1"'

# ---- The wheel. Its first field is at the top, the others follow clockwise; between two stands a peg

FIELDS = (RED, GOLD, PURPLE, GREEN, ORANGE, PINK, BLUE, TEAL)
MIDDLE = 400


def around(degrees, r):
    """A point of the wheel, clockwise from the top."""
    angle = math.radians(degrees)
    return f"{MIDDLE + r * math.sin(angle):.1f} {MIDDLE - r * math.cos(angle):.1f}"


def wheel():
    s = solid(disc(MIDDLE, MIDDLE, 390), GOLD, 10) + circle(MIDDLE, MIDDLE, 358, GOLD[3])
    for i, colours in enumerate(FIELDS):
        a, b = 45 * i - 22.5, 45 * i + 22.5
        s += path(f"M{MIDDLE} {MIDDLE}L{around(a, 350)}A350 350 0 0 1 {around(b, 350)}Z", colours[1], f'stroke="{colours[3]}" stroke-width="5" stroke-linejoin="round"')
        s += path(f"M{around(a + 3, 200)}L{around(a + 2, 338)}A338 338 0 0 1 {around(b - 2, 338)}L{around(b - 3, 200)}A200 200 0 0 0 {around(a + 3, 200)}Z", colours[0], 'fill-opacity=".35"')
    for i in range(8):
        x, y = map(float, around(45 * i + 22.5, 374).split())
        s += circle(x, y, 15, GOLD[3]) + circle(x, y - 1, 10, "#fffbe0")
    return s


def blur():
    s = "".join(path(f"M{around(t, r)}A{r} {r} 0 0 1 {around(t + length, r)}", "none", f'stroke="#fff" stroke-width="{width}" stroke-linecap="round" stroke-opacity=".5"')
                for r, width in ((160, 12), (210, 16), (262, 18), (316, 16)) for t, length in (((r * 7) % 90, 50), ((r * 7) % 90 + 120, 70), ((r * 7) % 90 + 240, 56)))
    return s


DAILY.part("Wheel", 0, 0, 800, 800, wheel(), OWN)
DAILY.part("WheelBlur", 0, 0, 800, 800, blur(), OWN)
DAILY.part("WheelHub", 0, 0, 260, 260, solid(disc(130, 130, 120), GOLD, 8) + circle(130, 130, 100, "#2c1a5c") + circle(130, 130, 100, "#7a48b4", 'fill-opacity=".45"') + ellipse(130, 196, 64, 16, "#140a30", 'fill-opacity=".5"'), OWN)
DAILY.part("WheelPointer", 0, 0, 120, 150, solid("M22 26Q60 2 98 26Q104 34 100 44L66 136Q60 146 54 136L20 44Q16 34 22 26Z", RED, 7) + circle(60, 44, 15, GOLD[3]) + circle(60, 43, 10, GOLD[0]), OWN)
DAILY.part("WheelStand", 0, 0, 560, 240, solid("M150 0H410L500 200H60Z", WOOD, 9) + solid(box(14, 184, 532, 44, 16), WOOD, 8) + line("M190 20L130 176M370 20L430 176", WOOD[3], 7, 'stroke-opacity=".5"'), OWN)

# The hamster in its middle
CREAMY = "#fff6e8"
coat = COATS["hamster"]


def runs(ahead):
    foot = lambda x, y, turn: at(solid("M-19 0Q-20 -18 0 -18T19 0Q20 6 0 6T-19 0Z", coat, 4), x, y, 1, turn)
    legs = foot(-34, -2, -24) + foot(30, -16, 18) if ahead else foot(-32, -16, 30) + foot(28, 0, -14)
    hands = ((-62, -62), (58, -30)) if ahead else ((-46, -26), (66, -60))
    return legs + animal("hamster", *hands, belly=CREAMY, feet=False, tilt=8 if ahead else 3)


for name, shapes in (("HamsterRun1", runs(True)), ("HamsterRun2", runs(False)), ("HamsterTired", at(animal("hamster", (-70, -20), (70, -24), belly=CREAMY, sit=True, tilt=-16), 78, -58, .94, -84))):
    DAILY.part(name, -110, -210, 220, 230, shapes, OWN)

# ---- Cards to pick from

question = line("M92 112C92 76 148 76 148 112C148 138 120 136 120 166", GREEN[3], 34) + line("M92 112C92 76 148 76 148 112C148 138 120 136 120 166", "#fff", 20) + circle(120, 204, 17, GREEN[3]) + circle(120, 204, 10.5, "#fff")
lattice = line("".join(f"M{x} 20l300 300M{x} 20l-300 300" for x in range(-240, 500, 46)), "#fff", 5, 'stroke-opacity=".2"')
back = group(rect(30, 30, 180, 250, 18, paint(rad(120, 155, 150, "0 #58c43c, 1 #1c8434"))) + lattice + glow(120, 150, 92, "#e8ffb0", .9), more=f'clip-path="{paint(clip(rect(30, 30, 180, 250, 18)))}"')
back += rect(30, 30, 180, 250, 18, "none", 'stroke="#e8ffc0" stroke-width="5"') + "".join(marble(x, y, 18, BALLS[c], m) for x, y, c, m in ((60, 60, "red", "heart"), (180, 60, "yellow", "star"), (60, 250, "blue", "drop"), (180, 250, "purple", "crown")))
for name, colours, paper in (("PickBack", GREEN, None), ("PickFace", GREEN, "#fff6dc"), ("PickFaceGold", GOLD, "#fffbe0")):
    card = solid(box(8, 8, 224, 294, 30), colours, 9)
    card += rect(30, 30, 180, 250, 18, paper) if paper else back + question
    DAILY.part(name, 0, 0, 240, 310, card, OWN)
