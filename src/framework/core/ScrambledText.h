// ScrambledText.h: scrambles texts, so that players can't read or change them by hand. The key is an id that lies in the
// preferences of the data folder. So a text can only be read together with them.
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
