// EPath.h: the page of paths in the level editor.
#pragma once
#include "tools/editor/RecordList.h"

class BallRow;
struct PathInfo;

// EPathArea: all paths of the level.
class EPathArea : public RecordView {
  FIELDS(EPathArea)
  Ref<RecordView> path;
  Ref<Object> missing;  // Tells the designer that the level has no file of its own yet, or none that can be read.

 protected:
  void Show() override;
};

// EPath: one path: its length and its balls. A path can have a fixed chain, or patterns. Only without both does the game use the
// "other" lists: colors to draw from, and groups in the middle of the chain.
class EPath : public RecordView {
  FIELDS(EPath)
  Ref<Label> title, length;
  Ref<Object> others;   // The lists that the game uses only without a fixed chain and without patterns.
  Ref<Object> waiting;  // Tells the designer that these lists hold balls which the game doesn't use.
  Ref<BallRow> center;  // The template for a group in the middle of the chain.

 protected:
  void Show() override;

 private:
  void NameLists(const std::string& pathName);
  void ShowCenterGroups(const PathInfo& path, const std::string& pathName);
  void ShowOthers(const PathInfo& path);
};

// EPathPatternManager: the patterns that a path uses.
class EPathPatternManager : public RecordList {
  FIELDS(EPathPatternManager)
  void OnAdd() override;
};
