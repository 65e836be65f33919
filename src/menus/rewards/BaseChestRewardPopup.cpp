// BaseChestRewardPopup.cpp: what the popup shows, how its chest opens, and the video that multiplies the rewards.
#include "menus/rewards/BaseChestRewardPopup.h"

#include "config/GlobalTexts.h"
#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/ShownWhile.h"
#include "level/effects/CoreGameSound.h"
#include "menus/main/MainMenu.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/ChestRewardShow.h"
#include "menus/rewards/ItemRewardFlyPopup.h"
#include "menus/rewards/RewardTurns.h"
#include "menus/rewards/RewardsFromChest.h"
#include "menus/widgets/TitleBannerItem.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(BaseChestRewardPopup, lockPopupObject, GroupTitle, BannerItem, GroupInfo, BoardLeagueInfo, TextInfo, TextRank,
          TextLeagueInfo, Chest, GroupReward, thingTemplate, timeTemplate, packTemplate, cardTemplate, rewardScale, RewardPosList,
          GroupButton, ButtonClaim, ButtonClaimX2Purple, TextButtonClaimX2, showTile)
METHODS_OF(BaseChestRewardPopup, OnClaim, OnButtonClaimX2Click)

// ---- Asking for a show

void BaseChestRewardPopup::Show(ChestReward reward) {
  // Give comes before anything is queued, so the player keeps the rewards even if the popup never
  // appears.
  GivenRewards given = GivenRewards::Give(reward.infos, reward.locationType, reward.claimReason);
  ShowGiven(given, std::move(reward));
}

void BaseChestRewardPopup::ShowGiven(const GivenRewards& given, ChestReward look) {
  look.infos = given.infos;
  // `given` may carry no coins object; an empty one stands in, so that later calls such as
  // onTheWay->Add need no test.
  auto coins = given.coins ? given.coins : std::make_shared<CoinsOnTheWay>();
  // Noted at the request and not at the turn: the show may wait behind others, and the player may
  // have left this menu by then.
  Ref<BaseUIMenu> below = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu);
  RewardTurns::I->Add(ChestRewardShow::CRRun(std::move(look), std::move(coins), below));
}

// ---- What it shows

void BaseChestRewardPopup::Awake() { bannerItemDict.Set(ChestReward().textTitle, BannerItem); }

// The order matters: offersVideo needs the new reward and is read by ShowButtons, and MakeItems
// must have filled curRewardList before the test for room counts it.
void BaseChestRewardPopup::Begin(const ChestReward& shown, const std::shared_ptr<CoinsOnTheWay>& coins) {
  reward = shown;
  onTheWay = coins;
  claimed = false;
  offersVideo = reward.hasX2ButtonReward && CoinsIn(reward.infos) > 0 && GameAds::CanShowReward();
  ShowTitle();
  ShowInfo();
  MakeItems();
  ShowButtons();
  // With a button for a video the chest and the rewards stand higher. Two rows of them then need the usual place of the
  // title.
  constexpr float TITLE_HEIGHT = 600, RAISED_TITLE_HEIGHT = 740;
  constexpr size_t REWARDS_IN_ROW = 4;
  // Four rewards and a video button keep the title at 600; a fifth lifts it to 740.
  const bool needsRoom = offersVideo && curRewardList.size() > REWARDS_IN_ROW;
  GroupTitle->SetAnchoredPosition({0, needsRoom ? RAISED_TITLE_HEIGHT : TITLE_HEIGHT});
  Chest->SetActive(HasChest());
  Chest->SetUI(reward.chestType);
  StartRoutine(CROpen());
}

void BaseChestRewardPopup::ShowTitle() {
  for (Object* child : GroupTitle->Children()) child->SetActive(false);
  if (!showTile) return;
  // One banner is kept for each title. Awake has entered BannerItem under the default title, so it
  // is both that banner and the template for the others.
  Ref<TitleBannerItem>& banner = bannerItemDict[reward.textTitle];
  if (!banner) {
    banner = Instantiate(BannerItem.Get(), GroupTitle);
    banner->SetActive(true);
    banner->SetTitle(reward.textTitle);
  }
  banner->SetActive(true);
}

void BaseChestRewardPopup::ShowInfo() {
  const bool hasRank = reward.rank > 0;
  GroupInfo->SetActive(!reward.textInfo.empty());
  BoardLeagueInfo->SetActive(hasRank);
  TextInfo->SetActive(!hasRank);
  if (hasRank) TextRank->SetValue("ValueNum", std::to_string(reward.rank));
  Label* label = hasRank ? TextLeagueInfo : TextInfo;
  label->SetText(GlobalTexts::GetTranslation(reward.textInfo, true));
}

const RewardItemBase* BaseChestRewardPopup::TemplateFor(const PrimitiveRewardInfo& info) const {
  // Tested first, so a reward with added time gets timeTemplate even if its type would match a
  // later test.
  if (IsAddTime(info.AddType) || IsDoubleFestivalType(info.Type)) return timeTemplate;
  if (IsCardType(info.Type)) return cardTemplate;
  return IsCollectionPackType(info.Type) ? packTemplate : thingTemplate;
}

