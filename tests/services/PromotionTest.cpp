// Films come from outside: one that is whole is shown, all others give way to the picture.
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseMenu.h"
#include "services/promo/APromoManager.h"
#include "support/Apart.h"
#include "support/Bed.h"
#include "support/TestServer.h"

static void Scramble(std::string& film) {
  for (size_t i = film.size() / 2; i < film.size(); i += 997) film[i] = char(film[i] ^ 0x5a);
}

TEST(Promotion, ShowsAFilmThatIsWholeElseThePicture) {
  constexpr int FILM = 712, PICTURE = 960;  // their widths
  struct Case {
    const char* name;
    void (*change)(std::string& film);
    int width;
  } const cases[] = {
      {"whole", [](std::string&) {}, FILM},
      {"cut", [](std::string& film) { film.resize(film.size() * 2 / 3); }, PICTURE},
      {"scrambled", &Scramble, PICTURE},
      {"nothing", [](std::string& film) { film.clear(); }, PICTURE},
      {"a page of words", [](std::string& film) { film = "<html>Not found</html>"; }, PICTURE},
      {"huge", [](std::string& film) { film.resize(size_t(9) << 20); }, PICTURE},
  };
  std::vector<Apart> runs;
  for (const Case& each : cases)
    runs.emplace_back([&]() -> std::string {
      TestServer home;
      Bed::Start({.scene = "Main", .network = [&each, server = home.Network()](const HttpRequest& request) {
        HttpReply reply = server(request);
        if (request.address.ends_with(".mp4")) each.change(reply.body);
        return reply;
      }});
      Bed::WaitFor("MainMenu", 30);
      Bed::Until([] { return APromoManager::I->IsDataReady("no_video") && !BaseMenu::IsShow("Loading"); }, 30, "a promotion");
      BaseMenu::Show("Popup/NotifyAdsPopup");
      Bed::Run(2);
      return std::to_string(Bed::Find("NotifyAdsPopup/promo")->Get<Image>()->sprite->texture->Width());
    });
  for (size_t i = 0; i < runs.size(); i++) EXPECT_EQ(runs[i].Result(), std::to_string(cases[i].width)) << cases[i].name;
}
