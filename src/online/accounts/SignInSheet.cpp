#include "online/accounts/SignInSheet.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/util/PlayerText.h"
#include "online/records/AccountRecords.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/UWRManager.h"

FIELDS_OF(SignInSheet, InputAccount, TextContent, ButtonSignIn, ButtonCancel)

struct SignInBodyData {
  FIELDS(SignInBodyData)
  std::string account, word;
};
FIELDS_OF(SignInBodyData, account, word)

struct SignInData : ServerResponseData {
  FIELDS(SignInData)
  std::string idToken;
  std::string needs;  // when there is no token: see STEPS
};
FIELDS_OF(SignInData, idToken, needs)

static constexpr const char* SIGN_IN_API = "/home/signin";

// The first step is the sheet's own, to the others the server leads.
const SignInSheet::Step SignInSheet::STEPS[] = {
    {"", eAsks::Name, "SignInSheetContent_Name"},
    {"new", eAsks::NewWord, "SignInSheetNew_Name"},
    {"first", eAsks::NewWord, "SignInSheetFirst_Name"},
    {"word", eAsks::Word, "SignInSheetWord_Name"},
    {"right word", eAsks::Word, "SignInSheetWrongWord_Name"},
    {"elsewhere", eAsks::Name, "SignInSheetElsewhere_Name"},
    {"tomorrow", eAsks::Name, "SignInSheetTomorrow_Name"},
};

Task<std::string> SignInSheet::Ask(std::string lastAccount) {
  idToken.clear();
  Engine::Pause pause = Engine::Pause::Begin();  // the game is behind another program's window
  const MenuParams params = {lastAccount};
  co_await BaseMenu::ShowAndWait(identifier, params);
  co_return idToken;
}

void SignInSheet::Awake() {
  ButtonSignIn->AddListener({this, &SignInSheet::HandleNextChoice});
  ButtonCancel->AddListener({this, &SignInSheet::HandleSafeChoice});
  InputAccount->onChanged.Add(this, &SignInSheet::OnTyped);
  InputAccount->onSubmit.Add(this, &SignInSheet::HandleNextChoice);
}

void SignInSheet::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  account = initParams.Get<std::string>(0);
  ShowStep("");
}

void SignInSheet::ShowStep(const std::string& needs) {
  sending.Stop();
  const Step* step = std::ranges::find(STEPS, needs, &Step::needs);
  if (step == std::end(STEPS)) return Close("");  // a newer server
  asks = step->asks;
  const bool isName = asks == eAsks::Name;
  TextContent->SetTerm(step->term, {{"Account", account}});
  InputAccount->placeholder->Get<Label>()->SetTerm(isName                   ? "SignInSheetPlaceholder_Name"
                                                   : asks == eAsks::NewWord ? "SignInSheetNewWordPlaceholder_Name"
                                                                            : "SignInSheetWordPlaceholder_Name");
  ButtonCancel->GetInChildren<Label>()->SetTerm(isName ? "Cancel_Name" : "Back_Name");
  ButtonSignIn->GetInChildren<Label>()->SetTerm(isName ? "Next_Name" : "SignIn_Name");
  InputAccount->isSecret = asks == eAsks::Word;  // a new word is shown: the player has to know it from now on
  InputAccount->Unfocus();
  InputAccount->SetText(isName ? account : "");
  if (!isName) InputAccount->Focus();
  OnTyped();
}

void SignInSheet::OnTyped() {
  size_t least = asks == eAsks::NewWord ? PlayerText::SHORTEST_SECRET : 1;
  bool isEnough = Text::Characters(Text::Trim(InputAccount->Text())).size() >= least;
  ButtonSignIn->getButton()->SetInteractable(isEnough && !sending);
}

void SignInSheet::HandleSafeChoice() {
  if (asks == eAsks::Name) Close("");
  else ShowStep("");
}

void SignInSheet::HandleNextChoice() {
  if (!ButtonSignIn->getButton()->interactable) return;
  std::string typed(Text::Trim(InputAccount->Text()));
  if (asks == eAsks::Name) account = typed;
  sending = StartRoutine(CRSend(asks == eAsks::Name ? "" : typed));
  StartRoutine(CRAskForPatience());
  OnTyped();
}

// On a slow line the player sees that something goes on. Usually the answer is quicker.
Routine SignInSheet::CRAskForPatience() {
  co_await RealSeconds(0.6);
  if (sending) TextContent->SetTerm("Wait_Name");
}

Routine SignInSheet::CRSend(std::string word) {
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + SIGN_IN_API;
  std::string body = Json::Write(SignInBodyData{account, word});
  UWRReply reply = co_await UWRManager::I->Send("POST", url, body);
  auto data = ReadReply<SignInData>(reply.text);
  if (data && data->IsSuccess() && data->idToken.empty()) ShowStep(data->needs);
  else Close(data && data->IsSuccess() ? data->idToken : "");
}

void SignInSheet::Close(const std::string& token) {
  sending.Stop();  // an answer that comes while the sheet fades out signs in nobody who has given up
  idToken = token;
  BaseMenu::Hide(identifier);
}
