#!/usr/bin/env python3
"""Draws Jinx, the jester in a box, and his pies: python3 assets/Art/make_boss_jinx.py

make_world_bosses.py explains the parts of a boss. Everything above Jinx's box sits on a spring, and turns about his neck."""
from make_world_bosses import *

LINE_OF_HIS = "#4a0a34"
BOX_LINE = "#3a0c50"
GOLD_LINE = "#7a3408"
NECK = (0, 62)

DEFS |= {
    "porcelain": rad(-34, -84, 190, "0 #ffffff, .5 #fff6ea, .78 #ffd9c4, 1 #d98aa0"),
    "capL": lin(-130, -190, -20, -50, "0 #ff9aa8, .35 #f5284e, .75 #c20a40, 1 #7a0434"),
    "capR": lin(20, -190, 130, -50, "0 #b6ffe8, .35 #1fcabc, .75 #0c8a9c, 1 #0a4c74"),
    "chest": lin(-90, 80, 90, 170, "0 #b48cff, .4 #7440d8, 1 #3a1690"), "inside": lin(0, 70, 0, 100, "0 #1c0630, 1 #4a1c70"),
    "coil": lin(-34, 0, 34, 0, "0 #ffffff, .4 #c8d4ee, 1 #6a7aa8"), "glove": rad(-12, -14, 66, "0 #ffffff, .6 #f4f2ff, 1 #b4a8dc"),
    "nose": rad(-5, -5, 20, "0 #ffb0a0, .4 #f53a3a, 1 #a80a2c"), "iris2": lin(0, -18, 0, 20, "0 #1c0a3a, .5 #4a1c8a, 1 #b06aff"),
    "cream": rad(-14, -18, 90, "0 #ffffff, .55 #fffaf0, 1 #f2d2c0"), "dough": lin(-50, 0, 50, 40, "0 #ffd98a, .5 #e8a04a, 1 #a85a20"),
    "brass": box_lin(0, 0, .3, 1, "0 #fff6b0, .4 #ffd23a, 1 #ee8e14"), "teeth": box_lin(0, 0, 0, 1, "0 #ffffff, .6 #fff8e8, 1 #f0d8c0"),
    "red": box_lin(0, 0, 0, 1, "0 #ff7a8a, 1 #e01e4a"), "teal": box_lin(0, 0, 0, 1, "0 #6af0dc, 1 #14a8ac"), "bell": rad(-6, -7, 26, "0 #fffbd0, .4 #ffd23a, .8 #ee8e14, 1 #a8500a"),
    "bigBell": rad(-30, -28, 130, "0 #fffbd0, .4 #ffd23a, .8 #ee8e14, 1 #a8500a"), "splat": rad(-30, -40, 150, "0 #ffffff, .6 #fff8ee, 1 #f6d4cc"),
    "spotlight": '<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="62"><stop offset="0" stop-color="#ffe9a8" stop-opacity=".16"/><stop offset=".34" stop-color="#ffe9a8" stop-opacity=".1"/>'
                 '<stop offset=".42" stop-color="#120828" stop-opacity=".22"/><stop offset="1" stop-color="#120828" stop-opacity=".66"/></radialGradient>',
    "clothL": lin(-200, -400, 0, 0, "0 #2aa8a4, .6 #14808a, 1 #0c5468"), "clothR": lin(0, -400, 200, 0, "0 #d8345a, .6 #a8183e, 1 #7a0c30"),
}


def bell(x, y):
    return f'<g transform="translate({x} {y})">' + circle(0, 0, 22, GOLD_LINE) + circle(0, 0, 16.5, "url(#bell)") + stroke("M-13 4H13", GOLD_LINE, 4) + circle(0, 10, 4.5, GOLD_LINE) + "</g>"


