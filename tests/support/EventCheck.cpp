// EventCheck.cpp: gives the game one line of the calendar after the other, and hears what it says of the tables.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/EventCheck.h"

#include <climits>
#include <filesystem>
#include <regex>
#include <set>

#include "World.h"
#include "calendar/Calendar.h"
#include "calendar/CalendarRules.h"
#include "edited/Content.h"
#include "edited/Files.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Tables.h"
#include "events/challenge/ChallengeManager.h"
#include "framework/util/TextValues.h"
#include "level/balls/BallColors.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelConfig.h"
#include "level/config/LevelConfigList.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/DynamicEventData.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/GOfferSettings.h"
#include "liveops/tables/EventSlip.h"
#include "liveops/tables/TableCheck.h"
#include "liveops/tables/TableFaults.h"
#include "sales/GameIAP.h"
#include "support/Bed.h"
#include "support/TableColumns.h"
#include "support/TableRules.h"

namespace fs = std::filesystem;

namespace {
// Gives the game one line of the calendar at a time and turns what its table readers complain
// about into faults. LookAtEvents pairs each written line with the event that the server made of
// it, and LookAtLine lets the manager of that kind read the tables. Meanwhile, hooks in
// TableFaults add faults and note the type of each table's rows in `records`. CompareColumns needs
// these records, so it runs after the lines. Events that pass without a new fault are handed to
// the caller in `events`.
constexpr const char *EVENTS = "server/content/events.json", *TABLE_COLUMNS = "Services/TableColumns";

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

class EventCheck : public FaultFinder {
 public:
  // The world, the folder's name, the calendar and the map are kept as references, so they must
  // outlive this object. The columns are read once, here, for all tables that are checked later.
  EventCheck(home::World& world, const std::string& content, const CalendarText& calendar,
             std::map<std::string, DynamicEventInfo>& events, std::vector<ContentFault>& faults)
      : FaultFinder(faults),
        world(world),
        content(content),
        calendar(calendar),
        events(events),
        tableCheck(Resources::Read(TABLE_COLUMNS, ".json"), TableCheck::eNewRewards::Refused) {}

  void LookAtEvents() {
    home::Request request{"GET", "/eventlist", "", "", ""};
    home::Call call{request, {}, json::object(), "", ""};
    home::Transaction change(world.database);
    // The server builds its list as it would for a request, and the answer goes through text, so
    // that the game's own JSON reader makes the records from it.
    DynamicEventData list = Json::ReadNew<DynamicEventData>(world.eventList.GetEvents(change, call).dump());
    std::set<std::string> tables;
    for (const json& line : world.content.Read("events.json")) {
      std::string id = line["id"];
      size_t at = calendar.LineOfId(id);
      LookAtMembers(line, at);
      // The server may add a dash and eight more characters to the id of a line. The exact length
      // keeps "Race" from matching "Race-Final", which has 10 letters instead of 13.
      auto info = std::ranges::find_if(list.data, [&](const DynamicEventInfo& each) {
        return each.id == id || (each.id.starts_with(id + "-") && each.id.size() == id.size() + 9);
      });
      // The server has made no event of this line, so there is nothing to give to the game.
      if (info == list.data.end()) continue;
      constexpr int64_t FAR = 400 * 86400;  // Events that come each year are never farther away.
      if (info->fromDate > DateTime::UnixNow() + FAR)
        Add(EVENTS, at, "it isn't on before " + DateTime(info->fromDate * DateTime::SECOND).Format("yyyy-MM-dd"), true);
      // Counted after the looks at the line's members and its date, so faults from those don't
      // keep the event out of `events`. Whatever LookAtLine adds does, even a warning.
      size_t known = faults.size();
      if (info->segments.empty()) LookAtLine(line, at, *info, "");
      for (const DynamicSegmentInfo& segment : info->segments) {
        // A segment is tried as an event of its own: it keeps the id and the dates of the whole,
        // but takes the segment's info.
        DynamicEventInfo of = *info;
        of.info = segment.info;
        // The written segment is needed as well, since its tables and keys are compared with what
        // the manager reads.
        auto part = std::ranges::find_if(line["segments"], [&](const json& each) { return each["name"] == segment.name; });
        LookAtLine(*part, at, of, segment.name);
      }
      if (BaseDynamicEvent::Find(info->GetEventType()) && faults.size() == known) events.emplace(id, *info);
    }
    // The file is parsed again, since the server has left out lines with mistakes. Their tables count, too.
    for (const json& line : json::parse(calendar.All(), nullptr, true, true)) CollectTables(line, tables);
    // Tables are named without their ending, so stem() is compared. Hidden files, whose names
    // begin with a dot, don't count as tables.
    for (const auto& entry : fs::directory_iterator(fs::path(content) / "tables"))
      if (!tables.contains(entry.path().stem()) && !entry.path().filename().string().starts_with('.'))
        Add(ServerFile("tables/" + entry.path().filename().string()), 0, "no line of events.json names this table", true);
    CompareColumns();
  }

