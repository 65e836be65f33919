// DLCScenery.h: objects that are only shown while an event runs, or in a season.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/menus/BaseUIMenu.h"

// Shows its object while the event runs. Before, a download must have ended, or the event's pictures must be on the device:
// the end of any download will do, since a DLCThemeController hides what still lacks its pictures.
//   <DLCThemeController with="DLCOnOff" eventType="Festival" atlasInfo.name="Festival_Fair" …>
class DLCOnOff : public BaseUIComp {
  FIELDS(DLCOnOff)
  eDynamicEventType eventType{};
  bool isUpdateUI = true;  // If not, the object stays hidden until other code shows it.

  void Awake() override;

 private:
  void DownloadCompleted();
  void OnEventChanged(eDynamicEventType type, bool status);
  void UpdateUI();
  bool isHasDLC = false;
};

// The scenery of an event. It can be moved to the lower edge of the screen, above an ad banner.
class DLCEventType : public BaseUIComp {
  FIELDS(DLCEventType)
  eDynamicEventType eventType{};
  bool isSetAllSpritesPosToBottom = false;
  float unit = 1;  // the length by which it moves. 1 fits where the screen is 10.8 units wide. In levels it is half as long.

  void Awake() override;
  void OnEnable() override;
  void UpdatePos(bool isShowBanner);

 private:
  float backupPosY = 0;
};

// Shows the objects of the present season. It also hides the sceneries of events, which their own screens show.
//   <DLCToggleController><Object name="dicGameTheme" key="Xmas"> … </Object></DLCToggleController>
class DLCToggleController : public BaseUIComp {
  FIELDS(DLCToggleController)
  Map<eDynamicEventType, Ref<DLCEventType>> dicEventBG;
  Map<eGameThemeType, Ref<Object>> dicGameTheme;

  void Awake() override { DisableAllEventBG(); }
  void OnEnable() override;

 private:
  void UpdateUI();
  void DisableAllEventBG();
  void UpdateEventTheme(eGameThemeType themeType);
  void OnEventChanged(eDynamicEventType eventType, bool status);
};
