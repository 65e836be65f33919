// BoosterTutorial.h: the lesson on the level that brings a new booster. All of the level is dark, except what the player
// should tap. A hand points there, and a bubble explains it.
//
//   booster      1st tap                            2nd tap                           3rd tap
//   Clock, TNT   on its button
//   Hammer       on its button                      on a ball that is worth a blow
//   ColorBomb    on its button, which matches fill  on balls that the gun can match   on its button, once it is full
//
// BoosterLessons spawns the lesson. For the third tap of the bomb it does so anew, later in the level.
#pragma once
#include "levelscreens/effects/Lifted.h"
#include "levelscreens/lessons/TutorialManager.h"

class Button;
class IngameMenu_BoosterButtonObj;
class Label;

struct BoosterTutorialConfig {
  FIELDS(BoosterTutorialConfig)
  BoosterType Type = BoosterType::Clock;
  int TotalStep = 1;                                           // taps from step 1 on, before the lesson ends or pauses
  std::vector<std::string> LocalizeTerm;                       // the bubble's text at each step, from step 1 on
  std::vector<GameTracking::eTutorialStep> ListTutorialSteps;  // what statistics, and the player's record, call each step
};

class BoosterTutorial : public Component {
  FIELDS(BoosterTutorial)
  Ref<Object> cutoutMask, blackLayer;  // Darken the level, with a hole over the booster's button, or without one.
  Ref<Object> hand, groupText;
  Ref<Label> txtBoosterInfo;
  Ref<Button> btnBooster;  // is invisible, lies over what should be tapped, and takes the tap
  std::vector<BoosterTutorialConfig> listConfig;
  float textContentOffset = 1.7f;  // between the balls and the bubble that explains them
  bool isCutOff = false;           // A popup has ended the lesson before the booster was used, so it has to come again.

  static inline Ref<BoosterTutorial> open;  // the lesson that runs; none while it fades out

  // Begins with this step, counted from 1. Without a button for the booster, the lesson ends at once.
  void SetData(BoosterType type, int step);
  GameTracking::eTutorialStep StepOf(BoosterType type, int step) const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnBoosterClicked();
  void OnBack();  // The back key does what a tap on the lit place does. If the hammer is aimed, the key puts it away.

 private:
  // What the next tap on the lit place does.
  enum class eTap { ShowMatch, ExplainMore, ShootAtMatch, UseBooster };
  eTap NextTap() const;
  void ShootAtMatch();
  void UseBooster();
  const BoosterTutorialConfig& FindConfigByType(BoosterType type) const;
  void PointAtButton(const Object* button);
  void FitPointer(Vec3 place, float tapSize);
  void ExplainBalls(Vec3 place, float tapSize, const std::string& term);
  void ShowMatchForGun();
  void ShowBallForHammer();
  void OnProcessBooster(BoosterType type, bool isBot);
  void OnCancelBooster(BoosterType type);
  void End();
  void LetLevelGoOn();

  BoosterType boosterType = BoosterType::None;
  Ref<IngameMenu_BoosterButtonObj> boosterItem;
  int currentStep = 0;
  int tapsElsewhere = 0;  // since the last step
  Vec2 textDefaultPos;
  bool isHammerAimed = false;  // The lesson waits for the player to choose a ball.
  Lifted lifted;               // gun and balls that are drawn in front of the dark
  LevelStop touches, chains, shots;
};
