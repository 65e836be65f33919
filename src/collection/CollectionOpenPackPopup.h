// CollectionOpenPackPopup.h: opens a pack of cards.
#pragma once
#include "collection/CollectionEnums.h"
#include "framework/ui/BaseUIMenu.h"

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  // `callback` follows when it closes. Nothing happens while one is being opened.
  static void Show(ECollectionPack packType, Action<> callback = {}, bool isTutorial = false);

  void Init(const MenuParams& initParams) override { _callback = initParams.Get<Action<>>(1); }
  void HandleSafeChoice() override;

 private:
  Action<> _callback;
};
