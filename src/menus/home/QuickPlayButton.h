// QuickPlayButton.h: the home's large button that plays the next level. It shows that level's number, how hard it is, and
// the player's winning streak.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class Image;
class Label;
class Material;
class StreakButtonPlayView;

class QuickPlayButton : public BaseUIComp {
  FIELDS(QuickPlayButton)
  Ref<BaseButton> button;
  Ref<Image> buttonImage, imgBoss;
  std::vector<Ref<Object>> difficultIcons;  // by difficulty, from 1
  Ref<Label> hardLevelText, quickPlayText;
  Res<Material> normalQuickPlayTextMaterial;
  Ref<ClipPlayer> animController;
  std::vector<Ref<Label>> streakCrownView;
  Ref<StreakButtonPlayView> streakPowers;

  // The term for "Hard", "Super hard" and so on, for difficulties from 1.
  static const char* TermOf(int difficulty);

  void UpdateUI(int levelIndex);
  // The button gives way for a moment, as if something had landed on it.
  void PlayScaleAnim();
  void UpdateStreakUI();

  // The streak has grown, and the home is still to show that, or to skip it.
  bool HasAnim() const;
  Routine CRShowStreakAnim();
  void ForceSkipAnim();

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClick();
  void OnMaxLevelChanged(int before, int now) { UpdateUI(now); }
  void OnAvailableChanged(eDynamicEventType type, bool available);
  void SetShowDifficultIcon(int difficulty);
  void ShowStreak(int count);
  int shownStreak = -1;  // -1: none yet
};
