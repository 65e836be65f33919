#!/usr/bin/env python3
"""Draws the main menu's areas: python3 assets/Art/make_areas.py

The collection's background is 1440 x 2560, and a phone shows all of it. The other areas are scenes around the middle of the
screen, 0,0. All screens show 1080 x 1920 of them, the tallest 1080 x 2400 and the widest 1440 x 1920. The counters cover the upper 130,
and the tabs the lower 215. Each thing that moves is a picture of its own; assets/Clips/Areas.xml describes the movements.
"""
import random

from make_card_kit import *
from make_cards import BALLS

W, H = 1440, 2560
HOME = sheet("Home")


NOTES = 'data-pages="Home/Notes"'  # only they need these pictures, so the home doesn't load them


def write(name, shapes):
    HOME.part(name, 0, 0, W, H, shapes, 'data-own="1" data-scale="0.5"')


def place(name, shapes):
    HOME.part(name, -720, -1200, 1440, 2400, shapes, 'data-own="1" data-scale="0.5"')


def lids(kind, x=22, y=86, r=8.0):
    """Closed eyes for an animal, to lie over its open ones."""
    s = "".join(ellipse(side * x, y - 92, r * 1.35, r * 1.6, COATS[kind][1]) + line(f"M{side * x - r} {y - 91}q{r} {r * .8:g} {2 * r:g} 0", INK, 4) for side in (-1, 1))
    return group(s, "translate(0 -126) scale(1.12)")


def someone(name, kind, size, shapes, eyes=None, wide=100, high=250):
    """An animal and its closed eyes, both about its feet."""
    box = (-wide * size, -high * size, 2 * wide * size, (high + 16) * size)
    HOME.part(name, *map(round, box), group(shapes, f"scale({size:g})"), at=(0, 0))
    if eyes:
        x, y, r = eyes
        HOME.part(name + "_Lids", *(round(v * size) for v in (-48, -164, 96, 64)), group(lids(kind, x, y, r), f"scale({size:g})"), at=(0, 0))


def beside(name, ground, things=""):
    """The side picture of an area, drawn round the middle as the area is: so its left end is at -720."""
    middle = lambda shapes: group(shapes, "translate(720 1200)")
    HOME.side(name, middle(ground), middle(things), h=2400)


def wash(colours):
    return rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, colours)))


def sky(colours, x=0, y=0, r=0.0):
    """Behind a whole scene: from above, or round a point."""
    return rect(-720, -1200, 1440, 2400, 0, paint(rad(x, y, r, colours) if r else lin(0, -1200, 0, 1200, colours)))


def sparks(rng, colour, count, low=0, high=H, size=(6, 16)):
    s = ""
    for _ in range(count):
        x, y, r = rng.uniform(0, W), rng.uniform(low, high), rng.uniform(*size)
        s += path(f"M{x:.0f} {y - r:.0f}Q{x:.0f} {y:.0f} {x + r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y + r:.0f}Q{x:.0f} {y:.0f} {x - r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y - r:.0f}Z", colour, f'fill-opacity="{rng.uniform(.3, .9):.2f}"')
    return s


def collection():
    """A quiet room with cards on its wall."""
    rng = random.Random(3)
    s = wash("0 #3a1c74, .3 #5a30a4, .7 #7a4ac4, 1 #4a2690") + circle(W / 2, 950, 900, paint(rad(W / 2, 950, 900, "0 #e0b0ff .5, 1 #e0b0ff 0")))
    for row in range(7):
        for col in range(5):
            x, y = 130 + col * 295 + (row % 2) * 70 - 60, 300 + row * 310
            s += group(rect(-84, -116, 168, 232, 26, "#fff", 'fill-opacity=".07"') + rect(-68, -100, 136, 150, 16, "#fff", 'fill-opacity=".06"') + circle(0, -26, 40, "#fff", 'fill-opacity=".07"'),
                       f"translate({x} {y}) rotate({rng.uniform(-9, 9):.0f})")
    s += sparks(rng, "#ffe6a0", 60)
    write("Area_Collection", s)
    HOME.part("Shelf", 0, 0, 80, 26, solid(box(3, 3, 74, 20, 10), WOOD, 5), 'data-border="16,0,16,0"')    # the tabs stand on it


# ---- The shop: a hamster unpacks its goods

def crate(x, y, w, h, goods):
    """Open, with goods that look out of it; x, y is the middle of its foot."""
    s = shade(0, 4, w * .6, 16) + rect(-w / 2 + 8, -h - 16, w - 16, 40, 8, "#4a200e") + goods
    s += solid(box(-w / 2, -h, w, h, 12), WOOD, 6) + "".join(line(f"M{-w / 2 + 8:g} {-h + h * i / 3:g}H{w / 2 - 8:g}", WOOD[3], 6, 'stroke-opacity=".55"') for i in (1, 2))
    return at(s + "".join(solid(box(a, -h - 6, 26, h + 10, 8), WOOD, 5) + circle(a + 13, -h + 14, 4, WOOD[3]) + circle(a + 13, -16, 4, WOOD[3]) for a in (-w / 2 - 4, w / 2 - 22)), x, y)


def shelf(y, x, w, goods):
    """Goods are (picture, place, width)."""
    s = rect(x + 10, y + 20, w - 20, 26, 8, "#5c2a16", f'fill-opacity=".3" {soft(6)}') + "".join(solid(box(a, y + 8, 22, 48, 8), WOOD, 5) for a in (x + 34, x + w - 56))
    s += solid(box(x, y - 6, w, 28, 10), WOOD, 6)
    return s + "".join(shade(a, y - 6, size * .42, 9) + figure(name, a, y - 6 - size * .46, size) for name, a, size in goods)


def shop_floor():
    return rect(-720, 600, 1440, 600, 0, paint(lin(0, 600, 0, 1200, "0 #b0683a, 1 #6a341a"))) + "".join(line(f"M{x} 600L{x * 1.7:.0f} 1200", "#4a200e", 8, 'stroke-opacity=".4"') for x in range(-700, 701, 140))


