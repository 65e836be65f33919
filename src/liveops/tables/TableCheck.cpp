// TableCheck.cpp: reads the rules for each column, and looks at the cells.
#include "liveops/tables/TableCheck.h"

#include <algorithm>
#include <climits>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/Text.h"
#include "liveops/tables/RewardTable.h"

using Cells = RewardTable::Row;

// A column whose type is this enumeration gets the extra checks for rewards in LookAtRemarks and
// LookAtGoods, and Fitting is less strict with it if new rewards are allowed.
static constexpr const char *KINDS_OF_REWARDS = "ePrimitiveRewardType", *NO_REWARD = "None";

static bool HasName(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::any_of(names, [&name](const std::string& each) { return Text::Same(each, name); });
}

// ---- What the tables must hold

TableCheck::TableCheck(std::string_view columns, eNewRewards newRewards) : newRewards(newRewards) {
  // Ordered, so that the columns keep the order of the rules, and slips are found in that order.
  // The enumerations must be read before the tables, since ReadColumn looks up types among them.
  const auto all = nlohmann::ordered_json::parse(columns);
  for (const auto& [name, members] : all.at("enumerations").items())
    enumerations[name] = Text::Split(members.get<std::string>(), ' ');
  for (const auto& [table, described] : all.at("tables").items())
    for (const auto& [name, description] : described.items()) tables[table].push_back(ReadColumn(name, description));
}

// Takes a description apart from the front. "rewardType?" with "list of ePrimitiveRewardType
// filled" becomes an optional list named rewardType: "list of " is dropped, the next word is the
// type, and "filled" is left for ReadRules.
TableCheck::Column TableCheck::ReadColumn(std::string name, const std::string& description) const {
  Column column;
  column.isOptional = name.ends_with('?');
  if (column.isOptional) name.pop_back();
  column.name = name;
  std::vector<std::string> words = Text::Split(description, ' ');
  column.isList = description.starts_with("list of ");
  if (column.isList) words.erase(words.begin(), words.begin() + 2);
  column.type = words[0];
  const auto enumeration = enumerations.find(column.type);
  // Points into `enumerations`, so that must stay as it is for as long as the columns are in use.
  if (enumeration != enumerations.end()) column.members = &enumeration->second;
  words.erase(words.begin());
  ReadRules(std::move(words), column);
  return column;
}

// Some rules are one word, others take the word behind them: "from 1 to 5 filled" sets both limits
// and isFilled. The loop doesn't skip values, so a value must not be spelled like a rule.
void TableCheck::ReadRules(std::vector<std::string> words, Column& column) {
  for (size_t i = 0; i < words.size(); i++) {
    const std::string& rule = words[i];
    if (rule == "filled") column.isFilled = true;
    if (rule == "date") column.isDate = true;
    if (rule == "unique") column.isUnique = true;
    if (rule == "together") column.isTogether = true;
    if (rule == "counted") column.isCounted = true;
    const bool isLast = i + 1 == words.size();
    // The last word has none behind it, so the rules below, which read words[i + 1], must not be
    // reached.
    if (isLast) return;
    if (rule == "from") column.from = Text::ToFloat(words[i + 1]);
    if (rule == "to") column.to = Text::ToFloat(words[i + 1]);
    if (rule == "count") column.count = size_t(Text::ToInt(words[i + 1]).value_or(0));
    if (rule == "least") column.least = size_t(Text::ToInt(words[i + 1]).value_or(0));
    if (rule == "with") column.parts = Text::Split(words[i + 1], ';');
    if (rule == "like") column.examples = Text::Split(words[i + 1], '|');
    if (rule == "in") column.table = words[i + 1];
    if (rule == "of") column.owner = words[i + 1];
    if (rule == "unless") {
      // "unless card" leaves `excuses` empty, and "unless card=A;B" fills it with A and B.
      // IsExcused treats the two differently.
      const std::vector<std::string> condition = Text::Split(words[i + 1], '=');
      column.unless = condition[0];
      if (condition.size() > 1) column.excuses = Text::Split(condition[1], ';');
    }
    if (rule != "rows") continue;
    // Takes everything up to the end, so "rows" must be the last rule. The names were torn apart
    // at their blanks and are joined again: "rows Grand Prize;Bonus" gives "Grand Prize" and
    // "Bonus".
    column.rows = Text::Split(Text::Join({words.begin() + long(i) + 1, words.end()}, " "), ';');  // They may have blanks in them.
    return;
  }
}

