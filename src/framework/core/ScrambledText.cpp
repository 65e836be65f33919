/*
 * Scrambles data in place with the id from GetUDID as key. ToBase64 scrambles and then encodes, so
 * FromBase64 must decode first and then scramble again, which restores the data.
 */
#include "framework/core/ScrambledText.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "framework/util/Utility.h"

void ScrambledText::Scramble(std::string& data) { Encoding::Scramble(data, Utility::GetUDID()); }

std::string ScrambledText::ToBase64(std::string data) {
  Scramble(data);
  return Encoding::ToBase64(data);
}

std::optional<std::string> ScrambledText::FromBase64(const std::string& base64) {
  std::optional<std::string> data = Encoding::FromBase64(base64);
  if (data) Scramble(*data);
  else Log::Error("a scrambled text is no Base64");
  return data;
}
