#!/usr/bin/env python3
"""Draws the colour balls: python3 assets/Art/make_world_balls.py

A ball carries the same mark five times round its equator, so one of them is in sight at every turn,
and a fifth of a turn looks like a full cycle: 24 frames cover it, and the roll is smooth. The ball rolls toward its local +x. Frame
17 shows the mark from the front (a ball in the gun rests on it), with the mark's top toward +x,
since the gun turns its ball by 90 degrees. Frames hold no light from a side: they are turned with
the path, and Balls/Gloss lies unturned above them.
"""
import math
import os

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "Balls")
SIZE, R = 96, 45
RADIUS = 28  # of a mark, in degrees
FRAMES, FRONT = 24, 17
APART = math.radians(72)  # from mark to mark
STEP = APART / FRAMES

# light, body, deep (rim), edge (outline), mark, mark edge, gem (the mark's raised middle)
COLOURS = {
    "Orange": ("#ffc35c", "#ff8b17", "#dd5200", "#8f2e00", "#ffe2a0", "#a03400", "#fff8e0"),
    "Yellow": ("#fffcc4", "#ffe62e", "#ffd420", "#cc8800", "#fffdec", "#b45c00", "#ffffff"),  # brighter than the palette: shade makes gold of it
    "Blue":   ("#9ce6ff", "#30a4ff", "#1264d8", "#062a78", "#c4eeff", "#064098", "#f6fdff"),
    "Red":    ("#ff8177", "#ec2338", "#ae0a2a", "#66041c", "#ffb9ae", "#7a0420", "#fff0ea"),
    "Green":  ("#9cf060", "#3ec832", "#128e2c", "#075420", "#ccf58e", "#0a5620", "#f8ffe0"),
    "Purple": ("#b45cf4", "#7c1ed0", "#4c0c94", "#28044e", "#ecc8ff", "#30066a", "#ffffff"),
    "White":  ("#ffffff", "#f2f4fc", "#b9c2de", "#626d96", "#5468ac", "#ffffff", "#8ea2dc"),
}


# A mark is a list of closed shapes, each a start point and cubic curves, in units of the mark's
# radius, with its top toward +x.
def circle(r, cx=0.0, cy=0.0, back=False):
    k = 0.5523 * r
    p = [(cx + r, cy), (cx + r, cy + k), (cx + k, cy + r), (cx, cy + r), (cx - k, cy + r), (cx - r, cy + k),
         (cx - r, cy), (cx - r, cy - k), (cx - k, cy - r), (cx, cy - r), (cx + k, cy - r), (cx + r, cy - k), (cx + r, cy)]
    return p[::-1] if back else p


def polygon(points, soft=0.0):
    """A polygon whose corners are rounded by the share `soft` of their edges."""
    out, n = [], len(points)
    mix = lambda a, b, t: (a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t)
    for i, p in enumerate(points):
        a, b = mix(p, points[i - 1], soft), mix(p, points[(i + 1) % n], soft)
        if not out:
            out.append(a)
        else:
            out += [mix(out[-1], a, 1 / 3), mix(out[-1], a, 2 / 3), a]
        out += [mix(a, p, 0.6), mix(b, p, 0.6), b]
    return out + [mix(out[-1], out[0], 1 / 3), mix(out[-1], out[0], 2 / 3), out[0]]


def star(n, r, inner, soft):
    return polygon([(math.cos(math.pi * i / n) * (r if i % 2 == 0 else inner),
                     math.sin(math.pi * i / n) * (r if i % 2 == 0 else inner)) for i in range(2 * n)], soft)


def upright(points):
    """Shapes drawn in screen coordinates (top is -y) turned so that the top points toward +x."""
    return [(-y, x) for x, y in points]


HEART = upright([(0, .95), (-.5, .55), (-1.02, .1), (-1.0, -.38), (-.98, -.86), (-.3, -1.0), (0, -.45),
                 (.3, -1.0), (.98, -.86), (1.0, -.38), (1.02, .1), (.5, .55), (0, .95)])
DROP = upright([(0, -1.1), (.2, -.6), (.78, -.1), (.78, .32), (.78, .75), (.42, 1.0), (0, 1.0),
                (-.42, 1.0), (-.78, .75), (-.78, .32), (-.78, -.1), (-.2, -.6), (0, -1.1)])

# A crown. Unlike the drop also to who sees purple as blue, and no sign that something can be closed.
CROWN = polygon(upright([(-.86, .86), (-1.14, -.66), (-.48, -.02), (0, -1.06), (.48, -.02), (1.14, -.66), (.86, .86)]), .16)


