// CollectionManager.cpp: keeps the record of cards, packs and albums.
#include "cards/CollectionManager.h"

#include "cards/CardDraw.h"
#include "cards/CollectionPackConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/RewardKeepers.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "menus/home/IconNotifyManager.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionManager::SaveData, isUnlocked, isCardTutorialCompleted, isGunTutorialCompleted, isNotify, completedSets,
          cardQuantityDict, notifyNewCards, notifyIconSets, waitingPacks, watchedAdsCount, unlockVipChinaStartTime)
FIELDS_OF(CollectionManager, hasShowVip)
METHODS_OF(CollectionManager, GetCardQuantity, IncreaseCardQuantity, AddPack, GetSetProgress, IsSetCompleted, IsUnlocked,
           WatchedAdsCount, SetWatchedAdsCount, SetIsCardTutorialCompleted)

// Code that gives rewards doesn't know the collection. It gives cards and packs through these functions.
static const HandIn cardKeeper = [] {
  RewardKeepers::HasCard = [](int id) { return CollectionSetCardConfig::I->cardDict.Contains(id); };
  // Cards on the way count as if the player had them already, so a reward doesn't aim at the same
  // gap twice.
  RewardKeepers::NeedsCards = [](const std::vector<int>& onTheWay) { return !CollectionManager::I->AreOpenAlbumsFull(onTheWay); };
  RewardKeepers::AddCard = [](int id) { CollectionManager::I->IncreaseCardQuantity(id); };
  RewardKeepers::AddPack = [](ECollectionPack pack) { CollectionManager::I->AddPack(pack); };
};

// ---- Start and saving

void CollectionManager::Awake() { CollectionSetCardConfig::I->SetupData(); }
void CollectionManager::Start() {
  GameData::OnMaxLevelChanged.Add(this, &CollectionManager::OnMaxLevelChanged);
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &CollectionManager::OnSyncDataFromCloud);
}

std::string CollectionManager::GetData() { return Json::Write(saveData); }
void CollectionManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void CollectionManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("CollectionManager", this); }
void CollectionManager::OnAllDataLoaded() {
  news.RemoveUnknownSets();
  // Called by hand, since the loaded level has to be applied even if no change of level is
  // announced. The first argument isn't used.
  OnMaxLevelChanged(0, GameData::I->MaxLevelPlayed());
  // Needs the loaded start time, from which it works out whether the members' albums are open.
  if (GameManager::IsChina) CheckDateIsUnlockVipChina();
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::COLLECTION,
                                                 [] { return !CollectionManager::I->saveData.notifyIconSets.empty(); });
  // Comes after the registration, so that the icon can already ask the function above.
  CardNews::RefreshIcon();
}

// With an unlock level of 10, having played level 9 is enough: the collection opens when level 10
// is the next one.
static bool IsReachable(int level) { return level >= RemoteGates::Now().Unlock_Level_Collection - 1; }

void CollectionManager::OnMaxLevelChanged(int, int level) {
  SetIsUnlocked(IsReachable(level));
  FetchPictures();
}

// Downloads the pictures of all open albums, since packs prefer cards whose picture is on the device. What fails is tried
// again after the next level.
void CollectionManager::FetchPictures() const {
  if (!DeviceInfo::Online()) return;
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict) {
    // HasOpened doesn't ask for a membership, so pictures of members' albums are fetched for other
    // players, too.
    const bool isWanted = HasOpened(set) && !CollectionCache::IsSetReady(set);
    if (isWanted && !CollectionCache::I->IsOnItsWay(set.id)) CollectionCache::I->DownloadSet(set);
  }
}

// The account's progress has replaced the one on this device. If the player has not come so far there, the collection
// begins anew.
void CollectionManager::OnSyncDataFromCloud(bool) {
  bool isReachable = IsReachable(GameData::I->MaxLevelPlayed());
  if (IsUnlocked() == isReachable) return;
  if (!isReachable) {
    saveData = {.isUnlocked = saveData.isUnlocked};  // SetIsUnlocked below ends this, and tells others.
    SetDataChanged();
    CardNews::RefreshIcon();
  }
  SetIsUnlocked(isReachable);
}

