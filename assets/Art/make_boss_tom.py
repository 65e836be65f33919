#!/usr/bin/env python3
"""Draws Tumbleweed Tom: python3 assets/Art/make_boss_tom.py

Tom has the parts that all bosses have (see make_world_bosses.py), and a moustache, a lasso, and the tumbleweed in which he arrives.
"""
from make_world_bosses import *

LINE, LEATHER, CLOTH = "#17401c", "#5a2410", "#6a0c1c"

DEFS = DEFS | {
    "cactus": rad(-36, -20, 220, "0 #eefc9c, .3 #b4e04a, .65 #5cb03c, 1 #1f7040"), "limb": lin(-10, -70, 80, 40, "0 #dcf47a, .4 #94d044, 1 #2f8a40"),
    "felt": lin(-110, -190, 110, -40, "0 #ffe6b0, .35 #f0a850, .7 #c06a2c, 1 #7c3818"), "brim": lin(-150, -110, 150, -40, "0 #ffdc9c, .4 #e8954a, 1 #8c441c"),
    "boot": lin(-60, 110, 60, 170, "0 #d88a4c, .5 #a0542a, 1 #642c16"), "scarf": lin(-80, 70, 80, 130, "0 #ff7a6c, .4 #e83444, 1 #a01030"),
    "straw": lin(0, 14, 0, 66, "0 #fffbe4, .5 #ffe6a4, 1 #e0a85c"), "badge": lin(-20, -110, 20, -64, "0 #fff8c0, .45 #ffd23a, 1 #e0800f"),
    "rope": lin(-60, -40, 60, 40, "0 #fff0c0, .5 #f0c274, 1 #c08440"),
}


def spines(*places):
    """Each a little cross of three."""
    return "".join(stroke(f"M{x - 6} {y - 5}L{x} {y + 3}L{x + 6} {y - 5}M{x} {y + 3}V{y - 8}", "#fffbd8", 4) for x, y in places)


def cord(d, width=13):
    """A rope with its twist."""
    return stroke(d, LEATHER, width + 9) + stroke(d, "url(#rope)", width) + path(d, "none", f'stroke="#a8682c" stroke-width="{width}" stroke-dasharray="4 10" stroke-opacity=".6"')


def tom(sheet):
    """A cactus who thinks that the desert is his."""
    boss = Boss(sheet, "Tom", LINE, "#7cc044")
    boots = "".join(edged(f"M{s * 18} 128H{s * 66}L{s * 70} 138C{s * 96} 140 {s * 106} 150 {s * 104} 168H{s * 18}Z", "url(#boot)", LEATHER)
                    + stroke(f"M{s * 24} 158H{s * 98}", "#ffca7c", 5, 'stroke-opacity=".7"') for s in (-1, 1))
    outline = "M0 -116C58 -116 90 -74 92 -14C96 40 102 88 92 122C84 146 40 150 0 150C-40 150 -84 146 -92 122C-102 88 -96 40 -92 -14C-90 -74 -58 -116 0 -116Z"
    ribs = "".join(stroke(f"M{s * 66} -66C{s * 78} -20 {s * 80} 70 {s * 68} 140M{s * 32} 70C{s * 36} 100 {s * 34} 130 {s * 30} 146", "#1f7040", 6, 'stroke-opacity=".45"') for s in (-1, 1))
    body = boots + edged(outline, "url(#cactus)", LINE, 8) + ribs \
        + stroke("M-80 -12C-84 20 -86 50 -84 78", "#fff", 8, 'stroke-opacity=".6"') + spines((-50, 128), (52, 130), (78, 24), (80, 66), (0, 136)) \
        + "".join(ellipse(s * 66, 30, 15, 10, "#ff8a5a", 'fill-opacity=".55"') for s in (-1, 1))
    scarf = edged("M-96 74C-50 100 50 100 96 74C104 84 102 96 94 102C74 108 54 112 38 114L6 142Q0 146 -6 142L-38 114C-54 112 -74 108 -94 102C-102 96 -104 84 -96 74Z", "url(#scarf)", CLOTH, 7) \
        + "".join(circle(x, y, 5.5, "#ffe6d0") for x, y in ((-74, 94), (-38, 102), (0, 106), (38, 102), (74, 94), (0, 126)))
    petals = "".join(f'<g transform="translate(0 -116) rotate({a})">{edged("M0 4C-16 -8 -14 -30 0 -34C14 -30 16 -8 0 4Z", "#ff8fc0", "#8a1c50", 5)}</g>' for a in (-66, 66, -24, 24))
    boss.part("Body", (-116, -160, 116, 176), petals + body + scarf, FEET)  # only who knocks his hat off sees the flower
    boss.face(apart=41, y=-8, mouth_y=58, w=30, fangs=-1)
    nose = ellipse(0, 22, 17, 14, LINE) + ellipse(0, 21, 11.5, 9, "#c8ec5c") + ellipse(-4, 18, 4, 3, "#fff", 'fill-opacity=".9"')
    half = "M0 30C14 22 36 26 46 40C56 52 70 50 78 38C84 60 64 78 42 72C24 68 10 56 0 50Z"
    tash = "".join(f'<g transform="scale({s} 1)">{edged(half, "url(#straw)", LEATHER, 6)}{stroke("M18 44Q34 48 44 60", "#c08440", 4.5)}</g>' for s in (-1, 1))
    boss.part("Moustache", (-92, 2, 92, 86), tash + nose, (0, 36))
    crown = "M-88 -66C-96 -118 -86 -180 -58 -190C-32 -198 -18 -176 0 -174C18 -176 32 -198 58 -190C86 -180 96 -118 88 -66C50 -50 -50 -50 -88 -66Z"
    band = "M-92 -104C-50 -88 50 -88 92 -104L90 -66C50 -50 -50 -50 -90 -66Z"
    brim = "M-168 -112C-152 -122 -138 -104 -112 -90C-60 -66 60 -66 112 -90C138 -104 152 -122 168 -112C178 -98 152 -64 118 -52C60 -32 -60 -32 -118 -52C-152 -64 -178 -98 -168 -112Z"
    hat = edged(crown, "url(#felt)", LEATHER, 8) + stroke("M0 -172C-4 -150 -4 -136 0 -122", "#7c3818", 6, 'stroke-opacity=".5"') + edged(band, "#7a2c48", LEATHER, 6) + edged(brim, "url(#brim)", LEATHER, 8) \
        + star(0, -86, 25, "url(#badge)", LEATHER, 6) + stroke("M-72 -124C-74 -150 -68 -170 -54 -178M-150 -100C-136 -92 -124 -80 -104 -72", "#fff", 7, 'stroke-opacity=".7"')
    boss.part("Hat", (-184, -204, 184, -28), hat, (0, -70))
    limb = "M-8 -20H16C24 -20 28 -24 28 -32V-58C28 -76 38 -86 52 -86C66 -86 76 -76 76 -58V-12C76 16 58 32 30 32H-8C-28 32 -28 -20 -8 -20Z"
    arm = edged(limb, "url(#limb)", LINE) + stroke("M52 -62V-20C52 0 44 7 26 7", "#1f7040", 5.5, 'stroke-opacity=".4"') + stroke("M40 -54C40 -66 44 -72 52 -74", "#fff", 6, 'stroke-opacity=".7"') + spines((65, -36), (56, 14))
    boss.part("Arm", (-36, -98, 92, 44), arm, (0, 4))
    return boss


