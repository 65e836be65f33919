// EPatternItem.h: the page of patterns in the level editor. A pattern is a row of balls that several levels use, and has a file
// of its own. Saving the level doesn't save patterns: each has its own Save button, and the editor asks before the designer
// leaves the page with unsaved changes.
#pragma once
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/BallRow.h"
#include "tools/editor/EditedFile.h"

class Dropdown;

// EPatternItem: one pattern, as a row of balls that can be saved.
class EPatternItem : public BallRow {
  FIELDS(EPatternItem)
  Ref<Object> changedMark;
  PatternConfig config;

  struct Loaded {
    bool wasLeft = false;  // An earlier run of the editor left unsaved changes of this pattern. Undo brings them back.
    std::string problem;   // See DesignFile::Content.
  };
  Loaded Load(int id);  // Reads the pattern from its file. A new one has none yet.
  void OnSave() { Save(); }
  void Save(Action<> then = {});  // May ask first whether to replace what others have written. `then` follows once it is saved.
  void Forget();  // Gives up all changes that are not saved.
  void Guard() const { edited.Guard(); }  // Keeps unsaved changes on the disk, in case the program crashes.
  bool IsChanged() const { return edited.IsChanged(); }
  ValuePlace Value() override { return {&TypeOf<std::vector<FixedBallInfo>>(), &config.ballList}; }

  // The pattern that was pressed last. None while the page of patterns is hidden.
  static EPatternItem* Current() { return dynamic_cast<EPatternItem*>(Focused()); }
  void Undo();
  void Redo();
  bool CanUndo() const { return edited.CanUndo(); }
  bool CanRedo() const { return edited.CanRedo(); }

 protected:
  void Show() override;
  void BeforeChange() override;

 private:
  void Write(Action<> then);
  EditedFile<PatternConfig> edited{config};
};

// EPatternArea: the page with all patterns of the designer's folder.
class EPatternArea : public RecordView {
  FIELDS(EPatternArea)
  Ref<EPatternItem> pattern;  // The template of the rows.
  void OnEnable() override;
  void OnNew();  // Adds an empty pattern with the next free number.
  bool IsChanged() const { return !Changed().empty(); }
  void Guard() const;  // See EPatternItem.
  // Calls `go` at once if all patterns are saved, or else after the designer has said what to do with the changes.
  void Leave(const std::string& what, Action<> go);

 private:
  std::vector<EPatternItem*> Patterns() const;  // All that are shown.
  std::vector<EPatternItem*> Changed() const;
  void Save(Action<> then);  // Saves all changed patterns one after the other, since each may ask a question.
  std::vector<int> ids;      // The numbers of the patterns that are shown.
};

// EPatternChoice: chooses the pattern that a path of the level uses.
class EPatternChoice : public RecordView {
  FIELDS(EPatternChoice)
  Ref<Dropdown> dropdown;
  void Awake() override;

 protected:
  void Show() override;

 private:
  void OnChosen(int option);
  std::vector<int> ids;  // The patterns' numbers, in the order of the options.
};
