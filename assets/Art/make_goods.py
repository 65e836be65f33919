#!/usr/bin/env python3
"""Draws what stands on the shop's shelves, large: heaps of coins, and bundles: python3 assets/Art/make_goods.py

Each picture is 260 x 238. The more a bundle holds, the more its picture shows.
"""
from make_card_kit import *

GOODS = sheet("Goods")
GROUND = 226


def goods(name, shapes, wide=104):
    GOODS.part(name, 0, 0, 260, 238, shade(130, GROUND, wide, 11) + shapes)


def icon(name, x, y, width, turn=0.0, flip=False):
    return figure("Icons/" + name, x, y, width, turn, flip)


def spilled(*places):
    return "".join(coin(x, y, r, t) for x, y, r, t in places)


def stars(*places):
    return "".join(sparkle(x, y, r) for x, y, r in places)


def tub(x, y, w, h, colours, metal=GOLD):
    """A round tub with hoops, its rim at y."""
    k = w * .42
    s = solid(f"M{x - w / 2} {y}L{x - k} {y + h}Q{x} {y + h + 20} {x + k} {y + h}L{x + w / 2} {y}Q{x} {y + 26} {x - w / 2} {y}Z", colours, 6)
    s += "".join(line(f"M{x - w / 2 + (w / 2 - k) * t + 3} {y + h * t}Q{x} {y + h * t + 23} {x + w / 2 - (w / 2 - k) * t - 3} {y + h * t}", c, v) for t in (.24, .78) for c, v in ((metal[3], 17), (metal[1], 9)))
    return s


def heaped(x, y, w, rows):
    """Coins that rise from a rim."""
    s = ""
    for row in range(rows, -1, -1):
        n = max(2, round((w - row * 46) / 34))
        s += "".join(coin(x - (w - row * 46) / 2 + 20 + i * (w - row * 46 - 40) / max(1, n - 1), y - row * 24 + (6 if i % 2 else 0), 21, (i * 37 + row * 23) % 50 - 25) for i in range(n))
    return s


def coins_to_buy():
    goods("Coins1", icon("Coins", 130, 132, 210) + stars((50, 66, 13), (214, 52, 16)))
    goods("Coins2", icon("Coins2", 130, 124, 232))
    goods("Coins3", icon("Coins3", 130, 118, 236) + stars((44, 80, 13), (216, 66, 16)))
    goods("Coins4", icon("Coins3", 178, 98, 172, 5) + icon("Coins3", 86, 116, 190, -3) + icon("Coins2", 186, 178, 120), 112)
    goods("Coins5", heaped(130, 92, 176, 2) + tub(130, 96, 204, 112, WOOD) + spilled((30, 214, 19, 10), (60, 224, 17, -20), (226, 216, 20, -12), (198, 226, 16, 24)) + stars((56, 44, 15), (206, 32, 18), (130, 8, 10)), 116)
    back = icon("Coins3", 50, 120, 124, -8) + icon("Coins3", 212, 120, 124, 8)
    pile = back + heaped(130, 88, 150, 2) + icon("Crown", 130, 26, 96, 6) + tub(130, 92, 172, 116, RED) + icon("Gem", 130, 156, 62) + icon("Coins2", 44, 192, 92) + icon("Coins2", 216, 192, 92)
    goods("Coins6", at(pile, 17, 31, .87) + stars((36, 46, 14), (226, 40, 17)), 120)


def bundle(name, chest, size, more=""):
    """A chest with helpers around it and coins before it."""
    s = icon("Booster/Hammer", 130 - size * .46, 92, 96, -18) + icon("Booster/TNT", 130 + size * .44, 88, 92, 16) + more + icon(chest, 130, 226 - size * .44, size)
    goods(name, s + icon("Booster/Bomb", 46, 184, 84, -6) + icon("Coins2", 206, 184, 92) + stars((34, 60, 12), (224, 40, 15)), 114)


def bundles():
    for number, (chest, size) in enumerate((("ChestLevelOpen", 150), ("ChestStarOpen", 162), ("ChestGoldOpen", 174), ("ChestEpicOpen", 184), ("ChestLegendaryOpen", 194)), 1):
        bundle(f"Bundle{number}", chest, size, icon("Booster/Rocket", 130, 36, 72) if number > 4 else "")
    emblem = lambda name, emblem_name, width=196: goods(name, figure("Emblems/" + emblem_name, 122, 112, width) + icon("Coins2", 196, 178, 112) + icon("Booster/Bomb", 44, 188, 72, -6) + stars((30, 56, 12), (230, 44, 15)), 114)
    emblem("Starter", "StarterPack")
    emblem("Weekend", "WeekendPack")
    emblem("Discount", "DiscountPack")
    goods("Lucky", icon("Gift", 124, 112, 200, -4) + icon("Coins2", 198, 180, 110) + icon("Booster/Bomb", 42, 188, 72, -6) + stars((30, 50, 12), (232, 50, 15)), 114)


if __name__ == "__main__":
    coins_to_buy()
    bundles()
