// EPatternItem.h: a pattern in the level editor. Patterns are rows of balls that several levels use, and each has a file of its own.
// Saving the level doesn't save them.
#pragma once
#include "level/config/LevelConfig.h"
#include "tools/ballrows/BallRow.h"
#include "tools/levelfiles/EditedFile.h"

class EPatternItem : public BallRow {
  FIELDS(EPatternItem)
  Ref<Object> changedMark;
  PatternConfig config;

  struct Loaded {
    bool hasOlderChanges = false;  // An earlier run of the editor left unsaved changes of this pattern. Undo brings them back.
    std::string problem;  // See DesignFile::Content.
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
  void KeepUndoStep() override;

 private:
  void Write(Action<> then);
  EditedFile<PatternConfig> edited{config};
};
