// QuickPlayButton.h: the large button that plays the next level, with what makes that level special, and the player's streak.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIComp.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class BaseButton;
class ClipPlayer;
class Image;
class Label;
class Material;
class StreakButtonPlayView;

class QuickPlayButton : public BaseUIComp {
  FIELDS(QuickPlayButton)
  static constexpr const char *ANIM_DEFAULT = "ButtonQuickPlay_Default", *ANIM_CROWN = "ButtonQuickPlay_Crown",
                              *ANIM_CROWN2 = "ButtonQuickPlay_Crown2";
  Ref<BaseButton> button;
  Ref<Image> buttonImage, imgBoss;
  std::vector<Ref<Object>> difficultIcons;  // by difficulty, from 1
  Ref<Label> hardLevelText, quickPlayText;
  Res<Material> normalQuickPlayTextMaterial;
  Ref<ClipPlayer> animController;
  std::vector<Ref<Label>> streakCrownView;
  Ref<StreakButtonPlayView> streakPowers;

  bool HasAnim = false;  // a longer streak is still to be shown

  // What a hard level is called: a term.
  static const char* TermOf(int difficulty);

  void UpdateUI(int levelIndex);
  // Something lands on it.
  void PlayScaleAnim();
  void UpdateStreakUI();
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
  int lastValue = -1;  // the streak that the player has seen
};

// ButtonQuickPlayUI: the same button above everything, while the home celebrates: a tap leaves out what is still to come, and
// plays on. Nothing is lost by it.
class ButtonQuickPlayUI : public BaseUIMenu, public IOverlay {
  FIELDS(ButtonQuickPlayUI)
  static constexpr const char* identifier = "ButtonQuickPlayUI";
  Ref<BaseButton> btn;

  static bool IsShow();
  static void Show();
  static void Hide();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void Update() override;

 private:
  void OnClick();
};
