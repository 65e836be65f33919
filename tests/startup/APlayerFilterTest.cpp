/*
 * Loads a scene with the filter for several pairs of system locale and faked web reply, and checks
 * whether the main scene with its object "game" follows. The locales zh_TW and en_CN or a reply
 * naming CN keep it shut. A reply that can't be understood, or none, lets the game start.
 */
#include "engine/layouts/Scenes.h"
#include "engine/net/Http.h"
#include "startup/APlayerFilter.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"

using StartGate = AssetFolder;

TEST_F(StartGate, KeepsOutOnlyWhoIsRestricted) {
  Put("Scenes/Main.xml", "<Scene><Object name='game'/></Scene>");
  Put("Scenes/Gate.xml", "<Scene><APlayerFilter IPSite='https://where.example/json'/></Scene>");
  struct {
    const char *locale, *reply;
    bool starts;
  } cases[] = {{"zh_TW.UTF-8", "{}", false},
               {"en_CN.UTF-8", "{}", false},
               {"en_US.UTF-8", R"({"country_code":"CN"})", false},
               {"en_US.UTF-8", R"({"country_code":"VN"})", true},
               {"en_US.UTF-8", "<html>", true},
               {"en_US.UTF-8", "", true}};
  Bed::Start();
  for (auto& each : cases) {
    ::setenv("LC_ALL", each.locale, 1);
    Http::SetFake([&](const HttpRequest& request) {
      HttpReply reply;
      // An empty text in the table stands for a request that failed, with status 0.
      reply.end = *each.reply ? eHttpEnd::Reply : eHttpEnd::Failure;
      reply.status = *each.reply ? 200 : 0;
      reply.body = each.reply;
      return reply;
    });
    Scenes::Load("Gate");
    Bed::Run(0.5);
    EXPECT_EQ(Bed::Find("game") != nullptr, each.starts) << each.locale << " " << each.reply;
  }
}
