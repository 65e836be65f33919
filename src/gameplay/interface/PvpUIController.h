// PvpUIController.h: the bar over a match. It shows both players, what each still has to collect, and the clock between
// them. The player who is ahead wears a crown.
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
  Ref<Image> playerProgress, opponentProgress;  // two bars that grow toward each other
  Ref<Object> playerCrown, opponentCrown;
  Ref<Object> objPvpPlayer;  // the whole bar. Only matches show it.

  void OnLevelLoaded();

  void OnEnable() override;

 private:
  void ShowProgress();
};

// PvpTimeViewer: the clock of a match.
class PvpTimeViewer : public Component {
  FIELDS(PvpTimeViewer)
  Ref<Label> textTimeViewer;
  Ref<ClipPlayer> clockAnimation;  // has the clips "ClockIdle" and "Timer"
  Ref<Label> callText;  // large words over the level: "Go!" and the last seconds

  void OnLevelLoaded();
  void OnPvpTimeChange();
  void PlayClockAnimation(const std::string& name);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowTime();
  void Call();  // shows `callText`
  bool isClockRun = false;
};
