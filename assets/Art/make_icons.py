#!/usr/bin/env python3
"""Draws the icons: python3 assets/Art/make_icons.py

Two families share one square of 128 units. Signs are white, for coloured buttons; things have their
own colours and stand on anything.
"""
import math

from make_ui_kit import *

ICONS = sheet("Icons")
SIGN = paint(lin(0, 18, 0, 112, "0 #ffffff, .5 #ffffff, 1 #dfe4fb"))


def drop(w=128, h=128):
    """The shadow below a thing, as a filter for a picture of this size."""
    return paint(f'<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="{w}" height="{h}" color-interpolation-filters="sRGB">'
                 '<feGaussianBlur in="SourceAlpha" stdDeviation="2.4"/><feOffset dy="5"/><feComponentTransfer><feFuncA type="linear" slope=".36"/></feComponentTransfer>'
                 '<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>')


DROP = drop()


def gear(x, y, r, teeth=8, depth=13.0, hole=17.0):
    points = []
    for i in range(teeth):
        for turn, far in ((-.30, 0), (-.19, 1), (.19, 1), (.30, 0)):
            a = 2 * math.pi * (i + turn) / teeth - math.pi / 2
            points.append((x + (r - depth * (1 - far)) * math.cos(a), y + (r - depth * (1 - far)) * math.sin(a)))
    return poly(points, 4) + f"M{x + hole} {y}a{hole} {hole} 0 1 0 {-2 * hole} 0a{hole} {hole} 0 1 0 {2 * hole} 0Z"


def pen(parts, colour, more, sink=0):
    """Parts are outlines to fill, or lines with their width."""
    s = ""
    for part in parts:
        d, width = part if isinstance(part, tuple) else (part, 0)
        s += line(d, colour, width + more) if width else path(d, colour, f'stroke="{colour}" stroke-width="{more + 2}" stroke-linejoin="round" fill-rule="evenodd"')
    return group(s, f"translate(0 {sink})") if sink else s


def sign(name, *parts, over=""):
    dark = group(pen(parts, "#2c1440", 12) + pen(parts, "#2c1440", 12, 5), more='opacity=".62"')
    ICONS.part(name, 0, 0, 128, 128, dark + pen(parts, SIGN, 0) + over)


def thing(name, shapes, size=128):
    ICONS.part(name, 0, 0, size, size, group(shapes, more=f'filter="{DROP}"'))


def tube(d, width, colours, edge=5):
    light, body, deep, dark = colours
    return line(d, dark, width + 2 * edge) + line(d, body, width) + group(line(d, light, width * .32), f"translate({-width * .16:g} {-width * .18:g})", 'opacity=".9"')


def spark(x, y, r, colour="#fff"):
    return path(star(x, y, r, .3, 4, 1.5), colour)


def gloss(d, width=6, alpha=.8):
    return line(d, "#fff", width, f'stroke-opacity="{alpha}"')


def signs():
    sign("Settings", gear(64, 60, 47))
    sign("Pause", box(32, 24, 24, 74, 9), box(72, 24, 24, 74, 9))
    sign("Play", poly([(38, 18), (104, 61), (38, 104)], 13))
    sign("Back", ("M58 28L26 60L58 92M30 60H102", 20))
    sign("Next", ("M70 28L102 60L70 92M98 60H26", 20))
    sign("Home", poly([(64, 14), (114, 62), (98, 62), (98, 106), (74, 106), (74, 78), (54, 78), (54, 106), (30, 106), (30, 62), (14, 62)], 7))
    sign("Retry", ("M88 38A35 35 0 1 0 97 68", 17), poly([(106, 16), (107, 56), (66, 50)], 5))
    sign("Close", ("M34 32L94 92M94 32L34 92", 23))
    sign("Check", ("M26 64L52 90L102 34", 23))
    sign("Infinity", ("M64 64C50 38 20 38 20 64C20 90 50 90 64 64C78 38 108 38 108 64C108 90 78 90 64 64", 17))
    sign("Plus", ("M64 24V100M26 62H102", 23))
    sign("Minus", ("M26 62H102", 23))
    sign("Info", disc(64, 28, 13), ("M64 60V98", 23))
    horn = poly([(16, 46), (34, 46), (60, 22), (60, 102), (34, 78), (16, 78)], 7)
    sign("SoundOn", horn, ("M78 46Q88 62 78 78", 12), ("M96 32Q116 62 96 92", 12))
    notes = (disc(36, 90, 16), disc(90, 80, 16), ("M46 88V40M100 78V30", 12), poly([(40, 26), (106, 13), (106, 38), (40, 51)], 5))
    sign("MusicOn", *notes)
    phone = (box(37, 16, 54, 92, 13) + "M48 32h32v48h-32Z",)
    sign("VibrationOn", *phone, ("M22 44V80M106 44V80", 11))
    slash = line("M22 20L106 104", "#700e26", 26) + line("M22 20L106 104", down(f"0 {RED[0]}, .4 {RED[1]}, 1 {RED[1]}"), 14)
    sign("SoundOff", horn, ("M78 46Q88 62 78 78", 12), ("M96 32Q116 62 96 92", 12), over=slash)
    sign("MusicOff", *notes, over=slash)
    sign("VibrationOff", *phone, ("M22 44V80M106 44V80", 11), over=slash)
    sign("Night", "M74 16A48 48 0 1 0 112 78A40 40 0 0 1 74 16Z", star(98, 32, 14, .42, 4, 2))
    eye, iris = "M10 62Q64 -4 118 62Q64 128 10 62ZM64 34a28 28 0 1 0 .1 0Z", circle(64, 62, 19, BLUE[1]) + path("M64 43A19 19 0 0 1 80.500 71.500L64 62Z", RED[1]) + path("M80.500 71.500A19 19 0 0 1 47.500 71.500L64 62Z", "#ffd21f") + circle(57, 54, 6, "#fff")
    sign("ColourHelp", eye, over=iris)
    sign("ColourHelpOff", eye, over=iris + slash)
    sign("Language", (disc(64, 62, 43), 11), ("M64 19C38 42 38 82 64 105C90 82 90 42 64 19ZM24 62H104", 9))
    sign("Profile", disc(64, 38, 24), "M18 106C18 74 44 70 64 70S110 74 110 106Z")
    sign("Edit", poly([(84, 16), (108, 40), (48, 100), (16, 108), (24, 76)], 6), over=line("M72 30L94 52", "#2c1440", 6, 'stroke-opacity=".55"') + line("M30 78L46 94", "#2c1440", 5, 'stroke-opacity=".55"') + path("M17 107L20 95L29 104Z", "#2c1440"))
    sign("Search", (disc(54, 50, 30), 15), ("M78 74L104 100", 21))
    sign("Bin", poly([(28, 44), (100, 44), (93, 110), (35, 110)], 8) + "M49 58h8v38h-8ZM71 58h8v38h-8Z", ("M22 32H106M52 28V20H76V28", 11))
    sign("Link", ("M56 74L74 52M50 50L36 64C16 86 44 112 64 92L68 88M60 38L66 32C88 12 114 40 94 62L80 76", 14))


