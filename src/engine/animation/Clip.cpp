#include "engine/animation/Clip.h"

#include <pugixml.hpp>

#include "engine/animation/ClipProperty.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/render/Sprite.h"

ENUM_NAMES(eWrapMode)

Res<Clip> ClipSet::Find(std::string_view wanted, bool ignoreCase) const {
  for (const Res<Clip>& clip : clips)
    if (Text::Same(clip->name, wanted, ignoreCase)) return clip;
  return nullptr;
}

const ClipState* ClipSet::FindState(std::string_view wanted) const {
  for (const ClipState& state : states)
    if (state.name == wanted) return &state;
  return nullptr;
}

const ClipSkin* ClipSet::FindSkin(std::string_view wanted) const {
  for (const ClipSkin& skin : skins)
    if (skin.name == wanted) return &skin;
  return nullptr;
}

namespace {
class Reader {
 public:
  Reader(std::string_view xml, std::string name) : xml(xml), set(std::make_shared<ClipSet>()), file(std::move(name)) {}

  Res<ClipSet> Read() {
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
      Fault(result.offset, result.description());
      return nullptr;
    }
    pugi::xml_node root = document.document_element();
    if (pugi::xml_attribute use = root.attribute("use")) {
      if (Res<ClipSet> from = Resources::Load<ClipSet>(use.value())) *set = *from;
    }
    inherited = set->clips.size();
    set->name = root.attribute("name").as_string(file.c_str());
    for (pugi::xml_node node : root) {
      std::string_view tag = node.name();
      if (tag == "Clip") ReadClip(node);
      else if (tag == "State") ReadState(node);
      else if (tag == "Skin") ReadSkin(node);
      else if (node.type() == pugi::node_element) Fault(node, "<" + std::string(tag) + "> is unknown");
    }
    for (pugi::xml_node node : stateNodes) {
      std::string_view name = node.attribute("name").value();
      auto state = std::find_if(set->states.begin(), set->states.end(), [&](const ClipState& each) { return each.name == name; });
      pugi::xml_attribute clip = node.attribute("clip");
      state->clip = set->Find(clip ? clip.value() : name);
      if (clip && !state->clip) Fault(node, "there is no clip \"" + std::string(clip.value()) + "\"");
    }
    for (ClipState& state : set->states)
      if (state.clip) state.clip = set->Find(state.clip->name);
    return set;
  }

