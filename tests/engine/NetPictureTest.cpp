/*
 * Checks pictures that are fetched from the net, shown and kept on disk, and work that is handed
 * to other threads. A fake server answers with small PNGs whose width tells them apart, and one
 * address stays pending until the test lets it go. Results arrive between frames, so FramesUntil
 * keeps the engine going until a condition holds.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/pictures/Picture.h"
#include "engine/pictures/Texture.h"
#include "engine/routines/Worker.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/NetPicture.h"
#include "support/Errors.h"

static std::string Png(int width) {
  Picture picture;
  picture.width = width;
  picture.height = 1;
  // Four bytes for each pixel, all of them opaque white.
  picture.rgba.resize(size_t(width) * 4, 255);
  return picture.EncodePng();
}

template <class F>
static void FramesUntil(F&& done) {
  // Worker threads need real time, hence the short sleep after each frame. The limit turns a
  // result that doesn't come into a failed test instead of a hang.
  for (int i = 0; i < 5000 && !done(); i++) {
    Engine::Frame(0.01f);
    ::usleep(1000);
  }
  EXPECT_TRUE(done());
}

TEST(NetPicture, OnlyTheLastWishIsShownAndPicturesAreKept) {
  char folder[] = "/tmp/rollix-test-XXXXXX";
  Files::SetDataFolder(::mkdtemp(folder));
  // Old files: one of the game's pictures, and one of its user.
  Files::MakeFolder(Files::DataFolder() + "Pictures");
  for (const char* name : {"1234", "beach.jpg"}) {
    const std::string path = Files::DataFolder() + "Pictures/" + name;
    ASSERT_TRUE(Files::Write(path, "1"));
    // Both are made a year old, so age alone can't decide which one is cleared away.
    std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 365));
  }
  int asked = 0;
  bool slow = true;
  Http::SetFake([&](const HttpRequest& request) {
    asked++;
    HttpReply reply{eHttpEnd::Reply, 200,
                    request.address.ends_with("broken") ? "no picture" : Png(request.address.ends_with("wide") ? 9 : 3)};
    if (request.address.ends_with("wide"))
      reply.later = [&slow, reply]() -> std::optional<HttpReply> {
        // An empty answer means that the reply isn't there yet, and it is asked for again later.
        return slow ? std::nullopt : std::optional(HttpReply{reply.end, reply.status, reply.body});
      };
    return reply;
  });

  Object* object = Object::CreateRect("Row", nullptr);
  auto* image = object->Add<Image>();
  NetPicture::Show(image, "https://test/wide");
  // The first wish is still pending and arrives after this one, yet it must not replace the small
  // picture.
  NetPicture::Show(image, "https://test/small");
  FramesUntil([&] { return bool(image->sprite); });
  slow = false;
  static int answers;
  answers = 0;
  NetPicture::Load("https://test/wide", [](const Res<Sprite>& picture) { answers += picture->texture->Width(); });
  FramesUntil([&] { return answers == 9; });
  // The wide picture has come by now, 9 pixels across, but the image still shows the one asked for
  // last.
  EXPECT_EQ(image->sprite->texture->Width(), 3);

  NetPicture::Load("https://test/small", [](const Res<Sprite>&) { answers = 1; });
  EXPECT_EQ(answers, 1);  // at once
  // Loading the wide address a second time joined the pending request, and the small picture was
  // still in memory.
  EXPECT_EQ(asked, 2);
  NetPicture::Load("https://test/broken", [](const Res<Sprite>& picture) { answers = picture ? 3 : 2; });
  DestroyNow(object);
  FramesUntil([&] { return answers == 2; });
  const std::vector<std::string> files = Files::List(Files::DataFolder() + "Pictures");
  // The wide and the small picture and the user's own file. The old 1234 is cleared away, and the
  // broken reply isn't kept.
  EXPECT_EQ(files.size(), 3u);
  EXPECT_EQ(files.back(), "beach.jpg");
  // The fake refers to local variables of this test, so it has to go before they do.
  Http::SetFake({});
  std::filesystem::remove_all(folder);
}

struct Unpacker : Component {
  FIELDS(Unpacker)
  std::string result;
  Routine CRWork() {
    std::string more(50, 'x');
    // Dropping the first 5 of 50 characters leaves the 45 that the test expects.
    result = co_await OnWorker([](const std::string& more, int from) { return more.substr(size_t(from)); }, more, 5);
    try {
      // The exception is thrown on another thread and must come out of the co_await, where the
      // routine can catch it.
      co_await OnWorker([] { throw std::runtime_error("on a worker"); });
    } catch (const std::runtime_error& error) {
      result += error.what();
    }
  }
};
FIELDS_OF(Unpacker)

TEST(Worker, GivesItsResultOrErrorToWhoWaits) {
  Object* object = Object::Create("Unpacker");
  auto* unpacker = object->Add<Unpacker>();
  RoutineHandle routine = unpacker->StartRoutine(unpacker->CRWork());
  FramesUntil([&] { return !routine.Running(); });
  EXPECT_EQ(unpacker->result, std::string(45, 'x').append("on a worker"));
  unpacker->StartRoutine(unpacker->CRWork());
  DestroyNow(object);  // the result is dropped
  Engine::Frame(0.1f);
}
