#include "rankings/PlayerNames.h"

#include <unicode/normalizer2.h>
#include <unicode/uspoof.h>

#include <algorithm>
#include <array>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

// The server writes under this name itself, so no player may have it.
static constexpr const char *SERVERS_NAME = "Rollix", *SERVER = "the server";

// ---- Names that look alike

// Without the differences between capital and small letters, and between wide and narrow ones.
static std::string Folded(const std::string& name) {
  std::string folded;
  icu::StringByteSink<std::string> sink(&folded);
  UErrorCode error = U_ZERO_ERROR;
  icu::Normalizer2::getNFKCCasefoldInstance(error)->normalizeUTF8(0, name, sink, nullptr, error);
  return U_SUCCESS(error) ? folded : name;
}

// Each letter becomes the most usual one that looks like it: a Cyrillic "а" becomes a Latin one, and "1" becomes "l".
static std::string WithUsualLetters(const std::string& name) {
  static UErrorCode openError = U_ZERO_ERROR;
  static const USpoofChecker* const letters = uspoof_open(&openError);
  constexpr size_t MOST_LETTERS_FOR_ONE = 32;  // bytes
  std::string usual(name.size() * MOST_LETTERS_FOR_ONE, '\0');
  UErrorCode error = openError;
  const int32_t length = uspoof_getSkeletonUTF8(letters, 0, name.data(), int32_t(name.size()), usual.data(), int32_t(usual.size()),
                                                &error);
  return U_SUCCESS(error) ? usual.substr(0, size_t(length)) : name;
}

// Two names look alike if they share one of these. The first is the same for "ROLLIX" and "rollix", the second for "Rollix" and
// "RolIix", which is written with a capital i.
static std::array<std::string, 2> LooksOf(const std::string& name) {
  return {WithUsualLetters(Folded(name)), Folded(WithUsualLetters(name))};
}

// ---- Who has which name

const PlayerNames::Holders& PlayerNames::GetHolders() {
  if (isRead) return holders;
  holders.clear();
  auto add = [this](const std::string& name, const std::string& holder) {
    for (const std::string& look : LooksOf(name)) holders.emplace(look, holder);
  };
  add(SERVERS_NAME, SERVER);
  for (const json& row : database.Rows("SELECT id, username FROM player WHERE username <> '' ORDER BY rowid"))
    add(row["username"], row["id"]);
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

std::vector<std::string> PlayerNames::HoldersOf(const std::string& name) {
  const Holders& all = GetHolders();
  std::vector<std::string> found;
  for (const std::string& look : LooksOf(name)) {
    const auto holder = all.find(look);
    if (holder != all.end()) found.push_back(holder->second);
  }
  return found;
}

bool PlayerNames::IsTaken(const std::string& name) { return !HoldersOf(name).empty(); }

std::string PlayerNames::PlayerCalled(const std::string& name) {
  const std::vector<std::string> found = HoldersOf(name);
  const bool isPlayers = !found.empty() && found[0] != SERVER;
  return isPlayers ? found[0] : "";
}

std::string PlayerNames::NameFor(const std::string& player, const std::string& wished) {
  auto isFree = [&](const std::string& name) {
    const std::vector<std::string> found = HoldersOf(name);
    return size_t(std::ranges::count(found, player)) == found.size();
  };
  std::string name = wished;
  for (int number = 2; !isFree(name); number++) {
    const std::string digits = std::to_string(number);
    name = Text::Cut(wished, PlayerText::LONGEST_NAME - digits.size()) + digits;
  }
  return name;
}

// ---- Changes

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
