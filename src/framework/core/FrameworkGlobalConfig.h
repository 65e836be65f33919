// FrameworkGlobalConfig.h: settings of the framework that belong to one edition of the game. The packs of the store and the
// settings of advertising have records of their own.
#pragma once
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "framework/core/iOSATTConfig.h"

// One of the pictures that the player can choose for the program.
struct AlternateIcon {
  FIELDS(AlternateIcon)
  std::string iconName;  // empty: the usual one
  Res<Sprite> source;
};

struct iOSAlternateIcon {
  FIELDS(iOSAlternateIcon)
  Res<Sprite> defaultIcon;
  std::vector<AlternateIcon> alternativeIcons;

  std::vector<AlternateIcon> AllIcons() const;  // the usual one first
  void SetIcon(const std::string& iconName) const;
  static std::string GetCurrentIcon();
  // Shows the player's choice again after a start.
  void Apply() const;
};

struct iOSAppIdData {
  FIELDS(iOSAppIdData)
  std::string packageId, appId;
};

class FrameworkGlobalConfig : public AssetConfig<FrameworkGlobalConfig> {
  FIELDS(FrameworkGlobalConfig)
  bool isChina = false;                          // packs are paid with watched videos: see GameManager::IsChina
  iOSAlternateIcon iOSIcon;
  std::vector<iOSAppIdData> iOSAppIds;
  iOSATTConfig iosATT;
  std::vector<KeyStringConfig> iOSPListCustomkey;
  std::string androidAFStore;                    // the store's name, for attribution
  std::vector<std::string> _TesterLocalAddress;  // whole addresses of testers' devices

  std::string GetiOSAppId(const std::string& packageId) const;  // "" when unknown

  // A developer's run on a tester's device; false until CheckTester has run.
  static bool IsTester() { return isTester; }
  void CheckTester() const;

 private:
  static inline bool isTester = false, isTesterChecked = false;
};
