// OfferCheck.cpp: checks the table of offers and the files that sort players into segments.
#include "support/OfferCheck.h"

#include <array>
#include <filesystem>
#include <map>
#include <set>

#include "edited/Files.h"
#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Tables.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/rules/GOfferSettings.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "liveops/rules/LiveOpsEventData.h"
#include "liveops/rules/SegmentRules.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"
#include "support/JsonCheck.h"

using nlohmann::json;

// Checks the offer rules and the segment files of a content folder, and gathers what is wrong as a
// list of faults with file, line and text. Rows of the table become rules, and each rule is turned
// into the game's own event data. A search over dates, levels and segments then asks the game's
// code which of them ever come. Checks that compare rules run only if the whole table could be
// read; the segment files are checked in any case. The two structs here only describe the JSON
// files, whose single field is a list `objs`.
struct ConditionFile {
  FIELDS(ConditionFile)
  std::vector<GConditionProfileInt32> objs;
};
struct SegmentFile {
  FIELDS(SegmentFile)
  std::vector<GUserSegment> objs;
};
FIELDS_OF(ConditionFile, objs)
FIELDS_OF(SegmentFile, objs)

namespace {
class Offers {
 public:
  Offers(const std::string& content, const json& events, const std::function<size_t(const std::string&)>& lineOf)
      : content(content), events(events), lineOf(lineOf) {}

  // The order counts: LookAtRows fills the `data` that the later checks use, and LookForUnreached
  // fills `stops` for LookForStops. Call it once per object, since it moves the faults out.
  std::vector<ContentFault> Look() {
    if (ReadRows()) {
      LookAtRows();
      LookAtConditions();
      LookForUnreached();
      LookForStops();
    }
    LookAtSegments();
    return std::move(faults);
  }

 private:
  // One row of the table. `line` counts from 1. `data` is empty until LookAtRows, and stays so if
  // the row can't be turned into event data, so test it before use. OfferId 12 with the OfferName
  // Summer has the Id "12_Summer", by which events.json is searched.
  struct Rule {
    size_t line;
    GOfferSettings row;
    std::optional<LiveOpsEventData> data;
    std::string Id() const { return std::to_string(row.OfferId) + "_" + row.OfferName; }
  };

  void Add(const Rule& rule, const std::string& text, bool isWarning = false) {
    faults.push_back({SERVER + TABLE, rule.line, text, isWarning});
  }
  std::string Read(const std::string& name) const { return home::ReadFile(content + "/" + name); }
  // Returns the first rule with this id, or null. The pointer leads into `rules`, so it doesn't
  // survive a push_back there.
  const Rule* Find(int offerId) const {
    auto rule = std::ranges::find(rules, offerId, [](const Rule& each) { return each.row.OfferId; });
    return rule == rules.end() ? nullptr : &*rule;
  }

  // ---- The table

  // What is wrong with the cells of this row, which comes with the line of column names. Empty if they are right.
  static std::string SlipOf(const std::string& row) {
    std::vector<Tables::Row> rows = Tables::Split(row);
    const Tables::Row &names = rows[0], &cells = rows[1];
    const bool fits = cells.size() == names.size() || cells.size() + 1 == names.size();  // An empty last cell may be missing.
    if (!fits) return Text::Format("it has {0} cells; the table has {1} columns", cells.size(), names.size());
    // Goes through the cells, not the names, so a missing last cell is never read. Columns that
    // are no field are passed over here; ReadRows reports them.
    for (size_t i = 0; i < cells.size(); i++)
      if (const FieldInfo* field = GOfferSettings::StaticType().FindField(names[i]);
          field && field->type->kind == eKind::Int && !Text::ToInt(cells[i]))
        return names[i] + " is \"" + cells[i] + "\"; a whole number, 0 for none";
    return {};
  }

