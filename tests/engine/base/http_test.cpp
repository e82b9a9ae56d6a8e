/*
 * Sends requests to a small server that gives one prepared answer, and checks what HttpRequest
 * makes of it. Work either runs beside and is polled, or at once, so that the constructor returns
 * with the request done.
 */
#include "engine/base/http.h"

#include <gmock/gmock.h>

#include "engine/base/background.h"
#include "one_answer.h"

namespace {

TEST(Http, IsPolledUntilTheServerHasAnswered) {
  OneAnswer server("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\nConnection: close\r\n\r\ngone");
  const HttpRequest request(server.Url(), 4);
  while (!request.IsDone()) std::this_thread::yield();
  server.Finish();
  EXPECT_EQ(request.Error(), "");
  // An answer such as 404 is no error; a Status of 0 stands for none that counts.
  EXPECT_EQ(request.Status(), 404);
  EXPECT_EQ(request.Content(), "gone");
  EXPECT_THAT(server.Asked, testing::StartsWith("GET /x HTTP"));
  EXPECT_EQ(EscapeForUrl("Ann & Bob"), "Ann%20%26%20Bob");
}

TEST(Http, TakesNothingLongerThanWasAskedFor) {
  DoBackgroundWorkAtOnce(true);
  // The first announces too much; the second tells no length and sends 11 bytes where 10 are
  // allowed.
  for (const char* answer : {"HTTP/1.1 200 OK\r\nContent-Length: 60000000\r\n\r\nto be continued",
                             "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nwithout end"}) {
    OneAnswer server(answer);
    const HttpRequest request(server.Url(), 10);
    EXPECT_NE(request.Error(), "") << answer;
    EXPECT_EQ(request.Status(), 0);
    EXPECT_EQ(request.Content(), "");
  }
}

TEST(Http, OnlyReachesWebServers) {
  DoBackgroundWorkAtOnce(true);
  // A redirection must not lead out of the web either.
  OneAnswer redirecting("HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n");
  for (const std::string& url : {std::string("file:///etc/hostname"), std::string("http://127.0.0.1:1/"),
                                 std::string(), redirecting.Url()}) {
    const HttpRequest request(url, 1000);
    ASSERT_TRUE(request.IsDone());
    EXPECT_NE(request.Error(), "") << url;
    EXPECT_EQ(request.Status(), 0);
    EXPECT_EQ(request.Content(), "");
  }
}

}  // namespace
