// SignInSheet.h: asks the player for his account, as the provider's own sheet does on a phone. A name that belongs to somebody else on this
// machine is asked for anew.
//
//   std::string idToken = co_await SignInSheet::Ask();     // "" when he gave up, or the service can't be reached
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;

class SignInSheet : public BaseUIMenu {
  FIELDS(SignInSheet)
  static constexpr const char* identifier = "SignInSheet";
  Ref<InputField> InputAccount;
  Ref<Label> TextContent;
  Ref<BaseButton> ButtonSignIn, ButtonCancel;

  static Task<std::string> Ask();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Close(""); }
  void HandleNextChoice() override;

 private:
  void OnTyped();
  void Close(const std::string& account);
  static inline std::string answer;  // of the sheet that was open last
};
