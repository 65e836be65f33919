/*
 * The body's JSON is parsed once, questions are answered from the parsed content, and each change
 * is written back into `body` at once, so that the two agree. Storing the message is left to the
 * caller.
 */
#include "chat/HelpRequest.h"

#include <algorithm>

namespace home {

using json = nlohmann::json;

// In the body, "rq" says how many must help, "ids" who has, and "ap" how many that are.
HelpRequest::HelpRequest(const json& row) : Message(row), content(json::parse(body)) {}

int64_t HelpRequest::Needed() const { return content.at("rq"); }
int64_t HelpRequest::Helped() const { return int64_t(content.at("ids").size()); }

bool HelpRequest::HasHelped(const std::string& player) const {
  const json& helpers = content.at("ids");
  return std::ranges::find(helpers, json(player)) != helpers.end();
}

std::vector<std::string> HelpRequest::Helpers() const { return content.at("ids"); }

void HelpRequest::SetNeeded(int64_t needed) {
  content["rq"] = needed;
  Write();
}

// A player who is already in the list would count twice, so HasHelped must be asked before.
void HelpRequest::AddHelper(const std::string& player) {
  content["ids"].push_back(player);
  content["ap"] = content["ids"].size();
  Write();
}

void HelpRequest::Write() { body = content.dump(-1, ' ', false, json::error_handler_t::replace); }

// A body without "packId" means pack 11.
int HelpRequest::Pack() const { return content.value("packId", FIRST_PACK + 1); }

// An absent list gives an empty text.
std::string HelpRequest::CardsIn(const char* list) const {
  std::string cards;
  for (const json& card : content.value(list, json::array())) cards += (cards.empty() ? "" : ";") + card.dump();
  return cards;
}

}  // namespace home
