// ServerState.h: tells games whether the server is open, and which version of the game is the newest. Designers write it
// into content/state.json.
#pragma once
#include "Part.h"

namespace home {

class ServerState : public Part {
 public:
  explicit ServerState(World& world);
  // For maintenance: the calls of games are refused. They still learn how the server is, and chat and downloads go on.
  bool IsClosed() const;
  int NewestSaveVersion() const;  // of saved games; players get a gift for an update that has raised it
  json Answer() const;            // for games that ask how the server is
};

}  // namespace home
