// CollectionGunController.h: the page of guns in the collection. Below the gun chests it lists all guns. With enough fragments of
// a gun, the player can play with it.
#pragma once
#include "collection/guns/GunChestShelf.h"
#include "engine/lists/ListView.h"

class CollectionRowGunView;

class CollectionGunController : public GunChestShelf, public IListSource {
  FIELDS(CollectionGunController)
  static inline constinit Event<int> OnChooseGunItem;  // The player has chosen the gun with this number.
  static inline constinit Event<> eventUnlockAllGun;

  bool showsOwnedFirst = true;  // Otherwise the guns stand in the order of their table.
  Ref<ListView> scroller;
  Ref<CollectionRowGunView> collectionRowGunIView;  // The template of a row.

  static void ChooseGun(int gunIndex);  // The player plays with this gun from now on.
  static void TryGun(int gunIndex);     // The player has this gun for some levels.

  void Show();      // Shows the page from its top.
  void Prefresh();  // Shows what has changed. The list stays where the player has scrolled it.

  int RowCount(ListView* list) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void OnEnable() override;

 private:
  void UpdateSortGunIndexs();
  void OnChangeGunFragAmount();
  Routine CRShowNews();
  void OnUnlockAllGun();
  void RefreshCards() { scroller->RefreshVisible(); }
  size_t CardsInRow(const ListView* list) const;

  std::vector<int> sortGunIndexs;  // The numbers of the guns, in the order in which they are shown.
  RoutineHandle news;
};
