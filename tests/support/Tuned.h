// Tuned.h: reads numbers that designers tune from the designers' files. So tests don't have to repeat them, and don't fail when
// they change.
//
//   EXPECT_EQ(GameData::I->Coin(), coins + Tuned::Number("combo.csv/Combo Pack 1/Coin"));
//
// The first part names the file: a table of the server (.csv), the server's events.json or rewards.json, or a configuration of the
// game (.json). The value is the first one in it that follows the other parts, in their order.
#pragma once
#include <optional>
#include <string>

namespace Tuned {
// Nothing if `what` doesn't begin with the name of a .csv or .json file and a slash. Throws a BedError if that file is missing,
// or doesn't hold the other parts.
std::optional<std::string> Find(const std::string& what);
int Number(const std::string& what);
}  // namespace Tuned
