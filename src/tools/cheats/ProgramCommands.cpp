// ProgramCommands.cpp: shows the frame rate, chooses the icon and the edition, and opens shared sheets.
#include "tools/cheats/ProgramCommands.h"

#include "config/ConfigGiftBestLevel.h"
#include "config/GameConfig.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/HUDFPS.h"
#include "framework/util/Utility.h"
#include "menus/popups/LanguageAndIconPopups.h"
#include "services/store/RulesOrderShowOfferInShopConfig.h"
#include "startup/GameManager.h"

// Awake fills the dropdown from Tables() and words the edition button. OnOpenSheet later takes the
// dropdown's value as an index into a newly built Tables() list, so the order in that function has
// to be the same for both. The chosen edition lives in Preferences and not in this object.
FIELDS_OF(ProgramCommands, frames, buttonEdition, tables, sheetHost)
METHODS_OF(ProgramCommands, OnFrames, OnGameIcon, OnEdition, OnOpenSheet)

void ProgramCommands::OnFrames() { frames->SetActive(!frames->object->ActiveSelf()); }

void ProgramCommands::OnGameIcon() {
  ClosePage();
  BaseMenu::Show(SelectGameIconPopup::identifier);
}

// ---- The edition that sells for videos

static bool IsChinaNext() { return Preferences::GetInt(GameManager::EDITION_OF_TESTERS, GameManager::IsChina) == 1; }

void ProgramCommands::ShowEdition() { SetWords(buttonEdition, IsChinaNext() ? "Packs cost: videos" : "Packs cost: money"); }

void ProgramCommands::OnEdition() {
  // The negated answer is stored as 0 or 1, which IsChinaNext compares with 1. With nothing stored
  // yet it falls back on GameManager::IsChina, so the first press stores the opposite of that.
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

void ProgramCommands::Awake() {
  std::vector<std::string> names;
  // Keeps what follows the last slash. Without a slash, rfind gives npos, and npos + 1 wraps to 0,
  // so the whole name stays.
  for (const SheetSource* table : Tables()) names.push_back(table->name.substr(table->name.rfind('/') + 1));
  tables->SetOptions(names);
  ShowEdition();
}

void ProgramCommands::OnOpenSheet() {
  Utility::sheetHost = sheetHost;
  Tables().at(size_t(tables->value))->OpenSheet();
}
