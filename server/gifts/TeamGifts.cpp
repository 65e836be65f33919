#include "gifts/TeamGifts.h"

#include <algorithm>

#include "World.h"
#include "gifts/Goods.h"

namespace home {

TeamGifts::TeamGifts(World& world) : Part(world) { world.calls.Add("POST", "/tracking/userlogs", this, &TeamGifts::PostLogs); }

// A game reports when its player plays and what the player buys. The server keeps none of that: it only hands out what
// somebody has bought for the whole team.
json TeamGifts::PostLogs(Transaction& change, Call& call) {
  constexpr size_t MOST_LOGS = 50, LONGEST_LOG = 2000;
  const json& logs = call.body["logs"];
  if (!logs.is_array()) throw Refusal{Invalid, "logs"};
  for (size_t i = 0; i < std::min(logs.size(), MOST_LOGS); i++) {
    const bool isGift = logs[i].is_object() && logs[i].value("logName", json()) == "teamgift";
    const bool isShort = logs[i].dump(-1, ' ', false, json::error_handler_t::replace).size() <= LONGEST_LOG;
    if (isGift && isShort) Share(change, call, ReadPurchase(logs[i], call.player));
  }
  return json::object();
}

// One value of a game's report. It has the names of all values in one list, and the values in another.
static std::string ValueOf(const json& report, const char* name) {
  const json names = report.value("keys", json::array()), values = report.value("vals", json::array());
  for (size_t i = 0; i < names.size() && i < values.size(); i++)
    if (names[i] == name && values[i].is_string()) return values[i];
  return "";
}

// The payment may arrive after the buyer has left the team, or changed it. So games name the team for which the pack was
// ordered; those from before 2 January 2027 don't. A player can name only a team whose room knows the player, as it tells who
// comes and goes.
std::string TeamGifts::TeamOf(const std::string& buyer, const std::string& named) {
  const bool wasThere = database.Has("SELECT id FROM message WHERE room = ? AND author = ?", named, buyer);
  const bool isTeam = !world.teams.Find(named).id.empty();
  return wasThere && isTeam ? named : world.teams.Of(buyer);
}

TeamGifts::Purchase TeamGifts::ReadPurchase(const json& report, const std::string& buyer) {
  Purchase purchase;
  purchase.buyer = buyer;
  purchase.team = TeamOf(buyer, ValueOf(report, "team"));
  purchase.pack = ValueOf(report, "pack");
  purchase.offer = ValueOf(report, "eventId");
  purchase.isPass = purchase.pack == "Mission Pass";
  const std::string transaction = ValueOf(report, "transId");
  purchase.payment = "teamgift-" + transaction;
  // Packs that were paid in another way than with money have no number of a payment. A player can have each only once while
  // an offer is on.
  if (transaction.empty()) purchase.payment += purchase.offer + "-" + purchase.pack + "-" + buyer;
  return purchase;
}

void TeamGifts::Share(Transaction& change, const Call& call, const Purchase& purchase) {
  const bool isKnown = database.Has("SELECT id FROM payment WHERE id = ?", purchase.payment);
  if (isKnown || purchase.offer.empty() || purchase.team.empty()) return;
  const Running offer = FindOffer(purchase);
  if (offer.id.empty()) return;
  const json goods = GoodsForMates(purchase, offer);
  if (goods.empty()) return;
  const bool isOneTooMany = !world.limits.CountPayment(change, call.Person(), purchase.pack, LatestOffer(purchase).id);
  if (isOneTooMany) return;  // so many are invented
  change.Run("INSERT INTO payment VALUES(?)", purchase.payment);
  GiveToMates(change, purchase, goods);
}

void TeamGifts::GiveToMates(Transaction& change, const Purchase& purchase, const json& goods) {
  const Gift gift{purchase.payment,
                  purchase.isPass ? Gift::Pass : Gift::TeamGift,
                  goods,
                  {{"sender", world.players.NameOf(purchase.buyer)},
                   {"avatar", std::to_string(world.players.AvatarOf(purchase.buyer))},
                   {"teamIcon", std::to_string(world.teams.Find(purchase.team).icon)}}};
  for (const Player& mate : world.teams.Members(purchase.team))
    if (!mate.computed && mate.id != purchase.buyer) world.gifts.Give(change, mate.id, gift);
  world.chat.Notice(change, purchase.team, purchase.isPass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, purchase.buyer);
}

// ---- The offer in the calendar

// Payments that come later count for nothing.
static constexpr int64_t LATEST_PAYMENT = 120 * DAY;

// The latest offer that sells this kind of pack, or the one with an id.
Running TeamGifts::LatestOffer(const Purchase& purchase, const std::string& id) const {
  const char* kind = purchase.isPass ? "MissionPass" : "TeamGift";
  // Looks back from tomorrow, since the player's day may have begun earlier than the server's.
  for (int64_t time = Now() + DAY; time > Now() - LATEST_PAYMENT; time -= DAY) {
    Running offer = world.calendar.Find(kind, time);
    if (!offer.id.empty() && (id.empty() || offer.id == id)) return offer;
  }
  return {};
}

Running TeamGifts::FindOffer(const Purchase& purchase) const {
  Running offer = LatestOffer(purchase, purchase.offer);
  if (!offer.id.empty()) return offer;
  // A designer may have given the offer another id since. Its old one ends with its first day.
  const std::string firstDay = purchase.offer.substr(purchase.offer.rfind('-') + 1);
  const bool isRecent = firstDay >= DateId(Now() - LATEST_PAYMENT);
  return isRecent ? LatestOffer(purchase) : Running();
}

// Empty if the offer has no such pack.
json TeamGifts::GoodsForMates(const Purchase& purchase, const Running& offer) const {
  if (purchase.isPass) return world.content.Read("rewards.json").at("pass");
  json goods = json::array();
  const std::string table = offer.line.value("tables", json::object()).value("ConfigURL", "");
  for (Row& row : world.content.Table(table)) {
    const bool isForMates = row["offerType"] == purchase.pack && IsSame(row["isOwner"], "false");
    const int amount = ToNumber(row["amount"]);
    if (!isForMates || amount <= 0) continue;
    goods.push_back({{"rewardType", RewardKind(row["rewardType"])}, {"amount", amount}, {"addType", RewardWay(row["addType"])}});
  }
  return goods;
}

}  // namespace home
