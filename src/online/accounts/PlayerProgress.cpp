// PlayerProgress.cpp: packs the player's progress, and tells what the player owns in it.
#include "online/accounts/PlayerProgress.h"

#include "collection/managers/CollectionManager.h"
#include "collection/records/GunConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Encoding.h"
#include "engine/data/PreferencesCopy.h"
#include "engine/data/Resources.h"
#include "liveops/DynamicEventManager.h"
#include "online/records/ProfileRecords.h"
#include "player/GameDataProfile.h"
#include "player/GameDataSave.h"
#include "player/GunTrial.h"
#include "player/LevelUnlockData.h"
#include "services/ads/AdsManager.h"
#include "town/DecorationData.h"

FIELDS_OF(PlayerProgress, records, preferences, events)

// This number stands before the packed text. Raise it when older games can't take over a progress any more.
static constexpr int FORMAT = 1;
static constexpr size_t MOST_BYTES = 16 * 1024 * 1024;  // of an unpacked progress

// The beginnings of the preferences that belong to the player: levels, lessons that were seen, and what is free again after a
// while. Settings, reports and downloads belong to the device.
static const std::vector<std::string> PREFERENCES = {"LevelUnlockDataSave", "Level",
                                                     "seen_tutorial_",      "change_ball_seen_",
                                                     "AdsGunFragTime",      "AdsCoinTime",
                                                     "LimitAdsCoinTime",    "AdsCoinWatchedNUmber",
                                                     "FreeCoinDay",         "PLAY_ORDER_CHALLENGE_",
                                                     "NUM_WIN_CHALLENGE_",  "streakThunder",
                                                     "streakColorBrush",    "streakRocket",
                                                     "pvp_play_count",      "PaidToday",
                                                     "ClubGiftDay"};

PlayerProgress PlayerProgress::Now() {
  LevelUnlockData::I->Save();
  PlayerProgress now{SavedRecords::OfPlayer(), Preferences::Copy(PREFERENCES), {}};
  for (const BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) {
    std::string id = DynamicEventInfo::IdTimeModeToNormalId(event->CurrentEventId());
    if (id.empty()) continue;
    if (auto stored = StoredEvent::Copy(event->EventType(), id)) now.events.push_back(*stored);
  }
  return now;
}

std::string PlayerProgress::Pack() const {
  return std::to_string(FORMAT) + " " + Encoding::ToBase64(Gzip::Pack(Json::Write(*this)));
}

bool PlayerProgress::IsOfNewerGame(const std::string& text) {
  return Text::ToInt(text.substr(0, text.find(' '))).value_or(0) > FORMAT;
}

std::optional<PlayerProgress> PlayerProgress::Unpack(const std::string& text) {
  if (text.empty() || IsOfNewerGame(text)) return std::nullopt;
  std::optional<std::string> packed = Encoding::FromBase64(std::string_view(text).substr(text.find(' ') + 1));
  std::optional<std::string> plain = packed ? Gzip::Unpack(*packed, MOST_BYTES) : std::nullopt;
  std::optional<PlayerProgress> progress;
  if (plain) Guarded("the player's progress", [&] { progress = Json::ReadNew<PlayerProgress>(*plain); });
  return progress;
}

bool PlayerProgress::PutInPlace() const {
  if (!StoredEvent::PutBack(events) || !SavedRecords::PutInPlace(records)) return false;
  Preferences::Replace(PREFERENCES, preferences);
  return true;
}

// ---- What the player owns

template <class T>
static T Read(const SavedRecords::Texts& records, const char* name) {
  T record;
  Guarded(name, [&] { Json::Read(records.Get(name), record); });
  return record;
}

static int CountGuns(const GameDataSave& data) {
  int guns = 0;
  for (size_t i = 0; i < data.gunFragAmounts.size(); i++) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(int(i));
    if (gun && gun->isUse && data.gunFragAmounts[i] >= gun->maxFragAmount) guns++;
  }
  return guns;
}

// Pictures and frames that were won for good. Others come and go by themselves.
static int CountWon(const std::vector<GameDataProfile::ProfileUnlockInfo>& infos) {
  return int(std::ranges::count(infos, eProfileTimeUseStatus::Unlimited, &GameDataProfile::ProfileUnlockInfo::status));
}

