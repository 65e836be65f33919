// BossConfig.h: two tables about the bosses: their names and hearts, and the numbers of their attacks.
#pragma once
#include "framework/core/AssetConfig.h"
#include "level/config/LevelConfig.h"

ENUM(BossSkillType, Twining, SandStorm, SnowStorm, Silent, ShootInk, Mole, Fire, Wind, TowerGW, CowGun, ChefArrange, Acrobatics,
     Pinch, Antlers)

// How a kind of boss is called.
struct BossConfigItem {
  FIELDS(BossConfigItem)
  BossStyle bossStyle = BossStyle::ForestMonster;
  std::string name;  // a term. Its text follows "Beat".
  std::string description;
};

// One boss. Levels name it by its id.
struct BossConfigData {
  FIELDS(BossConfigData)
  int id = 0;
  int maxHp = 3;  // hearts
  std::vector<int> attackScores;
  int maxEnergy = 0, initialEnergy = 0;
  bool isFinal = false;
  std::vector<int> skills;  // ids in BossSkillConfig
  float hurtTime = 0;
  Vec2 dialogueOffset;
  int enterDialogue = 0, exitDialogue = 0;
};

class BossConfig : public AssetConfig<BossConfig> {
  FIELDS(BossConfig)
  std::vector<BossConfigItem> bossList;
  std::vector<BossConfigData> configs;

  std::string GetBossName(BossStyle style) const;  // in the player's language; empty if the table has no name
  std::string GetBossNames(const LevelConfig& level) const;  // the names of all bosses of a level, in one text
};

// One attack. Each kind of boss reads the values in its own way: see Monsters.cpp.
struct BossSkillConfigData {
  FIELDS(BossSkillConfigData)
  int id = 0;
  BossSkillType Skill = BossSkillType::Twining;
  int buffID = 0;
  int value1 = 0, value2 = 0, value3 = 0, value4 = 0;
};

class BossSkillConfig : public AssetConfig<BossSkillConfig> {
  FIELDS(BossSkillConfig)
  std::vector<BossSkillConfigData> configs;
};
