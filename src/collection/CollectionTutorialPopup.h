// CollectionTutorialPopup.h: a finger points at the collection's tab in the main menu, when the albums of cards or the guns
// have just opened. With the albums, the player gets a first pack of cards.
#pragma once
#include "collection/AreaMenuCollection.h"
#include "framework/menus/BaseUIMenu.h"

class CollectionTutorialPopup : public BaseUIMenu {
  FIELDS(CollectionTutorialPopup)
  static constexpr const char* identifier = "Popup/CollectionTutorialPopup";
  Ref<Object> pivot;
  Ref<Label> text;

  static void HandInStep();

  // Parameters: the tab, and the page of the collection that is new.
  void Init(const MenuParams& initParams) override;
  void OnCollectionTabClicked();
  void HandleSafeChoice() override { OnCollectionTabClicked(); }

 private:
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  CollectionStatus currentCollectionStatus = CollectionStatus::None;
};
