#include "tools/editor/EPatternItem.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"

FIELDS_OF(EPatternItem, changedMark)
METHODS_OF(EPatternItem, OnSave)
FIELDS_OF(EPatternArea, pattern)

void EPatternItem::Load(int id) {
  config = LevelFiles::ReadPattern(id).value_or(PatternConfig());
  config.id = id;
  isChanged = false;
  Refresh();
}

void EPatternItem::Show() {
  name = "Pattern " + std::to_string(config.id);
  changedMark->SetActive(isChanged);
  BallRow::Show();
}

void EPatternItem::BeforeChange() {
  isChanged = true;
  LevelEditorUI::I->Changed();
}

void EPatternItem::OnSave() {
  if (!LevelFiles::Save(config)) return LevelEditorUI::I->Tell("Could not write " + LevelFiles::PatternPath(config.id), true);
  isChanged = false;
  LevelEditorUI::I->Tell(Text::Format("Saved pattern {0}", config.id));
  Show();
}

void EPatternItem::OnDisable() {
  if (std::exchange(isChanged, false)) LevelFiles::Save(config);
}

void EPatternArea::OnEnable() {
  std::vector<int> ids;
  for (const std::string& file : Files::List(LevelFiles::PatternFolder()))
    if (auto id = Text::ToInt(file.substr(0, file.rfind('.'))); id && file.ends_with(".txt")) ids.push_back(int(*id));
  std::ranges::sort(ids);
  std::vector<Object*> rows = ShowCopies(pattern->object, ids.size());
  for (size_t i = 0; i < ids.size(); i++) rows[i]->Get<EPatternItem>()->Load(ids[i]);
}
