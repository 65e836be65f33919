#!/usr/bin/env python3
"""Draws the scenes of events and offers: python3 assets/Art/make_event_scenes.py [ArcheryArena …]

Each is a framed picture of 720 x 460, for the upper half of a popup: a place, a hero, and the moment that the feature is about.
There is one function for each scene, in the order of the buttons at home. The ground is near 434. Scenes for wide popups (WIDE) are 68
wider on both sides.

A figure that is drawn with `alive` gets a picture of its own above the rest of the scene. LivingScene moves it in the game.
"""
import sys

from make_card_kit import *
from make_cards import BALLS

SCENES = sheet("Scenes")
DAY, DUSK, NIGHT, GLOW = "0 #6ab4f4, .6 #c4ecff, 1 #fff2d0", "0 #241c6c, .55 #7a48b4, 1 #ff9c8c", "0 #0c1440, .6 #24407c, 1 #4c7ca8", "0 #ffb84c, .6 #ffdc8c, 1 #fff6d8"
MEADOW, EVENING, SAND, SNOWY, PLANKS = ("#8cd468", "#5cb45c"), ("#4c9c6c", "#3a8460"), ("#f0cc8c", "#e0b470"), ("#f4faff", "#cce4f8"), ("#d89a5c", "#c4824a")


WIDE = "ComboPack DailyBonusAds DiscountPack Endless Endless2 Offer7DaysPack OfferAllInOne OfferProgress PickOne PromotionPack PurchaseBonus RemoveAds TeamGift WelcomeBack DailyBonus".split()
LOW = {"DailyBonus": 340}  # height of a scene above a list

HERO = []  # of the scene that is being drawn: where it stands, and its shapes


def alive(x, y, shapes):
    HERO.append((x, y, shapes))
    return ""


def frame(name, above, ground, shapes):
    side = 68 if name in WIDE else 0
    height = LOW.get(name, 460)
    border = (6 - side, 6, 708 + 2 * side, height - 12)
    s = rect(*border, 0, paint(lin(0, 0, 0, 400, above)))
    if ground:
        s += ellipse(130, 500, 430, 150, ground[0]) + ellipse(600, 510, 400, 150, ground[1])
    inside = f'clip-path="{paint(clip(rect(*border, 44)))}"'
    for x, y, hero in HERO[:1]:
        SCENES.part(name + "_Hero", -side, 0, 720 + 2 * side, height, group(hero, more=inside), 'data-own="1"', at=(x, y))
    HERO.clear()
    s = group(s + shapes, more=inside)
    SCENES.part(name, -side, 0, 720 + 2 * side, height, s + rect(*border, 44, "none", 'stroke="#a95528" stroke-width="9"'), 'data-own="1"')


def attentive(x, more):
    """Who stands aside looks to the middle, where things happen."""
    return {"belly": "#fff6e8", "look": (8, -1) if x < 300 else (-8, -1) if x > 420 else (0, 0)} | more


def who(kind, x, size=1.35, left=(-52, -42), right=(52, -42), clothes="", y=434, **more):
    return shade(x, y + 2, 74 * size, 13) + at(animal(kind, left, right, clothes=clothes, **attentive(x, more)), x, y, size)


def lively(kind, x, size=1.35, left=(-52, -42), right=(52, -42), clothes="", y=434, holds="", **more):
    """The same, alive. Whatever he holds is drawn over him."""
    return shade(x, y + 2, 74 * size, 13) + alive(x, y, at(animal(kind, left, right, clothes=clothes, **attentive(x, more)), x, y, size) + holds)


def pip(x, y, width, turn=0.0, flip=False):
    return shade(x, y + width * .44, width * .4, 12) + figure("Icons/Gun/Pip", x, y, width, turn, flip)


def lively_pip(x, y, width, turn=0.0, holds=""):
    return shade(x, y + width * .44, width * .4, 12) + alive(x, y + width * .42, figure("Icons/Gun/Pip", x, y, width, turn) + holds)


def thing(name, x, y, width, turn=0.0):
    return figure(f"Emblems/{name}", x, y, width, turn)


def swing(x, y, r, a, b, colour="#fff", width=7):
    """The trace of something that has moved."""
    p = lambda t: f"{x + r * math.cos(math.radians(t)):.0f} {y + r * math.sin(math.radians(t)):.0f}"
    return line(f"M{p(a)}A{r} {r} 0 0 {int(b > a)} {p(b)}", colour, width, 'stroke-opacity=".75"')


def dashes(*lines, colour="#fff", width=7):
    return line("".join(lines), colour, width, 'stroke-opacity=".8"')


def parcel(x, y, w, h, colours=ORANGE, band=RED, turn=0.0):
    s = solid(box(-w / 2, -h, w, h, 7), colours, 5) + solid(box(-w * .08, -h, w * .16, h, 1), band, 2.5, shade=False)
    return at(s + solid(f"M0 {-h}C{-w * .3:g} {-h - 34} {-w * .44:g} {-h - 6} 0 {-h}C{w * .3:g} {-h - 34} {w * .44:g} {-h - 6} 0 {-h}Z", band, 4, shade=False), x, y, 1, turn)


# ---- Competitions

def ArcheryArena():
    board = line("M470 250L440 424M590 250L620 424", WOOD[3], 24) + line("M470 250L440 424M590 250L620 424", WOOD[1], 13)
    board += circle(530, 226, 126, RED[3]) + "".join(circle(530, 226, r, c) for r, c in ((118, RED[1]), (92, "#fffaf0"), (66, RED[1]), (40, "#fffaf0"), (18, GOLD[1])))
    shaft = lambda x1, y1, x2, y2, w=10: line(f"M{x1} {y1}L{x2} {y2}", WOOD[3], w + 8) + line(f"M{x1} {y1}L{x2} {y2}", WOOD[0], w)
    first = shaft(526, 226, 442, 212, 9) + shaft(448, 204, 404, 172, 6) + shaft(448, 220, 410, 246, 6)
    second = shaft(444, 212, 312, 190) + solid("M318 190L286 168L278 182L262 182L276 192L262 200L284 206L290 210Z", GOLD, 4)
    bow = at(line("M-6 -104L-6 104", "#8a5c34", 7) + tube_of("M-6 -104C54 -70 54 70 -6 104", 16, RED), 246, 262)
    s = bush(690, 396, 1.7, GOLD) + bush(40, 398, 1.5, PINK) + glow(530, 226, 190, "#fff6b0", .7) + board + first + second + sparkles(3, 7, "#fff", (420, 130, 120, 130), 10, 20)
    return DAY, MEADOW, s + lively("fox", 142, 1.45, (-50, -40), (70, -112), scarf(GREEN), tilt=7, holds=bow)


def tube_of(d, width, colours):
    return line(d, colours[3], width + 10) + line(d, colours[1], width) + line(d, colours[0], width * .3, 'stroke-opacity=".9"')


def WeeklyContest():
    step = lambda x, top, w, colours, n: solid(box(x - w / 2, top, w, 240, 12), colours, 6) + solid(disc(x, top + 54, 27), CREAM, 4, shade=False) + figure_text(x, top + 66, n)
    s = rays(360, 90, 16, "#fff6b0", .28, 460) + step(190, 330, 190, SILVER, 2) + step(530, 356, 190, BRONZE, 3) + step(360, 258, 190, GOLD, 1)
    s += glow(360, 168, 130, "#fffbe0", 1) + thing("WeeklyContest", 360, 176, 150) + sparkles(5, 8, "#fff", (270, 70, 180, 130), 8, 18)
    return DUSK, None, s + who("tiger", 186, 1.22, (-50, -40), (74, -126), scarf(BLUE), y=332, tilt=12) + who("penguin", 534, 1.12, (-74, -120), (50, -40), scarf(RED), y=358, tilt=-12)


def figure_text(x, y, text):
    digits = {1: "M-6 -22L4 -30V4", 2: "M-11 -22C-8 -34 13 -33 11 -18C9 -8 -6 -4 -11 4H12", 3: "M-11 -28H10L-2 -14C16 -14 14 6 -1 5Q-9 5 -12 -2", 4: "M6 4V-30L-13 -6H13", 5: "M10 -29H-8L-9 -14C14 -22 16 6 -2 5Q-9 4 -12 -1"}
    return group(line(digits[text], WOOD[3], 9), f"translate({x} {y})")


def InstantShowdown():
    bolt = "M392 26L318 204H366L322 336L446 162H394L440 26Z"
    s = path("M0 0H400L330 460H0Z", "#5c2cb0", 'fill-opacity=".75"') + path("M400 0H720V460H330Z", "#c43a2c", 'fill-opacity=".8"') + rays(366, 210, 22, "#fff", .26, 470)
    s += shade(176, 422, 150, 18) + shade(552, 422, 150, 18) + figure("Icons/Gun/Pip", 182, 262, 360, 10) + figure("Icons/Gun/Quetz", 552, 246, 372, -10)
    return NIGHT, None, s + glow(380, 184, 170, "#fff6a0", 1) + solid(bolt, GOLD, 8) + sparkles(8, 9, "#fff", (270, 60, 220, 280), 10, 24)


def SpaceQuest():
    rock = lambda x, y, w: solid(f"M{x - w} {y}Q{x} {y - 18} {x + w} {y}L{x + w * .62:g} {y + 46}L{x + w * .1:g} {y + 74}L{x - w * .58:g} {y + 44}Z", ROCK, 6) + line(f"M{x - w + 10} {y}Q{x} {y - 14} {x + w - 10} {y}", "#fff", 5, 'stroke-opacity=".45"')
    ring = "M-66 0A66 15 0 0 {} 66 0"
    planet = at(line(ring.format(1), "#a8582c", 10) + solid(disc(0, 0, 38), ORANGE, 5) + line(ring.format(0), GOLD[3], 15) + line(ring.format(0), GOLD[0], 8), 622, 76, 1, -18)
    s = dots(7, 60, "#fff", (0, 0, 720, 260), 1.5, 4) + planet + glow(400, 440, 420, "#ff7a1c", .8)
    s += rect(0, 376, 720, 90, 0, paint(lin(0, 376, 0, 460, "0 #ffc83a, .4 #ff7a1c, 1 #c82c14"))) + line("M0 378q30 -18 60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0", "#fff0a0", 8)
    s += rock(120, 300, 100) + rock(340, 250, 92) + who("rabbit", 120, 1.0, (-70, -136), (72, -136), scarf(GREEN), y=296, tilt=4) + who("bear", 340, .96, (-50, -40), (66, -112), vest(RED), y=246, tilt=8)
    s += at(animal("pig", (-72, -136), (72, -136), look=(2, 8)), 520, 290, .8, 24)
    return "0 #120c38, .6 #4c1c5c, 1 #a83428", None, s + figure("Icons/Boss/Cinder", 566, 380, 190) + "".join(solid(disc(x, y, r), ORANGE, 4) for x, y, r in ((466, 330, 12), (488, 304, 8), (656, 316, 11), (680, 344, 8), (444, 354, 7)))


