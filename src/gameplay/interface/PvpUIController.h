// PvpUIController.h: the bar over a match: both players, what each still has to collect, how far they are, and the clock
// between them. Who is ahead wears the crown.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ClipPlayer;
class Image;
class Label;
class TargetViewer_Collect;

class PvpUIController : public BaseUIComp {
  FIELDS(PvpUIController)
  Ref<AvatarItem> playerAvatarItem, opponentAvatarItem;
  Ref<Label> playerNameText, opponentNameText;
  Ref<TargetViewer_Collect> targetViewerCollect, opponentTargetViewerCollect;
  Ref<Image> playerProgress, opponentProgress;  // they grow towards each other
  Ref<Object> playerCrown, opponentCrown;
  Ref<Object> objPvpPlayer;

  void OnLevelLoaded();

  void OnEnable() override;

 private:
  void ShowProgress();
};

class PvpTimeViewer : public Component {
  FIELDS(PvpTimeViewer)
  Ref<Label> textTimeViewer;
  Ref<ClipPlayer> clockAnimation;  // "ClockIdle" and "Timer"
  Ref<Label> callText;             // over the board: "Go!" and the last seconds

  void OnLevelLoaded();
  void OnPvpTimeChange();
  void PlayClockAnimation(const std::string& name);

  void OnEnable() override;
  void OnDisable() override;  // a match that is left takes its call along

 private:
  void ShowTime();
  void Call();
  bool isClockRun = false;
};
