// CheatMenu.Game.cpp: the testers' commands for the program itself and for the designers' tables.
#include "tools/cheats/CheatMenu.h"

#include "config/ChestConfig.h"
#include "config/ConfigConvertBoosterToCoin.h"
#include "config/ConfigGiftBestLevel.h"
#include "config/GameConfig.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/HUDFPS.h"
#include "framework/util/Utility.h"
#include "menus/popups/ChoicePopups.h"
#include "shop/store/RulesOrderShowOfferInShopConfig.h"
#include "startup/GameManager.h"

void CheatMenu::OnFrames() { frames->SetActive(!frames->object->ActiveSelf()); }

void CheatMenu::OnGameIcon() {
  OnButtonShowCheatClick();
  BaseMenu::Show(SelectGameIconPopup::identifier);
}

// ---- The edition that sells for videos

static bool IsChinaNext() { return Preferences::GetInt(GameManager::EDITION_OF_TESTERS, GameManager::IsChina) == 1; }

void CheatMenu::ShowEdition() { Name(buttonEdition, IsChinaNext() ? "Packs cost: videos" : "Packs cost: money"); }

void CheatMenu::OnEdition() {
  Preferences::SetInt(GameManager::EDITION_OF_TESTERS, !IsChinaNext());
  ShowEdition();
  Tell("Start the game again");
}

// ---- Tables of the designers

static std::vector<const SheetSource*> Tables() {
  const GameConfig& game = *GameConfig::I;
  static const Res<ConfigDailyBonusChange> cards = Resources::Load<ConfigDailyBonusChange>("Configs/ConfigDailyBonusChange");
  return {game.chestConfig.Get(), game.configGiftBestLevel.Get(), game.configConvertBoosterToCoin.Get(),
          game.rulesOrderShowOfferInShopConfig.Get(), cards.Get()};
}

void CheatMenu::SetUpTables() {
  std::vector<std::string> names;
  for (const SheetSource* table : Tables()) names.push_back(table->name.substr(table->name.rfind('/') + 1));
  tables->SetOptions(names);
  ShowEdition();
}

void CheatMenu::OnOpenSheet() {
  Utility::sheetHost = sheetHost;
  Tables().at(size_t(tables->value))->OpenSheet();
}
