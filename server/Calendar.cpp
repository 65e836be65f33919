// The calendar of events, their tables, the offer rules, the player's logs, and every file that is downloaded.
#include <sys/stat.h>
#include <zip.h>

#include <filesystem>
#include <fstream>
#include <memory>

#include "HomeServer.h"

namespace fs = std::filesystem;

static constexpr int64_t DAY = 86400;
static constexpr int64_t FIRST_MONDAY = 1704067200;   // 2024-01-01, where the calendar begins to count
static constexpr int64_t FARTHEST_ZONE = 14 * 3600;   // an event lasts until midnight of the player's own clock
static constexpr uintmax_t LARGEST_FILE = 64 << 20;

// ---- Events

// Seconds since 2024 of the newest change, also of files in these folders. The game fetches tables again when it has grown.
static int64_t Version(const std::vector<fs::path>& files) {
  int64_t newest = 0;
  auto look = [&](const fs::path& file) {
    struct stat found{};
    if (::stat(file.c_str(), &found) == 0) newest = std::max(newest, int64_t(found.st_mtime) - FIRST_MONDAY);
  };
  for (const fs::path& file : files) {
    look(file);
    std::error_code none;
    for (const auto& entry : fs::recursive_directory_iterator(file, none)) look(entry.path());
  }
  return newest;
}

struct Window {
  int64_t from, to;  // with its last second
};

static int64_t DayOfYear(int year, const std::string& monthDay) {
  tm date{};
  date.tm_year = year - 1900;
  date.tm_mon = std::stoi(monthDay.substr(0, 2)) - 1;
  date.tm_mday = std::stoi(monthDay.substr(3, 2));
  return ::timegm(&date);
}

// The windows of a line that are not over yet anywhere: the running one, the next, and all that begin until `ahead`.
static std::vector<Window> Windows(const json& line, int64_t now, int64_t ahead = 0) {
  std::vector<Window> windows;
  auto add = [&](int64_t from, int64_t to) {
    bool isNext = windows.size() < 2 || (windows.size() < 3 && windows[0].to < now);
    if (to + FARTHEST_ZONE > now && (isNext || from < ahead)) windows.push_back({from, to});
  };
  if (line.contains("yearly")) {  // "12-29/01-05", both days included
    std::string days = line["yearly"];
    int number = 0;
    if (std::sscanf(days.c_str(), "%2d-%2d/%2d-%2d", &number, &number, &number, &number) != 4 || days.size() != 11) throw std::runtime_error("yearly: " + days);
    std::string from = days.substr(0, 5), to = days.substr(6, 5);
    time_t seconds = now;
    int year = ::gmtime(&seconds)->tm_year + 1900;
    for (int y = year - 1; y <= year + 1; y++) add(DayOfYear(y, from), DayOfYear(y + (to < from), to) + DAY - 1);
  } else {  // "5/23@9": five days on, 23 off, the first time on day 9
    int on = 0, off = 0, first = 0;
    if (std::sscanf(line.value("days", "").c_str(), "%d/%d@%d", &on, &off, &first) != 3 || on < 1 || off < 0) throw std::runtime_error("days: " + line.value("days", "none"));
    int64_t period = (on + off) * DAY, start = FIRST_MONDAY + first * DAY;
    int64_t from = start + std::max<int64_t>(0, (now - FARTHEST_ZONE - start) / period) * period;
    for (int i = 0; i < 4 || from < ahead; i++, from += period) add(from, from + on * DAY - 1);
  }
  return windows;
}

static std::string DateId(int64_t time) {
  time_t seconds = time;
  char text[16];
  return {text, ::strftime(text, sizeof text, "%Y%m%d", ::gmtime(&seconds))};
}

// Plain values and the addresses of tables, as the game reads them. `files` gets all that they are made of.
static json Settings(const std::string& content, const json& line, std::vector<fs::path>& files) {
  json keys = json::array(), values = line.value("keys", json::object()), tables = line.value("tables", json::object());
  for (const auto& [key, value] : values.items()) {
    keys.push_back({{"key", key}, {"val", value.is_string() ? value : json(value.dump())}});
    std::string text = keys.back()["val"];
    if (text.starts_with(HomeServer::ADDRESS)) files.push_back(content + "/files" + text.substr(std::string(HomeServer::ADDRESS).size()));
  }
  for (const auto& [key, table] : tables.items()) {
    std::string name = table;
    files.push_back(content + "/tables/" + name + ".csv");
    keys.push_back({{"key", key}, {"val", HomeServer::ADDRESS + ("/tables/" + name + ".csv")}});
  }
  return {{"keys", keys}};
}