// ---- One table

class TableCheck::Look {
 public:
  // Looks at one table. `slips` is shared with the tables looked at before, and `tables` holds the
  // others of the event, for columns that name rows in them.
  Look(const Columns& columns, const std::string& key, const Texts& tables, eNewRewards newRewards, std::vector<Slip>& slips)
      : columns(columns), key(key), tables(tables), newRewards(newRewards), slips(slips), table(tables.at(key)) {}

  // Goes from coarse to fine, and stops where later steps would only repeat the same mistake in
  // other words: first the file as text, then its columns, then rows and cells. Rewards come last,
  // because they depend on which rows have slips by then.
  void Run() {
    const std::string slipOfFile = SlipOfFile(tables.at(key));
    if (!slipOfFile.empty()) return Add(0, slipOfFile);
    const size_t known = slips.size();
    LookAtColumns();
    // `slips` may hold those of other tables already, so what counts is whether it has grown.
    const bool isOtherTable = slips.size() > known;
    if (isOtherTable) return;
    LookAtRemarks();
    LookAtRows();
    for (const Column& column : columns) {
      const size_t place = table.Column(column.name);
      if (place != RewardTable::NONE) LookAtColumn(column, place);
    }
    // A row that has a slip isn't looked at again, so a bad amount isn't reported a second time as
    // a reward that gives nothing. Add marks the row at once, so after a slip in one group of
    // columns the row's other groups are skipped, too.
    for (size_t row = RewardTable::FIRST_ROW; row < table.end; row++)
      for (const RewardTable::Goods& goods : table.goods)
        if (!rowsWithSlip.contains(row) && HoldsRewards(goods)) LookAtGoods(row, goods);
  }

 private:
  // `row` counts from 0, as in RewardTable. The slip gets the number that a designer sees in the
  // sheet, counted from 1, while rowsWithSlip keeps the one from 0.
  void Add(size_t row, const std::string& text) {
    slips.push_back({key, row + 1, text});
    rowsWithSlip.insert(row);
  }

  void LookAtColumns() {
    for (const Column& column : columns)
      if (!column.isOptional && table.Column(column.name) == RewardTable::NONE)
        Add(0, "the column \"" + column.name + "\" is missing");
  }

  // If a designer leaves out the row for remarks, the first row that counts would be taken for it.
  void LookAtRemarks() {
    // Reads `members` without a check, so the rules must list the enumeration of rewards if a
    // column has it as its type.
    const auto isReward = [this](const std::string& text) {
      return std::ranges::any_of(
          columns, [&text](const Column& each) { return each.type == KINDS_OF_REWARDS && HasName(*each.members, text); });
    };
    for (const std::string& cell : table.rows.size() > 1 ? table.rows[1] : Cells()) {
      // The first entry is enough to tell data from a remark: "Coin;Bomb" is judged by "Coin", and
      // "5;10" by "5".
      const std::string first = Text::Split(cell, ';')[0];
      if (!Text::ToFloat(first) && !isReward(first)) continue;
      return Add(1, "row 2 is for remarks, so \"" + cell + "\" is never read; the rows that count begin with row 3");
    }
  }

  void LookAtRows() {
    const auto isFilled = [](const std::string& cell) { return !cell.empty(); };
    // RewardTable begins its search for the end at FIRST_ROW, so `end` is no larger than that if
    // no row counts. With two rows in the file, the slip is reported for row 3.
    if (table.end <= RewardTable::FIRST_ROW) Add(table.end, "the table has no rows: row 1 names its columns, row 2 is for remarks");
    for (size_t row = RewardTable::FIRST_ROW; row < table.rows.size(); row++) {
      const Cells& cells = table.rows[row];
      const size_t names = table.rows[0].size();
      // Blank rows behind the end do no harm. Of the others, the first is reported and the rest
      // left out, since they have the same cause. If the first cell of row 5 is empty, `end` is 4,
      // and the message names row 5 as the end.
      if (row >= table.end && std::ranges::any_of(cells, isFilled)) {
        Add(row, Text::Format("this row is never read: the table ends with the first row whose first cell is empty, {0}",
                              table.end + 1));
        return;
      }
      // Fewer cells than columns are allowed, since Cell gives "" for the rest. An amount written
      // as 1,000 without quotes makes one cell too many.
      if (cells.size() > names)
        Add(row, Text::Format("it has {0} cells for {1} columns; a cell with a comma stands in quotes", cells.size(), names));
    }
  }

