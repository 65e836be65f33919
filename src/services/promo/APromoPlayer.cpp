#include "services/promo/APromoPlayer.h"

#include "engine/core/DeviceInfo.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/NetPicture.h"
#include "framework/sound/SoundController.h"
#include "services/analytics/AttributionAnalytics.h"
#include "services/promo/APromoManager.h"
#include "services/promo/VideoHandler.h"

FIELDS_OF(APromoPlayer, location, sound, loop, autoPlay, Optional(frame))
METHODS_OF(APromoPlayer, OnClicked)

static std::string IdOf(const PromoData& entry) { return entry.promoUrl.starts_with("game:") ? entry.promoUrl.substr(5) : ""; }

void APromoPlayer::OnEnable() {
  Listen(APromoManager::EventOnDataChanged, &APromoPlayer::OnDataChanged);
  wasOnline = DeviceInfo::Online();
  if (autoPlay) Play();
}

void APromoPlayer::Update() {
  bool online = DeviceInfo::Online();
  if (std::exchange(wasOnline, online) == online || !autoPlay) return;
  if (online) Play();
  else Stop();
}

void APromoPlayer::OnDisable() {
  if (autoPlay) Stop();
}

void APromoPlayer::OnDataChanged() {
  if (autoPlay && !current) Play();
}

void APromoPlayer::Play() {
  Stop();
  if (!APromoManager::IsInstanceValid() || !DeviceInfo::Online()) return;
  current = APromoManager::I->GetPromoDataForLocation(location);
  if (!current || !current->IsHere()) return current.reset();
  playing = StartRoutine(CRPlay());
}

// The picture follows the film, and stands there in place of one that can't be played.
Routine APromoPlayer::CRPlay() {
  std::string film = current->VideoFileDownloaded, picture = current->HasImage ? PromoData::AddressOf(current->imageUrl) : "";
  float volume = sound && SoundController::IsSoundOn() ? 1 : 0;
  Action<> begins = Do(this, [this] { SetShown(true); });
  if (!film.empty()) co_await object->GetOrAdd<VideoHandler>()->CRPlay(film, loop, volume, begins);
  if (picture.empty()) co_return;
  NetPicture::Show(Get<Image>(), picture);
  SetShown(true);
}

void APromoPlayer::SetShown(bool shown) {
  bool isSeen = Get<Image>()->Enabled();
  if (shown && !isSeen && !IdOf(*current).empty())
    Guarded("an impression", [&] { AttributionAnalytics::CrossPromotionImpression(IdOf(*current), location); });
  Get<Image>()->SetEnabled(shown);
  if (frame) frame->SetActive(shown);
}

void APromoPlayer::Stop() {
  playing.Stop();
  if (auto* video = Get<VideoHandler>()) video->Close();
  NetPicture::Show(Get<Image>(), "");
  current.reset();
  SetShown(false);
}

// What comes from outside leads to safe addresses only.
void APromoPlayer::OnClicked() {
  if (!current || !Get<Image>()->Enabled()) return;
  if (!IdOf(*current).empty()) Guarded("a click", [&] { AttributionAnalytics::OpenStore(IdOf(*current), location); });
  else if (current->promoUrl.starts_with("link:https://")) DeviceInfo::OpenAddress(current->promoUrl.substr(5));
}
