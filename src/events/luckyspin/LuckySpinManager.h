// LuckySpinManager.h: the wheel of fortune. Each day the player has one free spin. After that the wheel has richer prizes,
// and can be turned five times for coins and once more for a video. GameData counts the spins.
//
//   if (auto prize = LuckySpinManager::I->Spin()) TurnTo(prize->slot);   // Paid, counted and given already: only show it.
#pragma once
#include "events/luckyspin/LuckySpinConfig.h"
#include "liveops/BaseDynamicEvent.h"

struct EventSlip;

struct LuckySpinPrize {
  int slot = 0;          // The field that was drawn, from 0.
  bool isVIP = false;    // It was the wheel with the richer prizes.
  GivenRewards given;    // What the player has got.
  bool isChest = false;  // The field holds several rewards.
};

class LuckySpinManager : public DynamicEvent<LuckySpinManager> {
  FIELDS(LuckySpinManager)
  using Slots = std::vector<std::vector<LuckySpinConfig>>;
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "LuckySpinSave";
  static constexpr const char *KEY_WAIT_NEXT_TIME = "WaitNextTime", *KEY_CONFIG_URL = "ConfigURL",
                              *KEY_CONFIG_VIP_URL = "ConfigVIPURL", *KEY_VIP_COST_URL = "VIPCostURL";
  static constexpr int PAID_SPINS = 5;
  static constexpr size_t MOST_SLOTS = 8;  // The wheel shows so many fields.
  SaveData saveData;
  int waitNextTime = 21600;  // A setting of the event's line. It has no effect: each new day begins with its one free spin.
  Slots ListConfig, ListVIPConfig;
  std::vector<LuckySpinVipCoinConfig> ListVIPCoinConfig;

  LuckySpinManager() {
    KeyDict = {{KEY_WAIT_NEXT_TIME, "21600"}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_VIP_URL, ""}, {KEY_VIP_COST_URL, ""}};
  }

  // ---- Today
  int SpinsToday() const;
  bool IsSpinVIP() const { return SpinsToday() > 0; }  // The wheel has the richer prizes now.
  bool IsTodaySpinAll() const { return SpinsToday() > PAID_SPINS; }
  bool IsFreeSpinDue() const;
  bool CanSpinForVideo() const { return SpinsToday() == PAID_SPINS + 1; }
  int GetTodayVIPCost() const;
  const Slots& GetListConfigByVIPStatus(bool isVIP) const { return isVIP ? ListVIPConfig : ListConfig; }
  std::vector<int> GetListRandomByVIPStatus(bool isVIP) const;  // The weights of the fields. 0 for those that give nothing.

  // Pays for a spin, draws the prize and gives it. Empty if the player can't pay, or has no spin left today.
  std::optional<LuckySpinPrize> Spin();
  // `dayPlayed` is the day on which the player has asked for the video (GameData::DayPlayed). If midnight has passed since,
  // the spin doesn't count for the new day.
  std::optional<LuckySpinPrize> SpinForVideo(int dayPlayed);
  // Gives the prize two more times, and adds that to `prize`. False if the player has tripled one on this day already.
  [[nodiscard]] bool Triple(LuckySpinPrize& prize, int dayPlayed);

  static Slots GetListConfig(const std::vector<LuckySpinConfig>& rows);  // The rows of each field.
  static int Draw(const std::vector<int>& weights);                      // Returns an index.
  void SetWaitNextTime(const std::string& strDuration);

  // ---- The life of the event
  void Awake() override;
  bool CheckUnlockCondition() const override;
  int GetClaimableRewardCount() const override { return IsAvailable() && IsFreeSpinDue(); }
  bool HandleConfig() override;
  EventSlip Problem() const;

 private:
  enum class eCount : int { Yes, No };    // Is it one of today's spins?
  bool CanWinAnything(bool isVIP) const;  // False if only newer versions of the game know what is on the wheel.
  LuckySpinPrize Turn(bool isVIP, int price, eCount counts);
};
