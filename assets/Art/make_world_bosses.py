#!/usr/bin/env python3
"""Draws the bosses in parts: python3 assets/Art/make_world_bosses.py

The middle of a boss is at 0, 0, and its feet are at 0, 165. The part "Body" turns about the feet, and is squashed towards them; the face
lies on the body. The parts lie over each other in this order, beginning with the lowest: Shadow, parts behind the body (Back, Flame,
Legs …), Body, Mouth, Eyes, parts that hang over the eyes (Tuft, Crown, Hat …), arms.
Faces: Eyes Open, Closed, Angry, Hurt, Dizzy; Mouth Grin, Open, Hurt.
"""
from make_world_kit import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
FEET = (0, 165)

DEFS = {
    "soft": blur(9), "soft4": blur(4), "round": clip('<ellipse rx="27" ry="29"/>'),
    "eye": rad(-5, -8, 46, "0 #ffffff, .7 #ffffff, 1 #cfdcee"), "iris": lin(0, -18, 0, 20, "0 #2a1238, .5 #5a2a3e, 1 #d8784a"),
    "tooth": lin(0, -12, 0, 14, "0 #ffffff, .5 #fff8e4, 1 #e8cfa4"), "mouth": lin(0, 30, 0, 90, "0 #4a0c2a, 1 #8a1c40"),
    "gold": lin(-60, -150, 60, -60, "0 #fff6b8, .35 #ffd84a, .65 #f09a16, 1 #a94f0a"),
    # Thornback
    "moss": rad(-50, -50, 250, "0 #c8f078, .35 #6cc63e, .7 #2b8f4a, 1 #0f5a48"), "bark": rad(-24, 6, 130, "0 #fff0c8, .45 #f2cd8c, 1 #c98a4e"),
    "thorn": lin(0, -165, 0, -60, "0 #fffbe6, .35 #f2cf8a, 1 #8a5228"), "leafA": lin(-30, -40, 30, 50, "0 #e4fba0, .5 #86d44f, 1 #2f8f5b"),
    "leafB": lin(-30, -40, 30, 50, "0 #a8e05a, .5 #49a83e, 1 #1b6a58"), "root": lin(-30, -30, 30, 40, "0 #e8b478, .5 #b87a44, 1 #6a3c22"),
    # Dune King
    "sand": lin(-110, -100, 110, 160, "0 #fff6d4, .4 #f4d492, .75 #d89c56, 1 #9a5c34"), "whirl": lin(-70, 0, 70, 0, "0 #ffeab4, .4 #ecb868, 1 #a8663a"),
    "cloth": lin(-90, -130, 90, 40, "0 #5aa8ff, .5 #2264d8, 1 #122a86"), "jewel": box_rad(.38, .32, .8, "0 #ffffff, .35 #3ff0e0, 1 #0a6a8a"),
    # Frostpaw
    "fur": rad(-50, -60, 270, "0 #ffffff, .5 #f2f8ff, .78 #c0d8f6, 1 #7ea2dc"), "ice": lin(-20, -150, 20, -80, "0 #ffffff, .4 #a8ecff, 1 #3a9ae0"),
    "mask": rad(-20, -10, 120, "0 #c8f0ff, .5 #7ac8f4, 1 #3a86d0"), "paw": rad(-14, -16, 80, "0 #b8e8ff, .5 #62b4f0, 1 #2866b8"),
    # Cinder
    "rock": rad(-50, -50, 260, "0 #b88a8a, .35 #7a4e56, .7 #4a2c3a, 1 #24121e"), "lava": lin(0, -110, 0, 130, "0 #fff6a0, .4 #ffb02a, 1 #f0401a"),
    "fire": lin(0, -190, 0, -70, "0 #ff5a1e, .5 #ff9a24, 1 #ffe860"), "fire2": lin(0, -160, 0, -70, "0 #ffc02e, 1 #fffbd0"), "glow": rad(0, 0, 120, "0 #ff9a24 .8, .5 #ff6a1a .35, 1 #ff4a1a 0"),
    # Inky
    "squid": rad(-54, -70, 260, "0 #ffd0f6, .3 #e884dc, .65 #a83cba, 1 #54147a"), "arm": lin(-60, -40, 60, 60, "0 #f49ae4, .5 #b048c0, 1 #641c86"), "cup": lin(0, -10, 0, 10, "0 #fff0fa, 1 #ffb6dc"),
    "hat": lin(-90, -170, 90, -80, "0 #5a78d8, .45 #283a9a, 1 #141a58"), "trim": lin(-90, 0, 90, 0, "0 #fff6b8, .4 #ffd84a, 1 #d87c10"),
}


def stroke(d, colour, width, more=""):
    return path(d, "none", f'stroke="{colour}" stroke-width="{width}" {LINE} {more}')


