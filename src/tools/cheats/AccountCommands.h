// AccountCommands.h: with these commands testers choose who the player is for the server, the shop and the ads: the country, and how
// much the player has paid.
#pragma once
#include "tools/cheats/CheatCommands.h"

class Dropdown;
class Label;

class AccountCommands : public CheatCommands {
  FIELDS(AccountCommands)
  Ref<Button> buttonChangeCountry;
  std::vector<std::string> countryList = {"us", "vn", "cn"};
  Ref<Dropdown> cheatPayType;  // The groups into which the game divides players by what they pay.
  Ref<Label> defaultPayType;  // The player's group now.

  void Awake() override;
  void OnEnable() override;
  void OnButtonChangeCountryClick();  // Goes on to the next country of the list.
  void CommandAddTotalIAPValue(float addAmount);  // From now on the player counts as having paid that much more.
  void CommandLogTotalIAPValue();
  void OnShowBanner();
  void OnHideBanner();
  void OnExportResources();

 private:
  void UpdateCountryUI();
  void OnPayType(int type);
  void UpdateSegmentCheat();
  int countCountry = 0;  // The next country, as an index of the list.
};
