// EventLavaQuestTutorial.cpp: leads through the three pictures.
#include "events/lavaquest/EventLavaQuestTutorial.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "framework/menus/SelfFade.h"
#include "online/accounts/AvatarItem.h"

// Begin fills the avatars, resets the step and shows the first picture. Each tap on the next
// button raises the step, from which ShowStep builds the names of the clip and the caption, and
// the tap after the last picture fades the tutorial out.
FIELDS_OF(EventLavaQuestTutorial, animation, tutorialAvatarItems, text)
METHODS_OF(EventLavaQuestTutorial, OnClickNextStepTutorialButton)

void EventLavaQuestTutorial::Begin() {
  SetActive(true);
  std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  // Stops at the shorter list, so with too few users the remaining avatars keep what they showed.
  for (size_t i = 0; i < tutorialAvatarItems.size() && i < users.size(); i++)
    tutorialAvatarItems[i]->UpdateUI(ProfileConfig::I->GetAvatar(users[i].AvatarId));
  tutorialStepIndex = 0;
  ShowStep();
}

void EventLavaQuestTutorial::ShowStep() {
  animation->Play(Text::Format("SpaceQuest_Tutorial{0}", tutorialStepIndex), true);
  text->SetTerm(Text::Format("SpaceQuestTutorial{0}_Name", tutorialStepIndex));
}

void EventLavaQuestTutorial::OnClickNextStepTutorialButton() {
  constexpr int STEPS = 3;
  tutorialStepIndex++;
  if (tutorialStepIndex < STEPS) return ShowStep();
  auto* fade = Get<SelfFade>();
  // A tap during the fade also gets here, with a step beyond the last, and must not start a second
  // fade.
  if (!fade->IsLeaving()) fade->Leave(Do(this, [this] { SetActive(false); }));
}
