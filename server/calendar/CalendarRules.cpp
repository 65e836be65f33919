#include "calendar/CalendarRules.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "Dates.h"
#include "World.h"
#include "calendar/EventSettings.h"
#include "calendar/Lineup.h"
#include "edited/EditedFile.h"
#include "engine/core/Text.h"

namespace home {

namespace fs = std::filesystem;
using json = nlohmann::json;

// ---- One line

// A member of an entry, or null if it is missing.
static json MemberOf(const json& entry, const char* name) { return entry.is_object() ? entry.value(name, json()) : json(); }

// Says what a member is, and what it should be: "days is 7; …".
static std::string Told(const char* name, const json& member, const char* right) {
  return std::string(name) + (member.is_null() ? " is missing" : " is " + member.dump()) + "; " + right;
}

static void ExpectName(const json& entry, const char* name, const char* right = "a name in quotes") {
  const json member = MemberOf(entry, name);
  Expect(member.is_string(), Told(name, member, right));
}

// Events know whole numbers only. Where one reads "2.600", it can't know whether 2600 is meant.
static void ExpectNoFractions(const json& entry) {
  const json keys = entry.value("keys", json::object());
  for (const auto& [key, value] : keys.items()) {
    const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
    const bool isNumber = text.find_first_not_of("0123456789.,") == text.npos && text.find_first_of(".,") != text.npos;
    Expect(!isNumber, key + " is " + text + "; a whole number, without points and commas");
  }
}

static void ExpectLevels(const json& gates) {
  for (const auto& [gate, level] : gates.items()) {
    if (gate.starts_with("Cheat_")) continue;  // These are true or false.
    Expect(Text::ToInt(level.is_string() ? level.get<std::string>() : level.dump()).value_or(-1) >= 0,
           gate + " is " + level.dump() + "; it is a level, from 0 on");
  }
}

// The settings of a line, of one of its segments or of its tags.
static void CheckSettings(World& world, const json& entry) {
  for (const char* part : {"keys", "tables"})
    Expect(entry.value(part, json::object()).is_object(), std::string(part) + " stand in { and }, as {\"name\": \"value\"}");
  const json keys = entry.value("keys", json::object()), tables = entry.value("tables", json::object());
  for (const auto& [key, value] : keys.items()) {
    Expect(value != "", key + " is empty");
    Expect(value.is_primitive() && !value.is_null(), key + " is no plain value");
  }
  for (const auto& [key, table] : tables.items())
    Expect(table.is_string() && table != "", key + " is " + table.dump() + "; the name of a table, without .csv");

  for (const fs::path& file : EventSettings(world.options.content, entry).files) {
    const std::string name = file.lexically_relative(world.options.content);
    if (fs::exists(file) || world.goodFiles.Find(name)) continue;
    const bool isTable = name.starts_with("tables/");
    if (isTable) throw UnknownName(UnknownName::Table, file.stem(), "there is no " + name);
    throw Mistake("there is no " + name);
  }
}

static void CheckParts(World& world, const json& line, const char* list) {
  if (!line.contains(list)) return;
  Expect(line[list].is_array(), Told(list, line[list], "they stand in [ and ]"));
  for (const json& part : line[list]) {
    const bool isTag = list == std::string("tags");
    ExpectName(part, isTag ? "id" : "name");
    if (isTag) ExpectName(part, "type");
    const json type = MemberOf(part, "type");
    const bool isTrial = type == "abtest" || type == "betatest";
    Expect(!isTag || isTrial || world.options.takesMistakes, "no trial is of the type " + type.dump() + "; abtest or betatest");
    CheckSettings(world, part);
    if (!isTag) ExpectNoFractions(part);
  }
}

// `gates` are the levels from which on players have each kind of event.
static void CheckLine(World& world, const json& line, const json& gates) {
  Expect(line.is_object(), line.dump() + " is no line; one stands in { and }");
  // Without its "tags", for example, a trial would reach everybody.
  for (const auto& [name, value] : line.items())
    Expect(std::ranges::count(MEMBERS_OF_LINE, name) > 0 || world.options.takesMistakes,
           "nobody reads \"" + name + "\"; there are " + Text::Join(MEMBERS_OF_LINE, ", "));
  ExpectName(line, "id");
  ExpectName(line, "type");
  for (const char* name : {"always", "server"})
    if (line.contains(name)) Expect(line[name].is_boolean(), Told(name, line[name], "true or false, without quotes"));
  for (const char* name : {"days", "yearly"})
    if (line.contains(name)) ExpectName(line, name, "days as \"5/23@9\", yearly as \"12-29/01-05\"");
  if (line.contains("eventMode")) Expect(line["eventMode"].is_number_integer(), Told("eventMode", line["eventMode"], "a number"));

  const std::string kind = line["type"];
  Expect(line["id"] != "", "id is empty");
  const bool isKnown = kind == "RemoteConfig" || !gates.is_object() || gates.contains("Unlock_Level_" + kind);
  if (!isKnown) throw UnknownName(UnknownName::Event, kind, "the line \"gates\" names no level for the kind " + kind);
  const bool isAlways = line.value("always", false);
  Expect(!isAlways || !IsKnownToServer(kind), "an event of the kind " + kind + " can't be always on; it needs days or yearly");
  const EventDays days(line);  // throws if they can't be read
  CheckSettings(world, line);
  ExpectNoFractions(line);
  if (kind == "RemoteConfig" && !world.options.takesMistakes) ExpectLevels(line.value("keys", json::object()));
  if (kind == "GameTheme") ExpectName(line.value("keys", json()), "Theme_Type", "the look of these days");
  CheckParts(world, line, "segments");
  CheckParts(world, line, "tags");
  world.eventTables.ExpectGood(line);
}

// ---- What stands elsewhere

// The names of the groups of players, from the rules of offers.
static std::set<std::string> GroupsOfPlayers(World& world) {
  const std::string* file = world.goodFiles.Find("liveops/GUserSegment.json");
  const json groups = file ? json::parse(*file, nullptr, false, true) : json();
  std::set<std::string> names = {"Default"};
  if (groups.is_object())
    for (const json& group : groups.value("objs", json::array())) names.insert(group.value("name", ""));
  return names;
}

// Looks at names that a designer has just written. If what they name goes away later, the line still holds.
static void ExpectKnownNames(World& world, const json& line) {
  if (world.options.takesMistakes || !line.is_object()) return;
  const std::set<std::string> groups = GroupsOfPlayers(world);
  const std::vector<std::string> packs = world.eventTables.PacksOfStore();
  std::vector<json> parts = {line};
  for (const json& segment : line.value("segments", json::array())) {
    parts.push_back(segment);
    const json name = MemberOf(segment, "name");
    Expect(groups.size() == 1 || !name.is_string() || groups.contains(name),
           "there is no group of players " + name.dump() + "; docs/calendar.md lists them");
  }
  for (const json& part : parts) {
    const json keys = part.value("keys", json::object());
    for (const auto& [key, value] : keys.items())
      Expect(!key.starts_with("packageName") || packs.empty() ||
                 (value.is_string() && std::ranges::count(packs, value.get<std::string>()) > 0),
             "the store has no pack " + value.dump() + "; assets/Configs/IAPPackages.json lists them");
  }
}

// ---- The last good state

// The state in which a line was used last. Null if there was none, or if that can't be used any more.
static json LastStateOf(World& world, const EditedFile& file, const json& line, const json& gates) {
  for (const json& last : file.last) {
    if (MemberOf(last, "id") != MemberOf(line, "id")) continue;
    try {
      CheckLine(world, last, gates);
      return last;
    } catch (const std::exception&) {
      return {};
    }
  }
  return {};
}

// ---- Lines that share days

// Tells on which days the last event of a lineup is missing because another one has them.
static void TellLostDays(EditedFile& file, const std::string& place, const Lineup& events, int64_t now) {
  const size_t event = events.Count() - 1;
  const int64_t far = now + 2 * 366 * DAY;  // by then, whatever comes once a year has come twice
  std::optional<Window> firstLost;
  bool isEverOn = false;
  for (const Window& window : events.DaysOf(event).WindowsFrom(now, far)) {
    if (window.from >= far) continue;
    const bool isLost = events.WinnerOver(event, window).has_value();
    if (!isLost) isEverOn = true;
    else if (!firstLost) firstLost = window;
  }
  if (!firstLost) return;

  const std::optional<Lineup::Winner> winner = events.WinnerOver(event, *firstLost);
  const std::string other = "the line " + winner->line["id"].dump() + " of its kind";
  if (!isEverOn) file.Tell(place, "it shares days with " + other + ", the first on " + DateText(winner->day));
  else
    file.TellUsed(place, "it isn't on from " + DateText(firstLost->from) + " to " + DateText(firstLost->to) + ": " + other +
                             " has some of these days");
}

// ---- The file

// The level of a kind of event that a designer has taken out or mistyped, though the calendar still has such events. Empty if there
// is none.
static std::string LostGate(const json& lines, const json& gates, const json& lastGates) {
  for (const json& line : lines) {
    const json kind = MemberOf(line, "type");
    const std::string gate = "Unlock_Level_" + (kind.is_string() ? kind.get<std::string>() : "");
    if (lastGates.contains(gate) && !gates.contains(gate)) return gate;
  }
  return "";
}

// Gives the levels from which on players have each kind of event. If one is lost, they stay as they were: otherwise all players would
// lose that event.
static json TakeGates(EditedFile& file) {
  json gates;
  for (size_t i = 0; i < file.value.size(); i++) {
    json& line = file.value[i];
    const bool isForSomePlayers = line.contains("tags") || line.contains("segments");  // Others go on with the usual gates.
    if (MemberOf(line, "type") != "RemoteConfig" || isForSomePlayers) continue;
    gates = MemberOf(line, "keys");
    for (const json& last : file.last) {
      const std::string lost = MemberOf(last, "id") == MemberOf(line, "id") ? LostGate(file.value, gates, MemberOf(last, "keys"))
                                                                            : "";
      if (lost.empty()) continue;
      file.TellUsed(std::to_string(i), lost + " is missing; the last good state stays");
      line = last;
      gates = MemberOf(line, "keys");
    }
  }
  return gates;
}

void CheckCalendar(EditedFile& file, World& world) {
  Expect(file.value.is_array(), "the lines stand in [ and ]");
  const json gates = TakeGates(file);
  world.offerFiles.Update();
  world.eventTables.Update(file.value);
  file.KeepUsable([&](const EditedFile::Entry& line) {
    const json id = MemberOf(line.value, "id");
    const bool isTaken = std::ranges::any_of(line.before, [&id](const json& above) { return above["id"] == id; });
    Expect(!isTaken, "another line above is called " + id.dump() + ", too; each line has its own id");
    try {
      CheckLine(world, line.value, gates);
      ExpectKnownNames(world, line.value);
    } catch (const std::exception& mistake) {
      const json last = LastStateOf(world, file, line.value, gates);
      if (last.is_null()) throw;
      file.TellUsed(line.place, mistake.what() + std::string("; the last good state stays"));
      line.value = last;
    }
    Lineup events(line.before, line.value["type"]);
    events.Add(line.value);
    TellLostDays(file, line.place, events, world.Now());
  });
}

}  // namespace home
