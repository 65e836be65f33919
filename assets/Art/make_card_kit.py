"""The pieces from which make_cards.py draws the pictures of cards: places, whole animals, things and light, and figures of other scripts.

A picture is 264 x 304, with the ground near 262. Animals stand at 0,0 and are about 200 high. Their heads are those of make_avatars.py.
Guns and bosses are taken from their icons.
"""
import os
import random
import re

import make_avatars
from make_ui_kit import *
from make_world_kit import ART

W, H = 264, 304
INK = make_avatars.INK
fur = make_avatars.fur
FACES = dict(zip("fox panda cat dog lion monkey frog penguin rabbit bear pig koala tiger owl elephant chick reindeer raccoon crocodile crab cow unicorn sheep robot octopus hamster dragon ghost".split(),
                 (shapes for _, shapes in make_avatars.faces())))
COATS = {
    "fox": fur("#ffc27a", "#fa8f34", "#d8601a", "#5c2210"), "panda": fur("#7c7c98", "#464660", "#2a2a40", "#12122a"), "cat": fur("#dce2f0", "#a8b0ca", "#747c9c", "#2c3050"),
    "dog": fur("#ffe8c8", "#f0c48c", "#c88c50", "#3a1c24"), "lion": fur("#fff2a0", "#ffd23c", "#f0a01c", "#6c3c08"), "monkey": fur("#e0a474", "#b87442", "#824a26", "#3a1c24"),
    "frog": fur("#cff58a", "#74cc3c", "#3c9428", "#144c18"), "penguin": fur("#7c7c98", "#464660", "#2a2a40", "#12122a"), "rabbit": fur("#ffffff", "#f6f4fa", "#c8c8dc", "#484868"),
    "bear": fur("#e0a474", "#b87442", "#824a26", "#3a1c24"), "pig": fur("#ffe0ea", "#ffaac4", "#ec7aa0", "#7a2450"), "koala": fur("#dce2f0", "#a8b0ca", "#747c9c", "#2c3050"),
    "tiger": fur("#ffc27a", "#fa8f34", "#d8601a", "#5c2210"), "owl": fur("#e0a474", "#b87442", "#824a26", "#3a1c24"), "elephant": fur("#a8e0ff", "#4ca8f4", "#1c6ccc", "#0c2c70"),
    "chick": fur("#fff2a0", "#ffd23c", "#f0a01c", "#6c3c08"), "reindeer": fur("#f8c890", "#d88c4c", "#a85c28", "#3a1c24"), "raccoon": fur("#dce2f0", "#a8b0ca", "#747c9c", "#2c3050"),
    "crocodile": fur("#b4fff0", "#3cd0bc", "#128c8c", "#084454"), "cow": fur("#ffffff", "#f6f4fa", "#c8c8dc", "#484868"), "unicorn": fur("#ffffff", "#f6f4fa", "#c8c8dc", "#484868"),
    "sheep": fur("#ffffff", "#f6f4fa", "#c8c8dc", "#484868"), "robot": fur("#e8f4ff", "#a8c4e4", "#6c8cb8", "#243a64"), "hamster": fur("#ffd8a8", "#f0a860", "#c87430", "#3a1c24"),
    "dragon": fur("#cff58a", "#74cc3c", "#3c9428", "#144c18"),
}
LEAF = ("#d8ff8c", "#6ccc3c", "#2a9440", "#0f4b2c")
STONE = ("#fbf0d2", "#d8c69c", "#9c8a6c", "#54483c")
ROCK = ("#c8bcd8", "#8a7ca8", "#584c78", "#2c2248")
ICE = ("#ffffff", "#b8ecff", "#62b4ec", "#1c5490")
SEA = ("#b8fff4", "#45cfe6", "#1a8cc8", "#0c4c80")
BONE = ("#ffffff", "#fff6e4", "#e4cfa8", "#6a4a30")
VIOLET = ("#e0b8ff", "#9a54ec", "#5c22a8", "#2c0a60")


def at(shapes, x, y, size=1.0, turn=0.0, flip=False):
    return group(shapes, f"translate({x:g} {y:g})" + (f" rotate({turn:g})" if turn else "") + (f" scale({-size if flip else size:g} {size:g})" if size != 1 or flip else ""))


def figure(name, x, y, width, turn=0.0, flip=False):
    """A finished picture of the game, its middle at x, y."""
    with open(f"{os.path.join(ART, name)}.svg") as file:
        text = file.read()
    mark = "f" + format(zlib.crc32(name.encode()), "x") + "-"
    vx, vy, vw, vh = map(float, re.search(r'viewBox="([^"]*)"', text)[1].split())
    inner = text[text.index(">") + 1:text.rindex("</svg>")]
    known = re.match(r"\s*<defs>(.*?)</defs>", inner, re.S)
    rename = lambda part: re.sub(r'(url\(#|href="#)', r"\g<1>" + mark, part)
    if known:
        inner = inner[known.end():]
        for entry in re.finditer(r'<(\w+) id="([\w-]+)".*?</\1>', known[1], re.S):
            DEFS[mark + entry[2]] = rename(entry[0].replace(f'id="{entry[2]}"', 'id="ID"', 1))
    k = width / vw
    return at(group(rename(inner.strip()), f"translate({-vx - vw / 2:g} {-vy - vh / 2:g})"), x, y, k, turn, flip)


