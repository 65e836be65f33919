#include "tools/editor/EPatternItem.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"

FIELDS_OF(EPatternItem, changedMark)
METHODS_OF(EPatternItem, OnSave)
FIELDS_OF(EPatternArea, pattern)

// ---- One pattern

bool EPatternItem::Load(int id) {
  file = LevelFiles::PatternPath(id);
  config = LevelFiles::ReadPattern(id).value_or(PatternConfig());
  config.id = id;
  savedText = Json::Write(config);
  bool wasLeft = Steps().Rescue(config);
  Refresh();
  return wasLeft;
}

bool EPatternItem::IsChanged() const { return !file.empty() && Json::Write(config) != savedText; }

void EPatternItem::Show() {
  name = "Pattern " + std::to_string(config.id);
  bool isChanged = IsChanged();
  changedMark->SetActive(isChanged);
  Steps().Guard(config, isChanged);
  BallRow::Show();
}

void EPatternItem::BeforeChange() {
  Steps().Keep(config);
  LevelEditorUI::I->Tell("");
  LevelEditorUI::I->Changed();
}

void EPatternItem::TakeBack(bool found) {
  if (found) LevelEditorUI::I->Changed();
}

bool EPatternItem::Save() {
  if (!LevelFiles::Save(config, file)) {
    LevelEditorUI::I->Tell("Could not write " + file, true);
    return false;
  }
  savedText = Json::Write(config);
  LevelEditorUI::I->Tell(Text::Format("Saved pattern {0}", config.id));
  Show();
  return true;
}

// ---- Their page

void EPatternArea::OnEnable() {
  std::vector<int> ids;
  for (const std::string& name : Files::List(LevelFiles::PatternFolder()))
    if (auto id = Text::ToInt(name.substr(0, name.rfind('.'))); id && name.ends_with(".txt")) ids.push_back(int(*id));
  std::ranges::sort(ids);
  std::vector<Object*> rows = ShowCopies(pattern->object, ids.size());
  std::string left;
  for (size_t i = 0; i < ids.size(); i++)
    if (rows[i]->Get<EPatternItem>()->Load(ids[i])) left += (left.empty() ? "" : ", ") + std::to_string(ids[i]);
  if (!left.empty())
    LevelEditorUI::I->Tell("Left with changes that are not saved: patterns " + left + ". Press one, and Undo brings them back");
}

std::vector<EPatternItem*> EPatternArea::Changed() const {
  std::vector<EPatternItem*> changed;
  for (Object* row : object->Children())
    if (auto* item = row->Get<EPatternItem>(); item && item->ActiveInTree() && item->IsChanged()) changed.push_back(item);
  return changed;
}

void EPatternArea::Leave(const std::string& what, Action<> go) {
  std::vector<EPatternItem*> changed = Changed();
  if (changed.empty()) return go();
  std::string names;
  for (EPatternItem* item : changed) names += (names.empty() ? "" : ", ") + std::to_string(item->config.id);
  Action<> save = Do(this, [this, go] {
    for (EPatternItem* item : Changed())
      if (!item->Save()) return;
    go();
  });
  LevelEditorUI::I->question->Ask(Text::Format(changed.size() > 1 ? "Patterns {0} have changes that are not saved."
                                                                  : "Pattern {0} has changes that are not saved.",
                                               names),
                                  {{"Save", save}, {what + " without saving", go}, {"Cancel", Do(LevelEditorUI::I, [] {
    LevelEditorUI::I->OnLevelLoaded();
  })}});
}
