#include "services/promo/APromoPlayer.h"

#include "engine/core/DeviceInfo.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/NetPicture.h"
#include "services/analytics/AttributionAnalytics.h"
#include "services/promo/APromoManager.h"

FIELDS_OF(APromoPlayer, location, loop, autoPlay, Optional(frame))
METHODS_OF(APromoPlayer, OnClicked)

static constexpr double VIDEO_TIME = 4;  // seconds that a still stands in for a film

static std::string IdOf(const PromoData& entry) { return entry.promoUrl.starts_with("game:") ? entry.promoUrl.substr(5) : ""; }

void APromoPlayer::OnEnable() {
  Listen(APromoManager::EventOnDataChanged, &APromoPlayer::OnDataChanged);
  if (autoPlay) Play();
}

void APromoPlayer::OnDisable() {
  if (autoPlay) Stop();
}

void APromoPlayer::OnDataChanged() {
  if (autoPlay && !current) Play();
}

void APromoPlayer::Play() {
  Stop();
  current = APromoManager::IsInstanceValid() ? APromoManager::I->GetPromoDataForLocation(location) : nullptr;
  if (!current || (!current->HasVideo && !current->HasImage)) return current.reset();
  Get<Image>()->SetEnabled(true);
  if (frame) frame->SetActive(true);
  playing = StartRoutine(CRPlay());
  if (!IdOf(*current).empty())
    Guarded("an impression", [&] { AttributionAnalytics::CrossPromotionImpression(IdOf(*current), location); });
}

Routine APromoPlayer::CRPlay() {
  if (current->HasVideo) {
    Show(current->videoUrl);
    if (loop || !current->HasImage) co_return;
    co_await RealSeconds(VIDEO_TIME);
  }
  Show(current->imageUrl);
}

void APromoPlayer::Show(const std::string& url) { NetPicture::Show(Get<Image>(), PromoData::AddressOf(url)); }

void APromoPlayer::Stop() {
  playing.Stop();
  current.reset();
  Get<Image>()->SetEnabled(false);
  if (frame) frame->SetActive(false);
}

// What comes from outside leads to safe addresses only.
void APromoPlayer::OnClicked() {
  if (!current) return;
  if (!IdOf(*current).empty()) Guarded("a click", [&] { AttributionAnalytics::OpenStore(IdOf(*current), location); });
  else if (current->promoUrl.starts_with("link:https://")) DeviceInfo::OpenAddress(current->promoUrl.substr(5));
}
