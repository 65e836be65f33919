#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(InputField, label, Optional(placeholder), characterLimit, interactable, selectsAll, isSecret)
FIELDS_OF(Dropdown, label, Optional(icon), list, options, icons, value)

namespace {
constexpr double BLINK = 0.55;  // seconds that the caret is seen, and not
constexpr int ON_TOP = 30000;   // order of open lists
constexpr std::string_view DOT = "•";
}

void InputField::SetText(const std::string& to, bool tell) {
  std::string fitting = characterLimit > 0 ? ::Text::Cut(to, size_t(characterLimit)) : to;
  if (fitting == text) return;
  text = fitting;
  at = anchor = text.size();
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
  at = text.size();
  anchor = selectsAll ? 0 : at;
  blinkStart = Clock::RealTime();
  MakeMarks();
  Rect place;
  if (Canvas* canvas = Canvas::Of(object); canvas && canvas->GetCamera()) {
    Rect world = object->WorldBounds();
    Vec2 min = canvas->GetCamera()->WorldToScreen(world.Min()), max = canvas->GetCamera()->WorldToScreen(world.Max());
    place = {min.x, min.y, max.x - min.x, max.y - min.y};
  }
  Input::SetTextInput(true, place);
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
  while (from > 0 && (uint8_t(text[--from]) & 0xc0) == 0x80) {
  }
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
  Edit();
  if (Input::KeyTyped(eKey::Return)) {
    Ref<InputField> self = this;
    onSubmit(text);
    if (self) self->Unfocus();
    return;
  }
  const Touch* touch = Input::FindTouch(0);
  Object* hit = touch && touch->down ? Pointer::Hit(touch->pressPosition) : nullptr;
  bool elsewhere = touch && touch->down && !(hit && hit->IsChildOf(object));
  if (elsewhere || Input::KeyTyped(eKey::Escape)) Unfocus();
  else Show();
}

void InputField::Edit() {
  bool shift = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  bool control = Input::TypingKeyHeld(eKey::LeftControl) || Input::TypingKeyHeld(eKey::RightControl);
  bool selected = at != anchor;

  if (control && Input::KeyTyped(eKey::A)) {
    anchor = 0;
    MoveCaret(text.size(), true);
  } else if (control && (Input::KeyTyped(eKey::C) || Input::KeyTyped(eKey::X)) && selected && !isSecret) {
    DeviceInfo::SetClipboard(text.substr(std::min(at, anchor), std::max(at, anchor) - std::min(at, anchor)));
    if (Input::KeyTyped(eKey::X)) {
      EraseSelection();
      Changed();
    }
  } else if (control && Input::KeyTyped(eKey::V)) {
    Insert(DeviceInfo::Clipboard());
  } else if (!control) {
    Insert(Input::TypedText());
  }
  for (eKey key : {eKey::Backspace, eKey::Delete}) {
    if (!Input::KeyTyped(key) || (at == anchor && at == (key == eKey::Delete ? text.size() : 0))) continue;
    if (at == anchor) anchor = Step(at, key == eKey::Delete ? 1 : -1);
    EraseSelection();
    Changed();
  }
  if (Input::KeyTyped(eKey::Left)) MoveCaret(selected && !shift ? std::min(at, anchor) : Step(at, -1), shift);
  if (Input::KeyTyped(eKey::Right)) MoveCaret(selected && !shift ? std::max(at, anchor) : Step(at, 1), shift);
  if (Input::KeyTyped(eKey::Home)) MoveCaret(0, shift);
  if (Input::KeyTyped(eKey::End)) MoveCaret(text.size(), shift);
}

size_t InputField::PlaceAt(PointerEvent& event) {
  if (!label) return text.size();
  size_t byte = label->Arranged().ByteAt(event.In(label->object));
  if (!isSecret) return std::min(byte, text.size());
  size_t place = 0;
  for (size_t dots = byte / DOT.size(); dots > 0; dots--) place = Step(place, 1);
  return place;
}

void InputField::OnPointerDown(PointerEvent& event) {
  if (!event.Primary()) return;
  bool isNew = !Focused();
  Focus();
  if (Focused() && !(isNew && selectsAll)) MoveCaret(PlaceAt(event), false);
}

void InputField::OnDrag(PointerEvent& event) {
  if (Focused()) MoveCaret(PlaceAt(event), true);
}

// ---- Looks