def riches():
    coin = lambda x, y, r, letter=True: solid(disc(x, y, r), GOLD, r * .12) + circle(x, y, r * .74, "none", f'stroke="{GOLD[2]}" stroke-width="{r * .08:g}"') + circle(x + r * .02, y + r * .03, r * .74, "none", f'stroke="#fff3a0" stroke-width="{r * .05:g}" stroke-opacity=".7"') \
        + (group(path(star(x, y + r * .03, r * .56, .52, 5, r * .12), GOLD[2]) + path(star(x, y - r * .04, r * .54, .52, 5, r * .12), "#fff0a0")) if letter else "")
    thing("Coin", coin(64, 60, 48) + gloss("M30 44Q38 28 54 22", 7))
    flat = lambda x, y: path(f"M{x - 27} {y}v10a27 13 0 0 0 54 0v-10Z", GOLD[2], f'stroke="{GOLD[3]}" stroke-width="9" stroke-linejoin="round"') + path(f"M{x - 27} {y}v10a27 13 0 0 0 54 0v-10Z", GOLD[2]) \
        + line(f"M{x - 14} {y + 12}v8M{x} {y + 15}v8M{x + 14} {y + 12}v8", GOLD[3], 3, 'stroke-opacity=".5"') + ellipse(x, y, 27, 13, slant(f"0 {GOLD[0]}, 1 {GOLD[1]}")) + ellipse(x, y, 16, 7, GOLD[1], f'stroke="{GOLD[2]}" stroke-width="3"')
    thing("Coins", "".join(flat(38, y) for y in (92, 78, 64)) + "".join(flat(90, y) for y in (94, 80, 66, 52, 38)) + coin(56, 86, 26))
    thing("Star", solid(star(64, 66, 56, .54, 5, 15), GOLD, 6) + gloss("M52 40L58 30", 8))
    heart = "M64 108C20 78 10 58 12 42C15 14 50 10 64 34C78 10 113 14 116 42C118 58 108 78 64 108Z"
    thing("Heart", solid(heart, ("#ffa0a8", "#f83a54", "#c01440", "#66041c"), 6) + gloss("M27 46Q28 33 40 29", 8))
    gem = poly([(36, 20), (92, 20), (116, 50), (64, 110), (12, 50)], 5)
    thing("Gem", solid(gem, ("#b8fff6", "#2fdcd8", "#0c8cb4", "#06405c"), 6) + path("M36 24L46 50L64 106L14 50Z", "#0c8cb4", 'fill-opacity=".35"') + path("M92 24L82 50L64 106L114 50Z", "#067a9c", 'fill-opacity=".55"') + path("M38 24H90L82 50H46Z", "#d8fffa", 'fill-opacity=".85"') + line("M16 50H112M46 50L64 104L82 50", "#e8fffc", 3, 'stroke-opacity=".6"') + spark(34, 38, 13))
    thing("Key", tube("M62 66L100 104M86 90L99 77M96 100L109 87", 11, GOLD) + solid(disc(44, 46, 31) + "M44 32a14 14 0 1 0 .1 0Z", GOLD, 5, fill=slant(f"0 {GOLD[0]}, .5 {GOLD[1]}, 1 {GOLD[2]}")).replace('clip-path', 'clip-rule="evenodd" clip-path') + circle(44, 46, 14, GOLD[3]) + circle(44, 47, 8, "#4a1e06") + gloss("M22 40Q26 26 38 22", 6))
    crown = poly([(14, 34), (40, 58), (64, 18), (88, 58), (114, 34), (102, 98), (26, 98)], 6)
    thing("Crown", solid(crown, GOLD, 6) + path("M25 82H103L101 98H27Z", GOLD[2], 'fill-opacity=".75"') + ball(14, 32, 7, RED, 4) + ball(114, 32, 7, RED, 4) + ball(64, 17, 8, BLUE, 4) + ball(64, 76, 9, RED, 4) + ball(40, 80, 6, BLUE, 3) + ball(88, 80, 6, BLUE, 3))
    ticket = "M14 34H114V52A11 11 0 0 0 114 74V92H14V74A11 11 0 0 0 14 52Z"
    thing("Ticket", group(solid(ticket, ("#ffb4d8", "#f8559c", "#c42474", "#6c0c40"), 6) + line("M84 42V86", "#fff", 4, 'stroke-dasharray="1 10"') + path(star(48, 64, 20, .52, 5, 4), "#fff4c0"), "rotate(-14 64 62)"))
    thing("Medal", solid("M30 8H56L72 56H48Z", BLUE, 5) + solid("M98 8H72L56 56H80Z", RED, 5) + coin(64, 76, 34) + gloss("M42 66Q47 54 57 50", 5))
    thing("Lock", tube("M42 56V40A22 22 0 0 1 86 40V56", 12, SILVER) + solid(box(24, 52, 80, 60, 16), GOLD, 6) + circle(64, 76, 10, GOLD[3]) + line("M64 78V94", GOLD[3], 10))


