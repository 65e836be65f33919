// EventTeamChestPopup.cpp: the popup and the bar of the team chest.
#include "events/teamchest/EventTeamChestPopup.h"

#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/teamchest/EventTeamChestManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "startup/GameManager.h"

FIELDS_OF(EventTeamChestItem, chest, textScore, done)
FIELDS_OF(EventTeamChestPopup, timeBoard, load, loadChest, carriers, textProgress, textInfo, imgProgress, chests, ranks, play,
          rewardColumn)
FIELDS_OF(EventTeamChestBar, bar, Optional(below), chest, textProgress, imgProgress, timeBoard, mark)
METHODS_OF(EventTeamChestItem, OnTap)
METHODS_OF(EventTeamChestPopup, OnPlay)
METHODS_OF(EventTeamChestBar, OnTap)
eDynamicEventType EventTeamChestPopup::eventType() const { return EventTeamChestManager::TYPE; }

static EventTeamChestManager& TeamChest() { return *EventTeamChestManager::I; }

// The chest that so many points are filling. When all are full, it is the last one.
struct FillingChest {
  int index;
  float part;        // How full the chest is, counted from the end of the one before.
  float partOfText;  // Which part of the needed points is there. This fits the text.
  std::string text;  // "84/120"

  // With limits of 100 and 300, 200 points give index 1, part 0.5, partOfText 200/300 and the text
  // "200/300". At 300 points GetFilled returns 2, which is past the last index; the clamp keeps
  // index 1, and part becomes 1. An empty table ends at index 0 with nothing needed, and the check
  // on neededScore avoids a division by zero.
  explicit FillingChest(int score) {
    const auto& levels = TeamChest().listConfig();
    const float filled = TeamChest().GetFilled(score);
    index = std::max(0, std::min(int(filled), int(levels.size()) - 1));
    part = filled - float(index);
    const int neededScore = levels.empty() ? 0 : levels[size_t(index)].finishScore;
    partOfText = neededScore > 0 ? std::min(1.0f, float(score) / float(neededScore)) : 0;
    text = Text::Format("{0}/{1}", score, neededScore);
  }
};

// ---- One of the five chests

void EventTeamChestItem::Show(int newIndex, bool isNowFull) {
  // The index must lie inside the level table, since it is used below without a check. ShowChests
  // sees to that by hiding surplus items instead of filling them.
  index = newIndex;
  isFull = isNowFull;
  chest->SetUI(EventTeamChestManager::GetChest(index));
  textScore->SetText(std::to_string(TeamChest().listConfig()[size_t(index)].finishScore));
  done->SetActive(isFull);
}

void EventTeamChestItem::OnTap() {
  // The gift of a full chest is made already. It depends on the player's place at that time, which may have changed since.
  if (isFull) return;
  InstantDuelRewardColumn* bubble = GetInParents<EventTeamChestPopup>()->rewardColumn;
  // Worked out at the tap, so the bubble follows the player's present place in the team.
  bubble->SetUI(TeamChest().GetPrize(index));
  bubble->Show(object);
}

// ---- The popup

void EventTeamChestPopup::OnEnable() {
  EventPopup::OnEnable();
  Listen(EventTeamChestManager::OnBoardChanged, &EventTeamChestPopup::UpdateUI);
  // The button's text depends on HasGift, which changes with the inbox as well as with the
  // server's answer.
  Listen(OnlineManager::OnGiftInboxChanged, &EventTeamChestPopup::UpdateUI);
  StartRoutine(EventTeamChestManager::CRFollow());
}

void EventTeamChestPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  TeamChest().ShowTimeOn(*timeBoard);
  Tweens::Kill(this);
  // Starts from the points the player saw last, so that UpdateUI below can let the bar run from
  // there to the present score.
  goal = TeamManager::IsInTeam() ? TeamChest().saveData.shownScore : 0;
  ShowScore(goal);
  // Needed besides ShowScore, which redraws the chests just when the number of full ones differs
  // from that of `shown`. On a first opening both may be 0, and the chests would stay unfilled.
  ShowChests(int(TeamChest().GetFilled(goal)));
  UpdateUI();
}

void EventTeamChestPopup::OnEventChanged(bool) {
  // Draws the same points again, measured against the limits that the table holds now. ShowScore
  // compares the score with `shown`, here the same value, and so leaves the chests to the next
  // line.
  ShowScore(shown);
  ShowChests(int(TeamChest().GetFilled(shown)));
}

void EventTeamChestPopup::UpdateUI() {
  const bool isInTeam = TeamManager::IsInTeam();
  ShowMembers();
  textInfo->SetActive(!isInTeam);
  const char* buttonTerm = "Play_Name";
  if (!isInTeam) buttonTerm = "TeamChestJoin_Name";
  else if (TeamChest().HasGift()) buttonTerm = "Claim_Name";
  play->GetInChildren<Label>()->SetTerm(buttonTerm);
  // An empty list means that no standing is there yet. Moving then would send the bar to the score
  // of an empty answer.
  const bool hasServerAnswered = !TeamChest().listConfigItem().empty();
  if (hasServerAnswered) MoveTo(TeamChest().Score());
}

