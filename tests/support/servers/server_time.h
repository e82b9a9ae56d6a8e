// The race server says what time it is. From then on its clock runs, in real time.
#pragma once

#include "debug/signed_answer.h"
#include "net/server_synchronised_time.h"
#include "platform/ios_events.h"
#include "support/test_game.h"

inline void HearServerTime(TestGame& game, DateTime utc) {
  WebRequest::Transport = [utc](WebRequest& request) {
    AnswerSigned(request, Format(R"({{"utc":{0}}})", utc.UnixSeconds()), eSigningType::Server_ZIZ);
  };
  iOSEvents::PauseApp();  // it forgets the time
  iOSEvents::ResumeApp();
  EXPECT_TRUE(game.StepUntil([] { return ServerSynchronisedTime::Instance().ServerTimeValid(); }));
}
