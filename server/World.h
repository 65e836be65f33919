// World.h: holds all parts of the home server, and what they share: the clock, the database and chance. Any part may ask any
// other:
//
//   std::string team = world.teams.Of(player);
#pragma once
#include <random>

#include "AccountPlayers.h"
#include "Accounts.h"
#include "BegunEvents.h"
#include "Calendar.h"
#include "Calls.h"
#include "Chat.h"
#include "ChatSessions.h"
#include "CloudCopies.h"
#include "Content.h"
#include "Deletion.h"
#include "Downloads.h"
#include "EventList.h"
#include "GiftCodes.h"
#include "Gifts.h"
#include "HelpRequests.h"
#include "LevelScores.h"
#include "Limits.h"
#include "MateAnswers.h"
#include "MateTalk.h"
#include "Mates.h"
#include "Neighbours.h"
#include "Options.h"
#include "PlayerNames.h"
#include "Players.h"
#include "Profiles.h"
#include "Rankings.h"
#include "Seasons.h"
#include "ServerState.h"
#include "SignIn.h"
#include "TeamCalls.h"
#include "TeamChest.h"
#include "TeamEvents.h"
#include "TeamGifts.h"
#include "TeamLeague.h"
#include "TeamMates.h"
#include "Teams.h"
#include "Tools.h"
#include "Words.h"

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
  int64_t paced = 0;  // since when computed players win levels at their team's pace; older servers gave each a pace of its own

  // The parts. As each is made, it adds its calls to `calls`, and its files to `content`. None asks another before all are
  // made.
  Calls calls;
  Content content{*this};
  ServerState serverState{*this};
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