// `lockCollection` hides the collection without changing the record, so the saved state counts
// again once the lock is off.
bool CollectionManager::IsUnlocked() const { return !GameManager::I->lockCollection && saveData.isUnlocked; }
void CollectionManager::SetIsUnlocked(bool isUnlocked) {
  // Listeners hear only of real changes, which is why this can be called after each level.
  if (saveData.isUnlocked == isUnlocked) return;
  saveData.isUnlocked = isUnlocked;
  SetDataChanged();
  OnIsUnlockChanged(isUnlocked);
}

// ---- What newcomers are shown

bool CollectionManager::CanShowGunTutorial() const {
  const GameData& player = *GameData::I;
  // With an unlock level of 20, a player who has played level 19 passes.
  const bool areGunsOpen = player.MaxLevelPlayed() + 1 >= RemoteGates::Now().Unlock_Level_Turret_Collection;
  // One opened chest of either kind shows that the player knows them already.
  const bool hasOpenedChest = player.FreeGunChestOpenCount() + player.VipGunChestOpenCount() > 0;
  return areGunsOpen && !hasOpenedChest && GameRemoteConfig::I->IsShowTutorialGunCollection() && !saveData.isGunTutorialCompleted;
}
void CollectionManager::SetGunTutorialCompleted() {
  saveData.isGunTutorialCompleted = true;
  SetDataChanged();
}
void CollectionManager::SetIsCardTutorialCompleted(bool isCompleted) {
  saveData.isCardTutorialCompleted = isCompleted;
  SetDataChanged();
}
void CollectionManager::GiveFirstPack() {
  if (saveData.isCardTutorialCompleted) return;
  // The flag also guards against a second first pack. HasPackToOpen asks for it as well, so it has
  // to be set before the pack can be opened.
  SetIsCardTutorialCompleted(true);
  AddPack(ECollectionPack::SHOOTER);
}

// ---- Packs

void CollectionManager::AddPack(ECollectionPack pack) {
  // NextPack answers None when there is nothing to open, so a None in the queue would block the
  // packs behind it.
  if (pack == ECollectionPack::None) return;
  saveData.waitingPacks.push_back(pack);
  SetDataChanged();
}

ECollectionPack CollectionManager::NextPack() const {
  // While either table is empty the packs simply wait, instead of being used up without any cards.
  const bool hasTables = !CollectionSetCardConfig::I->cardDict.Empty() && !CollectionPackConfig::I->packDict.Empty();
  if (!hasTables || saveData.waitingPacks.empty()) return ECollectionPack::None;
  return saveData.waitingPacks.front();
}

bool CollectionManager::HasPackToOpen() const {
  return IsUnlocked() && saveData.isCardTutorialCompleted && NextPack() != ECollectionPack::None;
}

void CollectionManager::TakePack(ECollectionPack pack) {
  auto place = std::ranges::find(saveData.waitingPacks, pack);
  if (place == saveData.waitingPacks.end()) return;
  // Removes one pack only. If two of a kind wait, the later one keeps its place.
  saveData.waitingPacks.erase(place);
  SetDataChanged();
}

int CollectionManager::CoinsFor(ECollectionPack pack) const {
  // A pack brings coins only when the open albums lack nothing.
  return AreOpenAlbumsFull() ? CollectionPackConfig::I->packDict.At(pack).worth : 0;
}

std::vector<CollectionCardData> CollectionManager::OpenPack(ECollectionPack pack) {
  // A pack that isn't waiting brings nothing, so a second call for the same single pack does no
  // harm.
  if (std::ranges::count(saveData.waitingPacks, pack) == 0) return {};
  // Worked out before the draw. Otherwise a pack whose own cards fill the last gap would bring
  // coins as well.
  const int coins = CoinsFor(pack);
  if (coins > 0) GameData::I->CoinEarn(coins, eTLocationType::collection, eTEarnLocation::None);
  std::vector<CollectionCardData> cards = CardDraw::Draw(pack, CollectionSetCardConfig::I->GetUnlockedSets());
  // Must come before the loop, which marks the new cards of this pack.
  news.RemoveAllCards();  // Only those of the last pack are marked.
  int stars = 0;
  for (const CollectionCardData& card : cards) {
    const bool isNew = IncreaseCardQuantity(card.id);
    // Only cards that the player never had bring stars. If a pack holds a new card with 3 stars, a
    // new one with 2 and a known one with 5, the player gets 5 stars.
    if (isNew) stars += card.star;
  }
  GameData::I->AddStar(stars, eTLocationType::collection, eTEarnLocation::None);
  // Taken out before saving, so that the saved record has the cards and no longer the pack.
  TakePack(pack);
  SaveGameManager::I->SaveAsync();
  OnOpennedPack(cards);
  return cards;
}

