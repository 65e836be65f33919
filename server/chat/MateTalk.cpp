#include "chat/MateTalk.h"

#include <algorithm>
#include <deque>

#include "World.h"
#include "chat/Moments.h"
#include "chat/Talk.h"
#include "teams/TeamRules.h"

namespace home {

static constexpr const char* FILE_NAME = "chat.json";

MateTalk::MateTalk(World& world) : Part(world) { world.content.Watch(FILE_NAME, &CheckTalk); }

static json NoticeOf(eNotice notice, const Player& mate, int level = 0) {
  return {{"nid", notice}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
}

// Time is divided into slots of five minutes. In each of them, chance decides whether one of the computed members does
// something, and when. A waking day has 192 slots.
struct MateTalk::Slot {
  static constexpr int64_t LENGTH = 300;  // seconds
  enum class eDeed { Nothing, Talk, TellLevel, AskForHelp };

  // Each decision takes other digits of the same number.
  Slot(int64_t room, int64_t number) : chance(Mix(room, number)), chanceAmongFriends(Mix(number, room)) {
    constexpr uint32_t TALKS = 6, LEVELS = 16, REQUESTS = 16, OF = 200;  // of so many slots
    time = number * LENGTH + chance % LENGTH;
    const uint32_t one = (chance >> 16) % OF;
    if (one < TALKS) deed = eDeed::Talk;
    else if (one < TALKS + LEVELS) deed = eDeed::TellLevel;
    else if (one < TALKS + LEVELS + REQUESTS) deed = eDeed::AskForHelp;
  }
  const Player& Who(const std::vector<Player>& mates) const { return mates[(chance >> 9) % mates.size()]; }
  const json& OneOf(const Lines& lines) const { return lines[(chance >> 3) % lines.size()]; }
  // Among friends they speak seldom, since the friends' own lines would get lost among theirs.
  bool IsQuietAmongFriends() const {
    const uint32_t oneOf = deed == eDeed::Talk ? 3 : 10;
    return chanceAmongFriends % oneOf != 0;
  }

  uint32_t chance, chanceAmongFriends;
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
void MateTalk::CatchUp(Transaction& change, const Company& company) {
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

  const int64_t roomNumber = NumberOfRoom(room);
  int64_t next = last + 1;
  for (Slot slot(roomNumber, next); slot.time <= Now(); slot = Slot(roomNumber, next)) {
    Announce(world, change, room, arrived, slot.time);
    Do(change, company, slot);
    next++;
  }
  Announce(world, change, room, arrived, Now());
  if (row.is_null() || row["slot"] != next - 1) change.Run("INSERT OR REPLACE INTO talk VALUES(?, ?)", room, next - 1);
}

void MateTalk::Do(Transaction& change, const Company& company, const Slot& slot) {
  const Player& mate = slot.Who(company.mates);
  if (slot.deed == Slot::eDeed::Nothing || mate.joined > slot.time || IsNight(slot.time)) return;
  if (company.isAmongFriends && slot.IsQuietAmongFriends()) return;
  switch (slot.deed) {
    case Slot::eDeed::Nothing: break;
    case Slot::eDeed::Talk: SayLine(change, company.room, mate, slot); break;
    case Slot::eDeed::TellLevel: TellLevel(change, company.room, mate, slot.time); break;
    case Slot::eDeed::AskForHelp: AskForHelp(change, company, mate, slot); break;
  }
}

// A line that nobody has said for two weeks. When all have been said, the mate keeps quiet.
void MateTalk::SayLine(Transaction& change, const std::string& room, const Player& mate, const Slot& slot) {
  const json talk = world.content.Read(FILE_NAME).value("lines", json::array());
  Lines lines = FindLines(talk, world.teams.Find(room).mood, slot.time);
  const std::set<std::string> said = world.chat.TextsSince(room, slot.time - 2 * WEEK);
  std::erase_if(lines, [&](const json& line) { return said.contains(line["text"]); });
  if (lines.empty()) return;
  json body = ToBody(slot.OneOf(lines));
  Sign(body, mate);
  world.chat.Say(change, room, mate.id, TEXT, body, slot.time);
}

// A computed member tells of every tenth level, as games do for people. It happens once, on the day on which the level was
// reached, and only for levels that are open to teams.
void MateTalk::TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time) {
  const int level = world.neighbours.LevelAt(mate, time) / 10 * 10;
  const bool isReachedToday = level > world.neighbours.LevelAt(mate, time - DAY);
  if (level < TEAMS_OPEN || !isReachedToday) return;
  const json body = NoticeOf(REACHED_LEVEL, mate, level);
  if (database.Has("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, body.dump())) return;
  world.chat.Say(change, room, mate.id, ROOM_NOTICE, body, time);
}

// A request of more than an hour ago would be over by now, so there is no need to write it.
void MateTalk::AskForHelp(Transaction& change, const Company& company, const Player& mate, const Slot& slot) {
  constexpr const char* ASKING = "SELECT id FROM message WHERE room = ? AND author = ? AND type IN (?, ?)";
  if (slot.time <= Now() - 3600 || database.Has(ASKING, company.room, mate.id, HELP, PACK)) return;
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

}  // namespace home
