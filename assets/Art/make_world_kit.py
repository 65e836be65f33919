"""What the make_world scripts share: gradients in one line, and pictures cut from one drawing.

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

    def show(self):
        for name, w, h, x, y in self.table:
            print(f"{os.path.basename(self.folder)}/{name:<22} {w:g} x {h:g}  at {x:.2f}, {y:.2f}")
