#include "gifts/Gifts.h"

#include <cassert>

#include "World.h"
#include "edited/EditedFile.h"
#include "gifts/Goods.h"

namespace home {

// The table's column `expires` holds when a gift came, plus this time.
static constexpr int64_t EXPIRES = 365 * DAY;
// How long a claimed gift stays known, so that it can't be given again. Team chests give theirs already while they are on, and
// for a long time after their end.
static constexpr int64_t LIFE = LATEST_PRIZE + 30 * DAY;

Gifts::Gifts(World& world) : Part(world) {
  world.content.Watch("rewards.json", [](EditedFile& file) {
    Expect(file.value.is_object(), "goods need names");
    file.KeepUsable([](const EditedFile::Entry& goods) { ReadGoods(goods.value); });
  });
  world.calls.Add("GET", "/api/user/gift", this, &Gifts::GetGifts);
  world.calls.Add("DELETE", "/api/user/gift", this, &Gifts::DeleteGifts);
  world.calls.Add("POST", "/usercheat", this, &Gifts::GiveVersionGift);
}

// ---- Giving

// No gift is dated before older mail, or before this server's first day. Otherwise, a gift that comes while the clock is far
// behind would be too old as soon as the clock is right.
bool Gifts::Give(Transaction& change, const std::string& player, const Gift& gift) {
  assert(!gift.cause.empty());  // the player would get one such gift, and then never another
  json info = json::array();
  for (const auto& [name, value] : gift.info) info.push_back({{"name", name}, {"value", value}});
  const int64_t expires = std::max(Now(), world.born) + EXPIRES;
  const int added = change.Run("INSERT OR IGNORE INTO gift(id, player, cause, source, content, expires, items, info) "
                               "VALUES(?, ?, ?, ?, '', (SELECT MAX(?, IFNULL(MAX(expires), 0)) FROM gift), ?, ?)",
                               world.NewId(), player, gift.cause, gift.source, expires, gift.items.dump(), info.dump());
  return added > 0;
}

// By what games know a gift.
static std::string NameOf(const json& row) { return row["source"] == Gift::Help ? row["id"] : row["cause"]; }

std::string Gifts::Waiting(const std::string& player, const std::string& cause) {
  const json gift = database.One("SELECT id, cause, source FROM gift WHERE player = ? AND cause = ? AND gone = 0", player, cause);
  return gift.is_null() ? "" : NameOf(gift);
}

bool Gifts::Had(const std::string& player, const std::string& cause) {
  return database.Has("SELECT id FROM gift WHERE player = ? AND cause = ?", player, cause);
}

bool Gifts::HasPaid(const std::string& team, const std::string& event, int64_t since) {
  return database.Has(
      "SELECT gift.id FROM gift JOIN player ON player.id = player WHERE team = ? AND cause GLOB ? || '-*' AND expires > ?", team,
      event, since + EXPIRES);
}

int Gifts::NotifyMark(const std::string& player) {
  constexpr int TEAM = 1, INBOX = 2;
  int mark = 0;
  if (world.chat.HasNews(player)) mark += TEAM;
  if (database.Has("SELECT id FROM gift WHERE player = ? AND read = 0 AND gone = 0", player)) mark += INBOX;
  return mark;
}

// ---- Players who change or go

void Gifts::HandOn(Transaction& change, const std::string& from, const std::string& to, eGoesOn progress) {
  if (progress == eGoesOn::From) {
    // The thanks for an update that `to` has claimed went with its progress. The one that goes on may not have had them.
    change.Run("DELETE FROM gift WHERE player = ? AND gone = 1 AND source = ?", to, Gift::Update);
    change.Run("UPDATE OR REPLACE gift SET player = ? WHERE player = ?", to, from);
    return;
  }
  change.Run("DELETE FROM gift WHERE player = ? AND gone = 1 AND source <> ?", from, Gift::Help);
  change.Run("UPDATE OR IGNORE gift SET player = ? WHERE player = ?", to, from);
}

void Gifts::ForgetSender(Transaction& change, const std::string& name) {
  if (name.empty()) return;
  auto sentBy = [](const std::string& sender) { return json{{"name", "sender"}, {"value", sender}}.dump(); };
  change.Run("UPDATE gift SET info = replace(info, ?1, ?2) WHERE instr(info, ?1)", sentBy(name), sentBy("Rollix"));
}

// ---- The mailbox

// Gives the player what has become due since the last look.
void Gifts::CatchUp(Transaction& change, const std::string& player) {
  world.mates.LetCatchUp(change, world.teams.Of(player));  // the computed teammates may have helped meanwhile
  world.teams.LeaveGone(change, player);             // which brings cards back
  world.teamEvents.TryToPayPrizes(change, player);
}

// The game shows prizes of the league only at the league's button. It is there while a league is on, and only for players who
// have come far enough. All others get these prizes as ordinary mail.
bool Gifts::HasLeagueButton(const std::string& player) {
  const char* league = NameInCalendar(eTeamEvent::League);
  if (world.calendar.Find(league, Now()).id.empty()) return false;
  const int level = database.One("SELECT levelMax FROM player WHERE id = ?", player)["levelMax"];
  return level + 1 >= world.calendar.UnlockLevel(league);  // The event opens when its level is the player's next one.
}

json Gifts::GetGifts(Transaction& change, Call& call) {
  constexpr int MOST = 200;  // the newest
  CatchUp(change, call.player);
  ClearOld(change, call.player);

  const bool hasLeagueButton = HasLeagueButton(call.player);
  json gifts = json::array();
  for (const json& row :
       database.Rows("SELECT * FROM gift WHERE player = ? AND gone = 0 ORDER BY rowid DESC LIMIT ?", call.player, MOST)) {
    const json items = json::parse(row["items"].get<std::string>(), nullptr, false);
    const json info = json::parse(row["info"].get<std::string>(), nullptr, false);
    if (!items.is_array() || !info.is_array()) continue;  // from a damaged page of the database
    const bool isAsMail = row["source"] == Gift::League && !hasLeagueButton;
    gifts.push_back({{"giftId", NameOf(row)},
                     {"sourceType", isAsMail ? json(Gift::Mail) : row["source"]},
                     {"content", row["content"]},
                     {"expireTime", row["expires"]},
                     {"items", items},
                     {"info", info}});
  }
  change.Run("UPDATE gift SET read = 1 WHERE player = ? AND read = 0", call.player);
  return {{"data", gifts}};
}

// Deletes claimed gifts when nothing gives them again any more. Only the gift for an update may be asked for at any time, so it
// stays known. A gift counts as old only if newer mail proves that so much time has passed. Otherwise a clock that is ahead for
// an evening would delete everything.
void Gifts::ClearOld(Transaction& change, const std::string& player) {
  change.Run("DELETE FROM gift WHERE player = ?1 AND gone = 1 AND cause NOT GLOB 'version-*' AND expires <= "
             "(SELECT MAX(expires) - ?2 FROM gift WHERE player = ?1 AND expires <= ?3 + ?4)",
             player, LIFE, Now() - DAY, EXPIRES);
  // The team helps several times a day, and each request for help has a cause of its own. So these gifts are known for a month
  // only.
  constexpr int64_t HELP_LIFE = 30 * DAY;
  change.Run("DELETE FROM gift WHERE player = ?1 AND gone = 1 AND source = ?2 AND expires <= "
             "(SELECT MAX(expires) - ?3 FROM gift WHERE player = ?1 AND expires <= ?4 + ?5)",
             player, Gift::Help, HELP_LIFE, Now() - DAY, EXPIRES);
}

// Games name claimed gifts by what `NameOf` gave them. A server from before 31 December 2026 gave them the ids of prizes, which they
// may still know.
json Gifts::DeleteGifts(Transaction& change, Call& call) {
  for (const json& name : call.body["giftIds"])
    if (name.is_string()) change.Run("UPDATE gift SET gone = 1 WHERE player = ?1 AND (id = ?2 OR cause = ?2)", call.player, name);
  return json::object();
}

// ---- The gift that thanks players for an update

// "version_update_gift_4" asks for the one that came with version 4 of saved games. Whatever number a game names, it gets
// the newest one, and each only once. A tester asks without a number, and may do so again each minute.
json Gifts::GiveVersionGift(Transaction& change, Call& call) {
  const std::string request = "version_update_gift", name = call.Text("name");
  if (!name.starts_with(request)) throw Refusal{Invalid, "name"};
  const int newest = world.serverState.NewestSaveVersion();
  std::string cause = "version-" + std::to_string(newest);
  const bool isTest = name == request;
  if (isTest) {
    const bool isTester = database.Has("SELECT id FROM account WHERE id = ? AND tester <> ''", call.account);
    if (!isTester || !world.IsDeveloper(call.request)) throw Refusal{Invalid, "testers only"};
    cause = "version-test-" + std::to_string(Now() / 60);
  } else {
    const int version = std::atoi(name.c_str() + request.size() + 1);
    if (version < 1 || version > newest) throw Refusal{Invalid, "no such version"};
  }
  Give(change, call.player, {cause, Gift::Update, world.content.Read("rewards.json").at("version"), {}});
  return json::object();
}

}  // namespace home