def hue(shapes, turn, strong=1.0):
    """The same in other colours."""
    name = paint(f'<filter id="ID" color-interpolation-filters="sRGB" x="-20%" y="-20%" width="140%" height="140%"><feColorMatrix type="hueRotate" values="{turn}"/><feColorMatrix type="saturate" values="{strong}"/></filter>')
    return group(shapes, more=f'filter="{name}"')


# ---- Light

def glow(x, y, r, colour, o=.9):
    return circle(x, y, r, paint(rad(x, y, r, f"0 {colour} {o}, .4 {colour} {o * .5:.2f}, 1 {colour} 0")))


def rays(x, y, n=12, colour="#fff", o=.2, r=330, turn=0.0):
    d = ""
    for i in range(n):
        a, b = math.radians(turn) + 2 * math.pi * i / n, math.pi / n / 2
        d += f"M{x} {y}L{x + r * math.cos(a - b):.0f} {y + r * math.sin(a - b):.0f}L{x + r * math.cos(a + b):.0f} {y + r * math.sin(a + b):.0f}Z"
    return path(d, paint(rad(x, y, r * .8, f"0 {colour} {o * 1.6:.2f}, .5 {colour} {o:.2f}, 1 {colour} 0")))


def sparkle(x, y, r, colour="#fff"):
    return path(f"M{x} {y - r}Q{x + r * .14:g} {y - r * .14:g} {x + r} {y}Q{x + r * .14:g} {y + r * .14:g} {x} {y + r}Q{x - r * .14:g} {y + r * .14:g} {x - r} {y}Q{x - r * .14:g} {y - r * .14:g} {x} {y - r}Z", colour)


def sparkles(seed, n, colour="#fff", box=(10, 10, 244, 240), lo=5, hi=12):
    rng = random.Random(seed)
    return "".join(sparkle(round(rng.uniform(box[0], box[0] + box[2])), round(rng.uniform(box[1], box[1] + box[3])), round(rng.uniform(lo, hi)), colour) for _ in range(n))


def dots(seed, n, colour, box, lo, hi, o=.8):
    rng = random.Random(seed)
    return "".join(circle(round(rng.uniform(box[0], box[0] + box[2])), round(rng.uniform(box[1], box[1] + box[3])), round(rng.uniform(lo, hi), 1), colour, f'fill-opacity="{rng.uniform(o * .4, o):.2f}"') for _ in range(n))


def shade(x, y, rx, ry=None, o=.35):
    return ellipse(x, y, rx, ry or rx * .2, "#120a2c", f'fill-opacity="{o}" {soft(3)}')


# ---- Places

def sky(*colours):
    return rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, ", ".join(f"{i / (len(colours) - 1):.2f} {c}" for i, c in enumerate(colours)))))


def cloud(x, y, k=1.0, colour="#fff", o=.9):
    return group(path("M-46 12C-60 12 -60 -8 -44 -8C-42 -28 -16 -32 -8 -18C0 -36 30 -30 30 -10C46 -16 58 8 40 12Z", colour, f'fill-opacity="{o}"'), f"translate({x} {y}) scale({k})")


def hills(y, colours, seed=1, up=30.0, n=4):
    """A range of hills whose feet reach the picture's end."""
    rng = random.Random(seed)
    xs = [W * i / n for i in range(n + 1)]
    d, last = f"M-10 {H + 10}L-10 {y}", y
    for a, b in zip(xs, xs[1:]):
        top = y - up * rng.uniform(.4, 1)
        d += f"C{a + W / n * .25:.0f} {top:.0f} {a + W / n * .75:.0f} {top:.0f} {b + 10:.0f} {y + rng.uniform(-6, 6):.0f}"
    return path(d + f"L{W + 20} {H + 10}Z", paint(lin(0, y - up, 0, y + 80, f"0 {colours[0]}, 1 {colours[1]}")))


def peaks(y, colours, snow, seed=1, up=110.0, n=3):
    rng = random.Random(seed)
    out = ""
    for i in range(n):
        x, h, w = W * (i + .5) / n + rng.uniform(-20, 20), up * rng.uniform(.65, 1), W / n * rng.uniform(.8, 1)
        out += path(f"M{x - w:.0f} {y}L{x:.0f} {y - h:.0f}L{x + w:.0f} {y}Z", colours[0]) + path(f"M{x:.0f} {y - h:.0f}L{x + w:.0f} {y}H{x + w * .2:.0f}L{x - 4:.0f} {y - h * .5:.0f}Z", colours[1])
        if snow:
            out += path(f"M{x - w * .3:.0f} {y - h * .7:.0f}L{x:.0f} {y - h:.0f}L{x + w * .3:.0f} {y - h * .7:.0f}l{-w * .14:.0f} 10l{-w * .12:.0f} -8l{-w * .1:.0f} 12l{-w * .12:.0f} -10Z", snow)
    return out


