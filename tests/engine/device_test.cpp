#include "engine/device.h"

#include <gmock/gmock.h>

TEST(DeviceTest, OnlyPagesOfTheWebAreOpened) {
  std::vector<std::string> opened;
  Device::SetBrowser([&](const std::string& address) {
    opened.push_back(address);
    return true;
  });
  for (auto* address :
       {"file:///etc/passwd", "javascript:alert(1)", "steam://run/1", "/usr/bin/id", "", "https://a b"}) {
    EXPECT_FALSE(Device::OpenPage(address)) << address;
  }
  EXPECT_TRUE(Device::OpenPage("https://example.com/help?topic=1#top"));
  EXPECT_TRUE(Device::OpenPage("HTTP://example.com/お知らせ"));
  Device::SetBrowser({});
  EXPECT_THAT(opened, testing::ElementsAre("https://example.com/help?topic=1#top",
                                           "http://example.com/%E3%81%8A%E7%9F%A5%E3%82%89%E3%81%9B"));
}
