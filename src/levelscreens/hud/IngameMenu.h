// IngameMenu.h: the screen over a running level. It shows what the level asks for (LevelView.h), and closes a curtain when the
// player leaves. Each part of the screen is a class of its own: the introduction, the score, the shots that are left, the glow
// near the hole, texts, things that fly, and the pause.
#pragma once
#include "engine/screen/ScreenLight.h"
#include "framework/core/Singleton.h"
#include "framework/menus/BaseUIMenu.h"
#include "level/session/LevelView.h"
#include "levelscreens/effects/ClosingWords.h"
#include "levelscreens/effects/DangerGlow.h"
#include "levelscreens/effects/LevelFlights.h"
#include "levelscreens/effects/LevelWords.h"
#include "levelscreens/hud/LevelPause.h"
#include "levelscreens/hud/ScoreBar.h"
#include "levelscreens/hud/ShotCounter.h"
#include "levelscreens/start/LevelIntro.h"
#include "services/analytics/ScreenTime.h"

class ClipPlayer;
class IngameMenu_BoosterButtonObj;
class TargetViewer;
enum class BoosterType : int;

class IngameMenu : public BaseUIMenu, public LevelView {
  FIELDS(IngameMenu)
  static constexpr const char* identifier = "IngameMenu";
  static constexpr InstanceOf<IngameMenu> I{};
  static IngameMenu* FindInstance() { return instance; }

  // ---- The parts of the screen. They are components of this same object
  Ref<LevelIntro> intro;
  Ref<ScoreBar> score;
  Ref<ShotCounter> shots;
  Ref<DangerGlow> danger;
  Ref<LevelWords> words;
  Ref<LevelFlights> flights;
  Ref<ClosingWords> closing;
  Ref<LevelPause> pause;

  // ---- What else it shows
  Ref<Object> topPanel;  // the bar at the top. A match has another one.
  Ref<Label> levelText;
  Ref<TargetViewer> targetGroup;  // the level's goal
  std::vector<Ref<IngameMenu_BoosterButtonObj>> boosterItemList;
  Ref<Object> pauseButton;
  Ref<ClipPlayer> curtain;  // a black screen with a round hole, which closes

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnDestroy() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

  void OnPause();  // opens the pause, if the level can be paused now
  void HideLastShots() { shots->HideWarning(); }  // makes room for another text
  void OnClickTouchToSkip() { closing->Skip(); }
  IngameMenu_BoosterButtonObj* BoosterItem(BoosterType type) const;  // null if this booster has no button

  // Closes the curtain. The level then takes no touches. The next screen or popup opens the curtain again.
  static void CloseCurtain();
  static Task<> CRCloseCurtain();  // the same, and waits until the curtain is closed
  // These two also work without this menu.
  static Routine CRUnloadIngameScene();  // clears the level away
  static Routine CRLoadMenuScene(bool isScroll, bool hasStarAnim);  // the same, and then shows the home

  // ---- What the level asks for: see LevelView.h
  void ShowComboText(Vec3 position, int combo) override;
  void ShowGapClearText(Vec3 position) override { words->ShowGapClear(position); }
  void ShowAceClearText(Vec3 position) override { words->ShowAceClear(position); }
  Vec3 BoosterPosition(BoosterType type) const override;
  void PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) override;
  Object* SpawnCoinFly() override { return flights->SpawnCoin(); }
  Vec3 CoinPosition() const override;
  void DespawnCoinFly(Object* coin) override { flights->DespawnCoin(coin, CoinCounter()); }
  void ShowPreComplete() override { closing->Show(); }
  void ShowSkipText() override { closing->ShowSkipText(); }
  void ShowTimeLeft(float seconds) override;

 private:
  Routine CRBeginLevel();
  void ShowScore();
  void ShowShots();
  void OnShopShow(bool isShopShow);
  void OnMenuPushed(BaseUIMenu* menu);
  void OnStartShowWinPopup() { closing->HideSkipText(); }
  void OnPreWin();
  Object* CoinCounter() const;

  static inline Ref<IngameMenu> instance;
  bool isCurtainClosed = false;
  ScreenTime screenTime;
  ScreenLight light;  // keeps the screen from going dark while the level runs
};
