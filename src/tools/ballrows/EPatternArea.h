// EPatternArea.h: the page of patterns in the level editor. It has a row for each pattern of the designer's folder. The editor asks
// before the designer leaves the page with unsaved changes.
#pragma once
#include "tools/editor/RecordView.h"

class EPatternItem;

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
  std::vector<int> ids;  // The numbers of the patterns that are shown.
};
