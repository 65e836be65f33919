// DailyBonusPopup.h: the calendar of the daily bonus. The player claims today's gift here, and can then make up for missed
// days. Every seventh claimed day brings another gift, which stands on the bar above.
#pragma once
#include "events/dailybonus/DailyBonusRewardItem.h"
#include "framework/menus/BaseUIMenu.h"

class Button;
class Image;
class InstantDuelRewardColumn;
class Label;
class ScrollView;
struct DailyBonusGift;

class DailyBonusPopup : public BaseUIMenu {
  FIELDS(DailyBonusPopup)
  static constexpr const char* identifier = "Popup/DailyBonusPopup";
  Ref<Label> CurrentDayText, DurationText, ProgressDayText;
  Ref<Image> ProgressDay;
  Ref<ScrollView> ScrollItems;
  Ref<Object> AreaRowPrefab;
  Ref<DailyBonusDayItem> ItemPrefabRow_Normal, ItemPrefabRow_Special;
  std::vector<Ref<DailyBonusGiftItem>> AreaRewardSpecial;  // On the bar.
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
  std::vector<Ref<DailyBonusDayItem>> listItemRow;  // One for each day.
  int presentDay = -1;                              // From 0.
  // What the shown amounts depend on.
  struct AmountsFor {
    int factorOfClub = 0, level = 0;
    bool operator==(const AmountsFor&) const = default;
  } shownFor;
  bool greets = false;  // The home has opened the popup, not the player.
};
