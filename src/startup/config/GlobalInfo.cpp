/*
 * Turns times, amounts, terms and facts about the device into the texts and ids that screens show.
 * Both texts for time spans, and the amounts that are times, split their seconds with PartsOf.
 * Terms go through GetTranslation or straight to Terms::Get. The default name and avatars are
 * drawn at random, the default country follows from the device's language, and the advertising id
 * is kept once it is known.
 */
#include "startup/config/GlobalInfo.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/util/Utility.h"
#include "startup/GameManager.h"

NAMES_OF(eTitleBannerType, None, Blue, Yellow, Red, Purple, Orange, Green, Gray, Mint, Pink, Seafoam)
FIELDS_OF(GlobalInfo, Gray, MatTextNormal, MatGrayText, MatTextTitleNormal, MatTextTitleBoss, LevelItemBallLock,
          LevelItemBallUnlocked, PopupStarOn, PopupStarOff, AvatarOutFrameCommon, AvatarOutFrameEpic, AvatarOutFrameSelect,
          RankingBoardBG, rankingSortBG, rankingSortTeamNameColors, rankingSortLevelTextColors, rankingStarNumberMaterials,
          rankingRaceNumberBG, RankingNumBG, RankingNumBG2, winStreakNodeTextmaterial, plusPosScrollBalloonAndWinRise,
          CollectModeBubbleCoinContent, tabMainMenuMaxWidth, tabMainMenuMinWidth, livingTargetNodeActiveSprite,
          livingTargetNodeDeactiveSprite, PurchaseBonusBoardActive, PurchaseBonusBoardInActive, PurchaseBonusNodeActive,
          PurchaseBonusNodeInActive, lstItemReward, Optional(imgPlus), listMatColorTitle, listMatColorBgBoss,
          listMatColorButtonClose, listSpriteSkullTitle, listSpriteSkullMain, listSpriteTagBoss,
          listHexColorBgSkull, collectModeTarget, collectModeContent, backgroundPopupSprites, backgroundTilePopupSprites,
          buttonSprites, backgroundButtonSprites, backgroundContentPopupSprites, tilePopupMaterials, dailyBonusTextMaterials,
          dailyBonusTextColor)

const Map<int, std::string> GlobalConstants::LEVEL_TUTORIAL_BASIC = {{1, "TUTORIAL_BASIC_1"}, {3, "TUTORIAL_BASIC_2"}};
const Map<int, std::string> GlobalConstants::LEVEL_TUTORIAL_BOOSTER = {{5, "TUTORIAL_BOOSTER_BOOM"},
                                                                       {15, "TUTORIAL_BOOSTER_LIGHTNING"},
                                                                       {20, "TUTORIAL_BOOSTER_FIRE"},
                                                                       {8, "TUTORIAL_BOOSTER_RAINBOW"}};

// ---- Times and amounts

struct TimeParts {
  // The days are a full count; the other three are what is left below the next larger unit.
  int64_t days, hours, minutes, seconds;
};

// A time that is over counts as no time left.
static TimeParts PartsOf(int64_t span) {
  // Must come before the divisions, because a negative span would give negative remainders.
  span = std::max<int64_t>(span, 0);
  // For example, 90061 seconds are 1 day, 1 hour, 1 minute and 1 second: 90061 / 3600 is 25, and
  // 25 % 24 is 1.
  return {span / 86400, span / 3600 % 24, span / 60 % 60, span % 60};
}

std::string GlobalInfo::GetTextFromTimeSpan(int64_t span) {
  TimeParts time = PartsOf(span);
  std::string d = GetDayLocalizeWord(), h = GetHourLocalizeWord(), m = GetMinuteLocalizeWord(), s = GetSecondLocalizeWord();
  // Shows two units at most, and drops the smaller ones: 90000 seconds give 1 day and 1 hour.
  if (time.days > 1 || (time.days == 1 && time.hours > 0)) return Text::Format("{0}{1} {2}{3}", time.days, d, time.hours, h);
  // During the first hour after a full day, the day is written as 24 hours, so that the minutes
  // can still be seen: 86700 seconds give 24 hours and 05 minutes.
  if (time.days == 1) return Text::Format("24{0} {1:D2}{2}", h, time.minutes, m);
  if (time.hours > 0) return Text::Format("{0:D2}{1} {2:D2}{3}", time.hours, h, time.minutes, m);
  if (time.minutes > 0) return Text::Format("{0:D2}{1} {2:D2}{3}", time.minutes, m, time.seconds, s);
  return Text::Format("{0:D2}{1}", time.seconds, s);
}

