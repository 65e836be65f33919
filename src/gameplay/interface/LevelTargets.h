// LevelTargets.h: what a level asks for: one picture with a number for each thing.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/session/LevelConfig.h"

class Image;
class Label;

class TargetCollectItem : public Component {
  FIELDS(TargetCollectItem)
  Ref<Image> imgIcon;
  Ref<Label> textAmount;
  Ref<Object> checkObject;   // done
  Ref<Object> effectObject;  // as it is done
  LevelTargetInfo info;

  void SetData(const LevelTargetInfo& target);
  void SetAmountText(const std::string& text);
  // Shows the mark instead of the number.
  void ShowCheck(bool hasShowEffect, float delay);
  bool IsChecked() const { return isChecked; }

 private:
  Routine CRShowCheck(bool hasShowEffect, float delay);
  bool isChecked = false;
};

// ShowTargetCollect: all targets of a level in a row, for the card before it and its opening.
class ShowTargetCollect : public Component {
  FIELDS(ShowTargetCollect)
  std::vector<Ref<TargetCollectItem>> targetCollectItems;
  Ref<Label> targetText;  // the same in words; without it there is a word in place of a number

  void SetData(const LevelConfig& level);
};
