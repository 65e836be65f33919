// TableRules.cpp: the rules for tables of events, column by column. Those that cost players something stand in TableCheck.h:
// the server refuses a table that breaks one of them.
#include "support/TableRules.h"

#include <map>
#include <set>

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/data/Terms.h"
#include "liveops/tables/RewardTable.h"
#include "liveops/tables/TableCheck.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackSourceInfo.h"
#include "services/store/IAPPackages.h"
#include "support/ContentCheck.h"

namespace {
using Row = Tables::Row;

using Table = RewardTable;
using Goods = RewardTable::Goods;
using Text::Lower;

// These kinds can be written in a table and are read without complaint, so SlipOfReward has to ask
// for them.
bool IsNeverGiven(ePrimitiveRewardType kind) {
  using enum ePrimitiveRewardType;
  return IsChestType(kind) || kind == DoubleCollect || kind == Live || kind == Avatar || kind == Frame;
}

}  // namespace

// Estimates in coins what a reward is worth, so that different rewards can be added up. A kind
// that can't be read, or has no price here, counts as 0. For a reward by time, `amount` is in
// seconds.
double WorthOf(const std::string& kindName, double amount, bool isTime) {
  using enum ePrimitiveRewardType;
  static const std::map<ePrimitiveRewardType, double> WORTH = {{Coin, 1},     {Shooter, 60}, {Bronze, 60},
                                                               {Silver, 100}, {Gold, 200},   {Diamond, 400}};
  auto kind = Parse<ePrimitiveRewardType>(kindName, true);
  if (!kind) return 0;
  // Time is asked first, so it goes before the prices for pieces. A day of DoubleFestival is worth
  // 350 coins, so 43200 seconds make 175. For other kinds a quarter of an hour is worth 180, so
  // 1800 seconds make 360.
  if (isTime) return *kind == ePrimitiveRewardType::DoubleFestival ? amount / 86400 * 350 : amount / 900 * 180;
  // Uses the rates by which the game itself converts boosters, so GameConfig must be loaded
  // before.
  if (IsBoosterType(*kind))
    return amount * ConfigConvertBoosterToCoin::ConvertBoosterToCoin(ConvertToBoosterType(*kind), ePrimitiveRewardAddType::Item, 1,
                                                                     GameConfig::I->configConvertBoosterToCoin->records);
  // Three Gold, for example, are worth 3 * 200 = 600.
  auto worth = WORTH.find(*kind);
  return worth == WORTH.end() ? 0 : amount * worth->second;
}

namespace {
double WorthOfRow(const Table& table, size_t row) {
  double worth = 0;
  for (const Goods& each : table.goods) {
    // The three cells are lists that belong together by position. "Coin;Gold" with "100;2" and
    // "Item;Item" is worth 100 + 2 * 200 = 500.
    Row kinds = Text::Split(table.Cell(row, each.kind), ';'), amounts = Text::Split(table.Cell(row, each.amount), ';'),
        ways = Text::Split(table.Cell(row, each.way), ';');
    // A kind without an amount adds nothing. A missing way counts as "not for a time", so such a
    // reward is still priced by the piece.
    for (size_t i = 0; i < std::min(kinds.size(), amounts.size()); i++)
      worth += WorthOf(kinds[i], Text::ToFloat(amounts[i], true).value_or(0), i < ways.size() && Text::Same(ways[i], "Time"));
  }
  return worth;
}

std::vector<std::string> RewardNames() {
  std::vector<std::string> names;
  for (const EnumInfo::Member& member : NamesOf(ePrimitiveRewardType()).members) names.push_back(member.name);
  return names;
}

// Holds only references, so the table and `tell` must outlive it. Row 0 has the names of the
// columns, and the checks of values begin at row 2.
struct Checker {
  const Table& table;
  const TellTable& tell;
  const TypeInfo* type = nullptr;  // The record into which the game reads a row.

  // Rows count from 0 here, but from 1 for the reader: row 2 is reported as 3. The last argument
  // tells a warning from a fault.
  void Fault(size_t row, const std::string& text) const { tell(row + 1, text, false); }
  void Warn(size_t row, const std::string& text) const { tell(row + 1, text, true); }
  const std::string& Name(size_t column) const { return table.rows[0][column]; }

