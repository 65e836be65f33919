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

// Raised when older games can't take a progress over any more. It stands before the packed text.
static constexpr int FORMAT = 1;
static constexpr size_t LARGEST = size_t(16) << 20;

// Levels, lessons that were seen, and what comes again after a while. Settings, reports and downloads belong to the device.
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
  std::optional<std::string> plain = packed ? Gzip::Unpack(*packed, LARGEST) : std::nullopt;
  std::optional<PlayerProgress> progress;
  if (plain) Guarded("the player's progress", [&] { progress = Json::ReadNew<PlayerProgress>(*plain); });
  return progress;
}

bool PlayerProgress::PutInPlace() const {
  if (!StoredEvent::PutBack(events) || !SavedRecords::PutInPlace(records)) return false;
  Preferences::Replace(PREFERENCES, preferences);
  return true;
}

// ---- What he owns

template <class T>
static T Read(const SavedRecords::Texts& records, const char* name) {
  T record;
  Guarded(name, [&] { Json::Read(records.Get(name), record); });
  return record;
}

Belongings::Belongings(const ProfileFullInfo& profile, const SavedRecords::Texts& records)
    : level(profile.levelMax), stars(profile.totalStar), resources(profile.resInt) {
  auto data = Read<GameDataSave>(records, "gamedata");
  auto album = Read<CollectionManager::SaveData>(records, "CollectionManager");
  auto towns = Read<DecorationData::SaveData>(records, "DecorationDataSave");
  auto looks = Read<GameDataProfile::GameDataProfileSave>(records, "GameDataProfileSave");
  auto ads = Read<AdsManager::SaveData>(records, "ads");

  for (size_t i = 0; i < data.gunFragAmounts.size(); i++) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(int(i));
    guns += gun && gun->isUse && data.gunFragAmounts[i] >= gun->maxFragAmount;
  }
  cards = int(album.cardQuantityDict.Count());

  std::vector<std::string> payments;
  for (const PaidGoods& paid : profile.paidGoods) payments.push_back(paid.transactionId);
  std::ranges::sort(payments);
  std::vector<std::pair<int, int>> held;
  for (const auto& [card, amount] : album.cardQuantityDict) held.emplace_back(card, amount);
  for (const RandomBoosterSave& power : data.randomBoosters) held.emplace_back(int(power.boosterType), power.amount);
  for (const DecoLevelSave& house : towns.levelItems) held.emplace_back(house.id, house.level);
  std::ranges::sort(held);
  // Other looks come and go by themselves.
  auto won = [](const std::vector<GameDataProfile::ProfileUnlockInfo>& infos) {
    return int(std::ranges::count(infos, eProfileTimeUseStatus::Unlimited, &GameDataProfile::ProfileUnlockInfo::status));
  };
  std::vector<int> levels(profile.levels.begin(), profile.levels.begin() + std::min(profile.levels.size(), size_t(level)));
  std::vector<int> numbers = {level,
                              stars,
                              data.Gem,
                              towns.index,
                              towns.hammer,
                              towns.rewarded,
                              ads.RemoveAds,
                              int(album.waitingPacks.size()),
                              won(looks.avatarInfos),
                              won(looks.frameInfos)};
  for (const auto& [id, amount] : held) numbers.insert(numbers.end(), {id, amount});
  if (int tried = Read<GunTrial::SaveData>(records, "GunTrial").gun; tried > 0) numbers.push_back(tried);  // for a video
  if (!resources.empty()) resources[0] = Saturated(int64_t(resources[0]) + data.collectCoinCount);  // on their way home
  std::vector<int> goods = resources;  // copies of older games lack the boosters that are newer
  while (goods.size() > 5 && goods.back() == 0) goods.pop_back();
  for (const std::vector<int>* list : {&numbers, &goods, &levels, &data.gunFragAmounts}) all += Json::Write(*list);
  all += Json::Write(payments);
}

void Belongings::Add(const std::vector<PrimitiveRewardInfo>& goods) {
  for (const PrimitiveRewardInfo& each : goods) {
    if (each.Type == ePrimitiveRewardType::Gun) guns++;
    if (IsCardType(each.Type)) cards++;
    if (!IsAddItem(each.AddType)) continue;
    size_t place = 0;  // of coins
    if (IsBoosterType(each.Type))
      place = 1 + size_t(std::ranges::find(AllBoosters(), ConvertToBoosterType(each.Type)) - AllBoosters().begin());
    else if (!IsCoinType(each.Type)) continue;
    if (place < resources.size()) resources[place] = Saturated(int64_t(resources[place]) + each.Amount);
  }
}

std::string Belongings::Mark() const { return Encoding::Md5(all); }
