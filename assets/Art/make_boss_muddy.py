#!/usr/bin/env python3
"""Draws Muddy, the mole on the beach: python3 assets/Art/make_boss_muddy.py

Muddy sits in a heap of sand. His hat is the bucket with which he builds sand castles; its handle lies under his chin.
"""
from make_world_bosses import *

DEFS = DEFS | {
    "coat": rad(-50, -60, 250, "0 #c08a78, .3 #8a5650, .68 #5a3340, 1 #321a2a"), "snout": rad(-14, 14, 84, "0 #fff0d8, .55 #f4cfa4, 1 #c98a62"),
    "nose": rad(-6, -6, 30, "0 #ffd0d8, .5 #ff8aa0, 1 #d84a70"), "pink": rad(-6, 36, 66, "0 #ffd8d4, .5 #ff9f9c, 1 #d8606e"),
    "pail": lin(-90, -190, 90, -70, "0 #ff9a84, .4 #f4453e, .75 #c81f34, 1 #8a0e2a"), "brim": lin(-110, 0, 110, 0, "0 #ffb09a, .4 #ff5a4a, 1 #b0162e"),
    "star": lin(0, -160, 0, -100, "0 #fff6a0, .5 #ffd92e, 1 #f09a12"), "beach": lin(-90, 80, 60, 190, "0 #fffbe6, .4 #ffe7ac, .75 #eebd74, 1 #c08648"),
    "blade": lin(-30, -70, 30, 10, "0 #b4f0ff, .4 #35b4f4, 1 #1266c0"), "stick": lin(-12, 0, 12, 0, "0 #fff08a, .5 #ffc928, 1 #e08a10"),
    "teeth": box_lin(0, 0, 0, 1, "0 #ffffff, .6 #fffaf0, 1 #f0d8b0"), "claw": box_lin(0, 0, 0, 1, "0 #fff8e4, 1 #e8cfa4"), "lens": rad(-10, -12, 50, "0 #ffffff, .6 #f4fbff, 1 #bcd8ee"), "castle": lin(-70, -90, 70, 80, "0 #fffbe2, .35 #ffe4a4, .7 #ebb868, 1 #b87a3e"),
}
SAND_LINE, PAIL_LINE, RIM = "#7a4a24", "#5e0a1e", "#0e6a74"


def glasses(kind, line):
    """He sees badly, and worse when he has been hit."""
    out = stroke("M-12 -36Q0 -46 12 -36", RIM, 9) + stroke("M-78 -40L-104 -48M78 -40L104 -48", RIM, 9)
    for s in (-1, 1):
        out += circle(s * 44, -30, 36, "url(#lens)")
    out += eyes(kind, line, 44, -30, .92, "#7a4a4c", white="#ffffff")
    for s in (-1, 1):
        out += circle(s * 44, -30, 37, "none", f'stroke="{RIM}" stroke-width="9"') + circle(s * 44, -30, 37, "none", 'stroke="#5fe0d8" stroke-width="3.5"')
    if kind in ("Hurt", "Dizzy"):
        out += stroke("M62 -62L52 -46L66 -38L58 -22", "#ffffff", 7) + stroke("M62 -62L52 -46L66 -38L58 -22", "#5a8ab0", 3)
    return out


def teeth(kind, line):
    """Two large ones."""
    pair = lambda y, h: "".join(edged(f"M{x - 10} {y}H{x + 10}V{y + h - 6}Q{x + 10} {y + h} {x + 4} {y + h}H{x - 4}Q{x - 10} {y + h} {x - 10} {y + h - 6}Z", "url(#teeth)", line, 5) for x in (-10.5, 10.5))
    if kind == "Grin":
        return pair(46, 23) + stroke("M-38 36Q-22 52 0 46Q22 52 38 36", line, 9)
    if kind == "Open":
        return edged("M-36 40Q0 34 36 40Q38 88 0 88Q-38 88 -36 40Z", "url(#mouth)", line) + path("M-20 76Q0 56 20 76Q10 84 0 84Q-10 84 -20 76Z", "#ff7a8c") + pair(38, 21)
    return edged("M-28 66Q-16 38 0 46Q16 38 28 66Q0 54 -28 66Z", "url(#mouth)", line) + pair(44, 12)


def pail(battlements=True):
    """The bucket, upside down."""
    top = "L-76 -168V-192H-46V-174H-16V-192H16V-174H46V-192H76V-168"
    star = " ".join(f"{(25 if i % 2 == 0 else 11.5) * math.sin(math.pi * i / 5):.1f},{-128 - (25 if i % 2 == 0 else 11.5) * math.cos(math.pi * i / 5):.1f}" for i in range(10))
    return edged(f"M-96 -84{top}L96 -84Z", "url(#pail)", PAIL_LINE, 8) + stroke("M-78 -100L-62 -160", "#fff", 9, 'stroke-opacity=".65"') \
        + f'<polygon points="{star}" fill="url(#star)" stroke="#7a3408" stroke-width="6" stroke-linejoin="round"/>' \
        + edged("M-108 -92Q0 -112 108 -92Q118 -80 108 -68Q0 -88 -108 -68Q-118 -80 -108 -92Z", "url(#brim)", PAIL_LINE, 7) + stroke("M-98 -84Q-50 -93 -10 -94", "#fff", 5, 'stroke-opacity=".75"')


