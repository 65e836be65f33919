/*
 * Turns the "keys" and "tables" of one calendar entry into the strings that games read, and notes
 * which files of the content folder those strings point to. The constructor does it all: it first
 * adds the second names, then lists the plain values, then the addresses of the tables. An entry
 * may lack either member, which then adds nothing. Whether the files exist is not looked at here.
 */
#include "calendar/EventSettings.h"

#include <map>

#include "Options.h"

namespace home {

using json = nlohmann::json;

// The level from which on players have an event has two names for some kinds of event, and games read both. Designers write
// only the first one into the calendar.
static const std::map<std::string, std::string> SECOND_NAMES = {{"Unlock_Level_WeekendPack", "Unlock_Level_StartWeekendPack"},
                                                                {"Unlock_Level_GameTheme", "Unlock_GameTheme"},
                                                                {"Unlock_Level_Pinatas", "Unlock_Level_Pinata"},
                                                                {"Unlock_Level_WelcomeBack", "Unlock_Level_Welcome_Back"},
                                                                {"Unlock_Level_Festival", "Unlock_Level_Fireball"},
                                                                {"Unlock_Level_Endless", "Unlock_Level_EndlessSale"},
                                                                {"Unlock_Level_RemoveAds", "Unlock_Remove_Ads_Offer"},
                                                                {"Unlock_Level_WeeklyContest", "Unlock_Level_Event_Weekly_Contest"},
                                                                {"Unlock_Level_SuperSale", "Unlock_Level_Super_Sale"},
                                                                {"Unlock_Level_DailyBonusAds", "Unlock_Level_Daily_Ads_Bonus"},
                                                                {"Unlock_Level_CollectItems", "Unlock_Level_Event_Collect_Items"},
                                                                {"Unlock_Level_PurchaseBonus", "Unlock_Level_EventRecharge"},
                                                                {"Unlock_Level_TeamGift", "Unlock_Level_Team_Gift"},
                                                                {"Unlock_Level_ComboPack", "Unlock_Level_On_Sale"},
                                                                {"Unlock_Level_PromotionPack", "Unlock_Level_Promotion"},
                                                                {"Unlock_Level_ChestChase", "Unlock_Level_Chest_Chase"},
                                                                {"Unlock_Level_Endless2", "Unlock_Level_Endless_Sale_2"},
                                                                {"Unlock_Level_OfferTravelDeal", "Unlcok_Level_OfferTravelDeal"},
                                                                {"Unlock_Level_OfferProgress", "Unlock_Level_ProgressPack"}};

EventSettings::EventSettings(const std::string& contentFolder, const json& entry) {
  const std::string address = ADDRESS;
  json values = entry.value("keys", json::object());
  // This comes before the list is filled, so that both names reach games. A second name that the
  // entry already has keeps its own value. With {"Unlock_Level_Pinatas": 12},
  // "Unlock_Level_Pinata" is added with 12 too.
  for (const auto& [first, second] : SECOND_NAMES)
    if (values.contains(first) && !values.contains(second)) values[second] = values[first];
  for (const auto& [key, value] : values.items()) {
    // Games get text for everything. A string is taken as it stands, since dump() would put quotes
    // around it; 3 becomes "3" and true becomes "true".
    const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
    list.push_back({{"key", key}, {"val", text}});
    const bool isOurFile = text.starts_with(address);
    // Only the address is cut off, so the slash after it stays: ADDRESS + "/a.png" is the file
    // contentFolder + "/files/a.png".
    if (isOurFile) files.push_back(contentFolder + "/files" + text.substr(address.size()));
  }

  const json tables = entry.value("tables", json::object());
  for (const auto& [key, table] : tables.items()) {
    // A table's name must be a string here, otherwise get() throws and no settings come about.
    const std::string path = "/tables/" + table.get<std::string>() + ".csv";
    list.push_back({{"key", key}, {"val", address + path}});
    files.push_back(contentFolder + path);
  }
}

}  // namespace home