def TopRacer():
    s = hills_wide(("#7cd0a4", "#58b48c"), 170) + bush(60, 170, 1.1, PINK) + bush(650, 176, 1.2, GOLD) + path("M0 176Q360 130 720 190V470H0Z", paint(lin(0, 150, 0, 460, "0 #8aecf4, .4 #2ca4e0, 1 #1464b0")))
    s += dashes("M30 220q40 -16 80 0t80 0", "M420 214q40 -16 80 0t80 0", "M20 330q40 -16 80 0t80 0", "M560 340q40 -16 80 0t80 0", "M330 430q40 -16 80 0t80 0", width=8)
    duck = lambda x, y, w, turn, strong=0: at(hue(figure("Emblems/TopRacer", 0, 0, w), turn) if turn else figure("Emblems/TopRacer", 0, 0, w), x, y, 1, -6)
    splash = lambda x, y, k: "".join(solid(disc(x + a * k, y - b * k, r * k), SEA, 3, shade=False) for a, b, r in ((0, 0, 14), (-26, 14, 9), (-44, -4, 7), (22, -10, 10)))
    s += duck(170, 226, 150, 250) + splash(84, 272, .8) + duck(330, 208, 130, 130) + splash(262, 246, .7)
    return DAY, None, s + dashes("M96 318H190M70 354H176M110 390H196", width=10) + alive(440, 420, duck(440, 318, 270, 0)) + splash(316, 414, 1.3) + path("M330 420Q440 462 600 410L590 440Q440 480 330 444Z", "#fff", 'fill-opacity=".85"')


def hills_wide(colours, y):
    return path(f"M-80 {y - 30}Q-40 {y - 40} 0 {y}Q110 {y - 100} 240 {y - 16}Q360 {y - 110} 500 {y - 18}Q620 {y - 90} 720 {y - 20}Q760 {y - 60} 800 {y - 50}V460H-80Z", paint(lin(0, y - 100, 0, y + 60, f"0 {colours[0]}, 1 {colours[1]}")))


def CollectItems():
    net = at(figure("Emblems/CollectItems", 0, 0, 250), 478, 168, 1, -14)
    fly = "".join(marble(x, y, r, BALLS[c], m) for x, y, r, c, m in ((620, 70, 34, "yellow", "star"), (644, 216, 30, "green", "clover"), (330, 66, 28, "purple", "crown"), (570, 330, 32, "red", "heart")))
    s = glow(480, 150, 220, "#fffbe0", .8) + bush(60, 400, 1.7, PINK) + bush(660, 410, 1.8, GOLD) + fly + swing(430, 250, 220, 200, 262) + swing(430, 250, 250, 205, 250)
    return DAY, MEADOW, s + shade(230, 440, 90, 14) + alive(236, 392, at(animal("cat", (-74, -130), (96, -122), clothes=scarf(RED), belly="#fff"), 236, 392, 1.4, 8) + net) + dashes("M176 418L164 444M232 424V450M284 416L296 440")


def TeamChest():
    s = rays(360, 120, 18, "#fffbe0", .3, 460) + bush(30, 410, 1.5, PINK) + bush(694, 412, 1.5, GOLD)
    team = [("bear", 110, BLUE), ("rabbit", 268, RED), ("frog", 452, GOLD), ("fox", 610, GREEN)]
    s += "".join(who(kind, x, .94, (-70, -204), (70, -204), scarf(c)) for kind, x, c in team)
    pole = solid(box(20, 216, 680, 24, 12), WOOD, 6)
    return GLOW, MEADOW, s + glow(360, 130, 190, "#fff0a0", 1) + figure("Icons/ChestWood", 360, 124, 216) + pole + sparkles(4, 8, "#fff", (230, 30, 260, 120), 9, 20)


def TeamChestLeague():
    s = cloud(110, 90, 1.2) + cloud(600, 70, 1.1)
    for x, top, crest, flag in ((150, 214, 3, BLUE), (360, 96, 8, RED), (570, 170, 14, GREEN)):
        s += line(f"M{x} 40V440", WOOD[3], 24) + line(f"M{x} 40V440", WOOD[0], 12) + solid(disc(x, 34, 15), GOLD, 5) + dashes(f"M{x - 44} {top + 130}V{top + 180}", f"M{x} {top + 140}V{top + 206}", f"M{x + 44} {top + 130}V{top + 180}")
        s += glow(x, top + 34, 110, "#fff", .7) + figure(f"Icons/Crest/{crest}", x, top + 36, 160)
    return DAY, MEADOW, s + who("frog", 254, .84, (-66, -136), (68, -136), scarf(RED)) + lively("tiger", 468, .84, (-50, -40), (68, -136), scarf(GOLD), tilt=-6)


def UserLeague():
    disc_of = lambda x, y, r, colours, k=1.0: at(solid(disc(0, 0, r), colours, 8) + circle(0, 0, r * .74, "none", f'stroke="{colours[2]}" stroke-width="8"') + path(star(0, 4, r * .56, .5, 5, 8), colours[0], f'stroke="{colours[2]}" stroke-width="4"'), x, y)
    s = rays(400, 190, 18, "#fff", .28, 470) + glow(420, 180, 230, "#fffbe0", .9)
    s += solid("M350 -6H412L468 112H396Z", BLUE, 6) + solid("M486 -6H424L372 112H440Z", BLUE, 6) + disc_of(420, 206, 110, SILVER)
    s += ellipse(270, 206, 34, 104, BRONZE[3]) + ellipse(270, 206, 26, 95, BRONZE[1]) + swing(420, 206, 160, 208, 256) + swing(420, 206, 160, 284, 332) + sparkles(6, 10, "#fff", (330, 70, 260, 240), 10, 24)
    return DUSK, EVENING, s + lively("lion", 118, 1.25, (-50, -40), (70, -132), cape(RED), tilt=10) + thing("TeamChestLeague", 640, 372, 120, 8)


# ---- Events that fill a track

def MissionPass():
    ticket = at(figure("Emblems/MissionPass", 0, 0, 330), 470, 240)
    punch = solid("M300 150L390 196L384 216L290 190Z", STEEL, 5) + solid("M300 246L386 222L390 240L308 278Z", STEEL, 5) + solid(disc(312, 214, 20), GOLD, 5)
    s = glow(470, 230, 240, "#fff", .8) + bush(650, 402, 1.7, PINK) + ticket + punch + solid(star(420, 372, 44, .52, 5, 8), GOLD, 6) + dashes("M404 306V332M434 306V336")
    return GLOW, MEADOW, s + lively("reindeer", 166, 1.5, (-52, -42), (86, -146), vest(RED), tilt=6)


def Festival(colour, sky_of):
    marks = {"red": "heart", "green": "clover", "blue": "drop", "orange": "ring", "purple": "crown", "white": "moon", "yellow": "star"}
    burst = lambda x, y, r, c: figure("Icons/Booster/Lightning", x, y, r * 1.1) if c == "lightning" else marble(x, y, r * .42, BALLS[c], marks[c])
    fan = lambda x, y, r, c: firework(x, y, r, BALLS.get(c, GOLD)[0], 14) + burst(x, y, r, c)
    s = dots(9, 50, "#fff", (0, 0, 720, 300), 1.5, 3.5) + fan(420, 128, 116, colour) + fan(600, 208, 76, colour) + fan(250, 84, 66, "yellow")
    rocket = solid("M-12 30V-20Q0 -52 12 -20V30Z", RED, 5) + solid("M-12 14L-26 38H26L12 14Z", GOLD, 4) + flame_small(0, 44)
    return sky_of, EVENING, s + at(rocket, 330, 260, 1.2, 20) + solid(box(480, 372, 120, 66, 8), WOOD, 6) + at(rocket, 510, 372, .9, -6) + at(rocket, 566, 372, .9, 8) + lively("tiger", 168, 1.45, (-72, -138), (72, -138), scarf(GOLD), tilt=8)


def flame_small(x, y):
    return path(f"M{x - 9} {y}Q{x} {y + 44} {x + 9} {y}Z", "#ffb02a") + path(f"M{x - 4} {y}Q{x} {y + 22} {x + 4} {y}Z", "#fff6b0")


def Quest():
    sheet_of = solid("M356 110H604V392H356Z", PAPER, 5) + "".join(marble(412, y, 25, BALLS[c], m) + line(f"M458 {y - 7}H566M458 {y + 9}H530", PAPER[3], 9) for y, c, m in ((176, "red", "heart"), (250, "green", "clover"), (324, "blue", "drop")))
    roll = lambda y: solid(box(326, y, 308, 40, 20), WOOD, 6)
    s = glow(480, 230, 260, "#fff6c0", .9) + line("M-10 448Q200 400 330 440", WOOD[3], 34) + line("M-10 446Q200 398 330 438", WOOD[1], 22) + big_leaf(30, 430, -20, .9) + big_leaf(690, 450, 20, 1.3)
    return "0 #3c8c9c, .6 #a8dca0, 1 #fff2b0", None, s + sheet_of + roll(82) + roll(380) + alive(190, 424, at(animal("owl", (-56, -52), (96, -150), clothes=scarf(RED), belly="#fff0d0", tilt=8), 190, 424, 1.42))


def WinStreak():
    trunk = solid("M520 470C560 330 548 200 570 -20H690C676 190 690 330 730 470Z", WOOD, 8) + line("M600 90Q608 230 590 430M650 40Q640 240 668 400", WOOD[3], 6, 'stroke-opacity=".45"')
    tier = "".join(solid(f"M{x} {y}Q{x - 90} {y - 34} {x - 164} {y - 4}Q{x - 110} {y + 40} {x} {y + 26}Z", LEAF, 6) + solid(star(x - 92, y - 20, 19, .52, 5, 4), GOLD, 4) for x, y in ((560, 330), (572, 196), (580, 66)))
    s = cloud(120, 80, 1.3) + cloud(300, 330, 1.1, o=.7) + "".join(big_leaf(x, y, t, 1.1) for x, y, t in ((700, 30, 60), (620, -10, 10), (540, 10, -50))) + trunk + tier
    return "0 #4ca4f0, .6 #a8e0ff, 1 #eafcff", None, s + dashes("M206 420V452M254 428V470M160 410V440") + alive(236, 60, figure("Emblems/WinStreak", 236, 216, 350) + figure("Icons/Gun/Pip", 236, 352, 84))


def Streak():
    s = rays(360, 200, 18, "#fffbe0", .35, 460) + pip(360, 330, 230) + alive(360, 244, "".join(figure("Emblems/Streak", 360 + d, y, 118, t) for d, y, t in ((0, 200, -3), (6, 142, 4), (-4, 84, -5))))
    s += swing(360, 180, 130, 140, 220) + swing(360, 180, 130, -40, 40) + figure("Emblems/Streak", 536, 70, 110, 22) + dashes("M590 40L612 20M600 76H632")
    return GLOW, MEADOW, s + who("monkey", 116, 1.12, (-66, -136), (68, -136), scarf(RED), tilt=8) + who("rabbit", 606, 1.0, (-50, -40), (50, -40), scarf(BLUE), tilt=-8)


def ExtraShots():
    s = glow(440, 210, 260, "#fffbe0", .9) + figure("Emblems/ExtraShots", 440, 170, 360) + "".join(marble(x, y, 32, BALLS[c], m) for x, y, c, m in ((330, 350, "red", "heart"), (404, 372, "yellow", "star"), (478, 372, "green", "clover"), (552, 350, "blue", "drop")))
    return GLOW, MEADOW, s + lively_pip(150, 316, 230, 6) + sparkles(5, 8, "#fff", (270, 40, 340, 160), 9, 20)