  // Reads the table. Returns false if any row has a slip, since the server then hands out none of them.
  bool ReadRows() {
    std::vector<std::string> lines = Text::Split(Read(TABLE), '\n'), columns;
    for (const FieldInfo& field : GOfferSettings::StaticType().fields) columns.push_back(field.name);
    const Tables::Row names = Tables::Split(lines[0] + "\n")[0];
    // A table saved with semicolons comes out as one long name. It stops here, or each row would
    // bring a fault of its own with the same cause.
    if (names.size() == 1) {
      faults.push_back({SERVER + TABLE, 1, "only one column is there; save the table with commas between them"});
      return false;
    }
    // An unknown column is a fault, but it doesn't make the table unreadable: the rows are still
    // checked.
    for (const std::string& column : names)
      if (!std::ranges::count(columns, column))
        faults.push_back({SERVER + TABLE, 1, "nobody reads the column \"" + column + "\"; " + Fits(column, columns)});
    bool isWhole = true;
    for (size_t i = 1; i < lines.size(); i++) {
      if (Text::Trim(lines[i]).empty()) continue;
      // Each row is read alone, under a copy of the names, so that a slip can be tied to its line.
      // After a bad row the loop goes on, so that one run reports all of them.
      const std::string slip = SlipOf(lines[0] + "\n" + lines[i]);
      std::vector<GOfferSettings> row;
      if (slip.empty()) row = GOfferSettings::ReadTable(lines[0] + "\n" + lines[i]);
      if (row.empty()) {
        faults.push_back({SERVER + TABLE, i + 1, slip + ". The game gets no change of this file until then"});
        isWhole = false;
        continue;
      }
      // The search comes before the push_back, or each rule would find itself. The fault goes to
      // the later of the two lines; both rules are kept.
      if (Find(row[0].OfferId)) Add({i + 1, {}, {}}, "two rules have the OfferId " + std::to_string(row[0].OfferId));
      rules.push_back({i + 1, row[0], {}});
    }
    return isWhole;
  }

  void LookAtRows() {
    for (Rule& rule : rules) {
      auto type = Parse<eDynamicEventType>(rule.row.Type, true);
      if (!type || !DynamicLiveOpsManager::IsLiveOpsEvent(*type))
        Add(rule, "no offer by rules is of the kind \"" + rule.row.Type + "\"; there are HardLevel, RemoveAds, OfferTravelDeal");
      // lineOf returns 0 for an id that stands nowhere.
      if (!rule.row.URL.empty() && lineOf(rule.Id()) == 0)
        Add(rule, "events.json has no line with the id \"" + rule.Id() + "\", which holds what it sells");
      // In Previous and Next, 0 stands for no neighbour. Any other number must be the OfferId of a
      // row, above or below.
      for (int other : {rule.row.Previous, rule.row.Next})
        if (other != 0 && !Find(other)) Add(rule, Text::Format("there is no rule {0} to follow", other));
      const std::string& cycle = rule.row.RepeatCycle;
      // "daily3" leaves "3" behind its first five letters, which is more than 0 and passes.
      // "daily0" and "dailyx" both come to 0 and fail; plain "daily" has no number to read and is
      // let through by the first test.
      bool isDaily = cycle.starts_with("daily") && (cycle == "daily" || Text::ToInt(cycle.substr(5)).value_or(0) > 0);
      if (!cycle.empty() && !isDaily && cycle != "weekend")
        Add(rule, "RepeatCycle can't be \"" + cycle + "\"; daily, daily3 for three days, weekend, or nothing");
      LookAtChances(rule);
      // A row that the game can't turn into event data throws. The message becomes the fault, and
      // `data` stays empty, so that later checks pass over the rule.
      try {
        rule.data = LiveOpsEventData::FromSettings(rule.row);
      } catch (const std::exception& error) {
        Add(rule, error.what());
      }
    }
    // The other direction: a line of the calendar that is of a kind made by rules needs a row with
    // the same Id.
    for (const json& line : events) {
      std::string id = line["id"];
      auto type = Parse<eDynamicEventType>(line["type"].get<std::string>());
      if (type && DynamicLiveOpsManager::IsLiveOpsEvent(*type) &&
          std::ranges::none_of(rules, [&](const Rule& rule) { return rule.Id() == id; }))
        faults.push_back({EVENTS, lineOf(id), "no row of " + TABLE + " makes \"" + id + "\""});
    }
  }

