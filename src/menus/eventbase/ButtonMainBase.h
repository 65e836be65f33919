// ButtonMainBase.h: base of the home's buttons that lead to an event, an offer or another feature.
// assets/UI/HomeButtons/README.md tells how to add a button.
//
//   // A button that only opens an event's popup derives from PopupMain instead.
//   class ChestChaseButtonMain : public ButtonMainBase {
//     FIELDS(ChestChaseButtonMain)
//     eDynamicEventType eventType() const override;
//     void OnButtonClicked() override;   // calls the base first, then opens the feature's own screen
//     void UpdateUI() override;          // calls the base first, then shows the remaining time
//   };
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/eventbase/ButtonClips.h"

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

// IButtonMainFlyItem: a button into which things fly that the player has won: see AreaMenuMain_FlyItemHandler.
class IButtonMainFlyItem {
 public:
  virtual ~IButtonMainFlyItem() = default;
  // Called when the home opens: if the player has won something for the button, it registers for a flight.
  virtual void UpdateUIFlyItem() = 0;
  // Ends the flight, and shows what the player has now.
  virtual void ForceStopAnimFly() = 0;
};

// Where on the home a button stands: in one of the columns at its sides, or in the middle below the counters. There one
// button at a time has a width of 620 units.
ENUM(eHomePlace, Side, Middle)

class ButtonMainBase : public BaseUIComp, public IButtonMain {
  FIELDS(ButtonMainBase)
  eButtonMainType type = eButtonMainType::None;
  eHomePlace place = eHomePlace::Side;
  bool isLeft = true;  // stands in the left column
  Ref<BaseButton> button;
  Ref<ClipPlayer> anim;
  Ref<TimeBoardItem> timeBoard;
  int buttonPriority = 0;           // Buttons with lower numbers come first.
  bool orderByLevelUnlock = false;  // The level that opens the event takes the place of `buttonPriority`.
  Ref<EventIconNotify> iconNotify;

  // ---- What a feature says
  // The event to which the button belongs: its state, level and pictures decide when the button is shown.
  virtual eDynamicEventType eventType() const { return {}; }
  virtual eDownloadDLC_Type downloadType() const { return eDownloadDLC_Type::None; }
  // Should the player see the button now? The home asks whenever the event begins, changes or ends. A button without an
  // event is always shown.
  virtual bool CanShow() const;
  // Should the button stay in sight when its column folds? Usually true if there is a reward to claim, or the event ends
  // within a day.
  virtual bool IsUrgent() const;
  void OnButtonClicked() override;
  void UpdateUI() override;
  // Shows the level that opens the event, in place of the remaining time.
  virtual void UpdateUIForShowLock();
  // The event's pictures have been downloaded; couldn't be; are on their way (from 0 to 1).
  virtual void OnSuccess();
  virtual void OnFailed() {}
  virtual void OnProgress(float progress) {}
  virtual int GetButtonPriority() const;

  // ---- The event's pictures, which are downloaded when they are needed
  // True if they are here. If not, their download begins.
  bool CheckShowLockByDLC();
  // Plays the clip for this purpose if the pictures are here, else the one that offers or shows the download.
  void CheckHasDataDLC(eButtonAnimType animType);
  void DownloadingDataDLC();
  // True if they are here. If not, the player is asked whether to download them.
  [[nodiscard]] bool CheckPictures();

  void PlayAnim(eButtonAnimType animType, Action<> onComplete = {});
  void UpdateIconNotify();
  void SetButtonPriority(int priority) { buttonPriority = priority; }
  void SetButtonStatus(bool shown) { isShownAtHome = shown; }
  bool ButtonStatus() const { return isShownAtHome; }
  void HideButton() { SetActive(false); }
  // Is the level that opens the event shown?
  bool HasShowReach() const;
  bool HasShowLock = false;  // The button announces an event that a later level opens.

  void Awake() override;
  void OnEnable() override;

 private:
  void OnTap();
  void OnDownloadCompleted();
  ButtonClips clips;
  Ref<AreaMenuMain_IconAnimation> iconAnim;
  bool isShownAtHome = false;
};
