#include "calendar/EventList.h"

#include <sys/stat.h>

#include <algorithm>
#include <filesystem>

#include "World.h"
#include "calendar/EventSettings.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

EventList::EventList(World& world) : Part(world) {
  world.calls.Add("GET", "/eventlist", this, &EventList::GetEvents);
  world.calls.Add("GET", "/liveops/list", this, &EventList::GetRules);
}

// ---- Which files have changed

// Games fetch a table again when its edition has another number.
struct Edition {
  int64_t changed = 0;  // when a file was changed last, in seconds since FIRST_MONDAY
  int number = 0;       // differs whenever anything is different, also when an older file is put back
};

// The edition of some files, and of all files in those that are folders. `others` stands for anything else that it depends
// on. Of tables and rules, the last good state counts.
static Edition EditionOf(World& world, const std::vector<fs::path>& files, size_t others = 0) {
  Edition edition;
  size_t mix = others;
  auto add = [&](const fs::path& file) {
    struct stat found{};
    if (::stat(file.c_str(), &found) == 0) edition.changed = std::max(edition.changed, int64_t(found.st_mtime) - FIRST_MONDAY);
    const std::string* good = world.goodFiles.Find(file.lexically_relative(world.options.content));
    mix += good ? std::hash<std::string>()(*good) : StateOfFile(file);
  };
  for (const fs::path& file : files) {
    add(file);
    std::error_code noFolder;
    for (const auto& entry : fs::recursive_directory_iterator(file, noFolder)) add(entry.path());
  }
  const size_t bothHalves = mix ^ mix >> 32;
  edition.number = int(bothHalves & INT32_MAX);
  return edition;
}

// ---- Events

// A line of the calendar with all its settings in the form in which games read them.
struct ListedLine {
  ListedLine(const std::string& content, const json& line) : settings(content, line), files(settings.files) {
    for (const json& segment : line.value("segments", json::array())) {
      segments.emplace_back(segment["name"].get<std::string>(), EventSettings(content, segment));
      AddFiles(segments.back().second);
    }
    for (const json& tag : line.value("tags", json::array())) {
      const EventSettings ofTag(content, tag);
      AddFiles(ofTag);
      tags.push_back(tag["id"]);
      trials.push_back({{"id", tag["id"]}, {"type", tag["type"]}, {"status", "active"}, {"info", {{"keys", ofTag.list}}}});
    }
  }

  EventSettings settings;
  std::vector<std::pair<std::string, EventSettings>> segments;  // settings for groups of players, by their names
  json tags = json::array(), trials = json::array();  // settings that are tried out with some players, and their ids
  std::vector<fs::path> files;  // that all these settings depend on

 private:
  void AddFiles(const EventSettings& part) { files.insert(files.end(), part.files.begin(), part.files.end()); }
};

// Everything about an event that doesn't depend on when it is on.
static json EventOf(World& world, const json& line, const ListedLine& listed, int64_t calendarChanged) {
  const Edition edition = EditionOf(world, listed.files, std::hash<json>()(line));
  return {{"type", line["type"]},
          {"status", "active"},
          {"applyVerFrom", 0},
          {"applyVerTo", 0},
          {"lastupdate", std::max(calendarChanged, edition.changed)},
          {"ver", edition.number},
          {"eventMode", line.value("eventMode", listed.segments.empty() ? 0 : 1)},
          {"tags", listed.tags},
          {"timeMode", 0},
          {"systemInfo", {{"utcOffset", 0}, {"timeOpt", line.value("server", false) ? 1 : 0}}},
          {"timeInfo", {{"startTime", 0}, {"interval", 0}, {"waitNext", 0}}}};
}

// Settings with the present season's look. In the calendar, "Season" stands for it: at Christmas, "SeasonColorPop" becomes
// "XmasColorPop"; without any season it becomes "ColorPop".
json EventList::InSeason(const EventSettings& settings, int64_t time) const {
  const std::string season = "Season";
  json list = settings.list;
  for (json& each : list) {
    const std::string value = each["val"];
    if (!value.starts_with(season)) continue;
    const std::string rest = value.substr(season.size());
    const Running look = world.calendar.Find("GameTheme", time);
    if (!look.id.empty()) each["val"] = look.line["keys"]["Theme_Type"].get<std::string>() + rest;
    else each["val"] = rest.empty() ? "Default" : rest;
  }
  return {{"keys", list}};
}

json EventList::GetEvents(Transaction& change, Call&) {
  const std::string& content = world.options.content;
  const json& lines = world.content.Read("events.json");
  // After a refusal, games keep the events that they have, and ask again later.
  if (!lines.is_array()) throw Refusal{Failed, "the calendar can't be read"};

  const Edition calendar = EditionOf(world, {content + "/events.json"});
  std::map<std::string, Lineup> lineups;  // of the lines so far, by kind of event
  json events = json::array(), trials = json::array();
  for (const json& line : lines) {
    const ListedLine listed(content, line);
    for (const json& trial : listed.trials)
      if (std::find(trials.begin(), trials.end(), trial) == trials.end()) trials.push_back(trial);

    Lineup& lineup = lineups[line["type"].get<std::string>()];
    lineup.Add(line);
    json event = EventOf(world, line, listed, calendar.changed);
    for (const Window& window : world.calendar.WindowsForGames(change, lineup, lineup.Count() - 1)) {
      const int64_t time = std::max(window.from, Now());
      event["id"] = window.id;
      event["fromDate"] = window.from;
      event["toDate"] = window.IsEndless() ? 0 : window.to;
      event["info"] = InSeason(listed.settings, time);
      event["segments"] = json::array();
      for (const auto& [name, settings] : listed.segments)
        event["segments"].push_back({{"name", name}, {"info", InSeason(settings, time)}});
      events.push_back(event);
    }
  }
  return {{"data", events}, {"tags", trials}, {"serverTime", Now()}};
}

// ---- The rules by which offers come to players

// Games ignore a new edition unless its `ver` is higher than that of the old one with the same id, so each edition gets an
// id of its own.
json EventList::GetRules(Transaction&, Call&) {
  world.offerFiles.Update();
  const Edition edition = EditionOf(world, {world.options.content + "/liveops"});
  const json address = {{"key", "ConfigURL"}, {"val", std::string(ADDRESS) + "/liveops.zip"}};
  const json rules = {{"id", "rules-" + std::to_string(edition.number)},
                      {"type", "Default"},
                      {"status", "active"},
                      {"applyVerFrom", 0},
                      {"applyVerTo", 0},
                      {"lastupdate", edition.changed},
                      {"ver", edition.number},
                      {"fromDate", 0},
                      {"toDate", 0},
                      {"info", {{"keys", {address}}}}};
  return {{"data", {rules}}, {"serverTime", Now()}};
}

}  // namespace home
