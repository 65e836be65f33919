// EPatternItem.cpp: reads, changes and saves one pattern.
#include "tools/ballrows/EPatternItem.h"

#include "engine/core/Text.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"

FIELDS_OF(EPatternItem, changedMark)
METHODS_OF(EPatternItem, OnSave)

EPatternItem::Loaded EPatternItem::Load(int id) {
  DesignFile::Content<PatternConfig> file = LevelFiles::OpenPattern(id);
  config = file.record.value_or(PatternConfig());
  config.id = id;
  const std::string unsavedChanges = edited.Opened(LevelFiles::PatternPath(id));
  Refresh();
  return {.hasOlderChanges = !unsavedChanges.empty(), .problem = file.problem};
}

void EPatternItem::Show() {
  name = "Pattern " + std::to_string(config.id);
  changedMark->SetActive(IsChanged());
  BallRow::Show();
}

void EPatternItem::KeepUndoStep() {
  edited.Keep();
  Editor().Tell("");
  Editor().Changed();
}

void EPatternItem::Undo() {
  if (edited.Undo()) Editor().Changed();
}
void EPatternItem::Redo() {
  if (edited.Redo()) Editor().Changed();
}

void EPatternItem::Save(Action<> then) {
  Action<> write = Do(this, [this, then] { Write(then); });
  Action<> stay = Do(&Editor(), [] { Editor().OnLevelLoaded(); });
  Editor().question->AskToReplace(edited.Path(), write, stay);
}

void EPatternItem::Forget() {
  edited.Forget();
  Show();
}

void EPatternItem::Write(Action<> then) {
  const std::string failure = edited.SaveInto(edited.Path());
  if (!failure.empty()) {
    Editor().OnLevelLoaded();  // The editor stays with this level, but its bar may show the number of the next one already.
    return Editor().Warn(failure);
  }
  Editor().Tell(Text::Format("Saved pattern {0}", config.id));
  Show();
  then();
}
