/*
 * Finds the tables that calendar lines name, has GoodFiles check them, and refuses lines whose
 * tables are missing or bad. GroupsOf turns a line into groups of files with their checks, and
 * both Update and ExpectGood go through it, so they agree on which files belong together. Update
 * first fills `elsewhere`, which the checks of edited files read, and then hands over the groups
 * of all lines.
 */
#include "calendar/EventTables.h"

#include <filesystem>

#include "World.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

static constexpr const char* STORE = "IAPPackages.json";

EventTables::EventTables(World& world)
    : Part(world), check(ReadFile(world.options.assets + "/Services/TableColumns.json"), TableCheck::eNewRewards::Refused) {}

// The tables that a line names, and those of its segments and tags. Lines that aren't written as they should be have none.
std::vector<GoodFiles::Group> EventTables::GroupsOf(const json& line) const {
  std::vector<GoodFiles::Group> groups;
  if (!line.is_object() || !line.value("type", json()).is_string()) return groups;
  const std::string kind = line["type"];
  std::vector<json> parts = {line};
  for (const char* list : {"segments", "tags"})
    for (const json& part : line.value(list, json::array())) parts.push_back(part);
  for (const json& part : parts) {
    std::map<std::string, std::string> files;  // by the setting that names the table
    const json tables = part.is_object() ? part.value("tables", json()) : json();
    for (const auto& [key, table] : tables.items())
      if (table.is_string()) files[key] = "tables/" + table.get<std::string>() + ".csv";
    if (files.empty()) continue;
    GoodFiles::Group& group = groups.emplace_back();
    for (const auto& [key, file] : files) group.files.insert(file);
    // GoodFiles knows files by path, but TableCheck knows tables by setting, so this translates
    // both ways. `kind` and `files` are copied because the check outlives this loop, and `this`
    // must live as long as the check is used. `tables` is taken by value, so each run adds to its
    // own copy.
    const auto check = [this, kind, files](const GoodFiles::Texts& texts, TableCheck::Texts tables) {
      for (const auto& [key, file] : files) tables[key] = texts.at(file);
      std::vector<Slip> slips;
      for (const TableCheck::Slip& slip : this->check.SlipsIn(kind, tables))
        slips.push_back({.file = files.at(slip.key), .line = int(slip.line), .problem = slip.text});
      return slips;
    };
    group.check = [check](const GoodFiles::Texts& texts) { return check(texts, {}); };
    group.checkEdited = [this, check](const GoodFiles::Texts& texts) { return check(texts, elsewhere); };
  }
  return groups;
}

// ---- What tables may name

// Names in the form of a table, in which TableCheck finds them.
static std::string TableOf(const std::vector<std::string>& names) {
  // The blank line takes the place of the row for remarks below the column names, so names begin
  // in the third line.
  std::string table = "name\n\n";
  for (const std::string& name : names) table += "\"" + name + "\"\n";
  return table;
}

std::vector<std::string> EventTables::PacksOfStore() const {
  // Text that can't be parsed gives a discarded value instead of an exception. That is no object,
  // so the list stays empty.
  const json store = json::parse(ReadFile(world.options.assets + "/Configs/" + STORE), nullptr, false, true);
  std::vector<std::string> names;
  if (store.is_object())
    for (const json& pack : store.value("Data", json::array())) names.push_back(pack.value("PackageName", ""));
  return names;
}

// The numbers of the levels in a folder, whose files are called "Level 4.json".
static std::vector<std::string> LevelsIn(const fs::path& folder) {
  std::vector<std::string> numbers;
  std::error_code missing;
  for (const auto& entry : fs::directory_iterator(folder, missing)) {
    const std::string name = entry.path().stem();
    // From "Level 4" this takes "4". Without a space, rfind gives npos, and npos + 1 is 0, so the
    // whole name stays.
    numbers.push_back(name.substr(name.rfind(' ') + 1));
  }
  return numbers;
}

void EventTables::Update(const json& lines) {
  elsewhere.clear();
  const std::vector<std::string> packs = PacksOfStore();
  if (!packs.empty()) elsewhere[STORE] = TableOf(packs);
  for (const char* folder : {"files/challenge", "files/challenge-coin"})
    elsewhere[folder] = TableOf(LevelsIn(fs::path(world.options.content) / folder));

  std::vector<GoodFiles::Group> groups;
  for (const json& line : lines)
    for (GoodFiles::Group& group : GroupsOf(line)) groups.push_back(std::move(group));
  world.goodFiles.Update(groups);
}

// With segments, the settings of the line itself don't count.
void EventTables::ExpectAllNamed(const json& line) const {
  const bool isGates = line["type"] == "RemoteConfig";
  if (isGates || world.options.takesMistakes) return;
  // A line without segments is its own only part. With two segments, each has to name the needed
  // tables itself, in "tables" or as a plain value in "keys".
  for (const json& part : line.value("segments", json::array({line})))
    for (const std::string& key : check.TablesOf(line["type"]))
      Expect(part.value("tables", json::object()).contains(key) || part.value("keys", json::object()).contains(key),
             "its table \"" + key + "\" is missing in \"tables\"");
}

void EventTables::ExpectGood(const json& line) const {
  // This comes first because GroupsOf knows only tables that are named, and would pass over a
  // missing one.
  ExpectAllNamed(line);
  for (const GoodFiles::Group& group : GroupsOf(line))
    Expect(world.goodFiles.IsGood(group), "one of its tables has a mistake, and was never good before");
}

}  // namespace home
