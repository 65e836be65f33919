#include "events/teamchest/EventTeamChestPopup.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/teamchest/EventTeamChestManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/RankList.h"
#include "menus/widgets/TimeBoardItem.h"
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

static EventTeamChestManager& Team() { return *EventTeamChestManager::I; }

// The one that is being filled, and how far: "84/120". The last one stays full.
struct FillingChest {
  int index;
  float part;    // of the way from the one before it
  float share;   // of all that it takes, as the text says
  std::string text;

  explicit FillingChest(int score) {
    const auto& levels = Team().listConfig();
    float filled = Team().GetFilled(score);
    index = std::max(0, std::min(int(filled), int(levels.size()) - 1));
    part = filled - float(index);
    int full = levels.empty() ? 0 : levels[size_t(index)].finishScore;
    share = full ? std::min(1.0f, float(score) / float(full)) : 0;
    text = Text::Format("{0}/{1}", score, full);
  }
};

// ---- A chest in the row

void EventTeamChestItem::Show(int at, bool isFull) {
  index = at;
  chest->SetUI(EventTeamChestManager::GetChest(at));
  textScore->SetText(std::to_string(Team().listConfig()[size_t(at)].finishScore));
  done->SetActive(isFull);
}

void EventTeamChestItem::OnTap() {
  if (done->ActiveSelf()) return;  // its gift is made, and others may have passed him since
  InstantDuelRewardColumn* bubble = GetInParents<EventTeamChestPopup>()->rewardColumn;
  bubble->SetUI(Team().GetPrize(index));
  bubble->Show(object);
}

// ---- The popup

void EventTeamChestPopup::OnEnable() {
  EventPopup::OnEnable();
  Listen(EventTeamChestManager::OnBoardChanged, &EventTeamChestPopup::UpdateUI);
  Listen(OnlineManager::OnGiftInboxChanged, &EventTeamChestPopup::UpdateUI);
  StartRoutine(EventTeamChestManager::CRFollow());
}

void EventTeamChestPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  Team().ShowTimeOn(*timeBoard);
  Tweens::Kill(this);
  ShowScore(TeamManager::IsInTeam() ? Team().saveData.shownScore : 0);
  goal = shown;
  UpdateUI();
}

void EventTeamChestPopup::UpdateUI() {
  bool isInTeam = TeamManager::IsInTeam();
  std::vector<RankPlace> places;
  for (const ConfigEventTeamUserInfo& member : Team().listConfigItem())
    places.push_back({.rank = member.rank,
                      .score = member.score,
                      .isOwn = OnlineManager::I->IsPlayer(member.userid),
                      .id = member.userid,
                      .name = member.username,
                      .avatarId = member.avatarId});
  for (size_t i = 0; i < carriers.size(); i++) {
    carriers[i]->SetActive(isInTeam && i < places.size());
    if (i < places.size()) carriers[i]->UpdateUI(ProfileConfig::I->GetAvatar(places[i].avatarId));
  }
  ranks->SetActive(isInTeam);
  if (isInTeam) ranks->Show(places);
  textInfo->SetActive(!isInTeam);
  play->GetInChildren<Label>()->SetTerm(!isInTeam ? "TeamChestJoin_Name" : Team().HasGift() ? "Claim_Name" : "Play_Name");
  if (places.empty() || Team().Score() == goal) return;  // the server is asked again while it fills
  Tweens::Kill(this);
  int from = shown, to = goal = Team().Score();
  bool fills = int(Team().GetFilled(to)) > int(Team().GetFilled(from));
  Tweens::Value(this, from, to, fills ? 1.6f : 0.9f, [this](int score) { ShowScore(score); })
      .SetDelay(0.4f)
      .SetEase(eEase::InOutQuad);
  if (fills) CoreGameSoundExt::PlaySound("CountUp");
  Team().SetShown();
}

void EventTeamChestPopup::ShowScore(int score) {
  shown = score;
  const auto& levels = Team().listConfig();
  float filled = Team().GetFilled(score);
  FillingChest filling(score);
  for (size_t i = 0; i < chests.size(); i++) {
    chests[i]->SetActive(i < levels.size());
    if (i < levels.size()) chests[i]->Show(int(i), filled >= float(i + 1));
  }
  imgProgress->fillAmount = levels.empty() ? 0 : filled / float(levels.size());
  textProgress->SetText(filling.text);
  loadChest->SetUI(EventTeamChestManager::GetChest(filling.index));
  load->SetAnchoredPosition({0, LIFT * filling.part});
}

void EventTeamChestPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void EventTeamChestPopup::OnPlay() {
  if (IsClosing()) return;
  if (Team().HasGift()) return Team().ClaimGifts();
  BaseMenu::Hide(identifier, {.onComplete = [] {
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
  UpdateUI();
}

void EventTeamChestBar::OnAvailableChanged(eDynamicEventType type, bool) {
  if (type == EventTeamChestManager::TYPE) UpdateUI();
}

void EventTeamChestBar::UpdateUI() {
  bool shown = Team().IsAvailable();
  bar->SetActive(shown);
  if (below) below->SetOffsets({0, 0}, {0, shown ? -object->Size().y : 0});
  if (!shown) return;
  FillingChest filling(Team().Score());
  chest->SetUI(EventTeamChestManager::GetChest(filling.index));
  textProgress->SetText(filling.text);
  imgProgress->fillAmount = filling.share;
  mark->SetActive(Team().HasGift());
  Team().ShowTimeOn(*timeBoard);
}

void EventTeamChestBar::OnTap() {
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventTeamChestPopup::identifier);
}
