#!/usr/bin/env python3
"""Draws the things that Pip, the blue fish, holds, wears or stands beside in popups: python3 assets/Art/make_props.py"""
from make_card_kit import at, sparkle
from make_icons import drop
from make_ui_kit import *

PROPS = sheet("Props")
NIGHT = ("#b4a4ff", "#6c5ce0", "#4032a4", "#1e1460")


def prop(name, w, h, shapes, pivot="0.5,0.5"):
    PROPS.part(name, 0, 0, w, h, group(shapes, more=f'filter="{drop(w, h)}"'), f'data-pivot="{pivot}"')


def umbrella():
    """The stick's end is where he holds it."""
    ribs = ((16, 84), (84, 152), (152, 220), (220, 288))
    arc = "M14 132C14 58 74 20 152 20S290 58 290 132" + "".join(f"Q{(a + b) / 2:g} 106 {a} 132" for a, b in ((221, 290), (152, 221), (83, 152), (14, 83)))
    panels = "".join(path(f"M152 20Q{x} 60 {a} 132Q{(a + b) / 2:g} 106 {b} 132Q{y} 60 152 20Z", "#fff6e0", 'fill-opacity=".92"') for x, a, y, b in ((96, 83, 152, 152), (232, 221, 276, 290)))
    inside = paint(clip(path(arc + "Z", "#000")))
    s = line("M152 24V8", GOLD[3], 14) + line("M152 22V9", GOLD[1], 6)
    s += tube_line("M152 118V268q0 22 -20 22t-20 -20", WOOD)
    s += solid(arc + "Z", RED, 6) + group(panels, more=f'clip-path="{inside}"') + line("M152 22Q96 60 83 130M152 22V130M152 22Q208 60 221 130", RED[3], 3.5, 'stroke-opacity=".45"')
    s += line("M44 84Q62 52 104 40", "#fff", 9, 'stroke-opacity=".7"')
    prop("Umbrella", 304, 304, s, "0.5,0.1")


def tube_line(d, colours, width=12):
    return line(d, colours[3], width + 9) + line(d, colours[1], width) + line(d, colours[0], width * .3)


def nightcap():
    """Its band lies on his head, its tip hangs down at his left."""
    cap = "M30 112C30 54 78 18 124 22C176 26 206 66 216 112C198 100 184 90 166 92C172 102 174 108 172 118Q100 92 30 112Z"
    stars = "".join(path(star(x, y, r, .5, 5, 3, t), "#fff3a0") for x, y, r, t in ((84, 66, 12, 10), (128, 50, 9, -12), (158, 74, 11, 20), (190, 84, 7, 0)))
    s = solid(cap, NIGHT, 6) + stars + solid("M22 104Q100 74 180 112Q188 132 172 142Q100 112 32 136Q14 126 22 104Z", CREAM, 5) + ball(216, 122, 15, CREAM, 5)
    prop("Nightcap", 244, 156, s)


def suitcase():
    s = line("M70 42V26Q70 14 82 14H118Q130 14 130 26V42", WOOD[3], 20) + line("M70 42V26Q70 14 82 14H118Q130 14 130 26V42", WOOD[1], 9)
    s += solid(box(12, 38, 176, 122, 22), ORANGE, 6) + "".join(solid(box(x, 36, 20, 126, 5), WOOD, 4, shade=False) + solid(box(x - 3, 84, 26, 24, 6), GOLD, 4) for x in (40, 140))
    s += at(solid(disc(0, 0, 20), BLUE, 4) + path("M-13 5Q0 -7 13 5V9H-13Z", "#fff") + circle(5, -7, 4, "#fff3a0"), 100, 78, 1, -12) + at(solid(star(0, 0, 17, .55, 5, 4), PINK, 4), 102, 128, 1, 14)
    prop("Suitcase", 200, 176, s)


