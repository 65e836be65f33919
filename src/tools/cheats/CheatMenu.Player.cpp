// CheatMenu.Player.cpp: the testers' commands for the player's goods, progress and account.
#include "tools/cheats/CheatMenu.h"

#include "collection/AreaMenuCollection.h"
#include "collection/CollectionGunController.h"
#include "collection/CollectionOpenPackPopup.h"
#include "collection/managers/CollectionManager.h"
#include "collection/records/GunConfig.h"
#include "config/BoosterType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/data/Terms.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/session/RemoteLevelDownloadManager.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/UserSegment.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "online/api/OnlineManager.h"
#include "player/BoosterTimeData.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/EvaluateUserManager.h"
#include "town/DecorationData.h"

namespace {
constexpr eTLocationType FROM = eTLocationType::Cheat;
constexpr eTEarnLocation WHY = eTEarnLocation::Cheat;
constexpr const char* FORCED_PAY = "forcePaySegmentType";

GameData& Player() { return *GameData::I; }

void SaveLevels() {
  LevelUnlockData::I->Save();
  Player().SetDataChanged();
}
}  // namespace

// If the home isn't open, there is nothing to do: it reads the player's progress when it opens.
void CheatMenu::ShowHome() {
  if (!BaseMenu::IsShow(MainMenu::identifier)) return;
  MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  if (AreaMenuMain::I) AreaMenuMain::I->UpdateUI(true);
}

// ---- Choices

void CheatMenu::SetUpPlayer() {
  std::vector<std::string> sets, segments;
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict) {
    setIds.push_back(id);
    sets.push_back(Terms::Get(set.Term()));
  }
  getCardSetDropDown->SetOptions(sets);
  getCardSetDropDown->onChanged.Add(this, &CheatMenu::SetGetCardInSet);
  for (int type = 0; type <= int(eUserPaySegment::Invalid); type++) segments.push_back(NameOf(eUserPaySegment(type)));
  cheatPayType->SetOptions(segments, Preferences::GetInt(FORCED_PAY, int(eUserPaySegment::Invalid)));
  cheatPayType->onChanged.Add(this, &CheatMenu::OnPayType);
  UpdateSegmentCheat();
  UpdateCountryUI(true);
  ShowDownloadLevel();
}

// ---- Goods

void CheatMenu::OnButtonAdd1000CoinsClick() {
  Player().CoinEarn(1000, FROM, WHY);
  Tell(Text::Format("{0:N0} coins", Player().Coin()));
}

// `hook` names the method of BoosterTimeData that gives the player time with a booster.
void CheatMenu::OnBoosterTime(const std::string& hook) {
  BoosterTimeData* times = BoosterTimeData::I;
  std::string before = times->GetData();
  times->Type().FindMethod(hook)->call(times, {});
  Tell(times->GetData() == before ? "The player's level is too low for it" : "90 seconds more");
}

void CheatMenu::OnButtonAdd100AllBoostersClick() {
  for (BoosterType type : AllBoosters()) {
    Player().GetBoosterDataSave(type)->isUnlocked = true;
    Player().AddBooster(type, 100, FROM, WHY);
  }
  Player().SetDataChanged();
  SaveGameManager::I->Save();
  Tell("100 more of each booster");
}

void CheatMenu::OnButtonAdd100AllPowersClick() {
  for (BoosterType type : AllPowers()) {
    Player().GetRandomBoosterSave(type)->isAdded = true;
    Player().AddBooster(type, 100, FROM, WHY);
  }
  Player().SetDataChanged();
  SaveGameManager::I->Save();
  Tell("100 more of each power");
}

void CheatMenu::OnButtonIncreaseChestClick() {
  Player().AddLevelChestProgress();
  Player().AddStarChestProgress(3);
  Tell(Text::Format("Level chest {0}, star chest {1}", Player().LevelChest().Current, Player().StarChest().Current));
}

void CheatMenu::UnlockAllGun() {
  for (const GunInfor& gun : GunConfig::I->gunInfors) Player().UnlockGun(gun.gunIndex, false, GunUnlockType::COLLECT);
  CollectionGunController::eventUnlockAllGun();
  Tell("All guns are open");
}

void CheatMenu::OnAddHammer() {
  DecorationData::I->SetHammerAmount(DecorationData::I->HammerAmount() + 10);
  Tell(Text::Format("{0} hammers", DecorationData::I->HammerAmount()));
}

// ---- Cards

void CheatMenu::OnButtonOpenCollectionClick() {
  int pack = int(Text::ToInt(inputCollection->Text()).value_or(0));
  CollectionOpenPackPopup::Show(ECollectionPack(Clamp(pack, int(ECollectionPack::SHOOTER), int(ECollectionPack::MYSTERY))));
  OnButtonShowCheatClick();
}

