// IngameMenu.h: the screen over a running level: score, stars, remaining shots, booster buttons, and the texts that rise
// where something has happened. It also leads the player into a level, pauses it, and closes a curtain when the player
// leaves.
//
//   IngameMenu.cpp          a level begins, is paused and is left
//   IngameMenu.Bar.cpp      score, stars, remaining shots, and the warning near the hole
//   IngameMenu.Texts.cpp    texts and things that fly over the level
#pragma once
#include "engine/render/ScreenLight.h"
#include "engine/scene/Pool.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"
#include "gameplay/interface/WordPlaces.h"
#include "gameplay/session/LevelView.h"
#include "services/analytics/ScreenTime.h"

class BaseGun;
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

  // ---- Parts of the layout
  Ref<Object> topPanel;  // the bar at the top. A match has another one.
  Ref<Label> levelText, scoreText;
  Ref<Image> progressBar;  // fills with the score
  std::vector<Ref<Image>> stars;  // on that bar
  Ref<Object> shotGroup, infinite;  // the remaining shots; a sign that they aren't limited
  Ref<Label> shotText;
  Ref<CanvasGroup> last5ShotObject;  // the warning that few shots are left
  Ref<Label> lastShotText;
  Ref<TargetViewer> targetGroup;  // the level's goal
  std::vector<Ref<IngameMenu_BoosterButtonObj>> boosterItemList;
  Ref<Image> dangerFrame;  // a glow at the edges of the screen
  Ref<Object> pauseButton;
  Ref<ReadyGoItem> readyGoItem;  // shows the goal before play
  Ref<BossIntroIngame> bossIntroIngame;  // the same for a boss
  Ref<ShowTargetBoss> showTargetBoss;  // the boss in it
  Ref<Object> warningObject;  // the frame around it
  Ref<Object> PreComplete;  // "Level complete", before the closing show
  Ref<Object> touchToSkip;  // ends the closing show
  Ref<Label> skipText;
  Ref<Object> scoreTextContainer;  // the parent of all texts that rise over the level
  Ref<Label> scoreTextObj;  // the template of points
  Ref<Object> coinTemplate;
  Ref<Object> fillBoomPS1;  // the template of a light that flies from a combo to the bomb's button
  Ref<ClipPlayer> curtain;  // a black screen with a round hole, which closes

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnDestroy() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;

  void OnPause();  // opens the pause, if the level can be paused now
  void HideLastShots();  // makes room for another text
  // Closes the curtain. The level then takes no touches. The next screen or popup opens the curtain again.
  static void CloseCurtain();
  static Task<> CRCloseCurtain();  // the same, and waits until the curtain is closed
  // These two also work without this menu.
  static Routine CRUnloadIngameScene();  // clears the level away
  static Routine CRLoadMenuScene(bool isScroll, bool hasStarAnim);  // the same, and then shows the home

  IngameMenu_BoosterButtonObj* BoosterItem(BoosterType type) const;  // null if this booster has no button

  // ---- What the level asks for: see LevelView.h
  void ShowComboText(Vec3 position, int combo) override;
  void ShowGapClearText(Vec3 position) override;
  void ShowAceClearText(Vec3 position) override;
  Vec3 BoosterPosition(BoosterType type) const override;
  void PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) override;
  Object* SpawnCoinFly() override;
  Vec3 CoinPosition() const override;
  void DespawnCoinFly(Object* coin) override;
  void ShowPreComplete() override;
  void ShowSkipText() override;
  void ShowTimeLeft(float seconds) override;
  void OnClickTouchToSkip();

 private:
  // ---- A level begins, is paused and is left
  Routine CRIntro();
  void ShowBossIntro();
  void RollAfterIntro();
  Routine StartMoveBallAfterShowStart(float delay);
  void PauseForOtherWindow();
  void OnShopShow(bool isShopShow);
  void OnMenuPushed(BaseUIMenu* menu);
  void OnPreWin();
  // ---- .Bar
  void PlaceStars();
  void ShowScore();
  void ShowStars(int score);
  void ShowShots();
  Routine ShowLast5Shot();
  void ShowDanger();
  // ---- .Texts
  void ShowNextText();
  void ShowTextScore(const ScoreTextInfo& info);
  void PlaceWord(Object* word, Vec2 size, float rise);
  Object* FloatText(const Ref<Object>& text, Vec3 position, Vec2 size);
  void FlyCharge(Vec3 from);
  void ShrinkPreComplete(float delay);
  void HideSkipText();
  Object* CoinCounter() const;

  static inline Ref<IngameMenu> instance;
  Ref<Pool> coins;  // also of other things that fly over the level
  Ref<Object> shownCombo;  // the latest combo text. The next one takes its place.
  Ref<Label> shownToken;  // the latest text about a token
  WordPlaces words;
  RoutineHandle lastShotCoroutine;
  int shownScore = -1;  // the score up to which the text counts
  int countedScore = 0;  // the number that the text shows now
  float dangerPhase = 0;  // of the glow's pulse, in radians
  bool isCurtainClosed = false;
  bool isPauseOwed = false;  // The player looks at another window, and the level was not paused for that yet.
  ScreenTime screenTime;
  ScreenLight light;  // keeps the screen from going dark while the level runs
};
