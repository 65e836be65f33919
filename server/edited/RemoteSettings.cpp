/*
 * Checks the settings that designers edit by laying each out as a small table for the rules of
 * event tables. Check hands each entry to SlipIn, which goes down through lists, records and
 * records written as text until it has rows or the name of a level pack. The first mistake found
 * is the answer, and an empty text means there is none. A refused value gives way to its last good
 * one, or is taken out if it has none.
 */
#include "edited/RemoteSettings.h"

#include <filesystem>

#include "World.h"
#include "edited/EditedFile.h"
#include "engine/core/Text.h"

namespace home {

namespace fs = std::filesystem;

static constexpr const char *FILE_NAME = "RemoteConfig.json", *VALUES = "Values", *LEVEL_PACK = "new_level_2",
                            *LEVEL_PACKS = "/config_data/GameData/Levels/";

RemoteSettings::RemoteSettings(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [this](EditedFile& file) { Check(file); }, {std::string("files") + LEVEL_PACKS});
}

// ---- Mistakes

static std::string CellOf(const json& value) {
  const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
  // Quotes within are doubled, so that commas or quotes in a value can't split the cell: a"b
  // becomes "a""b".
  return text.empty() ? "" : "\"" + Text::Replace(text, "\"", "\"\"") + "\"";
}

// Checks some values as if they were a row of an event's table, with their names as its columns. So the same rules serve both.
std::string RemoteSettings::SlipInRow(const std::string& setting, const json& values) const {
  std::string names = "setting", cells = setting;
  for (const auto& [name, value] : values.items()) {
    if (value.is_structured()) continue;
    names += "," + name;
    cells += "," + CellOf(value);
  }
  // The empty line stands where a table has its remarks, so the cells come in the third row.
  const auto slips = world.eventTables.check.SlipsIn("RemoteConfig", {{setting, names + "\n\n" + cells}});
  return slips.empty() ? "" : slips[0].text;
}

// With the columns "pack" and "videos", the text "pop;5;pack1;2" stands for two rows.
std::string RemoteSettings::SlipInParts(const std::string& setting, const std::string& text,
                                        const std::vector<std::string>& columns) const {
  const std::vector<std::string> parts = Text::Split(text, ';');
  std::string slip;
  // Needs at least one column, or `first` would never move on; SlipIn sees to that. With two
  // columns, "pop;5;pack1" gives the rows pop, 5 and pack1, "": missing parts become empty cells.
  for (size_t first = 0; first < parts.size() && slip.empty(); first += columns.size()) {
    json row;
    for (size_t i = 0; i < columns.size(); i++) row[columns[i]] = first + i < parts.size() ? Text::Trim(parts[first + i]) : "";
    slip = SlipInRow(setting, row);
  }
  return slip;
}

std::string RemoteSettings::SlipIn(const std::string& setting, const json& value) const {
  if (value.is_null()) return "";
  std::string slip;
  if (value.is_array()) {  // The groups of a trial, or a list within a record.
    for (const json& each : value)
      if (slip.empty()) slip = SlipIn(setting, each);
    return slip;
  }
  if (value.is_object()) {
    slip = SlipInRow(setting, value);
    // SlipInRow has passed over the lists, so each is checked here under its own name.
    for (const auto& [name, member] : value.items())
      if (slip.empty() && member.is_array()) slip = SlipIn(name, member);
    return slip;
  }
  if (setting == LEVEL_PACK) return SlipInPack(value);
  // A trial gives its records as texts.
  const json record = value.is_string() ? json::parse(value.get<std::string>(), nullptr, false) : json();
  if (record.is_object()) return SlipIn(setting, record);
  const std::vector<std::string> columns = world.eventTables.check.ColumnsOf("RemoteConfig/" + setting);
  // A first column named like the setting means one plain value, as with "speed_ball"; another
  // name, such as "pack", means parts of a text.
  const bool hasParts = !columns.empty() && columns[0] != setting;
  if (hasParts && value == "") return "";  // Nothing is named.
  return hasParts && value.is_string() ? SlipInParts(setting, value, columns) : SlipInRow(setting, {{setting, value}});
}

std::string RemoteSettings::SlipInPack(const json& name) const {
  std::error_code missing;
  const fs::path folder = world.options.content + "/files" + LEVEL_PACKS + (name.is_string() ? name.get<std::string>() : "");
  const bool isThere = fs::is_directory(folder, missing) && !fs::is_empty(folder, missing);
  return isThere ? "" : "the server has no pack of levels " + name.dump();
}

void RemoteSettings::Check(EditedFile& file) const {
  // The order matters: value() throws an error of the JSON library if the file is no record.
  Expect(file.value.is_object() && file.value.value(VALUES, json()).is_object(), "the settings stand in \"Values\": { and }");
  if (world.options.takesMistakes) return;
  const json last = file.last.value(VALUES, json::object());
  const auto check = [&](const EditedFile::Entry& setting) {
    const std::string name = setting.place.substr(setting.place.find('/') + 1);
    const std::string slip = SlipIn(name, setting.value);
    if (slip.empty()) return;
    // Without an earlier value this throws, and KeepUsable takes the setting out. It also guards
    // last[name] below, which must not be asked for a missing name.
    Expect(last.contains(name), slip);
    file.TellUsed(setting.place, slip + "; the last good state stays");
    setting.value = last[name];
  };
  file.KeepUsable(check, VALUES);
}

// ---- For games

std::string RemoteSettings::Text() const {
  const json& file = world.content.ReadJson(world.options.assets + "/Services/" + FILE_NAME);
  return json{{VALUES, file.value(VALUES, json::object())}}.dump();
}

}  // namespace home