  // A rule can give each segment of players its own chance to get the offer. Segments go by what players have paid, or by how
  // long they have played. This tells for both whether the rule uses them, and the best chance of any segment.
  struct Chances {
    const char* check;
    int isOn, most;
  };
  static std::array<Chances, 2> ChancesOf(const GOfferSettings& row) {
    return {{{"PaySegCheck", row.PaySegCheck,
              std::max({row.PaySeg1, row.PaySeg2, row.PaySeg3, row.PaySeg4, row.PaySeg5, row.PaySeg6, row.PaySeg7})},
             {"ActivitySegCheck", row.ActivitySegCheck,
              std::max({row.ActivitySeg1, row.ActivitySeg2, row.ActivitySeg3, row.ActivitySeg4})}}};
  }
  // One check that is on with nothing but zeros is enough to shut out everybody, whatever the
  // other check says.
  static bool HasNoChance(const GOfferSettings& row) {
    return std::ranges::any_of(ChancesOf(row), [](const Chances& each) { return each.isOn != 0 && each.most == 0; });
  }

  // With a best chance of 100, a rule gets a warning, since that is 1 percent; with 101 it gets
  // none. A check that is on while all its chances are 0 is not reported here: LookForUnreached
  // deals with it.
  void LookAtChances(const Rule& rule) {
    constexpr int FEW = 100;  // Of 10,000. Designers may write 100 and mean 100 percent.
    for (const Chances& each : ChancesOf(rule.row)) {
      if (each.isOn == 0 && each.most > 0)
        Add(rule, Text::Format("{0} is 0, so the chances behind it count for nothing; 1", each.check));
      if (each.isOn != 0 && each.most > 0 && each.most <= FEW)
        Add(rule, Text::Format("it comes to {0} of 10,000 players at most; 10000 is a whole segment", each.most), true);
    }
  }

  // ---- Conditions

  // Is there a number that meets this condition? If so, one does that is near to the number in it.
  static bool CanBeMet(const std::string& condition) {
    // Tries 0 and the numbers around the one in the text. ">=20" gives 20, so 0, 19, 20 and 21 are
    // tried, and 20 meets it. Numbers below 0 are dropped, so "<0" can't be met by -1.
    std::string digits = condition;
    // The cast is needed because isdigit is undefined for negative values, which a char beyond
    // ASCII can have.
    std::erase_if(digits, [](char letter) { return !::isdigit(uint8_t(letter)); });
    int64_t value = Text::ToInt(digits).value_or(0);
    return std::ranges::any_of(std::vector<int64_t>{0, value - 1, value, value + 1}, [&](int64_t number) {
      return number >= 0 && LiveOpsEventData::CheckNumberCompareCondition(condition, int(number));
    });
  }

  void LookAtConditions() {
    int64_t now = TimeOnline::WallClock();
    for (const Rule& rule : rules) {
      for (auto [column, text] : {std::pair("LevelProgression", &rule.row.LevelProgression),
                                  {"LevelLoop", &rule.row.LevelLoop},
                                  {"CheckLoginDate", &rule.row.CheckLoginDate}}) {
        // A single character can't hold both a sign and a number. The two tests exclude each
        // other, so a cell gets one message at most, and an empty cell gets none.
        if (text->size() == 1) Add(rule, Text::Format("{0} \"{1}\" is no condition; write >=20, <50 or /5", column, *text));
        if (text->size() > 1 && !CanBeMet(*text))
          Add(rule, Text::Format("no number meets {0} \"{1}\"; write >=20, <50 or /5", column, *text));
      }
      if (!rule.data) continue;
      // At most one of these three is reported. Only the first is an error; the other two are
      // warnings, as they depend on today's date. A rule whose end is exactly now counts as
      // closed, as in AddComing.
      if (rule.data->endDate <= rule.data->startDate) Add(rule, "it closes before it opens");
      else if (rule.data->endDate <= now) Add(rule, "it has closed on " + rule.row.CloseDate + ": nobody gets it any more", true);
      else if (rule.data->startDate > now)
        Add(rule, "no offer waits for its OpeningDate, which only says whose turn it is: this one may come at once", true);
      for (int other : rule.data->randomEvents)
        if (!Find(other)) Add(rule, Text::Format("there is no rule {0} to show", other));
      if (rule.data->randomEvents.size() != rule.data->randomRates.size())
        Add(rule, "OfferIdRad and Rate need as many numbers as each other");
    }
  }

