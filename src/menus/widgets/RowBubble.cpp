/*
 * Hands a row's bubble to BlockWaitAPIMenu, with one action for the tap and Return to bring it
 * home. A set `row` means that it is lifted; Lift, Return and Choose all check it.
 */
#include "menus/widgets/RowBubble.h"

#include "engine/animation/Tween.h"
#include "engine/scene/MethodCall.h"
#include "framework/ui/StaysAt.h"
#include "menus/main/BlockUI.h"

FIELDS_OF(RowBubble)
METHODS_OF(RowBubble, Choose)

static constexpr float GOES = 0.2f;  // seconds

void RowBubble::Lift(Action<> onTap) {
  // Refuses while it is lifted or while the blocking menu is already in use.
  if (row || (BlockWaitAPIMenu::I && BlockWaitAPIMenu::I->ActiveInTree())) return;
  lifted = this;
  row = object->Parent();
  place = object->AnchoredPosition();
  SetActive(true);
  Action<> leave = Do(this, [this, onTap] {
    onTap();
    Tweens::Kill(object);
    Tweens::Scale(object, 0, GOES).SetEase(eEase::InBack).SetRealTime();
  });
  BlockWaitAPIMenu::Push({object, GOES, leave, Action<>(this, &RowBubble::Return)});
  StaysAt::Beside(object, row);
  Vec3 full = object->LocalScale();  // of the page, which may be drawn larger
  object->SetLocalScale(0);
  Tweens::Scale(object, full, GOES).SetEase(eEase::OutBack).SetRealTime();
}

void RowBubble::Return() {
  if (!row) return;
  // A tween still running would overwrite the scale that is set below.
  Tweens::Kill(object);
  StaysAt::Free(object);
  // Empties `row` before Hide is called, so if Return runs again it stops at its first line.
  object->SetParent(std::exchange(row, {}));
  object->SetLocalScale(1);
  object->SetAnchoredPosition(place);
  SetActive(false);
  if (BlockWaitAPIMenu::I && BlockWaitAPIMenu::I->ActiveInTree()) BlockWaitAPIMenu::Hide();
}

// Return doesn't clear `lifted`, so its row has to be checked too.
bool RowBubble::IsOpenIn(const Object* list) { return lifted && lifted->row && lifted->row->IsChildOf(list); }

void RowBubble::Choose(const std::string& method) {
  if (row) MethodCall::Parse(method).Run(row);
}
