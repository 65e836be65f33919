// AccountCommands.cpp: changes the player's country and payments.
#include "tools/cheats/AccountCommands.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/rules/UserSegment.h"
#include "online/api/OnlineManager.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/store/EvaluateUserManager.h"
#include "tools/cheats/CheatMenu.h"

FIELDS_OF(AccountCommands, buttonChangeCountry, countryList, cheatPayType, defaultPayType)
METHODS_OF(AccountCommands, OnButtonChangeCountryClick, CommandAddTotalIAPValue, CommandLogTotalIAPValue, OnShowBanner,
           OnHideBanner, OnExportResources)

// The group that testers have chosen, as an eUserPaySegment. `Invalid` stands for none.
static int ForcedPayment() { return Preferences::GetInt("forcePaySegmentType", int(eUserPaySegment::Invalid)); }

void AccountCommands::Awake() {
  std::vector<std::string> segments;
  for (int type = 0; type <= int(eUserPaySegment::Invalid); type++) segments.push_back(NameOf(eUserPaySegment(type)));
  cheatPayType->SetOptions(segments, ForcedPayment());
  cheatPayType->onChanged.Add(this, &AccountCommands::OnPayType);
  UpdateSegmentCheat();
}

void AccountCommands::OnEnable() {
  Listen(CheatMenu::OnShowHideCheatGroup, &AccountCommands::UpdateCountryUI);
  UpdateCountryUI();
}

// ---- The country

void AccountCommands::OnButtonChangeCountryClick() {
  OnlineManager::I->SetCountryCode(countryList.at(size_t(countCountry)));
  countCountry = (countCountry + 1) % int(countryList.size());
  UpdateCountryUI();
}

void AccountCommands::UpdateCountryUI() {
  const OnlineManager& online = *OnlineManager::I;
  SetWords(buttonChangeCountry,
           Text::Format("Country: {0} (Tier {1})", Text::Upper(online.GetCountryCode()), online.GetUserTier()));
}

// ---- What the player has paid

void AccountCommands::OnPayType(int type) {
  if (type == ForcedPayment()) return;
  Preferences::SetInt("forcePaySegmentType", type);
  UpdateSegmentCheat();
  DynamicLiveOpsManager::I->UpdateLiveOpsEvents();
}

void AccountCommands::UpdateSegmentCheat() { defaultPayType->SetText("pay: " + NameOf(UserSegment::Payment())); }

// Two records hold the sum that the player has paid, and both have to agree.
void AccountCommands::CommandAddTotalIAPValue(float addAmount) {
  EvaluateUserManager& user = *EvaluateUserManager::I;
  user.SetTotalIAPValue(user.TotalIAPValue() + addAmount);
  DynamicLiveOpsManager::I->SegData().totalPrice += addAmount;
  CommandLogTotalIAPValue();
}

void AccountCommands::CommandLogTotalIAPValue() {
  const float evaluated = EvaluateUserManager::I->TotalIAPValue();
  Log::Info(Text::Format("TotalIAPValue (Evaluate): {0}", evaluated));
  Log::Info(Text::Format("TotalIAPValue (Segment): {0}", DynamicLiveOpsManager::I->SegData().totalPrice));
  Tell(Text::Format("The player has paid {0:0.00}", evaluated));
}

// ---- Ads and statistics

void AccountCommands::OnShowBanner() { AdsManager::I->ShowBanner(); }
void AccountCommands::OnHideBanner() { AdsManager::I->HideBanner(); }

void AccountCommands::OnExportResources() {
  ExportResourceManager::I->ExportCsvData();
  Tell("The list of all that the player got and spent goes to the server");
}