  // ---- Rules whose offers never come

  template <class E>
  static std::vector<std::string> NamesBefore(E end) {
    // Counts from 0 up to `end`, which is left out, so the enumeration must have no gaps before
    // it.
    std::vector<std::string> names;
    for (int i = 0; i < int(end); i++) names.push_back(NameOf(E(i)));
    return names;
  }

  // Finds all rules whose offers come to at least one kind of player at some time. It asks the game's own code for each date,
  // level and segment. It repeats that until nothing new is found: once an offer that is sold only once has been bought, others
  // may come in its place.
  std::set<int> FindComing() {
    // Starts with now, and adds each later closing date, since a rule that closes may make room
    // for another. Only later dates are added, so the first moment in the set remains now.
    std::set<int64_t> moments = {TimeOnline::WallClock()};
    std::set<int> levels = {0}, coming;
    for (const Rule& rule : rules) {
      if (!rule.data) continue;
      if (rule.data->endDate > *moments.begin()) moments.insert(rule.data->endDate);
      // "<50" adds level 50, the first one at which that rule no longer holds and others may take
      // its place. Level 0 stands for players below all such bounds.
      if (std::string bound = rule.data->levelProgression; bound.starts_with('<'))
        levels.insert(int(Text::ToInt(bound.substr(bound.find_first_not_of("<=,"))).value_or(0)));
    }
    // This is a reference to the level in the running game, which is changed to ask for players of
    // other levels. `own` keeps the real value, which must be put back before the return.
    int& level = GameData::I->Data.MaxLevelPlayed;
    int own = level;
    // SIZE_MAX makes sure that the first round runs although `coming` is still empty. The set only
    // grows and holds nothing but ids of rules, so the rounds come to an end.
    for (size_t known = SIZE_MAX; known != coming.size();) {
      known = coming.size();
      // A copy, so that offers found during this round count as sold only in the next one. In the
      // first round it is empty: nobody has bought anything yet.
      const std::set<int> sold = coming;
      for (int64_t moment : moments)
        for (int each : levels)
          for (int pay = 0; pay < int(eUserPaySegment::Invalid); pay++)
            for (int activity = 0; activity < int(eUserActivitySegment::Invalid); activity++) {
              level = each;
              AddComing(moment, eUserPaySegment(pay), eUserActivitySegment(activity), sold, coming);
            }
    }
    level = own;
    return coming;
  }

