// PathFolderManager.cpp: keeps the list of folders in the preferences, and shows it below its box.
#include "tools/levelfiles/PathFolderManager.h"

#include "engine/core/Clock.h"
#include "engine/data/Json.h"
#include "engine/files/Preferences.h"
#include "engine/ui/InputField.h"
#include "tools/editor/RecordView.h"

FIELDS_OF(EPathFolderCellView, text)
METHODS_OF(EPathFolderCellView, OnDelete)
FIELDS_OF(PathFolderManager, input, list, cell)

static constexpr const char* KEY = "E_PathList";

void EPathFolderCellView::OnPointerDown(PointerEvent&) { GetInParents<PathFolderManager>()->Select(text->Shown()); }
void EPathFolderCellView::OnDelete() { GetInParents<PathFolderManager>()->Delete(text->Shown()); }

void PathFolderManager::Awake() {
  Guarded("the remembered folders", [this] { Json::ReadItems(Preferences::GetText(KEY, "[]"), pathList); });
  input->onSubmit.Add(this, &PathFolderManager::CheckSaveNewPath);
  input->onEndEdit.Add(this, &PathFolderManager::CheckSaveNewPath);
  list->SetActive(false);
}

// The list is shown while the designer types into the box, and a moment longer: a press on a folder ends typing first, and then
// has to find the list.
void PathFolderManager::Update() {
  constexpr float AFTER = 0.1f;  // Seconds.
  if (input->Focused()) {
    hidesIn = AFTER;
    if (!list->ActiveSelf() && !pathList.empty()) ShowList();
  } else if (list->ActiveSelf()) {
    hidesIn -= Clock::RealDeltaTime();
    if (hidesIn <= 0) list->SetActive(false);
  }
}

void PathFolderManager::CheckSaveNewPath(const std::string& path) {
  if (path.empty() || std::ranges::count(pathList, path) > 0) return;
  pathList.push_back(path);
  std::ranges::sort(pathList);
  Save();
}

// As if the designer had typed it.
void PathFolderManager::Select(const std::string& path) {
  input->SetText(path);
  input->onEndEdit(path);
}

// The box keeps its text, also if this is the folder in use: an empty box would mean the game's own levels.
void PathFolderManager::Delete(const std::string& path) {
  std::erase(pathList, path);
  Save();
}

void PathFolderManager::Save() {
  Preferences::SetText(KEY, Json::WriteItems(pathList));
  if (list->ActiveSelf()) ShowList();
}

void PathFolderManager::ShowList() {
  list->SetActive(!pathList.empty());
  std::vector<Object*> cells = RecordView::ShowCopies(cell->object, pathList.size());
  for (size_t i = 0; i < cells.size(); i++) cells[i]->Get<EPathFolderCellView>()->text->SetText(pathList[i]);
}
