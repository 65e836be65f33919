// FrameworkGlobalConfig.h: settings by which one edition of the game differs from another.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "framework/core/iOSATTConfig.h"

// AlternateIcon: an icon that the player can choose for the game.
struct AlternateIcon {
  FIELDS(AlternateIcon)
  std::string iconName;  // empty for the usual icon
  Res<Sprite> source;
};

// iOSAlternateIcon: all icons to choose from. (It works on every system, whatever its name says.)
struct iOSAlternateIcon {
  FIELDS(iOSAlternateIcon)
  Res<Sprite> defaultIcon;
  std::vector<AlternateIcon> alternativeIcons;

  std::vector<AlternateIcon> AllIcons() const;  // The usual one comes first.
  void SetIcon(const std::string& iconName) const;
  static std::string GetCurrentIcon();
  // Called after each start: gives the game the icon that the player has chosen.
  void Apply() const;
};

struct iOSAppIdData {
  FIELDS(iOSAppIdData)
  std::string packageId, appId;
};

class FrameworkGlobalConfig : public AssetConfig<FrameworkGlobalConfig> {
  FIELDS(FrameworkGlobalConfig)
  bool isChina = false;  // Players pay for packs by watching videos: see GameManager::IsChina.
  iOSAlternateIcon iOSIcon;
  std::vector<iOSAppIdData> iOSAppIds;
  iOSATTConfig iosATT;
  std::vector<KeyStringConfig> iOSPListCustomkey;
  std::string androidAFStore;                    // the store's name, for attribution
  std::vector<std::string> _TesterLocalAddress;  // whole addresses of testers' devices

  std::string GetiOSAppId(const std::string& packageId) const;  // "" when unknown

  // Does a developer run the game on a device of a tester? False until CheckTester was called.
  static bool IsTester() { return isTester; }
  void CheckTester() const;

 private:
  static inline bool isTester = false, isTesterChecked = false;
};