def ChestChase():
    way = path("M0 420Q200 330 380 390T740 300V470H0Z", "#f0d89a") + line("M40 430Q210 354 380 412T730 330", "#b08848", 7, 'stroke-dasharray="2 24"')
    s = hills_wide(("#7cd0a4", "#58b48c"), 300) + palm(664, 300, 150, -18, 1.0) + way + bush(300, 330, 1.0, PINK)
    s += dashes("M306 190H372M284 236H360M312 284H376", width=10) + figure("Emblems/ChestChase", 510, 240, 260, 4) + "".join(coin(x, y, r, t) for x, y, r, t in ((350, 140, 17, 20), (302, 116, 13, -10), (402, 108, 14, 40)))
    return DAY, None, s + shade(140, 440, 110, 14) + alive(138, 430, figure("Icons/Boss/Inky", 138, 310, 260) + figure("Icons/Key", 258, 190, 110, 24))


# ---- Each day

def Challenge():
    """The upper storeys of the pyramid that make_challenge.py draws."""
    lamp = lambda x, y, k: at(glow(0, -18, 62, "#ffd060", 1) + solid("M-26 0Q0 26 26 0L15 26H-15Z", GOLD, 4) + at(flame(0, 0, .42), 0, 0), x, y, k)
    s = figure("Scenes/ChallengeMap", 360, 306, 720) + glow(360, 60, 150, "#e08cff", .8) + figure("Icons/Boss/DuneKing", 360, 78, 160)
    return NIGHT, None, s + "".join(lamp(x, y, k) for x, y, k in ((360, 176, .8), (266, 276, 1.0), (454, 276, 1.0), (206, 388, 1.2), (514, 388, 1.2)))


def DailyBonus():
    """He hands over what he has brought. On the sheet at the left stands the day."""
    sheet = rect(-34, 40, 246, 232, 18, "#5c2a16", 'fill-opacity=".3"') + solid(box(-36, 28, 246, 234, 18), CREAM, 6, shade=False) + path("M-33 46Q-33 31 -18 31H192Q207 31 207 46V100H-33Z", RED[1]) + line("M-33 100H207", RED[3], 5)
    sheet += "".join(rect(x, 12, 16, 38, 8, "#fff4d8", 'stroke="#8a4208" stroke-width="5"') for x in (22, 136))
    hills = path("M-80 262Q60 190 240 250Q420 196 590 248Q720 208 810 246V350H-80Z", "#7cc860") + path("M-80 300Q140 236 380 288Q600 246 810 296V350H-80Z", paint(lin(0, 250, 0, 340, "0 #a4e474, 1 #56b04c")))
    arm = lambda way: line(way, GOLD[3], 25) + line(way, GOLD[1], 14)
    sun = arm("M360 214Q404 262 470 246") + figure("Emblems/DailyBonus", 366, 162, 286) + parcel(520, 234, 104, 88, RED, GOLD, 5) + arm("M444 190Q466 198 478 206")
    s = glow(366, 160, 330, "#fffbd0", 1) + rays(366, 160, 16, "#fff", .28, 560) + cloud(596, 70, 1.1) + cloud(270, 60, .7) + hills
    return "0 #4c9cf0, .5 #ffc07c, 1 #fff0b0", None, s + sheet + who("chick", 690, .98, (-78, -132), (66, -138), y=318, tilt=-8, look=(-9, 0), belly="#fffbe0") + coin(600, 312, 18, -14) + alive(366, 300, sun)


def DailyBonusChange():
    back = lambda x, y, turn=0.0: at(solid(box(-44, -58, 88, 116, 13), GREEN, 6) + rect(-32, -46, 64, 92, 8, "none", 'stroke="#fff" stroke-opacity=".55" stroke-width="4"') + path(star(0, 2, 24, .5, 5, 5), "#fff", 'fill-opacity=".9"'), x, y, 1, turn)
    s = glow(460, 200, 290, "#fff", .6) + solid("M250 392H720V470H220Z", WOOD, 8) + "".join(back(330 + i * 104, 98 + j * 126, (i * 7 + j * 5) % 9 - 4) for j in range(3) for i in range(3))
    return "0 #2c1a5c, 1 #8a4ab4", PLANKS, s + dashes("M680 60L700 40M684 100H712") + back(650, 300, 18) + who("monkey", 138, 1.42, (-52, -42), (84, -120), vest(RED), tilt=6) + back(266, 268, -16)


def LuckySpin():
    colours = (RED, GOLD, PURPLE, GREEN, ORANGE, PINK, BLUE, TEAL)
    arc = lambda i, r: f"{430 + r * math.cos(math.pi * i / 4):.0f} {220 + r * math.sin(math.pi * i / 4):.0f}"
    s = glow(430, 220, 330, "#fff6c0", .8) + solid("M380 380H480L520 452H340Z", WOOD, 7) + solid(disc(430, 220, 196), GOLD, 8) + "".join(path(f"M430 220L{arc(i, 180)}A180 180 0 0 1 {arc(i + 1, 180)}Z", c[1], f'stroke="{c[2]}" stroke-width="3"') for i, c in enumerate(colours))
    s += circle(430, 220, 116, "#2c1a5c", 'fill-opacity=".25"') + at(animal("hamster", (-64, -26), (66, -100), tilt=12, belly="#fff6e8"), 430, 316, .98, 6) + dashes("M326 330L300 350M322 294L290 300M352 352L338 380")
    return DUSK, EVENING, s + swing(430, 220, 222, -160, -110, width=9) + swing(430, 220, 222, -20, 30, width=9) + solid("M402 -4H458L430 58Z", RED, 6) + figure("Icons/Coins2", 110, 370, 170) + thing("StarterPack", 646, 382, 120, 6)


def LevelGifts():
    s = rays(420, 200, 18, "#fffbe0", .35, 460) + glow(440, 200, 230, "#fffbe0", 1) + figure("Emblems/LevelGifts", 440, 214, 360)
    s += figure("Emblems/Streak", 440, 76, 130, -4) + parcel(600, 430, 96, 80, RED, GOLD, 5) + parcel(320, 436, 84, 66, PURPLE, GOLD, -4)
    return GLOW, MEADOW, s + lively_pip(150, 306, 240, 8) + swing(300, 250, 170, 230, 280) + sparkles(7, 10, "#fff", (320, 20, 250, 200), 9, 20)


# ---- What the hamster sells

def StarterPack():
    s = glow(430, 200, 260, "#fffbe0", .9) + figure("Emblems/StarterPack", 442, 250, 330) + figure("Icons/Coins2", 640, 370, 150) + marble(560, 60, 34, BALLS["red"], "heart") + marble(350, 56, 30, BALLS["blue"], "drop") + swing(450, 170, 130, 200, 250) + swing(450, 170, 130, 290, 340)
    return DAY, MEADOW, s + lively("hamster", 170, 1.5, (-52, -42), (80, -136), vest(RED), tilt=8, holds=marble(292, 220, 32, BALLS["yellow"], "star"))


def WeekendPack():
    sea = rect(0, 190, 720, 130, 0, paint(lin(0, 190, 0, 320, "0 #1f8cd0, 1 #8af0e8"))) + dashes("M40 214h60M230 232h80M560 216h80", width=6)
    s = glow(600, 76, 140, "#fffbe0") + circle(600, 76, 44, "#fff6b0") + sea + path("M0 316Q200 276 420 306T720 296V470H0Z", paint(lin(0, 290, 0, 460, "0 #fff0c4, 1 #eec488"))) + palm(76, 330, 190, 20, 1.2)
    s += figure("Emblems/WeekendPack", 330, 170, 330, -6) + shade(330, 430, 200, 16)
    chair = line("M196 300L268 400H430M236 430L300 356M420 430L400 400", WOOD[3], 26) + line("M196 300L268 400H430M236 430L300 356M420 430L400 400", WOOD[1], 14) + line("M200 296L272 384H420", RED[1], 22) + line("M200 296L272 384H420", "#fff", 6, 'stroke-dasharray="16 26"')
    return DAY, None, s + chair + alive(286, 392, at(animal("hamster", (-40, -30), (44, -34), sit=True, belly="#fff6e8", tilt=-6), 286, 392, 1.06, -14) + solid(box(234, 238, 84, 22, 11), DARK, 4)) + figure("Icons/ChestGold", 530, 368, 170) + dashes("M350 130h24l-24 26h24", "M392 92h18l-18 20h18", width=6)


def stall(sky_of, ground, around, trim):
    n = 7
    s = around + solid(box(200, 130, 20, 300, 5), WOOD, 5) + solid(box(604, 130, 20, 300, 5), WOOD, 5) + rect(220, 110, 384, 250, 0, paint(lin(0, 110, 0, 360, "0 #5c2a16, 1 #a8603a")))
    s += at(animal("hamster", (-62, -34), (80, -104), clothes=apron("#fff"), belly="#fff6e8", look=(9, -4)), 400, 376, 1.2) + parcel(500, 232, 74, 54, trim, GOLD, 6)
    s += "".join(path(f"M{184 + 65 * i} 118L{206 + 59 * i} 34H{206 + 59 * (i + 1)}L{184 + 65 * (i + 1)} 118a32 26 0 0 1 -65 0Z", (trim[1], "#fffaf0")[i % 2], f'stroke="{trim[3]}" stroke-width="6" stroke-linejoin="round"') for i in range(n))
    s += solid(box(176, 346, 472, 96, 14), WOOD, 7) + line("M184 392H640", WOOD[3], 5, 'stroke-opacity=".5"') + figure("Icons/ChestGold", 262, 306, 110) + figure("Icons/Coins2", 560, 312, 110) + alive(116, 236, figure("Emblems/SuperSale", 116, 300, 150, -8))
    return sky_of, ground, s


def SuperSaleSpring():
    blossom = "".join(flower(x, y, r, c, 5) for x, y, r, c in ((52, 60, 22, PINK), (110, 120, 17, CREAM), (28, 150, 15, PINK), (668, 70, 24, PINK), (690, 160, 17, CREAM), (660, 240, 14, PINK), (690, 380, 18, PINK), (40, 410, 18, CREAM)))
    return stall(DAY, MEADOW, blossom, PINK)


def SuperSaleSummer():
    return stall("0 #2f9cf0, .6 #8adcff, 1 #fff0c8", SAND, glow(80, 70, 170, "#fffbe0") + circle(80, 70, 44, "#fff6b0") + palm(690, 430, 230, -26, 1.3), BLUE)


def SuperSaleAutumn():
    leaf = lambda x, y, t, c: at(big_leaf(0, 30, 0, .55, c), x, y, 1, t)
    fall = "".join(leaf(x, y, t, c) for x, y, t, c in ((50, 60, 40, ORANGE), (130, 150, -60, RED), (40, 220, 100, GOLD), (680, 60, -30, RED), (660, 180, 70, ORANGE), (694, 300, 150, GOLD)))
    return stall("0 #f08c3c, .6 #ffc878, 1 #fff0c0", ("#d8a04c", "#b8783c"), fall, ORANGE)


def SuperSaleWinter():
    return stall("0 #3c6cc0, .6 #a8d4ff, 1 #eefaff", SNOWY, pine(60, 400, 1.6) + pine(684, 410, 1.5) + dots(8, 70, "#fff", (0, 0, 720, 420), 3, 8, 1), RED)


