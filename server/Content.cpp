// What designers edit: read anew when it has changed. Whatever can't be used is left out, and named with its file and line.
#include <algorithm>
#include <filesystem>
#include <fstream>

#include "HomeServer.h"

namespace fs = std::filesystem;

// The line on which each entry of a list or record begins, by its number or name.
static std::map<std::string, int> LinesOf(const std::string& text) {
  std::map<std::string, int> lines;
  int line = 1, depth = 0, count = 0;
  bool isList = false, begins = false;
  for (size_t i = 0; i < text.size(); i++) {
    char letter = text[i];
    if (letter == '\n') line++;
    if (::isspace(uint8_t(letter))) continue;
    if (letter == '/') {  // a remark
      bool isLong = text[i + 1] == '*';
      size_t end = std::min(text.find(isLong ? "*/" : "\n", i + 2), text.size() - 1);
      line += int(std::count(text.begin() + long(i), text.begin() + long(end), '\n'));
      i = isLong ? end + 1 : end - 1;
      continue;
    }
    if (begins && letter != ']' && letter != '}') {
      lines[isList ? std::to_string(count++) : text.substr(i + 1, text.find('"', i + 1) - i - 1)] = line;
      begins = false;
    }
    if (letter == '"') {
      while (++i < text.size() && text[i] != '"') i += text[i] == '\\';
    } else if (letter == '{' || letter == '[') {
      if (++depth == 1) begins = true, isList = letter == '[';
    } else if (letter == '}' || letter == ']') {
      depth--;
    } else if (letter == ',' && depth == 1) {
      begins = true;
    }
  }
  return lines;
}

// ---- Goods

int HomeServer::RewardKind(std::string name) {
  static const std::vector<std::string> KINDS = {"coin", "bomb", "hammer", "clock", "tnt", "horseshoe", "rocketball", "colours", "doublecollect",
                                                 "live", "shooter", "bronze", "silver", "gold", "diamond", "mystery"};
  for (char& letter : name) letter = char(::tolower(uint8_t(letter)));
  auto kind = std::find(KINDS.begin(), KINDS.end(), name);
  if (kind == KINDS.end()) throw std::runtime_error("no reward is called " + name);
  return int(kind - KINDS.begin());
}

int HomeServer::RewardWay(std::string name) {
  for (char& letter : name) letter = char(::tolower(uint8_t(letter)));
  return name == "time" ? 1 : name == "collectionpack" ? 2 : 0;
}

// Goods may be called by the names that tables use. Throws what is wrong with them.
static void ReadGoods(json& value) {
  if (value.is_object() && value.contains("rewardType")) {
    json &kind = value["rewardType"], &way = value["addType"];
    if (kind.is_string()) kind = HomeServer::RewardKind(kind);
    if (way.is_string()) way = HomeServer::RewardWay(way);
    if (way.is_null()) way = 0;
    if (!kind.is_number_integer() || kind < 0 || kind > 15) throw std::runtime_error("there is no reward " + kind.dump());
    if (!way.is_number_integer() || way < 0 || way > 2) throw std::runtime_error("addType " + way.dump());
    if (!value["amount"].is_number_integer() || value["amount"] < 1) throw std::runtime_error("amount " + value["amount"].dump());
    return;
  }
  if (value.is_structured())
    for (json& each : value) ReadGoods(each);
}

// ---- Files

void HomeServer::KeepUsable(const std::string& file, const std::string& text, json& entries) const {
  std::map<std::string, int> lines = LinesOf(text);
  json usable = entries.is_array() ? json::array() : json::object(), gates;
  if (file == "events.json")
    for (const json& line : entries)
      if (line.is_object() && line.value("id", json()) == "gates") gates = line.value("keys", json::object());
  int number = 0;
  for (auto& [key, entry] : entries.items()) {
    std::string name = entries.is_array() ? std::to_string(number++) : key;
    try {
      if (file == "events.json") {
        CheckEvent(entry, gates);
        for (const json& other : usable)
          if (Meet(entry, other)) throw std::runtime_error("it shares days with the line " + other["id"].dump() + " of its kind");
      } else {
        ReadGoods(entry);
      }
      if (entries.is_array()) usable.push_back(entry);
      else usable[key] = entry;
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%d can't be used: %s\n", file.c_str(), lines[name], error.what());
    }
  }
  entries = std::move(usable);
}

const json& HomeServer::ReadJson(const std::string& path) const {
  std::error_code error;
  CachedJson& cached = files[path];
  int64_t changed = fs::last_write_time(path, error).time_since_epoch().count();
  if (error || changed == cached.changed) return cached.value;
  cached.changed = changed;
  std::ifstream file(path);
  std::string text(std::istreambuf_iterator<char>(file), {}), name = fs::path(path).filename();
  try {
    json value = json::parse(text, nullptr, true, true);  // with remarks
    if (name == "events.json" || name == "codes.json" || name == "rewards.json") KeepUsable(name, text, value);
    cached.value = std::move(value);
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s can't be read, so the last good state stays: %s\n", name.c_str(), problem.what());
  }
  return cached.value;
}