def edged(d, fill, line, width=7):
    return path(d, fill, f'stroke="{line}" stroke-width="{width}" {LINE}')


def star(x, y, r, fill, line, width):
    points = [(x + k * math.sin(i * math.pi / 5), y - k * math.cos(i * math.pi / 5)) for i in range(10) for k in [r if i % 2 == 0 else r * .5]]
    return edged("M" + "L".join(f"{px:.1f} {py:.1f}" for px, py in points) + "Z", fill, line, width)


def eyes(kind, line, apart=42, y=-20, size=1.0, brow="", white="url(#eye)", iris="url(#iris)", shut=""):
    """Both eyes. Bosses frown: their brows lie over the eye's upper edge. `shut` draws closed ones."""
    shut = shut or line
    out = ""
    for s in (-1, 1):
        if kind in ("Open", "Angry"):
            low = 2 if kind == "Open" else 8
            lid = f"M-30 -38H30V{-14 + low + 10 * s}L-30 {-14 + low - 10 * s}Z"  # falls towards the nose
            shape = ellipse(0, 0, 31, 33, line) + ellipse(0, 0, 25, 27, white) + ellipse(-s * 6, 5, 14, 16, iris) + circle(-s * 6 - 5, -2, 5.5, "#fff") \
                + circle(-s * 6 + 5, 12, 3, "#fff", 'fill-opacity=".8"') + f'<g clip-path="url(#round)">{path(lid, brow)}</g>' \
                + stroke(f"M{-s * 33} {-12 + low + 12}L{s * 31} {-26 + low - 5}", line, 11)
        elif kind == "Closed":
            shape = stroke("M-24 0Q0 16 24 0", shut, 9) + stroke(f"M{-s * 30} -14L{s * 28} -28", line, 10)
        elif kind == "Hurt":
            shape = stroke(f"M{s * 22} -20L{-s * 16} 0L{s * 22} 18", shut, 11)
        else:  # Dizzy
            shape = ellipse(0, 0, 31, 33, line) + ellipse(0, 0, 25, 27, white) + stroke("M0 0c5 -6 11 3 4 9c-11 7 -20 -7 -12 -17c12 -12 28 2 23 16c-4 10 -14 13 -22 11", line, 5)
        out += f'<g transform="translate({s * apart} {y}) scale({size})">{shape}</g>'
    return out


def mouth(kind, line, y=46, w=44, fangs=1):
    """`fangs` 1 stand up from the lower jaw, -1 hang from the upper one."""
    if kind == "Grin":
        s = stroke(f"M{-w} {y - 4}Q0 {y + 22} {w} {y - 4}", line, 9)
        return s + "".join(edged(f"M{x - 9} {y + 9}L{x} {y + 9 - fangs * 22}L{x + 9} {y + 9}Z", "url(#tooth)", line, 4.5) for x in (-w * .55, w * .55))
    if kind == "Open":
        s = edged(f"M{-w} {y - 6}Q0 {y - 18} {w} {y - 6}Q{w - 2} {y + 42} 0 {y + 42}Q{-w + 2} {y + 42} {-w} {y - 6}Z", "url(#mouth)", line)
        s += path(f"M{-w * .55} {y + 30}Q0 {y + 8} {w * .55} {y + 30}Q{w * .3} {y + 39} 0 {y + 39}Q{-w * .3} {y + 39} {-w * .55} {y + 30}Z", "#ff7a8c")
        return s + "".join(edged(f"M{x - 8} {y - 9}H{x + 8}L{x} {y + 10}Z", "url(#tooth)", line, 4) for x in (-w * .55, w * .55))
    return edged(f"M{-w * .6} {y + 22}Q{-w * .3} {y - 6} 0 {y + 6}Q{w * .3} {y - 6} {w * .6} {y + 22}Q0 {y + 12} {-w * .6} {y + 22}Z", "url(#mouth)", line)


class Boss:
    def __init__(self, sheet, name, line, brow):
        self.sheet, self.name, self.line, self.brow, self.shapes = sheet, name, line, brow, {}

    def part(self, name, box, shapes, at):
        x0, y0, x1, y1 = box
        self.shapes[name] = shapes, at
        self.sheet.part(f"{self.name}_{name}", x0, y0, x1 - x0, y1 - y0, shapes, at=at)

    def icon(self, sheet, x, y, behind=False):
        """The whole figure, its right arm at x, y."""
        arm, at = self.shapes["Arm"]
        names = [name for name in self.shapes if name != "Arm" and ("_" not in name or name in ("Eyes_Open", "Mouth_Grin"))]
        names.sort(key=lambda name: name not in ("Back", "Whirl", "Flame", "Legs"))
        whole = "".join(self.shapes[name][0] for name in names)
        arms = "".join(f'<g transform="translate({s * x} {y}) scale({s} 1) translate({-at[0]} {-at[1]})">{arm}</g>' for s in (-1, 1))
        sheet.part(self.name, -210, -210, 420, 400, arms + whole if behind else whole + arms, 'data-scale="0.6"')

    def face(self, apart=42, y=-20, size=1.0, mouth_y=46, w=44, fangs=1, **more):
        for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
            self.part("Eyes_" + kind, (-96, y - 48, 96, y + 42), eyes(kind, self.line, apart, y, size, self.brow, **more), (0, y))
        for kind in ("Grin", "Open", "Hurt"):
            self.part("Mouth_" + kind, (-64, mouth_y - 24, 64, mouth_y + 52), mouth(kind, self.line, mouth_y, w, fangs), (0, mouth_y))


