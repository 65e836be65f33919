#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "player/GameDataProfile.h"
#include "player/PlayerFixture.h"
#include "services/store/SubScriptionManager.h"

using GameDataProfileTest = Player;
using Use = eProfileTimeUseStatus;

TEST_F(GameDataProfileTest, TakesOverNameAndPictureOfOlderSaves) {
  Run();
  GameData::I->SetData(R"({"UserName":"Moss","CurrentAvatarID":7,"firstOpenDay":133800000000000000,"isHasAvatarXmas":true,
      "StatusAvatars":[{"ID":3,"IsLocked":false},{"ID":16,"IsLocked":true},{"ID":17,"IsLocked":false}]})");
  // The older record and the membership are in place before the profile loads, because the values
  // expected below come from both.
  SubScriptionManager::I->mData.StatusEventSubScription = true;
  GameDataProfile::I->SetData("");
  GameDataProfile::I->OnAllDataLoaded();
  const GameDataProfile& profile = *GameDataProfile::I;
  EXPECT_EQ(profile.UserName(), "Moss");
  EXPECT_EQ(profile.AvatarId(), 7);
  // firstOpenDay counts steps of 100 nanoseconds since 1601: 133800000000000000 / 10^7 is
  // 13380000000 seconds, and less the 11644473600 seconds up to 1970 this gives 1735526400.
  EXPECT_EQ(profile.CreatedTime(), 1735526400);
  EXPECT_TRUE(profile.GetAvatarInfo(17));
  EXPECT_FALSE(profile.GetAvatarInfo(3));   // free for everybody
  EXPECT_TRUE(profile.GetAvatarInfo(16));   // was locked; members have them all
  EXPECT_EQ(profile.GetFrameInfo(28)->status, Use::Vip);  // it is no longer Christmas
}

TEST_F(GameDataProfileTest, WhatIsHeldUnderAConditionEndsWithIt) {
  Run();
  GameDataProfile& profile = *GameDataProfile::I;
  Bed::Frames();
  SubScriptionManager::I->mData.StatusEventSubScription = true;
  profile.AddVipFrame();
  profile.SetFrame(13);
  profile.WatchAdsUnlockAvatar(19);
  profile.SetAvatar(19);
  SubScriptionManager::I->mData.StatusEventSubScription = false;
  profile.DropVipItems();
  EXPECT_EQ(profile.Frame().condition.unlock, eProfileUnlockStatus::Free);
  EXPECT_TRUE(profile.Data.frameInfos.empty());
  // Picture 19 was earned with an advertisement, not with the membership, so DropVipItems leaves
  // it.
  EXPECT_EQ(profile.AvatarId(), 19);

  // One second more than a week, by which time the picture from the advertisement has run out. The
  // restart has to notice it and choose a free one.
  DateTime::MoveDeviceClock(7 * 86400 + 1);
  RunAgain();
  EXPECT_LT(GameDataProfile::I->AvatarId(), 15);
}

TEST_F(GameDataProfileTest, TheChosenPictureComesBackWithTheMembership) {
  Run();
  GameDataProfile& profile = *GameDataProfile::I;
  SubScriptionManager& club = *SubScriptionManager::I;
  Bed::Frames();
  auto setMember = [&](bool isMember) {
    club.mData.StatusEventSubScription = isMember;
    // The flag changes before the call, in the order in which the game would learn of it.
    isMember ? profile.AddVipItems() : profile.DropVipItems();
  };
  setMember(true);
  profile.SetAvatar(17);
  profile.SetFrame(13);
  setMember(false);
  EXPECT_EQ(profile.Avatar().condition.unlock, eProfileUnlockStatus::Free);
  setMember(true);
  EXPECT_EQ(profile.AvatarId(), 17);
  EXPECT_EQ(profile.FrameId(), 13);
  // What the player chooses meanwhile stays.
  setMember(false);
  // Choosing a picture gives up the remembered 17, while the frame was not touched and so 13 still
  // comes back.
  profile.SetAvatar(3);
  setMember(true);
  EXPECT_EQ(profile.AvatarId(), 3);
  EXPECT_EQ(profile.FrameId(), 13);
}