def PiggyBank():
    s = rays(410, 230, 18, "#fff", .3, 460) + glow(410, 250, 260, "#ffe0f0", .9) + alive(410, 410, figure("Emblems/PiggyBank", 410, 268, 350) + circle(410, 290, 60, "#fff", 'fill-opacity=".25"') + heap(410, 330, 130, 4))
    return "0 #c45ca8, .6 #ffa8c8, 1 #fff0d8", PLANKS, s + "".join(coin(x, y, r, t) for x, y, r, t in ((380, 96, 30, 10), (352, 38, 24, -20), (430, 34, 20, 30))) + dashes("M336 90V66M414 84V62") + who("hamster", 118, 1.22, (-52, -42), (84, -138), scarf(BLUE), tilt=4, look=(9, -6)) + coin(226, 256, 27, 12) + figure("Icons/Coins3", 640, 376, 140)


def MaxedOut():
    burst = "".join(coin(360 + r * math.cos(a), 190 + r * .62 * math.sin(a), 16 + i % 4 * 5, i * 37) for i, (a, r) in enumerate((2 * math.pi * i / 22 + i % 3 * .12, 170 + i % 5 * 38) for i in range(22)))
    return "0 #7c2c9c, .5 #f06ca0, 1 #ffd88c", PLANKS, rays(360, 230, 22, "#fffbe0", .45, 480) + glow(360, 210, 280, "#fff6b0", 1) + burst + alive(360, 410, figure("Emblems/MaxedOut", 360, 250, 340)) + dashes("M214 330L170 352M506 330L550 352")


def ThankYou():
    s = rays(440, 230, 18, "#fff", .35, 470) + glow(440, 230, 260, "#fffbe0", 1) + bush(40, 404, 1.4, PINK) + bush(690, 406, 1.5, GOLD) + shade(450, 424, 150, 15)
    s += icon_of("Booster/Hammer", 376, 150, 110, -20) + icon_of("Booster/TNT", 528, 146, 104, 16) + icon_of("Booster/Bomb", 454, 122, 118, 4) + icon_of("Shop", 450, 286, 300) + icon_of("Coins2", 620, 378, 120)
    return DAY, MEADOW, s + icon_of("Heart", 262, 96, 74, -14) + icon_of("Heart", 320, 44, 46, 10) + lively("hamster", 176, 1.42, (-64, -136), (78, -110), vest(RED), tilt=8)


def icon_of(name, x, y, width, turn=0.0):
    return figure("Icons/" + name, x, y, width, turn)


# ---- Offers with Pip

def OfferLevelClear():
    s = bush(650, 402, 1.7, PINK) + glow(470, 180, 230, "#fffbe0", .9) + figure("Emblems/OfferLevelClear", 476, 236, 380)
    mallet = at(solid(box(-9, -10, 18, 120, 8), WOOD, 5) + solid(box(-48, -52, 96, 52, 14), WOOD, 6), 318, 128, .9, 50)
    return DAY, MEADOW, s + lively_pip(160, 314, 240, 8, mallet) + swing(300, 230, 140, 200, 250) + dashes("M376 96L356 72M400 84L396 54M352 126L322 118")


def OfferDontGiveUp():
    s = glow(380, 190, 280, "#fff0c0", .9) + bush(54, 404, 1.6, GOLD) + bush(680, 408, 1.5, PINK) + who("bear", 210, 1.55, (-52, -42), (92, -72), vest(RED), tilt=12) + lively_pip(470, 318, 230, 24) + figure("Icons/Heart", 600, 110, 100, 12) + figure("Icons/Heart", 520, 64, 60, -10)
    return GLOW, MEADOW, s + dashes("M384 420L366 444M560 432L586 448")


def WelcomeBack():
    door = solid("M400 440V190Q400 90 500 90T600 190V440Z", WOOD, 8) + path("M420 440V196Q420 112 500 112T580 196V440Z", "#fff0a8") + glow(500, 280, 190, "#fff6c0", 1)
    s = rect(320, 20, 480, 430, 0, paint(lin(0, 20, 0, 440, "0 #ffe0a8, 1 #f0a860"))) + solid("M290 60L560 -60L840 60Z", RED, 8) + cloud(40, 80, 1.1) + door + who("rabbit", 470, .8, (-70, -138), (70, -138), scarf(RED), y=400) + who("frog", 546, .86, (-68, -138), (68, -138), scarf(BLUE), y=430)
    return DAY, MEADOW, s + who("bear", 652, 1.0, (-68, -138), (50, -40), vest(GREEN), y=440, tilt=-8) + line("M352 120Q310 130 306 170", WOOD[3], 9) + figure("Emblems/WelcomeBack", 300, 200, 120, 16) + dashes("M222 168L200 156M226 214H198M372 150L390 134") + lively_pip(150, 324, 220, 8)


def PurchaseBonus():
    s = cloud(20, 90, 1.2) + cloud(690, 70, 1.1) + bush(744, 412, 1.5, PINK) + bush(-36, 408, 1.4, GOLD) + glow(430, 200, 270, "#fffbe0", .8) + figure("Emblems/PurchaseBonus", 440, 290, 340) + parcel(424, 196, 120, 84, RED, GOLD, -4) + parcel(520, 200, 92, 66, PURPLE, GOLD, 6) + parcel(462, 118, 96, 62, GREEN, GOLD, 3)
    return DAY, PLANKS, s + lively("hamster", 196, 1.4, (-52, -42), (74, -172), scarf(RED), tilt=8, look=(10, -8)) + dashes("M70 250H30M80 300H24M70 350H36")


def OfferProgress():
    way = path("M-10 470Q180 440 300 350T560 190Q640 120 730 90L800 76V470Z", paint(lin(0, 90, 0, 460, "0 #9ce070, 1 #3c9c54"))) + line("M120 440Q280 390 380 300T640 140", "#fff6c8", 9, 'stroke-dasharray="3 26"')
    flag = lambda x, y, k, c: at(line("M0 0V-110", WOOD[3], 17) + line("M0 0V-110", WOOD[0], 8) + solid("M6 -110Q40 -92 78 -108V-50Q40 -34 6 -52Z", c, 5), x, y, k)
    return DAY, None, cloud(130, 80, 1.3) + cloud(380, 60, .9) + way + flag(214, 410, .9, GREEN) + flag(352, 330, 1.0, ORANGE) + glow(640, 110, 190, "#fffbe0", .9) + lively_pip(530, 168, 190, 6, flag(612, 196, 1.35, RED)) + who("reindeer", 84, .98, (-52, -42), (52, -42), scarf(RED), tilt=4, look=(9, -6))


def PickOne():
    glass = solid(box(286, 24, 360, 420, 26), PURPLE, 8) + rect(314, 56, 304, 250, 16, paint(lin(0, 56, 0, 306, "0 #2c1a5c, 1 #7c4cc0"))) + solid(box(300, 308, 332, 30, 8), GOLD, 5)
    claw = line("M466 56V112", SILVER[3], 15) + line("M466 56V112", SILVER[0], 6) + line("M460 122C416 130 412 176 436 194M472 122C516 130 520 176 496 194", SILVER[3], 19) + line("M460 122C416 130 412 176 436 194M472 122C516 130 520 176 496 194", SILVER[1], 9) + solid(disc(466, 120, 20), SILVER, 5)
    s = glow(466, 190, 260, "#e0b8ff", .8) + glass + parcel(382, 304, 84, 68, GREEN, GOLD) + parcel(552, 304, 86, 74, ORANGE, GOLD) + parcel(466, 252, 80, 62, RED, GOLD) + claw + line("M320 70V290", "#fff", 9, 'stroke-opacity=".3"')
    return DUSK, PLANKS, s + solid(box(420, 360, 92, 52, 12), DARK, 5) + line("M346 404L336 356", GREY[3], 15) + line("M346 404L336 356", GREY[0], 7) + ball(334, 346, 20, RED, 5) + lively("monkey", 196, 1.42, (-52, -42), (92, -56), vest(GOLD), tilt=2, look=(10, -7))


def ComboPack():
    s = glow(400, 170, 260, "#fffbe0", .9) + bush(660, 404, 1.7, PINK) + bush(56, 404, 1.5, GOLD) + who("reindeer", 360, 1.2, (-76, -170), (76, -170), scarf(RED), y=438)
    return GLOW, MEADOW, s + alive(362, 192, parcel(362, 190, 190, 62, ORANGE, RED, -3) + parcel(372, 130, 140, 54, GREEN, GOLD, 4) + parcel(360, 78, 98, 46, PURPLE, GOLD, -6)) + swing(360, 110, 160, 150, 205) + swing(360, 110, 160, -25, 30)


def Endless():
    wagon = lambda x, c: solid(box(x - 62, 300, 124, 76, 10), c, 6) + "".join(solid(disc(x + d, 392, 21), RED, 5) + circle(x + d, 392, 7, GOLD[0]) for d in (-34, 34))
    s = hills_wide(("#9ce08c", "#5cb45c"), 250) + cloud(130, 70, 1.2) + cloud(420, 50, .9) + line("M-80 420H800", WOOD[3], 12) + "".join(line(f"M{x} 412V436", WOOD[1], 14) for x in range(-64, 800, 56)) + pine(744, 404, 1.3, False) + bush(-30, 404, 1.2, PINK)
    s += line("M90 372H560", INK, 10) + wagon(82, PURPLE) + parcel(82, 304, 84, 64, GREEN, GOLD) + wagon(228, ORANGE) + parcel(228, 304, 92, 80, RED, GOLD) + wagon(374, TEAL) + figure("Icons/ChestGold", 374, 254, 130)
    return DAY, MEADOW, s + cloud(600, 60, .8, "#fff", 1) + cloud(648, 104, .5, "#fff", 1) + alive(560, 420, figure("Emblems/Endless", 560, 286, 290))


def Endless2():
    """He climbs down to the next bundle."""
    rail = lambda x: line(f"M{x} -10V460", WOOD[3], 30) + line(f"M{x} -10V460", WOOD[1], 18)
    rungs = "".join(line(f"M180 {y}H550", GOLD[3], 24) + line(f"M180 {y}H550", GOLD[1], 13) for y in (130, 262, 394))
    s = cloud(20, 90, 1.2) + cloud(690, 70, 1.1) + bush(-10, 404, 1.5, PINK) + bush(716, 408, 1.7, GOLD) + glow(400, 220, 300, "#fffbe0", .7) + rungs + rail(170) + rail(560)
    s += parcel(462, 120, 100, 62, PURPLE, GOLD) + parcel(462, 252, 112, 70, GREEN, GOLD) + parcel(440, 384, 136, 84, RED, GOLD)
    return DAY, MEADOW, s + alive(290, 262, at(animal("monkey", (-98, -112), (84, -34), clothes=vest(RED), belly="#fff0d8", tilt=10, look=(8, 8)), 290, 262, 1.2))


