#!/usr/bin/env python3
"""Draws the things that stand on a chain's path: python3 assets/Art/make_world_path.py

Every piece looks along local +x, the way the chain moves, and is symmetric about that axis, since
the game turns it with the path.
"""
from make_world_kit import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
WORLDS = {  # light, body, deep, line, accent light, accent, accent deep, gem
    "Jungle": ("#ffe2a8", "#dd9a58", "#94502e", "#4c2416", "#ffe98a", "#f0ae22", "#a8620c", "#3ff0c0"),
    "Beach": ("#d4f6fa", "#62b8d4", "#24689c", "#123a62", "#ffe6c4", "#ff9a5a", "#c04a3a", "#ffd24a"),
    "Desert": ("#b9b4e8", "#7470b4", "#3d3a7a", "#1d1a48", "#ffe6a0", "#eba83c", "#9a5a18", "#5ff2ff"),
    "Snow": ("#f4fbff", "#9ccaf2", "#4a80c8", "#143c74", "#ffffff", "#ff8a7a", "#b83a4c", "#ffd86a"),
    "Seabed": ("#ffd8ec", "#f07cb4", "#a03c8c", "#4c1450", "#d8fff0", "#3cc8b8", "#0f747c", "#ffe680"),
    "Lava": ("#c8a4ac", "#7c5a6c", "#402c44", "#1c0c20", "#fff0a0", "#ff9a2a", "#c03a14", "#ffb83a"),
    "Christmas": ("#ffd8a0", "#c87c40", "#743818", "#3c1410", "#ffb0a0", "#ec3440", "#8c1024", "#6cec70"),
    "Sky": ("#ffffff", "#d4e6fc", "#84a8e0", "#2c4c8c", "#fff6b0", "#ffc62e", "#c8700c", "#ff5c7c"),
    "Joker": ("#ffb4b0", "#e04464", "#8c1444", "#3c0828", "#fff2a8", "#ffc62e", "#c0620c", "#4cf0d8"),
    "Machine": ("#c4dcf0", "#5c80a4", "#243e60", "#0e1e34", "#fff0a8", "#eca838", "#8c480c", "#ff8a2a"),
    "Galaxy": ("#e4d8ff", "#8c74e4", "#402a94", "#160e48", "#e8ffff", "#4ad8ff", "#2a5ed8", "#ffe06a"),
}
STAR = "M0 -12L3.5 -4L12 -3.5L5.5 2.5L7.5 11L0 6.5L-7.5 11L-5.5 2.5L-12 -3.5L-3.5 -4Z"


def figure(defs):
    """Every part turns about the piece's own middle, so all parts of a piece stand at one place."""
    return Sheet("Path", defs, at=(0, 0))


def both(shapes):
    """The shapes and their mirror image across the path."""
    return shapes + f'<g transform="scale(1 -1)">{shapes}</g>'


def world_defs(w):
    light, body, deep, line, a1, a2, a3, gem = WORLDS[w]
    return {
        "soft": blur(7), "soft3": blur(3),
        "stone": lin(-60, -120, 60, 120, f"0 {light}, .45 {body}, 1 {deep}"),
        "stoneD": lin(-60, -110, 60, 110, f"0 {deep}, .5 {body}, 1 {light}"),
        "metal": lin(-40, -100, 40, 100, f"0 {a1}, .45 {a2}, 1 {a3}"),
        "pit": rad(-14, 0, 100, "0 #0c0418, .55 #1d0a35, .85 #3a1560, 1 #180828"),
        "gem": box_rad(.38, .32, .75, f"0 #ffffff, .35 {gem}, 1 {line}"),
        "tongue": lin(-110, 0, 0, 0, "0 #8c2a6a, 1 #3a1048"), "ice": lin(0, -150, 60, -80, "0 #ffffff, .4 #b4ecff, 1 #4a94e0"), "fin": lin(20, -156, 110, -80, "0 #c8fff0, .45 #3cc8b8, 1 #0f747c"),
        "comet": lin(60, -90, 150, -150, "0 #2a5ed8, .5 #4ad8ff, 1 #e8ffff"), "glow": blur(8), "night": lin(0, -60, 0, 60, "0 #2a1c70, .5 #5a44b8, 1 #2a1c70"),
        "cap1": lin(0, -156, 60, -80, "0 #8cf4e0, .45 #22b8b0, 1 #0c6478"), "cap2": lin(70, -136, 130, -70, "0 #d4b0ff, .45 #8c50d8, 1 #3c1480"),
        "wing": lin(20, -160, 110, -70, "0 #ffffff, .55 #e8f2ff, 1 #9cc0f0"),
        "blaze": lin(90, -150, 100, -70, "0 #ffe860, .5 #ff9a24, 1 #f0481a"), "horn": lin(-50, -138, 20, -80, "0 #fff6d8, .5 #e8b48c, 1 #7c4444"),
    }


