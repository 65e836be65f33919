#!/usr/bin/env python3
"""Draws the guns that players collect, and a picture of every gun: python3 assets/Art/make_world_guns_collected.py

Seats, eyes and mouths lie as in make_world_guns.py, so that all guns can play the same clips. Further parts that
move hang at the sides (Ear), behind the muzzle (Crest) or below the gun (Tail).
"""
from make_world_guns import *

DEFS.update({
    # Tuk, a toucan
    "ink": rad(-30, -22, 150, "0 #8d9cff, .3 #4a58c8, .72 #2a2f86, 1 #171a52"), "bib": rad(0, 30, 80, "0 #fffbe0, .6 #ffe88a, 1 #ffc23a"),
    "wing": lin(-140, -10, -70, 90, "0 #63e6ff, .4 #2f7ae8, 1 #28309a"), "beak": lin(-30, 20, 30, 80, "0 #fff08a, .4 #ffa62a, 1 #e8501a"),
    "nest": lin(-52, -112, 46, -8, "0 #ffe6b0, .4 #d99a52, 1 #7c4420"), "nestin": lin(-40, -100, 40, -20, "0 #6a3818, .6 #a8683a, 1 #e8b878"),
    "nest2": lin(-28, 72, 28, 128, "0 #ffe6b0, .4 #d99a52, 1 #7c4420"),
    # Boomer, an old cannon
    "iron": rad(-34, -26, 152, "0 #b8c8e8, .3 #6f80ac, .7 #414c78, 1 #222848"), "iron2": lin(-28, 72, 28, 128, "0 #dbe6ff, .4 #7f90bc, 1 #333c64"),
    "ironM": lin(-52, -112, 46, -8, "0 #e6eeff, .35 #8d9dc6, .7 #4d5a86, 1 #242a4c"), "ironin": lin(-40, -100, 40, -20, "0 #1c2140, .6 #465178, 1 #9fb0d8"),
    "brass": lin(-90, -10, 90, 70, "0 #fff0a8, .4 #f0b83a, 1 #a8621a"), "wheel": rad(-105, 50, 60, "0 #ffcf8a, .6 #c87a3c, 1 #74401c"),
    "lampY": rad(0, 10, 30, "0 #fffde0, .5 #ffe66a, 1 #ff9a1f"), "ember": rad(0, 58, 22, "0 #fff6b0, .5 #ff9a2a, 1 #d8341a"),
    # Skara, a scarab
    "plum": rad(-30, -22, 150, "0 #f0a8ff, .32 #b04af0, .72 #6a1fb8, 1 #35107a"), "plate": rad(0, 20, 88, "0 #ffe6ff, .6 #e0a8ff, 1 #a860e8"),
    "case": lin(-130, -40, -40, 100, "0 #a8fff0, .3 #2fc8d8, .65 #4a58e0, 1 #6a1fb8"), "gauze": lin(-150, 0, -50, 90, "0 #ffffff .9, 1 #b8f4ff .55"),
    "leafeye": rad(0, 10, 34, "0 #f8ffd0, .6 #b8f45a, 1 #4cb83a"),
    # Moko, a carved mask
    "carved": lin(-90, -80, 90, 110, "0 #ffcf8a, .4 #d0803c, 1 #7c3a1c"), "carved2": lin(-28, 72, 28, 128, "0 #ffe0a8, .45 #d0904e, 1 #7a4424"),
    "leaf": lin(-150, -60, -70, 60, "0 #c8f46a, .45 #52b83a, 1 #17682e"), "straw": lin(0, 90, 0, 140, "0 #ffe9a0, 1 #d8963a"),
    "bone": lin(0, 30, 0, 76, "0 #ffffff, 1 #f0dcb0"),
    # Silva, a silver monkey
    "silver": rad(-30, -26, 152, "0 #ffffff, .34 #d8e4f8, .72 #94a8d0, 1 #50608e"), "rose": rad(0, 26, 84, "0 #fff4ec, .6 #ffd8c4, 1 #f0a890"),
    "moonM": lin(-52, -112, 46, -8, "0 #ffffff, .35 #bfe6ff, .68 #5a9cf0, 1 #27489c"), "moonin": lin(-40, -100, 40, -20, "0 #1c2c70, .6 #4a7cd0, 1 #c8f0ff"),
    "moon2": lin(-28, 72, 28, 128, "0 #ffffff, .4 #a8d8ff, 1 #3460b8"),
    # Quetz, a feathered serpent
    "jade": rad(-30, -24, 150, "0 #d0ffb8, .3 #4cdc8a, .7 #139a72, 1 #075a58"), "belly": rad(0, 40, 84, "0 #fffbd0, .6 #ffe48a, 1 #e8b03a"),
    "plumeR": lin(-160, -70, -60, 40, "0 #ffd24a, .3 #ff7a2a, 1 #c81e48"), "plumeB": lin(-160, -30, -60, 60, "0 #8af4ff, .4 #2f9af0, 1 #2a3cb0"),
    "shot": rad(-14, -76, 62, "0 #ffb0a0, .4 #f0344a, 1 #8a0826"), "next": rad(-8, 92, 34, "0 #b8ecff, .45 #2c8cf5, 1 #0a3484"),
    "goldeye": rad(0, 10, 34, "0 #fffbd0, .55 #ffd84a, 1 #f08a1a"),
})


