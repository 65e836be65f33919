#include "Content.h"

#include <strings.h>
#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

#include "Files.h"
#include "JsonText.h"
#include "World.h"
#include "engine/core/Text.h"
#include "engine/data/SheetRows.h"
#include "framework/util/PlayerText.h"

namespace home {

namespace fs = std::filesystem;

static constexpr uintmax_t LARGEST_FILE = 64 << 20;  // bytes, to download
static constexpr int MOST_GOODS = 10'000'000;        // of one kind in one gift; pieces or seconds

// ---- Goods

const std::vector<std::string> Content::REWARDS = {"Coin",       "Bomb",    "Hammer",        "Clock",  "TNT",     "Horseshoe",
                                                   "RocketBall", "Colours", "DoubleCollect", "Live",   "Shooter", "Bronze",
                                                   "Silver",     "Gold",    "Diamond",       "Mystery"};

bool IsSame(const std::string& one, const std::string& other) { return ::strcasecmp(one.c_str(), other.c_str()) == 0; }
bool InAnyCase::operator()(const std::string& one, const std::string& other) const {
  return ::strcasecmp(one.c_str(), other.c_str()) < 0;
}

int Content::RewardKind(const std::string& name) {
  auto kind = std::find_if(REWARDS.begin(), REWARDS.end(), [&](const std::string& each) { return IsSame(each, name); });
  if (kind == REWARDS.end()) throw UnknownName(UnknownName::Reward, name, "no reward is called \"" + name + "\"");
  return int(kind - REWARDS.begin());
}

int Content::RewardWay(const std::string& name) {
  if (IsSame(name, "Time")) return 1;
  return IsSame(name, "CollectionPack") ? 2 : 0;
}

// Designers may write the names that tables use. Games get numbers.
static void ReadReward(json& reward) {
  Expect(reward.is_object() && reward.contains("rewardType"),
         "rewardType is missing; as {\"rewardType\": \"Coin\", \"amount\": 200}");
  json &kind = reward["rewardType"], &way = reward["addType"], &amount = reward["amount"];
  if (kind.is_string()) kind = Content::RewardKind(kind);
  if (way.is_string()) {
    Expect(Content::RewardWay(way) > 0 || IsSame(way, "Item"), "addType can't be " + way.dump() + "; Item, Time or CollectionPack");
    way = Content::RewardWay(way);
  }
  if (way.is_null()) way = 0;
  Expect(kind.is_number_integer() && kind >= 0 && kind <= 15, "there is no reward " + kind.dump());
  Expect(way.is_number_integer() && way >= 0 && way <= 2, "addType can't be " + way.dump() + "; Item, Time or CollectionPack");
  Expect(amount.is_number_integer() && amount >= 1, "amount is " + amount.dump() + "; a whole number from 1 on");
  Expect(amount <= MOST_GOODS, "amount is " + amount.dump() + "; " + std::to_string(MOST_GOODS) + " at most");
}

// A list of rewards, or of places in a ranking that have such a list as their "items".
static void ReadGoods(json& goods, std::string& path) {
  Expect(goods.is_array(), "goods stand in [ and ]");
  const std::string list = path;
  for (size_t i = 0; i < goods.size(); i++) {
    path = list + "/" + std::to_string(i);
    bool isPlace = goods[i].is_object() && goods[i].contains("items");
    if (isPlace) {
      path += "/items";
      ReadGoods(goods[i]["items"], path);
    } else {
      ReadReward(goods[i]);
    }
  }
}

// What a gift code brings: goods, or the rights of a tester.
static void ReadCode(json& code, std::string& path) {
  if (code == json{{"tester", true}}) return;
  ReadGoods(code, path);
  Expect(!code.empty(), "it holds nothing");  // a player who typed it would use it up for nothing
}

// ---- Teams and their talk

// A member that must be a text.
static std::string Word(const json& entry, const char* name) {
  auto found = entry.find(name);
  Expect(found != entry.end() && found->is_string() && !found->get_ref<const std::string&>().empty(),
         std::string(name) + " is missing");
  return *found;
}
static void ExpectNumber(const json& entry, const char* name, int least, int most) {
  json number = entry.value(name, json(least));
  Expect(number.is_number_integer() && number >= least && number <= most,
         std::string(name) + " " + number.dump() + "; from " + std::to_string(least) + " to " + std::to_string(most));
}

// How a team's computed members talk.
static const std::set<std::string> MOODS = {"merry", "calm", "keen"};

static void CheckTeam(const json& team, const json& others) {
  Expect(team.is_object(), "no team");
  std::string id = Word(team, "id"), name = Word(team, "name");
  for (const json& other : others) Expect(other["id"] != id, "the id " + id + " stands twice");
  Expect(MOODS.contains(Word(team, "mood")), "the mood " + team["mood"].dump() + "; merry, calm or keen");
  for (const auto& [key, text] : team.items())
    Expect((key != "description" && key.size() != 2) || text.is_string(), "the " + key + " is no text");
  ExpectNumber(team, "icon", 0, 27);
  ExpectNumber(team, "type", Team::Public, Team::Private);
  ExpectNumber(team, "requiredLevel", 0, 9999);
  ExpectNumber(team, "requiredLeague", 0, 4);
  ExpectNumber(team, "members", 0, 50);
}

static void CheckLine(const json& line) {
  Expect(line.is_object(), "no line");
  Word(line, "text");
  Expect(!line.contains("mood") || MOODS.contains(Word(line, "mood")),
         "the mood " + line.value("mood", json()).dump() + "; merry, calm or keen");
  Expect(!line.contains("when") || Mates::MOMENTS.contains(Word(line, "when")),
         "when: " + line.value("when", json()).dump() + "; morning, noon, evening, late or weekend");
  for (const auto& [key, text] : line.items()) {
    bool isTranslation = key.size() == 2 && key != "to";  // as "de"
    if (key != "text" && !isTranslation) continue;
    size_t letters = Text::Characters(Word(line, key.c_str())).size();
    Expect(letters <= PlayerText::LONGEST_MESSAGE, key + " has " + std::to_string(letters) + " letters; 80 at most");
  }
  for (const char* list : {"to", "but"})
    for (const json& word : line.value(list, json::array()))
      Expect(word.is_string(), std::string(list) + ": " + word.dump() + " is no word");
  Expect(line.value("always", json(true)).is_boolean(), "always is " + line.value("always", json()).dump() + "; true or false");
}

// ---- Files

void Content::Tell(const Slip& slip, const std::string& outcome) const {
  if (world.options.onSlip) world.options.onSlip(slip);
  else std::fprintf(stderr, "%s:%d: %s%s\n", slip.file.c_str(), slip.line, slip.problem.c_str(), outcome.c_str());
}

void Content::KeepUsable(const std::string& file, const JsonText& text, const std::string& path, json& entries,
                         const Check& check) const {
  Expect(entries.is_structured(), path + " is no list");
  json usable = entries.is_array() ? json::array() : json::object();
  int number = 0;
  for (auto& [key, entry] : entries.items()) {
    std::string place = path + (entries.is_array() ? std::to_string(number) : key);
    number++;
    try {
      check(entry, usable, place);
      if (entries.is_array()) usable.push_back(entry);
      else usable[key] = entry;
    } catch (const std::exception& error) {
      Tell({file, text.LineOf(place), error.what(), dynamic_cast<const UnknownName*>(&error)});
    }
  }
  entries = std::move(usable);
}

void Content::KeepUsable(const std::string& file, const JsonText& text, json& entries) const {
  if (file == "events.json") {
    Expect(entries.is_array(), "the lines stand in [ and ]");
    json gates;
    for (const json& line : entries)
      if (line.is_object() && line.value("type", json()) == "RemoteConfig") gates = line.value("keys", json());
    KeepUsable(file, text, "", entries, [&](json& line, const json& others, std::string& path) {
      world.calendar.Check(line, gates);
      Calendar::Clash clash = world.calendar.FindClash(line, others);
      if (!clash.problem.empty())
        Tell({.file = file, .line = text.LineOf(path), .problem = clash.problem, .isUsed = clash.isOnElse});
    });
  } else if (file == "teams.json") {
    KeepUsable(file, text, "", entries, [](json& team, const json& others, std::string&) { CheckTeam(team, others); });
  } else if (file == "chat.json") {
    for (const char* list : {"lines", "answers"})
      KeepUsable(file, text, list + std::string("/"), entries.at(list),
                 [](json& line, const json&, std::string&) { CheckLine(line); });
    for (const char* term : {"greeting", "answer"}) Word(entries.at("support"), term);
  } else if (file == "state.json") {
    Expect(entries.is_object() && entries.value("status", json("")).is_string() && entries.value("update", json(0)).is_number(),
           "status is a word, update a number");
  } else if (file == "codes.json" || file == "rewards.json") {
    Expect(entries.is_object(), "goods need names");
    auto read = file == "codes.json" ? &ReadCode : &ReadGoods;
    KeepUsable(file, text, "", entries, [read](json& goods, const json&, std::string& path) { read(goods, path); });
  }
}

const json& Content::Read(const std::string& file) const { return ReadJson(world.options.content + "/" + file); }

// The last good state of a file. It lies beside the database, so that it is there after a restart, too.
fs::path Content::KeptFile(const std::string& name) const { return world.options.store + ".content/" + name; }

const json& Content::ReadJson(const std::string& path) const {
  std::error_code error;
  Cached& cached = files[path];
  int64_t changed = fs::last_write_time(path, error).time_since_epoch().count();
  if (error || changed == cached.changed) return cached.value;
  bool isFirst = std::exchange(cached.changed, changed) == 0;
  std::string written = ReadFile(path), name = fs::path(path).filename();
  JsonText text(written);
  try {
    constexpr bool THROWS = true, TAKES_REMARKS = true;
    json value = json::parse(written, nullptr, THROWS, TAKES_REMARKS);
    KeepUsable(name, text, value);
    cached.value = std::move(value);
    if (world.options.store != ":memory:") WriteFile(KeptFile(name), cached.value.dump());
  } catch (const std::exception& error) {
    if (isFirst) cached.value = json::parse(ReadFile(KeptFile(name)), nullptr, false);
    if (cached.value.is_discarded()) cached.value = json::object();
    Tell({name, std::max(1, text.slipLine), text.slip.empty() ? error.what() : text.slip},
         cached.value.empty() ? "; nobody gets what it holds" : "; the last good state stays");
  }
  return cached.value;
}

// ---- Tables

// The first row of a table names its columns, the second one is for remarks, and an empty one ends it. The game reads tables in
// the same way.
std::vector<Row> Content::Table(const std::string& name) const {
  constexpr size_t FIRST_ROW = 2;
  std::vector<SheetRows::Row> rows = SheetRows::Split(ReadFile(world.options.content + "/tables/" + name + ".csv"));
  std::vector<Row> table;
  for (size_t i = FIRST_ROW; i < rows.size() && !rows[i].empty() && !rows[i][0].empty(); i++) {
    table.emplace_back();
    for (size_t k = 0; k < rows[0].size() && k < rows[i].size(); k++) table.back()[rows[0][k]] = rows[i][k];
  }
  return table;
}

int Content::Number(std::string cell) {
  std::erase(cell, ',');
  return std::atoi(cell.c_str());
}

// "Coin; Bomb" holds two names. None of them has a blank itself.
static std::vector<std::string> SplitList(const std::string& cell) {
  std::vector<std::string> parts(1);
  for (char letter : cell) {
    if (letter == ';') parts.emplace_back();
    else if (letter != ' ') parts.back() += letter;
  }
  return parts;
}

json Content::Items(const Row& row) {
  std::vector<std::string> kinds = SplitList(row.at("rewardTypeList")), amounts = SplitList(row.at("rewardAmountList"));
  std::vector<std::string> ways = SplitList(row.at("rewardAddTypeList"));
  json items = json::array();
  for (size_t i = 0; i < kinds.size(); i++) {
    int amount = Number(amounts.at(i));
    if (amount < 1) continue;  // a slip in the table must never take something from a player
    items.push_back({{"rewardType", RewardKind(kinds[i])}, {"amount", amount}, {"addType", RewardWay(ways.at(i))}});
  }
  return items;
}

bool Content::GivesAll(const Row& row) {
  const std::string& kinds = row.at("rewardTypeList");
  return kinds.empty() || Items(row).size() == SplitList(kinds).size();
}

// ---- Files to download

// Makes an archive of a folder as it is now.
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

bool Content::IsSafe(const std::string& path) {
  if (path.empty() || path[0] != '/' || path.find_first_of(std::string("\\\0", 2)) != path.npos) return false;
  for (size_t slash = 0; slash != path.npos; slash = path.find('/', slash + 1))
    if (slash + 1 >= path.size() || path[slash + 1] == '.' || path[slash + 1] == '/') return false;
  return true;
}

static const char* TypeOf(const std::string& path) {
  if (path.ends_with(".png")) return "image/png";
  if (path.ends_with(".json")) return "application/json";
  return path.ends_with(".csv") ? "text/csv" : "application/octet-stream";
}

bool Content::FindFile(const std::string& path, Reply& reply) const {
  if (!IsSafe(path)) return false;
  std::vector<std::string> roots = {world.options.content + "/files", world.options.built};
  if (path.starts_with("/tables/") || path == "/liveops.zip") roots = {world.options.content};
  for (const std::string& root : roots) {
    std::error_code error;
    fs::path file = root + path, folder = file;
    reply.type = TypeOf(path);
    if (fs::is_regular_file(file, error) && fs::file_size(file, error) <= LARGEST_FILE) {
      reply.body = ReadFile(file);
      return true;
    }
    if (path.ends_with(".zip") && fs::is_directory(folder.replace_extension(), error)) {
      reply.body = Pack(folder);
      return true;
    }
  }
  return false;
}

}  // namespace home