// The value "Season" stands for the look that the whole game wears at this time; "SeasonColorPop" becomes "XmasColorPop", or "ColorPop".
json HomeServer::Dressed(json info, int64_t time) const {
  for (json& each : info["keys"]) {
    std::string value = each["val"], season = "Season";
    if (!value.starts_with(season)) continue;
    Running look = FindRunning("GameTheme", time);
    std::string rest = value.substr(season.size());
    each["val"] = look.id.empty() ? (rest.empty() ? "Default" : rest) : look.line.at("keys").at("Theme_Type").get<std::string>() + rest;
  }
  return info;
}

json HomeServer::GetEvents(Call&) {
  json events = json::array(), trials = json::array();
  int64_t ahead = options.developer ? Now() + 60 * DAY : 0;  // developers set their clocks on
  for (const json& line : Content("events.json")) {
    std::string id = line["id"];
    std::vector<fs::path> files = {options.content + "/events.json"};
    json info = Settings(options.content, line, files), segments = json::array(), tags = json::array();
    for (const json& segment : line.value("segments", json::array())) segments.push_back({{"name", segment["name"]}, {"info", Settings(options.content, segment, files)}});
    for (const json& tag : line.value("tags", json::array())) {
      tags.push_back(tag["id"]);
      json trial = {{"id", tag["id"]}, {"type", tag["type"]}, {"status", "active"}, {"info", Settings(options.content, tag, files)}};
      if (std::find(trials.begin(), trials.end(), trial) == trials.end()) trials.push_back(trial);
    }
    int64_t version = Version(files);
    bool always = line.value("always", false);
    for (const Window& window : always ? std::vector<Window>{{0, 0}} : Windows(line, Now(), ahead)) {
      events.push_back({{"id", always ? id : id + "-" + DateId(window.from)}, {"type", line["type"]}, {"status", "active"},
                        {"applyVerFrom", 0}, {"applyVerTo", 0}, {"lastupdate", version}, {"ver", version},
                        {"fromDate", window.from}, {"toDate", window.to}, {"info", Dressed(info, std::max(window.from, Now()))}, {"eventMode", line.value("eventMode", segments.empty() ? 0 : 1)},
                        {"segments", segments}, {"systemInfo", {{"utcOffset", 0}, {"timeOpt", line.value("server", false) ? 1 : 0}}},
                        {"tags", tags}, {"timeMode", 0}, {"timeInfo", {{"startTime", 0}, {"interval", 0}, {"waitNext", 0}}}});
    }
  }
  return {{"data", events}, {"tags", trials}, {"serverTime", Now()}};
}

// Throws what is wrong with a line of the calendar.
void HomeServer::CheckEvent(const json& line, const json& gates) const {
  std::string type = line.at("type"), id = line.at("id");
  if (type != "RemoteConfig" && !gates.contains("Unlock_Level_" + type)) throw std::runtime_error("the line \"gates\" names no level for the kind " + type);
  if (!line.value("always", false)) Windows(line, Now());
  auto check = [&](const json& settings) {
    std::vector<fs::path> files;
    Settings(options.content, settings, files);
    for (const fs::path& file : files)
      if (!fs::exists(file)) throw std::runtime_error("there is no " + fs::relative(file, options.content).string());
    json keys = settings.value("keys", json::object());
    for (const auto& [key, value] : keys.items())
      if (value == "") throw std::runtime_error(key + " is empty");
  };
  check(line);
  for (const char* list : {"segments", "tags"})
    for (const json& each : line.value(list, json::array())) {
      if (!each.at(list[0] == 's' ? "name" : "id").is_string()) throw std::runtime_error(std::string(list) + " without a name");
      check(each);
    }
  for (const json& tag : line.value("tags", json::array())) tag.at("type").get<std::string>();
}

// Two lines of one kind never share a day: the game would take one of them, and begin its record anew. Offers that come by rules
// take turns; the numbers of their rules begin their ids.
bool HomeServer::Meet(const json& one, const json& other) const {
  if (one["type"] != other["type"] || one["type"] == "RemoteConfig") return false;
  auto comesByRule = [](const json& line) { return std::isdigit(line["id"].get<std::string>()[0]) != 0; };
  if (comesByRule(one) && comesByRule(other)) return false;
  if (one.value("always", false) || other.value("always", false)) return true;
  std::vector<Window> others = Windows(other, Now(), Now() + 400 * DAY);
  for (const Window& a : Windows(one, Now(), Now() + 400 * DAY))
    for (const Window& b : others)
      if (a.from <= b.to && b.from <= a.to) return true;
  return false;
}

HomeServer::Running HomeServer::FindRunning(const std::string& type, int64_t time) const {
  for (const json& line : Content("events.json")) {
    if (line.value("type", "") != type || line.value("always", false)) continue;
    for (const Window& window : Windows(line, time))
      if (window.from <= time && time <= window.to) return {line.at("id").get<std::string>() + "-" + DateId(window.from), window.from, window.to, line};
  }
  return {};
}

