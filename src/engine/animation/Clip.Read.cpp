// Clip.Read.cpp: reads a set of clips from its file, whose form Clip.h describes.
#include "engine/animation/Clip.h"

#include <pugixml.hpp>

#include "engine/animation/ClipProperty.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/render/Sprite.h"

namespace {
// ---- Keys of a track

// `time:rest`. False if it isn't.
bool ReadTime(std::string_view& word, float& time) {
  const size_t colon = word.find(':');
  if (colon == std::string_view::npos || !FromText(word.substr(0, colon), time)) return false;
  word = word.substr(colon + 1);
  return true;
}

// Takes `/Ease` from the end of a key, if it has one. False if there is no such ease.
bool ReadEase(std::string_view& word, ClipKey& key) {
  const size_t slash = word.find('/');
  if (slash == std::string_view::npos) return true;
  const std::string_view name = word.substr(slash + 1);
  word = word.substr(0, slash);
  key.step = name == "Step";
  if (key.step) return true;
  const std::optional<eEase> ease = Parse<eEase>(name);
  key.ease = ease.value_or(eEase::Linear);
  return ease.has_value();
}

// A number, up to four with commas between them, a #color, true or false.
bool ReadValue(std::string_view word, std::string_view property, ClipKey& key) {
  if (word.starts_with('#')) {
    Color color;
    if (!FromText(word, color)) return false;
    key.value = {color.r, color.g, color.b, color.a};
    return true;
  }
  if (word == "true" || word == "false") {
    key.value[0] = word == "true" ? 1 : 0;
    return true;
  }
  const std::vector<std::string> numbers = Text::Split(word, ',');
  if (numbers.size() > key.value.size()) return false;
  for (size_t i = 0; i < numbers.size(); i++)
    if (!FromText(numbers[i], key.value[i])) return false;
  const bool isForBothAxes = numbers.size() == 1 && (property == "scale" || property == "size");
  const bool isColorWithoutAlpha = numbers.size() == 3 && property == "color";
  if (isForBothAxes) key.value[1] = key.value[0];
  if (isColorWithoutAlpha) key.value[3] = 1;
  return true;
}

bool ReadKey(std::string_view word, ClipTrack& track) {
  ClipKey key;
  if (!ReadTime(word, key.time) || !ReadEase(word, key) || !ReadValue(word, track.property, key)) return false;
  if (track.property == "active") key.step = true;
  track.keys.push_back(key);
  return true;
}

void AddSpriteKey(ClipTrack& track, float time, const std::string& name) {
  track.keys.push_back({.time = time, .step = true, .sprite = Resources::Load<Sprite>(name)});
}

// `Name_00..07@24`: pictures whose names end with numbers from the first to the last one, which may be lower. Each begins with as
// many digits as the first one. Behind the @ stands how many are seen in a second.
bool ReadSpriteSequence(std::string_view word, size_t dots, float time, ClipTrack& track) {
  float picturesPerSecond = 24;
  const size_t at = word.find('@');
  const bool hasRate = at != std::string_view::npos;
  if (hasRate && (!FromText(word.substr(at + 1), picturesPerSecond) || picturesPerSecond <= 0)) return false;

  size_t digits = dots;
  while (digits > 0 && std::isdigit(static_cast<unsigned char>(word[digits - 1]))) digits--;
  const std::string name(word.substr(0, digits));
  const size_t digitCount = dots - digits;
  int first = 0, last = 0;
  if (!FromText(word.substr(digits, digitCount), first) || !FromText(word.substr(dots + 2, at - dots - 2), last)) return false;

  const int direction = first <= last ? 1 : -1;
  for (int i = 0; i <= std::abs(last - first); i++) {
    std::string number = std::to_string(first + i * direction);
    if (number.size() < digitCount) number.insert(0, digitCount - number.size(), '0');
    AddSpriteKey(track, time + float(i) / picturesPerSecond, name + number);
  }
  return true;
}

bool ReadSpriteKeys(std::string_view word, ClipTrack& track) {
  float time = 0;
  if (!ReadTime(word, time)) return false;
  const size_t dots = word.find("..");
  if (dots != std::string_view::npos) return ReadSpriteSequence(word, dots, time, track);
  AddSpriteKey(track, time, std::string(word));
  return true;
}

// ---- Files

class ClipSetReader {
 public:
  ClipSetReader(std::string_view xml, std::string name) : xml(xml), file(std::move(name)) {}

  Res<ClipSet> Read() {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
      ReportFault(result.offset, result.description());
      return nullptr;
    }
    const pugi::xml_node root = document.document_element();
    BeginAsOtherSet(root);
    set->name = root.attribute("name").as_string(file.c_str());
    for (pugi::xml_node node : root) {
      const std::string_view tag = node.name();
      if (tag == "Clip") ReadClip(node);
      else if (tag == "State") ReadState(node);
      else if (tag == "Skin") ReadSkin(node);
      else ReportUnknownTag(node);
    }
    ConnectStates();
    return set;
  }

 private:
  // ---- Faults

