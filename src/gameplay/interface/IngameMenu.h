// IngameMenu.h: the bar and the texts over a running level.
#pragma once
#include "engine/scene/Pool.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

class BossIntroIngame;
enum class BallStyle : int;
enum class TargetType : int;
class Button;
class IngameMenu_BoosterButtonObj;
class Image;
class Label;
class ShowTargetBoss;
enum class BoosterType : int;

class IngameMenu : public BaseUIMenu {
  FIELDS(IngameMenu)
  static constexpr const char* identifier = "IngameMenu";
  static constexpr InstanceOf<IngameMenu> I{};
  static IngameMenu* FindInstance() { return instance; }

  Ref<Label> levelText, scoreText, shotText, skipText;
  Ref<Image> progressBar, dangerFrame;
  Ref<Object> shotGroup, PreComplete, touchToSkip;
  std::vector<Ref<Image>> stars;
  std::vector<Ref<Object>> targetGroups;  // one for each thing to do, with its icon and what is left
  std::vector<Ref<Image>> targetIcons;
  std::vector<Ref<Label>> targetTexts;
  Ref<Object> scoreTextContainer;  // floating texts stand in it
  Ref<Object> coinTemplate;
  Ref<BossIntroIngame> bossIntroIngame;
  Ref<ShowTargetBoss> showTargetBoss;  // in it
  Ref<Object> warningObject;           // around it
  Ref<Object> bossHearts;
  std::vector<Ref<IngameMenu_BoosterButtonObj>> boosterItemList;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnDestroy() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

  void OnPause();

  // Clears all that the level has left. They also work without this menu.
  static Routine CRUnloadIngameScene();
  // The same, then back to the home screen.
  static Routine CRLoadMenuScene(bool isScroll, bool hasStarAnim);

  // A coin that may fly to the counter, and back to where it came from.
  Object* SpawnCoinFly();
  Vec3 CoinPosition() const;  // of the counter
  void DespawnCoinFly(Object* coin);
  void ShowPreComplete();
  // From now on a tap ends the closing show.
  void ShowSkipText();
  void OnClickTouchToSkip();
  void ShowComboText(Vec3 position, int combo);
  void ShowGapClearText(Vec3 position);
  void ShowAceClearText(Vec3 position);
  Vec3 BoosterPosition(BoosterType type) const;  // of its button
  // Brings a bomb to the gun; `onComplete` in any case.
  void PlayAnimSpawnBombBooster(Vec3 shootPos, float angle, bool isBot, Action<> onComplete);

 private:
  void ShowTarget();
  Object* CoinCounter() const;
  void ShowTargetAt(size_t group, TargetType type, BallStyle style, const std::string& text);
  void CountLivingTime();
  void PlaceStars();
  void ShowShots();
  void ShowDanger();
  Object* FloatText(const Ref<Object>& text, Vec3 position);
  Routine CRIntro();
  void ShowBossIntro();
  Routine StartMoveBallAfterShowStart(float delay);
  static inline Ref<IngameMenu> instance;
  Ref<Pool> coins;
  Ref<Object> shownCombo;  // the next one takes its place
  int shownScore = -1;
};
