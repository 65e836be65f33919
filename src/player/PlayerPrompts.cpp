/*
 * Writes the outcome of prompts to the saved record, and keeps each level, day or game title only
 * once in its list, so that repeated calls neither lengthen a list nor grant a gift twice.
 */
#include "player/PlayerPrompts.h"

#include <algorithm>

#include "framework/core/SaveGameManager.h"

void PlayerPrompts::AddOnce(std::vector<int>& list, int value) {
  if (std::ranges::count(list, value)) return;
  list.push_back(value);
  // push_back goes past Store, so the change must be marked here.
  MarkForSave();
}

void PlayerPrompts::SetShowRatingAfterIAP() {
  record.IsShowRatingAfterIAP = true;
  Store(record.NumShowRatingAfterIAP, record.NumShowRatingAfterIAP + 1);
}

bool PlayerPrompts::TakeGiftForOtherGame(const std::string& title) {
  if (std::ranges::count(record.otherGamesRewarded, title)) return false;
  record.otherGamesRewarded.push_back(title);
  MarkForSave();
  return true;
}

void PlayerPrompts::SetAttChecked(bool checked) {
  Store(record.AttChecked, checked);
  SaveGameManager::I->SaveAsync();
}
