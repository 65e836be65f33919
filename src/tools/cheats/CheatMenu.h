// CheatMenu.h: the testers' panel over the running game. It is a small bar, which can be dragged out of the way and opens two
// pages. One page holds commands that change the player and all features, with a search. The other shows how difficult the game
// has made the level for this player. During a level, the bar also has buttons for the level. The panel lies above the popups and
// doesn't pause the level.
//
//   CheatMenu.cpp          the bar and its pages
//   CheatMenu.Level.cpp    the level that is played, and recorded games
//   CheatMenu.Player.cpp   the player's goods, progress and account
//   CheatMenu.Events.cpp   events and offers
//   CheatMenu.Game.cpp     the program and the designers' tables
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

// CheatPathInfo: how difficult the game has made one path of the level.
class CheatPathInfo : public Component {
  FIELDS(CheatPathInfo)
  Ref<Label> txtPathSpeed, txtNearSpeed, txtDangerLength, txtRemovedColor;
};

class CheatMenu : public BaseUIMenu, public IDrag {
  FIELDS(CheatMenu)
  static constexpr const char* identifier = "CheatMenu";
  static constexpr int LAST_LEVEL = 9999;          // The highest level that testers can go to.
  static inline Event<bool> OnShowHideCheatGroup;  // The page of commands was opened (true) or closed.

  Ref<Object> bar;
  Ref<Object> cheatGroup, difficultyGroup, ingameGroup, speeds;
  Ref<Button> buttonShowCheat, buttonShowDifficult;
  Ref<Label> textMenuName, textMessage;
  Ref<InputField> search;
  std::vector<Ref<Object>> section;  // The groups of commands. The last child of each one holds its commands.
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
  Ref<Dropdown> tables;   // The tables that designers keep in shared sheets.
  std::string sheetHost;  // The server with these sheets.

  // Opens the panel. Does nothing unless the game runs in the testers' mode.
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
  // Shows testers what the last command has done.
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
  void CommandAddTotalIAPValue(float addAmount);  // From now on the player counts as having paid that much more.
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
  void Place();  // Puts the bar, and the buttons for the level, where they belong now.
  Task<> AddTeamScore(int levels);
  static void Name(const Ref<Button>& button, const std::string& words);
  void Search(const std::string& text);
  void ShowDifficultyAdjustment();
  void OnLevelLoaded();
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped(BaseUIMenu* menu);
  void loadIngameLevel(int level);
  void OnStoneSpeed(const std::string& text);
  int TypedLevel();  // The level number that the tester has typed. For anything else it shows a message, and returns 0.
  Routine CRKeepRecord(std::string name);
  void SetUpPlayer();
  void SetUpTables();
  static void ShowHome();  // Shows the home anew, with the player's new progress.
  void SetGetCardInSet(int option);
  void UpdateCountryUI(bool shown);
  void ShowEdition();
  void OnPayType(int type);
  void UpdateSegmentCheat();
  void ShowDownloadLevel();

  float barPlace = 0;  // The height at which the bar stands while no page is open.
  int playTime = -1;   // Seconds, as shown. -1 before the first frame.
  int countCountry = 0;
  bool usesAlternateBalls = false;
  std::vector<int> setIds;  // The sets of cards, in the order of the options.
  RoutineHandle keeping;
  std::string nameToReplace;  // The server has a recorded game of this name. The next tap replaces it.
};
