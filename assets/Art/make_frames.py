#!/usr/bin/env python3
"""Draws the frames round players' pictures: python3 assets/Art/make_frames.py

A frame is a ring, perhaps striped, with ornaments on its corners, its top and its foot.
"""
from make_ui_kit import *

FRAMES = sheet("Icons/Frame")
LEAF = ("#d8ff8c", "#6ccc3c", "#2a9440", "#0f4b2c")
ICE = ("#ffffff", "#b4ecff", "#5cb4ec", "#1c5c9c")
INSIDE = "#fff0d8"
FIRE = ("#fff08c", "#ff9a1a", "#f0401c", "#7c1408")
YELLOW = ("#fffbc0", "#ffdc28", "#f0a010", "#8a5200")
WHITE = ("#ffffff", "#fdf6ff", "#d4c8e8", "#5c4c84")


def ring(colours, dash="", stripe="", wide=11.0):
    light, body, deep, edge = colours
    square = lambda width, colour, more="": rect(15, 15, 160, 160, 36, "none", f'stroke="{colour}" stroke-width="{width:g}" {more}')
    s = square(wide + 9, edge) + square(wide, slant(f"0 {light}, .4 {body}, 1 {deep}"))
    if dash:
        s += square(wide, stripe, f'stroke-dasharray="{dash}"')
    at = 15 - wide * .27
    return s + rect(at, at, 190 - 2 * at, 190 - 2 * at, 51 - at, "none", f'stroke="{slant("0 #fff .95, .5 #fff .25, 1 #fff 0")}" stroke-width="{wide * .24:g}"')


# Ornaments are about 40 units wide and stand round 0,0.
def blossom(petals, heart, n=5):
    return "".join(group(ellipse(0, -10, 7.500, 9.500, petals[1], f'stroke="{petals[3]}" stroke-width="3"'), f"rotate({i * 360 / n:g})") for i in range(n)) \
        + "".join(group(ellipse(0, -10, 6, 8, slant(f"0 {petals[0]}, 1 {petals[1]}")), f"rotate({i * 360 / n:g})") for i in range(n)) + circle(0, 0, 6.500, heart, f'stroke="{petals[3]}" stroke-width="2.5"')


def leaves(c=LEAF):
    leaf = solid("M0 4C-10 -5 -8 -16 0 -23C8 -16 10 -5 0 4Z", c, 3)
    return "".join(group(leaf, f"rotate({a})") for a in (-62, 62, 0))


def gem(c):
    return solid(poly([(-11, -13), (11, -13), (18, -3), (0, 17), (-18, -3)], 3), c, 3.5) + path("M-9 -11H9L5 -3H-5Z", "#fff", 'fill-opacity=".7"')


def crown(c=GOLD):
    return solid(poly([(-26, -13), (-13, -3), (0, -18), (13, -3), (26, -13), (20, 13), (-20, 13)], 3), c, 3.5) + ball(0, 4, 4.500, RED, 2) + ball(-12, 5, 3, BLUE, 2) + ball(12, 5, 3, BLUE, 2)


def heart(c=RED):
    return solid("M0 15C-18 3 -20 -6 -15 -12C-9 -17 -3 -14 0 -7C3 -14 9 -17 15 -12C20 -6 18 3 0 15Z", c, 3.5)


def bolt():
    return solid(poly([(3, -17), (-12, 3), (-2, 3), (-6, 17), (12, -4), (2, -4), (9, -17)], 2), YELLOW, 3.5)


def flame(c=FIRE):
    return solid("M0 14C-14 14 -16 0 -9 -8C-8 -3 -5 -3 -4 -4C-5 -12 0 -16 5 -20C5 -12 14 -8 14 2C14 10 8 14 0 14Z", c, 3.5) + path("M0 12C-7 12 -8 4 -3 -1C-1 2 1 1 2 -4C7 0 8 12 0 12Z", "#fff08c")


def shell(c=PINK):
    return solid("M-6 14C-20 4 -20 -14 0 -15C20 -14 20 4 6 14Z", c, 3.5) + line("M0 9V-10M-5 8L-10 -6M5 8L10 -6", c[3], 2.5, 'stroke-opacity=".55"')


def bow(c=RED):
    return both_sides(solid("M0 0C-10 -16 -26 -14 -26 0C-26 14 -10 14 0 0Z", c, 3.5)) + ball(0, 0, 6, c, 3.5)


def both_sides(shapes):
    return shapes + mirror(shapes)


def paw(c):
    toes = "".join(circle(x, y, 5, INSIDE, f'stroke="{c[3]}" stroke-width="3"') for x, y in ((-11, -6), (0, -12), (11, -6)))
    return solid(disc(0, 0, 17), c, 3.5) + group(toes + path("M0 -1C8 0 12 12 0 11C-12 12 -8 0 0 -1Z", INSIDE, f'stroke="{c[3]}" stroke-width="3"'), "translate(0 2) scale(.8)")


def snow():
    arms = "M0 0V-15M-5 -11L0 -7L5 -11"
    turned = lambda colour, width: "".join(group(line(arms, colour, width), f"rotate({a})") for a in range(0, 360, 60))
    return turned("#1c5c9c", 9) + turned("#fff", 3.5)