def thornback(sheet):
    """A grumpy bush of the jungle with a thorny back."""
    line = "#0b3c34"
    boss = Boss(sheet, "Thornback", line, "#3f9e44")
    thorns = ""
    for i in range(9):
        a = -112 + i * 28
        k = 1.06 - abs(a) / 900
        thorns += f'<g transform="translate(0 30) rotate({a}) scale({k:.2f})">' + edged("M-30 -104Q-14 -150 4 -200Q18 -148 32 -104Z", "url(#thorn)", "#5a3018", 6) + stroke("M-10 -116Q-2 -146 2 -166", "#fff", 5, 'stroke-opacity=".8"') + "</g>"
    boss.part("Back", (-214, -190, 214, 130), thorns, (0, 30))
    feet = "".join(edged(f"M{s * 30} 140Q{s * 28} 116 {s * 62} 116Q{s * 104} 118 {s * 108} 148Q{s * 108} 168 {s * 92} 168H{s * 44}Q{s * 28} 166 {s * 30} 140Z", "url(#root)", "#4a2614")
                   + stroke(f"M{s * 62} 150v14M{s * 84} 148v16", "#4a2614", 5, 'stroke-opacity=".6"') for s in (-1, 1))
    outline = "M0 -112C52 -116 96 -92 112 -52C136 -30 144 8 138 48C130 108 84 146 0 146C-84 146 -130 108 -138 48C-144 8 -136 -30 -112 -52C-96 -92 -52 -116 0 -112Z"
    body = feet + edged(outline, "url(#moss)", line, 8) \
        + path("M0 -58C30 -78 98 -66 104 -8C108 66 70 112 0 112C-70 112 -108 66 -104 -8C-98 -66 -30 -78 0 -58Z", "url(#bark)", f'stroke="{line}" stroke-opacity=".35" stroke-width="5"') \
        + "".join(stroke(f"M{x} {y}q{w / 2} {h} {w} 0", "#b47a44", 5, 'stroke-opacity=".55"') for x, y, w, h in ((-84, 34, 26, 8), (60, 30, 26, 8), (-20, 96, 40, 8), (-78, 62, 18, 6), (62, 58, 18, 6))) \
        + "".join(ellipse(x, y, r, r * .8, "#0f6a4a", 'fill-opacity=".4"') for x, y, r in ((-122, 20, 8), (-120, 48, 5), (124, 26, 7), (118, 60, 6), (-104, 92, 7), (104, 96, 5))) \
        + stroke("M-124 -18C-116 -56 -86 -88 -50 -98", "#fff", 8, 'stroke-opacity=".65"') + ellipse(0, 12, 15, 10, "#7a4426") + ellipse(-4, 9, 5, 3, "#fff", 'fill-opacity=".7"')
    boss.part("Body", (-150, -124, 150, 174), body, FEET)
    boss.face(apart=46, y=-16, mouth_y=46, w=48)
    leaf = "M0 10C-26 -6 -30 -44 -2 -76C26 -46 26 -6 0 10Z"
    tuft = "".join(f'<g transform="translate({x} {y}) rotate({a}) scale({k})">' + edged(leaf, f"url(#leaf{c})", line, 6) + stroke("M0 4V-52", line, 4, 'stroke-opacity=".45"') + "</g>"
                   for x, y, a, k, c in ((-74, -76, -68, .8, "B"), (74, -76, 68, .8, "B"), (-44, -82, -44, 1, "A"), (44, -82, 44, 1, "A"), (-16, -88, -16, 1.1, "B"), (18, -88, 18, 1.1, "A")))
    petal = "".join(f'<g transform="translate(66 -98) rotate({i * 72})">' + edged("M0 0C-18 -10 -16 -34 0 -34C16 -34 18 -10 0 0Z", "#ff7fb0", "#8a1c50", 5) + "</g>" for i in range(5))
    boss.part("Tuft", (-150, -184, 150, -50), tuft + petal + circle(66, -98, 12, "#8a1c50") + circle(66, -98, 8, "#ffe06a"), (0, -86))
    arm = edged("M-18 -30C10 -40 36 -22 40 10C44 36 34 58 14 62C-10 66 -28 50 -30 22C-32 0 -32 -20 -18 -30Z", "url(#leafB)", line) \
        + "".join(edged(f"M{x - 8} {y}Q{x} {y + 22} {x + 9} {y - 3}Z", "url(#tooth)", line, 4.5) for x, y in ((-12, 54), (8, 60), (27, 52))) + stroke("M-16 -6C-10 -18 2 -22 14 -20", "#fff", 6, 'stroke-opacity=".6"')
    boss.part("Arm", (-40, -44, 52, 88), arm, (0, -18))
    return boss


