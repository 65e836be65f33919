// TapCode.h: a list of buttons that testers tap one after another to switch something on.
#pragma once
#include <string>
#include <vector>

class TapCode {
 public:
  enum class eTap { Wrong, Next, Last };
  // A button was tapped. After a wrong or the last tap the list begins anew; the wrong one may be its first tap.
  eTap Tap(const std::vector<std::string>& list, const std::string& button);

 private:
  size_t count = 0;  // how many taps of the list have come
};
