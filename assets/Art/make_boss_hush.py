#!/usr/bin/env python3
"""Draws Hush, who sleeps on the seabed: python3 assets/Art/make_boss_hush.py

Hush is an anglerfish with a nightcap, and the tassel of the cap is his lamp. He sits on a pillow, and his dreams leave his mouth as bubbles.
"""
from make_world_bosses import *

LINE, NIGHT, LINEN = "#6a1034", "#1c145c", "#4a4a9c"

DEFS = DEFS | {
    "scales": rad(-52, -36, 240, "0 #ffe9a4, .26 #ffb04e, .62 #f4623a, 1 #a81e4c"), "throat": rad(-20, 70, 120, "0 #fff6d2, .5 #ffd994, 1 #f08a4a"),
    "fin": box_lin(.1, 0, .8, 1, "0 #ffd678, .45 #ff8f42, 1 #d23a4c"), "lid": lin(0, -34, 0, 14, "0 #ff9a78, 1 #d8486c"), "fang": box_lin(0, 0, 0, 1, "0 #ffffff, .6 #fff8e4, 1 #f0d8b0"),
    "cap": lin(-80, -180, 90, -60, "0 #8f86ff, .4 #5146d8, .75 #3226a0, 1 #1f1670"), "wool": lin(0, -84, 0, -44, "0 #ffffff, .55 #f4f2ff, 1 #b4b0e4"),
    "lamp": box_rad(.4, .4, .62, "0 #ffffff, .4 #fffab0, .75 #ffe04a, 1 #ffab1e"), "shine": box_rad(.5, .5, .5, "0 #fff6a0 .75, .45 #ffe860 .32, 1 #ffd84a 0"),
    "linen": lin(-80, 90, 30, 230, "0 #ffffff, .45 #f2f3ff, 1 #a2a6e6"), "linen2": box_lin(0, 0, 0, 1, "0 #ffffff, .5 #f2f3ff, 1 #b4b8ec"),
    "bubble": box_rad(.42, .4, .62, "0 #ffffff .5, .5 #c8ecff .4, .8 #a6a8ff .6, 1 #e08cff .85"),
}


def sleepy(kind):
    """His lids weigh a ton, unless somebody wakes him."""
    if kind in ("Hurt", "Dizzy"):
        return eyes(kind, LINE, 48, -12, 1.05)
    out = ""
    for s in (-1, 1):
        if kind == "Closed":
            shape = ellipse(0, -2, 29, 26, "url(#lid)", f'stroke="{LINE}" stroke-width="5" stroke-opacity=".35"') + stroke("M-27 6Q0 24 27 6", LINE, 9) + stroke(f"M{s * 24} 12L{s * 33} 18", LINE, 7)
        else:
            awake = kind == "Angry"
            x, y = (-s * 6, 5) if awake else (-s * 4, 11)
            left, middle, right = (-8 + s * 14, -8, -8 - s * 14) if awake else (0, 9 + s * 3, 2 + s * 5)
            shape = ellipse(0, 0, 31, 32, LINE) + ellipse(0, 0, 25, 26, "url(#eye)") + ellipse(x, y, 13, 15, "url(#iris)") + circle(x - 5, y - 3, 5, "#fff") \
                + f'<g clip-path="url(#round)">{path(f"M-30 -38H30V{right}Q0 {middle} -30 {left}Z", "url(#lid)")}</g>' + stroke(f"M-31 {left}Q0 {middle} 31 {right}", LINE, 10)
        out += f'<g transform="translate({s * 48} -12) scale(1.05)">{shape}</g>'
    return out


