// PromoData.h: a short film or a picture that advertises another game of the maker, as the remote settings list it.
#pragma once
#include "engine/core/Fields.h"

struct PromoData {
  FIELDS(PromoData)
  std::string game_name;
  std::string location;   // the place in the interface where it may be shown
  int max_stage = 0;      // only to players who have come so far
  std::string width, height;
  std::string videoUrl;   // the film, an MP4 file, and the picture that follows it. An address, or the name of a file among the
  std::string imageUrl;   // game's promotions on its server
  std::string promoUrl;   // a tap: "game:" and the id of an app in the store, or "link:" and an address

  bool IsValid() const { return !promoUrl.empty(); }
  // What is fetched; empty for what may not be.
  static std::string AddressOf(const std::string& url);

  // ---- Of this run
  std::string VideoFileDownloaded;  // empty until the film is here
  bool HasImage = false;
  bool IsHere() const { return HasImage || !VideoFileDownloaded.empty(); }
};
