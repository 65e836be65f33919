/*
 * Plays guests against the server to check which gifts reach a mailbox, how often, and how long
 * they are remembered. Most tests go through calls: a code or a notice of an update puts a gift
 * in, GET /api/user/gift lists the mailbox, and DELETE claims from it. They share the fixture's
 * server and move its clock `now`, so the order of the steps is the story. The last test runs on
 * the real clock with a server of its own, and writes rows straight into that server's database.
 */
#include "database/Database.h"
#include "server/ServerFixture.h"

TEST_F(HomeServerTest, CodesGiveOnce) {
  Device guest = NewGuest("Ada");
  json body = {{"code", "welcome"}, {"pass", ""}, {"gameVer", "1.0"}, {"deviceId", "phone"}};
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 0);
  // 11 answers a code that this progress has used already; 4, further down, answers one that
  // doesn't exist.
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 11);
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 1u);
  Device next = NewGuest("Eva");  // also on the same device. A progress that both go on with knows it by its name
  EXPECT_EQ(Call(next, "POST", "/giftcode/apply", body)["statusCode"], 0);
  EXPECT_EQ(Call(next, "GET", "/api/user/gift")["data"][0]["giftId"], gifts[0]["giftId"]);
  // The player claims the gift, and then leaves that progress for the account's, which hasn't had it.
  Device phone = NewGuest("Eva");
  json copy = {{"accessToken", Link(phone, "eva")}, {"data", json::object()}};
  Call(phone, "POST", "/userData", copy);
  // The claim comes before the change of progress, so the one gift counted after it must come from
  // applying the code anew.
  Call(next, "DELETE", "/api/user/gift", {{"giftIds", {gifts[0]["giftId"]}}});
  copy["accessToken"] = Link(next, "eva");
  Call(next, "POST", "/userData/resolveRestore", copy);
  EXPECT_EQ(Call(next, "POST", "/giftcode/apply", body)["statusCode"], 0);
  EXPECT_EQ(Call(next, "GET", "/api/user/gift")["data"].size(), 1u);
  body["code"] = "nosuchcode";
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 4);
  // Thanks for an update: once, whichever versions a game names.
  for (const char* version : {"", "_0", "_1", "_3", "_4", "_5", "_99"})
    Call(guest, "POST", "/usercheat", {{"name", std::string("version_update_gift") + version}});
  // Seven names bring one gift. With the unclaimed one from the code, that makes 2.
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 2u);
}

// Its account's last progress was thanked, and is gone.
TEST_F(HomeServerTest, AProgressThatTakesAnAccountOverIsThankedForItsUpdate) {
  const json update = {{"name", "version_update_gift_1"}};
  Device phone = NewGuest("Ada"), tablet = NewGuest("Eva");
  json copy = {{"accessToken", Link(phone, "ada")}, {"data", json::object()}, {"stats", json::object()}};
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  Call(phone, "POST", "/usercheat", update);
  json gifts = Call(phone, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 1u);
  // Once this is claimed, the 1 at the end can't be the phone's old gift; it must be the tablet's
  // own.
  Call(phone, "DELETE", "/api/user/gift", {{"giftIds", {gifts[0]["giftId"]}}});
  copy["accessToken"] = Link(tablet, "ada");
  tablet.hash = phone.hash;
  Call(tablet, "POST", "/userData", copy);
  Call(tablet, "POST", "/usercheat", update);
  EXPECT_EQ(Call(tablet, "GET", "/api/user/gift")["data"].size(), 1u);
}

TEST_F(HomeServerTest, AnEveningAYearAheadOrBehindTakesNoMail) {
  Device guest = NewGuest("Ada", 60, 20);
  auto mail = [&] { return Call(guest, "GET", "/api/user/gift")["data"]; };
  Call(guest, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
  json before = mail();
  ASSERT_EQ(before.size(), 1);
  now += 400 * 86400;
  mail();  // others come
  now -= 400 * 86400;
  // Newer mail stands in front, so the oldest gift is the last of the list.
  EXPECT_EQ(mail().back(), before[0]);
  // Ben gets his gift 400 days in the past. When the clock is back, it is older than a year and
  // must still be there.
  now -= 400 * 86400;
  Device other = NewGuest("Ben", 60, 20);
  Call(other, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
  now += 400 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);

  // Nor does a year without a word.
  now += 500 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);
  EXPECT_EQ(mail().back(), before[0]);
}

// Whoever helps a class claims thousands of them in a year.
TEST(HomeServer, ClaimedHelpIsKnownForAMonthAndOtherGiftsForAYear) {
  const std::string store = std::filesystem::temp_directory_path() / ("rollix-help-" + std::to_string(::getpid()));
  {
    HomeServer server({.store = store, .seed = 1});
    const json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    auto look = [&](const char* path) { return json::parse(server.Handle({"GET", path, "", guest["accessToken"], ""}).body); };
    const std::string player = look("/api/user")["userData"]["userid"];
    home::Database database(store);
    home::Transaction change(database);
    constexpr int HELP = 4, MAIL = 11;
    // The time written lies 365 - age days ahead: a gift of 40 days has 325 left of its year. The
    // list takes its type from the first entry, which is why only that one spells out std::tuple.
    for (auto [cause, source, age] :
         {std::tuple("old help", HELP, 40), {"help", HELP, 20}, {"old mail", MAIL, 40}, {"mail", MAIL, 2}})
      change.Run("INSERT INTO gift VALUES(?1, ?2, ?1, ?3, '', ?4, '[]', '[]', 1, 1)", cause, player, source,
                 DateTime::UnixNow() + (365 - age) * 86400);
    change.Commit();
    // Asking for the mailbox is what clears old rows out. Of these four only the help of 40 days
    // goes, being older than a month.
    look("/api/user/gift");
    EXPECT_EQ(json(database.Rows("SELECT cause FROM gift ORDER BY rowid")),
              json::parse(R"([{"cause": "help"}, {"cause": "old mail"}, {"cause": "mail"}])"));

    // However much waits, the newest mail is there.
    home::Transaction more(database);
    for (int i = 0; i < 300; i++)
      more.Run("INSERT INTO gift VALUES(?1, ?2, ?1, ?3, '', ?4, '[]', '[]', 0, 0)", "waiting " + std::to_string(i), player, MAIL,
               DateTime::UnixNow() + 365 * 86400);
    more.Commit();
    EXPECT_EQ(look("/api/user/gift")["data"][0]["giftId"], "waiting 299");
  }
  // The inner block has closed the server and the database by now, so nothing writes to these
  // files any more.
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}
