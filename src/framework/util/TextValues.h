// TextValues.h: reads numbers and switches from texts.
#pragma once
#include <cstdint>
#include <string_view>

namespace SharedHelper {
// Is the whole text a number? If it isn't, or if it is too large for the type, the result is 0.
bool IsNumeric(std::string_view content, int& result);
bool IsNumeric(std::string_view content, int64_t& result);
bool IsNumeric(std::string_view content, float& result);
// Is it "on" or "true", in capital or small letters?
bool IsBoolean(std::string_view content);
// The first number anywhere in a text: "level12b3" gives 12. Returns false if there is none; then the result is -1.
bool TakeNumberInString(std::string_view content, int& result);
// The number that fills the text from `indexChar` to its end. Returns false if something else stands there.
bool TakeNumberInString(std::string_view content, int indexChar, int& result);
}  // namespace SharedHelper
