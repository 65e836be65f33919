// Company.h: the computed members of a team, who talk in its room.
#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "rankings/Player.h"

namespace home {

struct Company {
  std::string room;
  std::vector<Player> mates;    // the one who came first at the front
  bool isAmongFriends = false;  // several people play in the team
};

// By this number chance comes out differently in each room.
inline int64_t NumberOfRoom(const std::string& room) { return int64_t(std::hash<std::string>()(room) >> 32); }

// A message shows the name and the picture of its author.
inline void Sign(nlohmann::json& body, const Player& author) {
  body["name"] = author.name;
  body["avatar"] = author.avatar;
  body["frame"] = author.frame;
}

}  // namespace home
