#include "server/ServerFixture.h"

TEST_F(HomeServerTest, CodesGiveOnce) {
  Device guest = NewGuest("Ada");
  json body = {{"code", "welcome"}, {"pass", ""}, {"gameVer", "1.0"}, {"deviceId", "phone"}};
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 0);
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
  EXPECT_EQ(mail()[0], before[0]);
  now -= 400 * 86400;
  Device other = NewGuest("Ben", 60, 20);
  Call(other, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
  now += 400 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);

  // Nor does a year without a word.
  now += 500 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);
  EXPECT_EQ(mail()[0], before[0]);
}
