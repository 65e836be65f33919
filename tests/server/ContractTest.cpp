// Both sides have written the names of all members by themselves; here they meet.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/core/DateTime.h"
#include "engine/pictures/Texture.h"
#include "framework/core/ZipCompressor.h"
#include "liveops/calendar/DynamicEventData.h"
#include "liveops/rules/DynamicLiveOpsInfo.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "player/GameData.h"
#include "services/messages/AccountRecords.h"
#include "services/messages/GiftRecords.h"
#include "services/messages/ProfileRecords.h"
#include "services/messages/RankingRecords.h"
#include "services/messages/TeamChestRecords.h"
#include "services/messages/TeamRecords.h"
#include "support/TestServer.h"

// What the record expects and the reply lacks, or has in another kind.
static void Compare(const ValueType& type, const json& value, const std::string& path, std::vector<std::string>& faults) {
  // Faults are collected instead of ending the comparison, so one run shows all of them. The value
  // is cut to 60 characters, as it may be a whole list.
  auto expect = [&](bool fits) {
    if (!fits) faults.push_back(path + ": " + value.dump().substr(0, 60));
  };
  switch (type.kind) {
    case eKind::Bool: return expect(value.is_boolean());
    case eKind::Int:
    case eKind::Unsigned:
    // Enums must travel as whole numbers; the name of a value would be a fault.
    case eKind::Enum: return expect(value.is_number_integer());
    // Whole numbers pass here as well, since JSON may write 1.0 as 1.
    case eKind::Float: return expect(value.is_number());
    case eKind::Text: return expect(value.is_string());
    case eKind::Optional:
    // The wrapper itself is not looked at, so null is a fault for most items, even in an optional
    // field.
    case eKind::Shared: return Compare(*type.item, value, path, faults);
    case eKind::List:
      expect(value.is_array());
      // The first element speaks for the whole list, and an empty list passes unchecked. The test
      // therefore has to see to it that lists have something in them.
      if (!value.empty() && value.is_array()) Compare(*type.item, value[0], path + "[]", faults);
      return;
    case eKind::Record: {
      expect(value.is_object());
      // These are compared with the member's name in the game, not with its name in JSON, and they
      // may be absent from a reply.
      static const std::vector<std::string> OWN = {"CurInfo",           "fromWeeklyLoopDate", "toWeeklyLoopDate",
                                                   "fromDailyLoopDate", "toDailyLoopDate",    "ForceIdTimeMode"};
      static const std::vector<std::string> BASE = {"statusCode", "message", "error", "attributes"};  // of the whole reply alone
      for (const FieldInfo& field : type.record().fields) {
        if (std::find(OWN.begin(), OWN.end(), field.name) != OWN.end()) continue;
        // The path is empty at the outermost record alone, so "message" is required there and
        // skipped in the records inside.
        if (!path.empty() && std::find(BASE.begin(), BASE.end(), field.name) != BASE.end()) continue;
        // Asking first is necessary, as reading an absent key of a const json is undefined. On
        // something that is no object, contains is false, so its fields are named as missing too.
        // Paths grow as in ".data[].userid".
        if (!value.contains(field.json)) faults.push_back(path + "." + field.json + " is missing");
        else Compare(*field.type, value[field.json], path + "." + field.json, faults);
      }
      return;
    }
    default: return;
  }
}