class Recorder(Sheet):
    """Also remembers the shapes, to put them together."""
    def part(self, name, x, y, w, h, shapes, more="", at=None):
        super().part(name, x, y, w, h, shapes, more, at)
        self.__dict__.setdefault("drawn", {})[name] = shapes


def edge(dark, width=6):
    return f'stroke="{dark}" stroke-width="{width}" {LINE}'


def both(shapes):
    return shapes + mirror(shapes)


def gaze(kind, dark, draw, x=35, lid=None):
    """Both eyes in the five moods. `draw` gives the open white of the right one; a lid hangs over it."""
    if kind in ("Closed", "Happy"):
        line = f"M{x - 19} 14Q{x} 30 {x + 19} 14" if kind == "Closed" else f"M{x - 20} 22Q{x} -14 {x + 20} 22"
        return both(path(line, "none", edge(dark, 8)))
    s = both(draw + (lid or ""))
    if kind == "Sad":
        s += both(ellipse(x, 19, 11, 13, "#2a1238") + circle(x - 4, 13, 4.5, "#fff")) + both(path(f"M{x - 21} -20Q{x + 4} -19 {x + 26} -6", "none", edge(dark, 7)))
    if kind == "Dizzy":
        s += "".join(path(f"M{c} 12c4 -5 9 2 3 7c-8 5 -15 -5 -9 -12c9 -9 21 1 17 12", "none", edge("#4b2a6e", 4)) for c in (x, -x))
    return s


def rounds(dark, white="url(#eye)", rx=20, ry=24, x=35):
    return ellipse(x, 12, rx + 4, ry + 4, dark) + f'<g transform="translate({x} 0)">{ellipse(0, 12, rx, ry, white)}</g>'


def irises(shape, x=35):
    return "".join(f'<g transform="translate({c} 0)">{shape}</g>' for c in (x - 3, 3 - x))


