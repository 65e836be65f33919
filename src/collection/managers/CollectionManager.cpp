/*
 * Runs the player's card collection on one save record, saveData: waiting packs, card counts,
 * completed albums and the marks for what is new. The main path starts at AddPack, which queues a
 * pack; OpenPack draws its cards through DrawCards, counts them through IncreaseCardQuantity and
 * takes the pack from the queue. Full albums are paid out by CompleteSet. Level changes and cloud
 * syncs open or close the whole collection against a remote gate. The tables must be set up first,
 * which Awake does, and the save must be loaded before OnAllDataLoaded compares it with them.
 */
#include "collection/managers/CollectionManager.h"

#include "config/RewardKeepers.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "menus/main/IconNotifyManager.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionManager::SaveData, isUnlocked, isCardTutorialCompleted, isGunTutorialCompleted, isNotify, completedSets,
          cardQuantityDict, notifyNewCards, notifyIconSets, downloadedCards, waitingPacks, watchedAdsCount, unlockVipChinaStartTime)
FIELDS_OF(CollectionManager, hasShowVip)
METHODS_OF(CollectionManager, GetCardQuantity, IncreaseCardQuantity, AddPack, GetSetProgress, IsSetCompleted, IsUnlocked,
           WatchedAdsCount, SetWatchedAdsCount, SetIsCardTutorialCompleted)

// Cards that the player is given anywhere find their way here.
static const HandIn cards = [] {
  // The lambdas look up the singletons when they are called, not when they are handed in, so these
  // need not exist yet at this point.
  RewardKeepers::HasCard = [](int id) { return CollectionSetCardConfig::I->cardDict.Contains(id); };
  RewardKeepers::AddCard = [](int id) { CollectionManager::I->IncreaseCardQuantity(id); };
  RewardKeepers::AddPack = [](ECollectionPack pack) { CollectionManager::I->AddPack(pack); };
};

// ---- Life

void CollectionManager::Awake() { CollectionSetCardConfig::I->SetupData(); }
void CollectionManager::Start() {
  GameData::OnMaxLevelChanged.Add(this, &CollectionManager::OnMaxLevelChanged);
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &CollectionManager::OnSyncDataFromCloud);
}

std::string CollectionManager::GetData() { return Json::Write(saveData); }
// The loaded record replaces the old one as a whole. isUnlockVipChina is not part of it and is
// worked out again in OnAllDataLoaded.
void CollectionManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void CollectionManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("CollectionManager", this); }
void CollectionManager::OnAllDataLoaded() {
  const auto& sets = CollectionSetCardConfig::I->setDict;
  // A mark for an album that has left the table would keep the icon lit, with no album to clear
  // it. An empty table proves nothing about the albums, so the marks then stay.
  if (!sets.Empty()) std::erase_if(saveData.notifyIconSets, [&sets](int set) { return !sets.Contains(set); });
  // Called by hand because the gate may have moved since the last save. The first argument, the
  // old level, is ignored.
  OnMaxLevelChanged(0, GameData::I->MaxLevelPlayed());
  if (GameManager::IsChina) CheckDateIsUnlockVipChina();
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::COLLECTION,
                                                 [] { return !CollectionManager::I->saveData.notifyIconSets.empty(); });
  IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::COLLECTION);
}

// The player stands one level past the highest he has played: with a gate of 10, a highest level
// of 9 is enough.
static bool IsReachable(int level) { return level >= RemoteGates::Now().Unlock_Level_Collection - 1; }

void CollectionManager::OnMaxLevelChanged(int, int level) {
  // This can also close the collection again if the gate was raised. Cards and packs stay in the
  // save then, unlike after a cloud sync.
  SetIsUnlocked(IsReachable(level));
  FetchPictures();
}

// Packs hold cards without a picture last. So an album's are fetched as it opens; what fails is tried again after the next level.
void CollectionManager::FetchPictures() const {
  if (!DeviceInfo::Online()) return;
  // Albums that are ready or already on their way are passed over, so this may be called again
  // after each level without starting their downloads twice.
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict)
    if (HasOpened(set) && !CollectionCache::IsSetReady(set) && !CollectionCache::I->IsOnItsWay(set.id))
      CollectionCache::I->DownloadSet(set);
}