def ground(y, colours, bend=14):
    return path(f"M-10 {y + bend}Q{W / 2} {y - bend} {W + 10} {y + bend}V{H + 10}H-10Z", paint(lin(0, y, 0, H, f"0 {colours[0]}, 1 {colours[1]}"))) \
        + line(f"M-10 {y + bend}Q{W / 2} {y - bend} {W + 10} {y + bend}", "#fff", 4, 'stroke-opacity=".35"')


def big_leaf(x, y, turn, k=1.0, colours=LEAF):
    light, body, deep, edge = colours
    return at(path("M0 0C-30 -20 -34 -74 0 -116C34 -74 30 -20 0 0Z", paint(lin(-30, -60, 30, -40, f"0 {light}, .5 {body}, 1 {deep}")), f'stroke="{edge}" stroke-width="4"')
              + line("M0 -4V-100M0 -30l-16 -14M0 -30l16 -14M0 -54l-17 -14M0 -54l17 -14M0 -78l-12 -10M0 -78l12 -10", edge, 2.5, 'stroke-opacity=".4"'), x, y, k, turn)


def foliage(dark=False, low=True):
    """Leaves that reach in from the edges."""
    c = ("#2a9a6a", "#14705a", "#0c4c48", "#06302e") if dark else LEAF
    d = ("#3cb870", "#1c8a58", "#0f5f48", "#06403a")
    out = "".join(big_leaf(x, y, t, k, d) for x, y, t, k in ((-12, 40, 118, .9), (W + 12, 40, -118, .9), (40, -14, 165, .8), (W - 40, -14, -165, .8)))
    if low:
        out += "".join(big_leaf(x, y, t, k, c) for x, y, t, k in ((-10, H, 52, .95), (W + 10, H, -52, .95), (12, H + 16, 18, .8), (W - 12, H + 16, -18, .8)))
    return out


def jungle(seed=1, low=("#b4e470", "#4fa044")):
    return sky("#38b8b0", "#a8ecc0", "#fff6c0") + glow(132, 110, 150, "#fffbe0") + hills(200, ("#7cd0a4", "#58b48c"), seed, 90, 5) + hills(226, ("#48b070", "#2c8a5c"), seed + 1, 60, 4) + ground(246, low)


def beach(top=("#2f9cf0", "#8adcff", "#fff0c8")):
    s = sky(*top, top[-1]) + glow(60, 60, 110, "#fffbe0") + cloud(200, 60, .8) + cloud(90, 100, .5, o=.7)
    s += rect(0, 150, W, 160, 0, paint(lin(0, 150, 0, 250, "0 #1f8cd0, 1 #6ae8e0"))) + line("M20 172h40M120 166h60M200 184h40M40 196h70M150 206h60", "#fff", 3, 'stroke-opacity=".6"')
    return s + path("M-10 236Q60 218 132 232T274 226V320H-10Z", "#fff", 'fill-opacity=".85"') + path("M-10 244Q60 226 132 240T274 234V320H-10Z", paint(lin(0, 230, 0, 304, "0 #fff4d0, 1 #f0c888")))


def desert():
    s = sky("#1c1454", "#5c3c9c", "#c86ca8", "#ff9a8a") + dots(3, 34, "#fff", (0, 0, W, 130), .8, 2.2) + glow(200, 58, 80, "#cfe4ff", .7) + circle(200, 58, 23, "#f4f8ff") + circle(192, 52, 5, "#cfdcf4") + circle(207, 66, 6, "#cfdcf4")
    return s + hills(214, ("#a86aa8", "#7c4c98"), 5, 50, 2) + path("M-10 244C60 216 110 228 150 240C200 254 240 232 274 238V320H-10Z", paint(lin(0, 230, 0, 304, "0 #e0a8b8, 1 #7c5ca4"))) + line("M-10 244C60 216 110 228 150 240C200 254 240 232 274 238", "#ffe0d8", 4, 'stroke-opacity=".8"')


def snow(top=("#4c9cec", "#a8dcff", "#eefaff"), flakes=True):
    s = sky(*top) + peaks(226, ("#d4ecff", "#94c0ec"), "#fff", 4, 130, 3) + ground(240, ("#ffffff", "#b8dcf8"))
    return s + (dots(8, 36, "#fff", (0, 0, W, 250), 1.5, 4.5, 1) if flakes else "")


def undersea(low=("#ffe8b0", "#d8a468")):
    s = sky("#5ce0e8", "#1a94d0", "#0c4c9c") + rays(132, -40, 22, "#e0fffa", .22, 420)
    return s + hills(236, ("#1c78b4", "#124c8c"), 6, 50, 4) + ground(258, low, 8) + "".join(circle(x, y, r, "#fff", 'fill-opacity=".25" stroke="#fff" stroke-opacity=".8" stroke-width="2"') for x, y, r in ((30, 70, 7), (44, 46, 4), (232, 120, 8), (222, 96, 5), (240, 60, 4), (24, 160, 5)))