# Colours of wood and bands, and the lid: a chest is known by its outline.
CHESTS = {
    "Wood": (WOOD, STEEL, "flat"),
    "Silver": (("#f2f8ff", "#b4c6e0", "#7a90b6", "#2c3a5c"), BLUE, "round"),
    "Gold": (GOLD, RED, "crown"),
    "Epic": (PURPLE, GOLD, "gem"),
    "Legendary": (RED, GOLD, "feathers"),
    "Exotic": (TEAL, ORANGE, "clam"),
    "Mythic": (DARK, PINK, "bat"),
    "Level": (GREEN, GOLD, "flat"),
    "Star": (BLUE, GOLD, "round"),
}
LIDS = {
    "flat": "M8 60V36Q8 30 14 30H114Q120 30 120 36V60Z",
    "round": "M14 60V52C14 24 38 12 64 12S114 24 114 52V60Z",
    "crown": poly([(14, 60), (8, 16), (36, 36), (64, 8), (92, 36), (120, 16), (114, 60)], 4),
    "gem": poly([(16, 60), (8, 40), (36, 12), (92, 12), (120, 40), (112, 60)], 4),
    "clam": "M14 60C2 50 6 40 14 38C10 26 22 20 30 24C32 12 46 10 52 16C58 8 70 8 76 16C82 10 96 12 98 24C106 20 118 26 114 38C122 40 126 50 114 60Z",
    "wings": "M22 60V44C22 28 32 20 44 20H84C96 20 106 28 106 44V60Z",
}
WINGS = {  # the left one; both stand behind the lid
    "feathers": "M30 58C16 58 8 48 8 38Q13 41 17 39C10 34 8 24 10 17Q15 22 20 22C18 17 20 12 24 10C34 16 42 34 40 58Z",
    "bat": "M30 60Q28 50 18 54Q19 43 8 40Q16 30 11 10Q32 14 42 40V60Z",
}


