#!/usr/bin/env python3
"""Draws rewards: packs of cards, chests, heaps of coins, guns, and the hand that points: python3 assets/Art/make_rewards.py

Packs and chests are drawn large in pieces, for the popups that open them; packs also small as icons.
"""
from make_icons import CHESTS, MARKS, chest, gloss, spark, thing, tube
from make_ui_kit import *

PACKS = sheet("Packs")
W, H, TEAR = 280, 360, 92  # of a pack, and how far down it tears
PACK_COLOURS = {
    "Shooter": (("#c2f55e", "#62cf2e", "#2f9e26", "#14591c"), "ball"),
    "Bronze": (BRONZE, "leaf"),
    "Silver": (("#ffffff", "#c9d6ec", "#8297bd", "#34436a"), "star"),
    "Gold": (GOLD, "crown"),
    "Diamond": (("#dcfdff", "#62dcf4", "#2088c4", "#0c3c68"), "gem"),
    "Mystery": (PURPLE, "question"),
}


def emblem(kind, colours):
    light, body, deep, dark = colours
    plate = solid(disc(0, 0, 66), CREAM, 7) + circle(0, 0, 52, slant(f"0 {body}, 1 {deep}"), f'stroke="{dark}" stroke-opacity=".45" stroke-width="4"')
    if kind == "ball":
        return plate + ball(0, 0, 33, RED, 5) + path(star(0, 2, 17, .52, 5, 4), "#fff3a0")
    if kind == "leaf":
        return plate + group(solid(MARKS["Bronze"], GREEN, 4), "scale(1.45) translate(-65 -62)")
    if kind == "star":
        return plate + solid(star(0, 3, 42, .54, 5, 10), GOLD, 5) + gloss("M-12 -18L-7 -26", 6)
    if kind == "crown":
        return plate + solid(poly([(-40, -16), (-19, 3), (0, -30), (19, 3), (40, -16), (31, 28), (-31, 28)], 5), RED, 5) + ball(0, 14, 7, GOLD, 3)
    if kind == "gem":
        return plate + solid(poly([(-22, -28), (22, -28), (38, -6), (0, 36), (-38, -6)], 4), PINK, 5) + line("M-36 -6H36M-15 -6L0 32L15 -6", "#fff", 3, 'stroke-opacity=".7"')
    return plate + group(line("M-18 -14Q-16 -34 2 -34Q22 -30 18 -12Q14 0 0 6V14", dark, 24) + circle(0, 34, 13, dark) + line("M-18 -14Q-16 -34 2 -34Q22 -30 18 -12Q14 0 0 6V14", "#fff3a0", 13) + circle(0, 34, 7.500, "#fff3a0"))


def teeth(y, way, step=14, x0=14, x1=W - 14):
    """The cut edge of foil, from the left to the right."""
    n = round((x1 - x0) / step)
    return "".join(f"L{x0 + (x1 - x0) * (i + .5) / n:.1f} {y + way:g}L{x0 + (x1 - x0) * (i + 1) / n:.1f} {y:g}" for i in range(n))


def tear(back):
    ups = (0, 9, -4, 7, -8, 5, -6, 8, 0)
    points = [(14 + (W - 28) * i / 8, TEAR + up) for i, up in enumerate(ups)]
    return "".join(f"L{x:.1f} {y:g}" for x, y in (reversed(points) if back else points))


def crimp(y, dark):
    ridges = "".join(f"M{x} {y}v24" for x in range(26, W - 20, 12))
    return path(f"M14 {y - 4}H{W - 14}v32H14Z", "#fff", 'fill-opacity=".22"') + line(ridges, dark, 3, 'stroke-opacity=".32"')


