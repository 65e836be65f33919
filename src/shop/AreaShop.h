// AreaShop.h: the main menu's shop.
#pragma once
#include "menus/main/AreaMenuBase.h"
#include "menus/main/eAreaMenu.h"

class ShopList;

class AreaShop : public AreaMenuBase {
  FIELDS(AreaShop)
  Ref<ShopList> list;

  void OnShowUI() override;
  void UpdateUI(bool isUpdateAll) override;
  Task<> Preload() override;
  void OnEnable() override;

 private:
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
};