def grin(kind, line, y=10, w=50):
    """All teeth, and one of them is missing."""
    if kind == "Grin":
        smile = f"M{-w} {y - 10}Q0 {y + 14} {w} {y - 10}Q{w - 6} {y + 30} 0 {y + 30}Q{-w + 6} {y + 30} {-w} {y - 10}Z"
        return edged(smile, "url(#teeth)", line) + stroke(f"M-25 {y + 1}L-22 {y + 24}M0 {y + 3}V{y + 29}M25 {y + 1}L22 {y + 24}", line, 4) \
            + path(f"M2 {y + 3}L23.5 {y + 1}L21 {y + 24}L2 {y + 28}Z", "#4a0c2a") + stroke(f"M{-w - 7} {y - 4}Q{-w - 4} {y - 14} {-w + 5} {y - 15}M{w + 7} {y - 4}Q{w + 4} {y - 14} {w - 5} {y - 15}", line, 6)
    if kind == "Open":
        laugh = f"M{-w} {y - 12}Q0 {y} {w} {y - 12}Q{w} {y + 44} 0 {y + 44}Q{-w} {y + 44} {-w} {y - 12}Z"
        return edged(laugh, "url(#mouth)", line) + path(f"M-27 {y + 32}Q0 {y + 10} 27 {y + 32}Q14 {y + 40} 0 {y + 40}Q-14 {y + 40} -27 {y + 32}Z", "#ff7a8c") \
            + edged(f"M{-w + 8} {y - 8}Q0 {y + 2} {w - 8} {y - 8}L{w - 14} {y + 6}Q0 {y + 14} {-w + 14} {y + 6}Z", "url(#tooth)", line, 4) + path(f"M4 {y - 1}L20 {y - 3}L19 {y + 9}L4 {y + 10}Z", "#4a0c2a")
    return edged(f"M-26 {y + 20}Q-14 {y - 6} 0 {y + 6}Q14 {y - 6} 26 {y + 20}Q0 {y + 10} -26 {y + 20}Z", "url(#mouth)", line)


def cherry(x, y, r):
    return f'<g transform="translate({x} {y}) scale({r / 18:.3g})">' + circle(0, 0, 18, "#6a0420") + circle(0, 0, 13, "url(#nose)") + ellipse(-5, -5, 4, 3, "#fff") + "</g>"


def pie(x=0, y=0, size=1.0):
    """Cream in a crust, with a cherry."""
    cream = "M-52 2C-62 -14 -44 -30 -32 -24C-30 -44 -4 -50 6 -38C20 -50 42 -40 38 -24C56 -28 62 -8 52 2Z"
    return f'<g transform="translate({x} {y}) scale({size})">' + edged("M-58 0H58L44 30Q42 36 34 36H-34Q-42 36 -44 30Z", "url(#dough)", "#6a3010", 6) \
        + stroke("M-30 10L-25 28M-10 10L-8 29M10 10L8 29M30 10L25 28", "#8a4416", 5, 'stroke-opacity=".7"') + edged(cream, "url(#cream)", "#a8586a", 6) \
        + cherry(2, -42, 13) + "</g>"


