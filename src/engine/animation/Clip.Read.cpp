// Clip.Read.cpp: reads a set of clips from its file, whose form Clip.h describes.
#include "engine/animation/Clip.h"

#include "engine/animation/ClipKeys.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/layouts/XmlFaults.h"
#include "engine/pictures/Sprite.h"

namespace {
// Builds one ClipSet from one file, in two passes over the root's children: first clips and skins,
// then states, which need the finished list of clips. A faulty part is reported and left out, and
// reading goes on. Each reader serves for a single Read, since it fills and returns the same
// `set`.
class ClipSetReader {
 public:
  ClipSetReader(std::string_view xml, const std::string& name) : file(name), faults(name, xml) {}

  Res<ClipSet> Read() {
    pugi::xml_document document;
    if (!faults.Load(document)) return nullptr;
    const pugi::xml_node root = document.document_element();
    // This comes first because it overwrites the whole set, its name included.
    BeginAsOtherSet(root.attribute("use"));
    set->name = root.attribute("name").as_string(file.c_str());
    for (pugi::xml_node node : root) {
      const std::string_view tag = node.name();
      if (tag == "Clip") AddClip(ReadClip(node));
      else if (tag == "Skin") AddSkin(ReadSkin(node));
      else if (tag != "State") ReportUnknownTag(node);
    }
    // States come when all clips are there, since the clip of a state may stand behind it.
    LinkStatesOfOtherSet();
    // The order of the file is kept here because an Animator starts with the first state. With
    // use="…", the states of the other set stand before the new ones, so its first state stays the
    // first.
    for (pugi::xml_node node : root) {
      const std::string_view tag = node.name();
      if (tag == "Clip") AddStateOfClip(node.attribute("name").value());
      if (tag == "State") AddState(ReadState(node));
    }
    return set;
  }

 private:
  // ---- The other set, if use="…" names one. What this file calls by the same name takes the place of the other's.

  void BeginAsOtherSet(pugi::xml_attribute use) {
    // The copy has its own lists but shares the clips themselves. Replacing an entry here
    // therefore leaves the other set as it was.
    const Res<ClipSet> other = use ? Resources::Load<ClipSet>(use.value()) : nullptr;
    if (other) *set = *other;
    clipsOfOtherSet = set->clips.size();
    skinsOfOtherSet = set->skins.size();
  }

  // Only the clips taken from the other set are searched. If that set has Idle and Run, a Run in
  // this file takes over the second place, and a Jump is added as the third.
  void AddClip(const Res<Clip>& clip) {
    const auto endOfOthers = set->clips.begin() + ptrdiff_t(clipsOfOtherSet);
    const auto former = std::find_if(set->clips.begin(), endOfOthers,
                                     [&](const Res<Clip>& each) { return each->name == clip->name; });
    if (former != endOfOthers) *former = clip;
    else set->clips.push_back(clip);
  }

  void AddSkin(const ClipSkin& skin) {
    const auto endOfOthers = set->skins.begin() + ptrdiff_t(skinsOfOtherSet);
    const auto former = std::find_if(set->skins.begin(), endOfOthers, [&](const ClipSkin& each) { return each.name == skin.name; });
    if (former != endOfOthers) *former = skin;
    else set->skins.push_back(skin);
  }

  // The copied states still point to the clips of the other set. Looking these up again by name
  // leads them to the clips that have replaced them.
  void LinkStatesOfOtherSet() {
    for (ClipState& state : set->states)
      if (state.clip) state.clip = set->Find(state.clip->name);
  }

  // ---- Clips

  Res<Clip> ReadClip(pugi::xml_node node) const {
    auto clip = std::make_shared<Clip>();
    clip->name = node.attribute("name").value();
    if (const pugi::xml_attribute wrap = node.attribute("wrap")) {
      const std::optional<eWrapMode> mode = Parse<eWrapMode>(wrap.value());
      if (mode) clip->wrap = *mode;
      else faults.Report(node, "wrap=\"" + std::string(wrap.value()) + "\" is unknown");
    }
    for (pugi::xml_node child : node) {
      const std::string_view tag = child.name();
      if (tag == "Track") ReadTracks(child, *clip);
      else if (tag == "Event") ReadEvent(child, *clip);
      else ReportUnknownTag(child);
    }
    // EndOf reads the last event as the latest one, so the events must be sorted before the length
    // is worked out. Events with the same time keep the order of the file.
    std::ranges::stable_sort(clip->events, {}, &ClipEvent::time);
    clip->length = NumberOf(node, "length", EndOf(*clip));
    return clip;
  }

