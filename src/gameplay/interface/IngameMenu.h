// IngameMenu.h: the bar and the texts over a running level.
#pragma once
#include "engine/render/ScreenLight.h"
#include "engine/scene/Pool.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"
#include "gameplay/interface/WordPlaces.h"
#include "gameplay/session/LevelView.h"
#include "services/analytics/ScreenTime.h"

class BossIntroIngame;
class CanvasGroup;
class ClipPlayer;
class IngameMenu_BoosterButtonObj;
class Image;
class Label;
class ReadyGoItem;
class ShowTargetBoss;
class TargetViewer;
struct ScoreTextInfo;
enum class BoosterType : int;

class IngameMenu : public BaseUIMenu, public LevelView {
  FIELDS(IngameMenu)
  static constexpr const char* identifier = "IngameMenu";
  static constexpr InstanceOf<IngameMenu> I{};
  static IngameMenu* FindInstance() { return instance; }

  Ref<Label> levelText, scoreText, shotText, skipText;
  Ref<Image> progressBar, dangerFrame;
  Ref<Object> shotGroup, infinite, PreComplete, touchToSkip, pauseButton;
  std::vector<Ref<Image>> stars;
  Ref<Object> topPanel;  // a match has a bar of its own
  Ref<TargetViewer> targetGroup;
  Ref<ReadyGoItem> readyGoItem;
  Ref<CanvasGroup> last5ShotObject;
  Ref<Label> lastShotText;
  Ref<Object> scoreTextContainer;  // floating texts stand in it
  Ref<Object> coinTemplate;
  Ref<Label> scoreTextObj;       // points, where they were made
  Ref<Object> fillBoomPS1;       // flies from a combo to the bomb that it charges
  Ref<BossIntroIngame> bossIntroIngame;
  Ref<ShowTargetBoss> showTargetBoss;  // the boss in it
  Ref<Object> warningObject;           // the frame around it
  std::vector<Ref<IngameMenu_BoosterButtonObj>> boosterItemList;
  Ref<ClipPlayer> curtain;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnDestroy() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;

  void OnPause();  // asks for a pause; nothing happens where none is possible
  void HideLastShots();  // hides the warning of the last shots, for another text in its place
  // Closes a circle over the level, which then takes no touches.
  // The next screen or popup opens it.
  static void CloseCurtain();
  // The same, and waits until it is closed: for who leaves a level.
  static Task<> CRCloseCurtain();

  // Clears all that the level has left. This and the next one also work without this menu.
  static Routine CRUnloadIngameScene();
  // The same, then back to the home screen.
  static Routine CRLoadMenuScene(bool isScroll, bool hasStarAnim);

  // ---- What the level asks for
  void ShowComboText(Vec3 position, int combo) override;
  void ShowGapClearText(Vec3 position) override;
  void ShowAceClearText(Vec3 position) override;
  Vec3 BoosterPosition(BoosterType type) const override;
  IngameMenu_BoosterButtonObj* BoosterItem(BoosterType type) const;  // none when it has no button
  void PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) override;
  Object* SpawnCoinFly() override;
  Vec3 CoinPosition() const override;
  void DespawnCoinFly(Object* coin) override;
  void ShowPreComplete() override;
  void ShowSkipText() override;
  void ShowTimeLeft(float seconds) override;
  void OnClickTouchToSkip();

 private:
  void PauseForOtherWindow();
  Object* CoinCounter() const;
  void PlaceStars();
  void ShowShots();
  void ShowTextScore(const ScoreTextInfo& info);
  void FlyCharge(Vec3 from);
  Routine ShowLast5Shot();
  void ShrinkPreComplete(float delay);
  void HideSkipText();
  void OnPreWin();
  void ShowDanger();
  void OnShopShow(bool isShopShow);
  void OnMenuPushed(BaseUIMenu* menu);
  void PlaceWord(Object* word, Vec2 size, float rise);
  Object* FloatText(const Ref<Object>& text, Vec3 position, Vec2 size);
  Routine CRIntro();
  void ShowBossIntro();
  void RollAfterIntro();
  Routine StartMoveBallAfterShowStart(float delay);
  static inline Ref<IngameMenu> instance;
  Ref<Pool> coins;
  Ref<Object> shownCombo;  // the next one takes its place
  Ref<Label> shownToken;
  WordPlaces words;
  RoutineHandle lastShotCoroutine;
  int shownScore = -1, countedScore = 0;  // the session's, and what stands there while it still counts
  bool isCurtainClosed = false;
  float pulse = 0;  // of danger: its phase
  ScreenTime screenTime;
  bool isPauseOwed = false;  // the player looks at another window, and the level has not been paused for that yet
  ScreenLight light;  // while the level runs
};
