// DecorationData.h: how far the player's place is decorated, and the hammers that build it. The places, one after another, and
// what their steps cost stand in DecorationConfigs.
#pragma once
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

// ---- Configuration

struct DecorationConfigItem {
  FIELDS(DecorationConfigItem)
  std::string nameTheme;  // a term
  std::string path;       // its layout
  std::string atlasName;  // downloaded before it can be shown; empty: it comes with the game
  Res<Sprite> party;      // in it, once it is finished
};

// Costs by theme, by the level that an item has before the step, and by item.
struct DecoUpgradeConfigLevel {
  FIELDS(DecoUpgradeConfigLevel)
  std::vector<int> hammer;
};
struct DecoUpgradeConfig {
  FIELDS(DecoUpgradeConfig)
  std::vector<DecoUpgradeConfigLevel> levels;
};
struct DecoUpgradeConfigTheme {
  FIELDS(DecoUpgradeConfigTheme)
  std::vector<DecoUpgradeConfig> themes;
};

class DecorationConfigs : public AssetConfig<DecorationConfigs> {
  FIELDS(DecorationConfigs)
  std::vector<DecorationConfigItem> items;
  DecoUpgradeConfigTheme upgrade;
  // Who stands in a theme that has been taken out builds on by the last one.
  const DecorationConfigItem& ItemAt(int index) const;
  // In the current theme. A finished item tells its last step.
  int GetHammer(int level, int id) const;
};

// ---- The player's

struct DecoLevelSave {
  FIELDS(DecoLevelSave)
  int id = 0;
  int level = 0;  // 3 is finished
};

class DecorationData : public SingletonMono<DecorationData>, public ISaveData {
  FIELDS(DecorationData)
  static constexpr int ITEMS = 5, FINISHED = 3;
  struct SaveData {
    FIELDS(SaveData)
    int index = 0;
    int hammer = 0;
    bool needShowTutorial = false;
    std::vector<DecoLevelSave> levelItems;
    int rewarded = 0;  // themes whose completion has been paid
  } saveData;

  static inline constinit Event<> EventHammerChanged;
  int DecoIndex() const { return saveData.index; }
  void SetDecoIndex(int index);
  int HammerAmount() const { return saveData.hammer; }
  void SetHammerAmount(int amount);
  bool NeedShowTutorial() const { return saveData.needShowTutorial; }
  void SetNeedShowTutorial(bool need);
  int LastHammerAmount = 0;  // what the home showed last
  int UnseenHammers() const { return IsAllBuilt() ? 0 : HammerAmount() - LastHammerAmount; }

  DecoLevelSave& GetSave(int id);
  int GetLevel(int id) { return GetSave(id).level; }
  void SetLevel(int id, int level);
  void ResetLevels() { saveData.levelItems.clear(); }
  // How many next steps the hammers pay for, each by itself.
  int GetAmountItemsCanUpgrade() const;
  // Pays for the item's next step and builds it. False, and nothing changes, when it is finished or the hammers don't suffice.
  bool Upgrade(int id);
  bool HasBuilt() const;  // in the current theme
  bool IsComplete() const;
  // True once for each finished theme: now its reward is due.
  bool TakeCompletion();
  bool IsCompletionDue() const { return IsComplete() && !saveData.levelItems.empty() && saveData.rewarded <= saveData.index; }
  bool HasNextDeco() const;
  // Hammers still count then, but nobody needs to see them.
  bool IsAllBuilt() const { return IsComplete() && !HasNextDeco(); }
  bool NextDeco();

  void ResetData();
  void Save();
  void ForceLoad();
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { LastHammerAmount = saveData.hammer; }
  void RegisterSaveData() override;
};