def muddy(sheet):
    line = "#2a1424"
    boss = Boss(sheet, "Muddy", line, "#7a4a4c")
    outline = "M0 -118C58 -118 98 -84 106 -34C124 -6 134 44 128 92C122 140 70 160 0 160C-70 160 -122 140 -128 92C-134 44 -124 -6 -106 -34C-98 -84 -58 -118 0 -118Z"
    body = edged(outline, "url(#coat)", line, 8) + ellipse(0, 38, 66, 46, "url(#snout)", f'stroke="{line}" stroke-width="5"') \
        + stroke("M-112 -8C-120 16 -122 34 -120 54", "#fff", 8, 'stroke-opacity=".45"') + "".join(stroke(f"M{s * 74} 34L{s * 106} 26M{s * 74} 48L{s * 106} 52", "#f4cfa4", 4.5, 'stroke-opacity=".8"') for s in (-1, 1)) \
        + edged("M-24 6C-24 -10 24 -10 24 6C24 20 10 28 0 28C-10 28 -24 20 -24 6Z", "url(#nose)", line, 6) + ellipse(-9, 2, 7, 4.5, "#fff", 'fill-opacity=".85"')
    boss.part("Body", (-142, -128, 142, 170), body, FEET)
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-50, 28, 50, 98), teeth(kind, line), (0, 46))
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-112, -78, 112, 16), glasses(kind, line), (0, -30))
    strap = "M-104 -70C-112 30 -70 100 0 100C70 100 112 30 104 -70"
    boss.part("Strap", (-122, -82, 122, 112), stroke(strap, "#4a5a78", 11) + stroke(strap, "#f4f8ff", 5.5), (0, -76))
    boss.part("Pail", (-126, -206, 126, -58), pail(), (0, -80))
    heap = edged("M-170 162C-164 138 -140 136 -126 122C-108 100 -84 108 -66 100C-40 86 -14 98 10 92C40 84 62 100 84 104C110 106 118 124 136 130C154 138 166 146 170 162C172 176 150 178 0 178C-150 178 -172 176 -170 162Z", "url(#beach)", SAND_LINE, 7) \
        + stroke("M-132 136C-114 116 -92 120 -72 112", "#fff", 7, 'stroke-opacity=".9"') + "".join(ellipse(x, y, r, r * .75, "#b87a3e", 'fill-opacity=".55"') for x, y, r in ((-30, 118, 5), (24, 112, 4), (-98, 150, 5), (64, 130, 6), (-8, 148, 6), (116, 154, 5), (36, 158, 4), (-58, 162, 4)))
    boss.part("Heap", (-180, 76, 180, 186), heap, (0, 172))
    arm = edged("M-22 -20C-14 -40 16 -42 28 -22C42 2 44 26 36 44H-26C-36 22 -32 -2 -22 -20Z", "url(#coat)", line) \
        + "".join(edged(f"M{x - 11} {y}Q{x - 9} {y + 24} {x + lean} {y + 38}Q{x + 12} {y + 24} {x + 11} {y}Z", "url(#claw)", line, 5.5) for x, y, lean in ((-19, 52, -6), (5, 58, 0), (29, 52, 6))) \
        + edged("M-32 28C-20 12 30 12 42 28C54 42 46 66 5 68C-36 66 -44 42 -32 28Z", "url(#pink)", line) + stroke("M-20 36Q-10 26 6 26", "#fff", 6, 'stroke-opacity=".7"')
    boss.part("Arm", (-48, -48, 60, 106), arm, (0, -16))
    spade = edged("M-9 -30H9V92H-9Z", "url(#stick)", "#7a3408", 6) + edged("M-22 84H22Q28 92 22 102H-22Q-28 92 -22 84Z", "url(#stick)", "#7a3408", 6) \
        + edged("M-32 -30C-40 -62 -32 -96 0 -112C32 -96 40 -62 32 -30Q0 -20 -32 -30Z", "url(#blade)", "#0a3c7c", 7) + stroke("M-18 -44C-22 -66 -16 -82 -4 -92", "#fff", 7, 'stroke-opacity=".8"')
    boss.part("Spade", (100, -142, 210, 110), f'<g transform="translate(150 -12) rotate(9)">{spade}</g>', (136, 82))
    return boss


def castle(sheet):
    """What he bakes on other people's balls."""
    walls = edged("M-82 78L-66 -34V-62H-40V-44H-13V-62H13V-44H40V-62H66V-34L82 78Q0 96 -82 78Z", "url(#castle)", SAND_LINE, 7) \
        + edged("M-18 84V46Q-18 24 0 24Q18 24 18 46V84Q0 88 -18 84Z", "#8a5430", SAND_LINE, 5) + stroke("M-62 56L-52 -20", "#fff", 8, 'stroke-opacity=".85"') \
        + stroke("M-56 -22Q0 -12 56 -22", "#b87a3e", 6, 'stroke-opacity=".7"') + "".join(ellipse(x, y, 5, 4, "#b87a3e", 'fill-opacity=".6"') for x, y in ((-34, 8), (40, 12), (46, 54), (-40, 62), (24, -2)))
    flag = stroke("M0 -62V-106", "#7a3408", 7) + edged("M3 -108L44 -94L3 -78Z", "#ff5a4a", PAIL_LINE, 6)
    sheet.part("Sandcastle", -96, -118, 192, 216, flag + walls, at=(0, 78))


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    muddy(sheet).icon(icons, 126, 40)
    castle(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
