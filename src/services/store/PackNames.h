// PackNames.h: the names of packs that the code asks for. All packs stand in assets/Configs/IAPPackages.json; tables of
// events name others of them. Some names are misspelled there, and stay so.
#pragma once

// Holds the names as compile-time constants, so they can be used without an instance or any setup.
// Lookups such as IAPPackages::PriceInCoins compare the whole text, so a string here must equal
// the PackageName in the table letter for letter, including spaces and odd spellings. The
// constant's own name is no guide to the text: MaxedOutPiggyBank is "Maxed Out", and SpecialOffer
// is "Conversion Offer". The coin packs also need their prefix, because CoinsFor picks them out by
// "Coin Pack ".
struct PackNames {
  // One declaration for the whole list, so each further name needs its own asterisk. PickOne is a
  // pattern rather than a name: with 1 in place of {0} it gives "PickOne 1", the same text as
  // PickOne1.
  static constexpr const char *WeekendSale = "Weekend Sale", *StarterBundle = "Starter Bundle", *PopBundle = "Pop Bundle",
                              *GreateBundle = "Greate Bundle", *MightyBundle = "Mighty Bundle", *SuperiorBundle = "Superior Bundle",
                              *LegendaryBundle = "Legendary Bundle", *RemovePopupAds = "Remove Pop-up-Ads",
                              *CoinPack1 = "Coin Pack 1", *CoinPack2 = "Coin Pack 2", *CoinPack3 = "Coin Pack 3",
                              *CoinPack4 = "Coin Pack 4", *CoinPack5 = "Coin Pack 5", *CoinPack6 = "Coin Pack 6",
                              *RemovePopupAdsSale = "Remove Pop-up-Ads Sale", *PiggyBank = "Piggy Bank",
                              *SubScriptionWeek = "SubScription Week", *SubScriptionMonth = "SubScription Month",
                              *SubScriptionYear = "SubScription Year", *SubScriptionWeekDeal = "SubScription Week Deal",
                              *SubScriptionMonthDeal = "SubScription Month Deal", *SubScriptionYearDeal = "SubScription Year Deal",
                              *MissionPass = "Mission Pass", *NoelPack1 = "Noel Pack 1", *NoelPack2 = "Noel Pack 2",
                              *NoelPack3 = "Noel Pack 3", *LightingBundle = "Lighting Bundle", *DynamicBundle = "Dynamic Bundle",
                              *Endless1 = "Endless 1", *Endless2 = "Endless 2", *Endless3 = "Endless 3", *PickOne1 = "PickOne 1",
                              *PickOne2 = "PickOne 2", *PickOne3 = "PickOne 3", *PickOne = "PickOne {0}",
                              *PickOneAll = "Pick One All Bundle", *FestivalBundle = "Festival Bundle",
                              *DailyBonusAds = "Daily Bonus Ads", *TeamGiftOfferGold = "Team Gift Offer Gold",
                              *TeamGiftOfferSilver = "Team Gift Offer Silver", *TeamGiftOfferBrozen = "Team Gift Offer Brozen",
                              *MaxedOutPiggyBank = "Maxed Out", *RemoveAdsSpecial = "Remove Ads Special",
                              *RemoveAdsNormal = "Remove Ads Normal", *Cute7Days = "Cute 7 Days", *Noble7Days = "Noble 7 Days",
                              *Majestic7Days = "Majestic 7 Days", *AllInOne1 = "All In One 1", *AllInOne2 = "All In One 2",
                              *AllInOneBoth = "All In One Both", *LevelClear = "Level Clear Bundle",
                              *ProgressPack = "Progress Bundle", *DontGiveUp = "Dont Give Up Bundle",
                              *HardLevel = "Hard Level Bundle", *LuckyDraw = "Lucky Draw Bundle", *TeamPackOffer1 = "Team Pack 1",
                              *TeamPackOffer2 = "Team Pack 2", *SpecialOffer = "Conversion Offer";
  // The length of this array and of those below comes from the list itself, so it grows with each
  // added name.
  static constexpr const char* ArrayWelcomeBackPack[] = {"Welcome Back 1", "Welcome Back 2"};
  static constexpr const char* ArrayPromotionPack[] = {"Promotion Pack 1", "Promotion Pack 2"};
  // The index starts at 0 and the names at 1: "Pack Day 1" is entry 0, and "Pack Day 7" is entry
  // 6.
  static constexpr const char* ArrayPackDay[] = {"Pack Day 1", "Pack Day 2", "Pack Day 3", "Pack Day 4",
                                                 "Pack Day 5", "Pack Day 6", "Pack Day 7"};
  static constexpr const char* ArrayOnSalePack[] = {"Combo Pack 1", "Combo Pack 2", "Combo Pack 3"};
  // Other packs than Endless2 above, whose text is "Endless 2".
  static constexpr const char* ArrayEndless2Pack[] = {"Endless Small", "Endless Medium", "Endless Super"};
};
