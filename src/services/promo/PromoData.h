// PromoData.h: one picture that advertises another game of the maker, as the remote settings list it.
#pragma once
#include "engine/core/Fields.h"

struct PromoData {
  FIELDS(PromoData)
  std::string game_name;
  std::string location;   // the place in the interface where it may be shown
  int max_stage = 0;      // only to players who have come so far
  std::string width, height;
  std::string videoUrl;   // the first picture, and what follows it. An address, or the name of a file among the game's
  std::string imageUrl;   // promotions on its server
  std::string promoUrl;   // a tap: "game:" and the id of an app in the store, or "link:" and an address

  bool IsValid() const { return !promoUrl.empty(); }
  // What is fetched; empty for what may not be.
  static std::string AddressOf(const std::string& url);

  // ---- Of this run
  bool HasVideo = false, HasImage = false;  // it is here
};
