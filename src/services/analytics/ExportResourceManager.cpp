// ExportResourceManager.cpp: books earnings and expenses, sums up old days, and reads and writes the tables.
#include "services/analytics/ExportResourceManager.h"

#include "config/AddRewards.h"
#include "config/BoosterType.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/data/Tables.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "online/transport/APIAdapter.h"
#include "online/transport/OnlineConfig.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "player/PuzzleState.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/IAPManager.h"
#include "shop/store/PriceText.h"
#include "startup/GameManager.h"

FIELDS_OF(ExportResourceManager::Situation, playId, levelType, level, challengeId, maxLevel, playOrder, winStatus, day)
FIELDS_OF(ExportResourceManager::Amounts, coin, bomb, rainbow, thunder, laser, thunderBolt, colorBrush, rocket, thunderBoltTime,
          colorBrushTime, rocketTime, card)
FIELDS_OF(ExportResourceManager::ExportSourceDataItem, situation, resourceType, resourceReason, price, amounts)
FIELDS_OF(ExportResourceManager::ExportSinkDataItem, situation, location, amounts)
FIELDS_OF(ExportResourceManager::DataSave, sources, sinks, sourceTable, sinkTable, oldSources, oldSinks)
FIELDS_OF(ExportResourceManager)

// ---- The situation

bool ExportResourceManager::Situation::IsSame(const Situation& other) const {
  auto facts = [](const Situation& s) {
    return std::tie(s.levelType, s.level, s.challengeId, s.maxLevel, s.playOrder, s.winStatus, s.day);
  };
  return facts(*this) == facts(other);
}

ExportResourceManager::Situation ExportResourceManager::SituationNow(size_t count) {
  Situation now;
  const int level = askLevel(), index = std::max(level - 1, 0);
  const bool isStory = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  now.playId = int(count) + 1;
  now.levelType = isStory ? "story" : "challenge";
  now.level = level;
  if (!isStory) now.challengeId = std::to_string(PuzzleState::ChallengeNumber);
  now.maxLevel = GameData::I->MaxLevelPlayed();
  now.playOrder = isStory ? LevelUnlockData::I->GetPlayCount(index) : PuzzleState::ChallengePlays;
  const int wins = isStory ? LevelUnlockData::I->GetWinCount(index) : PuzzleState::ChallengeWins;
  const bool isWonAtFirstTry = wins == 1 && now.playOrder == 1;
  now.winStatus = isWonAtFirstTry ? "1" : "2";
  if (wins < 1) now.winStatus = "0";
  now.day = std::to_string(GameData::I->DayPlayed());
  return now;
}

// ---- Amounts

