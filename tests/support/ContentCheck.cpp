#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/ContentCheck.h"

#include <algorithm>
#include <climits>
#include <filesystem>
#include <map>
#include <optional>
#include <regex>
#include <set>

#include "Calendar.h"
#include "Content.h"
#include "Files.h"
#include "Goods.h"
#include "JsonText.h"
#include "World.h"
#include "collection/managers/CollectionConfigs.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/ConfigConvertBoosterToCoin.h"
#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Tables.h"
#include "engine/data/Terms.h"
#include "engine/render/Camera.h"
#include "events/challenge/ChallengeManager.h"
#include "framework/util/SharedHelper.h"
#include "gameplay/interface/NearMiss.h"
#include "gameplay/session/LevelConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicEventData.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/EventSlip.h"
#include "liveops/TableFaults.h"
#include "liveops/eDynamicEventType.h"
#include "services/promo/VideoHandler.h"
#include "shop/sales/GameIAP.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/HomeCheck.h"
#include "support/JsonCheck.h"
#include "support/LessonCheck.h"
#include "support/OfferCheck.h"
#include "support/TableRules.h"
#include "support/TestServer.h"

namespace fs = std::filesystem;

std::string ContentFault::ToText() const {
  return file + (line > 0 ? ":" + std::to_string(line) : "") + ": " + (isWarning ? "warning: " : "") + text;
}

namespace {
size_t LineOf(const std::string& text, size_t at) {
  return at == std::string::npos ? 0 : size_t(std::count(text.begin(), text.begin() + long(at), '\n')) + 1;
}

// The name that is most similar to this one, for the message "did you mean …".
std::string Nearest(const std::string& name, const std::vector<std::string>& names) {
  std::string nearest;
  size_t least = name.size() / 2 + 1;
  for (const std::string& other : names) {
    std::vector<size_t> row(other.size() + 1);  // How many letters must change to get from one name to the other.
    for (size_t k = 0; k <= other.size(); k++) row[k] = k;
    for (size_t i = 1; i <= name.size(); i++) {
      size_t corner = std::exchange(row[0], i);
      for (size_t k = 1; k <= other.size(); k++) {
        bool isSame = ::tolower(uint8_t(name[i - 1])) == ::tolower(uint8_t(other[k - 1]));
        size_t change = std::min({row[k] + 1, row[k - 1] + 1, corner + !isSame});
        corner = std::exchange(row[k], change);
      }
    }
    if (row.back() < least) least = row.back(), nearest = other;
  }
  return nearest;
}

}  // namespace

std::string Fits(const std::string& name, const std::vector<std::string>& names) {
  constexpr size_t MOST = 40;
  std::string nearest = Nearest(name, names);
  if (!nearest.empty()) return "perhaps \"" + nearest + "\"";
  if (names.size() <= MOST) return names.empty() ? "there are none" : "there are " + Text::Join(names, ", ");
  std::string folder = name.substr(0, name.rfind('/') + 1);  // There are many names. Only those in the same folder help.
  std::vector<std::string> beside;
  for (const std::string& other : names)
    if (!folder.empty() && other.starts_with(folder) && other.find('/', folder.size()) == other.npos) beside.push_back(other);
  return beside.empty() || beside.size() > MOST ? "none is like it" : "there are " + Text::Join(beside, ", ");
}

namespace {
std::vector<std::string> NamesIn(const EnumInfo& info) {
  std::vector<std::string> names;
  for (const EnumInfo::Member& member : info.members) names.push_back(member.name);
  return names;
}

template <class M>
std::vector<std::string> KeysOf(const M& map) {
  std::vector<std::string> keys;
  for (const auto& [key, value] : map) keys.push_back(key);
  return keys;
}

class Look {
 public:
  explicit Look(const std::string& content) : content(content) {}

  std::vector<ContentFault> Run() {
    Try("assets", [this] { LookAtMarks(); });
    if (faults.empty()) LookAtAll();
    else Try(ServerFile(""), [this] { LookAtServer(); });  // Without the settings, the game can't start.
    std::ranges::sort(faults, {},
                      [](const ContentFault& fault) { return std::tuple(fault.isWarning, fault.file, fault.line, fault.text); });
    auto same = std::ranges::unique(faults, {}, &ContentFault::ToText);
    faults.erase(same.begin(), same.end());
    return std::move(faults);
  }

 private:
  void LookAtAll() {
    At("assets/Configs");
    HearSettings();
    Bed::Start({.scene = "Main", .network = Network(), .time = Today()});
    Try(ServerFile(""), [this] { LookAtServer(); });
    Try("assets/Configs", [this] { LookAtConfigs(); });
    Try("assets/Configs", [] { AutoPlayer::WaitForStart(); });  // The game may stop at a fault that was found there.
    Try(SETTINGS, [this] { LookAtSettings(); });
    if (world && world->content.Read("events.json").is_array()) {  // Without a calendar, there is nothing to check.
      Try(EVENTS, [this] { LookAtEvents(); });
      Try(EVENTS, [this] { Take(CheckHome(world->calendar, events, [this](const std::string& id) { return LineOfId(id); })); });
      Try(ServerFile("liveops/data/GOfferSettings.csv"), [this] {
        Take(CheckOffers(content, world->content.Read("events.json"), [this](const std::string& id) { return LineOfId(id); }));
      });
    }
    Try(ServerFile("codes.json"), [this] { LookAtGoods(); });
    Try("assets/Levels", [this] { LookAtLevels(); });
    Try("assets/Texts", [this] { LookAtTexts(); });
    Try(SETTINGS, [this] { LookAtPromotions(); });
  }

