// DailyBonusRewardItem.h: what stands in the calendar of the daily bonus: its days, and above them the gifts for so many
// claimed days.
#pragma once
#include "config/DailyBonusConfig.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"

class CanvasGroup;
class Image;
class Label;

// DailyBonusRewardItem: what both kinds have in common.
class DailyBonusRewardItem : public BaseUIComp {
  FIELDS(DailyBonusRewardItem)
  Ref<Label> dayText;
  Ref<Image> ItemBG;
  Ref<CanvasGroup> OutLineSelect;  // Glows while there is something to claim.
  Ref<Object> CheckDone;

  // Shows the present state. What was claimed just now gets its tick before the player's eyes.
  void UpdateUI();
  const DailyBonusConfigItem& Day() const { return configItem; }
  void OnTap();

 protected:
  virtual bool IsDone() const = 0;
  virtual bool IsWaiting() const = 0;  // It can be claimed now, if that hasn't been done.
  virtual void ShowState();
  DailyBonusConfigItem configItem;
  int number = 0;  // From 1: the day, or how many days have to be claimed.

 private:
  void StampTick();
};

class DailyBonusDayItem : public DailyBonusRewardItem {
  FIELDS(DailyBonusDayItem)
  Ref<Image> AmountBG;
  Ref<Object> AreaInfo;  // Holds pictures of the rewards.
  Ref<Object> CheckMissed;

  void SetData(const DailyBonusConfigItem& day, int newNumber);
  const GlobalRewards::Items& Rewards() const { return items; }

 private:
  bool IsDone() const override;
  bool IsWaiting() const override;
  void ShowState() override;
  bool IsMissed() const;  // The player can make up for this day now.
  GlobalRewards::Items items;
};

class DailyBonusGiftItem : public DailyBonusRewardItem {
  FIELDS(DailyBonusGiftItem)
  void SetData(const DailyBonusConfigItem& day, int newNumber);

 private:
  bool IsDone() const override;
  bool IsWaiting() const override;
};