 private:
  // The file from which the server knows the tables must say what the game's records say.
  void CompareColumns() {
    // LookAtLine enters records under the kind of event and the key of its table. This record
    // doesn't come from there, so it is entered by hand.
    records["liveops/GOfferSettings"] = &GOfferSettings::StaticType();
    const std::string known = Resources::Read(TABLE_COLUMNS, ".json"), present = TableColumns::Write(records, known);
    if (present == known) return;
    const std::string file = std::string("assets/") + TABLE_COLUMNS + ".json";
    // Unless writing was asked for, a difference is a fault. Otherwise the file is replaced, and
    // only a failure to write it is reported.
    if (!TableColumns::areWritten) Add(file, 0, "the game's records have changed; content --columns writes this file anew");
    else if (!home::WriteFile(fs::canonical(Resources::Folder() / fs::path(TABLE_COLUMNS + std::string(".json"))), present))
      Add(file, 0, "it can't be written");
  }

  // Works on lines as they were written, which may hold mistakes, so it tests what a value is
  // before it reads it. Segments have tables of their own and go through the same function.
  static void CollectTables(const json& line, std::set<std::string>& tables) {
    if (!line.is_object()) return;
    const json named = line.value("tables", json::object());
    for (const auto& [key, value] : named.items())
      if (value.is_string()) tables.insert(value.get<std::string>());
    for (const json& segment : line.value("segments", json::array())) CollectTables(segment, tables);
  }

  void LookAtMembers(const json& line, size_t at) {
    for (const auto& [name, value] : line.items())
      if (!std::ranges::count(home::MEMBERS_OF_LINE, name))
        Add(EVENTS, at, "nobody reads \"" + name + "\"; " + Fits(name, home::MEMBERS_OF_LINE));
    // If several of these stand in a line, "always" wins over "yearly", and "yearly" over "days".
    // A line with both "yearly" and "days" is thus told that its days change nothing. An "always"
    // that is false counts as absent.
    std::string counts = line.value("always", false) ? "always" : line.contains("yearly") ? "yearly" : "days";
    for (const char* other : {"days", "yearly"})
      if (line.contains(other) && other != counts)
        Add(EVENTS, at, counts + " says when it is on, so " + other + " changes nothing");
    bool isOfTeams = line["type"].get<std::string>().starts_with("Team");
    if (isOfTeams && !line.value("server", false))
      Add(EVENTS, at, "it needs \"server\": true, so that it ends for all members at once");
    for (const json& tag : line.value("tags", json::array())) {
      // The game's own functions decide whether it knows the type, so this check follows them if
      // they change.
      DynamicEventTagInfo trial;
      trial.type = tag["type"];
      if (!trial.IsTagABTest() && !trial.IsTagBetaTest())
        Add(EVENTS, at, "no trial is of the type \"" + trial.type + "\"; abtest or betatest");
    }
  }