  void Add(const std::string& file, size_t line, const std::string& text, bool isWarning = false) {
    faults.push_back({file, line, text, isWarning});
  }
  // Runs one check. If a mistake makes it throw, that is reported as a fault of this file or folder, and the other checks go
  // on.
  void Try(const std::string& file, const std::function<void()>& look) {
    size_t known = faults.size();
    At(file);
    try {
      look();
    } catch (const std::exception& error) {
      Add(file, 0, std::string("the look at it ended here: ") + error.what());
    }
    if (onContentNews)
      for (size_t i = known; i < faults.size(); i++) onContentNews(faults[i].ToText());
  }
  static void At(const std::string& file) {
    if (onContentNews) onContentNews("@" + file);
  }
  static std::string ServerFile(const std::string& name) { return "server/content/" + name; }
  void Take(std::vector<ContentFault> found) { std::ranges::move(found, std::back_inserter(faults)); }
  static std::string Today() { return DateTime(::time(nullptr) * DateTime::SECOND).Format("yyyy-MM-dd") + " 10:00:00"; }

  // Answers the game's requests. It gets all files, but an empty calendar: events are added one by one, to check each by
  // itself.
  std::function<HttpReply(const HttpRequest&)> Network() {
    return [answer = server.Network()](const HttpRequest& request) {
      return request.address.find("/eventlist") == std::string::npos ? answer(request) : HttpReply{eHttpEnd::Reply, 503};
    };
  }

  // ---- Missing commas

  // Checks the files in which everything else is named. With a missing comma in one of them, each of its names would be
  // reported, too.
  void LookAtMarks() {
    for (const char* folder : {"Configs/", "Services/", "Texts/"})
      for (const std::string& name : Resources::Names(folder, ".json")) {
        std::string text = Resources::Read(name, ".json");
        home::JsonText written(text);
        std::string slip = written.slip;
        try {
          const json read = json::parse(text, nullptr, true, true);
        } catch (const json::parse_error& error) {
          if (slip.empty()) slip = error.what();
        }
        if (!slip.empty()) Add("assets/" + name + ".json", size_t(written.slipLine), slip);
      }
  }

  // ---- What the server says while it reads

  void LookAtServer() {
    auto hear = [this](const home::Slip& slip) {
      Add(ServerFile(slip.file), size_t(slip.line), slip.problem + (slip.unknown ? WhatFits(*slip.unknown) : ""), slip.isUsed);
    };
    world.emplace(home::Options{.content = content, .clock = &DateTime::UnixNow, .onSlip = hear, .seed = 1});
    for (const auto& entry : fs::directory_iterator(content))
      if (entry.path().extension() == ".json") world->content.Read(entry.path().filename());
    for (const auto& entry : fs::directory_iterator(content)) {
      std::string name = entry.path().filename();
      if (name.ends_with(".json"))
        for (const auto& [way, line] : home::JsonText(home::ReadFile(entry.path())).doubles)
          Add(ServerFile(name), size_t(line), "\"" + way.substr(way.rfind('/') + 1) + "\" stands twice; only this one counts");
    }
  }

  // The server only reports that a name is unknown. This adds what may have been meant.
  std::string WhatFits(const home::UnknownName& unknown) const {
    std::vector<std::string> names;
    switch (unknown.kind) {
      case home::UnknownName::Reward: names = home::REWARDS; break;
      case home::UnknownName::Event:
        if (Parse<eDynamicEventType>(unknown.name)) return "";  // The kind exists. Only its level is missing.
        names = NamesIn(NamesOf(eDynamicEventType()));
        break;
      case home::UnknownName::Table:
        for (const auto& entry : fs::directory_iterator(fs::path(content) / "tables")) names.push_back(entry.path().stem());
    }
    return "; " + Fits(unknown.name, names);
  }

  // ---- Gift codes, and what the server gives by itself

  void LookAtGoods() {
    static const std::regex TYPED("[A-Z0-9]{1,30}");
    for (const char* file : {"codes.json", "rewards.json"}) {
      std::string text = home::ReadFile(fs::path(content) / file);
      const json values = json::parse(text, nullptr, false, true);
      if (!values.is_object()) continue;  // The server reports this.
      home::JsonText written(text);
      for (const auto& [name, goods] : values.items()) {
        if (std::string typed = AsTyped(name); *file == 'c' && !std::regex_match(name, TYPED))
          Add(ServerFile(file), size_t(written.LineOf(name)),
              "nobody can type the code \"" + name + "\": up to 30 capital letters and digits, as \"" + typed + "\"");
        LookAtGoods(file, written, name, goods);
        double worth = 0;
        for (const json& each : goods.is_array() && *file == 'c' ? goods : json::array())
          if (each.is_object() && each.value("rewardType", json()).is_string() && each.value("amount", json()).is_number())
            worth += WorthOf(each["rewardType"], each["amount"], each.value("addType", json()) == "Time");
        if (worth > MOST_FREE)
          Add(ServerFile(file), size_t(written.LineOf(name)), Text::Format("things worth {0} coins are free here", int64_t(worth)),
              true);
      }
      static const std::vector<std::string> NEEDED = {"places", "help", "teamGift", "pass", "version"};
      if (*file == 'c') continue;
      for (const std::string& name : NEEDED)
        if (!values.contains(name)) Add(ServerFile(file), 0, "\"" + name + "\" is missing");
      for (const auto& [name, goods] : values.items())
        if (!std::ranges::count(NEEDED, name))
          Add(ServerFile(file), size_t(written.LineOf(name)), "nobody reads \"" + name + "\"; " + Fits(name, NEEDED));
      LookAtPlaces(file, written, values.value("places", json::array()));
    }
    for (const char* part : {"greeting", "answer"}) {
      std::string file = "chat.json", term = world->content.Read(file).value("support", json::object()).value(part, "");
      if (!term.empty() && !Terms::Has(term))
        Add(ServerFile(file),
            size_t(home::JsonText(home::ReadFile(fs::path(content) / file)).LineOf(std::string("support/") + part)),
            "no text is called \"" + term + "\"; " + Fits(term, Terms::All()));
    }
  }
  // Prizes of the monthly ranking. A player gets the first prize whose last place isn't above the player's own. The last prize
  // is for all others.
  void LookAtPlaces(const std::string& file, const home::JsonText& written, const json& places) {
    int last = 0;
    for (size_t i = 0; places.is_array() && i < places.size(); i++) {
      std::string way = "places/" + std::to_string(i);
      const json to = places[i].is_object() ? places[i].value("to", json(INT_MAX)) : json(INT_MAX);
      if (last == INT_MAX)
        Add(ServerFile(file), size_t(written.LineOf(way)),
            "nobody gets this: the place above has no \"to\", so it is for all others");
      else if (!to.is_number_integer() || to <= last)
        Add(ServerFile(file), size_t(written.LineOf(way)),
            Text::Format("\"to\" is {0}, so nobody gets this; the places above end with {1}", to.dump(), last));
      else last = to;
    }
  }

