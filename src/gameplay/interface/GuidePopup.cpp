/*
 * Pages through tutorial panels, with one instance shown at a time. Init joins the common panels
 * with those of the levels reached, picks the first page and keeps the action to run after
 * closing; Turn moves the index, and UpdateUITutorial replaces the instance.
 */
#include "gameplay/interface/GuidePopup.h"

#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/TutorialController.h"
#include "gameplay/interface/TutorialManager.h"
#include "gameplay/session/LevelStatus.h"
#include "player/GameData.h"

FIELDS_OF(GuidePopup, tutorialControllers, tutorialParent, tutorialText, pageText, backButton, nextButton)
METHODS_OF(GuidePopup, OnClickBackButton, OnClickNextButton, OnClickCloseButton)

void GuidePopup::Init(const MenuParams& initParams) {
  panels.assign(tutorialControllers.begin(), tutorialControllers.end());
  currentIndex = 0;
  if (TutorialManager::I) {
    // It opens where the running level's new things begin.
    int level = LevelStatus::Now().LevelIndex;
    // With 3 common panels, 2 known before this level and 4 up to it, the book opens at index 3 +
    // 2 = 5, the first new one. This relies on PanelsUpTo keeping earlier panels in front.
    size_t before = TutorialManager::I->PanelsUpTo(level - 1).size(), until = TutorialManager::I->PanelsUpTo(level).size();
    if (until > before) currentIndex = int(panels.size() + before);
    for (const Object* panel : TutorialManager::I->PanelsUpTo(std::max(level, GameData::I->MaxLevelPlayed() + 1)))
      panels.push_back(panel);
  }
  for (const Ref<Object>& part : {backButton, nextButton, Ref(pageText->object)}) part->SetActive(panels.size() > 1);
  callBack = initParams.Get<Action<>>(0);
  UpdateUITutorial();
}

void GuidePopup::Turn(int pages) {
  int count = int(panels.size());
  // Wraps both ways. Count is added because % keeps a minus sign: one back from 0 among 5 pages is
  // (0 - 1 + 5) % 5 = 4.
  currentIndex = (currentIndex + pages + count) % count;
  UpdateUITutorial();
}

void GuidePopup::UpdateUITutorial() {
  if (shown) Destroy(shown);
  auto* panel = Instantiate(panels[size_t(currentIndex)], tutorialParent)->Get<TutorialController>();
  shown = panel->object;
  panel->InitTutorial();
  tutorialText->SetTerm(panel->localizeTerm);
  pageText->SetText(std::to_string(currentIndex + 1) + " / " + std::to_string(panels.size()));
}

void GuidePopup::OnClickCloseButton() { BaseMenu::Hide(identifier, {.onComplete = callBack}); }
