// PvpUIController.h: the bar over a match. It shows both players, what each still has to collect, and the clock between
// them. The player who is ahead wears a crown.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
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
