#include "collection/CollectionOpenPackPopup.h"

#include "framework/ui/BaseMenu.h"

FIELDS_OF(CollectionOpenPackPopup)
METHODS_OF(CollectionOpenPackPopup, HandleSafeChoice)

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback, bool isTutorial) {
  BaseMenu::Show(identifier, {packType, callback, isTutorial});
}

void CollectionOpenPackPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.callback = _callback}); }