def figure(sheet, name, dark, ear, body, eye, iris, mouths, metal, ear_at, crest=None, tail=None, lid=None, x=35, cheeks=True, edge_metal="#7a3408", mouth_box=(-50, 24, 100, 62)):
    sheet.part(name + "_Ear", -178, -96, 150, 220, ear, at=ear_at)
    if crest:
        sheet.part(name + "_Crest", -120, -176, 240, 130, crest, at=(0, -70))
    if tail:
        sheet.part(name + "_Tail", -160, 20, 320, 140, tail, at=(0, 70))
    sheet.part(name + "_Body", -116, -84, 232, 214, body, at=(0, 0))
    for kind in ("Open", "Closed", "Happy", "Sad", "Dizzy"):
        sheet.part(f"{name}_Eyes_{kind}", -80, -32, 160, 84, gaze(kind, dark, eye, x, lid), at=(0, 10))
    sheet.part(name + "_Pupils", -66, -16, 132, 58, irises(iris, x), at=(0, 13))
    for kind, shapes in mouths.items():
        sheet.part(f"{name}_Mouth_{kind}", *mouth_box, shapes, at=(0, 55))
    sheet.part(name + "_Cheeks", -100, 28, 200, 40, both(ellipse(74, 46, 19, 14, "url(#blush)")) if cheeks else "", at=(0, 46))
    sheet.part(name + "_Muzzle", -60, -120, 120, 120, muzzle(metal, metal_in(metal), edge_metal, "#fff3d8"))
    sheet.part(name + "_Lip", -62, -54, 124, 54, lip(metal, edge_metal))
    sheet.part(name + "_Pouch", -38, 62, 76, 76, pouch({"nest": "nest2", "ironM": "iron2", "gold": "gold2", "moonM": "moon2"}[metal], edge_metal))


def metal_in(metal):
    return {"nest": "nestin", "ironM": "ironin", "gold": "goldin", "moonM": "moonin"}[metal]


def tuk(sheet):
    """A toucan who can't sit still."""
    dark = "#10123c"
    wing = path("M-66 -6C-104 -30 -140 -14 -150 24C-140 24 -136 30 -142 48C-130 44 -124 52 -126 70C-112 62 -106 70 -104 86C-84 78 -66 60 -60 40Z", "url(#wing)", edge(dark)) \
        + path("M-80 14Q-112 8 -134 24M-78 28Q-104 30 -122 50M-74 42Q-92 50 -102 68", "none", edge("#b8f4ff", 5))
    crest = "".join(path(d, c, edge(dark, 5)) for d, c in (("M-14 -96C-52 -120 -66 -150 -58 -166C-30 -160 -6 -138 2 -104Z", "url(#wing)"), ("M14 -96C52 -120 66 -150 58 -166C30 -160 6 -138 -2 -104Z", "url(#wing)"), ("M-14 -100Q-20 -150 0 -172Q20 -150 14 -100Z", "#ffb02a")))
    feet = both(path("M44 100L30 122M44 100L46 126M44 100L62 120", "none", edge("#7a3408", 14)) + path("M44 100L30 122M44 100L46 126M44 100L62 120", "none", edge("#ffa62a", 7)))
    body = feet + path("M0 -74C56 -74 94 -40 98 14C102 72 62 108 0 108C-62 108 -102 72 -98 14C-94 -40 -56 -74 0 -74Z", "url(#ink)", edge(dark)) \
        + path("M0 24C34 0 78 20 70 58C62 92 32 100 0 100C-32 100 -62 92 -70 58C-78 20 -34 0 0 24Z", "url(#bib)") \
        + both(circle(42, 10, 33, "#2fd8e0") + circle(42, 10, 33, "none", 'stroke="#0f7aa8" stroke-width="4"')) + path("M-88 -6C-84 -34 -64 -54 -46 -60", "none", edge("#c8d4ff", 7))
    top, low = "M-38 34Q0 10 38 34Q34 56 0 62Q-34 56 -38 34Z", "M-26 52Q0 46 26 52Q20 76 0 78Q-20 76 -26 52Z"
    shine = path("M-24 34Q-10 24 6 25", "none", edge("#fffbe0", 5))
    mouths = {"Smile": path("M-40 34Q0 8 40 34Q38 64 0 74Q-38 64 -40 34Z", "url(#beak)", edge("#8f2e10", 5)) + path("M-34 46Q0 68 34 46", "none", edge("#8f2e10", 5)) + shine,
              "Open": path(low, "#e8501a", edge("#8f2e10", 5)) + path("M-18 56Q0 50 18 56Q12 68 0 68Q-12 68 -18 56Z", "#ff7a8c") + path("M-40 30Q0 4 40 30Q34 48 0 50Q-34 48 -40 30Z", "url(#beak)", edge("#8f2e10", 5)) + path("M-24 28Q-10 18 6 19", "none", edge("#fffbe0", 5)),
              "Oh": path("M-26 32Q0 10 26 32Q28 60 0 72Q-28 60 -26 32Z", "url(#beak)", edge("#8f2e10", 5)) + ellipse(0, 52, 9, 10, "#6a1236", edge("#8f2e10", 4)),
              "Sad": path(top, "url(#beak)", edge("#8f2e10", 5)) + path("M-30 54Q0 34 30 54", "none", edge("#8f2e10", 5)) + shine}
    iris = circle(0, 12, 12, "#1c1440") + circle(-4, 7, 4.5, "#fff")
    figure(sheet, "Tuk", dark, wing, body, rounds(dark, rx=16, ry=18, x=42), iris, mouths, "nest", (-70, 20), crest=crest, x=42, cheeks=False, edge_metal="#5a2c12")