def volcano():
    s = sky("#2a1030", "#7c1c38", "#f0541c", "#ffb03a") + dots(5, 24, "#ffd060", (0, 20, W, 200), 1.2, 3.4)
    s += path("M20 250L104 108Q132 96 160 108L244 250Z", paint(lin(20, 0, 244, 0, "0 #7a4858, .5 #4a2438, 1 #2c1224"))) + path("M104 108Q132 96 160 108L150 130L140 120L132 164L122 126L112 132Z", "#ffc83a") + glow(132, 96, 90, "#ffb030", .8)
    return s + ground(250, ("#5c3044", "#24101c"), 8) + line("M0 276Q60 266 110 284T264 274", "#ff8a24", 7) + line("M0 276Q60 266 110 284T264 274", "#ffe070", 3)


def festival():
    s = sky("#160c44", "#40207c", "#a03c94") + dots(9, 26, "#fff", (0, 0, W, 150), .8, 2)
    for i, (x, w, h) in enumerate(((0, 44, 96), (40, 40, 130), (78, 52, 84), (150, 44, 110), (190, 38, 146), (226, 44, 96))):
        s += rect(x, 262 - h, w, h + 50, 4, ("#3a2070", "#4c2a88")[i % 2]) + "".join(rect(x + 8 + a * 13, 272 - h + b * 18, 7, 9, 2, "#ffd86a", f'fill-opacity="{.95 if (a + b + i) % 3 else .3}"') for a in range(int(w / 15)) for b in range(int(h / 20)))
    return s + ground(252, ("#7c4cb8", "#3a2070"), 6)


def firework(x, y, r, colour, n=12):
    return glow(x, y, r * 1.1, colour, .5) + "".join(line(f"M{x + r * .35 * math.cos(a):.0f} {y + r * .35 * math.sin(a):.0f}L{x + r * .85 * math.cos(a):.0f} {y + r * .85 * math.sin(a):.0f}", colour, 3.5) + circle(round(x + r * math.cos(a)), round(y + r * math.sin(a)), 3, "#fff") for a in (2 * math.pi * i / n for i in range(n)))


def cave(light="#ffd86a"):
    s = rect(0, 0, W, H, 0, paint(rad(132, 140, 200, "0 #8a6ab8, .5 #4c347c, 1 #1c1040"))) + glow(132, 170, 150, light, .8)
    s += path("M0 0H264V40L240 96L222 40L196 70L176 20L150 44L128 14L104 58L84 24L58 84L38 36L14 110L0 60Z", "#1c1040")
    return s + ground(252, ("#6c4c94", "#24144c"), 8)


def room(wall=("#ffe0a8", "#f0a860"), floor=("#c87c44", "#8a4a28")):
    """Inside a workshop or a kitchen."""
    s = rect(0, 0, W, H, 0, paint(rad(110, 90, 240, f"0 {wall[0]}, 1 {wall[1]}")))
    s += "".join(line(f"M{x} 0V236", wall[1], 4, 'stroke-opacity=".5"') for x in range(26, W, 53))
    return s + rect(0, 232, W, 80, 0, paint(lin(0, 232, 0, 304, f"0 {floor[0]}, 1 {floor[1]}"))) + line("M0 232H264", "#5c2a16", 5) + line("M0 256H264M0 282H264", "#5c2a16", 3, 'stroke-opacity=".4"')


def royal(a="#ffe9a0", b="#f0961c", c="#a83c1c"):
    """Only light: for the rarest."""
    return rect(0, 0, W, H, 0, paint(rad(132, 140, 230, f"0 {a}, .5 {b}, 1 {c}"))) + rays(132, 140, 14, "#fff", .3)


# ---- Animals

def limb(points, colours, width=20):
    d = "M" + "L".join(f"{x:g} {y:g}" for x, y in points) if len(points) == 2 else "M{0[0]:g} {0[1]:g}Q{1[0]:g} {1[1]:g} {2[0]:g} {2[1]:g}".format(*points)
    return line(d, colours[3], width + 9) + line(d, slant(f"0 {colours[0]}, .5 {colours[1]}, 1 {colours[2]}") if abs(points[0][0] - points[-1][0]) > 4 and abs(points[0][1] - points[-1][1]) > 4 else colours[1], width)


