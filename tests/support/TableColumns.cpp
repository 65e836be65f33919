// TableColumns.cpp: describes each field of a record by a few words.
#include "support/TableColumns.h"

#include <nlohmann/json.hpp>

#include "engine/core/Text.h"
#include "engine/types/Fields.h"

using json = nlohmann::ordered_json;

// Peels off lists and optionals, however deeply nested, down to the type inside. The result refers
// into `type`.
static const ValueType& ItemOf(const ValueType& type) {
  const bool holdsItems = type.kind == eKind::List || type.kind == eKind::Optional;
  return holdsItems ? ItemOf(*type.item) : type;
}

// Each type must be a single word after any "list of", because RulesIn finds the rules by counting
// words. A list of integers becomes "list of whole".
static std::string TypeOfColumn(const ValueType& type) {
  if (type.kind == eKind::List) return "list of " + TypeOfColumn(*type.item);
  const ValueType& item = ItemOf(type);
  switch (item.kind) {
    case eKind::Enum: return item.names().name;
    case eKind::Bool: return "truth";
    case eKind::Int:
    case eKind::Unsigned: return "whole";
    case eKind::Float: return "number";
    case eKind::Vec2:
    case eKind::Int2: return "range";
    default: return "text";
  }
}

// What developers have written behind the type.
static std::string RulesIn(const std::string& description) {
  std::vector<std::string> words = Text::Split(description, ' ');
  // "list of whole from 1" loses three words and leaves "from 1"; "number above 0" loses one and
  // leaves "above 0".
  const size_t wordsOfType = words.size() > 2 && words[0] == "list" && words[1] == "of" ? 3 : 1;
  words.erase(words.begin(), words.begin() + long(std::min(wordsOfType, words.size())));
  return Text::Join(words, " ");
}

static std::string NamesIn(const EnumInfo& enumeration) {
  std::vector<std::string> names;
  for (const EnumInfo::Member& member : enumeration.members) names.push_back(member.name);
  return Text::Join(names, " ");
}

std::string TableColumns::Write(const Records& records, const std::string& known) {
  // `known` must have both "enumerations" and "tables": `last` is const, so a missing key can't be
  // added when it is looked up.
  const json last = json::parse(known);
  // These maps sort tables and enumerations by name, while the ordered json keeps the columns in
  // the order of the record's fields.
  std::map<std::string, json> enumerations, tables;
  for (const auto& [name, members] : last["enumerations"].items()) enumerations[name] = members;
  for (const auto& [name, columns] : last["tables"].items()) tables[name] = columns;
  for (const auto& [table, record] : records) {
    // Takes out the old columns and starts with none, so a column that the record no longer has
    // disappears. A new table has null here instead of an object, and thus no rules.
    const json lastColumns = std::exchange(tables[table], json::object());
    for (const FieldInfo& field : record->fields) {
      // The question mark is part of the key by which the old rules are found.
      const std::string name = field.json + (field.optional ? "?" : "");
      const std::string rules = lastColumns.is_object() ? RulesIn(lastColumns.value(name, "")) : "";
      tables[table][name] = TypeOfColumn(*field.type) + (rules.empty() ? "" : " " + rules);
      const ValueType& item = ItemOf(*field.type);
      if (item.kind == eKind::Enum) enumerations[item.names().name] = NamesIn(item.names());
    }
  }

  // Writes one line for each entry. dump() sets no spaces, so {"a":"whole","b":"text"} is turned
  // into {"a": "whole", "b": "text"}.
  const auto linesOf = [](const std::map<std::string, json>& entries) {
    std::vector<std::string> lines;
    for (const auto& [name, entry] : entries)
      lines.push_back("    " + json(name).dump() + ": " +
                      Text::Replace(Text::Replace(entry.dump(), "\":\"", "\": \""), "\",\"", "\", \""));
    return Text::Join(lines, ",\n");
  };
  return "{\n  \"enumerations\": {\n" + linesOf(enumerations) + "\n  },\n  \"tables\": {\n" + linesOf(tables) + "\n  }\n}\n";
}
