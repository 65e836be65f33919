// ShopPopup.h: the shop over whatever needs it. Its first parameter is called when it has closed.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class ShopList;

class ShopPopup : public BaseUIMenu {
  FIELDS(ShopPopup)
  static constexpr const char* identifier = "Popup/ShopPopup";
  static inline constinit Event<bool> OnPopupShow;  // opened, or closed
  Ref<ShopList> list;
  bool isDefaultShowMore = false;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnEnable() override { OnPopupShow(true); }
  void OnDisable() override { OnPopupShow(false); }

 private:
  Action<> callback;
};