std::string GlobalInfo::GetTimeFromTimeSpan_NoUnit(int64_t span) {
  TimeParts time = PartsOf(span);
  std::string text = Text::Format("{0:D2}", time.seconds);
  // These steps test the whole span and not the single part, so a zero in the middle stays: 3600
  // gives "01:00:00". With a test of the minutes it would lose a pair of digits. A negative span
  // passes none of the tests and gives "00".
  if (span >= 60) text = Text::Format("{0:D2}:", time.minutes) + text;
  if (span >= 3600) text = Text::Format("{0:D2}:", time.hours) + text;
  if (span >= 86400) text = Text::Format("{0:D2}:", time.days) + text;
  return text;
}

std::string GlobalInfo::GetAmountText(ePrimitiveRewardAddType addType, int amount) {
  switch (addType) {
    case ePrimitiveRewardAddType::Item:
    case ePrimitiveRewardAddType::CollectionPack: return Text::Format("{0:N0}", amount);
    // For this type the amount is a number of seconds, and the code below the switch writes it
    // out.
    case ePrimitiveRewardAddType::Time: break;
    default: Log::Error("TODO: " + NameOf(addType)); return "";
  }
  TimeParts time = PartsOf(amount);
  std::string text;
  auto add = [&](int64_t count, const std::string& word) {
    // Units with a count of 0 are left out: 3660 gives 1 hour and 1 minute, without seconds. An
    // amount of 0 therefore gives an empty text.
    if (count > 0) text += std::to_string(count) + word;
  };
  add(time.days, GetDayLocalizeWord());
  add(time.hours, GetHourLocalizeWord());
  add(time.minutes, GetMinuteLocalizeWord());
  add(time.seconds, GetSecondLocalizeWord());
  return text;
}

std::string GlobalInfo::GetPrefix(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType, bool isUsePrefix) {
  // The x marks a number of pieces, so coins and times go without it.
  return isUsePrefix && !IsCoinType(rewardType) && IsAddItem(addType) ? "x" : "";
}

// ---- Terms

std::string GlobalInfo::GetTranslation(const std::string& content, bool isForceTranslate) {
  // Outside the edition for China, the content comes back as it is unless the caller forces the
  // translation. Pass true when the content is the name of a term, or players would read that
  // name.
  if (!isForceTranslate && (!GameManager::IsChina || content.empty())) return content;
  return Terms::Get(content);
}

std::string GlobalInfo::TEXT_NO_ADS() { return Terms::Get("TEXT_NO_ADS"); }

void GlobalInfo::SetLocalizedAppName(Label* text, const std::string& postFix, const std::string& prefix) {
  text->SetValue("AppName", postFix + DeviceInfo::AppName() + prefix);
}

std::string GlobalInfo::GetTermBoosterInputPrePlay(BoosterType boosterType) {
  switch (boosterType) {
    case BoosterType::ThunderBolt: return TermBoosterThunderBoltInputPrePlay;
    case BoosterType::Rocket: return TermBoosterRocketInputPrePlay;
    case BoosterType::ColorBrush: return TermBoosterColoBrushInputPrePlay;
    // An empty text means that there is no such term, so callers must be ready for it.
    default: return "";
  }
}

std::string GlobalInfo::GetTermContentSub(eSubScriptionType vipType) {
  switch (vipType) {
    case eSubScriptionType::Year: return "UI_sub_per_year_desc";
    case eSubScriptionType::Month: return "UI_sub_per_month_desc";
    // Year and month are told apart above; whatever else comes in gets the text for a week.
    default: return "UI_sub_per_week_desc";
  }
}

void GlobalInfo::UpdateAmountAds(Label* text, int amount, int maxAdsValue) {
  text->SetText(Text::Format("{0}/{1} {2}", amount, maxAdsValue, GetTranslation("Ads_Name", true)));
}