// Another player's progress came: below the gate there is no collection.
void CollectionManager::OnSyncDataFromCloud(bool) {
  bool isReachable = IsReachable(GameData::I->MaxLevelPlayed());
  if (IsUnlocked() == isReachable) return;
  if (!isReachable) {
    // Everything goes, not just the unlocked flag: cards, waiting packs, completed albums and
    // tutorial flags. The icon is checked afterwards because its marks are gone too.
    saveData = {};
    SetDataChanged();
    if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::COLLECTION);
  }
  SetIsUnlocked(isReachable);
}

// The lock in GameManager hides the collection but leaves the saved flag alone, so the flag counts
// again once the lock is lifted.
bool CollectionManager::IsUnlocked() const { return !GameManager::I->lockCollection && saveData.isUnlocked; }
void CollectionManager::SetIsUnlocked(bool isUnlocked) {
  // Listeners hear of real changes only; the new state is stored before they are called.
  if (saveData.isUnlocked == isUnlocked) return;
  saveData.isUnlocked = isUnlocked;
  SetDataChanged();
  OnIsUnlockChanged(isUnlocked);
}

// ---- What newcomers are shown

bool CollectionManager::CanShowGunTutorial() const {
  int gate = RemoteGates::Now().Unlock_Level_Turret_Collection;
  // Equality, not "at least": with a gate of 12 this holds only while the highest level played is
  // 11. Who is past that isn't shown it any more.
  return gate == GameData::I->MaxLevelPlayed() + 1 && GameRemoteConfig::I->IsShowTutorialGunCollection() &&
         !saveData.isGunTutorialCompleted;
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
  // HasPackToOpen asks for this flag, so without it the pack added below would wait unseen.
  SetIsCardTutorialCompleted(true);
  AddPack(ECollectionPack::SHOOTER);
}

// ---- Packs

void CollectionManager::AddPack(ECollectionPack pack) {
  // None is also NextPack's answer for an empty queue. Stored at the front, it would hide the
  // packs behind it.
  if (pack == ECollectionPack::None) return;
  saveData.waitingPacks.push_back(pack);
  SetDataChanged();
}

ECollectionPack CollectionManager::NextPack() const {
  // Without tables there would be nothing to draw and the pack would be used up for nothing, so it
  // is held back.
  bool canOpen = !CollectionSetCardConfig::I->cardDict.Empty() && !CollectionPackConfig::I->packDict.Empty();
  return canOpen && !saveData.waitingPacks.empty() ? saveData.waitingPacks.front() : ECollectionPack::None;
}

bool CollectionManager::HasPackToOpen() const {
  return IsUnlocked() && saveData.isCardTutorialCompleted && NextPack() != ECollectionPack::None;
}

void CollectionManager::TakePack(ECollectionPack pack) {
  // One pack of the kind goes, the oldest: SHOOTER, GOLD, SHOOTER becomes GOLD, SHOOTER.
  auto place = std::ranges::find(saveData.waitingPacks, pack);
  if (place == saveData.waitingPacks.end()) return;
  saveData.waitingPacks.erase(place);
  SetDataChanged();
}

// Each card at most once in a pack; a star that no card has left gives none.
std::vector<CollectionCardData> CollectionManager::DrawCards(ECollectionPack pack) const {
  const CollectionPackConfig& packs = *CollectionPackConfig::I;
  // Exchanged before anything is drawn, so that quantity, stars and the chance of members' cards
  // all come from the same pack's row.
  if (pack == ECollectionPack::MYSTERY) pack = packs.ConvertMysteryPackToNormalPack();
  std::vector<CollectionCardData> normal, vip, drawn;
  // The pools hold copies, so cards can be erased from them below without touching the tables.
  for (const CollectionSetData* set : CollectionSetCardConfig::I->GetUnlockedSets())
    for (const CollectionCardData& card : set->Cards) (set->isVip ? vip : normal).push_back(card);
  for (std::vector<CollectionCardData>* pool : {&normal, &vip}) {  // those come first whose picture can be seen at once
    // The order matters: the shuffle makes the choice random, and the stable partition keeps that
    // random order within both groups. As the search below takes the first card with the right
    // star, one without a picture is drawn only when no other is left in its pool.
    Random::Engine().Shuffle(*pool);
    std::ranges::stable_partition(*pool, &CollectionCache::HasIcon);
  }
  // Counts attempts, not cards. With a quantity of 3 and one star that its pool lacks, the pack
  // holds 2 cards; there is no second roll and no change to the other pool.
  for (int left = packs.GetRandomCardQuantity(pack); left > 0; left--) {
    int star = packs.GetRandomCardStar(pack);
    // vipRate is in percent: at 5, a roll of 0.03 becomes 3 and picks the members' pool, 0.2
    // becomes 20 and doesn't.
    bool isVip = !vip.empty() && Random::Engine().Value() * 100 <= packs.packDict.At(pack).vipRate;
    std::vector<CollectionCardData>& pool = isVip ? vip : normal;
    auto card = std::ranges::find(pool, star, &CollectionCardData::star);
    if (card == pool.end()) continue;
    drawn.push_back(*card);
    pool.erase(card);
  }
  return drawn;
}

