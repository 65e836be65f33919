#!/usr/bin/env python3
"""Draws the players' pictures: python3 assets/Art/make_avatars.py

Every face is made of the same parts: ears, head, muzzle, eyes, nose, mouth and what it wears.
"""
from make_ui_kit import *

AVATARS = sheet("Icons/Avatar")
INK = "#2c1830"
SKIES = {"blue": ("#a8e4ff", "#4aa8f0"), "green": ("#d4f7a0", "#6cc858"), "sand": ("#fff0c0", "#f4b85c"), "pink": ("#ffd8ea", "#f48ab8"), "violet": ("#e0ccff", "#9a78e4"), "teal": ("#b8fff0", "#3cc0b4"), "coral": ("#ffd8c4", "#fa8468"), "night": ("#8a80d8", "#3c3488")}


def fur(light, body, deep, edge="#3a1c24"):
    return light, body, deep, edge


def both(shapes):
    """The same on the other side of the face."""
    return shapes + mirror(shapes, 80)


def head(colours, wide=52, high=47, y=92):
    return solid(f"M80 {y - high}C{80 + wide * .75:g} {y - high} {80 + wide:g} {y - high * .5:g} {80 + wide:g} {y + high * .12:g}C{80 + wide:g} {y + high * .8:g} {80 + wide * .5:g} {y + high} 80 {y + high}C{80 - wide * .5:g} {y + high} {80 - wide} {y + high * .8:g} {80 - wide} {y + high * .12:g}C{80 - wide} {y - high * .5:g} {80 - wide * .75:g} {y - high} 80 {y - high}Z", colours, 5)


def eyes(x=22, y=86, r=8, white=False):
    s = ""
    for side in (80 - x, 80 + x):
        s += circle(side, y, r * 1.75, "#fff", f'stroke="{INK}" stroke-width="4"') if white else ""
        s += ellipse(side, y, r, r * 1.2, INK) + circle(side - r * .25, y - r * .45, r * .42, "#fff")
    return s


def nose(y=100, w=10, colour=INK):
    return path(f"M{80 - w} {y - w * .5:g}Q80 {y - w:g} {80 + w} {y - w * .5:g}Q{80 + w * .7:g} {y + w * .7:g} 80 {y + w * .8:g}Q{80 - w * .7:g} {y + w * .7:g} {80 - w} {y - w * .5:g}Z", colour)


def smile(y=110, w=12):
    return line(f"M{80 - w} {y}Q{80 - w * .5:g} {y + w * .75:g} 80 {y}Q{80 + w * .5:g} {y + w * .75:g} {80 + w} {y}", INK, 4.5)