def dune_king(sheet):
    """A ruler of sand: a whirl carries him, and his fists fly beside him."""
    line = "#5e2c18"
    boss = Boss(sheet, "DuneKing", line, "#d9a35a")
    whirl = edged("M-112 56C-70 80 70 80 112 56C126 96 66 112 64 132C62 154 30 172 4 172C-26 172 -58 156 -60 132C-62 112 -126 96 -112 56Z", "url(#whirl)", line) \
        + stroke("M-104 88C-50 114 56 112 104 86M-64 124C-26 140 34 138 62 120M-40 150C-14 162 24 160 44 146", "#fff4d0", 9, 'stroke-opacity=".85"') + stroke("M-88 102C-38 126 50 122 84 102M-50 138C-14 152 28 148 54 134", "#8a4a24", 5, 'stroke-opacity=".5"')
    boss.part("Whirl", (-132, 44, 132, 180), whirl, FEET)
    cloth = "M0 -150C76 -152 116 -112 122 -56L146 62C148 82 118 92 102 74L84 -20H-84L-102 74C-118 92 -148 82 -146 62L-122 -56C-116 -112 -76 -152 0 -150Z"
    stripes = "".join(stroke(f"M{s * x0} {y0}L{s * x1} {y1}", "#ffcb2e", 13) for s in (-1, 1) for x0, y0, x1, y1 in ((84, -36, 120, -50), (88, -6, 127, -22), (94, 24, 133, 8), (99, 52, 139, 38)))
    boss.part("Back", (-160, -162, 160, 96), edged(cloth, "url(#cloth)", "#0c1c5c", 8) + stripes, (0, 60))
    body = edged("M0 -104C66 -106 102 -64 104 -6C106 52 72 90 0 90C-72 90 -106 52 -104 -6C-102 -64 -66 -106 0 -104Z", "url(#sand)", line, 8) \
        + "".join(stroke(d, "#b87842", 5, 'stroke-opacity=".6"') for d in ("M-92 20l16 -8l6 14", "M88 34l-14 -6l-8 12", "M-58 76l10 -12", "M-96 -22l14 4")) \
        + stroke("M-86 -34C-78 -64 -56 -84 -28 -90", "#fff", 8, 'stroke-opacity=".75"') + "".join(ellipse(s * 76, 22, 17, 11, "#e8703a", 'fill-opacity=".4"') for s in (-1, 1)) \
        + edged("M-11 -2Q0 -12 11 -2L8 12Q0 18 -8 12Z", "#d89c56", line, 5)
    collar = edged("M-92 58C-50 92 50 92 92 58C104 84 62 116 0 116C-62 116 -104 84 -92 58Z", "url(#gold)", "#7a3408", 7) \
        + "".join(edged(f"M{x - 11} {y}a11 11 0 1 0 22 0a11 11 0 1 0 -22 0Z", "url(#jewel)", "#7a3408", 4) for x, y in ((-62, 84), (-32, 95), (0, 99), (32, 95), (62, 84)))
    boss.part("Body", (-116, -116, 116, 126), body + collar, FEET)
    boss.face(apart=42, y=-30, mouth_y=34, w=36, fangs=-1)
    crown = edged("M-104 -58C-98 -100 -60 -128 0 -128C60 -128 98 -100 104 -58C70 -82 -70 -82 -104 -58Z", "url(#gold)", "#7a3408", 7) \
        + edged("M-62 -110L-84 -158L-42 -136L0 -182L42 -136L84 -158L62 -110C30 -122 -30 -122 -62 -110Z", "url(#gold)", "#7a3408", 7) + "".join(circle(x, y, 9, "#7a3408") + circle(x, y, 6, "#fff3a0") for x, y in ((-84, -160), (0, -182), (84, -160))) \
        + edged("M0 -126L18 -102L0 -76L-18 -102Z", "url(#jewel)", "#7a3408", 5) + "".join(circle(s * 50, -94, 8, "#e83a4a", 'stroke="#7a3408" stroke-width="4"') for s in (-1, 1)) + stroke("M-88 -76C-76 -98 -50 -112 -26 -116", "#fff", 6, 'stroke-opacity=".85"')
    boss.part("Crown", (-116, -196, 116, -48), crown, (0, -84))
    fist = edged("M-34 -20C-34 -40 -8 -44 8 -40C32 -38 42 -20 40 4C40 28 24 40 0 40C-26 40 -38 24 -38 4Z", "url(#sand)", line) + stroke("M-14 8Q-16 24 -12 36M6 10Q6 26 8 38M-34 2Q0 12 38 2", "#a8663a", 5, 'stroke-opacity=".8"') \
        + edged("M-36 -18Q0 -36 38 -20L38 -34Q0 -54 -34 -34Z", "url(#gold)", "#7a3408", 6)
    boss.part("Arm", (-50, -58, 54, 50), fist, (0, 0))
    return boss


