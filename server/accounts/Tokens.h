// Tokens.h: random words by which games show who they are. Each stands for an account or a player, for a certain time.
//
//   Tokens tokens(DAY);
//   tokens.Add(token, player, Now());
//   std::string player = tokens.OwnerOf(token, Now());   // empty if nobody has this token, or if it is too old
//
// When there are too many, the oldest one goes. Its game then asks for a new one.
#pragma once
#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace home {

class Tokens {
 public:
  static constexpr int64_t FOREVER = int64_t(1) << 40;  // seconds
  static constexpr size_t MOST = 10000;                 // in all

  explicit Tokens(int64_t life, size_t mostOfOwner = MOST) : life(life), mostOfOwner(mostOfOwner) {}

  void Add(const std::string& token, const std::string& owner, int64_t now) {
    std::erase_if(entries, [now](const auto& each) { return each.second.until < now; });
    added++;
    entries[token] = {owner, now + life, added};
    auto isOwners = [&](const auto& each) { return each.second.owner == owner; };
    if (size_t(std::ranges::count_if(entries, isOwners)) > mostOfOwner) RemoveOldest(isOwners);
    if (entries.size() > MOST) RemoveOldest([](const auto&) { return true; });
  }

  std::string OwnerOf(const std::string& token, int64_t now) const {
    auto found = entries.find(token);
    return found == entries.end() || found->second.until < now ? "" : found->second.owner;
  }

  std::vector<std::string> Of(const std::string& owner, int64_t now) const {
    std::vector<std::string> tokens;
    for (const auto& [token, entry] : entries)
      if (entry.owner == owner && entry.until >= now) tokens.push_back(token);
    return tokens;
  }
  void Drop(const std::string& token) { entries.erase(token); }

  void HandOn(const std::string& from, const std::string& to) {
    for (auto& [token, entry] : entries)
      if (entry.owner == from) entry.owner = to;
  }
  void Forget(const std::string& owner) {
    std::erase_if(entries, [&](const auto& each) { return each.second.owner == owner; });
  }

 private:
  struct Entry {
    std::string owner;
    int64_t until = 0;
    int64_t number = 0;  // the older, the lower
  };

  template <class Condition>
  void RemoveOldest(const Condition& isMeant) {
    auto oldest = entries.end();
    for (auto each = entries.begin(); each != entries.end(); ++each)
      if (isMeant(*each) && (oldest == entries.end() || each->second.number < oldest->second.number)) oldest = each;
    if (oldest != entries.end()) entries.erase(oldest);
  }

  const int64_t life;  // seconds
  const size_t mostOfOwner;
  std::map<std::string, Entry> entries;  // by token
  int64_t added = 0;
};

}  // namespace home
