// RemoteSettings.h: the settings of the game that designers change for all players, such as the speed of all chains. They stand in
// Services/RemoteConfig.json of the server's own copy of the game. Each game lays them over its own file. A setting with a mistake
// goes on as it was before.
//
// The lines "RemoteConfig/…" of the game's Services/TableColumns.json say what each setting may hold:
//
//   "RemoteConfig/speed_ball": {"speed_ball": "number from 0.1 to 2"}                     one value
//   "RemoteConfig/free_chest": {"duration?": "whole from 1", "pieces?": "whole from 1"}   a record; lists in it have lines of their own
//   "RemoteConfig/offer_ads": {"pack": "pack filled", "videos": "whole filled from 1"}    parts of a text, as "pop;5;pack1;2"
//
// liveops/tables/TableCheck.h explains the rules behind each name.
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
  std::string SlipInRow(const std::string& setting, const json& values) const;
  std::string SlipInParts(const std::string& setting, const std::string& text, const std::vector<std::string>& columns) const;
  std::string SlipInPack(const json& name) const;  // of levels
};

}  // namespace home