  // ---- Cells

  void LookAtColumn(const Column& column, size_t place) {
    for (size_t row = RewardTable::FIRST_ROW; row < table.end; row++) {
      const std::string& cell = table.Cell(row, place);
      // A lower limit above 0 makes a cell necessary even without "filled". An excuse lifts the
      // need for text and the search in another table, but a cell that has text must still fit its
      // column.
      const bool isExcused = IsExcused(column, row), isNeeded = column.isFilled || column.from.value_or(0) > 0;
      std::string slip;
      if (cell.empty()) slip = isNeeded && !isExcused ? column.name + " is empty" : "";
      else slip = SlipOfCell(column, cell);
      if (slip.empty() && !isExcused) slip = SlipOfName(column, cell);
      if (!slip.empty()) Add(row, slip);
    }
    LookAtPacks(column, place);
    const size_t rows = table.end - RewardTable::FIRST_ROW;
    // Rows that are missing have no place of their own, so this is reported at the last row that
    // counts. If `end` is 7, there are 5 rows, and the slip stands at row 7.
    if (rows < column.least) Add(table.end - 1, Text::Format("there are {0} rows; the game needs {1}", rows, column.least));
    for (const std::string& name : column.rows)
      if (!HasCell(place, name)) Add(table.end - 1, "no row is called \"" + name + "\"");
  }

  // Without a list of excuses, whatever stands in the other column excuses this one, except "0".
  // With a list, the other cell must contain one of its texts. If the table lacks the other
  // column, nothing is excused.
  bool IsExcused(const Column& column, size_t row) const {
    const size_t place = column.unless.empty() ? RewardTable::NONE : table.Column(column.unless);
    if (place == RewardTable::NONE) return false;
    const std::string& other = table.Cell(row, place);
    if (column.excuses.empty()) return !other.empty() && other != "0";
    return std::ranges::any_of(column.excuses, [&other](const std::string& each) { return Text::Contains(other, each, true); });
  }

  // What is wrong if the cell names something in another table that isn't there.
  std::string SlipOfName(const Column& column, const std::string& cell) const {
    // If the other table isn't among the texts, there is nothing to compare with, and the name
    // passes.
    const auto other = tables.find(column.table);
    const bool isKnown = cell.empty() || HasName(column.rows, cell);  // Rows that each table has, such as "Bonus".
    if (other == tables.end() || isKnown) return "";
    // HasRow compares first cells, and just those of rows that count. A name that stands behind
    // the end of the other table is reported as missing.
    const RewardTable names(other->second);
    for (const std::string& name : column.isList ? Text::Split(cell, ';') : Cells{cell})
      if (!names.HasRow(Text::Trim(name)))
        return Text::Format("{0} is \"{1}\", but there is none in {2}", column.name, name, column.table);
    return "";
  }

  // Unlike RewardTable::HasRow, this searches the column at `place`, which needn't be the first.
  bool HasCell(size_t place, const std::string& text) const {
    for (size_t row = RewardTable::FIRST_ROW; row < table.end; row++)
      if (Text::Same(table.Cell(row, place), text)) return true;
    return false;
  }

  // Looks which rows have the same text in this column.
  void LookAtPacks(const Column& column, size_t place) {
    // The different texts so far. Its size is also the number of the current pack if packs are
    // counted.
    std::set<std::string> packs;
    std::map<std::string, std::string> owners;
    for (size_t row = RewardTable::FIRST_ROW; row < table.end; row++) {
      const std::string& cell = table.Cell(row, place);
      // With A, A, B, A in the column, the second A continues its pack. The last one is known but
      // has B above it, so it stands apart.
      const bool isOfPackAbove = row > RewardTable::FIRST_ROW && cell == table.Cell(row - 1, place);
      const bool isKnown = !packs.insert(cell).second;
      if (column.isUnique && isKnown)
        Add(row, "another row above is called \"" + cell + "\", too; each row has its own " + column.name);
      if (column.isTogether && isKnown && !isOfPackAbove)
        Add(row, "rows of \"" + cell + "\" stand apart; move this one to the others");
      // Without an owner, the cell stands for itself, and the comparison below finds no
      // difference.
      const std::string& owner = column.owner.empty() ? cell : table.Cell(row, table.Column(column.owner));
      // emplace doesn't change an entry that exists, so the first row of a pack sets the owner
      // that later rows are measured by.
      if (!cell.empty() && owners.emplace(cell, owner).first->second != owner)
        Add(row, Text::Format("\"{0}\" is sold as \"{1}\" above, and as \"{2}\" here", cell, owners[cell], owner));
      // Repeats are fine: 1, 1, 2 passes, as the set grows with new texts only. In 1, 3 the second
      // row is the second pack, so 2 is expected. It is compared as text, so "02" is refused.
      if (column.isCounted && cell != std::to_string(packs.size()))
        Add(row, Text::Format("{0} is {1}; here it must be {2}, since they count from 1", column.name, cell, packs.size()));
    }
  }