def grin(y=108, w=15):
    return path(f"M{80 - w} {y}Q80 {y + 5} {80 + w} {y}Q{80 + w * .8:g} {y + w * 1.25:g} 80 {y + w * 1.25:g}Q{80 - w * .8:g} {y + w * 1.25:g} {80 - w} {y}Z", "#8a1c34", f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"') + ellipse(80, y + w * .95, w * .5, w * .25, "#ff8a94")


def cheeks(x=36, y=106, colour="#ff7a8a"):
    return circle(80 - x, y, 8, colour, 'fill-opacity=".5"') + circle(80 + x, y, 8, colour, 'fill-opacity=".5"')


def round_ears(colours, inner, x=42, y=54, r=18):
    return both(solid(disc(80 - x, y, r), colours, 5) + circle(80 - x, y + 2, r * .55, inner))


def sharp_ears(colours, inner):
    return both(solid(poly([(32, 88), (34, 26), (76, 58)], 9), colours, 5) + path(poly([(43, 72), (43, 42), (62, 58)], 5), inner))


def long_ears(colours, inner):
    return both(solid("M50 66C34 44 32 12 48 8C66 8 70 40 70 62Z", colours, 5) + path("M54 58C44 42 42 22 49 19C58 20 61 40 62 58Z", inner))


def muzzle(colour="#fff4e0", w=27, h=19, y=108):
    return ellipse(80, y, w, h, colour)


def faces():
    brown, orange, grey, white = fur("#e0a474", "#b87442", "#824a26"), fur("#ffc27a", "#fa8f34", "#d8601a", "#5c2210"), fur("#dce2f0", "#a8b0ca", "#747c9c", "#2c3050"), fur("#ffffff", "#f6f4fa", "#c8c8dc", "#484868")
    yellow, green, pink, blue = fur("#fff2a0", "#ffd23c", "#f0a01c", "#6c3c08"), fur("#cff58a", "#74cc3c", "#3c9428", "#144c18"), fur("#ffe0ea", "#ffaac4", "#ec7aa0", "#7a2450"), fur("#a8e0ff", "#4ca8f4", "#1c6ccc", "#0c2c70")
    dark = fur("#7c7c98", "#464660", "#2a2a40", "#12122a")
    mask = lambda c: both(ellipse(57, 86, 16, 18, c, 'transform="rotate(18 57 86)"'))
    yield "sand", sharp_ears(orange, "#5c2210") + head(orange) + path("M28 96Q54 92 80 108Q106 92 132 96C130 122 106 139 80 139S30 122 28 96Z", "#fff6e8") + eyes() + nose(106) + smile(117, 9)  # fox
    yield "green", round_ears(dark, "#2a2a40") + head(white) + mask("#464660") + circle(58, 86, 9, "#fff") + circle(102, 86, 9, "#fff") + eyes(22, 86, 6) + nose(102, 9) + smile(112, 10)  # panda
    yield "blue", sharp_ears(grey, "#ffb4c4") + head(grey) + line("M80 48V62M66 50V60M94 50V60", "#5c648a", 6) + muzzle() + eyes() + nose(101, 7, "#f0708a") + smile(109, 10) + line("M22 98L42 102M22 114L42 111M138 98L118 102M138 114L118 111", "#fff", 4)  # cat
    yield "coral", both(solid("M44 52C22 48 14 78 24 104C34 112 44 96 48 74Z", brown, 5)) + head(fur("#ffe8c8", "#f0c48c", "#c88c50")) + ellipse(102, 84, 19, 21, "#b87442") + muzzle("#fff8ec", 26, 20, 110) + eyes() + nose(102, 11) + grin(113, 11)  # dog
    yield "sand", "".join(f'<g transform="rotate({a} 80 88)">{solid(disc(80, 34, 15), orange, 5)}</g>' for a in range(0, 360, 30)) + circle(80, 88, 50, "#d8601a") + head(yellow, 44, 42, 90) + muzzle("#fff4d0", 23, 16, 108) + eyes(18, 86) + nose(101, 9) + smile(110, 9)  # lion
    yield "green", round_ears(brown, "#ffd8b0", 52, 82, 17) + head(brown) + path("M80 132C50 132 42 116 46 104C38 84 46 68 62 70C72 70 76 76 80 78C84 76 88 70 98 70C114 68 122 84 114 104C118 116 110 132 80 132Z", "#ffe0b8") + eyes(18, 88) + line("M76 102V104M84 102V104", INK, 4) + grin(110, 17)  # monkey
    yield "pink", both(solid(disc(52, 50, 20), green, 5) + circle(52, 50, 12, "#fff") + ellipse(54, 51, 6, 8, INK) + circle(52, 47, 2.500, "#fff")) + head(green, 56, 40, 98) + cheeks(40, 106) + line("M48 104Q80 130 112 104", INK, 5) + line("M74 92V93M86 92V93", "#144c18", 4)  # frog
    yield "teal", head(dark, 50, 54, 88) + path("M80 78C74 58 42 58 42 90C42 118 58 136 80 136S118 118 118 90C118 58 86 58 80 78Z", "#fff") + eyes(17, 88) + path("M66 100Q80 92 94 100Q86 114 80 114T66 100Z", "#ffa41f", 'stroke="#8a3a06" stroke-width="4" stroke-linejoin="round"') + cheeks(27, 106)  # penguin
    yield "violet", long_ears(white, "#ffb4cc") + head(white, 48, 42, 98) + eyes(20, 92) + cheeks(32, 106) + nose(104, 6, "#f0708a") + smile(111, 9) + rect(74.500, 115, 11, 11, 3, "#fff", f'stroke="{INK}" stroke-width="3"')  # rabbit
    yield "blue", round_ears(brown, "#f0c08c") + head(brown) + muzzle("#ffe4c0") + eyes() + nose(102, 11) + smile(112, 10)  # bear
    yield "green", round_ears(pink, "#ec7aa0", 44, 54, 15) + head(pink) + eyes(24, 84) + ellipse(80, 104, 21, 15, "#f88cb0", 'stroke="#7a2450" stroke-width="4"') + ellipse(73, 104, 4, 6, "#7a2450") + ellipse(87, 104, 4, 6, "#7a2450") + line("M70 125Q80 131 90 125", INK, 4.500)  # pig
    yield "sand", round_ears(grey, "#ffb4c4", 50, 66, 25) + head(grey, 46, 44) + eyes(19, 84) + path("M70 92Q80 86 90 92V110Q80 120 70 110Z", INK) + line("M66 124Q80 130 94 124", INK, 4)  # koala
    stripe = both(path("M30 86L52 92L31 99ZM36 110L54 110L44 120ZM62 50L68 68L74 47Z", "#5c2210"))
    yield "teal", round_ears(orange, "#fff0d0", 44, 54, 17) + head(orange) + stripe + path("M80 46L74 64H86Z", "#5c2210") + muzzle() + eyes() + nose(101, 9, "#e8506c") + smile(110, 10)  # tiger
    yield "night", both(solid(poly([(34, 80), (30, 30), (70, 54)], 8), brown, 5)) + head(brown) + both(circle(58, 84, 22, "#ffe8c0") + circle(58, 84, 15, "#ffb01f", f'stroke="{INK}" stroke-width="3"') + circle(58, 84, 8.500, INK) + circle(55, 80, 3, "#fff")) + path("M70 94H90L80 114Z", "#ffa41f", 'stroke="#8a3a06" stroke-width="4" stroke-linejoin="round"') + line("M62 121l5 5l5 -5M88 121l5 5l5 -5M75 127l5 5l5 -5", "#824a26", 4)  # owl
    yield "violet", both(solid("M44 66C14 40 6 66 10 92C14 116 36 118 48 100Z", blue, 5) + path("M38 72C22 58 16 70 19 90C22 104 34 106 42 96Z", "#ffb4d0")) + head(blue, 42, 44, 86) + eyes(20, 82) + solid("M66 96H94C96 118 98 128 108 128C112 140 98 146 88 140C72 132 68 114 66 96Z", blue, 4) + cheeks(28, 100)  # elephant
    yield "pink", solid("M80 58C72 44 76 30 84 24C84 34 96 34 100 28C102 42 94 50 88 58Z", orange, 4) + head(yellow, 50, 46) + eyes(22, 86) + path("M62 100Q80 90 98 100Q90 112 80 112T62 100Z", "#ff9418", 'stroke="#8a3a06" stroke-width="4" stroke-linejoin="round"') + cheeks(36, 104)  # chick
    yield "blue", both(solid("M52 58L36 28L46 34L52 22L60 52Z", brown, 4)) + both(solid("M44 74C24 62 16 72 18 80C26 90 38 90 46 86Z", orange, 4)) + head(fur("#f8c890", "#d88c4c", "#a85c28"), 42, 48, 90) + muzzle("#fff0d8", 24, 20, 114) + eyes(22, 84) + nose(106, 10, "#d83440") + smile(118, 9)  # reindeer
    yield "green", round_ears(grey, "#5c648a", 44, 54, 15) + head(grey) + path("M28 92C36 70 62 72 80 84C98 72 124 70 132 92C124 108 102 108 80 100C58 108 36 108 28 92Z", "#3c4260") + circle(58, 88, 9, "#fff") + circle(102, 88, 9, "#fff") + eyes(22, 88, 6) + muzzle("#fff", 19, 13, 114) + nose(108, 7) + smile(115, 7)  # raccoon
    yield "coral", both(solid(disc(48, 54, 16), teal := fur("#b4fff0", "#3cd0bc", "#128c8c", "#084454"), 5)) + solid("M80 50C96 50 106 56 112 68C138 78 138 132 80 134C22 132 22 78 48 68C54 56 64 50 80 50Z", teal, 5) + both(circle(48, 54, 9, "#fff") + circle(50, 55, 5, INK)) + line("M40 104Q80 128 120 104", INK, 5) + path("M50 109L55 119L60 114ZM110 109L105 119L100 114Z", "#fff", f'stroke="{INK}" stroke-width="2"') + both(circle(68, 88, 3, "#084454"))  # crocodile
    yield "sand", both(line("M44 66Q20 58 18 36M54 134L44 144", "#8a1410", 13) + line("M44 66Q20 58 18 36M54 134L44 144", RED[1], 5) + solid("M18 44C0 34 4 14 18 12L20 26L32 14C42 26 34 42 18 44Z", RED, 4)) + head(RED, 50, 38, 100) + both(line("M66 68V54", "#700e26", 10)) + eyes(14, 52, 6, True) + grin(104, 16) + cheeks(34, 104, "#ffc0a0")  # crab
    yield "teal", both(solid("M54 66C36 50 20 54 14 66C24 72 30 84 44 88Z", fur("#fff0d8", "#f0d0a8", "#c89868"), 4)) + both(solid("M52 56C34 54 34 34 44 28C46 40 56 42 64 50Z", CREAM, 4)) + head(white, 44, 48, 90) + path("M60 48C40 60 44 92 60 92C68 80 70 60 66 45Z", "#464660") + eyes(20, 84) + ellipse(80, 114, 30, 19, "#ffb4c8", 'stroke="#7a2450" stroke-width="4"') + circle(70, 111, 4, "#7a2450") + circle(90, 111, 4, "#7a2450") + line("M70 123Q80 128 90 123", INK, 4)  # cow
    horn = solid("M70 54L84 8L94 54Z", GOLD, 4) + line("M76 40L90 34M79 26L87 22", GOLD[3], 3)
    yield "violet", both(solid(poly([(40, 76), (36, 40), (64, 54)], 7), white, 5)) + head(white, 46, 48, 90) + solid("M62 50C84 34 112 40 124 64C134 86 126 112 132 128C112 122 110 100 106 84C100 66 84 58 62 50Z", PINK, 4) + horn + eyes(20, 90) + cheeks(30, 108) + line("M72 116Q80 122 88 116", INK, 4.500)  # unicorn
    wool = "M40 80C22 74 26 50 44 52C44 32 66 28 74 40C84 24 108 30 108 48C128 44 138 68 122 80Z"
    yield "green", both(solid("M46 84C26 78 16 88 18 98C30 106 42 102 48 96Z", fur("#ffe4cc", "#eab894", "#c08460"), 4)) + head(fur("#fff0e0", "#f4d0b0", "#d0a078"), 40, 42, 98) + solid(wool, white, 5) + eyes(18, 94) + nose(110, 7, "#c86a70") + smile(118, 8)  # sheep
    yield "night", line("M80 42V22", INK, 10) + line("M80 42V22", "#a8b0ca", 4) + ball_light("#ff5a6a") + both(solid(box(14, 74, 20, 36, 8), GREY, 4)) + solid(box(28, 42, 104, 92, 26), fur("#e8f4ff", "#a8c4e4", "#6c8cb8", "#243a64"), 5) + rect(40, 60, 80, 42, 18, "#14284c") + both(ellipse(62, 81, 9, 11, "#6ffff0") + circle(59, 77, 3, "#fff")) + line("M62 116H98", "#243a64", 6) + line("M70 112V120M80 112V120M90 112V120", "#243a64", 4)  # robot
    yield "teal", solid("M80 26C124 26 134 60 126 90C134 104 128 124 118 122C112 136 98 136 94 126C88 138 72 138 66 126C62 136 48 136 42 122C32 124 26 104 34 90C26 60 36 26 80 26Z", fur("#ffc8f0", "#f07ad0", "#b03ca0", "#5c1458"), 5) + eyes(20, 78, 10) + cheeks(38, 94, "#ff4a8a") + grin(96, 12)  # octopus
    yield "coral", round_ears(brown, "#ffd0a8", 46, 58, 14) + head(fur("#ffd8a8", "#f0a860", "#c87430"), 52, 46) + both(ellipse(50, 112, 20, 17, "#fff4e0")) + muzzle("#fff4e0", 22, 16, 108) + eyes(22, 84) + nose(100, 7, "#f0708a") + smile(108, 8) + rect(74.500, 112, 11, 10, 3, "#fff", f'stroke="{INK}" stroke-width="3"')  # hamster
    plates = "".join(solid(poly(p, 6), ORANGE, 4) for p in ([(40, 62), (36, 34), (62, 46)], [(62, 50), (80, 18), (98, 50)], [(98, 46), (124, 34), (120, 62)]))
    yield "sand", plates + head(green, 52, 46, 94) + ellipse(80, 114, 36, 20, "#e4fab0", 'fill-opacity=".85"') + eyes(24, 84) + line("M70 104V105M90 104V105", "#144c18", 5) + line("M58 116Q80 130 102 116", INK, 5)  # dragon
    yield "blue", solid("M80 24C112 24 128 48 128 80V136L112 124L96 136L80 124L64 136L48 124L32 136V80C32 48 48 24 80 24Z", fur("#ffffff", "#eef0ff", "#b4b8e8", "#3c3c78"), 5) + eyes(20, 74, 9) + cheeks(34, 92) + grin(92, 12)  # ghost


def ball_light(colour):
    return circle(80, 20, 11, INK) + circle(80, 20, 7, colour) + circle(78, 17, 2.500, "#fff")


def card(name, sky, shapes):
    """The picture fills its rounded square; a frame lies over its edge."""
    top, low = SKIES[sky]
    square = paint(clip(rect(2, 2, 156, 156, 30)))
    s = rect(2, 2, 156, 156, 30, paint(rad(60, 40, 130, f"0 {top}, 1 {low}"))) + circle(128, 34, 46, "#fff", f'fill-opacity=".13" clip-path="{square}"') + circle(24, 130, 38, "#fff", f'fill-opacity=".13" clip-path="{square}"')
    s += ellipse(80, 140, 56, 16, "#1a0a24", f'fill-opacity=".3" {soft(5)}') + group(shapes, "translate(8 8) scale(.9)")
    AVATARS.part(name, 0, 0, 160, 160, s)


def main():
    for i, (sky, shapes) in enumerate(faces()):
        card(str(i), sky, shapes)
    grey = ("#c8c4dc", "#a09cb8", "#8480a0", "#4c4870")
    card("unknown", "violet", solid("M24 150C24 112 52 104 80 104S136 112 136 150Z", grey, 5) + solid(disc(80, 66, 34), grey, 5) + line("M70 58Q72 48 82 50Q92 54 88 62Q84 66 80 70V72", "#fff", 7) + circle(80, 84, 4.500, "#fff"))


if __name__ == "__main__":
    main()