  // Adds to `coming` what players of these two segments can get at this moment, after they have
  // bought all of `sold`. It also notes in `stops` where their chains break off.
  void AddComing(int64_t moment, eUserPaySegment pay, eUserActivitySegment activity, const std::set<int>& sold,
                 std::set<int>& coming) {
    Map<eDynamicEventType, RulesInPlay> inPlay;
    for (const Rule& rule : rules) {
      if (!rule.data || moment >= rule.data->endDate || !rule.data->CanValidateSegment(pay, activity)) continue;
      // A rule that is sold once and has no Next is gone after the sale. One with a Next stays,
      // since the chain must still lead on from it.
      if (!rule.data->onetimeId.empty() && rule.data->nextEvent == 0 && sold.contains(rule.data->eventId)) continue;
      inPlay[rule.data->eventType].Add(*rule.data, lineOf(rule.Id()) != 0);
    }
    // Each kind of event has its own sequence of rules, so kinds don't stand in each other's way
    // here.
    for (const auto& [type, together] : inPlay) {
      std::set<int> seen;
      // Follows the sequence from its start until it ends or comes to a rule seen before. If 1
      // leads to 2 and 2 back to 1, the second visit to 1 ends the loop; without `seen` it would
      // run forever.
      for (const LiveOpsEventData* rule = together.After(0); rule && seen.insert(rule->eventId).second;
           rule = together.After(rule->eventId)) {
        // Only the first round counts. In later ones a Next may be absent because it has been
        // bought, which is no break in the chain.
        if (sold.empty() && rule->nextEvent != 0 && !together.Find(rule->nextEvent)) stops[rule->eventId].emplace(pay, activity);
        // A link rule shows others in its place. If rule 10 links to 11 and 12, and 12 isn't in
        // play, then 11 comes, and 10 counts as coming too. If neither is in play, 10 doesn't
        // count.
        std::vector<int> shown = rule->isLinkEvent ? rule->randomEvents : std::vector{rule->eventId};
        std::erase_if(shown, [&](int id) { return !together.Find(id); });
        coming.insert(shown.begin(), shown.end());
        if (!shown.empty()) coming.insert(rule->eventId);
      }
    }
  }

  void LookForUnreached() {
    std::set<int> coming = FindComing();
    for (const Rule& rule : rules) {
      // These rules have a plainer reason for not coming, such as a closing date in the past. A
      // guess about rules in their way would only mislead.
      bool isTold = !rule.data || rule.data->endDate <= TimeOnline::WallClock() ||
                    (!rule.data->isLinkEvent && lineOf(rule.Id()) == 0) ||
                    !DynamicLiveOpsManager::IsLiveOpsEvent(rule.data->eventType);
      if (isTold || coming.contains(rule.row.OfferId)) continue;
      // Looks for a rule of the same kind that does come, to name it as the likely obstacle.
      auto other = std::ranges::find_if(rules, [&](const Rule& each) {
        return each.data && each.data->eventType == rule.data->eventType && coming.contains(each.row.OfferId);
      });
      const std::string others = other == rules.end() ? "" : std::to_string(other->row.OfferId);
      // The order of these cases matters. The second one catches that there is no `other`, so that
      // the later ones can read it and name it.
      if (rule.data->isLinkEvent)
        Add(rule, "it never comes: the rules of its OfferIdRad must stand above it, open on the same day, and name it as Previous");
      else if (other == rules.end() || HasNoChance(rule.row)) Add(rule, "it never comes: its chances are 0 for every segment");
      else if (IsForGroup(rule))
        Add(rule, "it never comes: rule " + others + " of its kind stands in its way. A rule for some players " + ALONE);
      else if (other->data->startDate < rule.data->startDate)
        Add(rule, "it never comes: rule " + others + " of its kind opened before it, and closes no earlier");
      else
        Add(rule, "it never comes, but rule " + others +
                      " of its kind does; one that opens on the same day must lead to it, by Next or by chance");
    }
  }

  static bool IsForGroup(const Rule& rule) { return !rule.data->paySegPercent.empty() || !rule.data->activitySegPercent.empty(); }

  // Rules can follow each other in a chain. Reports chains that end too early for some players, since the next rule isn't meant
  // for them.
  void LookForStops() {
    for (const Rule& rule : rules) {
      // `stops` has been filled by FindComing, which LookForUnreached calls, so that check must
      // run first.
      auto stop = stops.find(rule.row.OfferId);
      const Rule* next = Find(rule.row.Next);
      // Without a Next there is no chain to break, and a Next that can't be read or has no line in
      // the calendar is a different fault.
      bool isTold = !next || !next->data || (!next->data->isLinkEvent && lineOf(next->Id()) == 0);
      if (stop == stops.end() || isTold) continue;
      std::set<std::string> payers, players;
      // Splits the pairs into two sets, so that each name is listed once, however many pairs it is
      // part of.
      for (auto [pay, activity] : stop->second) payers.insert(NameOf(pay)), players.insert(NameOf(activity));
      // Names the segments by which the next rule chooses its players, payment first. If it
      // chooses by neither, `who` is empty: the rule is meant for all, so the cause must be its
      // dates.
      std::string who = !next->data->paySegPercent.empty()        ? Text::Join({payers.begin(), payers.end()}, ", ")
                        : !next->data->activitySegPercent.empty() ? Text::Join({players.begin(), players.end()}, ", ")
                                                                  : "";
      if (!who.empty())
        Add(rule,
            Text::Format("after it nothing more comes for {0}: rule {1}, its Next, isn't for them. A rule for some players {2}",
                         who, rule.row.Next, ALONE));
      else
        Add(rule,
            Text::Format("after it nothing more comes while rule {0}, its Next, isn't open; all rules of a chain open and close "
                         "on the same days",
                         rule.row.Next));
    }
  }