// The text, its caret and selection get a frame of their own, which cuts off what is too long.
void InputField::MakeMarks() {
  if (!label || caret) return;
  Object* line = label->object;
  Object* frame = Object::CreateRect("Frame", line->Parent());
  frame->SetSiblingIndex(line->SiblingIndex());
  const LayoutRect& place = line->Layout();
  frame->SetPivot(place.pivot);
  frame->SetAnchors(place.anchorMin, place.anchorMax);
  frame->SetSizeDelta(place.sizeDelta);
  frame->SetAnchoredPosition(place.position);
  if (!label->wrap) frame->Add<RectMask>()->padding = {-4, 0, -4, 0};  // room for the caret
  auto make = [&](const char* name, float width, float alpha) {
    Object* mark = Object::CreateRect(name, frame);
    mark->SetSize({width, label->fontSize * 1.2f});
    auto* image = mark->Add<Image>();
    image->color = label->color.WithAlpha(label->color.a * alpha);
    image->catchesTouches = false;
    mark->SetActive(false);
    return image;
  };
  selection = make("Selection", 0, 0.25f);
  line->SetParent(frame, false);
  line->SetAnchors({0, 0}, {1, 1});
  line->SetOffsets({}, {});
  caret = make("Caret", std::max(2.0f, label->fontSize * 0.07f), 1);
}

std::string InputField::Shown(const std::string& part) const {
  if (!isSecret) return part;
  std::string dots;
  for (size_t i = 0; i < ::Text::Characters(part).size(); i++) dots += DOT;
  return dots;
}

void InputField::Show() {
  if (placeholder) placeholder->SetActive(text.empty());
  if (!label) return;
  label->rich = false;
  label->SetText(Shown(text));
  bool focus = Focused();
  Object* line = label->object;
  Vec2 end, start;
  if (focus) {
    end = label->Arranged().CaretAt(Shown(text.substr(0, at)).size());
    start = label->Arranged().CaretAt(Shown(text.substr(0, anchor)).size());
  }
  if (!label->wrap) {
    // The text moves so that the caret is seen, and back to its start afterwards.
    Rect seen = line->LocalRect();
    float wanted = focus ? Clamp(shift, end.x - seen.Right(), end.x - seen.x) : 0;
    if (label->PreferredExtent().x <= seen.width) wanted = 0;
    if (wanted != shift) line->SetAnchoredPosition(line->AnchoredPosition() - Vec2(wanted - shift, 0));
    shift = wanted;
  }
  auto show = [](const Ref<Image>& mark, bool seen) {
    if (mark && mark->object->ActiveSelf() != seen) mark->SetActive(seen);
    return mark && seen;
  };
  bool lit = std::fmod(Clock::RealTime() - blinkStart, 2 * BLINK) < BLINK;
  if (show(caret, focus && lit)) caret->object->SetLocalPosition(line->LocalPosition() + Vec3(end));
  if (!show(selection, focus && at != anchor)) return;
  selection->object->SetWidth(std::abs(end.x - start.x));
  selection->object->SetLocalPosition(line->LocalPosition() + Vec3((end + start) / 2));
}

// ---- Dropdown

void Dropdown::Awake() {
  Button* found = nullptr;
  for (Button* button : list->GetAllInChildren<Button>(true))
    if (!found && button->object != list.Get()) found = button;
  if (!found) throw std::runtime_error("the list of a dropdown needs an entry with a button");
  entry = found->object;
  entry->SetActive(false);
  list->SetActive(false);
  auto* canvas = list->GetOrAdd<Canvas>();
  canvas->overrideSorting = true;
  canvas->sortingOrder = ON_TOP;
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
  opening = true;
  list->Get<Canvas>()->sortingLayer = list->Get<Canvas>()->Root()->sortingLayer;
  for (int i = 0; i < int(options.size()); i++) {
    Object* made = Instantiate(entry, entry->Parent());
    made->name = "Option " + std::to_string(i);
    if (auto* text = made->GetInChildren<Label>(true)) text->SetText(options[size_t(i)]);
    Object* picture = made->FindDeep("icon");
    if (picture && size_t(i) < icons.size()) picture->Get<Image>()->sprite = icons[size_t(i)];
    made->SetActive(true);
    entries.push_back(made);
  }
}

void Dropdown::Update() {
  const Touch* touch = Input::FindTouch(0);
  if (std::exchange(opening, false) || !list->ActiveSelf() || !touch || !touch->up) return;
  Object* hit = Pointer::Hit(touch->position);
  bool tap = (touch->position - touch->pressPosition).Length() <
             20 * Canvas::Of(object)->ScaleFactor();  // a drag may scroll the list
  for (int i = 0; i < int(entries.size()); i++)
    if (tap && hit && entries[size_t(i)] && hit->IsChildOf(entries[size_t(i)])) {
      Close();
      return Set(i);
    }
  if (!hit || !(hit->IsChildOf(object) || hit->IsChildOf(list))) Close();
}

void Dropdown::OnDisable() {
  Button::OnDisable();
  Close();
}

void Dropdown::Close() {
  for (const Ref<Object>& made : std::exchange(entries, {})) Destroy(made);
  if (list) list->SetActive(false);
}