def DiscountPack():
    half = lambda d: solid(d, PAPER, 6)
    left, right = "M422 110H540L522 156L548 200L520 248L542 292H422Z", "M582 110H710V292H584L562 248L590 200L564 156Z"
    s = figure("Icons/Gift", 46, 376, 130, -4) + glow(560, 190, 270, "#fffbe0", .9) + group(half(left) + figure("Icons/Coins2", 474, 200, 100), "rotate(-5 480 200)") + group(half(right) + figure("Icons/Coins", 650, 202, 96), "rotate(6 640 200)")
    return "0 #2c9c9c, .6 #a8ecd8, 1 #fff6d0", PLANKS, s + figure("Emblems/DiscountPack", 548, 314, 200) + lively("hamster", 316, 1.5, (-52, -42), (92, -38), apron("#fff"), tilt=8, look=(10, 2)) + sparkles(4, 7, "#fff", (420, 30, 300, 60), 9, 18)


def OfferAllInOne():
    s = glow(360, 230, 270, "#fffbe0", .9) + who("frog", 118, 1.38, (-52, -42), (86, -96), scarf(RED), tilt=8) + who("rabbit", 604, 1.28, (-88, -100), (52, -42), scarf(BLUE), tilt=-8)
    knot = "M250 250Q360 200 476 250M340 232C300 160 250 200 352 232C440 160 480 200 366 232M352 232L316 300M364 232L402 300"
    return GLOW, MEADOW, s + parcel(290, 424, 150, 140, GREEN, RED) + parcel(432, 424, 150, 140, ORANGE, RED) + line(knot, RED[3], 23) + line(knot, RED[1], 12) + alive(360, 36, figure("Emblems/OfferAllInOne", 360, 92, 130))


def PromotionPack():
    s = dots(5, 30, "#fff", (0, 0, 720, 300), 2, 5) + path("M420 -20L240 460H620Z", "#fff6c0", 'fill-opacity=".22"') + glow(440, 210, 230, "#c88cff", .8) + figure("Emblems/PromotionPack", 452, 322, 280)
    s += parcel(440, 226, 90, 70, GREEN, GOLD, -10) + parcel(540, 150, 82, 62, ORANGE, GOLD, 14) + parcel(376, 124, 76, 58, RED, GOLD, -18) + figure("Icons/Coins", 630, 92, 76, 10) + sparkles(6, 12, "#fff6a0", (320, 20, 320, 230), 9, 22)
    return "0 #2c1050, .6 #7c2c8c, 1 #c8507c", PLANKS, s + lively("rabbit", 166, 1.4, (-52, -42), (80, -134), vest(RED), tilt=8, holds=line("M258 232L330 176", INK, 15) + line("M258 232L318 186", "#4a3c68", 7) + line("M320 184L330 176", "#fff", 9))


def DailyBonusAds():
    seat = lambda x, c: solid(f"M{x - 76} 470V280Q{x - 76} 216 {x} 216T{x + 76} 280V470Z", c, 7)
    s = path("M-80 -20L200 100H520L800 -20Z", "#fff", 'fill-opacity=".12"') + seat(-42, RED) + seat(762, RED) + solid(box(170, 24, 380, 176, 14), CREAM, 7, shade=False) + glow(360, 110, 280, "#bfe8ff", .6) + circle(360, 112, 50, PURPLE[1]) + path("M344 84V140L392 112Z", "#fff", 'stroke="#fff" stroke-width="8" stroke-linejoin="round"')
    s += seat(150, RED) + seat(360, RED) + seat(570, RED) + who("cat", 150, 1.16, (-50, -40), (66, -70), scarf(GOLD), y=446, tilt=10) + who("dog", 570, 1.16, (-66, -70), (50, -40), scarf(BLUE), y=446, tilt=-10)
    return "0 #1c1048, 1 #5c2c8c", None, s + alive(360, 440, figure("Emblems/DailyBonusAds", 360, 356, 170))


def Offer7DaysPack():
    s = glow(430, 180, 260, "#fffbe0", .8) + rect(-80, 400, 880, 70, 0, "#b8783c") + "".join(line(f"M{x} 0V400", "#e8b070", 5, 'stroke-opacity=".6"') for x in range(-40, 800, 80)) + figure("Emblems/Offer7DaysPack", 470, 196, 360)
    s += line("M380 176L330 170", SILVER[3], 22) + line("M380 176L330 170", SILVER[1], 12) + at(ball(0, 0, 34, ("#fff49a", "#ffd91f", "#f0a400", "#9a5800"), 5) + solid("M-30 -2L-56 8L-30 18Z", ORANGE, 4) + circle(-10, -6, 6, INK) + circle(-12, -8, 2, "#fff"), 308, 160) + parcel(210, 250, 78, 60, RED, GOLD, -16) + swing(300, 270, 120, 200, 250)
    return "0 #ffe0a8, 1 #f0b870", None, s + lively("koala", 140, 1.1, (-70, -138), (70, -138), scarf(GREEN), y=446, tilt=10, belly="#fff") + parcel(620, 440, 90, 70, GREEN, GOLD) + parcel(540, 446, 74, 56, PURPLE, GOLD)


def TeamGift():
    """One has his piece, the other his fork ready."""
    plate = lambda x, y: at(ellipse(0, 6, 48, 13, "#8c94b4") + ellipse(0, 2, 48, 13, "#fff") + solid("M-30 -2V-34L30 -22V-2Z", PINK, 4) + path("M-28 -34L28 -22V-14L-28 -24Z", "#fff"), x, y)
    fork = line("M504 372V330M492 300V322Q492 332 504 332T516 322V300M504 300V326", GREY[3], 12) + line("M504 372V330M492 300V322Q492 332 504 332T516 322V300M504 300V326", "#fff", 5)
    s = dots(6, 60, "#fff", (0, 0, 720, 220), 1.5, 4) + pine(60, 380, 1.6, False) + pine(668, 384, 1.7, False) + glow(360, 330, 300, "#ff9a2a", .8)
    s += who("bear", 146, 1.2, (-34, -36), (74, -52), scarf(BLUE), y=424, tilt=6, look=(10, 0)) + plate(238, 352) + figure("Emblems/TeamGift", 378, 264, 250) + lively("frog", 590, 1.1, (-78, -62), (52, -42), scarf(RED), y=424, tilt=-6, look=(-10, 2), holds=fork)
    return NIGHT, EVENING, s + at(flame(0, 0, .9), 360, 452) + line("M300 446L420 456M300 456L420 446", WOOD[3], 16) + sparkles(4, 8, "#ffe070", (250, 60, 230, 120), 8, 16)


def HardLevel():
    s = hills_wide(("#1c6458", "#0f4844"), 240) + foliage_wide() + glow(500, 200, 260, "#ff5a3c", .8) + figure("Icons/Boss/Thornback", 500, 230, 380)
    pan = at(solid("M-64 0Q-64 -54 0 -54T64 0Z", STEEL, 6) + line("M60 -12L124 -30", STEEL[3], 20) + line("M60 -12L124 -30", WOOD[1], 10), 170, 256, .86, -6)
    return "0 #2c1c48, .6 #7c2c4c, 1 #e8744c", ("#3c7c54", "#2c6444"), s + lively_pip(164, 320, 226, 4, pan) + dashes("M60 250L38 238M56 300H30")


def foliage_wide():
    return "".join(big_leaf(x, y, t, 1.3, ("#2a9a6a", "#14705a", "#0c4c48", "#06302e")) for x, y, t in ((-6, 110, 110), (726, 100, -110), (60, -10, 165), (660, -10, -165)))


def RemoveAds():
    s = dots(7, 40, "#fff", (0, 0, 720, 200), 1.5, 4) + circle(620, 84, 40, "#fff6c8") + line("M-100 340Q300 284 480 330", WOOD[3], 52) + line("M-100 338Q300 282 480 328", WOOD[1], 38) + big_leaf(-40, 318, 20, 1.1) + big_leaf(80, 300, -30, 1.0) + big_leaf(440, 314, 40, .9)
    s += alive(230, 318, at(animal("koala", (-30, -34), (34, -34), sit=True, belly="#fff", tilt=-14, asleep=True), 230, 318, 1.32, -8)) + line("M332 96h34l-34 38h34M392 44h26l-26 30h26", "#fff", 8)
    carton = solid(box(496, 316, 180, 124, 8), ("#f8d8a8", "#dca468", "#a8703c", "#5c3418"), 6) + solid("M496 318L456 276L560 290L586 318Z", ("#f8d8a8", "#dca468", "#a8703c", "#5c3418"), 5) + solid("M676 318L712 272L616 290L586 318Z", ("#f8d8a8", "#dca468", "#a8703c", "#5c3418"), 5)
    horn = at(solid(poly([(-50, -16), (-18, -16), (44, -56), (44, 56), (-18, 16), (-50, 16)], 7), RED, 6) + solid(ellipse_path(44, 0, 16, 58), CREAM, 5), 586, 268, 1, -70)
    return NIGHT, EVENING, s + horn + carton + line("M586 318V440", CREAM[3], 15, 'stroke-opacity=".6"')


def ellipse_path(x, y, rx, ry):
    return f"M{x - rx} {y}A{rx} {ry} 0 1 1 {x + rx} {y}A{rx} {ry} 0 1 1 {x - rx} {y}Z"


def travel(skyline, sky_of):
    s = skyline + lively("penguin", 230, 1.42, (-70, -138), (72, -70), scarf(RED), tilt=8, holds=figure("Emblems/OfferTravelDeal", 392, 364, 160))
    return sky_of, ("#b8c8d8", "#98acc4"), s


def OfferTravelDealParis():
    tower = "M560 20L574 20L590 190L640 434H600Q568 340 536 434H494L546 190Z"
    s = cloud(110, 80, 1.2, "#fff", .8) + glow(570, 160, 230, "#fff6c0", .9) + solid(tower, ("#ffd8a0", "#c88c5c", "#8c5438", "#4c2818"), 6) + line("M540 204H596M522 300H612M552 110H584", "#4c2818", 9) + "".join(rect(x, 434 - h, 62, h, 4, "#e8c8b0", 'stroke="#9c7860" stroke-width="4"') + path(f"M{x - 4} {434 - h}L{x + 12} {400 - h}H{x + 50}L{x + 66} {434 - h}Z", "#7c8cac") for x, h in ((20, 130), (90, 170), (650, 150)))
    return travel(s, "0 #5c5cb4, .55 #ff9cb0, 1 #ffe0b0")


def OfferTravelDealNewYork():
    s = glow(560, 120, 220, "#fff6c0", .8)
    for x, w, h, c in ((16, 70, 200, "#4c6ca8"), (92, 60, 290, "#3c5890"), (430, 66, 250, "#4c6ca8"), (504, 84, 380, "#5c80c0"), (596, 60, 280, "#3c5890"), (664, 60, 210, "#4c6ca8")):
        s += rect(x, 440 - h, w, h, 4, c, 'stroke="#1c2c5c" stroke-width="5"') + "".join(rect(x + 9 + a * 16, 456 - h + b * 26, 9, 13, 2, "#ffe07a", f'fill-opacity="{.95 if (a * 3 + b * 5 + x) % 4 else .25}"') for a in range(int((w - 12) / 16)) for b in range(int((h - 20) / 26)))
    return travel(s + solid("M528 62L546 -4L564 62Z", SILVER, 5), "0 #2c2c7c, .55 #c86ca0, 1 #ffc08c")


