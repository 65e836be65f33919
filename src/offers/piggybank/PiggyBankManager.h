// PiggyBankManager.h: a pig that saves coins for some days: each new level drops some into it. Once it holds enough, whoever pays for it
// may break it and has them all. It comes only once: bought, or when its days are over, it has gone for good.
//
// A win's coins are in it, and saved, with the win itself; popups only show them.
#pragma once
#include "config/PiggyBankConfig.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

ENUM(PiggyBankState, None = -1, Enable, Disable)  // not yet here, here, gone

struct RemoteGates;

class PiggyBankManager : public DynamicEvent<PiggyBankManager> {
  FIELDS(PiggyBankManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "piggy_bank_data", *KEY_PACKAGE_NAME = "packageName", *KEY_PRICE_TYPE = "priceType",
                              *KEY_PRICE = "price";
  static constexpr const char* PACK_NAME = "Piggy Bank";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int AccumulateRewards = 0;  // may be more than it holds
    int CounterShowPiggyBankPopup = 0;  // only carried to the cloud and back
    int64_t ActiveDayPiggyBank = -1;  // its first moment, as a file time
    bool IsStatusShowPiggyBankPopup = true;  // the player has not met it yet
    PiggyBankState piggyBankState = PiggyBankState::None;
    int LevelBecomeFull = -1;
    bool UseCheatPiggy = false, isClaimed = false, isEndTimeWithNotBuy = false;
    std::string packageName = PACK_NAME;
    ePriceType priceType = ePriceType::IAP;
    int price = 0;  // coins or videos
    int watchAdsCount = 0;
    std::vector<int> listCounterShowPopup;  // how often it has opened by itself, by reason
    int saveLevel = 0, counterLevel = -1, counterEveryLevel = 0;
    int counterUserSession = 0;
    int64_t lastTime = -1;  // a day, for CheckPassedDays
    int dayFullShown = -1;  // when he saw last that no more fits into it, as GameData::DayPlayed counts
  };
  SaveData saveData;

  PiggyBankManager() { KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}}; }

  // What the server asks for a pig; the burst one is sold in the same way.
  template <class Record>
  static void ReadPrice(const Map<std::string, std::string>& keys, Record& record) {
    record.packageName = keys.Get(KEY_PACKAGE_NAME);
    record.priceType = Parse<ePriceType>(keys.Get(KEY_PRICE_TYPE), true).value_or(record.priceType);
    record.price = int(Text::ToInt(keys.Get(KEY_PRICE)).value_or(record.price));
  }

  // ---- What is in it
  int GetCoinPiggy() const;
  bool IsFull() const;
  bool CanPushPiggyBankPopup() const;  // it may be broken
  void AddCoinInPiggy(int value);
  static int RewardFor(int stars);
  // What the last win has dropped into it, for its show; 0 when that was shown.
  int TakeGain();
  int GetCoinPiggyBefore(int gained) const;  // what it held until then
  bool TakeShowOf(int gained);  // a full one shows only once a day that no more fits into it

  // ---- Its time
  DateTime StartEventPiggy() const { return DateTime::FromFileTime(saveData.ActiveDayPiggyBank); }
  bool isHalfTime() const;
  void ActiveEventPiggyBanks();
  void DisableEventPiggyBank();
  bool CanShowAtMain() const { return CheckUnlockCondition() && !CheckEndCondition() && !IsTakenOff(); }

  // ---- Opening by itself
  bool WouldShowPopup(int levelView, eShowPiggyBankPlace placeType) const { return ReasonToShow(levelView, placeType); }
  bool CheckShowPopup(int levelView, eShowPiggyBankPlace placeType);  // the same, and it opens now
  bool IsNew() const { return saveData.IsStatusShowPiggyBankPopup && CanShowAtMain(); }
  void SetMet();

  // ---- Elsewhere
  std::vector<int> ForCloud() const;
  void OverridePiggyBankFromCloud(const std::vector<int>& values);
  void UpdateCheatPiggy(bool value);

  void Awake() override;
  void OnAllDataLoaded() override;
  bool CheckUnlockCondition() const override;
  bool IsUnlocked() const override { return BaseDynamicEvent::IsUnlocked() && CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return saveData.piggyBankState == PiggyBankState::Disable; }
  int64_t GetRemainTime() const override;
  bool HandleConfig() override;
  // One that has begun goes on, whatever the server sends.
  bool GoesOnInNextWindow() const override { return saveData.piggyBankState != PiggyBankState::None; }
  void CheckAvailable() override;
  void GoOnAfter(int64_t pause) override;
  void WriteProfile(ProfileFullInfo& profile) const override;
  void ReadProfile(const ProfileFullInfo& profile) override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  void OnPackBought(const PackSale&) override;
  int* AdsOf(const std::string&) override { return &saveData.watchAdsCount; }

 private:
  void OnGatesSent(const RemoteGates& gates);
  int ShownFor(eShowPiggyBankPopupType reason) const;
  bool IsDone(eShowPiggyBankPopupType reason) const;
  const ShowPiggyBankConfig* ReasonToShow(int levelView, eShowPiggyBankPlace placeType) const;
  bool FiresNow(int levelView, const ShowPiggyBankConfig& row) const;
  void CountWin();
  void OnStartPass();
  void OnWin();
  void OnMoreStars(int stars);
  // Of this run of the game.
  struct Run {
    bool isInitSession = true, isNewSession = true;
    int counterWin = 0;
  } run;
  int gain = 0;
};
