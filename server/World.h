// World.h: holds all parts of the home server, and what they share: the clock, the database and chance. Any part may ask any
// other:
//
//   std::string team = world.teams.Of(player);
#pragma once
#include <random>

#include "Options.h"
#include "Tools.h"
#include "accounts/AccountPlayers.h"
#include "accounts/Accounts.h"
#include "accounts/CloudCopies.h"
#include "accounts/Deletion.h"
#include "accounts/SignIn.h"
#include "calendar/BegunEvents.h"
#include "calendar/Calendar.h"
#include "calendar/EventList.h"
#include "calendar/EventTables.h"
#include "calendar/OfferFiles.h"
#include "calls/Calls.h"
#include "calls/Limits.h"
#include "chat/Chat.h"
#include "chat/ChatSessions.h"
#include "chat/HelpRequests.h"
#include "chat/MateAnswers.h"
#include "chat/MateTalk.h"
#include "chat/Mates.h"
#include "edited/Content.h"
#include "edited/Downloads.h"
#include "edited/GoodFiles.h"
#include "edited/RemoteSettings.h"
#include "edited/ServerState.h"
#include "gifts/GiftCodes.h"
#include "gifts/Gifts.h"
#include "gifts/TeamGifts.h"
#include "rankings/LevelScores.h"
#include "rankings/Neighbours.h"
#include "rankings/PlayerNames.h"
#include "rankings/PlayerSearch.h"
#include "rankings/Players.h"
#include "rankings/Profiles.h"
#include "rankings/Rankings.h"
#include "rankings/Seasons.h"
#include "rankings/Words.h"
#include "teams/TeamCalls.h"
#include "teams/TeamChest.h"
#include "teams/TeamEvents.h"
#include "teams/TeamLeague.h"
#include "teams/TeamMates.h"
#include "teams/Teams.h"

namespace home {

class World {
 public:
  explicit World(Options options);
  int64_t Now() const;
  std::string NewId(size_t letters = 16);  // by chance, so that nobody can guess it

  // Whether the caller is the user of this computer who runs the server. Where nobody has looked who calls, as in tests, it
  // counts as that user.
  bool IsOwner(const Request& request) const { return !request.user || (!request.user->empty() && *request.user == options.owner); }
  bool IsDeveloper(const Request& request) const { return options.developer && IsOwner(request); }

  Options options;
  Database database;
  int64_t born = 0;  // the first second of the day on which this server first started
  // Since when computed players win levels at their team's pace. Servers from before 31 December 2026 gave each a pace of its
  // own.
  int64_t paced = 0;

  // The parts. As each is made, it adds its calls to `calls`, and its files to `content`. None asks another before all are
  // made.
  Calls calls;
  Content content{*this};
  GoodFiles goodFiles{*this};
  ServerState serverState{*this};
  RemoteSettings remoteSettings{*this};
  Downloads downloads{*this};
  Words words{*this};
  Limits limits{*this};
  Tools tools{*this};

  Accounts accounts{*this};
  SignIn signIn{*this};
  AccountPlayers accountPlayers{*this};
  CloudCopies cloudCopies{*this};
  Deletion deletion{*this};

  Players players{*this};
  PlayerNames playerNames{*this};
  PlayerSearch playerSearch{*this};
  Profiles profiles{*this};
  Neighbours neighbours{*this};
  Rankings rankings{*this};
  Seasons seasons{*this};
  LevelScores levelScores{*this};
  Gifts gifts{*this};
  GiftCodes giftCodes{*this};

  Calendar calendar{*this};
  BegunEvents begunEvents{*this};
  EventList eventList{*this};
  EventTables eventTables{*this};
  OfferFiles offerFiles{*this};

  Teams teams{*this};
  TeamCalls teamCalls{*this};
  TeamMates teamMates{*this};
  TeamPoints teamPoints{*this};
  TeamChest teamChest{*this};
  TeamLeague teamLeague{*this};
  TeamEvents teamEvents{*this};
  TeamGifts teamGifts{*this};

  ChatSessions chatSessions{*this};
  Chat chat{*this};
  HelpRequests helpRequests{*this};
  Mates mates{*this};
  MateTalk mateTalk{*this};
  MateAnswers mateAnswers{*this};

 private:
  int64_t FirstTime() const;

  std::mt19937_64 seeded;  // chance that comes out the same each time, for tests
};

}  // namespace home
