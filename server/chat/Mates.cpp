#include "chat/Mates.h"

#include <algorithm>

#include "World.h"

namespace home {

static constexpr int64_t HOUR = 3600;

bool Mates::HaveCaughtUp(const std::string& room) const {
  auto found = caughtUp.find(room);
  return found != caughtUp.end() && found->second == Now();
}

void Mates::LetCatchUp(Transaction& change, const std::string& room) {
  if (room.empty() || HaveCaughtUp(room)) return;
  caughtUp[room] = Now();
  try {
    if (room.starts_with(Chat::SUPPORT)) world.mateAnswers.GiveAsSupport(change, room);
    else CatchUp(change, room);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
}

void Mates::CatchUp(Transaction& change, const std::string& room) {
  Company company{.room = room, .mates = world.teams.Members(room)};
  world.seasons.TellRanks(change, room, company.mates);
  const size_t people = std::erase_if(company.mates, [](const Player& each) { return !each.computed; });
  company.isAmongFriends = people > 1;
  world.mateAnswers.Give(change, company);
  if (company.mates.empty()) return;
  world.mateTalk.CatchUp(change, company);
  HelpAll(change, company);
  BuyForAll(change, company);
}

// Once a week, at a moment that differs from team to team, a computed member buys something for the whole team. Perhaps
// nobody has looked since last week's was bought, so that one comes, too.
void Mates::BuyForAll(Transaction& change, const Company& company) {
  for (int64_t week : {WeekOf(Now()) - 1, WeekOf(Now())}) BuyInWeek(change, company, week);
}

void Mates::BuyInWeek(Transaction& change, const Company& company, int64_t week) {
  const int64_t bought = FIRST_MONDAY + week * WEEK + Mix(NumberOfRoom(company.room), -week) % WEEK;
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
