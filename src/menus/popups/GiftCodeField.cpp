/*
 * Strips a gift code of blanks, has the server apply it and tells the player the outcome. The
 * field is emptied before the request, so that on return its content shows whether the player has
 * entered something new.
 */
#include "menus/popups/GiftCodeField.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TextValidate.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/api/GiftCodeHandler.h"

// A code that was copied from a letter may have blanks and a line break around it.
static std::string WithoutSpace(const std::string& text) {
  std::string code;
  for (char32_t each : Text::Characters(text))
    if (!Text::IsSpace(each)) Text::Append(code, each);
  return code;
}

void GiftCodeField::Paste(InputField* field) { field->SetText(WithoutSpace(DeviceInfo::Clipboard())); }

Task<> GiftCodeField::Redeem(Ref<InputField> field) {
  const std::string code = WithoutSpace(field->Text());
  if (code.empty()) co_return;
  // Emptied before the wait, so a second call meanwhile finds no code and returns.
  field->SetText("");
  if (!TextValidate::IsInputGiftCodeValid(code)) co_return;
  ServerWait wait(ServerWait::MayLeave);
  using enum GiftCodeHandler::eResult;
  const GiftCodeHandler::eResult result = co_await GiftCodeHandler::PostApplyGiftCode(code, &wait);
  // The field may have gone during the wait.
  if (!field) co_return;
  // Without an answer the code comes back for another try, but never over newer text.
  const bool canTryAgain = result == NoAnswer && field->Text().empty();
  if (canTryAgain) field->SetText(code);
  const bool isGiftShown = BaseMenu::IsShow(BaseChestRewardPopup::identifier);
  // Whoever has left the wait gets no message, though the code is already back in the field.
  if (wait.IsLeft() || isGiftShown) co_return;
  if (result == Accepted) MessageMenu::Show(eMessageText::GiftCodeSuccess);
  else if (result == Refused) MessageMenu::Show(eMessageText::GiftCodeFail);
  else MessageMenu::Show(eMessageText::ErrorAPI);
}
