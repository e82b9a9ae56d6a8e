#include "engine/base/http.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/base/background.h"
#include "engine/base/text.h"

namespace {

// Answers one request with a fixed text, and keeps what it was asked.
class OneAnswer {
 public:
  explicit OneAnswer(std::string answer) : mSocket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(mSocket, reinterpret_cast<sockaddr*>(&address), size);
    listen(mSocket, 1);
    getsockname(mSocket, reinterpret_cast<sockaddr*>(&address), &size);
    mUrl = Format("http://127.0.0.1:{0}/x", int{ntohs(address.sin_port)});
    mThread = std::thread([this, answer = std::move(answer)] {
      const int client = accept(mSocket, nullptr, nullptr);
      char part[4096];
      const ssize_t length = read(client, part, sizeof part);
      Asked.assign(part, static_cast<size_t>(std::max<ssize_t>(length, 0)));
      if (write(client, answer.data(), answer.size()) < 0) Asked.clear();
      close(client);
    });
  }
  ~OneAnswer() {
    if (mThread.joinable()) mThread.join();
    close(mSocket);
  }

  const std::string& Url() const { return mUrl; }
  void Finish() { mThread.join(); }
  std::string Asked;

 private:
  int mSocket;
  std::string mUrl;
  std::thread mThread;
};

TEST(Http, IsPolledUntilTheServerHasAnswered) {
  OneAnswer server(
      "HTTP/1.1 404 Not Found\r\nSet-Cookie: a=1\r\nContent-Length: 4\r\nConnection: close\r\n\r\ngone");
  const HttpRequest request({.Url = server.Url(), .Headers = {"X-Car: 7"}, .Body = "b=2", .PostsBody = true});
  while (!request.IsDone()) std::this_thread::yield();
  server.Finish();
  EXPECT_EQ(request.Error(), "");
  EXPECT_EQ(request.Status(), 404);
  EXPECT_EQ(request.Content(), "gone");
  EXPECT_EQ(request.Header("set-cookie"), "a=1");
  EXPECT_THAT(server.Asked, testing::StartsWith("POST /x HTTP"));
  EXPECT_THAT(server.Asked, testing::HasSubstr("X-Car: 7\r\n"));
  EXPECT_THAT(server.Asked, testing::EndsWith("b=2"));
}

TEST(Http, OnlyReachesWebServers) {
  DoBackgroundWorkAtOnce(true);
  for (const char* url : {"file:///etc/hostname", "http://127.0.0.1:1/", ""}) {
    const HttpRequest request{std::string(url)};
    ASSERT_TRUE(request.IsDone());
    EXPECT_NE(request.Error(), "") << url;
    EXPECT_EQ(request.Status(), 0);
    EXPECT_EQ(request.Content(), "");
  }
}

TEST(Background, WorksBesideAndHandsOverResultsAndErrors) {
  std::vector<Background<int>> work;
  for (int i = 0; i < 100; ++i) work.emplace_back([i] { return i * i; });
  const Background<int> failing([]() -> int { throw std::runtime_error("lost"); });
  for (int i = 0; i < 100; ++i) {
    while (!work[static_cast<size_t>(i)].IsDone()) std::this_thread::yield();
    EXPECT_EQ(work[static_cast<size_t>(i)].Result(), i * i);
  }
  while (!failing.IsDone()) std::this_thread::yield();
  EXPECT_THROW(failing.Result(), std::runtime_error);
  EXPECT_FALSE(Background<int>().IsDone());
}

}  // namespace