def shop_side():
    """A post, and behind it the store: more shelves, and crates on the floor."""
    s = "".join(line(f"M{x} -1200V{y - 60}", "#5c2a16", 7) + at(lantern(0, 0, 1.9, colour), x, y) for x, y, colour in ((-330, -720, BLUE), (-60, -640, GOLD), (210, -720, RED)))
    s += shelf(-178, -440, 520, (("Icons/Booster/Rocket", -340, 122), ("Icons/Clock", -180, 112), ("Icons/Ball/Sea_Blue", -20, 100)))
    s += shelf(52, -440, 520, (("Icons/ChestWood", -320, 124), ("Icons/Booster/Rainbow", -150, 112), ("Icons/Gem", 0, 100)))
    s += shelf(282, -440, 520, (("Icons/Booster/Bomb", -340, 118), ("Icons/Gift", -180, 122), ("Icons/Booster/Hammer", -20, 118)))
    s += "".join(at(shade(0, 4, w * .6, 16) + solid(box(-w / 2, -h, w, h, 12), WOOD, 6) + "".join(line(f"M{-w / 2 + 8:g} {-h * k:g}H{w / 2 - 8:g}", WOOD[3], 6, 'stroke-opacity=".55"') for k in (.35, .68)), x, y) for x, y, w, h in ((-330, 740, 230, 170), (-90, 716, 190, 150), (-230, 580, 190, 140), (230, 730, 210, 160)))
    return s + shade(-540, 690, 90, 20) + solid(box(-602, -1230, 124, 1920, 10), WOOD, 7) + solid(box(-622, 600, 164, 92, 12), WOOD, 7) + line("M-570 -1200V590", WOOD[0], 9, 'stroke-opacity=".55"')


