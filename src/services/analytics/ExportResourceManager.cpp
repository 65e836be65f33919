// ExportResourceManager.cpp: books earnings and expenses, with the level and the day on which they happen.
#include "services/analytics/ExportResourceManager.h"

#include "engine/core/DateTime.h"
#include "engine/data/Json.h"
#include "framework/core/SavedRecords.h"
#include "player/GameData.h"
#include "player/levels/LevelTries.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleState.h"
#include "services/analytics/Earnings.h"
#include "services/analytics/ResourceWords.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/APIAdapter.h"
#include "services/server/OnlineConfig.h"
#include "services/store/IAPManager.h"
#include "services/store/PriceText.h"
#include "startup/GameManager.h"

// Keeps two tables, one of what was earned and one of what was spent. A booking turns its reason
// into the tables' words, lets an active Detail replace what the caller said, finds the row for
// those words and the present situation, and adds the amount there. Each booking first sums up old
// days, once per day of play, and ends by marking the record as changed. The whole state goes into
// one JSON text and comes back from it, and both tables can also be uploaded as CSV files.
// askLevel must be set before the first booking, since it is called without a check.
FIELDS_OF(ExportResourceManager::DataSave, sources, sinks, sourceTable, sinkTable, oldSources, oldSinks)
FIELDS_OF(ExportResourceManager)

// ---- What is known of a change

static EconomySituation SituationNow() {
  EconomySituation now;
  // Levels count from 1 but tries and wins are looked up from 0, so level 7 asks for index 6. A
  // level of 0 also gives index 0 instead of -1.
  const int level = ExportResourceManager::askLevel(), index = std::max(level - 1, 0);
  const bool isStory = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  now.levelType = isStory ? "story" : "challenge";
  now.level = level;
  if (!isStory) now.challengeId = std::to_string(PuzzleState::ChallengeNumber);
  now.maxLevel = GameData::I->MaxLevelPlayed();
  now.playOrder = isStory ? LevelTries::Number(index) : PuzzleState::ChallengePlays;
  const int wins = isStory ? LevelUnlockData::I->GetWinCount(index) : PuzzleState::ChallengeWins;
  // "1" needs both a single win and a single play. One win on the third play gives "2", as does
  // any repeated win, and no win at all gives "0".
  const bool isWonAtFirstTry = wins == 1 && now.playOrder == 1;
  now.winStatus = isWonAtFirstTry ? "1" : "2";
  if (wins < 1) now.winStatus = "0";
  now.day = std::to_string(GameData::I->DayPlayed());
  return now;
}

// The list starts with the outermost Detail, so the first reason found wins. With "lucky_spin"
// outside and "chest" inside, "lucky_spin" is booked; if the outer reason is empty, "chest" is.
std::string ExportResourceManager::Detail::ReasonInsteadOf(const std::string& reason) {
  for (const Detail* detail : details)
    if (!detail->info.reason.empty()) return detail->info.reason;
  return reason;
}

TrackSourceInfo ExportResourceManager::Detail::AddedTo(TrackSourceInfo source) {
  source.reason = ReasonInsteadOf(source.reason);
  for (const Detail* detail : details) {
    // Free counts as left open, so a Detail cannot turn a priced source into a free one. Price and
    // pack are taken together from the same Detail, which may be another one than gave the reason.
    if (detail->info.priceType == ePriceType::Free) continue;
    source.priceType = detail->info.priceType;
    source.packName = detail->info.packName;
    break;
  }
  return source;
}

static std::string PriceOf(const TrackSourceInfo& source) {
  if (source.priceType != ePriceType::IAP) return NameOf(source.priceType);
  const PackageInfo* pack = IAPManager::GetPack(source.packName);
  // A pack that is not found gives an empty price, and the earning is still booked.
  return pack ? PriceText::Of(*pack) : "";
}

// ---- Booking

