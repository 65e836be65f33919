// DailyBonusPopup.h: the calendar of the daily bonus. The player claims today's gift here, and can then make up for missed days.
// Every seventh claimed day brings another gift, which stands on the bar above.
#pragma once
#include "config/DailyBonusConfig.h"
#include "engine/render/Sprite.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class CanvasGroup;
class Image;
class InstantDuelRewardColumn;
class Label;
class ScrollView;
struct DailyBonusGift;

// DailyBonusRewardItem: a day of the calendar, or a gift on the bar (`isExtraReward`).
class DailyBonusRewardItem : public BaseUIComp {
  FIELDS(DailyBonusRewardItem)
  bool isExtraReward = false;
  Ref<Label> dayText;
  Ref<Image> ItemBG, AmountBG;
  Ref<Object> AreaInfo;  // Holds pictures of the rewards.
  Ref<CanvasGroup> OutLineSelect;
  Ref<Object> CheckDone, CheckMissed;

  // `number` counts from 1: the day, or how many days have to be claimed.
  void SetData(const DailyBonusConfigItem& configItem, int number);
  // Shows the present state. A day that was claimed just now gets its tick before the player's eyes.
  void UpdateUI();
  bool IsDone() const;
  bool IsSelected() const;
  bool IsMissed() const;  // The player can make up for this day now.
  const DailyBonusConfigItem& Day() const { return configItem; }
  const GlobalRewards::Items& Rewards() const { return items; }
  void OnTap();

 private:
  void StampTick();
  void ShowState();
  DailyBonusConfigItem configItem;
  int number = 0;
  GlobalRewards::Items items;
};

class DailyBonusPopup : public BaseUIMenu {
  FIELDS(DailyBonusPopup)
  static constexpr const char* identifier = "Popup/DailyBonusPopup";
  Ref<Label> CurrentDayText, DurationText, ProgressDayText;
  Ref<Image> ProgressDay;
  Ref<ScrollView> ScrollItems;
  Ref<Object> AreaRowPrefab;
  Ref<DailyBonusRewardItem> ItemPrefabRow_Normal, ItemPrefabRow_Special;
  std::vector<Ref<DailyBonusRewardItem>> AreaRewardSpecial;
  Ref<InstantDuelRewardColumn> dailyBonusExtraRewardInfor;
  Ref<Button> ClaimButton, RecoverAdsButton, RecoverSubscriptionButton;
  Ref<Object> AreaRecover, AreaCombackTomorrow;
  Ref<class TimeBoardItem> DurationADayText;

  void Awake() override;
  void OnEnable() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnTapDay(const DailyBonusRewardItem& item);
  void OnHelp();
  void OnClaim();
  void OnRecoverAds();
  void OnRecoverSubscription();

  static Routine CRShowAtHome();
  // Six days stand in a row, or five if one of them gives several things.
  static std::vector<std::vector<DailyBonusConfigItem>> RowsOf(const std::vector<DailyBonusConfigItem>& days);

 private:
  void MakeRow(const std::vector<DailyBonusConfigItem>& days);
  void PlaceGiftsOnBar();
  void ShowAmounts();
  // Scrolls until the row of this day stands at the upper edge, or as near to it as the list allows.
  void ScrollTo(int day);
  void UpdateUI();
  void ShowButtons();
  void Show(const DailyBonusGift& gift);
  void Recover(const DailyBonusGift& missed);
  // What happens after a gift was shown.
  Action<> AfterGift();
  std::vector<Ref<DailyBonusRewardItem>> listItemRow;  // One for each day.
  int presentDay = -1;                                 // From 0.
  std::pair<int, int> shownFor;                        // The factor for subscribers, and the level, of the amounts.
  bool greets = false;                                 // The home has opened the popup, not the player.
};
