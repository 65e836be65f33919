// ETargetItem.h: one target of the level: its kind, and what exactly the player has to collect or to beat.
#pragma once
#include "tools/editor/RecordList.h"

class Dropdown;
class RecordBox;
enum class BallStyle : int;
struct LevelTargetInfo;

class ETargetItem : public RecordRow {
  FIELDS(ETargetItem)
  Ref<RecordBox> kind;
  Ref<Dropdown> subTarget;  // What the player has to collect, or which boss to beat.
  void Awake() override;

 protected:
  void Show() override;

 private:
  // Offers all that the player can collect or beat in a target of this kind.
  void UpdateSubTargetDropDown();
  BallStyle FirstChoice(const LevelTargetInfo& target, BallStyle before) const;
  void OnKind();  // The designer has chosen another kind of target.
  void OnSubTarget(int option);
  std::vector<BallStyle> styles;  // What the options of `subTarget` stand for.
};
