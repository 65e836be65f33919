#include "menus/eventbase/EventBoards.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/DeviceInfo.h"
#include "engine/layouts/Layouts.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/ui/HandleAnim.h"
#include "level/session/LevelStatus.h"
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

static std::string PopupOf(const BoardEventController* boards) {
  const auto* popup = boards->GetInParents<BaseUIMenu>();
  return popup ? popup->UIIdentifier : "";
}

// If the shown board has no reason to stay, as when its event has ended or the player has signed in, the next one takes its
// place.
void BoardEventController::OnChanged() {
  if (current && !current->CanShow(PopupOf(this), IsLevelHard())) UpdateItemList(IsLevelHard());
}

BoardEventBase* BoardEventController::GetBoard(eBottomEventType type) {
  if (BoardEventBase* made = boards.Get(type)) return made;
  const std::string file = "UI/Boards/" + NameOf(type);
  if (!Layouts::Exists(file)) return nullptr;
  auto* made = Instantiate(Layouts::Load(file), object)->Get<BoardEventBase>();
  made->SetActive(false);
  boards.Set(type, made);
  return made;
}

void BoardEventController::UpdateItemList(bool isHardLevel) {
  if (current) current->SetActive(false);
  current = nullptr;
  shown.reset();
  bool isFlashing = true;  // The invitation to sign in, and all boards behind it on the list, come in without a flash.
  const std::string popup = PopupOf(this);
  for (eBottomEventType type : registerTypeList) {
    if (!DeviceInfo::Online()) break;
    if (type == eBottomEventType::SignInSocial) isFlashing = false;
    BoardEventBase* board = GetBoard(type);
    if (!board || !board->CanShow(popup, isHardLevel)) continue;
    current = board;
    shown = type;
    board->SetActive(true);
    board->UpdateUI();
    break;
  }
  const char* clip = isFlashing ? ANIM_SHOW : ANIM_SHOW_NO_FLASH;
  HandleAnim::PlayAnim(current ? clip : ANIM_HIDE, anim, true);
}
