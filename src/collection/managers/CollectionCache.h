// CollectionCache.h: pictures of cards. Most lie in the package; the others are fetched when they are wanted, and stay on the device.
//
//   CollectionCache::I->GetSpriteById(card.id, Do(this, [=](const Res<Sprite>& picture) { … }));
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "framework/core/Singleton.h"

// Of a card's picture. A number in the save file.
ENUM(DownloadStatus, None, Downloading, Downloaded)

class CollectionCache : public SingletonMono<CollectionCache> {
  FIELDS(CollectionCache)
  static inline constinit Event<int> OnSetAnswered;  // its pictures have come, or can't now
  // The picture, or none. It is only fetched when a card is given.
  void GetSpriteById(int id, const Action<const Res<Sprite>&>& callback, const CollectionCardData* cardData = nullptr);
  // What a set still lacks, all at once. Answers once: has everything come? Who asks while it is on its way waits for that.
  void DownloadSet(const CollectionSetData& set, const Action<bool>& onComplete = nullptr);
  bool IsOnItsWay(int setId) const { return waiting.Contains(setId); }
  static bool HasIcon(const CollectionCardData& card);
  static bool IsSetReady(const CollectionSetData& set) { return std::ranges::all_of(set.Cards, &HasIcon); }

 private:
  Task<> GetSpriteFromCache(int id, Action<const Res<Sprite>&> callback);
  Task<> DownloadSprite(int id, std::string url, Action<bool> onCompleted);
  Map<int, Res<Sprite>> spriteDict;  // of this run
  Map<int, std::vector<Action<bool>>> waiting;  // for a set
};