  void LookAtGates(const json& line, size_t at) {
    // A fresh object holds the levels that are built into the game, untouched by any calendar.
    const RemoteGates gates;
    const std::map<std::string, int> FIXED = {{"Unlock_Level_TeamChestLeague", gates.Unlock_Level_TeamChestLeague},
                                              {"Unlock_Level_Ball_Collection", gates.Unlock_Level_Ball_Collection},
                                              {"Unlock_Level_Shop", gates.Unlock_Level_Shop},
                                              {"Unlock_Level_Ranking", gates.Unlock_Level_Ranking}};
    // A gate may be named after a kind of event, or be a field that the manager of these settings
    // saves. Both lists come from the game's types, so new kinds and fields are accepted by
    // themselves.
    std::vector<std::string> names;
    for (const EnumInfo::Member& kind : NamesOf(eDynamicEventType()).members) names.push_back("Unlock_Level_" + kind.name);
    for (const FieldInfo& field : EventRemoteConfigManager::SaveData::StaticType().fields) names.push_back(field.json);
    const json keys = line.value("keys", json::object());
    for (const auto& [key, value] : keys.items()) {
      // Gates stand on lines of their own, so the fault points at the key and not at the start of
      // the event.
      size_t place = LineOf(calendar.All(), calendar.All().find("\"" + key + "\""));
      if (!std::ranges::count(names, key)) Add(EVENTS, place, "there is no gate \"" + key + "\"; " + Fits(key, names));
      // The order matters: the value is compared with 0 only once it is known to be an integer.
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
    // The line is announced before the game gets the event, so a crash can be traced to it.
    At(std::string(EVENTS) + ":" + std::to_string(at));
    std::string type = info.type, where = segment.empty() ? "" : "segment " + segment + ": ";
    // This kind carries gates instead of tables, so it is checked without a manager.
    if (type == "RemoteConfig") return LookAtGates(line, at);
    BaseDynamicEvent* event = BaseDynamicEvent::Find(info.GetEventType());
    // A kind that the enum knows but no manager handles needs a different remedy from a misspelt
    // one, so this case is told apart first.
    if (!event && Parse<eDynamicEventType>(type))
      return Add(EVENTS, at,
                 "no manager handles " + type + "; add it to assets/Prefabs/EventManagers.xml, as <" + type + "Manager/>");
    if (!event)
      return Add(EVENTS, at, "there is no kind of event \"" + type + "\"; " + Fits(type, NamesIn(NamesOf(eDynamicEventType()))));
    size_t known = faults.size();
    json tables = line.value("tables", json::object()), keys = line.value("keys", json::object());
    for (const auto& [key, table] : tables.items())
      if (!event->KeyUrlDict.Contains(key))
        Add(EVENTS, at, where + type + " reads no table \"" + key + "\"; " + Fits(key, KeysOf(event->KeyUrlDict)));
    // An entry in "keys" will do in place of one in "tables" if it holds an address with "://". A
    // bare table name in "keys" is a fault and gets the hint to move it; a key that stands in
    // neither is simply missing.
    for (const auto& [key, url] : event->KeyUrlDict)
      if (keys.contains(key) ? !Text::Contains(keys[key].dump(), "://") : !tables.contains(key))
        Add(EVENTS, at,
            where + type + " lacks its table \"" + key + "\"" + (keys.contains(key) ? "; it stands in \"tables\"" : ""));
    LookAtTables(type, tables);
    for (const auto& [key, value] : keys.items()) LookAtKey(*event, key, value, at, where);

    // The highest worth among the event's own tables. It is compared with the price at the end, if
    // the event sells a pack.
    double worth = 0;
    bool isOwn = false;  // If not, the table only serves prizes that are left from the last time.
    // Called while the game reads a table. The rows' type is that of a list, so the record of a
    // single row is its item.
    TableFaults::onTable = [&](const std::string& eventId, const std::string& key, std::string_view csv, const ValueType& rows) {
      isOwn = eventId == info.id;
      if (!isOwn) return;
      // The calendar maps the key to the name of a file: with "A": "race" the table of key A is
      // tables/race.csv. Without an entry the key itself is used.
      table = ServerFile("tables/" + tables.value(key, key) + ".csv");
      const TypeInfo& record = rows.item->record();
      records[type + "/" + key] = &record;
      const std::vector<Tables::Row> cells = Tables::Split(csv, {.isByLine = true});
      // If not one column name in the first row is known, the calendar names a table of another
      // kind. One fault says so, and the return spares the designer a complaint about each column.
      // A table with a single column isn't judged this way.
      if (cells[0].size() > 1 &&
          std::ranges::none_of(cells[0], [&](const std::string& name) { return record.FindField(name, true); }))
        return Add(EVENTS, at, where + type + " reads none of the columns of " + table + ", which is for another kind");
      auto tell = [&](size_t row, const std::string& text, bool isWarning) { Add(table, row, text, isWarning); };
      for (const PackWorth& pack : CheckTable(csv, record, tell)) LookAtPrice(pack.pack, pack.worth, table, pack.line);
      worth = std::max(worth, WorthOfTable(csv));
    };
    // A slip in a table that the calendar names is reported at its row; anything else can only be
    // pinned to the line of the event.
    TableFaults::onSlip = [&](const std::string& key, size_t row, const std::string& text) {
      if (tables.contains(key)) Add(ServerFile("tables/" + tables.value(key, key) + ".csv"), row, text);
      else Add(EVENTS, at, where + text);
    };
    // Emptied so that a message found below stems from this event and not from an earlier one.
    Log::Clear();
    info.eventMode = 0;
    // The same manager may have run an earlier line or segment of its kind, so it gets the new
    // info and begins anew before the download starts.
    event->ApplyEventInfo(info, false);
    event->BeginAnew();
    event->HandleIfNewEvent();
    DynamicEventManager::I->DownloadContentEvent(event);
    // Keeps the game running until the manager has left the state New, for at most 20 seconds.
    Bed::Until([event] { return event->EventStatus() != eEventStatus::New; }, 20, type + " to be read");
    // The hooks refer to variables of this call, so they are taken away once the tables are read.
    TableFaults::onTable = {};
    TableFaults::onSlip = {};
    // Only if nothing has explained the failure yet, the first message in the log that is more
    // than information is given as the reason.
    if (event->EventStatus() == eEventStatus::Error && faults.size() == known) {
      const std::vector<LogLine> lines = Log::Lines();
      auto reason = std::ranges::find_if(lines, [](const LogLine& each) { return each.level != eLog::Info; });
      Add(EVENTS, at, where + (reason == lines.end() ? type + " can't run so" : reason->text));
    }
    // Must follow the download, since it looks at the levels that the manager has just read from
    // its tables.
    if (type == "Challenge") LookAtChallenge(tables);
    LookAtGatheredBall(*event, keys, at, where);
    if (keys.contains("packageName") && worth > 0) LookAtPrice(keys["packageName"], worth, EVENTS, at);
  }

  // Looks for the slips because of which the server wouldn't hand out a table.
  void LookAtTables(const std::string& type, const json& tables) {
    TableCheck::Texts texts;
    const auto fileOf = [&](const std::string& key) { return "tables/" + tables[key].get<std::string>() + ".csv"; };
    // All texts of the event are gathered before the check, which gets them together with the kind
    // of event.
    for (const auto& [key, name] : tables.items()) texts[key] = home::ReadFile(fs::path(content) / fileOf(key));
    for (const TableCheck::Slip& slip : tableCheck.SlipsIn(type, texts))
      Add(ServerFile(fileOf(slip.key)), slip.line, WithNearest(slip.text));
  }

  // If a name doesn't fit its column, says which one was probably meant, in place of all that would fit.
  static std::string WithNearest(const std::string& text) {
    // The parts are the complaint, the wrong name and the list of names that fit. "Coinz" doesn't
    // fit Reward: Coins, Gems becomes "Coinz" doesn't fit Reward; perhaps "Coins". Texts of
    // another form, or without a similar name, stay as they are.
    static const std::regex CELL("^(\"(.*)\" doesn't fit \\w+): (.*)$");
    std::smatch parts;
    if (!std::regex_match(text, parts, CELL)) return text;
    const std::string nearest = Nearest(parts[2], Text::Split(parts[3].str(), ", "));
    return nearest.empty() ? text : parts[1].str() + "; perhaps \"" + nearest + "\"";
  }

  // An event for which players gather balls of one colour stands still as long as no level has them.
  void LookAtGatheredBall(const BaseDynamicEvent& event, const json& keys, size_t at, const std::string& where) {
    constexpr int MANY_LEVELS = 10;
    // "QuestName" goes before "Type". If neither is a string that names a colour, the event isn't
    // about balls and the check ends.
    const json colour = keys.value("QuestName", keys.value("Type", json()));
    const BallStyle ball = colour.is_string() ? LevelEventCollect::BallOf(colour.get<std::string>()) : BallStyle::None;
    if (!IsColor(ball)) return;
    // `without` is the length of the current gap, `most` that of the longest so far and `last` the
    // level where that one ends. If levels 12 to 25 lack the ball, `most` is 14 and `last` 25, and
    // the report begins with 25 - 14 + 1 = 12.
    int without = 0, most = 0, last = 0;
    // Starts with the level that opens the event, since gaps before it don't matter to its
    // players.
    for (int level = EventRemoteConfigManager::I->GateOf(event.EventType()).unlock;
         level <= LevelConfigList::I->levelSortingData.back().levelIndex; level++) {
      without = HasBall(level, ball) ? 0 : without + 1;
      if (without > most) most = without, last = level;
    }
    if (most > MANY_LEVELS)
      Add(EVENTS, at,
          where + Text::Format("its balls are missing in {0} levels in a row, from {1} to {2}", most, last - most + 1, last), true);
  }
  static bool HasBall(int level, BallStyle ball) {
    // Levels count from 1, but the list of their paths from 0.
    const std::string name = "Levels/Normal/" + LevelConfigList::I->GetLevelPath(level - 1);
    const LevelConfig config = Json::ReadNew<LevelConfig>(Resources::Read(name, ".txt"));
    // The lists hold different types of entries that share the member `style`, so the lambda takes
    // any of them.
    const auto hasIt = [ball](const auto& balls) {
      return std::ranges::count(balls, ball, [](const auto& each) { return each.style; }) > 0;
    };
    // A path may keep its balls in several lists, including those that follow later; one hit in
    // any of them is enough.
    return std::ranges::any_of(config.pathInfos, [&](const PathInfo& path) {
      return hasIt(path.ballInfos) || hasIt(path.fixedBalls) || hasIt(path.fixedBallInfos) ||
             std::ranges::any_of(path.ballInfoList, [&](const BallInfoList& later) { return hasIt(later.ballInfos); });
    });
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
    // The two tables have levels in folders of their own, so each is looked up with its own key
    // and folder.
    look(ChallengeManager::KEY_COMBO_URL, challenge.comboConfig, "challenge");
    look(ChallengeManager::KEY_COMBO_COIN_URL, challenge.comboCoinConfig, "challenge-coin");
  }

  // The game copies settings into the field of the same name in the event's record.
  void LookAtKey(BaseDynamicEvent& event, const std::string& key, const json& value, size_t at, const std::string& where) {
    // A string is taken without its quotes, other values as JSON writes them, so 5 and "5" are
    // checked alike.
    std::string text = value.is_string() ? value.get<std::string>() : value.dump();
    // Keys of tables have been dealt with in LookAtLine.
    if (event.KeyUrlDict.Contains(key)) return;
    if (!event.KeyDict.Contains(key))
      return Add(EVENTS, at, where + NameOf(event.EventType()) + " reads no \"" + key + "\"; " + Fits(key, KeysOf(event.KeyDict)));
    if (key.starts_with("packageName")) {
      if (!GameIAP::GetPack(text)) Add(EVENTS, at, where + "the store has no pack \"" + text + "\"; " + Fits(text, PackNames()));
      return;
    }
    // Makes names comparable that differ in underscores and capitals: "Quest_Name" and "questName"
    // both become "questname".
    auto bare = [](std::string name) {
      std::erase(name, '_');
      for (char& letter : name) letter = char(::tolower(uint8_t(letter)));
      return name;
    };
    // Text that isn't a number counts as 0 here and passes; whether a number was needed is decided
    // by the field's type below.
    if (Text::ToInt(text).value_or(0) > INT_MAX) return Add(EVENTS, at, where + key + " is " + text + ", which is too large");
    // Without saved data there is no field to compare with. Values that begin with "Season" aren't
    // compared with the field's type either.
    ValuePlace record = FindValue(event.Type(), &event, "saveData");
    if (!record || text.starts_with("Season")) return;
    for (const FieldInfo& field : record.type->record().fields) {
      if (bare(field.name) != bare(key)) continue;
      if (field.type->kind == eKind::Enum && !field.type->names().Find(text, true))
        Add(EVENTS, at, where + NoSuchName(key.c_str(), text, field.type->names()).text);
      // Text that isn't a number becomes -1, so it fails in the same way as a negative number.
      if (field.type->kind == eKind::Int && Text::ToInt(text).value_or(-1) < 0)
        Add(EVENTS, at, where + key + " is \"" + text + "\"; it is a number from 0 on");
      if (field.type->kind == eKind::Bool && !SharedHelper::IsBoolean(text) && !Text::Same(text, "off") &&
          !Text::Same(text, "false"))
        Add(EVENTS, at, where + key + " is \"" + text + "\"; on or off");
    }
  }

  void LookAtPrice(const std::string& name, double worth, const std::string& file, size_t line) {
    const PackageInfo* pack = GameIAP::GetPack(name);
    // A pack that the store doesn't know is reported elsewhere, and without a price or a worth
    // there is nothing to compare.
    if (!pack || pack->Price <= 0 || worth <= 0) return;
    // Compares the things with the coins that the shop gives for the same money. If the price buys
    // 1000 coins, a worth from 700 to 6000 passes without a warning.
    double times = worth / IAPPackages::I->CoinsFor(pack->Price);
    if (times >= 0.7 && times <= 6) return;
    Add(file, line,
        Text::Format("\"{0}\" costs ${1:0.00} and brings things worth {2} coins, {3:0.0} times what the shop gives for it; "
                     "others bring 1 to 4 times",
                     name, pack->Price, int(worth), times),
        true);
  }

  home::World& world;
  const std::string& content;
  const CalendarText& calendar;
  std::map<std::string, DynamicEventInfo>& events;
  std::string table;  // The file of the table that the game reads now.
  const TableCheck tableCheck;
  TableColumns::Records records;  // Of all tables that the game has read.
};
}  // namespace

void CheckEvents(home::World& world, const std::string& content, const CalendarText& calendar,
                 std::map<std::string, DynamicEventInfo>& events, std::vector<ContentFault>& faults) {
  // The object keeps references to these arguments and lives only for this call, while the events
  // and faults stay with the caller.
  EventCheck check(world, content, calendar, events, faults);
  check.LookAtEvents();
}
