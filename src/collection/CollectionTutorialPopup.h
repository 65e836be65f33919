// CollectionTutorialPopup.h: something new waits in the collection: a finger points at its tab. With cards comes a first pack.
#pragma once
#include "collection/AreaMenuCollection.h"
#include "framework/ui/BaseUIMenu.h"

class CollectionTutorialPopup : public BaseUIMenu {
  FIELDS(CollectionTutorialPopup)
  static constexpr const char* identifier = "Popup/CollectionTutorialPopup";
  Ref<Object> pivot;
  Ref<Label> text;

  static void HandInStep();

  // The tab, and what is new.
  void Init(const MenuParams& initParams) override;
  void OnCollectionTabClicked();
  void HandleSafeChoice() override { OnCollectionTabClicked(); }

 private:
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  CollectionStatus currentCollectionStatus = CollectionStatus::None;
};
