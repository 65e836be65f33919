// AreaShop.h: the shop as a page of the main menu. It shows the shelves (ShopList), or the club in their place if
// GlobalClub::IsShowAreaSubscription says so.
#pragma once
#include "menus/main/AreaMenuBase.h"
#include "menus/main/eAreaMenu.h"

class AreaSubscription;
class ShopList;

class AreaShop : public AreaMenuBase {
  FIELDS(AreaShop)
  Ref<ShopList> list;
  Ref<AreaSubscription> subscription;  // The layout of the club, which is made when it is needed.

  void Awake() override;
  void OnShowUI() override;
  void UpdateUI(bool isUpdateAll) override;
  Task<> Preload() override;
  void OnEnable() override;

 private:
  void Open();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  Ref<AreaSubscription> club;  // Null until it is shown for the first time.
};
