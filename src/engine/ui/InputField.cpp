#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"

FIELDS_OF(InputField, label, Optional(placeholder), Optional(caret), Optional(selection), characterLimit, interactable, password)
FIELDS_OF(Dropdown, label, Optional(icon), list, options, icons, value)

namespace {
constexpr double BLINK = 0.55;  // seconds that the caret is seen, and not
}

void InputField::SetText(const std::string& to, bool tell) {
  std::string fitting = characterLimit > 0 ? ::Text::Cut(to, size_t(characterLimit)) : to;
  if (fitting == text) return;
  text = fitting;
  at = anchor = std::min(at, text.size());
  Show();
  if (tell) onChanged(text);
}

void InputField::Changed() {
  blinkStart = Clock::RealTime();
  Show();
  onChanged(text);
}

void InputField::Focus() {
  if (Focused() || !interactable || !Running()) return;
  if (focused) focused->Unfocus();
  focused = this;
  at = anchor = text.size();
  blinkStart = Clock::RealTime();
  Input::SetTextInput(true);
  Show();
}

void InputField::Unfocus() {
  if (!Focused()) return;
  focused = nullptr;
  Input::SetTextInput(false);
  Show();
  onEndEdit(text);
}

// ---- Editing

size_t InputField::Step(size_t from, int direction) const {
  if (direction > 0) {
    if (from < text.size()) ::Text::Next(text, from);
    return from;
  }
  while (from > 0 && (uint8_t(text[--from]) & 0xc0) == 0x80) {}
  return from;
}

void InputField::MoveCaret(size_t to, bool select) {
  at = to;
  if (!select) anchor = to;
  blinkStart = Clock::RealTime();
  Show();
}

void InputField::EraseSelection() {
  size_t first = std::min(at, anchor), last = std::max(at, anchor);
  text.erase(first, last - first);
  at = anchor = first;
}

void InputField::Insert(const std::string& typed) {
  if (typed.empty()) return;
  std::string before = text;
  EraseSelection();
  for (char32_t character : ::Text::Characters(typed)) {
    if (::Text::IsControl(character)) continue;
    if (validate) character = validate(text, int(::Text::Length(text.substr(0, at))), character);
    if (!character) continue;
    std::string one;
    ::Text::Append(one, character);
    if (characterLimit > 0 && ::Text::Length(text) + ::Text::Length(one) > size_t(characterLimit)) break;
    text.insert(at, one);
    at = anchor = at + one.size();
  }
  if (text != before) Changed();
}

void InputField::Update() {
  if (!Focused()) return;
  bool shift = Input::KeyHeld(eKey::LeftShift) || Input::KeyHeld(eKey::RightShift);
  bool control = Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl);
  bool selected = at != anchor;
  std::string chosen = text.substr(std::min(at, anchor), std::max(at, anchor) - std::min(at, anchor));

  if (control && Input::KeyDown(eKey::A)) {
    anchor = 0;
    MoveCaret(text.size(), true);
  } else if (control && (Input::KeyDown(eKey::C) || Input::KeyDown(eKey::X))) {
    if (selected && !password) DeviceInfo::SetClipboard(chosen);
    if (selected && Input::KeyDown(eKey::X)) {
      EraseSelection();
      Changed();
    }
  } else if (control && Input::KeyDown(eKey::V)) {
    Insert(DeviceInfo::Clipboard());
  } else if (!control) {
    Insert(Input::TypedText());
  }
  for (eKey key : {eKey::Backspace, eKey::Delete}) {
    if (!Input::KeyDown(key) || (at == anchor && at == (key == eKey::Delete ? text.size() : 0))) continue;
    if (at == anchor) anchor = Step(at, key == eKey::Delete ? 1 : -1);
    EraseSelection();
    Changed();
  }
  if (Input::KeyDown(eKey::Left)) MoveCaret(selected && !shift ? std::min(at, anchor) : Step(at, -1), shift);
  if (Input::KeyDown(eKey::Right)) MoveCaret(selected && !shift ? std::max(at, anchor) : Step(at, 1), shift);
  if (Input::KeyDown(eKey::Home)) MoveCaret(0, shift);
  if (Input::KeyDown(eKey::End)) MoveCaret(text.size(), shift);

  if (Input::KeyDown(eKey::Return)) {
    Ref<InputField> self = this;
    onSubmit(text);
    if (self) self->Unfocus();
  } else if (Input::KeyDown(eKey::Escape)) {
    Unfocus();
  } else {
    const Touch* touch = Input::FindTouch(0);
    Object* hit = touch && touch->down ? Pointer::Hit(touch->pressPosition) : nullptr;
    if (touch && touch->down && !(hit && hit->IsChildOf(object))) Unfocus();
    else Show();
  }
}

