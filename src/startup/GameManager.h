// GameManager.h: starts the game, and moves the player between the home screen and the levels. It
// also holds the switches of this edition, and facts about the present run, that is, from one start of the game to its end.
//
// GameManager.cpp has the start, GameManager.Levels.cpp the ways into levels and out of them.
#pragma once
#include "framework/core/Singleton.h"

class Camera;
class GunRawImageController;
class Sprite;

class GameManager : public SingletonMono<GameManager> {
  FIELDS(GameManager)
  // ---- What this edition of the game is
  static constexpr bool SubscriptionFeature = true;  // The club is offered.
  static constexpr bool IsPremium = false;           // Every player counts as a member of the club.
  static constexpr bool IsServerRelease = true;      // The game plays on the public server.
  static constexpr bool UseCheat = false;            // Developers get their helps.
  static constexpr bool UseEvalUser = true, UseSegmentAds = true, UseBubbleServer = true;
  static constexpr float MaxWaitUpdateAdsThread = 10;  // For so many seconds, ads wait for remote settings.
  // The password that opens the configuration of events. It is secret, so the
  // environment variable ROLLIX_LIVEOPS_PASSWORD holds it.
  static std::string liveOpsConfigPw();

  // The edition for China: packs cost videos instead of money, and there is no club. FrameworkGlobalConfig.json sets it.
  // Testers can choose the edition in their panel, for the next start.
  static inline bool IsChina = false;
  static constexpr const char* EDITION_OF_TESTERS = "IsChina";  // a preference: 1 or 0

  // ---- This run
  // Set before the game itself sends the player elsewhere, for example to an ad or a web page. No ad then greets the returning
  // player.
  static inline bool PauseAds = false;
  static inline bool IsFirstOpenGame = false;      // This is the first run on this device.
  static inline bool IsFirstTryCurLevel = false;   // The present level was never played before.
  static inline bool IsFirstWinCurLevel = false;   // The level that was won last had never been won before.
  static inline bool IsDeleteAllSave = false;      // The player has deleted all records: nothing may be saved now.
  static inline bool IsSyncDataFromCloud = false;  // The account's copy on the server is being taken over.
  static inline Ref<Camera> mainCamera;
  static inline constinit Event<> OnRegisterSaveData;  // Managers that this class doesn't know register their records now.
  static inline constinit Event<> OnStartPlayLevel;    // The chain of a level starts to move.
  static inline constinit Event<> OnStartShowUIWin;
  static inline constinit Event<> OnWin;  // A level is won. The records still hold the progress before the win.
  static inline int StartLevel = 0;       // For developers: the game begins with this level, from 1. 0: as usual

  // ---- Set by other parts of the game
  Ref<Camera> mainMenuCamera;
  int currentDifficultId = 0;       // the difficulty of the level that is about to be played
  bool inRunIngameLoading = false;  // A loading screen covers the level.
  int numberPlay = 0;               // how many levels were won in this run
  std::string pvpOpponentName;
  Res<Sprite> pvpOpponentAvatar;
  bool useDragonBallInPvp = false;
  Ref<GunRawImageController> gunRawImageController;
  bool showPopup = true;  // The home screen may show popups about news by itself.

  // ---- Which features there are. The scene sets these
  bool hasShowNight = false;  // night mode
  bool lockCollection = false, lockAskInTeam = false, lockOfferStarterPackage = false;
  bool getRemoveAdsWhenBuyAnyPackage = false;
  bool resetLevelChestWhenGetRewardLevelChest = true;  // Each new level chest counts from 0.
  // RemoteGates, and not GameRemoteConfig, says at which levels the chests begin and end.
  bool startAndEndLevelChestByServer = true, startAndEndStarChestByServer = true;

  // Is there a network? If so, this calls `onSuccess`. If not, it shows a popup and calls
  // `onFail`; the end of the popup calls `onCallback`.
  static bool CheckNetwork(const Action<>& onSuccess = {}, const Action<>& onFail = {}, const Action<>& onCallback = {});
  // Notes the player's first start, and prepares level 1.
  void SetFirstPlay();

  void Awake() override;
  void Start() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;
  void OnApplicationQuit() override;

  // ---- .Levels
  // Starts the level whose number stands in RollixController::LevelIndex.
  void StartGame();
  // Starts a duel against a bot. The level counts from 0 here.
  void StartPVPGame(int levelIndex);
  void StopGame(bool hasPlaySound);
  // Called after the player has quit a level: removes what is left of it.
  void UnloadIngameScene();
  void BackMenu(bool isScroll, bool hasStarAnim, Action<> callBack = {});
  int GetStar() const;  // how many stars the present score is worth, from 1 to 3

  // ---- The preview of a gun
  void UpdateGunRawImage(int gunIndex);
  void ClearDataGunRawImage();

  // ---- The screen
  static bool IsTallPhone();  // The longer side of the screen is at least twice as long as the other.
  static bool IsIpad();
  // The console in which developers read the log. The first call creates it. Returns null in builds without it.
  Object* InGameDebugConsole();

  // ---- .Unused: nothing in the game calls these now
  int currentPvpMapId = 0, CheatMapId = 0;
  bool hasChangePvpMapId = false, HasLoadInGameScene = false;
  Routine CROnClickPlay(int level);  // Starts the level of this number, whatever is shown now.
  void BackMenuFromIngame();
  void BackToChallengeMenu();
  int CaculateStarFromScore(int score) const;  // by ScoreRuleSO, for levels that don't say which score gives how many stars
  static int GetLevelLoop(int level);          // the level by which ScoreRuleSO judges
  static int GetLevelIndex(int currentLevelIndex) { return std::max(currentLevelIndex + 1, 0); }
  bool HasUseDragonBallInPvp() const { return useDragonBallInPvp; }
  void SetMainMenuCameraState(bool enable) {}

 private:
  friend class PlayerLevels;
  static inline int CurrentLevel = 0;  // Others ask GameData::GetCurrentLevel or GetLevelView.
  void OnInitGame();
  void OnFinishedLoading();

  Ref<Object> inGameDebugConsole;
  bool inited = false;  // All records are loaded, and the first screen is on its way.
  double leaveTime = 0;  // when the player last left the game, in seconds since the start
};
