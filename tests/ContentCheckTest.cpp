// Slips as a designer in a hurry makes them: each is named with its line, and what would fit.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // as in EventCheck.cpp
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "config/BoosterType.h"
#include "edited/Files.h"
#include "engine/data/Resources.h"
#include "level/balls/BallStyle.h"
#include "player/levels/PuzzleData.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"
#include "support/ContentCheck.h"
#include "support/Errors.h"
#include "support/JsonCheck.h"
#include "support/LessonCheck.h"
#include "support/OfferCheck.h"

namespace fs = std::filesystem;

namespace {
// `from` is a regular expression, in which "#" stands for any number: numbers are tuned often.
struct Slip {
  // `file` counts from the folder of the copied content. What is meant literally in `from` needs a
  // backslash if std::regex gives it a meaning, as brackets and braces do. `to` can take over
  // groups of the match with $1. If a digit follows, the group is written with two digits:
  // "$01350000" is group 1 and then 350000, while "$1350000" would ask for group 13.
  const char *file, *from, *to;
  // One fault at the place that contains this text is enough; others there don't matter. With
  // nullptr any fault at the place fails the test, so such a slip needs a line that no other slip
  // spoils.
  const char* told;  // a part of what is said; none: it is right, and nothing may be said of its line
  bool isOfFile = false;  // it is told of the whole file, not of its line
};

// Finds a folder beside the test program through the link that Linux keeps at /proc/self/exe, so
// the working directory doesn't matter. canonical resolves the links on the way, and throws if the
// folder isn't there.
fs::path Own(const char* folder) { return fs::canonical(fs::read_symlink("/proc/self/exe").parent_path() / folder); }

// The tests write their slips into this copy, never into the content itself. As no option for
// links is given, fs::copy follows them and copies the files to which they lead, so that a slip
// can't reach an original through a link.
fs::path CopyOfContent() {
  fs::path copy = Bed::NewDataFolder() + "/content";
  fs::copy(Own("server/content"), copy, fs::copy_options::recursive);
  return copy;
}

// The order counts. Slips of the same file pile up in it, and each pattern must still match what
// the earlier ones have left: the slip with the amount of "RAINBOW" looks for that name, so it
// must come before the one that turns it into "Rain bow". A slip that adds or removes a line must
// come before those that change lines further down, because their line numbers are taken when they
// are made. That is why "NOTHING", which brings a line of its own, is the first slip of
// codes.json.
const Slip SLIPS[] = {
    // The calendar
    {"events.json", R"("yearly": "12-29/01-05")", "\"yearly\": \"29-12/05-01\"", "month and day"},
    {"events.json", R"~(("arena".*"days": )"[^"]*")~", "$1\"7 days\"", "5/23@9"},
    {"events.json", "\"TopRacer\"", "\"TopRacr\"", "names no level for the kind TopRacr"},
    {"events.json", R"("ConfigURL": "ladder")", "\"ConfigURL\": \"laddr\"", "there is no tables/laddr.csv"},
    {"events.json", R"(\{"ConfigURL": "items")", "{\"ConfigUrl\": \"items\"", "perhaps \"ConfigURL\""},
    {"events.json", R"("QuestName": "Green")", "\"QuestName\": \"Grren\"", "QuestName can't be \"Grren\""},
    {"events.json", "\"Starter Bundle\"", "\"Starter Bundel\"", "perhaps \"Starter Bundle\""},
    {"events.json", "\"WaitNextTime\"", "\"WaitNextTme\"", "perhaps \"WaitNextTime\""},
    {"events.json", R"("BattleFee": "#")", "\"BattleFee\": \"some\"", "it is a whole number"},
    {"events.json", "\"TargetBoosterType\": \"ColorBomb\"", "\"TargetBoosterType\": \"Boomerang\"", "there are ColorBomb, Clock"},
    {"events.json", "\"Unlock_Level_Quest\": #", "\"Unlock_Level_Quest\": -33", "it is a level"},
    {"events.json", R"("id": "teamgift", )", "\"id\": \"teamgift\", \"sever\": true, ", "perhaps \"server\""},
    {"liveops/data/GOfferSettings.csv", "2,RemoveAds,RemoveAds", "2,RemoveAd,RemoveAds", "no line with the id \"2_RemoveAd\""},
    {"liveops/data/GOfferSettings.csv", "1,HardLevel,HardLevel,x,[^,]*", "1,HardLevel,HardLevel,x,01.01.2024", "is no date"},
    {"liveops/data/GOfferSettings.csv", "daily,>=40", "daily,=>40", "no number meets LevelProgression \"=>40\""},
    {"liveops/data/GOfferSettings.csv", "2099-12-31,7200,1,2", "2024-12-31,7200,1,2", "it has closed on 2024-12-31"},
    {"liveops/data/GOfferSettings.csv", "(4,[^,]*,[^,]*,x,)2024-01-01", "$012024-02-01", "rule 3 of its kind opened before it"},
    {"liveops/GUserSegment.json", "AvgTime-from-30", "AvgTme-from-30", "perhaps \"AvgTime-from-30\""},
    {"liveops/data/GOfferSettings.csv", "OfferId", "\xef\xbb\xbfOfferId", nullptr},
    {"liveops/data/GOfferSettings.csv", "0,4,daily3", "0,4,dayly3", "RepeatCycle can't be \"dayly3\""},
    {"liveops/GConditionProfileInt32.json", "AvgTime\", \"cmpVal\": 60", "AvgTme\", \"cmpVal\": 60",
     "perhaps \"UserInfor/Act/AvgTime\""},
    {"liveops/GUserSegment.json", "\"Middle_User\"", "\"Midle_User\"", "perhaps \"Middle_User\""},
    {"liveops/GUserSegment.json", "\"New_Payer\"", "5", "name is 5; a text in quotes"},
    {"events.json", R"~("type": "DiscountPack",( .*), "keys": (.*)\}\},)~",
     "\"type\": \"DiscountPack\",$1, \"segments\": [{\"name\": \"Hevy_Payer\", \"keys\": $2}}]},", "perhaps \"Heavy_Payer\""},
    {"events.json", R"("id": "space", )", "\"id\": \"space\", \"server\": \"yes\", ", "true or false"},
    {"events.json", R"("RoundTimes": "#;)", "\"RoundTimes\": \"", "RoundTimes make"},
    {"events.json", "\"Theme_Type\": \"Xmas\"", "\"Theme_Type\": \"Xmass\"", "there are Default, Xmas"},
    {"events.json", "\"Type\": \"Crown\"", "\"Type\": \"Crwon\"", "there are Crown, Move"},
    {"events.json", R"("keys": \{"QuestName": "Blue"\}, )", "", "QuestName is missing"},
    {"events.json", "\"QuestName\": \"Red\"", "\"QuestName\": \"Orange\"", "its balls are missing in 3"},
    {"events.json", R"~(("pickone-coins-2".*"days": )"[^"]*")~", "$1\"2/26@9\"", "\"pickone-coins-1\" of its kind, the first on 2"},
    {"events.json", R"~(("endless2".*"days": )"[^"]*")~", "$1\"3/90000@27\"", "it isn't on before"},
    {"events.json", "\"id\": \"welcomeback\", ", "\"id\": \"welcomeback\", \"tags\": [{\"id\": \"t\", \"type\": \"abtst\"}], ",
     "abtest or betatest"},
    {"events.json", "\"id\": \"contest\"", "\"id\": \"2027-contest\"", nullptr},
    {"events.json", R"(("SuperSale", "days": "[^"]*"))", "$1, \"yearly\": \"05-01/05-07\"", "so days changes nothing"},
    {"events.json", R"("DurationBattle": "#")", "\"DurationBattle\": \"30000000000\"", "too large"},
    {"events.json", R"~(("TeamChest", .*)"server": true, )~", "$1", "it needs \"server\": true"},
    {"events.json", R"("IsShowBtnBuyAll": "on")", "\"IsShowBtnBuyAll\": \"yes\"", "on or off"},
    {"events.json", R"("tables": \{"ConfigURL": "allinone"\})", "\"keys\": {\"ConfigURL\": \"allinone\"}",
     "it stands in \"tables\""},
    {"events.json", R"("tables": \{"ConfigURL": "promotion"\})", "\"tables\": {\"ConfigURL\": \"teamchest\"}",
     "which is for another kind"},
    {"events.json", "\"Unlock_Level_TeamChestLeague\": 100", "\"Unlock_Level_TeamChestLeague\": 90", "moves nothing"},
    // Tables
    {"tables/hardlevel.csv", "\neach row.*", "", "row 2 is for remarks"},
    {"tables/teamleague_rewards.csv", "Hammer", "Hamer", "perhaps \"Hammer\""},
    {"tables/teamchest.csv", "\nGold,", "\nNone,", "but there is none in"},
    {"tables/starter.csv", "adsChina", "adsChina,,", nullptr},
    {"tables/pinatas.csv", ",Coin,#", ",Coin,-5000", "can't be below 0"},
    {"tables/pinatas.csv", ",Hammer,", ",Avatar,", "is no reward"},
    {"tables/endless.csv", ",IAP,Endless 1,", ",IPA,Endless 1,", "\"IPA\" doesn't fit payType: Free, Ads, IAP"},
    {"tables/endless.csv", ",IAP,Endless 2,", ",Free,Endless 2,", "gives away \"Endless 2\""},
    {"tables/chase_rewards.csv", ",Bomb,", ",Bmob,", "\"Bmob\" doesn't fit rewardType"},
    {"tables/bonus.csv", "milestone,", "mile stone,", "nobody reads the column \"mile stone\""},
    {"tables/festival.csv", "\n2,", "\n3,", "here it must be 2"},
    {"tables/festival.csv", "\n(4,#,\\w+),#", "\n$1,0", "gives nothing"},
    {"tables/pass_chests.csv", "(\\w+;\\w+,#);#,", "$1,", "2 kinds, 1 amounts"},
    {"tables/combo.csv", "Combo Pack 2,", "Combo Pack Two,", "the store has no pack \"Combo Pack Two\""},
    {"tables/combo.csv", "Combo Pack 3,Coin", "Combo Pack 3,Coin", "there is room for 3 packs"},  // with the one that it lacks
    {"tables/contest_rewards.csv", "\n2-", "\n3-", "it must begin with 2"},
    {"tables/league.csv", "(Stone,#,0-100),#", "$1,640", "percent"},
    {"tables/spin_cost.csv", "\n2,", "\n,", "the table ends with the first row whose first cell is empty"},
    {"tables/combo.csv", "(Combo Pack 1,Coin),#", "$1,150000", "warning"},
    {"tables/dontgiveup.csv", "\nBombs,", "\nCoins,", "each row has its own content"},
    {"tables/removeads.csv", "normal,Bomb", "normall,Bomb", "is sold as"},
    // Rules of a single event
    {"tables/pass.csv", "Chest03", "Chest13", "but there is none in"},
    {"tables/festival_lightning.csv", "\n3,#", "\n3,0", "from 1 on"},
    {"tables/spin.csv", "\n7,", "\n7777777777,", "here it must be 7"},
    {"tables/quest.csv", "Red,#;#;#", "Red,50;75", "there must be 3"},
    {"tables/chase.csv", "\n(#,#),#,", "\n$1,0,", "from 1 on"},
    {"tables/endless2.csv", "\nADS_2", "\nADDS_2", "it needs FREE or ADS or IAP"},
    {"tables/challenge_sets.csv", "#;#\n", "1;999\n", "Level 999.json"},
    // The rest
    {"codes.json", "\n  \"NEWCARDS\"", "\n  \"NOTHING\": [],\n  \"NEWCARDS\"", "it holds nothing"},
    {"codes.json", R"(("RAINBOW": .*"amount": )#)", "$0110000000000", "10000000 at most"},
    {"codes.json", "\"RAINBOW\"", "\"Rain bow\"", "as \"RAINBOW\""},
    {"codes.json", "\"TESTMODE\"", "\"THANKYOU\"", "stands twice"},
    {"codes.json", "\"Hammer\"", "\"Hamer\"", "perhaps \"Hammer\""},
    {"codes.json", R"~("NEWCARDS": \[(.*)\])~", "\"NEWCARDS\": $1", "goods stand in [ and ]"},
    {"codes.json", R"("WELCOME": \[\{"rewardType")", "\"WELCOME\": [{\"rewardTyp\"", "rewardType is missing"},
    {"rewards.json", "\"to\": 20,", "\"to\": 9,", "so nobody gets this"},
    {"tables/challenge_coins.csv", "packName,levelList", "packName;levelList", "save the table with commas"},
    {"files/challenge/Level 4.json", R"("levelTargetInfos": \[\{"type": )",
     "\"levelTargetInfos\": [{\"type\": 2, \"value\": ", "no boss to beat", true},
    {"files/config_data/GameData/CrossPromotion/PipsGarden.mp4", "moov", "move", "no MP4 file", true},
    {"files/challenge/Level 3.json", "\"starScore\"", "\"starScores\"", "starScores"},
    {"files/challenge/Level 2.json", R"("towerInfos": \[\{"x": (-?#), "y": -?#)", "\"towerInfos\": [{\"x\": $1, \"y\": -60000",
     "phones don't show its gun", true},
    {"files/config_data/GameData/Levels/Summer/11.txt", R"("fixedBalls": \[)",
     "\"patternInfo\": {\"maxBall\": 50, \"patternIds\": [{\"patternId\": 4444}]}, \"fixedBalls\": [", "takes pattern 4444", true},
    {"files/config_data/GameData/Levels/Summer/12.txt", R"("levelTargetInfos": \[\{)",
     "\"levelTargetInfos\": [{\"type\": 3, \"subType\": 135, \"value\": 1}, {", "has no picture", true},
    // The game's own
    {"assets/Configs/DailyBonusConfig.json", "\"id\": 6,", "\"id\": 60,", "here it must be 6"},
    {"assets/Configs/GunConfig.json", "\"defaultGunIndex\": #", "\"defaultGunIndex\": 99", "no gun is called \"99\""},
    {"assets/Configs/DailyBonusConfig.json", R"(("id": 5.*"Amount": )#)", "$01350000", "are free here"},
    {"assets/Configs/IAPPackages.json", "gun_coral\"", "gun_tuk\"", "two packs have the store's id"},
    {"assets/Configs/ConfigConvertBoosterToCoin.json", R"(\n.*"TNT", "addType": "Item".*)", "", "TNT is worth as Item", true},
    {"assets/Services/RemoteConfig.json", R"("speed_ball": "#")", "\"speed_ball\": \"0,7\"", "a decimal has a point"},
    {"assets/Services/RemoteConfig.json", R"(\["1;#;)", "[\"1;0,9;", "a decimal has a point"},
    {"assets/Services/RemoteConfig.json", "\"unlock_power\": null", "\"unlock_power\": \"5;9\"", "it has 2 parts"},
    {"assets/Services/RemoteConfig.json", "\"power_by_combo\": true", "\"power_by_combo\": \"ja\"", "neither true nor false"},
    {"assets/Services/RemoteConfig.json", "\"price\": 5,", "\"price\": 0,", "price is 0; from 1 on"},
    {"assets/Services/RemoteConfig.json", "\"air_booster\"", "\"air_boster\"", "perhaps \"air_booster\""},
    {"assets/Services/RemoteConfig.json", "\"new_level_2\": null", "\"new_level_2\": \"Sumer\"", "no pack of levels \"Sumer\""},
    {"assets/Services/RemoteConfig.json", "\"skip_time\"", "\"skip_tme\"", "perhaps \"skip_time\""},
    {"assets/Texts/en/gameplay.json", R"(\{\[LevelView\]\})", "{[LevelVeiw]}", "{[LevelView]}; only one of them"},
};
}  // namespace

// Settings and levels name much that stands elsewhere.
TEST(ContentCheck, WhatIsNamedMustBeThere) {
  Bed::Start({.scene = "Main"});
  // Hides the longer table above within this test. Each text is checked alone as a record of the
  // named type, so these slips can't disturb each other, and no file is changed for them.
  const struct {
    const char *type, *text, *told;
  } SLIPS[] = {
      {"IAPPackages", R"({"Data": [{"Rewards": [{"Name": "Coin", "Amount": 1}, {"Name": "Coins", "Amount": 1}]}]})",
       "perhaps \"Coin\""},
      {"DailyBonusConfig", R"({"Data": [{"rewardItems": [{"Type": "clok", "Amount": 1}]}]})",
       "no reward is called \"clok\"; perhaps \"Clock\""},
      {"DailyBonusConfig", R"({"Data": [{"rewardItems": [{"Type": "Gold", "Amount": 1}]}]})", "CollectionPack"},
      {"DailyBonusConfig", R"({"Data": [{"rewardItems": [{"Type": "Coin"}]}]})", "Amount is missing"},
      {"BossConfig", R"({"bossList": [{"bossStyle": "SnowMonstr"}]})", "no boss is called"},
      {"GunConfig", R"({"gunInfors": [{"packageName": "Gun Tuc"}]})", "perhaps \"Gun Tuk\""},
      {"GunConfig", R"({"gunInfors": [{"iconGunSprite": "Icons/Gun/Tuc"}]})", "perhaps \"Icons/Gun/Tuk\""},
      {"LevelConfig", R"({"customBg": "Snwo"})", "perhaps \"Snow\""},
      {"LevelConfig", R"({"pathInfos": [{"fixedBalls": [{"style": 135}, {"style": 135}]}]})", "has no template"},
      {"LevelConfig", R"({"ballSpeed": "fast"})", "ballSpeed is \"fast\"; a whole number"},
      {"IAPPackages", R"({"Data": [{"Price": 2,99}]})", "a decimal has a point"},
      {"LevelConfig", "{\"ballSpeed\": 3\n\"nearSpeed\": 2}", "a comma is missing at the end of this line"},
      {"LevelConfig", "{\"customBg\": \"Sn\xfc\"}", "save the file as UTF-8"},
      {"LevelConfig", "{\"ballSpeed\": /* the usual one 3}", "a */ is missing"},
  };
  for (const auto& slip : SLIPS) {
    // The type is looked up by its name and used without a check for null, so a new row must name
    // a type that TypeInfo knows.
    std::vector<ContentFault> faults = CheckJson("a file", slip.text, *TypeInfo::Find(slip.type));
    // Exactly one fault is wanted. The correct "Coin" beside "Coins" must bring none, and style
    // 135, which stands twice in a path, must be told once. It is an ASSERT because the next lines
    // read faults[0].
    ASSERT_EQ(faults.size(), 1u) << slip.text;
    EXPECT_EQ(faults[0].line, 1u);
    EXPECT_NE(faults[0].text.find(slip.told), std::string::npos) << faults[0].text;
  }
}

TEST(ContentCheck, NewThingsAreTaughtWhereTheyComeFirst) {
  Bed::Start({.scene = "Main"});
  LevelConfig level;
  level.pathInfos.resize(1);
  // Three styles that LessonCheck sees for the first time with level 3. Two of them must be named
  // below; Red is there as the one that needs no lesson.
  level.pathInfos[0].fixedBalls = {{BallStyle::Ghost, BallStyle::Ghost}, {BallStyle::Arrow, BallStyle::Arrow}, {BallStyle::Red}};
  // Set here so that the expectations don't hang on the real settings. Level 6, at which Hammer is
  // unlocked, must be named below; level 5 with ColorBomb must not.
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::ColorBomb, 5);
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::Hammer, 6);
  LessonCheck lessons;
  lessons.See(3, level);
  std::string all;
  // One line for each fault, which lets the last check count the faults by their line ends.
  for (const ContentFault& fault : lessons.Compare()) all += fault.ToText() + "\n";
  EXPECT_NE(all.find(": Ghost comes first with level 3"), all.npos) << all;
  EXPECT_NE(all.find("nothing teaches Arrow"), all.npos) << all;
  EXPECT_NE(all.find("level 6 teaches"), all.npos) << all;
  // Exactly three faults: Ghost, Arrow and level 6. A fourth would mean that something is told of
  // Red or ColorBomb as well. The whole text is printed on failure, since the number alone doesn't
  // show which one is too many.
  EXPECT_EQ(std::ranges::count(all, '\n'), 3) << all;
}

// Home has only so much room.
TEST(ContentCheck, DaysWithTooManyButtonsAreNamed) {
  fs::path copy = CopyOfContent(), calendar = copy / "events.json";
  // The file must be read before the next statement, as opening an ofstream empties it.
  std::string text = home::ReadFile(calendar);
  // Group 1 is everything up to the days, and group 2, inside it, only the kind. regex_replace
  // changes every match, so all the entries of both kinds get the same days and their buttons come
  // together. An entry is found only if "days" follows directly after "type". The stream is a
  // temporary object: it is closed at the end of the statement, before the content is checked.
  std::ofstream(calendar) << std::regex_replace(text, std::regex("(\"type\": \"(ChestChase|ComboPack)\", \"days\": )\"[^\"]*\""),
                                                "$1\"28/0@0\"");
  std::vector<ContentFault> faults = CheckContent(copy);
  ASSERT_FALSE(faults.empty());
  // No other fault may turn up, so this test also needs the content to be right in everything but
  // the crowded days.
  for (const ContentFault& fault : faults) EXPECT_NE(fault.text.find("and room for 16"), std::string::npos) << fault.ToText();
}

// The server refuses the whole table then, so nothing else is told of it.
TEST(ContentCheck, AnEmptyCellInTheRulesOfOffersIsNamed) {
  fs::path copy = CopyOfContent(), table = copy / "liveops/data/GOfferSettings.csv";
  std::string text = home::ReadFile(table);
  // Empties the cell after the closing date in rows that begin with 2: "2099-12-31,7200" becomes
  // "2099-12-31,". The comma stays, so the row keeps its number of cells and only the value is
  // missing. A point in the pattern doesn't match a line end, so the date must stand in the same
  // row.
  std::ofstream(table) << std::regex_replace(text, std::regex("(\n2,.*2099-12-31),\\d+"), "$1,");
  auto none = [](const std::string&) { return size_t(0); };
  // Only the table of offers is checked here, with what it refers to handed in: one line with the
  // id "2_RemoveAds", as the offer in the changed row needs it, and a function that answers 0 to
  // every question.
  std::vector<ContentFault> faults = CheckOffers(copy, {{{"id", "2_RemoveAds"}}}, none);
  ASSERT_EQ(faults.size(), 1u);
  // The changed row is the third line of the file. A row put in above it moves this number.
  EXPECT_EQ(faults[0].line, 3u);
  EXPECT_TRUE(faults[0].text.starts_with("Duration is \"\"; a whole number")) << faults[0].text;
}

// Makes all the slips first, then checks the content a single time, and at last looks for each
// slip among the faults by its place. A check after every slip would read the whole content again
// for each row of the table.
TEST(ContentCheck, SlipsAreNamedWithTheirLine) {
  fs::path copy = CopyOfContent();
  // The slips under assets/ change files in these three folders. A slip in another folder of the
  // assets needs that folder in this list.
  LinkAssets(copy / "assets", {"Configs", "Services", "Texts"});
  // From here on Resources reads the assets of the copy, so that the check sees the slips made in
  // them.
  Resources::Open(copy / "assets");
  std::vector<std::string> places;
  for (const Slip& slip : SLIPS) {
    // Read anew for each slip, because an earlier one may have changed the same file.
    std::string text = home::ReadFile(copy / slip.file);
    // "#" becomes a pattern for digits and points, so it matches 5 as well as 0.75, but no minus
    // sign: patterns for numbers that may be negative say "-?#". A "#" can't be meant literally in
    // `from`.
    std::regex from(std::regex_replace(slip.from, std::regex("#"), "[\\d.]+"));
    std::smatch found;
    // Fails when the content has changed so much that a pattern finds nothing. The slip must then
    // be fitted to the new text, or it would test nothing.
    ASSERT_TRUE(std::regex_search(text, found, from)) << slip.file << ": " << slip.from;
    long line = std::count(text.begin(), text.begin() + found.position(), '\n') + 1 + (slip.from[0] == '\n');
    std::string file = slip.file;
    places.push_back((file.starts_with("assets/") ? "" : "server/content/") + file + ":" +
                     (slip.isOfFile ? "" : std::to_string(line) + ":"));
    // Only the first match is replaced, the rest of the file is written back as it was. `found`
    // points into `text`, which therefore must stay unchanged until this is done.
    std::ofstream(copy / slip.file) << found.prefix() << found.format(slip.to) << found.suffix();
  }
  Resources::CheckFiles();  // tests before this one may have read them
  std::string all;
  for (const ContentFault& fault : CheckContent(copy)) all += fault.ToText() + "\n";
  // Leaves the copy, so that tests after this one don't read its slips. The comparison below only
  // needs the collected text.
  Resources::Open();
  Resources::CheckFiles();
  for (size_t i = 0; i < std::size(SLIPS); i++) {
    const char* told = SLIPS[i].told;
    bool isTold = false;
    // Goes through all the faults at this place, as several slips can share a line, like the two
    // of "RAINBOW". The text is sought only up to the end of the fault's own line, so the words of
    // a neighbouring fault don't count.
    for (size_t at = 0; (at = all.find(places[i], at)) != all.npos; at++)
      isTold |= !told || all.substr(at, all.find('\n', at) - at).find(told) != all.npos;
    EXPECT_EQ(isTold, told != nullptr) << places[i] << " " << SLIPS[i].to << " → " << (told ? told : "nothing");
  }
  // One slip above gives a DiscountPack its tables within a segment. Its misspelt name must be
  // told, but not that the event itself has no tables.
  EXPECT_EQ(all.find("DiscountPack lacks"), all.npos) << "with segments it needs no tables of its own";
  // The expectations name only what they missed; the full list shows what was said instead.
  if (HasFailure()) std::puts(all.c_str());
}
