// AvatarLevelItem.h: the player's picture on the level map. It stands at the next level, and hops on when the player has won
// one. The way on the map is drawn as far as the picture has come.
//
// The map is a list whose cells come and go as the player scrolls. The picture is always a child of the cell that shows its
// level.
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class Label;
class LevelItem;
class ListView;
struct AvatarConfigItem;

class AvatarLevelItem : public BaseUIComp {
  FIELDS(AvatarLevelItem)
  Ref<AvatarItem> avatar;
  float jumpPower = 110, jumpTime = 0.3f;  // height and seconds of the hop onto a level; on the way there the hops are smaller
  Ref<Object> title;                       // names the highest level with a gift that the player has reached
  Ref<Label> titleText;

  int Level() const { return backupMaxLevel; }          // the index of its level; -1 before it has stood anywhere
  void SetLevel(int level) { backupMaxLevel = level; }  // The picture moves there when the cells of the map change next.
  void Stand(LevelItem* item);
  // The hops to the next level: over the balls that lie on the way, then onto the level, whose cell is the parent already.
  Tween HopOnBall(Vec2 place);  // a place in the world
  Tween HopOnLevel();

  void Awake() override;
  void UpdateAvatar(const AvatarConfigItem& avatarConfig);
  void UpdateTitle();

 private:
  void OnCellsChanged(ListView* levels);
  int backupMaxLevel = -1;
};
