// PlayerProgress.h: all that belongs to the player, packed as one text. The account's copy takes it to the player's other
// devices.
//
//   copy.progress = PlayerProgress::Now().Pack();
//   if (auto progress = PlayerProgress::Unpack(copy.progress)) progress->PutInPlace();   // before the game reads anything
//
// SavedRecords.h tells which records are the player's, and PlayerPreference.h which preferences. Along with them come the
// descriptions and tables of the events that the records name: after an event's end no server tells them any more, but the event
// may still owe the player something.
#pragma once
#include "framework/core/SavedRecords.h"
#include "liveops/tables/StoredEvent.h"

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
  [[nodiscard]] bool PutInPlace() const;
};
