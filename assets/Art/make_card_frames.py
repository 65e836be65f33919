#!/usr/bin/env python3
"""Draws the frames of the cards: python3 assets/Art/make_card_frames.py

A card is 300 x 420. Its frame is 30 larger on each side, to have room for ornaments, and lies over the card's picture. The
picture is 264 x 304, and its middle is 40 above the middle of the card. The name is on a plate 153 below the middle of the card, and
the stars are 108 below it.
"""
from make_ui_kit import *

CARDS = sheet("Cards")
W, H, M = 300, 420, 30                # the card and the margin of its frame
WINDOW = (24, 24, 252, 292, 20)
LEAF = ("#d8ff8c", "#6ccc3c", "#2a9440", "#0f4b2c")
ICE = ("#ffffff", "#a8e4ff", "#4a9ce4", "#163c84")
NIGHT = ("#b89cff", "#6a3cd0", "#38187c", "#1a0a44")


def back_box(x, y, w, h, r):
    """A rounded box against the clock: a hole."""
    return f"M{x + r:g} {y:g}a{r:g} {r:g} 0 0 0 {-r:g} {r:g}v{h - 2 * r:g}a{r:g} {r:g} 0 0 0 {r:g} {r:g}h{w - 2 * r:g}a{r:g} {r:g} 0 0 0 {r:g} {-r:g}v{2 * r - h:g}a{r:g} {r:g} 0 0 0 {-r:g} {-r:g}Z"


def body(colours, fill=None):
    return solid(box(7, 7, W - 14, H - 14, 34) + back_box(*WINDOW), colours, 6, fill=fill)


def trim(colours, wide=7):
    """A rim of metal round the picture and the plate."""
    x, y, w, h, r = WINDOW
    s = ""
    for d in (box(x, y, w, h, r),):
        s += line(d, colours[3], wide + 6) + line(d, slant(f"0 {colours[0]}, .45 {colours[1]}, 1 {colours[2]}"), wide) + line(d, "#fff", wide * .3, 'stroke-opacity=".6"')
    return s


def plate(colours, paper=PAPER):
    light, middle, deep, _ = paper
    return rect(24, 332, 252, 62, 20, colours[3]) + rect(29, 337, 242, 52, 15, down(f"0 {light}, .6 {middle}, 1 {deep}")) + rect(36, 341, 228, 8, 4, "#fff", 'fill-opacity=".7"')


def corners(shape, low=1.0, inset=15):
    """The ornament of the upper left corner, on all four; `low` is the size of those beside the plate."""
    s = ""
    for x, sx in ((inset, 1), (W - inset, -1)):
        for y, sy, k in ((inset, 1, 1), (H - inset, -1, low)):
            s += group(shape, f"translate({x} {y}) scale({sx * k:g} {sy * k:g})")
    return s


def gem(x, y, s, colours):
    d = poly([(-13, -15), (13, -15), (22, -3), (0, 20), (-22, -3)], 3)
    return group(solid(d, colours, 4) + path("M-10 -12H10L6 -3H-6Z", "#fff", 'fill-opacity=".75"') + line("M-20 -3H20M-7 -3L0 17L7 -3", colours[3], 2, 'stroke-opacity=".4"'), f"translate({x} {y}) scale({s})")


def crown(x, y, s, colours=GOLD, jewel=RED):
    d = poly([(-44, -20), (-23, 0), (0, -34), (23, 0), (44, -20), (35, 24), (-35, 24)], 5)
    tips = ball(-44, -22, 6, colours, 3) + ball(44, -22, 6, colours, 3) + ball(0, -36, 7, colours, 3)
    return group(solid(d, colours, 5) + tips + line("M-32 15Q0 22 32 15", colours[3], 4, 'stroke-opacity=".5"') + ball(0, 4, 8, jewel, 3) + ball(-22, 7, 5, BLUE, 2.5) + ball(22, 7, 5, BLUE, 2.5), f"translate({x} {y}) scale({s})")


def leaf(turn, s=1.0):
    return group(solid("M0 0C-14 -8 -14 -26 0 -42C14 -26 14 -8 0 0Z", LEAF, 3.5) + line("M0 -6V-30", LEAF[3], 2.5, 'stroke-opacity=".5"'), f"rotate({turn}) scale({s})")


def wing(colours):
    s = ""
    for i, (a, l) in enumerate(((-6, 62), (16, 56), (38, 46))):
        s = group(solid(f"M0 0C{l * .3:.0f} -16 {l * .75:.0f} -18 {l} -4C{l * .8:.0f} 6 {l * .35:.0f} 12 0 10Z", colours, 4), f"rotate({a})") + s
    return s


def write(name, shapes):
    CARDS.part(name, -M, -M, W + 2 * M, H + 2 * M, shapes)