  // ---- Segments

  // All objects of this type, read as the game reads them.
  template <class T>
  std::vector<T> Objects() const {
    std::vector<T> objects;
    Json::ReadItems(Read("liveops/" + T::StaticType().name + ".json"), objects, "objs");
    return objects;
  }

  // Checks the files that put players into segments. Returns false if one can't be read: all further faults would only follow
  // from that.
  bool CanReadSegments() {
    // The table may have left faults already, so only those added from here on decide whether the
    // files can be read.
    size_t known = faults.size();
    for (const auto& entry : std::filesystem::directory_iterator(content + "/liveops")) {
      std::string name = "liveops/" + entry.path().filename().string();
      if (!name.ends_with(".json")) continue;
      if (home::JsonText written(Read(name)); !written.slip.empty())
        faults.push_back({SERVER + name, size_t(written.slipLine), written.slip});
    }
    if (faults.size() > known) return false;
    // What CheckJson finds is reported, but doesn't stop the checks that follow, unlike a slip in
    // the JSON itself.
    std::ranges::move(CheckJson(SERVER + CONDITIONS, Read(CONDITIONS), ConditionFile::StaticType()), std::back_inserter(faults));
    std::ranges::move(CheckJson(SERVER + SEGMENTS, Read(SEGMENTS), SegmentFile::StaticType()), std::back_inserter(faults));
    return true;
  }

  // Checks the values that conditions ask for. The game sets only those that the profile has a field for.
  void LookAtValues() {
    using namespace GProfileInt32Keys;
    // The keys that count as being set by the game. A condition on any other key is reported.
    const std::vector<std::string> written = {Pay_TotalDay, Pay_PurchaseTime, Pay_PayLastMonth, Pay_PayPerMonth, Act_AvgTime};
    Map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(content + "/liveops"))
      if (entry.is_regular_file()) files.Set(entry.path().filename(), home::ReadFile(entry.path()));
    SegmentRules rules;
    rules.Load(files);
    home::JsonText text(Read(CONDITIONS));
    // `i` goes along with the objects, so that the first one is looked up as "objs/0/key" to find
    // its line.
    for (size_t i = 0; const GConditionProfileInt32& condition : Objects<GConditionProfileInt32>()) {
      size_t line = size_t(text.LineOf(Text::Format("objs/{0}/key", i++)));
      // Writes 1 and reads it back below. If the profile has no place for the key, the 1 doesn't
      // come back.
      rules.SetValInt32(condition.key, 1);
      if (!std::ranges::count(written, condition.key))
        faults.push_back({SERVER + CONDITIONS, line,
                          "nobody counts \"" + condition.key + "\", so it is always 0; " + Fits(condition.key, written)});
      else if (rules.GetValInt32(condition.key) != 1)
        faults.push_back(
            {SERVER + CONDITIONS, line, "GProfileTemplate.json leads to no \"" + condition.key + "\", so it is always 0"});
    }
  }

