#include "server/ServerFixture.h"

// Whatever comes, the answer is one that the game can live with: it would shut all online features after HTTP errors.
TEST_F(HomeServerTest, NoInputMakesItFail) {
  Device guest = NewGuest("Ada");
  for (std::string body : {"", "{", "[]", "null", "{\"username\":{}}", "{\"totalStar\":1e99}", "{\"giftIds\":7}", "{\"code\":[1]}",
                           "{\"levelMax\":-1}", "\xff\xfe"}) {
    for (const char* call :
         {"POST /api/user/postUser", "POST /userData", "DELETE /api/user/gift", "POST /giftcode/apply",
          "POST /user-guest/authenticate", "GET /api/user/levelScores?level=99999999999999999999",
          "GET /api/leaderboards/getLocalRankings?limit=-5&skip=%zz&&=&", "GET /userData?accessToken=' OR 1=1 --"}) {
      std::string line = call;
      HomeServer::Reply reply = server.Handle(
          {line.substr(0, line.find(' ')), line.substr(line.find(' ') + 1), body, guest.token, ""});
      EXPECT_EQ(reply.http, 200) << call << body;
      EXPECT_TRUE(json::parse(reply.body)["statusCode"] != 1) << call << body << reply.body;
    }
  }
  EXPECT_EQ(Call(guest, "POST", "/userData", json::parse(std::string(15, '[') + std::string(15, ']')))["statusCode"], 4);
  std::string deep = "{\"a\":" + std::string(100000, '[') + std::string(100000, ']') + "}";
  EXPECT_EQ(json::parse(server.Handle({"POST", "/userData", deep, guest.token, ""}).body)["statusCode"], 4);
}
