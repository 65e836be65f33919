// Map.h: a dictionary that keeps its entries in the order in which their keys were added.
//
// Saved files, tables and lists on the screen rely on that order. A new value for a known key keeps the key's place.
//
//   Map<std::string, int> prices = {{"Hammer", 90}, {"Bomb", 120}};
//   prices.Set("Hammer", 80);
//   const int price = prices.Get("Rocket", 100);      // 100, since "Rocket" is missing
//   for (const auto& [name, price] : prices) { … }    // first "Hammer", then "Bomb"
#pragma once
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

template <class K, class V>
class Map {
 public:
  using Entry = std::pair<K, V>;

  Map() = default;
  Map(std::initializer_list<Entry> list) {
    for (const Entry& entry : list) Set(entry.first, entry.second);
  }

  // Null when the key is missing. The pointer holds until the next change of the map.
  V* Find(const K& key) {
    const size_t place = PlaceOf(key);
    return place < entries.size() ? &entries[place].second : nullptr;
  }
  const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
  bool Contains(const K& key) const { return Find(key) != nullptr; }
  V Get(const K& key, V valueIfMissing = V()) const {
    const V* value = Find(key);
    return value ? *value : valueIfMissing;
  }
  // Throws when the key is missing.
  const V& At(const K& key) const {
    const V* value = Find(key);
    if (!value) throw std::out_of_range("a key is missing in a map");
    return *value;
  }

  // Adds a default value when the key is missing. That may move all other values, so `map[a] = map[b]` would read what is
  // no longer there: write map.Set(a, map.Get(b)).
  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    if (!index.empty()) index[key] = entries.size();
    entries.emplace_back(key, V());
    return entries.back().second;
  }
  void Set(const K& key, V value) { (*this)[key] = std::move(value); }
  // False when the key was missing.
  bool Remove(const K& key) {
    const size_t place = PlaceOf(key);
    if (place >= entries.size()) return false;
    entries.erase(entries.begin() + place);
    index.clear();
    return true;
  }
  void Clear() {
    entries.clear();
    index.clear();
  }

  size_t Count() const { return entries.size(); }
  bool Empty() const { return entries.empty(); }

  // Loops may change the values, but never the keys.
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  const std::vector<Entry>& Entries() const { return entries; }
  // Equal maps have their entries in the same order, too.
  bool operator==(const Map& other) const { return entries == other.entries; }

 private:
  // Most maps are small, and then looking at one entry after the other is faster than an index.
  static constexpr size_t MOST_ENTRIES_WITHOUT_INDEX = 12;

  struct Hash {
    size_t operator()(const K& key) const {
      if constexpr (std::is_enum_v<K>) return size_t(key);
      else return std::hash<K>()(key);
    }
  };

  // The number of entries when the key is missing.
  size_t PlaceOf(const K& key) const {
    if (entries.size() <= MOST_ENTRIES_WITHOUT_INDEX) {
      for (size_t i = 0; i < entries.size(); i++)
        if (entries[i].first == key) return i;
      return entries.size();
    }
    if (index.empty())
      for (size_t i = 0; i < entries.size(); i++) index.emplace(entries[i].first, i);
    const auto found = index.find(key);
    return found == index.end() ? entries.size() : found->second;
  }

  std::vector<Entry> entries;
  mutable std::unordered_map<K, size_t, Hash> index;  // from key to place; empty until a look-up needs it
};
