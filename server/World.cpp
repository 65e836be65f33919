#include "World.h"

#include <filesystem>

#include "Accounts.h"
#include "Calendar.h"
#include "Chat.h"
#include "Content.h"
#include "Gifts.h"
#include "Mates.h"
#include "Players.h"
#include "TeamEvents.h"
#include "Teams.h"
#include "Tools.h"
#include "Words.h"

namespace home {

struct World::Parts {
  explicit Parts(World& world)
      : content(world),
        words(world),
        calendar(world),
        players(world),
        gifts(world),
        teams(world),
        teamEvents(world),
        chat(world),
        mates(world),
        accounts(world),
        tools(world) {}
  Content content;
  Words words;
  Calendar calendar;
  Players players;
  Gifts gifts;
  Teams teams;
  TeamEvents teamEvents;
  Chat chat;
  Mates mates;
  Accounts accounts;
  Tools tools;
};

static Options Complete(Options options) {
  std::error_code error;
  std::string beside = std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
  if (options.content.empty()) options.content = beside + "/server/content";
  if (options.built.empty()) options.built = beside + "/server/files";
  if (options.assets.empty()) options.assets = beside + "/assets";
  return options;
}

// A machine's clock may be behind, as after its battery was empty: what is written for good is no older than this version.
int64_t World::FirstTime() const { return options.clock ? Now() : std::max<int64_t>(Now(), VERSION_DAY * DAY); }

World::World(Options given)
    : options(Complete(std::move(given))),
      database(options.store),
      parts(std::make_unique<Parts>(*this)),
      content(parts->content),
      words(parts->words),
      calendar(parts->calendar),
      players(parts->players),
      gifts(parts->gifts),
      teams(parts->teams),
      teamEvents(parts->teamEvents),
      chat(parts->chat),
      mates(parts->mates),
      accounts(parts->accounts),
      tools(parts->tools) {
  Transaction start(database);
  start.Run("INSERT INTO world SELECT ?, 0 WHERE NOT EXISTS (SELECT 1 FROM world)", FirstTime() / DAY * DAY);
  start.Run("UPDATE world SET starts = starts + 1");
  json row = database.One("SELECT * FROM world");
  // Written by older servers, which knew an account's player only by its copy.
  start.Run("UPDATE account SET player = (SELECT player FROM backup WHERE account = account.id) "
            "WHERE kind <> 'guest' AND IFNULL(player, '') = '' AND id IN (SELECT account FROM backup)");
  teamEvents.RenameRounds(start);
  teamEvents.NoteFormer(start);
  born = row["born"];
  bool isFirst = start.Run("INSERT OR IGNORE INTO score VALUES('', 'paced', ?)", row["starts"] == 1 ? born : FirstTime()) > 0;
  paced = database.One("SELECT score FROM score WHERE player = '' AND event = 'paced'")["score"];
  if (isFirst) {
    teams.WriteMates(start);
    teamEvents.KeepReached(start);
  }
  teams.KeepLed(start);
  start.Commit();
  seeded.seed(options.seed + row["starts"].get<uint64_t>());
  // Tells at once what is wrong.
  for (const char* file : {"events.json", "codes.json", "rewards.json", "teams.json", "chat.json"}) content.Read(file);
}

World::~World() = default;

std::string World::NewId(size_t letters) {
  static std::random_device device;
  std::string id;
  while (id.size() < letters) id += "0123456789abcdef"[(options.seed ? seeded() : device()) & 15];
  return id;
}

}  // namespace home