void ExportResourceManager::Amounts::Add(ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {
  auto add = [amount](auto& to) { to = Saturated(int64_t(to) + amount); };
  if (IsCoinType(rewardType)) return add(coin);
  if (IsCollectionPackType(rewardType)) return add(card);
  if (!IsBoosterType(rewardType)) return;
  bool isItem = IsAddItem(addType);
  switch (ConvertToBoosterType(rewardType)) {
    case BoosterType::ColorBomb: return add(bomb);
    case BoosterType::Hammer: return add(rainbow);
    case BoosterType::TNT: return add(thunder);
    case BoosterType::Clock: return add(laser);
    case BoosterType::ThunderBolt:
    case BoosterType::Boomerang: return isItem ? add(thunderBolt) : add(thunderBoltTime);
    case BoosterType::Rocket:
    case BoosterType::RocketBall: return isItem ? add(rocket) : add(rocketTime);
    case BoosterType::ColorBrush:
    case BoosterType::ColourBall: return isItem ? add(colorBrush) : add(colorBrushTime);
    default: return;
  }
}

void ExportResourceManager::Amounts::Add(const Amounts& other) {
  for (auto field : {&Amounts::coin, &Amounts::bomb, &Amounts::rainbow, &Amounts::thunder, &Amounts::laser, &Amounts::thunderBolt,
                     &Amounts::colorBrush, &Amounts::rocket, &Amounts::card})
    this->*field = Saturated(int64_t(this->*field) + other.*field);
  for (auto field : {&Amounts::thunderBoltTime, &Amounts::colorBrushTime, &Amounts::rocketTime}) this->*field += other.*field;
}

// Did both rows come from the same place, or go to it?
static bool IsSamePlace(const ExportResourceManager::ExportSourceDataItem& a,
                        const ExportResourceManager::ExportSourceDataItem& b) {
  return a.resourceType == b.resourceType && a.resourceReason == b.resourceReason && a.price == b.price;
}
static bool IsSamePlace(const ExportResourceManager::ExportSinkDataItem& a, const ExportResourceManager::ExportSinkDataItem& b) {
  return a.location == b.location;
}

// The row to which an amount is added: the last one if it has the same place and situation, or else a new one.
template <class Item>
static Item& Continue(std::vector<Item>& items, const ExportResourceManager::Situation& now,
                      const std::type_identity_t<Item>& place) {
  const bool fitsLastRow = !items.empty() && IsSamePlace(items.back(), place) && items.back().situation.IsSame(now);
  if (!fitsLastRow) items.emplace_back(place).situation = now;
  return items.back();
}

ExportResourceManager::Detail::Detail(TrackSourceInfo own) : info(std::move(own)), outer(std::exchange(detail, this)) {
  if (!outer) return;
  if (!outer->info.reason.empty()) info.reason = outer->info.reason;
  if (outer->info.priceType == ePriceType::Free) return;
  info.priceType = outer->info.priceType;
  info.packName = outer->info.packName;
}
ExportResourceManager::Detail::~Detail() { detail = outer; }

void ExportResourceManager::Earnings::Note(const PrimitiveRewardInfo& info) {
  if (hearing) AddRewards(hearing->infos, {info});
}

void ExportResourceManager::AddEarned(eTLocationType location, eTEarnLocation reason, ePrimitiveRewardType rewardType, int amount,
                                      ePrimitiveRewardAddType addType) {
  Earnings::Note(PrimitiveRewardInfo(rewardType, amount, addType));
  TrackSourceInfo source = SourceOf(location, reason);
  if (detail) {
    if (!detail->info.reason.empty()) source.reason = detail->info.reason;
    source.priceType = detail->info.priceType;
    source.packName = detail->info.packName;
  }
  AddSourceData(source, rewardType, amount, addType);
}

void ExportResourceManager::AddSpent(eTSpendReason reason, ePrimitiveRewardType rewardType, int amount) {
  const bool hasReasonOfItsOwn = detail && !detail->info.reason.empty();
  AddSinkData(hasReasonOfItsOwn ? detail->info.reason : NameOf(reason), rewardType, amount, ePrimitiveRewardAddType::Item);
}

static std::string PriceOf(const std::string& packName) {
  const PackageInfo* pack = IAPManager::GetPack(packName);
  return pack ? PriceText::Of(*pack) : "";
}

void ExportResourceManager::AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount,
                                          ePrimitiveRewardAddType addType) {
  SumUpOldDays();
  ExportSourceDataItem from;
  std::tie(from.resourceType, from.resourceReason) = ConvertToResourceTypeReason(source.currencyType, source.reason);
  from.price = source.priceType == ePriceType::IAP ? PriceOf(source.packName) : NameOf(source.priceType);
  ExportSourceDataItem& item = Continue(Data.sources, SituationNow(Data.sources.size()), from);
  item.amounts.Add(rewardType, amount, addType);
  SetDataChanged();
}

void ExportResourceManager::AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount,
                                        ePrimitiveRewardAddType addType) {
  SumUpOldDays();
  ExportSinkDataItem& item = Continue(Data.sinks, SituationNow(Data.sinks.size()), {.location = ConvertToSinkLocation(reason)});
  item.amounts.Add(rewardType, amount, addType);
  SetDataChanged();
}

// ---- Old days

// Leaves one row for each place on each day before `firstDayInFull`. The rows lie in the order of their days.
template <class Item>
static void SumUp(std::vector<Item>& items, int firstDayInFull) {
  std::vector<Item> kept;
  size_t startOfDay = 0;  // the first row in `kept` of the day that is being read
  for (Item& item : items) {
    const std::string day = item.situation.day;
    const bool isNewDay = kept.empty() || kept.back().situation.day != day;
    if (isNewDay) startOfDay = kept.size();
    const bool isOld = Text::ToInt(day).value_or(0) < firstDayInFull;
    if (isOld) {
      auto sum = std::find_if(kept.begin() + std::ptrdiff_t(startOfDay), kept.end(),
                              [&](const Item& other) { return IsSamePlace(other, item); });
      if (sum != kept.end()) {
        sum->amounts.Add(item.amounts);
        continue;
      }
      item.situation = {};  // The level doesn't matter any more.
      item.situation.day = day;
    }
    item.situation.playId = int(kept.size()) + 1;
    kept.push_back(std::move(item));
  }
  items = std::move(kept);
}

void ExportResourceManager::SumUpOldDays() {
  const int today = GameData::I->DayPlayed();
  if (summedOn == today) return;
  summedOn = today;
  SumUp(Data.sources, today - DAYS_IN_FULL);
  SumUp(Data.sinks, today - DAYS_IN_FULL);
  stored = {};  // The packed tables have to be made anew.
}

ExportResourceManager::Amounts ExportResourceManager::GetTotalSourceData() const {
  Amounts total;
  for (const ExportSourceDataItem& item : Data.sources) total.Add(item.amounts);
  return total;
}
ExportResourceManager::Amounts ExportResourceManager::GetTotalSinkData() const {
  Amounts total;
  for (const ExportSinkDataItem& item : Data.sinks) total.Add(item.amounts);
  return total;
}

// ---- Tables