  // The field in which players type gift codes accepts only these letters.
  static std::string AsTyped(const std::string& code) {
    std::string typed;
    for (char letter : code)
      if (::isalnum(uint8_t(letter)) && typed.size() < 30) typed += char(::toupper(uint8_t(letter)));
    return typed;
  }

  void LookAtGoods(const std::string& file, const home::JsonText& written, const std::string& way, const json& goods) {
    static const std::vector<std::string> MEMBERS = {"rewardType", "amount", "addType", "to", "items", "tester"};
    if (goods.is_object())
      for (const auto& [name, value] : goods.items())
        if (!std::ranges::count(MEMBERS, name))
          Add(ServerFile(file), size_t(written.LineOf(way + "/" + name)), "nobody reads \"" + name + "\"; " + Fits(name, MEMBERS));
    if (goods.is_array() || (goods.is_object() && !goods.contains("rewardType"))) {
      for (const auto& [key, each] : goods.items()) LookAtGoods(file, written, way + "/" + key, each);
    } else if (goods.is_object() && goods["rewardType"].is_string()) {
      const json amount = goods.value("amount", json(0)), how = goods.value("addType", json("Item"));
      static const std::vector<std::string> WAYS = {"Item", "Time", "CollectionPack"};
      std::string named = how.is_number_unsigned() && how < WAYS.size() ? WAYS[how.get<size_t>()]
                          : how.is_string()                             ? how.get<std::string>()
                                                                        : "";
      RewardSlip slip = SlipOfReward(goods["rewardType"], amount.dump(), named);
      if (!slip.text.empty()) Add(ServerFile(file), size_t(written.LineOf(way)), slip.text, slip.isWarning);
    }
  }

  // ---- The calendar, and the tables of its lines

  void LookAtEvents() {
    calendar = home::ReadFile(fs::path(content) / "events.json");
    home::Request request{"GET", "/eventlist", "", "", ""};
    home::Call call{request, {}, json::object(), "", ""};
    home::Transaction change(world->database);
    DynamicEventData list = Json::ReadNew<DynamicEventData>(world->eventList.GetEvents(change, call).dump());
    std::set<std::string> ids, tables;
    for (const json& line : world->content.Read("events.json")) NoteKeys(line, line);
    for (const json& line : world->content.Read("events.json")) {
      std::string id = line["id"];
      size_t at = LineOfId(id);
      if (!ids.insert(id).second) Add(EVENTS, at, "two lines are called \"" + id + "\"");
      LookAtMembers(line, at);
      auto info = std::ranges::find_if(list.data, [&](const DynamicEventInfo& each) {
        return each.id == id || (each.id.starts_with(id + "-") && each.id.size() == id.size() + 9);
      });
      if (info == list.data.end()) continue;
      constexpr int64_t FAR = 400 * 86400;  // Events that come each year are never farther away.
      if (info->fromDate > DateTime::UnixNow() + FAR)
        Add(EVENTS, at, "it isn't on before " + DateTime(info->fromDate * DateTime::SECOND).Format("yyyy-MM-dd"), true);
      size_t known = faults.size();
      if (info->segments.empty()) LookAtLine(line, at, *info, "");
      for (const DynamicSegmentInfo& segment : info->segments) {
        DynamicEventInfo of = *info;
        of.info = segment.info;
        auto part = std::ranges::find_if(line["segments"], [&](const json& each) { return each["name"] == segment.name; });
        LookAtLine(*part, at, of, segment.name);
      }
      if (BaseDynamicEvent::Find(info->GetEventType()) && faults.size() == known) events.emplace(id, *info);
    }
    // The file is parsed again, since the server has left out lines with mistakes. Their tables count, too.
    for (const json& line : json::parse(calendar, nullptr, true, true)) CollectTables(line, tables);
    for (const auto& entry : fs::directory_iterator(fs::path(content) / "tables"))
      if (!tables.contains(entry.path().stem()))
        Add(ServerFile("tables/" + entry.path().filename().string()), 0, "no line of events.json names this table", true);
  }

  static void CollectTables(const json& line, std::set<std::string>& tables) {
    if (!line.is_object()) return;
    const json named = line.value("tables", json::object());
    for (const auto& [key, value] : named.items())
      if (value.is_string()) tables.insert(value.get<std::string>());
    for (const json& segment : line.value("segments", json::array())) CollectTables(segment, tables);
  }

  size_t LineOfId(const std::string& id) const {
    std::smatch found;
    std::regex wanted("\"id\"\\s*:\\s*\"" + std::regex_replace(id, std::regex("[^\\w]"), "\\$&") + "\"");
    return std::regex_search(calendar, found, wanted) ? LineOf(calendar, size_t(found.position())) : 0;
  }

