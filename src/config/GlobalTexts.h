// GlobalTexts.h: texts of times and amounts, terms that several screens fill in, and names and countries of players.
//
//   timeText->SetText(GlobalTexts::GetTextFromTimeSpan(secondsLeft));     // "23h 05m"
#pragma once
#include "config/GlobalConstants.h"
#include "engine/core/Event.h"

class Label;
enum class BoosterType : int;
enum class ePrimitiveRewardAddType : int;
enum class ePrimitiveRewardType : int;
enum class eSubScriptionType : int;
enum class eThemeMissionPassType : int;
struct PrimitiveRewardInfo;

class GlobalTexts {
 public:
  static constexpr const char* CurrentLanguage = GlobalConstants::English;  // before the player's own is known: Terms::Language
  // The short words for units of time: "d", "h", "m", "s".
  static std::string GetDayLocalizeWord();
  static std::string GetHourLocalizeWord();
  static std::string GetMinuteLocalizeWord();
  static std::string GetSecondLocalizeWord();
  // The time left: "3d 4h", "23h 05m", "05m 09s", "07s"; and "02:00:00:05", "01:15", "09".
  static std::string GetTextFromTimeSpan(int64_t seconds);
  static std::string GetTimeFromTimeSpan_NoUnit(int64_t seconds);
  // "1,234", or "1d2h" for seconds.
  static std::string GetAmountText(ePrimitiveRewardAddType addType, int amount);
  // "x" before counts of things.
  static std::string GetPrefix(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType, bool isUsePrefix);
  static std::string GetPrefix(const PrimitiveRewardInfo& info, bool isUsePrefix);
  // The text of a term. Most screens show terms by themselves, so it stays as it is unless forced.
  static std::string GetTranslation(const std::string& content, bool isForceTranslate);
  static std::string TEXT_NO_ADS();
  static void SetLocalizedAppName(Label* text, const std::string& postFix = "", const std::string& prefix = "");
  static std::string GetTermBoosterInputPrePlay(BoosterType boosterType);
  static std::string GetTermContentSub(eSubScriptionType vipType);
  static std::string GetContentSubPolicy() { return GlobalConstants::TermContentSubPolicyAndroid; }
  static void UpdateAmountAds(Label* text, int amount, int maxAdsValue);
  static void UpdateLocalizedPassType(Label* text, const std::string& contentTerm, eThemeMissionPassType themeType);

  // ---- Players and devices
  static std::string GetDefaultUserName();
  static int GetRandomAvatarId(bool includeEpic);
  // A common one in so many of a hundred cases.
  static int GetRandomAvatarIdWithPercent(float defaultPercent);
  static const Map<std::string, std::string> CountryCodeDict;  // by language
  static std::string GetDefaultCountry();
  static bool IsShowUpdatePolicy();
  // For requests to the server. Never empty.
  static const std::string& GetUDID();
  static void GetAdvertisingIdAsync(const Action<std::string>& callback);
};
