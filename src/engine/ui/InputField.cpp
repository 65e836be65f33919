#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(InputField, label, Optional(placeholder), characterLimit, interactable, selectsAll, isSecret)

static constexpr std::string_view DOT = "•";

void InputField::SetText(const std::string& to, bool tell) {
  const std::string fitting = characterLimit > 0 ? ::Text::Cut(to, size_t(characterLimit)) : to;
  if (fitting == text) return;
  text = fitting;
  caret = selectionStart = text.size();
  Show();
  if (tell) onChanged(text);
}

void InputField::OnTextChanged() {
  blinkStart = Clock::RealTime();
  Show();
  onChanged(text);
}

// ---- The focus

void InputField::Focus() {
  if (Focused() || !interactable || !Running()) return;
  if (focusedField) focusedField->Unfocus();
  focusedField = this;
  caret = text.size();
  selectionStart = selectsAll ? 0 : caret;
  blinkStart = Clock::RealTime();
  MakeMarks();
  Input::SetTextInput(true, PixelsOfField());
  Show();
}

void InputField::Unfocus() {
  if (!Focused()) return;
  focusedField = nullptr;
  Input::SetTextInput(false);
  Show();
  onEndEdit(text);
}

Rect InputField::PixelsOfField() const {
  const Canvas* canvas = Canvas::Of(object);
  const Camera* camera = canvas ? canvas->GetCamera() : nullptr;
  if (!camera) return {};
  const Rect world = object->WorldBounds();
  const Vec2 min = camera->WorldToScreen(world.Min()), max = camera->WorldToScreen(world.Max());
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void InputField::Update() {
  if (!Focused()) return;
  ReadKeys();
  if (Input::KeyTyped(eKey::Return)) {
    Ref<InputField> self = this;  // Whoever gets the text may destroy the field.
    onSubmit(text);
    if (self) self->Unfocus();
    return;
  }
  const Touch* touch = Input::FindTouch(0);
  const bool isTouched = touch && touch->down;
  const Object* hit = isTouched ? Pointer::Hit(touch->pressPosition) : nullptr;
  const bool isTouchedElsewhere = isTouched && !(hit && hit->IsChildOf(object));
  if (isTouchedElsewhere || Input::KeyTyped(eKey::Escape)) Unfocus();
  else Show();
}

// ---- Keys

void InputField::ReadKeys() {
  const bool isShiftHeld = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  const bool isControlHeld = Input::TypingKeyHeld(eKey::LeftControl) || Input::TypingKeyHeld(eKey::RightControl);
  ReadEdits(isControlHeld);
  ReadErasing();
  ReadMoves(isShiftHeld);
}

void InputField::ReadEdits(bool isControlHeld) {
  if (!isControlHeld) return Insert(Input::TypedText());
  const bool isCopied = Input::KeyTyped(eKey::C), isCut = Input::KeyTyped(eKey::X);
  if (Input::KeyTyped(eKey::A)) {
    selectionStart = 0;
    MoveCaret(text.size(), eSelection::Grows);
  } else if ((isCopied || isCut) && HasSelection() && !isSecret) {
    DeviceInfo::SetClipboard(text.substr(FirstSelected(), EndOfSelection() - FirstSelected()));
    if (!isCut) return;
    EraseSelection();
    OnTextChanged();
  } else if (Input::KeyTyped(eKey::V)) {
    Insert(DeviceInfo::Clipboard());
  }
}

// Both keys erase what is selected, or else the character before or behind the caret.
void InputField::ReadErasing() {
  for (eKey key : {eKey::Backspace, eKey::Delete}) {
    if (!Input::KeyTyped(key)) continue;
    if (!HasSelection()) selectionStart = key == eKey::Delete ? Behind(caret) : Before(caret);
    if (!HasSelection()) continue;  // The caret stands at the end of the text.
    EraseSelection();
    OnTextChanged();
  }
}

// With shift the selection grows. Without it, left and right go to the ends of a selection.
void InputField::ReadMoves(bool isShiftHeld) {
  const eSelection selection = isShiftHeld ? eSelection::Grows : eSelection::Ends;
  const bool leavesSelection = HasSelection() && !isShiftHeld;
  if (Input::KeyTyped(eKey::Left)) MoveCaret(leavesSelection ? FirstSelected() : Before(caret), selection);
  if (Input::KeyTyped(eKey::Right)) MoveCaret(leavesSelection ? EndOfSelection() : Behind(caret), selection);
  if (Input::KeyTyped(eKey::Home)) MoveCaret(0, selection);
  if (Input::KeyTyped(eKey::End)) MoveCaret(text.size(), selection);
}

void InputField::EraseSelection() {
  const size_t first = FirstSelected();
  text.erase(first, EndOfSelection() - first);
  caret = selectionStart = first;
}

void InputField::Insert(const std::string& typed) {
  if (typed.empty()) return;
  const std::string before = text;
  const size_t caretBefore = caret, selectionBefore = selectionStart;
  bool isAnythingAccepted = false;
  EraseSelection();
  for (char32_t character : ::Text::Characters(typed)) {
    if (::Text::IsControl(character)) continue;
    if (validate) character = validate(text, int(::Text::Length(text.substr(0, caret))), character);
    if (!character) continue;
    std::string bytes;
    ::Text::Append(bytes, character);
    if (!CanInsert(bytes)) break;
    text.insert(caret, bytes);
    caret = selectionStart = caret + bytes.size();
    isAnythingAccepted = true;
  }
  if (!isAnythingAccepted) {
    // A refused character leaves the selected text as it is.
    text = before;
    caret = caretBefore;
    selectionStart = selectionBefore;
  }
  if (text != before) OnTextChanged();
}

bool InputField::CanInsert(const std::string& character) const {
  return characterLimit <= 0 || ::Text::Length(text) + ::Text::Length(character) <= size_t(characterLimit);
}

// ---- Places in the text

size_t InputField::Behind(size_t place) const {
  if (place < text.size()) ::Text::Next(text, place);
  return place;
}

size_t InputField::Before(size_t place) const {
  auto isInsideCharacter = [this](size_t at) { return (uint8_t(text[at]) & 0xc0) == 0x80; };
  if (place == 0) return 0;
  place--;
  while (place > 0 && isInsideCharacter(place)) place--;
  return place;
}

void InputField::MoveCaret(size_t to, eSelection selection) {
  caret = to;
  if (selection == eSelection::Ends) selectionStart = to;
  blinkStart = Clock::RealTime();
  Show();
}

size_t InputField::PlaceUnder(PointerEvent& event) const {
  if (!label) return text.size();
  const size_t seenByte = label->Arranged().ByteAt(event.In(label->object));
  if (!isSecret) return std::min(seenByte, text.size());
  size_t place = 0;
  for (size_t dots = seenByte / DOT.size(); dots > 0; dots--) place = Behind(place);
  return place;
}

std::string InputField::Shown(const std::string& part) const {
  if (!isSecret) return part;
  std::string dots;
  for (size_t i = 0; i < ::Text::Characters(part).size(); i++) dots += DOT;
  return dots;
}

void InputField::OnPointerDown(PointerEvent& event) {
  if (!event.Primary()) return;
  const bool keepsAllSelected = !Focused() && selectsAll;
  Focus();
  if (Focused() && !keepsAllSelected) MoveCaret(PlaceUnder(event), eSelection::Ends);
}

void InputField::OnDrag(PointerEvent& event) {
  if (Focused()) MoveCaret(PlaceUnder(event), eSelection::Grows);
}

// ---- What is seen

// The text, its caret and its selection get a frame of their own, which takes the label's place and cuts off what is too long.
void InputField::MakeMarks() {
  constexpr float SELECTION_ALPHA = 0.25f;
  constexpr float LEAST_CARET_WIDTH = 2, CARET_WIDTH = 0.07f;  // the second one in font sizes
  constexpr Vec4 ROOM_FOR_CARET = {-4, 0, -4, 0};
  if (!label || caretMark) return;
  Object* line = label->object;
  Object* frame = Object::CreateRect("Frame", line->Parent());
  frame->SetSiblingIndex(line->SiblingIndex());
  const LayoutRect& place = line->Layout();
  frame->SetPivot(place.pivot);
  frame->SetAnchors(place.anchorMin, place.anchorMax);
  frame->SetSizeDelta(place.sizeDelta);
  frame->SetAnchoredPosition(place.position);
  if (!label->wrap) frame->Add<RectMask>()->padding = ROOM_FOR_CARET;

  // In this order: the selection lies behind the text, and the caret over it.
  selectionMark = MakeMark("Selection", frame, 0, SELECTION_ALPHA);
  line->SetParent(frame, eKeep::LocalPlace);
  line->SetAnchors({0, 0}, {1, 1});
  line->SetOffsets({}, {});
  caretMark = MakeMark("Caret", frame, std::max(LEAST_CARET_WIDTH, label->fontSize * CARET_WIDTH), 1);
}

Image* InputField::MakeMark(const char* name, Object* frame, float width, float alpha) {
  Object* mark = Object::CreateRect(name, frame);
  mark->SetSize({width, label->fontSize * Font::LINE_HEIGHT});
  auto* image = mark->Add<Image>();
  image->color = label->color.WithAlpha(label->color.a * alpha);
  image->catchesTouches = false;
  mark->SetActive(false);
  return image;
}

void InputField::Show() {
  if (placeholder) placeholder->SetActive(text.empty());
  if (!label) return;
  label->rich = false;
  label->SetText(Shown(text));
  Vec2 caretPlace, selectionPlace;
  if (Focused()) {
    caretPlace = label->Arranged().CaretAt(Shown(text.substr(0, caret)).size());
    selectionPlace = label->Arranged().CaretAt(Shown(text.substr(0, selectionStart)).size());
  }
  if (!label->wrap) KeepCaretInSight(caretPlace.x);
  ShowMarks(caretPlace, selectionPlace);
}

// Moves a text that is too long, and back to its start when nobody writes any more.
void InputField::KeepCaretInSight(float caretX) {
  Object* line = label->object;
  const Rect seen = line->LocalRect();
  const bool isTooLong = label->PreferredExtent().x > seen.width;
  const float wanted = Focused() && isTooLong ? Clamp(shift, caretX - seen.Right(), caretX - seen.x) : 0;
  if (wanted != shift) line->SetAnchoredPosition(line->AnchoredPosition() - Vec2(wanted - shift, 0));
  shift = wanted;
}

void InputField::ShowMarks(Vec2 caretPlace, Vec2 selectionPlace) {
  constexpr double BLINK_SECONDS = 0.55;  // So long the caret is seen, and so long it isn't.
  if (!caretMark || !selectionMark) return;
  const bool isBlinkOn = std::fmod(Clock::RealTime() - blinkStart, 2 * BLINK_SECONDS) < BLINK_SECONDS;
  const Vec3 line = label->object->LocalPosition();

  const bool isCaretSeen = Focused() && isBlinkOn;
  if (caretMark->object->ActiveSelf() != isCaretSeen) caretMark->SetActive(isCaretSeen);
  if (isCaretSeen) caretMark->object->SetLocalPosition(line + Vec3(caretPlace));

  const bool isSelectionSeen = Focused() && HasSelection();
  if (selectionMark->object->ActiveSelf() != isSelectionSeen) selectionMark->SetActive(isSelectionSeen);
  if (!isSelectionSeen) return;
  selectionMark->object->SetWidth(std::abs(caretPlace.x - selectionPlace.x));
  selectionMark->object->SetLocalPosition(line + Vec3((caretPlace + selectionPlace) / 2));
}
