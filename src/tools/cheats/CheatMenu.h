// CheatMenu.h: the developers' panel over the running game. A small bar that can be dragged out of the way leads to two pages:
// commands on the player and on all features, with a search, and how hard the level was made for this player. While a level is
// open its own controls stand in the bar. It lies above the popups, so the level goes on below it.
//
//   CheatMenu.cpp  the panel and what it shows     .Level   the level in play, and recorded games
//   .Player        the player's record and goods   .Events  events and offers
//   .Game          what belongs to the program and its tables
//
// A new command is a method here, and a line in UI/CheatMenu.xml.
#pragma once
#include "engine/ui/Pointer.h"
#include "framework/ui/BaseUIMenu.h"

class Button;
class CanvasGroup;
class CheatServerTimeController;
class Dropdown;
class HUDFPS;
class InputField;
class Label;

// How the difficulty came out for one path.
class CheatPathInfo : public Component {
  FIELDS(CheatPathInfo)
  Ref<Label> txtPathSpeed, txtNearSpeed, txtDangerLength, txtRemovedColor;
};

class CheatMenu : public BaseUIMenu, public IDrag {
  FIELDS(CheatMenu)
  static constexpr const char* identifier = "CheatMenu";
  static constexpr int LAST_LEVEL = 9999;          // that testers can reach
  static inline Event<bool> OnShowHideCheatGroup;  // is the page of commands open now?

  Ref<Object> bar;
  Ref<Object> cheatGroup, difficultyGroup, ingameGroup, speeds;
  Ref<Button> buttonShowCheat, buttonShowDifficult;
  Ref<Label> textMenuName, textMessage;
  Ref<InputField> search;
  std::vector<Ref<Object>> section;  // of commands; each has a list of them as its last part
  Ref<CheatServerTimeController> cheatServerTimeController;

  // ---- The level
  Ref<Label> textPlayLevel, textLevelPack, textPlayTime, txtPlayStreak, txtPowerUpChance, txtPaySegment;
  std::vector<Ref<CheatPathInfo>> listGroupPathInfo;
  Ref<InputField> inputAddBall, inputLevel, inputRecordName, inputStoneSpeedScale;
  Ref<Dropdown> dropdownPowerUp;

  // ---- The player, events
  Ref<InputField> inputCollection;
  Ref<Dropdown> getCardSetDropDown, cheatPayType;
  Ref<Button> buttonChangeCountry, btnEnableDownloadLevel, btnLoadAlternateBalls;
  Ref<Label> defaultPayType;
  std::vector<std::string> countryList = {"us", "vn", "cn"};

  // ---- The game
  Ref<HUDFPS> frames;
  Ref<Button> buttonEdition;
  Ref<Dropdown> tables;   // that designers keep in shared sheets
  std::string sheetHost;  // where those lie

  // Opens it; only where testers may.
  static void Open();

  void Awake() override;
  void Start() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void Update() override;
  void HandleSafeChoice() override;
  void OnDrag(PointerEvent& event) override;

  void OnButtonShowCheatClick();
  void OnButtonShowDifficultyClicked();
  void OnClose();
  // What came of the last command.
  void Tell(const std::string& message);

  // ---- .Level
  void OnButtonWinClick();
  void OnButtonLoseClick();
  void OnButtonSetOneMoveLeftClick();
  void OnClickAddBallButton();
  void OnAutoPlay();
  void OnSpeed(int times);
  void loadSelectedLevel();
  void loadNextLevel();
  void loadPrevLevel();
  void SpawnPowerUp();
  void SpawnAllPowerUp();
  void OnUploadRecord();
  void OnPlayRecord();

  // ---- .Player
  void OnButtonAdd1000CoinsClick();
  void OnButtonUnlockToSelectedLevelClick();
  void OnButtonUnlockNextLevelClick();
  void OnButtonAdd100AllBoostersClick();
  void OnButtonAdd100AllPowersClick();
  void OnButtonIncreaseChestClick();
  void UnlockAllGun();
  void OnAddHammer();
  void OnBoosterTime(const std::string& hook);
  void CommandAddTotalIAPValue(float addAmount);  // the player counts as somebody who has paid that much more
  void CommandLogTotalIAPValue();
  void OnButtonOpenCollectionClick();
  void OnButtonChangeCountryClick();
  void OnBtnEnableDownloadLevelClicked();
  void loadAlternateNormalBalls();
  void OnShowBanner();
  void OnHideBanner();
  void OnExportResources();

  // ---- .Events
  void OnAddQuest(int amount);
  void OnButtonResetQuestClick();
  void Add10MissionPassScore();
  void OnWelcomeBack();
  void OnPurchaseBonus();
  void OnClaimItemRush();
  void OnDailyBonusChange();
  void OnAddDailyBonus();
  void OnUpdateDate();
  void OnWinForEvents();
  void OnTeamScore();
  void OnDuckRaceStep();
  void OnDuckRaceRandom();
  void OnUserLeagueEnd();
  void OnContestEnd();
  void OnActiveEventDailyBonus();
  void OnEventDailyBonusAddIndex();

  // ---- .Game
  void OnFrames();
  void OnGameIcon();
  void OnEdition();
  void OnOpenSheet();

 private:
  void Place();
  Task<> AddTeamScore(int levels);
  static void Name(const Ref<Button>& button, const std::string& words);
  void Search(const std::string& text);
  void ShowDifficultyAdjustment();
  void OnLevelLoaded();
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped(BaseUIMenu* menu);
  void loadIngameLevel(int level);
  void OnStoneSpeed(const std::string& text);
  int TypedLevel();  // 0, with a message, when no level has this number
  Routine CRKeepRecord(std::string name);
  void SetUpPlayer();
  void SetUpTables();
  static void ShowHome();  // with the player's new progress
  void SetGetCardInSet(int option);
  void UpdateCountryUI(bool shown);
  void ShowEdition();
  void OnPayType(int type);
  void UpdateSegmentCheat();
  void ShowDownloadLevel();

  float barPlace = 0;  // of the bar, while no page is open
  int playTime = -1;   // seconds, as shown
  int countCountry = 0;
  bool usesAlternateBalls = false;
  std::vector<int> setIds;  // of the choices of cards
  RoutineHandle keeping;
  std::string nameToReplace;  // a record's: one more tap does it
};