static std::vector<std::string> SortedPayments(const ProfileFullInfo& profile) {
  std::vector<std::string> payments;
  for (const PaidGoods& paid : profile.paidGoods) payments.push_back(paid.transactionId);
  std::ranges::sort(payments);
  return payments;
}

// Cards, powers and houses, each with its amount or level. Sorted, since devices may hold them in another order.
static std::vector<std::pair<int, int>> SortedThings(const CollectionManager::SaveData& album, const GameDataSave& data,
                                                     const DecorationData::SaveData& towns) {
  std::vector<std::pair<int, int>> things;
  for (const auto& [card, amount] : album.cardQuantityDict) things.emplace_back(card, amount);
  for (const RandomBoosterSave& power : data.randomBoosters) things.emplace_back(int(power.boosterType), power.amount);
  for (const DecoLevelSave& house : towns.levelItems) things.emplace_back(house.id, house.level);
  std::ranges::sort(things);
  return things;
}

Belongings::Belongings(const ProfileFullInfo& profile, const SavedRecords::Texts& records)
    : level(profile.levelMax), stars(profile.totalStar), resources(profile.resInt) {
  const auto data = Read<GameDataSave>(records, "gamedata");
  const auto album = Read<CollectionManager::SaveData>(records, "CollectionManager");
  const auto towns = Read<DecorationData::SaveData>(records, "DecorationDataSave");
  const auto looks = Read<GameDataProfile::GameDataProfileSave>(records, "GameDataProfileSave");
  const auto ads = Read<AdsManager::SaveData>(records, "ads");
  guns = CountGuns(data);
  cards = int(album.cardQuantityDict.Count());
  // Coins that were collected in levels, and still fly to the counter at home.
  if (!resources.empty()) resources[0] = Saturated(int64_t(resources[0]) + data.collectCoinCount);

  // Agreed marks are saved, and an older run may have written them. So the order of all that follows must never change.
  std::vector<int> numbers = {level,
                              stars,
                              data.Gem,
                              towns.index,
                              towns.hammer,
                              towns.rewarded,
                              ads.RemoveAds,
                              int(album.waitingPacks.size()),
                              CountWon(looks.avatarInfos),
                              CountWon(looks.frameInfos)};
  for (const auto& [id, amount] : SortedThings(album, data, towns)) numbers.insert(numbers.end(), {id, amount});
  const int triedGun = Read<GunTrial::SaveData>(records, "GunTrial").gun;  // The player has watched a video for it.
  if (triedGun > 0) numbers.push_back(triedGun);

  // Copies of older games lack newer boosters, which is the same as having none of them.
  constexpr size_t OLDEST_RESOURCES = 5;
  std::vector<int> goods = resources;
  while (goods.size() > OLDEST_RESOURCES && goods.back() == 0) goods.pop_back();

  const size_t playedLevels = std::min(profile.levels.size(), size_t(level));
  const std::vector<int> starsOfLevels(profile.levels.begin(), profile.levels.begin() + long(playedLevels));
  all = Json::Write(numbers) + Json::Write(goods) + Json::Write(starsOfLevels) + Json::Write(data.gunFragAmounts) +
        Json::Write(SortedPayments(profile));
}

Belongings Belongings::InCopy(const ProfileFullInfo& copy) {
  const std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  return {copy, progress ? progress->records : SavedRecords::OfPlayer()};
}

void Belongings::Add(const std::vector<PrimitiveRewardInfo>& goods) {
  for (const PrimitiveRewardInfo& each : goods) {
    if (each.Type == ePrimitiveRewardType::Gun) guns++;
    if (IsCardType(each.Type)) cards++;
    const bool isBooster = IsBoosterType(each.Type);
    const bool isResource = IsAddItem(each.AddType) && (isBooster || IsCoinType(each.Type));
    if (!isResource) continue;
    size_t place = 0;  // The first number is that of coins, then come the boosters.
    if (isBooster) place = 1 + size_t(std::ranges::find(AllBoosters(), ConvertToBoosterType(each.Type)) - AllBoosters().begin());
    if (place < resources.size()) resources[place] = Saturated(int64_t(resources[place]) + each.Amount);
  }
}

std::string Belongings::Mark() const { return Encoding::Md5(all); }
