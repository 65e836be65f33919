// EPath.cpp: shows the paths of a level with their balls.
#include "tools/editor/EPath.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "level/config/LevelPaths.h"
#include "tools/ballrows/BallRow.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"

FIELDS_OF(EPathArea, path, missing)
FIELDS_OF(EPath, title, length, others, waiting, center)
FIELDS_OF(EPathPatternManager)

void EPathArea::Show() {
  const LevelEditorUI& editor = Editor();
  const int levelIndex = LevelEditorUI::LevelIndex();
  ShowCopies(path->object, editor.ShowsPaths() ? editor.levelConfig.pathInfos.size() : 0);

  const bool playsFileOfAnother = editor.ShowsPaths() && !editor.IsChanged() && !LevelFiles::OwnsFile(levelIndex);
  const bool isUnreadable = !editor.ShowsPaths() && Files::Exists(LevelFiles::PathOf(levelIndex));
  missing->SetActive(playsFileOfAnother || !editor.ShowsPaths());
  std::string message = "There is no file for this level yet.\nSave makes it, as a copy of the level that was open before.";
  if (playsFileOfAnother) message = LevelFiles::DescribeSharedFile(levelIndex) + "\nSave gives it a copy of its own.";
  else if (isUnreadable) message = "The file of this level can't be read.\nSave asks before anything takes its place.";
  missing->GetInChildren<Label>(true)->SetText(message);
}

// ---- One path

void EPath::Show() {
  const PathInfo* path = As<PathInfo>();
  if (!path) return;
  const std::string name = "Path " + std::to_string(Text::ToInt(place).value_or(0) + 1);
  title->SetText(name);
  length->SetText(Text::Format("Path Length = {0:0.0}", LevelPaths::LengthOf(*path)));
  NameLists(name);
  ShowCenterGroups(*path, name);
  ShowOthers(*path);
}

// Each list of balls is titled with the path and the name of its field.
void EPath::NameLists(const std::string& pathName) {
  for (BallRow* row : object->GetAllInChildren<BallRow>(true)) {
    const bool isOfPathItself = row->object->Parent()->GetInParents<RecordView>() == this;  // Not one of a pattern.
    if (isOfPathItself && row->place.starts_with("fixedBall")) row->name = pathName + " - " + row->place;
  }
}

void EPath::ShowCenterGroups(const PathInfo& path, const std::string& pathName) {
  const std::vector<Object*> rows = ShowCopies(center->object, path.centerFixedBallInfos.size());
  for (size_t group = 0; group < rows.size(); group++) {
    auto* balls = rows[group]->Get<BallRow>();
    balls->place = Text::Format("centerFixedBallInfos.{0}.fixedBallInfos", group);
    balls->name = Text::Format("{0} - centerFixedBallInfos {1}", pathName, group + 1);
  }
}

// With a fixed chain, the other lists are hidden if they are empty. Those with balls stay visible, although the game doesn't use
// them, so that the designer can still see and remove these balls.
void EPath::ShowOthers(const PathInfo& path) {
  const bool hasChain = !path.fixedBalls.empty();
  bool hasBalls = false;
  std::vector<BallRow*> rows = others->GetAllInChildren<BallRow>(true);
  std::erase(rows, center.Get());  // This is only a template.
  for (BallRow* row : rows) {
    const bool isCenterGroup = row->object->Parent() == center->object->Parent();
    if (isCenterGroup && !row->object->ActiveSelf()) continue;  // A spare copy: the path has fewer groups.
    if (row->Count() > 0) hasBalls = true;
    row->SetActive(!hasChain || row->Count() > 0);
  }
  others->SetActive(!hasChain || hasBalls);
  waiting->SetActive(hasBalls && (hasChain || !path.patternInfo.patternIds.empty()));
}

// ---- The patterns of a path

// The first pattern of a path also sets how many balls the chain has. Without a number it never ends, and then the player can't
// reach some targets.
void EPathPatternManager::OnAdd() {
  constexpr int USUAL_BALL_COUNT = 50;
  RecordList::OnAdd();
  auto* path = object->Parent()->GetInParents<RecordView>()->As<PathInfo>();
  if (path && path->patternInfo.patternIds.size() == 1 && path->patternInfo.maxBall <= 0)
    path->patternInfo.maxBall = USUAL_BALL_COUNT;
}