def SubScription():
    s = rays(440, 170, 20, "#fff6c0", .35, 480) + path("M0 470L250 470L330 -10H0Z", "#8a1c4c", 'fill-opacity=".35"') + solid("M300 470L370 398H520L610 470Z", RED, 6) + glow(446, 200, 240, "#fff6b0", 1) + figure("Emblems/SubScription", 446, 226, 370)
    return "0 #5c1c8c, .6 #b44ca8, 1 #ffc88c", ("#a83c5c", "#8c2c50"), s + lively("lion", 156, 1.46, (-52, -42), (88, -92), behind=cape(RED), tilt=8, holds=at(hat("crown"), 160, 176, 1.0)) + figure("Icons/Gem", 640, 366, 110, 10)


def FreeCoin():
    s = glow(440, 200, 260, "#fff6b0", 1) + figure("Emblems/FreeCoin", 430, 226, 350) + "".join(coin(x, y, r, t) for x, y, r, t in ((320, 330, 26, 10), (272, 372, 32, -20), (352, 392, 28, 30), (430, 408, 34, 0), (520, 396, 27, -30), (596, 372, 32, 14), (640, 420, 26, 40), (228, 420, 26, 0)))
    return "0 #4c2c9c, .6 #a86ce0, 1 #ffd8a8", PLANKS, s + lively("dog", 122, 1.25, (-70, -138), (72, -138), scarf(RED), tilt=10)


def DailyOfferAds():
    s = glow(460, 150, 240, "#fff6b0", 1) + figure("Emblems/DailyOfferAds", 468, 252, 370) + dashes("M376 60L350 36M468 30V4M566 60L592 36", width=9)
    return GLOW, MEADOW, s + shade(178, 442, 90, 14) + alive(178, 388, at(animal("dog", (-74, -142), (74, -142), clothes=scarf(BLUE), belly="#fff"), 178, 388, 1.4, -6)) + dashes("M120 420L108 446M178 426V452M236 418L248 444")


# ---- Stages, 736 wide: what a popup is about stands in their middle, on the ground 30 above the lower edge

def stage(name, high, above, far, near, shapes, front):
    """Shapes are drawn as on the lower 330 of it."""
    s = path("M0 236Q120 170 250 214Q360 168 490 212Q620 166 740 226V330H0Z", paint(lin(0, 170, 0, 300, f"0 {far[0]}, 1 {far[1]}"))) if far else ""
    s += path("M0 286Q368 226 736 286V330H0Z", paint(lin(0, 250, 0, 330, f"0 {near[0]}, 1 {near[1]}"))) + line("M0 289Q368 229 736 289", "#fff", 5, 'stroke-opacity=".35"') if near else ""
    s = rect(6, 6, 724, high - 12, 0, paint(lin(0, 0, 0, high - 30, above))) + group(shapes + s + (shade(368, 296, 130, 15) if high > 300 else "") + front, f"translate(0 {high - 330})")
    s = group(s, more=f'clip-path="{paint(clip(rect(6, 6, 724, high - 12, 40)))}"') + rect(6, 6, 724, high - 12, 40, "none", 'stroke="#a95528" stroke-width="9"')
    SCENES.part(name, 0, 0, 736, high, s, 'data-own="1"')


def row_of_balls(d, balls):
    """Some of the chain, on its track."""
    return line(d, "#7c4a2c", 46) + line(d, "#c88a50", 34) + "".join(marble(x, y, 19, BALLS[c], m) for x, y, c, m in balls)


def Stage():
    s = rays(368, 150, 20, "#fff", .3, 460) + glow(368, 150, 230, "#fffbe0", 1) + cloud(110, 76, 1.0) + cloud(640, 66, .9)
    chain = row_of_balls("M-20 258Q60 226 150 250", ((28, 243, "red", "heart"), (68, 238, "yellow", "star"), (108, 240, "green", "clover"))) + row_of_balls("M586 250Q676 226 756 258", ((628, 240, "blue", "drop"), (668, 238, "orange", "ring"), (708, 243, "purple", "crown")))
    front = bush(44, 318, 1.25, PINK) + bush(694, 318, 1.25, GOLD) + "".join(flower(x, y, r, c) for x, y, r, c in ((150, 304, 9, CREAM), (204, 314, 7, PINK), (560, 306, 9, PINK), (514, 314, 7, GOLD)))
    return "0 #4ca4f4, .6 #b4e6ff, 1 #fff6d0", ("#9cdc84", "#5cb46c"), ("#b4e86c", "#6cbc50"), s, chain + front


def StageLocked():
    post = lambda x: solid(box(x - 17, 150, 34, 160, 9), ROCK, 6) + at(flame(0, 0, .5), x, 150)
    s = dots(7, 50, "#fff", (0, 0, 736, 190), 1.5, 4) + circle(620, 66, 30, "#fff6d8") + rays(368, 150, 20, "#d8b8ff", .2, 460) + glow(368, 150, 230, "#c88cf4", .9)
    fence = "".join(line(f"M{x} 222V296", STEEL[3], 15) + line(f"M{x} 222V296", STEEL[1], 6) for x in (22, 62, 160, 200, 536, 576, 674, 714)) + "".join(line(f"M{a} 240H{b}", STEEL[3], 13) + line(f"M{a} 240H{b}", STEEL[0], 5) for a, b in ((-10, 210), (526, 750)))
    return "0 #1c1454, .55 #5c3c9c, 1 #c880b4", ("#5c5ca8", "#34407c"), ("#4c8c7c", "#2c5c60"), s, fence + post(112) + post(624) + bush(40, 326, 1.0, PINK) + bush(700, 326, 1.0, GOLD)


def StageRain():
    """For what one would rather not do. `Parts/PipRain` brings the rain."""
    s = glow(368, 170, 240, "#e8f4ff", .8) + cloud(120, 62, 1.5, "#c4d0ec", 1) + cloud(620, 58, 1.6, "#c4d0ec", 1) + cloud(368, 30, 1.3, "#d8e2f6", 1)
    puddle = lambda x, y, w: ellipse(x, y, w, w * .2, "#7cb4dc") + ellipse(x - w * .2, y - 2, w * .5, w * .08, "#fff", 'fill-opacity=".6"')
    return "0 #5470ac, .6 #94b0d8, 1 #dce4f0", ("#7cacac", "#4c8484"), ("#84b87c", "#4c8c68"), s, puddle(190, 304, 56) + puddle(560, 300, 48) + bush(40, 322, 1.2, None) + bush(698, 322, 1.2, None)


def StageNight():
    """For who sleeps."""
    s = dots(11, 70, "#fff", (0, -120, 736, 330), 1.5, 4) + glow(590, 74, 130, "#fff6c8", .9) + circle(590, 74, 40, "#fff6d8") + circle(576, 64, 8, "#ecdca8") + circle(602, 88, 10, "#ecdca8") + glow(368, 190, 220, "#7cb0f0", .7)
    front = pine(70, 300, 1.7, False) + pine(146, 288, 1.2, False) + pine(664, 300, 1.7, False) + pine(590, 290, 1.1, False) + "".join(glow(x, y, 16, "#f8ff9c", 1) + circle(x, y, 3.5, "#fcffd0") for x, y in ((210, 232), (250, 270), (508, 262), (540, 214), (190, 300)))
    return "0 #10164c, .55 #2c4c94, 1 #6c9ccc", ("#2c5c84", "#1c4068"), ("#3c8c78", "#22605c"), s, front


def StageParty():
    flags = lambda y, dip: line(f"M-10 {y}Q368 {y + dip * 2} 746 {y}", "#7c2c5c", 6) + "".join(solid(f"M{x - 20} {round(y + dip * 4 * (x / 736) * (1 - x / 736))}h40l-20 42Z", (RED, GOLD, GREEN, BLUE, PURPLE, ORANGE)[i % 6], 4, shade=False) for i, x in enumerate(range(30, 736, 56)))
    balloon = lambda x, y, c, k=1.0: at(line("M0 44Q-12 90 4 140", "#fff", 4) + solid("M0 44C-30 24 -34 -44 0 -44S30 24 0 44Z", c, 5) + ellipse(-10, -20, 6, 11, "#fff", 'fill-opacity=".7"'), x, y, k)
    s = rays(368, 130, 20, "#fff", .3, 520) + glow(368, 130, 250, "#fffbe0", .9) + flags(-92, 36)
    front = balloon(84, 120, BLUE, 1.1) + balloon(140, 176, GOLD, .9) + balloon(652, 120, GREEN, 1.1) + balloon(596, 180, RED, .9) + parcel(60, 316, 84, 66, PURPLE, GOLD, -4) + parcel(674, 316, 84, 66, ORANGE, RED, 5)
    return "0 #d84c9c, .55 #ff9cb8, 1 #ffe4b8", ("#ffb47c", "#f08c6c"), ("#9cdc70", "#5cb458"), s, front + sparkles(5, 12, "#fff", (170, -60, 400, 280), 7, 16)


def StageLightning():
    """The party of the lightning festival: at night."""
    bolt = lambda x, y, w, t: glow(x, y, w * .8, "#ffe27c", .8) + figure("Icons/Booster/Lightning", x, y, w, t)
    s = dots(23, 70, "#fff", (0, -110, 736, 320), 1.5, 4) + rays(368, 130, 20, "#c8a8ff", .22, 520) + glow(368, 130, 250, "#b48cff", .7)
    front = "".join(bolt(*each) for each in ((70, 40, 110, -14), (176, -34, 76, 10), (664, 40, 110, 14), (560, -34, 76, -10), (110, 214, 80, 12), (628, 214, 80, -12)))
    return "0 #120a3c, .55 #44288c, 1 #b468c8", ("#5c3c94", "#3c2470"), ("#3c6c7c", "#28485c"), s, front


def StageDanger():
    """The end of the track, which the balls must not reach."""
    s = rays(368, 150, 20, "#ffd070", .25, 520) + glow(368, 160, 260, "#ff8c3c", 1) + "".join(big_leaf(x, y, t, 1.5, ("#3c6c5c", "#24504c", "#163a40", "#0c2430")) for x, y, t in ((-10, 30, 110), (746, 20, -110), (40, -100, 150), (696, -100, -150)))
    track = "M-20 140Q60 250 190 262Q290 270 368 250"
    balls = "".join(marble(x, y, 27, BALLS[c], m) for x, y, c, m in ((14, 178, "green", "clover"), (54, 216, "red", "heart"), (104, 243, "yellow", "star"), (158, 257, "blue", "drop"), (212, 262, "purple", "crown")))
    return "0 #3c1c50, .55 #a83c4c, 1 #ffb05c", ("#7c3c54", "#542844"), ("#b47c54", "#7c4c44"), s, line(track, "#42201c", 76) + line(track, "#8c5434", 60) + line(track, "#6c3c28", 36) + balls


def StageShop():
    stripes = "".join(path(f"M{i * 92} -120H{(i + 1) * 92}V-56a46 36 0 0 1 -92 0Z", (RED[1], "#fffaf0")[i % 2], f'stroke="{RED[3]}" stroke-width="6"') for i in range(8))
    s = "".join(line(f"M{x} -120V260", "#c47c3c", 6, 'stroke-opacity=".35"') for x in range(46, 736, 92)) + rays(368, 110, 20, "#fff", .3, 520) + glow(368, 110, 250, "#fffbe0", 1) + stripes
    goods = figure("Icons/Coins2", 92, 196, 130) + figure("Icons/Gift", 650, 196, 120)
    return "0 #e8a054, .6 #ffd08c, 1 #fff0c0", None, None, s, solid(box(-20, 254, 776, 90, 10), WOOD, 7) + line("M0 278H736", WOOD[3], 5, 'stroke-opacity=".4"') + shade(368, 264, 130, 12) + goods