def dress(w, x0, x1, y):
    """What grew or fell on the stone, along both edges of a piece."""
    n = max(2, round((x1 - x0) / 24))
    step = (x1 - x0) / n
    if w == "Snow":
        heaps = "".join(f"a{step / 2:.1f} {9 + i % 2 * 5} 0 0 1 {-step:.1f} 0" for i in range(n))
        return both(path(f"M{x0} {-y}L{x1} {-y}L{x1} {-y + 13}{heaps}Z", "#ffffff", f'stroke="#8cb4e4" stroke-width="4" {LINE}'))
    if w == "Seabed":
        spots = [(x0 + step * (i + .5), -y + 9 + i % 2 * 7, 6 + i % 3 * 1.5) for i in range(n)]
        return both("".join(circle(x, a, r, "#fff4e4", 'stroke="#4c1450" stroke-width="3"') + circle(x, a, r * .35, "#a03c8c") for x, a, r in spots))
    if w == "Lava":
        crack = f"M{x0 + 6} {-y + 16}" + "".join(f"l{step * .5:.1f} {8 if i % 2 else -7}l{step * .4:.1f} {-6 if i % 2 else 8}" for i in range(n))
        return both(path(crack, "none", f'stroke="#ff7a1f" stroke-width="7" {LINE}') + path(crack, "none", f'stroke="#ffe680" stroke-width="3" {LINE}'))
    if w == "Christmas":                                    # icing
        drops = "".join(f"a{step / 2:.1f} {8 + i % 2 * 7} 0 0 1 {-step:.1f} 0" for i in range(n))
        return both(path(f"M{x0} {-y + 6}Q{x0} {-y - 6} {x0 + 14} {-y - 6}H{x1 - 14}Q{x1} {-y - 6} {x1} {-y + 6}{drops}Z", "#fffaf4", f'stroke="#5c2418" stroke-width="4" {LINE}'))
    if w == "Sky":                                          # the clouds have left something
        puffs = [(x0 + step * (i + .5), -y + 2, 15 - i % 2 * 4) for i in range(n)]
        return both("".join(circle(x, py, r + 4, "#2c4c8c") for x, py, r in puffs) + "".join(circle(x, py, r, "#ffffff") for x, py, r in puffs))
    if w == "Joker":
        cloths = "".join(path(f"M{x0 + step * i:.1f} {-y}Q{x0 + step * (i + .5):.1f} {-y + 40} {x0 + step * (i + 1):.1f} {-y}Z", ("#fff0d8", "#22b4ac")[i % 2], f'stroke="#3c0828" stroke-width="4" {LINE}') for i in range(n))
        return both(cloths)
    if w == "Machine":
        return both("".join(circle(x0 + step * (i + .5), -y + 12, 7.5, "#0e1e34") + circle(x0 + step * (i + .5) - 1, -y + 11, 4.5, "#ffe8a0") for i in range(n)))
    if w == "Galaxy":
        return both("".join(ellipse(x0 + step * (i + .5), -y + 10 + i % 2 * 5, 7 + i % 2 * 2, 5 + i % 2, "#402a94", 'stroke="#160e48" stroke-width="3"') for i in range(n)))
    return ""


def star(x, y, k, fill, edge):
    return f'<g transform="translate({x} {y}) scale({k})">{path(STAR, fill, f"""stroke="{edge}" stroke-width="{5 / k:.2g}" {LINE}""")}</g>'


