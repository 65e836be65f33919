#include "Mates.h"

#include <algorithm>
#include <deque>

#include "Moments.h"
#include "TeamRules.h"
#include "World.h"

namespace home {

static constexpr const char* FILE_NAME = "chat.json";
static constexpr int64_t HOUR = 3600;

Mates::Mates(World& world) : Part(world) { world.content.Watch(FILE_NAME, &CheckTalk); }

// A number for each room, so that chance comes out differently in each.
static int64_t NumberOf(const std::string& room) { return int64_t(std::hash<std::string>()(room) >> 32); }

static void Sign(json& body, const Player& author) {
  body["name"] = author.name;
  body["avatar"] = author.avatar;
  body["frame"] = author.frame;
}

static json NoticeOf(eNotice notice, const Player& mate, int level = 0) {
  return {{"nid", notice}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
}

std::set<std::string> Mates::SaidSince(const std::string& room, int64_t time) {
  std::set<std::string> said;
  for (const json& row : database.Rows("SELECT json_extract(body, '$.msg') AS text FROM message "
                                       "WHERE room = ? AND type = ? AND created > ? AND json_valid(body)",
                                       room, TEXT, time))
    said.insert(row["text"].get<std::string>());
  return said;
}

// ---- Catching up

bool Mates::IsTended(const std::string& room) const {
  auto found = tended.find(room);
  return found != tended.end() && found->second == Now();
}

void Mates::Tend(Transaction& change, const std::string& room) {
  if (room.empty() || IsTended(room)) return;
  tended[room] = Now();
  try {
    CatchUp(change, room);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
}

void Mates::CatchUp(Transaction& change, const std::string& room) {
  const std::vector<Answer> due = TakeDue(change, room);
  if (room.starts_with(Chat::SUPPORT)) {
    TalkAsSupport(change, room, due);
    return;
  }

  Company company{.room = room, .mates = world.teams.Members(room)};
  world.seasons.TellRanks(change, room, company.mates);
  const size_t people = std::erase_if(company.mates, [](const Player& each) { return !each.computed; });
  company.isAmongFriends = people > 1;
  if (company.mates.empty()) return;
  GiveAnswers(change, company, due);
  DoWhatWasDue(change, company);
  HelpAll(change, company);
  BuyForAll(change, company);
}

// ---- Answers

void Mates::Consider(const std::string& room, const std::string& player, int64_t id, const json& body) {
  const json& talk = world.content.Read(FILE_NAME);
  if (talk.empty()) return;  // the file can't be read, and there is no older state of it
  const Lines fitting = FindAnswers(talk.at("answers"), body["msg"]);
  const bool isAlways = !fitting.empty() && fitting[0].value("always", false);
  if (room.starts_with(Chat::SUPPORT) && !isAlways) {
    answers.push_back({Now(), Now() + 3, room, {{"msg", talk.at("support").at("answer")}}});
    return;
  }
  const uint32_t mix = Mix(id, Now());
  const bool isQuiet = (mix >> 20) % 4 != 0;
  if (!isAlways && isQuiet && !world.chat.IsAlone(room, player)) return;

  Lines all, fresh;  // as messages; `fresh` are those that nobody has given today
  const std::set<std::string> said = SaidSince(room, Now() - DAY);
  for (const json& line : fitting) {
    all.push_back(ToBody(line, body["name"]));
    if (!said.contains(all.back()["msg"])) fresh.push_back(all.back());
  }
  // If all have been given, one comes again, but only if it fits something that the player has said: a general one, which
  // fits everything, would sound like a machine.
  if (fresh.empty() && !fitting.empty() && fitting[0].contains("to")) fresh = all;
  if (fresh.empty()) return;

  json answer = fresh[mix % fresh.size()];
  answer["to"] = player;  // by which `Forget` finds it
  // A player who writes three lines in a hurry gets the same answer only once.
  const bool isComing = std::ranges::any_of(answers, [&](const Answer& each) { return each.room == room && each.body == answer; });
  if (!isComing) answers.push_back({Now(), Now() + (isAlways ? 3 : 4 + mix % 9), room, answer});
}

// Takes the answers that must have come by now out of the list.
std::vector<Mates::Answer> Mates::TakeDue(Transaction& change, const std::string& room) {
  auto isWaiting = [&](const Answer& each) { return each.room != room || each.due > Now(); };
  auto firstDue = std::stable_partition(answers.begin(), answers.end(), isWaiting);
  std::vector<Answer> due(firstDue, answers.end());
  answers.erase(firstDue, answers.end());
  change.Otherwise([this, due] { answers.insert(answers.end(), due.begin(), due.end()); });
  return due;
}

void Mates::GiveAnswers(Transaction& change, const Company& company, const std::vector<Answer>& due) {
  for (const Answer& each : due) {
    // Only somebody who was there when the player wrote can answer.
    const auto wasThere = [&](const Player& mate) { return mate.joined <= each.asked; };
    const size_t present = size_t(std::ranges::count_if(company.mates, wasThere));  // they stand first
    if (present == 0) continue;
    const std::string text = each.body["msg"];
    const Player& mate = company.mates[std::hash<std::string>()(text) % present];
    json body = each.body;
    Sign(body, mate);
    world.chat.Say(change, company.room, mate.id, TEXT, body, each.due);
  }
}

// In a player's support room, the support speaks.
void Mates::TalkAsSupport(Transaction& change, const std::string& room, std::vector<Answer> due) {
  const bool isNew = !database.Has("SELECT id FROM message WHERE room = ?", room);
  if (isNew) due.push_back({Now(), Now(), room, {{"msg", world.content.Read(FILE_NAME).at("support").at("greeting")}}});
  for (Answer& each : due) {
    Sign(each.body, {.name = "Rollix"});
    world.chat.Say(change, room, Chat::SUPPORT, TEXT, each.body, each.due);
  }
}

void Mates::Forget(Transaction& change, const std::string& player) {
  change.Run("DELETE FROM message WHERE json_valid(body) AND json_extract(body, '$.to') = ?", player);
  change.Then([this, player] { std::erase_if(answers, [&](const Answer& each) { return each.body.value("to", "") == player; }); });
}

// ---- What they do by themselves

// Time is divided into slots of five minutes. In each of them, chance decides whether one of the computed members does
// something, and when. A waking day has 192 slots. Of 200 slots, 6 bring a line of talk, 16 the news of a level, and 16 a
// request for help or cards.
struct Mates::Slot {
  static constexpr int64_t LENGTH = 300;  // seconds
  enum class eDeed { Nothing, Talk, TellLevel, AskForHelp };

  Slot(int64_t room, int64_t number) : chance(Mix(room, number)), friendsChance(Mix(number, room)) {
    time = number * LENGTH + chance % LENGTH;
    const uint32_t one = (chance >> 16) % 200;
    if (one < 6) deed = eDeed::Talk;
    else if (one < 6 + 16) deed = eDeed::TellLevel;
    else if (one < 6 + 16 + 16) deed = eDeed::AskForHelp;
  }
  const Player& Who(const std::vector<Player>& mates) const { return mates[(chance >> 9) % mates.size()]; }
  // Among friends they speak seldom, since the friends' own lines would get lost among theirs.
  bool IsQuietAmongFriends() const { return friendsChance % (deed == eDeed::Talk ? 3 : 10) != 0; }

  uint32_t chance, friendsChance;
  int64_t time = 0;
  eDeed deed = eDeed::Nothing;
};

// Announces those members who have come by this time, and takes them out of the list.
static void Announce(World& world, Transaction& change, const std::string& room, std::deque<Player>& arrived, int64_t until) {
  for (; !arrived.empty() && arrived.front().joined <= until; arrived.pop_front()) {
    const Player& mate = arrived.front();
    world.chat.Say(change, room, mate.id, ROOM_NOTICE, NoticeOf(JOINED, mate), mate.joined);
  }
}

// Goes through all slots since the last time. After a long time, a week of talk is enough to fill the first page.
void Mates::DoWhatWasDue(Transaction& change, const Company& company) {
  const std::string& room = company.room;
  const int64_t weekAgo = (Now() - WEEK) / Slot::LENGTH;
  const json row = database.One("SELECT slot FROM talk WHERE room = ?", room);
  int64_t last = weekAgo;
  if (!row.is_null())
    last = std::clamp(row["slot"].get<int64_t>(), weekAgo, Now() / Slot::LENGTH);  // the clock may have been ahead for a while

  // Members who have come in that time are announced, each at the right moment between the other messages.
  std::deque<Player> arrived;
  constexpr const char* NOTICE = "SELECT id FROM message WHERE room = ? AND author = ? AND created = ? AND type = ?";
  for (const Player& each : company.mates) {
    const bool isNew = each.joined >= last * Slot::LENGTH;
    if (isNew && !database.Has(NOTICE, room, each.id, each.joined, ROOM_NOTICE)) arrived.push_back(each);
  }

  const int64_t roomNumber = NumberOf(room);
  int64_t next = last + 1;
  for (Slot slot(roomNumber, next); slot.time <= Now(); slot = Slot(roomNumber, next)) {
    Announce(world, change, room, arrived, slot.time);
    Do(change, company, slot);
    next++;
  }
  Announce(world, change, room, arrived, Now());
  if (row.is_null() || row["slot"] != next - 1) change.Run("INSERT OR REPLACE INTO talk VALUES(?, ?)", room, next - 1);
}

void Mates::Do(Transaction& change, const Company& company, const Slot& slot) {
  const Player& mate = slot.Who(company.mates);
  if (mate.joined > slot.time || IsNight(slot.time)) return;
  if (company.isAmongFriends && slot.IsQuietAmongFriends()) return;
  switch (slot.deed) {
    case Slot::eDeed::Nothing: break;
    case Slot::eDeed::Talk: SayLine(change, company.room, mate, slot); break;
    case Slot::eDeed::TellLevel: TellLevel(change, company.room, mate, slot.time); break;
    case Slot::eDeed::AskForHelp: AskForHelp(change, company, mate, slot); break;
  }
}

// A line that nobody has said for two weeks. When all have been said, the mate keeps quiet.
void Mates::SayLine(Transaction& change, const std::string& room, const Player& mate, const Slot& slot) {
  const json talk = world.content.Read(FILE_NAME).value("lines", json::array());
  Lines lines = FindLines(talk, world.teams.Find(room).mood, slot.time);
  const std::set<std::string> said = SaidSince(room, slot.time - 2 * WEEK);
  std::erase_if(lines, [&](const json& line) { return said.contains(line["text"]); });
  if (lines.empty()) return;
  json body = ToBody(lines[(slot.chance >> 3) % lines.size()]);
  Sign(body, mate);
  world.chat.Say(change, room, mate.id, TEXT, body, slot.time);
}

// A computed member tells of every tenth level, as games do for people. It happens once, on the day on which the level was
// reached, and only for levels that are open to teams.
void Mates::TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time) {
  const int level = world.neighbours.LevelAt(mate, time) / 10 * 10;
  const bool isReachedToday = level > world.neighbours.LevelAt(mate, time - DAY);
  if (level < TEAMS_OPEN || !isReachedToday) return;
  const json body = NoticeOf(REACHED_LEVEL, mate, level);
  if (database.Has("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, body.dump())) return;
  world.chat.Say(change, room, mate.id, ROOM_NOTICE, body, time);
}

// A request of more than an hour ago would be over by now, so there is no need to write it.
void Mates::AskForHelp(Transaction& change, const Company& company, const Player& mate, const Slot& slot) {
  constexpr const char* ASKING = "SELECT id FROM message WHERE room = ? AND author = ? AND type IN (?, ?)";
  if (slot.time <= Now() - HOUR || database.Has(ASKING, company.room, mate.id, HELP, PACK)) return;
  const eMessage kind = (slot.chance >> 16) % 8 < 3 ? PACK : HELP;
  // In a small team, the request needs no more helpers than there are other computed members. So it never waits for the
  // player.
  const int64_t others = std::max<int64_t>(1, int64_t(company.mates.size()) - 1);
  json body = {{"rq", std::min(world.helpRequests.HelpersFor(company.room, kind), others)}, {"ap", 0}, {"ids", json::array()}};
  if (kind == PACK) {
    constexpr int CHEAPEST = 11, KINDS = 3;  // packs of cards
    body["packId"] = CHEAPEST + int(slot.chance >> 28) % KINDS;
    body["cards"] = json::array();
  }
  Sign(body, mate);
  world.chat.Say(change, company.room, mate.id, kind, body, slot.time);
}

// Once a week, at a moment that differs from team to team, a computed member buys something for the whole team.
void Mates::BuyForAll(Transaction& change, const Company& company) {
  const int64_t week = WeekOf(Now()), bought = MondayOf(Now()) + Mix(NumberOf(company.room), -week) % WEEK;
  if (bought > Now()) return;
  const Player& buyer = company.mates[size_t(week) % company.mates.size()];
  const bool isPass = week % 2 != 0;
  const Gift gift{"mate-" + std::to_string(week),
                  isPass ? Gift::Pass : Gift::TeamGift,
                  world.content.Read("rewards.json").at(isPass ? "pass" : "teamGift"),
                  {{"sender", buyer.name},
                   {"avatar", std::to_string(buyer.avatar)},
                   {"teamIcon", std::to_string(world.teams.Find(company.room).icon)}}};
  bool isNew = false;  // for any of the players
  for (const json& player : database.Rows("SELECT id FROM player WHERE team = ? AND joined < ?", company.room, bought))
    if (world.gifts.Give(change, player["id"], gift)) isNew = true;
  if (isNew) world.chat.Notice(change, company.room, isPass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, buyer.id);
}

// ---- How they help

void Mates::HelpAll(Transaction& change, const Company& company) {
  for (HelpRequest& request : world.helpRequests.AllIn(change, company.room)) {
    try {
      HelpWith(change, company, request);
    } catch (const std::exception& error) {  // a designer's mistake in what the request brings. It is fulfilled once that is mended
      std::fprintf(stderr, "chat: %s: %s\n", request.body.c_str(), error.what());
    }
  }
}

// One who hasn't helped yet; null if there is none.
static const Player* FindHelper(const std::vector<Player>& mates, const HelpRequest& request) {
  for (size_t i = 0; i < mates.size(); i++) {
    const Player& each = mates[(size_t(request.id) + i) % mates.size()];
    if (each.id != request.author && !request.HasHelped(each.id)) return &each;
  }
  return nullptr;
}

// A player gets one helper after the other within minutes; a computed member waits for an hour. Where friends play together,
// they have an hour to help each other before the computed members do.
void Mates::HelpWith(Transaction& change, const Company& company, HelpRequest& request) {
  const bool isOfMate = std::ranges::find(company.mates, request.author, &Player::id) != company.mates.end();
  const int64_t needed = request.Needed();
  int64_t due = Now() - world.helpRequests.AgeOf(request);
  if (company.isAmongFriends && !isOfMate) due += HOUR;
  for (int64_t helper = 0; helper < needed; helper++) {
    due += isOfMate ? HOUR / needed : 30 + Mix(request.id, helper) % 61;
    if (due > Now()) return;
    if (helper < request.Helped()) continue;  // somebody else has helped by then
    const Player* mate = FindHelper(company.mates, request);
    if (!mate) return;
    world.helpRequests.AddHelper(change, request, mate->id);
    const bool isOver = request.Helped() >= request.Needed();  // after members have left, fewer are needed
    if (isOver) return;
  }
}

}  // namespace home
