// OfferSettings.h: which packs the shop and the home screen offer, what videos pay for, and when the piggy bank is full. These settings
// are a part of GameRemoteConfig.
//
// The server sends them as short texts. Each function called Take… reads one of them, and the .cpp file shows an example.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/Map.h"

class SettingsText;

class OfferSettings {
 public:
  // ---- Packs, by their names
  std::vector<std::string> PackSortShopList, HideShopList;
  std::vector<std::string> ShowPopupMainList;  // meant for offers on the home screen; nothing asks for them yet
  std::string GetPopupBundleInMain(int curIndex) const;  // one of them, by a running number; "" if there are none
  Map<std::string, int> OfferAdsDict;  // packs that cost videos, with the number of videos
  bool IsIAPOfferAds(const std::string& packName) const { return OfferAdsDict.Contains(packName); }
  bool IsShowPackDiscount = true;  // Nothing uses this and the next one yet.
  float PackDiscountTime = 7;
  int GetOutOfMoveNumAds(int num) const;

  // ---- The daily offer for ads
  // The time until the next offer: in days for a player who has bought something lately (`isBuyIAP`), else in hours.
  float GetOfferTimeFrequency(bool isBuyIAP) const {
    return isBuyIAP ? OfferTimeFrequency.daysAfterPurchase : OfferTimeFrequency.hours;
  }
  float DayToChangeOfferTimeFrequency = 7;  // For so many days a purchase counts as one made lately.
  int NumToGetRewardBonus = 5, AmountRewardBonus = 2;

  // ---- More coins for a win, for players who have watched no video for some hours
  float GetTimeCheckNotWatchAds(bool isFirst) const { return isFirst ? TimeCheckNotWatchAds.first : TimeCheckNotWatchAds.later; }
  int GetMultipleRewardWin(bool isFirst) const { return isFirst ? MultiplyRewardWin.first : MultiplyRewardWin.later; }
  int MultiplyRewardWinForever = 2;

  // ---- Piggy bank
  std::array<int, 3> PiggyCoinReward = {10, 30, 50};  // coins for a win with one, two and three stars
  // With so many coins the player can buy the bank, and so many fit into it.
  int PiggyCoinMin() const { return piggyCoinMin ? piggyCoinMin : 1; }
  int PiggyCoinMax() const { return piggyCoinMax ? piggyCoinMax : 1; }
  static constexpr bool StatusPiggyBank = true;

 protected:
  void TakeShowPopupMain(const SettingsText& text);
  void TakePackSortShop(const SettingsText& text);
  void TakeHideShop(const SettingsText& text);
  void TakeOfferAds(const SettingsText& text);
  void TakeComboPackDiscount(const SettingsText& text);
  void TakeOutOfMove(const SettingsText& text);
  void TakeOfferTimeFrequency(const SettingsText& text);
  void TakeRewardBonus(const SettingsText& text);
  void TakeX2Reward(const SettingsText& text);
  void TakePiggy(const SettingsText& text);

 private:
  struct {
    float first = 24, later = 24;  // hours
  } TimeCheckNotWatchAds;
  struct {
    int first = 2, later = 2;
  } MultiplyRewardWin;
  struct {
    float daysAfterPurchase = 2, hours = 8;
  } OfferTimeFrequency;
  std::array<int, 2> OutOfMoveNumAds = {3, 2};
  int piggyCoinMin = 500, piggyCoinMax = 1000;
};
