// A web server on this machine that answers one request with a fixed text, and keeps what it was asked. It hangs
// up on all others.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <semaphore>
#include <string>
#include <thread>

#include "engine/base/text.h"

// Url can be used as soon as the constructor returns, since the socket listens by then. Asked
// belongs to the thread until Finish returns.
class OneAnswer {
 public:
  explicit OneAnswer(std::string answer) : mSocket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(mSocket, reinterpret_cast<sockaddr*>(&address), size);
    listen(mSocket, 1);
    // No port was set, so the system picked a free one, which is read back here.
    getsockname(mSocket, reinterpret_cast<sockaddr*>(&address), &size);
    mUrl = Format("http://127.0.0.1:{0}/x", int{ntohs(address.sin_port)});
    mThread = std::thread([this, answer = std::move(answer)] {
      const int client = accept(mSocket, nullptr, nullptr);
      char part[4096];
      // One read, so a request beyond 4096 bytes is cut short.
      const ssize_t length = read(client, part, sizeof part);
      Asked.assign(part, static_cast<size_t>(std::max<ssize_t>(length, 0)));
      if (write(client, answer.data(), answer.size()) < 0) Asked.clear();
      close(client);
      mHasAnswered.release();
      for (int other; (other = accept(mSocket, nullptr, nullptr)) >= 0;) close(other);
    });
  }
  ~OneAnswer() {
    // Makes a waiting accept fail, which ends the thread even if nobody ever called. The socket is
    // closed only after the join, while no one uses it.
    shutdown(mSocket, SHUT_RDWR);
    mThread.join();
    close(mSocket);
  }

  const std::string& Url() const { return mUrl; }
  // Call it once: there is a single release, so a second call would wait forever.
  void Finish() { mHasAnswered.acquire(); }
  std::string Asked;

 private:
  int mSocket;
  std::string mUrl;
  std::binary_semaphore mHasAnswered{0};
  std::thread mThread;
};