def mummy(sheet, king):
    """For the ground of his tomb: he sleeps in a coffin that stands on end, or somebody who looks like him does."""
    coffin = "M-70 -216H70C124 -204 158 -150 160 -92L132 196Q130 208 116 208H-116Q-130 208 -132 196L-160 -92C-158 -150 -124 -204 -70 -216Z"
    niche = "M-58 -192H58C104 -180 132 -136 134 -88L110 182H-110L-134 -88C-132 -136 -104 -180 -58 -192Z"
    wraps = "M-84 40C-60 74 60 74 84 40L66 172Q64 180 52 180H-52Q-64 180 -66 172Z"
    bands = "".join(stroke(f"M{-w} {y}Q0 {y + 22} {w} {y - 8}", "#a8845c", 5) for y, w in ((96, 78), (120, 74), (144, 70), (166, 66)))
    fist, at = king.shapes["Arm"]
    fists = "".join(f'<g transform="translate({s * 36} 104) scale({s * .7} .7)">{fist}</g>' for s in (-1, 1))
    asleep = "".join(king.shapes[name][0] for name in ("Back", "Body", "Mouth_Grin", "Eyes_Closed", "Crown"))
    sheet.part("Desert_Mummy", -170, -226, 340, 444, edged(coffin, "url(#gold)", "#5e2c18", 9) + "".join(stroke(f"M{s * 143} {y}L{s * 118} {y + 4}", "#2a50b0", 13) for s in (-1, 1) for y in (-60, -20, 20, 60, 100, 140))
               + edged(niche, "#3a1e3c", "#5e2c18", 7) + edged(wraps, "#ecd6a8", "#5e2c18", 7) + bands + f'<g transform="translate(0 -22) scale(.82)">{asleep}</g>' + fists, 'data-own="1"', at=(0, 0))


def furry(cx, cy, rx, ry, teeth, depth, seed=1):
    """The outline of something shaggy."""
    by, points = random.Random(seed), []
    for i in range(teeth * 2):
        a = math.pi * i / teeth - math.pi / 2
        k = 1 + (depth * by.uniform(.7, 1.2) if i % 2 else 0)
        points.append((cx + rx * k * math.cos(a + (.05 if i % 2 else 0)), cy + ry * k * math.sin(a + (.05 if i % 2 else 0))))
    d = f"M{points[0][0]:.1f} {points[0][1]:.1f}"
    for i in range(0, len(points), 2):
        (tx, ty), (ex, ey) = points[i + 1], points[(i + 2) % len(points)]
        d += f"Q{(points[i][0] + tx) / 2 + (tx - cx) * .06:.1f} {(points[i][1] + ty) / 2 + (ty - cy) * .06:.1f} {tx:.1f} {ty:.1f}Q{(ex + tx) / 2 - (tx - cx) * .02:.1f} {(ey + ty) / 2 - (ty - cy) * .02:.1f} {ex:.1f} {ey:.1f}"
    return d + "Z"


