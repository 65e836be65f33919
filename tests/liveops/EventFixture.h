// EventFixture.h: a player whose server schedules events.
#pragma once
#include <filesystem>

#include "cards/CollectionManager.h"
#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "engine/scene/Scene.h"
#include "events/pinatas/EventPinatasManager.h"
#include "liveops/calendar/DynamicEventData.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/AdsTrackingData.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "player/PlayerFixture.h"
#include "services/server/InternetChecker.h"
#include "services/server/TimeOnline.h"
#include "services/store/EvaluateUserManager.h"

// Plays the server and the player for the event managers, so that a test can go from a list of
// events to claimed gifts. `list` and `files` are what the server has; the fake network reads them
// at each request, so a change counts from the next fetch on. A test fills them, calls Start, then
// SignIn, which fetches the list, and then WinLevels. StartAgain saves and begins anew from the
// save, signed out. `now` goes out with the list as the server's time and doesn't move by itself.
struct EventPlayer : Player {
  static constexpr int64_t DAY = DateTime::SECONDS_PER_DAY;
  int64_t now = DateTime(2025, 3, 12, 10).Seconds();
  DynamicEventData list;
  Map<std::string, std::string> files;    // by the end of their address
  std::vector<std::string> asked;
  int refusals = 0;  // so many requests for files fail
  double wait = 0;   // seconds, until a file comes

  EventPlayer() {
    Http::SetFake([this](const HttpRequest& request) {
      asked.push_back(request.address);
      HttpReply reply{eHttpEnd::Reply, 404};
      if (request.address.find("/eventlist") != std::string::npos) {
        list.serverTime = now;
        reply = {eHttpEnd::Reply, 200, Json::Write(list)};
      }
      for (const auto& [name, text] : files) {
        // A refusal is used up by a request that matches a file, not by one for the list. With 2
        // refusals the first two matching requests keep the 404 and the third gets the text.
        if (!request.address.ends_with(name) || refusals-- > 0) continue;
        reply = {eHttpEnd::Reply, 200, text};
        // The lambda takes its copy of the reply before `later` is set, so what comes at last
        // carries no second wait.
        if (wait > 0)
          reply.later = [reply, due = Clock::RealTime() + wait] {
            return Clock::RealTime() < due ? std::nullopt : std::optional(reply);
          };
      }
      return reply;
    });
    files.Set("pinatas.csv",
              "requireToken,hookPoint,rewardType,amount,addType\n\n2,0.5,Coin,50,Item\n4,1,Coin,70,Item\n4,1,Bomb,1,Item\n");
  }

  // The server's real tables, for `https://files/NAME.csv`.
  static std::string Table(const std::string& name) {
    return Files::Read(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content/tables" / (name + ".csv"))
        .value();
  }
  void ServeTables(std::initializer_list<std::string> names) {
    for (const std::string& name : names) files.Set(name + ".csv", Table(name));
  }

  void Start(int level = 80) {
    Run();
    Object* services = Object::Create("Services");
    services->Add<InternetChecker>();
    services->Add<AuthenManager>();
    services->Add<AdsTrackingData>();
    CollectionManager::I->RegisterSaveData();
    OnlineManager::I->RegisterSaveData();
    DynamicEventManager::I->RegisterAllEventList();
    LiveOpsTrackingManager::I->RegisterSaveData();
    OnlineManager::I->RegisterSaveData();
    EvaluateUserManager::I->RegisterSaveData();
    SaveGameManager::I->Load();
    // A level that is already there stays, so StartAgain, which passes no level, doesn't lift a
    // player of level 12 to 80.
    if (GameData::I->MaxLevelPlayed() == 0) GameData::I->SetMaxLevelPlayed(level);
    DynamicEventManager::I->UpdateDynamicEventFromSave();
  }
  void SignIn() {
    AuthenManager::SetGameAccessToken(eUserAuthenType::Guest, "token");
    DynamicEventManager::I->UpdateDynamicEvent();
    Bed::Run(1);
  }
  void StartAgain() {
    Save();
    Scene::CloseAll();
    AuthenManager::ClearGameAccessTokens();
    Start();
    Bed::Run(1);
  }

  // An event of this kind, on for so many days from today's midnight.
  DynamicEventInfo& Schedule(const std::string& id, const std::string& type, int days, DynamicEventKeys keys = {}) {
    // The reference points into the list and may dangle once another event is scheduled.
    DynamicEventInfo& info = list.data.emplace_back();
    info.id = id;
    info.type = type;
    info.status = "active";
    info.ver = 1;
    info.fromDate = now / DAY * DAY;
    // The last second is part of the event: 2 days from 12 March 00:00 end on 13 March at
    // 23:59:59.
    info.toDate = info.fromDate + days * DAY - 1;
    info.systemInfo.timeOpt = 1;
    info.info = std::move(keys);
    return info;
  }
  DynamicEventInfo& SchedulePinatas(const std::string& id, int days) {
    return Schedule(id, "Pinatas", days, {{{"ConfigURL", "https://files/pinatas.csv"}}});
  }
  static EventPinatasManager& Pinatas() { return *EventPinatasManager::I; }
  void WinLevels(int count) {
    for (int i = 0; i < count; i++) {
      for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent())
        if (event->CountsWins()) event->OnLevelWon(true);
      GameData::I->SetMaxLevelPlayed(GameData::I->MaxLevelPlayed() + 1);
    }
  }
};
