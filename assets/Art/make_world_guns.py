#!/usr/bin/env python3
"""Draws the guns in parts: python3 assets/Art/make_world_guns.py

Both creatures carry their muzzle on the head and look at the player while they aim up. The pivot is
the gun's middle, and both share the seats: the loaded ball at 0, 0.60 and the waiting ball at
0, -1.00 with scale 0.55. Order from below: Holder, Ear (and mirrored), Body, Cheeks, Eyes, Pupils,
Mouth, Muzzle, loaded ball, Lip, Pouch, waiting ball. make_world_guns_collected.py draws the guns
that players collect.
"""
from make_world_kit import *

DEFS = {
    "soft": blur(6), "soft3": blur(3),
    # stone holder
    "stone": lin(-90, -110, 80, 120, "0 #f3e3bd, .45 #cfae7c, 1 #8a6446"),
    "stone2": lin(-70, -90, 70, 100, "0 #a67c55, .5 #c79f6e, 1 #e8cf9f"),
    "well": rad(0, 0, 100, "0 #4b3040, .8 #5f4048, 1 #3a2236"),
    # gold of the muzzle
    "gold": lin(-52, -112, 46, -8, "0 #fff6b8, .3 #ffd84a, .62 #f09a16, 1 #a94f0a"),
    "goldin": lin(-40, -100, 40, -20, "0 #8a3a08, .5 #d9820f, 1 #ffe070"),
    "hole": rad(0, -60, 50, "0 #2a1038, .75 #3c1a4c, 1 #1c0a28"),
    "lip": lin(0, -38, 0, 2, "0 #ffe87a, .4 #ffc02c, 1 #c96a0a"),
    # Pip
    "teal": rad(-30, -22, 150, "0 #7ff5df, .35 #2fd3c4, .72 #0f9aa6, 1 #075f7e"),
    "tealD": lin(0, -40, 0, 60, "0 #2fd3c4, 1 #0b7f95"),
    "fin": lin(-130, -50, -70, 30, "0 #ffd35a, .55 #ff9a2e, 1 #e0561a"),
    "cream": rad(-12, 40, 92, "0 #fffdf0, .6 #fff0cf, 1 #f0cf9a"),
    # Coral
    "pink": rad(-30, -26, 152, "0 #ffd3e4, .32 #ff8fbb, .72 #ee4f93, 1 #a8226e"),
    "pinkD": lin(0, 20, 0, 120, "0 #ff86b4, 1 #c03380"),
    "shell": lin(-52, -112, 46, -8, "0 #ffffff, .35 #ffeede, .66 #f5bfa8, 1 #b9677a"),
    "shellin": lin(-40, -100, 40, -20, "0 #a55068, .5 #e79d96, 1 #fff2e2"),
    "shelllip": lin(0, -38, 0, 2, "0 #fffaf0, .45 #ffdcc6, 1 #dc8d8c"),
    # Digger
    "fur": rad(-30, -22, 150, "0 #d8a47c, .35 #a8704e, .72 #7a4832, 1 #4a2618"), "furD": lin(0, 20, 0, 120, "0 #ffb4a0, 1 #d8705e"),
    "helmet": lin(-80, -110, 70, 0, "0 #fff6b0, .35 #ffd23a, .7 #f0951a, 1 #b05a10"), "lamp": rad(-5, -68, 34, "0 #ffffff, .55 #fffbd0, 1 #ffd84a"),
    "steel": lin(-40, -60, 40, 60, "0 #ffffff, .4 #c8d4ea, 1 #5a6a98"), "planks": lin(-90, -110, 80, 120, "0 #ffd9a0, .45 #d0904e, 1 #7a4424"), "planks2": lin(-70, -90, 70, 100, "0 #8a5430, .5 #b87a44, 1 #e8b478"),
    "rail": lin(0, 0, 35, 0, "0 #a8620c, .3 #fff3a0, .55 #ffcb2e, 1 #c9700a"),
    "gold2": lin(-28, 72, 28, 128, "0 #fff6b8, .35 #ffd84a, .7 #f09a16, 1 #a94f0a"),
    "shell2": lin(-28, 72, 28, 128, "0 #ffffff, .4 #ffeede, .7 #f5bfa8, 1 #b9677a"),
    # eyes
    "eye": rad(0, 10, 34, "0 #ffffff, .75 #ffffff, 1 #cfe2ee"),
    "iris": lin(0, -4, 0, 30, "0 #2a1238, .5 #4b2a6e, 1 #a86ad8"),
    "blush": box_rad(.5, .5, .5, "0 #ff5a7a .75, .6 #ff5a7a .45, 1 #ff5a7a 0"),
}