def jinx(sheet):
    """A jester who never stays in his box."""
    line = LINE_OF_HIS
    boss = Boss(sheet, "Jinx", line, "#ffd9c4")
    # Hinged behind the box; it stands open.
    lid = edged("M-84 92L-96 34Q-97 24 -86 24H86Q97 24 96 34L84 92Z", "url(#inside)", BOX_LINE, 8) + edged("M-104 20H104Q112 20 110 30L108 40H-108L-110 30Q-112 20 -104 20Z", "url(#brass)", GOLD_LINE, 6)
    boss.part("Back", (-120, 8, 120, 104), lid, (0, 90))
    coils = "".join(stroke(f"M-30 {y}Q0 {y + 16} 30 {y - 6}", BOX_LINE, 17) + stroke(f"M-30 {y}Q0 {y + 16} 30 {y - 6}", "url(#coil)", 9) for y in (106, 92, 78, 64))
    boss.part("Spring", (-44, 44, 44, 124), coils, (0, 112))
    star = "".join(f"{'L' if i else 'M'}{(30 if i % 2 == 0 else 13) * math.sin(math.pi * i / 5):.1f} {130 - (30 if i % 2 == 0 else 13) * math.cos(math.pi * i / 5):.1f}" for i in range(10)) + "Z"
    box = edged("M-88 94H88L94 158Q94 168 84 168H-84Q-94 168 -94 158Z", "url(#chest)", BOX_LINE, 8) \
        + "".join(path(f"M{s * 62} 104L{s * 80} 131L{s * 62} 158L{s * 44} 131Z", c) for s, c in ((-1, "#f5284e"), (1, "#1fcabc"))) \
        + edged(star, "url(#brass)", GOLD_LINE, 5) + edged("M-98 84H98Q106 84 105 93L103 102Q102 107 95 107H-95Q-102 107 -103 102L-105 93Q-106 84 -98 84Z", "url(#brass)", GOLD_LINE, 6) + stroke("M-90 92H-20", "#fff", 5, 'stroke-opacity=".8"')
    boss.part("Box", (-112, 76, 112, 176), box, FEET)
    ruff = "".join(edged(f"M{x - 21} 34L{x + 21} 34L{x * 1.18:.0f} {72 - abs(x) * .14:.0f}Z", ("url(#red)", "url(#teeth)", "url(#teal)", "url(#teeth)", "url(#red)")[i], line, 6) for i, x in enumerate((-66, -33, 0, 33, 66)))
    outline = "M0 -124C56 -124 92 -88 92 -40C92 12 54 50 0 50C-54 50 -92 12 -92 -40C-92 -88 -56 -124 0 -124Z"
    patches = "".join(path(f"M{s * 42} -92Q{s * 54} -58 {s * 84} -32Q{s * 54} -10 {s * 46} 26Q{s * 32} -10 {s * 4} -32Q{s * 30} -58 {s * 42} -92Z", c, 'fill-opacity=".85"') for s, c in ((-1, "#18b4b0"), (1, "#f0486a")))
    body = ruff + edged(outline, "url(#porcelain)", line, 8) + patches + "".join(ellipse(s * 70, 4, 13, 10, "#ff6a7a", 'fill-opacity=".6"') for s in (-1, 1))
    boss.part("Body", (-104, -132, 104, 84), body, NECK)
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-96, -82, 96, 8), eyes(kind, line, 40, -34, .9, "#ffd9c4", iris="url(#iris2)"), (0, -34))
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-66, -14, 66, 62), grin(kind, line), (0, 10))
    boss.part("Nose", (-22, -28, 22, 16), cherry(0, -6, 18), (0, -6))
    horn = "M4 -72V-112C0 -156 -40 -198 -96 -194C-152 -188 -180 -142 -170 -98C-166 -84 -144 -86 -142 -100C-140 -124 -126 -134 -112 -126C-96 -114 -96 -88 -94 -52C-70 -84 -30 -88 4 -86Z"
    shine = stroke("M-150 -136C-142 -162 -122 -176 -96 -178", "#fff", 8, 'stroke-opacity=".75"')
    boss.part("HornL", (-196, -206, 16, -44), edged(horn, "url(#capL)", line, 7) + shine + bell(-156, -84), (-44, -84))
    boss.part("HornR", (-16, -206, 196, -44), edged(mirror_d(horn), "url(#capR)", "#08304e", 7) + stroke("M26 -120C34 -152 60 -172 92 -178", "#fff", 8, 'stroke-opacity=".65"') + bell(156, -84), (44, -84))
    band = edged("M-98 -62C-60 -104 60 -104 98 -62L92 -46L70 -68L48 -58L24 -80L0 -64L-24 -80L-48 -58L-70 -68L-92 -46Z", "url(#brass)", GOLD_LINE, 6) + stroke("M-74 -69C-56 -80 -36 -84 -16 -85", "#fff", 5, 'stroke-opacity=".85"')
    boss.part("Band", (-108, -108, 108, -36), band, (0, -60))
    hand = edged("M-22 14C-34 0 -34 -22 -18 -30C-8 -40 8 -38 12 -28C26 -34 40 -22 36 -8C40 8 28 26 8 28C-6 30 -16 24 -22 14Z", "url(#glove)", line, 7) + stroke("M8 -12Q18 -10 20 -2M4 4Q14 6 16 14", line, 5)
    cuff = edged("M-32 10C-20 28 0 36 20 32L16 48Q-16 50 -42 24Z", "url(#brass)", GOLD_LINE, 6)
    boss.part("Arm", (-52, -104, 84, 58), hand + cuff, (0, 0))
    boss.part("Arm_Pie", (-52, -104, 84, 58), pie(14, -48, .95) + hand + cuff, (0, 0))
    return boss


