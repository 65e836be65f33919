#include "menus/rankings/RowBubble.h"

#include "engine/scene/MethodCall.h"
#include "engine/tweens/Tween.h"
#include "framework/ui/StaysAt.h"
#include "menus/main/BlockUI.h"

FIELDS_OF(RowBubble)
METHODS_OF(RowBubble, Choose)

static constexpr float SCALING_SECONDS = 0.2f;

// BlockWaitAPIMenu is the cover in front of everything: it holds the bubble, and hears the next tap.
static bool IsCoverShown() { return BlockWaitAPIMenu::I && BlockWaitAPIMenu::I->ActiveInTree(); }

void RowBubble::Lift(Action<> onTap) {
  if (row || IsCoverShown()) return;
  lifted = this;
  row = object->Parent();
  place = object->AnchoredPosition();
  SetActive(true);
  Action<> shrink = Do(this, [this, onTap] {
    onTap();
    Tweens::Kill(object);
    Tweens::Scale(object, 0, SCALING_SECONDS).SetEase(eEase::InBack).SetRealTime();
  });
  BlockWaitAPIMenu::Hold(
      {.bubble = object, .onTap = shrink, .onEnd = Do(this, [this] { Return(); }), .secondsFromTapToEnd = SCALING_SECONDS});
  StaysAt::Beside(object, row);
  const Vec3 fullScale = object->LocalScale();  // StaysAt has set it to the scale of the page, which may be drawn larger.
  object->SetLocalScale(0);
  Tweens::Scale(object, fullScale, SCALING_SECONDS).SetEase(eEase::OutBack).SetRealTime();
}

void RowBubble::Return() {
  if (!row) return;
  Tweens::Kill(object);
  StaysAt::Free(object);
  const Ref<Object> formerParent = row;
  row = {};  // From here on it counts as closed, so that a further call of Return does nothing.
  object->SetParent(formerParent);
  object->SetLocalScale(1);
  object->SetAnchoredPosition(place);
  SetActive(false);
  if (IsCoverShown()) BlockWaitAPIMenu::Hide();
}

bool RowBubble::IsOpenIn(const Object* list) { return lifted && lifted->row && lifted->row->IsChildOf(list); }

void RowBubble::Choose(const std::string& method) {
  if (row) MethodCall::Parse(method).Run(row);
}
