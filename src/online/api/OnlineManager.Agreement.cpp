// OnlineManager.Agreement.cpp: how this device stands to the copy of the progress that the server keeps with the player's
// account. CopyState.h explains the words.
#include "online/api/OnlineManager.h"

#include "config/GlobalTexts.h"
#include "engine/data/Encoding.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/CopyState.h"
#include "online/accounts/FirstTouch.h"
#include "online/accounts/PlayerProgress.h"
#include "shop/sales/GameIAP.h"

// ---- What the player owns

Belongings OnlineManager::DeviceBelongings() { return {ProfileGame(), SavedRecords::OfPlayer()}; }

std::string OnlineManager::OwnMark() {
  const std::string& markBeforeFirstTouch = FirstTouch::I->belongings;
  return markBeforeFirstTouch.empty() ? DeviceBelongings().Mark() : markBeforeFirstTouch;
}

void OnlineManager::CountAsAgreed() {
  Data.AgreedBelongings = DeviceBelongings().Mark();
  FirstTouch::I->Note(Data.AgreedBelongings);
  SetDataChanged();
}

Belongings OnlineManager::ChoiceOf(eChoice choice) {
  const bool isCloud = choice == eChoice::Cloud;
  const ProfileFullInfo &device = ProfileGame(), &cloud = CloudData();
  const ProfileFullInfo &chosen = isCloud ? cloud : device, &other = isCloud ? device : cloud;
  Belongings belongings = isCloud ? Belongings::InCopy(cloud) : DeviceBelongings();
  // Payments of the other progress come along.
  for (const PaidGoods& paid : chosen.Missing(other, AuthenManager::I->GetSocialId())) belongings.Add(GameIAP::GoodsOf(paid));
  return belongings;
}

void OnlineManager::NotePaidGoods(const PaidGoods& paid, bool wasAgreed) {
  Data.ProfileGame.paidGoods.push_back(paid);
  SetDataChanged();
  if (wasAgreed) CountAsAgreed();
}

// ---- Who agrees with whom

eCopyState OnlineManager::CopyState() {
  if (AuthenManager::I->IsUserGuest()) return eCopyState::Guest;
  if (!backupData) return eCopyState::Unknown;
  const Belongings inCopy = Belongings::InCopy(CloudData());
  const CopyWrites &known = KnownWrites(), &writes = CloudData().writes;
  const bool isOfOlderGame = writes.devices.empty();
  const CopySides sides{.agreedHash = ProfileHash(),
                        .agreedMark = Data.AgreedBelongings,
                        .mark = OwnMark(),
                        .isAllIn = IsAllIn(),
                        .copyHash = backupData->dataHash,
                        .copyMark = inCopy.Mark(),
                        .isSame = inCopy.all == DeviceBelongings().all,
                        .isPutBack = !isOfOlderGame && writes.Lacks(known),
                        .hasGrown = known.Lacks(writes)};
  return sides.State();
}

void OnlineManager::SetProfileHash(const std::string& hash) {
  Data.ProfileHash = hash;
  Data.IsReplacingCopy = false;
  Data.SentBackup.clear();
  const bool hasSignedOut = hash.empty();
  if (hasSignedOut) DropCloudData();
  SetDataChanged();
}

bool OnlineManager::IsDeviceOfOtherAccount() const {
  return !Data.AgreedAccount.empty() && Data.AgreedAccount != AuthenManager::I->GetSocialId();
}

bool OnlineManager::IsCopyOfNewerGame() const { return HasCloudData() && PlayerProgress::IsOfNewerGame(CloudData().progress); }

// Does the copy hold all that must outlive every choice: the payments, and this device's progress if the player has chosen it?
bool OnlineManager::IsAllIn() const {
  const bool hasOlderGameWrittenLast = backupData && CloudData().progress.empty();
  if (hasOlderGameWrittenLast) return false;
  const bool isPaymentMissing = std::ranges::count(Data.ProfileGame.paidGoods, "", &PaidGoods::account) > 0;
  return !Data.IsReplacingCopy && !isPaymentMissing;
}

void OnlineManager::ForgetAgreement() {
  if (GameIAP::I) GameIAP::I->ForgetAccount();
  for (PaidGoods& paid : Data.ProfileGame.paidGoods)
    if (paid.account == AuthenManager::I->GetSocialId()) paid.account.clear();
  Data.AgreedBelongings.clear();
  Data.AgreedAccount.clear();
  Data.WriterName.clear();
  SetDataChanged();
}

// ---- Which copy is newer: each device counts its uploads, and every copy holds these counts

// The counts in the copy on which both agreed last. There are none for an account to which the player has just changed.
const CopyWrites& OnlineManager::KnownWrites() const {
  static const CopyWrites none;
  return Data.AgreedAccount == AuthenManager::I->GetSocialId() ? Data.ProfileGame.writes : none;
}

void OnlineManager::RememberWrites(const CopyWrites& writes) {
  // The agreed copy may be an older one than this device has written before. Its next upload must not get a count that another
  // copy has already, so it counts under a new name.
  const bool isOlder = writes.Of(Data.WriterName) < KnownWrites().Of(Data.WriterName);
  if (isOlder) Data.WriterName.clear();
  Data.ProfileGame.writes = writes;
  Data.AgreedAccount = AuthenManager::I->GetSocialId();
  SetDataChanged();
  if (GameIAP::I) GameIAP::I->OnAgreed();
}

// The counts for the next upload.
CopyWrites OnlineManager::NextWrites() {
  if (Data.WriterName.empty()) {
    constexpr size_t LENGTH = 12;
    const std::string unique = GlobalTexts::GetUDID() + std::to_string(DateTime::UnixNow());
    Change(Data.WriterName, Encoding::Sha256(unique).substr(0, LENGTH));
  }
  CopyWrites writes = KnownWrites();
  if (backupData) writes.Raise(CloudData().writes);
  writes.CountOne(Data.WriterName);
  return writes;
}
