// GoodsCommands.h: testers' commands that give the player coins, boosters, guns, cards and other goods.
#pragma once
#include "tools/cheats/CheatCommands.h"

class Dropdown;
class InputField;

class GoodsCommands : public CheatCommands {
  FIELDS(GoodsCommands)
  Ref<InputField> inputCollection;   // The kind of a pack of cards, as a number.
  Ref<Dropdown> getCardSetDropDown;  // The sets of cards.

  void Awake() override;
  void OnEnable() override;

  void OnButtonAdd1000CoinsClick();
  void OnButtonAdd100AllBoostersClick();
  void OnButtonAdd100AllPowersClick();
  // Makes a booster free for a while. `hook` names the method of BoosterTimeData that does it.
  void OnBoosterTime(const std::string& hook);
  void OnButtonIncreaseChestClick();
  void UnlockAllGun();
  void OnAddHammer();
  void OnButtonOpenCollectionClick();  // Opens a pack of the typed kind.

 private:
  void SetGetCardInSet(int option);
  void ForgetChosenSet();
  std::vector<int> setIds;  // The sets of cards, in the order of the options.
};
