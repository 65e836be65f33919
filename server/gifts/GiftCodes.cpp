#include "gifts/GiftCodes.h"

#include "World.h"
#include "edited/EditedFile.h"
#include "gifts/Goods.h"

namespace home {

static constexpr const char* FILE_NAME = "codes.json";

// This code brings no goods: whoever types it becomes a tester.
static bool IsForTesters(const json& code) { return code == json{{"tester", true}}; }

GiftCodes::GiftCodes(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [](EditedFile& file) {
    Expect(file.value.is_object(), "goods need names");
    file.KeepUsable([](const EditedFile::Entry& code) {
      if (IsForTesters(code.value)) return;
      ReadGoods(code.value);
      Expect(!code.value.empty(), "it holds nothing");  // a player who typed it would use it up for nothing
    });
  });
  world.calls.Add("POST", "/giftcode/apply", this, &GiftCodes::Apply);
}

json GiftCodes::Apply(Transaction& change, Call& call) {
  std::string code = call.Text("code", 40);
  for (char& letter : code) letter = char(::toupper(uint8_t(letter)));
  const json& codes = world.content.Read(FILE_NAME);
  const auto found = codes.find(code);
  constexpr const char* WRONG_CODE = "wrong code";
  const bool isKnown = found != codes.end();
  const bool mayGuess = isKnown ? !world.limits.IsUsedUp(call.Person(), WRONG_CODE)
                                : world.limits.Count(change, call.Person(), WRONG_CODE);
  // An answer, since a refusal would take back that it was counted.
  if (!isKnown || !mayGuess) return {{"statusCode", Invalid}, {"message", "no such code"}};

  json data = {{"code", code}, {"mode", "gift"}, {"infos", json::array()}};
  if (IsForTesters(*found)) {
    data["mode"] = "testuser";
    data["infos"] = {{{"key", "testuser"}, {"val", MakeTester(change, call).dump()}}};
    return {{"data", data}};
  }
  const bool isFirstTime = change.Run("INSERT OR IGNORE INTO code VALUES(?, ?)", call.player, code) > 0;
  if (!isFirstTime) throw Refusal{Exists, "used before"};
  world.gifts.Give(change, call.player, {"code-" + code, Gift::Mail, *found, {{"sender", "Rollix"}, {"avatar", "0"}}});
  return {{"data", data}};
}

// Gives the record by which the game knows that it is a tester's.
json GiftCodes::MakeTester(Transaction& change, const Call& call) {
  world.accounts.NeedDeveloper(call);
  const std::string device = call.Text("deviceId", 64), tester = device.empty() ? call.account : device;
  change.Run("UPDATE account SET tester = ? WHERE id = ?", tester, call.account);
  return {{"mode", 1}, {"id", tester}, {"status", 0}};
}

}  // namespace home
