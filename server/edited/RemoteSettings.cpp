#include "edited/RemoteSettings.h"

#include "World.h"
#include "edited/EditedFile.h"
#include "engine/core/Text.h"

namespace home {

static constexpr const char *FILE_NAME = "RemoteConfig.json", *VALUES = "Values";

RemoteSettings::RemoteSettings(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [this](EditedFile& file) { Check(file); });
}

// ---- Mistakes

static std::string CellOf(const json& value) {
  return "\"" + Text::Replace(value.is_string() ? value.get<std::string>() : value.dump(), "\"", "\"\"") + "\"";
}

// A setting in the form of an event's table, so that the same check serves both. The table has one row, with a column for each value
// of the setting.
static std::string TableOf(const std::string& setting, const json& value) {
  const json values = value.is_object() ? value : json{{setting, value}};
  std::string names = "setting", row = setting;
  for (const auto& [name, each] : values.items()) {
    if (each.is_structured()) continue;
    names += "," + name;
    row += "," + CellOf(each);
  }
  constexpr const char* ROW_OF_REMARKS = "\n\n";
  return names + ROW_OF_REMARKS + row;
}

std::string RemoteSettings::SlipIn(const std::string& setting, const json& value) const {
  if (value.is_null()) return "";
  const json values = value.is_array() ? value : json::array({value});  // A trial has a text for each group of players.
  for (const json& each : values) {
    const auto slips = world.eventTables.check.SlipsIn("RemoteConfig", {{setting, TableOf(setting, each)}});
    if (!slips.empty()) return slips[0].text;
  }
  return "";
}

void RemoteSettings::Check(EditedFile& file) const {
  Expect(file.value.is_object() && file.value.value(VALUES, json()).is_object(), "the settings stand in \"Values\": { and }");
  if (world.options.takesMistakes) return;
  const json last = file.last.value(VALUES, json::object());
  const auto check = [&](const EditedFile::Entry& setting) {
    const std::string name = setting.place.substr(setting.place.find('/') + 1);
    const std::string slip = SlipIn(name, setting.value);
    if (slip.empty()) return;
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
