// GlobalConstants.h: names and numbers that many screens share. GlobalInfo derives from this: GlobalInfo::MaxShowBundlePack.
#pragma once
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
};
