// GuidePopup.cpp: puts the pages of the book together, and turns them.
#include "levelscreens/lessons/GuidePopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/lessons/TutorialController.h"
#include "levelscreens/lessons/TutorialManager.h"
#include "player/GameData.h"

// Keeps one list of panel templates and shows one of them at a time as an instance under
// tutorialParent. Init fills the list and picks the opening page. The back and next buttons go
// through Turn, which moves currentIndex, and UpdateUITutorial then replaces the instance and its
// texts.
FIELDS_OF(GuidePopup, tutorialControllers, tutorialParent, tutorialText, pageText, backButton, nextButton)
METHODS_OF(GuidePopup, OnClickBackButton, OnClickNextButton, OnClickCloseButton)

void GuidePopup::Init(const MenuParams& initParams) {
  panels.assign(tutorialControllers.begin(), tutorialControllers.end());
  currentIndex = 0;
  if (TutorialManager::I) {
    // If the running level brings something new, the book opens there.
    const int level = LevelStatus::Now().LevelIndex;
    const size_t lessonsBefore = TutorialManager::I->PanelsUpTo(level - 1).size();
    const size_t lessonsWithThis = TutorialManager::I->PanelsUpTo(level).size();
    const bool hasNewLesson = lessonsWithThis > lessonsBefore;
    // This must come before the loop below, while panels holds just the first pages. With 2 of
    // those and 3 earlier lessons, the book opens at index 2 + 3 = 5, shown as page 6.
    if (hasNewLesson) currentIndex = int(panels.size() + lessonsBefore);
    const int highestLevel = std::max(level, GameData::I->MaxLevelPlayed() + 1);
    for (const Object* panel : TutorialManager::I->PanelsUpTo(highestLevel)) panels.push_back(panel);
  }
  for (const Ref<Object>& part : {backButton, nextButton, Ref(pageText->object)}) part->SetActive(panels.size() > 1);
  callBack = initParams.Get<Action<>>(0);
  UpdateUITutorial();
}

void GuidePopup::Turn(int pages) {
  int count = int(panels.size());
  // Adding count keeps the sum from going negative: with 5 pages, back from index 0 gives (0 - 1 +
  // 5) % 5 = 4.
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
