/*
 * Asks the label which link lies under the tap; an empty answer opens nothing.
 */
#include "framework/spare/TextHyperlink.h"

#include "engine/core/DeviceInfo.h"
#include "engine/ui/Label.h"

FIELDS_OF(TextHyperlink)

void TextHyperlink::OnPointerClick(PointerEvent& event) {
  std::string address(Get<Label>()->LinkAt(event.In(object)));
  if (!address.empty()) DeviceInfo::OpenAddress(address);
}
