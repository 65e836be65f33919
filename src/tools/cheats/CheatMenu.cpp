// CheatMenu.cpp: opens and closes the pages of the testers' panel, searches its commands, and shows how difficult the level is.
#include "tools/cheats/CheatMenu.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RemoteLevelDownloadManager.h"
#include "gameplay/session/RollixController.h"
#include "menus/popups/SettingPopup.h"
#include "tools/cheats/CheatServerTimeController.h"

FIELDS_OF(CheatPathInfo, txtPathSpeed, txtNearSpeed, txtDangerLength, txtRemovedColor)
FIELDS_OF(CheatMenu, bar, cheatGroup, difficultyGroup, ingameGroup, speeds, buttonShowCheat, buttonShowDifficult, textMenuName,
          textMessage, search, section, cheatServerTimeController, textPlayLevel, textLevelPack, textPlayTime, txtPlayStreak,
          txtPowerUpChance, txtPaySegment, listGroupPathInfo, inputAddBall, inputLevel, inputRecordName, inputStoneSpeedScale,
          dropdownPowerUp, inputCollection, getCardSetDropDown, cheatPayType, defaultPayType, buttonChangeCountry,
          btnEnableDownloadLevel, btnLoadAlternateBalls, countryList, frames, buttonEdition, tables, sheetHost)
METHODS_OF(CheatMenu, OnButtonShowCheatClick, OnButtonShowDifficultyClicked, OnClose, OnButtonWinClick, OnButtonLoseClick,
           OnButtonSetOneMoveLeftClick, OnClickAddBallButton, OnAutoPlay, OnSpeed, loadSelectedLevel, loadNextLevel, loadPrevLevel,
           SpawnPowerUp, SpawnAllPowerUp, OnUploadRecord, OnPlayRecord, OnButtonAdd1000CoinsClick,
           OnButtonUnlockToSelectedLevelClick, OnButtonUnlockNextLevelClick, OnButtonAdd100AllBoostersClick,
           OnButtonAdd100AllPowersClick, OnButtonIncreaseChestClick, UnlockAllGun, OnAddHammer, OnBoosterTime,
           CommandAddTotalIAPValue, CommandLogTotalIAPValue, OnButtonOpenCollectionClick, OnButtonChangeCountryClick,
           OnBtnEnableDownloadLevelClicked, loadAlternateNormalBalls, OnShowBanner, OnHideBanner, OnExportResources, OnAddQuest,
           OnButtonResetQuestClick, Add10MissionPassScore, OnWelcomeBack, OnPurchaseBonus, OnClaimItemRush, OnDailyBonusChange,
           OnAddDailyBonus, OnUpdateDate, OnWinForEvents, OnTeamScore, OnDuckRaceStep, OnDuckRaceRandom, OnUserLeagueEnd,
           OnContestEnd, OnActiveEventDailyBonus, OnEventDailyBonusAddIndex, OnFrames, OnGameIcon, OnEdition, OnOpenSheet)

// ---- Life

void CheatMenu::Open() {
  if (SettingPopup::IsTestMode()) CanvasManager::Push(identifier);
}

void CheatMenu::Awake() {
  barPlace = bar->AnchoredPosition().y;
  for (const Ref<Object>& part : {cheatGroup, difficultyGroup, ingameGroup, speeds}) part->SetActive(false);
  std::vector<std::string> powers;
  for (int type = int(ExtraPropType::Slow); type <= int(ExtraPropType::Thunder); type++)
    powers.push_back(NameOf(ExtraPropType(type)));
  dropdownPowerUp->SetOptions(powers);
  SetUpPlayer();
  SetUpTables();
}

void CheatMenu::Start() {
  search->onChanged.Add(this, &CheatMenu::Search);
  inputStoneSpeedScale->SetText(Text::Number(Session()->stoneSpeedScale), false);
  inputStoneSpeedScale->onChanged.Add(this, &CheatMenu::OnStoneSpeed);
}

void CheatMenu::Init(const MenuParams&) {
  if (CanvasManager::IsSpecificUIShown(IngameMenu::identifier)) OnLevelLoaded();
  Place();
}

void CheatMenu::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &CheatMenu::OnMenuPushed);
  Listen(CanvasManager::EventOnMenuPopped, &CheatMenu::OnMenuPopped);
  Listen(LevelEvents::OnLevelLoaded, &CheatMenu::OnLevelLoaded);
  Listen(OnShowHideCheatGroup, &CheatMenu::UpdateCountryUI);
}

