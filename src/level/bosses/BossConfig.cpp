// BossConfig.cpp: the names of bosses.
#include "level/bosses/BossConfig.h"

#include "engine/data/Terms.h"
#include "engine/routines/Routine.h"

// Turns the bosses' styles into names in the player's language, and joins the names of a level's
// bosses into one text.
ENUM_NAMES(BossSkillType)
FIELDS_OF(BossConfigItem, bossStyle, name, description)
FIELDS_OF(BossConfigData, id, maxHp, attackScores, maxEnergy, initialEnergy, isFinal, skills, hurtTime, dialogueOffset,
          enterDialogue, exitDialogue)
FIELDS_OF(BossConfig, bossList, configs)
FIELDS_OF(BossSkillConfigData, id, Skill, buffID, value1, value2, value3, value4)
FIELDS_OF(BossSkillConfig, configs)

std::string BossConfig::GetBossName(BossStyle style) const {
  for (const BossConfigItem& boss : bossList)
    if (boss.bossStyle == style) return Terms::Get(boss.name);
  return "";
}

std::string BossConfig::GetBossNames(const LevelConfig& level) const {
  std::string names;
  for (const BossInfos& boss : level.bossInfos) {
    const std::string name = GetBossName(boss.style);
    // The text so far becomes the first half of the next pair: A, B and C give pair(A, B), then
    // pair(pair(A, B), C). A level without bosses gives an empty text.
    names = names.empty() ? name : Terms::Get("BossPair_Name", {{"Boss", names}, {"Other", name}});  // "… and …"
  }
  return names;
}
