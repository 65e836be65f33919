// Places.h: counts the places of a ranking.
//
//   Places places;
//   for (const Team& team : bestFirst) Show(places.Next(team.points), team);   // 1, 2, 2, 4 …
#pragma once

namespace home {

// Those with the same points share the better place. But without any points, each has a place of its own: otherwise
// everybody would be first when a week begins.
class Places {
 public:
  // Call it for each one, the best first. `group` is for rankings in which a second group stands behind the first one:
  // nobody shares a place with the other group.
  int Next(int points, int group = 0) {
    count++;
    const bool isShared = points > 0 && points == lastPoints && group == lastGroup;
    if (!isShared) place = count;
    lastPoints = points;
    lastGroup = group;
    return place;
  }

 private:
  int count = 0, place = 0, lastPoints = 0, lastGroup = 0;
};

}  // namespace home
