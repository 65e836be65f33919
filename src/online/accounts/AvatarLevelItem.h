// AvatarLevelItem.h: the player's picture on the level map. It stands at the next level, and jumps there once that has changed.
//
// Cells of the map come and go as one scrolls; it follows the one that holds its level.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ListView;
struct AvatarConfigItem;

class AvatarLevelItem : public BaseUIComp {
  FIELDS(AvatarLevelItem)
  Ref<AvatarItem> avatar;
  float jumpPower = 160, jumpTime = 0.55f;

  void Awake() override;
  void OnDestroy() override;
  void UpdateAvatar(const AvatarConfigItem& avatarConfig);

 private:
  void OnCellsChanged(ListView* levels);
  void Stand();
  Tween jump;
  int _backupMaxLevel = -1;  // where it stood last; the first time it does not jump
};
