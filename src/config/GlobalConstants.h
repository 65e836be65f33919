// GlobalConstants.h: names and numbers that many screens share. GlobalInfo derives from this: GlobalInfo::MaxShowBundlePack.
#pragma once
#include <array>
#include <string_view>

#include "engine/core/Map.h"

struct GlobalConstants {
  using Name = const char*;

  static constexpr Name UIDefaultPath = "UI/";
  static constexpr int LEVEL_MAX = 400;                                             // of GameManager::GetLevelLoop
  static const Map<int, std::string> LEVEL_TUTORIAL_BASIC, LEVEL_TUTORIAL_BOOSTER;  // for each level the term of its lesson

  // ---- Shop, offers and daily bonus
  static constexpr int MaxShowBundlePack = 2;
  static constexpr int NumBoosterCheckDailyOfferAds = 10, AmountBoosterClaimDailyOfferAds = 1, AmountCoinClaimDailyOfferAds = 20;
  static constexpr float StepValueTrackIAP = 5;
  static constexpr int MinLengthRowDailyBonus = 5, MaxLengthRowDailyBonus = 6;

  // ---- Players
  static constexpr int DefaultMaxAvatarID = 15,
                       DefaultMaxAvatarIDEpic = 25;  // pictures: common ones, and all
  static constexpr Name DefaultUserName = "Guest_{0}";

  // ---- Texts
  static constexpr Name English = "English";
  static constexpr Name X = "(x)";  // Some texts have this in the place of a name.
  static constexpr Name hexColorGray = "4C4D4E", hexColorGreenText = "2D6A0B";
  static constexpr Name TermTitleRankingReward = "Top{0}_Name";
  static constexpr Name TermContentSubPolicyAndroid = "SubscriptionContentPolicyAndroid_Name";
  static constexpr Name TermBoosterColoBrushInputPrePlay = "UI_booster_input_in_pre_play_Color_Brush_desc";
  static constexpr Name TermBoosterThunderBoltInputPrePlay = "UI_booster_input_in_pre_play_Thunder_Bolt_desc";
  static constexpr Name TermBoosterRocketInputPrePlay = "UI_booster_input_in_pre_play_Rocket_desc";
  static constexpr Name TermMissionPassItemActiveContent = "MissionPassItemActiveContent_Name";
  static constexpr Name TermMissionPassItemClaimedContent = "MissionPassItemClaimedContent_Name";
  static constexpr Name TermMissionPassItemLockedContent = "MissionPassItemLockedContent_Name";

  // ---- Addresses of the game's makers. If one is empty, the game shows no button for it.
  static constexpr Name WebPolicy = "", WebTermOfUse = "";
  static constexpr Name WebFacebookPage = "", MailContact = "";

  // ---- Names of objects in panels of rewards: the two rows, and two pictures that are no rewards
  static constexpr Name GroupReward1 = "GroupReward1", GroupReward2 = "GroupReward2";
  static constexpr Name ImgNode = "ImgNode", ImgNodeBg = "ImgNodeBg";

