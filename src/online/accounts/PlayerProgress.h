// PlayerProgress.h: all that belongs to the player, packed as one text. The account's copy takes it to the player's other
// devices.
//
//   copy.progress = PlayerProgress::Now().Pack();
//   if (auto progress = PlayerProgress::Unpack(copy.progress)) progress->PutInPlace();   // before the game reads anything
//
// SavedRecords.h tells which records are the player's. Some preferences come along, and so do the descriptions and tables of the
// events that the records name: after an event's end no server tells them any more, but the event may still owe the player
// something.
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
  // None if the text is empty or damaged, or if a newer game has packed it.
  static std::optional<PlayerProgress> Unpack(const std::string& text);
  static bool IsOfNewerGame(const std::string& text);
  // Replaces the progress in this device's files. False if the disk is full.
  bool PutInPlace() const;
};

// Belongings: what the player owns in a progress. If two progresses have the same belongings, there is nothing to choose between
// them.
struct Belongings {
  int level = 0, stars = 0, guns = 0, cards = 0;  // amounts, which the player sees when choosing
  std::vector<int> resources;                     // by eResourceType; shorter in copies of older games
  std::string all;                                // everything as one text, which is equal for equal belongings

  Belongings(const ProfileFullInfo& profile, const SavedRecords::Texts& records);
  // What the player owns with the account's copy. Copies of older games hold few records; the others stay those of this device.
  static Belongings InCopy(const ProfileFullInfo& copy);
  // Adds goods to the amounts, but not to `all`.
  void Add(const std::vector<PrimitiveRewardInfo>& goods);
  std::string Mark() const;  // a short text that stands for `all`
};
