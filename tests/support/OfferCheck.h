// OfferCheck.h: checks the rules by which players get offers, and the groups of players that lines of the calendar are meant for.
// It reports offers and events that no player would ever get.
#pragma once
#include <functional>
#include <nlohmann/json.hpp>

#include "support/ContentCheck.h"

// `events` holds the lines of the calendar. `lineOf` returns the line of its file in which an id stands, or 0.
std::vector<ContentFault> CheckOffers(const std::string& content, const nlohmann::json& events,
                                      const std::function<size_t(const std::string& id)>& lineOf);
