#include "chat/HelpRequests.h"

#include <algorithm>
#include <cassert>

#include "World.h"

namespace home {

// ---- Asking

// Which pack of cards a player asks for, and which cards the player gives for it.
static json ReadPack(const json& wish) {
  constexpr size_t MOST_CARDS = 50;
  const json pack = wish.value("packId", json());
  const bool isPack = pack.is_number_integer() && pack >= HelpRequest::FIRST_PACK && pack <= HelpRequest::LAST_PACK;
  if (!isPack) throw Refusal{Invalid, "packId"};
  json cards = json::array();
  for (const json& card : wish.value("cards", json::array()))
    if (card.is_number_integer() && cards.size() < MOST_CARDS) cards.push_back(card);
  return {{"packId", pack}, {"cards", cards}};
}

json HelpRequests::Begin(Transaction& change, const ChatVisitor& visitor, eMessage kind, const json& wish) {
  if (visitor.room.starts_with(Chat::SUPPORT)) throw Refusal{Invalid, "for teams"};
  const bool isPack = kind == PACK;
  json body = isPack ? ReadPack(wish) : json::object();

  const json last = database.One("SELECT lastHelp, lastPack FROM player WHERE id = ?", visitor.player);
  const int64_t wait = last[isPack ? "lastPack" : "lastHelp"].get<int64_t>() + WAIT - Now();
  if (wait > 0) throw Refusal{TooEarly, std::to_string(wait)};
  const bool isOneTooMany = !world.limits.Count(change, visitor.person, isPack ? "pack" : "help");
  if (isOneTooMany) throw Refusal{TooEarly, std::to_string(WAIT)};
  if (isPack) change.Run("UPDATE player SET lastPack = ? WHERE id = ?", Now(), visitor.player);
  else change.Run("UPDATE player SET lastHelp = ? WHERE id = ?", Now(), visitor.player);

  body.update({{"rq", HelpersFor(visitor.room, kind)}, {"ap", 0}, {"ids", json::array()}});
  return body;
}

int64_t HelpRequests::HelpersFor(const std::string& room, eMessage kind) {
  const int64_t others = int64_t(world.teams.Members(room).size()) - 1;
  return std::clamp<int64_t>(others, 1, kind == PACK ? PACK_HELPERS : HELPERS);
}

// ---- Helping

std::vector<HelpRequest> HelpRequests::AllIn(Transaction& change, const std::string& room) {
  std::vector<HelpRequest> requests;
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (?, ?)", room, HELP, PACK)) {
    try {
      requests.emplace_back(row);
    } catch (const json::parse_error&) {  // the message comes from a damaged page of the database
      change.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    }
  }
  return requests;
}

// If the clock was ahead when the request was written, it is so old that nothing waits for it any more.
int64_t HelpRequests::AgeOf(const HelpRequest& request) const {
  const int64_t age = Now() - request.created;
  const bool wasClockAhead = age < 0;
  return wasClockAhead ? DAY : age;
}

json HelpRequests::Help(Transaction& change, const ChatVisitor& visitor, int64_t id) {
  const json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type IN (?, ?)", visitor.room, id, HELP, PACK);
  if (row.is_null() || row["author"] == visitor.player) throw Refusal{NotThere, "no such request"};
  HelpRequest request(row);
  if (request.HasHelped(visitor.player)) throw Refusal{Exists, "helped already"};
  AddHelper(change, request, visitor.player);
  world.players.CountHelp(change, visitor.player);
  json answer = request.ToAnswer();
  answer["helpScore"] = database.One("SELECT helpScore FROM player WHERE id = ?", visitor.player)["helpScore"];
  return answer;
}

void HelpRequests::AddHelper(Transaction& change, HelpRequest& request, const std::string& helper) {
  request.AddHelper(helper);
  Update(change, request);
}

void HelpRequests::EndComplete(Transaction& change, const std::string& room) {
  for (HelpRequest& request : AllIn(change, room))
    if (request.Needed() > HelpersFor(room, request.kind)) Update(change, request);
}

// Writes down how many have helped. If these are enough, the author gets the goods, and the request ends.
void HelpRequests::Update(Transaction& change, HelpRequest& request) {
  request.SetNeeded(std::min(request.Needed(), HelpersFor(request.room, request.kind)));
  request.updated = Now();
  json changes = {{"updateMsgs", {request.ToJson()}}};
  if (request.Helped() < request.Needed()) {
    change.Run("UPDATE message SET body = ?, updated = ? WHERE room = ? AND id = ?", request.body, Now(), request.room, request.id);
  } else {
    // The goods come before the request is deleted: if that fails, the request stays.
    const bool isGiven = GiveGoods(change, request);
    if (isGiven) changes["giftUsers"] = {request.author};
    change.Run("DELETE FROM message WHERE room = ? AND id = ?", request.room, request.id);
    changes["delIds"] = {request.id};
  }
  world.chat.TellChanges(change, request.room, changes);
}

