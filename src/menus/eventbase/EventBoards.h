// EventBoards.h: the board below the popups of a level. It shows how an event stands, or an offer. There is one board at a
// time.
//
// Each board is a file UI/Boards/<its eBottomEventType>.xml, whose class derives from BoardEventBase. If a tap on it opens
// another popup by PopupDetour, the player comes back to the level's popup afterwards.
#pragma once
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;

// BoardEventBase: one board.
class BoardEventBase : public BaseUIComp {
  FIELDS(BoardEventBase)
  // Only asked while there is a network. `popup` is the identifier of the popup below which the board would stand.
  virtual bool CanShow(const std::string& popup, bool isHardLevel) const { return true; }
  virtual void UpdateUI() {}
};

// BoardEventController: chooses the board for the popup in which it stands.
class BoardEventController : public BaseUIComp {
  FIELDS(BoardEventController)
  static constexpr const char *ANIM_HIDE = "BottomEvent_Hide", *ANIM_SHOW = "BottomEvent_Show",
                              *ANIM_SHOW_NO_FLASH = "BottomEvent_ShowNoFlash";
  std::vector<eBottomEventType> registerTypeList;  // the most important first
  Ref<ClipPlayer> anim;

  // Shows the first board on the list that can be shown now.
  void UpdateItemList(bool isHardLevel);
  bool HasBoard() const { return bool(current); }
  // Is this board shown below any popup?
  static bool IsShown(eBottomEventType type) { return shown == type; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnChanged();
  BoardEventBase* GetBoard(eBottomEventType type);
  static inline std::optional<eBottomEventType> shown;
  Map<eBottomEventType, Ref<BoardEventBase>> boards;  // the boards that were made so far
  Ref<BoardEventBase> current;                        // the one that is shown, if any
};
