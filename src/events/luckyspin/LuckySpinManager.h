// LuckySpinManager.h: the wheel of fortune. Each day has one free spin; then a richer wheel turns for coins, five times, and once
// more for a video. GameData counts the spins.
//
//   if (auto prize = LuckySpinManager::I->Spin()) TurnTo(prize->slot);    // paid, counted and given. Then only show it
#pragma once
#include "events/luckyspin/LuckySpinConfig.h"
#include "liveops/BaseDynamicEvent.h"

struct EventSlip;

struct LuckySpinPrize {
  int slot = 0;  // of the wheel, from 0
  bool isVIP = false;  // of the richer one
  GivenRewards given;
  bool isChest = false;
};

class LuckySpinManager : public DynamicEvent<LuckySpinManager> {
  FIELDS(LuckySpinManager)
  using Slots = std::vector<std::vector<LuckySpinConfig>>;
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "LuckySpinSave";
  static constexpr const char *KEY_WAIT_NEXT_TIME = "WaitNextTime", *KEY_CONFIG_URL = "ConfigURL",
                              *KEY_CONFIG_VIP_URL = "ConfigVIPURL", *KEY_VIP_COST_URL = "VIPCostURL";
  static constexpr int PAID_SPINS = 5;
  static constexpr size_t MOST_SLOTS = 8;  // that the wheel shows
  SaveData saveData;
  int waitNextTime = 21600;  // seconds; but each new day begins with a free spin
  Slots ListConfig, ListVIPConfig;
  std::vector<LuckySpinVipCoinConfig> ListVIPCoinConfig;

  LuckySpinManager() {
    KeyDict = {{KEY_WAIT_NEXT_TIME, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_VIP_URL, ""}, {KEY_VIP_COST_URL, ""}};
  }

  // ---- Today
  int SpinsToday() const;
  bool IsSpinVIP() const { return SpinsToday() > 0; }              // the richer wheel
  bool IsTodaySpinAll() const { return SpinsToday() > PAID_SPINS; }
  bool IsFreeSpinDue() const;
  bool CanSpinForVideo() const { return SpinsToday() == PAID_SPINS + 1; }
  int GetTodayVIPCost() const;
  const Slots& GetListConfigByVIPStatus(bool isVIP) const { return isVIP ? ListVIPConfig : ListConfig; }
  std::vector<int> GetListRandomByVIPStatus(bool isVIP) const;

  // Pays, draws, counts and gives. None when it can't be paid, or no spin is left.
  std::optional<LuckySpinPrize> Spin();
  // Videos pay for the day on which he has asked for them, by DayPlayed; one that has begun since keeps its own.
  std::optional<LuckySpinPrize> SpinForVideo(int dayPlayed);
  // Triples a prize, once a day: gives what is missing. False when it has been done.
  bool Triple(LuckySpinPrize& prize, int dayPlayed);

  static Slots GetListConfig(const std::vector<LuckySpinConfig>& rows);
  static int Draw(const std::vector<int>& weights);
  void SetWaitNextTime(const std::string& strDuration);

  // ---- The life of the event
  void Awake() override;
  bool CheckUnlockCondition() const override;
  int GetClaimableRewardCount() const override { return IsAvailable() && IsFreeSpinDue(); }
  bool HandleConfig() override;
  EventSlip Problem() const;

 private:
  LuckySpinPrize Turn(bool isVIP, int price, bool counts);
};
