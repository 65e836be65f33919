#include "TeamEvents.h"

#include <algorithm>

#include "World.h"

namespace home {

static constexpr const char *CHEST = "TeamChest", *LEAGUE = "TeamChestLeague";
static constexpr int MOST_POINTS = 100;             // that a developer may add at once
static constexpr int64_t LATEST_PRIZE = 120 * DAY;  // for a player who comes back after the longest holidays

// Counts the places of a ranking. Those with the same points share the better place. But without any points, each has a place
// of its own: otherwise everybody would be first when a week begins.
class Places {
 public:
  // Call it for each one, the best first. `group` is for rankings in which a second group stands behind the first one: nobody
  // shares a place with the other group.
  int Next(int points, int group = 0) {
    count++;
    bool isShared = points > 0 && points == lastPoints && group == lastGroup;
    if (!isShared) place = count;
    lastPoints = points;
    lastGroup = group;
    return place;
  }

 private:
  int count = 0, place = 0, lastPoints = 0, lastGroup = 0;
};

// ---- Courses

std::vector<TeamEvents::Course> TeamEvents::Planned(const std::string& type, int64_t time) {
  Running window = world.calendar.Find(type, time);
  std::vector<Course> rounds;
  if (window.id.empty()) return rounds;
  json tables = window.line.value("tables", json::object());
  json lengths = window.line.value("keys", json::object()).value("RoundTimes", json());
  std::string name = window.line["id"], times = lengths.is_string() ? lengths.get<std::string>() : "";
  for (int64_t from = window.from; from <= time; from = rounds.back().to + 1) {
    // `times` has the seconds of each round, as "604800;604800;604800". The last round lasts until the event ends, whatever its
    // own time is.
    int64_t to = window.to;
    size_t end = times.find(';');
    bool isLast = end == times.npos;
    if (!isLast) {
      int64_t length = std::max<int64_t>(DAY, std::atoll(times.c_str()));
      to = std::min(to, from + length - 1);
      times.erase(0, end + 1);
    }
    // A round that has begun keeps its id. A new one gets an id that isn't smaller than that of its window, since `Rounds`
    // looks between the two.
    json noted = database.One("SELECT id FROM course WHERE window = ? AND begins <= ? AND ends >= ? ORDER BY begins DESC LIMIT 1",
                              window.id, to, from);
    std::string id = noted.is_null() ? std::max(window.id, name + "-" + DateId(from)) : noted["id"].get<std::string>();
    rounds.push_back({id, type, window.id, from, to, int(rounds.size()), tables, {}, {}});
  }
  return rounds;
}

bool TeamEvents::ReadTables(Course& course) {
  try {
    std::vector<Row> levels = world.content.Table(course.tables.at("ConfigURL"));
    std::vector<Row> rewards = world.content.Table(course.tables.at("ConfigRewardURL"));
    Expect(!levels.empty() && !rewards.empty(), "a table is empty");
    for (const Row& row : levels) Expect(row.contains("chestLevel") && Content::Number(row.at("finishScore")) > 0, "finishScore");
    for (const Row& row : rewards) Expect(row.contains("chestLevel") && row.contains("rank") && Content::GivesAll(row), "rank");
    course.levels = std::move(levels);
    course.rewards = std::move(rewards);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// Writes a course down as it is now. If its tables can't be used, those of the one before go on.
void TeamEvents::Note(Transaction& change, Course course) {
  bool isRead = ReadTables(course);
  if (!isRead) {
    constexpr const char* BEFORE = "SELECT * FROM course WHERE type = ? AND begins <= ? ORDER BY begins DESC LIMIT 1";
    for (const Course& before : Noted(database.Rows(BEFORE, course.type, Now()))) {
      course.levels = before.levels;
      course.rewards = before.rewards;
    }
  }
  json note = {{"round", course.round}, {"tables", course.tables}, {"levels", course.levels}, {"rewards", course.rewards}};
  change.Run("INSERT INTO course VALUES(?, ?, ?, ?, ?, ?) ON CONFLICT(id) DO UPDATE "
             "SET window = excluded.window, ends = excluded.ends, note = excluded.note "
             "WHERE (window, ends, note) <> (excluded.window, excluded.ends, excluded.note)",
             course.id, course.type, course.window, course.from, course.to,
             note.dump(-1, ' ', false, json::error_handler_t::replace));
}

std::vector<TeamEvents::Course> TeamEvents::Noted(const std::vector<json>& rows) {
  std::vector<Course> courses;
  for (const json& row : rows) {
    json note = json::parse(row["note"].get<std::string>());
    courses.push_back({row["id"], row["type"], row["window"], row["begins"], row["ends"], note["round"], note["tables"],
                       note["levels"], note["rewards"]});
    // There were no sound tables while it was on. It pays its prizes once they are mended.
    if (courses.back().levels.empty()) ReadTables(courses.back());
  }
  return courses;
}

// What becomes of a course when a designer changes the calendar while it is on: if its last day now lies in the past, or
// another course takes its place, it is over at once. If its line is gone, or begins later now, it is only paused until its
// last day.
std::vector<TeamEvents::Course> TeamEvents::Follow(Transaction& change, const std::string& type) {
  world.calendar.Note(change, type);
  change.Run("UPDATE course SET ends = begun.ends FROM begun "
             "WHERE begun.id = window AND course.type = ?1 AND course.ends >= ?2 AND begun.ends < ?2",
             type, Now());
  for (const Course& each : Planned(type, Now())) {
    bool isKnown = database.Has("SELECT id FROM course WHERE id = ?", each.id);
    bool isOver = each.to < Now();
    if (isOver && isKnown) continue;
    Note(change, each);
    if (isOver) continue;
    bool replaces = change.Run("UPDATE course SET ends = ?1 - 1 WHERE type = ?2 AND id <> ?3 AND begins < ?1 AND ends >= ?1", Now(),
                               type, each.id);
    // It begins where the other one ends, so that no level counts for both.
    if (replaces && !isKnown) change.Run("UPDATE course SET begins = ? WHERE id = ?", Now(), each.id);
    return Noted(database.Rows("SELECT * FROM course WHERE id = ?", each.id));
  }
  return {};
}

TeamEvents::Course TeamEvents::Current(Transaction& change, const std::string& type) {
  std::vector<Course> running = Follow(change, type);
  if (running.empty()) throw Refusal{NotThere, "no such event"};
  return running[0];
}

std::vector<TeamEvents::Course> TeamEvents::Rounds(const Course& last) {
  return Noted(
      database.Rows("SELECT * FROM course WHERE type = ? AND id BETWEEN ? AND ? ORDER BY begins", last.type, last.window, last.id));
}

std::vector<TeamEvents::Course> TeamEvents::Open(Transaction& change, const std::string& type) {
  Follow(change, type);
  std::vector<Course> open = Noted(
      database.Rows("SELECT * FROM course WHERE type = ?1 AND begins <= ?2 AND ends >= ?2", type, Now()));
  return open.empty() ? open : Rounds(open[0]);
}

std::vector<TeamEvents::Course> TeamEvents::Owed(Transaction& change, const std::string& player, const std::string& type) {
  Follow(change, type);
  return Noted(
      database.Rows("SELECT course.* FROM course JOIN score ON event = course.id WHERE player = ? AND score > 0 AND type = ? "
                    "AND ends < ? AND ends > ? ORDER BY ends DESC LIMIT 1",
                    player, type, Now(), Now() - LATEST_PRIZE));
}

// The reward for a rank. The last row of a level also holds for all lower ranks.
Row TeamEvents::Course::Reward(const std::string& level, int rank) const {
  Row reward;
  for (const Row& row : rewards) {
    if (!IsSame(row.at("chestLevel"), level)) continue;
    if (reward.empty() || Content::Number(row.at("rank")) <= rank) reward = row;
  }
  return reward;
}

// ---- What older servers wrote

// Older servers wrote down no courses. Those that ended then pay their prizes as the calendar says now.
void TeamEvents::NoteFormer(Transaction& change) {
  if (database.Has("SELECT id FROM course")) return;
  for (const char* type : {CHEST, LEAGUE})
    for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
      std::vector<Course> rounds = Planned(type, time);
      for (const Course& each : rounds) Note(change, each);
      if (!rounds.empty()) time = rounds[0].from;
    }
}

// On older servers, the computed members of small teams won more levels. So that no player's team falls back, it keeps the
// difference as points of former members.
void TeamEvents::KeepReached(Transaction& change) {
  for (const json& row : database.Rows("SELECT DISTINCT team FROM player")) {
    std::vector<Player> mates = world.teams.Members(row["team"]);
    std::erase_if(mates, [](const Player& each) { return !each.computed; });
    if (mates.empty() || world.teams.Find(row["team"]).founded) continue;
    for (const char* type : {CHEST, LEAGUE})
      for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
        std::vector<Course> rounds = Planned(type, time);
        if (rounds.empty()) continue;
        const Course& course = rounds.back();
        int64_t to = std::min(Now(), course.to), missing = 0;
        for (Player mate : mates) {
          missing -= Players::Won(mate, course.from, to);
          mate.pace = std::min(2.0, 10.0 / double(mates.size()));
          missing += Players::Won(mate, course.from, to);
        }
        AddFormer(change, row["team"], course, "", missing);
        time = course.from;
      }
  }
}

// ---- Points

int TeamEvents::Points(const Player& player, const Course& course, int64_t time) {
  if (player.computed) return Players::Won(player, std::max(course.from, player.joined), std::min(time, course.to));
  json row = database.One("SELECT score FROM score WHERE player = ? AND event = ?", player.id, course.id);
  return row.is_null() ? 0 : row["score"].get<int>();
}

int TeamEvents::PointsOfFormer(const std::string& team, const Course& course) {
  return database.One("SELECT IFNULL(SUM(score), 0) AS score FROM former WHERE team = ? AND event = ?", team, course.id)["score"];
}

int TeamEvents::Total(const std::string& team, const Standings& standing, const Course& course) {
  int total = PointsOfFormer(team, course);
  for (const Place& each : standing) total += each.points;
  return total;
}

void TeamEvents::OnEnter(Transaction& change, const std::string& player, const std::string& team) {
  for (const char* type : {CHEST, LEAGUE}) {
    std::vector<Course> rounds = Open(change, type);
    if (rounds.empty()) continue;
    const Course& course = rounds.back();
    if (type == CHEST)
      change.Run("INSERT OR REPLACE INTO entered VALUES(?, ?, ?)", player, course.id,
                 Total(team, Standing(team, course, Now()), course));
    change.Run("INSERT OR REPLACE INTO score SELECT player, event, score FROM former WHERE team = ? AND event = ? AND player = ?",
               team, course.id, player);
    change.Run("DELETE FROM former WHERE team = ? AND event = ? AND player = ?", team, course.id, player);
  }
}

void TeamEvents::OnLeave(Transaction& change, const Player& member) {
  if (!member.computed) {
    EndChests(change, member.id);
    EndRound(change, member.id);
    for (const Course& chest : Open(change, CHEST)) GiveChests(change, member.id, chest);
  }
  for (const char* type : {CHEST, LEAGUE}) Follow(change, type);  // a new one may have begun, and nobody has looked since
  // The team also keeps the points of courses that are over, since its members may not have looked at their prizes yet. And the
  // player's next team has no part in them.
  for (const json& row : database.Rows("SELECT id, begins, ends FROM course WHERE ends > ?", Now() - LATEST_PRIZE)) {
    Course round{.id = row["id"], .from = row["begins"], .to = row["ends"]};
    AddFormer(change, member.team, round, member.id, Points(member, round, Now()));
    change.Run("DELETE FROM score WHERE player = ? AND event = ?", member.id, round.id);
  }
}

void TeamEvents::AddFormer(Transaction& change, const std::string& team, const Course& course, const std::string& player,
                           int64_t points) {
  if (points <= 0) return;
  change.Run("INSERT INTO former VALUES(?, ?, ?, ?) ON CONFLICT(team, event, player) DO UPDATE SET score = score + excluded.score",
             team, course.id, player, points);
}

void TeamEvents::Forget(Transaction& change, const std::string& player) {
  change.Run("INSERT INTO former SELECT team, event, '', score FROM former WHERE player = ? "
             "ON CONFLICT(team, event, player) DO UPDATE SET score = score + excluded.score",
             player);
  change.Run("DELETE FROM former WHERE player = ?", player);
}

bool TeamEvents::HasHelped(const std::string& player, const Course& course) {
  return database.Has("SELECT score FROM score WHERE player = ? AND event = ? AND score > 0", player, course.id);
}

TeamEvents::Standings TeamEvents::Standing(const std::string& team, const Course& course, int64_t time) {
  Standings standing;
  for (const Player& each : world.teams.Members(team)) standing.push_back({each, Points(each, course, time)});
  std::ranges::stable_sort(standing, std::greater(), &Place::points);
  auto isPerson = [](const Place& each) { return !each.player.computed; };
  // People who have left the team, but still play, count too: their friends keep their places.
  json gone = database.One(
      "SELECT COUNT(*) AS friends FROM former WHERE team = ? AND event = ? AND player IN (SELECT id FROM player)", team, course.id);
  bool hasFriends = std::ranges::count_if(standing, isPerson) + gone["friends"].get<int>() > 1;
  if (hasFriends) std::ranges::stable_partition(standing, isPerson);
  Places places;
  constexpr int PEOPLE = 0, COMPUTED = 1;
  for (Place& each : standing) each.rank = places.Next(each.points, hasFriends && each.player.computed ? COMPUTED : PEOPLE);
  return standing;
}

json TeamEvents::MemberRows(const Standings& standing) {
  json rows = json::array();
  for (const auto& [member, points, rank] : standing)
    rows.push_back({{"userid", member.id},
                    {"rank", rank},
                    {"score", points},
                    {"username", member.name},
                    {"avatarId", member.avatar},
                    {"frameId", member.frame}});
  return rows;
}

static void AddScore(Transaction& change, const std::string& player, const std::string& course, int64_t points) {
  change.Run("INSERT INTO score VALUES(?, ?, ?) ON CONFLICT(player, event) DO UPDATE SET score = score + excluded.score", player,
             course, points);
}

bool TeamEvents::AddToLastChest(Transaction& change, const std::string& player, int64_t levels) {
  std::vector<Course> running = Follow(change, CHEST);
  json last = database.One(
      "SELECT course.id, ends, team FROM ran JOIN course ON course.id = event JOIN player ON player.id = player "
      "WHERE player = ? AND joined <= ends AND ends < ? AND ends > ?",
      player, Now(), Now() - DAY);
  change.Run("INSERT INTO ran VALUES(?, ?) ON CONFLICT(player) DO UPDATE SET event = excluded.event WHERE event <> excluded.event",
             player, running.empty() ? "" : running[0].id);
  if (last.is_null() || levels <= 0 || world.gifts.HasPaid(last["team"], last["id"], last["ends"])) return false;
  AddScore(change, player, last["id"], levels);
  return true;
}

void TeamEvents::AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos) {
  bool isForLastChest = AddToLastChest(change, player, levels);
  for (const char* type : {CHEST, LEAGUE})
    for (const Course& course : Follow(change, type)) {
      if (isForLastChest && type == CHEST) continue;
      int64_t tried = 0;
      for (const json& info : world.options.developer ? infos : json::array())
        if (info.is_object() && info.value("eventId", "") == course.window)
          tried += std::clamp(info.value("score", 0), 0, MOST_POINTS) * std::clamp(info.value("mul", 1), 0, MOST_POINTS);
      int64_t points = levels + std::min<int64_t>(tried, MOST_POINTS);
      if (points <= 0) continue;
      AddScore(change, player, course.id, points);
    }
}