void EventTeamChestPopup::ShowMembers() {
  const bool isInTeam = TeamManager::IsInTeam();
  std::vector<RankPlace> places;
  for (const ConfigEventTeamUserInfo& member : TeamChest().listConfigItem())
    places.push_back({.rank = member.rank,
                      .score = member.score,
                      .isOwn = OnlineManager::I->IsPlayer(member.userid),
                      .id = member.userid,
                      .name = member.username,
                      .avatarId = member.avatarId});
  // The carriers are the first members of the list. With three members the fourth carrier stays
  // hidden.
  for (size_t i = 0; i < carriers.size(); i++) {
    carriers[i]->SetActive(isInTeam && i < places.size());
    if (i < places.size()) carriers[i]->UpdateUI(ProfileConfig::I->GetAvatar(places[i].avatarId));
  }
  ranks->SetActive(isInTeam);
  if (isInTeam) ranks->Show(places);
}

// Lets the bar move to these points. Nothing changes if it is on its way there, as the server's answers repeat.
void EventTeamChestPopup::MoveTo(int score) {
  if (score == goal) return;
  constexpr float SECONDS = 0.9f, SECONDS_IF_CHEST_FILLS = 1.6f, DELAY = 0.4f;
  // Measured from what is on the screen, not from the old goal, as an earlier move may have been
  // cut short. With a limit of 100, a move from 80 to 120 goes from 0 full chests to 1, so it runs
  // longer and with sound.
  const bool fillsChest = int(TeamChest().GetFilled(score)) > int(TeamChest().GetFilled(shown));
  goal = score;
  // Two moves at once would both write the score. The new one starts at `shown`, so the bar goes
  // on from where the old one stopped, without a jump.
  Tweens::Kill(this);
  Tweens::Value(this, shown, goal, fillsChest ? SECONDS_IF_CHEST_FILLS : SECONDS, [this](int points) { ShowScore(points); })
      .SetDelay(DELAY)
      .SetEase(eEase::InOutQuad);
  if (fillsChest) CoreGameSoundExt::PlaySound("CountUp");
  // Saved at the start of the move: if the popup closes before the bar arrives, the next opening
  // begins at the new score.
  TeamChest().SetShown();
}

void EventTeamChestPopup::ShowScore(int score) {
  const size_t levels = TeamChest().listConfig().size();
  const float filled = TeamChest().GetFilled(score);
  const FillingChest filling(score);
  // Has to run before `shown` is overwritten, since the old value tells whether a chest has filled
  // or emptied. While the bar moves, this spares a redraw of the chests at each step.
  if (int(filled) != int(TeamChest().GetFilled(shown))) ShowChests(int(filled));
  shown = score;
  // Each chest takes an equal share of the bar, whatever its points: 1.5 of five chests fill 0.3
  // of it.
  imgProgress->fillAmount = levels == 0 ? 0 : filled / float(levels);
  textProgress->SetText(filling.text);
  loadChest->SetUI(EventTeamChestManager::GetChest(filling.index));
  // A half-full chest is lifted by 56 * 0.5 = 28. When the next chest begins, the load is back at
  // the bottom.
  load->SetAnchoredPosition({0, LIFT * filling.part});
}

void EventTeamChestPopup::ShowChests(int fullChests) {
  const size_t levels = TeamChest().listConfig().size();
  for (size_t i = 0; i < chests.size(); i++) {
    chests[i]->SetActive(i < levels);
    if (i < levels) chests[i]->Show(int(i), int(i) < fullChests);
  }
}

void EventTeamChestPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void EventTeamChestPopup::OnPlay() {
  // Ignores further taps while the popup closes, which would otherwise start the way out again.
  if (IsClosing()) return;
  // Claiming leaves the popup open; its listeners refresh the button once the gift is gone.
  if (TeamChest().HasGift()) return TeamChest().ClaimGifts();
  BaseMenu::Hide(identifier, {.onComplete = [] {
    // Asked when the popup has closed, not at the tap, so the membership at that moment decides.
    if (!TeamManager::IsInTeam()) return MainMenu::ChooseAreaMenu(eAreaMenu::Team);
    MainMenu::ChooseAreaMenu(eAreaMenu::Main);
    Home::PlayNextLevel();
  }});
}

// ---- On the team's page

void EventTeamChestBar::OnEnable() {
  Listen(EventTeamChestManager::OnBoardChanged, &EventTeamChestBar::UpdateUI);
  Listen(OnlineManager::OnGiftInboxChanged, &EventTeamChestBar::UpdateUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &EventTeamChestBar::OnAvailableChanged);
  StartRoutine(EventTeamChestManager::CRFollow());
  // The listeners report later changes; the present state has to be drawn here.
  UpdateUI();
}

void EventTeamChestBar::OnAvailableChanged(eDynamicEventType type, bool) {
  if (type == EventTeamChestManager::TYPE) UpdateUI();
}

void EventTeamChestBar::UpdateUI() {
  const bool isAvailable = TeamChest().IsAvailable();
  bar->SetActive(isAvailable);
  // Moves the upper edge down by this component's height, for example by 120, and back to 0 when
  // the event is over. This must happen before the early return, or the gap would remain.
  if (below) below->SetOffsets({0, 0}, {0, isAvailable ? -object->Size().y : 0});
  if (!isAvailable) return;
  // Shows the score at once and doesn't call SetShown, so the popup can still play the move from
  // the points seen before.
  const FillingChest filling(TeamChest().Score());
  chest->SetUI(EventTeamChestManager::GetChest(filling.index));
  textProgress->SetText(filling.text);
  // Follows the text rather than GetFilled: "200/300" fills two thirds.
  imgProgress->fillAmount = filling.partOfText;
  mark->SetActive(TeamChest().HasGift());
  TeamChest().ShowTimeOn(*timeBoard);
}

void EventTeamChestBar::OnTap() {
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventTeamChestPopup::identifier);
}
