// Label.h: text in the interface. It shows a term of the language files, or plain text.
#pragma once
#include "engine/data/Terms.h"
#include "engine/render/TextLayout.h"
#include "engine/ui/Graphic.h"

class Label : public Graphic, public ILayoutSize {
  FIELDS(Label)
  std::string text;           // what it shows when it has no term
  std::string term;
  TermValues values;          // of the term's parameters
  Res<Font> font;
  float fontSize = 40;
  float minFontSize = 0;      // above 0: shrinks down to this to fit
  eTextAlign align = eTextAlign::Center;
  eTextPlace place = eTextPlace::Middle;
  float lineSpacing = 1;
  float letterSpacing = 0;
  bool wrap = true;
  bool shorten = false;       // ends with "…" where there is no more room
  bool rich = true;           // tags work; off for what players have written

  // Drops the term.
  void SetText(std::string_view to);
  // Values that it had before stay, unless they are given anew.
  void SetTerm(std::string_view to, const TermValues& with = {});
  void SetValue(const std::string& name, const std::string& value);
  // What stands there now, in the player's language.
  const std::string& Shown() const;

  Vec2 PreferredExtent(float maxWidth = 0) const;
  // The laid out text, for links, carets and letters.
  TextLayout& Arranged();
  std::string_view LinkAt(Vec2 point) { return Arranged().LinkAt(point); }

  void Draw() override;
  float MinSize(int axis) const override { return 0; }
  float PreferredSize(int axis) const override;
  void OnLoaded() override { revision = -1; }

 private:
  void Prepare() const;
  mutable TextLayout layout;
  mutable std::string shown;
  mutable int revision = -1;  // of the language, when `shown` was made
};