def arc(cx, cy, r, start, end, parts=3):
    """Curves along a circle from one angle to another, without their first point."""
    out, step = [], (end - start) / parts
    k = 4 / 3 * math.tan(step / 4) * r
    for i in range(parts):
        a, b = start + i * step, start + (i + 1) * step
        out += [(cx + r * math.cos(a) - k * math.sin(a), cy + r * math.sin(a) + k * math.cos(a)),
                (cx + r * math.cos(b) + k * math.sin(b), cy + r * math.sin(b) - k * math.cos(b)),
                (cx + r * math.cos(b), cy + r * math.sin(b))]
    return out


def moon(r=1.12, inner=.84, shift=.56):
    x = (r * r - inner * inner + shift * shift) / (2 * shift)
    outer, hollow = math.acos(x / r), math.acos((x - shift) / inner)
    tip = (x, r * math.sin(outer))
    return [tip] + arc(0, 0, r, outer, 2 * math.pi - outer) + arc(shift, 0, inner, 2 * math.pi - hollow, hollow)


def petals(n, r, notch):
    out = []
    for i in range(n):
        a, b, h = 2 * math.pi * i / n, 2 * math.pi * (i + 1) / n, math.pi / n
        at = lambda ang, q: (math.cos(ang) * q, math.sin(ang) * q)
        if not out:
            out.append(at(a - h + h, notch))
        out += [at(a + h * .02, r * .95), at(a + h * .42, r * 1.12), at(a + h, r),
                at(b - h * .42, r * 1.12), at(b - h * .02, r * .95), at(b, notch)]
    return out


MARKS = {
    "Orange": [circle(1.0), circle(.62, back=True), circle(.32)],
    "Yellow": [star(5, 1.12, .52, .22)],
    "Blue": [DROP],
    "Red": [HEART],
    "Green": [petals(4, 1.0, .3)],
    "Purple": [CROWN],
    "White": [[(-y, x - .1) for x, y in moon()]],
}


GEMS = {"Orange": [circle(.36)], "White": []}


def on_ball(shape, radius, turn, grow=1.0):
    """The SVG path of a shape that lies on the sphere `turn` radians past the front, or ''."""
    out, seen = [], False
    for x, y in shape:
        far, way = math.hypot(x, y) * radius * grow, math.atan2(y, x)
        along, across, up = math.sin(far) * math.cos(way), math.sin(far) * math.sin(way), math.cos(far)
        px = up * math.sin(turn) + along * math.cos(turn)
        pz = up * math.cos(turn) - along * math.sin(turn)
        py = across
        if pz < 0:                       # behind the rim: slide onto it
            d = math.hypot(px, py) or 1
            px, py = px / d, py / d
        else:
            seen = True
        out.append((SIZE / 2 + px * R, SIZE / 2 + py * R))
    if not seen:
        return ""
    t = ["%.1f %.1f" % p for p in out]
    return "M" + t[0] + "".join("C" + " ".join(t[i:i + 3]) for i in range(1, len(t), 3)) + "Z"


def ball(name, number):
    """The definitions and the shapes of one frame."""
    light, body, deep, edge, mark, mark_edge, gem = COLOURS[name]
    turns = [(number - FRONT) * STEP + k * APART for k in range(-2, 3)]
    radius = math.radians(RADIUS)
    marks = "".join(on_ball(s, radius, t) for t in turns for s in MARKS[name])
    gems = "".join(on_ball(s, radius, t, .62) for t in turns for s in GEMS.get(name, MARKS[name]))
    return f'''<radialGradient id="b"><stop offset="0" stop-color="{light}"/><stop offset=".55" stop-color="{body}"/><stop offset=".9" stop-color="{deep}"/><stop offset="1" stop-color="{edge}"/></radialGradient>
<radialGradient id="r" gradientUnits="userSpaceOnUse" cx="48" cy="48" r="45"><stop offset=".66" stop-color="{edge}" stop-opacity="0"/><stop offset=".93" stop-color="{edge}" stop-opacity=".42"/><stop offset="1" stop-color="{edge}"/></radialGradient>
<clipPath id="c"><circle cx="48" cy="48" r="{R}"/></clipPath>''', f'''<circle cx="48" cy="48" r="{R}" fill="url(#b)"/>
<g clip-path="url(#c)" stroke-linejoin="round" fill-rule="evenodd">
<path d="{marks}" fill="{mark_edge}" stroke="{mark_edge}" stroke-width="5"/>
<path d="{marks}" fill="{mark}"/>
<path d="{gems}" fill="{gem}"/>
</g>
<circle cx="48" cy="48" r="{R}" fill="url(#r)"/>'''