// ---- What a request brings

// For the gift that a request for a pack ends with: which cards the player has given for it, and when the request was made.
// The player's game may never have heard that it was made. And the progress that has paid the cards knows them by this time.
static std::map<std::string, std::string> CardsGiven(const HelpRequest& request) {
  return {{"given", request.Cards()}, {"givenAt", std::to_string(request.created)}};
}

// Whom the gift names as its sender: the last person who has helped, or else the last of the computed members.
static std::string SenderOf(const HelpRequest& request) {
  const std::vector<std::string> helpers = request.Helpers();
  assert(!helpers.empty());
  const auto person = std::find_if_not(helpers.rbegin(), helpers.rend(), &Neighbours::IsOne);
  return person == helpers.rend() ? helpers.back() : *person;
}

// False: the author is a computed player, who needs nothing.
bool HelpRequests::GiveGoods(Transaction& change, const HelpRequest& request) {
  const bool isPerson = database.Has("SELECT id FROM player WHERE id = ?", request.author);
  if (!isPerson) return false;
  const std::string sender = SenderOf(request);
  Gift gift;
  gift.cause = "help-" + request.room + "-" + std::to_string(request.id) + "-" + std::to_string(request.created);
  gift.source = Gift::Help;
  gift.info = {{"sender", world.players.NameOf(sender)}, {"avatar", std::to_string(world.players.AvatarOf(sender))}};
  if (request.IsPack()) {
    constexpr int AS_PACK = 2;  // see RewardWay
    gift.items = json::array({{{"addType", AS_PACK}, {"rewardType", request.Pack()}, {"amount", 1}}});
    gift.info.merge(CardsGiven(request));
  } else {
    gift.items = world.content.Read("rewards.json").at("help");
  }
  return world.gifts.Give(change, request.author, gift);
}

// The cards come by mail, so that they aren't lost together with an answer. Gives the gift's id; empty if the player has
// given no cards.
std::string HelpRequests::GiveCardsBack(Transaction& change, const HelpRequest& request) {
  const std::string cards = request.Cards().empty() ? request.KeptCards() : request.Cards();
  if (cards.empty()) return "";
  const Team team = world.teams.Find(request.room);  // which may be gone
  const std::string cause = "cards-" + request.room + "-" + std::to_string(request.id);
  std::map<std::string, std::string> info = CardsGiven(request);
  info["cards"] = cards;
  info["sender"] = team.id.empty() ? "Rollix" : team.name;
  info["teamIcon"] = std::to_string(team.icon);
  world.gifts.Give(change, request.author, {cause, Gift::Help, json::array(), info});
  return world.gifts.Waiting(request.author, cause);
}

// ---- The end

json HelpRequests::Cancel(Transaction& change, const ChatVisitor& visitor, int64_t id) {
  const json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type = ? AND author = ?", visitor.room, id,
                                PACK, visitor.player);
  if (row.is_null()) throw Refusal{NotThere, "no such request"};
  const HelpRequest request(row);
  const int64_t wait = CANCEL_WAIT - AgeOf(request);
  if (wait > 0) throw Refusal{TooEarly, std::to_string(wait)};
  change.Run("DELETE FROM message WHERE room = ? AND id = ?", request.room, request.id);
  world.chat.TellChanges(change, request.room, {{"delIds", {request.id}}});
  const std::string gift = GiveCardsBack(change, request);
  json answer = request.ToAnswer();
  // The answer brings the cards at once. The game then passes over the gift with the same ones.
  answer["giftId"] = request.Cards().empty() ? "" : gift;
  return answer;
}

void HelpRequests::EndAllOf(Transaction& change, const std::string& room, const std::string& player) {
  for (const HelpRequest& request : AllIn(change, room))
    if (request.IsPack() && request.author == player) GiveCardsBack(change, request);
  change.Run("DELETE FROM message WHERE room = ? AND author = ? AND type IN (?, ?)", room, player, HELP, PACK);
  const json all = {{{"userId", player}, {"type", HELP}}, {{"userId", player}, {"type", PACK}}};
  world.chat.TellChanges(change, room, {{"delUserMsgs", all}});
}

void HelpRequests::KeepCards(Transaction& change, const std::string& player) {
  change.Run("UPDATE message SET body = json_set(body, '$.kept', json_extract(body, '$.cards'), '$.cards', json('[]')) "
             "WHERE author = ? AND type = ? AND json_valid(body) AND json_array_length(body, '$.cards') > 0",
             player, PACK);
  change.Run("UPDATE gift SET info = (SELECT json_group_array(json(value)) FROM json_each(info) "
             "WHERE json_extract(value, '$.name') <> 'given') WHERE player = ? AND json_valid(info) AND info GLOB '*\"given\"*'",
             player);
}

}  // namespace home
