#!/usr/bin/env python3
"""Draws Clank: python3 assets/Art/make_boss_clank.py

Clank is a boiler on two legs. It has the parts that all bosses have (see make_world_bosses.py), and the legs are further parts, which can
be left out. A lid rattles on the boiler, and the needle of its gauge shows that an attack is coming.
"""
from make_world_bosses import *

LINE, BRASS, IRON = "#0c2e40", "#6a3408", "#241c34"

DEFS = DEFS | {
    "tin": rad(-46, -40, 230, "0 #e4fff4, .25 #9ae4dc, .6 #3fa4b4, 1 #175a78"), "brass": lin(-110, -100, 110, 100, "0 #fff6b8, .35 #ffd050, .7 #e08a1c, 1 #8c480c"),
    "iron": lin(-50, 110, 60, 170, "0 #a8a0c4, .45 #6a6488, 1 #37304c"), "hose": lin(-40, -40, 50, 70, "0 #b4acd0, .5 #6e688e, 1 #3c3454"), "coals": lin(0, 20, 0, 90, "0 #ffd23a, .5 #ff8a1c, 1 #e02c10"),
    "dial": rad(-6, -82, 34, "0 #ffffff, .7 #fff8e4, 1 #ead4a8"), "pipe": lin(-20, 0, 20, 0, "0 #b4ecec, .4 #4fb0bc, 1 #1c5f7c"),
}


def rivets(*places, r=5.5):
    return "".join(circle(x, y, r, BRASS) + circle(x - 1, y - 1, r * .6, "#fff3a0") for x, y in places)


def furnace(kind):
    """Its mouth is the door of a furnace, with a grate for teeth."""
    grate = lambda places, top, bottom: "".join(stroke(f"M{x} {top - abs(x) * .1:.0f}V{bottom - abs(x) * .25:.0f}", IRON, 8) for x in places)
    if kind == "Grin":
        return edged("M-62 34Q0 50 62 34Q60 76 0 82Q-60 76 -62 34Z", "url(#coals)", IRON, 9) + grate((-38, -19, 0, 19, 38), 46, 80)
    if kind == "Open":
        return edged("M-50 32Q0 20 50 32Q58 92 0 96Q-58 92 -50 32Z", "url(#coals)", IRON, 9) + path("M-34 88C-36 66 -24 64 -22 48C-8 58 -10 64 -4 66C-2 54 4 50 6 42C18 54 16 62 20 68C26 64 26 60 28 56C36 68 36 78 32 88Q0 96 -34 88Z", "#fff6a0")
    return edged("M-44 66Q-34 40 -18 54Q-6 62 4 50Q20 38 44 62Q26 74 10 66Q-10 60 -18 72Q-32 78 -44 66Z", "url(#coals)", IRON, 8)


