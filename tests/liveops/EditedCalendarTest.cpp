// A designer edits days again and again while somebody plays, with the server's own calendar.
#include <fstream>
#include <random>

#include "events/arena/EventArcheryArenaManager.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"
#include "server/ServerFixture.h"

struct EditedCalendar : EventPlayer {
  static constexpr int PLACE = 1000;  // coins, whatever the player's rank
  std::filesystem::path folder = CopyOfContent("year");
  HomeServer server{{.content = folder, .clock = [this] { return now; }, .seed = 1}};
  std::string token = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"]["accessToken"];

  EditedCalendar() {
    std::ofstream(folder / "tables/arena.csv") << "rank,rewardType,amount,addType\n\n1,Coin,1000,Item\n51,Coin,1000,Item\n";
    std::ofstream(folder / "tables/ladder.csv") << "content,levelRequired,rewardType,amount,addType\n\n"
                                                   "A,1,Coin,1,Item\nB,1,Coin,10,Item\nC,9,Coin,100,Item\n";
    Http::SetFake([this](const HttpRequest& request) {
      if (request.address.find("/liveops") != std::string::npos) return HttpReply{eHttpEnd::Reply, 404};
      size_t path = request.address.find('/', sizeof "https://");
      HomeServer::Reply reply = server.Handle({"GET", request.address.substr(path), "", token, ""});
      return HttpReply{eHttpEnd::Reply, reply.http, reply.body};
    });
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  ~EditedCalendar() override { std::filesystem::remove_all(folder); }

  int Today() const { return int((now - DateTime(2024, 1, 1).Seconds()) / DAY); }  // as the calendar counts
  void Plan(const std::string& arena, const std::string& arenaDays, const std::string& ladderDays) {
    std::ofstream(folder / "events.json")
        << R"([{"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_ArcheryArena": 5, "Unlock_Level_WinStreak": 5}},)"
        << R"({"id": ")" << arena << R"(", "type": "ArcheryArena", "days": ")" << arenaDays
        << R"(", "tables": {"ConfigRewardURL": "arena", "ConfigBotURL": "arena_bots"}},)"
        << R"({"id": "ladder", "type": "WinStreak", "days": ")" << ladderDays << R"(", "tables": {"ConfigURL": "ladder"}}])";
    StartAgain();
    SignIn();
  }
  static EventArcheryArenaManager& Arena() { return *EventArcheryArenaManager::I; }
  static EventWinStreakManager& Ladder() { return *EventWinStreakManager::I; }
};

// The designer's slip ends the arena, and pays the player's place. What the player has won of the ladder stays won.
TEST_F(EditedCalendar, AnotherNameIsAnotherEvent) {
  Start();
  std::string days = "7/28@" + std::to_string(Today());
  Plan("arena", days, days);
  WinLevels(4);
  Ladder().AddScore(1);
  int coins = GameData::I->Coin();
  Plan("derby", days, days);
  EXPECT_TRUE(Arena().IsAvailable());
  EXPECT_EQ(Arena().Score(), 0);
  EXPECT_EQ(GameData::I->Coin(), coins + PLACE);
  Plan("arena", days, days);
  EXPECT_TRUE(Arena().IsAvailable()) << "it begins from zero";
  EXPECT_EQ(Arena().Score(), 0);
  EXPECT_EQ(Ladder().GetClaimableRewardCount(), 1);
}

// The wrong clock leads the player into the next week and back, and then there again: each place has been paid once.
TEST_F(EditedCalendar, AClockThatWasWrongPaysAPlaceOnce) {
  Start();
  std::string days = "7/0@" + std::to_string(Today());
  Plan("arena", days, days);
  WinLevels(4);
  int coins = GameData::I->Coin();
  for (int evening = 0; evening < 3; evening++)
    for (int moved : {7, -7}) {
      now += moved * DAY;
      StartAgain();
      SignIn();
      EXPECT_EQ(GameData::I->Coin(), coins + PLACE) << evening << ", " << moved;
    }
}

// A player who has won nothing by then plays on when the clock is right.
TEST_F(EditedCalendar, AClockThatWasWrongEndsNoArenaWithoutAPrize) {
  std::ofstream(folder / "tables/arena.csv") << "rank,rewardType,amount,addType\n\n1,Coin,1000,Item\n";
  Start();
  std::string days = "7/0@" + std::to_string(Today());
  Plan("arena", days, days);
  WinLevels(1);
  const int coins = GameData::I->Coin(), score = Arena().Score();
  for (int moved : {7, -7}) {
    now += moved * DAY;
    StartAgain();
    SignIn();
    EXPECT_TRUE(Arena().IsAvailable()) << moved;
    EXPECT_EQ(Arena().Score(), moved > 0 ? 0 : score);
  }
  EXPECT_EQ(GameData::I->Coin(), coins);
}

// However days are moved: whatever the player has begun goes on while a day of it is left, and pays once.
TEST_F(EditedCalendar, MovedDaysCostNothing) {
  std::mt19937 chance(5);
  auto any = [&](int from, int to) { return std::uniform_int_distribution(from, to)(chance); };
  int first[2] = {Today(), Today()}, length[2] = {5, 5};
  auto days = [&](int i) {
    return std::to_string(length[i]) + "/" + std::to_string(10 - length[i]) + "@" + std::to_string(first[i]);
  };
  Start();
  struct Seen {
    std::string id;
    int64_t from = 0, to = 0;
    int score = 0;
  } arena, ladder;
  std::map<std::string, int> wins;  // on the ladder, by its window
  std::set<std::string> arenas;
  int coins = GameData::I->Coin(), kept = 0;
  auto look = [&](const BaseDynamicEvent& event, Seen& last, int score) {
    if (!event.EventInfo || event.CurrentEventId().empty()) return;
    const DynamicEventInfo& info = *event.EventInfo;
    if (event.CurrentEventId() == last.id) last.from = info.FromDate(), last.to = info.ToDate();  // it may have ended by an edit
    if (!event.IsAvailable()) return;
    if (event.CurrentEventId() == last.id) {
      EXPECT_EQ(score, last.score) << last.id;
      kept++;
    } else {
      EXPECT_TRUE(info.ToDate() < last.from || last.to < info.FromDate()) << last.id << " has become " << event.CurrentEventId();
    }
    last = {event.CurrentEventId(), info.FromDate(), info.ToDate(), score};
  };
  for (int day = 0; day < 40; day++, now += DAY) {
    for (int i : {0, 1}) {
      if (any(0, 1) == 0) continue;
      first[i] += any(-2, 2);
      length[i] = any(3, 7);
    }
    Plan("arena", days(0), days(1));
    look(Arena(), arena, Arena().Score());
    look(Ladder(), ladder, Ladder().score());
    WinLevels(1);
    if (Arena().IsAvailable()) arena.score = Arena().Score(), arenas.insert(arena.id);
    if (Ladder().IsAvailable()) Ladder().AddScore(1), ladder.score = Ladder().score(), wins[ladder.id] = ladder.score;
    if (Ladder().GetClaimableRewardCount() > 0 && any(0, 1)) Ladder().ClaimRest();
  }
  now += 30 * DAY;  // the next ones pay what is owed
  std::string today = "1/99@" + std::to_string(Today());
  Plan("arena", today, today);
  int owed = PLACE * int(arenas.size());
  for (const auto& [id, count] : wins) owed += (count >= 1) + 10 * (count >= 2);
  EXPECT_EQ(GameData::I->Coin(), coins + owed);
  EXPECT_GT(arenas.size(), 3u);
  EXPECT_GT(kept, 20);
}
