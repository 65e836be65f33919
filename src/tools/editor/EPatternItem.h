// EPatternItem.h: the runs of balls that several levels share, each in a file of its own. They are written by
// their own Save buttons alone, and the editor asks before their page is left with changes.
#pragma once
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/BallRow.h"
#include "tools/editor/Snapshots.h"

class Dropdown;

class EPatternItem : public BallRow {
  FIELDS(EPatternItem)
  Ref<Object> changedMark;
  PatternConfig config;

  // True when it was left with changes that are not saved: they are a step back.
  bool Load(int id, std::string& problem);
  void OnSave() { Save(); }
  void Save(Action<> then = {});  // also after a question
  void Forget();                  // all that is not saved
  bool IsChanged() const;
  ValuePlace Value() const override {
    return {&TypeOf<std::vector<FixedBallInfo>>(), const_cast<std::vector<FixedBallInfo>*>(&config.ballList)};
  }

  // The one that was pressed last, while its page is shown.
  static EPatternItem* Current() { return dynamic_cast<EPatternItem*>(Focused()); }
  Snapshots& Steps() const { return Snapshots::Of(file); }
  void Undo() { TakeBack(Steps().Undo(config)); }
  void Redo() { TakeBack(Steps().Redo(config)); }

 protected:
  void Show() override;
  void BeforeChange() override;

 private:
  void TakeBack(bool found);
  void Write(Action<> then);
  std::string file, savedText;  // the designer may choose another folder meanwhile
};

// All that lie in the folder.
class EPatternArea : public RecordView {
  FIELDS(EPatternArea)
  Ref<EPatternItem> pattern;
  void OnEnable() override;
  void OnNew();  // an empty one, under the next free number
  bool IsChanged() const { return !Changed().empty(); }
  // Does it at once, or after asking what shall become of changes that are not saved.
  void Leave(const std::string& what, Action<> go);

 private:
  std::vector<EPatternItem*> Changed() const;
  void Save(Action<> then);  // one after the other: each may ask
  std::vector<int> ids;  // of those that are shown
};

// Which one an entry of a path takes.
class EPatternChoice : public RecordView {
  FIELDS(EPatternChoice)
  Ref<Dropdown> dropdown;
  void Awake() override;

 protected:
  void Show() override;

 private:
  void OnChosen(int option);
  std::vector<int> ids;
};