def frostpaw(sheet):
    """A yeti that left its mountain."""
    line = "#2a4a8c"
    boss = Boss(sheet, "Frostpaw", line, "#7cc4f0")
    feet = "".join(edged(f"M{s * 22} 144Q{s * 24} 116 {s * 62} 116Q{s * 102} 118 {s * 104} 146Q{s * 104} 168 {s * 84} 168H{s * 42}Q{s * 22} 166 {s * 22} 144Z", "url(#paw)", line)
                   + "".join(ellipse(s * x, 156, 8, 7, "#d8f4ff", 'fill-opacity=".8"') for x in (42, 62, 82)) for s in (-1, 1))
    body = feet + edged(furry(0, 16, 122, 120, 22, .13, 4), "url(#fur)", line, 8) \
        + edged("M0 -58C26 -76 86 -66 88 -12C90 44 56 76 0 76C-56 76 -90 44 -88 -12C-86 -66 -26 -76 0 -58Z", "url(#mask)", line, 6) \
        + stroke("M-110 -20C-102 -56 -76 -84 -44 -94", "#fff", 9) + "".join(stroke(f"M{x} {y}q7 14 16 3q6 14 16 -2", "#8aaee4", 5.5) for x, y in ((-56, 96), (-14, 108), (30, 94))) \
        + "".join(ellipse(s * 64, 20, 15, 10, "#ff8ab0", 'fill-opacity=".6"') for s in (-1, 1)) + edged("M-15 4Q0 -6 15 4Q12 20 0 20Q-12 20 -15 4Z", "#ff7aa0", line, 5) + ellipse(-5, 6, 4, 3, "#fff", 'fill-opacity=".8"')
    boss.part("Body", (-152, -136, 152, 174), body, FEET)
    boss.face(apart=42, y=-24, mouth_y=42, w=34, fangs=1)
    horn = "M-12 10C-14 -20 -34 -34 -56 -62C-18 -62 12 -36 20 2Z"
    tuft = "".join(f'<g transform="translate({s * 66} -88) scale({s} 1)">' + f'<g transform="scale(-1 1)">{edged(horn, "url(#ice)", line, 6)}{stroke("M-34 -50Q-8 -34 2 -10", "#fff", 5)}</g></g>' for s in (-1, 1)) \
        + edged("M-70 -72Q-62 -112 -28 -114Q-34 -136 -12 -146Q-8 -126 8 -122Q16 -138 36 -138Q28 -118 40 -110Q64 -104 70 -72Q52 -86 36 -70Q22 -88 6 -64Q-12 -88 -28 -68Q-48 -88 -70 -72Z", "url(#fur)", line, 7) + stroke("M-50 -88Q-40 -102 -24 -104", "#fff", 6)
    boss.part("Tuft", (-140, -162, 140, -50), tuft, (0, -80))
    arm = edged("M-20 -50C6 -62 34 -46 40 -14L52 28C54 62 34 84 6 84C-24 84 -42 62 -38 30C-34 4 -40 -30 -20 -50Z", "url(#fur)", line) + edged("M-38 30Q-26 16 -14 28Q0 14 14 28Q30 14 52 28C56 62 34 86 6 86C-24 86 -42 62 -38 30Z", "url(#paw)", line, 6) \
        + "".join(edged(f"M{x - 7} {y}Q{x} {y + 20} {x + 8} {y - 2}Z", "url(#tooth)", line, 4.5) for x, y in ((-16, 78), (6, 83), (28, 76))) + ellipse(6, 50, 15, 11, "#d8f4ff", 'fill-opacity=".75"') + stroke("M-18 -22Q-14 -38 4 -42", "#fff", 7)
    boss.part("Arm", (-54, -68, 66, 110), arm, (0, -34))
    return boss


