// HashTags.h: up to three small tags above the popups of a level, each for a running event or offer with its time. A tap leads to
// its popup, and back.
//
// A tag is a layout, which Configs/ButtonEventConfig names for its eButtonMainType:
//   <HashTagsEventQuest use="Parts/HashTag" icon.sprite="Emblems/Quest"/>
// with a class that derives from HashTagsBase: when it is shown, what it opens, and whose time it shows.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class TimeBoardItem;

class HashTagsBase : public BaseUIComp {
  FIELDS(HashTagsBase)
  Ref<BaseButton> button;
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> disc;      // under the picture of what is always on, in place of the plate with the time
  int levelsBefore = 0;  // so many must be won: newcomers are not to be sold anything

  virtual eDynamicEventType eventType() const { return {}; }
  // Is its event on, and are its pictures here?
  virtual bool CanShow() const;
  // The popup of the level has gone; without anything to open it comes back.
  virtual void Open() {}
  virtual void UpdateUI();
  // Hidden where there is none.
  virtual void ShowClock();
  // When its event ends before the player's eyes it says so, in place of making room.
  virtual bool SaysFinished() const { return false; }

  void Awake() override;
};

class HashTagsController : public BaseUIComp {
  FIELDS(HashTagsController)
  static constexpr int MAX_ITEM = 3;
  static constexpr const char *ANIM_SHOW = "HashTagTop_Show", *ANIM_HIDE = "HashTagTop_Hide";
  static inline constinit Event<> OnUpdateList;  // all rows look again

  std::vector<Ref<Object>> posList;              // slots, from the left
  std::vector<eButtonMainType> registerTypeList; // the most important first
  Ref<ClipPlayer> anim;

  void UpdateItemList();  // none where there is no free room above the popup

  void OnEnable() override;

 private:
  Routine CRUpdate();
  void OnEventChanged();
  bool HasRoom() const;
  HashTagsBase* GetHashTagItem(eButtonMainType type);
  std::vector<Ref<HashTagsBase>> availableItemList;
  Map<eButtonMainType, Ref<HashTagsBase>> itemDict;
};
