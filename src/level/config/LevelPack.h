// LevelPack.h: downloaded levels, which take the place of built-in ones. There is one pack for the map, and one for matches.
#pragma once
#include "engine/routines/Task.h"
#include "framework/core/ISaveData.h"

class LevelPack : public Tracked {
 public:
  enum class eKind { Map, Matches };
  // `installed` is the address from which the pack on this device came. It is a part of the saved `record`.
  LevelPack(eKind kind, ISaveData& record, std::string& installed) : kind(kind), record(record), installed(installed) {}

  // Downloads the pack at this address. It takes the place of the one in the folder when all of it is there and can be read.
  // An empty address empties the folder. A call while another pack is on its way is done after that one; of several such
  // calls only the last one counts. The task ends when no pack is on its way any more. The player's best scores in levels that
  // change are forgotten.
  Task<> Take(std::string address, std::string folder);
  // Levels come from the pack, or from the game itself.
  static void SetInUse(eKind kind, bool on);

 private:
  Task<> TakeWanted(std::string folder);
  Task<> Install(std::string address, std::string folder);
  // The names of all files that have changed, as "11.txt". Nothing if the pack didn't arrive, or can't be used.
  using Changed = std::optional<std::vector<std::string>>;
  Task<Changed> Fetch(std::string address, std::string folder);

  const eKind kind;
  // Both belong to the manager that this object is a part of.
  ISaveData& record;
  std::string& installed;
  std::string wanted;        // the address that was asked for last
  Task<> taking;             // TakeWanted, while a pack is on its way
};
