"""Functions for all make_world scripts: they write gradients in one line, and cut one drawing into several pictures.

A figure is drawn in one space with its own middle at 0,0 (y down, one unit = one texture pixel) and
written as parts. A part turns about its pivot, `at`; `Sheet.show` tells where the pivots lie in the
figure, in world units with y up.
"""
import math
import os
import random
import re

ART = os.path.dirname(os.path.abspath(__file__))


def stops(colours):
    """'0 #fff, .5 #abc .3' -> stops (offset, colour, opacity)."""
    out = ""
    for entry in colours.split(","):
        offset, colour, *alpha = entry.split()
        out += f'<stop offset="{offset}" stop-color="{colour}"' + (f' stop-opacity="{alpha[0]}"' if alpha else "") + "/>"
    return out


def lin(x1, y1, x2, y2, colours):
    return f'<linearGradient id="ID" gradientUnits="userSpaceOnUse" x1="{x1}" y1="{y1}" x2="{x2}" y2="{y2}">{stops(colours)}</linearGradient>'


def rad(cx, cy, r, colours, squash=""):
    move = f' gradientTransform="{squash}"' if squash else ""
    return f'<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="{cx}" cy="{cy}" r="{r}"{move}>{stops(colours)}</radialGradient>'


def box_lin(x1, y1, x2, y2, colours):
    """A gradient over the box of whatever uses it."""
    return f'<linearGradient id="ID" x1="{x1}" y1="{y1}" x2="{x2}" y2="{y2}">{stops(colours)}</linearGradient>'


def box_rad(cx, cy, r, colours):
    return f'<radialGradient id="ID" cx="{cx}" cy="{cy}" r="{r}">{stops(colours)}</radialGradient>'


def blur(amount):
    return f'<filter id="ID" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="{amount}"/></filter>'


def clip(shapes):
    return f'<clipPath id="ID">{shapes}</clipPath>'


def circle(x, y, r, fill, more=""):
    return f'<circle cx="{x:g}" cy="{y:g}" r="{r:g}" fill="{fill}" {more}/>'


def ellipse(x, y, rx, ry, fill, more=""):
    return f'<ellipse cx="{x:g}" cy="{y:g}" rx="{rx:g}" ry="{ry:g}" fill="{fill}" {more}/>'


def path(d, fill="none", more=""):
    return f'<path d="{d}" fill="{fill}" {more}/>'


def mirror(shapes, x=0):
    return f'<g transform="translate({2 * x} 0) scale(-1 1)">{shapes}</g>'


def mirror_d(d):
    """A path seen in a mirror."""
    return re.sub(r"(-?[\d.]+) (-?[\d.]+)", lambda m: f"{-float(m[1]):g} {m[2]}", d)


def used(shapes, defs):
    """The definitions that these shapes need, in a fixed order."""
    want, look = [], [shapes]
    while look:
        for name in re.findall(r'(?:url\(#|href="#)([\w-]+)', look.pop()):
            if name not in want:
                want.append(name)
                look.append(defs[name])
    return "".join(defs[n].replace('id="ID"', f'id="{n}"') for n in sorted(want))


# ---- Side pictures: see the README

# The left end of a side picture lies so far over either edge of its scene, and its ground fades in shortly before that edge. The right
# end meets the same picture in a mirror: what one would recognise there stands left of ONCE, and even very wide windows show it once.
# Trees and houses also stand on the line of the MIRROR, which doesn't double them.
LAP, SOFT, ONCE = 180, 72, 800
MIRROR = 1440 - LAP


def scattered(rng, x0, x1, height, gap, squash=.7, before=()):
    """Places that keep their distance, also to those `before`, from the far ones to the near ones; what lies at the lower end also keeps
    it to the upper one."""
    found = list(before)
    for _ in range(4000):
        x, y = rng.uniform(x0, x1), rng.uniform(0, height)
        if all(math.hypot(x - a, (abs(y - b) if abs(y - b) < height / 2 else height - abs(y - b)) / squash) > gap for a, b in found):
            found.append((x, y))
    return sorted(found, key=lambda at: at[1])


def along(rng, height, gap, x0, x1):
    """Places one below the other, in turn further left and further right: for `scattered` to begin with."""
    count = round(height / gap)
    return [(x0 + (x1 - x0) * (i % 2 * .6 + rng.uniform(0, .4)), (i + rng.uniform(.3, .7)) * height / count) for i in range(count)]


def colour_at(gradient, x, y):
    """What a gradient shows at a place: colour and opacity."""
    at = {key: float(value) for key, value in re.findall(r'(\w+)="(-?[\d.]+)"', gradient.split("><")[0])}
    marks = [(float(o), [int(c[i:i + 2], 16) for i in (0, 2, 4)] if len(c) == 6 else [17 * int(i, 16) for i in c], float(a or 1))
             for o, c, a in re.findall(r'offset="([\d.]+)" stop-color="#(\w+)"(?: stop-opacity="([\d.]+)")?', gradient)]
    if "r" in at:
        t = math.hypot(x - at["cx"], y - at["cy"]) / at["r"]
    else:
        dx, dy = at["x2"] - at["x1"], at["y2"] - at["y1"]
        t = ((x - at["x1"]) * dx + (y - at["y1"]) * dy) / (dx * dx + dy * dy)
    t = min(max(t, marks[0][0]), marks[-1][0])
    (a, c0, o0), (b, c1, o1) = next((m, n) for m, n in zip(marks, marks[1:]) if t <= n[0])
    k = (t - a) / (b - a) if b > a else 1
    return "#" + "".join(f"{round(u + (v - u) * k):02x}" for u, v in zip(c0, c1)), round(o0 + (o1 - o0) * k, 3)