def chest(wood, band, kind):
    """Trunk, closed lid, lock, and the open lid, which shows its dark inside, lit by what lies in the trunk."""
    light, body, deep, edge = wood
    trunk = box(14, 60, 100, 50, 9)
    straps = lambda y, h, at=(26, 89): "".join(path(box(x, y, 13, h, 3), slant(f"0 {band[0]}, .5 {band[1]}, 1 {band[2]}"), f'stroke="{band[3]}" stroke-width="3"') for x in at)
    lower = solid(trunk, wood, 6) + line("M20 86H108", edge, 4, 'stroke-opacity=".35"') + straps(60, 50)
    wings = ""
    if kind in WINGS:
        wing = solid(WINGS[kind], band, 5)
        wings = wing + mirror(wing, 64)
    lid = solid(LIDS["wings" if wings else kind], wood, 6)
    if kind == "flat":
        lid += line("M16 45H112", edge, 4, 'stroke-opacity=".3"') + straps(31, 28)
    elif kind == "crown":
        lid += straps(42, 17) + "".join(ball(x, y, 6, band, 4) for x, y in ((10, 17), (64, 12), (118, 17)))
    elif kind == "gem":
        lid += path("M36 14L46 38H82L92 14Z", light, 'fill-opacity=".7"') + line("M10 40L46 38L64 58L82 38L118 40M36 14L46 38H82L92 14", edge, 4, 'stroke-opacity=".5"')
    elif kind == "clam":
        lid += "".join(line(f"M{64 + x * .3:g} 56L{64 + x} {y}", band[1], 6) for x, y in ((-44, 42), (-28, 28), (0, 20), (28, 28), (44, 42)))
    elif wings:
        lid += straps(21, 38, (32, 83))
    else:
        lid += line("M18 42Q64 34 110 42", edge, 4, 'stroke-opacity=".3"') + straps(24, 35)
    closed = wings + lid + line("M14 60H114", edge, 5)
    lock = solid(box(51, 50, 26, 30, 8), GOLD if band is not GOLD else SILVER, 4) + circle(64, 62, 4.5, "#4a1e06") + line("M64 63V71", "#4a1e06", 5)
    if wood is BLUE:
        lock = solid(star(64, 65, 19, .56, 5, 5), GOLD, 4)
    back = {"crown": "M18 56L6 8L36 18L64 4L92 18L122 8L110 56Z", "gem": "M18 56L8 26L34 6H94L120 26L110 56Z", "flat": "M18 56L12 14Q12 8 18 8H110Q116 8 116 14L110 56Z", "clam": LIDS["clam"],
            "round": "M18 56L12 34C14 12 40 6 64 6S114 12 116 34L110 56Z"}.get(kind, "M22 56L20 28C18 14 28 10 38 10H90C100 10 110 14 108 28L106 56Z")
    inside = path("M26 56L22 34C21 26 26 22 36 22H92C102 22 107 26 106 34L102 56Z", down(f"0 {edge}, .35 {edge}, 1 #ffc83a"), f'stroke="{edge}" stroke-width="3"')
    hoard = "".join(ball(x, y, 11, c, 3) for x, y, c in ((33, 58, GOLD), (95, 58, GOLD), (49, 52, RED), (80, 52, BLUE), (64, 54, GOLD)))
    glow = ellipse(64, 50, 46, 20, "#fff3a0", f'fill-opacity=".8" {soft(6)}')
    return lower, closed, lock, wings + solid(back, wood, 5) + inside + glow + hoard


def chests():
    for name, looks in CHESTS.items():
        trunk, closed, lock, opened = chest(*looks)
        thing("Chest" + name, trunk + closed + lock)
        thing("Chest" + name + "Open", opened + group(trunk, "translate(0 3)") + group(lock, "translate(0 17)") + spark(34, 34, 12) + spark(90, 30, 9))


MARKS = {  # of a league, in the middle of a picture 128 wide
    "Stone": poly([(40, 78), (58, 42), (68, 58), (74, 50), (90, 78)], 3),
    "Bronze": "M40 86L48 74C40 54 54 38 88 36C90 70 74 86 54 80L46 90ZM54 74L78 48L74 46L52 70Z",
    "Silver": star(64, 60, 22, .52, 5, 4),
    "Gold": poly([(42, 46), (53, 58), (64, 40), (75, 58), (86, 46), (81, 78), (47, 78)], 3),
    "Diamond": poly([(52, 42), (76, 42), (87, 56), (64, 84), (41, 56)], 3),
}


def trophy(metal, foot, mark):
    cup = "M34 16H94V42C94 66 82 78 64 80C46 78 34 66 34 42Z"
    return tube("M34 26H18C16 48 26 58 40 58M94 26H110C112 48 102 58 88 58", 8, metal) + solid(poly([(56, 76), (72, 76), (78, 98), (50, 98)], 3), metal, 5) + solid(cup, metal, 6) + solid(box(34, 94, 60, 18, 6), foot, 5) \
        + group(path(mark, "#fff8c8", f'stroke="{metal[2]}" stroke-width="4" stroke-linejoin="round"'), "translate(9 -9) scale(.86)") + gloss("M43 26V44", 6)


