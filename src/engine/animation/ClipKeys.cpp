#include "engine/animation/ClipKeys.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/pictures/Sprite.h"

namespace {
// Cuts off what stands behind the mark, and gives it. Empty if there is no mark.
std::string_view CutOffBehind(std::string_view& word, std::string_view mark) {
  const size_t place = word.find(mark);
  if (place == std::string_view::npos) return {};
  const std::string_view rest = word.substr(place + mark.size());
  word = word.substr(0, place);
  return rest;
}

// ---- Numbers

bool ReadEase(std::string_view name, ClipKey& key) {
  if (name.empty()) return true;
  key.step = name == "Step";
  if (key.step) return true;
  const std::optional<eEase> ease = Parse<eEase>(name);
  key.ease = ease.value_or(eEase::Linear);
  return ease.has_value();
}

// Numbers with commas between them. A scale or size may have one number for both axes, and a color may lack its alpha.
bool ReadNumbers(std::string_view word, std::string_view property, ClipKey& key) {
  const std::vector<std::string> numbers = Text::Split(word, ',');
  const size_t expected = size_t(ClipProperty::CountOf(property));
  const bool isForBothAxes = numbers.size() == 1 && (property == "scale" || property == "size");
  const bool isColorWithoutAlpha = numbers.size() == 3 && property == "color";
  if (numbers.size() != expected && !isForBothAxes && !isColorWithoutAlpha) return false;
  for (size_t i = 0; i < numbers.size(); i++)
    if (!FromText(numbers[i], key.value[i])) return false;
  if (isForBothAxes) key.value[1] = key.value[0];
  if (isColorWithoutAlpha) key.value[3] = 1;
  return true;
}

// Numbers, a #color, true or false.
bool ReadValue(std::string_view word, std::string_view property, ClipKey& key) {
  bool isTrue = false;
  Color color;
  if (word.starts_with('#')) {
    if (!FromText(word, color)) return false;
    key.value = {color.r, color.g, color.b, color.a};
    return true;
  }
  const bool isNumber = !word.empty() && !std::isalpha(static_cast<unsigned char>(word[0]));
  if (isNumber) return ReadNumbers(word, property, key);
  if (!FromText(word, isTrue)) return false;
  key.value[0] = isTrue ? 1 : 0;
  return true;
}

// ---- Sprites

void AddSprite(ClipTrack& track, float time, const std::string& name) {
  track.keys.push_back({.time = time, .step = true, .sprite = Resources::Load<Sprite>(name)});
}

// `Name_00..07@24`: pictures whose names end with numbers from the first to the last one, which may be lower. Each number has
// at least as many digits as the first one. Behind the @ stands how many pictures are seen in a second.
bool AddSpriteSequence(std::string_view word, float time, ClipTrack& track) {
  const std::string_view rate = CutOffBehind(word, "@");
  const std::string_view lastNumber = CutOffBehind(word, "..");
  const size_t nameEnd = word.find_last_not_of("0123456789") + 1;
  const std::string name(word.substr(0, nameEnd));
  const std::string_view firstNumber = word.substr(nameEnd);

  float picturesPerSecond = 24;
  int first = 0, last = 0;
  if (!rate.empty() && !FromText(rate, picturesPerSecond)) return false;
  if (picturesPerSecond <= 0 || !FromText(firstNumber, first) || !FromText(lastNumber, last)) return false;

  const int direction = first <= last ? 1 : -1;
  for (int i = 0; i <= std::abs(last - first); i++) {
    std::string number = std::to_string(first + i * direction);
    if (number.size() < firstNumber.size()) number.insert(0, firstNumber.size() - number.size(), '0');
    AddSprite(track, time + float(i) / picturesPerSecond, name + number);
  }
  return true;
}
}  // namespace

bool AddClipKeys(std::string_view word, ClipTrack& track) {
  ClipKey key;
  std::string_view time = word;
  std::string_view value = CutOffBehind(time, ":");
  if (value.empty() || !FromText(time, key.time)) return false;
  if (track.property == "sprite") {
    const bool isSequence = value.find("..") != std::string_view::npos;
    if (isSequence) return AddSpriteSequence(value, key.time, track);
    AddSprite(track, key.time, std::string(value));
    return true;
  }
  const std::string_view ease = CutOffBehind(value, "/");
  if (!ReadEase(ease, key) || !ReadValue(value, track.property, key)) return false;
  if (track.property == "active") key.step = true;
  track.keys.push_back(key);
  return true;
}