def pack(name):
    colours, kind = PACK_COLOURS[name]
    light, body, deep, dark = colours
    foil = paint(box_lin(0, 0, 1, .25, f"0 {deep}, .07 {body}, .2 {light}, .34 {body}, .72 {body}, .9 {deep}, 1 {dark}"))
    shine = lambda shape: group(path("M70 0H128L40 360H-18Z M150 0H168L80 360H62Z", "#fff", 'fill-opacity=".2"'), more=f'clip-path="{paint(clip(path(shape, "#000")))}"')
    bottom = "M14 " + str(TEAR) + tear(False)[len(f"L14.0 {TEAR}"):] + f"L{W - 14} {H - 16}" + "".join(f"L{W - 14 - (W - 28) * (i + .5) / 18:.1f} {H - 8}L{W - 14 - (W - 28) * (i + 1) / 18:.1f} {H - 16}" for i in range(18)) + "Z"
    top = "M14 16" + teeth(16, -8) + tear(True) + "Z"
    lower = solid(bottom, colours, 6, fill=foil) + shine(bottom) + crimp(H - 48, dark) + group(emblem(kind, colours), f"translate({W / 2} 206)")
    upper = solid(top, colours, 6, fill=foil) + shine(top) + crimp(20, dark)
    PACKS.part(name + "_Body", 0, 0, W, H, lower)
    PACKS.part(name + "_Lid", 0, 0, W, H, upper)
    whole = "M14 16" + teeth(16, -8) + f"L{W - 14} {H - 16}" + "".join(f"L{W - 14 - (W - 28) * (i + .5) / 18:.1f} {H - 8}L{W - 14 - (W - 28) * (i + 1) / 18:.1f} {H - 16}" for i in range(18)) + "Z"
    drawn = solid(whole, colours, 14, fill=foil) + shine(whole) + crimp(20, dark) + crimp(H - 48, dark) + group(emblem(kind, colours), f"translate({W / 2} 182) scale(1.25)")
    thing("Pack/" + name, group(drawn, "translate(64 61) rotate(7) scale(.3) translate(-140 -180)"))


def chests():
    """Pieces of one picture 460 wide; they are placed by their middle in Parts/Chest."""
    large = sheet("Chests")
    k = 460 / 128
    for name, looks in CHESTS.items():
        trunk, closed, lock, opened = chest(*looks)
        for part, shapes, (x, y, w, h) in (("Body", trunk, (6, 52, 116, 66)), ("Lid", closed, (0, 0, 128, 68)), ("LidOpen", opened, (0, 0, 128, 76)), ("Lock", lock, (44, 44, 40, 42))):
            large.part(f"{name}_{part}", *(round(v * k) for v in (x, y, w, h)), group(shapes, more=f'transform="scale({k:.4g})"'))


def coins():
    """Heaps by their size; the smallest is "Coins"."""
    def lying(x, y, r=25):
        k = r / 25
        rim = path(f"M{x - r} {y}v{9 * k:g}a{r} {12 * k:g} 0 0 0 {2 * r} 0v{-9 * k:g}Z", GOLD[2], f'stroke="{GOLD[3]}" stroke-width="{8 * k:g}" stroke-linejoin="round"') + path(f"M{x - r} {y}v{9 * k:g}a{r} {12 * k:g} 0 0 0 {2 * r} 0v{-9 * k:g}Z", GOLD[2])
        return rim + ellipse(x, y, r, 12 * k, slant(f"0 {GOLD[0]}, 1 {GOLD[1]}")) + ellipse(x, y, r * .58, 6 * k, GOLD[1], f'stroke="{GOLD[2]}" stroke-width="{3 * k:g}"')

    def standing(x, y, r, turn=0):
        return group(solid(disc(0, 0, r), GOLD, r * .14) + circle(0, 0, r * .7, "none", f'stroke="{GOLD[2]}" stroke-width="{r * .1:g}"') + path(star(0, r * .03, r * .5, .52, 5, r * .1), "#fff0a0", f'stroke="{GOLD[2]}" stroke-width="{r * .08:g}"'), f"translate({x} {y}) rotate({turn})")

    heap = [(64, 46), (44, 60), (84, 60), (31, 76), (64, 71), (97, 76), (27, 94), (48, 92), (80, 92), (101, 94), (64, 102)]
    thing("Coins2", "".join(lying(x, y, 21) for x, y in heap) + standing(44, 34, 18, -14) + standing(84, 36, 18, 16) + spark(108, 34, 12) + spark(20, 46, 10))
    sack = "M40 40C8 62 4 112 30 114H98C124 112 120 62 88 40Z"
    cloth = ("#ffd9a0", "#d98f4a", "#a05626", "#522410")
    mouth = "M34 16Q64 28 94 16L88 42Q64 50 40 42Z"
    thing("Coins3", group("".join(standing(x, y, 15, t) for x, y, t in ((46, 18, -20), (82, 18, 18), (64, 12, 0))) + solid(sack, cloth, 6) + solid(mouth, cloth, 5) + tube("M40 42Q64 50 88 42", 6, RED, 4)
          + group(solid(disc(64, 80, 23), GOLD, 4) + path(star(64, 81, 14, .52, 5, 3), "#fff0a0", f'stroke="{GOLD[2]}" stroke-width="2"'))
          + lying(20, 106, 17) + lying(108, 106, 17) + gloss("M28 70Q32 58 40 52", 7), "translate(4 8) scale(.94)"))


