/*
 * Lists the names of four enums: the main buttons, how they animate, how their content is
 * downloaded, and the events at the bottom.
 */
#include "startup/config/eButtonMainType.h"

NAMES_OF(eButtonMainType, None, LevelChest, Challenge, Quest, ChestChase, MissionPass, EggsPass, USAPass, TropicalPass, GoldenPass,
         HalloweenPass, UserLeague, DuckRace, CollectItems, LavaQuest, InstantShowdown, Streak, LuckySpin, FreeCoin,
         DailyBonusChange, Social, Pinatas, TeamChest, Collection, SpringRise, Tournament, TeamChestLeague, StarChest, PiggyBank,
         MaxedOut, StarterPack, WeekendPack, FestivalBundle_Laser, FestivalBundle_ColorPop, FestivalBundle_Halloween, TeamGift,
         SuperSale, DailyBonusAds, PickOne, ComboPack, Endless, Endless2, PromotionPack, DiscountPack, PurchaseBonus, OfferDailyAds,
         RemoveAds, RemoveAds2, OfferAllInOne, OfferProgress, OfferTravelDeal, WinStreak, Festival)
NAMES_OF(eButtonAnimType, Default, Show, Download, DownloadComplete, Fly, Full)
NAMES_OF(eDownloadDLC_Type, None, Auto, Manual)
NAMES_OF(eBottomEventType, HardOffer, DuckRace, WeeklyContest, MissionPass, FriendsScore, SignInSocial, TournamentPass,
         OfferTravelDeal)