// Gives one of each card that the player lacks.
void CheatMenu::SetGetCardInSet(int option) {
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(setIds.at(size_t(option)));
  if (set.unlockLevel > Player().MaxLevelPlayed() + 1)
    return Tell(Text::Format("{0} opens at level {1}", set.displayName, set.unlockLevel));
  for (int card : set.cardIds)
    if (!CollectionManager::I->HasCard(card)) CollectionManager::I->IncreaseCardQuantity(card);
  AreaMenuCollection::refreshAction();
  Tell("All cards of " + set.displayName);
}

// ---- Progress

void CheatMenu::OnButtonUnlockToSelectedLevelClick() {
  int level = TypedLevel();
  if (level == 0) return;
  LevelUnlockData& levels = *LevelUnlockData::I;
  int last = level - 1;
  Player().SetLastLevelPlayed(last);
  Player().SetMaxLevelPlayed(last);
  for (int i = 0; i < last; i++) {
    Player().AddStar(levels.GetAddStar(i, 3), FROM, WHY);
    levels.SetStar(i, 3);
    levels.SetWinFirstTry(i, true);
    if (levels.GetWinCount(i) < 1) levels.SetWinCounty(i, 1);
  }
  for (int i = last; i < LAST_LEVEL + 1; i++) {
    levels.SetWinFirstTry(i, false);
    levels.SetWinCounty(i, 0);
  }
  SaveLevels();
  ShowHome();
  Tell(Text::Format("Level {0} is the newest", level));
}

void CheatMenu::OnButtonUnlockNextLevelClick() {
  Player().UnlockNextLevel(Player().LastLevelPlayed());
  Player().SetLastLevelPlayed(std::min(Player().LastLevelPlayed() + 1, LAST_LEVEL));
  ShowHome();
  SaveLevels();
  Tell(Text::Format("Level {0} is the newest", Player().MaxLevelPlayed() + 1));
}

// ---- Who the player is

void CheatMenu::OnButtonChangeCountryClick() {
  OnlineManager::I->SetCountryCode(countryList.at(size_t(countCountry)));
  countCountry = (countCountry + 1) % int(countryList.size());
  UpdateCountryUI(true);
}

void CheatMenu::UpdateCountryUI(bool shown) {
  const OnlineManager& online = *OnlineManager::I;
  if (shown)
    Name(buttonChangeCountry, Text::Format("Country: {0} (Tier {1})", Text::Upper(online.GetCountryCode()), online.GetUserTier()));
}

void CheatMenu::OnPayType(int type) {
  if (type == Preferences::GetInt(FORCED_PAY, int(eUserPaySegment::Invalid))) return;
  Preferences::SetInt(FORCED_PAY, type);
  UpdateSegmentCheat();
  DynamicLiveOpsManager::I->UpdateLiveOpsEvents();
}

// Two records hold the sum that the player has paid, and both have to agree.
void CheatMenu::CommandAddTotalIAPValue(float addAmount) {
  EvaluateUserManager& user = *EvaluateUserManager::I;
  user.SetTotalIAPValue(user.TotalIAPValue() + addAmount);
  DynamicLiveOpsManager::I->SegData().totalPrice += addAmount;
  CommandLogTotalIAPValue();
}

void CheatMenu::CommandLogTotalIAPValue() {
  float evaluated = EvaluateUserManager::I->TotalIAPValue();
  Log::Info(Text::Format("TotalIAPValue (Evaluate): {0}", evaluated));
  Log::Info(Text::Format("TotalIAPValue (Segment): {0}", DynamicLiveOpsManager::I->SegData().totalPrice));
  Tell(Text::Format("The player has paid {0:0.00}", evaluated));
}

void CheatMenu::UpdateSegmentCheat() { defaultPayType->SetText("pay: " + NameOf(UserSegment::Payment())); }

void CheatMenu::OnShowBanner() { AdsManager::I->ShowBanner(); }
void CheatMenu::OnHideBanner() { AdsManager::I->HideBanner(); }

void CheatMenu::OnExportResources() {
  ExportResourceManager::I->ExportCsvData();
  Tell("The list of all that the player got and spent goes to the server");
}

// ---- Levels and balls from elsewhere

void CheatMenu::OnBtnEnableDownloadLevelClicked() {
  RemoteLevelDownloadManager* remote = RemoteLevelDownloadManager::I;
  if (!remote) return;
  bool isOn = !remote->IsDownloadData();
  remote->SetIsDownloadData(isOn);
  if (isOn) remote->DownloadOnlineLevels();
  else remote->UseBuiltIn();
  ShowDownloadLevel();
}

void CheatMenu::ShowDownloadLevel() {
  if (RemoteLevelDownloadManager::I)
    Name(btnEnableDownloadLevel, RemoteLevelDownloadManager::IsDownloadData() ? "Download Level: On" : "Download Level: Off");
}

void CheatMenu::loadAlternateNormalBalls() {
  constexpr int ALTERNATE = 99;
  usesAlternateBalls = !usesAlternateBalls;
  RollixGlobalConfig::I->SetNormalBallData(usesAlternateBalls ? ALTERNATE : Player().BallGroupIndex());
  Name(btnLoadAlternateBalls, usesAlternateBalls ? "AlternateBall: On" : "AlternateBall: Off");
}