size_t InputField::PlaceAt(PointerEvent& event) {
  if (!label) return text.size();
  size_t place = label->Arranged().ByteAt(event.In(label->object));
  if (!password) return std::min(place, text.size());
  size_t byte = 0;  // each dot stands for one character, and takes three bytes
  for (size_t dots = place / 3; dots > 0 && byte < text.size(); dots--) ::Text::Next(text, byte);
  return byte;
}

void InputField::OnPointerDown(PointerEvent& event) {
  if (!event.Primary()) return;
  Focus();
  if (Focused()) MoveCaret(PlaceAt(event), false);
}

void InputField::OnDrag(PointerEvent& event) {
  if (Focused()) MoveCaret(PlaceAt(event), true);
}

void InputField::Show() {
  if (placeholder) placeholder->SetActive(text.empty());
  if (!label) return;
  std::string shown = text;
  size_t caretByte = at, anchorByte = anchor;
  if (password) {
    auto dots = [&](size_t byte) { return ::Text::Characters(text.substr(0, byte)).size() * 3; };
    caretByte = dots(at);
    anchorByte = dots(anchor);
    shown.clear();
    for (size_t i = 0; i < ::Text::Characters(text).size(); i++) shown += "\u2022";
  }
  label->rich = false;
  label->SetText(shown);
  bool focus = Focused();
  if (!caret && !selection) return;
  Vec2 end = label->Arranged().CaretAt(caretByte), start = label->Arranged().CaretAt(anchorByte);
  if (caret) {
    bool seen = focus && std::fmod(Clock::RealTime() - blinkStart, 2 * BLINK) < BLINK;
    if (caret->ActiveInTree() != seen) caret->SetActive(seen);
    if (seen) caret->object->SetLocalPosition(label->object->LocalPosition() + Vec3(end));
  }
  if (selection) {
    bool seen = focus && at != anchor;
    selection->SetActive(seen);
    if (seen) {
      selection->object->SetWidth(std::abs(end.x - start.x));
      selection->object->SetLocalPosition(label->object->LocalPosition() + Vec3((end + start) / 2));
    }
  }
}

// ---- Dropdown

void Dropdown::Awake() {
  Button* from = list->ChildCount() > 0 ? list->Child(0)->GetInChildren<Button>(true) : nullptr;
  if (!from) throw std::runtime_error("a dropdown's list needs an entry with a button");
  list->Child(0)->SetActive(false);
  list->SetActive(false);
  Set(value, false);
}

void Dropdown::SetOptions(std::vector<std::string> to, int choice) {
  options = std::move(to);
  value = -1;
  Set(choice, false);
}

void Dropdown::Set(int choice, bool tell) {
  choice = Clamp(choice, 0, std::max(0, int(options.size()) - 1));
  bool changed = choice != value;
  value = choice;
  if (label) label->SetText(options.empty() ? "" : options[size_t(value)]);
  if (icon && size_t(value) < icons.size()) icon->sprite = icons[size_t(value)];
  if (changed && tell) onChanged(value);
}

void Dropdown::Clicked() {
  Button::Clicked();
  if (list->ActiveSelf()) return Close();
  list->SetActive(true);
  for (int i = 0; i < int(options.size()); i++) {
    Object* entry = Instantiate(list->Child(0), list);
    entry->SetActive(true);
    entry->GetInChildren<Label>(true)->SetText(options[size_t(i)]);
    entry->name = "Option " + std::to_string(i);
    entries.push_back(entry);
  }
}

void Dropdown::Update() {
  if (!list->ActiveSelf() || !Input::PointerUp()) return;
  const Touch* touch = Input::FindTouch(0);
  Object* hit = Pointer::Hit(touch->position);
  for (int i = 0; i < int(entries.size()); i++)
    if (hit && entries[size_t(i)] && hit->IsChildOf(entries[size_t(i)])) {
      Close();
      Set(i);
      return;
    }
  if (!hit || !(hit->IsChildOf(object) || hit->IsChildOf(list))) Close();
}

void Dropdown::Close() {
  for (const Ref<Object>& entry : std::exchange(entries, {})) Destroy(entry);
  list->SetActive(false);
}