def mane(w):
    """What the beast wears behind its head, to both sides."""
    if w == "Snow":
        horns = "".join(path(f"M{x} {y}L{x + dx} {y + dy}L{x + 34} {y + 10}Z", "url(#ice)", f'stroke="#143c74" stroke-width="6" {LINE}') + path(f"M{x + 10} {y - 2}L{x + dx * .8:.0f} {y + dy * .8:.0f}", "none", f'stroke="#fff" stroke-width="5" {LINE}') for x, y, dx, dy in ((10, -94, -22, -44), (52, -100, 10, -50), (96, -84, 44, -34)))
        return both(horns)
    if w == "Seabed":
        fin = "M24 -92C10 -130 30 -152 60 -156C62 -146 70 -142 84 -146C88 -136 98 -132 112 -130C112 -118 122 -110 134 -104C130 -92 126 -84 120 -76Z"
        return both(path(fin, "url(#fin)", f'stroke="#0a3c50" stroke-width="6" {LINE}') + path("M44 -100L58 -146M70 -100L84 -138M94 -92L110 -124", "none", f'stroke="#0a3c50" stroke-opacity=".5" stroke-width="5" {LINE}'))
    if w == "Lava":
        horn = "M28 -86C20 -118 -8 -138 -52 -138C-40 -126 -30 -120 -24 -108C-16 -92 -2 -80 16 -70Z"
        fire = "M70 -96C78 -124 96 -128 100 -148C116 -132 112 -118 124 -120C140 -124 142 -136 150 -140C160 -112 148 -84 126 -70Z"
        return both(path(fire, "url(#blaze)", f'stroke="#7c1408" stroke-width="6" {LINE}') + path(horn, "url(#horn)", f'stroke="#1c0c20" stroke-width="6" {LINE}') + path("M10 -92C2 -110 -12 -122 -30 -128", "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="5" {LINE}'))
    if w == "Christmas":                                    # horns to suck
        canes = ""
        for d in ("M96 -80C112 -108 116 -146 140 -142C156 -138 150 -116 140 -112", "M36 -84C22 -112 20 -146 -4 -142C-20 -138 -14 -116 -4 -112"):
            canes += "".join(path(d, "none", f'stroke="{c}" stroke-width="{width}" {LINE if width > 20 else ""} {more}') for c, width, more in (("#5c0c1c", 31, ""), ("#fffaf0", 21, ""), ("#ec2c3c", 19, 'stroke-dasharray="12 14"')))
        return both(canes)
    if w == "Sky":                                          # wings
        wing = "M24 -84C4 -116 -2 -136 12 -158C34 -150 44 -148 58 -152C74 -156 96 -156 118 -146C112 -138 112 -134 120 -130C132 -124 140 -118 146 -108C136 -104 132 -100 132 -94C130 -84 122 -74 108 -66Z"
        return both(path(wing, "url(#wing)", f'stroke="#2c4c8c" stroke-width="6" {LINE}') + path("M34 -96C34 -116 50 -132 80 -130M56 -88C60 -104 82 -114 108 -106", "none", f'stroke="#84a8e0" stroke-width="6" {LINE}'))
    if w == "Joker":                                        # a jester's cap, with its bells
        cap = ""
        for d, fill, x, y in (("M72 -90C84 -118 104 -134 146 -132C140 -112 138 -92 122 -66Z", "url(#cap2)", 146, -130), ("M14 -86C2 -112 8 -134 46 -144C48 -122 62 -108 92 -86Z", "url(#cap1)", 44, -143)):
            cap += path(d, fill, f'stroke="#3c0828" stroke-width="6" {LINE}') + circle(x, y, 15, "#7a3408") + circle(x, y, 10.5, "url(#metal)") + circle(x - 3, y - 4, 3, "#fff")
        return both(cap)
    if w == "Machine":                                      # two chimneys, and a wheel behind the ear
        teeth = "".join(("L" if i else "M") + f"{112 + r * math.cos(a):.0f} {-96 + r * math.sin(a):.0f}" for i in range(10) for r, a in ((34, i * .628 - .2), (46, i * .628 - .12), (46, i * .628 + .12), (34, i * .628 + .2)))
        pipe = "M34 -80L16 -136L44 -146L66 -86Z"
        return both(path(teeth + "Z", "url(#metal)", f'stroke="#5c2c08" stroke-width="6" {LINE}') + circle(112, -96, 12, "#5c2c08") + path(pipe, "url(#stone)", f'stroke="#0e1e34" stroke-width="6" {LINE}')
                    + path("M8 -134L48 -148L44 -160L4 -146Z", "url(#metal)", f'stroke="#5c2c08" stroke-width="5" {LINE}'))
    if w == "Galaxy":
        feeler = "M30 -96C20 -120 4 -132 -16 -134"
        tail = "M58 -104C86 -118 92 -146 148 -150C132 -138 138 -130 150 -126C132 -122 136 -108 142 -100C126 -102 118 -86 104 -80Z"
        return both(path(tail, "url(#comet)", f'stroke="#160e48" stroke-width="6" {LINE}') + path("M78 -100C96 -108 106 -124 122 -134", "none", f'stroke="#fff" stroke-opacity=".7" stroke-width="5" {LINE}')
                    + path(feeler, "none", f'stroke="#160e48" stroke-width="15" {LINE}') + path(feeler, "none", f'stroke="#8c74e4" stroke-width="6" {LINE}') + star(-20, -132, 1.7, "#ffe06a", "#8a4208"))
    return ""


def hole(w):
    """The stone beast that swallows the chain: Back lies under the balls, Front above them."""
    light, body, deep, line, a1, a2, a3, gem = WORLDS[w]
    sheet = figure(world_defs(w))
    jaw = "M6 -104C-56 -108 -112 -70 -118 0C-112 70 -56 108 6 104C60 100 70 60 70 0C70 -60 60 -100 6 -104Z"
    teeth = both("".join(path(f"M{x - 9} {y}L{x + 9} {y + dy}L{x + tx} {y + ty}Z", "#fff8e4", f'stroke="{line}" stroke-width="3" {LINE}')
                         for x, y, dy, tx, ty in ((-34, -82, -5, 6, 24), (-62, -68, -12, 12, 22), (-84, -44, -18, 20, 12))))
    back = path(jaw, "#140a20", f'fill-opacity=".45" filter="url(#soft)" transform="translate(4 10)"') \
        + path(jaw, "url(#stone)", f'stroke="{line}" stroke-width="6" {LINE}') \
        + f'<ellipse cx="-14" cy="0" rx="86" ry="82" fill="url(#pit)" stroke="{line}" stroke-width="5"/>' \
        + "".join(path(f"M{-14 + r * math.cos(a):.0f} {r * math.sin(a):.0f}A{r} {r * .95:.0f} 0 0 1 {-14 + r * math.cos(a + 1.5):.0f} {r * math.sin(a + 1.5):.0f}", "none",
                       f'stroke="#b46aff" stroke-opacity="{o}" stroke-width="{t}" {LINE}') for r, a, o, t in
                  ((66, .2, .30, 7), (66, 2.3, .22, 7), (66, 4.3, .3, 7), (44, 1.2, .4, 6), (44, 3.4, .3, 6), (44, 5.4, .4, 6), (24, .2, .5, 5), (24, 3, .5, 5))) \
        + teeth + path("M-104 -44C-92 -72 -66 -92 -34 -97", "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="6" {LINE}')
    sheet.part(f"Hole_{w}_Back", -136, -124, 260, 260, back)
    skull = "M-30 -40C-24 -64 -4 -74 4 -100C20 -122 66 -124 96 -98C128 -72 142 -34 142 0C142 34 128 72 96 98C66 124 20 122 4 100C-4 74 -24 64 -30 40C-38 22 -38 -22 -30 -40Z"
    fangs = both(path("M-26 -50C-40 -50 -56 -44 -62 -34C-48 -34 -36 -32 -31 -28Z", "#fffaf0", f'stroke="{line}" stroke-width="3.5" {LINE}')
                 + path("M-33 -16L-50 -9L-34 -3Z", "#fffaf0", f'stroke="{line}" stroke-width="3" {LINE}'))
    plates = "".join(path(f"M{x} {-h}Q{x + 16} 0 {x} {h}", "none", f'stroke="{line}" stroke-opacity=".45" stroke-width="5" {LINE}') for x, h in ((112, 52), (92, 26)))
    front = path(skull, "#140a20", 'fill-opacity=".4" filter="url(#soft)" transform="translate(-4 8)"') + mane(w) + fangs \
        + path(skull, "url(#stone)", f'stroke="{line}" stroke-width="6" {LINE}') \
        + path("M-26 0C-10 -24 40 -22 74 -12C96 -8 96 8 74 12C40 22 -10 24 -26 0Z", "url(#metal)", f'stroke="{line}" stroke-width="4" {LINE}') \
        + plates + both(
            ellipse(-16, -29, 6, 4.5, line)
            + path("M20 -84C34 -104 76 -102 90 -76C96 -58 84 -38 62 -36C38 -34 14 -56 20 -84Z", "url(#stoneD)", f'stroke="{line}" stroke-width="5" {LINE}')
            + circle(56, -68, 25, line) + circle(56, -68, 20, "url(#gem)")
            + path("M26 -94C44 -112 80 -106 94 -84", "none", f'stroke="{a2}" stroke-width="8" {LINE}')) \
        + circle(48, -76, 6, "#fff") + circle(48, 60, 6, "#fff") + circle(44, 0, 11, line) + circle(44, 0, 8, "url(#gem)") \
        + path("M10 -98C24 -114 56 -116 82 -102", "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="6" {LINE}')
    out = 36 if mane(w) else 0
    sheet.part(f"Hole_{w}_Front", -74, -126 - out, 226 + out, 254 + 2 * out, front)
    return sheet


def start(w):
    """The mouth of a tunnel: the chain rolls out of it toward +x, under the roof."""
    light, body, deep, line, a1, a2, a3, gem = WORLDS[w]
    sheet = figure(world_defs(w))
    roof = "M-96 -78Q-104 0 -96 78Q-92 92 -74 92L34 84Q52 82 54 64Q40 34 40 0Q40 -34 54 -64Q52 -82 34 -84L-74 -92Q-92 -92 -96 -78Z"
    s = path("M20 -66L84 -58Q96 0 84 58L20 66Z", "#0c0418", 'fill-opacity=".55" filter="url(#soft)"') \
        + path(roof, "#140a20", 'fill-opacity=".4" filter="url(#soft)" transform="translate(4 12)"') \
        + path(roof, "url(#stone)", f'stroke="{line}" stroke-width="6" {LINE}')
    for x, h in ((-62, 90), (-28, 88), (4, 86)):
        s += path(f"M{x} {-h}Q{x - 8} 0 {x} {h}", "none", f'stroke="{line}" stroke-opacity=".35" stroke-width="4"')
    s += path("M14 -82Q0 0 14 82L34 84Q52 82 54 64Q40 34 40 0Q40 -34 54 -64Q52 -82 34 -84Z", "url(#metal)", f'stroke="{line}" stroke-width="5" {LINE}') \
        + "".join(circle(x, y, 5.5, line) + circle(x - 1, y - 1, 3.5, a1) for x, y in ((31, -66), (25, -36), (25, 36), (31, 66))) \
        + circle(-30, 0, 30, line) + circle(-30, 0, 26, "url(#stoneD)") + path("M-46 -14L-18 0L-46 14L-38 0Z", "url(#gem)", f'stroke="{line}" stroke-width="4" {LINE}') \
        + path("M-86 -74Q-84 -82 -72 -82L8 -76", "none", f'stroke="#fff" stroke-opacity=".65" stroke-width="6" {LINE}')
    sheet.part(f"Start_{w}", -116, -106, 220, 222, s + dress(w, -80, 8, 86))


def bridge(w):
    """The deck that carries one chain over another; planks lie across local x."""
    light, body, deep, line, a1, a2, a3, gem = WORLDS[w]
    if w in ("Joker", "Sky"):
        light, body, deep = "#f0c8a0", "#b88468", "#6c3c44"  # red and white balls roll over it, too
    if w == "Machine":
        light, body, deep = "#a0989c", "#5c5458", "#2c262c"  # and blue ones here
    sheet = figure(world_defs(w) | {"plank": lin(0, -60, 0, 60, f"0 {light}, .2 {body}, .8 {body}, 1 {deep}")})
    s = f'<rect x="-112" y="-60" width="224" height="134" rx="14" fill="#140a20" fill-opacity=".45" filter="url(#soft)"/>' \
        + f'<rect x="-112" y="-60" width="224" height="120" rx="10" fill="{deep}" stroke="{line}" stroke-width="5"/>'
    for i in range(7):
        x = -108 + i * 31
        s += f'<rect x="{x}" y="{-56 + i % 2 * 2}" width="28" height="{110 - i % 3}" rx="5" fill="url(#plank)" stroke="{line}" stroke-opacity=".6" stroke-width="3"/>' \
            + path(f"M{x + 9} -40v{30 + i * 7 % 20}M{x + 18} {4 + i * 5 % 11}v34", "none", f'stroke="{deep}" stroke-opacity=".7" stroke-width="3" {LINE}')
    rail = path("M-116 -64H116", "none", f'stroke="{line}" stroke-width="20" {LINE}') + path("M-116 -64H116", "none", f'stroke="{a2}" stroke-width="12" {LINE}') \
        + path("M-114 -67H114", "none", f'stroke="{a1}" stroke-width="4" {LINE}')
    s += rail + f'<g transform="translate(0 128)">{rail}</g>'
    for x in (-112, 112):
        for y in (-64, 64):
            s += circle(x, y, 17, line) + circle(x, y, 13, "url(#metal)") + circle(x - 4, y - 4, 4, "#fff", 'fill-opacity=".8"')
    sheet.part(f"Bridge_{w}", -136, -88, 272, 184, s)


def tunnel(w):
    """A hill that the path runs through along local x."""
    light, body, deep, line, a1, a2, a3, gem = WORLDS[w]
    sheet = figure(world_defs(w))
    hill = "M-88 -70C-60 -98 60 -98 88 -70Q74 0 88 70C60 98 -60 98 -88 70Q-74 0 -88 -70Z"
    s = path("M-104 -56L104 -56L104 56L-104 56Z", "#0c0418", 'fill-opacity=".6" filter="url(#soft)"') \
        + path(hill, "#140a20", 'fill-opacity=".4" filter="url(#soft)" transform="translate(4 12)"') + path(hill, "url(#stone)", f'stroke="{line}" stroke-width="6" {LINE}')
    for x in (-1, 1):
        s += path(f"M{x * 88} -70Q{x * 74} 0 {x * 88} 70L{x * 66} 82Q{x * 52} 0 {x * 66} -82Z", "url(#metal)", f'stroke="{line}" stroke-width="5" {LINE}')
    s += path("M-44 -52Q0 -70 44 -52M-40 50Q0 66 40 50", "none", f'stroke="{line}" stroke-opacity=".35" stroke-width="5" {LINE}') \
        + circle(0, 0, 28, line) + circle(0, 0, 23, "url(#stoneD)") + circle(0, 0, 12, "url(#gem)", f'stroke="{line}" stroke-width="4"') \
        + path("M-54 -78Q-10 -90 40 -84", "none", f'stroke="#fff" stroke-opacity=".65" stroke-width="6" {LINE}')
    sheet.part(f"Tunnel_{w}", -114, -104, 228, 220, s + dress(w, -52, 52, 84))


def space():
    """Among the stars bridges are of light, wide ones for the broad ways, and a chain comes out of a rock with a ring."""
    light, body, deep, line, a1, a2, a3, gem = WORLDS["Galaxy"]
    sheet = figure(world_defs("Galaxy"))
    for name, h in (("Bridge_Galaxy", 64), ("Bridge_Galaxy_Wide", 74)):
        s = f'<rect x="-112" y="{-h}" width="224" height="{2 * h + 12}" rx="14" fill="#0a0624" fill-opacity=".55" filter="url(#soft)"/>' \
            + f'<rect x="-114" y="{-h}" width="228" height="{2 * h}" rx="10" fill="url(#night)" stroke="{line}" stroke-width="5"/>'
        for x in range(-84, 85, 42):                       # chevrons of light point along the way
            s += path(f"M{x - 9} {-h + 22}L{x + 9} 0L{x - 9} {h - 22}", "none", f'stroke="{a2}" stroke-opacity=".4" stroke-width="12" {LINE}') \
                + path(f"M{x - 9} {-h + 22}L{x + 9} 0L{x - 9} {h - 22}", "none", f'stroke="{a1}" stroke-opacity=".6" stroke-width="4" {LINE}')
        for y in (-h, h):
            s += path(f"M-112 {y}H112", "none", f'stroke="{a2}" stroke-opacity=".55" stroke-width="26" filter="url(#glow)" {LINE}') + path(f"M-112 {y}H112", "none", f'stroke="{line}" stroke-width="19" {LINE}') \
                + path(f"M-112 {y}H112", "none", f'stroke="{a2}" stroke-width="11" {LINE}') + path(f"M-110 {y - 2}H110", "none", f'stroke="#fff" stroke-width="4" {LINE}')
            s += "".join(circle(x, y, 18, line) + circle(x, y, 13.5, "url(#gem)") for x in (-112, 112))
        sheet.part(name, -138, -h - 28, 276, 2 * h + 56, s)

    rock = "M-98 -46C-104 -84 -66 -104 -30 -98C4 -108 40 -96 50 -66Q36 -34 36 0Q36 34 50 66C40 96 4 108 -30 98C-66 104 -104 84 -98 46Q-106 0 -98 -46Z"
    mouth = "M20 -88Q2 0 20 88L38 88Q58 82 60 64Q46 34 46 0Q46 -34 60 -64Q58 -82 38 -88Z"
    s = path("M24 -66L88 -58Q100 0 88 58L24 66Z", "#0a0624", 'fill-opacity=".6" filter="url(#soft)"') + path(rock, "#0a0624", 'fill-opacity=".45" filter="url(#soft)" transform="translate(4 12)"') \
        + path(rock, "url(#stone)", f'stroke="{line}" stroke-width="6" {LINE}') \
        + "".join(ellipse(x, y, r, r * .85, deep, f'stroke="{line}" stroke-width="4"') + path(f"M{x - r * .6:.0f} {y + r * .4:.0f}Q{x} {y + r * .8:.0f} {x + r * .6:.0f} {y + r * .4:.0f}", "none", f'stroke="{light}" stroke-opacity=".6" stroke-width="4" {LINE}')
                  for x, y, r in ((-68, -62, 13), (-24, 76, 12), (-70, 56, 9), (-18, -78, 8))) \
        + circle(-36, 0, 35, line) + circle(-36, 0, 30, "url(#night)") + star(-36, 0, 2, gem, "#8a4208") \
        + path(mouth, a2, 'fill-opacity=".6" filter="url(#glow)"') + path(mouth, "url(#metal)", f'stroke="{line}" stroke-width="5" {LINE}') \
        + "".join(circle(x, y, 5.5, line) + circle(x - 1, y - 1, 3.5, "#fff") for x, y in ((35, -70), (29, -37), (29, 37), (35, 70))) \
        + path("M-84 -62C-82 -82 -58 -92 -34 -88", "none", f'stroke="#fff" stroke-opacity=".7" stroke-width="6" {LINE}')
    sheet.part("Start_Galaxy", -124, -118, 236, 246, s)

    swirl = "".join(f'<g transform="rotate({k * 72})">' + path("M-30 -146C60 -160 138 -104 146 -6C122 -74 70 -116 -30 -146Z", c, f'fill-opacity="{o}"') + "</g>" for k, (c, o) in enumerate(((a2, .75), ("#d86aff", .6), (a2, .7), ("#ff8ad0", .6), ("#a08aff", .75))))
    sheet.part("Hole_Galaxy_Swirl", -160, -160, 320, 320, f'<g filter="url(#soft3)">{swirl}</g>' + "".join(circle(146 * math.cos(k * 1.2566), 146 * math.sin(k * 1.2566), 4 + k % 2 * 2, "#fff") for k in range(5)))


def head():
    """Ember leads the chain; the chain's first ball touches it at -0.5."""
    dark = "#6a1420"
    sheet = figure({
        "soft": blur(6), "skin": lin(-40, -62, 36, 66, "0 #ffb27a, .35 #ff6a3d, .75 #d92f2f, 1 #8f1530"),
        "cream": lin(0, -36, 0, 40, "0 #fff8de, .6 #ffe3ae, 1 #eeb46e"), "horn": lin(-90, 0, -24, 0, "0 #fff6c0, .5 #ffcf3e, 1 #d97a12"),
        "eye": box_rad(.5, .5, .6, "0 #ffffff, .75 #ffffff, 1 #d2e4f0"), "frill": lin(-66, -60, -10, -30, "0 #ffe06a, 1 #ff8a1f")})
    horns = both(path("M-22 -40C-40 -66 -72 -76 -92 -66C-76 -60 -58 -46 -44 -26Z", "url(#horn)", f'stroke="{dark}" stroke-width="5" {LINE}')
                 + path("M-36 -34C-58 -40 -70 -36 -78 -28C-66 -24 -58 -16 -48 -10Z", "url(#frill)", f'stroke="{dark}" stroke-width="5" {LINE}'))
    skull = "M-46 0C-46 -36 -26 -56 4 -56C26 -56 36 -44 50 -40C70 -34 80 -18 80 0C80 18 70 34 50 40C36 44 26 56 4 56C-26 56 -46 36 -46 0Z"
    s = path(skull, "#160a26", 'fill-opacity=".45" filter="url(#soft)" transform="translate(4 10)"') + horns \
        + path(skull, "url(#skin)", f'stroke="{dark}" stroke-width="5.5" {LINE}') \
        + path("M30 -30C54 -36 74 -20 74 0C74 20 54 36 30 30C22 16 22 -16 30 -30Z", "url(#cream)") \
        + both(ellipse(62, -11, 4, 5.5, "#8a3a2a") + ellipse(36, -30, 8, 6, "#ff5a6a", 'fill-opacity=".5"')) \
        + "".join(path(f"M{x} -9Q{x - 15} 0 {x} 9Q{x + 7} 0 {x} -9Z", "#ffd24a", f'stroke="{dark}" stroke-width="3" {LINE}') for x in (-30, -12, 5)) \
        + path("M-34 -26C-26 -42 -10 -49 6 -49", "none", f'stroke="#fff" stroke-opacity=".7" stroke-width="5" {LINE}')
    sheet.part("Head", -98, -84, 186, 172, s)

    def eyes(kind):
        out = ""
        for y in (-33, 33):
            if kind == "Closed":
                out += circle(10, y, 20, dark) + circle(10, y, 16, "#ff8a58") + path(f"M18 {y - 11}Q6 {y} 18 {y + 11}", "none", f'stroke="{dark}" stroke-width="5" {LINE}')
                continue
            out += circle(10, y, 20, dark) + circle(10, y, 16.5, "url(#eye)")
            if kind == "Open":
                out += circle(15, y, 9.5, "#2a1238") + circle(12, y - 4, 3.6, "#fff") + circle(18, y + 4, 2, "#fff", 'fill-opacity=".8"')
            elif kind == "Stun":
                out += path(f"M10 {y}c4 -4 8 2 3 6c-7 4 -13 -4 -8 -10c8 -7 17 1 14 10", "none", f'stroke="#5a2a7a" stroke-width="3.5" {LINE}')
            else:
                out += path(f"M4 {y - 7}L16 {y + 7}M16 {y - 7}L4 {y + 7}", "none", f'stroke="#5a1a2a" stroke-width="5" {LINE}')
        return out
    for kind in ("Open", "Closed", "Stun", "Fail"):
        sheet.part("Head_Eyes_" + kind, -14, -56, 48, 112, eyes(kind))
    star = "M0 -12L3.5 -4L12 -3.5L5.5 2.5L7.5 11L0 6.5L-7.5 11L-5.5 2.5L-12 -3.5L-3.5 -4Z"
    sheet.part("Head_Stars", -60, -34, 120, 68, "".join(f'<g transform="translate({x} {y}) scale({k})">{path(star, "#ffe25a", f"""stroke="#a85a0a" stroke-width="3" {LINE}""")}</g>'
               for x, y, k in ((-44, 2, 1), (0, -16, 1.2), (44, 2, 1), (0, 18, .8))))


def bug():
    """The scarab that pushes the chain; legs are one part, used six times."""
    dark = "#0a3c52"
    sheet = figure({"soft": blur(5), "shell": lin(-30, -40, 20, 44, "0 #b6fff0, .35 #2ad0c8, .75 #0c86a8, 1 #0a4a78"),
                           "gold": lin(0, -26, 0, 26, "0 #fff0a0, .5 #ffbe2a, 1 #c46a0c"), "eye": box_rad(.5, .5, .6, "0 #fff, .8 #fff, 1 #cfe2ee")})
    s = ellipse(0, 8, 46, 40, "#160a26", 'fill-opacity=".4" filter="url(#soft)"') \
        + path("M-44 0C-44 -28 -20 -42 6 -40C22 -38 26 -20 26 0C26 20 22 38 6 40C-20 42 -44 28 -44 0Z", "url(#shell)", f'stroke="{dark}" stroke-width="5" {LINE}') \
        + path("M-43 0H24M-20 -34Q-10 0 -20 34", "none", f'stroke="{dark}" stroke-opacity=".6" stroke-width="4" {LINE}') \
        + path("M16 -32C34 -34 48 -20 48 0C48 20 34 34 16 32Q26 0 16 -32Z", "url(#gold)", f'stroke="{dark}" stroke-width="5" {LINE}') \
        + both(circle(36, -17, 11, dark) + circle(36, -17, 8.5, "url(#eye)") + circle(39, -17, 4.8, "#20102e") + circle(37.5, -19, 1.8, "#fff")) \
        + path("M-34 -14C-30 -26 -16 -33 -4 -33", "none", f'stroke="#fff" stroke-opacity=".75" stroke-width="5" {LINE}')
    sheet.part("Bug", -54, -52, 108, 108, s)
    sheet.part("Bug_Leg", -8, -40, 40, 46, path("M0 0L12 -18L24 -32", "none", f'stroke="{dark}" stroke-width="12" {LINE}') + path("M0 0L12 -18L24 -32", "none", f'stroke="#2aa8b8" stroke-width="5" {LINE}'))


def bug_tails():
    """What the scarab wears behind it, one for each set of balls."""
    dark = "#0a3c52"
    outline = f'stroke="{dark}" stroke-width="5" {LINE}'
    sheet = figure({"soft": blur(4), "gold": lin(0, -24, 0, 24, "0 #fff0a0, .5 #ffbe2a, 1 #c46a0c"), "pink": lin(0, -22, 0, 22, "0 #ffd0e8, .5 #ff6ab0, 1 #c8246e"),
                    "fire": lin(-112, 0, -62, 0, "0 #ff4a1a, .55 #ff9a24, 1 #fff08a"), "fin": lin(-112, 0, -62, 0, "0 #1c62c8, .6 #4ab4f4, 1 #c8f6ff"),
                    "ivory": lin(0, -20, 0, 20, "0 #ffffff, .6 #f4ead2, 1 #c8a878")})
    star = "M-66 0L-76 7L-74 20L-86 13L-99 18L-95 5L-104 -5L-91 -8L-84 -20L-78 -8Z"
    tails = {
        "Star": path(star, "url(#gold)", outline),
        "Sweet": circle(-84, 0, 20, "url(#pink)", outline) + path("M-84 0a5 5 0 0 1 10 0a10 10 0 0 1 -20 0a14 14 0 0 1 16 -14", "none", f'stroke="#fff" stroke-width="5" {LINE}'),
        "Flame": path("M-62 0C-64 20 -84 22 -92 12C-98 16 -106 14 -112 8C-106 6 -104 2 -104 -2C-108 -4 -112 -10 -110 -16C-104 -10 -98 -12 -94 -16C-82 -22 -64 -20 -62 0Z", "url(#fire)", outline)
                 + path("M-70 0C-72 9 -82 9 -88 2C-82 2 -82 -8 -76 -9C-72 -8 -70 -4 -70 0Z", "#fffbd0"),
        "Fin": path("M-62 0C-70 10 -84 24 -108 24C-100 14 -98 6 -92 0C-98 -6 -100 -14 -108 -24C-84 -24 -70 -10 -62 0Z", "url(#fin)", outline)
               + both(path("M-74 4C-82 12 -90 17 -98 19", "none", f'stroke="#fff" stroke-opacity=".7" stroke-width="4" {LINE}')),
        "Die": f'<g transform="translate(-85 0) rotate(20)"><rect x="-18" y="-18" width="36" height="36" rx="8" fill="url(#ivory)" {outline}/>'
               + circle(-8, -8, 4, "#c8203c") + circle(0, 0, 4, "#c8203c") + circle(8, 8, 4, "#c8203c") + "</g>"}
    stem = path("M-34 0L-66 0", "none", f'stroke="{dark}" stroke-width="14" {LINE}') + path("M-34 0L-66 0", "none", f'stroke="#2aa8b8" stroke-width="6" {LINE}')
    for name, charm in tails.items():
        sheet.part(f"Bug_Tail_{name}", -118, -30, 96, 60, stem + charm)


def signs():
    sheet = figure({
        "soft": blur(5), "red": lin(0, -40, 0, 40, "0 #ffb08a, .45 #ff4a3a, 1 #b8102e"), "glow": rad(0, 0, 150, "0 #ff3a2a 0, .45 #ff3a2a .75, .62 #ff7a3a .55, 1 #ff2a2a 0"),
        "dot": rad(-4, -5, 24, "0 #ffe0c8, .5 #ff6a4a, 1 #b8182e"), "trail": rad(0, 0, 48, "0 #ffffff, .3 #fff3b0 .9, .65 #ffc23a .4, 1 #ff9a1f 0")})
    arrow = "M-34 -40L4 -40L40 0L4 40L-34 40L2 0Z"
    sheet.part("Danger_Arrow", -52, -52, 104, 108, path(arrow, "#3a0614", 'fill-opacity=".5" filter="url(#soft)" transform="translate(2 6)"')
               + path(arrow, "#fff", f'stroke="#fff" stroke-width="12" {LINE}') + path(arrow, "url(#red)", f'stroke="#8a0a22" stroke-width="4" {LINE}')
               + path("M-22 -33L2 -33L20 -13", "none", f'stroke="#fff" stroke-opacity=".7" stroke-width="5" {LINE}'))
    sheet.part("Hole_Glow", -150, -150, 300, 300, circle(0, 0, 150, "url(#glow)"))
    sheet.part("Dot", -16, -16, 32, 32, circle(0, 0, 14, "#6a0a1e", 'fill-opacity=".6"') + circle(0, 0, 10.5, "url(#dot)"))
    sheet.part("Trail", -48, -48, 96, 96, circle(0, 0, 48, "url(#trail)"))


def flags():
    """In matches two holes have flags in place of beasts: each side its colour."""
    dark = "#2c1a50"
    sheet = figure({"soft": blur(6), "rim": lin(-60, -80, 60, 80, "0 #f4ecff, .45 #a99ad8, 1 #5a4a94"),
                    "pit": rad(0, 0, 80, "0 #0c0418, .6 #1d0a35, 1 #3a1560"), "gold": lin(0, -16, 0, 16, "0 #fff3a0, .5 #ffcb2e, 1 #c4700c")})
    sheet.part("Pit", -108, -104, 220, 220, circle(3, 10, 94, "#160a26", 'fill-opacity=".45" filter="url(#soft)"') + circle(0, 0, 96, dark)
               + circle(0, 0, 91, "url(#rim)") + circle(0, 0, 72, dark) + circle(0, 0, 68, "url(#pit)")
               + "".join(circle(81 * math.cos(k * math.pi / 4), 81 * math.sin(k * math.pi / 4), 8, dark)
                         + circle(81 * math.cos(k * math.pi / 4), 81 * math.sin(k * math.pi / 4), 5.5, "url(#gold)") for k in range(8)))
    for name, (light, body, deep, edge) in {"Blue": ("#86dcff", "#2c9ef5", "#1666cc", "#0c3580"), "Red": ("#ffa08c", "#f24a42", "#c42236", "#700e26")}.items():
        sheet = figure({"soft": blur(5), "cloth": lin(0, -50, 0, 50, f"0 {light}, .45 {body}, 1 {deep}"), "gold": lin(0, -16, 0, 16, "0 #fff3a0, .5 #ffcb2e, 1 #c4700c")})
        cloth = "M4 -50C46 -62 92 -34 150 -46L118 0L150 46C92 34 46 62 4 50Z"
        star = "M0 -24L7 -8L24 -7L11 5L15 22L0 13L-15 22L-11 5L-24 -7L-7 -8Z"
        sheet.part(f"Flag_{name}", -26, -74, 196, 156, path(cloth, "#160a26", 'fill-opacity=".4" filter="url(#soft)" transform="translate(4 12)"')
                   + path(cloth, "url(#cloth)", f'stroke="{edge}" stroke-width="6" {LINE}')
                   + path("M18 -42C54 -50 92 -28 128 -36", "none", f'stroke="#fff" stroke-opacity=".55" stroke-width="6" {LINE}')
                   + f'<g transform="translate(62 0) rotate(90)">{path(star, "#fff", f"""stroke="{edge}" stroke-width="4" {LINE}""")}</g>'
                   + f'<rect x="-12" y="-62" width="20" height="124" rx="10" fill="url(#gold)" stroke="#8a4208" stroke-width="5"/>')


def portals():
    for i, (light, body, deep) in enumerate((("#c8f6ff", "#2aa8ff", "#123a9c"), ("#ffd8f4", "#e85ad0", "#6a1a8c"), ("#eaffb0", "#6ad83a", "#146a4a"))):
        sheet = figure({"soft": blur(6), "rim": lin(-50, -70, 50, 70, f"0 #fff, .3 {light}, .65 {body}, 1 {deep}"),
                               "in": rad(0, 0, 62, f"0 #ffffff, .18 {light}, .45 {body}, .8 {deep}, 1 #10062a")})
        s = circle(2, 8, 74, "#160a26", 'fill-opacity=".45" filter="url(#soft)"') + circle(0, 0, 76, deep) + circle(0, 0, 72, "url(#rim)") + circle(0, 0, 60, deep) + circle(0, 0, 57, "url(#in)")
        for k in range(5):
            s += f'<g transform="rotate({k * 72})">' + path("M0 -52C22 -46 30 -20 6 -6C16 -22 8 -40 -8 -46Z", light, 'fill-opacity=".5"') + "</g>"
        s += "".join(circle(66 * math.cos(k * math.pi / 4), 66 * math.sin(k * math.pi / 4), 3.5, deep) for k in range(8))
        sheet.part(f"Portal_{i}", -88, -88, 176, 176, s)


def main():
    for w in WORLDS:
        hole(w)
        tunnel(w)
        if w != "Galaxy":
            start(w)
            bridge(w)
    space()
    head()
    bug()
    bug_tails()
    signs()
    flags()
    portals()


if __name__ == "__main__":
    main()
