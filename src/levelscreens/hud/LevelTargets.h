// LevelTargets.h: shows the goal of a level: a picture with a number for each thing that the player has to collect.
#pragma once
#include "engine/scene/Component.h"
#include "level/config/LevelConfig.h"

class Image;
class Label;

class TargetCollectItem : public Component {
  FIELDS(TargetCollectItem)
  Ref<Image> imgIcon;
  Ref<Label> textAmount;
  Ref<Object> checkObject;  // a mark: the player has collected enough
  Ref<Object> effectObject;  // seen as the mark appears
  LevelTargetInfo info;

  void SetData(const LevelTargetInfo& target);
  void SetAmountText(const std::string& text);  // Without a text, the place of the number is empty.
  void ShowCheck(bool hasShowEffect, float delay);  // The mark takes the place of the number, after so many seconds.
  bool IsChecked() const { return isChecked; }

 private:
  Routine CRShowCheck(bool hasShowEffect, float delay);
  bool isChecked = false;
};

// ShowTargetCollect: the whole goal in a row. The card before a level shows it, and so does the beginning of the level.
class ShowTargetCollect : public Component {
  FIELDS(ShowTargetCollect)
  std::vector<Ref<TargetCollectItem>> targetCollectItems;
  Ref<Label> targetText;  // the goal in a sentence. Layouts without it have a single word below the picture.

  void SetData(const LevelConfig& level);
};