std::vector<std::map<std::string, std::string>> HomeServer::Table(const std::string& name) const {
  std::ifstream file(options.content + "/tables/" + name + ".csv");
  std::vector<std::vector<std::string>> rows;
  for (std::string line; std::getline(file, line);) {
    if (line.ends_with('\r')) line.pop_back();
    std::vector<std::string>& cells = rows.emplace_back(1);
    for (char letter : line)
      if (letter == ',') cells.emplace_back();
      else cells.back() += letter;
  }
  std::vector<std::map<std::string, std::string>> table;
  for (size_t i = 2; i < rows.size() && !rows[i][0].empty(); i++) {
    table.emplace_back();
    for (size_t k = 0; k < rows[0].size() && k < rows[i].size(); k++) table.back()[rows[0][k]] = rows[i][k];
  }
  return table;
}

json HomeServer::GetLiveOps(Call&) {
  std::vector<fs::path> files;
  std::error_code error;
  for (const auto& entry : fs::recursive_directory_iterator(options.content + "/liveops", error)) files.push_back(entry.path());
  int64_t version = Version(files);
  json rules = {{"id", "rules"}, {"type", "Default"}, {"status", "active"}, {"applyVerFrom", 0}, {"applyVerTo", 0}, {"lastupdate", version},
                {"ver", version}, {"fromDate", 0}, {"toDate", 0}, {"info", {{"keys", {{{"key", "ConfigURL"}, {"val", std::string(ADDRESS) + "/liveops.zip"}}}}}}};
  return {{"data", {rules}}, {"serverTime", Now()}};
}

json HomeServer::PostLogs(Call& call) {
  const json& logs = call.body["logs"];
  if (!logs.is_array()) throw Refusal{Invalid, "logs"};
  for (size_t i = 0; i < logs.size() && i < 50; i++) {
    database.Run("INSERT INTO log VALUES(?, ?, ?)", Now(), call.player, logs[i].dump());
    if (logs[i].is_object() && logs[i].value("logName", json()) == "teamgift") ShareGift(call.player, logs[i]);
  }
  database.Run("DELETE FROM log WHERE rowid <= (SELECT MAX(rowid) FROM log) - 10000");
  return json::object();
}

// ---- Files

// A folder as an archive, as it is at this moment.
static std::string Pack(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink))
    if (entry.is_regular_file() && entry.path().filename().string()[0] != '.') files.push_back(entry.path());
  std::sort(files.begin(), files.end());

  zip_error_t error{};
  zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, &error);
  zip_source_keep(bytes);
  zip_t* archive = zip_open_from_source(bytes, ZIP_TRUNCATE, &error);
  if (!archive) throw std::runtime_error("can't make an archive");
  for (const fs::path& file : files)
    zip_file_add(archive, fs::relative(file, folder).c_str(), zip_source_file(archive, file.c_str(), 0, 0), ZIP_FL_ENC_UTF_8);
  std::string packed;
  if (zip_close(archive) == 0 && zip_source_open(bytes) == 0) {
    zip_source_seek(bytes, 0, SEEK_END);
    packed.resize(size_t(std::max<zip_int64_t>(0, zip_source_tell(bytes))));
    zip_source_seek(bytes, 0, SEEK_SET);
    zip_source_read(bytes, packed.data(), packed.size());
    zip_source_close(bytes);
  }
  zip_source_free(bytes);
  return packed;
}

bool HomeServer::IsSafe(const std::string& path) {
  if (path.empty() || path[0] != '/' || path.find_first_of(std::string("\\\0", 2)) != path.npos) return false;
  for (size_t slash = 0; slash != path.npos; slash = path.find('/', slash + 1))
    if (slash + 1 >= path.size() || path[slash + 1] == '.' || path[slash + 1] == '/') return false;
  return true;
}

bool HomeServer::FindFile(const std::string& path, Reply& reply) const {
  if (!IsSafe(path)) return false;
  std::vector<std::string> roots = {options.content + "/files", options.built};
  if (path.starts_with("/tables/") || path == "/liveops.zip") roots = {options.content};
  for (const std::string& root : roots) {
    std::error_code error;
    fs::path file = root + path, folder = file;
    reply.type = path.ends_with(".png") ? "image/png" : path.ends_with(".json") ? "application/json" : path.ends_with(".csv") ? "text/csv" : "application/octet-stream";
    if (fs::is_regular_file(file, error) && fs::file_size(file, error) <= LARGEST_FILE) {
      std::ifstream in(file, std::ios::binary);
      reply.body.assign(std::istreambuf_iterator<char>(in), {});
      return true;
    }
    if (path.ends_with(".zip") && fs::is_directory(folder.replace_extension(), error)) {
      reply.body = Pack(folder);
      return true;
    }
  }
  return false;
}