def jaw(kind):
    """All his teeth stand in the lower jaw."""
    fang = lambda x, y, w, h: edged(f"M{x - w} {y}Q{x - w * .4} {y - h * .7} {x} {y - h}Q{x + w * .4} {y - h * .7} {x + w} {y}Z", "url(#fang)", LINE, 5)
    if kind == "Grin":
        return "".join(fang(x, y, w, h) for x, y, w, h in ((-64, 54, 11, 27), (-34, 64, 9, 18), (34, 64, 9, 18), (64, 54, 11, 27))) + stroke("M-88 42Q-50 68 0 68Q50 68 88 42", LINE, 9)
    if kind == "Open":
        return edged("M-52 60C-52 24 -28 14 0 14C28 14 52 24 52 60C52 98 28 110 0 110C-28 110 -52 98 -52 60Z", "url(#mouth)", LINE, 8) + path("M-32 92Q0 62 32 92Q18 104 0 104Q-18 104 -32 92Z", "#ff7a8c") \
            + "".join(fang(x, y, w, h) for x, y, w, h in ((-36, 94, 9, 24), (36, 94, 9, 24)))
    return edged("M-56 74C-40 34 -18 50 0 44C18 50 40 34 56 74C30 62 -30 62 -56 74Z", "url(#mouth)", LINE) + "".join(fang(x, 68, 8, 17) for x in (-32, 32))


def hush(sheet):
    boss = Boss(sheet, "Hush", LINE, "url(#lid)")
    tail = edged("M70 64C112 46 116 0 152 -18C182 -30 204 -8 194 18C212 36 206 68 180 74C152 82 122 86 84 100Z", "url(#fin)", LINE, 8) + stroke("M124 44Q150 30 172 4M126 62Q156 58 184 44", LINE, 5.5, 'stroke-opacity=".45"')
    boss.part("Back", (60, -36, 216, 112), tail, (84, 76))
    outline = "M0 -96C60 -96 102 -66 116 -20C122 -2 148 34 132 76C114 118 66 140 0 140C-66 140 -114 118 -132 76C-148 34 -122 -2 -116 -20C-102 -66 -60 -96 0 -96Z"
    body = edged(outline, "url(#scales)", LINE, 8) + path("M-112 60C-70 84 70 84 112 60C108 104 60 130 0 130C-60 130 -108 104 -112 60Z", "url(#throat)") \
        + "".join(stroke(f"M{x} {y}q9 12 18 0", "#f08a4a", 5, 'stroke-opacity=".8"') for x, y in ((-44, 96), (-9, 104), (26, 96))) \
        + "".join(ellipse(s * 98, 30, 15, 10, "#ff5a6a", 'fill-opacity=".55"') for s in (-1, 1)) + "".join(ellipse(x, y, r, r * .8, "#ffe9a4", 'fill-opacity=".55"') for x, y, r in ((-72, 88, 5), (74, 92, 5), (104, 2, 6), (116, 16, 4))) \
        + stroke("M-106 -18C-98 -44 -82 -62 -60 -72", "#fff", 8, 'stroke-opacity=".7"')
    boss.part("Body", (-150, -106, 150, 150), body, FEET)
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-98, 6, 98, 118), jaw(kind), (0, 58))
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-104, -62, 104, 38), sleepy(kind), (0, -12))
    cone = "M-92 -66C-98 -130 -60 -194 6 -196C84 -200 146 -172 164 -112C166 -98 146 -92 140 -104C126 -134 104 -146 80 -142C92 -120 94 -92 92 -66C50 -52 -50 -52 -92 -66Z"
    wool = "M-104 -78C-60 -94 60 -94 104 -78C120 -72 120 -46 102 -42C60 -56 -60 -56 -102 -42C-120 -46 -120 -72 -104 -78Z"
    cap = edged(cone, "url(#cap)", NIGHT, 8) + stroke("M80 -142C70 -152 58 -158 44 -160", NIGHT, 6, 'stroke-opacity=".5"') + "".join(star(x, y, r, "#ffe45a", "#ffe45a", 3) for x, y, r in ((-38, -118, 20), (28, -112, 14), (6, -164, 12), (104, -160, 10))) \
        + stroke("M-78 -100C-76 -132 -58 -158 -32 -172", "#fff", 8, 'stroke-opacity=".6"') + edged(wool, "url(#wool)", NIGHT, 7)
    boss.part("Cap", (-126, -210, 176, -34), cap, (0, -66))
    lamp = circle(152, -58, 56, "url(#shine)") + edged("M141 -100H163L168 -84H136Z", "#ffb428", "#7a3408", 5) + circle(152, -56, 30, "url(#lamp)", 'stroke="#8a4208" stroke-width="7"') + ellipse(142, -67, 8, 6, "#fff")
    boss.part("Lamp", (84, -126, 220, 10), lamp, (152, -102))
    pillow = edged("M-150 108C-164 96 -184 102 -178 120C-172 134 -172 144 -178 158C-184 176 -164 180 -150 170C-100 182 100 182 150 170C164 180 184 176 178 158C172 144 172 134 178 120C184 102 164 96 150 108C110 128 60 118 0 122C-60 118 -110 128 -150 108Z", "url(#linen)", LINEN, 7) \
        + "".join(stroke(d, "#8f92e0", 5.5, 'stroke-opacity=".6"') for d in ("M-136 128Q-116 134 -100 132", "M136 128Q116 134 100 132", "M-140 158Q-122 152 -108 154", "M140 158Q122 152 108 154")) + stroke("M-70 132Q-30 128 20 132", "#fff", 7)
    boss.part("Pillow", (-192, 90, 192, 188), pillow, (0, 172))
    arm = edged("M-20 -24C6 -44 44 -32 58 -6C68 12 62 28 48 26C50 42 36 52 22 42C16 56 -4 56 -10 40C-28 24 -34 -8 -20 -24Z", "url(#fin)", LINE) + stroke("M4 -6Q22 0 46 18M0 6Q12 18 20 36", LINE, 5.5, 'stroke-opacity=".45"') + stroke("M-12 -16Q4 -28 24 -20", "#fff", 6, 'stroke-opacity=".65"')
    boss.part("Arm", (-40, -48, 76, 64), arm, (-10, -8))
    return boss