  void ReportFault(ptrdiff_t offset, const std::string& what) const {
    const auto place = xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size()));
    const auto line = 1 + std::count(xml.begin(), place, '\n');
    Log::Error(file + ".xml:" + std::to_string(line) + ": " + what);
  }
  void ReportFault(pugi::xml_node node, const std::string& what) const { ReportFault(node.offset_debug(), what); }
  void ReportUnknownTag(pugi::xml_node node) const {
    const bool isComment = node.type() != pugi::node_element;
    if (!isComment) ReportFault(node, "<" + std::string(node.name()) + "> is unknown");
  }

  float NumberOf(pugi::xml_node node, const char* name, float ifMissing) const {
    float value = ifMissing;
    const pugi::xml_attribute attribute = node.attribute(name);
    if (attribute && !FromText(attribute.value(), value))
      ReportFault(node, std::string(name) + "=\"" + attribute.value() + "\" is no number");
    return value;
  }

  // ---- Clips

  void BeginAsOtherSet(pugi::xml_node root) {
    const pugi::xml_attribute use = root.attribute("use");
    const Res<ClipSet> other = use ? Resources::Load<ClipSet>(use.value()) : nullptr;
    if (other) *set = *other;
    clipsOfOtherSet = set->clips.size();
  }

  void ReadClip(pugi::xml_node node) {
    auto clip = std::make_shared<Clip>();
    clip->name = node.attribute("name").value();
    if (const pugi::xml_attribute wrap = node.attribute("wrap")) {
      const std::optional<eWrapMode> mode = Parse<eWrapMode>(wrap.value());
      if (mode) clip->wrap = *mode;
      else ReportFault(node, "wrap=\"" + std::string(wrap.value()) + "\" is unknown");
    }
    for (pugi::xml_node child : node) {
      const std::string_view tag = child.name();
      if (tag == "Track") ReadTracks(child, *clip);
      else if (tag == "Event") ReadEvent(child, *clip);
      else ReportUnknownTag(child);
    }
    std::ranges::stable_sort(clip->events, {}, &ClipEvent::time);
    clip->length = NumberOf(node, "length", EndOf(*clip));
    AddClip(clip);
  }

  static float EndOf(const Clip& clip) {
    float end = clip.events.empty() ? 0 : std::max(0.0f, clip.events.back().time);
    for (const ClipTrack& track : clip.tracks) end = std::max(end, track.keys.back().time);
    return end;
  }

  // A clip takes the place of one with the same name, but only of the set as which this one begins.
  void AddClip(const std::shared_ptr<Clip>& clip) {
    const auto endOfOthers = set->clips.begin() + ptrdiff_t(clipsOfOtherSet);
    const auto former = std::find_if(set->clips.begin(), endOfOthers,
                                     [&](const Res<Clip>& each) { return each->name == clip->name; });
    if (former != endOfOthers) *former = clip;
    else set->clips.push_back(clip);
    if (!set->FindState(clip->name)) set->states.push_back({.name = clip->name, .clip = clip});
  }

  void ReadEvent(pugi::xml_node node, Clip& clip) const {
    clip.events.push_back({NumberOf(node, "at", 0), node.attribute("call").value(), node.attribute("argument").value()});
  }

  // Each attribute but `of` is a track.
  void ReadTracks(pugi::xml_node node, Clip& clip) const {
    for (const pugi::xml_attribute attribute : node.attributes())
      if (std::string_view(attribute.name()) != "of") ReadTrack(node, attribute, clip);
  }

  void ReadTrack(pugi::xml_node node, pugi::xml_attribute attribute, Clip& clip) const {
    ClipTrack track{node.attribute("of").value(), attribute.name(), {}};
    if (!ClipProperty::Exists(track.property)) return ReportFault(node, "\"" + track.property + "\" is no property");
    for (const std::string& word : Text::Split(attribute.value(), ' ')) {
      if (word.empty()) continue;
      const bool isKey = track.property == "sprite" ? ReadSpriteKeys(word, track) : ReadKey(word, track);
      if (!isKey) ReportFault(node, track.property + ": \"" + word + "\" is no key");
    }
    std::ranges::stable_sort(track.keys, {}, &ClipKey::time);
    if (!track.keys.empty()) clip.tracks.push_back(std::move(track));
  }

  // ---- States and skins

  void ReadState(pugi::xml_node node) {
    const ClipState state{.name = node.attribute("name").value(),
                          .next = node.attribute("next").value(),
                          .trigger = node.attribute("trigger").value(),
                          .speedName = node.attribute("speedName").value(),
                          .speed = NumberOf(node, "speed", 1)};
    stateNodes.push_back(node);
    const auto former = std::ranges::find(set->states, state.name, &ClipState::name);
    if (former != set->states.end()) *former = state;
    else set->states.push_back(state);
  }

  // The clip of a state may stand later in the file. So states find theirs when all clips were read.
  void ConnectStates() {
    for (pugi::xml_node node : stateNodes) {
      const std::string_view name = node.attribute("name").value();
      const auto state = std::ranges::find(set->states, name, &ClipState::name);
      const pugi::xml_attribute clip = node.attribute("clip");
      state->clip = set->Find(clip ? clip.value() : name);
      if (clip && !state->clip) ReportFault(node, "there is no clip \"" + std::string(clip.value()) + "\"");
    }
    // States of the other set play the clips that have taken the place of theirs.
    for (ClipState& state : set->states)
      if (state.clip) state.clip = set->Find(state.clip->name);
  }

  void ReadSkin(pugi::xml_node node) {
    ClipSkin skin{node.attribute("name").value(), {}};
    for (pugi::xml_node part : node.children("Part"))
      skin.parts.emplace_back(part.attribute("of").value(), Resources::Load<Sprite>(part.attribute("sprite").value()));
    set->skins.push_back(std::move(skin));
  }

  const std::string_view xml;
  const std::string file;
  const std::shared_ptr<ClipSet> set = std::make_shared<ClipSet>();
  size_t clipsOfOtherSet = 0;  // They stand first.
  std::vector<pugi::xml_node> stateNodes;
};

Resources::Loader<ClipSet> clipSetLoader([](const std::string& name) -> Res<ClipSet> {
  if (!Resources::Exists(name, ".xml")) return nullptr;
  return ClipSet::Parse(Resources::Read(name, ".xml"), name);
});
}  // namespace

Res<ClipSet> ClipSet::Parse(std::string_view xml, std::string name) { return ClipSetReader(xml, std::move(name)).Read(); }
