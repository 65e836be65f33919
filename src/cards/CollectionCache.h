// CollectionCache.h: the pictures of cards. Most of them are a part of the game. The others are downloaded when they are
// needed, and then stay on the device. If a card was drawn anew, its old picture is shown until the new one has come.
//
//   CollectionCache::I->GetSpriteById(card.id, Do(this, [=](const Res<Sprite>& picture) { … }));
#pragma once
#include "cards/CollectionConfigs.h"
#include "framework/core/Singleton.h"

class CollectionCache : public SingletonMono<CollectionCache> {
  FIELDS(CollectionCache)
  static inline constinit Event<int> OnSetAnswered;  // DownloadSet has ended for this set, with or without success.
  // Passes the picture of a card to `callback`, at once or later. It is null if there is none on the device. With `cardData`, the
  // present picture is downloaded if it is missing.
  void GetSpriteById(int id, const Action<const Res<Sprite>&>& callback, const CollectionCardData* cardData = nullptr);
  // Downloads all pictures that a set still lacks. `onComplete` gets whether all have come. A second call for the same set
  // doesn't download anything twice: it gets the answer of the first.
  void DownloadSet(const CollectionSetData& set, const Action<bool>& onComplete = nullptr);
  // Whether the pictures of this set are being downloaded.
  bool IsOnItsWay(int setId) const { return waiting.Contains(setId); }
  // Whether the card's present picture is on the device.
  static bool HasIcon(const CollectionCardData& card);
  static bool IsSetReady(const CollectionSetData& set) { return std::ranges::all_of(set.Cards, &HasIcon); }

  void Awake() override;

 private:
  bool IsOnDevice(const CollectionCardData& card) const;
  void ForgetFile(int id);
  Task<> GetSpriteFromCache(int id, Action<const Res<Sprite>&> callback);
  void AnswerWaiting(int setId, bool hasAll);
  Task<> DownloadSprite(CollectionCardData card, Action<bool> onCompleted);
  Map<int, std::string> files;  // The names of the files on this device, by card id.
  Map<int, Res<Sprite>> spriteDict;  // Downloaded pictures that are loaded already, by card id.
  Map<int, std::vector<Action<bool>>> waiting;  // The callbacks of DownloadSet, by set id.
};