def face(kind, look=(0, 0), asleep=False):
    """A head whose features have moved towards what it looks at, by 10 at most."""
    if look == (0, 0) and not asleep:
        return FACES[kind]
    kept = {name: getattr(make_avatars, name) for name in ("eyes", "nose", "smile", "grin", "muzzle")}
    moved = lambda draw: lambda *args, **more: group(draw(*args, **more), f"translate({look[0]} {look[1]})")

    def eyes(x=22, y=86, r=8, white=False):
        whites = both(circle(80 - x, y, r * 1.75, "#fff", f'stroke="{INK}" stroke-width="4"')) if white else ""
        share = .45 if white else 1
        shut = "".join(line(f"M{80 + side * x - 9} {y}q9 8 18 0", INK, 5) for side in (-1, 1))
        return whites + group(shut if asleep else kept["eyes"](x, y, r), f"translate({look[0] * share:g} {look[1] * share:g})")

    both = make_avatars.both
    for name, draw in kept.items():
        setattr(make_avatars, name, eyes if name == "eyes" else moved(draw))
    drawn = dict(zip(FACES, (shapes for _, shapes in make_avatars.faces())))[kind]
    for name, draw in kept.items():
        setattr(make_avatars, name, draw)
    return drawn


def animal(kind, left=(-52, -42), right=(52, -42), clothes="", behind="", belly="#fff4e0", feet=True, tilt=0.0, coat=None, sit=False, look=(0, 0), asleep=False):
    """Stands at 0,0. `left` and `right` are where its hands are; a raised hand goes up beside the head."""
    c = coat or COATS[kind]
    s = behind
    if feet:
        for x in (-22, 22):
            s += solid(f"M{x - 19} 0Q{x - 20} -18 {x} -18T{x + 19} 0Q{x} 5 {x - 19} 0Z" if not sit else disc(x * 1.5, -8, 17), c, 4)
            s += ellipse(x * 1.5, -8, 8, 9, belly, 'fill-opacity=".8"') if sit else ""
    s += solid("M0 -92C30 -92 42 -58 40 -32C38 -8 24 -4 0 -4S-38 -8 -40 -32C-42 -58 -30 -92 0 -92Z", c, 5) + (ellipse(0, -36, 25, 28, belly, 'fill-opacity=".9"') if belly else "") + clothes
    low, high = "", ""
    for side, (x, y) in ((-1, left), (1, right)):
        if y < -70:
            high += limb([(side * 36, -60), (side * 72, -66), (x, y)], c, 15) + solid(disc(x, y, 12), c, 4)
        elif (x, y) != (0, 0):
            low += limb([(side * 32, -64), (side * 52, (y - 64) / 2), (x, y)], c, 15) + solid(disc(x, y, 12), c, 4)
    return s + low + group(group(face(kind, look, asleep), "translate(-80 -92)"), f"translate(0 -126) rotate({tilt}) scale(1.12)") + high


def scarf(colours=RED):
    return solid("M-36 -82Q0 -64 36 -82L38 -66Q0 -48 -38 -66Z", colours, 4) + solid("M14 -62L32 -66L36 -28L18 -26Z", colours, 4)


def vest(colours=BLUE, trim="#ffd24a"):
    return solid("M-38 -70Q-44 -40 -40 -14L-12 -10V-84ZM38 -70Q44 -40 40 -14L12 -10V-84Z", colours, 4) + line("M-12 -80V-12M12 -80V-12", trim, 4)


def apron(colour="#fff"):
    return path("M-26 -66H26V-44Q40 -20 32 -6Q0 2 -32 -6Q-40 -20 -26 -44Z", colour, 'stroke="#8a6a5c" stroke-width="4" stroke-linejoin="round"') + rect(-14, -34, 28, 16, 5, "none", 'stroke="#c8a890" stroke-width="3"')


def tunic(colours):
    return solid("M0 -88C30 -88 42 -58 41 -34L44 -8Q0 6 -44 -8L-41 -34C-42 -58 -30 -88 0 -88Z", colours, 5)


def belt(colours=GOLD):
    return solid("M-42 -30Q0 -18 42 -30L42 -18Q0 -6 -42 -18Z", WOOD, 3.5) + solid(box(-10, -30, 20, 18, 5), colours, 3.5)


def cape(colours=RED):
    return solid("M-34 -84C-70 -50 -78 -14 -74 4Q-40 -8 0 2Q40 -8 74 4C78 -14 70 -50 34 -84Z", colours, 5)