def cinder(sheet):
    """A small volcano with a temper."""
    line = "#1c0a16"
    boss = Boss(sheet, "Cinder", line, "#5a3642")
    flame = "M-70 -70C-92 -112 -62 -134 -66 -166C-40 -150 -38 -132 -30 -122C-30 -152 -6 -172 4 -196C18 -168 36 -152 30 -122C42 -130 46 -146 66 -158C62 -130 90 -108 70 -70Z"
    boss.part("Flame", (-96, -206, 96, -56), circle(0, -120, 90, "#ff8a24", 'fill-opacity=".3" filter="url(#soft)"') + edged(flame, "url(#fire)", "#a81c10", 6)
              + path("M-42 -70C-54 -96 -36 -106 -34 -126C-18 -112 -14 -104 -10 -98C-8 -120 2 -130 6 -146C18 -124 24 -112 20 -98C30 -104 34 -112 42 -122C44 -102 54 -92 42 -70Z", "url(#fire2)"), (0, -70))
    feet = "".join(edged(f"M{s * 26} 146L{s * 34} 118L{s * 84} 112L{s * 114} 140L{s * 108} 166H{s * 36}Z", "url(#rock)", line) for s in (-1, 1))
    outline = "M-72 -92L72 -92L92 -58L116 -24L124 22L146 62L138 110L104 142L-104 142L-138 110L-146 62L-124 22L-116 -24L-92 -58Z"
    cracks = "M-118 66L-90 56L-78 76L-50 72M-128 100L-100 98L-86 118M120 60L94 70L84 58L66 74M128 104L104 98L88 116L58 112M-24 138L-10 116L16 122L30 104M-100 -22L-86 -6L-92 14M100 -18L88 0L98 18"
    body = feet + edged(outline, "url(#rock)", line, 9) + stroke(cracks, "#ff5a1a", 15, 'stroke-opacity=".5" filter="url(#soft4)"') + stroke(cracks, "url(#lava)", 8) + stroke(cracks, "#fff6a0", 2.5) \
        + path("M-92 -58L-72 -92L-30 -92L-52 -52L-98 -18L-116 -24Z", "#fff", 'fill-opacity=".16"') + path("M104 142L138 110L146 62L118 84L96 124Z", "#0c0410", 'fill-opacity=".3"') + stroke("M-104 -28L-82 -62L-70 -82", "#fff", 7, 'stroke-opacity=".5"')
    pour = edged("M-84 -96C-60 -112 60 -112 84 -96C92 -86 88 -74 78 -70C76 -54 60 -52 56 -66C50 -76 42 -76 38 -66C34 -40 12 -40 10 -64C6 -76 -4 -76 -8 -68C-14 -56 -30 -56 -34 -70C-42 -78 -50 -74 -54 -60C-60 -44 -78 -50 -80 -72C-92 -76 -92 -88 -84 -96Z", "url(#lava)", "#7a1410", 7) \
        + path("M-64 -94Q0 -108 62 -94Q30 -84 0 -84Q-34 -84 -64 -94Z", "#fffbd0") + stroke("M-70 -78v14M24 -76v18M66 -80v8", "#fff6c0", 6)
    boss.part("Body", (-158, -120, 158, 176), body + pour, FEET)
    boss.face(apart=44, y=-6, mouth_y=56, w=46, fangs=1, white="#ffe95a", iris="#7a1410", shut="#ffb63a")
    arm = edged("M-26 -36L8 -46L34 -26L42 16L30 52L-6 58L-34 34L-36 -8Z", "url(#rock)", line) + stroke("M-22 6L-4 14L6 2L26 14", "#ff5a1a", 12, 'stroke-opacity=".5" filter="url(#soft4)"') + stroke("M-22 6L-4 14L6 2L26 14", "url(#lava)", 6.5) \
        + path("M-26 -36L8 -46L14 -24L-18 -12L-36 -8Z", "#fff", 'fill-opacity=".18"') + stroke("M-10 40v12M10 38v14", line, 5)
    boss.part("Arm", (-48, -58, 54, 70), arm, (0, -24))
    return boss


def inky(sheet):
    """The captain of the reef."""
    line = "#3a0c58"
    boss = Boss(sheet, "Inky", line, "#b850c4")
    legs = ""
    for s in (-1, 1):
        for d in (f"M{s * 46} 82C{s * 70} 140 {s * 124} 150 {s * 146} 122C{s * 160} 100 {s * 138} 84 {s * 128} 98", f"M{s * 20} 90C{s * 26} 150 {s * 66} 168 {s * 92} 152C{s * 104} 142 {s * 92} 130 {s * 84} 136"):
            legs += stroke(d, line, 46) + stroke(d, "#b048c0", 32) + stroke(d, "#ee98e2", 9, f'stroke-opacity=".55" transform="translate(-4 -8)"')
    cups = "".join(ellipse(s * x, y, 7, 6, "url(#cup)") for s in (-1, 1) for x, y in ((74, 128), (98, 142), (124, 140), (38, 146), (60, 158)))
    boss.part("Legs", (-176, 60, 176, 186), legs + cups, (0, 84))
    outline = "M0 -128C76 -130 126 -82 126 -20C126 22 104 46 100 72C94 104 50 112 0 112C-50 112 -94 104 -100 72C-104 46 -126 22 -126 -20C-126 -82 -76 -130 0 -128Z"
    body = edged(outline, "url(#squid)", line, 8) + "".join(ellipse(x, y, r, r * .82, "#ffd8f8", 'fill-opacity=".45"') for x, y, r in ((-102, -34, 10), (-96, -8, 6), (100, -44, 9), (108, -16, 6), (90, 58, 8), (-88, 60, 7), (-70, 82, 5))) \
        + "".join(ellipse(s * 78, 34, 18, 12, "#ff5a8a", 'fill-opacity=".5"') for s in (-1, 1)) + stroke("M-108 -52C-98 -84 -76 -104 -48 -112", "#fff", 8, 'stroke-opacity=".7"')
    boss.part("Body", (-138, -140, 138, 122), body, FEET)
    boss.face(apart=44, y=-16, mouth_y=46, w=36, fangs=-1)
    hat = edged("M-128 -78C-110 -150 -70 -186 0 -188C70 -186 110 -150 128 -78C134 -62 116 -56 104 -64C60 -92 -60 -92 -104 -64C-116 -56 -134 -62 -128 -78Z", "url(#hat)", "#0c1040", 8) \
        + stroke("M-116 -72C-60 -108 60 -108 116 -72", "url(#trim)", 12) + stroke("M-116 -79C-60 -115 60 -115 116 -79", "#7a3408", 3.5, 'stroke-opacity=".6"') \
        + edged("M0 -168C28 -168 38 -146 32 -128L20 -112H-20L-32 -128C-38 -146 -28 -168 0 -168Z", "#fff2e2", "#7a3a4a", 5) + stroke("M0 -164V-116M-16 -160Q-20 -136 -12 -116M16 -160Q20 -136 12 -116", "#e08a8a", 4.5) + stroke("M-98 -110C-84 -142 -62 -160 -38 -168", "#fff", 7, 'stroke-opacity=".6"')
    boss.part("Hat", (-142, -200, 142, -48), hat, (0, -84))
    d = "M-4 -6C22 -16 58 -4 56 30C54 58 20 58 20 36C20 24 32 22 36 30"
    boss.part("Arm", (-36, -36, 88, 74), stroke(d, line, 42) + stroke(d, "#b048c0", 28) + stroke(d, "#ee98e2", 8, 'stroke-opacity=".55" transform="translate(-3 -7)"') + "".join(ellipse(x, y, 6, 5, "url(#cup)") for x, y in ((14, 0), (36, 6), (47, 24), (38, 44))), (-4, -6))
    return boss


