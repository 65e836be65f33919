/*
 * Draws one place of a ranking. Show stores the place first, because Dress, ShowFace and ShowInfo
 * read it from the member. The list uses its rows again for other places, so optional parts are
 * switched off as well as on. ShowNumbers takes its values as arguments instead, which lets
 * RankClimb count through ranks and scores while the stored place stays the same.
 */
#include "menus/rankings/RankRow.h"

#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "config/players/FlagTeamConfig.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/ChestItem.h"
#include "online/accounts/AvatarItem.h"

FIELDS_OF(RankRow, avatar, board, flag, numberRankBG, textRank, textName, textInfo, textScore, chest, buttonChest, viewCanvasGroup)
METHODS_OF(RankRow, OnChest)

// The first three places and the player's own place have boards and letters that stand out.
void RankRow::Dress() {
  const GlobalLooks& looks = *GlobalLooks::I;
  const bool isAmongFirst = place.rank >= 1 && size_t(place.rank) <= looks.rankingSortBG.size();
  // With three boards, rank 3 gives index 2. Rank 4 isn't among the first and keeps index 0, which
  // the team colour below uses too.
  const size_t medal = isAmongFirst ? size_t(place.rank - 1) : 0;

  enum { USUAL, AMONG_FIRST, OWN } kind = USUAL;  // the order of the colours and materials in GlobalLooks
  // The own place goes before the medal: a player at rank 1 gets the own board, not that of the
  // first place.
  if (place.isOwn) kind = OWN;
  else if (isAmongFirst) kind = AMONG_FIRST;

  if (kind == OWN) board->SetSprite(looks.RankingBoardBG.at(1));
  else if (kind == AMONG_FIRST) board->SetSprite(looks.rankingSortBG[medal]);
  else board->SetSprite(looks.RankingBoardBG.at(0));

  // The player's own row keeps the colour of its kind even if it names a team.
  const bool showsOthersTeam = !place.isOwn && !place.teamName.empty();
  textInfo->SetColor(showsOthersTeam ? looks.rankingSortTeamNameColors.at(medal) : looks.rankingSortLevelTextColors.at(kind));
  textScore->material = looks.rankingStarNumberMaterials.at(kind);
}

void RankRow::Show(const RankPlace& to) {
  // A finger on the row was meant for the one who stood here before.
  if (place.id != to.id) Pointer::LetGo(object);
  // Only after the comparison of the ids, which needs the former place.
  place = to;
  Dress();
  ShowFace();
  textName->SetText(to.name);
  ShowInfo();
  chest->SetActive(to.chest != eChestType::None);
  chest->SetUI(to.chest);
  ShowNumbers(to.rank, to.score);
}

void RankRow::ShowFace() {
  const bool isTeam = place.flagId >= 0;
  avatar->SetActive(!isTeam);
  flag->SetActive(isTeam);
  if (!isTeam) return avatar->UpdateUI(ProfileConfig::I->GetAvatar(place.avatarId));
  const FlagTeamConfigItem* item = GameConfig::I->flagTeamConfig->GetConfig(place.flagId);
  if (item) flag->SetSprite(item->Flag);
}

// The line below the name. Without it the name stands in the middle of the row.
void RankRow::ShowInfo() {
  // Must cover every case that the branches below can write. With none of them set, they still
  // write a level text, but the line is hidden.
  const bool hasInfo = !place.teamName.empty() || place.level > 0 || place.gap > 0;
  textInfo->SetActive(hasInfo);
  textName->object->SetAnchoredPosition({textName->object->AnchoredPosition().x, hasInfo ? 22.0f : 3.0f});

  const std::string gap = Text::Format("{0:N0}", place.gap);
  const bool hasNextPlace = place.next > 0;
  // A gap of 1200 with next 7 tells the points missing to rank 7. With next 0 the same gap is the
  // first player's lead.
  if (place.gap > 0 && hasNextPlace) textInfo->SetTerm("RankGap_Name", {{"Points", gap}, {"Rank", std::to_string(place.next)}});
  else if (place.gap > 0) textInfo->SetTerm("RankLead_Name", {{"Points", gap}});
  else if (place.teamName.empty()) textInfo->SetTerm("LevelNumber", {{"LevelView", std::to_string(place.level)}});
  else textInfo->SetText(place.teamName);
}

// During a climb this also gets ranks between the old and the new place, so the medal comes and
// goes with the number. The board doesn't follow, since only Show dresses the row.
void RankRow::ShowNumbers(int rank, int64_t score) {
  const auto& medals = GlobalLooks::I->RankingNumBG;
  // Ranks count from 1 and the sprites from 0. The lower bound keeps rank 0 from wrapping round to
  // a huge index.
  const bool hasMedal = rank >= 1 && size_t(rank) <= medals.size();
  numberRankBG->SetActive(hasMedal);
  if (hasMedal) numberRankBG->SetSprite(medals[size_t(rank) - 1]);
  textRank->SetText(std::to_string(rank));
  textScore->SetText(Text::Format("{0:N0}", score));
}

// The list looks up the prizes by the rank in the stored place, not by the number on the label. A
// rank without prizes opens nothing.
void RankRow::OnChest() { GetInParents<RankList>()->ShowPrizes(*this); }