def boomer(sheet):
    """An old ship's cannon with portholes for eyes."""
    dark, brown = "#1a1e3c", "#4c2616"
    wheel = circle(-104, 56, 46, brown) + circle(-104, 56, 41, "url(#wheel)") + circle(-104, 56, 28, brown) + circle(-104, 56, 24, "#2c1a30")
    for i in range(6):
        a = math.pi * i / 3
        wheel += path(f"M-104 56L{-104 + math.cos(a) * 30:.1f} {56 + math.sin(a) * 30:.1f}", "none", edge(brown, 13)) + path(f"M-104 56L{-104 + math.cos(a) * 32:.1f} {56 + math.sin(a) * 32:.1f}", "none", edge("#e8a862", 7))
    wheel += circle(-104, 56, 13, brown) + circle(-104, 56, 9, "url(#brass)") + path("M-138 40A38 38 0 0 1 -114 20", "none", edge("#fff0d0", 5))
    crest = path("M58 -92C82 -104 80 -126 96 -136", "none", edge(brown, 13)) + path("M58 -92C82 -104 80 -126 96 -136", "none", edge("#f4d8a0", 7)) \
        + path("M97 -162L102 -146L118 -150L108 -137L118 -124L102 -127L96 -112L90 -127L75 -124L85 -137L76 -150L91 -147Z", "#ffe05a", edge("#d8501a", 5)) + circle(97, -137, 7, "#fff")
    body = path("M-62 -72H62C92 -64 106 -20 104 24C102 76 62 110 0 110C-62 110 -102 76 -104 24C-106 -20 -92 -64 -62 -72Z", "url(#iron)", edge(dark)) \
        + path("M-103 -22Q0 -2 103 -22L104 -4Q0 16 -104 -4Z", "url(#brass)", edge(brown, 5)) + path("M-92 66Q0 96 92 66L84 82Q0 112 -84 82Z", "url(#brass)", edge(brown, 5)) \
        + both("".join(circle(x, y, 4.5, "#fff4c0", edge(brown, 3)) for x, y in ((92, -11), (62, -4), (70, 84)))) + path("M-90 40C-96 20 -94 4 -92 2M-84 -40C-78 -54 -70 -60 -62 -62", "none", edge("#e0eaff", 7))
    grill = lambda d, fill: path(d, fill, edge(dark, 5))
    mouths = {"Smile": grill("M-26 46Q0 54 26 46Q24 70 0 71Q-24 70 -26 46Z", "#f4f8ff") + path("M-13 50V67M0 52V70M13 50V67M-24 58Q0 64 24 58", "none", edge(dark, 3.5)),
              "Open": grill("M-28 42Q0 46 28 42Q28 74 0 75Q-28 74 -28 42Z", "url(#ember)") + path("M-18 45L-14 54L-8 46M8 46L14 54L18 45", "#f4f8ff", edge(dark, 3)),
              "Oh": circle(0, 57, 15, dark) + circle(0, 57, 10, "url(#ember)"),
              "Sad": grill("M-24 66Q-22 46 0 45Q22 46 24 66Q0 58 -24 66Z", "#f4f8ff") + path("M-10 50V60M0 48V59M10 50V60", "none", edge(dark, 3.5))}
    eye = circle(38, 14, 30, brown) + circle(38, 14, 26, "url(#brass)") + circle(38, 14, 19, brown) + f'<g transform="translate(38 4)">{circle(0, 10, 16, "url(#lampY)")}</g>'
    figure(sheet, "Boomer", dark, wheel, body, eye, circle(0, 14, 8.5, "#3a1a10") + circle(-3, 10, 3.2, "#fff"), mouths, "ironM", (-104, 56), crest=crest, x=38, cheeks=False, edge_metal="#1a1e3c")


