/*
 * Fills two boards that go with a level's popup and are never both allowed at the same moment: one
 * needs a signed-in player, the other a guest. For the first, UpdateUI starts ShowScore, which
 * asks the server only if the cached scores of this level have run out. ShowRows then adds the
 * player's own row to a copy of them, sorts, and hands each row to a view through SetData. The
 * cache is static, so it outlives the board and is shared by all its instances.
 */
#include "menus/rankings/FriendScoreBoards.h"

#include "config/GlobalLooks.h"
#include "config/players/ProfileConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "level/session/RollixController.h"
#include "menus/widgets/PopupDetour.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/AvatarItem.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/levels/LevelUnlockData.h"
#include "startup/GameManager.h"

FIELDS_OF(FriendScoreView, groupSelected, boardNumber, boardNumberText, usernameText, bestScoreText, avatar)
FIELDS_OF(BoardFriendScore, loadingIcon, scroller, content, friendScoreViewPf)
FIELDS_OF(BoardSignInSocial, savingProgressButton)

// ---- Others' scores

void FriendScoreView::SetData(const LevelScoreInfo& info, int index, bool isPlayer) {
  const auto& places = GlobalLooks::I->RankingNumBG2;
  // Places past the last sprite share it: with 4 sprites, index 6 takes sprite 3. The list must
  // hold at least one.
  boardNumber->SetSprite(places.at(std::min(size_t(index), places.size() - 1)));
  boardNumberText->SetText(std::to_string(index + 1));
  std::string name = Text::Cut(info.username, MAX_NAME_LENGTH);
  // The term replaces the name here, so the name that ShowRows gives the player's own row isn't
  // seen.
  if (isPlayer) usernameText->SetTerm("You_Name");
  else usernameText->SetText(name == info.username ? name : name + "...");
  bestScoreText->SetText(Text::Format("{0:N0}", info.bestScore));
  avatar->UpdateUI(ProfileConfig::I->GetAvatar(info.avatarId));
  groupSelected->SetActive(isPlayer);
}

bool BoardFriendScore::CanShow(const std::string& popup, bool) const {
  const int nextLevel = GameData::I->MaxLevelPlayed();
  // Once a first win has moved nextLevel on, the comparison below no longer sees that the level
  // was new. This flag still does.
  const bool hasJustWonFirst = popup == "Popup/CompletePopup" && GameManager::IsFirstWinCurLevel;
  const bool isNewLevel = GameData::I->GetCurrentLevel() == nextLevel || hasJustWonFirst;
  return !isNewLevel && !AuthenManager::I->IsUserGuest() && nextLevel >= RemoteGates::Now().Unlock_Level_SaveProgress - 1;
}

// Nothing waits for the task, so UpdateUI returns while the server may still be busy.
void BoardFriendScore::UpdateUI() { ShowScore(); }

// If the server doesn't answer, the board shows the scores that it knew before, or the player alone.
Task<> BoardFriendScore::ShowScore() {
  constexpr double SECONDS_VALID = 600;
  const int level = GameData::I->GetCurrentLevel();
  loadingIcon->SetActive(true);
  scroller->SetActive(false);
  // A level that was never asked for has validUntil 0 and so is always fetched. A reply that comes
  // at second 100 serves until second 700.
  if (Clock::SinceStart() >= cachedLevelScoreInfosDict.Get(level).validUntil) {
    std::optional<LevelScoresResponse> reply = co_await OnlineManager::I->GetRandomUserScores(level + 1);
    // Without a reply the old entry stays, with its time already past, so the next UpdateUI asks
    // again.
    if (reply) {
      // The server only knows the scores of real players. Those of players whom it makes up are worked out here.
      for (LevelScoreInfo& info : reply->data.bestScores)
        if (info.bestScore == 0) info.CalculateBestScore(RollixController::I->StarScoreOf(level));
      cachedLevelScoreInfosDict.Set(level, {reply->data.bestScores, Clock::SinceStart() + SECONDS_VALID});
    }
  }
  // The current level may have changed during the wait. ShowRows reads the player's score of the
  // current level, which must not be mixed with others' scores of another one.
  const bool isStillThisLevel = GameData::I->GetCurrentLevel() == level;
  if (isStillThisLevel) ShowRows(cachedLevelScoreInfosDict.Get(level).scores);
}

// Takes the rows by value: the own row is added to a copy, or the cache would gain one more at
// each call.
void BoardFriendScore::ShowRows(std::vector<LevelScoreInfo> rows) {
  LevelScoreInfo own;
  own.username = GameDataProfile::I->SeenName();
  own.avatarId = GameDataProfile::I->AvatarId();
  own.bestScore = LevelUnlockData::I->GetScore(GameData::I->GetCurrentLevel());
  rows.push_back(own);
  // The own row was added last and the sort is stable, so in a tie the player stands below the
  // others: of 300, 200 and an own 200, the own row is third.
  std::ranges::stable_sort(rows, std::greater(), &LevelScoreInfo::bestScore);
  while (views.size() < rows.size()) views.push_back(Instantiate(friendScoreViewPf.Get(), content));
  // Views are never removed. Those left over from a longer list are hidden and serve again later.
  for (size_t i = 0; i < views.size(); i++) {
    const bool isNeeded = i < rows.size();
    views[i]->SetActive(isNeeded);
    if (!isNeeded) continue;
    const bool isPlayer = rows[i].userid.empty();  // The player's own row was made above, without an id.
    views[i]->SetData(rows[i], int(i), isPlayer);
  }
  loadingIcon->SetActive(false);
  scroller->SetActive(true);
}

// ---- Guests

void BoardSignInSocial::Awake() {
  savingProgressButton->AddSilentListener(
      Do(this, [this] { PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(SocialLoginPopup::identifier); }); }));
}

bool BoardSignInSocial::CanShow(const std::string&, bool) const {
  const RemoteGates& gates = RemoteGates::Now();
  const int nextLevel = GameData::I->MaxLevelPlayed();
  // The end is exclusive: with the limits 20 and 50, nextLevel may be 19 to 49.
  const bool isInRange = nextLevel >= gates.Unlock_Level_SaveProgress - 1 && nextLevel < gates.End_Level_SaveProgress;
  return isInRange && AuthenManager::I->IsUserGuest() && !DataConflict::IsConflictDataServer();
}
