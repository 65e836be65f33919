#include "World.h"

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "database/Older.h"

namespace home {

// Folders that nobody has named are those that the build has put beside the program.
static Options Complete(Options options) {
  std::error_code error;
  const std::string beside = std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
  if (options.content.empty()) options.content = beside + "/server/content";
  if (options.built.empty()) options.built = beside + "/server/files";
  if (options.assets.empty()) options.assets = beside + "/assets";
  return options;
}

int64_t World::Now() const { return options.clock ? options.clock() : int64_t(::time(nullptr)); }

// The present time for what is written down once and for all. A computer's clock may be years behind, as after its battery
// was empty. But it can't be earlier than the day on which this version of the program was made.
int64_t World::FirstTime() const { return options.clock ? Now() : std::max<int64_t>(Now(), VERSION_DAY * DAY); }

World::World(Options given) : options(Complete(std::move(given))), database(options.store) {
  Transaction start(database);
  start.Run("INSERT INTO world SELECT ?, 0 WHERE NOT EXISTS (SELECT 1 FROM world)", FirstTime() / DAY * DAY);
  start.Run("UPDATE world SET starts = starts + 1");
  const json row = database.One("SELECT * FROM world");
  const bool isNew = row["starts"] == 1;
  born = row["born"];
  TakeOverOlder(database, start, options.owner);
  TakeOverPastCourses(*this, start);
  const bool isFirstWithPace = start.Run("INSERT INTO paced SELECT ? WHERE NOT EXISTS (SELECT 1 FROM paced)",
                                         isNew ? born : FirstTime()) > 0;
  paced = database.One("SELECT since FROM paced")["since"];
  if (isFirstWithPace) TakeOverTeams(*this, start);

  playerNames.MaskOld(start);
  teams.Settle(start);
  start.Commit();
  seeded.seed(options.seed + row["starts"].get<uint64_t>());
  // Reading these files now prints at once what is wrong with them, and not when a player first needs them.
  for (const char* file : {"events.json", "codes.json", "rewards.json", "teams.json", "chat.json"}) content.Read(file);
  remoteSettings.Text();
}

std::string World::NewId(size_t letters) {
  static std::random_device device;
  std::string id;
  while (id.size() < letters) id += "0123456789abcdef"[(options.seed ? seeded() : device()) & 15];
  return id;
}

}  // namespace home
