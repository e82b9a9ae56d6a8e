/*
 * Counts down while polling is allowed, sends a ziz_status call when the time is up and passes the
 * standings in the reply to SeasonServerDatabase. The timer drives it all: once OnFrame has let it
 * run out, nothing more is sent until HandleStatusResult or ForcePollServer sets it again. A
 * login, a failed login and the app becoming active each force a poll.
 */
#include "online/network_status_manager.h"

#include "engine/base/at_start.h"
#include "engine/object/time.h"
#include "net/user_manager.h"
#include "net/web_request_queue_ziz.h"
#include "online/multiplayer_utils.h"
#include "online/seasons/season_server_database.h"
#include "online/ziz_results.h"
#include "platform/ios_events.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(NetworkStatusManager)

static constexpr const char* kCall = "ziz_status";

AT_START {
  UserManager::LoginAnswered.Add(+[](const JsonDict& reply) {
    if (!MultiplayerUtils::DisableMultiplayer)
      NetworkStatusManager::PollFrequency =
          static_cast<float>(UserManager::Number(reply, "ziz_status_poll_freq"));
  });
}

void NetworkStatusManager::OnCreate() {
  ResetPollTimer();
  for (Event<>* event : {&UserManager::LoggedInEvent, &UserManager::LoginFailedEvent,
                         &iOSEvents::ApplicationDidBecomeActiveEvent})
    event->Add(this, &NetworkStatusManager::ForcePollServer);
}

// The timer is set to 1 and not to 0, since OnFrame takes 0 for stopped. Calls that are still
// queued are taken out first, because ShouldPoll is false while one is there.
void NetworkStatusManager::ForcePollServer() {
  if (WebRequestQueueZIZ::IfThere()) WebRequestQueueZIZ::Instance().RemoveItems(kCall, true);
  mPollTimer = 1;
}

bool NetworkStatusManager::WaitingForWebRequests() {
  return WebRequestQueueZIZ::IfThere() && WebRequestQueueZIZ::Instance().IsQueued(kCall);
}

bool NetworkStatusManager::ShouldPoll() {
  if (!SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return false;
  const Account* account = UserManager::CurrentAccount();
  return account && !account->MPToken.empty() && !account->IsBanned && UserManager::Instance().loggedIn &&
         !WaitingForWebRequests() && !PopUpManager::Instance()->isShowingPopUp();
}

void NetworkStatusManager::OnFrame() {
  // The countdown stands still while ShouldPoll is false: 20 seconds left on leaving the frontend
  // are still 20 on coming back.
  if (mPollTimer <= 0 || !ShouldPoll()) return;
  mPollTimer -= Time::Delta();
  if (mPollTimer > 0) return;
  RaceServer::Call(kCall, RaceServer::Credentials(), {this, &NetworkStatusManager::HandleStatusResult});
}

void NetworkStatusManager::HandleStatusResult(const ServerReply& reply) {
  if (reply.Result == ServerReply::Outcome::OtherUser) return;  // the login of the new one asks again
  if (reply) {
    ZizStatusResult result = ZizStatusResult::FromReply(reply, RaceServer::CurrentUserID());
    SeasonServerDatabase::SetLeaderboardStandings(std::move(result.LeaderboardStandings),
                                                  std::move(result.LeaderboardStatus));
  }
  // Failed calls get here too; otherwise one failure would end the polling.
  ResetPollTimer();
}
