// Belongings.cpp: counts what the player owns, and writes it down as one text.
#include "online/accounts/Belongings.h"

#include "cards/CollectionManager.h"
#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Encoding.h"
#include "engine/data/Resources.h"
#include "framework/core/SavedRecords.h"
#include "online/accounts/PlayerProgress.h"
#include "online/api/OnlineManager.h"
#include "player/GameDataProfile.h"
#include "player/GameDataSave.h"
#include "player/collection/GunConfig.h"
#include "player/times/GunTrial.h"
#include "services/ads/AdsManager.h"
#include "town/DecorationData.h"

// The saved records that tell what the player owns.
struct Belongings::Records {
  GameDataSave data;
  CollectionManager::SaveData album;
  DecorationData::SaveData towns;
  GameDataProfile::GameDataProfileSave looks;
  AdsManager::SaveData ads;
  GunTrial::SaveData trial;

  explicit Records(const SavedRecords::Texts& texts) {
    auto read = [&](const char* name, auto& record) { Guarded(name, [&] { Json::Read(texts.Get(name), record); }); };
    read("gamedata", data);
    read("CollectionManager", album);
    read("DecorationDataSave", towns);
    read("GameDataProfileSave", looks);
    read("ads", ads);
    read("GunTrial", trial);
  }
};

// ---- Amounts, which the player reads

static int CountGuns(const GameDataSave& data) {
  int guns = 0;
  for (size_t i = 0; i < data.gunFragAmounts.size(); i++) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(int(i));
    if (gun && gun->isUse && data.gunFragAmounts[i] >= gun->maxFragAmount) guns++;
  }
  return guns;
}

static Belongings::Amounts AmountsOf(const ProfileFullInfo& profile, const GameDataSave& data,
                                     const CollectionManager::SaveData& album) {
  std::vector<int> resources = profile.resInt;
  // Coins that were collected in levels, and still fly to the counter at home.
  if (!resources.empty()) resources[0] = Saturated(int64_t(resources[0]) + data.collectCoinCount);
  return {.level = profile.levelMax,
          .stars = profile.totalStar,
          .guns = CountGuns(data),
          .cards = int(album.cardQuantityDict.Count()),
          .resources = resources};
}

void Belongings::Amounts::Add(const std::vector<PrimitiveRewardInfo>& goods) {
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

// ---- The text of everything. Marks made of it are saved, and an older run may have made them: the order of all that stands
// in it must never change.

// Pictures and frames that were won for good. Others come and go by themselves.
static int CountWon(const std::vector<ProfileUnlockInfo>& infos) {
  return int(std::ranges::count(infos, eProfileTimeUseStatus::Unlimited, &ProfileUnlockInfo::status));
}

static std::vector<std::string> SortedPayments(const ProfileFullInfo& profile) {
  std::vector<std::string> payments;
  for (const PaidGoods& paid : profile.paidGoods) payments.push_back(paid.transactionId);
  std::ranges::sort(payments);
  return payments;
}

// Cards, powers and houses, each with its amount or level. Sorted, since devices may hold them in another order. The ids say
// what each one is: houses have 0 to 4, powers 5 to 10, cards more than 100.
static std::vector<std::pair<int, int>> SortedThings(const CollectionManager::SaveData& album, const GameDataSave& data,
                                                     const DecorationData::SaveData& towns) {
  std::vector<std::pair<int, int>> things;
  for (const auto& [card, amount] : album.cardQuantityDict) things.emplace_back(card, amount);
  for (const RandomBoosterSave& power : data.randomBoosters) things.emplace_back(int(power.boosterType), power.amount);
  for (const DecoLevelSave& house : towns.levelItems) things.emplace_back(house.id, house.level);
  std::ranges::sort(things);
  return things;
}

// Copies of older games lack newer boosters, which is the same as having none of them.
static std::vector<int> WithoutNewerEmptyOnes(std::vector<int> resources) {
  constexpr size_t OLDEST_RESOURCES = 5;
  while (resources.size() > OLDEST_RESOURCES && resources.back() == 0) resources.pop_back();
  return resources;
}

static std::vector<int> StarsOfPlayedLevels(const ProfileFullInfo& profile) {
  const size_t playedLevels = std::min(profile.levels.size(), size_t(profile.levelMax));
  return {profile.levels.begin(), profile.levels.begin() + long(playedLevels)};
}

std::string Belongings::TextOf(const Amounts& amounts, const ProfileFullInfo& profile, const Records& records) {
  const auto& [data, album, towns, looks, ads, trial] = records;
  std::vector<int> numbers = {amounts.level,
                              amounts.stars,
                              data.Gem,
                              towns.index,
                              towns.hammer,
                              towns.rewarded,
                              ads.RemoveAds,
                              int(album.waitingPacks.size()),
                              CountWon(looks.avatarInfos),
                              CountWon(looks.frameInfos)};
  for (const auto& [id, amount] : SortedThings(album, data, towns)) numbers.insert(numbers.end(), {id, amount});
  const bool isTryingGun = trial.gun > 0;  // The player has watched a video for it.
  if (isTryingGun) numbers.push_back(trial.gun);
  return Json::Write(numbers) + Json::Write(WithoutNewerEmptyOnes(amounts.resources)) + Json::Write(StarsOfPlayedLevels(profile)) +
         Json::Write(data.gunFragAmounts) + Json::Write(SortedPayments(profile));
}

// ---- Both of one progress

Belongings::Belongings(const ProfileFullInfo& profile, const Records& records)
    : begun(records.data.joinedEvents + records.ads.RewardAdsViewed),
      amounts(AmountsOf(profile, records.data, records.album)),
      all(TextOf(amounts, profile, records)) {}

Belongings Belongings::OnDevice() { return {OnlineManager::I->ProfileGame(), Records(SavedRecords::OfPlayer())}; }

Belongings Belongings::InCopy(const ProfileFullInfo& copy) {
  const std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  return {copy, Records(progress ? progress->records : SavedRecords::OfPlayer())};
}

std::string Belongings::Mark() const { return Encoding::Md5(all); }