  // Checks the rewards that these columns name. If a row names a reward, but no amount, the game reports that itself.
  void CheckGoods(size_t row, const Goods& each) const {
    Row kinds = Text::Split(table.Cell(row, each.kind), ';'), amounts = Text::Split(table.Cell(row, each.amount), ';'),
        ways = Text::Split(table.Cell(row, each.way), ';');
    // Only positions that all three lists have are checked.
    for (size_t i = 0; i < std::min({kinds.size(), amounts.size(), ways.size()}); i++) {
      // An unknown name is reported here only if the record keeps the kind as text.
      const FieldInfo* field = type ? type->FindField(Name(each.kind), true) : nullptr;
      bool isText = field && field->type->kind == eKind::Text;  // The game accepts any text here.
      if (isText && !kinds[i].empty() && !Parse<ePrimitiveRewardType>(kinds[i], true))
        Fault(row, "no reward is called \"" + kinds[i] + "\"; " + Fits(kinds[i], RewardNames()));
      // "None" just holds a place in the list, so that the entries after it keep their positions.
      if (Text::Same(kinds[i], "None")) continue;
      // SlipOfReward says nothing about an unknown kind, so the fault above isn't reported twice.
      if (RewardSlip slip = SlipOfReward(kinds[i], amounts[i], ways[i]); !slip.text.empty())
        tell(row + 1, slip.text, slip.isWarning);
    }
  }

  // Checks columns whose numbers must not become smaller from row to row.
  void CheckGrowth() const {
    // Names must stand here in small letters, since the columns' names are lowered before they are
    // compared.
    static const std::set<std::string> GROWING = {"requiretoken", "hookpoint", "requirementmoney", "target",
                                                  "stage",        "keylevel",  "finishscore"};
    for (size_t column = 0; column < table.rows[0].size(); column++) {
      std::string name = Lower(Name(column));
      bool isCount = name == "milestone" || name == "id";
      if (!isCount && !GROWING.contains(name)) continue;
      // A counting column must be exactly 1 in row 2, 2 in row 3 and so on. A growing one is
      // compared with the row above, hence only from row 3 on, and equal values pass. What isn't a
      // number counts as 0.
      for (size_t row = 2; row < table.end; row++) {
        double value = Text::ToFloat(table.Cell(row, column)).value_or(0);
        if (isCount && value != double(row - 1))
          Fault(row, Text::Format("{0} is {1}; here it must be {2}, since they count from 1", Name(column), table.Cell(row, column),
                                  row - 1));
        else if (!isCount && row > 2 && value < Text::ToFloat(table.Cell(row - 1, column)).value_or(0))
          Fault(row, Name(column) + " is " + table.Cell(row, column) + "; it must not be less than in the row above, " +
                         table.Cell(row - 1, column));
      }
    }
  }

  // Checks ranks such as "1-1" and "2-3". Each row must begin with the rank after the last one of the row above.
  void CheckRanks() const {
    size_t column = table.Column("rank");
    if (column == std::string::npos) return;
    int last = 0;
    std::string group;
    for (size_t row = 2; row < table.end; row++) {
      // Ranks start again whenever the first column changes, for example with the next group. If
      // the ranks themselves stand in the first column, there are no groups.
      if (column > 0 && std::exchange(group, table.Cell(row, 0)) != table.Cell(row, 0)) last = 0;
      Row ends = Text::Split(table.Cell(row, column), '-');
      // "2-3" gives 2 and 3. A single "5" is both first and last. What can't be read becomes 0 and
      // is a fault below.
      int from = int(Text::ToInt(ends[0]).value_or(0)), to = int(Text::ToInt(ends.back()).value_or(0));
      bool isRange = ends.size() > 1;
      // After "1-1", "2-3" is right, but "3-4" leaves out rank 2. A single rank is judged less
      // strictly: it may repeat the last one or skip some, but not go back.
      if (from < 1 || to < from || (isRange ? from != last + 1 : from < last))
        Fault(row, Text::Format("rank {0} follows rank {1}; it must begin with {2}", table.Cell(row, column), last, last + 1));
      // Goes on from what the row says even if it was wrong, so that one slip isn't reported again
      // in the rows that follow it correctly.
      last = to;
    }
  }

  // Looks at the columns that the record knows, whatever their type: a part that isn't a number
  // counts as 0 and passes. Only "cardid" may be negative.
  void CheckNumbers(const TypeInfo& type) const {
    for (size_t column = 0; column < table.rows[0].size(); column++) {
      const FieldInfo* field = type.FindField(Name(column), true);
      if (!field || Lower(Name(column)) == "cardid") continue;
      bool isPercents = Lower(Name(column)) == "levelbot";
      for (size_t row = 2; row < table.end; row++) {
        double sum = 0;
        for (const std::string& part : Text::Split(table.Cell(row, column), ';')) {
          double value = Text::ToFloat(part, true).value_or(0);
          if (value < 0) Fault(row, Name(column) + " is " + part + "; it can't be below 0");
          sum += value;
        }
        // Half a percent is left for rounding: "33.3;33.3;33.3" makes 99.9 and passes. An empty
        // cell makes 0 and is a fault.
        if (isPercents && std::abs(sum - 100) > 0.5)
          Fault(row, Text::Format("{0} makes {1} percent; together they are 100", Name(column), sum));
      }
    }
  }

