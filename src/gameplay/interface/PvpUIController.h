// PvpUIController.h: the bar over a match: both players, what each still has to collect, and the clock between them.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ClipPlayer;
class Label;
class TargetViewer_Collect;

class PvpUIController : public BaseUIComp {
  FIELDS(PvpUIController)
  Ref<AvatarItem> playerAvatarItem, opponentAvatarItem;
  Ref<Label> playerNameText, opponentNameText;
  Ref<TargetViewer_Collect> targetViewerCollect, opponentTargetViewerCollect;
  Ref<Object> objPvpPlayer;

  void OnLevelLoaded();

  void OnEnable() override;
  void OnDisable() override;
};

class PvpTimeViewer : public Component {
  FIELDS(PvpTimeViewer)
  Ref<Label> textTimeViewer;
  Ref<ClipPlayer> clockAnimation;  // "ClockIdle" and "Timer"

  void OnLevelLoaded();
  void OnPvpTimeChange();
  void PlayClockAnimation(const std::string& name);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowTime();
  bool isClockRun = false;
};