def moon():
    return solid("M5 -16A17 17 0 1 0 16 8A15 15 0 0 1 5 -16Z", YELLOW, 3.5)


def sun():
    return solid(star(0, 0, 20, .68, 10, 2), YELLOW, 3.5) + circle(0, 0, 9, "#fffbe0")


def wave():
    return solid("M-18 14C-18 -8 -4 -18 8 -14C16 -10 14 0 6 -2C4 6 12 12 22 14Z", ("#e0fffa", "#4cd4e8", "#1a8cd0", "#0c3c7c"), 3.5)


def stud(c):
    return ball(0, 0, 8, c, 3.5)


def bead(c):
    return ball(0, 0, 12, c, 4)


def star_(c=GOLD, r=18):
    return solid(star(0, 0, r, .52, 5, 4), c, 3.5)


def frame(number, colours, corner="", top="", foot="", dash="", stripe="", turned=False, upper="", lower="", sides=""):
    """`corner` stands on all four corners, `upper` and `lower` on two; `turned` corners look outward."""
    s = ring(colours, dash, stripe)
    for shapes, places in ((corner, (0, 1, 2, 3)), (upper, (0, 1)), (lower, (2, 3))):
        for i in places if shapes else ():
            x, y = (26, 164)[i % 2], (26, 164)[i // 2]
            look = f" rotate({(-45, 45, -135, 135)[i]})" if turned else " scale(-1 1)" if i % 2 else ""
            s += group(shapes, f"translate({x} {y}){look}")
    for shapes, x, y in ((top, 95, 20), (foot, 95, 171)):
        if shapes:
            s += group(shapes, f"translate({x} {y})")
    if sides:
        s += group(sides, "translate(15 95)") + group(sides, "translate(175 95)")
    FRAMES.part(str(number), 0, 0, 190, 190, s)


def main():
    looks = [
        dict(colours=WOOD), dict(colours=BLUE), dict(colours=GREEN), dict(colours=RED), dict(colours=PURPLE),
        dict(colours=BRONZE, corner=stud(BRONZE)), dict(colours=SILVER, corner=stud(SILVER), top=star_(SILVER)), dict(colours=GOLD, corner=stud(GOLD), top=star_()),
        dict(colours=LEAF, upper=leaves(), lower=blossom(PINK, "#ffe06a"), turned=True),
        dict(colours=WOOD, dash="8 14", stripe="#8a4424", corner=leaves(), turned=True),
        dict(colours=("#fff6da", "#f4d49a", "#d8a464", "#7a4a24"), upper=shell(), lower=star_(ORANGE)),
        dict(colours=("#c8fff4", "#3ccce0", "#1a84cc", "#0c3c7c"), lower=wave(), upper=ball(0, 0, 7, ICE, 3), foot=shell()),
        dict(colours=("#a898f0", "#5c48b8", "#34247c", "#180c48"), top=moon(), corner=star_(YELLOW, 12)),
        dict(colours=ORANGE, top=sun(), foot=stud(YELLOW), dash="12 12", stripe="#ffe27a"),
        dict(colours=RED, dash="14 14", stripe="#fff6ee", top=bow(GREEN)),
        dict(colours=PINK, top=heart(), lower=heart(PINK)),
        dict(colours=ICE, corner=snow(), top=gem(ICE)),
        dict(colours=FIRE, corner=flame(), top=flame()),
        dict(colours=DARK, top=bolt(), corner=bolt()),
        dict(colours=ORANGE, corner=paw(ORANGE), top=bow(BLUE)),
        dict(colours=STEEL, dash="3 13", stripe="#2c3654", corner=stud(GOLD), sides=stud(GOLD), top=stud(GOLD), foot=stud(GOLD)),
        dict(colours=GREEN, upper=bead(RED), lower=bead(BLUE), top=bead(YELLOW), foot=bead(PURPLE)),
        dict(colours=PURPLE, dash="0.1 15", stripe="#f4dcff", top=gem(PINK), foot=gem(TEAL)),
        dict(colours=WHITE, corner=bead(WHITE), top=bow(PINK)),
        dict(colours=GOLD, dash="10 10", stripe="#f24a42", top=crown(), foot=gem(RED)),
        dict(colours=TEAL, corner=gem(TEAL), top=gem(GOLD)),
        dict(colours=PINK, corner=blossom(WHITE, "#ffcb2e"), top=blossom(YELLOW, "#e87008"), foot=blossom(PURPLE, "#ffe06a")),
        dict(colours=BRONZE, top=crown(BRONZE), lower=leaves(BRONZE), turned=True), dict(colours=SILVER, top=crown(SILVER), lower=leaves(SILVER), foot=gem(BLUE), turned=True),
        dict(colours=GOLD, top=crown(), lower=leaves(GOLD), foot=gem(RED), sides=stud(GOLD), turned=True),
        dict(colours=PURPLE, top=crown(), upper=star_(GOLD, 15), lower=leaves(GOLD), foot=gem(TEAL), turned=True),
    ]
    for i, look in enumerate(looks):
        frame(i, **look)


main()
