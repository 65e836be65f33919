// CollectionOpenPackPopup.h: opens a pack of cards.
#pragma once
#include "collection/CollectionEnums.h"
#include "framework/ui/BaseUIMenu.h"

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  // Nothing while one is being opened.
  static void Show(ECollectionPack packType, Action<> callback = {}, bool isTutorial = false);
};
