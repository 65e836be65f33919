// Talk.h: chooses lines of content/chat.json for the computed members of a team. Some lines they say by themselves, and
// others answer players:
//
//   {"to": ["are you real"], "always": true, "text": "I'm played by the game, {name}", "de": "Ich werde vom Spiel gespielt, {name}"}
#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <vector>

namespace home {

using Lines = std::vector<nlohmann::json>;

// Those among `lines` that fit a team's mood and the hour.
Lines FindLines(const nlohmann::json& lines, const std::string& mood, int64_t time);

// Those among `answers` that fit a player's text, however the player spells it. Each has a list `to` of phrases. The first
// answer with such a phrase counts, and all others with the same list. An answer without that list fits every text.
Lines FindAnswers(const nlohmann::json& answers, const std::string& text);

// A line as a message's body, with its translations, so that each player reads it in the game's language. `name` takes the
// place of "{name}".
nlohmann::json ToBody(const nlohmann::json& line, const std::string& name = "");

}  // namespace home