def frames():
    # One star: two boards and four nails.
    grain = "".join(f"M{x} {y}q{w / 2} {b} {w} 0" for x, y, w, b in ((40, 15, 90, 3), (160, 16, 80, -3), (60, 404, 110, -3), (190, 402, 60, 3))) + "M15 70q4 60 0 120M16 230q-3 50 0 90M285 60q-4 70 0 130M284 240q4 40 0 80"
    nail = ball(5, 5, 7, STEEL, 3)
    write("Frame1", body(WOOD) + line(grain, WOOD[3], 3.5, 'stroke-opacity=".4"') + trim(WOOD, 4) + plate(WOOD) + corners(nail))
    # Two: painted green, with leaves in the corners.
    sprig = group(leaf(-50, .9) + leaf(140, .9) + leaf(45, .8) + ball(0, 0, 7, RED, 3), "translate(6 6)")
    write("Frame2", body(GREEN) + trim(PAPER, 5) + plate(GREEN) + corners(sprig, .8))
    # Three: silver on blue, with a stone at each corner.
    corner = solid("M-12 60C-14 10 10 -14 60 -12C66 -4 60 8 50 8C22 8 8 22 8 50C8 60 -4 66 -12 60Z", SILVER, 5) + gem(10, 10, .72, ICE)
    write("Frame3", body(BLUE) + trim(SILVER, 8) + plate(BLUE) + corners(corner, .7))
    # Four: gold on violet, a jewel above.
    curl = solid("M-14 78C-18 8 8 -18 78 -14C88 -6 80 8 68 6C60 18 44 10 46 18C30 18 18 30 18 46C10 44 18 60 6 68C8 80 -6 88 -14 78Z", GOLD, 5) + ball(10, 10, 10, PINK, 3.5)
    top = solid("M90 24C100 2 124 8 132 -8H168C176 8 200 2 210 24C190 34 110 34 90 24Z", GOLD, 5) + gem(150, 8, 1.1, PINK)
    write("Frame4", body(PURPLE) + trim(GOLD, 9) + plate(PURPLE) + corners(curl, .55) + top)
    # Five: all gold, winged and crowned.
    gold = paint(lin(0, 0, 300, 420, "0 #fffbd0, .18 #ffd84a, .34 #fff3a0, .5 #f9a81e, .64 #ffe070, .82 #f08a12, 1 #ffd24a"))
    sides = "".join(group(solid("M0 -54C16 -30 16 30 0 54C-10 30 -10 -30 0 -54Z", RED, 4) + ball(1, 0, 7, CREAM, 3), f"translate({x} 170) scale({k} 1)") for x, k in ((11, -1), (W - 11, 1)))
    wings = group(wing(CREAM), "translate(186 12)") + group(wing(CREAM), "translate(114 12) scale(-1 1)")
    big = solid("M-18 92C-22 6 6 -22 92 -18C100 -8 92 8 78 6C70 22 50 12 52 22C34 22 22 34 22 52C12 50 22 70 6 78C8 92 -8 100 -18 92Z", GOLD, 5) + gem(13, 13, .95, RED)
    write("Frame5", body(GOLD, gold) + trim(RED, 9) + plate(GOLD, ("#fffdf0", "#fff2c0", "#ffd87a", "#c99a62")) + sides + corners(big, .55) + wings + crown(150, 14, .92))
    # For members: the night, diamonds and a blue crown.
    velvet = paint(lin(0, 0, 300, 420, "0 #9a74ff, .3 #4a22a4, .55 #2a1068, .8 #5a2cc0, 1 #2a1068"))
    dots = "".join(path(star(x, y, r, .3, 4, 1), "#fff", 'fill-opacity=".9"') for x, y, r in ((15, 110, 7), (14, 240, 9), (16, 300, 5), (285, 130, 9), (286, 220, 6), (284, 306, 8), (80, 405, 6), (220, 405, 7)))
    rich = solid("M-18 92C-22 6 6 -22 92 -18C100 -8 92 8 78 6C70 22 50 12 52 22C34 22 22 34 22 52C12 50 22 70 6 78C8 92 -8 100 -18 92Z", GOLD, 5) + gem(13, 13, .95, ICE)
    glow = group(wing(ICE), "translate(186 12)") + group(wing(ICE), "translate(114 12) scale(-1 1)")
    write("FrameVip", body(NIGHT, velvet) + dots + trim(GOLD, 9) + plate(NIGHT, ("#ffffff", "#efe6ff", "#c8b4f0", "#8a70c0")) + corners(rich, .55) + glow + crown(150, 14, .92, GOLD, ICE))