// A column of a table is a field of the row's record, or a field of a record in it. The
// number is its offset from the start of the row.
using Column = std::pair<const FieldInfo*, uint32_t>;
static void AddColumns(const TypeInfo& type, uint32_t offset, std::vector<Column>& columns) {
  for (const FieldInfo& field : type.fields) {
    const uint32_t offsetInRow = offset + field.offset;
    if (field.type->record) AddColumns(field.type->record(), offsetInRow, columns);
    else columns.emplace_back(&field, offsetInRow);
  }
}
template <class Item>
static const std::vector<Column>& ColumnsOf() {
  static const std::vector<Column> columns = [] {
    std::vector<Column> all;
    AddColumns(Item::StaticType(), 0, all);
    return all;
  }();
  return columns;
}

// The text of a cell. A number that is 0 has an empty one.
static std::string Cell(const FieldInfo& field, const void* value) {
  const std::string text = ToText(*field.type, value);
  if (field.type->kind == eKind::Text) return Tables::Quote(text);
  return text == "0" ? "" : text;
}

// The rows from `from` up to, but not including, `to`, below a line with the names of the columns.
template <class Item>
static std::string WriteToCSV(const std::vector<Item>& items, size_t from, size_t to) {
  std::string text;
  for (const Column& column : ColumnsOf<Item>()) text += column.first->name + ",";
  text.back() = '\n';
  for (size_t i = from; i < to; i++) {
    for (const auto& [field, place] : ColumnsOf<Item>())
      text += Cell(*field, reinterpret_cast<const char*>(&items[i]) + place) + ",";
    text.back() = '\n';
  }
  return text;
}

template <class Item>
static void ReadCSV(const std::string& text, std::vector<Item>& items) {
  std::vector<Tables::Row> rows = Tables::Split(text);
  if (rows.empty()) return;
  // The first line names the columns. An older game may have had other ones, which are passed over.
  std::vector<const Column*> columns;
  for (const std::string& name : rows[0]) {
    auto known = std::ranges::find_if(ColumnsOf<Item>(), [&](const Column& column) { return column.first->name == name; });
    columns.push_back(known == ColumnsOf<Item>().end() ? nullptr : &*known);
  }
  for (size_t i = 1; i < rows.size(); i++) {
    if (rows[i].size() != columns.size()) continue;
    char* item = reinterpret_cast<char*>(&items.emplace_back());
    for (size_t j = 0; j < columns.size(); j++)
      if (columns[j] && !rows[i][j].empty()) FromText(rows[i][j], *columns[j]->first->type, item + columns[j]->second);
  }
}

std::string ExportResourceManager::WriteSources() const { return WriteToCSV(Data.sources, 0, Data.sources.size()); }
std::string ExportResourceManager::WriteSinks() const { return WriteToCSV(Data.sinks, 0, Data.sinks.size()); }

void ExportResourceManager::ExportCsvData() const {
  std::string folder = OnlineConfig::GetValue(eOnlineDomainKey::DLC_FOLDER_NAME, eOnlineServerType::Dev) + "/" +
                       OnlineConfig::GetSubFolder(eOnlineFolderKey::DATA_RESOURCE_EXPORT);
  std::string game = NameOf(OnlineConfig::Config().Name);
  std::erase_if(game, [](char letter) { return letter >= 'a' && letter <= 'z'; });
  const std::string end = "_" + DateTime::Now().Format("dd-MM-yyyy") + "_" + game + "a_140.csv";
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("source" + end, folder, WriteSources()));
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("sink" + end, folder, WriteSinks()));
}

// ---- The record

// Packs the rows of all days before today, and sets `count` to their number.
template <class Item>
static std::string Pack(const std::vector<Item>& items, size_t& count) {
  std::string today = std::to_string(GameData::I->DayPlayed());
  count = items.size();
  while (count > 0 && items[count - 1].situation.day == today) count--;
  return Encoding::ToBase64(Gzip::Pack(WriteToCSV(items, 0, count)));
}
template <class Item>
static void Unpack(const std::string& packed, std::vector<Item>& items) {
  std::optional<std::string> bytes = packed.empty() ? std::nullopt : Encoding::FromBase64(packed);
  std::optional<std::string> table = bytes ? Gzip::Unpack(*bytes) : std::nullopt;
  if (table) ReadCSV(*table, items);
}

std::string ExportResourceManager::GetData() {
  if (stored.oldSources.empty())
    stored = {.oldSources = Pack(Data.sources, storedSources), .oldSinks = Pack(Data.sinks, storedSinks)};
  stored.sourceTable = WriteToCSV(Data.sources, storedSources, Data.sources.size());
  stored.sinkTable = WriteToCSV(Data.sinks, storedSinks, Data.sinks.size());
  return Json::Write(stored);
}

void ExportResourceManager::SetData(const std::string& data) {
  DataSave read = Json::ReadNew<DataSave>(data);
  Data = {.sources = std::move(read.sources), .sinks = std::move(read.sinks)};
  Unpack(read.oldSources, Data.sources);
  Unpack(read.oldSinks, Data.sinks);
  ReadCSV(read.sourceTable, Data.sources);
  ReadCSV(read.sinkTable, Data.sinks);
  stored = {};
  summedOn = -1;
}
void ExportResourceManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("ExportResourceManager", this); }
