#!/usr/bin/env python3
"""Draws the emblems of events and offers: python3 assets/Art/make_event_emblems.py

The home shows them on a blue disc, so none is blue. Each has at most five shapes and three colours, and an outline unlike all others.
The piñata and its sweets have a script of their own, make_emblems.py.
"""
from make_card_kit import figure
from make_emblems import emblem
from make_icons import gloss, tube
from make_ui_kit import *

INK = "#3a1c24"
BLACK = ("#8a7aa8", "#4a3c68", "#2a2042", "#140c24")


def moved(shapes, x=0, y=0, turn=0, size=1.0):
    return group(shapes, f"translate({x:g} {y:g}) rotate({turn:g}) scale({size:g})")


def rod(x1, y1, x2, y2, width, colours, edge=4.5):
    return tube(f"M{x1:g} {y1:g}L{x2:g} {y2:g}", width, colours, edge)


def lock(x, y, r=9, colours=GOLD):
    return solid(box(x - r, y - r, 2 * r, 2.2 * r, r * .5), colours, 3.5, shade=False) + circle(x, y - r * .1, r * .28, colours[3]) + line(f"M{x} {y}v{r * .5:g}", colours[3], r * .3)


def eyes(x, y, apart, r=6.0, look=(1.5, 1)):
    s = ""
    for side in (-1, 1):
        s += circle(x + side * apart, y, r, "#fff", f'stroke="{INK}" stroke-width="2.5"') + circle(x + side * apart + look[0], y + look[1], r * .5, INK)
    return s


def contests():
    bow = "M84 14C118 44 118 84 50 112"
    arrow = rod(22, 104, 96, 30, 6, WOOD, 4) + solid("M84 20L112 14L106 42Z", GREY, 4) + solid("M10 100L28 82L34 94L46 98L28 116L24 104Z", GOLD, 4)
    emblem("ArcheryArena", line("M84 14L50 112", "#8a5c34", 8) + line("M84 14L50 112", "#fff3dc", 3.5) + tube(bow, 12, RED, 5) + arrow)
    cup = "M34 18H94V44C94 72 82 82 70 84V96H88V110H40V96H58V84C46 82 34 72 34 44Z"
    emblem("WeeklyContest", line("M34 28C8 24 10 62 42 66M94 28C120 24 118 62 86 66", GOLD[3], 17) + line("M34 28C8 24 10 62 42 66M94 28C120 24 118 62 86 66", GOLD[1], 8) + solid(cup, GOLD, 5) + path(star(64, 46, 19, .5, 5, 5), CREAM[1], f'stroke="{GOLD[2]}" stroke-width="3"') + gloss("M43 28V48", 6))
    v = "M34 46L48 80L60 46"
    s = "M94 52C88 42 70 46 72 56C74 66 94 62 94 74C92 86 72 84 68 76"
    emblem("InstantShowdown", solid(star(64, 63, 57, .78, 14, 3), GOLD, 5) + solid(disc(64, 63, 37), PURPLE, 3) + line(v + s, PURPLE[3], 17) + line(v + s, "#fff", 9))
    planet = solid(disc(64, 64, 36), ("#c8785c", "#8c4038", "#5a2028", "#2e0c18"), 5) + line("M36 52Q52 58 62 50T92 46M38 78Q56 70 70 78T94 76", "#ffb02a", 5) + gloss("M42 46Q47 37 56 34", 6, .7)
    emblem("SpaceQuest", planet + line("M31 66C12 78 6 90 18 92C40 94 88 72 108 52C122 38 112 32 97 40", GOLD[3], 16) + line("M31 66C12 78 6 90 18 92C40 94 88 72 108 52C122 38 112 32 97 40", GOLD[1], 7.5))
    duck = "M18 62C10 88 30 108 62 108C94 108 112 90 108 66C104 70 98 72 92 70C102 60 102 22 74 20C48 20 44 46 54 60C44 70 30 70 18 62Z"
    emblem("TopRacer", solid("M96 40L120 46Q118 58 96 58Z", ORANGE, 4) + solid(duck, ("#fff7a0", "#ffdc34", "#f0a010", "#7c4606"), 5) + line("M46 82Q62 98 82 84", "#b06a08", 5) + line("M52 36L98 38", INK, 8) + solid(disc(78, 40, 13), RED, 3) + circle(78, 40, 9, "#e8fbff") + circle(81, 41, 4.5, INK))
    net = "M14 36C14 78 34 92 50 92C68 92 84 72 84 34Z"
    balls = ball(34, 56, 14, RED, 3.5) + ball(64, 56, 14, PURPLE, 3.5) + ball(49, 74, 14, GOLD, 3.5)
    emblem("CollectItems", rod(78, 70, 112, 108, 9, WOOD) + solid(net, ("#d8f8a8", "#8fd85a", "#4aa83a", "#14591c"), 4, shade=False) + balls + line("M22 46L46 90M76 46L52 90M49 48V90", "#fff", 2.2, 'stroke-opacity=".6"') + ellipse(49, 34, 37, 13, "none", f'stroke="{GREEN[3]}" stroke-width="15"') + ellipse(49, 34, 37, 13, "none", f'stroke="{GREEN[1]}" stroke-width="7"'))
    chest = solid("M30 56C30 24 98 24 98 56Z", WOOD, 5) + solid(box(30, 56, 68, 40, 6), WOOD, 5) + line("M32 57H96", WOOD[3], 5) + lock(64, 62, 10)
    emblem("TeamChest", rod(10, 80, 118, 80, 8, GOLD, 4) + chest + solid(box(8, 72, 10, 16, 4), RED, 3, shade=False) + solid(box(110, 72, 10, 16, 4), RED, 3, shade=False))
    emblem("TeamChestLeague", solid("M64 10Q84 24 112 24Q114 86 64 116Q14 86 16 24Q44 24 64 10Z", RED, 6) + solid(star(64, 60, 30, .5, 5, 7), GOLD, 3) + gloss("M28 36Q30 62 42 82", 6, .6))
    ribbon = solid("M34 8L60 8L74 56L54 64Z", RED, 4) + solid("M94 8L68 8L54 56L74 64Z", RED, 4)
    emblem("UserLeague", ribbon + solid(disc(64, 80, 34), GOLD, 5) + circle(64, 80, 24, "none", f'stroke="{GOLD[2]}" stroke-width="4"') + path(star(64, 80, 18, .5, 5, 4), "#fff6c0"))


