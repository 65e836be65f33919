// rollix: the game.
//
//   rollix [--data FOLDER] [--size WxH] [--shot FILE] [--tunnel SOCKET] [--developer [--level NUMBER | --scene NAME]]
//
// --data keeps everything that the game writes in this folder, in place of ~/.local/share/rollix. The folder must be new or
// empty, or the game must have used it before. --tunnel names a socket that leads to another computer's server: `./play --server
// ada@HOST` opens it, and `./play --server here` leads back to this computer's own server. --shot draws the scene after one
// second, without a window, into a PNG file. --developer opens the tools that players must not have, in the game and in its
// server, and shows the whole log in the terminal; --level then begins with this level, --scene with this scene, such as
// LevelToolScene.
#include <algorithm>
#include <cstdio>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/files/Files.h"
#include "engine/layouts/Scenes.h"
#include "engine/net/Tunnel.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "framework/core/Developer.h"
#include "startup/GameManager.h"

static constexpr const char* USAGE =
    "rollix [--data FOLDER] [--size WxH] [--shot FILE] [--tunnel SOCKET] [--developer [--level NUMBER | --scene NAME]]";

// In this language the game says why it can't start. The player's own choice can only be read later.
static void UseLanguageOfDevice() {
  const std::string language = DeviceInfo::Language();
  if (std::ranges::count(Terms::Languages(), language)) Terms::SetLanguage(language);
}

// Why the game can't save in its data folder; empty if it can.
static std::string ProblemOfDataFolder() {
  if (!Files::TakeDataFolder()) return Terms::Get("ForeignFolder_Name") + "\n\n" + Files::DataFolder();
  if (!Files::LockDataFolder()) return Terms::Get("RunningAlready_Name") + " --data FOLDER";
  return "";
}

int main(int count, char** arguments) {
  std::string scene = Scenes::FIRST, shot;
  Int2 size;  // the usual one
  for (int i = 1; i < count; i++) {
    std::string option = arguments[i];
    if (option == "--developer") {
      Developer::On = true;
      Log::ShowAll();
      continue;
    }
    std::string value = i + 1 < count ? arguments[++i] : "";
    if (option == "--data" && !value.empty()) {
      Files::SetDataFolder(value);
    } else if (option == "--tunnel" && !value.empty()) {
      Tunnel::Use(value);
    } else if (option == "--scene" && !value.empty()) {
      scene = value;
    } else if (option == "--shot" && !value.empty()) {
      shot = value;
    } else if (auto level = Text::ToInt(value); option == "--level" && level && *level > 0) {
      GameManager::StartLevel = int(*level);
    } else if (option != "--size" || !FromText(Text::Replace(value, "x", ","), size) || size.x < 1 || size.y < 1) {
      std::fprintf(stderr, "%s\n", USAGE);
      return 1;
    }
  }
  if (!Developer::On && (GameManager::StartLevel > 0 || scene != Scenes::FIRST)) {
    std::fprintf(stderr, "--level and --scene are for developers: %s\n", USAGE);
    return 1;
  }

  UseLanguageOfDevice();
  const std::string problem = ProblemOfDataFolder();
  if (!problem.empty()) {
    if (shot.empty()) Device::Tell(problem.c_str());
    else std::fprintf(stderr, "%s\n", problem.c_str());
    return 1;
  }
  if (shot.empty()) {
    if (!Device::Open(size, "Rollix")) return 1;
    Resources::WatchFiles(true);
    if (!Scenes::Load(scene)) return 1;
    Engine::Run();
    return 0;
  }
  Device::SetFrameSize(size);
  if (!Scenes::Load(scene)) return 1;
  for (int i = 0; i < 60; i++) Engine::Frame(1 / 60.0f);
  Camera::DrawAll();
  return Device::CaptureTo(shot) ? 0 : 1;
}
