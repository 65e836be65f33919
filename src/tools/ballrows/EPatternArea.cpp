// EPatternArea.cpp: shows all patterns of the designer's folder, and asks before unsaved ones are left.
#include "tools/ballrows/EPatternArea.h"

#include "engine/core/Text.h"
#include "tools/ballrows/EPatternItem.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"

FIELDS_OF(EPatternArea, pattern)
METHODS_OF(EPatternArea, OnNew)

void EPatternArea::OnEnable() {
  BallRow::ClearSelected();  // The row that was pressed last lies on the other page.
  ids = LevelFiles::PatternIds();
  // Patterns left with unsaved changes may be missing among the folder's own. Each is added once,
  // and sorting follows so that they don't all stand at the end.
  for (int id : LevelFiles::LeftPatternIds())
    if (!std::ranges::count(ids, id)) ids.push_back(id);
  std::ranges::sort(ids);
  std::vector<Object*> rows = ShowCopies(pattern->object, ids.size());
  std::string left, damaged;
  for (size_t i = 0; i < ids.size(); i++) {
    // Row i shows pattern ids[i], so both lists must keep the same order and length.
    const EPatternItem::Loaded loaded = rows[i]->Get<EPatternItem>()->Load(ids[i]);
    if (loaded.hasOlderChanges) left += (left.empty() ? "" : ", ") + std::to_string(ids[i]);
    // A later problem replaces an earlier one, so one damaged pattern is named at most. Its
    // warning takes the place of the message about unsaved changes.
    if (!loaded.problem.empty()) damaged = loaded.problem;
  }
  if (!damaged.empty()) Editor().Warn(damaged);
  else if (!left.empty())
    Editor().Tell("Left with changes that are not saved: patterns " + left + ". Press one, and Undo brings them back");
}

// The number must be free among the game's patterns, too: otherwise the new pattern would replace the game's in all levels of
// this folder.
void EPatternArea::OnNew() {
  // Takes the lowest number from 1 that neither this area nor the game uses: with 1, 2 and 4
  // taken, the new pattern is 3.
  std::vector<int> taken = ids;
  for (const PatternConfig& pattern : LevelFiles::Patterns()) taken.push_back(pattern.id);
  int id = 1;
  while (std::ranges::count(taken, id)) id++;
  // Appended and not sorted in, so that the last row is the new one. The next OnEnable sorts the
  // numbers again.
  ids.push_back(id);
  Object* row = ShowCopies(pattern->object, ids.size()).back();
  row->SetSiblingIndex(pattern->object->SiblingIndex() + 1);  // Above the others, where the designer sees it.
  auto* made = row->Get<EPatternItem>();
  made->Load(id);
  made->Focus();
  Editor().Tell(Text::Format("Pattern {0} is new: Save writes it, and paths can choose it", id));
}

std::vector<EPatternItem*> EPatternArea::Patterns() const {
  std::vector<EPatternItem*> shown;
  // Hidden items are left out. While the whole area is hidden the result is therefore empty, and
  // so is that of Changed.
  for (Object* row : object->Children())
    if (auto* item = row->Get<EPatternItem>(); item && item->ActiveInTree()) shown.push_back(item);
  return shown;
}

std::vector<EPatternItem*> EPatternArea::Changed() const {
  std::vector<EPatternItem*> changed = Patterns();
  std::erase_if(changed, [](const EPatternItem* item) { return !item->IsChanged(); });
  return changed;
}

void EPatternArea::Guard() const {
  for (const EPatternItem* item : Patterns()) item->Guard();
}

void EPatternArea::Save(Action<> then) {
  std::vector<EPatternItem*> changed = Changed();
  if (changed.empty()) then();
  else changed[0]->Save(Do(this, [this, then] { Save(then); }));
}

void EPatternArea::Leave(const std::string& what, Action<> go) {
  std::vector<EPatternItem*> changed = Changed();
  // With nothing to lose, it goes on at once and asks no question.
  if (changed.empty()) return go();
  std::string names;
  for (EPatternItem* item : changed) names += (names.empty() ? "" : ", ") + std::to_string(item->config.id);
  Action<> forget = Do(this, [this, go] {
    // Asks for the changed patterns anew when the designer answers, as the list from above may be
    // out of date by then.
    for (EPatternItem* item : Changed()) item->Forget();
    go();
  });
  // Save runs `go` only after the last pattern is saved, and the second answer runs it after the
  // changes are forgotten. Cancel doesn't run it at all.
  Editor().question->Ask(Text::Format(changed.size() > 1 ? "Patterns {0} have changes that are not saved."
                                                         : "Pattern {0} has changes that are not saved.",
                                      names),
                         {{"Save", Do(this, [this, go] { Save(go); })},
                          {what + " without saving", forget},
                          {"Cancel", Do(&Editor(), [] { Editor().OnLevelLoaded(); })}});
}
