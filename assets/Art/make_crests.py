#!/usr/bin/env python3
"""Draws the crests that teams carry: python3 assets/Art/make_crests.py

28 of them, named 0 to 27 as the server counts them. Each is one bold sign on a shield; four shields and seven pairs of
colours make neighbours look different.
"""
from make_ui_kit import *

CRESTS = sheet("Icons/Crest")
SHIELDS = [
    "M80 14C100 24 122 27 142 24C146 78 130 122 80 148C30 122 14 78 18 24C38 27 60 24 80 14Z",   # pointed
    disc(80, 80, 64),                                                                            # round
    poly([(80, 12), (140, 46), (140, 114), (80, 148), (20, 114), (20, 46)], 14),                 # six-sided
    "M30 18H130Q144 18 144 32V92C144 122 112 138 80 148C48 138 16 122 16 92V32Q16 18 30 18Z",    # broad
]
# The field and the stripe on it.
FIELDS = [(BLUE, "#0f57b0"), (RED, "#b01c34"), (GREEN, "#23821e"), (PURPLE, "#5c1aa8"), (ORANGE, "#d05a06"), (TEAL, "#0c7a84"), (PINK, "#bc2c70")]
STRIPES = ["M80 0H160V160H80Z", "M0 104L160 24V160H0Z", "M0 62H160V104H0Z", "M54 0H106V160H54Z"]


def wing(side):
    d = "M74 98C52 104 34 92 28 66C40 74 48 76 54 74C44 66 40 58 40 48C54 62 66 66 76 68Z"
    return solid(d, CREAM, 5) if side < 0 else mirror(solid(d, CREAM, 5), 80)


def both(shapes):
    return shapes + mirror(shapes, 80)


def ring(n, r, draw):
    return "".join(group(draw, f"rotate({360 * i / n:g} 80 80) translate(0 {-r:g})") for i in range(n))


