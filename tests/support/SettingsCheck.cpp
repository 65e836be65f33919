// SettingsCheck.cpp: hears what the game says of the remote settings, and checks the films and the pack of levels that they name.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/SettingsCheck.h"

#include <regex>

#include "World.h"
#include "config/remote/SettingFaults.h"
#include "edited/Content.h"
#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "services/promo/VideoHandler.h"
#include "support/JsonCheck.h"

// The game first names a setting and then tells of its record or fault, so both belong to the key
// asked last. The three hooks hold `this`; they must be cleared before the object goes.
SettingsCheck::SettingsCheck(std::vector<ContentFault>& faults) : FaultFinder(faults) {
  SettingFaults::onAsked = [this](const std::string& key) { asked.push_back(key); };
  SettingFaults::onRecord = [this](const TypeInfo& record) {
    if (!asked.empty()) settingRecords[asked.back()] = &record;  // Otherwise it is the last answer, from the player's record.
  };
  SettingFaults::onFault = [this](const std::string& problem) {
    if (!asked.empty()) settingFaults.emplace_back(asked.back(), problem);
  };
}

// Runs at the start of LookAtSettings and again in the destructor; the second time changes
// nothing.
void SettingsCheck::StopListening() {
  SettingFaults::onAsked = {};
  SettingFaults::onRecord = {};
  SettingFaults::onFault = {};
}

// The game reads such texts only when a level begins. So it can't report a comma in place of a decimal point at its start.
static void LookForCommas(const json& value, const std::string& way,
                          const std::function<void(const std::string& way, const std::string& problem)>& add) {
  // The whole part must look so: "1,5" and " -2,75 " match, but "1,5,3" doesn't. Since texts are
  // split at semicolons first, "1;2,5;3" is reported for its "2,5".
  static const std::regex DECIMAL(R"(\s*-?\d+,\d+\s*)");
  // Goes down through objects and lists. For a list, items() gives the index as key, so a way can
  // read "key/0/name".
  if (value.is_structured())
    for (const auto& [key, each] : value.items()) LookForCommas(each, way + "/" + key, add);
  for (const std::string& part : value.is_string() ? Text::Split(value.get<std::string>(), ';') : std::vector<std::string>())
    if (std::regex_match(part, DECIMAL)) add(way, "\"" + part + "\" is no number; a decimal has a point");
}

void SettingsCheck::LookAtSettings(home::World& world) {
  // What the checks below ask must not get into `asked`, or a setting that the game never reads
  // would seem to be in use.
  StopListening();
  const std::string text = Resources::Read("Services/RemoteConfig", ".json");
  const home::JsonText written(text);
  // The file may hold comments. Without "Values" the object is empty, and nothing is checked.
  const json values = json::parse(text, nullptr, true, true).value("Values", json::object());
  auto add = [&](const std::string& way, const std::string& problem) {
    Add(SETTINGS, size_t(written.LineOf("Values/" + way)), way + ": " + problem);
  };
  // Only faults of settings that stand in this file are passed on, since each is reported with its
  // line there.
  for (const auto& [key, problem] : settingFaults)
    if (values.contains(key)) add(key, problem);
  for (const json& line : world.content.Read("events.json"))  // Tests with groups of players have settings of their own.
    for (const json& tag : line.value("tags", json::array())) {
      // The copy has a name so that it lives as long as the loop; items() only refers to it.
      const json keys = tag.value("keys", json::object());
      for (const auto& [key, value] : keys.items()) asked.push_back(key);
    }
  for (const auto& [key, value] : values.items()) {
    if (!std::ranges::count(asked, key)) add(key, "nobody reads it; " + Fits(key, asked));
    // A fault from the game has been added above. SlipIn would otherwise report the same setting a
    // second time.
    const bool isToldByGame = std::ranges::count(settingFaults, key, &std::pair<std::string, std::string>::first) > 0;
    const std::string slip = world.remoteSettings.SlipIn(key, value);
    if (!isToldByGame && !slip.empty()) add(key, slip);
    if (!value.is_structured()) continue;
    // Only settings for which the game has named a record can be compared with its fields. The
    // others are just searched for commas.
    if (auto record = settingRecords.find(key); record != settingRecords.end())
      Take(CheckJson(SETTINGS, text, *record->second, "Values/" + key));
    LookForCommas(value, key, add);
  }
}

void SettingsCheck::LookAtPromotions(home::World& world, const std::string& content) {
  const std::string name = "Services/RemoteConfig", folder = "files/config_data/GameData/CrossPromotion/";
  std::string text = Resources::Read(name, ".json");
  json values = json::parse(text, nullptr, true, true).value("Values", json::object());
  for (const json& entry : values.value("across_promo", json::array()))
    for (const char* key : {"videoUrl", "imageUrl"}) {
      std::string file = entry.value(key, "");
      home::Reply reply;
      if (file.empty() || file.find('/') != file.npos) continue;
      // substr(6) cuts off "files/", so the server is asked for
      // "/config_data/GameData/CrossPromotion/" and the name. The film itself is then read from
      // the folder `content`, with "files/" in its path. Only "videoUrl" begins with a v, so
      // pictures need no more than to be there.
      if (!world.downloads.Find("/" + folder.substr(6) + file, reply))
        Add("assets/" + name + ".json", LineOf(text, text.find("\"" + file + "\"")), "the server has no \"" + file + "\"");
      else if (*key == 'v') LookAtFilm(content, folder + file);
    }
}

void SettingsCheck::LookAtFilm(const std::string& content, const std::string& file) {
  std::string problem = VideoHandler::ProblemOf(content + "/" + file);
  if (!problem.empty()) Add(ServerFile(file), 0, "this film can't be played: " + problem);
}
