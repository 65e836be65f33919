// PiggyBankRewardPopup.h: after a won level its coins fall into the pig, one for each star. They are in it already. Closes by itself; a tap
// is quicker. One that was full before waits for the tap: it has something to say, once a day.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;
class Sprite;

class PiggyBankRewardPopup : public BaseUIMenu {
  FIELDS(PiggyBankRewardPopup)
  static constexpr const char* identifier = "Popup/PiggyBankRewardPopup";
  Ref<Image> ImgPig;
  Ref<Object> slot, full;  // what is seen once it can't hold more
  Res<Sprite> IconFull;
  std::vector<Ref<Object>> BCoin;  // where they stand above it
  Ref<Label> AmountCoinText, PlusAmountCoinText;

  // Coins that have come, and the level's stars.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Awake() override;
  static void HandInShow();

 private:
  Routine CRFall(int coins, int stars);
  static Task<bool> ShowAfterWin();
  std::vector<Vec3> places;
  Res<Sprite> icon;
};