  std::string SlipOfCell(const Column& column, const std::string& cell) const {
    if (!column.isList) return SlipOfEntry(column, cell);
    const Cells entries = Text::Split(cell, ';');
    // 0 means that the rules set no count. A column that isn't a list has returned above, so
    // "count" has no effect there.
    if (column.count > 0 && entries.size() != column.count)
      return Text::Format("{0} has {1} entries; there must be {2}", column.name, entries.size(), column.count);
    for (const std::string& entry : entries) {
      // Blanks around entries are cut off as in RewardTable::RewardsIn, so "Coin; Bomb" is fine,
      // while "Coin;;Bomb" has an empty entry.
      const std::string trimmed(Text::Trim(entry));
      const std::string slip = trimmed.empty() ? "an entry of " + column.name + " is empty" : SlipOfEntry(column, trimmed);
      if (!slip.empty()) return slip;
    }
    return "";
  }

  // Gives the first slip it finds. The type comes first, so that the limits below compare a real
  // number in columns of numbers.
  std::string SlipOfEntry(const Column& column, const std::string& entry) const {
    const std::string fitting = Fitting(column, entry);
    if (!fitting.empty()) return "\"" + entry + "\" doesn't fit " + column.name + ": " + fitting;
    const auto isInEntry = [&entry](const std::string& part) { return Text::Contains(entry, part, true); };
    if (!column.parts.empty() && std::ranges::none_of(column.parts, isInEntry))
      return Text::Format("{0} is \"{1}\"; it needs {2} in it", column.name, entry, Text::Join(column.parts, " or "));
    const auto isLikeEntry = [&entry](const std::string& example) { return IsLike(example, entry); };
    if (!column.examples.empty() && std::ranges::none_of(column.examples, isLikeEntry))
      return Text::Format("\"{0}\" doesn't fit {1}: {2}", entry, column.name, Text::Join(column.examples, ", or such as "));
    if (column.isDate && !IsDate(entry)) return "\"" + entry + "\" is no date like 2025-03-12";
    // Both limits belong to what is allowed: "from 1 to 5" takes 1 and 5, but not 0 or 6.
    if (column.from && Text::ToFloat(entry, true).value_or(0) < *column.from)
      return Text::Format("{0} is {1}; from {2} on", column.name, entry, *column.from);
    if (column.to && Text::ToFloat(entry, true).value_or(0) > *column.to)
      return Text::Format("{0} is {1}; {2} at most", column.name, entry, *column.to);
    return "";
  }

  // What would fit in place of this entry. Empty if it fits.
  std::string Fitting(const Column& column, const std::string& entry) const {
    if (column.members) {
      // When new rewards are allowed, an unknown kind passes here. Other enumerations stay strict.
      const bool isNewReward = newRewards == eNewRewards::Allowed && column.type == KINDS_OF_REWARDS;
      return isNewReward || HasName(*column.members, entry) ? "" : Text::Join(*column.members, ", ");
    }
    // Text that is no whole number becomes LLONG_MAX, so a single comparison refuses it along with
    // numbers that are too large for an int.
    if (column.type == "whole") return std::abs(Text::ToInt(entry, true).value_or(LLONG_MAX)) <= INT_MAX ? "" : "a whole number";
    if (column.type == "number") return Text::ToFloat(entry, true) ? "" : "a number";
    if (column.type == "truth") return HasName({"true", "false"}, entry) ? "" : "true, false";
    if (column.type == "range") return IsRange(entry) ? "" : "numbers such as 1-3";
    // A type that is none of the above sets no limit by itself. The column's other rules still
    // hold.
    return "";
  }

