// CollectionManager.h: the player's collection of cards. Packs that he was given wait here until he opens them; what they hold is
// drawn and given as he does.
#pragma once
#include "collection/managers/CollectionCache.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class CollectionManager : public SingletonMono<CollectionManager>, public ISaveData {
  FIELDS(CollectionManager)
  static inline constinit Event<bool> OnIsUnlockChanged;
  static inline constinit Event<int> OnCompletedSet;
  static inline constinit Event<std::vector<CollectionCardData>> OnOpennedPack;
  static inline constinit Event<bool> OnIsUnlockVipChinaChanged;
  static constexpr int MAX_ADS_COUNT = 10;        // videos that open the members' album where there is no club
  static constexpr double MAX_UNLOCK_DAY = 7;     // for so long

  bool hasShowVip = true;  // is there an album for members at all?

  struct SaveData {
    FIELDS(SaveData)
    bool isUnlocked = false, isCardTutorialCompleted = false, isGunTutorialCompleted = false, isNotify = false;
    std::vector<int> completedSets;
    Map<int, int> cardQuantityDict;    // a card stays in it once it was held, also at 0
    std::vector<int> notifyNewCards, notifyIconSets;
    Map<int, DownloadStatus> downloadedCards;   // of their pictures
    std::vector<ECollectionPack> waitingPacks;  // in the order in which they came
    int watchedAdsCount = 0;                    // of those for the members' album
    int64_t unlockVipChinaStartTime = 0;        // by the device's clock, in seconds; 0: never
  } saveData;

  bool IsUnlocked() const;
  void SetIsUnlocked(bool isUnlocked);

  // ---- What newcomers are shown
  bool CanShowGunTutorial() const;
  void SetIsCardTutorialCompleted(bool isCompleted);
  void SetGunTutorialCompleted();
  void GiveFirstPack();  // once

  // ---- Packs
  void AddPack(ECollectionPack pack);  // kept until it is opened
  ECollectionPack NextPack() const;    // None when all are opened, or their tables can't be read
  // They wait until he has an album and knows what cards are.
  bool HasPackToOpen() const;
  void TakePack(ECollectionPack pack);
  // Takes a waiting pack, draws its cards and gives them with the stars of the new ones, all in one save.
  std::vector<CollectionCardData> OpenPack(ECollectionPack pack);

  // ---- Cards and sets
  int GetCardQuantity(int cardId) const { return saveData.cardQuantityDict.Get(cardId); }
  bool HasCard(int cardId) const { return GetCardQuantity(cardId) > 0; }
  void IncreaseCardQuantity(int cardId);  // unknown ones are ignored
  void DecreaseCardQuantity(int cardId);
  std::vector<CollectionCardData> GetDuplicateCards() const;
  bool HasBegun(const CollectionSetData& set) const;    // an album with a card in it stays open, whatever its level says by now
  bool HasOpened(const CollectionSetData& set) const;   // it can be seen, and packs hold its cards
  std::vector<int> GetAllClaimedCards() const;  // also those that he has no more
  // Of open albums that are not complete yet, in their order; only those that he lacks, if told so.
  std::vector<CollectionCardData> GetListCardsInUnlockedSets(bool onlyEmptyCard, int starFrom, int starTo) const;
  std::vector<CollectionCardData> GetEmptyCardsInUnlockedSets() const { return GetListCardsInUnlockedSets(true, 1, 5); }
  bool IsNotifyNewCard(int cardId) const { return std::ranges::count(saveData.notifyNewCards, cardId) > 0; }
  bool IsNotifyIconSet(int setId) const { return std::ranges::count(saveData.notifyIconSets, setId) > 0; }
  void RemoveNotifyNewCard(int cardId);
  void RemoveNotifyIconSet(int setId);
  int GetSetProgress(int setId) const;  // cards held
  Int2 GetTotalSetProgress() const;     // complete ones, of all
  Int2 GetTotalCardProgress() const;
  bool IsSetCompleted(int setId) const { return std::ranges::count(saveData.completedSets, setId) > 0; }
  // Gives the rewards of a full set, once. False when there is nothing to give.
  bool CompleteSet(int setId);

  // ---- The members' album, where videos open it (GameManager::IsChina). Who has it keeps it until the first start after its days.
  bool IsUnlockVipChina() const { return isUnlockVipChina; }
  int WatchedAdsCount() const { return saveData.watchedAdsCount; }
  void SetWatchedAdsCount(int count);  // the last one opens it, and the count begins anew
  void UnlockVipChina();
  void CheckDateIsUnlockVipChina();

  DownloadStatus GetCardDownloadStatus(int cardId) const { return saveData.downloadedCards.Get(cardId); }
  void SetCardDownloadStatus(int cardId, DownloadStatus status);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;
  void Awake() override;
  void Start() override;

 private:
  void OnMaxLevelChanged(int, int level);
  void OnSyncDataFromCloud(bool);
  std::vector<CollectionCardData> DrawCards(ECollectionPack pack) const;
  void FetchPictures() const;

  bool isUnlockVipChina = false;
};
