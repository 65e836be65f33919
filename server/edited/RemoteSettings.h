// RemoteSettings.h: the settings of the game that designers change for all players, such as the speed of all chains. They stand in
// Services/RemoteConfig.json of the server's own copy of the game. Each game lays them over its own file. A setting with a mistake
// goes on as it was before.
#pragma once
#include "Part.h"

namespace home {

class EditedFile;

class RemoteSettings : public Part {
 public:
  explicit RemoteSettings(World& world);
  static constexpr const char* ADDRESS = "/config_data/GameData/Settings/RemoteConfig.json";
  // The file as games download it. It has only the values: what else stands there is for the designer's own game.
  std::string Text() const;
  // What is wrong with a value that a designer gives to this setting. Empty if players can have it.
  std::string SlipIn(const std::string& setting, const json& value) const;

 private:
  void Check(EditedFile& file) const;
};

}  // namespace home
