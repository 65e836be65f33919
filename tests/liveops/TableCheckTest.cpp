// Each slip that a designer may make in a table is found, and named with its line.
#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "liveops/tables/TableCheck.h"

// Checks that TableCheck finds a slip and names the line a designer would look at. COLUMNS
// describes two tables of a "Pass", STEPS and CHESTS fill them without a slip, and each edit
// changes one place in one of them. The strict check must then tell the expected text first. At
// the end a second check, which allows new rewards, must pass kinds that the strict one refuses.
static constexpr const char* COLUMNS = R"({
  "enumerations": {"ePrimitiveRewardType": "None Coin Bomb RocketBall Live", "ePrimitiveRewardAddType": "Item Time CollectionPack"},
  "tables": {
    "Pass/Steps": {"step": "whole counted", "need": "whole from 1 unless ChestFree=Gold", "ChestFree?": "text in Chests", "rewardFreeType": "ePrimitiveRewardType",
                   "rewardFreeAmount": "whole", "rewardFreeAddType": "ePrimitiveRewardAddType"},
    "Pass/Chests": {"chest": "text together rows Bank", "rewardTypeList": "list of ePrimitiveRewardType",
                    "rewardAmountList": "list of whole", "rewardAddTypeList": "list of ePrimitiveRewardAddType", "rank?": "range"}
  }})";
static constexpr const char *STEPS = "step,need,ChestFree,rewardFreeType,rewardFreeAmount,rewardFreeAddType\nremarks\n"
                                     "1,5,,Coin,\"1,500\",Item\n2,5,Gold,Coin,0,Item\n",
                            *CHESTS = "chest,rewardTypeList,rewardAmountList,rewardAddTypeList,rank\n\n"
                                      "Gold,Coin; Bomb,10; 2,Item; Item,1-3\nGold,RocketBall,900,Time,4\nBank,Coin,5,Item\n";

TEST(TableCheck, EachSlipIsNamedWithItsLine) {
  // Pairs show where a rule stops: need may be empty in the row with Gold but not in the other,
  // and RocketBall without a way is a slip at 900 but not at 9.
  const struct {
    const char *from, *to, *told;  // `told` begins with the line. "" if it is no slip.
  } edits[] = {
      {"", "", ""},
      {"need,", "needs,", "1: the column \"need\" is missing"},
      {",rank\n", "\n", "3: it has 5 cells for 4 columns"},
      {"1,5,", "1,five,", "3: \"five\" doesn't fit need: a whole number"},
      {"1,5,", "1,\"1,5\",", "3: \"1,5\" doesn't fit need: a whole number"},
      {"1,5,", "1,0,", "3: need is 0; from 1 on"},
      {"1,5,", "1,,", "3: need is empty"},
      {"2,5,", "2,,", ""},
      {"2,5,", "3,5,", "4: step is 3; here it must be 2"},
      {"2,5,Gold", "2,5,Glod", "4: ChestFree is \"Glod\", but there is none in Chests"},
      {"Coin; Bomb", "Coin; ", "3: an entry of rewardTypeList is empty"},
      {"10; 2", "10", "3: 2 kinds, 1 amounts and 2 ways stand in rewardTypeList"},
      {"10; 2", "10; 0", "3: rewardAmountList is \"0\", so Bomb gives nothing"},
      {"\"1,500\"", "", "3: rewardFreeAmount is \"\", so Coin gives nothing"},
      {"1,5,,Coin", "1,5,,", "3: 1,500 of nothing: rewardFreeType is empty"},
      {"Item; Item", "Item; Time", "3: Bomb can't be had for a time"},
      {"900,Time", "900,", "4: RocketBall comes as Item or for a Time"},
      {"900,Time", "9,", ""},
      {"RocketBall", "Live", "4: Live is no reward"},
      {"RocketBall", "NewThing", "4: \"NewThing\" doesn't fit rewardTypeList"},
      {",1-3", ",first", "3: \"first\" doesn't fit rank"},
      {"Gold,RocketBall", ",RocketBall", "4: this row is never read"},
      {"Bank,Coin", "Gold,Coin", "5: no row is called \"Bank\""},
      {"Bank,Coin,5,Item\n", "Bank,Coin,5,Item\nGold,Coin,5,Item\n", "6: rows of \"Gold\" stand apart"},
  };
  const TableCheck check(COLUMNS, TableCheck::eNewRewards::Refused);
  for (const auto& edit : edits) {
    // An edit goes to Steps if its text stands there, and otherwise to Chests. So `from` must be
    // found in the table it is meant for, and not in Steps if it is meant for Chests.
    const bool isInSteps = *edit.from && Text::Contains(STEPS, edit.from);
    const auto edited = [&](const char* csv) { return *edit.from ? Text::Replace(csv, edit.from, edit.to) : csv; };
    const std::vector<TableCheck::Slip> slips = check.SlipsIn(
        "Pass", {{"Steps", isInSteps ? edited(STEPS) : STEPS}, {"Chests", isInSteps ? CHESTS : edited(CHESTS)}});
    // Only the first slip counts, so the order in which SlipsIn tells them matters too.
    const std::string told = slips.empty() ? "" : std::to_string(slips[0].line) + ": " + slips[0].text;
    EXPECT_TRUE(*edit.told ? told.starts_with(edit.told) : told.empty()) << edit.from << " → " << edit.to << ": " << told;
  }
  const TableCheck checkOfGame(COLUMNS, TableCheck::eNewRewards::Allowed);
  for (const char* kind : {"NewThing", "Live"})
    EXPECT_TRUE(checkOfGame.SlipsIn("Pass", {{"Chests", Text::Replace(CHESTS, "RocketBall", kind)}}).empty())
        << "a newer game may give it: " << kind;
  // A pack with an unknown name also passes. Chests is handed in here without Steps, which is no
  // slip either.
  EXPECT_TRUE(
      checkOfGame.SlipsIn("Pass", {{"Chests", Text::Replace(CHESTS, "RocketBall,900,Time", "NewPack,1,CollectionPack")}}).empty());
}
