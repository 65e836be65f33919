// GlobalTexts.h: texts for times and amounts, and terms that several screens fill in.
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
  static constexpr const char* CurrentLanguage = GlobalConstants::English;  // Terms::Language knows the player's language.
  // The short words for units of time: "d", "h", "m", "s".
  static std::string GetDayLocalizeWord();
  static std::string GetHourLocalizeWord();
  static std::string GetMinuteLocalizeWord();
  static std::string GetSecondLocalizeWord();
  // A remaining time. The first function returns "3d 4h", "23h 05m", "05m 09s" or "07s",
  // the second one "02:00:00:05", "01:15" or "09".
  static std::string GetTextFromTimeSpan(int64_t seconds);
  static std::string GetTimeFromTimeSpan_NoUnit(int64_t seconds);
  // "1,234" for a number of things, "1d2h" for a number of seconds.
  static std::string GetAmountText(ePrimitiveRewardAddType addType, int amount);
  // The "x" in "x3". Coins and times have none: then it is "".
  static std::string GetPrefix(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType, bool isUsePrefix);
  static std::string GetPrefix(const PrimitiveRewardInfo& info, bool isUsePrefix);
  // The text of a term if `isForceTranslate`, and always in the Chinese edition. Otherwise the term itself, since most labels
  // translate their terms themselves.
  static std::string GetTranslation(const std::string& content, bool isForceTranslate);
  static std::string TEXT_NO_ADS();
  static void SetLocalizedAppName(Label* text, const std::string& postFix = "", const std::string& prefix = "");
  static std::string GetTermBoosterInputPrePlay(BoosterType boosterType);
  static std::string GetTermContentSub(eSubScriptionType vipType);
  static std::string GetContentSubPolicy() { return GlobalConstants::TermContentSubPolicyAndroid; }
  static void UpdateAmountAds(Label* text, int amount, int maxAdsValue);
  static void UpdateLocalizedPassType(Label* text, const std::string& contentTerm, eThemeMissionPassType themeType);
};