def leagues():
    """Medal, trophy and tray of each league, and the badges of the first three places."""
    stone = ("#e4dccf", "#aca394", "#766d62", "#3e3830")
    diamond = ("#dcfdff", "#62dcf4", "#2088c4", "#0c3c68")
    for name, metal, cloth in (("Stone", stone, GREY), ("Bronze", BRONZE, GREEN), ("Silver", SILVER, BLUE), ("Gold", GOLD, RED), ("Diamond", diamond, PURPLE)):
        put = lambda what, shapes, size=128: thing(f"League/{name}_{what}", shapes, size)
        shield = "M64 8L106 22V60C106 90 86 108 64 118C42 108 22 90 22 60V22Z"
        put("Medal", solid(shield, metal, 6) + solid("M64 26L90 35V60C90 78 78 90 64 97C50 90 38 78 38 60V35Z", cloth, 4) + path(MARKS[name], metal[0], f'stroke="{metal[3]}" stroke-width="4" stroke-linejoin="round"') + gloss("M34 34V52", 6))
        put("Trophy", trophy(metal, cloth, MARKS[name]))
        put("Tray", solid("M10 58H118L104 84Q64 100 24 84Z", metal, 6) + solid("M6 58A58 16 0 0 1 122 58A58 16 0 0 1 6 58Z", metal, 6) + ellipse(64, 58, 42, 8, metal[2], 'fill-opacity=".6"'))
    arrow = "M64 14L112 64H84V112H44V64H16Z"
    thing("League/Up", solid(arrow, GREEN, 8))
    thing("League/Down", group(solid(arrow, RED, 8), "rotate(180 64 64)"))
    cloth = "M40 18Q62 6 82 18T116 16V70Q98 82 78 72T40 74Z"
    squares = "".join(rect(x, y, 19, 14, 0, "#3a1c24") for x, y in ((42, 19), (80, 20), (61, 32), (99, 32), (42, 46), (80, 47), (61, 58), (99, 58)))
    thing("League/Flag", solid(cloth, CREAM, 6) + squares + tube("M36 12V116", 9, WOOD, 4))
    # Points of the race with bombs: nobody takes them for bombs of his own.
    coal = ("#8a84a8", "#453e60", "#2a2440", "#140e24")
    medal = solid("M26 6H56L72 50H44Z", BLUE, 5) + solid("M102 6H72L56 50H84Z", RED, 5) + solid("M18 76a46 46 0 1 1 92 0a46 46 0 1 1 -92 0Z", GOLD, 6)
    bomb = tube("M74 60Q80 48 90 50", 6, WOOD, 4) + solid("M37 82a24 24 0 1 1 48 0a24 24 0 1 1 -48 0Z", coal, 5) + solid(star(92, 49, 12, .5, 8, 2), ORANGE, 3) + gloss("M46 80Q48 70 56 67", 5)
    thing("League/Bomb", medal + bomb)
    for place, metal in ((1, GOLD), (2, SILVER), (3, BRONZE)):
        thing(f"League/Place_{place}", solid("M30 60H54L46 116L32 104L16 108Z", BLUE, 5) + solid("M98 60H74L82 116L96 104L112 108Z", BLUE, 5) + solid(star(64, 54, 50, .84, 10, 6), metal, 6) + circle(64, 54, 31, metal[0], f'stroke="{metal[2]}" stroke-width="4"'))