// ---- The chest

json TeamEvents::GetChest(Transaction& change, Call& call) {
  std::string team = world.teams.Of(call.player);
  if (team.empty()) throw Refusal{NotThere, "in no team"};
  Course course = Current(change, CHEST);
  auto standing = Standing(team, course, Now());
  int total = Total(team, standing, course);
  Row level;  // of the chest that is being filled. When all are full, it stays the last one
  for (const Row& row : course.levels) {
    level = row;
    if (total < Content::Number(level["finishScore"])) break;
  }
  json chest = {{"level", level["chestLevel"]},
                {"score", total},
                {"maxScore", Content::Number(level["finishScore"])},
                {"endTime", course.to},
                {"serverTime", Now()}};
  return {{"lbname", "chest_ranking"}, {"data", {{"topRankings", MemberRows(standing)}, {"chestInfo", chest}}}};
}

// Gives a player who has won a level a gift for each chest that the team has filled since the player came.
json TeamEvents::GiveChests(Transaction& change, const std::string& player, const Course& course) {
  json own = database.One("SELECT team, joined FROM player WHERE id = ?", player), ids = json::array();
  if (own["joined"] > course.to || !HasHelped(player, course)) return ids;
  Team team = world.teams.Find(own["team"]);
  Standings standing = Standing(team.id, course, std::min(Now(), course.to));
  int total = Total(team.id, standing, course), rank = 0;
  for (const Place& each : standing) {
    rank = each.rank;
    if (each.player.id == player) break;
  }
  json entered = database.One("SELECT total FROM entered WHERE player = ? AND event = ?", player, course.id);

  for (const Row& level : course.levels) {
    int full = Content::Number(level.at("finishScore"));
    if (total < full) break;
    if (own["joined"] > course.from && !entered.is_null() && entered["total"] >= full)
      continue;  // this chest was full before the player came
    Row reward = course.Reward(level.at("chestLevel"), rank);
    if (reward.empty()) continue;  // the table has nothing for this chest
    json items = Content::Items(reward);
    std::string cause = course.id + "-" + level.at("chestLevel");
    std::map<std::string, std::string> info = {{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}};
    world.gifts.Give(change, player, {cause, Gift::Mail, items, info});
    if (std::string id = world.gifts.Waiting(player, cause); !id.empty()) ids.push_back(id);
  }
  return ids;
}

