#include "rankings/PlayerNames.h"

#include "World.h"
#include "framework/util/PlayerText.h"

namespace home {

const PlayerNames::Holders& PlayerNames::GetHolders() {
  if (isRead) return holders;
  holders.clear();
  for (const json& row : database.Rows("SELECT id, username FROM player ORDER BY rowid"))
    holders.emplace(PlayerText::ToCompare(row["username"].get<std::string>()), row["id"]);
  isRead = true;
  return holders;
}

void PlayerNames::Forget() {
  isRead = false;
  edition++;
}

void PlayerNames::OnChanged(Transaction& change) {
  Forget();
  change.Otherwise([this] { Forget(); });  // somebody may have read the new name meanwhile
}

bool PlayerNames::IsTaken(const std::string& name) { return GetHolders().contains(PlayerText::ToCompare(name)); }

std::string PlayerNames::NameFor(const std::string& player, const std::string& wished) {
  const Holders& taken = GetHolders();
  auto isFree = [&](const std::string& name) {
    auto holder = taken.find(PlayerText::ToCompare(name));
    return holder == taken.end() || holder->second == player;
  };
  std::string name = wished;
  for (int number = 2; !isFree(name); number++) name = wished + std::to_string(number);
  return name;
}

void PlayerNames::MaskOld(Transaction& change) {
  auto mask = [&](const char* read, const char* write) {
    for (const json& each : database.Rows(read)) {
      const std::string name = each["name"], masked = world.words.Masked(name);
      if (masked != name) change.Run(write, masked, each["id"]);
    }
  };
  mask("SELECT id, username AS name FROM player", "UPDATE player SET username = ? WHERE id = ?");
  mask("SELECT id, name FROM team", "UPDATE team SET name = ? WHERE id = ?");
  OnChanged(change);
}

}  // namespace home