LINE = 'stroke-linejoin="round" stroke-linecap="round"'


def eyes(kind, dark):
    """Both eyes; the middle of each lies at +-35, 12."""
    out = ""
    for x in (-35, 35):
        s = 1 if x > 0 else -1
        if kind == "Open":
            out += ellipse(x, 12, 24, 28, dark) + f'<g transform="translate({x} 0)">{ellipse(0, 12, 20, 24, "url(#eye)")}</g>'
        elif kind == "Closed":
            out += path(f"M{x - 20} 14Q{x} 30 {x + 20} 14", "none", f'stroke="{dark}" stroke-width="7" {LINE}')
            out += path(f"M{x + s * 17} 18l{s * 7} 5", "none", f'stroke="{dark}" stroke-width="5" {LINE}')
        elif kind == "Happy":
            out += path(f"M{x - 20} 22Q{x} -14 {x + 20} 22", "none", f'stroke="{dark}" stroke-width="8" {LINE}')
        elif kind == "Sad":
            out += ellipse(x, 12, 24, 28, dark) + f'<g transform="translate({x} 0)">{ellipse(0, 12, 20, 24, "url(#eye)")}</g>'
            out += ellipse(x, 20, 13, 15, "#2a1238") + circle(x - 5, 14, 5, "#fff") + circle(x + 5, 26, 3, "#fff", 'fill-opacity=".8"')
            out += path(f"M{x - s * 20} -19Q{x + s * 4} -18 {x + s * 26} -6", "none", f'stroke="{dark}" stroke-width="7" {LINE}')
        else:  # Dizzy
            out += ellipse(x, 12, 24, 28, dark) + f'<g transform="translate({x} 0)">{ellipse(0, 12, 20, 24, "url(#eye)")}</g>'
            out += path(f"M{x} 12c4 -5 9 2 3 7c-8 5 -15 -5 -9 -12c9 -9 21 1 17 12", "none", f'stroke="#4b2a6e" stroke-width="4" {LINE}')
    return out


def pupils():
    out = ""
    for x in (-35, 35):
        out += f'<g transform="translate({x - (4 if x > 0 else -4)} 0)">' + ellipse(0, 13, 14, 17, "url(#iris)") \
            + circle(-5, 6, 5.5, "#fff") + circle(5, 20, 2.8, "#fff", 'fill-opacity=".85"') + "</g>"
    return out


MOUTHS = {
    "Smile": lambda d: path("M-17 44Q0 62 17 44", "none", f'stroke="{d}" stroke-width="6" {LINE}'),
    "Open": lambda d: path("M-18 44Q0 40 18 44Q18 68 0 68Q-18 68 -18 44Z", "#6a1236", f'stroke="{d}" stroke-width="5" {LINE}')
        + path("M-11 60Q0 52 11 60Q7 66 0 66Q-7 66 -11 60Z", "#ff7a8c"),
    "Oh": lambda d: ellipse(0, 53, 9, 11, "#6a1236", f'stroke="{d}" stroke-width="5"'),
    "Sad": lambda d: path("M-15 58Q0 42 15 58", "none", f'stroke="{d}" stroke-width="6" {LINE}'),
}


def muzzle(metal, inside, dark, studs):
    """The ring on the head behind the loaded ball."""
    s = circle(0, -60, 57, dark) + circle(0, -60, 53, f"url(#{metal})") + circle(0, -60, 44, dark) \
        + circle(0, -60, 42, f"url(#{inside})") + circle(0, -57, 37, "url(#hole)")
    for i in range(8):
        a = math.pi * (i + .5) / 4
        s += circle(math.cos(a) * 48.5, -60 + math.sin(a) * 48.5, 3.2, studs, 'fill-opacity=".8"')
    return s + path("M-40 -84A47 47 0 0 1 -6 -108", "none", f'stroke="#fff" stroke-opacity=".9" stroke-width="5" {LINE}')