def beside(defs, *names, width=1440, height=2560):
    """The ground of a side picture: what the scene's gradients show at its edges, from above to below."""
    out = ""
    for name in names:
        rows = []
        for i in range(41):
            (c0, o0), (c1, o1) = (colour_at(defs[name], x, height * i / 40) for x in (0, width))
            middle = "".join(f"{(int(c0[k:k + 2], 16) + int(c1[k:k + 2], 16) + 1) // 2:02x}" for k in (1, 3, 5))
            rows.append(f"{i / 40:g} #{middle} {(o0 + o1) / 2:.3f}")
        defs[name + "Beside"] = lin(0, 0, 0, height, ", ".join(rows))
        out += f'<rect width="{width}" height="{height}" fill="url(#{name}Beside)"/>'
    return out


def goes_on(d, width=1440, step=12):
    """A line from edge to edge of a scene (M, Q and T) as the side picture has it: it leaves the scene as the line does at both edges."""
    points, at, back = [], (0.0, 0.0), (0.0, 0.0)
    for letter, numbers in re.findall(r"([MQT])([^MQT]*)", d):
        n = [float(v) for v in re.findall(r"-?[\d.]+", numbers)]
        for i in range(0, len(n), 4 if letter == "Q" else 2):
            if letter == "M":
                at = back = n[0], n[1]
                continue
            bend, end = ((n[i], n[i + 1]), (n[i + 2], n[i + 3])) if letter == "Q" else ((2 * at[0] - back[0], 2 * at[1] - back[1]), (n[i], n[i + 1]))
            points += [tuple((1 - t) ** 2 * at[j] + 2 * t * (1 - t) * bend[j] + t * t * end[j] for j in (0, 1)) for t in (k / 30 for k in range(31))]
            at, back = end, bend

    def y(x):
        (x0, y0), (x1, y1) = next(((a, b) for a, b in zip(points, points[1:]) if a[0] <= x < b[0]), points[-2:])
        return y0 + (y1 - y0) * (x - x0) / max(x1 - x0, .01)
    outward = lambda x: (y(width - LAP + x) + y(LAP - x)) / 2
    slope, reach = (outward(LAP) - outward(LAP - 20)) / 20, 600    # then it bends until it is level

    def side(x):
        far = min(max(x - LAP, 0), reach)
        return outward(min(x, LAP)) + slope * (far - far * far / 2 / reach)
    return "M" + "L".join(f"{x} {side(x):.1f}" for x in range(0, width + 1, step))


class Sheet:
    """Writes pictures into a folder. Their pivot is `at`, a point of the drawing, or else their middle."""
    unit = 200  # pixels of a unit of the world; none in the interface

    def __init__(self, folder, defs=None, at=None):
        self.folder, self.defs, self.at, self.table = os.path.join(ART, folder), defs or {}, at, []

    def part(self, name, x, y, w, h, shapes, more="", at=None):
        """Writes the picture of the box x, y, w, h."""
        at = at or self.at or (x + w / 2, y + h / 2)
        owner, _, is_part = name.partition("_")
        if is_part and not more and self.folder.endswith(("MapBgItems", "Bosses")):  # a level loads its own world and its own boss
            more = f'data-pages="{os.path.basename(self.folder)}/{owner}"'
        pivot = f"{(at[0] - x) / w:.4g},{1 - (at[1] - y) / h:.4g}"
        head = "<svg " + (f'data-ppu="{self.unit}" ' if self.unit else "") + f'xmlns="http://www.w3.org/2000/svg" width="{w:g}" height="{h:g}" viewBox="{x:g} {y:g} {w:g} {h:g}"'
        head += (" " + more if more else "") + (f' data-pivot="{pivot}"' if pivot != "0.5,0.5" else "")
        needs = used(shapes, self.defs)
        os.makedirs(os.path.dirname(os.path.join(self.folder, name)), exist_ok=True)
        with open(os.path.join(self.folder, name + ".svg"), "w") as f:
            f.write(head + ">\n" + (f"<defs>{needs}</defs>\n" if needs else "") + re.sub(r" +/>", "/>", shapes) + "\n</svg>\n")
        self.table.append((name, w, h, at[0] / 100, -at[1] / 100 + 0))

    def side(self, name, ground, things="", light="", soft=SOFT, w=1440, h=2560, scale=.5):
        """The side picture of a scene, on a page of its own. Its ground and what lies over all fade out at both edges; the things don't. Where
        light or clouds reach over the scene's edge, it fades softly, over the whole LAP."""
        soft = [(LAP - soft * (1 - k), o) for k, o in ((0, 0), (.25, .14), (.5, .5), (.75, .86), (1, 1))]
        self.defs["fading"] = lin(0, 0, w, 0, ", ".join(f"{x / w:.4f} #fff {o}" for x, o in soft + [(w - x, o) for x, o in soft[::-1]]))
        self.defs["faded"] = f'<mask id="ID" maskUnits="userSpaceOnUse" x="0" y="0" width="{w}" height="{h}"><rect width="{w}" height="{h}" fill="url(#fading)"/></mask>'
        self.part(name + "_Side", 0, 0, w, h, f'<g mask="url(#faded)">{ground}</g>{things}' + (f'<g mask="url(#faded)">{light}</g>' if light else ""), f'data-own="1" data-scale="{scale:g}"')

    def show(self):
        for name, w, h, x, y in self.table:
            print(f"{os.path.basename(self.folder)}/{name:<22} {w:g} x {h:g}  at {x:.2f}, {y:.2f}")