// Few rewards are larger than many. Without a chest there is most room for them; a text below the title leaves the least.
float BaseChestRewardPopup::ScaleOfItems() const {
  constexpr float SMALLER_WITH_EACH = 0.3f;
  float largest = 1.7f;
  if (!HasChest()) largest = 2.6f;
  else if (reward.textInfo.empty()) largest = 2.4f;
  // With a chest, no text and rewardScale at 1.35, three rewards get 2.4 - 0.9 = 1.5. For four the
  // result 1.2 is below the floor, so they get 1.35.
  return std::max(rewardScale, largest - SMALLER_WITH_EACH * float(reward.infos.size()));
}

void BaseChestRewardPopup::MakeItems() {
  for (const Ref<RewardItemBase>& item : curRewardList)
    if (item) Destroy(item->object);
  curRewardList.clear();
  // Stays off until PlaceItems, so that the new items aren't seen before the chest has opened.
  GroupReward->SetActive(false);
  const float scale = ScaleOfItems();
  for (const PrimitiveRewardInfo& info : reward.infos) {
    RewardItemBase* item = Instantiate(TemplateFor(info), GroupReward);
    item->SetActive(true);
    item->object->SetLocalScale(scale);
    item->SetUI(info);
    curRewardList.emplace_back(item);
  }
}

void BaseChestRewardPopup::ShowButtons() {
  GroupButton->SetActive(false);
  // Both buttons are made usable again, because CRClaim of an earlier show has switched them off.
  ButtonClaim->SetInteractable(true);
  ButtonClaimX2Purple->SetInteractable(true);
  ButtonClaimX2Purple->SetActive(offersVideo);
  TextButtonClaimX2->SetText("x" + std::to_string(reward.multipleValue));
  // A coin beside the number tells that only the coins are multiplied.
  ButtonClaimX2Purple->object->FindDeep("coinsAlone")->SetActive(reward.onlyX2Coin);
}

// ---- Opening

// For a few coins the chest opens faster.
static bool IsSmall(const ChestReward& reward) {
  constexpr int FEW_COINS = 50;
  return reward.infos.size() == 1 && IsCoinType(reward.infos[0].Type) && reward.infos[0].Amount <= FEW_COINS;
}

Routine BaseChestRewardPopup::CROpen() {
  // The lock lasts as long as this local lives, that is until the routine ends, including the wait
  // at the bottom.
  const ShownWhile locked(lockPopupObject);
  if (HasChest()) co_await CROpenChest();
  const float secondsUntilLast = PlaceItems();
  // The player may claim a little before the last reward has arrived.
  constexpr double PART_OF_FLIGHT = 0.6;
  co_await RealSeconds(HasChest() ? secondsUntilLast + RewardsFromChest::SECONDS_OF_FLIGHT * PART_OF_FLIGHT : 0);
}

Routine BaseChestRewardPopup::CROpenChest() {
  constexpr double SECONDS_UNTIL_CHEST_STANDS = 0.34;
  constexpr float SKIPPED_PART_OF_CLIP = 0.25f;
  const bool isSmall = IsSmall(reward);
  Chest->PlayAnimIn(0);
  // A small chest gets a fixed time; any other waits for the clip's end event, which sets
  // HasComeIn.
  if (isSmall) co_await RealSeconds(SECONDS_UNTIL_CHEST_STANDS);
  else co_await Until([this] { return Chest->HasComeIn(); });

  // Without a video, one to five rewards give Lower, and six or more keep Lowest.
  ChestItem::ePlace place = ChestItem::Lowest;
  if (offersVideo) place = ChestItem::Low;  // Its button needs room below the chest, so the rewards stand higher.
  else if (int(curRewardList.size()) < NUM_REWARD_USE_GROUP_2) place = ChestItem::Lower;
  Chest->PlayAnimOpen(place, isSmall ? SKIPPED_PART_OF_CLIP : 0);
  co_await Until([this] { return Chest->IsOpen(); });
}

float BaseChestRewardPopup::PlaceItems() {
  float offset = 0;
  if (!HasChest()) offset = OFFSET_POS_NO_CHEST;
  else if (offersVideo) offset = OFFSET_POS_BUTTON_X2;
  GroupReward->SetActive(true);
  // Three rewards use index 2, and more rewards than layouts use the last layout. The list must
  // not be empty, since 0 - 1 wraps around in an unsigned type.
  const size_t layoutIndex = std::min(curRewardList.size(), RewardPosList.size()) - 1;
  std::vector<Vec3> places;
  for (const Object* place : RewardPosList[layoutIndex]->Children()) places.push_back(place->LocalPosition() + Vec3(0, offset, 0));

  float secondsUntilLast = 0;
  if (HasChest()) secondsUntilLast = RewardsFromChest::FlyOut(curRewardList, places, Chest->object->Position());
  else RewardsFromChest::ShowAt(curRewardList, places);
  for (const Ref<RewardItemBase>& item : curRewardList) item->ShowGlowEffect();
  GrowButtons(secondsUntilLast);
  return secondsUntilLast;
}