def upright_mark(name, x, y, r):
    """The SVG path of a ball's mark lying flat on something else, its top up."""
    aside = .31 if name == "White" else 0      # a moon's middle lies beside it
    return "".join("M" + "C".join(" ".join("%.1f %.1f" % (x + (v + aside) * r, y - u * r) for u, v in part) for part in [shape[:1]] + [shape[i:i + 3] for i in range(1, len(shape), 3)]) + "Z"
                   for shape in MARKS[name])


def marked(name):
    """For who tells colours badly: the mark alone, as large and light as the ball allows."""
    light, body, deep, edge, mark, mark_edge, gem = COLOURS[name]
    d = upright_mark(name, 48, 48, {"Orange": 25, "White": 28}.get(name, 29))
    fill, rim = (mark, "#fff") if name == "White" else ("#fff", edge)
    return f'''<radialGradient id="b"><stop offset="0" stop-color="{body}"/><stop offset=".7" stop-color="{body}"/><stop offset=".92" stop-color="{deep}"/><stop offset="1" stop-color="{edge}"/></radialGradient>''', \
        f'''<circle cx="48" cy="48" r="{R - 1}" fill="url(#b)" stroke="{edge}" stroke-width="3"/>
<g stroke-linejoin="round" fill-rule="evenodd"><path d="{d}" fill="{rim}" stroke="{rim}" stroke-width="9"/><path d="{d}" fill="{fill}" stroke="{fill}" stroke-width="1.5"/></g>'''


def picture(defs, shapes, size=SIZE, more="", ppu=200):
    width = round(size * ppu / 200)
    return f'''<svg {more}data-ppu="{ppu}" xmlns="http://www.w3.org/2000/svg" width="{width}" height="{width}" viewBox="0 0 {size} {size}">
<defs>{defs}</defs>
{shapes}
</svg>
'''


GLOSS = ('''<radialGradient id="gs" gradientUnits="userSpaceOnUse" cx="36" cy="32" r="62"><stop offset=".5" stop-color="#2a0c1c" stop-opacity="0"/><stop offset=".8" stop-color="#2a0c1c" stop-opacity=".13"/><stop offset="1" stop-color="#2a0c1c" stop-opacity=".42"/></radialGradient>
<linearGradient id="gh" x1=".3" y1="0" x2=".6" y2="1"><stop offset="0" stop-color="#fff" stop-opacity=".85"/><stop offset="1" stop-color="#fff" stop-opacity=".04"/></linearGradient>
<linearGradient id="gk" gradientUnits="userSpaceOnUse" x1="84" y1="86" x2="56" y2="58"><stop offset="0" stop-color="#fff" stop-opacity=".6"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>''',
'''<circle cx="48" cy="48" r="45" fill="url(#gs)"/>
<path d="M11 40C13 20 30 7 50 8C64 9 73 15 77 22C64 17 50 17 38 22C25 27 17 35 11 40Z" fill="url(#gh)"/>
<path d="M87 53C84 72 69 86 50 87C66 82 80 71 87 53Z" fill="url(#gk)"/>
<ellipse cx="30" cy="22" rx="7.5" ry="4.6" transform="rotate(-36 30 22)" fill="#fff" fill-opacity=".95"/>
<circle cx="19.5" cy="33" r="2.3" fill="#fff" fill-opacity=".85"/>''')

SHADOW = ('''<radialGradient id="s"><stop offset=".62" stop-color="#160a26" stop-opacity=".55"/><stop offset=".8" stop-color="#160a26" stop-opacity=".28"/><stop offset="1" stop-color="#160a26" stop-opacity="0"/></radialGradient>''',
'''<circle cx="60" cy="60" r="59" fill="url(#s)"/>''')


def save(name, text):
    with open(os.path.join(OUT, name + ".svg"), "w") as f:
        f.write(text)


def main():
    os.makedirs(OUT, exist_ok=True)
    for name in COLOURS:
        for number in range(FRAMES):
            save(f"{name}_{number:02}", picture(*ball(name, number)))
        defs, shapes = ball(name, FRONT)         # a still, upright, with its light, for lists and targets
        save("Icon_" + name, picture(defs + GLOSS[0], f'<g transform="rotate(-90 48 48)">{shapes}</g>\n{GLOSS[1]}', more='data-pages="Icons" '))
        save("Marked_" + name, picture(*marked(name), more='data-pages="Icons" '))
    save("Gloss", picture(*GLOSS))
    save("Shadow", picture(*SHADOW, 120))


if __name__ == "__main__":
    main()
