// NumberCondition.h: a condition for a number, as the table of offers writes it. ">=20", "20,>=" and ">=,20" mean the same.
// "3n" and "/3" are met by all multiples of 3.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

class NumberCondition {
 public:
  explicit NumberCondition(const std::string& text);
  // False if the text can't be read.
  bool IsMetBy(int number) const;
  // True for "<" and "<=". A number that only grows never meets them again once it has passed the limit.
  bool IsUpperLimit() const { return sign == "<" || sign == "<="; }

 private:
  std::string sign;
  std::optional<int64_t> limit;
};
