// GlobalConstants.h: names and numbers that many screens share. Reached as GlobalInfo::REVIVE_LIMIT.
#pragma once
#include <array>
#include <string_view>

#include "engine/core/Map.h"

// Gathers fixed numbers, names and text patterns in one place, without any state that changes.
// Nearly all are compile-time constants; the two tutorial maps are built when the program starts,
// from their definitions in GlobalInfo.cpp, so the start-up code of other static objects can't
// count on them. A Name is a bare pointer to characters: compare it as a string or string_view,
// since == between two of them compares addresses. Patterns with {0} or (x) must be filled before
// they are shown or looked up.
struct GlobalConstants {
  using Name = const char*;

  // ---- Menus
  static constexpr Name UIDefaultPath = "UI/";
  // Menus stand here without a folder, while the popups below carry "Popup/" in their names.
  // UIDefaultPath ends in a slash, so a name can follow it directly: "UI/" and "Popup/PausePopup"
  // give "UI/Popup/PausePopup".
  static constexpr Name UIMenuMain = "MainMenu", UIMenuIngameLoading = "InGameLoading", UIMenuIngame = "IngameMenu";
  static constexpr Name UIPopupPause = "Popup/PausePopup", UIPopupLevelCompleted = "Popup/CompletePopup";
  static constexpr Name UIGameoverPopup = "Popup/GameoverPopup", UIPopupOutOfBall = "Popup/OutOfBubblesPopup";
  static constexpr Name UIPopupBuyBoosterIngame = "Popup/BuyBoosterIngamePopup", UIPopupTutorial = "Popup/TutorialPopup";
  static constexpr Name UIPopupRating = "Popup/RatingPopup", UIPopupClaimPiggyBank = "Popup/ClaimPiggyBankPopup";
  static constexpr Name UIPopupGiveUp = "Popup/GiveUpPopup", UIPopupFreeJewelry = "Popup/FreeJewelryPopup";
  static constexpr Name UIPopupTutorialBooster = "Popup/TutorialBoosterPopup", UIPopupMessage = "Popup/MessagePopup";

  // ---- Levels
  static constexpr int LEVEL_MAX = 400;
  // The size of the array is deduced from the list, so a further level needs no other change here.
  static constexpr std::array LEVEL_RATING = {6, 12};
  static constexpr int LEVEL_TUTORIAL_GUN = 10;
  // A level has at most one term in each map. The maps hold strings that are built at run time, so
  // they are const, not constexpr.
  static const Map<int, std::string> LEVEL_TUTORIAL_BASIC, LEVEL_TUTORIAL_BOOSTER;  // terms by level
  static constexpr int REVIVE_LIMIT = 1;
  static constexpr int GEM_CONTINUE = 100;  // the price of going on
  static constexpr int TIME_CONTINUE = 10;
  static constexpr int SCORE_BASE = 600, SCORE_BASE_NORMAL = 100, SCORE_BASE_STRIKE = 150, SCORE_BASE_COMBO = 150;
  static constexpr int BOOSTER_MAX_FILL_1 = 6, BOOSTER_MAX_FILL_2 = 8;
  static constexpr int BALL_RAINBOW_CHANGE = 5;
  static constexpr float DELAY_BALL_BREAK = 0.075f;
  static constexpr float SPEED_TRAIL_FAST = 2.353f, SPEED_TRAIL_NORMAL = 0.553f, SPEED_TRAIL_SLOW = 0.1882f;
  static constexpr float BOOSTER_BUTTON_ALPHA_COLOR = 0.5f, LAUNCHER_AIM_ALPHA_COLOR = 0.5f;
  static constexpr float TUTORIAL_HOLE_RADIUS_OFFSET = 1.5f;
  static constexpr float BGPATH_OFFSET_POSITION_Y = 0.5f;
  static constexpr float BRIDGE_POSZ_THRESHOLD = 0.03f;
  static constexpr Name BG_PATH = "Background/Hud_Ingame_BackGround_0";
  static constexpr Name ANIM_GUN_SHOOT = "GunCannon_Shoot_01", ANIM_GUN_WIN = "GunCannon_Win";
  static constexpr Name ANIM_POPUP_OUT = "Popup_Fade_Out";
  static constexpr std::array newMapId = {8, 9, 10};
  // As long as the second number is 0, subtracting it changes nothing.
  static constexpr int MaxLevelToMoveLeftChina = 20, SubtractToMoveLeftChina = 0;
  static constexpr int NumLevelEvalSkill = 20;

