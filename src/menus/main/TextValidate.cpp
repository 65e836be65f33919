/*
 * Checks single characters while the player types and whole texts afterwards. Refuse shows a
 * reason and returns false, Accept dismisses the message and returns true, so a check can return
 * either directly. The checks of single characters never call Accept: a good character doesn't
 * dismiss an earlier message.
 */
#include "menus/main/TextValidate.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "framework/util/PlayerText.h"
#include "menus/main/MessageMenu.h"

static bool Refuse(eMessageText message) {
  MessageMenu::Show(message);
  return false;
}

static bool Accept() {
  MessageMenu::Dismiss();
  return true;
}

bool TextValidate::IsInputCharacterValid(char32_t addedChar) {
  return PlayerText::IsForNames(addedChar) || Refuse(eMessageText::InvalidChar);
}

bool TextValidate::IsInputChatCharacterValid(const std::string& before, char32_t addedChar) {
  return PlayerText::IsForChat(before, addedChar) || Refuse(eMessageText::InvalidChar);
}

// The length comes first, so a text that is too short gets that reason even if it also holds a
// blocked word.
bool TextValidate::IsInputTextValid(const std::string& text, bool need3Char) {
  if (need3Char && Text::Length(text) < MIN_LENGTH_USER_NAME) return Refuse(eMessageText::Need3Char);
  return ProfanityFilter::Contains(text) ? Refuse(eMessageText::Inappropriate) : Accept();
}

bool TextValidate::IsInputGiftCodeValid(const std::string& giftCodeId) {
  const auto isPlain = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
  // all_of is true for an empty text, so emptiness is refused separately.
  const bool isValid = !giftCodeId.empty() && std::ranges::all_of(giftCodeId, isPlain);
  return isValid ? Accept() : Refuse(eMessageText::InvalidChar);
}

char32_t TextValidate::NameCharacter(const std::string&, int, char32_t character) {
  return IsInputCharacterValid(character) ? character : 0;
}
char32_t TextValidate::ChatCharacter(const std::string& text, int index, char32_t character) {
  // Only the text in front of the cursor counts as what comes before the character.
  return IsInputChatCharacterValid(Text::Cut(text, size_t(index)), character) ? character : 0;
}

// ---- ProfanityFilter

std::string ProfanityFilter::Mask(const std::string& text) {
  // Being static, the list is read at the first call and then kept.
  static const PlayerText::BlockedWords blocked(Resources::Read("Texts/Blocked", ".txt"));
  return blocked.Mask(text);
}

bool ProfanityFilter::Contains(const std::string& text) { return Mask(text) != text; }
