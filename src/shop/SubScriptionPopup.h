// SubScriptionPopup.h: invites the player to the club, which is the game's subscription. It shows what members get, the
// price, and the conditions. Both parameters are actions: the first one is called when a new member has been welcomed, the
// second one when the player closes the popup without buying.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;
class SubShowItem;
struct PackageInfo;

class SubScriptionPopup : public BaseUIMenu {
  FIELDS(SubScriptionPopup)
  static constexpr const char* identifier = "Popup/SubScriptionPopup";
  Ref<Label> BuyText, textContent, ContentPolicyText;
  std::vector<Ref<Object>> listHolder01, listHolder02;  // What members get; see GlobalClub::CheckShowSubItem.
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnBuy();
  // Lets the home screen show this popup once a week.
  static void HandInStep();

 private:
  void UpdateUI();
  const PackageInfo* subInfo = nullptr;  // The membership that is sold; null if there is none.
  Action<> buyCallback, closeCallback;
  bool isBuying = false;  // A purchase is under way, so further taps do nothing.
};
