// APromoPlayer.cpp: shows a film, then a picture, and leads to the advertised game.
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

static constexpr std::string_view GAME = "game:", LINK = "link:";  // how PromoData::promoUrl begins

// The id of the advertised game in the store, or "" if the ad leads elsewhere.
static std::string IdOf(const PromoData& entry) {
  return entry.promoUrl.starts_with(GAME) ? entry.promoUrl.substr(GAME.size()) : "";
}

void APromoPlayer::OnEnable() {
  Listen(APromoManager::EventOnDataChanged, &APromoPlayer::OnDataChanged);
  wasOnline = DeviceInfo::Online();
  if (autoPlay) Play();
}

void APromoPlayer::Update() {
  const bool isOnline = DeviceInfo::Online();
  const bool hasChanged = isOnline != wasOnline;
  wasOnline = isOnline;
  if (!hasChanged || !autoPlay) return;
  if (isOnline) Play();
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

// Plays the film, and then shows the picture. If the film can't be played, the picture comes at once.
Routine APromoPlayer::CRPlay() {
  const std::string film = current->VideoFileDownloaded;
  const std::string picture = current->HasImage ? PromoData::AddressOf(current->imageUrl) : "";
  const float volume = sound && SoundController::IsSoundOn() ? 1 : 0;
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

// The address comes from outside the game, so only an app in the store or a secure web page is opened.
void APromoPlayer::OnClicked() {
  if (!current || !Get<Image>()->Enabled()) return;
  if (!IdOf(*current).empty()) Guarded("a click", [&] { AttributionAnalytics::OpenStore(IdOf(*current), location); });
  else if (current->promoUrl.starts_with("link:https://")) DeviceInfo::OpenAddress(current->promoUrl.substr(LINK.size()));
}
