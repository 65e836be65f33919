// StoreSheet.h: the store's own page for one purchase, where the player decides how it ends.
#pragma once
#include "services/phone/PhoneSheet.h"

class Label;

class StoreSheet : public PhoneSheet {
  FIELDS(StoreSheet)
  static constexpr const char* identifier = "Phone/StoreSheet";
  Ref<Label> product, price;

  // Product, its name, its price.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnCancel(); }
  void OnBuy();
  void OnCancel();
  void OnFail();
  void OnLater();

 private:
  void OnClosedByOthers() override;
  std::string id;
};