  // Notes for each setting which line of the calendar, or which segment in it, names it.
  void NoteKeys(const json& line, const json& part) {
    const json keys = part.value("keys", json::object());
    for (const auto& [key, value] : keys.items()) settings[line["type"]].emplace(key, line["id"]);
    for (const json& segment : part.value("segments", json::array())) NoteKeys(line, segment);
  }

  void LookAtMembers(const json& line, size_t at) {
    static const std::vector<std::string> MEMBERS = {"id",   "type",   "days",     "yearly", "always",   "server",
                                                     "keys", "tables", "segments", "tags",   "eventMode"};
    for (const auto& [name, value] : line.items())
      if (!std::ranges::count(MEMBERS, name)) Add(EVENTS, at, "nobody reads \"" + name + "\"; " + Fits(name, MEMBERS));
    std::string counts = line.value("always", false) ? "always" : line.contains("yearly") ? "yearly" : "days";
    for (const char* other : {"days", "yearly"})
      if (line.contains(other) && other != counts)
        Add(EVENTS, at, counts + " says when it is on, so " + other + " changes nothing");
    bool isOfTeams = line["type"].get<std::string>().starts_with("Team");
    if (isOfTeams && !line.value("server", false))
      Add(EVENTS, at, "it needs \"server\": true, so that it ends for all members at once");
    for (const json& tag : line.value("tags", json::array())) {
      DynamicEventTagInfo trial;
      trial.type = tag["type"];
      if (!trial.IsTagABTest() && !trial.IsTagBetaTest())
        Add(EVENTS, at, "no trial is of the type \"" + trial.type + "\"; abtest or betatest");
    }
  }

  void LookAtGates(const json& line, size_t at) {
    const RemoteGates gates;
    const std::map<std::string, int> FIXED = {{"Unlock_Level_TeamChestLeague", gates.Unlock_Level_TeamChestLeague},
                                              {"Unlock_Level_Ball_Collection", gates.Unlock_Level_Ball_Collection},
                                              {"Unlock_Level_Shop", gates.Unlock_Level_Shop},
                                              {"Unlock_Level_Ranking", gates.Unlock_Level_Ranking}};
    std::vector<std::string> names;
    for (const EnumInfo::Member& kind : NamesOf(eDynamicEventType()).members) names.push_back("Unlock_Level_" + kind.name);
    for (const FieldInfo& field : EventRemoteConfigManager::SaveData::StaticType().fields) names.push_back(field.json);
    const json keys = line.value("keys", json::object());
    for (const auto& [key, value] : keys.items()) {
      size_t place = LineOf(calendar, calendar.find("\"" + key + "\""));
      if (!std::ranges::count(names, key)) Add(EVENTS, place, "there is no gate \"" + key + "\"; " + Fits(key, names));
      if (!value.is_number_integer() || value < 0) Add(EVENTS, place, key + " is " + value.dump() + "; it is a level, from 0 on");
      auto fixed = FIXED.find(key);
      // The calendar needs an entry for each kind of event. The league's level is fixed, so its entry must repeat that one.
      if (fixed != FIXED.end() && (key != "Unlock_Level_TeamChestLeague" || value != fixed->second))
        Add(EVENTS, place, Text::Format("{0} moves nothing: it opens with level {1}, whatever stands here", key, fixed->second),
            true);
    }
  }

