// PiggyBankRewardPopup.h: shows after a won level how its coins fall into the pig, one coin for each star. The pig has them
// already. The popup closes by itself, or earlier by a tap. If no more coins fit into the pig, it says so and waits for the
// tap. That happens only once a day.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Image;
class Label;
class Sprite;

class PiggyBankRewardPopup : public BaseUIMenu {
  FIELDS(PiggyBankRewardPopup)
  static constexpr const char* identifier = "Popup/PiggyBankRewardPopup";
  Ref<Image> ImgPig;
  Ref<Object> slot;  // The coins fall in here.
  Ref<Object> full;  // Says that no more coins fit in.
  Res<Sprite> IconFull;
  std::vector<Ref<Object>> BCoin;  // The coins, in the places from which they fall.
  Ref<Label> AmountCoinText, PlusAmountCoinText;

  // The parameters are the number of new coins, and the stars of the level.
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
