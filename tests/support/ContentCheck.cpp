// ContentCheck.cpp: starts the server and the game with the designers' files, and runs one check after the other.
#include "support/ContentCheck.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>

#include "World.h"
#include "edited/Content.h"
#include "edited/Files.h"
#include "edited/JsonText.h"
#include "engine/core/DateTime.h"
#include "engine/data/Resources.h"
#include "gifts/Goods.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/ConfigCheck.h"
#include "support/EventCheck.h"
#include "support/GoodsCheck.h"
#include "support/HomeCheck.h"
#include "support/LevelCheck.h"
#include "support/OfferCheck.h"
#include "support/SettingsCheck.h"
#include "support/TestServer.h"
#include "support/TextCheck.h"

namespace fs = std::filesystem;

namespace {
class AllChecks : public FaultFinder {
 public:
  AllChecks(const std::string& content, std::vector<ContentFault>& faults)
      : FaultFinder(faults), content(content), server({.content = content, .assets = Resources::Folder(), .takesMistakes = true}) {}

  void Run() {
    Try("assets", [this] { LookAtMarks(); });
    if (faults.empty()) LookAtAll();
    else Try(ServerFile(""), [this] { LookAtServer(); });  // Without the settings, the game can't start.
  }

 private:
  void LookAtAll() {
    At("assets/Configs");
    SettingsCheck settings(faults);
    Bed::Start({.scene = "Main", .network = Network(), .time = Today()});
    Try(ServerFile(""), [this] { LookAtServer(); });
    Try("assets/Configs", [this] { CheckConfigs(world.value(), faults); });
    Try("assets/Configs", [] { AutoPlayer::WaitForStart(); });  // The game may stop at a fault that was found there.
    Try(SettingsCheck::SETTINGS, [&] { settings.LookAtSettings(world.value()); });
    if (world && world->content.Read("events.json").is_array()) LookAtCalendar();
    Try(ServerFile("codes.json"), [this] { CheckGoods(world.value(), content, faults); });
    Try("assets/Levels", [this] { CheckLevels(content, faults); });
    Try("assets/Texts", [this] { CheckTexts(faults); });
    Try(SettingsCheck::SETTINGS, [&] { settings.LookAtPromotions(world.value(), content); });
  }

  void LookAtCalendar() {
    const CalendarText calendar(content);
    auto lineOf = [&calendar](const std::string& id) { return calendar.LineOfId(id); };
    std::map<std::string, DynamicEventInfo> events;
    Try(ServerFile("events.json"), [&] { CheckEvents(*world, content, calendar, events, faults); });
    Try(ServerFile("events.json"), [&] { Take(CheckHome(world->calendar, events, lineOf)); });
    Try(ServerFile("liveops/data/GOfferSettings.csv"),
        [&] { Take(CheckOffers(content, world->content.Read("events.json"), lineOf)); });
  }

  // Runs one check. If a mistake makes it throw, that is reported as a fault of this file or folder, and the other checks go
  // on.
  void Try(const std::string& file, const std::function<void()>& look) {
    const size_t known = faults.size();
    At(file);
    try {
      look();
    } catch (const std::exception& error) {
      Add(file, 0, std::string("the look at it ended here: ") + error.what());
    }
    if (onContentNews)
      for (size_t i = known; i < faults.size(); i++) onContentNews(faults[i].ToText());
  }

  static std::string Today() { return DateTime(::time(nullptr) * DateTime::SECOND).Format("yyyy-MM-dd") + " 10:00:00"; }

  // Answers the game's requests. It gets all files, but an empty calendar: events are added one by one, to check each by
  // itself.
  std::function<HttpReply(const HttpRequest&)> Network() {
    return [answer = server.Network()](const HttpRequest& request) {
      return request.address.find("/eventlist") == std::string::npos ? answer(request) : HttpReply{eHttpEnd::Reply, 503};
    };
  }

  // ---- Missing commas

  // Checks the files in which everything else is named. With a missing comma in one of them, each of its names would be
  // reported, too.
  void LookAtMarks() {
    for (const char* folder : {"Configs/", "Services/", "Texts/"})
      for (const std::string& name : Resources::Names(folder, ".json")) {
        std::string text = Resources::Read(name, ".json");
        home::JsonText written(text);
        std::string slip = written.slip;
        try {
          const json read = json::parse(text, nullptr, true, true);
        } catch (const json::parse_error& error) {
          if (slip.empty()) slip = error.what();
        }
        if (!slip.empty()) Add("assets/" + name + ".json", size_t(written.slipLine), slip);
      }
  }

  // ---- What the server says while it reads

  void LookAtServer() {
    auto hear = [this](const home::Slip& slip) {
      const bool isSetting = std::string(SettingsCheck::SETTINGS).ends_with("/" + slip.file);
      Add(isSetting ? SettingsCheck::SETTINGS : ServerFile(slip.file), size_t(slip.line),
          slip.problem + (slip.unknown ? WhatFits(*slip.unknown) : ""), slip.isUsed);
    };
    world.emplace(home::Options{.content = content, .clock = &DateTime::UnixNow, .onSlip = hear, .takesMistakes = true, .seed = 1});
    for (const auto& entry : fs::directory_iterator(content))
      if (entry.path().extension() == ".json") world->content.Read(entry.path().filename());
    for (const auto& entry : fs::directory_iterator(content)) {
      std::string name = entry.path().filename();
      if (name.ends_with(".json"))
        for (const auto& [way, line] : home::JsonText(home::ReadFile(entry.path())).doubles)
          Add(ServerFile(name), size_t(line), "\"" + way.substr(way.rfind('/') + 1) + "\" stands twice; only this one counts");
    }
  }

  // The server only reports that a name is unknown. This adds what may have been meant.
  std::string WhatFits(const home::UnknownName& unknown) const {
    std::vector<std::string> names;
    switch (unknown.kind) {
      case home::UnknownName::Reward: names = home::REWARDS; break;
      case home::UnknownName::Event:
        if (Parse<eDynamicEventType>(unknown.name)) return "";  // The kind exists. Only its level is missing.
        names = NamesOfEvents();
        break;
      case home::UnknownName::Table:
        for (const auto& entry : fs::directory_iterator(fs::path(content) / "tables")) names.push_back(entry.path().stem());
    }
    return "; " + Fits(unknown.name, names);
  }

  static std::vector<std::string> NamesOfEvents() {
    std::vector<std::string> names;
    for (const EnumInfo::Member& member : NamesOf(eDynamicEventType()).members) names.push_back(member.name);
    return names;
  }

  const std::string content;
  TestServer server;
  std::optional<home::World> world;  // Empty if the server can't read its files.
};
}  // namespace

std::vector<ContentFault> CheckContent(const std::string& serverContent) {
  std::vector<ContentFault> faults;
  AllChecks(serverContent, faults).Run();
  std::ranges::sort(faults, {},
                    [](const ContentFault& fault) { return std::tuple(fault.isWarning, fault.file, fault.line, fault.text); });
  const auto same = std::ranges::unique(faults, {}, &ContentFault::ToText);
  faults.erase(same.begin(), same.end());
  return faults;
}