def lasso(sheet):
    """It turns above his hat: the knot runs around. Then it flies toward +x, and lies around a gun."""
    hand, middle, wide, high = (150, -40), (0, -224), 126, 26
    for i in range(4):
        turn = math.radians(20 + 90 * i)
        x, y = middle[0] + wide * math.cos(turn), middle[1] + high * math.sin(turn)
        ring = f"M{middle[0] - wide} {middle[1]}a{wide} {high} 0 1 0 {2 * wide} 0a{wide} {high} 0 1 0 {-2 * wide} 0Z"
        sheet.part(f"Tom_Lasso_{i}", -146, -266, 340, 250, cord(f"M{x:.0f} {y:.0f}Q{(x + 260) / 2:.0f} -150 {hand[0]} {hand[1]}") + cord(ring) + edged(knot(x, y), "url(#rope)", LEATHER, 5), at=hand)
    sheet.part("Lasso", -84, -64, 168, 128, cord("M-66 0a66 44 0 1 0 132 0a66 44 0 1 0 -132 0Z", 15) + edged(knot(-64, 0), "url(#rope)", LEATHER, 5), at=(-64, 0))
    coils = "".join(cord(f"M-92 {y}C-84 {y + 34} 84 {y + 34} 92 {y}", 15) for y in (26, 4))
    sheet.part("Lasso_Tied", -112, -46, 224, 140, coils + cord("M8 44Q34 58 30 78M-4 44Q-26 60 -22 80", 11) + edged(knot(2, 36, 1.3), "url(#rope)", LEATHER, 5))


def knot(x, y, k=1):
    return f"M{x - 12 * k:.0f} {y - 9 * k:.0f}Q{x:.0f} {y - 17 * k:.0f} {x + 12 * k:.0f} {y - 9 * k:.0f}V{y + 9 * k:.0f}Q{x:.0f} {y + 17 * k:.0f} {x - 12 * k:.0f} {y + 9 * k:.0f}Z"


def tumbleweed(sheet):
    """A bundle of dry twigs."""
    twig = lambda d, colour, width: stroke(d, LEATHER, width + 9) + stroke(d, colour, width)
    ends = "".join(f'<g transform="rotate({a})">{twig("M70 10Q96 4 108 " + str(bend), "#c8883c", 7)}</g>' for a, bend in zip(range(0, 360, 40), (-16, 22, -20, 14, -22, 18, -12, 24, -18)))
    rings = ((88, 88, 0, "#b0702e"), (88, 34, 20, "#b0702e"), (88, 30, 100, "#d89a4a"), (88, 44, 60, "#c8883c"), (88, 40, 150, "#f0c274"))
    bundle = "".join(f'<g transform="rotate({a})">{twig(f"M{-w} 0a{w} {h} 0 1 0 {2 * w} 0a{w} {h} 0 1 0 {-2 * w} 0Z", colour, 9)}</g>' for w, h, a, colour in rings)
    sheet.part("Tom_Weed", -124, -124, 248, 248, ends + circle(0, 0, 86, "#6a3418") + bundle + stroke("M-62 -52Q-50 -66 -34 -74", "#fff6d8", 6))


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    tom(sheet).icon(icons, 86, 50, behind=True)
    lasso(sheet)
    tumbleweed(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
