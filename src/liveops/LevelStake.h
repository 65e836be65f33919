// LevelStake.h: what the level being played holds for an event, as EventCollectInfoUI shows it.
//
//   LevelStake QuestManager::GetLevelStake(bool) const {
//     return LevelStake::Of(GetQuestSprite(), LevelEventCollect::GetCollectAmount(TYPE), 170);
//   }
#pragma once
#include "engine/data/Resources.h"
#include "engine/render/Sprite.h"

enum class eLevelLoss : int;

struct LevelStake {
  Res<Sprite> picture;  // none: nothing to show
  std::string amount;
  int priority = 0;  // the highest stand first, and of many only five are seen: rows of wins from 200 on, then what was gathered
  eLevelLoss loss{};  // what the event says of leaving now
  std::string words;  // of a duel: what leaving it costs

  // Nothing of it is nothing to show.
  static LevelStake Of(const Res<Sprite>& picture, int amount, int priority) {
    return amount > 0 ? LevelStake{picture, std::to_string(amount), priority} : LevelStake();
  }
  static LevelStake Of(const std::string& picture, int amount, int priority) {
    return Of(Resources::Load<Sprite>(picture), amount, priority);
  }
};
