#include "services/analytics/ExportResourceManager.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Tables.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/session/RollixController.h"
#include "online/transport/OnlineConfig.h"
#include "shop/GameIAP.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"
#include "startup/records/LevelUnlockData.h"
#include "online/transport/APIAdapter.h"

FIELDS_OF(ExportResourceManager::Situation, playId, levelType, level, challengeId, maxLevel, playOrder, winStatus, day)
FIELDS_OF(ExportResourceManager::Amounts, coin, bomb, rainbow, thunder, laser, thunderBolt, colorBrush, rocket, thunderBoltTime,
          colorBrushTime, rocketTime, card)
FIELDS_OF(ExportResourceManager::ExportSourceDataItem, situation, resourceType, resourceReason, price, amounts)
FIELDS_OF(ExportResourceManager::ExportSinkDataItem, situation, location, amounts)
FIELDS_OF(ExportResourceManager::DataSave, sources, sinks)
FIELDS_OF(ExportResourceManager)

// ---- The situation

bool ExportResourceManager::Situation::IsSame(const Situation& other) const {
  auto facts = [](const Situation& s) { return std::tie(s.levelType, s.level, s.challengeId, s.maxLevel, s.playOrder, s.winStatus, s.day); };
  return facts(*this) == facts(other);
}

ExportResourceManager::Situation ExportResourceManager::SituationNow(size_t count) {
  Situation now;
  int index = std::max(RollixController::I->LevelIndex - 1, 0);
  bool story = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  now.playId = int(count) + 1;
  now.levelType = story ? "story" : "challenge";
  now.level = RollixController::I->LevelIndex;
  now.maxLevel = GameData::I->MaxLevelPlayed();
  now.playOrder = LevelUnlockData::I->GetPlayCount(index);
  int wins = LevelUnlockData::I->GetWinCount(index);
  now.winStatus = wins < 1 ? "0" : wins == 1 && now.playOrder == 1 ? "1" : "2";
  now.day = std::to_string(GameData::I->DayPlayed());
  return now;
}

// ---- Amounts

void ExportResourceManager::Amounts::Add(ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {
  using enum ePrimitiveRewardType;
  auto add = [amount](auto& to) { to += amount; };
  bool isItem = IsAddItem(addType);
  switch (rewardType) {
    case Coin: return add(coin);
    case Bomb: return add(bomb);
    case Rainbow: return add(rainbow);
    case Thunder: return add(thunder);
    case Laser: return add(laser);
    case ThunderBolt: return isItem ? add(thunderBolt) : add(thunderBoltTime);
    case Rocket: return isItem ? add(rocket) : add(rocketTime);
    case ColorBrush: return isItem ? add(colorBrush) : add(colorBrushTime);
    default:
      if (IsCollectionPackType(rewardType)) add(card);
  }
}

void ExportResourceManager::Amounts::Add(const Amounts& other) {
  for (auto field : {&Amounts::coin, &Amounts::bomb, &Amounts::rainbow, &Amounts::thunder, &Amounts::laser, &Amounts::thunderBolt,
                     &Amounts::colorBrush, &Amounts::rocket, &Amounts::card})
    this->*field += other.*field;
  for (auto field : {&Amounts::thunderBoltTime, &Amounts::colorBrushTime, &Amounts::rocketTime}) this->*field += other.*field;
}

// The last record goes on while it is about the same.
template <class Item, class Same>
static Item& Continue(std::vector<Item>& items, const ExportResourceManager::Situation& now, const Same& isSame) {
  if (items.empty() || !isSame(items.back()) || !items.back().situation.IsSame(now)) items.emplace_back().situation = now;
  return items.back();
}

void ExportResourceManager::AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount,
                                          ePrimitiveRewardAddType addType) {
  auto [type, reason] = ConvertToResourceTypeReason(source.currencyType, source.reason);
  auto isSame = [&, &type = type, &reason = reason](const ExportSourceDataItem& item) {
    return item.resourceType == type && item.resourceReason == reason;
  };
  ExportSourceDataItem& item = Continue(Data.sources, SituationNow(Data.sources.size()), isSame);
  item.resourceType = type;
  item.resourceReason = reason;
  item.price = source.priceType == ePriceType::IAP ? GameIAP::GetDisplayPrice(source.packName) : std::string(NameOf(source.priceType));
  item.amounts.Add(rewardType, amount, addType);
  SetDataChanged();
}

void ExportResourceManager::AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {
  std::string location = ConvertToSinkLocation(reason);
  ExportSinkDataItem& item = Continue(Data.sinks, SituationNow(Data.sinks.size()),
                                      [&](const ExportSinkDataItem& last) { return last.location == location; });
  item.location = location;
  item.amounts.Add(rewardType, amount, addType);
  SetDataChanged();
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

static std::string Cell(const std::string& text) { return text == "0" ? "" : Tables::Quote(text); }

// The fields of a record are its columns, and so are those of records in it.
static void AddCells(const TypeInfo& type, const void* record, bool names, std::vector<std::string>& cells) {
  for (const FieldInfo& field : type.fields) {
    const void* value = field.In(record);
    if (field.type->record) AddCells(field.type->record(), value, names, cells);
    else cells.push_back(names ? field.name : Cell(ToText(*field.type, value)));
  }
}

template <class Item>
static std::string WriteToCSV(const std::vector<Item>& items) {
  auto line = [](const Item& item, bool names) {
    std::vector<std::string> cells;
    AddCells(Item::StaticType(), &item, names, cells);
    return Text::Join(cells, ",") + "\n";
  };
  std::string text = line(Item(), true);
  for (const Item& item : items) text += line(item, false);
  return text;
}

std::string ExportResourceManager::WriteSources() const { return WriteToCSV(Data.sources); }
std::string ExportResourceManager::WriteSinks() const { return WriteToCSV(Data.sinks); }

void ExportResourceManager::ExportCsvData() const {
  std::string folder = OnlineConfig::GetValue(eOnlineDomainKey::DLC_FOLDER_NAME, eOnlineServerType::Dev) + "/" +
                       OnlineConfig::GetSubFolder(eOnlineFolderKey::DATA_RESOURCE_EXPORT);
  std::string game = NameOf(OnlineConfig::Config().Name);
  std::erase_if(game, [](char letter) { return letter >= 'a' && letter <= 'z'; });
  std::string end = "_" + DateTime::Now().Format("dd-MM-yyyy") + "_" + game + "a_140.csv";
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("source" + end, folder, WriteSources()));
  GameManager::I->StartRoutine(APIAdapter::UploadFileFile("sink" + end, folder, WriteSinks()));
}

// ---- The record

std::string ExportResourceManager::GetData() { return Json::Write(Data); }
void ExportResourceManager::SetData(const std::string& data) { Data = Json::ReadNew<DataSave>(data); }
void ExportResourceManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ExportResourceManager", this); }