// ---- Cards and sets

bool CollectionManager::IncreaseCardQuantity(int cardId) {
  const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(cardId);
  if (!card) return false;
  // Asked before the next line, which creates the entry. A card whose quantity has dropped to 0
  // still has its entry, so getting it back isn't new: it brings no stars and no mark.
  const bool isNew = !saveData.cardQuantityDict.Contains(cardId);
  saveData.cardQuantityDict[cardId]++;
  SetDataChanged();
  if (isNew) news.Add(*card);
  return isNew;
}

void CollectionManager::DecreaseCardQuantity(int cardId) {
  int* quantity = saveData.cardQuantityDict.Find(cardId);
  // A card the player never had gets no entry here, and one that drops to 0 keeps its own.
  // HasBegun and IncreaseCardQuantity rely on that difference.
  if (!quantity) return;
  *quantity = std::max(0, *quantity - 1);
  SetDataChanged();
}

std::vector<CollectionCardData> CollectionManager::GetDuplicateCards() const {
  std::vector<CollectionCardData> cards;
  for (const auto& [id, quantity] : saveData.cardQuantityDict) {
    const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(id);
    // A card is listed once, however many spare copies there are.
    if (card && quantity > 1) cards.push_back(*card);
  }
  return cards;
}

bool CollectionManager::HasBegun(const CollectionSetData& set) const {
  // Looks for entries, not quantities, so an album stays begun after its cards were given away.
  return std::ranges::any_of(set.cardIds, [this](int id) { return saveData.cardQuantityDict.Contains(id); });
}

bool CollectionManager::HasOpened(const CollectionSetData& set) const {
  // An album with unlock level 30 opens once level 29 has been played. One that was begun stays
  // open, even if the table later asks for a higher level.
  return GameData::I->MaxLevelPlayed() + 1 >= set.unlockLevel || HasBegun(set);
}

eAlbum CollectionManager::StateOf(const CollectionSetData& set) const {
  if (!HasOpened(set)) return eAlbum::Locked;
  // Comes before the count of cards, so an album whose reward was taken stays Collected when cards
  // are given away, and can't become Full a second time.
  if (IsSetCompleted(set.id)) return eAlbum::Collected;
  const bool isFull = GetSetProgress(set.id) == int(set.cardIds.size());
  return isFull ? eAlbum::Full : eAlbum::Filling;
}

std::vector<int> CollectionManager::GetAllClaimedCards() const {
  std::vector<int> ids;
  // Includes cards whose quantity is 0 by now, since their entries stay.
  for (const auto& [id, quantity] : saveData.cardQuantityDict) ids.push_back(id);
  return ids;
}

std::vector<CollectionCardData> CollectionManager::GetListCardsInUnlockedSets(bool onlyEmptyCard, int starFrom, int starTo) const {
  std::vector<CollectionCardData> cards;
  for (const CollectionSetData* set : CollectionSetCardConfig::I->GetUnlockedSets()) {
    // A completed album is left out even if some of its cards are gone again.
    if (IsSetCompleted(set->id)) continue;
    for (const CollectionCardData& card : set->Cards) {
      // Both ends of the range belong to it: from 2 to 4 takes cards with 2, 3 and 4 stars.
      const bool hasStars = card.star >= starFrom && card.star <= starTo;
      const bool isLeftOut = onlyEmptyCard && HasCard(card.id);
      if (hasStars && !isLeftOut) cards.push_back(card);
    }
  }
  return cards;
}

