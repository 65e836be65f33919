// TextFaults.cpp: looks at how each text is laid out.
#include "support/TextFaults.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"

namespace {
constexpr float SMALL = 0.78f;  // A text may shrink to this part of its size.
constexpr float SPARE = 6;     // A text may be so much larger than its box.

std::string FaultOf(Label* label) {
  const std::string& text = label->Shown();
  if (!label->term.empty() && !Terms::Has(label->term)) return "shows its key";
  if (text.find("{[") != std::string::npos) return "lacks a value";
  TextLayout& layout = label->Arranged();
  if (layout.Size() < label->fontSize * SMALL)
    return Text::Format("shrinks from {0} to {1}", int(label->fontSize), int(layout.Size()));
  Rect box = label->object->LocalRect(), taken = layout.Bounds();
  if (box.width > 20 && taken.width > box.width + SPARE) return Text::Format("is {0} too wide", int(taken.width - box.width));
  if (label->wrap && box.height > 20 && taken.height > box.height + SPARE)
    return Text::Format("is {0} too high", int(taken.height - box.height));
  return "";
}
}  // namespace

std::vector<std::string> TextFaults(const Object* root) {
  std::vector<std::string> faults;
  for (Label* label : root->GetAllInChildren<Label>()) {
    if (!label->Enabled() || label->color.a <= 0 || label->Shown().empty()) continue;
    std::string fault = FaultOf(label);
    if (!fault.empty()) faults.push_back("\"" + Text::Replace(label->Shown(), "\n", " ") + "\" " + fault);
  }
  return faults;
}
