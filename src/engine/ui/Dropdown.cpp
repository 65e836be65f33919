/*
 * Keeps the index of one choice and shows a list to pick another. Awake takes a template from the
 * list and hides both; Open copies it for each option, and Close destroys the copies. Picking
 * doesn't go through the click events of the entries: Update waits for touch 0 to end and looks up
 * which entry lies under it. Set then clamps the choice and refreshes label and icon.
 */
#include "engine/ui/Dropdown.h"

#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

FIELDS_OF(Dropdown, label, Optional(icon), list, options, icons, value)

void Dropdown::Awake() {
  constexpr int ABOVE_EVERYTHING = 30000;
  for (Button* button : list->GetAllInChildren<Button>(true)) {
    const bool isListItself = button->object == list.Get();
    if (!entryTemplate && !isListItself) entryTemplate = button->object;
  }
  if (!entryTemplate) throw std::runtime_error("the list of a dropdown needs an entry with a button");
  entryTemplate->SetActive(false);
  list->SetActive(false);
  // With its own order the list leaves the drawing pass around it, so later siblings don't cover
  // it and masks further up don't cut it.
  auto* canvas = list->GetOrAdd<Canvas>();
  canvas->overrideSorting = true;
  canvas->sortingOrder = ABOVE_EVERYTHING;
  Set(value, false);
}

void Dropdown::SetOptions(std::vector<std::string> to, int choice) {
  options = std::move(to);
  value = -1;
  Set(choice, false);
}

void Dropdown::Set(int choice, bool tell) {
  // Of three options, 7 becomes 2. Without options the upper end would be -1, so it is raised to 0
  // and the label is emptied below.
  choice = Clamp(choice, 0, std::max(0, int(options.size()) - 1));
  const bool hasChanged = choice != value;
  value = choice;
  if (label) label->SetText(options.empty() ? "" : options[size_t(value)]);
  if (icon && size_t(value) < icons.size()) icon->sprite = icons[size_t(value)];
  if (hasChanged && tell) onChanged(value);
}

// ---- The list

void Dropdown::Clicked() {
  Button::Clicked();
  if (list->ActiveSelf()) Close();
  else Open();
}

void Dropdown::Open() {
  list->SetActive(true);
  isOpening = true;
  auto* canvas = list->Get<Canvas>();
  // Canvases are compared by layer first, so the high order only counts within one layer. The list
  // takes that of the outermost canvas at each opening.
  canvas->sortingLayer = canvas->Root()->sortingLayer;
  for (size_t i = 0; i < options.size(); i++) {
    Object* entry = Instantiate(entryTemplate, entryTemplate->Parent());
    entry->name = "Option " + std::to_string(i);
    if (auto* entryLabel = entry->GetInChildren<Label>(true)) entryLabel->SetText(options[i]);
    Object* entryIcon = entry->FindDeep("icon");
    if (entryIcon && i < icons.size()) entryIcon->Get<Image>()->sprite = icons[i];
    entry->SetActive(true);
    entries.push_back(entry);
  }
}

void Dropdown::Close() {
  const std::vector<Ref<Object>> closed = std::move(entries);
  entries.clear();
  for (const Ref<Object>& entry : closed) Destroy(entry);
  if (list) list->SetActive(false);
}

void Dropdown::OnDisable() {
  Button::OnDisable();
  Close();
}

std::optional<int> Dropdown::TappedOption(const Touch& touch, const Object* hit) const {
  constexpr float TAP_REACH = 20;  // in units. A finger that moves further scrolls the list.
  const float way = (touch.position - touch.pressPosition).Length();
  // The reach is turned into pixels: at a scale factor of 0.5, 20 units are 10 pixels.
  const bool isTap = way < TAP_REACH * Canvas::Of(object)->ScaleFactor();
  if (!isTap || !hit) return {};
  for (size_t i = 0; i < entries.size(); i++)
    if (entries[i] && hit->IsChildOf(entries[i])) return int(i);
  return {};
}

// A tap on an entry chooses it. One beside the list closes it.
void Dropdown::Update() {
  const bool wasOpening = isOpening;
  isOpening = false;
  const Touch* touch = Input::FindTouch(0);
  const bool hasTouchEnded = touch && touch->up;
  if (wasOpening || !list->ActiveSelf() || !hasTouchEnded) return;

  const Object* hit = Pointer::Hit(touch->position);
  const std::optional<int> option = TappedOption(*touch, hit);
  // A tap on the dropdown itself is left to Clicked. If the list were closed here first, Clicked
  // would open it again.
  const bool isBeside = !hit || !(hit->IsChildOf(object) || hit->IsChildOf(list));
  // Closed before Set tells its listeners, so a handler that changes the options meets no entries
  // of the old ones.
  if (option || isBeside) Close();
  if (option) Set(*option);
}