def lip(metal, dark):
    """The front edge of the muzzle: the ball sits behind it."""
    d = "M-55 -50A56 56 0 0 0 55 -50Q58 -40 48 -40Q30 -20 0 -20Q-30 -20 -48 -40Q-58 -40 -55 -50Z"
    return path(d, f"url(#{metal})", f'stroke="{dark}" stroke-width="4" {LINE}') \
        + path("M-44 -35Q-24 -12 2 -12", "none", f'stroke="#fff" stroke-opacity=".75" stroke-width="4" {LINE}')


def pouch(colour, dark):
    """Seat of the waiting ball (radius 25 at 0, 100)."""
    return circle(0, 100, 35, dark) + circle(0, 100, 31, f"url(#{colour})") + circle(0, 101, 26, "#2c1238")


def body_outline():
    return "M0 -70C62 -70 104 -30 104 22C104 76 60 108 0 108C-60 108 -104 76 -104 22C-104 -30 -62 -70 0 -70Z"


def pip(sheet):
    dark = "#06465f"
    ear = path("M-74 -14C-92 -48 -122 -62 -140 -54C-132 -44 -134 -34 -142 -24C-132 -20 -128 -10 -134 4C-116 4 -96 14 -82 26Z",
               "url(#fin)", f'stroke="#8f2e10" stroke-width="5" {LINE}') \
        + path("M-82 0L-124 -42M-84 8L-126 -20M-86 16L-118 0", "none", f'stroke="#b8400e" stroke-opacity=".6" stroke-width="4" {LINE}')
    sheet.part("Pip_Ear", -150, -66, 80, 98, ear, at=(-84, 8))
    feet = "".join(ellipse(s * 62, 96, 30, 20, "url(#tealD)", f'stroke="{dark}" stroke-width="5" transform="rotate({s * -18} {s * 62} 96)"') for s in (-1, 1))
    body = feet + path(body_outline(), "url(#teal)", f'stroke="{dark}" stroke-width="6" {LINE}') \
        + path("M0 -8C24 -30 82 -24 84 24C86 74 44 98 0 98C-44 98 -86 74 -84 24C-82 -24 -24 -30 0 -8Z", "url(#cream)") \
        + "".join(circle(x, y, r, "#0b8798", 'fill-opacity=".45"') for x, y, r in
                  ((-88, -2, 6), (-92, 16, 4), (88, -2, 6), (92, 16, 4), (-72, -30, 5), (72, -30, 5))) \
        + path("M-92 -6C-86 -36 -64 -54 -46 -60", "none", f'stroke="#fff" stroke-opacity=".75" stroke-width="7" {LINE}') \
        + path("M58 92C82 80 94 60 97 38", "none", f'stroke="#8ffcf0" stroke-opacity=".5" stroke-width="5" {LINE}') \
        + circle(-6, 34, 2.6, "#b98a5a") + circle(6, 34, 2.6, "#b98a5a")
    sheet.part("Pip_Body", -110, -78, 220, 200, body, at=(0, 0))
    face(sheet, "Pip", dark)
    sheet.part("Pip_Muzzle", -60, -120, 120, 120, muzzle("gold", "goldin", "#7a3408", "#fff3b0"))
    sheet.part("Pip_Lip", -62, -54, 124, 54, lip("lip", "#7a3408"))
    sheet.part("Pip_Pouch", -38, 62, 76, 76, pouch("gold2", "#7a3408"))


