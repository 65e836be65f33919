// ScrambledText.h: scrambles texts, so that players can't read or change them by hand. The key is the device's id, so a text can
// only be read on the device that has written it.
#pragma once
#include <optional>
#include <string>

namespace ScrambledText {
// Scrambled twice, the data is as before.
void Scramble(std::string& data);
std::string ToBase64(std::string data);
// None if the text is no Base64. It has no checksum, so other damage gives other data.
std::optional<std::string> FromBase64(const std::string& base64);
}  // namespace ScrambledText