  // ---- Shop, offers and ads
  static constexpr int PIGGY_BANK_MAX_JEWELRY = 1000, PIGGY_BANK_MIN_CLAIM_JEWELRY = 500;
  static constexpr int PIGGY_BANK_WIN_LEVEL_UNLOCK = 15, PIGGY_BANK_AVAILABLE_PERIOD_DAY = 5;
  // Ten additions of 50 make the 500 of PIGGY_BANK_MIN_CLAIM_JEWELRY, and twenty make the 1000 of
  // PIGGY_BANK_MAX_JEWELRY. Additions of 10 need five times as many. Change these amounts and the
  // two limits together.
  static constexpr int PIGGY_BANK_REWARD_ONE_STAR = 10, PIGGY_BANK_REWARD_TWO_STAR = 30, PIGGY_BANK_REWARD_THREE_STAR = 50;
  static constexpr int MAX_FREE_JEWELRY_IN_ONE_DAY = 5;
  static constexpr int MaxShowBundlePack = 2;
  static constexpr int NumWatchRewardWinToApply = 3, DefaulyMultiplyValue = 2;
  static constexpr int NumBoosterCheckDailyOfferAds = 10, AmountBoosterClaimDailyOfferAds = 1, AmountCoinClaimDailyOfferAds = 20;
  static constexpr float StepValueTrackIAP = 5;
  static constexpr int StepValueTrackAdsReward = 50, StepValueTrackMaxStage = 100;

  // ---- Daily bonus, pass, rankings and teams
  static constexpr int TotalSecondInADay = 86400;
  static constexpr int DailyBonusCompleteLevelViewToUnlock = 10;
  static constexpr int MinLengthRowDailyBonus = 5, MaxLengthRowDailyBonus = 6;
  static constexpr int MissionPassMaxItem = 30;
  static constexpr int MaxRankingItemNum = 100, MaxHallOfFameItemNum = 12;
  static constexpr int LevelRequiredStep = 50;
  static constexpr int CoinCreateTeam = 100, MaxMemberTeam = 50, AmountAvailableTeam = 100;

  // ---- Players
  static constexpr int MaxCharUserName = 15;
  // Both are counts, and ids start at 0: 0 to 14 are common, 15 to 24 are epic. The first number
  // is therefore also the first epic id, and GetRandomAvatarIdWithPercent uses it so.
  static constexpr int DefaultMaxAvatarID = 15, DefaultMaxAvatarIDEpic = 25;  // the common ones, and with the epic ones
  static constexpr int DefaultMaxFlagTeamID = 28;
  // GetDefaultUserName puts nine digits here, which makes 6 + 9 = 15 characters, exactly
  // MaxCharUserName. A longer beginning would pass that limit.
  static constexpr Name DefaultUserName = "Guest_{0}";

  // ---- Texts
  static constexpr Name English = "English", Chinese = "Chinese", Japanese = "Japanese";
  // The full format has the largest unit first and fixed widths, so such texts sort in the order
  // of time. MM is the month and mm the minute.
  static constexpr Name FULL_TIME_FORMAT = "yyyy-MM-dd HH:mm:ss", SIMPLE_TIME_FORMAT = "MMMM yyyy";
  // UpdateLocalizedPassType puts the theme in place of X inside the name of a term, before the
  // term is looked up.
  static constexpr Name X = "(x)", Y = "(y)";  // replaced in some texts
  static constexpr Name DownLine = "\n";
  // Six hexadecimal digits for red, green and blue, without a leading #. GetColorTextGray uses the
  // gray for a false status, and the green for a true one if its caller gives no color.
  static constexpr Name hexColorGray = "4C4D4E", hexColorGreenText = "2D6A0B";
  // A tag of the label's rich text. The escaped quotation marks belong to it, and {0} between them
  // becomes the name of the sprite.
  static constexpr Name TermUserLeagueImage = "<sprite name=\"{0}\">";
  // Unlike most names of terms here, this one is itself an English sentence.
  static constexpr Name TermClaimlock = "Claim previous offer to unlock";
  static constexpr Name ContentCurrentSeasonEnd = "This season ends in: {0}";
  static constexpr Name ContentCurrentSeasonOpen = "This season opens in: {0}";
  static constexpr Name ContentLastSeason = "LAST SEASON: {0}";