  // Gives the game a calendar with only this line.
  void LookAtLine(const json& line, size_t at, DynamicEventInfo info, const std::string& segment) {
    At(EVENTS + ":" + std::to_string(at));
    std::string type = info.type, where = segment.empty() ? "" : "segment " + segment + ": ";
    if (type == "RemoteConfig") return LookAtGates(line, at);
    BaseDynamicEvent* event = BaseDynamicEvent::Find(info.GetEventType());
    if (!event)
      return Add(EVENTS, at, "there is no kind of event \"" + type + "\"; " + Fits(type, NamesIn(NamesOf(eDynamicEventType()))));
    size_t known = faults.size();
    json tables = line.value("tables", json::object()), keys = line.value("keys", json::object());
    for (const auto& [key, table] : tables.items())
      if (!event->KeyUrlDict.Contains(key))
        Add(EVENTS, at, where + type + " reads no table \"" + key + "\"; " + Fits(key, KeysOf(event->KeyUrlDict)));
    for (const auto& [key, url] : event->KeyUrlDict)
      if (keys.contains(key) ? !Text::Contains(keys[key].dump(), "://") : !tables.contains(key))
        Add(EVENTS, at,
            where + type + " lacks its table \"" + key + "\"" + (keys.contains(key) ? "; it stands in \"tables\"" : ""));
    for (const auto& [key, name] : tables.items()) {  // The game ignores these.
      std::string file = "tables/" + name.get<std::string>() + ".csv";
      if (std::string slip = SlipOfFile(home::ReadFile(fs::path(content) / file)); !slip.empty()) Add(ServerFile(file), 1, slip);
    }
    for (const auto& [key, value] : keys.items()) LookAtKey(*event, key, value, at, where);
    for (const auto& [key, other] : settings[type])
      if (!keys.contains(key) && event->KeyDict.Contains(key))
        Add(EVENTS, at, where + "it lacks " + key + ", which the line \"" + other + "\" has, so it would get that one's");

    double worth = 0;
    bool isOwn = false;  // If not, the table only serves prizes that are left from the last time.
    TableFaults::onTable = [&](const std::string& eventId, const std::string& key, std::string_view csv, const ValueType& rows) {
      isOwn = eventId == info.id;
      if (!isOwn) return;
      table = ServerFile("tables/" + tables.value(key, key) + ".csv");
      const TypeInfo& record = rows.item->record();
      const std::vector<Tables::Row> cells = Tables::Split(csv, {.isByLine = true});
      if (cells[0].size() > 1 &&
          std::ranges::none_of(cells[0], [&](const std::string& name) { return record.FindField(name, true); }))
        return Add(EVENTS, at, where + type + " reads none of the columns of " + table + ", which is for another kind");
      auto tell = [&](size_t row, const std::string& text, bool isWarning) { Add(table, row, text, isWarning); };
      for (const PackWorth& pack : CheckTable(csv, record, tell)) LookAtPrice(pack.pack, pack.worth, table, pack.line);
      worth = std::max(worth, WorthOfTable(csv));
    };
    TableFaults::onFault = [&](size_t row, const std::string& text) {
      static const std::regex CELL("^(\"(.*)\" doesn't fit \\w+): (.*)$");
      std::smatch parts;
      bool isName = std::regex_match(text, parts, CELL) && !parts[2].str().empty();
      std::vector<std::string> names = isName ? Text::Split(Text::Replace(parts[3].str(), " ", ""), ',')
                                              : std::vector<std::string>();
      std::string nearest;
      for (const std::string& part : Text::Split(isName ? parts[2].str() : "", ';'))
        if (nearest.empty() && std::ranges::none_of(names, [&](const std::string& name) { return Text::Same(name, part); }))
          nearest = Nearest(part, names);
      if (isOwn) Add(table, row, nearest.empty() ? text : parts[1].str() + "; perhaps \"" + nearest + "\"");
    };
    TableFaults::onSlip = [&](const std::string& key, size_t row, const std::string& text) {
      if (tables.contains(key)) Add(ServerFile("tables/" + tables.value(key, key) + ".csv"), row, text);
      else Add(EVENTS, at, where + text);
    };
    Log::Clear();
    info.eventMode = 0;
    event->ApplyEventInfo(info, false);
    event->BeginAnew();
    event->HandleIfNewEvent();
    DynamicEventManager::I->DownloadContentEvent(event);
    Bed::Until([event] { return event->EventStatus() != eEventStatus::New; }, 20, type + " to be read");
    TableFaults::onTable = {};
    TableFaults::onFault = {};
    TableFaults::onSlip = {};
    if (event->EventStatus() == eEventStatus::Error && faults.size() == known) {
      const std::vector<LogLine> lines = Log::Lines();
      auto reason = std::ranges::find_if(lines, [](const LogLine& each) { return each.level != eLog::Info; });
      Add(EVENTS, at, where + (reason == lines.end() ? type + " can't run so" : reason->text));
    }
    if (type == "Challenge") LookAtChallenge(tables);
    if (keys.contains("packageName") && worth > 0) LookAtPrice(keys["packageName"], worth, EVENTS, at);
  }

  // The game downloads each of these levels only on its day, so all of them are checked here.
  void LookAtChallenge(const json& tables) {
    const ChallengeManager& challenge = *ChallengeManager::I;
    auto look = [&](const char* key, const std::vector<ComboConfig>& sets, const std::string& folder) {
      for (size_t i = 0; i < sets.size(); i++)
        for (int level : sets[i].levelList)
          if (std::string file = Text::Format("files/{0}/Level {1}.json", folder, level); !fs::exists(fs::path(content) / file))
            Add(ServerFile("tables/" + tables.value(key, key) + ".csv"), i + 3, "there is no level " + ServerFile(file));
    };
    look(ChallengeManager::KEY_COMBO_URL, challenge.comboConfig, "challenge");
    look(ChallengeManager::KEY_COMBO_COIN_URL, challenge.comboCoinConfig, "challenge-coin");
  }

  // The game copies settings into the field of the same name in the event's record.
  void LookAtKey(BaseDynamicEvent& event, const std::string& key, const json& value, size_t at, const std::string& where) {
    std::string text = value.is_string() ? value.get<std::string>() : value.dump();
    if (event.KeyUrlDict.Contains(key)) return;
    if (!event.KeyDict.Contains(key))
      return Add(EVENTS, at, where + NameOf(event.EventType()) + " reads no \"" + key + "\"; " + Fits(key, KeysOf(event.KeyDict)));
    if (key.starts_with("packageName")) {
      if (!GameIAP::GetPack(text)) Add(EVENTS, at, where + "the store has no pack \"" + text + "\"; " + Fits(text, PackNames()));
      return;
    }
    auto bare = [](std::string name) {
      std::erase(name, '_');
      for (char& letter : name) letter = char(::tolower(uint8_t(letter)));
      return name;
    };
    if (Text::ToInt(text).value_or(0) > INT_MAX) return Add(EVENTS, at, where + key + " is " + text + ", which is too large");
    ValuePlace record = FindValue(event.Type(), &event, "saveData");
    if (!record || text.starts_with("Season")) return;
    for (const FieldInfo& field : record.type->record().fields) {
      if (bare(field.name) != bare(key)) continue;
      if (field.type->kind == eKind::Enum && !field.type->names().Find(text, true))
        Add(EVENTS, at, where + NoSuchName(key.c_str(), text, field.type->names()).text);
      if (field.type->kind == eKind::Int && Text::ToInt(text).value_or(-1) < 0)
        Add(EVENTS, at, where + key + " is \"" + text + "\"; it is a number from 0 on");
      if (field.type->kind == eKind::Bool && !SharedHelper::IsBoolean(text) && !Text::Same(text, "off") &&
          !Text::Same(text, "false"))
        Add(EVENTS, at, where + key + " is \"" + text + "\"; on or off");
    }
  }

  static std::vector<std::string> PackNames() {
    std::vector<std::string> names;
    for (const PackageRef& pack : GameIAP::ListAllPacks()) names.push_back(pack->PackageName);
    return names;
  }