json TeamEvents::GetChestGift(Transaction& change, Call& call) {
  if (world.teams.Of(call.player).empty()) throw Refusal{NotThere, "in no team"};
  return {{"giftIds", GiveChests(change, call.player, Current(change, CHEST))}};
}

void TeamEvents::EndChests(Transaction& change, const std::string& player) {
  if (world.teams.Of(player).empty()) return;
  for (const Course& last : Owed(change, player, CHEST)) GiveChests(change, player, last);
}

// ---- The league

// Goes through all rounds so far, since a team's league depends on the rounds before.
std::vector<TeamEvents::League> TeamEvents::Leagues(const Course& last) {
  int64_t time = std::min(Now(), last.to);
  std::map<std::string, League> leagues;
  for (const Team& team : world.teams.All()) leagues[team.id].team = team;
  std::vector<Player> players = world.players.Everybody(time);
  for (const Course& round : Rounds(last)) {
    for (auto& [id, league] : leagues) {
      bool hasFinished = league.finish > 0 && league.score >= league.finish;
      if (hasFinished) league.level = league.next;
      league.score = PointsOfFormer(id, round);
      for (Row row : round.levels)
        if (league.level.empty() || IsSame(row["chestLevel"], league.level)) {
          league.level = row["chestLevel"];
          league.next = row["chestNextLevel"];
          league.finish = Content::Number(row["finishScore"]);
          break;
        }
    }
    for (const Player& each : players) {
      auto league = leagues.find(each.team);
      if (league != leagues.end()) league->second.score += Points(each, round, std::min(time, round.to));
    }
  }
  std::vector<League> sorted;
  for (auto& [id, league] : leagues) sorted.push_back(league);
  std::stable_sort(sorted.begin(), sorted.end(), [](const League& a, const League& b) { return a.score > b.score; });
  return sorted;
}