  // The second is a pattern for the name of a term: filled with 3, it gives "Top3_Name".
  static constexpr Name TermAdsNum = "AdsNum_Name", TermTitleRankingReward = "Top{0}_Name";
  static constexpr Name TermContentSubPolicyAndroid = "SubscriptionContentPolicyAndroid_Name";
  static constexpr Name TermContentSubPolicyIOS = "SubscriptionContentPolicyIOS_Name";
  // GetTermBoosterInputPrePlay picks among these three. A new power of that kind needs a term here
  // and a case there.
  static constexpr Name TermBoosterColoBrushInputPrePlay = "UI_booster_input_in_pre_play_Color_Brush_desc";
  static constexpr Name TermBoosterThunderBoltInputPrePlay = "UI_booster_input_in_pre_play_Thunder_Bolt_desc";
  static constexpr Name TermBoosterRocketInputPrePlay = "UI_booster_input_in_pre_play_Rocket_desc";
  static constexpr Name TermCloud = "Cloud_Name", TermDevice = "Device_Name";
  static constexpr Name TermSyncDataCloud = "SyncDataCloudContent_Name", TermSyncDataDevice = "SyncDataDeviceContent_Name";
  static constexpr Name TermTeam = "Team_Name", TermChat = "Chat_Name", TermCreate = "Create_Name", TermMyTeam = "MyTeam_Name";
  static constexpr Name TermPublic = "Public_Name", TermPrivate = "Private_Name";
  static constexpr Name TermPublicTeamContent = "PublicTeamContent_Name", TermPrivateTeamContent = "PrivateTeamContent_Name";
  static constexpr Name TermMissionPassItemActiveContent = "MissionPassItemActiveContent_Name";
  static constexpr Name TermMissionPassItemClaimedContent = "MissionPassItemClaimedContent_Name";
  static constexpr Name TermMissionPassItemLockedContent = "MissionPassItemLockedContent_Name";

  // Parameters of terms.
  static constexpr Name ParamName = "_Name", ParamContent = "Content", ParamLevel = "LevelView", ParamMove = "MoveView";
  static constexpr Name ParamCounterTime = "CounterTime", ParamDuration = "ValueDuration", ParamDate = "ValueDate";
  static constexpr Name ParamHour = "ValueHour", ParamDay = "ValueDay", ParamMonth = "ValueMonth", ParamYear = "ValueYear";
  static constexpr Name ParamPrice = "ValuePrice", ParamCoin = "ValueCoin", ParamNum = "ValueNum", ParamTotal = "ValueTotal";
  static constexpr Name ParamAds = "ValueAds", ParamWatch = "WATCH_NUM", ParamRank = "ValueRank", ParamImage = "ValueImage";
  static constexpr Name ParamMember = "ValueMember", ParamMessage = "ValueMessage";

  // ---- Addresses
  static constexpr Name WebPolicy = "https://rollix.example/privacy", WebTermOfUse = "https://rollix.example/terms";
  static constexpr Name WebFacebookPage = "https://rollix.example/community", MailContact = "help@rollix.example";

  // ---- Objects in panels of rewards: two rows, and what is no reward
  static constexpr Name GroupReward1 = "GroupReward1", GroupReward2 = "GroupReward2";
  static constexpr Name ImgNode = "ImgNode", ImgNodeBg = "ImgNodeBg";
};