void BaseChestRewardPopup::GrowButtons(float delay) {
  constexpr float AT_ONCE = 0.01f;
  // Must come before the loop: a button below an inactive parent isn't ActiveInTree and would be
  // skipped.
  GroupButton->SetActive(true);
  for (Button* button : {ButtonClaim.Get(), ButtonClaimX2Purple.Get()}) {
    if (!button->ActiveInTree()) continue;
    button->object->SetLocalScale(0);
    // With a chest the buttons start to grow as the last reward sets off and take as long as its
    // flight, so both end together.
    Tweens::Scale(button->object, 1, HasChest() ? RewardsFromChest::SECONDS_OF_FLIGHT : AT_ONCE)
        .SetEase(eEase::OutQuad)
        .SetDelay(delay)
        .SetRealTime();
  }
}

// ---- Claiming

void BaseChestRewardPopup::OnClaim() {
  if (!claimed) StartRoutine(CRClaim(false));
}

void BaseChestRewardPopup::OnButtonClaimX2Click() {
  if (claimed) return;
  auto onVideoEnd = [this](bool isWatched) {
    // `claimed` is tested again, because it can change between the tap and the end of the video.
    if (isWatched && !claimed) OnVideoWatched();
  };
  GameAds::ShowReward(Action<bool>(Do(this, onVideoEnd)), NameOf(reward.claimReason), "");
}

// The player has got the rewards once already. This gives what is missing to their multiple.
void BaseChestRewardPopup::OnVideoWatched() {
  std::vector<PrimitiveRewardInfo> more = reward.infos;
  if (reward.onlyX2Coin) more = {*std::ranges::find(reward.infos, ePrimitiveRewardType::Coin, &PrimitiveRewardInfo::Type)};
  // The rewards were given once already, so a multiple of 3 on 100 coins adds 100 * 2 = 200.
  more = PrimitiveRewardInfo::CheckListConvertToCoin(Times(more, reward.multipleValue - 1));
  // Must come before ClaimAll, or the counter could show the new coins before they land. It
  // follows the conversion, so that it counts what is really claimed.
  onTheWay->Add(CoinsIn(more));
  PrimitiveRewardInfo::ClaimAll(more, reward.locationType, reward.claimReason);
  // From here on reward.infos holds the whole sum, which Rewards() hands out and CRClaim reads.
  AddRewards(reward.infos, more);
  StartRoutine(CRClaim(true));
  reward.onWatchAds();
}

float BaseChestRewardPopup::ShowMultiplied() {
  float seconds = 0;
  for (const Ref<RewardItemBase>& item : curRewardList) {
    const bool isMultiplied = !HasNumber(item->Type) && (!reward.onlyX2Coin || IsCoinType(item->Type));
    if (!isMultiplied) continue;
    // Multiplied in 64 bits, as 1,500,000,000 times 2 doesn't fit into a 32-bit int. The items
    // count side by side, so the times aren't added up.
    seconds = item->PlayAnimX2(Saturated(int64_t(item->Amount) * reward.multipleValue));
    if (reward.onlyX2Coin) break;
  }
  return seconds;
}

Routine BaseChestRewardPopup::CRClaim(bool isMultiplied) {
  claimed = true;
  ButtonClaim->SetInteractable(false);
  ButtonClaimX2Purple->SetInteractable(false);
  CoreGameSoundExt::PlaySound("Claim");
  if (isMultiplied) co_await RealSeconds(ShowMultiplied());

  Items flying;
  // With isForceEndAnim, or if every item stays, `flying` is empty, and both ways below merely
  // hide the popup.
  for (const Ref<RewardItemBase>& item : curRewardList)
    if (!reward.isForceEndAnim && !item->Stays()) flying.push_back(item);
  const bool hasCounter = CoinsIn(reward.infos) > 0 || BaseMenu::IsShow(MainMenu::identifier);
  if (hasCounter) FlyToCounters(flying);
  else CollectHere(flying);
}

void BaseChestRewardPopup::FlyToCounters(const Items& flying) {
  BaseMenu::Hide(identifier);
  if (flying.empty()) return;
  // Bound to the CanvasManager, because this popup is already being hidden. The lambda holds its
  // own share of the coins, so a later Begin can't swap them.
  auto landed = Do(CanvasManager::I.Get(), [coins = onTheWay] { coins->Land(); });
  ItemRewardFlyPopup::ShowFlyToTarget(flying, {.onClaimCoin = landed, .isForceDisableBg = reward.isForceDisableBg});
}

// In a level only coins have a counter. Other rewards are collected where they stand.
void BaseChestRewardPopup::CollectHere(const Items& flying) {
  constexpr float SECONDS_AFTER_FLIGHT = 0.2f;
  if (flying.empty()) return BaseMenu::Hide(identifier);
  // With isSpawnNew off the items themselves move, so the popup must stay until they are done.
  const Action<> close = Do(this, [] { BaseMenu::Hide(identifier); });
  ItemRewardFlyPopup::ShowFly(flying, {.delayTime = SECONDS_AFTER_FLIGHT, .isSpawnNew = false, .onComplete = close});
}