  // Checks that all rows with the same pack of the store have the same name. With a typing error in one row, players would pay
  // the full price for a part of the pack.
  void CheckNames() const {
    // "content" goes before "offerType" if a table has both.
    size_t column = table.Column("content"), pack = table.Column("packageName");
    if (column == std::string::npos) column = table.Column("offerType");
    if (column == std::string::npos || pack == std::string::npos) return;
    std::map<std::string, std::string> names;
    for (size_t row = 2; row < table.end; row++) {
      const std::string &name = table.Cell(row, column), &sold = table.Cell(row, pack);
      // emplace doesn't replace an entry, so each later row is compared with the first name of its
      // pack.
      auto [known, isNew] = names.emplace(sold, name);
      if (!isNew && known->second != name)
        Fault(row, Text::Format("\"{0}\" is sold as \"{1}\" above, and as \"{2}\" here", sold, known->second, name));
    }
  }

  // The pack of the store that a row sells; empty if it sells none. In some tables another column says whether the row is for
  // sale.
  std::string PackOf(size_t row) const {
    // An empty `beside` means that no second column is needed. With `beside` but an empty `says`,
    // that column only has to exist; its content doesn't matter.
    static constexpr struct {
      const char *pack, *beside, *says;
    } PLACES[] = {{"packageName", "", ""},
                  {"packName", "rewardTypeList", ""},
                  {"namePack", "", ""},
                  {"payAdditionalInfo", "payType", "IAP"},
                  {"amountContent", "content", "IAP"},
                  {"content", "isPack", "true"},
                  {"content", "seasonsType", ""}};
    // The first place whose columns the table has decides, even if the cell is empty. So the order
    // counts: an entry put further up can hide those below it.
    for (const auto& place : PLACES) {
      size_t pack = table.Column(place.pack), beside = *place.beside ? table.Column(place.beside) : 0;
      if (pack == std::string::npos || beside == std::string::npos) continue;
      std::string says = *place.says ? table.Cell(row, beside) : "";
      // Compares only the beginning, and ignores case, so "iap" also passes for "IAP".
      if (*place.says && !Lower(says).starts_with(Lower(place.says))) {
        // If payType is "Free" but payAdditionalInfo names a pack of the store, the row would hand
        // out for nothing what others pay for.
        if (std::string sold = table.Cell(row, pack);
            place.pack == std::string("payAdditionalInfo") && !sold.empty() && GameIAP::GetPack(sold))
          Fault(row, "\"" + says + "\" gives away \"" + sold + "\", which the store sells; IAP sells it");
        return "";
      }
      return table.Cell(row, pack);
    }
    return "";
  }

  // Each of the three columns that the table has is checked by itself.
  void CheckPay(size_t row) const {
    for (const char* name : {"priceType", "payType", "content"}) {
      size_t column = table.Column(name);
      if (column == std::string::npos) continue;
      const std::string& pay = table.Cell(row, column);
      // priceType and payType must say how one pays. "content" may hold other things, or nothing,
      // and so is judged only when it speaks of a price.
      bool isFree = Lower(pay).starts_with("free"), isTold = name != std::string("content");
      if (isTold && pay.empty())
        Fault(row, std::string(name) + " is empty, which sells or gives it by chance; Free, Ads, Coin or IAP");
      double worth = WorthOfRow(table, row);
      if (isFree && worth > MOST_FREE) Warn(row, Text::Format("things worth {0} coins are free here", int(worth)));
      // Where "content" names the way to pay, the number stands in "amountContent" and not in
      // "price".
      size_t price = table.Column(isTold ? "price" : "amountContent");
      // "Coin" must be the whole word, but "ads" only the beginning. Both need a number above 0:
      // "Coin" with an empty price is a fault, while "Free" needs no price.
      bool isCounted = Text::Same(pay, "Coin") || Lower(pay).starts_with("ads");
      if (isCounted && price != std::string::npos && Text::ToFloat(table.Cell(row, price)).value_or(0) <= 0)
        Fault(row, Name(price) + " is \"" + table.Cell(row, price) + "\" for \"" + pay + "\"; from 1 on, or Free");
    }
    size_t title = table.Column("title");
    if (title != std::string::npos && !Terms::Has(table.Cell(row, title)))
      Fault(row, "no text is called \"" + table.Cell(row, title) + "\"; they stand in assets/Texts");
  }
};
}  // namespace