def tracks():
    ticket = "M12 42H116V56A9 9 0 0 0 116 74V88H12V74A9 9 0 0 0 12 56Z"
    emblem("MissionPass", moved(solid(ticket, PINK, 5) + line("M86 48V84", "#fff", 4, 'stroke-dasharray="1 9"') + path(star(48, 65, 19, .5, 5, 5), "#fff"), -6, 21, -14, .94))
    ray = "".join(moved(solid("M-5 -45L0 -61L5 -45Z", GOLD, 3, shade=False), 64, 64, 45 * i + 22) for i in range(8))
    for name, colours in (("Red", RED), ("Green", GREEN), ("Blue", BLUE), ("Orange", ORANGE)):
        spray = ray if name != "Orange" else ray.replace(GOLD[1], RED[1]).replace(GOLD[3], RED[3])
        emblem(f"Festival{name}", spray + ball(64, 64, 33, colours, 5) + path(star(66, 66, 16, .45, 5, 4), "#fff", 'fill-opacity=".92"'))
        emblem(f"Quest{name}", scroll() + ball(64, 62, 21, colours, 4))
    twice = line("M24 50L52 80M52 50L24 80", RED[3], 22) + line("M24 50L52 80M52 50L24 80", "#fff", 11) + line("M70 46C76 26 108 30 104 52C100 66 82 74 72 90H106", RED[3], 22) + line("M70 46C76 26 108 30 104 52C100 66 82 74 72 90H106", "#fff", 11)
    emblem("FestivalBundle", solid(star(64, 64, 58, .74, 12, 4), RED, 5) + twice)
    emblem("FestivalBundleLightning", solid("M74 6L12 74H52L46 122L116 52H72Z", GOLD, 5) + moved(twice.replace(RED[3], PURPLE[3]), 5, 4, 0, .92))
    for name, colours in (("Purple", PURPLE), ("White", ("#ffffff", "#f2f4fc", "#b9c2de", "#626d96"))):
        emblem(f"Quest{name}", scroll() + ball(64, 62, 21, colours, 4))
    for name in ("Bomb", "Lightning"):
        emblem(f"Quest{name}", scroll() + figure(f"Icons/Booster/{name}", 64, 62, 58))
    skin = "M64 8C30 8 16 32 20 54C24 74 44 88 52 92H76C84 88 104 74 108 54C112 32 98 8 64 8Z"
    emblem("WinStreak", line("M50 92L54 106M78 92L74 106", WOOD[3], 4) + solid(skin, RED, 5) + path("M64 10C44 22 46 74 58 91H70C82 74 84 22 64 10Z", "#fff6e8") + line("M64 10C44 22 46 74 58 91M64 10C84 22 82 74 70 91", RED[2], 2.5) + solid(box(50, 102, 28, 19, 6), WOOD, 4) + gloss("M31 40Q34 26 46 19", 6))
    crown = poly([(16, 38), (40, 58), (64, 20), (88, 58), (112, 38), (102, 100), (26, 100)], 5)
    emblem("Streak", solid(crown, GOLD, 6) + "".join(ball(x, y, 7, RED, 3.5) for x, y in ((16, 34), (64, 17), (112, 34))) + line("M30 88H98", GOLD[2], 6) + "".join(ball(x, 76, 5.5, c, 2.5) for x, c in ((44, GREEN), (64, RED), (84, GREEN))))
    dial = "M12 92A52 52 0 0 1 116 92Z"
    part = lambda a, b, colour: path(f"M64 90L{64 - 40 * math.cos(a):.1f} {90 - 40 * math.sin(a):.1f}A40 40 0 0 1 {64 - 40 * math.cos(b):.1f} {90 - 40 * math.sin(b):.1f}Z", colour)
    fields = "".join(part(math.pi * i / 5, math.pi * (i + 1) / 5, c) for i, c in enumerate((RED[1], ORANGE[1], "#ffdc34", "#a8dc3c", GREEN[1])))
    emblem("ExtraShots", solid(dial, CREAM, 6) + fields + path("M46 90A18 18 0 0 1 82 90Z", CREAM[1]) + line("M64 88L92 52", INK, 8) + solid(disc(64, 90, 10), RED, 4))
    runner = solid("M34 46C34 22 96 14 100 40Z", RED, 5) + solid("M34 46L100 40L104 78Q104 84 98 85L44 90Q38 90 37 84Z", RED, 5) + line("M36 48L100 42", GOLD[3], 11) + line("M36 48L100 42", GOLD[1], 5) + eyes(72, 33, 10, 7, (3, 1)) + lock(72, 56, 8)
    legs = line("M52 88L38 104L26 98M86 86L96 104L110 102", RED[3], 14) + line("M52 88L38 104L26 98M86 86L96 104L110 102", ORANGE[1], 6)
    emblem("ChestChase", line("M8 44H22M4 60H24M10 76H26", "#fff", 6, 'stroke-opacity=".9"') + legs + runner)


