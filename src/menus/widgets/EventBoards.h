// EventBoards.h: one large board below the popups of a level: how an event stands, or an offer.
//
// A board is a file UI/Boards/<its eBottomEventType>.xml, whose class derives from BoardEventBase. What it opens leads back to the
// popup by itself, by PopupDetour.
#pragma once
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;

class BoardEventBase : public BaseUIComp {
  FIELDS(BoardEventBase)
  // Asked while there is a network. `popup` is the one that it would stand below.
  virtual bool CanShow(const std::string& popup, bool isHardLevel) const { return true; }
  virtual void UpdateUI() {}
};

class BoardEventController : public BaseUIComp {
  FIELDS(BoardEventController)
  static constexpr const char *ANIM_HIDE = "BottomEvent_Hide", *ANIM_SHOW = "BottomEvent_Show",
                              *ANIM_SHOW_NO_FLASH = "BottomEvent_ShowNoFlash";
  std::vector<eBottomEventType> registerTypeList;  // the most important first
  Ref<ClipPlayer> anim;

  void UpdateItemList(bool isHardLevel);
  bool HasBoard() const { return bool(current); }
  // Below any popup that is open.
  static bool IsShown(eBottomEventType type) { return shown == type; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnChanged();
  BoardEventBase* GetBoard(eBottomEventType type);
  static inline std::optional<eBottomEventType> shown;
  Map<eBottomEventType, Ref<BoardEventBase>> boards;
  Ref<BoardEventBase> current;
};
