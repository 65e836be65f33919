// Map.h: a dictionary that keeps the order in which its keys came. A replaced entry keeps its place.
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

  V* Find(const K& key) {
    size_t place = Place(key);
    return place < entries.size() ? &entries[place].second : nullptr;
  }
  const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
  bool Contains(const K& key) const { return Find(key) != nullptr; }
  // The value, or this one when the key is missing.
  V Get(const K& key, V missing = V()) const {
    const V* value = Find(key);
    return value ? *value : missing;
  }
  // Adds a default value when the key is missing. That may move the others, so never write map[a] = map[b]: use Set.
  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    if (!index.empty()) index[key] = entries.size();
    entries.emplace_back(key, V());
    return entries.back().second;
  }
  const V& At(const K& key) const {
    const V* value = Find(key);
    if (!value) throw std::out_of_range("a key is missing in a map");
    return *value;
  }
  void Set(const K& key, V value) { (*this)[key] = std::move(value); }
  bool Remove(const K& key) {
    size_t place = Place(key);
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
  // In order; keys must not be changed through these.
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  const std::vector<Entry>& Entries() const { return entries; }
  bool operator==(const Map& other) const { return entries == other.entries; }

 private:
  static constexpr size_t SEARCHED_IN_ORDER = 12;  // above it an index pays

  struct Hash {
    size_t operator()(const K& key) const {
      if constexpr (std::is_enum_v<K>) return size_t(key);
      else return std::hash<K>()(key);
    }
  };

  size_t Place(const K& key) const {
    if (entries.size() <= SEARCHED_IN_ORDER) {
      for (size_t i = 0; i < entries.size(); i++)
        if (entries[i].first == key) return i;
      return entries.size();
    }
    if (index.empty())
      for (size_t i = 0; i < entries.size(); i++) index.emplace(entries[i].first, i);
    auto found = index.find(key);
    return found == index.end() ? entries.size() : found->second;
  }

  std::vector<Entry> entries;
  mutable std::unordered_map<K, size_t, Hash> index;  // empty until it is needed
};
