// ButtonMainBase.h: a button of the home that leads to one of the features. assets/UI/HomeButtons/README.md tells how to add one.
//
//   class ChestChaseButtonMain : public ButtonMainBase {  // one that opens an event's popup is a PopupMain
//     FIELDS(ChestChaseButtonMain)
//     eDynamicEventType eventType() const override;
//     void OnButtonClicked() override;   // the base first, then the feature's own screen
//     void UpdateUI() override;          // the base first, then the countdown
//   };
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseUIComp.h"

class AreaMenuMain_IconAnimation;
class BaseButton;
class ClipPlayer;
class EventIconNotify;
class TimeBoardItem;

class IButtonMain {
 public:
  virtual ~IButtonMain() = default;
  virtual void OnButtonClicked() = 0;
  virtual void UpdateUI() = 0;
};

// Those into which things fly: see AreaMenuMain_FlyItemHandler.
class IButtonMainFlyItem {
 public:
  virtual ~IButtonMainFlyItem() = default;
  virtual void UpdateUIFlyItem() = 0;   // something was won: it registers to show it
  virtual void ForceStopAnimFly() = 0;  // and has it without a show
};

// Where on the home it stands: in one of the columns, or in the middle below the counters, where one at a time has 620 units.
ENUM(eHomePlace, Side, Middle)

class ButtonMainBase : public BaseUIComp, public IButtonMain {
  FIELDS(ButtonMainBase)
  eButtonMainType type = eButtonMainType::None;
  eHomePlace place = eHomePlace::Side;
  bool isLeft = true;               // the column
  Ref<BaseButton> button;
  Ref<ClipPlayer> anim;
  Ref<TimeBoardItem> timeBoard;
  int buttonPriority = 0;           // lower ones come first
  bool orderByLevelUnlock = false;  // by the level that opens the event, instead
  Ref<EventIconNotify> iconNotify;

  // ---- What a feature says
  virtual eDynamicEventType eventType() const { return {}; }  // whose pictures and gates it uses
  virtual eDownloadDLC_Type downloadType() const { return eDownloadDLC_Type::None; }
  // Should the player see it now? Without an event of its own a button is for all. Asked whenever its event comes, changes or ends.
  virtual bool CanShow() const;
  // Should it stay in sight when its column folds? There is something to claim, or it ends within a day.
  virtual bool IsUrgent() const;
  void OnButtonClicked() override;
  void UpdateUI() override;
  virtual void UpdateUIForShowLock();
  virtual void OnSuccess();
  virtual void OnFailed() {}
  virtual void OnProgress(float progress) {}
  virtual int GetButtonPriority() const;

  // ---- Of its event's pictures
  bool CheckShowLockByDLC();
  void CheckHasDataDLC(eButtonAnimType animType);
  void DownloadingDataDLC();
  bool CheckPictures();  // are they here? Else it offers to fetch them

  void PlayAnim(eButtonAnimType animType, Action<> onComplete = {});
  void UpdateIconNotify();
  void SetButtonPriority(int priority) { buttonPriority = priority; }
  void SetButtonStatus(bool shown) { buttonStatus = shown; }
  bool ButtonStatus() const { return buttonStatus; }
  void HideButton() { SetActive(false); }
  // It announces an event that opens later.
  bool HasShowReach() const;
  bool HasShowLock = false;

  void Awake() override;
  void OnEnable() override;

 private:
  void OnTap();
  void OnDownloadCompleted();
  Map<eButtonAnimType, std::string> animNameDict;
  Ref<AreaMenuMain_IconAnimation> iconAnim;
  bool buttonStatus = false;  // the home lists it
};
