// BossConfig.h: hit points and skills of the bosses.
#pragma once
#include "framework/core/AssetConfig.h"
#include "gameplay/session/LevelConfig.h"

ENUM(BossSkillType, Twining, SandStorm, SnowStorm, Silent, ShootInk, Mole, Fire, Wind, TowerGW, CowGun, ChefArrange, Acrobatics,
     Pinch, Antlers)

struct BossConfigItem {
  FIELDS(BossConfigItem)
  BossStyle bossStyle = BossStyle::ForestMonster;
  std::string name, description;  // the name is a term, as it follows "Beat"
};

struct BossConfigData {
  FIELDS(BossConfigData)
  int id = 0;
  int maxHp = 3;
  std::vector<int> attackScores;
  int maxEnergy = 0, initialEnergy = 0;
  bool isFinal = false;
  std::vector<int> skills;
  float hurtTime = 0;
  Vec2 dialogueOffset;
  int enterDialogue = 0, exitDialogue = 0;
};

class BossConfig : public AssetConfig<BossConfig> {
  FIELDS(BossConfig)
  std::vector<BossConfigItem> bossList;
  std::vector<BossConfigData> configs;

  std::string GetBossName(BossStyle style) const;  // empty when there is none
  std::string GetBossNames(const LevelConfig& level) const;  // of all that stand in it
};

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