def scroll():
    roll = lambda y: solid(box(14, y, 100, 20, 10), WOOD, 4.5)
    return solid(box(26, 22, 76, 84, 2), CREAM, 4, shade=False) + roll(10) + roll(98)


def days():
    stairs = poly([(64, 30), (116, 110), (12, 110)], 5)
    emblem("Challenge", solid(stairs, PURPLE, 5) + line("M50 56H78M37 76H91M25 94H103", PURPLE[3], 4, 'stroke-opacity=".75"') + solid(star(64, 24, 20, .5, 5, 4), GOLD, 3.5))
    rays = "".join(moved(solid("M-9 -38L0 -57L9 -38Z", ORANGE, 4, shade=False), 64, 64, 36 * i) for i in range(10))
    face = ellipse(52, 58, 4.5, 6, INK) + ellipse(76, 58, 4.5, 6, INK) + line("M50 74Q64 88 78 74", INK, 5) + circle(44, 71, 5, "#ff7a5a", 'fill-opacity=".6"') + circle(84, 71, 5, "#ff7a5a", 'fill-opacity=".6"')
    emblem("DailyBonus", rays + solid(disc(64, 64, 36), ("#fff3a0", "#ffc92e", "#f59a1a", "#8a3a06"), 5) + face)
    query = "M50 50C50 30 82 32 80 50C79 62 66 62 66 76"
    emblem("DailyBonusChange", moved(solid(box(-33, -48, 66, 96, 12), GREEN, 6) + line(box(-24, -39, 48, 78, 7), "#fff", 3, 'stroke-opacity=".5"') + group(line(query + "M66 94v.1", GREEN[3], 19) + line(query + "M66 94v.1", "#fff", 10), "translate(-65 -63)"), 64, 64, 10))
    slices = "".join(path(f"M64 56L{64 + 42 * math.cos(math.pi * i / 4):.1f} {56 + 42 * math.sin(math.pi * i / 4):.1f}A42 42 0 0 1 {64 + 42 * math.cos(math.pi * (i + 1) / 4):.1f} {56 + 42 * math.sin(math.pi * (i + 1) / 4):.1f}Z", c[1]) for i, c in enumerate((RED, GOLD, PURPLE, GREEN, ORANGE, PINK, CREAM, TEAL)))
    emblem("LuckySpin", solid("M44 88H84L98 116H30Z", WOOD, 5) + circle(64, 56, 50, GOLD[3]) + circle(64, 56, 46, GOLD[1]) + slices + solid(disc(64, 56, 10), GOLD, 3.5) + solid("M54 2H74L64 24Z", RED, 4))
    leaf = lambda side: "".join(moved(solid("M0 0C-13 -6 -13 -22 0 -32C13 -22 13 -6 0 0Z", GREEN, 3.5), 64 + side * x, y, side * turn, .8) for x, y, turn in ((16, 112, 66), (37, 98, 34), (48, 76, 12), (48, 52, -10), (37, 31, -36)))
    emblem("LevelGifts", leaf(-1) + leaf(1) + solid(star(64, 62, 25, .5, 5, 6), GOLD, 4))
    emblem("Laurels", leaf(-1) + leaf(1))  # around a level's number


