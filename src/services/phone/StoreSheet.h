// StoreSheet.h: the page of AppStore for one purchase. Its buttons decide how the
// purchase ends: it is paid, cancelled, and so on.
#pragma once
#include "services/phone/AppStore.h"
#include "services/phone/PhoneSheet.h"

class CanvasGroup;
class Label;

class StoreSheet : public PhoneSheet {
  FIELDS(StoreSheet)
  static constexpr const char* identifier = "Phone/StoreSheet";
  // For so many seconds the buttons do nothing, so that a double tap in the shop doesn't pay.
  static constexpr double DEAF_SECONDS = 0.4;
  Ref<Label> product, price;
  Ref<CanvasGroup> answers;
  Ref<Object> once;  // the button for OnBuyOnce

  // Parameters: the product's id, the order, the term of the product's name, and the price as text.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnCancel(); }
  void OnBuy();
  void OnBuyOnce();  // buys a subscription for one period only
  void OnCancel();
  void OnFail();
  void OnLater();

 private:
  void OnClosedByOthers() override;
  Routine CRListen();
  Action<> Ending(AppStore::eEnd end) const;
  std::string id, order;
};
