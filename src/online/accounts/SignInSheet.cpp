// SignInSheet.cpp: leads the player through the steps of signing in, which the server names.
#include "online/accounts/SignInSheet.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/util/PlayerText.h"
#include "services/messages/AccountRecords.h"
#include "services/server/OnlineConfig.h"
#include "services/server/UWRManager.h"

FIELDS_OF(SignInSheet, InputAccount, TextContent, ButtonSignIn, ButtonCancel)

struct SignInBodyData {
  FIELDS(SignInBodyData)
  std::string account, word;
};
FIELDS_OF(SignInBodyData, account, word)

struct SignInData : ServerResponseData {
  FIELDS(SignInData)
  std::string idToken;
  std::string needs;  // why there is no token yet: the next of the STEPS
};
FIELDS_OF(SignInData, idToken, needs)

static constexpr const char* SIGN_IN_API = "/home/signin";

static constexpr const char *ANOTHER_NAME = "another name", *RIGHT_WORD = "right word";

// The sheet begins with the first step. The server's answers lead to the others.
const SignInSheet::Step SignInSheet::STEPS[] = {
    {"", eAsks::Name, "SignInSheetContent_Name"},           {"new", eAsks::NewWord, "SignInSheetNew_Name"},
    {"first", eAsks::NewWord, "SignInSheetFirst_Name"},     {"word", eAsks::Word, "SignInSheetWord_Name"},
    {RIGHT_WORD, eAsks::Word, "SignInSheetWrongWord_Name"}, {"tomorrow", eAsks::Name, "SignInSheetTomorrow_Name"},
    {ANOTHER_NAME, eAsks::Name, "SignInSheetTaken_Name"},
};

Task<std::optional<std::string>> SignInSheet::Ask(std::string lastAccount) {
  idToken.reset();
  Engine::Pause pause = Engine::Pause::Begin();  // as behind the window of another program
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
  account = std::exchange(unansweredAccount, "");
  if (account.empty()) account = initParams.Get<std::string>(0);
  ShowStep("");
}

const char* SignInSheet::PlaceholderOf(eAsks asks) {
  switch (asks) {
    case eAsks::Name: return "SignInSheetPlaceholder_Name";
    case eAsks::NewWord: return "SignInSheetNewWordPlaceholder_Name";
    default: return "SignInSheetWordPlaceholder_Name";
  }
}

void SignInSheet::ShowStep(const std::string& needs) {
  sending.Stop();
  const Step* step = std::ranges::find(STEPS, needs, &Step::needs);
  const bool isOfNewerServer = step == std::end(STEPS);
  if (isOfNewerServer) return Close("");
  asks = step->asks;
  const bool isName = asks == eAsks::Name;
  TextContent->SetTerm(step->term, {{"Account", account}});
  InputAccount->placeholder->Get<Label>()->SetTerm(PlaceholderOf(asks));
  ButtonCancel->GetInChildren<Label>()->SetTerm(isName ? "Cancel_Name" : "Back_Name");
  ButtonSignIn->GetInChildren<Label>()->SetTerm(isName ? "Next_Name" : "SignIn_Name");
  InputAccount->isSecret = asks == eAsks::Word;  // A new word is shown, since the player has to know it from now on.
  InputAccount->Unfocus();
  // A wrong word stays, since often only its end is wrong. As the field selects all of it, typing replaces it.
  const bool isWordRefused = needs == RIGHT_WORD;
  if (!isWordRefused) InputAccount->SetText(isName ? account : "");
  if (!isName) InputAccount->Focus();
  OnTyped();
}

void SignInSheet::OnTyped() {
  const size_t shortest = asks == eAsks::NewWord ? PlayerText::SHORTEST_SECRET : 1;
  const bool isEnough = Text::Characters(Text::Trim(InputAccount->Text())).size() >= shortest;
  ButtonSignIn->getButton()->SetInteractable(isEnough && !sending);
}

void SignInSheet::HandleSafeChoice() {
  if (asks == eAsks::Name) Close(std::nullopt);
  else ShowStep("");
}

void SignInSheet::HandleNextChoice() {
  if (!ButtonSignIn->getButton()->interactable) return;
  const std::string typed(Text::Trim(InputAccount->Text()));
  const bool isName = asks == eAsks::Name;
  if (isName) account = typed;
  sending = StartRoutine(CRSend(isName ? "" : typed));
  StartRoutine(CRAskForPatience());
  OnTyped();
}

// Usually the answer is there before. On a slow line the player sees that something goes on.
Routine SignInSheet::CRAskForPatience() {
  constexpr double USUAL_ANSWER = 0.6;  // seconds
  co_await RealSeconds(USUAL_ANSWER);
  if (sending) TextContent->SetTerm("Wait_Name");
}

Routine SignInSheet::CRSend(std::string word) {
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + SIGN_IN_API;
  std::string body = Json::Write(SignInBodyData{account, word});
  UWRReply reply = co_await UWRManager::I->Send("POST", url, body);
  auto data = ReadReply<SignInData>(reply.text);
  const bool isAnswered = data && data->IsSuccess();
  // On servers from before 1 January 2027, a name belongs to one user of their computer.
  const bool isTaken = data && data->IsAlreadyExist();
  if (!isAnswered && !isTaken) unansweredAccount = account;
  if (isTaken) ShowStep(ANOTHER_NAME);
  else if (!isAnswered) Close("");
  else if (data->idToken.empty()) ShowStep(data->needs);
  else Close(data->idToken);
}

void SignInSheet::Close(const std::optional<std::string>& token) {
  sending.Stop();  // If the player has given up, an answer that comes while the sheet fades out must not count.
  idToken = token;
  BaseMenu::Hide(identifier);
}
