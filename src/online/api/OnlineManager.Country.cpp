// OnlineManager.Country.cpp: finds out in which country the player lives.
#include "online/api/OnlineManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "services/server/OnlineConfig.h"
#include "services/server/TimeOnline.h"
#include "startup/GameManager.h"

static constexpr const char* GET_COUNTRY_CODE_API = "/convert/ip";

void OnlineManager::SetCountryCode(const std::string& code) {
  Data.ProfileGame.SetCountryCode(code);
  SetDataChanged();
}

void OnlineManager::ResetCountry() {
  Data.IsUpdateCountry = false;
  SetDataChanged();
}

int OnlineManager::GetUserTier() const {
  constexpr int RICHEST = 1, OTHERS = 3;
  for (const char* country : {"us", "de", "uk", "ca", "au", "fr", "it", "kr", "jp", "tw", "hk"})
    if (GetCountryCode() == country) return RICHEST;
  return OTHERS;
}

void OnlineManager::NoteCountry(const std::string& code) {
  SetCountryCode(code);
  Data.IsUpdateCountry = true;
}

// Runs at each start, until the country is known for sure.
Task<> OnlineManager::UpdateCountry() {
  if (IsCountryCertain() && HasCountryCode()) {
    TimeOnline::UpdateTimeZone(GetCountryCode());
    co_return;
  }
  if (GameManager::IsChina) {
    NoteCountry("cn");
    co_return;
  }
  TimeOnline::UpdateTimeZone("");
  co_await Until([] { return DeviceInfo::Online(); });
  const bool isKnown = co_await AskForCountry();
  if (isKnown) co_return;
  Data.ProfileGame.SetDefaultCountry();  // a guess from the device's language; the next start asks again
  SetDataChanged();
}

// Asks our own service, and a public one if ours can't tell. True if there is a country afterwards, be it an older one.
Task<bool> OnlineManager::AskForCountry() {
  const std::string ownAddress = OnlineConfig::GetGlobalURL(eOnlineGlobalDomainKey::CONVERT_IP) + GET_COUNTRY_CODE_API;
  UWRReply own = co_await UWRManager::I->Send("GET", ownAddress);
  auto country = ReadReply<CountryInfo>(own.text);
  if (country && country->IsSuccess() && !country->countryCode.empty()) NoteCountry(Text::Lower(country->countryCode));
  if (HasCountryCode()) co_return true;

  const std::string publicAddress = OnlineConfig::GetGlobalURL(eOnlineGlobalDomainKey::CONVERT_IP_2);
  UWRReply other = co_await UWRManager::I->Send("GET", publicAddress);
  auto otherCountry = ReadReply<CountryInfo2>(other.text);
  const bool isKnown = otherCountry && otherCountry->IsSuccess() && !otherCountry->countryCode.empty();
  if (isKnown) NoteCountry(Text::Lower(otherCountry->countryCode));
  co_return isKnown;
}