def things():
    person = lambda x, y, k, c: group(solid("M-34 46C-34 12 -16 6 0 6S34 12 34 46Z", c, 6 / k) + solid(disc(0, -16, 22), ("#ffe8cc", "#ffcf9e", "#eca06a", "#7a3a1c"), 6 / k), f"translate({x} {y}) scale({k})")
    thing("Team", person(86, 52, .95, ORANGE) + person(44, 64, 1.05, BLUE))
    letter = box(12, 28, 104, 76, 12)
    thing("Mail", solid(letter, CREAM, 6) + line("M16 98L48 66M112 98L80 66", CREAM[3], 4, 'stroke-opacity=".45"') + path("M14 34Q16 30 22 30H106Q112 30 114 34L70 72Q64 77 58 72Z", down("0 #fff, 1 #f6dcae"), f'stroke="{CREAM[3]}" stroke-width="5" stroke-linejoin="round"') + ball(64, 72, 13, RED, 4))
    bow = "M64 34C50 4 22 8 26 24C28 34 48 36 64 34C80 36 100 34 102 24C106 8 78 4 64 34Z"
    thing("Gift", solid(box(20, 54, 88, 56, 8), PURPLE, 6) + path(box(54, 54, 20, 56, 0), slant(f"0 {GOLD[0]}, .5 {GOLD[1]}, 1 {GOLD[2]}")) + solid(box(12, 34, 104, 24, 8), ("#f0c4ff", "#b964f6", "#8434d0", "#3a0c70"), 6) + path(box(53, 34, 22, 24, 0), GOLD[1]) + solid(bow, GOLD, 5) + ball(64, 32, 8, GOLD, 4))
    bag = "M22 44H106L114 100Q115 112 104 112H24Q13 112 14 100Z"
    thing("Shop", tube("M44 54V38A20 20 0 0 1 84 38V54", 8, WOOD) + solid(bag, ORANGE, 6) + path(star(64, 80, 25, .52, 5, 5), "#fff8dc", f'stroke="{ORANGE[3]}" stroke-opacity=".45" stroke-width="4"'))
    card = lambda turn, x, c, mark: group(solid(box(-27, -42, 54, 80, 9), ("#fff", "#fff8ea", "#e8d2b0", "#5c2a16"), 5) + path(box(-19, -34, 38, 64, 5), slant(f"0 {c[0]}, .5 {c[1]}, 1 {c[2]}")) + mark, f"translate({x} 64) rotate({turn}) scale(.92)")
    thing("Cards", card(-17, 40, BLUE, "") + card(17, 88, GREEN, "") + group(card(0, 64, PURPLE, path(star(0, -2, 17, .52, 5, 4), "#fff3a0")), "translate(0 -2)"))
    thing("Trophy", trophy(GOLD, WOOD, MARKS["Silver"]))
    bar = lambda x, y, w, c: solid(box(x, y, w, 110 - y, 6), c, 5)
    thing("Ranking", bar(12, 66, 34, SILVER) + bar(82, 78, 34, BRONZE) + bar(46, 46, 36, GOLD) + line("M60 70L66 64V90", GOLD[3], 7) + path(star(64, 25, 20, .52, 5, 5), GOLD[1], f'stroke="{GOLD[3]}" stroke-width="5" stroke-linejoin="round"'))
    dots = "".join(rect(x, y, 14, 12, 4, RED[1] if (x, y) == (57, 82) else "#d8b48a") for x in (33, 57, 81) for y in (62, 82))
    thing("Calendar", solid(box(16, 24, 96, 84, 14), CREAM, 6) + path("M16 52V38A14 14 0 0 1 30 24H98A14 14 0 0 1 112 38V52Z", slant(f"0 {RED[0]}, .5 {RED[1]}, 1 {RED[2]}")) + dots + tube("M40 18V32M88 18V32", 6, SILVER, 4))
    dial = circle(64, 62, 35, "#fffaf0", 'stroke="#0c3580" stroke-width="4"')
    thing("Clock", solid(disc(64, 62, 48), BLUE, 6) + dial + line("M64 34V38M64 86V90M36 62H40M88 62H92", "#0c3580", 5) + line("M64 62V44M64 62L78 70", "#5c2a16", 8) + circle(64, 62, 6, RED[1]))
    screen = box(12, 26, 104, 74, 16)
    thing("AdVideo", solid(screen, PURPLE, 6) + path(box(22, 36, 84, 54, 8), "#3a0c70", 'fill-opacity=".55"') + path(poly([(50, 42), (86, 63), (50, 84)], 8), "#fff"))
    letters = line("M30 80L42 48L54 80M35 70H49M68 48V80H74Q92 78 92 64Q92 50 74 48Z", "#fff", 9)
    thing("NoAds", solid(screen, BLUE, 6) + group(letters, "translate(-1 -5)") + group(circle(0, 0, 25, RED[3]) + circle(0, 0, 20, "#fff") + circle(0, 0, 15, "none", f'stroke="{RED[1]}" stroke-width="9"') + line("M-10 -10L10 10", RED[1], 8), "translate(97 90)"))
    cloud = "M34 98C4 98 4 60 32 58C30 22 82 16 88 48C122 44 126 98 96 98Z"
    thing("Cloud", solid(cloud, ("#fff", "#eaf6ff", "#a8d4f6", "#2a6aa8"), 6) + line("M64 88V60M50 70L64 56L78 70", BLUE[2], 10))
    thing("Balls", ball(40, 44, 27, ("#ff8177", "#ec2338", "#ae0a2a", "#66041c")) + ball(92, 48, 25, ("#fff49a", "#ffd91f", "#f0a400", "#9a5800")) + ball(66, 86, 27, ("#74d0ff", "#1f8cf8", "#0b4ec2", "#062a78")))
    thing("Target", solid(disc(62, 66, 46), RED, 6) + circle(62, 66, 34, "#fff6ea") + circle(62, 66, 23, RED[1]) + circle(62, 66, 11, "#fff6ea") + tube("M64 64L98 30", 6, WOOD, 4) + solid(poly([(92, 36), (92, 22), (104, 11), (106, 22), (117, 24), (106, 36)], 3), BLUE, 4))
    thing("Shots", line("M16 96L44 68M12 70L30 52M44 106L62 88", "#fff", 9, 'stroke-opacity=".85"') + ball(78, 50, 35, ORANGE, 6))
    burst = star(64, 62, 54, .74, 11, 5)
    thing("Combo", solid(burst, ("#ffe060", "#ff8a1f", "#ee3a24", "#7a1410"), 6) + group(line("M30 54L48 76M48 54L30 76M64 50Q66 40 78 40Q92 42 88 56Q84 66 64 80H92", "#7a1410", 19) + line("M30 54L48 76M48 54L30 76M64 50Q66 40 78 40Q92 42 88 56Q84 66 64 80H92", "#fff", 10), "translate(2 1)"))
    thing("Help", solid(disc(64, 62, 48), BLUE, 6) + line("M48 48Q50 32 66 33Q82 36 79 50Q76 58 64 64V72", "#fff", 12) + circle(64, 90, 7.500, "#fff"))