def hat(kind, colours=RED):
    """Sits on a head whose top is at 0,0."""
    if kind == "straw":
        return solid("M-66 6Q0 -18 66 6Q62 20 0 16T-66 6Z", ("#fff0b0", "#f2c45c", "#c8862c", "#6e3c10"), 4) + solid("M-32 2Q-30 -36 0 -36T32 2Q0 -8 -32 2Z", ("#fff0b0", "#f2c45c", "#c8862c", "#6e3c10"), 4) + line("M-31 -4Q0 -14 31 -4", colours[1], 8)
    if kind == "captain":
        return solid("M-46 2Q-52 -36 0 -38T46 2Q0 -12 -46 2Z", CREAM, 4) + solid("M-46 2Q0 -12 46 2L44 16Q0 2 -44 16Z", ("#5a78d8", "#283a9a", "#141a58", "#0a0c34"), 4) + solid(star(0, -20, 13, .52, 5, 3), GOLD, 3)
    if kind == "pirate":
        return solid("M-62 4C-56 -40 -30 -34 0 -46C30 -34 56 -40 62 4Q0 -22 -62 4Z", DARK, 4) + line("M-54 0Q0 -26 54 0", GOLD[1], 5) + circle(0, -24, 9, "#fff") + circle(-3.500, -25, 2.500, INK) + circle(3.500, -25, 2.500, INK) + rect(-4, -18, 8, 5, 2, "#fff")
    if kind == "crown":
        return solid(poly([(-36, -34), (-18, -16), (0, -42), (18, -16), (36, -34), (30, 8), (-30, 8)], 4), GOLD, 4) + ball(0, -6, 6, RED, 2.5) + ball(-18, -4, 4, BLUE, 2) + ball(18, -4, 4, BLUE, 2)
    if kind == "chef":
        return solid("M-30 6V-16C-56 -20 -50 -56 -24 -50C-16 -70 16 -70 24 -50C50 -56 56 -20 30 -16V6Q0 -4 -30 6Z", CREAM, 4) + line("M-12 -6V-18M12 -6V-18", "#d8c0a0", 4)
    if kind == "wool":
        return solid("M-44 8Q-44 -40 0 -42T44 8Q0 -4 -44 8Z", colours, 4) + solid(box(-50, -2, 100, 20, 10), CREAM, 4) + ball(0, -46, 12, CREAM, 4)
    if kind == "helmet":
        return solid("M-46 6Q-46 -44 0 -44T46 6Q0 -6 -46 6Z", GOLD, 4) + solid(box(-54, 0, 108, 12, 6), GOLD, 4) + circle(0, -22, 16, GOLD[3]) + circle(0, -22, 12, "#fffbe0") + glow(0, -22, 34, "#fff6b0", .8)
    if kind == "wizard":
        return solid("M-50 8Q0 -10 50 8L38 -6L14 -76Q-2 -88 4 -66L-36 -6Z", colours, 4) + path(star(6, -28, 10, .5, 5, 2), "#ffe25a") + path(star(-12, -8, 6, .5, 5, 1), "#ffe25a")
    if kind == "party":
        return solid(poly([(-24, 6), (0, -56), (24, 6)], 6), colours, 4) + line("M-15 -16L10 -28M-20 -2L17 -12", "#fff", 5) + ball(0, -58, 9, GOLD, 3)
    return solid("M-48 4Q-44 -34 0 -36T48 4L74 8Q40 18 0 8T-48 4Z", colours, 4)  # cap


def animal_hat(kind, colours=RED, y=-182, x=0, turn=0.0, size=1.0):
    return at(hat(kind, colours), x, y, size, turn)


# ---- Things

MARKS = {"star": path(star(0, 1, 13, .52, 5, 3), "#fff"), "heart": path("M0 12C-15 2 -16 -6 -12 -10C-7 -14 -2 -11 0 -6C2 -11 7 -14 12 -10C16 -6 15 2 0 12Z", "#fff"),
         "drop": path("M0 -13C9 -2 11 2 11 5A11 11 0 0 1 -11 5C-11 2 -9 -2 0 -13Z", "#fff"), "clover": "".join(circle(a, b, 6.5, "#fff") for a, b in ((-6, -5), (6, -5), (0, 5))), "crown": path("M-9 10L-13 -7L-5 0L0 -12L5 0L13 -7L9 10Z", "#fff", 'stroke="#fff" stroke-width="3" stroke-linejoin="round"'),
         "moon": path("M5 -12A13 13 0 1 0 5 12A10 10 0 1 1 5 -12Z", "#626d96"), "ring": circle(0, 0, 9, "none", 'stroke="#fff" stroke-width="5"')}


def marble(x, y, r, colours, mark=""):
    s = ball(0, 0, 27, colours, 4)
    return at(s + (group(MARKS[mark], more='fill-opacity=".92"') if mark else ""), x, y, r / 27)


def buddy(x, y, r, colours, mood="glad", turn=0.0, look=0):
    """A ball of the chains that has come alive."""
    s = ball(0, 0, 40, colours, 5)
    for side in (-1, 1):
        if mood == "asleep" or mood == "wink" and side > 0:
            s += line(f"M{side * 13 - 7} 0q7 7 14 0", INK, 4.5)
        elif mood == "bliss":
            s += line(f"M{side * 13 - 7} 2q7 -9 14 0", INK, 4.5)
        else:
            s += ellipse(side * 13 + look, -1, 6.5, 9, INK) + circle(side * 13 + look - 2, -5, 2.8, "#fff")
    s += ellipse(-25, 11, 6, 4, "#ff5a7a", 'fill-opacity=".55"') + ellipse(25, 11, 6, 4, "#ff5a7a", 'fill-opacity=".55"')
    if mood == "oh":
        s += ellipse(look, 17, 5, 7, "#7a1430", f'stroke="{INK}" stroke-width="3"')
    elif mood == "asleep":
        s += line("M-5 15Q0 18 5 15", INK, 4)
    else:
        s += path("M-11 11Q0 15 11 11Q9 25 0 25T-11 11Z", "#8a1c34", f'stroke="{INK}" stroke-width="3" stroke-linejoin="round"') + ellipse(0, 21, 5, 2.5, "#ff8a94")
    return at(s, x, y, r / 40, turn)