def sales():
    bag = solid("M26 52C26 16 102 16 102 52V104Q102 112 94 112H34Q26 112 26 104Z", GREEN, 5)
    emblem("StarterPack", line("M50 26C50 6 78 6 78 26", GREEN[3], 14) + line("M50 26C50 6 78 6 78 26", GREEN[2], 6) + solid(box(12, 66, 18, 36, 7), GREEN, 4.5) + solid(box(98, 66, 18, 36, 7), GREEN, 4.5) + bag + solid("M30 50Q64 66 98 50V34Q84 22 64 22T30 34Z", WOOD, 4) + solid(box(42, 74, 44, 30, 8), WOOD, 4) + solid(box(57, 50, 14, 18, 4), GOLD, 3, shade=False))
    shade = "M10 62C16 22 54 6 82 16C108 26 120 50 116 74Q106 60 93 67Q82 54 66 62Q52 50 38 62Q24 50 10 62Z"
    emblem("WeekendPack", rod(70, 40, 52, 116, 6, WOOD, 4) + solid(shade, ORANGE, 5) + path("M80 17C58 26 50 44 52 56Q58 56 66 62Q74 56 84 60C90 42 88 24 80 17Z", "#fff6e4") + line("M84 8L80 16", ORANGE[3], 8))
    tag = "M12 64L42 22Q45 18 50 18H108Q116 18 116 26V102Q116 110 108 110H50Q45 110 42 106Z"
    emblem("SuperSale", moved(solid(tag, RED, 6) + circle(36, 64, 8, CREAM[1], f'stroke="{RED[3]}" stroke-width="4"') + line("M62 86L96 42", "#fff", 9) + circle(64, 50, 8, "none", 'stroke="#fff" stroke-width="7"') + circle(94, 80, 8, "none", 'stroke="#fff" stroke-width="7"'), -2, 12, -8, .88))
    pig = "M22 66C20 40 42 28 66 28C80 28 92 32 99 42L114 44Q120 46 119 54L116 68Q112 74 104 74C102 82 98 88 92 92V106H76V98H50V106H34V92C26 86 22 78 22 66Z"
    emblem("PiggyBank", line("M22 62Q8 60 12 48", PINK[3], 6) + solid("M76 34L92 14L98 38Z", PINK, 4) + solid(pig, PINK, 5) + line("M50 38H72", PINK[3], 6) + circle(92, 54, 4.5, INK) + line("M110 56V64", PINK[3], 5) + gloss("M33 56Q36 44 45 40", 6))
    coin = lambda x, y, r=11: solid(disc(x, y, r), GOLD, 3.5) + circle(x, y, r * .5, GOLD[2])
    emblem("PiggyBankFull", line("M22 62Q8 60 12 48", PINK[3], 6) + coin(44, 24, 13) + coin(66, 16, 14) + solid("M76 34L92 14L98 38Z", PINK, 4) + solid(pig, PINK, 5) + line("M84 52Q91 44 98 52", INK, 5) + line("M110 56V64", PINK[3], 5) + coin(58, 66, 17))
    half = "M16 76L30 66L42 78L56 66L70 78L84 66L98 76L112 66C114 86 102 96 94 100V114H78V108H50V114H34V100C24 96 16 88 16 76Z"
    emblem("MaxedOut", "".join(coin(x, y) for x, y in ((64, 14), (40, 24), (88, 24), (24, 44), (104, 44), (52, 44), (76, 44), (64, 64))) + solid(half, PINK, 5) + gloss("M30 84Q33 92 40 96", 5))
    emblem("OfferLevelClear", rod(60, 30, 60, 116, 11, WOOD) + solid("M14 20H92L116 45L92 70H14Q10 45 14 20Z", WOOD, 6) + solid(star(58, 45, 20, .5, 5, 5), GOLD, 3.5))
    emblem("WelcomeBack", solid(disc(64, 104, 13), ORANGE, 4) + solid("M64 16C36 16 32 42 32 62C32 78 22 84 16 92Q14 100 22 100H106Q114 100 112 92C106 84 96 78 96 62C96 42 92 16 64 16Z", GOLD, 6) + solid(disc(64, 13, 9), RED, 4) + line("M28 86H100", GOLD[2], 5) + gloss("M46 36Q42 48 42 62", 7))
    cart = "M28 34H114L102 76H40Z"
    emblem("PurchaseBonus", solid(box(44, 14, 24, 28, 4), RED, 4) + solid(box(70, 20, 26, 22, 4), GOLD, 4) + line("M8 20H22L42 88H102", TEAL[3], 14) + line("M8 20H22L42 88H102", CREAM[1], 6) + solid(cart, TEAL, 5) + line("M52 44L56 68M72 44V68M92 44L88 68", "#fff", 5, 'stroke-opacity=".85"') + "".join(solid(disc(x, 106, 8), ORANGE, 4) for x in (50, 94)))
    emblem("OfferProgress", solid("M8 112C14 70 48 62 66 62S114 72 120 112Z", GREEN, 5) + rod(54, 16, 54, 78, 6, WOOD, 4) + solid("M58 14Q78 26 104 16V50Q80 60 58 48Z", RED, 5) + line("M28 100Q44 84 54 82", "#fff6c8", 5, 'stroke-dasharray="2 10"'))
    emblem("PickOne", solid(box(34, 74, 60, 40, 5), ORANGE, 5) + solid(box(57, 74, 14, 40, 1), RED, 2.5, shade=False) + line("M64 6V24", PURPLE[3], 13) + line("M64 6V24", PURPLE[0], 5) + line("M60 32C24 34 20 58 34 70M68 32C104 34 108 58 94 70", PURPLE[3], 17) + line("M60 32C24 34 20 58 34 70M68 32C104 34 108 58 94 70", PURPLE[1], 8) + solid(disc(64, 32, 16), PURPLE, 4.5))
    parcel = lambda x, y, w, h, colours, band: solid(box(x, y, w, h, 5), colours, 4.5) + solid(box(x + w / 2 - 5, y, 10, h, 1), band, 2, shade=False)
    emblem("ComboPack", parcel(14, 80, 100, 34, ORANGE, RED) + parcel(27, 48, 74, 30, GREEN, GOLD) + parcel(41, 20, 46, 26, RED, GOLD) + solid("M64 20C50 -2 36 14 64 20C78 -2 94 14 64 20Z", GOLD, 3, shade=False))


