// ExportResourceManager.h: keeps two tables for the designers of the game's economy. The sources say what the player got, and from
// where; the sinks say what the player spent, and on what. EconomyTable.h explains their rows, and ResourceWords.h their words.
//
// GameData books each change of a balance here. Its caller may know more than the reason says:
//   ExportResourceManager::Detail spin({.reason = "lucky_spin"});
//   GameData::I->CoinSpend(cost, eTLocationType::Event, eTSpendReason::join_event_instant);   // is booked with "lucky_spin"
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/analytics/EconomyTable.h"
#include "services/analytics/TrackSourceInfo.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTSpendReason : int;

class ExportResourceManager : public SingletonMono<ExportResourceManager>, public ISaveData {
  FIELDS(ExportResourceManager)
  using Amounts = EconomyAmounts;
  static constexpr int DAYS_IN_FULL = 30;  // Older rows are summed up.
  EconomyTable<ExportSourceDataItem> sources;
  EconomyTable<ExportSinkDataItem> sinks;
  struct DataSave {
    FIELDS(DataSave)
    std::vector<ExportSourceDataItem> sources;  // Only games from before 24 December 2026 saved whole lists.
    std::vector<ExportSinkDataItem> sinks;
    std::string sourceTable, sinkTable;  // the rows of the day on which the game was saved
    std::string oldSources, oldSinks;    // those of earlier days, packed
  };
  // Returns the number of the level that was played last, from 1. Set before the game starts.
  static inline int (*askLevel)() = nullptr;

  // As long as such an object exists, everything is booked with its reason, price and pack. If one exists within another, the
  // outer one counts, and the inner one adds only what the outer one leaves open.
  class Detail {
   public:
    explicit Detail(TrackSourceInfo info) : info(std::move(info)) { details.push_back(this); }
    ~Detail() { std::erase(details, this); }
    Detail(const Detail&) = delete;
    // What is booked now in place of this source, and of this reason.
    static TrackSourceInfo AddedTo(TrackSourceInfo source);
    static std::string ReasonInsteadOf(const std::string& reason);

   private:
    const TrackSourceInfo info;
    static inline std::vector<const Detail*> details;  // the outer ones first
  };

  // Books what the player has got or spent, for a reason of the game.
  void AddEarned(eTLocationType location, eTEarnLocation reason, ePrimitiveRewardType rewardType, int amount,
                 ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item);
  void AddSpent(eTSpendReason reason, ePrimitiveRewardType rewardType, int amount);
  // The same for callers that know the key of the source, such as "level_chest". No Detail changes that.
  void AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  void AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);

  Amounts GetTotalSourceData() const { return sources.Total(); }
  Amounts GetTotalSinkData() const { return sinks.Total(); }
  void ExportCsvData() const;  // Sends both tables to the developers' file server.

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  void SumUpOldDays();
  int summedOn = -1;  // the day on which old rows were last summed up
};