def burst(x, y, r, n, colour, o):
    return path("".join(f"M{x} {y}L{x + r * math.cos(a - .5 * math.pi / n):.0f} {y + r * math.sin(a - .5 * math.pi / n):.0f}L{x + r * math.cos(a + .5 * math.pi / n):.0f} {y + r * math.sin(a + .5 * math.pi / n):.0f}Z" for a in (2 * math.pi * i / n for i in range(n))), colour, f'fill-opacity="{o}"')


def backs():
    """The back of all cards, and the picture of one that nobody has seen yet."""
    inner = paint(clip(rect(26, 26, W - 52, H - 52, 20)))
    s = solid(box(7, 7, W - 14, H - 14, 34), GOLD, 6) + rect(21, 21, W - 42, H - 42, 24, BLUE[3]) + rect(26, 26, W - 52, H - 52, 20, paint(rad(150, 200, 260, "0 #5ac4ff, .5 #1f7ce4, 1 #123a9c")))
    pattern = burst(150, 210, 300, 16, "#fff", .13)
    for x, y in ((60, 70), (240, 70), (60, 350), (240, 350)):
        pattern += path(star(x, y, 24, .52, 5, 5), "#8ad8ff", 'fill-opacity=".75"')
    s += group(pattern, more=f'clip-path="{inner}"') + rect(36, 36, W - 72, H - 72, 14, "none", 'stroke="#8ad8ff" stroke-width="4" stroke-opacity=".7"')
    marble = "".join(group(ball(0, -62, 24, c, 5), f"rotate({a} 0 0)") for a, c in zip(range(0, 360, 60), (RED, GOLD, GREEN, TEAL, PURPLE, ORANGE)))
    s += group(circle(0, 0, 100, "#0c2a78", 'fill-opacity=".45"') + marble + solid(disc(0, 0, 42), GOLD, 6) + path(star(0, 2, 28, .52, 5, 6), "#fff", f'stroke="{GOLD[3]}" stroke-width="4" stroke-linejoin="round"'), "translate(150 210)")
    write("Back", s)
    x, y, w, h = 0, 0, 264, 304
    mark = "M-30 -26Q-28 -62 4 -62Q40 -58 34 -24Q26 -2 0 8V26"
    unknown = rect(x, y, w, h, 0, paint(rad(132, 130, 240, "0 #b8a8e0, .6 #7c68b4, 1 #4c3c84"))) + burst(132, 150, 260, 14, "#fff", .1)
    unknown += group(line(mark, "#2a1c58", 44) + circle(0, 62, 25, "#2a1c58") + line(mark, "#fff0c0", 24) + circle(0, 62, 14, "#fff0c0"), "translate(132 150) scale(1.15)")
    CARDS.part("Unknown", x, y, w, h, unknown)


def covers():
    """Albums: a book that carries a set's picture, 264 x 304 in a round window. `CoverWhite` is tinted by the set's colour; its
    pages lie below it and its metal over it, with colours of their own."""
    for name, c, metal in (("White", ("#ffffff", "#f4f0fa", "#c8c0d8", "#5c5474"), GOLD), ("Locked", GREY, STEEL), ("Vip", NIGHT, GOLD)):
        w, h = 320, 360
        pages = group(solid(box(34, 22, w - 48, h - 36, 22), PAPER, 6) + line(f"M{w - 22} 44V{h - 36}M{w - 28} 46V{h - 38}", PAPER[3], 3), "translate(6 8)")
        s = solid(box(10, 12, w - 32, h - 30, 26), c, 6) + path(f"M16 34q0 -16 16 -16h18V{h - 24}H32q-16 0 -16 -16Z", c[3], 'fill-opacity=".22"') + line(f"M52 20V{h - 26}", c[3], 4, 'stroke-opacity=".35"')
        trim = ""
        for y in (62, h - 84):
            trim += solid(box(4, y, 54, 26, 9), metal, 4.5)
        for cx, cy, sx, sy in ((w - 22, 12, -1, 1), (w - 22, h - 18, -1, -1)):
            trim += group(solid("M0 26Q0 0 26 0H58Q50 22 32 24Q24 50 0 58Z", metal, 4.5) + ball(17, 17, 5, RED if name != "Locked" else GREY, 2.5), f"translate({cx} {cy}) scale({sx} {sy})")
        trim += solid(disc(172, 160, 96), metal, 6) + circle(172, 160, 84, c[3]) + circle(172, 160, 80, paint(rad(150, 130, 130, "0 #fffaf0, 1 #f3d7a4")) if name != "Locked" else "#8c86a4")
        if name == "White":
            CARDS.part("CoverPages", 0, 0, w, h, pages)
            CARDS.part("CoverTrim", 0, 0, w, h, trim)
            CARDS.part("CoverWhite", 0, 0, w, h, s)
        else:
            CARDS.part("Cover" + name, 0, 0, w, h, pages + s + trim)


frames()
backs()
covers()
