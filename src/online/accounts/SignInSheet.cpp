#include "online/accounts/SignInSheet.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "online/records/AccountRecords.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/UWRManager.h"

FIELDS_OF(SignInSheet, InputAccount, TextContent, ButtonSignIn, ButtonCancel)

struct SignInBodyData {
  FIELDS(SignInBodyData)
  std::string account;
};
FIELDS_OF(SignInBodyData, account)

struct SignInData : ServerResponseData {
  FIELDS(SignInData)
  std::string idToken;
};
FIELDS_OF(SignInData, idToken)

static constexpr const char* SIGN_IN_API = "/home/signin";

Task<std::string> SignInSheet::Ask() {
  MenuParams taken = MenuParams::Empty();
  while (true) {
    answer.clear();
    Engine::Pause pause = Engine::Pause::Begin();  // the game is behind another program's window
    co_await BaseMenu::ShowAndWait(identifier, taken);
    pause = {};
    if (answer.empty()) co_return "";
    std::string body = Json::Write(SignInBodyData{answer});
    UWRReply reply = co_await UWRManager::I->Send("POST", OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + SIGN_IN_API,
                                                  body);
    auto data = ReadReply<SignInData>(reply.text);
    if (!data || !data->IsAlreadyExist()) co_return data && data->IsSuccess() ? data->idToken : "";
    taken = {answer};
  }
}

void SignInSheet::Awake() {
  ButtonSignIn->AddListener({this, &SignInSheet::HandleNextChoice}, true);
  ButtonCancel->AddListener({this, &SignInSheet::HandleSafeChoice}, true);
  InputAccount->onChanged.Add(this, &SignInSheet::OnTyped);
}

void SignInSheet::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  std::string taken = initParams.Get<std::string>(0);
  TextContent->SetTerm(taken.empty() ? "SignInSheetContent_Name" : "SignInSheetTaken_Name", {{"Account", taken}});
  InputAccount->SetText(taken);
  OnTyped();
}

void SignInSheet::OnTyped() { ButtonSignIn->getButton()->SetInteractable(!Text::Trim(InputAccount->Text()).empty()); }

void SignInSheet::HandleNextChoice() {
  std::string account(Text::Trim(InputAccount->Text()));
  if (!account.empty()) Close(account);
}

void SignInSheet::Close(const std::string& account) {
  answer = account;
  BaseMenu::Hide(identifier);
}
