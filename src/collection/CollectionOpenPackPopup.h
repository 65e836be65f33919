// CollectionOpenPackPopup.h: opens packs of cards, one after another. They wait in CollectionManager until then.
#pragma once
#include "collection/CollectionEnums.h"
#include "framework/ui/BaseUIMenu.h"

class Image;

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  Ref<Image> picture;

  // Gives one pack, and opens it in its turn. `callback` follows when it has closed.
  static void Show(ECollectionPack packType, Action<> callback = {}, bool isTutorial = false);
  // Opens those that were given. `onEnd` comes once, also when there are none.
  static void ShowWaiting(Action<> onEnd = {});
  // The same for shows of rewards that have their turn already.
  static Routine CROpenWaiting();

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  static Routine CRShowWaiting(Action<> onEnd);
  ECollectionPack packType = ECollectionPack::None;
};
