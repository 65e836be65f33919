// RemoteSettings.h: the settings of the game that designers change for all players, such as the speed of all chains. They stand in
// Services/RemoteConfig.json of the server's own copy of the game. Each game lays them over its own file.
#pragma once
#include "Part.h"

namespace home {

class RemoteSettings : public Part {
 public:
  explicit RemoteSettings(World& world);
  static constexpr const char* ADDRESS = "/config_data/GameData/Settings/RemoteConfig.json";
  // The file as games download it. It has only the values: what else stands there is for the designer's own game.
  std::string Text() const;
};

}  // namespace home
