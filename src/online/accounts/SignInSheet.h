// SignInSheet.h: the sheet in which the player signs in to an account, as that of an account provider on a phone. It asks
// for the name of the account, and then, in the same field, for its secret word. A new account gets a word, a known one
// opens only with its own.
//
//   std::optional<std::string> idToken = co_await SignInSheet::Ask("Ada");   // none if the player gave up, "" without an answer
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;

class SignInSheet : public BaseUIMenu {
  FIELDS(SignInSheet)
  static constexpr const char* identifier = "SignInSheet";
  Ref<InputField> InputAccount;  // for the name and the word
  Ref<Label> TextContent;
  Ref<BaseButton> ButtonSignIn, ButtonCancel;

  // `lastAccount` stands in the field at first, since players forget how they called their account. If the service couldn't be
  // reached the last time, the name stands there that the player typed then.
  static Task<std::optional<std::string>> Ask(std::string lastAccount);

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // From the word back to the name, and from there out of the sheet.
  void HandleNextChoice() override;

 private:
  enum class eAsks { Name, NewWord, Word };
  struct Step {
    const char* needs;  // what the server says is missing (see the server's SignIn.cpp)
    eAsks asks;         // what the player types
    const char* term;   // what the player reads
  };
  static const Step STEPS[];
  static const char* PlaceholderOf(eAsks asks);
  void ShowStep(const std::string& needs);
  void OnTyped();
  Routine CRSend(std::string word);
  Routine CRAskForPatience();
  void Close(const std::optional<std::string>& token);

  eAsks asks = eAsks::Name;
  std::string account;                // its name, as the player has typed it
  RoutineHandle sending;              // runs until the server has answered
  static inline std::optional<std::string> idToken;  // the result of the sheet that was open last
  static inline std::string unansweredAccount;  // its name, if that sheet has closed because no answer came
};
