#include <gtest/gtest.h>

#include <future>

#include "engine/pictures/Pages.h"
#include "engine/routines/Worker.h"
#include "engine/screen/Device.h"

// Only the main thread has the driver, where a texture's last moment belongs.
TEST(Pages, AreNeverLeftToAWorker) {
  ASSERT_TRUE(Device::OpenHidden());
  std::promise<void> end;
  std::shared_future<void> ended = end.get_future().share();
  for (int i = 0; i < 2; i++) Worker::Run([ended] { ended.wait(); });  // all of them are busy
  Res<Texture> page = Pages::FromBlocks("page.byte", std::string(16, '\0'), 8, 8);
  Pages::Fetch(page);
  page->Use();  // drawn before one of them comes to it
  std::weak_ptr<Texture> left = page.Shared();
  page = nullptr;
  EXPECT_TRUE(left.expired());
  end.set_value();
  Worker::Finish();
}