json TeamEvents::GetRanking(Transaction& change, Call& call) {
  std::string team = world.teams.Of(call.player), board = call.Asked("lbname");
  if (board == "chest_ranking") return GetChest(change, call);
  if (team.empty() || !board.starts_with("chestleague_")) throw Refusal{NotThere, "in no team"};
  Course course = Current(change, LEAGUE);
  std::vector<League> leagues = Leagues(course);
  const League& own = *std::find_if(leagues.begin(), leagues.end(), [&](const League& each) { return each.team.id == team; });
  json info = {{"level", own.level},        {"score", own.score},
               {"maxScore", own.finish},    {"endTime", world.calendar.Find(LEAGUE, Now()).to},
               {"endRoundTime", course.to}, {"round", course.round},
               {"serverTime", Now()}};
  if (board == "chestleague_myteam")
    return {{"data", {{"topRankings", MemberRows(Standing(team, course, Now()))}, {"info", info}}}};
  json rows = json::array();
  Places places;
  for (const League& each : leagues)
    if (each.level == own.level)
      rows.push_back({{"teamid", each.team.id},
                      {"rank", places.Next(each.score)},
                      {"name", each.team.name},
                      {"icon", each.team.icon},
                      {"type", each.team.type},
                      {"score", each.score},
                      {"up", each.score >= each.finish ? 1 : 0}});
  return {{"data", {{"topRankings", rows}, {"info", info}}}};
}