TEST(Contract, EveryReplyHasWhatTheGameReads) {
  int64_t now = DateTime(2026, 11, 16, 12).Seconds();
  TestServer server({.clock = [&] { return now; }});
  std::string token;
  // The token is captured by reference: the first call goes out without one, and all calls after
  // the assignment below go out as the guest.
  auto call = [&](const std::string& method, const std::string& target, const json& body = json::object()) {
    return json::parse(server.Handle({method, target, body.dump(), token, ""}).body);
  };
  token = call("POST", "/user-guest/create")["data"]["accessToken"];
  // A name, a level, stars and a gift code give the replies something to show.
  call("POST", "/api/user/postUser", {{"username", "Ada"}, {"levelMax", 30}, {"totalStar", 80}});
  call("POST", "/giftcode/apply", {{"code", "PIPSGIFT"}});
  std::string social = call(
      "POST", "/user-gg/create",
      {{"idToken", call("POST", "/home/signin", {{"account", "ada"}, {"word", "secret"}})["idToken"]}})["data"]["accessToken"];

  // The calls run from top to bottom for the same player, so their order counts: the team is
  // joined before the calls for the chat's token and the team chest.
  struct {
    const char *method, *target;
    json body;
    const ValueType& record;
  } calls[] = {
      {"POST", "/user-guest/create", {}, TypeOf<ProfileAuthenData>()},
      {"GET", "/info/gamestate?ver=1", {}, TypeOf<ServerStatusData>()},
      {"GET", "/convert/ip", {}, TypeOf<CountryInfo>()},
      {"GET", "/api/user", {}, TypeOf<ProfileData>()},
      {"POST", "/api/user/postUser", {{"username", "Ada"}}, TypeOf<ResponsePostUser>()},
      {"POST", "/api/leaderboards/postScore", {{"levelMax", 30}}, TypeOf<ResponsePostScore>()},
      {"GET", "/api/leaderboards/info?eventName=leaderboard_player", {}, TypeOf<OnlineEventData>()},
      {"GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&limit=100", {}, TypeOf<RankingPlayerData>()},
      {"GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_team&limit=100", {}, TypeOf<RankingTeamData>()},
      {"GET", "/api/leaderboards/historyFrames", {}, TypeOf<OnlineHallOfFameData>()},
      {"GET", "/api/user/levelScores?level=3", {}, TypeOf<LevelScoresResponse>()},
      // Refused? Then server/content/state.json doesn't know this version of the game's saves.
      {"POST",
       "/usercheat",
       {{"name", "version_update_gift_" + std::to_string(GameData::SAVE_GAME_VERSION)}},
       TypeOf<ServerResponseData>()},
      {"GET", "/api/user/gift", {}, TypeOf<OnlineGiftData>()},
      {"GET", "/api/team/find?opt=1&limit=100", {}, TypeOf<TeamFindData>()},
      {"POST", "/api/team/join", {{"teamid", "team-1"}}, TypeOf<MyTeamFullInfoData>()},
      {"GET", "/api/team/info?teamid=team-2", {}, TypeOf<TeamFullInfoData>()},
      {"GET", "/api/gametoken", {}, TypeOf<GameTokenResponse>()},
      {"GET", "/api/team/chestInfo?id=x", {}, TypeOf<ConfigEventTeamChestRecord>()},
      {"GET", "/api/team/chestGift", {}, TypeOf<ConfigEventTeamChestGiftCode>()},
      {"GET", "/event/leaderboard?lbname=chestleague_myteam", {}, TypeOf<ConfigTeamChestLeagueMyTeamRecord>()},
      {"GET", "/event/leaderboard?lbname=chestleague_ranking", {}, TypeOf<ConfigTeamChestLeagueRankingRecord>()},
      {"GET", "/eventlist", {}, TypeOf<DynamicEventData>()},
      {"GET", "/liveops/list", {}, TypeOf<DynamicLiveOpsData>()},
  };
  for (const auto& each : calls) {
    // An entry written as {} holds null, which is sent as an empty object.
    json reply = call(each.method, each.target, each.body.is_null() ? json::object() : each.body);
    // A refused call is reported, and its reply is still compared, as are the calls after it.
    EXPECT_EQ(reply["statusCode"], 0) << each.target;
    std::vector<std::string> faults;
    Compare(each.record, reply, "", faults);
    for (const std::string& fault : faults) ADD_FAILURE() << each.target << " " << fault;
  }
}

