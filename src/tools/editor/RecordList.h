// RecordList.h: a list of the level that grows and shrinks by whole entries: targets, tokens, patterns. Each row has buttons and
// boxes of its own.
#pragma once
#include "tools/editor/RecordView.h"

class Label;

class RecordRow : public RecordView {
  FIELDS(RecordRow)
  Ref<Label> number;  // from 1
  void OnDelete();

 protected:
  void Show() override;
};

class RecordList : public RecordView {
  FIELDS(RecordList)
  Ref<RecordRow> row;
  virtual void OnAdd();
  void Remove(size_t index);

 protected:
  void Show() override;
};