def StageWin():
    """A theatre: three stars hang above it."""
    fold = lambda x, w, d: solid(f"M{x} -90H{x + w}Q{x + w + d} 100 {x + w * .5 + d * 1.6:g} 300H{x}Z", RED, 5, shade=False) + line(f"M{x + w * .35:g} -80Q{x + w * .4 + d * .8:g} 110 {x + w * .3 + d * .9:g} 290M{x + w * .72:g} -80Q{x + w * .76 + d:g} 100 {x + w * .5 + d:g} 290", RED[2], 9)
    curtain = fold(-10, 84, -22) + solid("M-14 150Q30 176 66 150L60 176Q30 200 -14 178Z", GOLD, 4)
    beam = lambda x, to: path(f"M{x - 16} -90H{x + 16}L{to + 130} 290H{to - 130}Z", paint(lin(0, -90, 0, 290, "0 #fff6c0 .55, 1 #fff6c0 .06")))
    s = rays(368, 90, 22, "#fff", .14, 560) + glow(368, 90, 330, "#ffd86a", .85) + beam(150, 330) + beam(586, 406) + dots(3, 40, "#fff6c0", (90, -80, 560, 320), 1.5, 4)
    top = "".join(solid(f"M{i * 92 - 6} -90H{i * 92 + 98}Q{i * 92 + 92} -40 {i * 92 + 46} -36Q{i * 92} -40 {i * 92 - 6} -90Z", RED, 5) for i in range(8))
    return "0 #2c1468, .55 #8c3cb4, 1 #ffa87c", None, ("#e8a054", "#b4683a"), s, curtain + mirror(curtain, 368) + top + sparkles(8, 10, "#fff", (120, -40, 500, 240), 7, 16)


def StageField():
    """A stadium in the evening, everybody's eyes on the field."""
    stand = path("M-10 128Q368 196 746 128V300H-10Z", paint(lin(0, 130, 0, 280, "0 #7c50c4, 1 #43288c")))
    crowd = "".join(circle(x, 152 + 25 * row + 32 * (1 - ((x - 368) / 368) ** 2), 10, BALLS[colour][1])
                    for row in range(4) for x, colour in zip(range(-4 + 16 * (row % 2), 745, 32), ("red", "yellow", "green", "blue", "orange", "purple") * 4))
    beam = lambda x, to: path(f"M{x} 90L{to - 130} 290H{to + 130}Z", paint(lin(0, 90, 0, 290, "0 #fff2b0 .6, 1 #fff2b0 0")))  # buttons stand in the corners
    lines = line("M368 260V330M190 271L120 330M546 271L616 330", "#fff", 7, 'stroke-opacity=".45"')
    return "0 #24146c, .5 #7c3ca8, 1 #e8789c", None, ("#8cdc5c", "#3c9c48"), dots(5, 30, "#fff", (0, 90, 736, 60), 1.5, 3) + stand + group(crowd, more='opacity=".42"') + beam(-10, 270) + beam(746, 466), lines


def StageSea():
    """Deep water below the evening's last light, for whoever has something to catch."""
    wave = lambda y, colours: path(f"M-40 {y}" + "q40 -22 80 0t80 0" * 5 + "V340H-40Z", paint(lin(0, y, 0, y + 90, f"0 {colours[0]}, 1 {colours[1]}"))) + line(f"M-40 {y}" + "q40 -22 80 0t80 0" * 5, "#fff", 5, 'stroke-opacity=".4"')
    leap = at(fish(0, 0, .62, GOLD), 112, 158, 1, -30) + at(fish(0, 0, .5, PINK), 206, 176, 1, 20) + "".join(circle(x, y, r, "#d8f4ff") for x, y, r in ((152, 188, 6), (166, 170, 4), (70, 186, 5), (240, 186, 6)))
    s = circle(600, 172, 44, "#ffe89c") + glow(600, 172, 230, "#ffe08c", .8) + wave(196, ("#2ca8d8", "#1c7cc0")) + leap + wave(236, ("#1c84c8", "#145ca4"))
    return "0 #1c4ca4, .6 #3c94d8, 1 #ffc890", None, None, s, wave(282, ("#1464b0", "#0c3c84"))


def StageLamps():
    """Steps of a pyramid at night, for five lamps: 142 apart, each 32 higher."""
    s = dots(17, 70, "#fff", (0, -50, 736, 260), 1.5, 4) + glow(128, 28, 130, "#e8e0ff", .6) + circle(128, 28, 44, "#f4f0ff") + circle(112, 18, 8, "#d8d0f4") + circle(142, 42, 11, "#d8d0f4") + glow(652, 130, 260, "#ff9c6c", .55)
    s += path("M420 60L620 300H220Z", "#6c4088", 'fill-opacity=".7"') + path("M420 60L620 300H440Z", "#4c2c74", 'fill-opacity=".5"') + path("M236 150L340 300H132Z", "#6c4088", 'fill-opacity=".6"')
    steps = ""
    for i in range(5)[::-1]:
        x, y = 13 + 142 * i, 288 - 32 * i
        steps += solid(box(x, y, 142 + (i == 4) * 40, 340 - y, 4), ("#f8cc9c", "#d09878", "#8c5c70", "#4c2858"), 6, shade=False) + line(f"M{x + 30} {y + 66}H{x + 112}M{x + 70} {y + 66}V{y + 104}M{x + 20} {y + 104}H{x + 122}", "#4c2858", 5, 'stroke-opacity=".25"')
        steps += solid(box(x - 7, y - 4, 156 + (i == 4) * 40, 30, 8), ("#ffe9b8", "#f0b878", "#a86878", "#4c2858"), 5) + "".join((circle(x + 22 + 33 * j, y + 11, 6, "#2fb8b0", 'stroke="#14606c" stroke-width="3"'), path(f"M{x + 22 + 33 * j} {y + 3}l8 8l-8 8l-8 -8Z", "#e8584c", 'stroke="#7c2430" stroke-width="3" stroke-linejoin="round"'))[j % 2] for j in range(4))
    return "0 #0e0a38, .5 #4c3490, 1 #d0708c", None, None, s, steps


def StageFair():
    """A fairground in the evening, for a tall wheel."""
    def string(y, dip, n):
        at_x = lambda t: (round(-10 + 756 * t), round(y + dip * 4 * t * (1 - t)))
        d = "M" + "L".join(f"{x} {yy}" for x, yy in (at_x(i / 24) for i in range(25)))
        return line(d, "#1c1048", 6) + "".join(glow(x, yy + 14, 34, c, .9) + circle(x, yy + 14, 9, "#fffbe0", f'stroke="{c}" stroke-width="4"') for (x, yy), c in ((at_x((i + .5) / n), ("#ffd86a", "#ff8fd0", "#8fd0ff", "#b8ff9c")[i % 4]) for i in range(n)))

    def tent(x, y, k, colours):
        s = solid("M-120 0V-92H120V0Z", CREAM, 7) + "".join(path(f"M{-120 + i * 60} -92h30V0h-30Z", colours[1]) for i in range(4)) + solid("M0 -210L146 -86H-146Z", colours, 7)
        s += path("M0 -206L40 -90H-4Z M0 -206L-60 -90H-104Z M0 -206L126 -90H88Z", "#fff", 'fill-opacity=".55"') + line("M0 -210V-262", colours[3], 8) + path("M0 -262L54 -244L0 -226Z", GOLD[1], f'stroke="{GOLD[3]}" stroke-width="5" stroke-linejoin="round"')
        return at(s + path("M-30 0V-40Q-30 -70 0 -70T30 -40V0Z", "#3a1c5c"), x, y, k)

    s = dots(21, 110, "#fff", (0, -560, 736, 700), 1.5, 4) + rays(368, -200, 24, "#fff", .13, 900) + glow(368, -200, 470, "#ffb46a", .8) + string(-470, 46, 9) + string(-380, 70, 9)
    front = tent(92, 262, .95, RED) + tent(650, 258, .95, BLUE) + bush(30, 322, 1.1, PINK) + bush(712, 322, 1.1, GOLD)
    return "0 #1c1250, .5 #7c3c9c, 1 #ffa07c", ("#6c3c84", "#4c2c6c"), ("#7cbc6c", "#4c8c5c"), s, front


def camp():
    """A faint print on the team's pages, for lists that don't reach so far down."""
    tent = lambda x, k, c: at(solid("M0 -190L150 0H-150Z", c, 7) + path("M0 -120L44 0H-44Z", "#fff0a0"), x, 400, k)
    s = pine(60, 400, 2.0, False) + pine(150, 404, 1.4, False) + pine(780, 400, 2.0, False) + pine(690, 404, 1.5, False) + tent(250, .9, ORANGE) + tent(600, .9, BLUE)
    s += glow(420, 350, 170, "#ffb040", .9) + who("rabbit", 150, 1.05, (-52, -42), (66, -70), scarf(BLUE), y=424) + who("bear", 286, 1.15, (-52, -42), (66, -60), scarf(RED), y=430) + who("frog", 556, 1.15, (-66, -60), (52, -42), scarf(GOLD), y=430) + who("fox", 690, 1.05, (-66, -70), (52, -42), scarf(GREEN), y=424)
    s += line("M372 424L468 436M372 436L468 424", WOOD[1], 18) + at(flame(0, 0, 1.1), 420, 424)
    SCENES.part("Camp", 0, 0, 840, 450, group(s, more='opacity=".24"'), 'data-own="1"')


