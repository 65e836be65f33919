// PlayerAds.h: which ads the player has watched, and how long no interstitials come. (Interstitials cover the screen between
// levels.) It is a part of GameData.
#pragma once
#include "config/remote/RemoteRecords.h"
#include "player/PlayerLevels.h"

struct AdsRecord {
  int NumCoinAds = 0;  // on the day of CoinAdsTime
  std::string CoinAdsTime;
  int DayNotWatchFreeCoin = -1;
  int numLevelNotShowAdsInter = 0;
  int64_t FreeAdsTime = 0;
  int PaidFeeRemoveAdsInter = 0;
  std::shared_ptr<::RemoveAdsByAdsConfig> RemoveAdsByAdsConfig = std::make_shared<::RemoveAdsByAdsConfig>();
  int lastMaxLevelPlayShowRemoveAdsPopup = 0;
};

class PlayerAds : RecordPart {
 public:
  PlayerAds(AdsRecord& record, const LevelRecord& levels, ISaveData& whole) : RecordPart(whole), record(record), levels(levels) {}

  // Videos that pay coins. CountCoinAd counts one more for today. DayNotWatchFreeCoin counts days without any.
  void CountCoinAd();
  void SetDayNotWatchFreeCoin(int days) { Change(record.DayNotWatchFreeCoin, days); }
  // How many more levels end without an interstitial. Without `forceUpdate`, only the first call after the start sets it.
  int NumLevelNotShowAdsInter() const { return record.numLevelNotShowAdsInter; }
  void SetNumLevelNotShowAdsInter(int value, bool forceUpdate);
  // The offer to remove ads has been shown; it comes back some levels later.
  void NoteRemoveAdsOffer() { Store(record.lastMaxLevelPlayShowRemoveAdsPopup, levels.MaxLevelPlayed); }

  // ---- "Remove ads by ads": the player watches some videos, and then sees no interstitials for a while.
  bool CanShowRemoveAdsByAdsPopup() const;
  bool CanRemoveAdsByAds() const;  // Enough videos have been watched.
  void BeginRemoveAdsByAds();
  int64_t FreeAdsTime() const { return record.FreeAdsTime; }  // the end of that while, in seconds of TimeOnline's clock
  void SetFreeAdsTime(int64_t time) { Change(record.FreeAdsTime, time); }
  int PaidFeeRemoveAdsInter() const { return record.PaidFeeRemoveAdsInter; }  // videos watched for it
  void SetPaidFeeRemoveAdsInter(int count) { Change(record.PaidFeeRemoveAdsInter, count); }
  const std::shared_ptr<::RemoveAdsByAdsConfig>& RemoveAdsByAdsConfig() const { return record.RemoveAdsByAdsConfig; }
  void SetRemoveAdsByAdsConfig(std::shared_ptr<::RemoveAdsByAdsConfig> config) { Change(record.RemoveAdsByAdsConfig, config); }

 protected:
  void BeginCoinAdsDay();

 private:
  AdsRecord& record;
  const LevelRecord& levels;
  bool wasNumLevelSet = false;  // by SetNumLevelNotShowAdsInter, since the start of the game
};