def bullets(sheet):
    """What they throw. Seed and Fireball fly toward +x."""
    part = lambda name, size, shapes: sheet.part(name, -size / 2, -size / 2, size, size, shapes)
    thorns = "".join(f'<g transform="rotate({a})">{edged("M-9 -26L0 -48L9 -26Z", "url(#tooth)", "#0b3c34", 4.5)}</g>' for a in range(0, 360, 45))
    part("Seed", 112, thorns + circle(0, 0, 33, "#0b3c34") + circle(0, 0, 27, "url(#seed)") + stroke("M-16 -8Q-12 -18 0 -20", "#fff", 6, 'stroke-opacity=".8"') + edged("M-6 14Q-10 -2 8 -8Q12 8 -6 14Z", "#e4fba0", "#0b3c34", 3.5))
    tail = "M30 0C30 24 10 38 -12 34C-34 36 -52 26 -92 30C-70 18 -78 8 -104 2C-78 -4 -70 -14 -88 -28C-54 -24 -36 -38 -12 -34C10 -38 30 -24 30 0Z"
    sheet.part("Fireball", -112, -50, 160, 100, circle(-4, 0, 42, "#ff8a24", 'fill-opacity=".45" filter="url(#soft4)"') + edged(tail, "url(#flying)", "#a81c10", 6) + path("M20 0C20 16 6 26 -10 22C-26 24 -36 14 -60 14C-46 6 -50 -6 -58 -14C-36 -14 -26 -24 -10 -22C6 -26 20 -16 20 0Z", "#ffd23a") + circle(-2, 0, 14, "#fffbd0"), at=(0, 0))
    spins = ""
    for i, (r, o, w) in enumerate(((78, .55, 20), (62, .75, 20), (46, .9, 18), (30, 1, 15), (15, 1, 12))):
        for turn in (0, 180):
            a = math.radians(turn + i * 50)
            b = a + 2.5
            spins += stroke(f"M{r * math.cos(a):.0f} {r * math.sin(a):.0f}A{r} {r} 0 0 1 {r * math.cos(b):.0f} {r * math.sin(b):.0f}", ("#d89c56", "#f4d492")[i % 2], w, f'stroke-opacity="{o}"')
    part("Sandstorm", 220, circle(0, 0, 92, "#e4b46c", 'fill-opacity=".75" filter="url(#soft)"') + circle(0, 0, 74, "#ecc886", 'fill-opacity=".8"') + spins + "".join(circle(math.cos(a) * r, math.sin(a) * r, s, "#8a5430") for a, r, s in ((.4, 84, 5), (1.7, 70, 4), (2.9, 88, 6), (4.0, 66, 4), (5.2, 86, 5))))


def main():
    DEFS["seed"], DEFS["flying"] = rad(-10, -10, 44, "0 #e4fba0, .5 #6cc63e, 1 #1b6a58"), lin(-104, 0, 30, 0, "0 #f0301a .7, .5 #ff6a1a, 1 #ffa42a")
    sheet = Sheet("Bosses", DEFS)
    icons = Sheet("Icons/Boss", DEFS)
    icons.unit = None
    for draw, x, y in (thornback, 128, 30), (dune_king, 150, 30), (frostpaw, 122, 30), (cinder, 140, 30), (inky, 104, 70):
        boss = draw(sheet)
        boss.icon(icons, x, y)
        if draw is dune_king:
            mummy(Sheet("MapBgItems", DEFS), boss)
    bullets(sheet)
    sheet.part("Shadow", -130, -30, 260, 60, ellipse(0, 0, 108, 16, "#24123c", 'fill-opacity=".42" filter="url(#soft4)"'))
    sheet.show()


if __name__ == "__main__":
    main()