def skara(sheet):
    """A scarab: the wing cases open when she is glad."""
    dark = "#280a5c"
    case = path("M-44 -36C-110 -20 -160 40 -150 96C-120 104 -78 84 -52 52Z", "url(#gauze)", edge("#7ac8e8", 4)) + path("M-56 -10Q-110 24 -136 84M-54 14Q-90 44 -108 84", "none", edge("#8ad8f0", 3.5)) \
        + path("M-34 -62C-90 -60 -134 -14 -130 46C-128 76 -108 98 -84 104C-64 70 -46 20 -34 -62Z", "url(#case)", edge(dark)) + path("M-60 -38C-92 -24 -112 8 -112 40", "none", edge("#e0ffff", 7)) \
        + "".join(circle(x, y, r, "#ffd84a", edge(dark, 3)) for x, y, r in ((-96, 54, 9), (-82, 78, 6), (-74, 40, 5)))
    crest = both(path("M40 -96C52 -130 74 -148 96 -140", "none", edge(dark, 13)) + path("M40 -96C52 -130 74 -148 96 -140", "none", edge("#c878ff", 6)) + circle(98, -138, 13, dark) + circle(98, -138, 9, "#ffd84a") + circle(95, -142, 3, "#fff"))
    legs = both("".join(path(d, "none", edge(dark, 17)) + path(d, "none", edge("#b04af0", 8)) for d in ("M58 84L84 104L78 120", "M32 96L46 114L40 124")))
    body = legs + path("M0 -72C52 -72 84 -40 88 10C92 70 54 108 0 108C-54 108 -92 70 -88 10C-84 -40 -52 -72 0 -72Z", "url(#plum)", edge(dark)) \
        + path("M0 -16C26 -36 76 -26 76 20C76 66 40 92 0 92C-40 92 -76 66 -76 20C-76 -26 -26 -36 0 -16Z", "url(#plate)", edge("#7a2cc8", 4)) + path("M-78 -14C-74 -38 -58 -54 -44 -60", "none", edge("#ffe6ff", 7))
    fang = both(path("M22 50C34 54 32 74 14 76C20 68 18 60 10 56Z", "#ffd84a", edge(dark, 4)))
    mouths = {"Smile": fang + path("M-14 50Q0 62 14 50", "none", edge(dark, 6)), "Open": both(path("M26 42C44 50 40 76 20 80C26 70 24 58 12 52Z", "#ffd84a", edge(dark, 4))) + path("M-14 46Q0 42 14 46Q14 70 0 70Q-14 70 -14 46Z", "#6a1236", edge(dark, 5)),
              "Oh": fang + ellipse(0, 54, 7, 9, "#6a1236", edge(dark, 5)), "Sad": both(path("M20 66C32 60 30 44 14 44C20 50 18 58 10 62Z", "#ffd84a", edge(dark, 4))) + path("M-12 62Q0 48 12 62", "none", edge(dark, 6))}
    eye = f'<g transform="rotate(-16 38 10)">{ellipse(38, 12, 29, 25, dark)}<g transform="translate(38 0)">{ellipse(0, 12, 25, 21, "url(#leafeye)")}</g></g>'
    iris = ellipse(0, 12, 8, 16, "#1a3a12") + circle(-4, 4, 4.5, "#fff") + circle(4, 21, 2.6, "#fff")
    figure(sheet, "Skara", dark, case, body, eye, iris, mouths, "gold", (-40, -50), crest=crest, x=38)