def chains():
    wheel = lambda x, y, r: solid(disc(x, y, r), RED, 4.5) + circle(x, y, r * .4, GOLD[0])
    engine = solid("M82 46L78 16H106L102 46Z", ORANGE, 4.5) + solid(box(50, 44, 66, 42, 12), GREEN, 5) + solid(box(16, 26, 46, 62, 7), GREEN, 5) + solid(box(27, 38, 24, 22, 4), CREAM, 3, shade=False) + solid(box(8, 14, 62, 14, 6), RED, 4)
    emblem("Endless", engine + wheel(32, 98, 14) + wheel(68, 101, 11) + wheel(98, 101, 11))
    rungs = "".join(rod(40, y, 88, y, 8, GOLD, 4) for y in (28, 52, 76, 100))
    emblem("Endless2", rungs + rod(36, 10, 36, 116, 11, WOOD) + rod(92, 10, 92, 116, 11, WOOD))
    handle = lambda x: circle(x, 96, 14, "none", f'stroke="{TEAL[3]}" stroke-width="19"') + circle(x, 96, 14, "none", f'stroke="{TEAL[1]}" stroke-width="10"')
    emblem("DiscountPack", solid("M34 8Q48 12 54 32L78 82L68 88L40 40Q30 24 34 8Z", SILVER, 4) + solid("M94 8Q80 12 74 32L50 82L60 88L88 40Q98 24 94 8Z", SILVER, 4) + handle(40) + handle(88) + solid(disc(64, 62, 6), GOLD, 3))
    cherry = lambda x, y: solid(disc(x, y, 24), RED, 5) + ellipse(x - 9, y - 10, 7, 5, "#fff", f'fill-opacity=".9" transform="rotate(-32 {x - 9} {y - 10})"')
    emblem("OfferAllInOne", line("M36 78C36 48 58 24 82 18C78 44 86 60 92 76", GREEN[3], 13) + line("M36 78C36 48 58 24 82 18C78 44 86 60 92 76", GREEN[1], 5) + solid("M80 18C60 -4 34 6 30 22C48 34 68 32 80 18Z", GREEN, 4.5) + cherry(36, 88) + cherry(92, 86))
    hat = "M38 22Q64 12 90 22L84 86Q64 94 44 86Z"
    emblem("PromotionPack", solid("M6 88Q64 112 122 88Q118 116 64 116Q10 116 6 88Z", BLACK, 5) + solid(hat, BLACK, 5) + solid("M42 66Q64 76 86 66L84 84Q64 93 44 84Z", RED, 2.5, shade=False) + solid(star(100, 26, 19, .45, 5, 3), GOLD, 3.5))
    corn = "".join(solid(disc(x, y, 14), CREAM, 4) for x, y in ((38, 36), (90, 36), (52, 22), (77, 21), (64, 38)))
    bucket = "M22 44H106L94 116H34Z"
    inside = paint(clip(path(bucket, "#000")))
    emblem("DailyBonusAds", corn + solid(bucket, RED, 5) + group("".join(path(f"M{64 + x * 1.16:g} 40L{64 + x * .84:g} 120H{64 + (x + 14) * .84:g}L{64 + (x + 14) * 1.16:g} 40Z", "#fff8ec") for x in (-33, -7, 19)), more=f'clip-path="{inside}"'))
    house = solid("M64 30L100 58V98Q100 102 96 102H32Q28 102 28 98V58Z", WOOD, 5) + solid("M64 6L120 52L108 66L64 32L20 66L8 52Z", RED, 4.5)
    cone = lambda x: line(f"M{x} 102V110", WOOD[3], 4) + solid(f"M{x} 108Q{x + 9} 114 {x} 124Q{x - 9} 114 {x} 108Z", GREEN, 3, shade=False)
    emblem("Offer7DaysPack", cone(48) + cone(80) + house + solid(disc(64, 72, 20), CREAM, 4, shade=False) + line("M64 60V72L74 76", INK, 5))
    cake = solid(box(16, 58, 96, 50, 10), PINK, 5) + path("M17 66Q17 59 26 59H102Q111 59 111 66V74Q104 86 96 76Q88 92 80 78Q72 90 64 78Q56 92 48 78Q40 88 32 76Q22 86 17 74Z", "#fff8f0") + line("M20 96H108", PINK[2], 5)
    candle = lambda x, c: solid(box(x - 5, 32, 10, 27, 3), c, 3.5, shade=False) + solid(f"M{x} 10Q{x + 10} 22 {x} 29Q{x - 10} 22 {x} 10Z", ORANGE, 2.5, shade=False)
    emblem("TeamGift", candle(36, GREEN) + candle(64, GOLD) + candle(92, PURPLE) + cake)


