// RecordList.cpp: shows a list of the level as rows, and adds and removes them.
#include "tools/editor/RecordList.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(RecordRow, Optional(number))
METHODS_OF(RecordRow, OnDelete)
FIELDS_OF(RecordList, row)
METHODS_OF(RecordList, OnAdd)

void RecordRow::Show() {
  if (number) number->SetText(std::to_string(Text::ToInt(place).value_or(0) + 1));
}

void RecordRow::OnDelete() { object->Parent()->GetInParents<RecordList>()->Remove(size_t(Text::ToInt(place).value())); }

void RecordList::Show() {
  ValuePlace list = Value();
  ShowCopies(row->object, list ? list.type->count(list.value) : 0);
}

void RecordList::OnAdd() {
  Editor().BackupData();
  if (ValuePlace list = Value()) list.type->resize(list.value, list.type->count(list.value) + 1);
}

void RecordList::Remove(size_t index) {
  Editor().BackupData();
  ValuePlace list = Value();
  size_t count = list ? list.type->count(list.value) : 0;
  if (index >= count) return;
  // The entries behind it move up by one, and the last place goes.
  for (size_t i = index; i + 1 < count; i++) list.type->item->copy(list.type->at(list.value, i), list.type->at(list.value, i + 1));
  list.type->resize(list.value, count - 1);
}