std::vector<CollectionCardData> CollectionManager::OpenPack(ECollectionPack pack) {
  // A pack that isn't waiting gives nothing, so a second call for the same single pack can't pay
  // twice.
  if (std::ranges::count(saveData.waitingPacks, pack) == 0) return {};
  std::vector<CollectionCardData> cards = DrawCards(pack);
  saveData.notifyNewCards.clear();  // afterwards it holds those that this pack has brought
  int stars = 0;
  for (const CollectionCardData& card : cards) {
    IncreaseCardQuantity(card.id);
    // IncreaseCardQuantity has just marked the card if it was never held before. Cards of 1, 2 and
    // 4 stars, of which the second was known, give 5 stars.
    if (IsNotifyNewCard(card.id)) stars += card.star;
  }
  GameData::I->AddStar(stars, eTLocationType::collection, eTEarnLocation::None);
  TakePack(pack);
  SaveGameManager::I->SaveAsync();
  OnOpennedPack(cards);
  return cards;
}

// ---- Cards and sets

void CollectionManager::IncreaseCardQuantity(int cardId) {
  const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(cardId);
  if (!card) return;
  // Must be asked before the next line, which creates the entry. A card that was given away keeps
  // its entry at 0 and so isn't new when it comes back.
  bool isNew = !saveData.cardQuantityDict.Contains(cardId);
  saveData.cardQuantityDict[cardId]++;
  SetDataChanged();
  if (!isNew) return;
  saveData.notifyNewCards.push_back(cardId);
  if (IsNotifyIconSet(card->setId)) return;
  saveData.notifyIconSets.push_back(card->setId);
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::COLLECTION);
}

void CollectionManager::DecreaseCardQuantity(int cardId) {
  int* quantity = saveData.cardQuantityDict.Find(cardId);
  // Cards never held get no entry here, as an entry would make them count as claimed.
  if (!quantity) return;
  *quantity = std::max(0, *quantity - 1);
  SetDataChanged();
}

std::vector<CollectionCardData> CollectionManager::GetDuplicateCards() const {
  std::vector<CollectionCardData> cards;
  // A card is listed once however many copies there are, and held ids that the table no longer
  // knows are left out.
  for (const auto& [id, quantity] : saveData.cardQuantityDict)
    if (const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(id); card && quantity > 1)
      cards.push_back(*card);
  return cards;
}

bool CollectionManager::HasBegun(const CollectionSetData& set) const {
  // Asks for the entry, not the quantity, so a card that has dropped to 0 still keeps its album
  // open.
  return std::ranges::any_of(set.cardIds, [this](int id) { return saveData.cardQuantityDict.Contains(id); });
}

bool CollectionManager::HasOpened(const CollectionSetData& set) const {
  // A highest level of 14 opens an album with unlockLevel 15.
  return GameData::I->MaxLevelPlayed() + 1 >= set.unlockLevel || HasBegun(set);
}

std::vector<int> CollectionManager::GetAllClaimedCards() const {
  std::vector<int> ids;
  for (const auto& [id, quantity] : saveData.cardQuantityDict) ids.push_back(id);
  return ids;
}

