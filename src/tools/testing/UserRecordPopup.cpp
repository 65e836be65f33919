// UserRecordPopup.cpp: lists recorded games, and plays the chosen one.
#include "tools/testing/UserRecordPopup.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "services/server/APIAdapter.h"
#include "startup/GameManager.h"
#include "tools/testing/LocalRecords.h"
#include "tools/testing/RecordUserInput.h"

// Fills a searchable list with the names of records, from the project's folder or the server, and
// replays the one that is pressed. Show keeps the full list in data, Filter derives viewData from
// it, and MakeRow reads its rows from viewData, so the scroller is reloaded whenever viewData
// changes. A pressed row hands its url to Play, which gets the text, and Begin turns this into a
// record.
FIELDS_OF(UserRecordItem, label)
METHODS_OF(UserRecordItem, OnPlay)
FIELDS_OF(UserRecordPopup, isLocal, scroller, itemTemplate, textSearch, textEmpty)
METHODS_OF(UserRecordPopup, HandleSafeChoice)

// ---- The list

void UserRecordPopup::Awake() {
  itemTemplate->SetActive(false);
  scroller->SetSource(this);
  textSearch->onChanged.Add(this, &UserRecordPopup::Filter);
}

// The GameManager runs the request, since routines of the popup would end when the popup closes.
void UserRecordPopup::Init(const MenuParams&) {
  Show({});
  if (isLocal) {
    std::vector<std::string> files = APIAdapter::GetAllRecordFiles();
    std::erase_if(files, [](const std::string& file) { return file.ends_with(".meta"); });
    return Show(files);
  }
  ShowMessage("The server's list …");
  GameManager::I->StartRoutine(APIAdapter::GetListFiles(
      RecordUserInput::FOLDER, Do(this, [this](const std::vector<std::string>& names) { Show(names); }),
      Do(this, [this] { ShowMessage("The server doesn't send its list; was it started with --developer?"); })));
}

void UserRecordPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void UserRecordPopup::Show(const std::vector<std::string>& names) {
  data = names;
  // Uses the search text as it is now, so what was typed while the server was still answering
  // counts too.
  Filter(textSearch->Text());
}

void UserRecordPopup::ShowMessage(const std::string& message) {
  viewData.clear();
  scroller->Reload();
  textEmpty->SetText(message);
}

void UserRecordPopup::Filter(const std::string& text) {
  // Starts from the full list each time, so names come back when letters of the search are
  // deleted.
  viewData = data;
  std::erase_if(viewData,
                [wanted = Text::Lower(text)](const std::string& name) { return !Text::Contains(Text::Lower(name), wanted); });
  if (data.empty()) textEmpty->SetText("No game is recorded yet");
  else textEmpty->SetText(viewData.empty() ? "None is called so" : "");
  scroller->Reload();
}

ListRow* UserRecordPopup::MakeRow(ListView* list, int index) {
  auto* row = list->Take<UserRecordItem>(itemTemplate);
  row->SetData(viewData[size_t(index)]);
  return row;
}

// ---- The chosen game

void UserRecordPopup::Play(const std::string& name) {
  // Local names come with their folder from GetAllRecordFiles, so a slash marks a file to read
  // here.
  const bool isLocalFile = Text::Contains(name, "/");
  const std::optional<std::string> text = isLocalFile ? Files::Read(name) : std::nullopt;
  if (text) return Begin(*text);
  ShowMessage(name + " …");
  GameManager::I->StartRoutine(APIAdapter::GET(name, RecordUserInput::FOLDER,
                                               Do(this, [this](const std::string& answer) { Begin(answer); }),
                                               Do(this, [this, name] { ShowMessage(name + " can't be had from the server"); })));
}

void UserRecordPopup::Begin(const std::string& text) {
  if (!BaseMenu::IsShow(identifier)) return;  // The tester has left the list meanwhile.
  UserRecordData record;
  // JSON of another kind may be read without an error, but leaves the level at its default of 0.
  // Real levels count from 1.
  const bool isRecord = Guarded("a recorded game", [&] { Json::Read(text, record); }) && record.level > 0;
  if (!isRecord) return ShowMessage("This file holds no recorded game");
  BaseMenu::Hide(identifier);
  RecordUserInput::I->Play(record);
}

// ---- A row

void UserRecordItem::SetData(const std::string& name) {
  url = name;
  // Shows "Record/a.json" as "a.json". Without a slash, rfind gives npos, and npos + 1 wraps to 0,
  // so the whole name is shown.
  label->SetText(name.substr(name.rfind('/') + 1));
}

void UserRecordItem::OnPlay() { GetInParents<UserRecordPopup>()->Play(url); }