def boosters():
    put = lambda name, shapes: thing("Booster/" + name, shapes)
    put("Bomb", tube("M80 36Q88 18 104 24", 6, WOOD, 4) + path(star(108, 24, 18, .45, 8, 2), "#ffb01f", 'stroke="#d83a10" stroke-width="4" stroke-linejoin="round"') + circle(108, 24, 6, "#fff8c0") + ball(56, 70, 40, ("#8a98c8", "#3c4674", "#1c2248", "#0a0c24"), 6) + solid(poly([(70, 28), (90, 44), (82, 54), (62, 38)], 4), STEEL, 4))
    put("Lightning", solid(poly([(72, 8), (24, 70), (56, 70), (42, 116), (104, 48), (70, 48), (88, 8)], 5), ("#fff8a8", "#ffdc1f", "#ff9a0a", "#8a4208"), 6) + gloss("M66 22L42 54", 6))
    wedge = "".join(path(f"M64 62Q{64 + 30 * math.cos(a - .5):.1f} {62 + 30 * math.sin(a - .5):.1f} {64 + 48 * math.cos(a):.1f} {62 + 48 * math.sin(a):.1f}A48 48 0 0 1 {64 + 48 * math.cos(a + math.pi / 3):.1f} {62 + 48 * math.sin(a + math.pi / 3):.1f}Q{64 + 30 * math.cos(a + math.pi / 3 - .5):.1f} {62 + 30 * math.sin(a + math.pi / 3 - .5):.1f} 64 62Z", c)
                    for a, c in ((i * math.pi / 3, c) for i, c in enumerate(("#ff4a5a", "#ff9a1f", "#ffe02e", "#4ed02e", "#2c9ef5", "#b050f4"))))
    put("Rainbow", circle(64, 62, 54, "#3a1458") + wedge + circle(64, 62, 48, paint(box_rad(.36, .3, .75, "0 #fff .7, .35 #fff .08, .7 #2a0c50 0, 1 #2a0c50 .42"))) + ellipse(46, 40, 14, 9, "#fff", 'fill-opacity=".9" transform="rotate(-32 46 40)"') + spark(98, 26, 16))
    put("Hammer", group(tube("M64 54V110", 14, WOOD) + solid(box(22, 16, 84, 46, 14), ("#ffe2b0", "#e6a860", "#b06c34", WOOD[3]), 6) + path(box(52, 16, 24, 46, 0), GOLD[1]) + line("M52 18V60M76 18V60", GOLD[3], 4) + line("M34 32V46M94 32V46", "#b06c34", 5) + gloss("M32 26H44", 6), "rotate(34 64 64)"))
    cone = poly([(36, 50), (92, 50), (64, 120)], 5)
    thread = "".join(f"M30 {70 + i * 17}L98 {52 + i * 17}" for i in range(4))
    put("Drill", group(solid(cone, SILVER, 6) + group(line(thread, STEEL[2], 8), more=f'clip-path="{paint(clip(path(cone)))}"') + solid(box(28, 34, 72, 18, 7), STEEL, 5) + solid(box(36, 0, 56, 36, 12), RED, 6) + path(box(36, 20, 56, 9, 0), GOLD[1]) + gloss("M47 9H60", 6), "translate(4 8) rotate(40 64 62) scale(.96)"))
    skin = ("#f4ff9a", "#b8dc3c", "#7aa41c", "#3c5408")
    put("Slow", solid("M8 108C8 98 20 94 32 94C70 94 84 92 86 66C86 50 92 42 102 42C116 42 120 54 118 66C114 96 98 108 76 108Z", skin, 6) + tube("M98 46L92 28M110 46L114 28", 4, skin, 4) + circle(92, 26, 6, skin[3]) + circle(114, 26, 6, skin[3]) + circle(107, 60, 5, "#24123c") + line("M102 72Q108 76 112 70", "#24123c", 4)
        + solid(disc(52, 62, 37), BLUE, 6) + circle(52, 62, 26, "#fffaf0", f'stroke="{BLUE[3]}" stroke-width="4"') + line("M52 62V46M52 62L63 68", "#5c2a16", 7))
    put("Reverse", ball(94, 84, 22, RED, 5) + ball(54, 90, 22, GREEN, 5) + solid("M106 50Q92 20 54 26V10Q54 4 48 8L14 32Q10 36 14 40L48 64Q54 68 54 62V46Q82 40 90 60Q98 66 106 50Z", GOLD, 6))
    put("ExtraBalls", ball(38, 82, 26, BLUE, 5) + ball(86, 84, 26, RED, 5) + ball(54, 40, 27, ("#fff8b0", "#ffdc28", "#f0a010", "#8a5200"), 5) + line("M99 20V54M82 37H116", GREEN[3], 23) + line("M99 20V54M82 37H116", down(f"0 {GREEN[0]}, 1 {GREEN[1]}"), 13))
    dots = "".join(circle(20 + i * 15, 104 - i * 14, 8 - i * .4, "#fff", 'stroke="#1d2f6f" stroke-width="5"') for i in range(4))
    cross = "M82 14V26M82 66V78M50 46H62M102 46H114"
    put("AimLine", dots + solid(disc(82, 46, 28), RED, 5) + circle(82, 46, 20, "#fff6ea") + circle(82, 46, 10, RED[1]) + line(cross, "#700e26", 14) + line(cross, "#fff", 6))
    flame = "M40 112C8 104 4 68 22 46C24 60 30 62 34 60C30 36 50 24 66 6C66 26 78 30 84 24C84 40 96 40 106 32C104 44 120 62 112 84C104 108 70 118 40 112Z"
    put("FireBall", solid(flame, ("#ffe24a", "#ff9a1a", "#f4421c", "#8a1408"), 6) + path("M44 106C22 98 22 78 34 64C38 74 44 70 46 62C48 48 60 44 66 32C70 48 84 50 92 50C104 66 102 92 84 102Z", "#ffe45a") + ball(66, 78, 24, RED, 5))
    put("Arrow", group(tube("M64 36V100", 8, WOOD) + solid(poly([(64, 4), (87, 44), (64, 36), (41, 44)], 4), SILVER, 6) + solid(poly([(64, 74), (82, 88), (82, 112), (64, 101), (46, 112), (46, 88)], 4), RED, 5), "rotate(45 64 62)"))
    stick = lambda x, y: solid(box(x, y, 30, 78, 9), RED, 5) + path(box(x + 3, y + 60, 24, 5, 0), "#700e26", 'fill-opacity=".45"') + gloss(f"M{x + 9} {y + 10}V{y + 20}", 5)
    put("TNT", group(tube("M62 30Q64 10 84 14", 6, WOOD, 4) + path(star(94, 16, 18, .45, 8, 2), "#ffb01f", 'stroke="#d83a10" stroke-width="4" stroke-linejoin="round"') + circle(94, 16, 6, "#fff8c0")
        + stick(19, 36) + stick(79, 36) + stick(49, 32) + solid(box(14, 60, 100, 15, 6), GOLD, 5), "translate(4 8) scale(.94) rotate(-8 64 62)"))
    fin = lambda side: solid(poly([(64 + side * 16, 66), (64 + side * 38, 86), (64 + side * 34, 104), (64 + side * 14, 94)], 5), BLUE, 5)
    put("Rocket", group(solid("M52 96Q50 112 64 124Q78 112 76 96Z", ("#fff6a0", "#ffb01f", "#f4421c", "#8a1408"), 5) + fin(-1) + fin(1)
        + solid("M64 2C88 22 92 56 82 98H46C36 56 40 22 64 2Z", SILVER, 6) + path("M64 5C75 14 81 25 84 37H44C47 25 53 14 64 5Z", RED[1]) + solid(disc(64, 58, 12), BLUE, 5), "rotate(38 64 62) translate(5 5) scale(.92)"))
    put("Brush", group(tube("M64 62V112", 13, WOOD) + solid(box(47, 44, 34, 26, 6), STEEL, 5) + solid("M46 46C38 30 56 24 60 4C76 14 92 32 82 46Z", PURPLE, 6) + gloss("M62 20Q60 28 56 34", 5), "rotate(40 64 62)")
        + solid(disc(104, 78, 11), GREEN, 4) + solid(disc(82, 98, 8), GOLD, 4))
    turn = lambda c: solid("M14 56C16 26 46 8 76 18L80 8Q82 4 86 8L104 34Q106 38 100 39L70 42Q65 42 67 38L70 32C50 26 36 38 32 56Q22 66 14 56Z", c, 5)
    put("Swap", turn(GOLD) + group(turn(GOLD), "rotate(180 64 62)") + ball(45, 62, 17, BLUE, 4) + ball(83, 62, 17, RED, 4))


