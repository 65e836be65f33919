// ExportResourceManager.h: the sheet that designers read the game's economy from: what players got and spent, and why. One
// record for all that came from one place in the same play of a level. What is older than a month is summed up by day and place.
//
// GameData feeds it with each change of a balance. What the reasons of analytics don't tell, whoever gives or takes can add:
//   ExportResourceManager::Detail spin({.reason = "lucky_spin"});
//   GameData::I->CoinSpend(cost, eTLocationType::Event, eTSpendReason::join_event_instant);
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/analytics/TrackSourceInfo.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTSpendReason : int;

class ExportResourceManager : public SingletonMono<ExportResourceManager>, public ISaveData {
  FIELDS(ExportResourceManager)
  // When it happened. Fields are the columns of the tables, in this order.
  struct Situation {
    FIELDS(Situation)
    int playId = 0;         // from 1
    std::string levelType;  // "story" or "challenge"
    int level = 0;
    std::string challengeId;
    int maxLevel = 0, playOrder = 0;
    std::string winStatus;       // "0" never won, "1" at the first try, "2"
    std::string day;
    bool IsSame(const Situation& other) const;
  };
  struct Amounts {
    FIELDS(Amounts)
    int coin = 0, bomb = 0, rainbow = 0, thunder = 0, laser = 0, thunderBolt = 0, colorBrush = 0, rocket = 0;
    int64_t thunderBoltTime = 0, colorBrushTime = 0, rocketTime = 0;  // seconds
    int card = 0;
    void Add(ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
    void Add(const Amounts& other);
  };
  struct ExportSourceDataItem {
    FIELDS(ExportSourceDataItem)
    Situation situation;
    std::string resourceType, resourceReason, price;
    Amounts amounts;
  };
  struct ExportSinkDataItem {
    FIELDS(ExportSinkDataItem)
    Situation situation;
    std::string location;
    Amounts amounts;
  };
  struct DataSave {
    FIELDS(DataSave)
    std::vector<ExportSourceDataItem> sources;
    std::vector<ExportSinkDataItem> sinks;
    // The same, as they are stored: tables, those of earlier days packed. So a save grows by what a day brings.
    std::string sourceTable, sinkTable, oldSources, oldSinks;
  } Data;
  static constexpr int DAYS_IN_FULL = 30;
  static inline int (*askLevel)() = nullptr;  // the number of the one that was played last, from 1

  // Holds for all that is booked while it lives. Within another one it adds what that leaves open.
  class Detail {
   public:
    explicit Detail(TrackSourceInfo info);
    ~Detail();
    Detail(const Detail&) = delete;

   private:
    friend class ExportResourceManager;
    TrackSourceInfo info;
    const Detail* outer;
  };

  // Hears what the player earns while it lives, alike things added up.
  class Earnings {
   public:
    Earnings() : outer(std::exchange(hearing, this)) {}
    ~Earnings() { hearing = outer; }
    Earnings(const Earnings&) = delete;
    std::vector<PrimitiveRewardInfo> infos;
    // What is booked nowhere: whoever gives it tells.
    static void Note(const PrimitiveRewardInfo& info);

   private:
    Earnings* outer;
    static inline Earnings* hearing = nullptr;
  };

  void AddEarned(eTLocationType location, eTEarnLocation reason, ePrimitiveRewardType rewardType, int amount,
                 ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item);
  void AddSpent(eTSpendReason reason, ePrimitiveRewardType rewardType, int amount);
  void AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  void AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  Amounts GetTotalSourceData() const;
  Amounts GetTotalSinkData() const;
  // To the developers' file server, as "source_<date>_<game>.csv" and "sink_<date>_<game>.csv".
  void ExportCsvData() const;
  std::string WriteSources() const;
  std::string WriteSinks() const;

  // ---- .Words: the words of designers and analytics for where things come from and go to
  using Pair = std::pair<std::string, std::string>;
  static TrackSourceInfo SourceOf(eTLocationType location, eTEarnLocation reason);
  static Pair ConvertToResourceTypeReason(eCurrencyType currencyType, const std::string& reason);
  static std::string ConvertToSinkLocation(const std::string& reason);
  static Pair ConvertSourceToItemReason(const TrackSourceInfo& info);  // item and its type; empty: analytics hear nothing
  static Pair ConvertSinkToItemReason(const std::string& reason);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  static Situation SituationNow(size_t count);
  void SumUpOldDays();
  static inline const Detail* detail = nullptr;
  int summedOn = -1;                          // the day
  DataSave stored;                            // its packed tables
  size_t storedSources = 0, storedSinks = 0;  // so many records are in them
};
