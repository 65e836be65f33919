// Looks.h: changes of colours, as a material asks for them. A vertex names its look in one byte, so whoever collects vertices keeps a
// list of the looks that they have.
#pragma once
#include <cstring>
#include <optional>
#include <vector>

class Material;

// Three rows that give red, green and blue from red, green, blue and alpha.
struct Look {
  float rows[3][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
  bool operator==(const Look& other) const { return std::memcmp(this, &other, sizeof *this) == 0; }
};

class Looks {
 public:
  // 0 changes nothing. None when no other look has room: then what uses the list is sent, and the list cleared.
  std::optional<uint8_t> PlaceOf(const Material& material);
  const Look& At(uint8_t place) const { return looks[place]; }
  void Clear();
  // The whole block, as the shader declares it. PlaceOf comes after the next Clear only.
  const std::vector<Look>& All();

 private:
  static constexpr size_t MOST = 256;

  std::vector<Look> looks{1};
  const Material* lastMaterial = nullptr;
  Look lastLook;
  uint8_t lastPlace = 0;
};
