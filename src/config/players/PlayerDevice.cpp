// PlayerDevice.cpp: makes the id, and knows the countries.
#include "config/players/PlayerDevice.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "framework/util/Utility.h"
#include "startup/GameManager.h"

// Languages and countries are both in lower case here. Several languages may share a country:
// "no", "nb" and "nn" all lead to "no".
const Map<std::string, std::string> PlayerDevice::CountryCodeDict = {
    {"af", "za"}, {"ar", "sa"}, {"eu", "es"}, {"be", "by"}, {"bg", "bg"}, {"ca", "es"}, {"zh", "cn"}, {"cs", "cz"}, {"da", "dk"},
    {"nl", "nl"}, {"en", "us"}, {"et", "ee"}, {"fo", "fo"}, {"fi", "fi"}, {"fr", "fr"}, {"de", "de"}, {"el", "gr"}, {"he", "il"},
    {"hu", "hu"}, {"is", "is"}, {"id", "id"}, {"it", "it"}, {"ja", "jp"}, {"ko", "kr"}, {"lv", "lv"}, {"lt", "lt"}, {"no", "no"},
    {"nb", "no"}, {"nn", "no"}, {"pl", "pl"}, {"pt", "pt"}, {"ro", "ro"}, {"ru", "ru"}, {"sr", "rs"}, {"hr", "rs"}, {"bs", "rs"},
    {"sk", "sk"}, {"sl", "si"}, {"es", "es"}, {"sv", "se"}, {"th", "th"}, {"tr", "tr"}, {"uk", "ua"}, {"vi", "vn"},
};

std::string PlayerDevice::GetDefaultCountry() { return CountryCodeDict.Get(DeviceInfo::Language(), "xx"); }

bool PlayerDevice::IsShowUpdatePolicy() {
  static constexpr std::string_view COUNTRIES = "AT BE BG HR CY CZ DK EE FI FR DE GR HU IE IT LV LT LU MT NL PL PT RO SK SI ES SE";
  const bool isShownAlready = Preferences::GetInt("SHOW_UPDATE_POLICY") == 1;
  // The stored mark comes before everything else: once it is 1, the answer is no, even with cheats
  // on. This function only reads the mark.
  if (isShownAlready) return false;
  const std::string country = DeviceInfo::Country();
  // The spaces in the list keep a code from matching across two neighbours: "TB" would be found in
  // "ATBE", but not in "AT BE". The length check stops an empty country, which any text contains.
  const bool isAskedByLaw = country.size() == 2 && Text::Contains(COUNTRIES, country, true);
  return isAskedByLaw || GameManager::UseCheat;
}

const std::string& PlayerDevice::GetUDID() {
  // Made at the first call and then kept until the program ends. The server knows the player by
  // this text, so a change to its ingredients, their order or the length of 32 would turn existing
  // players into new ones.
  static std::string id;
  // Several players may share a computer. Each has a data folder, which makes the ids differ.
  if (id.empty()) id = Encoding::Sha256(Utility::GetAndroidAdvertiserId() + Files::DataFolder()).substr(0, 32);
  return id;
}

void PlayerDevice::GetAdvertisingIdAsync(const Action<std::string>& callback) { callback(GetUDID()); }
