// HashTags.h: up to three small tags above the popups of a level. Each stands for a running event or offer, and shows its
// remaining time. A tap opens the popup of that event, and from there the player comes back to the level's popup.
//
// A tag is a layout, which Configs/ButtonEventConfig names for its eButtonMainType:
//   <HashTagsEventQuest use="Parts/HashTag" icon.sprite="Emblems/Quest"/>
// Its class derives from HashTagsBase, and says when the tag is shown, what it opens, and whose time it shows.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class TimeBoardItem;

// HashTagsBase: one tag.
class HashTagsBase : public BaseUIComp {
  FIELDS(HashTagsBase)
  Ref<BaseButton> button;
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> disc;      // Lies under the picture if the tag has no end, in place of the plate with the time.
  int levelsBefore = 0;  // The player must have won so many levels: newcomers aren't offered anything.

  virtual eDynamicEventType eventType() const { return {}; }
  // Usually: is the event available, and are its pictures here?
  virtual bool CanShow() const;
  // Opens what the tag stands for. The popup of the level has closed already, and comes back if nothing is opened.
  virtual void Open() {}
  virtual void UpdateUI();
  // Shows the remaining time on `timeBoard`, or hides that if there is no end.
  virtual void ShowClock();
  // If the event ends while the tag is in sight, does the tag then say "Finished"? Otherwise it makes room for the next one.
  virtual bool SaysFinished() const { return false; }

  void Awake() override;
};

// HashTagsController: the row of tags.
class HashTagsController : public BaseUIComp {
  FIELDS(HashTagsController)
  static constexpr int MAX_ITEM = 3;
  static constexpr const char *ANIM_SHOW = "HashTagTop_Show", *ANIM_HIDE = "HashTagTop_Hide";
  static inline constinit Event<> OnUpdateList;  // All rows choose their tags anew.

  std::vector<Ref<Object>> posList;  // slots, from the left
  std::vector<eButtonMainType> registerTypeList; // the most important first
  Ref<ClipPlayer> anim;

  // Chooses the tags anew. There are none if the screen has no free room above the popup.
  void UpdateItemList();

  void OnEnable() override;

 private:
  Routine CRUpdate();
  void OnEventChanged();
  bool HasRoom() const;
  HashTagsBase* GetHashTagItem(eButtonMainType type);
  std::vector<Ref<HashTagsBase>> availableItemList;
  Map<eButtonMainType, Ref<HashTagsBase>> itemDict;
};