def moko(sheet):
    """A carved mask, older than the temple, and very dignified."""
    dark = "#4a1c10"
    fan = "".join(path(f"M-84 10C{x1} {y1} {x2} {y2} {x3} {y3}C{x4} {y4} -104 24 -84 10Z", "url(#leaf)", edge("#0f4b2a", 5)) for x1, y1, x2, y2, x3, y3, x4, y4 in
                  ((-90, -40, -110, -70, -138, -80, -136, -40), (-110, -24, -140, -34, -168, -24, -146, 10), (-110, 14, -140, 24, -160, 48, -130, 50), (-100, 26, -118, 50, -124, 84, -96, 64)))
    fan += path("M-88 8Q-108 -34 -132 -66M-92 10Q-126 -10 -154 -18M-92 16Q-126 22 -146 40M-88 20Q-104 44 -114 68", "none", edge("#e0ff9a", 4))
    skirt = "".join(path(f"M{x} 92L{x * 1.18 - 8:.0f} {138 - abs(x) * .16:.0f}L{x * 1.18 + 8:.0f} {138 - abs(x) * .16:.0f}L{x + 12} 92Z", "url(#straw)", edge("#8a4a12", 4)) for x in (-84, -66, -48, -30, 18, 36, 54, 72))
    body = path("M-78 -78H78Q104 -78 104 -50L96 62Q90 108 50 110H-50Q-90 108 -96 62L-104 -50Q-104 -78 -78 -78Z", "url(#carved)", edge(dark)) \
        + both(path("M8 -8H76Q86 -8 84 2L82 12H66Q40 -2 8 8Z", "#8a4022", edge(dark, 4)) + path("M92 26L72 36L90 46L70 56L86 66", "none", edge("#2fd3c4", 8)) + path("M64 82L46 92L60 102", "none", edge("#ff5a4a", 7))) \
        + path("M-10 16H10L15 38Q0 46 -15 38Z", "#b8662e", edge(dark, 4)) + path("M-90 -46Q-90 -64 -74 -66H-62", "none", edge("#fff0c8", 7)) + path("M-60 30Q-56 60 -44 84M66 -30Q74 -34 88 -34", "none", edge("#8a4022", 3.5))
    teeth = lambda d, lines: path(d, "url(#bone)", edge(dark, 6)) + path(lines, "none", edge(dark, 4))
    mouths = {"Smile": teeth("M-44 48Q0 62 44 48Q42 74 0 78Q-42 74 -44 48Z", "M-24 54V74M-8 57V78M8 57V78M24 54V74"),
              "Open": path("M-42 44Q0 50 42 44Q46 84 0 84Q-46 84 -42 44Z", "#6a1220", edge(dark, 6)) + path("M-34 48L-30 58H-18L-14 50M14 50L18 58H30L34 48", "url(#bone)", edge(dark, 3)),
              "Oh": path("M-18 46H18Q22 76 0 77Q-22 76 -18 46Z", "#6a1220", edge(dark, 6)), "Sad": teeth("M-40 74Q-38 50 0 48Q38 50 40 74Q0 62 -40 74Z", "M-20 52V66M-6 49V63M8 49V63M22 52V67")}
    eye = path("M20 0H62L58 32H24Z", dark, edge(dark, 12)) + path("M22 2H60L56 30H26Z", "#fff6d8", edge("#fff6d8", 4))
    iris = path("M-9 2H9V24H-9Z", "#1a7a78", edge("#1a7a78", 5)) + path("M-4 8H4V18H-4Z", "#10243c") + circle(-5, 5, 3.6, "#fff")
    figure(sheet, "Moko", dark, fan, body, eye, iris, mouths, "nest", (-84, 12), tail=skirt, x=41, cheeks=False, edge_metal="#5a2c12")


