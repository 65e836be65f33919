// AreaShop.h: the main menu's shop.
#pragma once
#include "menus/main/AreaMenuBase.h"
#include "menus/main/eAreaMenu.h"

class AreaSubscription;
class ShopList;

class AreaShop : public AreaMenuBase {
  FIELDS(AreaShop)
  Ref<ShopList> list;
  Ref<AreaSubscription> subscription;  // a layout, for where the club takes the list's place

  void Awake() override;
  void OnShowUI() override;
  void UpdateUI(bool isUpdateAll) override;
  Task<> Preload() override;
  void OnEnable() override;

 private:
  void Open();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  Ref<AreaSubscription> club;
};
