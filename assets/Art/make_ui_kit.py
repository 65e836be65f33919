"""The colours of the README, and shapes with the same light on all of them, for all scripts that draw the interface."""
import math
import zlib

from make_world_kit import LAP, Sheet, beside, blur, box_lin, box_rad, circle, clip, ellipse, goes_on, lin, mirror, path, rad  # noqa: F401 (for the scripts)

# light, body, deep, edge
GREEN = ("#c2f55e", "#62cf2e", "#2f9e26", "#14591c")
BLUE = ("#86dcff", "#2c9ef5", "#1666cc", "#0c3580")
ORANGE = ("#ffdf6e", "#ffa51f", "#e87008", "#8a3a06")
RED = ("#ffa08c", "#f24a42", "#c42236", "#700e26")
GREY = ("#eeecf4", "#b9b6c8", "#87849c", "#4c4964")
PURPLE = ("#e4a8ff", "#a94ff0", "#6c22bc", "#3a0c70")
WOOD = ("#ffc877", "#e08c42", "#a95528", "#5c2a16")
PAPER = ("#fffaf0", "#fff0d2", "#f3d7a4", "#c99a62")
GOLD = ("#fff3a0", "#ffcb2e", "#f08a12", "#8a4208")
SILVER = ("#ffffff", "#d3dcea", "#93a1bd", "#48546e")
BRONZE = ("#ffd2a0", "#dc8a50", "#a4522c", "#5c2414")
STEEL = ("#dfe9f6", "#93a4c0", "#5b6a8c", "#2c3654")
DARK = ("#7a66a0", "#4b3870", "#2f2050", "#1a0e34")
CREAM = ("#ffffff", "#fff3dc", "#eccfa2", "#8a5c34")
PINK = ("#ffd0e6", "#ff7fb8", "#d23a80", "#7a1246")
TEAL = ("#a8fff0", "#2fd0c0", "#108a94", "#08485c")

DEFS = {}


def paint(definition):
    """Keeps a definition and gives the address by which shapes use it."""
    name = "d" + format(zlib.crc32(definition.encode()), "x")
    DEFS[name] = definition
    return f"url(#{name})"


def down(colours):
    return paint(box_lin(0, 0, 0, 1, colours))


def slant(colours):
    """From the upper left to the lower right."""
    return paint(box_lin(.15, 0, .8, 1, colours))


def soft(amount):
    return f'filter="{paint(blur(amount))}"'


def rect(x, y, w, h, r, fill="none", more=""):
    r = min(r, w / 2, h / 2)
    return f'<rect x="{x:g}" y="{y:g}" width="{w:g}" height="{h:g}" rx="{r:g}" fill="{fill}" {more}/>'


def group(shapes, move="", more=""):
    return f'<g{f""" transform="{move}" """.rstrip() if move else ""}{" " + more if more else ""}>{shapes}</g>'


def line(d, colour, width, more=""):
    return path(d, "none", f'stroke="{colour}" stroke-width="{width:g}" stroke-linecap="round" stroke-linejoin="round" {more}')


def solid(shape, colours, edge=6, shade=True, fill=None):
    """A body in four shades: outline, slanted fill, light inner edge at the upper left, dark one at the lower right.

    `shape` is the data of a path.
    """
    light, body, deep, dark = colours
    inside = paint(clip(path(shape, "#000")))
    s = line(shape, dark, edge * 2) + path(shape, fill or slant(f"0 {light}, .42 {body}, 1 {deep}"))
    if shade:
        rim = paint(box_lin(.1, 0, .75, 1, "0 #fff .85, .4 #fff 0, .62 #000 0, 1 #000 .22"))
        s += group(path(shape, "none", f'stroke="{rim}" stroke-width="{edge * 1.5:g}"'), more=f'clip-path="{inside}"')
    return s


def sheet(folder):
    pictures = Sheet(folder)
    pictures.defs, pictures.unit = DEFS, None
    return pictures


def box(x, y, w, h, r):
    """A rounded box as the data of a path."""
    r = min(r, w / 2, h / 2)
    return f"M{x + r:g} {y:g}h{w - 2 * r:g}a{r:g} {r:g} 0 0 1 {r:g} {r:g}v{h - 2 * r:g}a{r:g} {r:g} 0 0 1 {-r:g} {r:g}h{2 * r - w:g}a{r:g} {r:g} 0 0 1 {-r:g} {-r:g}v{2 * r - h:g}a{r:g} {r:g} 0 0 1 {r:g} {-r:g}Z"


def disc(x, y, r):
    return f"M{x - r:g} {y:g}a{r:g} {r:g} 0 1 1 {2 * r:g} 0a{r:g} {r:g} 0 1 1 {-2 * r:g} 0Z"


def poly(points, soften=0.0):
    """A polygon; its corners are cut by `soften` units and bent."""
    d = ""
    for i, (x, y) in enumerate(points):
        (ax, ay), (bx, by) = points[i - 1], points[(i + 1) % len(points)]
        a, b = min(.48, soften / math.hypot(ax - x, ay - y)), min(.48, soften / math.hypot(bx - x, by - y))
        d += f"{'L' if d else 'M'}{x + (ax - x) * a:.1f} {y + (ay - y) * a:.1f}Q{x:.1f} {y:.1f} {x + (bx - x) * b:.1f} {y + (by - y) * b:.1f}"
    return d + "Z"


def star(x, y, r, inner=.5, n=5, soften=8.0, turn=0.0):
    at = lambda i: (math.radians(turn) - math.pi / 2 + math.pi * i / n, r if i % 2 == 0 else r * inner)
    return poly([(x + k * math.cos(a), y + k * math.sin(a)) for a, k in map(at, range(2 * n))], soften)


def ball(x, y, r, colours, edge=5):
    light, body, deep, dark = colours
    fill = paint(box_rad(.36, .3, .75, f"0 {light}, .4 {body}, 1 {deep}"))
    return circle(x, y, r + edge, dark) + circle(x, y, r, fill) + ellipse(x - r * .34, y - r * .44, r * .3, r * .2, "#fff", f'fill-opacity=".9" transform="rotate(-32 {x - r * .34:g} {y - r * .44:g})"')
