// ProfileItems.h: the pictures that the player has for their profile, and the chosen one. Frames are such items, too;
// GameDataProfile has an object for each kind.
//
// Some items belong to everybody. The others are held for a reason, which can end: the club's for as long as the player is a
// member, those unlocked by a video for a week. When the reason has ended, a default item takes the place of the chosen one:
// at once if it is the club's, otherwise at the next start of the game. The chosen one comes back with its reason, unless the
// player has chosen another item meanwhile: only a clock may have been wrong.
#pragma once
#include "config/players/ProfileConfig.h"
#include "player/RecordPart.h"

// An item that the player holds for a reason. LimitedTime ends at `lockTime`.
struct ProfileUnlockInfo {
  FIELDS(ProfileUnlockInfo)
  int id = -1;
  eProfileTimeUseStatus status = eProfileTimeUseStatus::None;
  int64_t lockTime = 0;  // Unix seconds
};

class ProfileItems : RecordPart {
 public:
  // `type` is Avatar for pictures, or Frame.
  ProfileItems(ePrimitiveRewardType type, int& chosenId, int& endedChoiceId, std::vector<ProfileUnlockInfo>& held, ISaveData& whole)
      : RecordPart(whole), type(type), chosenId(chosenId), endedChoiceId(endedChoiceId), held(held) {}

  // Null if the player doesn't hold this one for a reason. An item whose time is over is still returned, for more than a year.
  const ProfileUnlockInfo* Find(int id) const;
  void Add(int id, eProfileTimeUseStatus status, int64_t lockTime = 0);
  void AddForDays(int id, int days);
  void AddOfClub();
  int AnyDefault() const;  // one of those that new players get

  // Which reasons are looked at. Only the device that pays for the club knows when the membership ends.
  enum class eReasons { AllButClub, Club };
  void DropEnded(eReasons reasons);
  void ReplaceEndedChoice(eReasons reasons);
  void BringEndedChoiceBack();  // if the player may use it again

 private:
  static bool Concerns(eReasons reasons, eProfileTimeUseStatus status);
  bool HasEnded(const ProfileUnlockInfo& info) const;
  bool MayKeepChoice(eReasons reasons) const;
  const ProfileCondition& ConditionOf(int id) const;

  ePrimitiveRewardType type;
  // These belong to the record of GameDataProfile, which this object is a part of.
  int& chosenId;
  int& endedChoiceId;  // What the player had chosen before a default item took its place. -1: nothing.
  std::vector<ProfileUnlockInfo>& held;
};
