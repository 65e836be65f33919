/*
 * Shows or hides the row and its two buttons by the addresses in GlobalConstants, and opens a page
 * when its button is tapped.
 */
#include "menus/widgets/WebLinks.h"

#include "config/GlobalConstants.h"
#include "engine/core/DeviceInfo.h"
#include "framework/ui/BaseButton.h"

FIELDS_OF(WebLinks, TermButton, PolicyButton)

static bool HasAddress(std::string_view address) { return !address.empty(); }

bool WebLinks::HasAny() { return HasAddress(GlobalConstants::WebTermOfUse) || HasAddress(GlobalConstants::WebPolicy); }

void WebLinks::Awake() {
  // Without any address the whole row goes, not just its buttons.
  SetActive(HasAny());
  TermButton->SetActive(HasAddress(GlobalConstants::WebTermOfUse));
  PolicyButton->SetActive(HasAddress(GlobalConstants::WebPolicy));
  TermButton->AddSilentListener(Action<>([] { DeviceInfo::OpenAddress(GlobalConstants::WebTermOfUse); }));
  PolicyButton->AddSilentListener(Action<>([] { DeviceInfo::OpenAddress(GlobalConstants::WebPolicy); }));
}