def coral(sheet):
    dark = "#7c1450"
    # curling arms, drawn as the "ear" part and mirrored
    arm = "M-60 74C-104 92 -138 66 -134 30C-131 4 -98 4 -99 28C-99 40 -112 42 -114 32"
    ear = path(arm, "none", f'stroke="{dark}" stroke-width="27" {LINE}') + path(arm, "none", f'stroke="url(#pinkD)" stroke-width="17" {LINE}') \
        + "".join(circle(x, y, 3.6, "#ffd9e6") for x, y in ((-92, 80), (-112, 74), (-127, 58), (-132, 38)))
    sheet.part("Coral_Ear", -152, -10, 110, 112, ear, at=(-66, 74))
    legs = ""
    for s in (-1, 1):
        for x, y, r in ((74, 84, 22), (40, 102, 22)):
            legs += ellipse(s * x, y, r, 18, "url(#pinkD)", f'stroke="{dark}" stroke-width="5"')
    body = legs + path(body_outline(), "url(#pink)", f'stroke="{dark}" stroke-width="6" {LINE}') \
        + "".join(ellipse(x, y, r, r * .8, "#ffd0e0", 'fill-opacity=".55"') for x, y, r in
                  ((-82, -10, 9), (-70, -32, 6), (84, -14, 8), (72, -36, 5), (-90, 22, 5), (91, 12, 4))) \
        + path("M-92 -6C-86 -36 -64 -54 -46 -60", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="7" {LINE}') \
        + path("M58 92C82 80 94 60 97 38", "none", f'stroke="#ffd0f0" stroke-opacity=".6" stroke-width="5" {LINE}')
    sheet.part("Coral_Body", -110, -78, 220, 204, body, at=(0, 0))
    face(sheet, "Coral", dark)
    sheet.part("Coral_Muzzle", -60, -120, 120, 120, muzzle("shell", "shellin", "#8a3a58", "#ff9ab0"))
    sheet.part("Coral_Lip", -62, -54, 124, 54, lip("shelllip", "#8a3a58"))
    sheet.part("Coral_Pouch", -38, 62, 76, 76, pouch("shell2", "#8a3a58"))


def digger(sheet):
    """The miner: a mole. His rope runs out over the helmet, and the hook closes around a ball at 0, 0."""
    dark = "#3a1a10"
    ear = path("M-66 62C-96 50 -128 58 -134 80C-138 98 -120 108 -104 104C-88 106 -70 96 -62 84Z", "url(#furD)", f'stroke="{dark}" stroke-width="6" {LINE}') \
        + path("M-132 84L-146 82M-126 96L-138 102M-112 104L-118 116", "none", f'stroke="{dark}" stroke-width="12" {LINE}') + path("M-132 84L-146 82M-126 96L-138 102M-112 104L-118 116", "none", f'stroke="#fff4e0" stroke-width="5" {LINE}')
    sheet.part("Digger_Ear", -156, 44, 104, 82, ear, at=(-70, 74))
    body = "".join(ellipse(s * 58, 98, 28, 17, "url(#furD)", f'stroke="{dark}" stroke-width="5" transform="rotate({s * -16} {s * 58} 98)"') for s in (-1, 1)) \
        + path(body_outline(), "url(#fur)", f'stroke="{dark}" stroke-width="6" {LINE}') + path("M0 -14C26 -32 80 -26 82 22C84 72 44 96 0 96C-44 96 -84 72 -82 22C-80 -26 -26 -32 0 -14Z", "url(#cream)") \
        + path("M-96 6C-92 -22 -76 -42 -58 -54", "none", f'stroke="#fff" stroke-opacity=".55" stroke-width="6" {LINE}') + ellipse(0, 34, 15, 11, "#ff7a90", f'stroke="{dark}" stroke-width="5"') + ellipse(-5, 30, 5, 3, "#fff", 'fill-opacity=".9"') \
        + path("M-26 40L-52 36M-26 46L-50 50M26 40L52 36M26 46L50 50", "none", f'stroke="#b98a5a" stroke-width="3.5" {LINE}')
    sheet.part("Digger_Body", -110, -78, 220, 204, body, at=(0, 0))
    face(sheet, "Digger", dark)
    line = "#7a3408"
    helmet = path("M-92 -22C-98 -84 -52 -118 0 -118C52 -118 98 -84 92 -22C60 -38 -60 -38 -92 -22Z", "url(#helmet)", f'stroke="{line}" stroke-width="6" {LINE}') \
        + path("M-100 -16C-60 -38 60 -38 100 -16C106 -6 94 -2 86 -6C50 -22 -50 -22 -86 -6C-94 -2 -106 -6 -100 -16Z", "url(#helmet)", f'stroke="{line}" stroke-width="5" {LINE}') \
        + path("M-13 -116Q-17 -76 -15 -36H15Q17 -76 13 -116Z", "#ffe98a", f'fill-opacity=".7" stroke="{line}" stroke-opacity=".5" stroke-width="4"') \
        + circle(0, -64, 27, line) + circle(0, -64, 22, "url(#steel)") + circle(0, -64, 16, "url(#lamp)") + path("M-78 -54C-72 -82 -52 -98 -30 -104", "none", f'stroke="#fff" stroke-opacity=".9" stroke-width="7" {LINE}')
    sheet.part("Digger_Helmet", -108, -124, 216, 126, helmet, at=(0, -30))
    # The hook: a hub towards the gun, and two claws that turn about it.
    claw = "M-4 50C-44 44 -66 10 -56 -22C-50 -44 -34 -56 -14 -60C-24 -44 -34 -32 -36 -14C-38 8 -22 26 2 32Z"
    sheet.part("Hook_Claw", -68, -68, 80, 126, path(claw, "url(#steel)", f'stroke="#2c3058" stroke-width="6" {LINE}') + path("M-48 -12C-46 -28 -38 -40 -28 -46", "none", f'stroke="#fff" stroke-width="5" {LINE}'), at=(0, 44))
    sheet.part("Hook_Hub", -26, 26, 52, 52, circle(0, 50, 22, "#7a3408") + circle(0, 50, 17, "url(#goldH)") + circle(0, 50, 7, "#7a3408") + circle(-6, 43, 4, "#fff"), at=(0, 44))
    rope = '<rect width="32" height="14" fill="#6a3c22"/><rect y="2" width="32" height="10" fill="#e8b478"/>' + path("M2 12L12 2M18 12L28 2", "none", 'stroke="#a86a3a" stroke-width="4"')
    sheet.part("Rope", 0, 0, 32, 14, rope, 'data-own="1"')


def rail(sheet):
    """The way of a gun that glides."""
    d = f'<rect x="2" y="2" width="31" height="66" rx="15" fill="#7a3408"/><rect x="6" y="6" width="23" height="58" rx="11" fill="url(#rail)"/>'
    sheet.part("Rail", 0, 0, 35, 70, d, 'data-border="0,18,0,18"')


def face(sheet, name, dark):
    for kind in ("Open", "Closed", "Happy", "Sad", "Dizzy"):
        sheet.part(f"{name}_Eyes_{kind}", -68, -26, 136, 72, eyes(kind, dark))
    sheet.part(f"{name}_Pupils", -52, -8, 104, 42, pupils())
    for kind, draw in MOUTHS.items():
        sheet.part(f"{name}_Mouth_{kind}", -24, 36, 48, 38, draw(dark))
    sheet.part(f"{name}_Cheeks", -90, 28, 180, 36, ellipse(-68, 46, 20, 15, "url(#blush)") + ellipse(68, 46, 20, 15, "url(#blush)"))


# Holders are of the same stone as the gates of their world: light, body, deep, line, mark, shine. The jungle's are the defaults of `holder`.
STONES = {
    "Beach": ("#d4f6fa", "#62b8d4", "#24689c", "#123a62", "#24608c", "#ffd0a0"),
    "Desert": ("#c9c4f0", "#7f7abc", "#3d3a7a", "#1d1a48", "#3d3a7a", "#ffd070"),
    "Snow": ("#f4fbff", "#9ccaf2", "#4a80c8", "#143c74", "#4a80c8", "#ffffff"),
    "Seabed": ("#ffd8ec", "#f07cb4", "#a03c8c", "#4c1450", "#a03c8c", "#c8fff0"),
    "Lava": ("#c8a4ac", "#7c5a6c", "#402c44", "#1c0c20", "#402c44", "#ffb050"),
    "Christmas": ("#b8f0a0", "#3c9c54", "#14583c", "#06301c", "#14583c", "#ffe070"),
    "Sky": ("#ffffff", "#cfe6fa", "#7cacdc", "#28508c", "#5c90cc", "#ffffff"),
    "Joker": ("#ffb4b0", "#e04464", "#8c1444", "#3c0828", "#6c1038", "#ffe070"),
    "Machine": ("#fff0b0", "#d8963c", "#7c440c", "#3c1c08", "#7c440c", "#fff2c0"),
}


def holder(sheet, name="Holder_Jungle", stone="stone", inner="stone2", line="#5a3a34", mark="#7a553e", shine="#f6e5bd"):
    ring = circle(0, 6, 136, "#3a2030", 'fill-opacity=".35" filter="url(#soft)"') + circle(0, 0, 132, line) \
        + circle(0, 0, 127, f"url(#{stone})") + circle(0, 0, 108, line) + circle(0, 0, 105, f"url(#{inner})") + circle(0, 0, 96, "url(#well)")
    for i in range(16):
        a = math.pi * i / 8
        x, y = math.cos(a), math.sin(a)
        ring += path(f"M{x * 109:.1f} {y * 109:.1f}L{x * 126:.1f} {y * 126:.1f}", "none", f'stroke="{mark}" stroke-width="4" {LINE}')
        a += math.pi / 16
        ring += circle(math.cos(a) * 117.5, math.sin(a) * 117.5, 4.5, mark) + circle(math.cos(a) * 117.5 + 1, math.sin(a) * 117.5 + 1, 3, shine)
    ring += path("M-112 -60A127 127 0 0 1 -30 -123", "none", f'stroke="#fff8e0" stroke-opacity=".8" stroke-width="5" {LINE}')
    sheet.part(name, -150, -150, 300, 300, ring)


def dock(sheet):
    """Invites the player to move the gun to a free holder."""
    ring = circle(0, 0, 100, "#ffffff", 'fill-opacity=".22"') + circle(0, 0, 100, "none", f'stroke="#fff" stroke-width="9" stroke-dasharray="52.36 26.18" {LINE}')
    arrow = "M0 -52L40 -8H18V42H-18V-8H-40Z"
    sheet.part("Dock", -116, -116, 232, 232, ring + path(arrow, "#2c1238", 'fill-opacity=".4" transform="translate(3 8)"') + path(arrow, "url(#gold3)", f'stroke="#7a3408" stroke-width="6" {LINE}') + path("M-3 -42L-28 -14", "none", f'stroke="#fff" stroke-width="6" {LINE}'))


def main():
    sheet = Sheet("Guns", DEFS)
    DEFS["gold3"] = lin(-30, -50, 30, 44, "0 #fff6b8, .35 #ffd84a, .7 #f09a16, 1 #c9700a")
    for side, c in (("Blue", ("#b8ecff", "#3a9cf0", "#134a9c")), ("Red", ("#ffc8b8", "#f0504a", "#8e1430"))):
        DEFS["plate" + side] = lin(-90, -110, 80, 120, f"0 {c[0]}, .45 {c[1]}, 1 {c[2]}")
        DEFS["in" + side] = lin(-70, -90, 70, 100, f"0 {c[2]}, .5 {c[1]}, 1 {c[0]}")
    holder(sheet)
    for world, (light, body, deep, line, mark, shine) in STONES.items():
        DEFS["stone" + world] = lin(-90, -110, 80, 120, f"0 {light}, .45 {body}, 1 {deep}")
        DEFS["in" + world] = lin(-70, -90, 70, 100, f"0 {deep}, .5 {body}, 1 {light}")
        holder(sheet, "Holder_" + world, "stone" + world, "in" + world, line, mark, shine)
    holder(sheet, "Base_Player", "plateBlue", "inBlue", "#0c2c60", "#0c3c84", "#d8f4ff")
    holder(sheet, "Base_Bot", "plateRed", "inRed", "#540a20", "#7a1028", "#ffe0d4")
    dock(sheet)
    pip(sheet)
    coral(sheet)
    DEFS["goldH"] = lin(-20, 30, 20, 70, "0 #fff6b8, .4 #ffd84a, 1 #d87c10")
    holder(sheet, "Holder_Miner", "planks", "planks2", "#4c2416", "#6a3c22", "#ffe0a8")
    digger(sheet)
    rail(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
