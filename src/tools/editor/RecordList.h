// RecordList.h: shows a list of the level, such as its targets, with a row for each entry. The designer can add and delete rows.
// What a row holds is up to its layout: RecordBoxes for single values, for example.
#pragma once
#include "tools/editor/RecordView.h"

class Label;

class RecordRow : public RecordView {
  FIELDS(RecordRow)
  Ref<Label> number;  // Shows the place in the list, from 1.
  void OnDelete();

 protected:
  void Show() override;
};

class RecordList : public RecordView {
  FIELDS(RecordList)
  Ref<RecordRow> row;  // The template of the rows.
  virtual void OnAdd();
  void Remove(size_t index);

 protected:
  void Show() override;
};