void TeamEvents::EndRound(Transaction& change, const std::string& player) {
  std::string team = world.teams.Of(player);
  if (team.empty()) return;
  for (const Course& last : Owed(change, player, LEAGUE)) {
    if (world.gifts.Had(player, last.id)) continue;
    std::string level;
    int place = 0;
    std::map<std::string, Places> places;
    for (const League& each : Leagues(last)) {
      place = places[each.level].Next(each.score);
      level = each.level;
      if (each.team.id == team) break;
    }
    Row reward = last.Reward(level, place);
    if (reward.empty()) continue;
    std::map<std::string, std::string> info = {{"rank", std::to_string(place)}, {"sender", "Rollix"}};
    world.gifts.Give(change, player, {last.id, Gift::League, Content::Items(reward), info});
  }
}

// ---- A gift for the whole team

// One value of a game's report. It has its names in one list, and the values in another.
static std::string ReadKey(const json& report, const char* name) {
  const json keys = report.value("keys", json::array()), vals = report.value("vals", json::array());
  for (size_t i = 0; i < keys.size() && i < vals.size(); i++)
    if (keys[i] == name && vals[i].is_string()) return vals[i];
  return "";
}

// Looks back from tomorrow, since the player's day may have begun earlier than the server's.
Running TeamEvents::FindSale(const std::string& type, const std::string& window) {
  for (int64_t time = Now() + DAY; time > Now() - LATEST_PRIZE; time -= DAY)
    if (Running sale = world.calendar.Find(type, time); !sale.id.empty() && (window.empty() || sale.id == window)) return sale;
  return {};
}

