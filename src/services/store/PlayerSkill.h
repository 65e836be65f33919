// PlayerSkill.h: judges how well the player plays, once and for good, by the results of the first levels. It is a part of
// EvaluateUserManager's record.
#pragma once
#include "engine/types/Fields.h"

struct LevelTrackingInfo;

ENUM(eSkillUserState, None = -1, Low, Mid, High)

struct PlayerSkill {
  static constexpr size_t JUDGED_LEVELS = 20;

  // The lists have an entry for each judged level: the player's best result, or -1 if it hasn't been won yet. In MoveLeft, -1
  // also stands for a won level that doesn't limit the shots. Most of these levels don't.
  std::vector<int> Star, MoveLeft;
  std::vector<float> PlayTime;  // Seconds.
  bool IsEvaluate = false;      // The player has been judged.
  int TotalEvalScore = 0;       // From 3 (the best) to 9.
  eSkillUserState SkillState = eSkillUserState::None;

  void OnLoaded();
  // Notes the result of a won level. The last judged level brings the judgement.
  void NoteLevel(const LevelTrackingInfo& level);
  // A player who has passed the judged levels without being judged counts as a weak one.
  void JudgeIfTooLate(int wonLevels);

 private:
  void Judge();
};
