// Slips as a designer in a hurry makes them: each is named with its line, and what would fit.
#include "support/ContentCheck.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/data/Resources.h"
#include "support/Bed.h"

namespace fs = std::filesystem;

namespace {
struct Slip {
  const char *file, *from, *to;
  const char* told;  // a part of what is said
  bool isOfFile = false;  // it is told of the whole file, not of its line
};

std::string ReadFile(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

const Slip SLIPS[] = {
    // The calendar
    {"events.json", "\"yearly\": \"12-29/01-05\"", "\"yearly\": \"29-12/05-01\"", "month and day"},
    {"events.json", "7/28@8", "7 days", "5/23@9"},
    {"events.json", "\"type\": \"TopRacer\"", "\"type\": \"TopRacr\"", "names no level for the kind TopRacr"},
    {"events.json", "\"ConfigURL\": \"ladder\"", "\"ConfigURL\": \"laddr\"", "there is no tables/laddr.csv"},
    {"events.json", "{\"ConfigURL\": \"items\"}", "{\"ConfigUrl\": \"items\"}", "perhaps \"ConfigURL\""},
    {"events.json", "\"QuestName\": \"Green\"", "\"QuestName\": \"Grren\"", "QuestName can't be \"Grren\""},
    {"events.json", "\"packageName\": \"Starter Bundle\"", "\"packageName\": \"Starter Bundel\"", "perhaps \"Starter Bundle\""},
    {"events.json", "\"WaitNextTime\"", "\"WaitNextTme\"", "perhaps \"WaitNextTime\""},
    {"events.json", "\"Unlock_Level_Quest\": 33", "\"Unlock_Level_Quest\": -33", "it is a level"},
    {"events.json", "\"id\": \"teamgift\", ", "\"id\": \"teamgift\", \"sever\": true, ", "perhaps \"server\""},
    {"liveops/data/GOfferSettings.csv", "2,RemoveAds,RemoveAds", "2,RemoveAd,RemoveAds", "no line with the id \"2_RemoveAd\""},
    {"liveops/data/GOfferSettings.csv", "1,HardLevel,HardLevel,x,2024-01-01", "1,HardLevel,HardLevel,x,01.01.2024", "is no date"},
    // Tables
    {"tables/pinatas.csv", "5,0.25,Coin,50", "5,0.25,Coin,-5000", "can't be below 0"},
    {"tables/endless.csv", ",IAP,Endless 1,", ",IPA,Endless 1,", "\"IPA\" doesn't fit payType: Free, Ads, IAP"},
    {"tables/endless.csv", ",IAP,Endless 2,", ",Free,Endless 2,", "gives away \"Endless 2\""},
    {"tables/chase_rewards.csv", "0,Bomb,1", "0,Bmob,1", "\"Bmob\" doesn't fit rewardType"},
    {"tables/bonus.csv", "milestone,", "mile stone,", "nobody reads the column \"mile stone\""},
    {"tables/festival.csv", "2,35,", "3,35,", "here it must be 2"},
    {"tables/festival.csv", "4,60,Coin,70", "4,60,Coin,0", "gives nothing"},
    {"tables/pass_chests.csv", "Hammer;TNT,3;2", "Hammer;TNT,3", "2 kinds, 1 amounts"},
    {"tables/combo.csv", "Combo Pack 2,", "Combo Pack Two,", "the store has no pack \"Combo Pack Two\""},
    {"tables/contest_rewards.csv", "2-2,", "3-2,", "it must begin with 2"},
    {"tables/league.csv", "Stone,24,0-100,46", "Stone,24,0-100,64", "118 percent"},
    {"tables/spin.csv", "\n2,", "\n,", "the table ends with the first row whose first cell is empty"},
    {"tables/combo.csv", "Combo Pack 1,Coin,1500", "Combo Pack 1,Coin,150000", "warning"},
    // The rest
    {"codes.json", "\"Hammer\"", "\"Hamer\"", "no reward is called hamer"},
    {"tables/teamchest.csv", "chestLevel,finishScore", "chestLevel;finishScore", "save the table with commas"},
    {"files/challenge/Level 4.json",
     "\"levelTargetInfos\": [{\"type\": ", "\"levelTargetInfos\": [{\"type\": 2, \"value\": ", "no boss to beat", true},
    {"files/config_data/GameData/CrossPromotion/PipsGarden.mp4", "moov", "move", "no MP4 file", true},
    {"files/challenge/Level 3.json", "\"starScore\"", "\"starScores\"", "starScores"},
};
}  // namespace

TEST(ContentCheck, SlipsAreNamedWithTheirLine) {
  fs::path own = fs::read_symlink("/proc/self/exe").parent_path() / "server/content", copy = Bed::NewDataFolder() + "/content";
  fs::copy(fs::canonical(own), copy, fs::copy_options::recursive);
  std::vector<std::string> places;
  for (const Slip& slip : SLIPS) {
    std::string text = ReadFile(copy / slip.file);
    size_t at = text.find(slip.from);
    ASSERT_NE(at, text.npos) << slip.file << ": " << slip.from;
    long line = std::count(text.begin(), text.begin() + long(at) + (slip.from[0] == '\n'), '\n') + 1;
    places.push_back("server/content/" + std::string(slip.file) + ":" + (slip.isOfFile ? "" : std::to_string(line) + ":"));
    std::ofstream(copy / slip.file) << text.replace(at, std::string(slip.from).size(), slip.to);
  }
  std::string all;
  for (const ContentFault& fault : CheckContent(copy)) all += fault.ToText() + "\n";
  for (size_t i = 0; i < std::size(SLIPS); i++) {
    bool isTold = false;
    for (size_t at = 0; (at = all.find(places[i], at)) != all.npos; at++)
      isTold |= all.substr(at, all.find('\n', at) - at).find(SLIPS[i].told) != all.npos;
    EXPECT_TRUE(isTold) << places[i] << " " << SLIPS[i].to << " → " << SLIPS[i].told;
  }
  if (HasFailure()) std::puts(all.c_str());
}
