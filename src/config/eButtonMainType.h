// eButtonMainType.h: the feature buttons of the main menu, and the small tags that advertise the same features.
#pragma once
#include "engine/types/Fields.h"

ENUM(eButtonMainType, None = -1, LevelChest = 0, Challenge = 20, Quest = 40, ChestChase = 60, MissionPass = 80, EggsPass, USAPass,
     TropicalPass, GoldenPass, HalloweenPass, UserLeague = 100, DuckRace = 120, CollectItems = 140, LavaQuest = 160,
     InstantShowdown = 180, Streak = 200, LuckySpin = 220, FreeCoin = 240, DailyBonusChange = 260, Social = 280, Pinatas = 300,
     TeamChest = 320, Collection = 340, SpringRise = 360, Tournament = 380, TeamChestLeague = 400, StarChest = 10000,
     PiggyBank = 10020, MaxedOut = 10040, StarterPack = 10060, WeekendPack = 10080, FestivalBundle_Laser = 10100,
     FestivalBundle_ColorPop, FestivalBundle_Halloween, TeamGift = 10120, SuperSale = 10140, DailyBonusAds = 10160, PickOne = 10180,
     ComboPack = 10200, Endless = 10220, Endless2 = 10240, PromotionPack = 10260, DiscountPack = 10280, PurchaseBonus = 10300,
     OfferDailyAds = 10320, RemoveAds = 10340, RemoveAds2 = 10360, OfferAllInOne = 10380, OfferProgress = 10400,
     OfferTravelDeal = 10760, WinStreak = 10860, Festival = 20000)

// The clips of such a button, and whether the pictures of its event are downloaded without being asked for.
ENUM(eButtonAnimType, Default, Show, Download, DownloadComplete, Fly, Full)
ENUM(eDownloadDLC_Type, None = -1, Auto, Manual)

// The boards below the level popups.
ENUM(eBottomEventType, HardOffer, DuckRace, WeeklyContest, MissionPass, FriendsScore, SignInSocial, TournamentPass, OfferTravelDeal)