  void LookAtSegments() {
    if (!CanReadSegments()) return;
    // "Default" is a valid name although the segment file needn't contain it.
    std::vector<std::string> conditions, names = {"Default"}, lines = Text::Split(Read("events.json"), '\n');
    auto add = [&](const auto& objects) {
      for (const auto& each : objects) conditions.push_back(each.gid);
    };
    // Segments may name conditions of all three types, so their ids go into one list.
    add(Objects<GConditionProfileInt32>());
    add(Objects<GConditionAnd>());
    add(Objects<GConditionOr>());
    LookAtValues();
    std::set<std::string> fitAll;
    home::JsonText written(Read(SEGMENTS));
    for (size_t i = 0; const GUserSegment& segment : Objects<GUserSegment>()) {
      std::string entry = Text::Format("objs/{0}/", i++), way = entry + "condGIDs";
      names.push_back(segment.name);
      std::vector<std::string> known;  // The values of this type that the game knows.
      // Only these two types have a fixed set of names. For others `known` stays empty, and the
      // name isn't checked.
      if (segment.type == int(USER_SEGMENT_TYPE::PAYMENT)) known = NamesBefore(eUserPaySegment::Invalid);
      if (segment.type == int(USER_SEGMENT_TYPE::ACTIVITY)) known = NamesBefore(eUserActivitySegment::Invalid);
      if (!known.empty() && !segment.name.empty() && !std::ranges::count(known, segment.name))
        faults.push_back({SERVER + SEGMENTS, size_t(written.LineOf(entry + "name")),
                          "the game knows no segment \"" + segment.name + "\" and takes its players for " + known[0] + "; " +
                              Fits(segment.name, known)});
      // A segment without conditions shuts nobody out.
      if (segment.condGIDs.empty()) fitAll.insert(segment.name);
      for (size_t j = 0; j < segment.condGIDs.size(); j++)
        if (const std::string& gid = segment.condGIDs[j]; !std::ranges::count(conditions, gid))
          faults.push_back({SERVER + SEGMENTS, size_t(written.LineOf(way + "/" + std::to_string(j))),
                            "there is no condition \"" + gid + "\", so it is passed over; " + Fits(gid, conditions)});
    }
    for (const json& line : events) {
      std::string forAll;  // A segment that fits all players.
      for (const json& part : line.value("segments", json::array())) {
        std::string name = part["name"];
        size_t at = lineOf(line["id"]);
        for (size_t i = std::max<size_t>(at, 1); i <= lines.size(); i++)
          if (lines[i - 1].find("\"" + name + "\"") != std::string::npos) {
            at = i;
            break;
          }
        if (!std::ranges::count(names, name))
          faults.push_back({EVENTS, at, "there is no segment \"" + name + "\"; " + Fits(name, names)});
        else if (!forAll.empty() && name != "Default")
          faults.push_back(
              {EVENTS, at, Text::Format("nobody gets the segment \"{0}\": \"{1}\" before it fits everybody", name, forAll)});
        // Set after the test above, so that a segment doesn't hide itself. If All has no
        // conditions, then in All, Payer, Default only Payer is reported.
        if (fitAll.contains(name)) forAll = name;
      }
    }
  }

  // Members are initialized in this order, and EVENTS is built from SERVER, so SERVER must stay
  // first. The prefix is for reports; Read takes names without it.
  const std::string SERVER = "server/content/", TABLE = "liveops/data/GOfferSettings.csv", EVENTS = SERVER + "events.json",
                    CONDITIONS = "liveops/GConditionProfileInt32.json", SEGMENTS = "liveops/GUserSegment.json";
  // These three refer to what the caller passed, so an object must not outlive the call of
  // CheckOffers.
  const std::string& content;
  const json& events;
  const std::function<size_t(const std::string&)>& lineOf;
  static constexpr const char* ALONE = "has an earlier OpeningDate than those for all, and 0 as Previous and Next";
  std::vector<Rule> rules;
  // For each rule, the players whose chain ends with it.
  std::map<int, std::set<std::pair<eUserPaySegment, eUserActivitySegment>>> stops;
  std::vector<ContentFault> faults;
};
}  // namespace

std::vector<ContentFault> CheckOffers(const std::string& content, const json& events,
                                      const std::function<size_t(const std::string&)>& lineOf) {
  return Offers(content, events, lineOf).Look();
}
