// TableCheck.h: finds slips in the tables of events, such as a reward without its amount. The home server and the game use
// the same check. Both refuse a table with a slip as a whole, and go on with the last good one. So no other code needs to
// think of slips.
//
//   const TableCheck check(Resources::Read("Services/TableColumns", ".json"), TableCheck::eNewRewards::Allowed);
//   for (const TableCheck::Slip& slip : check.SlipsIn("TopRacer", {{"ConfigRewardURL", csv}})) …
//
// TableColumns.json says what each table must hold. The program `content` writes the columns into it, from the records that
// the game makes of the rows. It also says what the server expects of remote settings, such as "RemoteConfig/speed_ball":
// developers write these lines by hand, as edited/RemoteSettings.h explains. They add rules behind the type of a column:
//
//   "quantity": "list of whole filled from 1 count 3"
//
//   filled      no cell is empty
//   unless A    but in rows whose column A holds anything but 0, a cell may be empty, and needn't name anything
//   unless A=B  the same in rows whose column A has B in its text; "unless A=B;C": B or C
//   from 1      no number is smaller
//   to 2        no number is larger
//   count 3     each list has so many entries
//   date        each text is a day such as 2025-03-12, perhaps with a time
//   with A;B    each text holds one of these
//   like A|B    each text is like one of these examples, as "off|on;20;10". A number in them stands for any above 0, and 0 for
//               any at all
//   least 3     the table has so many rows at least
//   in KEY      each text names a row of another table of the same event, which the setting KEY names. The server also knows
//               what stands "in IAPPackages.json", the store, and which levels lie "in files/challenge"
//   unique      no two rows have the same here
//   together    rows with the same text here are one pack, and stand one below the other
//   counted     the same, and the packs are called 1, 2, 3 and so on
//   of A        rows with the same text here have the same text in column A, too: what the store sells is one pack
//   rows A;B    the table has a row with each of these texts. This rule is always the last one
#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct RewardTable;

class TableCheck {
 public:
  // Tables may name kinds of rewards that only newer versions of the game know. Players keep the rest of such a table, so the
  // game allows them. For designers they are typing errors, so the server doesn't.
  enum class eNewRewards { Allowed, Refused };

  // `columns` is the text of TableColumns.json.
  TableCheck(std::string_view columns, eNewRewards newRewards);
  TableCheck(const TableCheck&) = delete;

  struct Slip {
    std::string key;  // The setting that names the table.
    size_t line = 1;  // In the spreadsheet, from 1 on.
    std::string text;  // What is wrong, and mostly what would fit.
  };
  // The tables of one event, by the setting that names them. Nothing is known of tables that TableColumns.json doesn't list.
  using Texts = std::map<std::string, std::string>;
  std::vector<Slip> SlipsIn(const std::string& kindOfEvent, const Texts& tables) const;
  // The settings that name the tables of such an event, and the columns of a table such as "TopRacer/ConfigRewardURL". Empty if
  // TableColumns.json doesn't list them.
  std::vector<std::string> TablesOf(const std::string& kindOfEvent) const;
  std::vector<std::string> ColumnsOf(const std::string& table) const;
  // Why the text is no table at all, such as one that was saved with semicolons. Empty if it is one.
  static std::string SlipOfFile(std::string_view text);

 private:
  struct Column {
    std::string name, type;
    bool isOptional = false, isList = false;
    const std::vector<std::string>* members = nullptr;  // Of an enumeration.
    // The rules.
    bool isFilled = false, isDate = false, isUnique = false, isTogether = false, isCounted = false;
    std::optional<double> from, to;
    size_t count = 0, least = 0;  // 0: any.
    std::string table, owner;
    std::string unless;  // Another column.
    std::vector<std::string> excuses;  // Its texts in rows in which this one may be empty; none: any.
    std::vector<std::string> parts, examples, rows;
  };
  using Columns = std::vector<Column>;
  class Look;

  Column ReadColumn(std::string name, const std::string& description) const;
  static void ReadRules(std::vector<std::string> words, Column& column);

  eNewRewards newRewards;
  std::map<std::string, std::vector<std::string>> enumerations;
  std::map<std::string, Columns> tables;  // By kind of event and key: "TopRacer/ConfigRewardURL".
};
