// Tuned.h: numbers that designers tune, read from where they stand, so that no test names them.
//
//   EXPECT_EQ(GameData::I->Coin(), coins + Tuned::Number("combo.csv/Combo Pack 1/Coin"));
//
// It is the first one behind these words, in that table of the server (.csv), its events.json, or configuration of the game (.json).
#pragma once
#include <optional>
#include <string>

namespace Tuned {
std::optional<std::string> Find(const std::string& what);  // none when it names no such file
int Number(const std::string& what);
}  // namespace Tuned
