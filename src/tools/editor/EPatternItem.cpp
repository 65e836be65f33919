// EPatternItem.cpp: edits patterns, and lets a path choose one of them.
#include "tools/editor/EPatternItem.h"

#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "tools/editor/BallPalette.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"

// Turns each pattern's file into a row that can be edited, undone and saved, and tells saved from
// unsaved by comparing JSON. Load and Write record the saved text, and IsChanged holds the present
// balls against it. The page of patterns builds one row per number and saves through a chain of
// callbacks, because each save may have to wait for an answer. The choice for a path writes only a
// pattern's number into the level, so its list of numbers must stay parallel to the dropdown's
// options.
FIELDS_OF(EPatternItem, changedMark)
METHODS_OF(EPatternItem, OnSave)
FIELDS_OF(EPatternArea, pattern)
METHODS_OF(EPatternArea, OnNew)
FIELDS_OF(EPatternChoice, dropdown)

// ---- One pattern

bool EPatternItem::Load(int id, std::string& problem) {
  file = LevelFiles::PatternPath(id);
  config = LevelFiles::OpenPattern(id, problem).value_or(PatternConfig());
  // Set before savedText is taken, so that the number alone never makes the pattern look changed.
  config.id = id;
  // Taken from config and not from the file's own text, so that another layout of the same JSON
  // doesn't count as a change.
  savedText = Json::Write(config);
  bool wasLeft = !Steps().Rescue(config).empty();
  Refresh();
  return wasLeft;
}

// An item that was never loaded has no file and can't count as changed. Undoing back to the saved
// state makes a pattern unchanged again, since only the content is compared.
bool EPatternItem::IsChanged() const { return !file.empty() && Json::Write(config) != savedText; }

void EPatternItem::Show() {
  name = "Pattern " + std::to_string(config.id);
  // Worked out once for both the mark and Guard, as it writes the whole pattern as JSON.
  bool isChanged = IsChanged();
  changedMark->SetActive(isChanged);
  Steps().Guard(config, isChanged);
  BallRow::Show();
}

// Runs while config still holds the old balls: this is the state that Undo returns to.
void EPatternItem::BeforeChange() {
  Steps().Keep(config);
  LevelEditorUI::I->Tell("");
  LevelEditorUI::I->Changed();
}

void EPatternItem::Undo() {
  if (Steps().Undo(config)) LevelEditorUI::I->Changed();
}
void EPatternItem::Redo() {
  if (Steps().Redo(config)) LevelEditorUI::I->Changed();
}

// `then` follows only a successful write. After Cancel or a failure it is dropped, which also ends
// a chain of saves.
void EPatternItem::Save(Action<> then) {
  Action<> write = Do(this, [this, then] { Write(then); });
  Action<> stay = Do(&Editor(), [] { Editor().OnLevelLoaded(); });
  Editor().question->AskToReplace(file, write, stay);
}

// Goes back to the state of the last load or save, from memory and without reading the file.
void EPatternItem::Forget() {
  Steps().Forget(config);
  config = Json::ReadNew<PatternConfig>(savedText);
  Show();
}

void EPatternItem::Write(Action<> then) {
  // After a failure savedText stays as it was, so the pattern still counts as changed.
  const std::string failure = LevelFiles::Save(config, file);
  if (!failure.empty()) {
    Editor().OnLevelLoaded();  // The editor stays with this level, but its bar may show the number of the next one already.
    return Editor().Tell(failure, true);
  }
  // Must come before Show and `then`: the mark would stay, and EPatternArea::Save would pick this
  // same pattern again and never reach the end.
  savedText = Json::Write(config);
  Editor().Tell(Text::Format("Saved pattern {0}", config.id));
  Show();
  then();
}

// ---- The page of patterns

void EPatternArea::OnEnable() {
  BallRow::ClearSelected();  // The row that was pressed last lies on the other page.
  ids = LevelFiles::PatternIds();
  // Patterns with left changes need a row even if they are not in the first list, or nobody could
  // press Undo there. A number that is in both lists must get only one row, as two would edit the
  // same file.
  for (int id : LevelFiles::LeftPatternIds())
    if (!std::ranges::count(ids, id)) ids.push_back(id);
  std::ranges::sort(ids);
  std::vector<Object*> rows = ShowCopies(pattern->object, ids.size());
  std::string left, damaged;
  for (size_t i = 0; i < ids.size(); i++) {
    std::string problem;
    if (rows[i]->Get<EPatternItem>()->Load(ids[i], problem)) left += (left.empty() ? "" : ", ") + std::to_string(ids[i]);
    if (!problem.empty()) damaged = problem;
  }
  // One message is shown at most, and a file with a problem matters more than left changes. Of
  // several problems the last one is told.
  if (!damaged.empty()) LevelEditorUI::I->Tell(damaged, true);
  else if (!left.empty())
    LevelEditorUI::I->Tell("Left with changes that are not saved: patterns " + left + ". Press one, and Undo brings them back");
}

