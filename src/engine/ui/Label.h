// Label.h: a text of the interface. It shows a term, which the language files translate, or else a text as it is.
//
//   title->SetTerm("Level_Name", {{"Number", "12"}});
//   playerName->SetText(profile.name);
#pragma once
#include "engine/data/Terms.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

class Label : public Graphic, public ILayoutSize {
  FIELDS(Label)
  std::string text;           // is shown if there is no term
  std::string term;
  TermValues values;          // what stands in place of the term's parameters
  Res<Font> font;
  float fontSize = 40;
  float minFontSize = 0;      // above 0: a text that is too large shrinks, down to this
  eTextAlign align = eTextAlign::Center;
  eTextPlace place = eTextPlace::Middle;
  float lineSpacing = 1;
  float letterSpacing = 0;
  bool wrap = true;
  bool shorten = false;  // Where there is no more room, the text ends with "…".
  bool rich = true;      // Tags work: see TextLayout. Switch it off for what players have written.

  // Shows this text in place of a term.
  void SetText(std::string_view to);
  // Values that the label already has stay, unless new ones with the same names are given.
  void SetTerm(std::string_view to, const TermValues& with = {});
  void SetValue(const std::string& name, const std::string& value);
  // What the player reads, in the player's language.
  const std::string& Shown() const;

  // The size of the text, with lines no longer than `maxWidth` (0: as long as they are).
  Vec2 PreferredExtent(float maxWidth = 0) const;
  // The text as it stands in the label's rectangle, for links, carets and letters.
  TextLayout& Arranged();
  std::string_view LinkAt(Vec2 point) { return Arranged().LinkAt(point); }

  void Draw() override;
  float MinSize(eAxis axis) const override { return 0; }
  float PreferredSize(eAxis axis) const override;
  void OnLoaded() override { shownInLanguage = NOT_TRANSLATED; }

 private:
  static constexpr int NOT_TRANSLATED = -1;
  void UpdateLayout() const;

  // These are made when somebody asks for them.
  mutable TextLayout layout;
  mutable std::string translation;
  mutable int shownInLanguage = NOT_TRANSLATED;  // how often the language had changed when `translation` was made
};
