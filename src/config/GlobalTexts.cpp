// GlobalTexts.cpp: writes times, amounts and terms.
#include "config/GlobalTexts.h"

#include "config/BoosterType.h"
#include "config/eThemeMissionPassType.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "services/store/eSubScriptionType.h"
#include "startup/GameManager.h"

// ---- Times and amounts

std::string GlobalTexts::GetDayLocalizeWord() { return Terms::Get("UnitDay_Name"); }
std::string GlobalTexts::GetHourLocalizeWord() { return Terms::Get("UnitHour_Name"); }
std::string GlobalTexts::GetMinuteLocalizeWord() { return Terms::Get("UnitMinute_Name"); }
std::string GlobalTexts::GetSecondLocalizeWord() { return Terms::Get("UnitSecond_Name"); }

struct TimeParts {
  int64_t days, hours, minutes, seconds;
};

// 64 bits, so that products and comparisons with long spans don't overflow.
static constexpr int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;  // in seconds

// Splits a span so that only the days are unbounded: 90061 seconds are 1 day, 1 hour, 1 minute and
// 1 second.
static TimeParts PartsOf(int64_t seconds) {
  // A time that has already run out counts as 0; otherwise the remainders below would be negative.
  seconds = std::max<int64_t>(seconds, 0);
  return {seconds / DAY, seconds / HOUR % 24, seconds / MINUTE % 60, seconds % MINUTE};
}

// Shows the two largest units that matter and drops the rest without rounding. The tests go from
// large to small, and each relies on the ones before it having failed.
std::string GlobalTexts::GetTextFromTimeSpan(int64_t span) {
  TimeParts time = PartsOf(span);
  std::string d = GetDayLocalizeWord(), h = GetHourLocalizeWord(), m = GetMinuteLocalizeWord(), s = GetSecondLocalizeWord();
  // From two days on, the hours are written even if they are 0. 93600 seconds give "1d 2h", but
  // 87000 seconds, a day and 10 minutes, fall through to the next case.
  if (time.days > 1 || (time.days == 1 && time.hours > 0)) return Text::Format("{0}{1} {2}{3}", time.days, d, time.hours, h);
  // In the first hour of the second day the minutes matter more than the day: "24h 05m".
  if (time.days == 1) return Text::Format("24{0} {1:D2}{2}", h, time.minutes, m);
  // 83100 seconds give "23h 05m".
  if (time.hours > 0) return Text::Format("{0:D2}{1} {2:D2}{3}", time.hours, h, time.minutes, m);
  if (time.minutes > 0) return Text::Format("{0:D2}{1} {2:D2}{3}", time.minutes, m, time.seconds, s);
  return Text::Format("{0:D2}{1}", time.seconds, s);
}

// Builds the text from right to left, beginning with the seconds, which are always there.
std::string GlobalTexts::GetTimeFromTimeSpan_NoUnit(int64_t span) {
  TimeParts time = PartsOf(span);
  std::string text = Text::Format("{0:D2}", time.seconds);
  // These tests use the whole span and not the single part, so zeros in the middle stay: 86405
  // seconds give "01:00:00:05". A negative span fails all three and gives "00".
  if (span >= MINUTE) text = Text::Format("{0:D2}:", time.minutes) + text;
  if (span >= HOUR) text = Text::Format("{0:D2}:", time.hours) + text;
  if (span >= DAY) text = Text::Format("{0:D2}:", time.days) + text;
  return text;
}

std::string GlobalTexts::GetAmountText(ePrimitiveRewardAddType addType, int amount) {
  switch (addType) {
    case ePrimitiveRewardAddType::Item:
    case ePrimitiveRewardAddType::CollectionPack: return Text::Format("{0:N0}", amount);
    // Only times go on below the switch, where `amount` is a number of seconds.
    case ePrimitiveRewardAddType::Time: break;
    default: Log::Error("TODO: " + NameOf(addType)); return "";
  }
  TimeParts time = PartsOf(amount);
  std::string text;
  auto add = [&](int64_t count, const std::string& word) {
    // Units that are 0 are left out, even in the middle: 3605 gives "1h5s". An amount of 0
    // therefore gives an empty text.
    if (count > 0) text += std::to_string(count) + word;
  };
  add(time.days, GetDayLocalizeWord());
  add(time.hours, GetHourLocalizeWord());
  add(time.minutes, GetMinuteLocalizeWord());
  add(time.seconds, GetSecondLocalizeWord());
  return text;
}

std::string GlobalTexts::GetPrefix(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType, bool isUsePrefix) {
  // Both conditions are needed: coins are left out by their type, and times by the way they are
  // added.
  const bool isCounted = !IsCoinType(rewardType) && IsAddItem(addType);
  return isUsePrefix && isCounted ? "x" : "";
}

std::string GlobalTexts::GetPrefix(const PrimitiveRewardInfo& info, bool isUsePrefix) {
  return GetPrefix(info.Type, info.AddType, isUsePrefix);
}

// ---- Terms

std::string GlobalTexts::GetTranslation(const std::string& content, bool isForceTranslate) {
  // An empty text is not looked up unless the caller forces it.
  if (!isForceTranslate && (!GameManager::IsChina || content.empty())) return content;
  return Terms::Get(content);
}

std::string GlobalTexts::TEXT_NO_ADS() { return Terms::Get("TEXT_NO_ADS"); }

// Mind the order: `postFix` is written before the app's name and `prefix` after it.
void GlobalTexts::SetLocalizedAppName(Label* text, const std::string& postFix, const std::string& prefix) {
  text->SetValue("AppName", postFix + DeviceInfo::AppName() + prefix);
}

// Returns the term, not its translation. Boosters without such a text give "", which callers must
// be ready for.
std::string GlobalTexts::GetTermBoosterInputPrePlay(BoosterType boosterType) {
  switch (boosterType) {
    case BoosterType::ThunderBolt: return GlobalConstants::TermBoosterThunderBoltInputPrePlay;
    case BoosterType::Rocket: return GlobalConstants::TermBoosterRocketInputPrePlay;
    case BoosterType::ColorBrush: return GlobalConstants::TermBoosterColoBrushInputPrePlay;
    default: return "";
  }
}

// Any type other than Year and Month gets the weekly term, so the result is never empty.
std::string GlobalTexts::GetTermContentSub(eSubScriptionType vipType) {
  switch (vipType) {
    case eSubScriptionType::Year: return "UI_sub_per_year_desc";
    case eSubScriptionType::Month: return "UI_sub_per_month_desc";
    default: return "UI_sub_per_week_desc";
  }
}

void GlobalTexts::UpdateAmountAds(Label* text, int amount, int maxAdsValue) {
  // The word is translated here, since the label gets a finished text such as "2/5 …" and not a
  // term.
  text->SetText(Text::Format("{0}/{1} {2}", amount, maxAdsValue, GetTranslation("Ads_Name", true)));
}

void GlobalTexts::UpdateLocalizedPassType(Label* text, const std::string& contentTerm, eThemeMissionPassType themeType) {
  if (!text) return;
  // The theme completes the term, so it must be put in before the translation is looked up.
  // MissionPass becomes "Mission", and a term "A(x)_Name" becomes "AMission_Name".
  std::string theme = Text::Replace(NameOf(themeType), "Pass", "");
  text->SetText(GetTranslation(Text::Replace(contentTerm, GlobalConstants::X, theme), true));
}