def shop():
    s = sky("0 #fff4cc, .35 #ffdc96, .75 #f2ac5a, 1 #c87434", 0, -100, 1150)
    s += "".join(line(f"M{x} -1200V600", "#a95528", 7, 'stroke-opacity=".22"') for x in range(-660, 720, 120))
    beside("Area_Shop", s + shop_floor(), shop_side())
    for x in (-600, -360, 360, 600):                          # lamps that only tall phones show, beside the keeper
        s += line(f"M{x} -1200V-780", "#5c2a16", 7) + at(lantern(0, 0, 1.9, (RED, GOLD, GREEN, BLUE, PURPLE, ORANGE)[(x + 600) // 240]), x, -720)
    s += shelf(-178, -710, 500, (("Icons/Ball/Sweets_Red", -640, 104), ("Icons/Booster/Bomb", -464, 128), ("Icons/Clock", -304, 118)))
    s += shelf(52, -710, 460, (("Icons/ChestSilver", -620, 130), ("Icons/Booster/TNT", -440, 126)))
    s += shelf(-178, 210, 500, (("Icons/Booster/Rainbow", 300, 118), ("Icons/Gift", 460, 132), ("Icons/Booster/Rocket", 640, 128)))
    s += shelf(52, 250, 460, (("Icons/Booster/Hammer", 424, 128), ("Icons/Gem", 600, 110)))
    s += shop_floor()
    s += ellipse(0, 884, 452, 108, "#4a200e", 'fill-opacity=".35"') + solid(disc(0, 0, 100), RED, 3).join(('<g transform="translate(0 872) scale(4.4 1.02)">', "</g>"))   # tall phones see more of the floor
    s += ellipse(0, 872, 372, 84, "none", 'stroke="#fff0d2" stroke-width="12" stroke-dasharray="30 22"') + shade(-30, 912, 130, 20) + figure("Icons/ChestGold", -30, 838, 190)
    s += "".join(shade(x, y + 30, 34, 9) + marble(x, y, 34, BALLS[c], m) for x, y, c, m in ((150, 880, "purple", "crown"), (220, 846, "yellow", "star"), (-232, 868, "green", "clover"), (-420, 812, "blue", "drop")))
    place("Area_Shop", s)

    balls = lambda *entries: "".join(marble(x, y, 34, BALLS[c], m) for x, y, c, m in entries)
    s = rect(-720, 590, 1440, 60, 0, paint(lin(0, 590, 0, 650, "0 #3a1808 .5, 1 #3a1808 0")))
    s += rect(-720, 190, 1440, 410, 0, paint(lin(0, 190, 0, 600, "0 #b4552c, .3 #e08c42, 1 #a95528")))
    s += "".join(line(f"M{x} 230V596", "#5c2a16", 7, 'stroke-opacity=".5"') for x in range(-630, 720, 90)) + line("M-720 600H720", "#5c2a16", 12)
    s += "".join(path(f"M{x} 236h120v60a60 46 0 0 1 -120 0Z", (TEAL[1], "#fffaf0")[i % 2], f'stroke="{TEAL[3]}" stroke-width="6" stroke-linejoin="round"') for i, x in enumerate(range(-720, 720, 120)))
    s += solid(box(-760, 176, 1520, 64, 16), WOOD, 8) + line("M-720 192H720", "#fff", 8, 'stroke-opacity=".4"')
    s += solid(disc(0, 430, 92), GOLD, 9) + circle(0, 430, 70, "none", f'stroke="{GOLD[2]}" stroke-width="8"') + path(star(0, 434, 54, .52, 5, 10), "#fffbe0", f'stroke="{GOLD[2]}" stroke-width="6"')
    s += crate(-372, 712, 260, 150, balls((-70, -156, "blue", "drop"), (74, -158, "green", "clover"), (2, -176, "orange", "ring")))
    s += crate(384, 712, 240, 130, figure("Icons/Gift", -44, -164, 128) + figure("Icons/Booster/Bomb", 58, -152, 112))
    HOME.part("Shop_Counter", -720, 160, 1440, 570, s, 'data-scale="0.75"')

    someone("Shop_Keeper", "hamster", 3, animal("hamster", (-60, -46), (0, 0), clothes=apron("#ff8a94"), belly="#fff4e0", look=(7, -6)) + at(hat("straw"), 0, -180, .9), (22, 84, 8), 84, 226)
    arm = limb([(36, -60), (76, -62), (82, -104)], COATS["hamster"], 15) + solid(disc(82, -106, 13), COATS["hamster"], 4)
    HOME.part("Shop_Arm", 54, -378, 246, 246, group(arm, "scale(3)"))
    paw = solid("M-15 -6Q-15 -16 0 -16T15 -6V4Q15 13 8 13T0 11Q-1 13 -8 13T-15 4Z", COATS["hamster"], 4) + line("M-5 4V10M5 4V10", COATS["hamster"][3], 3)  # it holds on to the rim
    HOME.part("Shop_Paw", -54, -57, 108, 108, group(paw, "scale(3)"))
    s = path("".join(f"M{i * 180} 0H{(i + 1) * 180}V330a90 90 0 0 1 -180 0Z" for i in range(8)), "#5c2a16", f'fill-opacity=".3" transform="translate(0 26)" {soft(12)}')
    for i in range(8):
        light, body, deep, edge = (RED, ("#ffffff", "#fff6e4", "#eccfa2", "#8a5c34"))[i % 2]
        s += path(f"M{i * 180} -20H{(i + 1) * 180}V250a90 90 0 0 1 -180 0Z", paint(lin(0, 0, 0, 340, f"0 {deep}, .3 {body}, .8 {body}, 1 {deep}")), 'stroke="#700e26" stroke-width="8" stroke-linejoin="round"')
        s += line(f"M{i * 180 + 26} 60V260", "#fff", 14, 'stroke-opacity=".4"')
    HOME.part("Shop_Awning", 0, 0, 1440, 390, s, 'data-scale="0.75"')


# ---- The team: a crew round its fire

def tent(x, y, k, colours):
    light, body, deep, edge = colours
    s = ellipse(0, 124, 230, 30, "#0a1c2a", 'fill-opacity=".35"') + path("M0 -210L190 120H-190Z", down(f"0 {light}, .5 {body}, 1 {deep}"), f'stroke="{edge}" stroke-width="10" stroke-linejoin="round"')
    s += path("M0 -120L62 120H-62Z", paint(lin(0, -120, 0, 120, "0 #ffb84a, 1 #fff0a0")), f'stroke="{edge}" stroke-width="6" stroke-linejoin="round"') + path("M0 -120L-62 120L-96 112Z", light)
    return at(s + line("M0 -210V-270", edge, 9) + path("M0 -270L66 -248L0 -226Z", RED[1], f'stroke="{RED[3]}" stroke-width="6" stroke-linejoin="round"'), x, y, k)


def range_of_hills(y, rise, colours, edge):
    d = f"M-740 {y}C-460 {y - rise} -200 {y - rise} 40 {y - rise * .3:.0f}S520 {y - rise * .9:.0f} 740 {y - rise * .4:.0f}V1220H-740Z"
    return path(d, paint(lin(0, y - rise, 0, y + 500, colours)), f'stroke="{edge}" stroke-width="10"') + line(d.split("V")[0], "#fff", 8, 'stroke-opacity=".25" transform="translate(0 13)"')


def level_hills(y, rise, colours, edge):
    """The same beside the camp: they begin between the heights of its two ends, and are level where they meet themselves."""
    d = f"M-740 {y - rise * .2:.0f}C-560 {y - rise * .2:.0f} -420 {y - rise} -200 {y - rise}S240 {y - rise * .3:.0f} 540 {y - rise * .3:.0f}H740"
    return path(d + "V1220H-740Z", paint(lin(0, y - rise, 0, y + 500, colours)), f'stroke="{edge}" stroke-width="10"') + line(d, "#fff", 8, 'stroke-opacity=".25" transform="translate(0 13)"')


def team_side():
    """A wood at its edge, then meadows."""
    far = "".join(pine(x, y, k, False) for x, y, k in ((-600, -30, 1.7), (-480, -70, 1.5), (-350, -90, 1.2), (60, -40, 1.3), (160, -20, 1.6), (290, 0, 1.2)))
    near = "".join(pine(x, y, k, False) for x, y, k in ((-560, 130, 2.3), (-450, 170, 2.0), (-590, 330, 2.6), (-420, 400, 2.3), (-540, 620, 2.9), (-180, 190, 1.7), (180, 240, 1.9), (330, 330, 1.6), (-260, 760, 2.3), (-540, 930, 3), (240, 720, 2.2)))
    return far + near + "".join(flower(x, y, 13, c) for x, y, c in ((-120, 420, PINK), (40, 560, GOLD), (-60, 760, CREAM), (120, 900, PINK), (330, 520, CREAM), (20, 330, GOLD), (-330, 560, PINK)))


def log(x, y, w, turn=0.0):
    return at(shade(0, 30, w * .55, 14) + solid(box(-w / 2, -26, w, 52, 26), WOOD, 6) + solid(disc(w / 2 - 25, 0, 21), ("#ffe9a0", "#f2bf55", "#c47f28", "#6e3c10"), 5) + circle(w / 2 - 25, 0, 9, "none", 'stroke="#c47f28" stroke-width="5"'), x, y, 1, turn)


def team():
    dusk = sky("0 #1c1a5c, .25 #3c2c8c, .42 #9a4ca8, .5 #f47c8c, .56 #ffc880, 1 #ffc880")
    beside("Area_Team", dusk + dots(6, 110, "#fff", (-720, -1200, 1440, 900), 2, 6) + level_hills(-60, 150, "0 #6a5ca8, 1 #3c4c88", "#3a3478") + level_hills(110, 110, "0 #5cb070, .4 #3a8c64, 1 #1c5450", "#14484c"), team_side())
    s = dusk + dots(5, 110, "#fff", (-720, -1200, 1440, 900), 2, 6) + glow(420, -560, 190, "#d8e4ff", .7) + circle(420, -560, 58, "#f4f8ff") + circle(398, -574, 13, "#d4def4") + circle(440, -536, 16, "#d4def4")
    s += range_of_hills(-60, 150, "0 #6a5ca8, 1 #3c4c88", "#3a3478") + "".join(pine(x, y, k, False) for x, y, k in ((-600, -20, 1.5), (-480, -60, 1.2), (560, -50, 1.4), (660, -10, 1.7), (-690, 10, 1.9), (460, -84, 1.0)))
    s += range_of_hills(110, 110, "0 #5cb070, .4 #3a8c64, 1 #1c5450", "#14484c") + tent(-385, 20, 1.0, ORANGE) + tent(400, 10, 1.1, BLUE)
    s += at(group(circle(0, 0, 700, paint(rad(0, 0, 700, "0 #ffe08a .95, .35 #f4c060 .6, 1 #f4a040 0"))), "scale(1 .55)"), 0, 350)
    s += "".join(flower(x, y, 13, c) for x, y, c in ((-620, 420, PINK), (-250, 690, GOLD), (330, 640, PINK), (610, 500, CREAM), (-480, 640, CREAM), (120, 700, PINK), (-60, 860, GOLD), (420, 880, CREAM), (-380, 960, PINK)))
    s += log(-150, 172, 250, -4) + log(150, 172, 250, 4) + log(-372, 446, 260, 10) + log(372, 446, 260, -10)
    s += "".join(at(solid(disc(0, 0, 24), ROCK, 5), x, y, 1) for x, y in ((-130, 400), (-96, 440), (-40, 462), (24, 464), (82, 446), (126, 404)))
    s += "".join(at(solid(box(-100, -18, 200, 36, 18), WOOD, 6), 0, 400, 1, t) for t in (-14, 14))
    s += "".join(shade(x, y + 32, 34, 9) + marble(x, y, 34, BALLS[c], m) for x, y, c, m in ((-64, 588, "blue", "drop"), (30, 612, "yellow", "star"), (196, 576, "red", "heart")))
    s += shade(0, 934, 330, 34) + path("M-250 800H250L330 930H-330Z", RED[1], f'stroke="{RED[3]}" stroke-width="8" stroke-linejoin="round"')      # a picnic that only tall phones show
    s += "".join(path(f"M{a * .76:.0f} 800h{76 * .76:.0f}L{a + 76} 930h-76Z", "#fff6e4", 'fill-opacity=".75"') for a in (-254, -102, 50, 202)) + path("M-277 843H277L304 887H-304Z", "#fff6e4", 'fill-opacity=".45"')
    s += figure("Icons/Gift", -130, 816, 130) + marble(40, 872, 30, BALLS["orange"], "ring") + marble(-20, 888, 30, BALLS["purple"], "crown") + figure("Icons/ChestLevel", 160, 824, 140)
    s += group(bush(-650, 900, 2.6, GOLD) + bush(660, 890, 2.6, PINK) + bush(-470, 980, 3.4, PINK) + bush(480, 990, 3.6, GOLD), more='opacity=".6"')
    place("Area_Team", s)
    for name, colours, k in (("Out", "#f2591c", 1), ("Mid", "#ffa526", .72), ("In", "#fff09a", .44)):
        flames = path("M0 0C-44 0 -38 -44 -16 -62Q-12 -46 -4 -44Q-8 -78 10 -104C8 -70 46 -56 36 -20Q28 0 0 0Z", colours, 'stroke="#8a2008" stroke-width="4" stroke-linejoin="round"' if k == 1 else "")
        HOME.part(f"Fire_{name}", *(round(v * 2.4 * k) for v in (-44, -110, 88, 114)), group(flames, f"scale({2.4 * k:g})"))
    stick = lambda x, y, turn: at(line("M0 0V-96", "#5c2a16", 9) + line("M0 0V-96", "#d89a60", 4) + solid(box(-11, -118, 22, 26, 8), CREAM, 3.5), x, y, 1, turn)
    someone("Team_Rabbit", "rabbit", 1.75, animal("rabbit", (-52, -42), (70, -136), clothes=scarf(BLUE), belly="#fff", sit=True), (20, 92, 8), 100, 236)
    someone("Team_Fox", "fox", 1.75, animal("fox", (-50, -40), (48, -40), clothes=scarf(GREEN), belly="#fff6e8", sit=True), (22, 86, 8), 100, 220)
    someone("Team_Bear", "bear", 2.05, animal("bear", (-52, -42), (62, -50), clothes=vest(RED), sit=True) + stick(58, -44, 52) + solid(disc(62, -50, 12), COATS["bear"], 4), (22, 86, 8), 165, 206)
    someone("Team_Frog", "frog", 2.05, animal("frog", (-62, -50), (52, -42), clothes=scarf(GOLD), belly="#f0ffc8", sit=True) + stick(-58, -44, -52) + solid(disc(-62, -50, 12), COATS["frog"], 4), None, 165, 206)
    s = line("M0 26Q720 190 1440 26", "#1c1240", 9)
    for i in range(10):
        t = (i + .5) / 10
        s += lantern(round(t * 1440), round(26 + 164 * 2 * t * (1 - t) + 58), 1.25, (RED, GOLD, GREEN, BLUE, PINK)[i % 5])
    HOME.part("Team_Lights", 0, 0, 1440, 260, s, 'data-scale="0.75"')


# ---- The ranks: the best on their stand, and a step that is still free

def ranking():
    s = sky("0 #5cc4ff, .3 #2c7ee0, .7 #1a48a4, 1 #0c2468", 0, 60, 1150) + group("".join(path(f"M0 60L{2000 * math.cos(a):.0f} {60 + 2000 * math.sin(a):.0f}L{2000 * math.cos(a + .14):.0f} {60 + 2000 * math.sin(a + .14):.0f}Z", "#bfe8ff") for a in (2 * math.pi * i / 22 for i in range(22))), more='opacity=".13"')
    s += sparkles(9, 60, "#fff6b0", (-640, -1150, 1280, 1300), 8, 20)
    s += path("M-720 600Q0 500 720 600V1200H-720Z", paint(lin(0, 540, 0, 1200, "0 #8a5ad8, .5 #4c2c9c, 1 #2c1868"))) + line("M-720 600Q0 500 720 600", "#1a0c48", 14) + line("M-720 614Q0 514 720 614", "#d8b8ff", 7, 'stroke-opacity=".7"')
    s += ellipse(0, 640, 520, 46, "#12083a", f'fill-opacity=".45" {soft(12)}')
    s += path("M-150 640H150L290 1200H-290Z", paint(lin(0, 640, 0, 1200, f"0 {RED[2]}, .4 {RED[1]}, 1 {RED[2]}")), f'stroke="{RED[3]}" stroke-width="8"') + line("M-126 640L-250 1200M126 640L250 1200", GOLD[1], 12)
    for x in (-610, -470, -345, 345, 470, 610):                           # lamps at the edge of the stage, for tall phones
        s += at(glow(0, -70, 190, "#fff0a0", .75) + shade(0, 22, 60, 14) + solid("M-44 -40H44L34 20H-34Z", DARK, 6) + ellipse(0, -40, 46, 17, "#fff6c0", f'stroke="{DARK[3]}" stroke-width="6"'), x, 900)
    for x, w, top, (light, body, deep, edge) in ((-306, 320, 300, SILVER), (306, 320, 360, BRONZE), (0, 330, 170, GOLD)):
        s += rect(x - w / 2, top, w, 650 - top, 30, edge) + rect(x - w / 2 + 10, top + 10, w - 20, 630 - top, 22, paint(lin(0, top, 0, 650, f"0 {light}, .25 {body}, 1 {deep}"))) + rect(x - w / 2 + 20, top + 18, w - 40, 34, 17, "#fff", 'fill-opacity=".6"')
    for x, y, n, c in ((0, 420, 1, GOLD), (-306, 480, 2, SILVER), (306, 510, 3, BRONZE)):
        digit = {1: "M-14 -34L10 -50V50", 2: "M-28 -26Q-24 -50 2 -50Q30 -48 26 -20Q20 4 -28 48H30", 3: "M-26 -44Q28 -62 26 -26Q22 -4 -6 -4Q32 -2 28 26Q18 62 -28 40"}[n]
        s += at(line(digit, c[3], 34) + line(digit, "#fff", 17), x, y, 1.1)
    for side in (-1, 1):                                      # curtains
        for i in range(5):
            a = 720 - i * 54
            s += path(f"M{side * (a + 20)} -1200C{side * (a - 40)} -500 {side * (a + 10)} 100 {side * (a + 30)} 640H{side * (a + 110)}V-1200Z", paint(lin(0, -1200, 0, 640, f"0 {RED[2]}, 1 {(RED[1], '#d8303c')[i % 2]}")), 'stroke="#700e26" stroke-width="7"') if i else ""
    place("Area_Ranking", s)
    s = "".join(path(f"M{x} -1200C{x + 26} -500 {x - 14} 100 {x} 640H{x + 90}V-1200Z", paint(lin(0, -1200, 0, 640, f"0 {RED[2]}, 1 {(RED[1], '#d8303c')[i % 2]}")), 'stroke="#700e26" stroke-width="7"') for i, x in enumerate(range(-690, 760, 60)))
    beside("Area_Ranking", rect(-720, 590, 1440, 610, 0, paint(lin(0, 540, 0, 1200, "0 #8a5ad8, .5 #4c2c9c, 1 #2c1868"))) + rect(-720, 636, 1440, 40, 0, paint(lin(0, 636, 0, 676, "0 #12083a .5, 1 #12083a 0"))), s)  # curtains as far as one sees
    medal = lambda c: line("M-26 -84L0 -46L26 -84", BLUE[3], 13) + line("M-26 -84L0 -46L26 -84", BLUE[1], 7) + solid(disc(0, -38, 16), c, 4) + path(star(0, -37, 9, .52, 5, 2), "#fff")
    someone("Ranks_Second", "tiger", 1.75, animal("tiger", (-50, -40), (70, -140), clothes=medal(SILVER), belly="#fff0d0"), (22, 86, 8), 100, 206)
    someone("Ranks_Third", "penguin", 1.75, animal("penguin", (-70, -136), (50, -40), clothes=medal(BRONZE), belly="#ffffff"), (17, 88, 8), 100, 206)
    HOME.part("Ranks_Crown", -130, -120, 260, 200, group(hat("crown"), "scale(2.7)"))
    HOME.part("Ranks_Beam", -190, 0, 380, 1500, path("M-24 0H24L170 1480H-170Z", paint(lin(0, 0, 0, 1480, "0 #fffbe0 .55, .7 #fffbe0 .16, 1 #fffbe0 0")), soft(8)), 'data-scale="0.3"')
    s = line("M0 20Q720 190 1440 20", "#5c2a16", 9)
    for i in range(14):
        t = (i + .5) / 14
        x, top, (light, body, deep, edge) = t * 1440, 20 + 170 * 2 * t * (1 - t), (GOLD, BLUE, GOLD, RED)[i % 4]
        flag = f"M{x - 35:.0f} {top - 6:.0f}h70l-35 90Z"
        s += path(flag, "#1a0a24", 'fill-opacity=".22" transform="translate(6 14)"') + path(flag, down(f"0 {light}, .35 {body}, 1 {deep}"), f'stroke="{edge}" stroke-width="7" stroke-linejoin="round"')
    HOME.part("Ranks_Flags", 0, 0, 1440, 210, s, 'data-scale="0.75"')


def stage():
    """The weekly contest's stand, in a wooden rim: faces and names come onto its steps."""
    frame = paint(clip(rect(6, 6, 948, 508, 44)))
    s = rect(6, 6, 948, 508, 0, paint(rad(480, 170, 620, "0 #7ad4ff, .4 #2c7ee0, 1 #1a3a94")))
    s += group("".join(path(f"M480 170L{480 + 900 * math.cos(a):.0f} {170 + 900 * math.sin(a):.0f}L{480 + 900 * math.cos(a + .14):.0f} {170 + 900 * math.sin(a + .14):.0f}Z", "#dff4ff") for a in (2 * math.pi * i / 22 for i in range(22))), more='opacity=".16"')
    s += sparkles(9, 26, "#fff6b0", (150, 20, 660, 240), 6, 16) + ellipse(480, 516, 620, 60, "#4c2c9c")
    for side in (-1, 1):
        for i in (2, 1, 0):
            a = 480 - i * 30
            s += path(f"M{480 + side * (a - 36)} 0C{480 + side * (a - 70)} 140 {480 + side * (a - 24)} 250 {480 + side * (a - 16)} 520H{480 + side * 490}V0Z", RED[1 + i % 2], f'stroke="{RED[3]}" stroke-width="6"')
    for x, top, (light, body, deep, edge) in ((186, 268, SILVER), (774, 292, BRONZE), (480, 222, GOLD)):
        s += rect(x - 144, top, 288, 340, 26, edge) + rect(x - 136, top + 8, 272, 340, 20, paint(lin(0, top, 0, 520, f"0 {light}, .3 {body}, 1 {deep}"))) + rect(x - 126, top + 15, 252, 22, 11, "#fff", 'fill-opacity=".55"')
    HOME.part("Ranks_Stage", 0, 0, 960, 520, group(s, more=f'clip-path="{frame}"') + rect(6, 6, 948, 508, 44, "none", 'stroke="#a95528" stroke-width="9"'), 'data-own="1" data-scale="0.8"')


def puffed(*puffs):
    """A cloud with an edge, for a face."""
    return "".join(circle(a, b, r + 6, "#4c78b4") for a, b, r in puffs) + rect(-136, 8, 276, 70, 35, "#4c78b4") + "".join(circle(a, b, r, "#fff") for a, b, r in puffs) + rect(-130, 14, 264, 58, 29, "#fff")


def offline():
    """Somebody listens, but the string of the telephone has snapped."""
    frame = paint(clip(rect(6, 6, 708, 448, 44)))
    s = rect(6, 6, 708, 448, 0, paint(lin(0, 0, 0, 460, "0 #6ab4f4, .6 #c4ecff, 1 #fff2d0"))) + glow(560, 130, 200, "#fff", .8)
    s += ellipse(160, 470, 420, 130, "#8cd468") + ellipse(600, 480, 330, 110, "#5cb45c") + flower(420, 396, 13, PINK) + flower(640, 410, 13, GOLD) + flower(60, 400, 13, CREAM)
    tin = lambda turn: at(solid(box(-30, -34, 60, 68, 10), SILVER, 5) + solid(box(-34, -36, 68, 14, 6), RED, 4) + line("M-28 4H28M-28 18H28", SILVER[3], 3, 'stroke-opacity=".5"'), 0, 0, 1, turn)
    sleeper = puffed((-84, 22, 50), (-30, -16, 68), (44, -6, 60), (98, 26, 40)) + line("M-36 20q12 11 24 0M24 20q12 11 24 0", INK, 6) + ellipse(6, 42, 7, 9, "#7a1430", f'stroke="{INK}" stroke-width="4"') + ellipse(-50, 38, 11, 7, "#ff7a9a", 'fill-opacity=".5"') + ellipse(62, 38, 11, 7, "#ff7a9a", 'fill-opacity=".5"')
    for x, y, k in ((668, 60, 1), (640, 34, .7)):
        s += at(line("M-12 -14H12L-12 14H12", "#2c5c9c", 8), x, y, k)
    s += at(sleeper, 540, 130)
    cord = lambda d: line(d, "#8a3a06", 11) + line(d, "#ffd08a", 5)
    s += cord("M322 212C380 250 400 300 384 330l-16 16M384 330l4 22M384 330l20 12") + cord("M566 262C540 300 500 290 490 316l-18 10M490 316l-2 22M490 316l16 14")
    s += line("M566 206V240", "#8a3a06", 11) + line("M566 206V240", "#ffd08a", 5) + at(tin(0), 566, 252)
    s += line("M428 296l-8 -22M444 292l6 -24M436 352l0 24", "#f24a42", 8)
    s += shade(190, 428, 110, 16) + at(animal("raccoon", (-52, -42), (70, -120), clothes=scarf(RED), belly="#fff", tilt=5), 190, 428, 1.7)
    s = group(s, more=f'clip-path="{frame}"') + at(tin(80), 312, 214) + at(solid(disc(0, 0, 20), COATS["raccoon"], 6), 306, 236)
    HOME.part("Offline", 0, 0, 720, 460, s + rect(6, 6, 708, 448, 44, "none", 'stroke="#a95528" stroke-width="9"'), NOTES)


# ---- Scenes of the notes

def scene(name, above, ground, shapes):
    """A picture with a wooden rim: a sky, a meadow, and what happens there."""
    s = rect(6, 6, 708, 448, 0, paint(lin(0, 0, 0, 400, above))) + ellipse(130, 500, 430, 150, ground[0]) + ellipse(600, 510, 400, 150, ground[1])
    s = group(s + shapes, more=f'clip-path="{paint(clip(rect(6, 6, 708, 448, 44)))}"')
    HOME.part(name, 0, 0, 720, 460, s + rect(6, 6, 708, 448, 44, "none", 'stroke="#a95528" stroke-width="9"'), NOTES)


def notes():
    day, dusk, meadow = "0 #6ab4f4, .6 #c4ecff, 1 #fff2d0", "0 #241c6c, .55 #7a48b4, 1 #ff9c8c", ("#8cd468", "#5cb45c")
    big = lambda x, y, r, turn: glow(x, y, r * 1.9, "#ffe890", .8) + at(solid(star(0, 0, r, .55, 5, 8), GOLD, 8) + path(star(-r * .08, -r * .1, r * .6, .55, 5, 8), "#fffbe0", 'fill-opacity=".55"'), x, y, 1, turn)
    fall = "".join(line(f"M{x} {y}v{h}", "#fff6c8", 6, 'stroke-opacity=".6"') for x, y, h in ((326, 26, 34), (360, 10, 30), (394, 26, 34)))
    s = dots(4, 50, "#fff", (0, 0, 720, 300), 2, 5) + pine(54, 390, 1.4, False) + pine(676, 396, 1.7, False) + rays(360, 250, 20, "#fff0a0", .22, 420) + glow(360, 250, 210, "#ffe890", .9)
    s += shade(360, 430, 130, 16) + figure("Icons/ChestStarOpen", 360, 322, 250) + fall + big(360, 118, 62, 8)
    s += shade(150, 436, 100, 16) + at(animal("fox", (-50, -40), (64, -142), clothes=scarf(BLUE), belly="#fff6e8", tilt=8), 150, 434, 1.35) + big(246, 214, 44, -14)
    s += shade(572, 438, 90, 14) + at(animal("rabbit", (-64, -142), (50, -40), clothes=scarf(RED), belly="#fff", tilt=-8), 572, 436, 1.25) + big(482, 232, 44, 12)
    scene("Scene_Stars", dusk, ("#3c8c74", "#2a6c64"), s)

    s = glow(560, 90, 170, "#fff", .8) + big_leaf(20, 300, -30, 1.7) + big_leaf(700, 300, 30, 1.7) + bush(90, 380, 2, PINK) + bush(640, 390, 2.1, GOLD)
    s += path("M330 460L380 350H500L570 460Z", "#f0d89a", 'stroke="#b08848" stroke-width="6"') + shade(440, 372, 190, 16)
    s += solid(box(318, 130, 244, 236, 20), WOOD, 8) + "".join(line(f"M{x} 142V356", WOOD[3], 6, 'stroke-opacity=".55"') for x in (379, 440, 501)) + solid(box(306, 170, 268, 34, 12), GOLD, 6) + solid(box(306, 292, 268, 34, 12), GOLD, 6)
    s += "".join(solid(box(x, 96, 56, 280, 18), STONE, 7) + solid(disc(x + 28, 92, 30), TEAL, 6) for x in (276, 548)) + figure("Icons/Lock", 440, 246, 150)
    s += "".join(figure("Icons/Key", x, y, 78, t) for x, y, t in ((64, 428, 80), (276, 436, 20), (330, 424, -60), (236, 418, -20)))
    s += shade(168, 436, 100, 16) + figure("Icons/Key", 366, 262, 104, -40) + at(animal("monkey", (-50, -40), (98, -116), clothes=vest(RED), tilt=10), 168, 434, 1.45)
    s += "".join(line(d, "#2c9ef5", 7) for d in ("M96 168l-18 -12", "M104 142l-12 -18"))  # he sweats: none of them fits
    scene("Scene_Gate", day, meadow, s)

    s = glow(150, 90, 170, "#fff", .8) + bush(60, 400, 1.8, PINK) + bush(660, 402, 1.9, GOLD) + shade(500, 424, 80, 14) + solid(box(480, 250, 40, 170, 8), WOOD, 7)
    s += solid("M400 270V180Q400 130 450 130H560Q610 130 610 180V270Z", RED, 8) + solid("M400 270V180Q400 130 440 130T480 180V270Z", RED, 7) + path("M418 264V184Q418 152 440 152T462 184V264Z", "#66041c") + line("M588 190V116", GOLD[3], 14) + line("M588 190V116", GOLD[1], 7) + solid(box(584, 96, 54, 34, 8), GOLD, 6)
    s += shade(220, 436, 110, 16) + at(animal("reindeer", (-52, -42), (62, -112), clothes=vest(BLUE), tilt=4), 220, 434, 1.5) + figure("Icons/Mail", 346, 262, 150, -8)
    scene("Scene_Post", day, meadow, s)

    # Somewhere among the tents is the right team.
    camp = lambda x, y, k, colours, crest: at(solid("M0 -104L86 0H-86Z", colours, 7) + path("M0 -62L26 0H-26Z", colours[3]) + line("M0 -104V-168", WOOD[3], 8), x, y, k) + figure(f"Icons/Crest/{crest}", x, y - 172 * k, 74 * k)
    s = glow(560, 90, 190, "#fff", .8) + pine(40, 330, 1.2, False) + pine(684, 330, 1.3, False) + camp(330, 330, .62, BLUE, 0) + camp(610, 342, .84, GREEN, 9) + camp(140, 322, .6, PURPLE, 5) + bush(690, 410, 1.7, GOLD)
    lens = glow(480, 196, 150, "#fffbe0", .9) + circle(480, 196, 104, "#dff6ff") + line("M408 272L326 350", WOOD[3], 42) + line("M408 272L326 350", WOOD[1], 28)
    lens += group(at(solid("M0 -104L86 0H-86Z", RED, 7), 480, 344, 1.5) + figure("Icons/Crest/12", 480, 172, 150), more=f'clip-path="{paint(clip(path(disc(480, 196, 100), "#fff")))}"') + line(disc(480, 196, 106), GOLD[3], 26) + line(disc(480, 196, 106), GOLD[1], 15) + line("M410 158A82 82 0 0 1 452 120", "#fff", 12, 'stroke-opacity=".85"')
    s += lens + shade(196, 438, 110, 16) + at(animal("owl", (-52, -42), (92, -78), clothes=scarf(RED), tilt=8), 196, 436, 1.55)
    scene("Scene_Search", day, meadow, s)

    # One place by the fire is still free, and warm already.
    tent = lambda x, k, colours: at(solid("M0 -190L150 0H-150Z", colours, 7) + path("M0 -120L44 0H-44Z", "#fff0a0"), x, 372, k)
    stick = lambda x, y, turn: at(line("M0 0V-96", "#5c2a16", 9) + line("M0 0V-96", "#d89a60", 4) + solid(box(-11, -118, 22, 26, 8), CREAM, 3.5), x, y, 1, turn)
    log = lambda x, y, w: shade(x, y + 22, w * .56, 12) + solid(box(x - w / 2, y - 20, w, 42, 21), WOOD, 6) + solid(disc(x + w / 2 - 18, y + 1, 17), CREAM, 5)
    s = dots(7, 46, "#fff", (0, 0, 720, 230), 2, 5) + circle(604, 82, 40, "#f4f8ff") + circle(590, 74, 9, "#d4def4") + pine(40, 372, 2.1, False) + pine(128, 366, 1.3, False) + pine(686, 374, 2.0, False) + tent(240, .9, ORANGE) + tent(520, .8, BLUE)
    s += glow(360, 350, 260, "#ffb040", .9) + log(160, 400, 230) + log(566, 404, 236)
    s += at(animal("bear", (-52, -42), (62, -50), clothes=vest(RED), sit=True) + stick(58, -44, 52) + solid(disc(62, -50, 12), COATS["bear"], 4), 204, 402, 1.3) + at(animal("rabbit", (-52, -42), (52, -42), clothes=scarf(BLUE), belly="#fff", sit=True), 82, 404, 1.05)
    s += at(animal("frog", (-62, -50), (52, -42), clothes=scarf(GOLD), belly="#f0ffc8", sit=True) + stick(-58, -44, -52) + solid(disc(-62, -50, 12), COATS["frog"], 4), 498, 406, 1.25)
    s += at(solid(box(-100, -14, 200, 28, 14), WOOD, 6), 358, 428, .62, -12) + at(solid(box(-100, -14, 200, 28, 14), WOOD, 6), 358, 428, .62, 12) + at(flame(0, 0, 1.25), 358, 424)
    s += sparkles(5, 7, "#fff6b0", (590, 290, 100, 90), 7, 14)
    scene("Scene_Fire", dusk, ("#3c8c74", "#2a6c64"), s)

    awake = puffed((-84, 22, 50), (-30, -16, 68), (44, -6, 60), (98, 26, 40)) + "".join(ellipse(x, 14, 9, 12, INK) + circle(x + 3, 9, 4, "#fff") + ellipse(x + (18 if x > 0 else -18), 36, 12, 7, "#ff7a9a", 'fill-opacity=".5"') for x in (-26, 34)) + line("M-10 34q14 14 28 0", INK, 6)
    s = glow(360, 120, 250, "#fff", .8) + at(awake, 400, 104, 1.15) + line("M400 168V222", "#8a3a06", 7) + figure("Icons/Gift", 400, 266, 140) + bush(60, 404, 1.8, GOLD) + bush(664, 410, 1.9, PINK)
    s += shade(190, 436, 110, 16) + at(animal("penguin", (-66, -138), (72, -138), clothes=scarf(RED), belly="#fff", tilt=6), 190, 434, 1.45) + shade(588, 436, 90, 14) + at(animal("koala", (-72, -138), (52, -42), clothes=scarf(GOLD), belly="#fff", tilt=-6), 588, 434, 1.25)
    scene("Scene_Cloud", day, meadow, s)

    s = glow(580, 90, 170, "#fff", .8) + figure("Town/JungleHut1", 470, 276, 420) + bush(60, 404, 1.8, PINK) + bush(676, 420, 1.7, GOLD)
    s += shade(190, 436, 120, 16) + at(animal("bear", (-52, -42), (72, -138), clothes=vest(ORANGE), tilt=4) + animal_hat("helmet", y=-178), 190, 434, 1.45) + figure("Icons/BuildHammer", 318, 196, 176, 6)
    scene("Scene_Build", day, meadow, s)

    s = glow(360, 170, 330, "#bfe8ff", .5) + solid(box(196, 52, 328, 232, 30), DARK, 8) + rect(220, 76, 280, 184, 16, paint(lin(0, 76, 0, 260, "0 #7ad4ff, 1 #2c7ee0"))) + circle(360, 168, 56, "#fff", 'fill-opacity=".95"') + path("M342 136L342 200L396 168Z", PURPLE[1], f'stroke="{PURPLE[1]}" stroke-width="12" stroke-linejoin="round"')
    s += line("M330 50L290 6M390 50L430 6", DARK[3], 9) + solid(box(300, 284, 120, 26, 10), DARK, 6)
    for side in (-1, 1):
        s += "".join(path(f"M{360 + side * (380 - i * 46)} 0C{360 + side * (320 - i * 40)} 160 {360 + side * (350 - i * 40)} 320 {360 + side * (370 - i * 44)} 460H{360 + side * 400}V0Z", RED[1 + i % 2], f'stroke="{RED[3]}" stroke-width="6"') for i in (2, 1, 0))
    s += shade(176, 440, 100, 14) + at(animal("cat", (-50, -40), (54, -56), clothes=scarf(GOLD), belly="#fff", sit=True, tilt=6), 176, 438, 1.35) + shade(548, 440, 100, 14) + at(animal("dog", (-54, -56), (50, -40), clothes=scarf(BLUE), belly="#fff", sit=True, tilt=-6), 548, 438, 1.35)
    s += "".join(circle(x, y, 17, GOLD[3]) + circle(x, y, 13, "#fff6c8") for x, y in ((322, 346), (350, 334), (378, 334), (402, 348), (336, 354), (366, 350), (390, 356))) + solid(poly([(312, 356), (412, 356), (398, 440), (326, 440)], 8), CREAM, 6) + "".join(path(f"M{x} 360h16l{-d} 76h-14Z", RED[1]) for x, d in ((326, -4), (356, 0), (386, 4)))
    scene("Scene_Video", "0 #2c1a5c, 1 #6a3a9c", ("#8a4a9c", "#6c3484"), s)

    party = lambda x, kind, left, right, clothes, k, colours: shade(x, 440, 70 * k, 12) + at(animal(kind, left, right, clothes=clothes) + animal_hat("party", colours, y=-196 if kind == "frog" else -184), x, 438, k)
    fireworks = firework(130, 96, 66, "#fff07a") + firework(600, 90, 70, "#ff9ad0") + firework(360, 66, 50, "#8af0ff")
    s = fireworks + figure("Town/JungleHut3", 360, 240, 470) + party(110, "rabbit", (-72, -138), (50, -42), scarf(BLUE), 1.15, RED) + party(226, "frog", (-52, -42), (70, -138), scarf(GOLD), 1.0, BLUE)
    scene("Scene_Town", dusk, ("#4c9c6c", "#3a8460"), s + party(610, "bear", (-52, -42), (72, -138), vest(RED), 1.2, GOLD) + party(490, "chick", (-68, -138), (52, -42), scarf(GREEN), 1.0, PURPLE))
    sea = rect(0, 300, 720, 160, 0, "#2c6cb4") + "".join(line(f"M{x} {y}h{w}", "#a8e4ff", 6, 'stroke-opacity=".55"') for x, y, w in ((30, 324, 70), (150, 348, 50), (560, 330, 90), (650, 356, 50)))
    s = fireworks + sea + ellipse(360, 470, 430, 96, "#e8b878") + figure("../../server/art/Harbour/Lighthouse3", 360, 214, 480) + party(110, "penguin", (-72, -138), (50, -42), scarf(RED), 1.15, BLUE) + party(226, "cat", (-52, -42), (70, -138), scarf(BLUE), 1.0, GOLD)
    scene("Scene_Harbour", dusk, ("#e8b878", "#d8a468"), s + party(610, "monkey", (-52, -42), (72, -138), vest(BLUE), 1.2, RED) + party(490, "dog", (-68, -138), (52, -42), scarf(GREEN), 1.0, PURPLE))


def balls():
    """Three balls of each set, as it is offered."""
    for name, path_of in [("Classic", "Balls/Icon_")] + [(kind, f"Icons/Ball/{kind}_") for kind in ("Sweets", "Elements", "Sea", "Dice")]:
        HOME.part("Balls_" + name, 0, 0, 280, 264, "".join(figure(path_of + colour, x, y, 150) for colour, x, y in (("Yellow", 140, 78), ("Blue", 78, 184), ("Green", 202, 184))))


for draw in (balls, notes, shop, collection, team, ranking, stage, offline):
    draw()
