// ShopPopup.h: the shop as a popup, for instance for a player who has too few coins. Its first parameter is called when it
// has closed.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "services/analytics/ScreenTime.h"

class ShopList;

class ShopPopup : public BaseUIMenu {
  FIELDS(ShopPopup)
  static constexpr const char* identifier = "Popup/ShopPopup";
  Ref<ShopList> list;
  bool isDefaultShowMore = false;  // The list is unfolded when the popup opens.

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnEnable() override { ScreenTime::OnShopShow(true); }
  void OnDisable() override { ScreenTime::OnShopShow(false); }

 private:
  Action<> callback;
};