  // A single number is a range, too: "5" and "1-3" pass, "1-2-3" has too many ends.
  static bool IsRange(const std::string& entry) {
    constexpr size_t MOST = 2;
    const Cells ends = Text::Split(entry, '-');
    return ends.size() <= MOST && std::ranges::all_of(ends, [](const std::string& end) { return Text::ToInt(end).has_value(); });
  }

  // An example is a pattern, part by part: words must be the same, 0 stands for any number, and
  // another number for any above 0. "Coin;1;0" fits "Coin;5;0", but neither "Coin;0;0" nor
  // "Coin;5", which has fewer parts.
  static bool IsLike(const std::string& example, const std::string& entry) {
    const Cells wanted = Text::Split(example, ';'), parts = Text::Split(entry, ';');
    return std::ranges::equal(wanted, parts, [](const std::string& part, const std::string& written) {
      const std::optional<double> number = Text::ToFloat(part), given = Text::ToFloat(written);
      return number ? given && (*number == 0 || *given > 0) : part == written;
    });
  }

  // Compares the shape after turning each digit into 0: "2025-03-12 08:30" becomes "0000-00-00
  // 00:00" and passes, "12.03.2025" becomes "00.00.0000" and doesn't.
  static bool IsDate(const std::string& entry) {
    std::string form = entry;
    for (char& letter : form)
      if (std::isdigit(static_cast<unsigned char>(letter))) letter = '0';
    return form == "0000-00-00" || form == "0000-00-00 00:00" || form == "0000-00-00 00:00:00";
  }

  // ---- Rewards

  bool HoldsRewards(const RewardTable::Goods& goods) const {
    // RewardTable finds these columns by their names alone. Here the rules must also give the
    // column the type of rewards, so a column called "type" that holds something else isn't judged
    // as one.
    const std::string& name = table.rows[0][goods.kind];
    const auto column = std::ranges::find_if(columns, [&name](const Column& each) { return Text::Same(each.name, name); });
    return goods.AreComplete() && column != columns.end() && column->type == KINDS_OF_REWARDS;
  }

  void LookAtGoods(size_t row, const RewardTable::Goods& goods) {
    const std::string &kinds = table.Cell(row, goods.kind), &amounts = table.Cell(row, goods.amount);
    const std::string& names = table.rows[0][goods.kind];
    const bool isElsewhere = kinds.empty() && amounts.empty();  // Another column says what the row gives, such as a card.
    if (isElsewhere || table.NamesChest(row, goods)) return;
    const auto count = [](const std::string& cell) { return Text::Split(cell, ';').size(); };
    const size_t ways = count(table.Cell(row, goods.way));
    // Must come before RewardsIn, which stops at the shortest cell: "Coin;Bomb" with the amount
    // "5" would give one reward, and the Bomb would be lost without a word.
    if (count(kinds) != count(amounts) || count(kinds) != ways)
      return Add(row, Text::Format("{0} kinds, {1} amounts and {2} ways stand in {3}; there must be as many of each", count(kinds),
                                   count(amounts), ways, names));
    for (const RewardTable::WrittenReward& reward : table.RewardsIn(row, goods)) {
      const std::string slip = SlipOfReward(reward, names, table.rows[0][goods.amount]);
      if (!slip.empty()) return Add(row, slip);
    }
  }