def letter():
    """A long page that he holds before him; its upper edge is at his mouth."""
    s = solid("M26 30H214V172Q120 188 26 172Z", PAPER, 6) + solid(box(12, 16, 216, 26, 13), WOOD, 6)
    s += line("M52 70H188M52 94H172M52 118H188M52 142H120", "#b48c5c", 7, 'stroke-opacity=".75"') + at(solid(star(0, 0, 25, .8, 10, 4), RED, 4) + path(star(0, 1, 12, .52, 5, 3), "#fff3a0"), 176, 148)
    prop("Letter", 240, 200, s)


def doubt():
    """What he ponders."""
    s = solid("M70 150C26 154 8 122 30 98C10 62 46 32 82 44C104 12 160 16 172 50C212 44 228 92 200 112C204 148 160 160 136 142C118 160 88 162 70 150Z", ("#ffffff", "#ffffff", "#dcecff", "#5c7cac"), 6)
    s += solid(disc(46, 176, 13), ("#ffffff", "#ffffff", "#dcecff", "#5c7cac"), 5) + solid(disc(22, 198, 7), ("#ffffff", "#ffffff", "#dcecff", "#5c7cac"), 5)
    q = "M94 76Q96 54 118 54Q142 56 138 78Q134 92 116 98V108"
    s += line(q, BLUE[3], 26) + circle(116, 130, 13, BLUE[3]) + line(q, BLUE[1], 15) + circle(116, 130, 8, BLUE[1])
    prop("Doubt", 232, 216, s)


def themes():
    """What offers wear by their theme: a garland under the ribbon, and one piece of it for their button."""
    heart = "M0 24C-32 4 -34 -14 -25 -22C-14 -31 -4 -23 0 -12C4 -23 14 -31 25 -22C34 -14 32 4 0 24Z"
    petals = "".join(at(solid("M0 2C-15 -7 -13 -29 0 -31C13 -29 15 -7 0 2Z", PINK, 4), 0, 0, 1, a) for a in range(0, 360, 72))
    hibiscus = petals + line("M0 0L12 -14", GOLD[3], 8) + line("M0 0L12 -14", GOLD[0], 4) + circle(13, -16, 5, GOLD[1])
    leaf = solid("M0 -10C22 0 24 30 0 46C-24 30 -22 0 0 -10Z", GREEN, 4) + line("M0 0V34", GREEN[3], 3.5)
    bauble = lambda c: solid(box(-7, -30, 14, 12, 3), GOLD, 3) + ball(0, 2, 23, c, 4.5)
    pennant = lambda c: solid(poly([(-30, -22), (30, -22), (0, 34)], 5), c, 4) + path(star(0, -4, 11, .5, 5, 2), "#fff")
    love = lambda c: solid(heart, c, 4.5) + line("M-16 -10Q-13 -16 -8 -15", "#fff", 5, 'stroke-opacity=".8"')
    for name, rope, pieces in (("Tropical", GREEN, (leaf, hibiscus, leaf, hibiscus)), ("Xmas", GREEN, (bauble(RED), bauble(GOLD))),
                               ("NewYear", GOLD, (pennant(PURPLE), pennant(TEAL), pennant(PINK))), ("Valentine", PINK, (love(RED), love(PINK)))):
        curve, hung = "M14 18Q210 124 410 40Q610 124 806 18", ""
        for i in range(13):
            t = (i + .5) / 13 * 2
            a, b, c = ((14, 18), (210, 124), (410, 40)) if t < 1 else ((410, 40), (610, 124), (806, 18))
            t %= 1
            x, y = ((1 - t) ** 2 * p + 2 * t * (1 - t) * q + t * t * r for p, q, r in zip(a, b, c))
            hung += at(pieces[i % len(pieces)], x, y + 26, 1, (i % 3 - 1) * 7)
        prop("Garland" + name, 820, 170, line(curve, rope[3], 13) + line(curve, rope[1], 6) + hung)
        prop("Bit" + name, 88, 88, at(pieces[1], 44, 46, 1.2, -12))


if __name__ == "__main__":
    for draw in (umbrella, nightcap, suitcase, letter, doubt, themes):
        draw()