def coin(x, y, r, turn=0.0):
    return at(solid(disc(0, 0, 20), GOLD, 3.5) + circle(0, 0, 14, "none", f'stroke="{GOLD[2]}" stroke-width="2.5"') + path(star(0, 1, 9, .52, 5, 2), "#fff3a0"), x, y, r / 20, turn)


def coins(seed, n, box, lo=9, hi=15):
    rng = random.Random(seed)
    return "".join(coin(round(rng.uniform(box[0], box[0] + box[2])), round(box[1] + box[3] * (i + .5) / n), round(rng.uniform(lo, hi)), round(rng.uniform(-30, 30))) for i in range(n))


def heap(x, y, w, seed=1):
    """A hill of gold."""
    rng, s = random.Random(seed), ""
    for row in range(5):
        n = max(1, round(w / 22 * (1 - row * .19)))
        for i in range(n):
            s = at(solid("M-14 0Q-14 -7 0 -7T14 0V5Q14 12 0 12T-14 5Z", GOLD, 3) + ellipse(0, 0, 11, 4.5, GOLD[0]), x + (i - (n - 1) / 2) * 21 + rng.uniform(-3, 3), y - row * 13 + rng.uniform(-2, 2)) + s
    return s


def jewel(x, y, size, colours, turn=0.0):
    return at(solid(poly([(-22, -26), (22, -26), (38, -6), (0, 36), (-38, -6)], 4), colours, 5) + path("M-18 -21H18L12 -6H-12Z", "#fff", 'fill-opacity=".7"') + line("M-36 -6H36M-13 -6L0 32L13 -6", colours[3], 3, 'stroke-opacity=".45"'), x, y, size, turn)


def crystals(x, y, k=1.0, colours=ICE):
    s = ""
    for a, h, w in ((-30, 60, 13), (28, 54, 13), (-12, 86, 16), (12, 72, 14)):
        s += group(solid(f"M{-w} 0V{-h + w}L0 {-h}L{w} {-h + w}V0Z", colours, 4) + path(f"M0 0V{-h}L{w} {-h + w}V0Z", colours[2], 'fill-opacity=".55"') + line(f"M{-w * .5:g} -8V{-h + w + 4}", "#fff", 3.5), f"rotate({a})")
    return at(s, x, y, k)


def palm(x, y, h=150, lean=24, k=1.0):
    trunk = f"M-11 0Q{lean * .1 - 6} {-h * .5} {lean - 7} {-h}H{lean + 7}Q{lean * .3 + 10} {-h * .5} 12 0Z"
    s = solid(trunk, WOOD, 4) + "".join(line(f"M{lean * t * t - 7:.0f} {-h * t:.0f}q8 6 16 0", WOOD[3], 3, 'stroke-opacity=".5"') for t in (.2, .35, .5, .65, .8))
    for a, l in ((-168, 78), (-12, 78), (-140, 82), (-40, 82), (-205, 62), (25, 62), (-92, 60)):
        dx, dy = l * math.cos(math.radians(a)), l * math.sin(math.radians(a))
        s += solid(f"M{lean} {-h}Q{lean + dx * .5 - dy * .1:.0f} {-h + dy * .5 - 32:.0f} {lean + dx:.0f} {-h + dy + 18:.0f}Q{lean + dx * .5:.0f} {-h + dy * .5 + 3:.0f} {lean} {-h + 6}Z", LEAF, 4)
    return at(s + ball(lean - 8, -h + 9, 8, WOOD, 3) + ball(lean + 9, -h + 10, 8, WOOD, 3), x, y, k)


def pine(x, y, k=1.0, snowy=True):
    s = solid(box(-8, -22, 16, 24, 3), WOOD, 4)
    for w, a, b in ((44, -14, -66), (36, -44, -92), (26, -72, -120)):
        s += solid(f"M{-w} {a}L0 {b}L{w} {a}Q0 {a + 12} {-w} {a}Z", ("#6ad8a0", "#2a9a78", "#125c5c", "#083a40"), 4)
        if snowy:
            s += path(f"M{-w * .55:.0f} {a + (b - a) * .42:.0f}L0 {b + 2}L{w * .55:.0f} {a + (b - a) * .42:.0f}l-9 7l-8 -7l-7 9l-8 -8Z", "#fff")
    return at(s, x, y, k)


def bush(x, y, k=1.0, blossom=PINK):
    s = "".join(circle(a, b, r + 4, LEAF[3]) for a, b, r in ((-26, -14, 22), (26, -12, 20), (0, -26, 27))) + "".join(circle(a, b, r, slant(f"0 {LEAF[0]}, .5 {LEAF[1]}, 1 {LEAF[2]}")) for a, b, r in ((-26, -14, 22), (26, -12, 20), (0, -26, 27)))
    return at(s + ("".join(flower(a, b, 8, blossom) for a, b in ((-26, -20), (6, -36), (26, -14))) if blossom else ""), x, y, k)


