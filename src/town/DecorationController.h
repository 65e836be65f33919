// DecorationController.h: the five items of a town, with the buttons that build them. Each town has a layout of its own.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Label;

// One of the five items of a town. Their ids count from the last sibling, which is the foremost one, to the first.
class DecorationItemUI : public BaseUIComp {
  FIELDS(DecorationItemUI)
  // In the clips that build it: until it comes out of the dust, and until it stands completely.
  static constexpr float SECONDS_UNTIL_RISEN = 1.15f, SECONDS_UNTIL_BUILT = 1.4f;
  Ref<Object> plot;                    // the empty ground, before the first step
  std::vector<Ref<Object>> nodes;      // a dot for each step. Its first child is shown when the step is built.
  Ref<Object> nodeLevel;               // the button that builds the next step
  std::vector<Ref<Object>> upgradeFx;  // effects of the building clip
  std::vector<Ref<Object>> items;      // the item after each step
  Ref<ClipPlayer> animation;
  Ref<Label> textNumber;  // the price

  int Id() const;
  void UpdateLevel();  // Shows the steps that are built, and the price of the next one.
  // Shows the item at this level: with the clip in which it is built, or if `isEndFrame`, as it stands after that.
  void PlayAnim(int level, bool isEndFrame);
  int GetRequireHammer() const;
  Task<> OnUpgradeClicked();
  void HideFx();
  void OnDisable() override { HideFx(); }
};

// The topmost object in the layout of a town.
class DecorationController : public BaseUIComp {
  FIELDS(DecorationController)
  std::vector<Ref<DecorationItemUI>> items;  // by id
  void Awake() override;
  void Start() override;
  void SetMenuMode();
  void SetEditMode();
};
