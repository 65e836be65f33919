// Looks.h: what materials do to colors: grey, hue, contrast and the like. Each vertex names its look by a number, so whoever
// collects vertices keeps a list of the looks that they use.
#pragma once
#include <cstring>
#include <optional>
#include <vector>

class Material;

// A matrix with three rows. They give the new red, green and blue, each as a sum of the former red, green, blue and alpha.
struct Look {
  float rows[3][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
  bool operator==(const Look& other) const { return std::memcmp(this, &other, sizeof *this) == 0; }
};

class Looks {
 public:
  // The number of the material's look, which is added to the list if it is new. 0 is the look that changes nothing. None if
  // the list is full: then all that uses it must be sent first, and the list be cleared.
  std::optional<uint8_t> Use(const Material& material);
  const Look& At(uint8_t number) const { return looks[number]; }
  void Clear();
  // As many looks as the shader expects, whether they are used or not.
  const std::vector<Look>& All() const { return looks; }

 private:
  static constexpr size_t MOST = 256;

  std::vector<Look> looks = std::vector<Look>(MOST);
  size_t used = 1;

  // Many things in a row have the same material.
  const Material* lastMaterial = nullptr;
  Look lastLook;
  uint8_t lastNumber = 0;
};
