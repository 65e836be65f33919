// DLCMenus.cpp: the question before a download, and its progress.
#include "downloads/DLCMenus.h"

#include <cmath>

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "startup/GameManager.h"

// Puts the question before a download and the text for its progress on the screen. Show hands the
// size and the callback to Init, which keeps them until the player confirms. Progress comes in
// through a static call that looks up the open menu, and the highest part so far decides the text.
FIELDS_OF(DLCDownloadMenu, textProgress)
FIELDS_OF(DownloadContentPopup, btnClose, btnYes, btnNo, textDescription)

void DLCDownloadMenu::Init(const MenuParams&) {
  // Must come before SetProgress, or a reopened menu would still show the last download's value.
  farthest = 0;
  SetProgress(0);
}
void DLCDownloadMenu::SetProgress(float part) {
  farthest = std::max(farthest, part);
  // A part of 0.456 gives "46". If the next page then reports 0, farthest stays 0.456 and so does
  // the text.
  textProgress->SetTerm("DownloadProgress_Name", {{"x", std::to_string(std::lround(farthest * 100))}});
}
void DLCDownloadMenu::ShowProgress(float part) {
  if (auto* menu = dynamic_cast<DLCDownloadMenu*>(BaseMenu::GetMenu(identifier))) menu->SetProgress(part);
}

void DownloadContentPopup::Awake() {
  btnYes->AddListener({this, &DownloadContentPopup::OnConfirm}, true);
  btnNo->AddListener({this, &DownloadContentPopup::OnCloseButtonClick}, true);
  btnClose->AddListener({this, &DownloadContentPopup::OnCloseButtonClick}, true);
}

// The popup may later be opened again without parameters, see OnConfirm. It then asks the same question.
void DownloadContentPopup::Show(const Question& question) { BaseMenu::Show(identifier, {question.size, question.onConfirm}); }

void DownloadContentPopup::Init(const MenuParams& initParams) {
  if (!initParams) return;
  textDescription->SetTerm("DownloadContentText_Name", {{"x", initParams.Get<std::string>(0)}});
  callbackDownLoad = initParams.Get<Action<>>(1);
}

void DownloadContentPopup::OnConfirm() {
  const Action<> download = Do(this, [this] { BaseMenu::Hide(identifier, {.callback = callbackDownLoad}); });
  const Action<> close = Do(this, [this] { OnCloseButtonClick(); });
  // Passes no parameters, so Init returns early and leaves the text and callbackDownLoad as they
  // were.
  const Action<> askAgain([] { BaseMenu::Show(identifier); });  // after the popup about the missing network
  GameManager::CheckNetwork(download, close, askAgain);
}
void DownloadContentPopup::OnCloseButtonClick() { BaseMenu::Hide(identifier); }