  void LookAtPrice(const std::string& name, double worth, const std::string& file, size_t line) {
    const PackageInfo* pack = GameIAP::GetPack(name);
    if (!pack || pack->Price <= 0 || worth <= 0) return;
    double times = worth / IAPPackages::I->CoinsFor(pack->Price);
    if (times >= 0.7 && times <= 6) return;
    Add(file, line,
        Text::Format("\"{0}\" costs ${1:0.00} and brings things worth {2} coins, {3:0.0} times what the shop gives for it; "
                     "others bring 1 to 4 times",
                     name, pack->Price, int(worth), times),
        true);
  }

  // ---- Levels

  void LookAtPattern(const std::string& file, const std::string& text) {
    try {
      if (Json::ReadNew<PatternConfig>(text).ballList.empty())
        Add(file, 0, "this pattern has no balls: levels that take it stay empty");
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  void LookAtLevel(const std::string& file, const std::string& text) {
    At(file);
    bool isPattern = file.find("LevelPatterns/") != std::string::npos;
    Take(CheckJson(file, text, isPattern ? PatternConfig::StaticType() : LevelConfig::StaticType()));
    if (isPattern) return LookAtPattern(file, text);
    try {
      auto level = Json::ReadNew<LevelConfig>(text);
      constexpr std::string_view OWN = "assets/Levels/Normal/";
      if (file.starts_with(OWN)) lessons.See(std::atoi(file.c_str() + OWN.size()), level);
      std::string problem = level.Problem();
      if (!problem.empty()) Add(file, 0, "this level can't be played: " + problem);
      constexpr float BARS = 1;  // The height that bars cover at the top and the bottom.
      Vec2 seen = Camera::Main()->WorldSize() * (level.cameraScale / 2) - Vec2(0, BARS);
      for (const TowerInfo& gun : level.towerInfos)
        if (Vec3 place = gun.GetPosition(); std::abs(place.x) > seen.x || std::abs(place.y) > seen.y)
          Add(file, 0,
              Text::Format("a gun stands at {0:0.0}, {1:0.0}, out of sight; it is seen up to {2:0.0}, {3:0.0}", place.x, place.y,
                           place.x < 0 ? -seen.x : seen.x, place.y < 0 ? -seen.y : seen.y));
      for (const LevelTargetInfo& target : level.levelTargetInfos)
        if (std::string term = NearMiss::ThingOf(target.subType);
            target.type == TargetType::Collect && !term.empty() && !Terms::Has(term))
          Add(file, 0, "its goal " + NameOf(target.subType) + " has no word: the texts lack " + term);
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  void LookAtLevels() {
    for (const std::string& name : Resources::Names("Levels/", ".txt"))
      LookAtLevel("assets/" + name + ".txt", Resources::Read(name, ".txt"));
    Take(lessons.Compare());
    for (const char* folder : {"files/challenge", "files/challenge-coin"})
      for (const auto& entry : fs::directory_iterator(fs::path(content) / folder))
        LookAtLevel(ServerFile(std::string(folder) + "/" + entry.path().filename().string()), home::ReadFile(entry.path()));
  }

  // ---- Texts

  void LookAtTexts() {
    std::map<std::string, std::map<std::string, Term>> all;  // by language
    for (const std::string& language : Terms::Languages())
      for (const std::string& name : Resources::Names("Texts/" + language + "/", ".json")) {
        std::string text = Resources::Read(name, ".json"), file = "assets/" + name + ".json";
        for (const auto& [term, line] : home::JsonText(text).doubles)
          Add(file, size_t(line), term + " stands twice; only this one counts");
        const json terms = json::parse(text, nullptr, true, true);
        for (const auto& [term, value] : terms.items()) {
          size_t line = LineOf(text, text.find("\"" + term + "\""));
          std::string words = value.is_string() ? value.get<std::string>() : "";
          if (Text::Trim(words).empty()) Add(file, line, term + " has no words");
          auto [known, isNew] = all[language].emplace(term, Term{file, line, ValuesIn(words)});
          if (!isNew) Add(file, line, term + " stands in " + known->second.file + ", too");
        }
      }
    for (const auto& [language, terms] : all)
      for (const auto& [term, text] : terms)
        for (const auto& [other, known] : all)
          if (other != language) {
            if (auto same = known.find(term); same != known.end()) LookAtValues(term, text, other, same->second);
            else Add(text.file, text.line, "\"" + other + "\" has no text " + term, true);
          }
  }

  struct Term {
    std::string file;
    size_t line;
    std::set<std::string> values;
  };
  // "{[Count]} {[Count|shot|shots]}" has the value Count.
  static std::set<std::string> ValuesIn(const std::string& words) {
    static const std::regex VALUE(R"(\{\[([^|\]]*)[^\]]*\]\})");
    std::set<std::string> values;
    for (std::sregex_iterator found(words.begin(), words.end(), VALUE), end; found != end; ++found) values.insert((*found)[1]);
    return values;
  }
  // The game fills in the same values in all languages. If a translation has any other mark, players see the mark itself.
  void LookAtValues(const std::string& term, const Term& text, const std::string& language, const Term& other) {
    std::vector<std::string> extra, missing;
    std::ranges::set_difference(text.values, other.values, std::back_inserter(extra));
    std::ranges::set_difference(other.values, text.values, std::back_inserter(missing));
    if (missing.empty()) return;
    std::string wanted = "{[" + missing[0] + "]}";
    Add(text.file, text.line,
        term + (extra.empty()
                    ? " lacks " + wanted + ", which \"" + language + "\" has"
                    : " has {[" + extra[0] + "]}, and in \"" + language + "\" " + wanted + "; only one of them is filled in"),
        extra.empty());
  }

  // ---- Settings

  void LookAtConfigs() {
    for (const std::string& name : Resources::Names("Configs/", ".json")) {
      std::string text = Resources::Read(name, ".json"), file = "assets/" + name + ".json";
      const TypeInfo* type = TypeInfo::Find(name.substr(name.rfind('/') + 1));
      if (!type) {
        Add(file, 0, "nobody reads settings of this name");
        continue;
      }
      Take(CheckJson(file, text, *type));
      if (type->name == "CollectionSetCardConfig") {
        Take(CheckCards(file, text));
        LookAtPictures(file, text);
      }
      static const std::regex NOTHING(R"re("(Amount|amount|Price|price)"\s*:\s*(-[\d.]+|0(?:\.0*)?)\s*[,}])re");
      std::vector<std::string> lines = Text::Split(text, '\n');
      for (size_t i = 0; i < lines.size(); i++)
        for (std::sregex_iterator found(lines[i].begin(), lines[i].end(), NOTHING), end; found != end; ++found)
          Add(file, i + 1, (*found)[1].str() + " is " + (*found)[2].str() + "; from 1 on");
    }
    LookForUnread();
    LookAtDays();
    LookAtBoosters();
    std::set<std::string> packs, storeIds;
    std::string file = "Configs/IAPPackages", text = Resources::Read(file, ".json");
    for (const PackageInfo& pack : IAPPackages::I->CurrentData()) {
      if (!packs.insert(pack.PackageName).second)
        Add("assets/" + file + ".json", LineOf(text, text.rfind("\"" + pack.PackageName + "\"")),
            "two packs are called \"" + pack.PackageName + "\"");
      if (!storeIds.insert(pack.StoreId()).second)
        Add("assets/" + file + ".json", LineOf(text, text.rfind("\"" + pack.StoreId() + "\"")),
            "two packs have the store's id \"" + pack.StoreId() + "\", so only one of them is sold");
    }
    // The packs that the shop shows.
    static const std::regex PACK(R"re(PackageName="([^"]+)")re");
    for (const std::string& name : Resources::Names("UI/", ".xml")) {
      std::string layout = Resources::Read(name, ".xml");
      for (std::sregex_iterator found(layout.begin(), layout.end(), PACK), end; found != end; ++found)
        if (!GameIAP::GetPack((*found)[1]))
          Add("assets/" + name + ".xml", LineOf(layout, size_t(found->position())),
              "the store has no pack \"" + (*found)[1].str() + "\"; " + Fits((*found)[1], PackNames()));
    }
  }

  // The days of the daily bonus.
  void LookAtDays() {
    const std::string name = "Configs/DailyBonusConfig";
    const std::vector<DailyBonusConfigItem>& days = GameConfig::I->dailyBonusConfig->Data;
    home::JsonText written(Resources::Read(name, ".json"));
    bool isTold = false;
    for (size_t i = 0; i < days.size(); i++) {
      size_t line = size_t(written.LineOf("Data/" + std::to_string(i) + "/id"));
      double worth = 0;
      for (const PrimitiveRewardInfo& reward : days[i].rewardItems)
        worth += WorthOf(NameOf(reward.Type), reward.Amount, reward.AddType == ePrimitiveRewardAddType::Time);
      if (worth > MOST_FREE)
        Add("assets/" + name + ".json", line, Text::Format("things worth {0} coins are free here", int64_t(worth)), true);
      // One wrong number makes all later ones wrong, so only the first is reported.
      if (days[i].id == int(i) + 1 || std::exchange(isTold, true)) continue;
      Add("assets/" + name + ".json", line,
          Text::Format("id is {0}; here it must be {1}, since the days count from 1. The game goes by their places", days[i].id,
                       i + 1),
          true);
    }
  }

  // Each booster must be in the table once. It also needs a value in coins, which players get who haven't unlocked it.
  void LookAtBoosters() {
    const std::vector<BoosterConfigItem>& boosters = GameConfig::I->BoosterConfig->Boosters;
    for (const BoosterInfo& info : BoosterInfo::All())
      if (std::ranges::count(boosters, info.type, &BoosterConfigItem::Type) != 1)
        Add("assets/Configs/BoosterConfig.json", 0, "Boosters must hold " + NameOf(info.type) + " once");
    const auto& worths = GameConfig::I->configConvertBoosterToCoin->records;
    for (const EnumInfo::Member& member : NamesOf(ePrimitiveRewardType()).members)
      for (auto way : {ePrimitiveRewardAddType::Item, ePrimitiveRewardAddType::Time}) {
        if (!IsBoosterType(ePrimitiveRewardType(member.value))) continue;
        BoosterType booster = ConvertToBoosterType(ePrimitiveRewardType(member.value));
        if (ConfigConvertBoosterToCoin::ConvertBoosterToCoin(booster, way, 60, worths) <= 0)
          Add("assets/Configs/ConfigConvertBoosterToCoin.json", 0,
              "no row says how many coins " + NameOf(booster) + " is worth as " + NameOf(way) +
                  ", so who hasn't unlocked it gets nothing");
      }
  }

  // Pictures of cards. The game downloads those that it doesn't contain.
  void LookAtPictures(const std::string& file, const std::string& text) {
    for (const auto& [id, card] : CollectionSetCardConfig::I->cardDict) {
      home::Reply reply;
      if (card.image || card.imageName.empty()) continue;
      if (!world->downloads.Find("/config_data/GameData/CollectionTextures/" + card.imageName + ".png", reply))
        Add(file, size_t(home::JsonText(text).LineOf("cardDict/" + std::to_string(id))),
            "server/art/CollectionTextures has no picture \"" + card.imageName + "\"");
    }
  }

  // Reports fields that a designer could fill in, but that the game doesn't read.
  void LookForUnread() {
    static constexpr struct {
      const char *name, *member, *instead;
    } UNREAD[] = {{"CasinoConfig", "RewardValue", "the wheel's fields stand in server/content/tables/spin.csv"},
                  {"TutorialConfig", "localizeKey", "lessons stand in assets/UI/Parts/Tutorials.xml"},
                  {"IAPPackages", "Icon", "pictures stand in assets/UI/Parts/ShopList.xml"},
                  {"IAPPackages", "CustomIcon", "pictures stand in assets/UI/Parts/ShopList.xml"},
                  {"IAPPackages", "Description", "the store's page has only the title"}};
    for (const auto& unread : UNREAD) {
      std::string name = std::string("Configs/") + unread.name, text = Resources::Read(name, ".json");
      size_t at = text.find("\"" + std::string(unread.member) + "\"");
      if (at != text.npos)
        Add("assets/" + name + ".json", LineOf(text, at), std::string("nobody reads ") + unread.member + "; " + unread.instead,
            true);
    }
  }

  // ---- Remote settings

  // The game reads remote settings when it starts.
  void HearSettings() {
    SettingFaults::onAsked = [this](const std::string& key) { asked.push_back(key); };
    SettingFaults::onRecord = [this](const TypeInfo& record) { settingRecords[asked.back()] = &record; };
    SettingFaults::onFault = [this](const std::string& problem) {
      if (!asked.empty()) settingFaults.emplace_back(asked.back(), problem);
    };
  }

  void LookAtSettings() {
    SettingFaults::onAsked = {};
    SettingFaults::onRecord = {};
    SettingFaults::onFault = {};
    const std::string text = Resources::Read("Services/RemoteConfig", ".json");
    const home::JsonText written(text);
    const json values = json::parse(text, nullptr, true, true).value("Values", json::object());
    auto add = [&](const std::string& way, const std::string& problem) {
      Add(SETTINGS, size_t(written.LineOf("Values/" + way)), way + ": " + problem);
    };
    for (const auto& [key, problem] : settingFaults)
      if (values.contains(key)) add(key, problem);
    for (const json& line : world->content.Read("events.json"))  // Tests with groups of players have settings of their own.
      for (const json& tag : line.value("tags", json::array())) {
        const json keys = tag.value("keys", json::object());
        for (const auto& [key, value] : keys.items()) asked.push_back(key);
      }
    for (const auto& [key, value] : values.items()) {
      if (!std::ranges::count(asked, key)) add(key, "nobody reads it; " + Fits(key, asked));
      if (!value.is_structured()) continue;
      if (auto record = settingRecords.find(key); record != settingRecords.end())
        Take(CheckJson(SETTINGS, text, *record->second, "Values/" + key));
      LookForCommas(value, key, add);
    }
    constexpr float FASTEST = 2;
    if (float speed = GameRemoteConfig::I->BallSpeed(); speed > FASTEST)
      add("speed_ball", Text::Format("all chains run at {0}; {1} is usual, and {2} the most that one can play", speed,
                                     GameRemoteConfig::SaveGameData().BallSpeed, FASTEST));
  }

  // The game reads such texts only when a level begins. So it can't report a comma in place of a decimal point at its start.
  static void LookForCommas(const json& value, const std::string& way,
                            const std::function<void(const std::string& way, const std::string& problem)>& add) {
    static const std::regex DECIMAL(R"(\s*-?\d+,\d+\s*)");
    if (value.is_structured())
      for (const auto& [key, each] : value.items()) LookForCommas(each, way + "/" + key, add);
    for (const std::string& part : value.is_string() ? Text::Split(value.get<std::string>(), ';') : std::vector<std::string>())
      if (std::regex_match(part, DECIMAL)) add(way, "\"" + part + "\" is no number; a decimal has a point");
  }

  // Films and pictures that advertise other games. Those with a full address lie on other servers, and aren't checked.
  void LookAtPromotions() {
    const std::string name = "Services/RemoteConfig", folder = "files/config_data/GameData/CrossPromotion/";
    std::string text = Resources::Read(name, ".json");
    json values = json::parse(text, nullptr, true, true).value("Values", json::object());
    for (const json& entry : values.value("across_promo", json::array()))
      for (const char* key : {"videoUrl", "imageUrl"}) {
        std::string file = entry.value(key, "");
        home::Reply reply;
        if (file.empty() || file.find('/') != file.npos) continue;
        if (!world->downloads.Find("/" + folder.substr(6) + file, reply))
          Add("assets/" + name + ".json", LineOf(text, text.find("\"" + file + "\"")), "the server has no \"" + file + "\"");
        else if (*key == 'v') LookAtFilm(folder + file);
      }
  }

  void LookAtFilm(const std::string& file) {
    std::string problem = VideoHandler::ProblemOf(content + "/" + file);
    if (!problem.empty()) Add(ServerFile(file), 0, "this film can't be played: " + problem);
  }

  const std::string EVENTS = "server/content/events.json", SETTINGS = "assets/Services/RemoteConfig.json";
  std::string content, calendar, table;
  std::map<std::string, std::map<std::string, std::string>> settings;  // By kind of event and key: a line with it.
  std::vector<std::string> asked;  // The remote settings that the game reads.
  std::vector<std::pair<std::string, std::string>> settingFaults;
  std::map<std::string, const TypeInfo*> settingRecords;
  std::map<std::string, DynamicEventInfo> events;  // By the ids of the calendar's lines.
  LessonCheck lessons;
  std::vector<ContentFault> faults;
  TestServer server{{.content = content}};
  std::optional<home::World> world;
};
}  // namespace

std::vector<ContentFault> CheckContent(const std::string& serverContent) { return Look(serverContent).Run(); }