// Checks first the names of the columns, then each row, then whole columns. Returns what the packs
// in the table are worth, in the order of their rows.
std::vector<PackWorth> CheckTable(std::string_view csv, const TypeInfo& type, const TellTable& tell) {
  Table table(csv);
  Checker check{table, tell, &type};
  std::vector<PackWorth> packs;
  // Must come before the first use of `rows[0]`. A file with such a slip gets no further checks
  // here, and no packs.
  if (!TableCheck::SlipOfFile(csv).empty()) return packs;
  const Row& names = table.rows[0];
  std::vector<std::string> known;
  for (const FieldInfo& field : type.fields) known.push_back(field.json);
  std::set<std::string> seen;
  for (size_t column = 0; column < names.size(); column++) {
    const std::string& name = names[column];
    // A column is skipped only if its name and all its cells are empty. One with values but no
    // name is still reported.
    bool isEmpty = name.empty();  // Spreadsheets also write empty columns.
    for (size_t row = 2; row < table.end; row++) isEmpty &= table.Cell(row, column).empty();
    if (isEmpty) continue;
    if (!type.FindField(name, true))
      check.Fault(0, "nobody reads the column \"" + name + "\"; there are " + Text::Join(known, ", "));
    // Names that differ only in case count as the same.
    if (!seen.insert(Lower(name)).second) check.Fault(0, "two columns are called \"" + name + "\"");
  }
  std::string last;
  for (size_t row = 2; row < table.end; row++) {
    // Goods without a column for the amount or the way can't be checked position by position.
    for (const Goods& each : table.goods)
      if (each.amount != std::string::npos && each.way != std::string::npos) check.CheckGoods(row, each);
    check.CheckPay(row);
    std::string pack = check.PackOf(row);
    // A row without a pack leaves `last` as it is, so it doesn't interrupt a run of rows with the
    // same unknown pack.
    if (pack.empty()) continue;
    if (!GameIAP::GetPack(pack) && pack != "Bonus") {
      // Reports an unknown pack once for such a run, at its first row.
      if (pack != last) check.Fault(row, "the store has no pack \"" + pack + "\"; assets/Configs/IAPPackages.json lists them");
    } else {
      // Successive rows of a pack make one entry, with the line of the first: rows worth 300 and
      // 500 give 800. If the pack returns after another one, it gets a new entry.
      if (packs.empty() || packs.back().pack != pack) packs.push_back({pack, row + 1, 0});
      packs.back().worth += WorthOfRow(table, row);
      // With packs worth 100 and 200 above it, a total pack with 50 of its own comes to 350. The
      // loop stops before the last entry, which is the total itself.
      if (size_t kind = table.Column("offerType"); kind != std::string::npos && table.Cell(row, kind).ends_with("_Total"))
        for (size_t i = 0; i + 1 < packs.size(); i++) packs.back().worth += packs[i].worth;  // It gives all others, too.
    }
    last = pack;
  }
  check.CheckGrowth();
  check.CheckRanks();
  check.CheckNumbers(type);
  check.CheckNames();
  return packs;
}

// Returns the first slip it finds, so the order decides which one is told. An empty text means
// that the reward is in order. The last two checks only warn, as their amounts are possible but
// unlikely.
RewardSlip SlipOfReward(const std::string& kindName, const std::string& amount, const std::string& way) {
  auto kind = Parse<ePrimitiveRewardType>(kindName, true);
  double count = Text::ToFloat(amount, true).value_or(0);
  if (!kind || count <= 0) return {};  // Another check reports this.
  if (IsNeverGiven(*kind)) return {kindName + " is no reward: nobody would get anything"};
  bool isTime = Text::Same(way, "Time"), isPack = Text::Same(way, "CollectionPack");
  // Holds both ways: packs of cards must come as CollectionPack, and nothing else may.
  if (IsCollectionPackType(*kind) != isPack)
    return {kindName + " can't come as \"" + way + "\"; " + (isPack ? "as Item" : "packs of cards as CollectionPack")};
  // IsBoosterType covers both groups, and IsBooster tells them apart. The first can't be had for a
  // time, the second can.
  const bool isBooster = IsBoosterType(*kind) && IsBooster(ConvertToBoosterType(*kind));
  const bool isPower = IsBoosterType(*kind) && !isBooster;
  if (isTime && (isBooster || IsCoinType(*kind))) return {kindName + " can't be had for a time; as Item"};
  // An amount such as 15 for Time was probably meant in minutes; from 60 on it passes.
  if (isTime && count < 60)
    return {kindName + " for " + amount + " seconds; Time counts in seconds, 900 are a quarter of an hour", true};
  // 299 pieces pass and 300 are doubted. Coins are left out, since large amounts of them are
  // common. For a power, a number like 900 was probably meant in seconds.
  if (!isTime && !IsCoinType(*kind) && count >= 300)
    return {amount + " times " + kindName + (isPower ? "; seconds of free use need Time" : " are a lot"), true};
  return {};
}

// Adds up all rows from row 2 on, without checking anything: what can't be read counts as 0.
double WorthOfTable(std::string_view csv) {
  Table table(csv);
  double worth = 0;
  for (size_t row = 2; row < table.end; row++) worth += WorthOfRow(table, row);
  return worth;
}
