// BoosterTutorial.h: lies over the level that brings a booster, and lets the player use it: everything but its button is dark.
// With the hammer it goes on to a ball that is worth it; with the bomb it first shows how matches charge it.
#pragma once
#include "gameplay/interface/Lifted.h"
#include "gameplay/interface/TutorialManager.h"

class Button;
class IngameMenu_BoosterButtonObj;
class Label;

struct BoosterTutorialConfig {
  FIELDS(BoosterTutorialConfig)
  BoosterType Type = BoosterType::Clock;
  int TotalStep = 1;                                          // taps until it is used
  std::vector<std::string> LocalizeTerm;                      // by step, from 1
  std::vector<GameTracking::eTutorialStep> ListTutorialSteps;  // likewise
};

class BoosterTutorial : public Component {
  FIELDS(BoosterTutorial)
  Ref<Object> cutoutMask, blackLayer;  // dark, with a hole or without
  Ref<Object> hand, groupText;
  Ref<Label> txtBoosterInfo;
  Ref<Button> btnBooster;              // takes the player's tap
  std::vector<BoosterTutorialConfig> listConfig;
  float textContentOffset = 1.7f;      // from the balls that it explains
  bool isCutOff = false;               // by a popup or a call, before the booster was used

  static inline Ref<BoosterTutorial> open;  // none once it fades

  // Closes itself when there is no such button.
  void SetData(BoosterType type, int step);
  GameTracking::eTutorialStep StepOf(BoosterType type, int step) const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnBoosterClicked();
  void OnBack();  // the back key: as a tap into the light

 private:
  const BoosterTutorialConfig& FindConfigByType(BoosterType type) const;
  void Say(const std::string& term, float height);
  void PointAt(Vec3 place, const Object* target, float size);
  void ShowBombTutorialNextStep();
  void ShowHammerPointClickTutorial();
  void EndTutorialHammer(BoosterType type);
  void End();
  void Release();
  void OnProcessBooster(BoosterType type, bool) { EndTutorialHammer(type); }
  void OnCancelBooster(BoosterType type);

  BoosterType boosterType = BoosterType::None;
  Ref<IngameMenu_BoosterButtonObj> boosterItem;
  int currentStep = 0, tapsBeside = 0;
  Vec2 textDefaultPos;
  bool isTutorialHammer = false;       // a hammer is aimed
  Lifted lifted;
  LevelStop touches, chains, shots;
};

// SwitchGunTutorial: points at the other place for the gun until it moves there, after a while without words and only now and then.
class SwitchGunTutorial : public UniqueTutorial {
  FIELDS(SwitchGunTutorial)
  Ref<Object> hand, words;

  bool CanShow() const override;
  void OnEnable() override;
  void Update() override;

 private:
  Object* GetEmptyGunHolder() const;
  void PlaceWords();
  Routine CRWords();
  void Leave();
  bool isPointing = false;
};
