// PlayerProgress.h: all that is the player's, as one text: his account's copy takes it to his other devices.
//
//   copy.progress = PlayerProgress::Now().Pack();
//   if (auto progress = PlayerProgress::Unpack(copy.progress)) progress->PutInPlace();   // before the game reads anything
//
// His records say so themselves (SavedRecords.h). Beside them there are some preferences, and the descriptions and tables of
// the events that his records name: after their end no server tells them, and they may still owe him something.
#pragma once
#include "framework/core/SavedRecords.h"
#include "liveops/StoredEvent.h"

struct PrimitiveRewardInfo;
struct ProfileFullInfo;

struct PlayerProgress {
  FIELDS(PlayerProgress)
  SavedRecords::Texts records;
  std::string preferences;
  std::vector<StoredEvent> events;

  static PlayerProgress Now();
  std::string Pack() const;
  static std::optional<PlayerProgress> Unpack(const std::string& text);  // none when there is none, or it is damaged
  static bool IsOfNewerGame(const std::string& text);  // which this one can't take over
  bool PutInPlace() const;  // false: a full disk
};

// What he owns in it. Where two progresses agree in that, there is nothing to choose.
struct Belongings {
  int level = 0, stars = 0, guns = 0, cards = 0;
  std::vector<int> resources;  // by eResourceType; shorter when the server doesn't know
  std::string all;  // in some order that is always the same

  Belongings(const ProfileFullInfo& profile, const SavedRecords::Texts& records);
  void Add(const std::vector<PrimitiveRewardInfo>& goods);  // only to be shown
  std::string Mark() const;  // short enough to be kept
};
