#include "collection/CollectionOpenPackPopup.h"

#include "framework/ui/BaseMenu.h"

FIELDS_OF(CollectionOpenPackPopup)

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback, bool isTutorial) {
  BaseMenu::Show(identifier, {packType, callback, isTutorial});
}