  std::string SlipOfReward(const RewardTable::WrittenReward& reward, const std::string& kinds, const std::string& amounts) const {
    // A cell that says None gives nothing on purpose, so its amount and way don't matter.
    if (Text::Same(reward.kind, NO_REWARD)) return "";
    if (reward.kind.empty()) return reward.Count() > 0 ? reward.amount + " of nothing: " + kinds + " is empty" : "";
    // A newer version of the game may give them, so the game itself doesn't refuse them.
    const bool isNeverGiven = HasName({"DoubleCollect", "Live", "Avatar", "Frame"}, reward.kind) ||
                              Text::StartsWith(reward.kind, "Chest");
    if (isNeverGiven && newRewards == eNewRewards::Refused) return reward.kind + " is no reward: nobody would get anything";
    // Count is 0 for text that is no number, so "ten" is refused here as well as "0".
    if (reward.Count() < 1) return amounts + " is \"" + reward.amount + "\", so " + reward.kind + " gives nothing; from 1 on";
    const bool isCardPack = HasName({"Shooter", "Bronze", "Silver", "Gold", "Diamond", "Mystery"}, reward.kind);
    const bool comesAsPack = Text::Same(reward.way, "CollectionPack");
    // The two must agree, so both mistakes are caught: "Gold" as Item, and "Coin" as
    // CollectionPack.
    if (isCardPack != comesAsPack && newRewards == eNewRewards::Refused)
      return reward.kind + " can't come as \"" + reward.way + "\"; " +
             (isCardPack ? "packs of cards as CollectionPack" : "as Item");
    // A booster that is free for a time is of use only if it works by itself, as powers do.
    const bool isForTime = Text::Same(reward.way, "Time");
    const bool isUsedUp = HasName({"Coin", "Bomb", "Hammer", "Clock", "TNT", "Rainbow", "Thunder", "Laser"}, reward.kind);
    if (isForTime && isUsedUp) return reward.kind + " can't be had for a time; as Item";
    // The game takes an empty cell for Item. So 900 seconds of a power would be 900 powers. Small numbers can only be items.
    constexpr int LEAST_SECONDS = 100;
    // Without a way, 3 of a power pass as items, while 100 or more are refused as unclear. Writing
    // Item or Time settles it for large amounts, too.
    const bool mayBeTime = reward.way.empty() && reward.Count() >= LEAST_SECONDS;
    const bool isPower = HasName({"ThunderBolt", "Rocket", "ColorBrush", "Horseshoe", "Colours", "RocketBall"}, reward.kind);
    return isPower && mayBeTime ? reward.kind + " comes as Item or for a Time; the table doesn't say which" : "";
  }

  const Columns& columns;
  const std::string& key;
  const Texts& tables;
  const eNewRewards newRewards;
  std::vector<Slip>& slips;
  const RewardTable table;
  std::set<size_t> rowsWithSlip;
};

// The rules name a table by kind of event and key, joined by a slash. A table without rules is
// passed over. Each Look gets all the texts, since a column may name rows of another table.
std::vector<TableCheck::Slip> TableCheck::SlipsIn(const std::string& kindOfEvent, const Texts& texts) const {
  std::vector<Slip> slips;
  for (const auto& [key, csv] : texts) {
    const auto columns = tables.find(kindOfEvent + "/" + key);
    if (columns != tables.end()) Look(columns->second, key, texts, newRewards, slips).Run();
  }
  return slips;
}

std::vector<std::string> TableCheck::TablesOf(const std::string& kindOfEvent) const {
  // The slash keeps a kind of event from matching another whose name merely begins the same way.
  const std::string folder = kindOfEvent + "/";
  std::vector<std::string> keys;
  for (const auto& [table, columns] : tables)
    if (table.starts_with(folder)) keys.push_back(table.substr(folder.size()));
  return keys;
}

// Expects the name with the kind of event before it, unlike the keys that TablesOf gives. The list
// is empty for an unknown table.
std::vector<std::string> TableCheck::ColumnsOf(const std::string& table) const {
  std::vector<std::string> names;
  const auto columns = tables.find(table);
  if (columns != tables.end())
    for (const Column& column : columns->second) names.push_back(column.name);
  return names;
}

std::string TableCheck::SlipOfFile(std::string_view text) {
  if (text.find_first_not_of("\r\n\t ,;") == text.npos) return "the table is empty; row 1 names its columns, row 2 is for remarks";
  // Text saved as UTF-16 has zero bytes beside its plain letters. The length 1 is needed, since
  // "\0" alone would be read as an empty text.
  if (Text::Contains(text, std::string_view("\0", 1))) return "this is no table as text; save it as CSV in UTF-8";
  if (!Text::Contains(text, "\n")) return "all stands in one line; save the table as CSV in UTF-8";
  std::string_view names = text.substr(0, text.find('\n'));
  // One comma in the first line is enough to accept it. Without one, the first semicolon or tab
  // tells what was used instead: "id;amount" is reported for semicolons. A single name with none
  // of these is a table of one column, and passes.
  size_t mark = Text::Contains(names, ",") ? names.npos : names.find_first_of(";\t");
  if (mark == names.npos) return "";
  return std::string(names[mark] == ';' ? "semicolons" : "tabs") + " stand between the columns; save the table with commas";
}
