// CollectionManager.h: the player's collection of cards.
#pragma once
#include "framework/core/Singleton.h"

class CollectionManager : public SingletonMono<CollectionManager> {
  FIELDS(CollectionManager)
  void RegisterSaveData() {}
};