// A player's habits lead to a segment, by rules that the server packs at that moment.
TEST(Contract, TheGameUnderstandsTheServersRules) {
  TestServer server;
  // The archive is unpacked in memory, and the game's own reader gets its files by name.
  Map<std::string, std::string> files = ZipCompressor::DecompressBuffer(server.Handle({"GET", "/liveops.zip"}).body);
  LiveOpsAPIsImpl rules;
  rules.SetData(files);
  // Without the rules the segments below would mean nothing, so the test ends here if they aren't
  // ready.
  ASSERT_TRUE(rules.IsProfileReady());
  EXPECT_EQ(rules.GetOfferSettings().size(), 4u);
  struct {
    // Without a purchase the days decide: 1 gives New, 30 gives Ads. The player of two days is a
    // New_Payer in spite of 9000 cents a month. After 90 days, 100, 800 and 7000 cents with 2, 7
    // and 40 purchases give Light, Middle and Super. The minutes alone differ for the activity: 5,
    // 12, 40 and 75 lead from Light_User to Super_User.
    int days, purchases, centsPerMonth, minutes;
    const char *payment, *activity;
  } players[] = {{1, 0, 0, 5, "New", "Light_User"},
                 {30, 0, 0, 12, "Ads", "Middle_User"},
                 {2, 1, 9000, 40, "New_Payer", "Heavy_User"},
                 {90, 2, 100, 0, "Light_Payer", "Light_User"},
                 {90, 7, 800, 0, "Middle_Payer", "Light_User"},
                 {90, 40, 7000, 75, "Super_Payer", "Super_User"}};
  for (const auto& each : players) {
    // The same rules serve one player after the other, so all four values are set anew each time;
    // one left out would keep the last player's number.
    rules.SetProfile(GProfileInt32Keys::Pay_TotalDay, each.days);
    rules.SetProfile(GProfileInt32Keys::Pay_PurchaseTime, each.purchases);
    rules.SetProfile(GProfileInt32Keys::Pay_PayPerMonth, each.centsPerMonth);
    rules.SetProfile(GProfileInt32Keys::Act_AvgTime, each.minutes);
    EXPECT_EQ(rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT), each.payment);
    EXPECT_EQ(rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY), each.activity);
  }
}

// On Linux this link leads to the running program, so the assets are found beside it, from
// whatever folder the tests are started. It is read before main begins.
static const std::string ASSETS = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";

TEST(Contract, ServedPagesFitTheirDescription) {
  TestServer server;
  json atlases = json::parse(std::ifstream(ASSETS + "/DLC/Atlases.json"))["Items"];
  // An empty list would let the loops below pass without checking anything.
  ASSERT_GE(atlases.size(), 4u);
  for (const json& atlas : atlases) {
    std::string name = atlas["name"];
    for (const json& page : atlas["textures"]) {
      // The address of a page is made of the atlas's name and the page's md5, both taken from the
      // description.
      HomeServer::Reply reply = server.Handle(
          {"GET", "/config_data/GameData/DLC/Atlas/" + name + "/" + page["md5"].get<std::string>() + ".byte"});
      // The size comes from the description and the bytes from the server, so the two must agree
      // for a texture to come out.
      EXPECT_TRUE(Texture::FromAstc(reply.body, page["size"]["x"], page["size"]["y"])) << name;
    }
    json sprites = json::parse(std::ifstream(ASSETS + "/DLC/" + name + ".json"))["Items"];
    EXPECT_FALSE(sprites.empty());
    for (const json& sprite : sprites) {
      // A sprite gives its page as an index into the atlas's textures; at throws for one that
      // isn't there, which fails the test instead of reading past the end.
      const json &rect = sprite["rect"], &page = atlas["textures"].at(sprite["page"].get<size_t>())["size"];
      // The edges may touch: on a page 128 wide, a sprite at 100 may be 28 wide, but not 29. The
      // same goes for the height.
      EXPECT_LE(int(rect["x"]) + int(rect["width"]), int(page["x"])) << sprite;
      EXPECT_LE(int(rect["y"]) + int(rect["height"]), int(page["y"])) << sprite;
    }
  }
}