void ExportResourceManager::AddEarned(eTLocationType location, eTEarnLocation reason, ePrimitiveRewardType rewardType, int amount,
                                      ePrimitiveRewardAddType addType) {
  Earnings::Note(PrimitiveRewardInfo(rewardType, amount, addType));
  AddSourceData(Detail::AddedTo(ResourceWords::SourceOf(location, reason)), rewardType, amount, addType);
}

void ExportResourceManager::AddSpent(eTSpendReason reason, ePrimitiveRewardType rewardType, int amount) {
  AddSinkData(Detail::ReasonInsteadOf(NameOf(reason)), rewardType, amount, ePrimitiveRewardAddType::Item);
}

void ExportResourceManager::AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount,
                                          ePrimitiveRewardAddType addType) {
  // Runs before the new row is booked, so that the limit for old days follows the present day.
  SumUpOldDays();
  const auto [type, place] = ResourceWords::ConvertToResourceTypeReason(source.currencyType, source.reason);
  ExportSourceDataItem from;
  from.resourceType = type;
  from.resourceReason = place;
  from.price = PriceOf(source);
  sources.Book(from, SituationNow()).Add(rewardType, amount, addType);
  SetDataChanged();
}

void ExportResourceManager::AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount,
                                        ePrimitiveRewardAddType addType) {
  SumUpOldDays();
  ExportSinkDataItem to;
  to.location = ResourceWords::ConvertToSinkLocation(reason);
  sinks.Book(to, SituationNow()).Add(rewardType, amount, addType);
  SetDataChanged();
}

void ExportResourceManager::SumUpOldDays() {
  const int today = GameData::I->DayPlayed();
  // A day is summed up at most once, however many bookings follow. On day 45 both tables get 45 -
  // 30 = 15 as their limit.
  if (summedOn == today) return;
  summedOn = today;
  sources.SumUpBefore(today - DAYS_IN_FULL);
  sinks.SumUpBefore(today - DAYS_IN_FULL);
}

void ExportResourceManager::ExportCsvData() const {
  std::string folder = OnlineConfig::GetValue(eOnlineDomainKey::DLC_FOLDER_NAME, eOnlineServerType::Dev) + "/" +
                       OnlineConfig::GetSubFolder(eOnlineFolderKey::DATA_RESOURCE_EXPORT);
  std::string game = NameOf(OnlineConfig::Config().Name);
  // Drops the small letters a to z and keeps everything else, so "SomeGame" would become "SG" in
  // the file name.
  std::erase_if(game, [](char letter) { return letter >= 'a' && letter <= 'z'; });
  const std::string end = "_" + DateTime::Now().Format("dd-MM-yyyy") + "_" + game + "a_140.csv";
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("source" + end, folder, sources.Write()));
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("sink" + end, folder, sinks.Write()));
}

// ---- The record

std::string ExportResourceManager::GetData() {
  const std::string today = std::to_string(GameData::I->DayPlayed());
  const auto savedSources = sources.Save(today);
  const auto savedSinks = sinks.Save(today);
  // The old whole lists, sources and sinks, stay empty here; the rows travel only as the four
  // texts.
  DataSave saved;
  saved.sourceTable = savedSources.today;
  saved.sinkTable = savedSinks.today;
  saved.oldSources = savedSources.oldDays;
  saved.oldSinks = savedSinks.oldDays;
  return Json::Write(saved);
}

void ExportResourceManager::SetData(const std::string& data) {
  const DataSave saved = Json::ReadNew<DataSave>(data);
  // Assigning the rows replaces the whole list, so it has to come before Load, or it would wipe
  // out rows that Load had put there.
  sources.rows = saved.sources;
  sinks.rows = saved.sinks;
  sources.Load({saved.oldSources, saved.sourceTable});
  sinks.Load({saved.oldSinks, saved.sinkTable});
  // Forgets the last summing, so the next booking sums up the loaded rows even if this day was
  // already done.
  summedOn = -1;
}
void ExportResourceManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("ExportResourceManager", this); }