  // The latest time of an event or key: with an event at 0.3 and a last key at 0.5, it is 0.5.
  // Taking the last key of each track relies on ReadTrack, which sorts the keys and leaves out
  // tracks without any.
  static float EndOf(const Clip& clip) {
    float end = clip.events.empty() ? 0 : std::max(0.0f, clip.events.back().time);
    for (const ClipTrack& track : clip.tracks) end = std::max(end, track.keys.back().time);
    return end;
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
    if (!ClipProperty::Exists(track.property)) return faults.Report(node, "\"" + track.property + "\" is no property");
    // A bad key is dropped alone: alpha="0:0 0.2:x 0.3:1" keeps the keys at 0 and 0.3. Double
    // spaces give empty words, which are no fault.
    for (const std::string& word : Text::Split(attribute.value(), ' '))
      if (!word.empty() && !AddClipKeys(word, track)) faults.Report(node, track.property + ": \"" + word + "\" is no key");
    std::ranges::stable_sort(track.keys, {}, &ClipKey::time);
    if (!track.keys.empty()) clip.tracks.push_back(std::move(track));
  }

  // ---- States

  ClipState ReadState(pugi::xml_node node) const {
    ClipState state{.name = node.attribute("name").value(),
                    .next = node.attribute("next").value(),
                    .trigger = node.attribute("trigger").value(),
                    .speedName = node.attribute("speedName").value(),
                    .speed = NumberOf(node, "speed", 1)};
    // Without the attribute, the state takes the clip with its own name, and having none is
    // allowed. Only a clip that is named but not there gets reported.
    const pugi::xml_attribute clip = node.attribute("clip");
    state.clip = set->Find(clip ? clip.value() : state.name);
    if (clip && !state.clip) faults.Report(node, "there is no clip \"" + std::string(clip.value()) + "\"");
    return state;
  }

  // Unlike AddClip, this searches all states, so the last of two with the same name counts. The
  // new one keeps the place of the former, and with it the role of first state.
  void AddState(const ClipState& state) {
    const auto former = std::ranges::find(set->states, state.name, &ClipState::name);
    if (former != set->states.end()) *former = state;
    else set->states.push_back(state);
  }

  // Each clip is also a state, unless there is one with its name.
  void AddStateOfClip(const std::string& name) {
    // A <State> that comes later in the file still replaces this one through AddState.
    if (!set->FindState(name)) set->states.push_back({.name = name, .clip = set->Find(name)});
  }

  // ---- Skins

  static ClipSkin ReadSkin(pugi::xml_node node) {
    ClipSkin skin{node.attribute("name").value(), {}};
    for (pugi::xml_node part : node.children("Part"))
      skin.parts.emplace_back(part.attribute("of").value(), Resources::Load<Sprite>(part.attribute("sprite").value()));
    return skin;
  }

  // ---- Helpers

  void ReportUnknownTag(pugi::xml_node node) const {
    // Text between the tags is a node as well, without a name, and must not be reported as an
    // unknown tag.
    const bool isComment = node.type() != pugi::node_element;
    if (!isComment) faults.Report(node, "<" + std::string(node.name()) + "> is unknown");
  }

  // A missing attribute is no fault and gives `ifMissing`; one that can't be read is reported.
  float NumberOf(pugi::xml_node node, const char* name, float ifMissing) const {
    float value = ifMissing;
    const pugi::xml_attribute attribute = node.attribute(name);
    if (attribute && !FromText(attribute.value(), value))
      faults.Report(node, std::string(name) + "=\"" + attribute.value() + "\" is no number");
    return value;
  }

  const std::string file;
  const XmlFaults faults;
  const std::shared_ptr<ClipSet> set = std::make_shared<ClipSet>();
  size_t clipsOfOtherSet = 0, skinsOfOtherSet = 0;  // They stand first.
};

// use="…" comes through here too, as it loads a ClipSet by name, so the other set may itself build
// on a third one.
Resources::Loader<ClipSet> clipSetLoader([](const std::string& name) -> Res<ClipSet> {
  if (!Resources::Exists(name, ".xml")) return nullptr;
  return ClipSet::Parse(Resources::Read(name, ".xml"), name);
});
}  // namespace

// The reader lives only for this call, so the text needs to last no longer. `name` appears in the
// reports, and names the set if the root has no name.
Res<ClipSet> ClipSet::Parse(std::string_view xml, std::string name) { return ClipSetReader(xml, name).Read(); }
