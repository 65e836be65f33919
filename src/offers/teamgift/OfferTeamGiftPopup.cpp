// OfferTeamGiftPopup.cpp: fills the cards of the packs, in the popup and in the shop.
#include "offers/teamgift/OfferTeamGiftPopup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "offers/teamgift/OfferTeamGiftManager.h"
#include "online/api/TeamManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"

// Shows the team's packs as cards in the popup and in the shop, and decides when the button and
// the tag are visible. Each card finds its pack by the name of its offerType, which must match the
// content column of the table. UpdateUI hides a card without rows. Otherwise it passes the result
// of MakeOffer to the PackCard and lays out the rewards of the other members.
FIELDS_OF(OfferTeamGiftItem, offerType, mates, mateRewards, Optional(timeBoard))
FIELDS_OF(OfferTeamGiftPopup, listPackItem)
FIELDS_OF(OfferTeamGiftMain)
FIELDS_OF(HashTagsOfferTeamGift)
const eDynamicEventType OfferTeamGiftPopup::TYPE = eDynamicEventType::TeamGift;

// ---- A pack

// The shop asks this. It doesn't show packs that the player has bought.
bool OfferTeamGiftItem::IsOffered() const {
  return OfferTeamGiftManager::I->IsAvailable() && !OfferTeamGiftManager::I->GetClaimed(NameOf(offerType));
}

PackOffer OfferTeamGiftItem::MakeOffer() const {
  const OfferTeamGiftManager& gift = *OfferTeamGiftManager::I;
  const std::string pack = NameOf(offerType);
  const std::vector<ConfigOfferTeamGiftRecord> rows = gift.RowsOf(pack);
  if (rows.empty()) return {};
  // Name and price come from the first row alone. Differing values in later rows of the pack have
  // no effect here.
  PackOffer offer{.pack = GameIAP::GetPackOr(rows[0].packageName, PackageName),
                  .event = gift.TYPE,
                  .price = rows[0].adsChina,
                  .location = OfferTeamGiftPopup::identifier,
                  .title = "TeamGift" + pack + "_Name"};
  offer.sale.content = pack;
  offer.sale.rewards = gift.GetOwnerConfig(pack);
  offer.sale.locationType = eTLocationType::offer;
  offer.sale.reason = eTEarnLocation::teampack;
  // The popup keeps a bought pack visible as sold, whereas the shop leaves it out through
  // IsOffered.
  if (gift.GetClaimed(pack)) offer.state = ePackState::Sold;
  return offer;
}

void OfferTeamGiftItem::UpdateUI() {
  const OfferTeamGiftManager& gift = *OfferTeamGiftManager::I;
  const std::string pack = NameOf(offerType);
  const bool isInTable = !gift.RowsOf(pack).empty();
  SetActive(isInTable);
  if (!isInTable) return;
  Card()->SetOffer(MakeOffer());
  if (timeBoard) gift.ShowTimeOn(*timeBoard);

  const std::optional<TeamFullInfo>& team = TeamManager::MyTeamFullInfo();
  // The list includes the buyer, so mates exist only from two entries on. While the team's info is
  // missing, the card shows no mates.
  ShowMates(team && team->members.size() > 1);
  std::vector<PrimitiveRewardInfo> forMates = gift.GetMemberConfig(pack);
  GlobalRewards::UpdateRewardItemChest(forMates, mateItems, mateRewards, {});
  for (size_t i = 0; i < forMates.size(); i++) mateItems[i]->SetUI(forMates[i]);
}

// If the team has no other member, the buyer's rewards move down into the free room.
void OfferTeamGiftItem::ShowMates(bool hasMates) {
  constexpr float ROOM = 36;
  // The shift below is relative, so it may run only when the state changes. Otherwise each
  // UpdateUI would move the rewards another 36. The saved layout must therefore match the active
  // state that mates starts with.
  if (hasMates == mates->ActiveSelf()) return;
  mates->SetActive(hasMates);
  Object* ownRewards = Card()->rewards;
  ownRewards->SetAnchoredPosition(ownRewards->AnchoredPosition() + Vec2(0, hasMates ? ROOM : -ROOM));
}

// ---- All three

void OfferTeamGiftPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  for (const Ref<OfferTeamGiftItem>& item : listPackItem) {
    item->UpdateUI();
    item->Card()->onPaid = Do(this, [this] { OnPaid(); });
  }
}

void OfferTeamGiftPopup::OnPaid() {
  // The popup stays open while another pack can be bought. It also closes if the event is no
  // longer available by then.
  if (!OfferTeamGiftManager::I->IsOnSale()) Close();
}

bool OfferTeamGiftMain::CanShow() const { return PopupMain::CanShow() && OfferTeamGiftManager::I->IsOnSale(); }
bool HashTagsOfferTeamGift::CanShow() const { return OfferTag::CanShow() && OfferTeamGiftManager::I->IsOnSale(); }
