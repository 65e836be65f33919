// OfferCheck.h: offers by rules, and the players that lines of the calendar are for: what nobody would ever get.
#pragma once
#include <functional>
#include <nlohmann/json.hpp>

#include "support/ContentCheck.h"

// `events`: the calendar, line by line. `lineOf` finds an id in it; 0 when there is none.
std::vector<ContentFault> CheckOffers(const std::string& content, const nlohmann::json& events,
                                      const std::function<size_t(const std::string& id)>& lineOf);
