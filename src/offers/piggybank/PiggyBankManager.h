// PiggyBankManager.h: a pig that saves coins for some days. Each new level that the player wins drops coins into it. Once
// it holds enough, the player can pay to break it, and gets all coins. There is only one pig: when it was bought, it never
// comes back. If its days ended before that, it comes back only if they aren't over after all, because designers have given it
// more days, or a clock was wrong. Its days begin anew if the player has watched some of the videos that pay for it.
//
// The coins of a win are saved in the pig together with the win. Popups only show them.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "offers/piggybank/PiggyReminders.h"

// None: the pig hasn't come yet. Enable: it is there. Disable: it has gone.
ENUM(PiggyBankState, None = -1, Enable, Disable)

struct PackOffer;
struct RemoteGates;

class PiggyBankManager : public DynamicEvent<PiggyBankManager> {
  FIELDS(PiggyBankManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "piggy_bank_data", *KEY_PACKAGE_NAME = "packageName", *KEY_PRICE_TYPE = "priceType",
                              *KEY_PRICE = "price";
  static constexpr const char* PACK_NAME = "Piggy Bank";
  struct SaveData : BaseDynamicEventSaveData, PiggyReminders {
    FIELDS(SaveData)
    int AccumulateRewards = 0;               // The coins that have dropped into the pig. This may be more than it can hold.
    int CounterShowPiggyBankPopup = 0;       // Unused, but the cloud's copy has it.
    int64_t ActiveDayPiggyBank = -1;         // When the pig's days have begun, as a file time.
    bool IsStatusShowPiggyBankPopup = true;  // The player hasn't seen the pig yet.
    PiggyBankState piggyBankState = PiggyBankState::None;
    int LevelBecomeFull = -1;
    int cheatCoins = 0;  // What the testers' switch Cheat_Coin_PiggyBank has put in. It takes out so much when it goes off.
    bool UseCheatPiggy = false, isClaimed = false, isEndTimeWithNotBuy = false;
    std::string packageName = PACK_NAME;
    ePriceType priceType = ePriceType::IAP;
    int price = 0;  // In coins or videos, as priceType says.
    int watchAdsCount = 0;
    int dayFullShown = -1;  // When the player last saw that no more coins fit in, as GameData::DayPlayed counts days.
  };
  SaveData saveData;

  PiggyBankManager() { KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}}; }

  // Reads the price that the server has set. MaxedOutPiggyBankManager has the same settings.
  template <class Record>
  static void ReadPrice(const Map<std::string, std::string>& keys, Record& record) {
    record.packageName = keys.Get(KEY_PACKAGE_NAME);
    record.priceType = Parse<ePriceType>(keys.Get(KEY_PRICE_TYPE), true).value_or(record.priceType);
    record.price = int(Text::ToInt(keys.Get(KEY_PRICE)).value_or(record.price));
  }

  // ---- What is in it
  int GetCoinPiggy() const;
  bool IsFull() const;
  bool CanPushPiggyBankPopup() const;  // The pig holds enough to be broken.
  void AddCoinInPiggy(int value);
  static int RewardFor(int stars);
  // The coins that the last win has dropped into the pig, to be shown once: the next call returns 0.
  [[nodiscard]] int TakeGain();
  int GetCoinPiggyBefore(int gained) const;  // What the pig held before.
  // Must the show of these coins come? If no more fit in, it comes only once a day, and this call notes that it does.
  [[nodiscard]] bool TakeShowOf(int gained);

  // The pig as its card sells it. Until it holds enough to be broken, the card only shows its coins.
  PackOffer Offer() const;

  // ---- Its time
  DateTime StartEventPiggy() const { return DateTime::FromFileTime(saveData.ActiveDayPiggyBank); }
  bool isHalfTime() const;
  void ActiveEventPiggyBanks();
  void DisableEventPiggyBank();
  bool CanShowAtMain() const { return CheckUnlockCondition() && !CheckEndCondition() && !IsTakenOff(); }

  // ---- Opening by itself
  bool WouldShowPopup(int levelView, eShowPiggyBankPlace placeType) const { return ReasonToShow(levelView, placeType); }
  // The same question. If the answer is true, this notes that the popup opens now.
  bool CheckShowPopup(int levelView, eShowPiggyBankPlace placeType);
  // At home the pig greets when the player meets it, and later when it has a reason to open its popup.
  bool HasNewsAtHome() const;
  void NoteNewsShown();
  bool IsNew() const { return saveData.IsStatusShowPiggyBankPopup && CanShowAtMain(); }
  void SetMet();

  // ---- Elsewhere
  std::vector<int64_t> ForCloud() const;
  void OverridePiggyBankFromCloud(const std::vector<int64_t>& values);
  void UpdateCheatPiggy(bool value);

  void Awake() override;
  void OnAllDataLoaded() override;
  bool CheckUnlockCondition() const override;
  bool IsUnlocked() const override { return BaseDynamicEvent::IsUnlocked() && CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return saveData.piggyBankState == PiggyBankState::Disable; }
  int64_t GetRemainTime() const override;
  bool HandleConfig() override;
  // A pig that has come stays, whatever window the server has now.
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
  const ShowPiggyBankConfig* ReasonToShow(int levelView, eShowPiggyBankPlace placeType) const;
  void OnStartPass();
  void OnWin();
  void OnMoreStars(int stars);
  bool IsPartlyPaid() const;
  PiggyReminders::Run run;
  int gain = 0;  // See TakeGain.
};
