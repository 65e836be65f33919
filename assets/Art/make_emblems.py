#!/usr/bin/env python3
"""Draws the emblems of events: python3 assets/Art/make_emblems.py

Each is 360 units wide, for popups; buttons, tags and boards show it smaller. Drawn on the icons' square of 128.
"""
from make_icons import DROP, gloss
from make_ui_kit import *

EMBLEMS = sheet("Emblems")
SIZE = 360


def emblem(name, shapes):
    EMBLEMS.part(name, 0, 0, SIZE, SIZE, group(group(shapes, more=f'filter="{DROP}"'), f"scale({SIZE / 128:g})"))


def candy(x, y, colours, turn=0, size=1.0):
    """In its wrapper."""
    ends = "M-13 0L-27 -10Q-23 0 -27 10ZM13 0L27 -10Q23 0 27 10Z"
    return group(solid(ends, colours, 2.5, shade=False) + ball(0, 0, 13, colours, 2.5) + line("M-4 -11Q6 0 -4 11", "#fff", 4, 'stroke-opacity=".75"'),
                 f"translate({x:g} {y:g}) rotate({turn:g}) scale({size:g})")


def fringes(top, rows, colours, height=9.5, left=0, right=128):
    """Rows of cut paper, each over the one below."""
    s = ""
    for i in reversed(range(rows)):
        y = top + i * height
        light, body, deep, dark = colours[i % len(colours)]
        teeth = "".join(f"q3.5 6 7 0" for _ in range(int((right - left) / 7) + 1))
        s += path(f"M{left} {y - 3:g}V{y + height:g}{teeth}V{y - 3:g}Z", down(f"0 {body}, .6 {body}, 1 {deep}"), f'stroke="{dark}" stroke-opacity=".35" stroke-width="1.2"')
        s += line(f"M{left} {y + 1:g}H{right}", light, 1.6, 'stroke-opacity=".8"')
    return s


STRIPES = (PINK, GOLD, TEAL, ORANGE, PURPLE, GREEN)
EDGE = "#5a1050"
BODY = "M28 58Q28 50 36 50H74V24Q74 14 84 14H98Q112 16 114 30Q115 41 104 43H97V78Q97 82 95 84V108Q95 112 91 112H83Q79 112 79 108V90H45V108Q45 112 41 112H33Q29 112 29 108Z"


def donkey(cut=""):
    inside = paint(clip(path(BODY, "#000")))
    ears = solid("M78 18Q70 2 78 1Q87 4 87 17ZM90 17Q90 2 97 3Q102 8 97 19Z", PINK, 3)
    tail = line("M29 56Q16 58 18 74", EDGE, 10) + line("M29 56Q16 58 18 74", GOLD[1], 5) + solid("M12 74Q18 70 24 74L26 88Q18 92 11 87Z", PINK, 2.5)
    face = ellipse(97, 28, 4.2, 5, "#3a0c34") + circle(98.5, 26, 1.6, "#fff") + line("M104 36Q108 38 111 35", EDGE, 2.4) + circle(89, 36, 3.6, "#ff5f9a", 'fill-opacity=".6"')
    donkey = tail + ears + line(BODY, EDGE, 9) + group(fringes(12, 11, STRIPES), more=f'clip-path="{inside}"') + cut + face + gloss("M36 57Q50 53 66 54", 3.5, .55)
    return group(donkey, "translate(4 7) scale(.94)")


def main():
    rope = line("M62 -4V54", EDGE, 6) + line("M62 -4V54", GOLD[0], 2.6)
    emblem("Pinata", rope + donkey())
    hole = "M40 62L50 70L57 58L64 72L76 62L74 78L84 86L66 84L58 92L50 82L38 84L44 74Z"
    burst = path(hole, "#3a0c34", f'stroke="{GOLD[0]}" stroke-width="3" stroke-linejoin="round"')
    sweets = candy(30, 104, RED, -30, .8) + candy(62, 108, BLUE, 14, .9) + candy(98, 106, GREEN, -14, .8) + candy(58, 80, GOLD, 35, .75) + candy(107, 78, PURPLE, 50, .62) + candy(21, 42, TEAL, 30, .6)
    emblem("PinataOpen", rope + donkey(burst) + sweets)
    emblem("Candy", candy(64, 62, PINK, -28, 1.85))


if __name__ == "__main__":
    main()