std::vector<CollectionCardData> CollectionManager::GetListCardsInUnlockedSets(bool onlyEmptyCard, int starFrom, int starTo) const {
  std::vector<CollectionCardData> cards;
  for (const CollectionSetData* set : CollectionSetCardConfig::I->GetUnlockedSets()) {
    // A completed album stays complete when cards are given away, so its gaps are not reported as
    // lacking.
    if (IsSetCompleted(set->id)) continue;
    for (const CollectionCardData& card : set->Cards)
      if (card.star >= starFrom && card.star <= starTo && !(onlyEmptyCard && HasCard(card.id))) cards.push_back(card);
  }
  return cards;
}

void CollectionManager::RemoveNotifyNewCard(int cardId) {
  if (std::erase(saveData.notifyNewCards, cardId) > 0) SetDataChanged();
}

void CollectionManager::RemoveNotifyIconSet(int setId) {
  if (std::erase(saveData.notifyIconSets, setId) == 0) return;
  SetDataChanged();
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::COLLECTION);
}

int CollectionManager::GetSetProgress(int setId) const {
  const CollectionSetData* set = CollectionSetCardConfig::I->setDict.Find(setId);
  // Counts different cards, not copies. An unknown album has a progress of 0.
  return set ? int(std::ranges::count_if(set->cardIds, [this](int id) { return HasCard(id); })) : 0;
}

Int2 CollectionManager::GetTotalSetProgress() const {
  Int2 progress;
  for (bool isVip : {false, true})
    for (const CollectionSetData* set : CollectionSetCardConfig::I->GetShownSets(isVip)) {
      progress.x += IsSetCompleted(set->id);
      progress.y++;
    }
  return progress;
}

// Cards of a complete album count also when they were given away, and those of members also when the club has ended.
Int2 CollectionManager::GetTotalCardProgress() const {
  Int2 progress = {0, int(CollectionSetCardConfig::I->cardDict.Count())};
  // A completed album of 9 cards with 2 given away adds 9, an unfinished one with 4 held adds 4:
  // together 13.
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict)
    progress.x += IsSetCompleted(id) ? int(set.cardIds.size()) : GetSetProgress(id);
  return progress;
}

bool CollectionManager::CompleteSet(int setId) {
  const CollectionSetData* set = CollectionSetCardConfig::I->setDict.Find(setId);
  if (!set || IsSetCompleted(setId) || GetSetProgress(setId) < int(set->cardIds.size())) return false;
  if (!PrimitiveRewardInfo::GiveAnything(set->rewards))
    return false;  // its table is broken: it can be completed when that is mended
  // Marked before the rewards are claimed, so that whatever asks meanwhile finds the album
  // complete and a further call returns false.
  saveData.completedSets.push_back(setId);
  SetDataChanged();
  PrimitiveRewardInfo::ClaimAll(set->rewards, eTLocationType::progression, eTEarnLocation::collection_completed);
  SaveGameManager::I->SaveAsync();
  OnCompletedSet(setId);
  return true;
}

// ---- The members' album for videos

void CollectionManager::SetWatchedAdsCount(int count) {
  if (count == saveData.watchedAdsCount) return;
  // The tenth video is not stored as a count: UnlockVipChina sets it back to 0 and starts the
  // days.
  if (count == MAX_ADS_COUNT) return UnlockVipChina();
  saveData.watchedAdsCount = count;
  SetDataChanged();
}

void CollectionManager::UnlockVipChina() {
  saveData.watchedAdsCount = 0;
  // Another unlock while the album is open starts the days again from now.
  saveData.unlockVipChinaStartTime = DateTime::UnixNow();
  SetDataChanged();
  CheckDateIsUnlockVipChina();
}

void CollectionManager::CheckDateIsUnlockVipChina() {
  // 7 * 86400 = 604800 seconds, the unit of the saved start time.
  constexpr auto LENGTH = int64_t(MAX_UNLOCK_DAY * 86400);
  int64_t start = saveData.unlockVipChinaStartTime, now = DateTime::UnixNow();
  bool isUnlocked = start != 0 && now <= Lasting::End(start + LENGTH, LENGTH, now);
  // The new state is stored before the event is raised, so listeners that call IsUnlockVipChina
  // see it. Without a change there is no event.
  if (std::exchange(isUnlockVipChina, isUnlocked) != isUnlocked) OnIsUnlockVipChinaChanged(isUnlocked);
}

void CollectionManager::SetCardDownloadStatus(int cardId, DownloadStatus status) {
  saveData.downloadedCards.Set(cardId, status);
  SetDataChanged();
}
