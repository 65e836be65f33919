// SignInSheet.h: the player signs in to an account, as in the provider's own sheet on a phone. The sheet asks for the account's name, and then,
// in the same field, for its secret word: a new account gets one, a known one opens only with its own.
//
//   std::string idToken = co_await SignInSheet::Ask("Ada");     // "" when the player gave up, or the service can't be reached
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;

class SignInSheet : public BaseUIMenu {
  FIELDS(SignInSheet)
  static constexpr const char* identifier = "SignInSheet";
  Ref<InputField> InputAccount;  // for the name and the word
  Ref<Label> TextContent;
  Ref<BaseButton> ButtonSignIn, ButtonCancel;

  // `lastAccount` stands in the field at first: players forget what they once called their account.
  static Task<std::string> Ask(std::string lastAccount);

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // back to the name, and from there out
  void HandleNextChoice() override;

 private:
  enum class eAsks { Name, NewWord, Word };
  struct Step {
    const char* needs;  // the server's word for what is missing: see Accounts::SignIn
    eAsks asks;  // what the player types
    const char* term;  // what the player reads
  };
  static const Step STEPS[];
  void ShowStep(const std::string& needs);
  void OnTyped();
  Routine CRSend(std::string word);
  Routine CRAskForPatience();
  void Close(const std::string& token);

  eAsks asks = eAsks::Name;
  std::string account;  // as the player has typed it
  RoutineHandle sending;  // until the server has answered
  static inline std::string idToken;  // of the sheet that was open last
};