def flower(x, y, r, colours=PINK, n=5):
    spots = [(x + r * .9 * math.cos(a), y + r * .9 * math.sin(a)) for a in (2 * math.pi * i / n - math.pi / 2 for i in range(n))]
    return "".join(circle(round(a, 1), round(b, 1), r * .72 + 2.5, colours[3]) for a, b in spots) + "".join(circle(round(a, 1), round(b, 1), r * .72, colours[1]) for a, b in spots) + circle(x, y, r * .55, GOLD[0], f'stroke="{colours[3]}" stroke-width="2"')


def coral(x, y, k=1.0, colours=PINK):
    d = "M0 0Q-4 -30 0 -70M-2 -20Q-30 -30 -34 -58M-22 -36Q-38 -40 -46 -54M2 -34Q28 -40 30 -70M20 -48Q36 -50 42 -62"
    return at(line(d, colours[3], 22) + line(d, colours[1], 13) + line(d, colours[0], 4, 'stroke-opacity=".8" transform="translate(-2 -1)"'), x, y, k)


def weed(x, y, k=1.0, colours=LEAF):
    return at("".join(solid(f"M{a - 6} 0Q{a - 22} -30 {a - 4} -54Q{a + 12} -76 {a + b} {-h}Q{a + 20} -64 {a + 10} -46Q{a - 2} -24 {a + 6} 0Z", colours, 3.5) for a, b, h in ((-14, -4, 92), (12, 10, 110))), x, y, k)


def fish(x, y, k=1.0, colours=ORANGE, flip=False, stripes=True):
    s = solid("M26 0L54 -22Q46 0 54 22Z", colours, 4) + solid("M-8 -20Q6 -38 22 -26L16 -12Z", colours, 4) + solid("M-40 0C-28 -30 14 -30 34 0C14 30 -28 30 -40 0Z", colours, 4.5)
    s += (line("M-8 -18Q-2 0 -8 18M12 -15Q18 0 12 15", "#fff", 7) if stripes else "") + circle(-22, -5, 7, "#fff") + circle(-23, -4, 4, INK) + circle(-25, -6, 1.5, "#fff") + line("M-34 8Q-28 12 -24 8", colours[3], 3) + solid("M-4 4Q8 4 12 14Q0 16 -4 4Z", colours, 3)
    return at(s, x, y, k, flip=flip)


def flame(x, y, k=1.0):
    s = glow(0, -34, 70, "#ffa030", .7)
    for z, c in ((1, "#f2591c"), (.72, "#ffa526"), (.44, "#fff09a")):
        s += group(path("M0 0C-44 0 -38 -44 -16 -62Q-12 -46 -4 -44Q-8 -78 10 -104C8 -70 46 -56 36 -20Q28 0 0 0Z", c, 'stroke="#8a2008" stroke-width="4" stroke-linejoin="round"' if z == 1 else ""), f"scale({z})")
    return at(s, x, y, k)


def lantern(x, y, k=1.0, colours=RED):
    s = glow(0, 0, 60, "#ffd060", .7) + line("M0 -26V-42", INK, 4) + solid("M0 -26C26 -26 32 -12 32 0S26 26 0 26S-32 12 -32 0S-26 -26 0 -26Z", colours, 4) + line("M-14 -24Q-22 0 -14 24M14 -24Q22 0 14 24M0 -26V26", colours[3], 2.5, 'stroke-opacity=".5"') + solid(box(-13, -32, 26, 9, 3), GOLD, 3) + solid(box(-13, 23, 26, 9, 3), GOLD, 3) + line("M0 34V48M-6 34V44M6 34V44", GOLD[1], 3)
    return at(s, x, y, k)


def chest(x, y, k=1.0, colours=WOOD, metal=GOLD):
    """Open and full of gold."""
    s = solid("M-64 -46Q-70 -92 -50 -98H50Q70 -92 64 -46Z", colours, 5) + path("M-56 -50Q-58 -84 -44 -88H44Q58 -84 56 -50Z", "#3c1c18") + glow(0, -60, 90, "#ffe070", .8) + heap(0, -42, 104, 3)
    s += jewel(-26, -70, .42, RED, -14) + jewel(28, -66, .42, BLUE, 16) + solid(box(-66, -46, 132, 50, 8), colours, 5) + solid(box(-70, -50, 140, 14, 6), metal, 4) + solid(box(-52, -40, 16, 44, 3), metal, 3.5) + solid(box(36, -40, 16, 44, 3), metal, 3.5) + solid(disc(0, -30, 14), metal, 4) + circle(0, -33, 4, INK) + path("M-3 -32H3L4 -22H-4Z", INK)
    return at(s, x, y, k)
