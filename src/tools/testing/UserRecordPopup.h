// UserRecordPopup.h: a list of recorded games with a search. Testers choose one here to watch it again.
#pragma once
#include "engine/lists/ListView.h"
#include "framework/menus/BaseUIMenu.h"

class InputField;
class Label;

class UserRecordItem : public ListRow {
  FIELDS(UserRecordItem)
  Ref<Label> label;
  std::string url;  // The record's name on the developers' file server, or the path of its file.
  void SetData(const std::string& name);
  void OnPlay();
};

class UserRecordPopup : public BaseUIMenu, public IListSource {
  FIELDS(UserRecordPopup)
  static constexpr const char* identifier = "Popup/UserRecordPopup";
  bool isLocal = false;  // Lists the records in the project's folder, instead of those on the developers' file server.
  Ref<ListView> scroller;
  Ref<UserRecordItem> itemTemplate;
  Ref<InputField> textSearch;
  Ref<Label> textEmpty;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

  // Plays the record with this name: see UserRecordItem::url.
  void Play(const std::string& name);

  int RowCount(ListView*) override { return int(viewData.size()); }
  float RowSize(ListView*, int) override { return 110; }
  ListRow* MakeRow(ListView* list, int index) override;

 private:
  void Show(const std::vector<std::string>& names);
  void ShowMessage(const std::string& message);  // In place of the list.
  void Filter(const std::string& text);
  void Begin(const std::string& text);
  std::vector<std::string> data, viewData;  // All names, and those that fit the search.
};
