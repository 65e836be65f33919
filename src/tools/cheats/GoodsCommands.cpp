// GoodsCommands.cpp: gives the player goods. Statistics learn that they came from a cheat.
#include "tools/cheats/GoodsCommands.h"

#include "cards/CollectionManager.h"
#include "collection/AreaMenuCollection.h"
#include "collection/CollectionOpenPackPopup.h"
#include "collection/guns/CollectionGunController.h"
#include "config/BoosterType.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/times/BoosterTimeData.h"
#include "services/analytics/TrackingEnums.h"
#include "tools/cheats/CheatMenu.h"
#include "town/DecorationData.h"

// Changes the player's saved goods directly and tells the new amount or the result on the testers'
// page. The list of card sets works by position: Awake fills setIds and the options together, and
// a choice is turned back into a set through setIds. After each choice the list is cleared, so
// that it reports the next one even if it is the same.
FIELDS_OF(GoodsCommands, inputCollection, getCardSetDropDown)
METHODS_OF(GoodsCommands, OnButtonAdd1000CoinsClick, OnButtonAdd100AllBoostersClick, OnButtonAdd100AllPowersClick, OnBoosterTime,
           OnButtonIncreaseChestClick, UnlockAllGun, OnAddHammer, OnButtonOpenCollectionClick)

static GameData& Player() { return *GameData::I; }

// ---- Coins, boosters and chests

void GoodsCommands::OnButtonAdd1000CoinsClick() {
  Player().CoinEarn(1000, eTLocationType::Cheat, eTEarnLocation::Cheat);
  Tell(Text::Format("{0:N0} coins", Player().Coin()));
}

static void Add100OfEach(const std::vector<BoosterType>& types) {
  for (BoosterType type : types) Player().AddBooster(type, 100, eTLocationType::Cheat, eTEarnLocation::Cheat);
  // One mark and one save after the loop cover all types.
  Player().SetDataChanged();
  SaveGameManager::I->Save();
}

void GoodsCommands::OnButtonAdd100AllBoostersClick() {
  // The amount and the unlocked state are separate data, so each booster is unlocked as well as
  // added. The powers below have isAdded for this.
  for (BoosterType type : AllBoosters()) Player().GetBoosterDataSave(type)->isUnlocked = true;
  Add100OfEach(AllBoosters());
  Tell("100 more of each booster");
}

void GoodsCommands::OnButtonAdd100AllPowersClick() {
  for (BoosterType type : AllPowers()) Player().GetRandomBoosterSave(type)->isAdded = true;
  Add100OfEach(AllPowers());
  Tell("100 more of each power");
}

void GoodsCommands::OnBoosterTime(const std::string& hook) {
  BoosterTimeData* times = BoosterTimeData::I;
  // CallNamed gives no result that is used here. Whether the hook did anything shows only in the
  // data, which is therefore compared before and after.
  const std::string before = times->GetData();
  times->CallNamed(hook);
  Tell(times->GetData() == before ? "The player's level is too low for it" : "90 seconds more");
}

void GoodsCommands::OnButtonIncreaseChestClick() {
  Player().AddLevelChestProgress();
  Player().AddStarChestProgress(3);
  Tell(Text::Format("Level chest {0}, star chest {1}", Player().LevelChest().Current, Player().StarChest().Current));
}

// ---- Guns and the town

void GoodsCommands::UnlockAllGun() {
  for (const GunInfor& gun : GunConfig::I->gunInfors) Player().UnlockGun(gun.gunIndex, false, GunUnlockType::COLLECT);
  // Raised after the loop, so that listeners find all guns unlocked.
  CollectionGunController::eventUnlockAllGun();
  Tell("All guns are open");
}

void GoodsCommands::OnAddHammer() {
  DecorationData::I->SetHammerAmount(DecorationData::I->HammerAmount() + 10);
  Tell(Text::Format("{0} hammers", DecorationData::I->HammerAmount()));
}

// ---- Cards

void GoodsCommands::Awake() {
  std::vector<std::string> names;
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict) {
    // Both lists grow in the same pass, which keeps option i and setIds[i] together. Sorting or
    // filtering one alone would give cards of the wrong set.
    setIds.push_back(id);
    names.push_back(Terms::Get(set.Term()));
  }
  getCardSetDropDown->SetOptions(names);
  // Added after SetOptions, so that filling the list can't give any cards.
  getCardSetDropDown->onChanged.Add(this, &GoodsCommands::SetGetCardInSet);
}

void GoodsCommands::OnEnable() { Listen(CheatMenu::OnShowHideCheatGroup, &GoodsCommands::ForgetChosenSet); }

// The list only tells of a choice that differs from the one before. Without any, the tester can choose each set, also the one
// whose name is shown.
void GoodsCommands::ForgetChosenSet() { getCardSetDropDown->value = -1; }

// Gives one of each card that the player lacks.
void GoodsCommands::SetGetCardInSet(int option) {
  // Done before the check of the level, so that a refused set can be chosen again too. `option` is
  // a copy and keeps its value.
  ForgetChosenSet();
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setIds.at(size_t(option)));
  // The level after the highest one played counts as reached: with 19 played, a set for level 20
  // is given and one for level 21 is refused.
  if (set.unlockLevel > Player().MaxLevelPlayed() + 1)
    return Tell(Text::Format("{0} opens at level {1}", set.displayName, set.unlockLevel));
  for (int card : set.cardIds)
    if (!CollectionManager::I->HasCard(card)) CollectionManager::I->IncreaseCardQuantity(card);
  AreaMenuCollection::refreshAction();
  Tell("All cards of " + set.displayName);
}

void GoodsCommands::OnButtonOpenCollectionClick() {
  // An empty box or text that is no number counts as 0. Clamp then moves a number outside the
  // range to the nearer end, SHOOTER or MYSTERY, so the cast below stays within these two.
  const int typed = int(Text::ToInt(inputCollection->Text()).value_or(0));
  const int pack = Clamp(typed, int(ECollectionPack::SHOOTER), int(ECollectionPack::MYSTERY));
  CollectionOpenPackPopup::Show(ECollectionPack(pack));
  ClosePage();
}