def extras():
    screen = solid(box(10, 30, 108, 74, 12), CREAM, 6)
    word = "M28 84L42 48L56 84M33 73H51M70 50V84H76C98 84 98 50 76 50Z"
    emblem("RemoveAds", screen + line(word, CREAM[3], 8) + line("M22 110L106 20", RED[3], 20) + line("M22 110L106 20", RED[1], 11))
    emblem("OfferTravelDeal", line("M46 36V20Q46 14 52 14H76Q82 14 82 20V36", ORANGE[3], 16) + line("M46 36V20Q46 14 52 14H76Q82 14 82 20V36", WOOD[1], 7) + solid(box(10, 34, 108, 76, 13), ORANGE, 6) + line("M32 38V106M96 38V106", WOOD[3], 9) + solid("M64 46L78 98H70L64 82L58 98H50Z", RED, 3, shade=False))
    seat = solid("M34 28Q64 8 94 28V78H34Z", GOLD, 5) + solid("M43 36Q64 22 85 36V72H43Z", PURPLE, 3) + solid(box(28, 72, 72, 22, 8), PURPLE, 5)
    emblem("SubScription", solid(poly([(46, 4), (56, 13), (64, 0), (72, 13), (82, 4), (79, 25), (49, 25)], 2), GOLD, 3.5) + line("M34 98V114M94 98V114", GOLD[3], 15) + line("M34 98V114M94 98V114", GOLD[1], 6) + seat + solid(box(14, 56, 20, 44, 9), GOLD, 4.5) + solid(box(94, 56, 20, 44, 9), GOLD, 4.5))
    emblem("FreeCoin", line("M44 8L62 32L88 6M36 108L28 118M92 108L100 118", PURPLE[3], 8) + solid(box(10, 30, 108, 78, 18), PURPLE, 6) + solid(box(22, 42, 68, 54, 13), CREAM, 3.5, shade=False) + solid(disc(56, 69, 18), GOLD, 4) + path(star(56, 69, 10, .5, 5, 2), GOLD[2]) + circle(104, 54, 5, GOLD[1]) + circle(104, 72, 5, GOLD[1]))
    spring = "M64 82C46 78 46 70 64 68C82 66 82 58 64 56"
    emblem("DailyOfferAds", solid("M24 78L4 58L18 52L40 74Z", TEAL, 4) + solid("M104 78L124 58L110 52L88 74Z", TEAL, 4) + line(spring, GOLD[3], 12) + line(spring, GOLD[1], 5) + ball(64, 34, 19, BLACK, 4.5) + line("M76 18Q84 6 92 12", WOOD[3], 6) + path(star(95, 12, 11, .45, 5, 2), GOLD[1], f'stroke="{ORANGE[3]}" stroke-width="3"') + solid(box(24, 76, 80, 40, 6), TEAL, 5) + path(star(64, 97, 14, .5, 5, 3), "#fff"))


def main():
    for family in (contests, tracks, days, sales, chains, extras):
        family()


if __name__ == "__main__":
    main()
