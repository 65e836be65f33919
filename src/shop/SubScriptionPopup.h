// SubScriptionPopup.h: invites to the club: what members get, its price, and the small print. Both parameters are actions: the first
// one follows the welcome of a new member, the second one comes when the popup was closed without.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;
class SubShowItem;
struct PackageInfo;

class SubScriptionPopup : public BaseUIMenu {
  FIELDS(SubScriptionPopup)
  static constexpr const char* identifier = "Popup/SubScriptionPopup";
  Ref<Label> BuyText, textContent, ContentPolicyText;
  std::vector<Ref<Object>> listHolder01, listHolder02;  // what members get by the older, or the newer rules
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnBuy();
  static void HandInStep();

 private:
  void UpdateUI();
  const PackageInfo* subInfo = nullptr;
  Action<> buyCallback, closeCallback;
  bool isBuying = false;
};