void CheatMenu::Update() {
  const int seconds = int(Session()->PlayTime);
  if (seconds != playTime) textPlayTime->SetText(Text::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
  playTime = seconds;
  if (Input::KeyDown(eKey::PageDown)) OnPlayRecord();
}

// ---- The pages

void CheatMenu::OnButtonShowCheatClick() {
  if (difficultyGroup->ActiveSelf()) OnButtonShowDifficultyClicked();
  bool isOpen = !cheatGroup->ActiveSelf();
  cheatGroup->SetActive(isOpen);
  if (cheatServerTimeController) cheatServerTimeController->Init();
  Name(buttonShowCheat, isOpen ? "Hide Cheat" : "Show Cheat");
  inputRecordName->SetText(Text::Format("Level {0}.json", Session()->LevelIndex), false);
  nameToReplace.clear();
  Tell("");
  Place();
  OnShowHideCheatGroup(isOpen);
}

void CheatMenu::OnButtonShowDifficultyClicked() {
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  bool isOpen = !difficultyGroup->ActiveSelf();
  difficultyGroup->SetActive(isOpen);
  if (isOpen) ShowDifficultyAdjustment();
  Name(buttonShowDifficult, isOpen ? "Hide Difficulty" : "Show Difficulty");
  Place();
  OnShowHideCheatGroup(cheatGroup->ActiveSelf());
}

// Escape closes the open page. If none is open, the key is meant for a popup below the bar, and closes the panel only without any
// popup.
void CheatMenu::HandleSafeChoice() {
  BaseUIMenu* popup = CanvasManager::GetCurrentMenu(eUILayer::Popup);
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  else if (difficultyGroup->ActiveSelf()) OnButtonShowDifficultyClicked();
  else if (popup && !popup->IsClosing()) popup->HandleSafeChoice();
  else OnClose();
}

void CheatMenu::OnClose() {
  OnSpeed(1);
  CanvasManager::Pop(identifier);
}

void CheatMenu::Name(const Ref<Button>& button, const std::string& words) { button->GetInChildren<Label>(true)->SetText(words); }

void CheatMenu::Tell(const std::string& message) { textMessage->SetText(message); }

// While a page is open, the bar stands at the top of the screen, and the buttons for the level are hidden.
void CheatMenu::Place() {
  constexpr float TOP = -8;
  bool hasPage = cheatGroup->ActiveSelf() || difficultyGroup->ActiveSelf();
  ingameGroup->SetActive(!hasPage && CanvasManager::IsSpecificUIShown(IngameMenu::identifier));
  if (hasPage) speeds->SetActive(false);
  bar->SetAnchoredPosition({bar->AnchoredPosition().x, hasPage ? TOP : barPlace});
}

void CheatMenu::OnDrag(PointerEvent& event) {
  if (cheatGroup->ActiveSelf() || difficultyGroup->ActiveSelf()) return;
  float lowest = bar->Size().y - object->Size().y;
  barPlace = Clamp(barPlace + event.delta.y / Canvas::Of(object)->ScaleFactor(), lowest, 0.0f);
  Place();
}

// Shows only the commands that contain each typed word, in their own text or in the title of their section.
void CheatMenu::Search(const std::string& text) {
  std::vector<std::string> words = Text::Split(Text::Lower(Text::Trim(text)), ' ');
  auto fits = [&words](const Object* part, const std::string& title) {
    std::string all = title;
    for (const Label* label : part->GetAllInChildren<Label>(true)) all += " " + Text::Lower(label->text);
    return std::ranges::all_of(words, [&all](const std::string& word) { return Text::Contains(all, word); });
  };
  bool isAnythingFound = false;
  for (const Ref<Object>& each : section) {
    std::string title = Text::Lower(each->Child(0)->GetInChildren<Label>(true)->text);
    bool hasCommands = false;
    Object* commands = each->Child(each->ChildCount() - 1);
    for (int i = 0; i < commands->ChildCount(); i++) {
      bool isWanted = fits(commands->Child(i), title);
      commands->Child(i)->SetActive(isWanted);
      if (isWanted) hasCommands = true;
    }
    each->SetActive(hasCommands);
    if (hasCommands) isAnythingFound = true;
  }
  Tell(isAnythingFound ? "" : "Nothing here has such a name");
}

// ---- What it shows

void CheatMenu::OnMenuPushed(BaseUIMenu* menu) {
  textMenuName->SetText("Show " + menu->UIIdentifier);
  Place();
}
void CheatMenu::OnMenuPopped(BaseUIMenu* menu) {
  textMenuName->SetText("Hide " + menu->UIIdentifier);
  Place();
}

void CheatMenu::OnLevelLoaded() {
  speeds->SetActive(false);
  textPlayLevel->SetText(Text::Format("Level {0}", Session()->LevelIndex));
  const RemoteLevelDownloadManager* remote = RemoteLevelDownloadManager::I;
  bool isRemote = remote && Session()->IsLoadRemoteLevel && !remote->NormalLevelPackName.empty() &&
                  remote->NormalLevelPackName != "0";
  textLevelPack->SetText(isRemote ? remote->NormalLevelPackName : "Normal");
  ShowDifficultyAdjustment();
}

void CheatMenu::ShowDifficultyAdjustment() {
  const DifficultyController* difficulty = DifficultyController::I;
  if (!difficulty || !Session()->levelConfig) return;
  int streak = difficulty->Streak();
  txtPlayStreak->SetText((streak < 0 ? "<color=#F66565>Lose:</color> " : "<color=#7CD992>Win:</color> ") + std::to_string(streak));
  const auto& paths = Session()->curveControllers;
  auto readable = [](const std::string& text) { return Text::Replace(text, "=green>", "=#7CD992>"); };
  std::string near = readable(difficulty->GetNearSpeedString(std::abs(float(Session()->levelConfig->nearSpeed) / 100)));
  std::string speed = readable(difficulty->GetBallSpeedString(std::abs(float(Session()->levelConfig->ballSpeed) / 100)));
  for (size_t i = 0; i < listGroupPathInfo.size(); i++) {
    listGroupPathInfo[i]->SetActive(i < paths.size());
    if (i >= paths.size()) continue;
    CheatPathInfo& info = *listGroupPathInfo[i];
    std::vector<std::string> removed;
    for (BallStyle style : difficulty->GetRemovedColors()) removed.push_back(NameOf(style));
    info.txtNearSpeed->SetText("Near Speed: " + near);
    info.txtDangerLength->SetText(paths[i]->GetInfoDangerLength());
    info.txtPathSpeed->SetText("Path Speed: " + speed);
    info.txtRemovedColor->SetText("Removed Color: " + Text::Join(removed, ","));
  }
  txtPowerUpChance->SetText(Text::Format("Power Up Chance: {0}%", std::lround(Session()->GetPowerUpChance() * 100)));
  txtPaySegment->SetText("Pay: " + NameOf(difficulty->PaySegment()));
}