 private:
  void Fault(ptrdiff_t offset, const std::string& what) {
    auto end = xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size()));
    Log::Error(file + ".xml:" + std::to_string(1 + std::count(xml.begin(), end, '\n')) + ": " + what);
  }
  void Fault(pugi::xml_node node, const std::string& what) { Fault(node.offset_debug(), what); }
  float Number(pugi::xml_node node, const char* name, float missing) {
    float value = missing;
    pugi::xml_attribute attribute = node.attribute(name);
    if (attribute && !FromText(attribute.value(), value))
      Fault(node, std::string(name) + "=\"" + attribute.value() + "\" is no number");
    return value;
  }

  void ReadClip(pugi::xml_node node) {
    auto clip = std::make_shared<Clip>();
    clip->name = node.attribute("name").value();
    if (pugi::xml_attribute wrap = node.attribute("wrap")) {
      if (auto known = Parse<eWrapMode>(wrap.value())) clip->wrap = *known;
      else Fault(node, "wrap=\"" + std::string(wrap.value()) + "\" is unknown");
    }
    for (pugi::xml_node child : node) {
      std::string_view tag = child.name();
      if (tag == "Track") {
        for (pugi::xml_attribute attribute : child.attributes())
          if (std::string_view(attribute.name()) != "of") ReadTrack(child, attribute, *clip);
      } else if (tag == "Event") {
        clip->events.push_back({Number(child, "at", 0), child.attribute("call").value(), child.attribute("argument").value()});
      } else if (child.type() == pugi::node_element) {
        Fault(child, "<" + std::string(tag) + "> is unknown");
      }
    }
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    // As long as its last key or event, unless told.
    for (const ClipTrack& track : clip->tracks) clip->length = std::max(clip->length, track.keys.back().time);
    if (!clip->events.empty()) clip->length = std::max(clip->length, clip->events.back().time);
    clip->length = Number(node, "length", clip->length);
    auto end = set->clips.begin() + ptrdiff_t(inherited);
    auto old = std::find_if(set->clips.begin(), end, [&](const Res<Clip>& each) { return each->name == clip->name; });
    if (old != end) *old = clip;
    else set->clips.push_back(clip);
    if (!set->FindState(clip->name)) set->states.push_back({clip->name, clip, "", "", "", 1});
  }

  void ReadTrack(pugi::xml_node node, pugi::xml_attribute attribute, Clip& clip) {
    ClipTrack track{node.attribute("of").value(), attribute.name(), {}};
    if (!ClipProperty::Exists(track.property)) return Fault(node, "\"" + track.property + "\" is no property");
    bool sprites = track.property == "sprite";
    for (const std::string& word : Text::Split(attribute.value(), ' ')) {
      if (word.empty()) continue;
      bool good = sprites ? ReadSprites(word, track) : ReadKey(word, track);
      if (!good) Fault(node, track.property + ": \"" + word + "\" is no key");
    }
    std::stable_sort(track.keys.begin(), track.keys.end(), [](const ClipKey& a, const ClipKey& b) { return a.time < b.time; });
    if (!track.keys.empty()) clip.tracks.push_back(std::move(track));
  }

  // time:value, time:x,y or time:#colour, with /Ease after it.
  static bool ReadKey(std::string_view word, ClipTrack& track) {
    size_t colon = word.find(':'), slash = word.find('/');
    ClipKey key;
    if (colon == std::string_view::npos || !FromText(word.substr(0, colon), key.time)) return false;
    if (slash != std::string_view::npos) {
      std::string_view ease = word.substr(slash + 1);
      key.step = ease == "Step";
      auto known = Parse<eEase>(ease);
      if (!known && !key.step) return false;
      key.ease = known.value_or(eEase::Linear);
      word = word.substr(0, slash);
    }
    word = word.substr(colon + 1);
    if (word.starts_with('#')) {
      Color color;
      if (!FromText(word, color)) return false;
      key.value = {color.r, color.g, color.b, color.a};
    } else if (word == "true" || word == "false") {
      key.value[0] = word == "true";
    } else {
      std::vector<std::string> parts = Text::Split(word, ',');
      if (parts.size() > 4) return false;
      for (size_t i = 0; i < parts.size(); i++)
        if (!FromText(parts[i], key.value[i])) return false;
      // One number for both axes.
      if (parts.size() == 1 && (track.property == "scale" || track.property == "size")) key.value[1] = key.value[0];
      if (parts.size() == 3 && track.property == "color") key.value[3] = 1;
    }
    if (track.property == "active") key.step = true;
    track.keys.push_back(key);
    return true;
  }

  // time:Name, or time:Name_0..7@24 for a sequence of pictures with so many in a second.
  static bool ReadSprites(std::string_view word, ClipTrack& track) {
    size_t colon = word.find(':');
    float time = 0, rate = 24;
    if (colon == std::string_view::npos || !FromText(word.substr(0, colon), time)) return false;
    word = word.substr(colon + 1);
    size_t dots = word.find("..");
    if (dots == std::string_view::npos) {
      track.keys.push_back({time, {}, eEase::Linear, true, Resources::Load<Sprite>(word)});
      return true;
    }
    size_t at = word.find('@'), digits = dots;
    while (digits > 0 && std::isdigit(static_cast<unsigned char>(word[digits - 1]))) digits--;
    int first = 0, last = 0;
    if (at != std::string_view::npos && (!FromText(word.substr(at + 1), rate) || rate <= 0)) return false;
    if (!FromText(word.substr(digits, dots - digits), first) || !FromText(word.substr(dots + 2, at - dots - 2), last)) return false;
    for (int i = first, step = first <= last ? 1 : -1; i != last + step; i += step) {
      std::string number = std::to_string(i);
      if (number.size() < dots - digits) number.insert(0, dots - digits - number.size(), '0');
      Res<Sprite> sprite = Resources::Load<Sprite>(std::string(word.substr(0, digits)) + number);
      track.keys.push_back({time + float(std::abs(i - first)) / rate, {}, eEase::Linear, true, sprite});
    }
    return true;
  }

  void ReadState(pugi::xml_node node) {
    ClipState state{node.attribute("name").value(),      nullptr,
                    node.attribute("next").value(),      node.attribute("trigger").value(),
                    node.attribute("speedName").value(), Number(node, "speed", 1)};
    auto same = std::find_if(set->states.begin(), set->states.end(),
                             [&](const ClipState& each) { return each.name == state.name; });
    if (same == set->states.end()) same = set->states.insert(same, ClipState());
    *same = state;
    stateNodes.push_back(node);
  }

  void ReadSkin(pugi::xml_node node) {
    ClipSkin skin{node.attribute("name").value(), {}};
    for (pugi::xml_node part : node.children("Part"))
      skin.parts.emplace_back(part.attribute("of").value(), Resources::Load<Sprite>(part.attribute("sprite").value()));
    set->skins.push_back(std::move(skin));
  }

  std::string_view xml;
  std::shared_ptr<ClipSet> set;
  std::string file;
  size_t inherited = 0;                    // clips of the set that this one begins as
  std::vector<pugi::xml_node> stateNodes;  // their clips may come later in the file
};

Resources::Loader<ClipSet> loader([](const std::string& name) -> Res<ClipSet> {
  if (!Resources::Exists(name, ".xml")) return nullptr;
  return ClipSet::Parse(Resources::Read(name, ".xml"), name);
});
}  // namespace

Res<ClipSet> ClipSet::Parse(std::string_view xml, std::string name) { return Reader(xml, std::move(name)).Read(); }
