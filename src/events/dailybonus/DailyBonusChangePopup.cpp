// DailyBonusChangePopup.cpp: turns the nine cards over.
#include "events/dailybonus/DailyBonusChangePopup.h"

#include "collection/CollectionCardView.h"
#include "config/eButtonMainType.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/dailybonus/DailyBonusChangeManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"

// Lets the player turn over one card and shows what it gave. Init draws faces for the cards and
// lays them all face down. A tap reaches OnPick, where DailyBonusChangeManager::Pick draws, saves
// and pays at once; CRShowAll then merely plays the result. The place that is tapped doesn't
// affect the draw: the drawn card is put there afterwards. `hasPicked` belongs to the open popup
// and blocks further taps, while isClaimed() is the saved state that sets the button, text and
// height.
FIELDS_OF(DailyBonusChangeItem, face, reward, collectionCardView, imgBlack, backLook, blueLook, yellowLook)
FIELDS_OF(DailyBonusChangePopup, listItem, timeBoard, btnReward, textInfoReward, durationNextAnim, heightWithButton, heightWithout)
FIELDS_OF(DailyBonusChangeMain)
METHODS_OF(DailyBonusChangeItem, OnTap)

static constexpr float HALF_TURN = 0.16f;  // Seconds.

// ---- A card

void DailyBonusChangeItem::ShowBack() {
  // A turn from the last opening may still run. It would show a face later, and may have left the
  // card narrower than 1.
  Tweens::Kill(object);
  object->SetLocalScale(1);
  face->SetSprite(backLook);
  for (Object* part : {reward.Get(), imgBlack.Get(), collectionCardView->object}) part->SetActive(false);
}

void DailyBonusChangeItem::ShowFace(const ConfigDailyBonusChangeRecord& card) {
  constexpr bool WITH_NUMBER = false;
  const bool isCard = card.IsCard();
  face->SetSprite(card.isSpecial ? yellowLook : blueLook);
  collectionCardView->SetActive(isCard);
  if (isCard) collectionCardView->Show(CollectionSetCardConfig::I->cardDict.Get(card.cardId), WITH_NUMBER);

  reward->SetActive(!isCard);
  std::vector<PrimitiveRewardInfo> infos;
  if (!isCard) infos.push_back(card.Reward());
  GlobalRewards::UpdateRewardItemChest(infos, items, reward, {});
  // Reads `infos` by the index of `items`, so there must not be more items than infos: one for a
  // reward, none for a card of the collection.
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(infos[i]);
}

void DailyBonusChangeItem::Open(const ConfigDailyBonusChangeRecord& card, bool isShaded, float delay) {
  // Captures copies, since this runs after the delay, when the caller's `card` may be gone.
  const Action<> showFace = Do(this, [=, this] {
    ShowFace(card);
    imgBlack->SetActive(isShaded);
  });
  // The face changes while the card has no width, so the swap isn't seen. With a delay of 0.4 that
  // is at 0.56 s, and the turn ends at 0.72 s. The target lets ShowBack stop it all.
  Tweens::Sequence()
      .AppendInterval(delay)
      .Append(Tweens::ScaleX(object, 0, HALF_TURN).SetEase(eEase::InQuad))
      .AppendCall(showFace)
      .Append(Tweens::ScaleX(object, 1, HALF_TURN).SetEase(eEase::OutBack))
      .SetTarget(object);
}

// ---- All nine cards

void DailyBonusChangePopup::Awake() {
  for (size_t i = 0; i < listItem.size(); i++) listItem[i]->onTap = Do(this, [this, i] { OnPick(int(i)); });
}

void DailyBonusChangePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  DailyBonusChangeManager& cards = *DailyBonusChangeManager::I;
  // These faces are only for show. Pick makes its own draw from the whole table.
  listConfig = ConfigDailyBonusChange::GetListConfigDataRandom(cards.config->records);
  hasPicked = cards.isClaimed();
  for (const auto& item : listItem) item->ShowBack();
  if (hasPicked)
    for (size_t i = 0; i < std::min(listItem.size(), listConfig.size()); i++) listItem[i]->Open(listConfig[i], false, 0);
  timeBoard->SetUntilFree(FreeAgain::DAY);
  // Stops the growth that UpdateUI may have begun, or it would overwrite the height set next.
  Tweens::Kill(object);
  object->SetHeight(cards.isClaimed() ? heightWithButton : heightWithout);
  UpdateUI();
}

void DailyBonusChangePopup::UpdateUI() {
  const bool isClaimed = DailyBonusChangeManager::I->isClaimed();
  btnReward->SetActive(isClaimed);
  if (isClaimed) Tweens::Height(object, heightWithButton, 0.2f).SetEase(eEase::OutQuad);
  textInfoReward->SetTerm(isClaimed ? "PickACardDone_Name" : "PickACardText_Name");
}

void DailyBonusChangePopup::OnPick(int picked) {
  // The cards stay tappable while they turn, so a second tap has to end here.
  if (IsClosing() || hasPicked) return;
  const std::optional<ConfigDailyBonusChangeRecord> card = DailyBonusChangeManager::I->Pick();
  // Nothing was drawn, and `hasPicked` is still false, so the player can tap again.
  if (!card) return;
  hasPicked = true;
  auto coins = std::make_shared<CoinsOnTheWay>();  // The counter leaves out these coins until they have flown there.
  if (!card->IsCard()) coins->Add(CoinsIn({card->Reward()}));
  // Has to precede CRShowAll, which reads the other cards from this list.
  listConfig = ConfigDailyBonusChange::GetReListConfig(listConfig, *card, picked);
  CoreGameSoundExt::PlaySound(card->isSpecial ? "LevelClearReward" : "CollectDaily");
  StartRoutine(CRShowAll(*card, picked, coins));
  Home::UpdateButton(eButtonMainType::DailyBonusChange);
}

Routine DailyBonusChangePopup::CRShowAll(ConfigDailyBonusChangeRecord card, int picked, std::shared_ptr<CoinsOnTheWay> coins) {
  constexpr float SECONDS_BETWEEN_CARDS = 0.05f;
  listItem[size_t(picked)]->Open(card, false, 0);
  co_await Seconds(durationNextAnim);
  // Open fills Rewards() only when the face appears, after 0.16 s. `durationNextAnim` must stay
  // longer than that.
  GlobalRewards::ShowGiven(listItem[size_t(picked)]->Rewards(), coins);
  CoreGameSoundExt::PlaySound("CardTurn");
  for (size_t i = 0; i < std::min(listItem.size(), listConfig.size()); i++)
    if (int(i) != picked) listItem[i]->Open(listConfig[i], true, SECONDS_BETWEEN_CARDS * float(i));
  UpdateUI();
}

void DailyBonusChangePopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &DailyBonusChangePopup::OnNewDay); }

// It is midnight. A player who has the cards open, and hasn't picked one yet, may still do so on the new day.
void DailyBonusChangePopup::OnNewDay() {
  if (hasPicked) return HandleSafeChoice();
  // Moves the last day on: if it was 12 and DayPlayed is now 13, the cards would otherwise be
  // gone.
  DailyBonusChangeManager::I->SetSeen();
  timeBoard->SetUntilFree(FreeAgain::DAY);
}
void DailyBonusChangePopup::HandleSafeChoice() {
  // Closing without a pick starts the deadline. After a pick, Pick has set it already.
  if (!hasPicked) DailyBonusChangeManager::I->SetSeen();
  BaseMenu::Hide(identifier);
}

// ---- At home

bool DailyBonusChangeMain::CanShow() const { return DailyBonusChangeManager::I->CanPick(); }

void DailyBonusChangeMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(DailyBonusChangePopup::identifier);
}

void DailyBonusChangeMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  timeBoard->SetUntilFree(FreeAgain::DAY);
}
