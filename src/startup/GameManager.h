// GameManager.h: starts the game, saves it, and moves the player between the home screen and the levels. It also holds what
// belongs to the whole run.
//
// GameManager.cpp is start-up and saving, .Levels what leads into levels and out of them.
#pragma once
#include "framework/core/Singleton.h"

class Camera;
class GunRawImageController;
class Sprite;

class GameManager : public SingletonMono<GameManager> {
  FIELDS(GameManager)
  // ---- What this edition of the game is
  static constexpr bool SubscriptionFeature = true;  // offers the subscription
  static constexpr bool IsPremium = false;           // every player counts as a subscriber
  static constexpr bool IsServerRelease = true;      // plays on the public server
  static constexpr bool UseCheat = false;            // helps for developers
  static constexpr bool UseEvalUser = true, UseSegmentAds = true, UseBubbleServer = true;
  static constexpr float MaxWaitUpdateAdsThread = 10;  // seconds that ads wait for remote configuration
  // Opens the live-ops configuration. A secret of the build, so it comes from the environment: ROLLIX_LIVEOPS_PASSWORD.
  static std::string liveOpsConfigPw();

  // Sells for watched videos instead of money, and has no club. FrameworkGlobalConfig.json says so; testers choose it in their
  // panel, from the next start on.
  static inline bool IsChina = false;
  static constexpr const char* EDITION_OF_TESTERS = "IsChina";  // a preference: 1 or 0

  // ---- This run
  static inline bool PauseAds = false;             // the game itself sends the player away: no ad when they are back
  static inline bool IsFirstOpenGame = false;      // the very first run
  static inline bool IsFirstTryCurLevel = false;   // the level was never played before
  static inline bool IsFirstWinCurLevel = false;   // the level that was won last had never been won before
  static inline bool IsDeleteAllSave = false;      // the player has asked for it: nothing may be written back
  static inline bool IsSyncDataFromCloud = false;  // a backup from the server is being taken over
  static inline Ref<Camera> mainCamera;
  static inline constinit Event<> OnRegisterSaveData;  // for records that nobody here knows
  static inline constinit Event<> OnStartPlayLevel;    // the chain starts to move
  static inline constinit Event<> OnStartShowUIWin;
  static inline constinit Event<> OnWin;  // a level is won; records still hold the progress before it
  static inline int StartLevel = 0;       // the game begins with the level of this number, from 1; for developers

  // ---- Set by other parts of the game
  Ref<Camera> mainMenuCamera;
  int currentDifficultId = 0;       // of the level that is about to be played
  bool inRunIngameLoading = false;  // a loading screen covers the level
  int numberPlay = 0;               // levels won in this run
  std::string pvpOpponentName;
  Res<Sprite> pvpOpponentAvatar;
  bool useDragonBallInPvp = false;
  Ref<GunRawImageController> gunRawImageController;
  bool showPopup = true;            // the home screen shows what is new

  // ---- What is offered; set in the scene
  bool hasShowNight = false;  // night mode
  bool lockCollection = false, lockAskInTeam = false, lockOfferStarterPackage = false;
  bool getRemoveAdsWhenBuyAnyPackage = false;
  bool resetLevelChestWhenGetRewardLevelChest = true;  // each level chest counts from 0
  bool startAndEndLevelChestByServer = true;           // chests open and close at levels that the server tells
  bool startAndEndStarChestByServer = true;

  // Without a network a popup says so, with `onCallback` for its end.
  static bool CheckNetwork(const Action<>& onSuccess = {}, const Action<>& onFail = {}, const Action<>& onCallback = {});
  // The player's first level comes next.
  void SetFirstPlay();

  void Awake() override;
  void Start() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;
  void OnApplicationQuit() override;

  // ---- .Levels
  // The normal level whose number stands in RollixController::LevelIndex. Neither argument changes anything.
  void StartGame(bool isAuto, float delayHideLoading);
  // A battle against a bot on the level of this index, from 0.
  void StartPVPGame(int level);
  void StopGame(bool hasPlaySound);
  // Clears what a level has left, after the player has quit it.
  void UnloadIngameScene();
  void BackMenu(bool isScroll, bool hasStarAnim, Action<> callBack = {});
  int GetStar() const;  // of the present score: 1 to 3

  // ---- The preview of a gun
  void UpdateGunRawImage(int gunIndex);
  void ClearDataGunRawImage();

  // ---- The screen
  static bool IsTallPhone();  // at least twice as high as wide
  static bool IsIpad();
  // The console in which developers read the log, made when it is first asked for. Some builds have none.
  Object* InGameDebugConsole();

  // ---- Nothing in the game uses these now
  int currentPvpMapId = 0, CheatMapId = 0;
  bool hasChangePvpMapId = false, HasLoadInGameScene = false;
  Routine CROnClickPlay(int level);            // from anywhere into the level of this number
  void BackMenuFromIngame();
  void BackToChallengeMenu();
  int CaculateStarFromScore(int score) const;  // by the rules for levels without steps of their own
  static int GetLevelLoop(int level);          // of those rules; which file a level plays: LevelConfigList.h
  static int GetLevelIndex(int currentLevelIndex) { return std::max(currentLevelIndex + 1, 0); }
  bool HasUseDragonBallInPvp() const { return useDragonBallInPvp; }
  void SetMainMenuCameraState(bool enable) {}

 private:
  friend class GameData;
  static inline int CurrentLevel = 0;  // ask GameData::GetCurrentLevel or GetLevelView
  void RegisterSaveData();
  void OnInitGame();
  void OnFinishedLoading();
  void SaveInterrupted();
  Routine CRUpdateAds();
  Routine CRAutoSave();
  Routine CRShowBannerButton();
  Routine CRReturn();

  Routine CRStartLevel(bool fromHome);
  Routine CRBackMenu(bool isScroll, bool hasStarAnim, Action<> callBack);
  void PlayLevelMusic();

  Ref<Object> inGameDebugConsole;
  bool inited = false;  // all records are loaded
  double lastTime = 0;  // of the last interruption or the ad after it
};
