// GameData.Prompts.cpp: which questions and notices the player has seen.
#include "player/GameData.h"

#include <algorithm>

#include "framework/core/SaveGameManager.h"

// Notes what the player was shown or asked; a value that is already in its list changes nothing.
void GameData::AddOnce(std::vector<int>& list, int value) {
  if (std::ranges::count(list, value)) return;
  list.push_back(value);
  SetDataChanged();
}

void GameData::SetShowRatingAfterIAP() {
  Data.IsShowRatingAfterIAP = true;
  Store(Data.NumShowRatingAfterIAP, Data.NumShowRatingAfterIAP + 1);
}

void GameData::SetAttChecked(bool checked) {
  Store(Data.AttChecked, checked);
  // Asks for a save now, without waiting for another occasion.
  SaveGameManager::I->SaveAsync();
}