def skulls():
    """Marks of hard levels and their bosses; they look grim, but not at children. The harder, the more they wear."""
    head = "M20 56a44 42 0 1 1 88 0q0 19-13 28v12a9 9 0 0 1-9 9H42a9 9 0 0 1-9-9V84Q20 75 20 56Z"
    for name, colours in {"Blue": BLUE, "Yellow": GOLD, "Red": RED, "Purple": PURPLE}.items():
        light, body, deep, dark = colours
        eyes = "".join(ellipse(x, 60, 13, 14, dark) + ellipse(x + 3, 65, 5, 5.5, light, 'fill-opacity=".9"') for x in (45, 83))
        brows = line("M29 43L55 54", dark, 9) + line("M99 43L73 54", dark, 9)
        mouth = path("M64 71L57 83H71Z", dark, f'stroke="{dark}" stroke-width="3" stroke-linejoin="round"') + line("M52 94V103M64 94V103M76 94V103", dark, 5)
        worn = {"Yellow": "".join(solid(d, CREAM, 5) for d in ("M24 52C6 40 6 20 20 6C20 22 30 28 48 28Z", "M104 52C122 40 122 20 108 6C108 22 98 28 80 28Z")),
                "Red": solid("M24 54Q14 30 24 14Q34 18 38 26Q42 10 62 6Q60 18 72 24Q78 12 96 10Q92 20 104 30Q110 42 104 54Z", ORANGE, 5),
                "Purple": solid(poly([(22, 44), (14, 6), (42, 22), (64, 2), (86, 22), (114, 6), (106, 44)], 4), GOLD, 5)}.get(name, "")
        if worn:
            thing("Skull/" + name, group(worn + group(solid(head, colours, 6) + eyes + brows + mouth + gloss("M33 38Q40 26 52 22", 7), "translate(9 22) scale(.86)"), "translate(0 3)"))
            continue
        thing("Skull/" + name, solid(head, colours, 6) + eyes + brows + mouth + gloss("M33 38Q40 26 52 22", 7))


def main():
    for family in (signs, riches, things, chests, boosters, leagues, skulls):
        family()


if __name__ == "__main__":
    main()
