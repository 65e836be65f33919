// DailyBonusPopup.h: the calendar of the daily bonus. Today's is claimed here, then the one that was missed yesterday can be made
// up for; every seventh claimed day opens a gift of its own.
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

// A day; or the gift for so many claimed days, on the bar.
class DailyBonusRewardItem : public BaseUIComp {
  FIELDS(DailyBonusRewardItem)
  bool isExtraReward = false;
  Ref<Label> dayText;
  Ref<Image> ItemBG, AmountBG;
  Ref<Object> AreaInfo;      // what it gives
  Ref<CanvasGroup> OutLineSelect;
  Ref<Object> CheckDone, CheckMissed;

  void SetData(const DailyBonusConfigItem& configItem, int number);  // from 1
  void UpdateUI();  // who has just been claimed gets his tick before everybody's eyes
  bool IsDone() const;
  bool IsSelected() const;
  bool IsMissed() const;  // and can be fetched
  const DailyBonusConfigItem& Day() const { return configItem; }
  const GlobalRewards::Items& Rewards() const { return items; }
  void OnTap();

 private:
  void Stamp();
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
  // Six days stand in a row, or five when one of them gives several things.
  static std::vector<std::vector<DailyBonusConfigItem>> RowsOf(const std::vector<DailyBonusConfigItem>& days);

 private:
  void MakeRow(const std::vector<DailyBonusConfigItem>& days);
  void ShowAmounts();
  // Its row stands below the upper edge, or as near to it as the list allows.
  void ScrollTo(int day);
  void UpdateUI();
  void Show(const DailyBonusGift& gift);
  void Recover(const DailyBonusGift& missed);
  Action<> AfterGift();
  std::vector<Ref<DailyBonusRewardItem>> listItemRow;  // by day
  int presentDay = -1;  // from 0
  std::pair<int, int> shownFor;  // the club's factor and the player's level
  bool greets = false;  // it came by itself
};
