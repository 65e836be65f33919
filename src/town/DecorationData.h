// DecorationData.h: the player builds towns, one after the other. Each has five items, and each item is built in three steps,
// which cost hammers. This is the player's record of that, and the configuration of the towns.
//
//   if (DecorationData::I->Upgrade(id)) …   // The hammers are spent, and the item's next step stands.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

// ---- Configuration

// A town. Saved games, layouts and tables also call it a theme, a deco or a map.
struct DecorationConfigItem {
  FIELDS(DecorationConfigItem)
  std::string nameTheme;  // the term of its name
  std::string path;       // its layout
  std::string atlasName;  // the pictures that must be downloaded first. Empty: they come with the game.
  Res<Sprite> party;      // the picture for the popup that celebrates the finished town
};

// The cost of each step in hammers: themes[town].levels[steps built before].hammer[item].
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
  // The town with this index. If an update has removed it, the last town takes its place.
  const DecorationConfigItem& ItemAt(int index) const;
  // The cost of an item's next step in the present town, if the item stands at this level.
  // For a finished item it is that of the last step.
  int GetHammer(int level, int id) const;
};

// ---- The player's record

struct DecoLevelSave {
  FIELDS(DecoLevelSave)
  int id = 0;
  int level = 0;  // how many steps are built. 3 is finished
};

class DecorationData : public SingletonMono<DecorationData>, public ISaveData {
  FIELDS(DecorationData)
  static constexpr int ITEMS = 5, FINISHED = 3;
  struct SaveData {
    FIELDS(SaveData)
    int index = 0;   // the present town
    int hammer = 0;  // hammers that the player has
    bool needShowTutorial = false;
    std::vector<DecoLevelSave> levelItems;
    int rewarded = 0;  // for how many finished towns the player has had the reward
  } saveData;

  static inline constinit Event<> EventHammerChanged;
  int DecoIndex() const { return saveData.index; }
  void SetDecoIndex(int index);
  int HammerAmount() const { return saveData.hammer; }
  void SetHammerAmount(int amount);
  bool NeedShowTutorial() const { return saveData.needShowTutorial; }
  void SetNeedShowTutorial(bool need);
  // The home screen shows new hammers flying in. These are the hammers that it has shown so far, and how many are new.
  int LastHammerAmount = 0;
  int UnseenHammers() const { return IsAllBuilt() ? 0 : HammerAmount() - LastHammerAmount; }
  void SetHammersSeen() { LastHammerAmount = HammerAmount(); }

  DecoLevelSave& GetSave(int id);  // the entry of an item; a missing one is added
  int GetLevel(int id) { return GetSave(id).level; }
  void SetLevel(int id, int level);
  void ResetLevels() { saveData.levelItems.clear(); }
  // How many items have a next step that the player could pay for now.
  int GetAmountItemsCanUpgrade() const;
  // Pays for the item's next step and builds it. Returns false, and changes nothing, if
  // the item is finished or hammers are missing.
  [[nodiscard]] bool Upgrade(int id);
  bool HasBuilt() const;    // Is anything built in the present town?
  bool IsComplete() const;  // Is everything built there?
  // Notes that the player gets the reward for the finished town. Returns false if none is due.
  [[nodiscard]] bool TakeCompletion();
  bool IsCompletionDue() const { return IsComplete() && !saveData.levelItems.empty() && saveData.rewarded <= saveData.index; }
  bool HasNextDeco() const;
  bool IsAllBuilt() const { return IsComplete() && !HasNextDeco(); }  // The last town is finished, too.
  [[nodiscard]] bool NextDeco();  // Goes on to the next town. Returns false if there is none.

  void ResetData();
  void Save();
  void ForceLoad();
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { SetHammersSeen(); }
  void RegisterSaveData() override;
};
