// PromoData.h: the advertisement for another game by the same makers: a short film, a
// picture, or both. The list comes from the server.
#pragma once
#include "engine/types/Fields.h"

struct PromoData {
  FIELDS(PromoData)
  std::string game_name;
  std::string location;  // the place in the interface where it may be shown
  int max_stage = 0;     // It is only shown to players who have reached this level.
  std::string width, height;
  // The film, an MP4 file, and the picture. Each is an address, or the name of a file
  // in the server's folder of advertisements.
  std::string videoUrl, imageUrl;
  std::string promoUrl;  // where a tap leads: "game:" and the id of an app in the store, or "link:" and an address

  bool IsValid() const { return !promoUrl.empty(); }
  // The whole address of a film or picture, or "" if it isn't a safe one.
  static std::string AddressOf(const std::string& url);

  // ---- What has been downloaded since the start. This isn't part of the list
  std::string VideoFileDownloaded;  // the film's file on the device; empty until it has arrived
  bool HasImage = false;            // The picture has arrived.
  bool IsHere() const { return HasImage || !VideoFileDownloaded.empty(); }
};
