/*
 * Lets the player type into a Label. One field at most has the keys, held in the static
 * `focusedField`, and only that one reads keys, in Update. Keys and fingers change `text`, an
 * EditedText, and Show then brings the label, the caret and the selection in line with it. Places
 * in `text` count its own bytes; Shown and PlaceUnder translate between them and the label, which
 * may show dots. Events are sent after the field's own state is complete, since handlers may
 * change or destroy it.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(InputField, label, Optional(placeholder), characterLimit, interactable, selectsAll, isSecret)

static constexpr std::string_view DOT = "•";

void InputField::SetText(const std::string& to, bool tell) {
  // The leading `::` is needed because the member Text() hides the other Text. `validate` isn't
  // asked for a text that code sets.
  const std::string fitting = characterLimit > 0 ? ::Text::Cut(to, size_t(characterLimit)) : to;
  // An equal text leaves the caret and selection alone, and nobody is told.
  if (fitting == text.Value()) return;
  text.Set(fitting);
  Show();
  if (tell) onChanged(text.Value());
}

// The caret begins to blink anew, so that the player sees where it is.
void InputField::ShowCaret() {
  blinkStart = Clock::RealTime();
  Show();
}

// ---- The focus

void InputField::Focus() {
  if (Focused() || !interactable || !Running()) return;
  // The field that had the keys sends its onEndEdit before this one takes them.
  if (focusedField) focusedField->Unfocus();
  focusedField = this;
  if (selectsAll) text.SelectAll();
  else text.MoveCaret(text.Value().size());
  blinkStart = Clock::RealTime();
  // The marks must exist before Show, which places them.
  MakeMarks();
  Input::SetTextInput(true, PixelsOfField());
  Show();
}

void InputField::Unfocus() {
  if (!Focused()) return;
  // Cleared before the handlers run, so that an Unfocus from within them, for example through
  // OnDisable, returns at once and onEndEdit isn't sent twice.
  focusedField = nullptr;
  Input::SetTextInput(false);
  Show();
  onEndEdit(text.Value());
}

Rect InputField::PixelsOfField() const {
  const Canvas* canvas = Canvas::Of(object);
  const Camera* camera = canvas ? canvas->GetCamera() : nullptr;
  // Without a camera there is no place on the screen to give, and the rectangle is empty.
  if (!camera) return {};
  const Rect world = object->WorldBounds();
  const Vec2 min = camera->WorldToScreen(world.Min()), max = camera->WorldToScreen(world.Max());
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void InputField::Update() {
  if (!Focused()) return;
  ReadKeys();
  if (!Focused()) return;  // Somebody who heard of the new text has destroyed the field, or taken the keys from it.
  if (Input::KeyTyped(eKey::Return)) {
    onSubmit(text.Value());
    Unfocus();  // does nothing if the field was destroyed meanwhile
    return;
  }
  const Touch* touch = Input::FindTouch(0);
  const bool isTouched = touch && touch->down;
  const Object* hit = isTouched ? Pointer::Hit(touch->pressPosition) : nullptr;
  // A touch that hits nothing also counts as elsewhere; one on a child of the field doesn't.
  const bool isTouchedElsewhere = isTouched && !(hit && hit->IsChildOf(object));
  // Escape keeps what was typed. Show runs in each frame with the focus, as the caret's blinking
  // depends on it.
  if (isTouchedElsewhere || Input::KeyTyped(eKey::Escape)) Unfocus();
  else Show();
}

// ---- Keys

void InputField::ReadKeys() {
  const bool isShiftHeld = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  const bool isControlHeld = Input::TypingKeyHeld(eKey::LeftControl) || Input::TypingKeyHeld(eKey::RightControl);
  // While Control is held typed text is ignored, so the V of a paste doesn't land in the text.
  if (isControlHeld) ReadCommands();
  else Insert(Input::TypedText());
  if (Input::KeyTyped(eKey::Backspace)) Erase(EditedText::eSide::Before);
  if (Input::KeyTyped(eKey::Delete)) Erase(EditedText::eSide::Behind);
  ReadMoves(isShiftHeld);
}

void InputField::Insert(const std::string& typed) {
  if (typed.empty()) return;
  const std::string before = text.Value();
  // A negative limit becomes 0, which means none.
  text.Insert(typed, {.characterLimit = size_t(std::max(0, characterLimit)), .validate = validate});
  // Nothing is told if all was refused, or if the selection was replaced by the same text.
  if (text.Value() == before) return;
  ShowCaret();
  onChanged(text.Value());
}

void InputField::Erase(EditedText::eSide side) {
  const std::string before = text.Value();
  text.Erase(side);
  if (text.Value() == before) return;
  ShowCaret();
  onChanged(text.Value());
}

// Control with A, C, X or V.
void InputField::ReadCommands() {
  const bool isCopied = Input::KeyTyped(eKey::C), isCut = Input::KeyTyped(eKey::X);
  if (Input::KeyTyped(eKey::A)) {
    text.SelectAll();
    ShowCaret();
  } else if ((isCopied || isCut) && text.HasSelection() && !isSecret) {
    DeviceInfo::SetClipboard(text.Selected());
    // The side doesn't matter here, because there is a selection to erase.
    if (isCut) Erase(EditedText::eSide::Before);
  } else if (Input::KeyTyped(eKey::V)) {
    Insert(DeviceInfo::Clipboard());
  }
}

// With shift the selection grows. Without it, left and right go to the ends of a selection.
void InputField::ReadMoves(bool isShiftHeld) {
  const auto selection = isShiftHeld ? EditedText::eSelection::Grows : EditedText::eSelection::Ends;
  // With bytes 2 to 5 selected, left goes to 2 and right to 5, wherever the caret was.
  const bool leavesSelection = text.HasSelection() && !isShiftHeld;
  if (Input::KeyTyped(eKey::Left)) MoveCaret(leavesSelection ? text.FirstSelected() : text.Before(text.Caret()), selection);
  if (Input::KeyTyped(eKey::Right)) MoveCaret(leavesSelection ? text.EndOfSelection() : text.Behind(text.Caret()), selection);
  if (Input::KeyTyped(eKey::Home)) MoveCaret(0, selection);
  if (Input::KeyTyped(eKey::End)) MoveCaret(text.Value().size(), selection);
}

void InputField::MoveCaret(size_t to, EditedText::eSelection selection) {
  text.MoveCaret(to, selection);
  ShowCaret();
}

// ---- Fingers

size_t InputField::PlaceUnder(PointerEvent& event) const {
  if (!label) return text.Value().size();
  const size_t seenByte = label->Arranged().ByteAt(event.In(label->object));
  if (!isSecret) return std::min(seenByte, text.Value().size());
  size_t place = 0;
  // Each dot has 3 bytes in UTF-8, so byte 9 of the label lies behind three characters, however
  // many bytes those take in the text. Behind stops at the text's end.
  for (size_t dots = seenByte / DOT.size(); dots > 0; dots--) place = text.Behind(place);
  return place;
}

std::string InputField::Shown(const std::string& part) const {
  if (!isSecret) return part;
  std::string dots;
  for (size_t i = 0; i < ::Text::Characters(part).size(); i++) dots += DOT;
  return dots;
}

void InputField::OnPotentialDrag(PointerEvent& event) {
  const bool willSelectAll = selectsAll && !Focused();  // A finger that only trembles must not lose that.
  if (!willSelectAll) event.DragAtOnce();
}

void InputField::OnPointerDown(PointerEvent& event) {
  if (!event.Primary()) return;
  // Must be read before Focus, which changes the answer. Otherwise the first tap would set the
  // caret and lose the selection of everything.
  const bool keepsAllSelected = !Focused() && selectsAll;
  Focus();
  // Focus may have been refused, for example if the field isn't interactable.
  if (Focused() && !keepsAllSelected) MoveCaret(PlaceUnder(event), EditedText::eSelection::Ends);
}

void InputField::OnDrag(PointerEvent& event) {
  // `selectionStart` stays where the finger went down, and the caret follows the finger.
  if (Focused()) MoveCaret(PlaceUnder(event), EditedText::eSelection::Grows);
}

// ---- What is seen

// The text, its caret and its selection get a frame of their own, which takes the label's place and cuts off what is too
// long.
void InputField::MakeMarks() {
  constexpr float SELECTION_ALPHA = 0.25f;
  constexpr float LEAST_CARET_WIDTH = 2, CARET_WIDTH = 0.07f;  // the second one in font sizes
  constexpr Vec4 ROOM_FOR_CARET = {-4, 0, -4, 0};
  // `caretMark` tells that the frame exists already, so a later focus doesn't build a second one.
  if (!label || caretMark) return;
  Object* line = label->object;
  Object* frame = Object::CreateRect("Frame", line->Parent());
  frame->SetSiblingIndex(line->SiblingIndex());
  const LayoutRect& place = line->Layout();
  frame->SetPivot(place.pivot);
  frame->SetAnchors(place.anchorMin, place.anchorMax);
  frame->SetSizeDelta(place.sizeDelta);
  frame->SetAnchoredPosition(place.position);
  // A label that wraps is never moved sideways and gets no mask.
  if (!label->wrap) frame->Add<RectMask>()->padding = ROOM_FOR_CARET;

  // In this order: the selection lies behind the text, and the caret over it.
  selectionMark = MakeMark("Selection", frame, 0, SELECTION_ALPHA);
  line->SetParent(frame, eKeep::LocalPlace);
  // The label now fills the frame, so its width is also the width that is seen, on which
  // KeepCaretInSight relies.
  line->SetAnchors({0, 0}, {1, 1});
  line->SetOffsets({}, {});
  // A font size of 40 gives 2.8 units; at 20 it would be 1.4, and the least width of 2 holds.
  caretMark = MakeMark("Caret", frame, std::max(LEAST_CARET_WIDTH, label->fontSize * CARET_WIDTH), 1);
}

Image* InputField::MakeMark(const char* name, Object* frame, float width, float alpha) {
  Object* mark = Object::CreateRect(name, frame);
  mark->SetSize({width, label->fontSize * Font::LINE_HEIGHT});
  auto* image = mark->Add<Image>();
  image->color = label->color.WithAlpha(label->color.a * alpha);
  image->catchesTouches = false;
  // Stays hidden until ShowMarks finds a reason to show it.
  mark->SetActive(false);
  return image;
}

void InputField::Show() {
  if (placeholder) placeholder->SetActive(text.Value().empty());
  if (!label) return;
  // Tags that a player types must be seen as written, and the caret's place counts their bytes
  // too.
  label->rich = false;
  label->SetText(Shown(text.Value()));
  Vec2 caretPlace, selectionPlace;
  if (Focused()) {
    // The label's byte is found by showing only the part before the caret: a secret "aé" with the
    // caret at 3 becomes two dots, which is byte 6.
    caretPlace = label->Arranged().CaretAt(Shown(text.Value().substr(0, text.Caret())).size());
    selectionPlace = label->Arranged().CaretAt(Shown(text.Value().substr(0, text.SelectionStart())).size());
  }
  if (!label->wrap) KeepCaretInSight(caretPlace.x);
  ShowMarks(caretPlace, selectionPlace);
}

// Moves a text that is too long, and back to its start when nobody writes any more.
void InputField::KeepCaretInSight(float caretX) {
  Object* line = label->object;
  const Rect seen = line->LocalRect();
  const bool isTooLong = label->PreferredExtent().x > seen.width;
  // The caret is seen while `caretX - shift` lies between the edges. With edges 0 and 200 and the
  // caret at 250, the shift goes from 0 to 50; if the caret then returns to 30, it drops to 30. In
  // between it stays, so the text doesn't jump.
  const float wanted = Focused() && isTooLong ? Clamp(shift, caretX - seen.Right(), caretX - seen.x) : 0;
  // Moves by the difference only, which keeps the rest of the label's position.
  if (wanted != shift) line->SetAnchoredPosition(line->AnchoredPosition() - Vec2(wanted - shift, 0));
  shift = wanted;
}

void InputField::ShowMarks(Vec2 caretPlace, Vec2 selectionPlace) {
  constexpr double BLINK_SECONDS = 0.55;  // So long the caret is seen, and so long it isn't.
  if (!caretMark || !selectionMark) return;
  // One round takes 1.1 seconds: at 0.3 the caret is seen, at 0.7 it isn't, and at 1.2 it is
  // again.
  const bool isBlinkOn = std::fmod(Clock::RealTime() - blinkStart, 2 * BLINK_SECONDS) < BLINK_SECONDS;
  // The marks are siblings of the label, so its position is added to theirs. It is read after
  // KeepCaretInSight has moved the label.
  const Vec3 line = label->object->LocalPosition();

  const bool isCaretSeen = Focused() && isBlinkOn;
  if (caretMark->object->ActiveSelf() != isCaretSeen) caretMark->SetActive(isCaretSeen);
  if (isCaretSeen) caretMark->object->SetLocalPosition(line + Vec3(caretPlace));

  const bool isSelectionSeen = Focused() && text.HasSelection();
  if (selectionMark->object->ActiveSelf() != isSelectionSeen) selectionMark->SetActive(isSelectionSeen);
  if (!isSelectionSeen) return;
  // The caret may stand at either end: with 30 and 90 the mark is 60 wide and its place is the
  // middle, 60.
  selectionMark->object->SetWidth(std::abs(caretPlace.x - selectionPlace.x));
  selectionMark->object->SetLocalPosition(line + Vec3((caretPlace + selectionPlace) / 2));
}
