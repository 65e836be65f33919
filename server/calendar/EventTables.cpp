#include "calendar/EventTables.h"

#include "World.h"
#include "edited/Files.h"

namespace home {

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
    group.check = [this, kind, files](const GoodFiles::Texts& texts) {
      TableCheck::Texts tables;
      for (const auto& [key, file] : files) tables[key] = texts.at(file);
      std::vector<Slip> slips;
      for (const TableCheck::Slip& slip : check.SlipsIn(kind, tables))
        slips.push_back({.file = files.at(slip.key), .line = int(slip.line), .problem = slip.text});
      return slips;
    };
  }
  return groups;
}

void EventTables::Update(const json& lines) {
  std::vector<GoodFiles::Group> groups;
  for (const json& line : lines)
    for (GoodFiles::Group& group : GroupsOf(line)) groups.push_back(std::move(group));
  world.goodFiles.Update(groups);
}

void EventTables::ExpectGood(const json& line) const {
  for (const GoodFiles::Group& group : GroupsOf(line))
    Expect(world.goodFiles.IsGood(group), "one of its tables has a mistake, and was never good before");
}

}  // namespace home
