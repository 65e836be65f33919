// AvatarLevelItem.h: the player's picture on the level map. It stands at the next level, and hops there once that has changed.
// The map is drawn as far as it has come.
//
// Cells of the map come and go as one scrolls; it follows the one that holds its level.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class Label;
class LevelItem;
class ListView;
struct AvatarConfigItem;

class AvatarLevelItem : public BaseUIComp {
  FIELDS(AvatarLevelItem)
  Ref<AvatarItem> avatar;
  float jumpPower = 110, jumpTime = 0.3f;  // onto a level; it hops lower and faster on its way there
  Ref<Object> title;                       // the greatest level that he had a gift for
  Ref<Label> titleText;

  int Level() const { return backupMaxLevel; }  // from 0; -1 before it has stood anywhere
  void SetLevel(int level) { backupMaxLevel = level; }  // it stands there as soon as the cells are told
  void Stand(LevelItem* item);
  // On its way to the level whose child it is: onto a ball, which lies here in the world; onto the level.
  Tween HopOnBall(Vec2 place);
  Tween HopOnLevel();

  void Awake() override;
  void UpdateAvatar(const AvatarConfigItem& avatarConfig);
  void UpdateTitle();

 private:
  void OnCellsChanged(ListView* levels);
  int backupMaxLevel = -1;
};