void GlobalInfo::UpdateLocalizedPassType(Label* text, const std::string& contentTerm, eThemeMissionPassType themeType) {
  if (!text) return;
  // MissionPass becomes "Mission", so a term "Buy(x)_Name" is looked up as "BuyMission_Name". The
  // names of the enum's values are thus part of the names of terms, and renaming a value breaks
  // the lookup.
  std::string theme = Text::Replace(NameOf(themeType), "Pass", "");
  text->SetText(GetTranslation(Text::Replace(contentTerm, X, theme), true));
}

// ---- Players and devices

std::string GlobalInfo::GetDefaultUserName() {
  // The lower end gives the number nine digits from the start, so the names have one length.
  // Nothing here checks whether another player has the same number.
  return Text::Format(DefaultUserName, Random::Game().Range(100'000'000, 1'000'000'000));
}

int GlobalInfo::GetRandomAvatarId(bool includeEpic) {
  return Random::Game().Range(0, includeEpic ? DefaultMaxAvatarIDEpic : DefaultMaxAvatarID);
}

int GlobalInfo::GetRandomAvatarIdWithPercent(float defaultPercent) {
  // The percentage is the chance of a common avatar: with 80, a draw of 35 gives a common one and
  // a draw of 90 an epic one. With 0, only epic ones come.
  if (defaultPercent > Random::Game().Range(0.0f, 100.0f)) return GetRandomAvatarId(false);
  return Random::Game().Range(DefaultMaxAvatarID, DefaultMaxAvatarIDEpic);
}

// Leads from the code of a language to that of one country. Several languages may share a country,
// as no, nb and nn do, so the way back isn't unique.
const Map<std::string, std::string> GlobalInfo::CountryCodeDict = {
    {"af", "za"}, {"ar", "sa"}, {"eu", "es"}, {"be", "by"}, {"bg", "bg"}, {"ca", "es"}, {"zh", "cn"}, {"cs", "cz"}, {"da", "dk"},
    {"nl", "nl"}, {"en", "us"}, {"et", "ee"}, {"fo", "fo"}, {"fi", "fi"}, {"fr", "fr"}, {"de", "de"}, {"el", "gr"}, {"he", "il"},
    {"hu", "hu"}, {"is", "is"}, {"id", "id"}, {"it", "it"}, {"ja", "jp"}, {"ko", "kr"}, {"lv", "lv"}, {"lt", "lt"}, {"no", "no"},
    {"nb", "no"}, {"nn", "no"}, {"pl", "pl"}, {"pt", "pt"}, {"ro", "ro"}, {"ru", "ru"}, {"sr", "rs"}, {"hr", "rs"}, {"bs", "rs"},
    {"sk", "sk"}, {"sl", "si"}, {"es", "es"}, {"sv", "se"}, {"th", "th"}, {"tr", "tr"}, {"uk", "ua"}, {"vi", "vn"},
};

// "xx" stands for a language that the map doesn't have; it is no key to a real country.
std::string GlobalInfo::GetDefaultCountry() { return CountryCodeDict.Get(DeviceInfo::Language(), "xx"); }

// Countries whose law asks for it.
bool GlobalInfo::IsShowUpdatePolicy() {
  static constexpr std::string_view COUNTRIES =
      "AT BE BG HR CY CZ DK EE FI FR DE GR HU IE IT LV LT LU MT NL PL PT RO SK SI ES SE";
  // Comes first, so that the stored 1 ends the question for developers too.
  if (Preferences::GetInt("SHOW_UPDATE_POLICY") == 1) return false;
  std::string country = DeviceInfo::Country();
  // The list is searched as plain text, so the test of the length is needed: an empty code or a
  // single letter would be found in it as well.
  return GameManager::UseCheat || (country.size() == 2 && Text::Contains(COUNTRIES, country, true));
}

const std::string& GlobalInfo::GetUDID() {
  static std::string id;
  // An empty answer isn't kept for good: the next call asks again. Once there is an id, later
  // calls return it without asking.
  if (id.empty()) id = Utility::GetAndroidAdvertiserId();
  return id;
}

// The callback runs before this returns, so a caller must have its own state ready before the
// call.
void GlobalInfo::GetAdvertisingIdAsync(const Action<std::string>& callback) { callback(GetUDID()); }
