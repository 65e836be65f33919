// TimedBattlePlates.cpp: the scores of the timed battle in a level, and the warning before the player leaves it.
#include "events/showdown/TimedBattlePlates.h"

#include "config/BoosterConfig.h"
#include "config/GlobalTexts.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/showdown/BattleTugBar.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"

// Shows the state of the timed battle inside a level, and reads it from
// EventInstantShowdownManager without changing it. The plate asks anew twice a second, while the
// warning is filled once, when it appears. Both keep apart the points that are already won and
// cacheScore, which the present level has yet to earn.
FIELDS_OF(EventInstantShowdownIngame, plate, textScore, textTime)
FIELDS_OF(EventInstantShowdownAlertUI, textInfo, textAmount, imgIcon, avatarItemPlayer, avatarItemOpponent, tugBar)

void TimedBattlePlates::ShowTargetBooster(Image* image) {
  // Without a target booster the image keeps its sprite.
  if (const BoosterConfigItem* booster = InstantShowdown().TargetBooster()) image->SetSprite(booster->UiIcon);
}

void TimedBattlePlates::ShowText(Label* text, const char* term) {
  // The booster's name in code becomes part of a term, so each type that can be a target needs a
  // text named "TimedBattle", type, "_Name".
  const std::string booster = NameOf(InstantShowdown().saveData.targetBoosterType);
  text->SetTerm(term, {{"Booster", Terms::Get("TimedBattle" + booster + "_Name")}});
}

void EventInstantShowdownIngame::OnEnable() { StartRoutine(CRShow()); }

// Boosters of this level are shown at once, though they count only when it is won.
Routine EventInstantShowdownIngame::CRShow() {
  constexpr double SECONDS_BETWEEN_LOOKS = 0.5;
  while (true) {
    // The manager must be checked first, since InstantShowdown() dereferences it. Boosters that
    // wait for the win keep the plate visible even when further ones would no longer count.
    const bool isShown = EventInstantShowdownManager::I && (InstantShowdown().CountsBoosters() || InstantShowdown().cacheScore > 0);
    plate->SetActive(isShown);
    if (isShown) {
      // The plate can outlast the battle because of such waiting boosters; the time then stays at
      // 0.
      const int64_t remainingSeconds = std::max<int64_t>(0, InstantShowdown().BattleEnd() - InstantShowdown().saveData.Now());
      // With 2 points won, 1 booster waiting and 3 uses by the opponent, it reads "3 : 3".
      textScore->SetText(Text::Format("{0} : {1}", InstantShowdown().battleScore() + InstantShowdown().cacheScore,
                                      InstantShowdown().userBot().Score));
      textTime->SetText(GlobalTexts::GetTextFromTimeSpan(remainingSeconds));
    }
    co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
  }
}

void EventInstantShowdownAlertUI::OnEnable() {
  TimedBattlePlates::ShowText(textInfo, "TimedBattleLoss_Name");
  // The amount is what leaving would cost. The bar below leaves it out, and so shows the score as
  // it would stand afterwards.
  textAmount->SetText(std::to_string(InstantShowdown().cacheScore));
  TimedBattlePlates::ShowTargetBooster(imgIcon);
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  avatarItemOpponent->UpdateUI(ProfileConfig::I->GetAvatar(InstantShowdown().userBot().AvatarId));
  tugBar->Show(InstantShowdown().battleScore(), InstantShowdown().userBot().Score, BattleTugBar::eMove::Slowly);
}