  // ---- Nothing reads these. The values that the game really uses stand with their features, and often differ.
  static constexpr Name UIMenuMain = "MainMenu", UIMenuIngameLoading = "InGameLoading", UIMenuIngame = "IngameMenu";
  static constexpr Name UIPopupPause = "Popup/PausePopup", UIPopupLevelCompleted = "Popup/CompletePopup";
  static constexpr Name UIGameoverPopup = "Popup/GameoverPopup", UIPopupOutOfBall = "Popup/OutOfBubblesPopup";
  static constexpr Name UIPopupBuyBoosterIngame = "Popup/BuyBoosterIngamePopup", UIPopupTutorial = "Popup/TutorialPopup";
  static constexpr Name UIPopupRating = "Popup/RatingPopup", UIPopupClaimPiggyBank = "Popup/ClaimPiggyBankPopup";
  static constexpr Name UIPopupGiveUp = "Popup/GiveUpPopup", UIPopupFreeJewelry = "Popup/FreeJewelryPopup";
  static constexpr Name UIPopupTutorialBooster = "Popup/TutorialBoosterPopup", UIPopupMessage = "Popup/MessagePopup";
  static constexpr Name BG_PATH = "Background/Hud_Ingame_BackGround_0", ANIM_GUN_SHOOT = "GunCannon_Shoot_01";
  static constexpr Name ANIM_GUN_WIN = "GunCannon_Win", ANIM_POPUP_OUT = "Popup_Fade_Out", Chinese = "Chinese";
  static constexpr Name Japanese = "Japanese", FULL_TIME_FORMAT = "yyyy-MM-dd HH:mm:ss", SIMPLE_TIME_FORMAT = "MMMM yyyy";
  static constexpr Name Y = "(y)", DownLine = "\n", TermUserLeagueImage = "<sprite name=\"{0}\">";
  static constexpr Name TermClaimlock = "Claim previous offer to unlock", ContentCurrentSeasonEnd = "This season ends in: {0}";
  static constexpr Name ContentCurrentSeasonOpen = "This season opens in: {0}", ContentLastSeason = "LAST SEASON: {0}";
  static constexpr Name TermAdsNum = "AdsNum_Name", TermContentSubPolicyIOS = "SubscriptionContentPolicyIOS_Name";
  static constexpr Name TermCloud = "Cloud_Name", TermDevice = "Device_Name", TermSyncDataCloud = "SyncDataCloudContent_Name";
  static constexpr Name TermSyncDataDevice = "SyncDataDeviceContent_Name", TermTeam = "Team_Name", TermChat = "Chat_Name";
  static constexpr Name TermCreate = "Create_Name", TermMyTeam = "MyTeam_Name", TermPublic = "Public_Name";
  static constexpr Name TermPrivate = "Private_Name", TermPublicTeamContent = "PublicTeamContent_Name";
  static constexpr Name TermPrivateTeamContent = "PrivateTeamContent_Name", ParamName = "_Name", ParamContent = "Content";
  static constexpr Name ParamLevel = "LevelView", ParamMove = "MoveView", ParamCounterTime = "CounterTime";
  static constexpr Name ParamDuration = "ValueDuration", ParamDate = "ValueDate", ParamHour = "ValueHour", ParamDay = "ValueDay";
  static constexpr Name ParamMonth = "ValueMonth", ParamYear = "ValueYear", ParamPrice = "ValuePrice", ParamCoin = "ValueCoin";
  static constexpr Name ParamNum = "ValueNum", ParamTotal = "ValueTotal", ParamAds = "ValueAds", ParamWatch = "WATCH_NUM";
  static constexpr Name ParamRank = "ValueRank", ParamImage = "ValueImage", ParamMember = "ValueMember";
  static constexpr Name ParamMessage = "ValueMessage";
  static constexpr int LEVEL_TUTORIAL_GUN = 10, REVIVE_LIMIT = 1, GEM_CONTINUE = 100, TIME_CONTINUE = 10, SCORE_BASE = 600;
  static constexpr int SCORE_BASE_NORMAL = 100, SCORE_BASE_STRIKE = 150, SCORE_BASE_COMBO = 150, BOOSTER_MAX_FILL_1 = 6;
  static constexpr int BOOSTER_MAX_FILL_2 = 8, BALL_RAINBOW_CHANGE = 5, MaxLevelToMoveLeftChina = 20, SubtractToMoveLeftChina = 0;
  static constexpr int NumLevelEvalSkill = 20, PIGGY_BANK_MAX_JEWELRY = 1000, PIGGY_BANK_MIN_CLAIM_JEWELRY = 500;
  static constexpr int PIGGY_BANK_WIN_LEVEL_UNLOCK = 15, PIGGY_BANK_AVAILABLE_PERIOD_DAY = 5, PIGGY_BANK_REWARD_ONE_STAR = 10;
  static constexpr int PIGGY_BANK_REWARD_TWO_STAR = 30, PIGGY_BANK_REWARD_THREE_STAR = 50, MAX_FREE_JEWELRY_IN_ONE_DAY = 5;
  static constexpr int NumWatchRewardWinToApply = 3, DefaulyMultiplyValue = 2, StepValueTrackAdsReward = 50;
  static constexpr int StepValueTrackMaxStage = 100, TotalSecondInADay = 86400, DailyBonusCompleteLevelViewToUnlock = 10;
  static constexpr int MissionPassMaxItem = 30, MaxRankingItemNum = 100, MaxHallOfFameItemNum = 12, LevelRequiredStep = 50;
  static constexpr int CoinCreateTeam = 100, MaxMemberTeam = 50, AmountAvailableTeam = 100, MaxCharUserName = 15;
  static constexpr int DefaultMaxFlagTeamID = 28;
  static constexpr float DELAY_BALL_BREAK = 0.075f, SPEED_TRAIL_FAST = 2.353f, SPEED_TRAIL_NORMAL = 0.553f;
  static constexpr float SPEED_TRAIL_SLOW = 0.1882f, BOOSTER_BUTTON_ALPHA_COLOR = 0.5f, LAUNCHER_AIM_ALPHA_COLOR = 0.5f;
  static constexpr float TUTORIAL_HOLE_RADIUS_OFFSET = 1.5f, BGPATH_OFFSET_POSITION_Y = 0.5f, BRIDGE_POSZ_THRESHOLD = 0.03f;
  static constexpr std::array LEVEL_RATING = {6, 12};
  static constexpr std::array newMapId = {8, 9, 10};
};