def silva(sheet):
    """A silver monkey with a tail that says more than she does."""
    dark = "#34406c"
    ear = circle(-104, 4, 37, dark) + circle(-104, 4, 32, "url(#silver)") + circle(-102, 6, 21, "#ffb8a8", edge("#d8807a", 4)) + path("M-126 -10Q-120 -24 -106 -26", "none", edge("#fff", 5))
    curl = "M40 96C96 122 146 104 140 66C136 40 104 44 110 66"
    tail = path(curl, "none", edge(dark, 25)) + path(curl, "none", edge("#a8bce0", 15)) + path("M60 100C92 110 124 102 131 80", "none", edge("#fff", 4))
    crest = path("M-30 -92Q-40 -132 -58 -144Q-26 -146 -14 -130Q-8 -156 8 -168Q12 -146 20 -134Q36 -146 58 -140Q38 -126 30 -92Z", "url(#silver)", edge(dark, 5))
    body = both(ellipse(56, 100, 27, 17, "#ffd8c4", edge(dark, 5))) + path("M0 -72C60 -72 100 -34 102 14L112 26L100 38L106 54L92 60C80 92 44 108 0 108C-44 108 -80 92 -92 60L-106 54L-100 38L-112 26L-102 14C-100 -34 -60 -72 0 -72Z", "url(#silver)", edge(dark)) \
        + path("M0 -4C14 -30 74 -34 76 8C77 30 64 36 62 48C56 78 34 90 0 90C-34 90 -56 78 -62 48C-64 36 -77 30 -76 8C-74 -34 -14 -30 0 -4Z", "url(#rose)", edge("#b87868", 4)) + both(ellipse(7, 37, 4, 3, "#a85a50")) + path("M-92 -6C-86 -34 -64 -54 -48 -60", "none", edge("#fff", 7))
    mouths = {"Smile": path("M-26 46Q0 66 26 46", "none", edge("#8a3c40", 6)) + path("M-30 44L-24 50M30 44L24 50", "none", edge("#8a3c40", 5)), "Open": path("M-28 44Q0 38 28 44Q28 72 0 72Q-28 72 -28 44Z", "#7a1a3a", edge("#8a3c40", 5)) + path("M-20 46Q0 42 20 46L17 53H-17Z", "#fff") + path("M-14 64Q0 56 14 64Q8 69 0 69Q-8 69 -14 64Z", "#ff7a8c"),
              "Oh": ellipse(0, 56, 12, 13, "#7a1a3a", edge("#8a3c40", 5)), "Sad": path("M-20 60Q0 42 20 60", "none", edge("#8a3c40", 6))}
    iris = circle(0, 13, 15, "#5a2c12") + circle(0, 15, 11, "#c87a1a") + circle(0, 12, 7, "#2a1208") + circle(-5, 6, 5.5, "#fff") + circle(5, 20, 2.8, "#fff")
    figure(sheet, "Silva", dark, ear, body, rounds("#5a3040", rx=21, ry=23, x=32), iris, mouths, "moonM", (-86, 10), crest=crest, tail=tail, x=32, edge_metal="#1c2c70")


