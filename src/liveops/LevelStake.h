// LevelStake.h: what an event has at stake in the running level: a picture with a number, such as the things that were
// gathered for it. EventCollectInfoUI shows it.
//
//   LevelStake QuestManager::GetLevelStake(bool) const {
//     return LevelStake::Of(GetQuestSprite(), LevelEventCollect::GetCollectAmount(TYPE), 170);
//   }
#pragma once
#include "engine/data/Resources.h"
#include "engine/pictures/Sprite.h"

enum class eLevelLoss : int;

struct LevelStake {
  Res<Sprite> picture;  // None if there is nothing to show.
  std::string amount;
  // The highest comes first, and no more than five are seen. Rows of wins have 200 and more, gathered things less.
  int priority = 0;
  eLevelLoss loss{};  // What the player would lose besides by leaving the level. LevelEventCollect::GetStakes fills this in.
  std::string words;  // For a duel: the text of the warning.

  // Shows nothing if the amount is 0.
  static LevelStake Of(const Res<Sprite>& picture, int amount, int priority) {
    return amount > 0 ? LevelStake{picture, std::to_string(amount), priority} : LevelStake();
  }
  static LevelStake Of(const std::string& picture, int amount, int priority) {
    return Of(Resources::Load<Sprite>(picture), amount, priority);
  }
};
