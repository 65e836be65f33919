/*
 * Keeps the texts of the question in one map from language code to text, which is built at the
 * first call and shared by all callers.
 */
#include "framework/core/iOSATTConfig.h"

FIELDS_OF(iOSATTConfig, AttributionWaitTime)
FIELDS_OF(KeyStringConfig, key, value)

const Map<std::string, std::string>& iOSATTConfig::ATTUsageDescription() {
  // Static, so the returned reference stays valid after the call. In these raw strings a backslash
  // is a character of its own: the German text begins with a backslash and a quote, and both are
  // in the map. The Chinese texts have their script in the key, so "zh" alone isn't a key.
  static const Map<std::string, std::string> texts = {
      {"de", R"(\"Erlauben\" drücken benutzt Gerätinformationen für relevantere Werbeinhalte)"},
      {"en", R"(This allows us to optimise the game and provide better personalised experienced for you)"},
      {"es", R"(Esto nos permite optimizar el juego y ofrecerte mejores experiencias personalizadas)"},
      {"fr", R"(\"Autoriser\" permet d'utiliser les infos du téléphone pour afficher des contenus publicitaires plus pertinents)"},
      {"ja", R"(これにより、ゲームを最適化し、あなたにより良いパーソナライズされた体験を提供することができます)"},
      {"ko", R"(이것은 우리가 게임을 최적화하고 당신에게 더 나은 맞춤형 경험을 제공할 수 있게 합니다)"},
      {"zh-Hans", R"(这使我们能够优化游戏并为您提供更好的个性化体验)"},
      {"zh-Hant", R"(點擊\"允許\"以使用設備信息獲得更加相關的廣告內容)"},
      {"vi", R"(Điều này cho phép chúng tôi tối ưu hóa trò chơi và cung cấp trải nghiệm cá nhân hóa tốt hơn cho bạn)"},
      {"ru", R"(Это позволяет нам оптимизировать игру и предоставить вам лучшие персонализированные впечатления)"},
      {"tl",
       R"(Ito ay nagbibigay-daan sa amin na i-optimize ang laro at magbigay ng mas mahusay na mga naka-personalisadong karanasan para sa iyo)"},
      {"el",
       R"(Αυτό μας επιτρέπει να βελτιστοποιήσουμε το παιχνίδι και να παρέχουμε καλύτερες εξατομικευμένες εμπειρίες για εσάς)"}};
  return texts;
}
