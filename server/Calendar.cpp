#include "Calendar.h"

#include <sys/stat.h>

#include <algorithm>
#include <filesystem>
#include <optional>
#include <set>

#include "World.h"

namespace home {

namespace fs = std::filesystem;

// An event lasts until midnight of the player's own clock, which may be up to 14 hours away.
static constexpr int64_t FARTHEST_ZONE = 14 * 3600;

// Tells games whether files have changed: they fetch a table again when its edition has another number.
struct Edition {
  int64_t changed = 0;  // when a file was changed last, in seconds since FIRST_MONDAY
  int number = 0;       // differs whenever anything is different, also when an older file is put back

  // The files, and all files in those that are folders. `others` stands for anything else that the number depends on.
  explicit Edition(const std::vector<fs::path>& files, size_t others = 0) {
    auto look = [&](const fs::path& file) {
      struct stat found{};
      if (::stat(file.c_str(), &found) != 0) return;
      changed = std::max(changed, int64_t(found.st_mtime) - FIRST_MONDAY);
      // When the file came here. A copied file may bring an old date of its last change along, but never this one.
      others += Mix(found.st_ctim.tv_sec, found.st_ctim.tv_nsec);
    };
    for (const fs::path& file : files) {
      look(file);
      std::error_code none;
      for (const auto& entry : fs::recursive_directory_iterator(file, none)) look(entry.path());
    }
    size_t halves = others ^ others >> 32;
    number = int(halves & INT32_MAX);
  }
};

// The first second of a day such as "12-29".
static int64_t DayOfYear(int year, const std::string& monthDay) {
  tm date{};
  date.tm_year = year - 1900;
  date.tm_mon = std::stoi(monthDay.substr(0, 2)) - 1;
  date.tm_mday = std::stoi(monthDay.substr(3, 2));
  return ::timegm(&date);
}

// Whether this is a span of days that exist, such as "12-29/01-05". The 29th of February counts as one.
static bool IsSpan(const std::string& days) {
  static constexpr int LENGTHS[] = {31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  int months[2] = {}, dates[2] = {}, end = 0;
  int count = std::sscanf(days.c_str(), "%2d-%2d/%2d-%2d%n", &months[0], &dates[0], &months[1], &dates[1], &end);
  constexpr int LENGTH = 11;  // two digits everywhere
  if (count != 4 || end != LENGTH || days.size() != LENGTH) return false;
  for (int i : {0, 1})
    if (months[i] < 1 || months[i] > 12 || dates[i] < 1 || dates[i] > LENGTHS[months[i] - 1]) return false;
  return true;
}

struct Window {
  int64_t from, to;  // the first and the last second
  std::string id = "";
  bool IsEndless() const { return to == INT64_MAX; }
  bool Meets(const Window& other) const { return from <= other.to && other.from <= to; }
};

// When the event of a line is on. Each of its windows has a number: the year in which it begins, if the event comes once a
// year; otherwise the first window has the number 0, the next one 1 and so on.
class Plan {
 public:
  // Throws when the line's days can't be read.
  explicit Plan(const json& line) {
    if (line.value("always", false)) return;
    if (line.contains("yearly")) {  // as "12-29/01-05", both days included
      std::string days = line["yearly"];
      Expect(IsSpan(days), "yearly is \"" + days + "\"; month and day, as \"12-29/01-05\"");
      firstDay = days.substr(0, 5);
      lastDay = days.substr(6, 5);
      return;
    }
    // "5/23@9" means: five days on, 23 days off, and the first time on day 9.
    int on = 0, off = 0, first = 0, end = 0;
    std::string days = line.value("days", "");
    int count = std::sscanf(days.c_str(), "%5d/%5d@%5d%n", &on, &off, &first, &end);
    if (count != 3 || size_t(end) != days.size() || on < 1 || off < 0 || first < 0)
      throw std::runtime_error("days is \"" + days + "\"; five days on, 23 off, the first time on day 9 are \"5/23@9\"");
    length = on * DAY;
    period = length + off * DAY;
    start = FIRST_MONDAY + first * DAY;
  }

  // The windows that aren't over in every time zone: the one that is on, the next one, and all others that begin before `ahead`.
  std::vector<Window> From(int64_t now, int64_t ahead = 0) const {
    if (IsAlways()) return {{0, INT64_MAX}};
    std::vector<Window> windows;
    for (int64_t number = FirstAfter(now);; number++) {
      Window window = At(number);
      bool isNext = windows.size() < 2 || (windows.size() < 3 && windows[0].to < now);
      if (!isNext && window.from >= ahead) return windows;
      windows.push_back(window);
    }
  }
  // The last window that is over in every time zone.
  std::optional<Window> Before(int64_t now) const {
    if (IsAlways() || (firstDay.empty() && FirstAfter(now) == 0)) return {};
    return At(FirstAfter(now) - 1);
  }

 private:
  bool IsAlways() const { return firstDay.empty() && period == 0; }
  Window At(int64_t number) const {
    if (firstDay.empty()) return {start + number * period, start + number * period + length - 1};
    int year = int(number);
    bool endsNextYear = lastDay < firstDay;
    return {DayOfYear(year, firstDay), DayOfYear(endsNextYear ? year + 1 : year, lastDay) + DAY - 1};
  }
  // The number of the first window that isn't over in every time zone.
  int64_t FirstAfter(int64_t now) const {
    int64_t number = FirstGuess(now);
    while (At(number).to + FARTHEST_ZONE <= now) number++;
    return number;
  }
  // Surely no later than that one.
  int64_t FirstGuess(int64_t now) const {
    if (firstDay.empty()) return std::max<int64_t>(0, (now - FARTHEST_ZONE - start) / period);
    time_t seconds = now;
    int year = ::gmtime(&seconds)->tm_year + 1900;
    return year - 1;
  }

  std::string firstDay, lastDay;              // of an event that comes once a year
  // Of one that comes again after some days: how long it is on, the time from one beginning to the next, and its first beginning.
  int64_t length = 0, period = 0, start = 0;
};

static std::string Date(int64_t time, const char* format) {
  time_t seconds = time;
  char text[16];
  return {text, ::strftime(text, sizeof text, format, ::gmtime(&seconds))};
}
std::string DateId(int64_t time) { return Date(time, "%Y%m%d"); }
static std::string Written(int64_t time) { return Date(time, "%Y-%m-%d"); }

// The level from which on players have an event has two names for some kinds of event, and games read both. Designers write
// only the first one into the calendar.
static const std::map<std::string, std::string> SECOND_NAMES = {{"Unlock_Level_WeekendPack", "Unlock_Level_StartWeekendPack"},
                                                                {"Unlock_Level_GameTheme", "Unlock_GameTheme"},
                                                                {"Unlock_Level_Pinatas", "Unlock_Level_Pinata"},
                                                                {"Unlock_Level_WelcomeBack", "Unlock_Level_Welcome_Back"},
                                                                {"Unlock_Level_Festival", "Unlock_Level_Fireball"},
                                                                {"Unlock_Level_Endless", "Unlock_Level_EndlessSale"},
                                                                {"Unlock_Level_RemoveAds", "Unlock_Remove_Ads_Offer"},
                                                                {"Unlock_Level_WeeklyContest", "Unlock_Level_Event_Weekly_Contest"},
                                                                {"Unlock_Level_SuperSale", "Unlock_Level_Super_Sale"},
                                                                {"Unlock_Level_DailyBonusAds", "Unlock_Level_Daily_Ads_Bonus"},
                                                                {"Unlock_Level_CollectItems", "Unlock_Level_Event_Collect_Items"},
                                                                {"Unlock_Level_PurchaseBonus", "Unlock_Level_EventRecharge"},
                                                                {"Unlock_Level_TeamGift", "Unlock_Level_Team_Gift"},
                                                                {"Unlock_Level_ComboPack", "Unlock_Level_On_Sale"},
                                                                {"Unlock_Level_PromotionPack", "Unlock_Level_Promotion"},
                                                                {"Unlock_Level_ChestChase", "Unlock_Level_Chest_Chase"},
                                                                {"Unlock_Level_Endless2", "Unlock_Level_Endless_Sale_2"},
                                                                {"Unlock_Level_OfferTravelDeal", "Unlcok_Level_OfferTravelDeal"},
                                                                {"Unlock_Level_OfferProgress", "Unlock_Level_ProgressPack"}};

// The settings of an event in the form in which games read them: a list of plain values, and of addresses at which its tables
// are. Adds the files that these settings depend on to `files`.
static json Settings(const std::string& content, const json& line, std::vector<fs::path>& files) {
  json keys = json::array(), values = line.value("keys", json::object()), tables = line.value("tables", json::object());
  for (const auto& [key, name] : SECOND_NAMES)
    if (values.contains(key) && !values.contains(name)) values[name] = values[key];
  for (const auto& [key, value] : values.items()) {
    keys.push_back({{"key", key}, {"val", value.is_string() ? value : json(value.dump())}});
    std::string text = keys.back()["val"];
    if (text.starts_with(ADDRESS)) files.push_back(content + "/files" + text.substr(std::string(ADDRESS).size()));
  }
  for (const auto& [key, table] : tables.items()) {
    std::string name = table;
    files.push_back(content + "/tables/" + name + ".csv");
    keys.push_back({{"key", key}, {"val", ADDRESS + ("/tables/" + name + ".csv")}});
  }
  return {{"keys", keys}};
}

// Puts the present season's look into settings. In the calendar, "Season" stands for it: at Christmas, "SeasonColorPop" becomes
// "XmasColorPop"; without any season it becomes "ColorPop".
json Calendar::Dressed(json info, int64_t time) const {
  for (json& each : info["keys"]) {
    std::string value = each["val"], season = "Season";
    if (!value.starts_with(season)) continue;
    Running look = Find("GameTheme", time);
    std::string rest = value.substr(season.size());
    if (look.id.empty()) each["val"] = rest.empty() ? "Default" : rest;
    else each["val"] = look.line["keys"]["Theme_Type"].get<std::string>() + rest;
  }
  return info;
}

// For some kinds of event the server itself has to know which one is on. So there can be only one of them.
static bool IsCounted(const std::string& type) {
  return type == "GameTheme" || type == "TeamChest" || type == "TeamChestLeague" || type == "TeamGift";
}

// Whether the events of two lines may be on at the same time. Those of one kind may not: games would take one of them, and
// begin the player's record of it anew. There are two exceptions. A line with tags is for some players only, who are compared
// with the others. And offers that come by rules take turns; their ids begin with the number of their rule, as
// "3_OfferTravelDeal".
static bool MayShareDays(const json& one, const json& other) {
  if (one["type"] != other["type"] || one["type"] == "RemoteConfig") return true;
  if ((one.contains("tags") || other.contains("tags")) && !IsCounted(one["type"])) return true;
  auto comesByRule = [](const json& line) {
    std::string id = line["id"], rule = id.substr(0, id.find('_'));
    return !rule.empty() && rule != id && rule.find_first_not_of("0123456789") == rule.npos;
  };
  return comesByRule(one) && comesByRule(other);
}

// Another event that is on during a window, and that this window must give way to.
struct Shared {
  const json& line;
  int64_t day;  // the first that both would have
};
// Finds it among the lines above this one.
static std::optional<Shared> FindOther(const json& line, const Window& window, const json& lines) {
  for (const json& other : lines) {
    if (&other == &line) break;
    if (MayShareDays(line, other)) continue;
    for (const Window& each : Plan(other).From(std::max(window.from, FIRST_MONDAY), window.IsEndless() ? 0 : window.to))
      if (each.Meets(window) && !FindOther(other, each, lines)) return Shared{other, std::max(each.from, window.from)};
  }
  return {};
}

// ---- Names

static std::string FirstName(const json& line, const Window& window) {
  std::string id = line["id"];
  return window.IsEndless() ? id : id + "-" + DateId(window.from);
}

// The windows that games hear of: the one that is on, those to come, and the last one that is over.
static std::vector<Window> HeardOf(const json& line, const json& lines, int64_t now, int64_t ahead) {
  const Plan plan(line);
  std::vector<Window> windows = plan.From(now, ahead);
  std::erase_if(windows, [&](const Window& window) { return FindOther(line, window, lines); });
  // By the last one, a game that was off for a while sees that the event has ended, also if a designer has made it shorter.
  if (std::optional<Window> last = plan.Before(now)) windows.push_back(*last);
  std::ranges::stable_partition(windows, [now](const Window& window) { return window.to >= now; });
  return windows;
}

// The windows of a line that games hear of, with their ids. A window that has begun is written down with its days. If a
// designer changes the line then, a window that shares a moment with the old days is still the same event, and keeps its id. If
// several do, it is the one that is on, or else the next one.
std::vector<Window> Calendar::Follow(Transaction& change, const json& line, const json& lines, int64_t ahead) {
  const int64_t now = Now();
  const int64_t soon = now + DAY;  // a game that is played past midnight begins the next day's events without asking the server
  std::vector<Window> windows = HeardOf(line, lines, now, ahead);
  std::vector<Window> begun;
  for (const json& row : database.Rows("SELECT * FROM begun WHERE line = ? ORDER BY begins", line["id"]))
    begun.push_back({row["begins"], row["ends"], row["id"]});
  std::set<std::string> names;
  for (Window& window : windows) {
    const Window* event = nullptr;  // as it was written down: the latest that had begun by then
    for (const Window& each : begun) {
      bool hasBegun = each.from <= std::max(now, window.from);
      if (each.Meets(window) && !names.contains(each.id) && (!event || hasBegun)) event = &each;
    }
    window.id = event ? event->id : FirstName(line, window);
    while (names.contains(window.id)) window.id += "b";
    names.insert(window.id);

    // An event that was on, and would now begin later, is only paused: its old days stay written down, since the new ones may
    // be a mistake.
    bool isPaused = event && event->from <= now && now < window.from;
    bool isUnchanged = event && event->from == window.from && event->to == window.to;
    bool beginsSoon = window.from <= soon && now <= window.to;
    bool mustBeNoted = event ? !isPaused && !isUnchanged : beginsSoon;
    if (mustBeNoted) change.Run("INSERT OR REPLACE INTO begun VALUES(?, ?, ?, ?)", window.id, line["id"], window.from, window.to);
  }
  // What was written down too early is forgotten, and so is an event that has become a part of another one.
  for (const Window& each : begun) {
    if (names.contains(each.id)) continue;
    bool neverBegan = each.from > now;
    bool isPartOfAnother = std::ranges::any_of(windows, [&](const Window& window) { return window.Meets(each); });
    if (neverBegan || isPartOfAnother) change.Run("DELETE FROM begun WHERE id = ?", each.id);
  }
  return windows;
}

void Calendar::Note(Transaction& change, const std::string& type) {
  const json& lines = world.content.Read("events.json");
  for (const json& line : lines)
    if (line["type"] == type) Follow(change, line, lines);
}

std::string Calendar::NameOf(const json& line, const Window& window) const {
  json noted = database.One("SELECT id FROM begun WHERE line = ? AND begins = ? AND ends = ?", line["id"], window.from, window.to);
  return noted.is_null() ? FirstName(line, window) : noted["id"].get<std::string>();
}

// ---- Calls of games

json Calendar::GetEvents(Transaction& change, Call&) {
  const std::string& content = world.options.content;
  json events = json::array(), trials = json::array();
  int64_t ahead = world.options.developer ? Now() + 60 * DAY : 0;  // developers set their clocks ahead, to try what is to come
  const json& lines = world.content.Read("events.json");
  // After a refusal, games keep the events that they have, and ask again later.
  if (!lines.is_array()) throw Refusal{Failed, "the calendar can't be read"};
  const Edition calendar({content + "/events.json"});
  for (const json& line : lines) {
    std::vector<fs::path> files;
    json info = Settings(content, line, files), segments = json::array(), tags = json::array();
    for (const json& segment : line.value("segments", json::array()))
      segments.push_back({{"name", segment["name"]}, {"info", Settings(content, segment, files)}});
    for (const json& tag : line.value("tags", json::array())) {
      tags.push_back(tag["id"]);
      json trial = {{"id", tag["id"]}, {"type", tag["type"]}, {"status", "active"}, {"info", Settings(content, tag, files)}};
      if (std::find(trials.begin(), trials.end(), trial) == trials.end()) trials.push_back(trial);
    }
    const Edition edition(files, std::hash<json>()(line));
    json event = {{"type", line["type"]},
                  {"status", "active"},
                  {"applyVerFrom", 0},
                  {"applyVerTo", 0},
                  {"lastupdate", std::max(calendar.changed, edition.changed)},
                  {"ver", edition.number},
                  {"eventMode", line.value("eventMode", segments.empty() ? 0 : 1)},
                  {"tags", tags},
                  {"timeMode", 0},
                  {"systemInfo", {{"utcOffset", 0}, {"timeOpt", line.value("server", false) ? 1 : 0}}},
                  {"timeInfo", {{"startTime", 0}, {"interval", 0}, {"waitNext", 0}}}};
    for (const Window& window : Follow(change, line, lines, ahead)) {
      event["id"] = window.id;
      event["fromDate"] = window.from;
      event["toDate"] = window.IsEndless() ? 0 : window.to;
      event["info"] = Dressed(info, std::max(window.from, Now()));
      event["segments"] = segments;
      for (json& segment : event["segments"]) segment["info"] = Dressed(segment["info"], std::max(window.from, Now()));
      events.push_back(event);
    }
  }
  return {{"data", events}, {"tags", trials}, {"serverTime", Now()}};
}

// ---- Designers' mistakes

// Throws what is wrong with the settings of a line, of one of its segments or of its tags.
static void CheckSettings(const std::string& content, const json& settings) {
  for (const char* part : {"keys", "tables"})
    Expect(settings.value(part, json::object()).is_object(), std::string(part) + " stand in { and }, as {\"name\": \"value\"}");
  const json keys = settings.value("keys", json::object()), tables = settings.value("tables", json::object());
  for (const auto& [key, value] : keys.items())
    Expect(value.is_primitive() && !value.is_null() && value != "", key + (value == "" ? " is empty" : " is no plain value"));
  for (const auto& [key, table] : tables.items())
    Expect(table.is_string() && table != "", key + " is " + table.dump() + "; the name of a table, without .csv");
  std::vector<fs::path> files;
  Settings(content, settings, files);
  for (const fs::path& file : files) {
    if (fs::exists(file)) continue;
    std::string problem = "there is no " + fs::relative(file, content).string();
    if (file.parent_path() == fs::path(content) / "tables") throw UnknownName(UnknownName::Table, file.stem(), problem);
    throw std::runtime_error(problem);
  }
}

void Calendar::Check(const json& line, const json& gates) const {
  Expect(line.is_object(), line.dump() + " is no line; one stands in { and }");
  auto expect = [](const json& entry, const char* name, auto isRight, const char* right) {
    bool isThere = entry.is_object() && entry.contains(name);
    Expect(isThere && (entry[name].*isRight)(),
           std::string(name) + (isThere ? " is " + entry[name].dump() : " is missing") + "; " + right);
  };
  for (const char* name : {"id", "type"}) expect(line, name, &json::is_string, "a name in quotes");
  for (const char* name : {"always", "server"})
    if (line.contains(name)) expect(line, name, &json::is_boolean, "true or false, without quotes");
  for (const char* name : {"days", "yearly"})
    if (line.contains(name)) expect(line, name, &json::is_string, "days as \"5/23@9\", yearly as \"12-29/01-05\"");
  if (line.contains("eventMode")) expect(line, "eventMode", &json::is_number_integer, "a number");
  std::string type = line["type"];
  Expect(line["id"] != "", "id is empty");
  if (type != "RemoteConfig" && gates.is_object() && !gates.contains("Unlock_Level_" + type))
    throw UnknownName(UnknownName::Event, type, "the line \"gates\" names no level for the kind " + type);
  Plan{line};
  CheckSettings(world.options.content, line);
  if (type == "GameTheme") expect(line.value("keys", json()), "Theme_Type", &json::is_string, "the look of these days");
  for (const char* list : {"segments", "tags"}) {
    if (!line.contains(list)) continue;
    expect(line, list, &json::is_array, "they stand in [ and ]");
    for (const json& each : line[list]) {
      expect(each, list[0] == 's' ? "name" : "id", &json::is_string, "a name in quotes");
      if (list[0] == 't') expect(each, "type", &json::is_string, "a name in quotes");
      CheckSettings(world.options.content, each);
    }
  }
}

Calendar::Clash Calendar::FindClash(const json& line, const json& others) const {
  const int64_t far = Now() + 2 * 366 * DAY;  // by then, whatever comes once a year has come twice
  std::vector<Window> lost = Plan(line).From(Now(), far);
  std::erase_if(lost, [far](const Window& window) { return window.from >= far; });
  size_t all = lost.size();
  std::erase_if(lost, [&](const Window& window) { return !FindOther(line, window, others); });
  if (lost.empty()) return {};
  std::optional<Shared> shared = FindOther(line, lost[0], others);
  std::string other = "the line " + shared->line["id"].dump() + " of its kind";
  if (lost.size() == all) return {"it shares days with " + other + ", the first on " + Written(shared->day), false};
  return {"it isn't on from " + Written(lost[0].from) + " to " + Written(lost[0].to) + ": " + other + " has some of these days",
          true};
}

// ---- What is on

Running Calendar::Find(const std::string& type, int64_t time) const {
  const json& lines = world.content.Read("events.json");
  for (const json& line : lines) {
    if (line.value("type", "") != type || line.value("always", false)) continue;
    for (const Window& window : Plan(line).From(time)) {
      if (time < window.from || window.to < time || FindOther(line, window, lines)) continue;
      return {NameOf(line, window), window.from, window.to, line};
    }
  }
  return {};
}

// The rules by which offers come to players. Games ignore a new edition unless its `ver` is higher than that of the old one
// with the same id, so each edition gets an id of its own.
json Calendar::GetLiveOps(Call&) {
  const Edition edition({world.options.content + "/liveops"});
  json address = {{"key", "ConfigURL"}, {"val", std::string(ADDRESS) + "/liveops.zip"}};
  json rules = {{"id", "rules-" + std::to_string(edition.number)},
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
