// StoreSheet.h: the store's own page for one purchase, where the player decides how it ends.
#pragma once
#include "services/phone/AppStore.h"
#include "services/phone/PhoneSheet.h"

class CanvasGroup;
class Label;

class StoreSheet : public PhoneSheet {
  FIELDS(StoreSheet)
  static constexpr const char* identifier = "Phone/StoreSheet";
  static constexpr double DEAF = 0.4;  // seconds: the second tap of a hurried player must not pay
  Ref<Label> product, price;
  Ref<CanvasGroup> answers;
  Ref<Object> once;

  // Product and order, the product's name, its price.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnCancel(); }
  void OnBuy();
  void OnBuyOnce();  // a subscription for one period
  void OnCancel();
  void OnFail();
  void OnLater();

 private:
  void OnClosedByOthers() override;
  Routine CRListen();
  Action<> Ending(AppStore::eEnd end) const;
  std::string id, order;
};
