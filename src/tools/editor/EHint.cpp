// EHint.cpp: shows hints beside the mouse, and leads Tab through the boxes of a tool.
#include "tools/editor/EHint.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"

FIELDS_OF(EHint, text)
FIELDS_OF(EHintBubble, bubble, hintText, delay)

// The hint of this object, or of the nearest one above it that has a text.
static EHint* HintOf(Object* over) {
  for (Object* object = over; object; object = object->Parent()) {
    auto* hint = object->Get<EHint>();
    if (hint && !hint->text.empty()) return hint;
  }
  return nullptr;
}

void EHintBubble::Update() {
  if (Input::KeyTyped(eKey::Tab) && InputField::Current()) GoToNextBox();
  Vec2 now = Input::PointerPosition();
  Object* over = Pointer::Hit(now);
  Light(over);
  EHint* found = HintOf(over);
  if (found != hint.Get() || Input::PointerHeld()) restsSince = Clock::RealTime();
  hint = found;
  bool shows = hint && Clock::RealTime() - restsSince >= delay;
  if (shows && !bubble->ActiveSelf()) {
    hintText->SetText(hint->text);
    bubble->SetActive(true);
    bubble->SetAsLast();
    Place();
  } else if (!shows) {
    bubble->SetActive(false);
  }
}

// Places the bubble below the mouse, or above it at the lower edge of the window.
void EHintBubble::Place() {
  constexpr float MOST = 360;  // The longest line of text.
  constexpr float EDGE = 6;    // Free space between the bubble and the edge of the window.
  const Vec2 BELOW = {12, -24}, MARGIN = {20, 12};
  Vec2 text = hintText->PreferredExtent(MOST);
  Vec2 size = Vec2(std::min(text.x, MOST) + 1, text.y) + MARGIN;
  Canvas* canvas = Canvas::Of(object);
  Vec2 room = canvas->RootSize(), at = Input::PointerPosition() / canvas->ScaleFactor() + BELOW;
  if (at.y - size.y < EDGE) at.y += size.y - 2 * BELOW.y;
  at.x = Clamp(at.x, EDGE, std::max(EDGE, room.x - size.x - EDGE));
  bubble->SetPivot({0, 1});
  bubble->SetAnchors({}, {});
  bubble->SetSizeDelta(size);
  bubble->SetAnchoredPosition(at);
}

void EHintBubble::Light(Object* over) {
  constexpr float LIGHT = 1.22f;
  auto* button = over ? over->GetInParents<Pressable>() : nullptr;
  Graphic* now = nullptr;
  if (button && button->IsInteractable() && !button->Pressed() && button->object->IsChildOf(object))
    now = button->target ? button->target.Get() : button->Get<Graphic>();
  if (now == lit.Get()) return;
  if (lit) lit->stateTint = Color();
  if (now) now->stateTint = Color(LIGHT, LIGHT, LIGHT);
  lit = now;
}

void EHintBubble::GoToNextBox() {
  std::vector<InputField*> boxes = object->GetAllInChildren<InputField>();
  auto now = std::ranges::find(boxes, InputField::Current());
  if (now == boxes.end()) return;
  bool back = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  const size_t count = boxes.size();
  const size_t index = size_t(now - boxes.begin());
  const size_t next = back ? (index + count - 1) % count : (index + 1) % count;
  boxes[next]->Focus();
}