def zed(x, y, size):
    d = f"M{x - size} {y - size}H{x + size}L{x - size} {y + size}H{x + size}"
    return stroke(d, "#3226a0", size * 1.35) + stroke(d, "#ffffff", size * .62)


def dreams(sheet):
    """Whoever meets one forgets what he was."""
    bubble = lambda r, width: circle(0, 0, r, "url(#bubble)", f'stroke="#5a5ad0" stroke-width="{width}"') + circle(0, 0, r - width * .9, "none", f'stroke="#ffffff" stroke-width="{width * .6}" stroke-opacity=".8"') \
        + stroke(f"M{-r * .62:.0f} {-r * .2:.0f}Q{-r * .52:.0f} {-r * .6:.0f} {-r * .12:.0f} {-r * .64:.0f}", "#fff", r * .13)
    sheet.part("Dream", -70, -70, 140, 140, bubble(62, 6) + zed(4, 4, 17))
    sheet.part("Hush_Bubble", -196, -196, 392, 392, bubble(188, 9))
    sheet.part("Hush_Z", -34, -34, 68, 68, zed(0, 0, 18))
    sheet.part("Hush_Feather", -44, -20, 88, 40, edged("M-38 8C-24 -18 16 -20 38 -4C20 16 -14 18 -38 8Z", "url(#linen2)", LINEN, 5) + stroke("M-28 5Q0 2 24 -2", "#8f92e0", 4))
    why = "M-18 -18C-18 -40 22 -42 22 -16C22 2 0 0 0 20"
    sheet.part("Forgotten", -44, -54, 88, 118, stroke(why, "#3226a0", 25) + circle(0, 42, 15, "#3226a0") + stroke(why, "#ffffff", 12) + circle(0, 42, 8.5, "#ffffff"))


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    hush(sheet).icon(icons, 112, 74)
    dreams(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
