// ExportResourceManager.h: keeps two tables for the designers of the game's economy. The sources say what the player got,
// and from where; the sinks say what the player spent, and on what. A row holds everything that came from one place, or went
// to it, in the same play of a level. Rows that are older than 30 days are summed up by day and place.
//
// GameData adds a row, or to one, with each change of a balance. Its caller may know more than the reason says:
//   ExportResourceManager::Detail spin({.reason = "lucky_spin"});
//   GameData::I->CoinSpend(cost, eTLocationType::Event, eTSpendReason::join_event_instant);   // is booked with "lucky_spin"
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
  // When it happened. The fields of these records are the columns of the tables, in this order.
  struct Situation {
    FIELDS(Situation)
    int playId = 0;         // the number of the row, from 1
    std::string levelType;  // "story" or "challenge"
    int level = 0;
    std::string challengeId;
    int maxLevel = 0;       // the player's highest level
    int playOrder = 0;      // how often the level was played, with this play
    std::string winStatus;  // "0": never won, "1": won at the first try, "2": won later
    std::string day;        // GameData::DayPlayed
    bool IsSame(const Situation& other) const;
  };
  // The columns of boosters and powers have older names; the .cpp file translates them.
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
    // In the saved game the lists above are empty, and these texts hold the tables: those of today as they are, and those of
    // earlier days packed, so that they needn't be written anew each time.
    std::string sourceTable, sinkTable, oldSources, oldSinks;
  } Data;
  static constexpr int DAYS_IN_FULL = 30;  // Older rows are summed up.
  static inline int (*askLevel)() =
      nullptr;  // Returns the number of the level that was played last, from 1. Set before the game starts.

  // As long as such an object exists, everything is booked with its reason, price and pack. If one exists within another, the
  // outer one counts, and the inner one adds only what the outer one leaves open.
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

  // Collects in `infos` what the player gets as long as the object exists.
  class Earnings {
   public:
    Earnings() : outer(std::exchange(hearing, this)) {}
    ~Earnings() { hearing = outer; }
    Earnings(const Earnings&) = delete;
    std::vector<PrimitiveRewardInfo> infos;
    // For rewards that aren't booked in the tables, such as guns: whoever gives them must call this.
    static void Note(const PrimitiveRewardInfo& info);

   private:
    Earnings* outer;
    static inline Earnings* hearing = nullptr;
  };

  // Books what the player has got or spent. The first two take the reason of GameData, the others the words of the tables.
  void AddEarned(eTLocationType location, eTEarnLocation reason, ePrimitiveRewardType rewardType, int amount,
                 ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item);
  void AddSpent(eTSpendReason reason, ePrimitiveRewardType rewardType, int amount);
  void AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  void AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  Amounts GetTotalSourceData() const;
  Amounts GetTotalSinkData() const;
  // Sends both tables to the developers' file server.
  void ExportCsvData() const;
  std::string WriteSources() const;
  std::string WriteSinks() const;

  // ---- .Words: turns the game's reasons into the words of the tables and of other statistics
  using Pair = std::pair<std::string, std::string>;
  static TrackSourceInfo SourceOf(eTLocationType location, eTEarnLocation reason);
  static Pair ConvertToResourceTypeReason(eCurrencyType currencyType, const std::string& reason);
  static std::string ConvertToSinkLocation(const std::string& reason);
  static Pair ConvertSourceToItemReason(const TrackSourceInfo& info);  // an item and its type; empty: it isn't reported
  static Pair ConvertSinkToItemReason(const std::string& reason);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  static Situation SituationNow(size_t count);
  void SumUpOldDays();
  static inline const Detail* detail = nullptr;
  int summedOn = -1;                          // the day on which old rows were last summed up
  DataSave stored;                            // what was last saved. Its packed tables are used again until the next day.
  size_t storedSources = 0, storedSinks = 0;  // how many rows the packed tables hold
};