INK = "#2c1830"
SIGNS = [
    solid(star(80, 82, 42), GOLD, 5),
    solid("M42 106L36 58L58 76L80 46L102 76L124 58L118 106Z", GOLD, 5) + circle(80, 92, 6, RED[1]) + both(circle(58, 94, 4.5, BLUE[1])),
    solid("M92 36L50 88H76L66 126L112 72H86Z", GOLD, 5),
    solid("M80 34C88 56 114 64 112 94C111 116 96 126 80 126C62 126 48 114 48 94C48 78 58 72 62 58C68 66 72 66 74 64C74 52 76 42 80 34Z", ORANGE, 5)
    + path("M80 76C84 88 96 92 95 106C94 116 88 120 80 120C72 120 65 115 65 106C65 96 76 92 80 76Z", GOLD[0]),
    solid("M80 34C96 58 110 74 110 94A30 30 0 0 1 50 94C50 74 64 58 80 34Z", BLUE, 5) + ellipse(68, 92, 6, 12, "#fff", 'fill-opacity=".85"'),
    solid("M46 118C36 70 70 40 118 42C122 90 92 122 46 118Z", GREEN, 5) + line("M52 112C66 92 82 76 104 58", GREEN[3], 5),
    ring(8, 42, path("M73 86L80 68L87 86Z", GOLD[1], f'stroke="{GOLD[3]}" stroke-width="5" stroke-linejoin="round"')) + ball(80, 80, 24, GOLD),
    solid("M98 38A46 46 0 1 0 120 104A38 38 0 0 1 98 38Z", CREAM, 5),
    line("M80 56V118M58 70H102", STEEL[3], 19) + line("M46 92C50 114 66 122 80 122C94 122 110 114 114 92", STEEL[3], 19) + line("M80 56V118M58 70H102", STEEL[0], 9) + line("M46 92C50 114 66 122 80 122C94 122 110 114 114 92", STEEL[0], 9) + circle(80, 46, 11, "none", f'stroke="{STEEL[3]}" stroke-width="14"') + circle(80, 46, 11, "none", f'stroke="{STEEL[0]}" stroke-width="6"'),
    solid("M80 80C96 80 110 96 108 110C106 122 92 118 80 118C68 118 54 122 52 110C50 96 64 80 80 80Z", CREAM, 5) + both(solid(disc(46, 76, 10), CREAM, 5) + solid(disc(66, 56, 11), CREAM, 5)),
    solid("M80 122C40 94 38 74 40 64C44 44 70 42 80 62C90 42 116 44 120 64C122 74 120 94 80 122Z", RED, 5) + ellipse(58, 66, 8, 6, "#fff", 'fill-opacity=".8" transform="rotate(-35 58 66)"'),
    solid(poly([(54, 46), (106, 46), (124, 72), (80, 124), (36, 72)], 5), TEAL, 5) + line("M38 72H122M66 72L80 120M94 72L80 120M66 72L74 48M94 72L86 48", TEAL[3], 3.5, 'stroke-opacity=".6"'),
    both(group(solid("M76 30L84 30L87 92L80 100L73 92Z", STEEL, 4.5) + solid(box(62, 92, 36, 10, 5), GOLD, 4) + solid(box(75, 100, 10, 24, 5), WOOD, 4), "rotate(42 80 80)")),
    wing(-1) + wing(1) + solid(star(80, 82, 22), GOLD, 4.5),
    ring(6, 0, line("M80 80V40M80 56L70 46M80 56L90 46", "#1c5c9c", 15)) + ring(6, 0, line("M80 80V40M80 56L70 46M80 56L90 46", "#fff", 7)),
    solid(poly([(28, 114), (64, 50), (82, 82), (96, 64), (132, 114)], 6), STEEL, 5) + path("M64 50L51 73L60 70L66 78L77 73Z", "#fff"),
    solid("M30 112C34 70 62 44 96 54C82 60 80 72 88 80C102 92 118 82 130 84V112Z", TEAL, 5) + line("M44 100C52 80 60 70 74 66", "#fff", 5, 'stroke-opacity=".8"'),
    both(solid("M78 78C58 88 42 80 44 64C46 50 62 50 66 56C62 42 76 36 80 48Z", GREEN, 4.5)) + group(both(solid("M78 78C58 88 42 80 44 64C46 50 62 50 66 56C62 42 76 36 80 48Z", GREEN, 4.5)), "rotate(180 80 80)") + circle(80, 80, 6, GREEN[0]),
    group(solid("M64 96C50 100 46 112 46 124L70 110ZM96 96C110 100 114 112 114 124L90 110Z", RED, 5) + solid("M80 26C102 48 104 82 94 112H66C56 82 58 48 80 26Z", CREAM, 5) + ball(80, 68, 11, BLUE, 4) + path("M70 118H90L80 138Z", GOLD[1]), "rotate(24 80 80)"),
    ball(80, 82, 40, ORANGE) + circle(80, 82, 22, "none", 'stroke="#fff" stroke-width="7" stroke-opacity=".75"') + circle(80, 82, 8, "#fff", 'fill-opacity=".75"'),
    solid("M32 80C52 48 108 48 128 80C108 112 52 112 32 80Z", CREAM, 5) + ball(80, 80, 18, PURPLE, 3) + circle(80, 80, 8, INK) + circle(74, 73, 5, "#fff"),
    group(solid("M80 30A22 22 0 1 1 79.9 30ZM72 70H88V126H72ZM88 96H106V108H88ZM88 114H100V124H88Z", GOLD, 5) + circle(80, 52, 9, GOLD[3]), "rotate(36 80 80)"),
    solid("M112 80L134 58V102Z", ORANGE, 5) + solid("M28 80C44 48 92 48 118 80C92 112 44 112 28 80Z", BLUE, 5) + circle(54, 73, 8, "#fff") + circle(53, 74, 4.5, INK) + line("M78 66Q88 80 78 94", BLUE[3], 4.5),
    solid(box(71, 98, 18, 28, 4), WOOD, 5) + solid(poly([(80, 30), (110, 70), (98, 70), (122, 104), (38, 104), (62, 70), (50, 70)], 6), GREEN, 5),
    solid("M66 84H94L100 122Q80 130 60 122Z", CREAM, 5) + solid("M34 86C34 54 54 40 80 40C106 40 126 54 126 86Q80 98 34 86Z", RED, 5) + circle(62, 64, 9, "#fff") + circle(98, 62, 7, "#fff") + circle(82, 80, 6, "#fff"),
    solid("M44 78C44 54 60 40 80 40C100 40 116 54 116 78C116 90 108 96 104 100V116Q80 126 56 116V100C52 96 44 90 44 78Z", CREAM, 5) + both(circle(66, 78, 10, INK)) + path("M80 90L73 102H87Z", INK) + line("M70 108V118M80 110V120M90 108V118", INK, 4),
    solid("M52 34H108V66C108 90 96 98 88 100V110H102V124H58V110H72V100C64 98 52 90 52 66Z", GOLD, 5) + both(line("M50 46H36C34 66 42 76 56 78", GOLD[3], 13) + line("M50 46H36C34 66 42 76 56 78", GOLD[1], 5)) + path(star(80, 66, 14, soften=3), "#fff"),
    solid("M36 52L58 58Q80 42 102 58L124 52L114 90Q106 118 80 124Q54 118 46 90Z", ORANGE, 5) + path("M60 96Q80 78 100 96Q98 114 80 119Q62 114 60 96Z", CREAM[1]) + both(path("M56 76L72 82L60 90Z", INK)) + path("M72 100H88L80 109Z", INK),
]


def main():
    for number, emblem in enumerate(SIGNS):
        shield = SHIELDS[number % 4]
        colours, stripe = FIELDS[(number * 3 + number // 7) % 7]
        inside = paint(clip(path(shield, "#000")))
        s = path(shield, "#1a0e34", 'fill-opacity=".28" transform="translate(0 6)"')
        s += solid(shield, GOLD, 5)
        field = paint(clip(path(shield, "#000", 'transform="translate(9.6 9.6) scale(.88)"')))
        s += group(path("M0 0H160V160H0Z", slant(f"0 {colours[0]}, .4 {colours[1]}, 1 {colours[2]}")) + path(STRIPES[number // 4 % 4], stripe, 'fill-opacity=".42"'), more=f'clip-path="{field}"')
        s += group(path(shield, "none", f'stroke="{GOLD[3]}" stroke-width="4" stroke-opacity=".75"'), "translate(9.6 9.6) scale(.88)")
        s += group(group(emblem, "translate(80 80) scale(.9) translate(-80 -82)"), more=f'clip-path="{inside}"')
        CRESTS.part(str(number), 0, 0, 160, 160, s)


main()
