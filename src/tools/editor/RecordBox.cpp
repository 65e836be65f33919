// RecordBox.cpp: shows one value of the level, and writes what the designer types or chooses into it.
#include "tools/editor/RecordBox.h"

#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(RecordBox, Optional(input), Optional(toggle), Optional(dropdown))

namespace {
// The choices in the order of their values. Negative values, which mean "none", come last.
std::vector<EnumInfo::Member> OptionsOf(const ValueType& type) {
  std::vector<EnumInfo::Member> members = type.names().members;
  std::ranges::stable_sort(members, {}, [](const EnumInfo::Member& member) { return std::pair(member.value < 0, member.value); });
  return members;
}
}  // namespace

void RecordBox::Awake() {
  if (input) {
    input->onChanged.Add(this, &RecordBox::OnTyped);
    input->onEndEdit.Add(this, &RecordBox::OnEndEdit);
  }
  if (toggle) toggle->onChanged.Add(this, &RecordBox::OnSwitched);
  if (dropdown) dropdown->onChanged.Add(this, &RecordBox::OnChosen);
}

void RecordBox::Show() {
  ValuePlace value = Value();
  if (!value) return;
  if (input && !input->Focused()) input->SetText(ToText(*value.type, value.value), false);
  if (toggle) toggle->SetQuietly(*static_cast<bool*>(value.value));
  if (!dropdown) return;
  std::vector<EnumInfo::Member> members = OptionsOf(*value.type);
  std::vector<std::string> names;
  std::string now = ToText(*value.type, value.value);
  int choice = 0;
  for (const EnumInfo::Member& member : members) {
    if (member.name == now) choice = int(names.size());
    names.push_back(member.name);
  }
  dropdown->SetOptions(std::move(names), choice);
}

void RecordBox::OnTyped(const std::string& text) {
  ValuePlace value = Value();
  if (!value || !input->Focused()) return;
  std::string typed(Text::Trim(text));
  std::string before = ToText(*value.type, value.value);
  // The text is tried on a new value first. The level must not change before BackupData has kept it for Undo.
  const bool fits = !typed.empty() && FromText(typed, *value.type, value.type->makeNew().get());
  input->label->SetColor(fits ? LevelEditorUI::TEXT : LevelEditorUI::WRONG);
  if (!fits || typed == before) return;
  if (!hasStep) Editor().BackupData();
  hasStep = true;
  FromText(typed, *value.type, value.value);
  Editor().Changed();
  onTyped();
}

void RecordBox::OnEndEdit() {
  hasStep = false;
  input->label->SetColor(LevelEditorUI::TEXT);
  Show();
}

void RecordBox::OnSwitched(bool on) {
  Editor().BackupData();
  if (bool* value = As<bool>()) *value = on;
}

void RecordBox::OnChosen(int option) {
  Editor().BackupData();
  if (ValuePlace value = Value()) FromText(OptionsOf(*value.type)[size_t(option)].name, *value.type, value.value);
  onTyped();
}