def pies(sheet):
    sheet.part("Pie", -66, -64, 132, 110, pie(), at=(0, 0))
    # Arms of cream, all outlines below all fillings; it drips.
    arms = [(98, 92, 50), (60, 84, 36), (20, 88, 48), (-22, 82, 34), (-62, 86, 48), (-108, 80, 38), (-150, 88, 50), (168, 80, 34), (134, 96, 42)]
    ways = [(f"M0 0L{r * math.cos(math.radians(a)):.0f} {r * math.sin(math.radians(a)):.0f}", w) for a, r, w in arms]
    splat = circle(0, 0, 87, "#b06a80") + "".join(stroke(d, "#b06a80", w + 14) for d, w in ways) + circle(0, 0, 80, "url(#splat)") + "".join(stroke(d, "url(#splat)", w) for d, w in ways) \
        + circle(116, 74, 15, "#b06a80") + circle(116, 74, 9, "#fff4ee") + circle(-100, -96, 13, "#b06a80") + circle(-100, -96, 7, "#fff") \
        + stroke("M-8 10C-18 -8 10 -22 26 -4C40 18 10 42 -18 32C-50 18 -46 -28 -12 -40C26 -52 60 -20 54 16", "#f0bcc0", 10, 'stroke-opacity=".8"') + stroke("M-58 -26C-52 -42 -42 -52 -28 -58", "#fff", 9) \
        + "".join(f'<g transform="translate({x} {y}) rotate({a})">{edged("M-17 -10L14 -14L19 8L-10 14Z", "url(#dough)", "#6a3010", 6)}</g>' for x, y, a in ((-44, 46, 20), (54, -42, -30), (38, 58, 70))) + cherry(-4, -4, 21)
    sheet.part("PieSplat", -136, -136, 272, 272, splat)


def spotlight():
    """The night around him when the lights go out, as wide as any window."""
    sheet = Sheet("Bosses", DEFS)
    sheet.unit = 16
    sheet.part("Jinx_Spotlight", -512, -176, 1024, 352, '<rect x="-512" y="-176" width="1024" height="352" fill="url(#spotlight)"/>')


def big_bell():
    """For the ground: it hangs from whatever is drawn above it."""
    return ellipse(4, 100, 74, 11, "#140a1c", 'fill-opacity=".45"') + edged("M-20 -84C-20 -124 20 -124 20 -84", "none", GOLD_LINE, 14) + circle(0, 6, 94, GOLD_LINE) + circle(0, 6, 84, "url(#bigBell)") \
        + edged("M-90 0H90Q94 14 88 26H-88Q-94 14 -90 0Z", "url(#brass)", GOLD_LINE, 7) + circle(0, 62, 15, GOLD_LINE) + stroke("M0 62V88", GOLD_LINE, 12) + stroke("M-60 -22C-54 -46 -36 -60 -14 -64", "#fff", 11, 'stroke-opacity=".85"')


def cap():
    """For the ground of his level, at half its size: the cloth between the roads."""
    half = "M0 -262L-66 -320C-100 -372 -150 -402 -190 -398C-262 -394 -298 -330 -296 -250L-296 -190C-296 -134 -220 -134 -220 -190L-220 -234C-220 -292 -136 -292 -136 -234L-136 -100Q-136 -54 -90 -54L0 -54Z"
    cloth = edged(half, "url(#clothL)", "#08304e", 8) + edged(mirror_d(half), "url(#clothR)", "#4a0a2a", 8)
    diamonds = "".join(path(f"M{x} {y - 30}L{x + 20} {y}L{x} {y + 30}L{x - 20} {y}Z", "#ffd23a", 'fill-opacity=".18"') for x in (-98, -50, 50, 98) for y in (-216, -146, -76))
    return cloth + diamonds


def main():
    sheet = Sheet("Bosses", DEFS)
    icons = Sheet("Icons/Boss", DEFS)
    icons.unit = None
    jinx(sheet).icon(icons, 126, 40)
    pies(sheet)
    spotlight()
    ground = Sheet("MapBgItems", DEFS)
    ground.part("Joker_Bell", -120, -130, 240, 250, big_bell(), 'data-own="1"')
    ground.part("Joker_Cap", -310, -410, 620, 430, cap(), 'data-own="1"', at=(0, -150))
    sheet.show()


if __name__ == "__main__":
    main()