TEST_F(GameDataProfileTest, WhoHasANameThatNobodyCanSeeGetsAnother) {
  Run();
  // U+3164 is the Hangul filler, which Unicode counts as a letter though it shows blank. A check
  // for spaces alone would accept this name.
  GameDataProfile::I->SetData(R"({"saveVersion": 6, "userName": "\u3164\u3164 \u3164"})");
  GameDataProfile::I->OnAllDataLoaded();
  EXPECT_GE(Text::Trim(GameDataProfile::I->UserName()).size(), 3u);
}

// The player's name and picture have come with the account; the record of this phone knows nothing of the club's.
TEST_F(GameDataProfileTest, AMemberKeepsHisPictureOnAllHisPhones) {
  Run();
  for (bool isMember : {true, false}) {
    SubScriptionManager::I->mData.StatusEventSubScription = isMember;
    GameDataProfile::I->SetData(R"({"saveVersion": 6, "userName": "Moss", "avatarId": 17, "frameId": 13})");
    GameDataProfile::I->OnAllDataLoaded();
    EXPECT_EQ(GameDataProfile::I->AvatarId(), 17) << (isMember ? "on the one that pays" : "on another");
    EXPECT_EQ(GameDataProfile::I->FrameId(), 13);
  }
}

TEST_F(GameDataProfileTest, ConditionsDependOnTimeAndSeason) {
  using enum eProfileUnlockStatus;
  auto inUse = [](Use use, int64_t end = 0) { return ProfileCondition::IsInTimeUse(3, use, end, ePrimitiveRewardType::Avatar); };
  int64_t now = DateTime::UnixNow();
  EXPECT_TRUE(inUse(Use::Unlimited));
  // The end itself no longer belongs to the time: with one second left the picture is in use, at
  // the end it is not.
  EXPECT_TRUE(inUse(Use::LimitedTime, now + 1));
  EXPECT_FALSE(inUse(Use::LimitedTime, now));
  EXPECT_FALSE(inUse(Use::None));
  EXPECT_TRUE(ProfileCondition::IsUnlockStatusPass(PassValentine));
  EXPECT_FALSE(ProfileCondition::IsUnlockStatusPass(PassNextTime));
  // Without the passes of the seasons, in the order of the types.
  ProfileConfig config;
  Json::Read(
      R"({"avatars": [{"ID": 0}, {"ID": 1, "type": "Epic", "condition": {"unlock": "PassXmas"}}, {"ID": 2, "type": "Epic"}]})",
      config);
  // With true, ID 1 drops out because it needs PassXmas, and two of three remain. With false it
  // stays and comes first, since Epic is the first type asked for.
  EXPECT_EQ(config.GetAvatarList(true, {eAvatarType::Epic, eAvatarType::Common}).size(), 2u);
  EXPECT_EQ(config.GetAvatarList(false, {eAvatarType::Epic, eAvatarType::Common}).at(0)->ID, 1);
}

TEST_F(GameDataProfileTest, OnlyPicturesThatExistAreTaken) {
  Run();
  GameDataProfile& profile = *GameDataProfile::I;
  profile.SetAvatar(3);
  profile.SetFrame(4);
  for (int id : {-1, 28, 31, 99}) {
    profile.SetAvatar(id);
    // There is a frame 28, as the first test shows, but no picture of that number.
    if (id != 28) profile.SetFrame(id);
  }
  EXPECT_EQ(profile.AvatarId(), 3);
  EXPECT_EQ(profile.FrameId(), 4);
  profile.AddToAvatarInfo(5, Use::Vip);
  // A second entry for the same ID replaces the first one, so the list holds one entry with the
  // later status and time.
  profile.AddToAvatarInfo(5, Use::LimitedTime, 70);
  EXPECT_EQ(profile.Data.avatarInfos.size(), 1u);
  EXPECT_EQ(profile.GetAvatarInfo(5)->lockTime, 70);
}
