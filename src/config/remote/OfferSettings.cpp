// OfferSettings.cpp: reads the texts on packs, offers and the piggy bank.
#include "config/remote/OfferSettings.h"

#include <algorithm>

#include "config/remote/SettingsText.h"
#include "services/store/IAPManager.h"

// ---- Packs. The texts name them by short codes

static const Map<std::string, std::string> IAPPackNameConvert = {
    {"weekend", "Weekend Sale"},       {"starter", "Starter Bundle"},      {"pop", "Pop Bundle"},
    {"greate", "Greate Bundle"},       {"mighty", "Mighty Bundle"},        {"superior", "Superior Bundle"},
    {"legendary", "Legendary Bundle"}, {"removeads", "Remove Pop-up-Ads"}, {"removeadssale", "Remove Pop-up-Ads Sale"},
    {"pack1", "Coin Pack 1"},          {"pack2", "Coin Pack 2"},           {"pack3", "Coin Pack 3"},
    {"pack4", "Coin Pack 4"},          {"pack5", "Coin Pack 5"},           {"pack6", "Coin Pack 6"},
    {"piggy", "Piggy Bank"},
};

// The name of a pack, or "" for an unknown code. Blanks and capitals in the code don't matter.
static std::string PackNameOf(std::string_view code) {
  const std::string name = IAPPackNameConvert.Get(Text::Lower(Text::Replace(std::string(code), " ", "")));
  if (!name.empty()) return name;
  std::vector<std::string> knownCodes;
  for (const auto& [knownCode, pack] : IAPPackNameConvert) knownCodes.push_back(knownCode);
  SettingFaults::TellUnfit(code, "code of a pack; there are " + Text::Join(knownCodes, ", "));
  return "";
}

static std::vector<std::string> PacksOf(const SettingsText& text) {
  std::vector<std::string> packs;
  for (size_t i = 0; i < text.Count(); i++) {
    const std::string pack = PackNameOf(text[i]);
    if (!pack.empty()) packs.push_back(pack);
  }
  return packs;
}

void OfferSettings::TakeShowPopupMain(const SettingsText& text) { ShowPopupMainList = PacksOf(text); }
void OfferSettings::TakePackSortShop(const SettingsText& text) { PackSortShopList = PacksOf(text); }
void OfferSettings::TakeHideShop(const SettingsText& text) { HideShopList = PacksOf(text); }

// "starter;3;pop;5": the starter bundle costs three videos, the pop bundle five.
void OfferSettings::TakeOfferAds(const SettingsText& text) {
  OfferAdsDict.Clear();
  for (size_t i = 0; i + 1 < text.Count(); i += 2) {
    std::string pack = PackNameOf(text[i]);
    int count = 0;
    if (!pack.empty() && text.Take(i + 1, count)) OfferAdsDict.Set(pack, count);
  }
  IAPManager::UpdateIapConfigExt(OfferAdsDict);
}

std::string OfferSettings::GetPopupBundleInMain(int curIndex) const {
  if (ShowPopupMainList.empty() || curIndex < 0) return "";
  return ShowPopupMainList[size_t(curIndex) % ShowPopupMainList.size()];
}

// "off", or "on;7": IsShowPackDiscount and PackDiscountTime.
void OfferSettings::TakeComboPackDiscount(const SettingsText& text) {
  if (text[0] != "on" && text[0] != "off") return;
  IsShowPackDiscount = text[0] == "on";
  if (IsShowPackDiscount) text.Take(1, PackDiscountTime);
}

// "3;2": the numbers that GetOutOfMoveNumAds returns.
void OfferSettings::TakeOutOfMove(const SettingsText& text) {
  if (text.Count() < 2) return;
  text.Take(0, OutOfMoveNumAds[0]);
  text.Take(1, OutOfMoveNumAds[1]);
}

int OfferSettings::GetOutOfMoveNumAds(int num) const { return num <= 1 ? OutOfMoveNumAds[0] : OutOfMoveNumAds[1]; }

// ---- The daily offer, and more coins for a win

// "2;7;8": for 7 days after a purchase, the next offer comes after 2 days. Otherwise it comes after 8 hours.
void OfferSettings::TakeOfferTimeFrequency(const SettingsText& text) {
  if (text.Count() != 3) return;
  text.Take(0, OfferTimeFrequency.daysAfterPurchase);
  text.Take(1, DayToChangeOfferTimeFrequency);
  text.Take(2, OfferTimeFrequency.hours);
}

// "5;2": once the player has taken five daily offers, their reward is doubled.
void OfferSettings::TakeRewardBonus(const SettingsText& text) {
  if (text.Count() != 2) return;
  text.Take(0, NumToGetRewardBonus);
  if (text.Take(1, AmountRewardBonus)) AmountRewardBonus = std::max(AmountRewardBonus, 1);
}

// "24;2;48;3;4": a player who has watched no video for 24 hours gets twice the coins for a win, and three times as many after
// another 48 hours. The last number is the factor that stays from then on.
void OfferSettings::TakeX2Reward(const SettingsText& text) {
  if (text.Count() != 5) return;
  auto takeFactor = [&](size_t at, int& factor) {
    if (text.Take(at, factor)) factor = std::max(factor, 2);
  };
  text.Take(0, TimeCheckNotWatchAds.first);
  takeFactor(1, MultiplyRewardWin.first);
  text.Take(2, TimeCheckNotWatchAds.later);
  takeFactor(3, MultiplyRewardWin.later);
  takeFactor(4, MultiplyRewardWinForever);
}

// ---- Piggy bank

// "100;300;500;5000;10000": a win with one, two or three stars puts so many coins into the piggy bank. The player can buy it
// from 5000 coins on, and it holds 10000.
void OfferSettings::TakePiggy(const SettingsText& text) {
  if (!text.Has(5)) return;
  for (size_t i = 0; i < PiggyCoinReward.size(); i++) text.Take(i, PiggyCoinReward[i]);
  int min = piggyCoinMin, max = piggyCoinMax;
  text.Take(3, min);
  text.Take(4, max);
  if (min > max) return SettingFaults::Tell(Text::Format("it can be bought from {0} coins on, but holds only {1}", min, max));
  piggyCoinMin = min;
  piggyCoinMax = max;
}
