// Films come from outside: one that is whole is shown, all others give way to the picture.
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Text.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "services/promo/APromoManager.h"
#include "support/Apart.h"
#include "support/Bed.h"
#include "support/TestServer.h"

static void Cut(std::string& film) { film.resize(film.size() * 2 / 3); }
static void Scramble(std::string& film) {
  for (size_t i = film.size() / 2; i < film.size(); i += 997) film[i] = char(film[i] ^ 0x5a);
}

// The width of what is shown while no video is ready; 0 for nothing.
static int Shown() {
  BaseMenu::Show("Popup/NotifyAdsPopup");
  Bed::Run(2);
  const Image* image = Bed::Find("NotifyAdsPopup/promo")->Get<Image>();
  return image->Enabled() ? image->sprite->texture->Width() : 0;
}
static constexpr int FILM = 712, PICTURE = 960;

// The game has started, and knows the promotions from its remote settings.
static void WaitForPromotions() {
  Bed::WaitFor("MainMenu", 30);
  Bed::Until([] { return GameRemoteConfig::IsValueUpdated; }, 10, "remote settings");
}

TEST(Promotion, ShowsAFilmThatIsWholeElseThePicture) {
  struct Case {
    const char* name;
    void (*change)(std::string& film);
    int width;
    bool isAlone = false;  // no picture is listed
  } const cases[] = {
      {"whole", [](std::string&) {}, FILM},
      {"cut", &Cut, PICTURE},
      {"scrambled", &Scramble, PICTURE},
      {"nothing", [](std::string& film) { film.clear(); }, PICTURE},
      {"a page of words", [](std::string& film) { film = "<html>Not found</html>"; }, PICTURE},
      {"huge", [](std::string& film) { film.resize(size_t(9) << 20); }, PICTURE},
      {"whole, alone", [](std::string&) {}, FILM, true},
      {"cut, alone", &Cut, 0, true},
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
      WaitForPromotions();
      if (each.isAlone)
        APromoManager::I->OnReceivePromoData(
            R"([{"location": "no_video", "videoUrl": "PipsGarden.mp4", "promoUrl": "game:com.rollix.garden"}])");
      Bed::Until([] { return APromoManager::I->IsDataReady("no_video") && !BaseMenu::IsShow("Loading"); }, 30, "a promotion");
      return std::to_string(Shown());
    });
  for (size_t i = 0; i < runs.size(); i++) EXPECT_EQ(runs[i].Result(), std::to_string(cases[i].width)) << cases[i].name;
}

// The game is killed while it comes; at the next start the network goes away in the middle of it.
TEST(Promotion, AFilmThatWasCutOffComesAtALaterStart) {
  std::string data = Bed::NewDataFolder(), all;
  for (const char* end : {"killed", "offline", "left alone"})
    all += Apart([&]() -> std::string {
      TestServer home;
      home.Next("/config_data/GameData/CrossPromotion/PipsGarden.mp4", {.delay = *end == 'l' ? 0.0f : 15.0f});
      Bed::Start({.scene = "Main", .data = data, .network = home.Network()});
      WaitForPromotions();
      if (*end == 'k') Apart::EndNow("");
      if (*end == 'o') Http::SetOffline(true);
      Bed::Run(5);
      std::string seen = std::to_string(Shown());
      Http::SetOffline(false);
      Bed::Run(5);
      return Text::Format("{0} {1}, ", seen, Shown());
    }).Result();
  EXPECT_EQ(all, "0 960, 712 960, ");  // the picture alone; the film, and then the picture
}