def clank(sheet):
    boss = Boss(sheet, "Clank", LINE, "#2f8aa0")
    pipe = edged("M-20 60V-62C-20 -70 20 -70 20 -62V60Z", "url(#pipe)", LINE) + edged("M-27 -74H27V-52H-27Z", "url(#brass)", BRASS, 6) + stroke("M-9 -36V30", "#fff", 5, 'stroke-opacity=".6"')
    boss.part("Back", (-160, -178, 160, -20), "".join(f'<g transform="translate({s * 92} -84) rotate({s * 22})">{pipe}</g>' for s in (-1, 1)), (0, -40))
    outline = "M0 -112C70 -112 104 -84 116 -40C130 4 130 60 112 98C96 130 50 140 0 140C-50 140 -96 130 -112 98C-130 60 -130 4 -116 -40C-104 -84 -70 -112 0 -112Z"
    belt = "M-119 84C-60 112 60 112 119 84C116 98 110 108 104 112C56 134 -56 134 -104 112C-110 108 -116 98 -119 84Z"
    body = edged(outline, "url(#tin)", LINE, 8) + edged(belt, "url(#brass)", BRASS, 6) + rivets(*((x, 117 - x * x / 700) for x in (-84, -50, -17, 17, 50, 84))) \
        + "".join(circle(s * 45, -16, 42, BRASS) + circle(s * 45, -16, 37, "url(#brass)") + circle(s * 45, -16, 31, LINE) + circle(s * 45, -16, 28, "#2f8aa0") for s in (-1, 1)) \
        + circle(0, -76, 28, BRASS) + circle(0, -76, 23, "url(#dial)") + stroke("M-15 -68A17 17 0 0 1 -2 -93", "#3ec832", 6) + stroke("M4 -92A17 17 0 0 1 15 -68", "#ec2338", 6) \
        + stroke("M-108 -30C-100 -62 -84 -84 -56 -94M-114 12C-115 -2 -114 -8 -112 -14", "#fff", 8, 'stroke-opacity=".75"') + rivets((-92, 62), (92, 62), r=5)
    boss.part("Body", (-134, -122, 134, 150), body, (0, 130))
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-96, -64, 96, 26), eyes(kind, LINE, 45, -16, .92, "#2f8aa0", shut="#c8fff4"), (0, -16))
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-72, 16, 72, 106), furnace(kind), (0, 56))
    boss.part("Needle", (-10, -100, 10, -68), edged("M-4 -76L0 -94L4 -76Z", "#ec2338", "#66041c", 3.5) + circle(0, -76, 5.5, BRASS), (0, -76))
    lid = edged("M-70 -104C-66 -142 -36 -156 0 -156C36 -156 66 -142 70 -104Z", "url(#brass)", BRASS, 7) + edged("M-82 -116H82Q88 -116 88 -108Q88 -98 80 -98H-80Q-88 -98 -88 -108Q-88 -116 -82 -116Z", "url(#brass)", BRASS, 7) \
        + edged("M-13 -152V-166C-24 -172 -24 -192 0 -192C24 -192 24 -172 13 -166V-152Z", "#ec2338", "#66041c", 6) + stroke("M-48 -122C-44 -136 -32 -144 -18 -146", "#fff", 7, 'stroke-opacity=".85"') + circle(-6, -182, 4, "#fff", 'fill-opacity=".9"')
    boss.part("Lid", (-100, -202, 100, -88), lid, (0, -104))
    leg = edged("M30 104H62V146H30Z", "url(#iron)", IRON) + edged("M22 112H70V128H22Z", "url(#brass)", BRASS, 6) + edged("M16 168C14 144 26 138 48 138C78 138 94 148 96 168Z", "url(#iron)", IRON) + stroke("M28 158C32 150 38 148 48 148", "#fff", 5, 'stroke-opacity=".55"') + rivets((66, 156), (82, 160), r=5)
    boss.part("Leg", (6, 94, 106, 176), leg, (46, 110))
    # A hose, and a wrench for a hand.
    hose = "M0 0C30 -8 46 14 40 44"
    arm = stroke(hose, IRON, 40) + stroke(hose, "url(#hose)", 27) + path(hose, "none", f'stroke="{IRON}" stroke-width="27" stroke-dasharray="4 10" stroke-opacity=".55"') \
        + edged("M22 40H58V54C74 60 80 76 78 98L58 100V82C52 74 30 74 24 82V100L4 98C2 76 8 60 22 54Z", "url(#brass)", BRASS) + circle(0, 0, 22, BRASS) + circle(0, 0, 16, "url(#brass)") + stroke("M-6 -6L6 6M6 -6L-6 6", BRASS, 4.5) + stroke("M16 76Q18 66 28 60", "#fff", 5, 'stroke-opacity=".8"')
    boss.part("Arm", (-28, -28, 90, 110), arm, (0, 0))
    return boss


def icon(sheet, boss):
    part = lambda name: boss.shapes[name][0]
    both = lambda shapes: "".join(f'<g transform="scale({s} 1)">{shapes}</g>' for s in (-1, 1))
    arm = f'<g transform="translate(114 24)">{part("Arm")}</g>'
    needle = f'<g transform="rotate(-30 0 -76)">{part("Needle")}</g>'
    sheet.part("Clank", -210, -210, 420, 400, both(part("Leg")) + part("Back") + part("Lid") + part("Body") + part("Mouth_Grin") + part("Eyes_Open") + needle + both(arm), 'data-scale="0.6"')


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    icon(icons, clank(sheet))
    sheet.show()


if __name__ == "__main__":
    main()
