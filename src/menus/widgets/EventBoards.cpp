/*
 * Picks one board out of `registerTypeList`: the first in order that has a layout and says that it
 * can show. The choice is made when the controller is switched on, and again when a change of
 * events or of the account rules out the current board. Boards are made once and kept in `boards`,
 * while the static `shown` tells other code which type is on view.
 */
#include "menus/widgets/EventBoards.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Layouts.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/HandleAnim.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/BaseDynamicEvent.h"
#include "online/accounts/AuthenManager.h"

FIELDS_OF(BoardEventBase)
FIELDS_OF(BoardEventController, registerTypeList, anim)

static bool IsLevelHard() { return GlobalLooks::GetLevelHard(LevelStatus::Now().Difficulty()); }

void BoardEventController::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &BoardEventController::OnChanged);
  Listen(AuthenManager::EventOnUserTypeChanged, &BoardEventController::OnChanged);
  UpdateItemList(IsLevelHard());
}
void BoardEventController::OnDisable() { shown.reset(); }

// An event is over, or he has signed in: its board makes room for the next one.
void BoardEventController::OnChanged() {
  auto* popup = GetInParents<BaseUIMenu>();
  // Without a current board a change brings none in; that waits for the next UpdateItemList.
  if (current && !current->CanShow(popup ? popup->UIIdentifier : "", IsLevelHard())) UpdateItemList(IsLevelHard());
}

BoardEventBase* BoardEventController::GetBoard(eBottomEventType type) {
  if (BoardEventBase* made = boards.Get(type)) return made;
  std::string name = "UI/Boards/" + NameOf(type);
  if (!Layouts::Exists(name)) return nullptr;
  auto* made = Instantiate(Layouts::Load(name), object)->Get<BoardEventBase>();
  // Being made doesn't mean being chosen: CanShow is asked afterwards, and may refuse.
  made->SetActive(false);
  boards.Set(type, made);
  return made;
}

void BoardEventController::UpdateItemList(bool isHardLevel) {
  if (current) current->SetActive(false);
  current = nullptr;
  shown.reset();
  bool flash = true;
  auto* popup = GetInParents<BaseUIMenu>();
  std::string name = popup ? popup->UIIdentifier : "";
  for (eBottomEventType type : registerTypeList) {
    if (current || !DeviceInfo::Online()) break;
    // Once the loop has come to SignInSocial, `flash` stays false. In a list A, SignInSocial, B
    // only A comes in with a flash.
    flash &= type != eBottomEventType::SignInSocial;
    BoardEventBase* board = GetBoard(type);
    if (!board || !board->CanShow(name, isHardLevel)) continue;
    current = board;
    shown = type;
    board->SetActive(true);
    board->UpdateUI();
  }
  HandleAnim::PlayAnim(!current ? ANIM_HIDE : flash ? ANIM_SHOW : ANIM_SHOW_NO_FLASH, anim, true);
}
