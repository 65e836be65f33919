// CollectionManager.h: the player's collection of cards. The cards belong to sets; each set fills an album, and a full
// album brings a reward. Cards come in packs, which wait here until the player opens them. What a pack holds is drawn only
// then.
//
// One special album is only for members of the club, which is the game's subscription. In China, where there is no club,
// watched videos open that album for some days.
#pragma once
#include "cards/CardNews.h"
#include "cards/CollectionCache.h"
#include "framework/core/Singleton.h"

enum class eAlbum {
  Locked,     // Its level is still to come.
  Filling,    // Cards are missing.
  Full,       // Its reward can be collected.
  Collected,  // The player has got the reward.
};

class CollectionManager : public SingletonMono<CollectionManager>, public ISaveData {
  FIELDS(CollectionManager)
  static inline constinit Event<bool> OnIsUnlockChanged;                         // There are cards from now on, or none.
  static inline constinit Event<int> OnCompletedSet;                             // The id of the set.
  static inline constinit Event<std::vector<CollectionCardData>> OnOpennedPack;  // What was in it.
  static inline constinit Event<bool> OnIsUnlockVipChinaChanged;
  static constexpr int MAX_ADS_COUNT = 10;     // So many videos open the members' album in China,
  static constexpr double MAX_UNLOCK_DAY = 7;  // for so many days.

  bool hasShowVip = true;  // There is an album for members.

  struct SaveData {
    FIELDS(SaveData)
    bool isUnlocked = false, isCardTutorialCompleted = false, isGunTutorialCompleted = false, isNotify = false;
    std::vector<int> completedSets;
    Map<int, int> cardQuantityDict;             // By card id. A card that the player has given away stays in it with 0.
    std::vector<int> notifyNewCards;            // New cards that weren't shown yet. Opening a pack clears the earlier ones.
    std::vector<int> notifyIconSets;            // Sets with a new card, whose albums the player hasn't opened since.
    std::vector<ECollectionPack> waitingPacks;  // In the order in which the player got them.
    int watchedAdsCount = 0;                    // Videos watched for the members' album.
    int64_t unlockVipChinaStartTime = 0;        // When videos opened it: seconds by the device's clock; 0 if they never did.
  } saveData;

  CollectionManager() : news(saveData.notifyNewCards, saveData.notifyIconSets, *this) {}

  // Whether the player has come so far that there are cards.
  bool IsUnlocked() const;
  void SetIsUnlocked(bool isUnlocked);

  // ---- What newcomers are shown
  bool CanShowGunTutorial() const;
  void SetIsCardTutorialCompleted(bool isCompleted);
  void SetGunTutorialCompleted();
  // Gives the player's first pack. Does nothing the second time.
  void GiveFirstPack();

  // ---- Packs
  // Gives the player a pack, which waits until it is opened.
  void AddPack(ECollectionPack pack);
  // The pack that has waited longest. None if no pack waits, or if the tables of cards are missing.
  ECollectionPack NextPack() const;
  // Whether a pack waits, and the player can open it: the collection must be open, and its tutorial done.
  bool HasPackToOpen() const;
  // Removes a waiting pack without opening it.
  void TakePack(ECollectionPack pack);
  // Removes a waiting pack, draws its cards, and gives them to the player, together with stars for the new ones and with
  // CoinsFor. Returns no cards if no such pack waits.
  std::vector<CollectionCardData> OpenPack(ECollectionPack pack);

  // If all open albums are full, a pack can't bring any new card. So it gives what it is worth in coins, too; otherwise 0.
  int CoinsFor(ECollectionPack pack) const;

  // ---- Cards and sets
  int GetCardQuantity(int cardId) const { return saveData.cardQuantityDict.Get(cardId); }
  bool HasCard(int cardId) const { return GetCardQuantity(cardId) > 0; }
  // Ignores unknown cards. Returns true if the player has never had this one before.
  bool IncreaseCardQuantity(int cardId);
  void DecreaseCardQuantity(int cardId);
  // Cards that the player has more than once.
  std::vector<CollectionCardData> GetDuplicateCards() const;
  // Whether the player has ever had a card of this set.
  bool HasBegun(const CollectionSetData& set) const;
  // Whether the player can see the album, and packs hold its cards. An album that has begun stays open, even if its level
  // is raised.
  bool HasOpened(const CollectionSetData& set) const;
  eAlbum StateOf(const CollectionSetData& set) const;
  // All cards that the player has ever had, also those that they have given away.
  std::vector<int> GetAllClaimedCards() const;
  // The cards with these numbers of stars in all open albums that aren't complete. `onlyEmptyCard` leaves out those that
  // the player has.
  std::vector<CollectionCardData> GetListCardsInUnlockedSets(bool onlyEmptyCard, int starFrom, int starTo) const;
  std::vector<CollectionCardData> GetEmptyCardsInUnlockedSets() const { return GetListCardsInUnlockedSets(true, 1, 5); }
  // Whether the player has all cards, or will have them with those that are `onTheWay`. False before the first album opens.
  bool AreOpenAlbumsFull(const std::vector<int>& onTheWay = {}) const;
  int GetSetProgress(int setId) const;  // How many different cards of the set the player has.
  // x: the complete ones; y: all.
  Int2 GetTotalSetProgress() const;
  Int2 GetTotalCardProgress() const;
  bool IsSetCompleted(int setId) const { return std::ranges::count(saveData.completedSets, setId) > 0; }
  // Gives the rewards of a full set, once. Returns false if there is nothing to give.
  [[nodiscard]] bool CompleteSet(int setId);

  // ---- What is marked as new: see CardNews.h
  bool IsNotifyNewCard(int cardId) const { return news.HasCard(cardId); }
  bool IsNotifyIconSet(int setId) const { return news.HasSet(setId); }
  void RemoveNotifyNewCard(int cardId) { news.RemoveCard(cardId); }
  void RemoveNotifyIconSet(int setId) { news.RemoveSet(setId); }

  // ---- The members' album in China
  bool IsUnlockVipChina() const { return isUnlockVipChina; }
  int WatchedAdsCount() const { return saveData.watchedAdsCount; }
  // The last of MAX_ADS_COUNT videos opens the album, and the count begins anew.
  void SetWatchedAdsCount(int count);
  void UnlockVipChina();
  // Looks whether the days are over. This is done at the start only, so that the album doesn't close while the player looks
  // at it.
  void CheckDateIsUnlockVipChina();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;
  void Awake() override;
  void Start() override;

 private:
  void OnMaxLevelChanged(int, int level);
  void OnSyncDataFromCloud(bool);
  void FetchPictures() const;

  CardNews news;
  bool isUnlockVipChina = false;
};