def quetz(sheet):
    """A feathered serpent who sways to a drum that nobody else hears."""
    dark = "#053c40"
    mane = "".join(path(f"M-70 {y}C{a} {b} {c} {d} {e} {f}C{g} {h} -100 {y + 22} -66 {y + 16}Z", fill, edge("#5c0f30" if "R" in fill else "#141c6a", 5)) for y, a, b, c, d, e, f, g, h, fill in
                   ((26, -100, 40, -130, 66, -140, 104, -110, 96, "url(#plumeB)"), (10, -110, 10, -150, 20, -170, 52, -140, 62, "url(#plumeR)"), (-8, -110, -30, -150, -30, -174, -6, -146, 20, "url(#plumeB)"), (-26, -90, -70, -130, -84, -156, -70, -138, -30, "url(#plumeR)")))
    mane += path("M-78 -16Q-114 -50 -142 -64M-82 2Q-126 -14 -158 -6M-80 20Q-122 22 -152 44M-76 34Q-110 58 -130 88", "none", edge("#fff3a0", 4))
    crest = "".join(f'<g transform="rotate({a} 0 -60)">{path("M-13 -100Q-20 -146 0 -172Q20 -146 13 -100Z", c, edge("#5c0f30", 5))}{path("M0 -112V-152", "none", edge("#fff3a0", 4))}</g>' for a, c in ((-36, "#2fb8f0"), (36, "#2fb8f0"), (-18, "#ffb02a"), (18, "#ffb02a"), (0, "#f0405a")))
    coil = path("M-96 96C-60 132 60 132 96 96C120 116 84 150 0 150C-84 150 -120 116 -96 96Z", "url(#jade)", edge(dark)) + "".join(path(f"M{x} 124l10 10l10 -10", "none", edge("#fff3a0", 4)) for x in (-76, -50, 30, 56))
    scales = "".join(path(f"M{x - 9} {y}Q{x} {y + 13} {x + 9} {y}", "none", edge("#0b7a66", 4)) for x, y in ((-82, 0), (82, 0), (-90, 22), (90, 22), (-70, -28), (70, -28), (-84, 44), (84, 44)))
    body = path("M0 -72C56 -72 98 -38 102 6C104 34 84 50 76 70C66 98 36 108 0 108C-36 108 -66 98 -76 70C-84 50 -104 34 -102 6C-98 -38 -56 -72 0 -72Z", "url(#jade)", edge(dark)) + scales \
        + path("M0 28C36 22 64 40 60 66C56 92 30 100 0 100C-30 100 -56 92 -60 66C-64 40 -36 22 0 28Z", "url(#belly)", edge("#a8721a", 4)) + both(path("M12 36L18 41", "none", edge("#8a4a12", 6))) + path("M-90 -10C-84 -36 -64 -54 -46 -60", "none", edge("#f0ffe0", 7))
    fangs = both(path("M16 52L21 68L27 50Z", "#fff", edge("#8a4a12", 3.5)))
    mouths = {"Smile": fangs + path("M-36 46Q0 62 36 46", "none", edge("#8a4a12", 6)), "Open": path("M-32 44Q0 50 32 44Q30 78 0 78Q-30 78 -32 44Z", "#8a1236", edge("#8a4a12", 5)) + both(path("M14 48L19 62L25 47Z", "#fff")) + path("M0 62V78M0 76L-8 84M0 76L8 84", "none", edge("#ff5a7a", 6)),
              "Oh": ellipse(0, 57, 11, 13, "#8a1236", edge("#8a4a12", 5)), "Sad": path("M-30 64Q0 44 30 64", "none", edge("#8a4a12", 6)) + both(path("M16 55L20 68L25 59Z", "#fff", edge("#8a4a12", 3.5)))}
    lid = path("M16 4Q20 -20 42 -18Q62 -16 64 8Q40 -6 16 4Z", "#139a72", edge(dark, 5))
    iris = ellipse(0, 14, 6, 17, "#3a1208") + circle(-5, 8, 4, "#fff")
    figure(sheet, "Quetz", dark, mane, body, rounds(dark, "url(#goldeye)", 22, 23, 39), iris, mouths, "gold", (-70, 10), crest=crest, tail=coil, lid=lid, x=39)


def portrait(sheet, name):
    """The whole gun, as menus show it."""
    have = lambda part: sheet.drawn.get(f"{name}_{part}", "")
    shapes = have("Tail") + have("Crest") + both(have("Ear")) + "".join(have(part) for part in ("Body", "Cheeks", "Eyes_Open", "Pupils", "Mouth_Smile", "Muzzle"))
    shapes += circle(0, -60, 45, "url(#shot)", 'stroke="#5a0418" stroke-width="4"') + path("M-28 -78Q-18 -94 0 -95", "none", edge("#fff", 7)) + have("Lip")
    shapes += have("Pouch") + circle(0, 100, 24, "url(#next)", 'stroke="#062a78" stroke-width="3"') + path("M-13 92Q-8 84 2 83", "none", edge("#fff", 4))
    out = Sheet(os.path.join("Icons", "Gun"), DEFS)
    out.unit = None
    out.part(name, -180, -180, 360, 340, shapes, 'data-pages="Icons" data-scale="0.75"')


def main():
    sheet = Recorder("Guns", DEFS)
    for draw in (pip, coral, tuk, boomer, skara, moko, silva, quetz):
        draw(sheet)
        portrait(sheet, draw.__name__.capitalize())


if __name__ == "__main__":
    main()