json TeamEvents::GoodsForMates(const Running& offer, const std::string& pack) {
  json goods = json::array();
  for (auto& row : world.content.Table(offer.line["tables"]["ConfigURL"])) {
    if (row["offerType"] != pack || !IsSame(row["isOwner"], "false")) continue;
    int kind = Content::RewardKind(row["rewardType"]), way = Content::RewardWay(row["addType"]);
    int amount = Content::Number(row["amount"]);
    if (amount > 0) goods.push_back({{"rewardType", kind}, {"amount", amount}, {"addType", way}});
  }
  return goods;
}

void TeamEvents::ShareGift(Transaction& change, const Call& call, const json& report) {
  const std::string& buyer = call.player;
  std::string team = world.teams.Of(buyer), pack = ReadKey(report, "pack"), window = ReadKey(report, "eventId");
  std::string payment = ReadKey(report, "transId"), cause = "teamgift-" + payment;
  // Packs that were paid in another way than with money have no number of a payment. A player can have each only once while an
  // offer is on.
  if (payment.empty()) cause += window + "-" + pack + "-" + buyer;
  bool isPass = pack == "Mission Pass";
  const char* type = isPass ? "MissionPass" : "TeamGift";
  Running sale = FindSale(type, window);
  bool isRecent = window.substr(window.rfind('-') + 1) >= DateId(Now() - LATEST_PRIZE);
  if (sale.id.empty() && isRecent) sale = FindSale(type);  // a designer has given the offer another id since
  if (team.empty() || window.empty() || sale.id.empty()) return;
  json goods = isPass ? world.content.Read("rewards.json").at("pass") : GoodsForMates(sale, pack);
  if (goods.empty() || database.Has("SELECT id FROM payment WHERE id = ?", cause)) return;
  if (!world.limits.CountPayment(change, call.Person(), pack, FindSale(type).id)) return;  // so many are invented
  change.Run("INSERT INTO payment VALUES(?)", cause);
  Gift gift{cause,
            isPass ? Gift::Pass : Gift::TeamGift,
            goods,
            {{"sender", world.players.NameOf(buyer)},
             {"avatar", std::to_string(world.players.AvatarOf(buyer))},
             {"teamIcon", std::to_string(world.teams.Find(team).icon)}}};
  for (const Player& mate : world.teams.Members(team))
    if (!mate.computed && mate.id != buyer) world.gifts.Give(change, mate.id, gift);
  world.chat.Notice(change, team, isPass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, buyer);
}

}  // namespace home
