// ReplacedLevels.cpp: forgets best scores that were reached in another level.
#include "config/ReplacedLevels.h"

FIELDS_OF(LevelEdition, replaced)
FIELDS_OF(ReplacedLevels, editions)

void ReplacedLevels::ForgetScores(std::vector<int>& scores, int edition) const {
  for (size_t later = size_t(std::max(edition, 0)); later < editions.size(); later++)
    for (int number : editions[later].replaced)
      if (number >= 1 && size_t(number) <= scores.size()) scores[size_t(number) - 1] = 0;
}