// The number must be free among the game's patterns, too: otherwise the new pattern would replace the game's in all levels of
// this folder.
void EPatternArea::OnNew() {
  std::vector<int> taken = ids;
  for (const PatternConfig& pattern : LevelFiles::Patterns()) taken.push_back(pattern.id);
  // Takes the lowest gap: with 1, 2 and 4 taken, the new pattern gets 3.
  int id = 1;
  while (std::ranges::count(taken, id)) id++;
  ids.push_back(id);
  Object* row = ShowCopies(pattern->object, ids.size()).back();
  row->SetSiblingIndex(pattern->object->SiblingIndex() + 1);  // Above the others, where the designer sees it.
  auto* made = row->Get<EPatternItem>();
  std::string ignoredProblem;  // A new pattern has no file yet.
  // Records the empty pattern as the saved text, so a new pattern that nobody has touched doesn't
  // count as changed.
  made->Load(id, ignoredProblem);
  made->Focus();
  LevelEditorUI::I->Tell(Text::Format("Pattern {0} is new: Save writes it, and paths can choose it", id));
}

// Looks only at rows that are active in the tree, which leaves out hidden copies and, while the
// page is hidden, all of them.
std::vector<EPatternItem*> EPatternArea::Changed() const {
  std::vector<EPatternItem*> changed;
  for (Object* row : object->Children())
    if (auto* item = row->Get<EPatternItem>(); item && item->ActiveInTree() && item->IsChanged()) changed.push_back(item);
  return changed;
}

// Looks for changed patterns anew in each round. With 3 and 7 changed, it saves 3, finds only 7
// and saves it, then finds none and calls `then`.
void EPatternArea::Save(Action<> then) {
  std::vector<EPatternItem*> changed = Changed();
  if (changed.empty()) then();
  else changed[0]->Save(Do(this, [this, then] { Save(then); }));
}

void EPatternArea::Leave(const std::string& what, Action<> go) {
  std::vector<EPatternItem*> changed = Changed();
  if (changed.empty()) return go();
  std::string names;
  for (EPatternItem* item : changed) names += (names.empty() ? "" : ", ") + std::to_string(item->config.id);
  // Asks for the changed patterns again when the answer comes, instead of keeping the pointers
  // from the time of the question.
  Action<> forget = Do(this, [this, go] {
    for (EPatternItem* item : Changed()) item->Forget();
    go();
  });
  // Cancel must stay last, because Escape gives the last answer.
  LevelEditorUI::I->question->Ask(Text::Format(changed.size() > 1 ? "Patterns {0} have changes that are not saved."
                                                                  : "Pattern {0} has changes that are not saved.",
                                               names),
                                  {{"Save", Do(this, [this, go] { Save(go); })},
                                   {what + " without saving", forget},
                                   {"Cancel", Do(LevelEditorUI::I, [] { LevelEditorUI::I->OnLevelLoaded(); })}});
}

// ---- The choice of one

void EPatternChoice::Awake() { dropdown->onChanged.Add(this, &EPatternChoice::OnChosen); }

void EPatternChoice::Show() {
  const int* chosen = As<int>();
  if (!chosen) return;
  const BallPalette& palette = *LevelEditorUI::I->palette;
  std::vector<std::string> names;
  ids.clear();
  dropdown->icons.clear();
  auto add = [&](const PatternConfig& pattern) {
    ids.push_back(pattern.id);
    names.push_back(std::to_string(pattern.id));
    const std::vector<FixedBallInfo>& balls = pattern.ballList;
    // The last ball of the row stands for the pattern; one without balls gets the unknown icon.
    dropdown->icons.push_back(balls.empty() ? palette.unknown : palette.IconOf(balls.back().style, balls.back().clearStyle));
  };
  for (const PatternConfig& pattern : LevelFiles::Patterns()) add(pattern);
  // A number without a pattern is still offered, so the search below always finds it. With
  // patterns 1 and 4 and the choice 9, the options are 1, 4, 9 and the index is 2.
  if (!std::ranges::count(ids, *chosen)) add({.id = *chosen});
  dropdown->SetOptions(std::move(names), int(std::ranges::find(ids, *chosen) - ids.begin()));
}

void EPatternChoice::OnChosen(int option) {
  // Comes before the change, so that the backup holds the old choice.
  LevelEditorUI::I->BackupData();
  if (int* chosen = As<int>()) *chosen = ids.at(size_t(option));
}
