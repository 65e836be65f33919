/*
 * Turns table rows into records, matching columns to fields by the trimmed texts of the name row.
 * ParseRows gets each new record from `add`, and CellFor prepares a cell before FromText reads it
 * into the field. The caller's template knows the record's type; here its TypeInfo is enough.
 */
#include "framework/core/GSheetAsset.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

// Writes a cell as FromText expects it for this type.
static std::string CellFor(const ValueType& type, std::string text) {
  if (type.kind == eKind::Vec2 || type.kind == eKind::Vec3) std::erase_if(text, [](char c) { return c == '(' || c == ')'; });
  if (type.kind != eKind::List || type.item->kind != eKind::Text) return text;
  // In lists of texts, blanks and empty texts don't count.
  std::erase(text, ' ');
  // "a; ;b" is "a;;b" by now, and comes out as "a;b".
  std::vector<std::string> parts = Text::Split(text, ';');
  std::erase(parts, "");
  return Text::Join(parts, ";");
}

void GSheetAsset::ParseRows(const std::vector<Tables::Row>& rows, size_t nameIndex, size_t dataIndex, const TypeInfo& type,
                            void* (*add)(void* list), void* list) {
  for (size_t i = dataIndex; i < rows.size() && nameIndex < rows.size(); i++) {
    if (rows[i].empty() || rows[i][0].empty())
      return Log::Warning("Line index " + std::to_string(i) + " is empty: " + Text::Join(rows[i], ","));
    // The next `add` may move the records, so this pointer holds for one row.
    void* record = add(list);
    for (size_t column = 0; column < rows[i].size() && column < rows[nameIndex].size(); column++) {
      const FieldInfo* field = type.FindField(Text::Trim(rows[nameIndex][column]));
      const std::string text(Text::Trim(rows[i][column]));
      // An empty cell leaves the field at its default.
      if (!field || text.empty()) continue;
      const bool isRead = FromText(CellFor(*field->type, text), *field->type, field->In(record));
      if (!isRead) throw std::runtime_error("row " + std::to_string(i) + ", " + field->name + ": \"" + text + "\" can't be read");
    }
  }
}
