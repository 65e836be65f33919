// PrePlayPopup.h: the card of the current level, before it is played.
#pragma once
#include "framework/ui/MenuAgain.h"
#include "gameplay/interface/LevelPopup.h"

class AdditionalMovesStreakPrePlay;
class BoardEventController;
class BoosterPrePlayRow;
class Image;
class Label;
class ShowTargetCollect;
class TagHintRewards;
enum class eDynamicEventType : int;

class PrePlayPopup : public LevelPopup, public IInitAgain {
  FIELDS(PrePlayPopup)
  static constexpr const char* identifier = "Popup/PrePlayPopup";
  static inline bool IsWatchAds = false;  // the running level began with a video
  Ref<Label> textLevelName, scoreText;
  Ref<Image> world;
  Ref<Object> stars;
  std::vector<Ref<Image>> star;
  Ref<Object> firstTryTag, boosterInforButton;
  Ref<TagHintRewards> tagHintRewards;  // what a first try is worth
  Ref<Object> streakProgress;                        // of Crown Streak, in one panel with the powers
  Ref<AdditionalMovesStreakPrePlay> streakAddMoves;  // the same of Extra Shots
  Ref<ShowTargetCollect> target, targetBeside;       // beside a streak, the goal stands small beside the stars
  Ref<BoosterPrePlayRow> powers;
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
  void UpdateUI(bool isNewUpdate);
  void ShowWhatAwaits();
  void ShowStreak();
  void OnEventChanged(eDynamicEventType type, bool isAvailable);
  void ShowStreakAnew();
  bool CountsForStreak() const;
  void ShowPowers(bool isNewUpdate);
  Routine CRPrepareLevel();
  void OnStartGame();
  int levelIndex = 0, d = 0;  // `d`: the level's difficulty
  bool countsShots = false;
  Action<> quitCallback;
};
