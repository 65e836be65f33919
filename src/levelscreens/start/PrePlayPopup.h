// PrePlayPopup.h: the card of a level, which opens before the player begins it. It shows the level's goal and its world, the
// player's best result (PrePlayBest.h), and what a win streak brings (PrePlayStreaks.h). The player can choose powers here.
#pragma once
#include "framework/menus/MenuAgain.h"
#include "levelscreens/start/LevelPopup.h"

class BoardEventController;
class BoosterPrePlayRow;
class Image;
class Label;
class PrePlayBest;
class PrePlayStreaks;
class ShowTargetCollect;
enum class eDynamicEventType : int;

class PrePlayPopup : public LevelPopup, public IInitAgain {
  FIELDS(PrePlayPopup)
  static constexpr const char* identifier = "Popup/PrePlayPopup";
  // The player has watched a video to get a power for the running level. It stays set for further tries, until this popup opens
  // from home again. So statistics count videos for these tries, too.
  static inline bool IsWatchAds = false;
  Ref<Label> textLevelName;
  Ref<Image> world;  // a picture of the level's world
  Ref<PrePlayBest> best;  // These two are components of this same object.
  Ref<PrePlayStreaks> streaks;
  Ref<Object> stars;  // all three
  Ref<ShowTargetCollect> target;  // the level's goal
  Ref<ShowTargetCollect> targetBeside;  // the same, small and beside the stars, where a streak needs the room
  Ref<BoosterPrePlayRow> powers;
  Ref<Object> boosterInforButton;  // explains the powers
  Ref<BoardEventController> board;
  float heightWithPowers = 1160, heightWithout = 900;

  void Init(const MenuParams& initParams) override;
  void InitAgain() override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnButtonPlayClick();
  void OnButtonWatchAdsClick();
  void OnClickBoosterInforButton();

 private:
  // ---- What the card shows. Arrange comes after any change of it
  void ShowGoal();
  void AnnounceCard();
  void ShowStreak();
  void ShowStreakAnew();
  void Arrange();
  void ArrangeGoal(bool hasStreak);
  void ArrangePanel(float heightOfStreak);

  void OnEventChanged(eDynamicEventType type, bool isAvailable);
  static bool CanOfferVideo();
  Routine CRPrepareLevel();
  void OnStartGame();

  int levelIndex = 0, difficulty = 0;
  bool hasGoal = false;  // False if the level can't be read.
  bool areShotsLimited = false;
  Action<> quitCallback;
};
