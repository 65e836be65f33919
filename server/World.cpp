#include "World.h"

#include <filesystem>

#include "Older.h"

namespace home {

// Folders that nobody has named are those that the build has put beside the program.
static Options Complete(Options options) {
  std::error_code error;
  std::string beside = std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
  if (options.content.empty()) options.content = beside + "/server/content";
  if (options.built.empty()) options.built = beside + "/server/files";
  if (options.assets.empty()) options.assets = beside + "/assets";
  return options;
}

// The present time for what is written down once and for all. A computer's clock may be years behind, as after its battery was
// empty. But it can't be earlier than the day on which this version of the program was made.
int64_t World::FirstTime() const { return options.clock ? Now() : std::max<int64_t>(Now(), VERSION_DAY * DAY); }

World::World(Options given) : options(Complete(std::move(given))), database(options.store) {
  Transaction start(database);
  start.Run("INSERT INTO world SELECT ?, 0 WHERE NOT EXISTS (SELECT 1 FROM world)", FirstTime() / DAY * DAY);
  start.Run("UPDATE world SET starts = starts + 1");
  json row = database.One("SELECT * FROM world");
  born = row["born"];
  TakeOverOlder(database, start, options.owner);
  teamEvents.NoteFormer(start);
  bool isFirst = start.Run("INSERT INTO paced SELECT ? WHERE NOT EXISTS (SELECT 1 FROM paced)",
                           row["starts"] == 1 ? born : FirstTime());
  paced = database.One("SELECT since FROM paced")["since"];
  if (isFirst) {
    teams.WriteMates(start);
    teamEvents.KeepReached(start);
  }
  players.MaskNames(start);
  teams.Settle(start);
  start.Commit();
  seeded.seed(options.seed + row["starts"].get<uint64_t>());
  // Reading these files now prints at once what is wrong with them, and not when a player first needs them.
  for (const char* file : {"events.json", "codes.json", "rewards.json", "teams.json", "chat.json"}) content.Read(file);
}

std::string World::NewId(size_t letters) {
  static std::random_device device;
  std::string id;
  while (id.size() < letters) id += "0123456789abcdef"[(options.seed ? seeded() : device()) & 15];
  return id;
}

}  // namespace home