def sale():
    """Room for "-50 %" or "x3"."""
    thing("Sale", solid(star(64, 62, 57, .82, 14, 5), RED, 5) + circle(64, 62, 39, "none", 'stroke="#fff" stroke-width="4" stroke-opacity=".75" stroke-dasharray="1 9" stroke-linecap="round"'))


def guns():
    skin = TEAL
    ear = lambda side: solid(f"M{64 + side * 34} 52C{64 + side * 48} 26 {64 + side * 62} 34 {64 + side * 58} 50C{64 + side * 60} 62 {64 + side * 50} 74 {64 + side * 36} 72Z", ORANGE, 5)
    eye = lambda x: ellipse(x, 72, 11, 13, "#fff", f'stroke="{skin[3]}" stroke-width="4"') + ellipse(x + 1, 74, 5.500, 7, "#24123c") + circle(x - 1, 71, 2.400, "#fff")
    face = ear(-1) + ear(1) + solid("M64 32C98 32 110 54 108 76C106 104 88 114 64 114S22 104 20 76C18 54 30 32 64 32Z", skin, 6) + eye(47) + eye(81) + line("M55 94Q64 101 73 94", skin[3], 5)
    muzzle = solid(disc(64, 34, 24), GOLD, 5) + circle(64, 34, 14, "#3a1c10") + ball(64, 33, 11, RED, 2)
    thing("Gun", face + muzzle + gloss("M32 62Q34 52 42 47", 6))
    piece = "M18 40H46C36 18 64 6 70 20C74 28 68 34 68 40H96V66C114 54 126 72 116 84C110 92 102 88 96 86V112H18Z"
    thing("GunPiece", solid(piece, skin, 6) + group(solid(disc(0, 0, 22), GOLD, 5) + circle(0, 0, 12, "#3a1c10"), "translate(55 78)") + gloss("M28 52H42", 6))


def tools():
    """The hand points with its tip at the picture's upper left; the hammer builds, unlike the booster."""
    # Drawn upright and turned: finger, folded fingers, thumb.
    finger = "M48 20Q48 6 61 6T74 20V56Q80 50 88 53Q94 55 95 62Q103 59 108 66Q111 70 110 76Q118 76 119 86V104Q118 126 104 134H62Q52 130 44 114L28 88Q22 76 32 72Q40 70 48 82Z"
    white = ("#ffffff", "#fff6ea", "#f0d0aa", "#6a3a20")
    hand = solid(finger, white, 6) + line("M74 56V78M95 64V82M110 78V90", white[3], 5, 'stroke-opacity=".55"') + solid(box(54, 126, 58, 26, 9), BLUE, 6) + gloss("M57 20V40", 6)
    thing("Hand", group(hand, "translate(6 14) rotate(-24) scale(.78) translate(-22 2)"))
    claw = "M26 34Q30 16 50 18H92V46H58Q50 44 44 46Q30 50 12 62Q10 44 26 34Z"
    thing("BuildHammer", group(tube("M68 44V112", 13, WOOD) + solid(box(58, 78, 20, 40, 8), BLUE, 5) + solid(claw, GOLD, 6) + solid(box(88, 14, 20, 36, 7), GOLD, 6) + gloss("M52 27H76", 6), "rotate(28 64 64)"))


if __name__ == "__main__":
    for name in PACK_COLOURS:
        pack(name)
    chests()
    coins()
    guns()
    sale()
    tools()