bool CollectionManager::AreOpenAlbumsFull(const std::vector<int>& onTheWay) const {
  const auto isOnTheWay = [&](const CollectionCardData& card) { return std::ranges::count(onTheWay, card.id) > 0; };
  // An empty list of missing cards passes `all_of`, so without the first test a player with no
  // open album would seem to have everything, and packs would bring coins. If cards 5 and 7 are
  // missing, the albums count as full with both on the way, but not with 5 alone.
  return !CollectionSetCardConfig::I->GetUnlockedSets().empty() && std::ranges::all_of(GetEmptyCardsInUnlockedSets(), isOnTheWay);
}

int CollectionManager::GetSetProgress(int setId) const {
  const CollectionSetData* set = CollectionSetCardConfig::I->setDict.Find(setId);
  // Counts different cards, not copies. An unknown set has a progress of 0.
  return set ? int(std::ranges::count_if(set->cardIds, [this](int id) { return HasCard(id); })) : 0;
}

Int2 CollectionManager::GetTotalSetProgress() const {
  // `x` counts the completed albums and `y` all that are shown, locked ones included. Members'
  // albums come in only while GetShownSets lists them.
  Int2 progress;
  for (bool isForMembers : {false, true}) {
    for (const CollectionSetData* set : CollectionSetCardConfig::I->GetShownSets(isForMembers)) {
      if (IsSetCompleted(set->id)) progress.x++;
      progress.y++;
    }
  }
  return progress;
}

// All cards of a complete album count, even if the player has given some of them away since. The cards of the members'
// album count even if the player is no longer a member.
Int2 CollectionManager::GetTotalCardProgress() const {
  // After SetupData each card lies in exactly one album, so the sum below reaches this total when
  // all albums are full.
  Int2 progress = {0, int(CollectionSetCardConfig::I->cardDict.Count())};
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict)
    progress.x += IsSetCompleted(id) ? int(set.cardIds.size()) : GetSetProgress(id);
  return progress;
}

bool CollectionManager::CompleteSet(int setId) {
  const CollectionSetData* set = CollectionSetCardConfig::I->setDict.Find(setId);
  // If the set's table names no valid reward, the set stays open until the table is mended.
  if (!set || StateOf(*set) != eAlbum::Full || !PrimitiveRewardInfo::GiveAnything(set->rewards)) return false;
  // Recorded before the reward is given, so that code which runs in response already finds the
  // album completed.
  saveData.completedSets.push_back(setId);
  SetDataChanged();
  PrimitiveRewardInfo::ClaimAll(set->rewards, eTLocationType::progression, eTEarnLocation::collection_completed);
  SaveGameManager::I->SaveAsync();
  OnCompletedSet(setId);
  return true;
}

// ---- The members' album in China

void CollectionManager::SetWatchedAdsCount(int count) {
  if (count == saveData.watchedAdsCount) return;
  // The last ad isn't stored as a count: UnlockVipChina sets the count back to 0 and starts the
  // time.
  if (count == MAX_ADS_COUNT) return UnlockVipChina();
  saveData.watchedAdsCount = count;
  SetDataChanged();
}

void CollectionManager::UnlockVipChina() {
  saveData.watchedAdsCount = 0;
  // Has to be set before the check below, which reads it. If the albums are open already, their
  // time starts anew from now.
  saveData.unlockVipChinaStartTime = DateTime::UnixNow();
  SetDataChanged();
  CheckDateIsUnlockVipChina();
}

void CollectionManager::CheckDateIsUnlockVipChina() {
  constexpr auto LENGTH = int64_t(MAX_UNLOCK_DAY * DateTime::SECONDS_PER_DAY);
  const int64_t start = saveData.unlockVipChinaStartTime, now = DateTime::UnixNow();
  // A start of 0 means that no time has begun. The last second still counts as open.
  const bool isOpen = start != 0 && now <= Lasting::End(start + LENGTH, LENGTH, now);
  // Without a change, nobody is told. The flag only mirrors the saved start time, so it is worked
  // out again after loading.
  if (isOpen == isUnlockVipChina) return;
  isUnlockVipChina = isOpen;
  OnIsUnlockVipChinaChanged(isOpen);
}
