/*
 * Writes the hammer count into the label when enabled, and again whenever DecorationData raises
 * EventHammerChanged.
 */
#include "menus/widgets/HammerBar.h"

#include "engine/ui/Label.h"
#include "town/DecorationData.h"

FIELDS_OF(HammerBar, textHammer)

void HammerBar::UpdateText() { textHammer->SetText(std::to_string(DecorationData::I->HammerAmount())); }
void HammerBar::OnEnable() {
  UpdateText();
  Listen(DecorationData::EventHammerChanged, &HammerBar::UpdateText);
}
