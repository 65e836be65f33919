// LevelCheck.cpp: reads each level as the game does, and looks for what a player couldn't see, beat or read.
#include "support/LevelCheck.h"

#include <filesystem>

#include "edited/Files.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/render/Camera.h"
#include "level/config/LevelConfig.h"
#include "levelscreens/result/NearMiss.h"
#include "support/JsonCheck.h"
#include "support/LessonCheck.h"

namespace fs = std::filesystem;

namespace {
class LevelCheck : public FaultFinder {
 public:
  using FaultFinder::FaultFinder;

  void LookAtLevels(const std::string& content) {
    for (const std::string& name : Resources::Names("Levels/", ".txt"))
      LookAtLevel("assets/" + name + ".txt", Resources::Read(name, ".txt"));
    Take(lessons.Compare());
    for (const char* folder : {"files/challenge", "files/challenge-coin"})
      for (const auto& entry : fs::directory_iterator(fs::path(content) / folder))
        LookAtLevel(ServerFile(std::string(folder) + "/" + entry.path().filename().string()), home::ReadFile(entry.path()));
  }

 private:
  void LookAtPattern(const std::string& file, const std::string& text) {
    try {
      if (Json::ReadNew<PatternConfig>(text).ballList.empty())
        Add(file, 0, "this pattern has no balls: levels that take it stay empty");
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  void LookAtLevel(const std::string& file, const std::string& text) {
    At(file);
    bool isPattern = file.find("LevelPatterns/") != std::string::npos;
    Take(CheckJson(file, text, isPattern ? PatternConfig::StaticType() : LevelConfig::StaticType()));
    if (isPattern) return LookAtPattern(file, text);
    try {
      auto level = Json::ReadNew<LevelConfig>(text);
      constexpr std::string_view OWN = "assets/Levels/Normal/";
      if (file.starts_with(OWN)) lessons.See(std::atoi(file.c_str() + OWN.size()), level);
      std::string problem = level.Problem();
      if (!problem.empty()) Add(file, 0, "this level can't be played: " + problem);
      constexpr float BARS = 1;  // The height that bars cover at the top and the bottom.
      Vec2 seen = Camera::Main()->WorldSize() * (level.cameraScale / 2) - Vec2(0, BARS);
      for (const TowerInfo& gun : level.towerInfos)
        if (Vec3 place = gun.GetPosition(); std::abs(place.x) > seen.x || std::abs(place.y) > seen.y)
          Add(file, 0,
              Text::Format("a gun stands at {0:0.0}, {1:0.0}, out of sight; it is seen up to {2:0.0}, {3:0.0}", place.x, place.y,
                           place.x < 0 ? -seen.x : seen.x, place.y < 0 ? -seen.y : seen.y));
      for (const LevelTargetInfo& target : level.levelTargetInfos)
        if (std::string term = NearMiss::ThingOf(target.subType);
            target.type == TargetType::Collect && !term.empty() && !Terms::Has(term))
          Add(file, 0, "its goal " + NameOf(target.subType) + " has no word: the texts lack " + term);
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  LessonCheck lessons;
};
}  // namespace

void CheckLevels(const std::string& content, std::vector<ContentFault>& faults) {
  LevelCheck check(faults);
  check.LookAtLevels(content);
}