def duck_river():
    """One river for all: the pier where they wait, five lanes between buoys, the finish, and the pier with the medals."""
    w, h, first, lane, left, right, goal = 868, 1010, 74, 180, 116, 744, 676
    low = first + 5 * lane
    # The waves flow below all else, in a tile that repeats; the river only gives them their depth.
    tile, deep = (314, 2 * lane), "#1258b4"
    waves = rect(0, 0, *tile, 0, "#46b6ee")
    for x, y, size, strong in ((40, 34, 1, .5), (196, 66, .8, .35), (104, 112, 1.2, .45), (262, 140, .9, .4), (22, 186, .8, .35), (170, 214, 1.1, .5), (276, 262, 1, .35), (76, 282, .9, .45), (206, 326, .8, .4)):
        for left_ in (x, x - tile[0]):
            waves += line(f"M{left_:g} {y}q{16 * size:g} {-10 * size:g} {32 * size:g} 0t{32 * size:g} 0", "#fff", 6, f'stroke-opacity="{strong}"')
            waves += line(f"M{left_ + 20:g} {y + 14}h{40 * size:g}", deep, 5, 'stroke-opacity=".16"')
    SCENES.part("DuckWaves", 0, 0, *tile, waves, 'data-own="1"')
    s = rect(0, 0, w, h, 0, paint(lin(0, 50, 0, h, f"0 {deep} 0, .25 {deep} .12, 1 {deep} .72")))
    # The finish lies under water and shines through.
    s += "".join(rect(goal - 28 + a * 28, first - 14 + b * 28, 28, 28, 0, ("#fff", "#17305c")[(a + b) % 2], 'fill-opacity=".72"') for a in range(2) for b in range(33))
    for i in range(1, 5):
        y = first + i * lane
        s += line(f"M{left} {y}H{right}", "#0c4c94", 6, 'stroke-opacity=".5"')
        s += "".join(ellipse(x + 2, y + 9, 11, 5, "#0c4c94", 'fill-opacity=".35"') + solid(disc(x, y, 9.5), (RED, CREAM)[k % 2], 3.5, shade=False) for k, x in enumerate(range(left + 26, right - 8, 42)))
    # Both piers, and their posts.
    for x, side in ((0, left), (right, w - right)):
        edge = side if x == 0 else x
        s += rect(edge - 8 if x else edge, 40, 16, h, 0, "#0c3c7c", 'fill-opacity=".35"')
        s += rect(x, 40, side, h, 0, WOOD[1]) + "".join(rect(x, y, side, 5, 0, WOOD[2]) + rect(x, y + 5, side, 4, 0, WOOD[0], 'fill-opacity=".7"') for y in range(58, h, 45))
        s += line(f"M{edge} 40V{h}", WOOD[3], 9) + "".join(solid(box(edge - 13, y, 26, 46, 10), WOOD, 5) for y in range(first + lane - 24, low, lane))
    # The far bank with who looks on, and the near one.
    s += path(f"M0 0H{w}V50Q700 74 560 54T280 56T0 52Z", paint(lin(0, 0, 0, 70, "0 #b8ec7c, 1 #58b45c"))) + line(f"M{w} 50Q700 74 560 54T280 56T0 52", "#fff", 6, 'stroke-opacity=".75"')
    s += bush(60, 50, 1.0, PINK) + bush(800, 50, 1.1, GOLD) + bush(420, 44, .8, BLUE)
    s += path(f"M0 {h}V{low + 20}Q140 {low - 2} 300 {low + 16}T620 {low + 12}T{w} {low + 14}V{h}Z", paint(lin(0, low, 0, h, "0 #a4e070, 1 #4cac5c"))) + line(f"M0 {low + 20}Q140 {low - 2} 300 {low + 16}T620 {low + 12}T{w} {low + 14}", "#fff", 5, 'stroke-opacity=".5"')
    s += flower(90, low + 32, 9, PINK) + flower(440, low + 36, 9, GOLD) + flower(740, low + 34, 9, PINK)
    inside = paint(clip(rect(5, 5, w - 10, h - 10, 40)))
    SCENES.part("DuckRiver", 0, 0, w, h, group(s, more=f'clip-path="{inside}"') + rect(5, 5, w - 10, h - 10, 40, "none", 'stroke="#a95528" stroke-width="9"'), 'data-own="1"')
    # The player's lane lies in the sun.
    sun = rect(0, 4, 620, 172, 0, paint(lin(0, 0, 620, 0, "0 #ffffff .34, .6 #ffffff .2, 1 #ffffff .06"))) + line("M0 5H620M0 175H620", "#ffd83a", 10)
    SCENES.part("DuckLaneOwn", 0, 0, 620, 180, sun, 'data-own="1"')
    SCENES.part("DuckLane", 0, 0, 620, 180, rect(0, 0, 620, 180, 0, "#fff", 'fill-opacity=".02"'), 'data-own="1"')
    for rival, turn in enumerate((280, 110, 60, 320), 2):  # the player's own is yellow
        SCENES.part(f"Duck{rival}", 0, 0, 128, 128, hue(figure("Emblems/TopRacer", 64, 64, 128), turn), 'data-scale="1.6"')


def garlands():
    """What hangs below the title of a festival: its balls, or lightning."""
    w, h = 780, 130
    hang = lambda x: 14 + 300 * (x / w) * (1 - x / w)
    for name, what in (("GarlandBalls", None), ("GarlandLightning", "Icons/Booster/Lightning")):
        s = line(f"M0 14Q{w / 2:g} 164 {w} 14", "#5c2a16", 9) + line(f"M0 14Q{w / 2:g} 164 {w} 14", "#ffe9b0", 4)
        for i, (colour, mark) in enumerate((("red", "heart"), ("yellow", "star"), ("green", "clover"), ("purple", "crown"), ("orange", "ring"), ("blue", "drop"), ("red", "heart"), ("yellow", "star"), ("green", "clover"))):
            x = 50 + i * 85
            s += figure(what, x, hang(x) + 16, 62, (i % 3 - 1) * 12) if what else marble(x, hang(x) + 14, 24, BALLS[colour], mark)
        SCENES.part(name, 0, 0, w, h, s, 'data-own="1"')


def tint(name, w, h):
    """Light, hills and sparks in white and black: gives depth to whatever colour lies below."""
    inside, m = paint(clip(rect(0, 0, w, h, 24))), w / 2
    s = rays(m, h * .5, 18, "#fff", .2, w) + glow(m, h * .46, h * .62, "#fff", .75) + rect(0, 0, w, h, 0, paint(lin(0, 0, 0, h, "0 #1a0a3a 0, .55 #1a0a3a 0, 1 #1a0a3a .3")))
    s += path(f"M0 {h * .74:g}Q{w * .2:g} {h * .6:g} {w * .42:g} {h * .72:g}T{w:g} {h * .66:g}V{h}H0Z", "#1a0a3a", 'fill-opacity=".16"') + path(f"M0 {h * .86:g}Q{m:g} {h * .72:g} {w} {h * .86:g}V{h}H0Z", "#1a0a3a", 'fill-opacity=".2"')
    s += dots(5, 16, "#fff", (w * .05, h * .05, w * .9, h * .6), w * .006, w * .02, .7) + sparkles(9, 6, "#fff", (round(w * .08), round(h * .08), round(w * .84), round(h * .5)), w * .018, w * .04)
    SCENES.part(name, 0, 0, w, h, group(s, more=f'clip-path="{inside}"') + rect(3, 3, w - 6, h - 6, 21, "none", 'stroke="#fff" stroke-opacity=".4" stroke-width="5"'), 'data-own="1"')


def festive():
    """Light and colour behind whoever has won something: over the dark, round its middle."""
    rng, s = random.Random(4), circle(720, 1130, 900, paint(rad(720, 1130, 900, "0 #b45cff .85, .35 #7c3ad0 .6, .6 #4c2090 .34, .8 #2c1060 0")))
    for x, to, w, c in ((60, 560, 250, "#ffd86a"), (1380, 880, 250, "#ff8fd0"), (420, 300, 170, "#8fd0ff"), (1020, 1140, 170, "#b8ff9c")):
        s += path(f"M{x - 30} -40H{x + 30}L{to + w} 1900H{to - w}Z", paint(lin(0, 0, 0, 1900, f"0 {c} .42, .5 {c} .16, 1 {c} 0")))
    for _ in range(70):
        x, y, r, c = rng.uniform(0, 1440), rng.uniform(0, 2400), rng.uniform(14, 70), rng.choice(("#ffd86a", "#ff8fd0", "#8fd0ff", "#d8a8ff", "#ffffff"))
        k = min(1, abs(x - 720) / 560 + abs(y - 1130) / 1500)
        x = min(max(x, r + 4), 1436 - r)  # wide windows show the sides: none is cut there
        s += circle(round(x), round(y), round(r), c, f'fill-opacity="{.03 + .15 * k * rng.random():.3f}" stroke="{c}" stroke-opacity="{.22 * k:.2f}" stroke-width="4"')
    s += sparkles(12, 26, "#fff6c8", (30, 60, 320, 2200), 8, 24) + sparkles(13, 26, "#fff6c8", (1090, 60, 320, 2200), 8, 24)
    SCENES.part("Festive", 0, 0, 1440, 2400, s, 'data-own="1" data-scale="0.5"')


def duel_sides():
    """The marks of the balls, white: a duel's colours beside its scene, row by row."""
    marks = ("heart", "star", "drop", "crown"), ("clover", "ring", "heart", "star")
    s = "".join(at(MARKS[mark], 130 * row + 130 + 260 * i - 65, 130 + 240 * row, 3.6 + .5 * ((i + row) % 2), (-10, 12, 8, -12)[i]) for row, line in enumerate(marks) for i, mark in enumerate(line))
    SCENES.part("DuelSides", 0, 0, 1040, 480, s, 'data-scale="0.5"')


STAGES = {"Stage": (Stage, 330), "StageHigh": (Stage, 440), "StageSky": (Stage, 660), "StageLocked": (StageLocked, 330), "StageRain": (StageRain, 330), "StageNight": (StageNight, 330), "StageParty": (StageParty, 450), "StageLightning": (StageLightning, 450), "StageDanger": (StageDanger, 440), "StageShop": (StageShop, 440), "StageWin": (StageWin, 380), "StageField": (StageField, 230), "StageSea": (StageSea, 230), "StageFair": (StageFair, 868), "StageLamps": (StageLamps, 390)}
ALL = {f.__name__: f for f in (ArcheryArena, WeeklyContest, InstantShowdown, SpaceQuest, TopRacer, CollectItems, TeamChest, TeamChestLeague, UserLeague, MissionPass, Quest, WinStreak, Streak, ExtraShots, ChestChase,
                               Challenge, DailyBonus, DailyBonusChange, LuckySpin, LevelGifts, StarterPack, WeekendPack, SuperSaleSpring, SuperSaleSummer, SuperSaleAutumn, SuperSaleWinter, PiggyBank, MaxedOut, ThankYou,
                               OfferLevelClear, OfferDontGiveUp, WelcomeBack, PurchaseBonus, OfferProgress, PickOne, ComboPack, Endless, Endless2, DiscountPack, OfferAllInOne, PromotionPack, DailyBonusAds,
                               Offer7DaysPack, TeamGift, HardLevel, RemoveAds, OfferTravelDealParis, OfferTravelDealNewYork, SubScription, FreeCoin, DailyOfferAds)}
ALL["FestivalRed"] = lambda: Festival("red", "0 #2c0c48, .6 #8c2c6c, 1 #ff9c7c")
ALL["FestivalGreen"] = lambda: Festival("green", "0 #08304c, .6 #1c6c6c, 1 #a8dc8c")
ALL["FestivalBlue"] = lambda: Festival("blue", "0 #140c50, .6 #3c4cac, 1 #a8c8ff")
ALL["FestivalOrange"] = lambda: Festival("orange", "0 #20104c, .6 #7c3c7c, 1 #ffc07c")
ALL["FestivalPurple"] = lambda: Festival("purple", "0 #1c0c4c, .6 #5c2c9c, 1 #e0a0ff")
ALL["FestivalWhite"] = lambda: Festival("white", "0 #102048, .6 #3c6c9c, 1 #d0ecff")
ALL["FestivalLightning"] = lambda: Festival("lightning", "0 #100830, .6 #3c2c8c, 1 #ffb46c")

if __name__ == "__main__":
    for each in sys.argv[1:] or [*ALL, *STAGES, "Festive", "DuckRiver", "Tint", "Camp", "Garlands", "DuelSides"]:
        if each == "Festive":
            festive()
        elif each == "Garlands":
            garlands()
        elif each == "DuelSides":
            duel_sides()
        elif each == "Camp":
            camp()
        elif each == "Tint":
            tint("Tint", 270, 276)
            tint("TintWide", 736, 560)
        elif each == "DuckRiver":
            duck_river()
        elif each in STAGES:
            draw, high = STAGES[each]
            stage(each, high, *draw())
        else:
            frame(each, *ALL[each]())
