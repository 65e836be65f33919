// EPatternItem.h: the runs of balls that several levels share, each in a file of its own. Their changes have no way back; they are
// written by Save, and at the latest when the page is left.
#pragma once
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/BallRow.h"

class EPatternItem : public BallRow {
  FIELDS(EPatternItem)
  Ref<Object> changedMark;
  PatternConfig config;

  void Load(int id);
  void OnSave();
  ValuePlace Value() const override { return {&TypeOf<std::vector<FixedBallInfo>>(), const_cast<std::vector<FixedBallInfo>*>(&config.ballList)}; }
  void OnDisable() override;
  void OnApplicationQuit() override { OnDisable(); }

 protected:
  void Show() override;
  void BeforeChange() override;

 private:
  bool isChanged = false;
};

// All that lie in the folder.
class EPatternArea : public RecordView {
  FIELDS(EPatternArea)
  Ref<EPatternItem> pattern;
  void OnEnable() override;
};
