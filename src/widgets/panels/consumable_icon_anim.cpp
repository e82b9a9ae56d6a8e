/*
 * Sets four icons to frame 1 or 0 of one animation, by whether the racer's value for that
 * consumable is other than 0. For a remote racer, two switches in MultiplayerUtils can override
 * those values.
 */
#include "widgets/panels/consumable_icon_anim.h"

#include "engine/kit/sprite.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_info.h"

COMPONENT(ConsumableIconAnim)

void ConsumableIconAnim::SetToPlayerInfo(const PlayerInfo& racer, bool isRemote) {
  const auto show = [&](Sprite* icon, eCarConsumables type, int hired) {
    bool isThere = hired != 0;
    if (isRemote && MultiplayerUtils::FakeAComsumableActive)
      isThere = type == MultiplayerUtils::FakeComsumable;
    // Comes after the other switch, so it wins when both are on.
    if (isRemote && MultiplayerUtils::FakeNoComsumablesActive) isThere = false;
    icon->ShowFrame(isThere ? 1 : 0, AnimationName);
  };
  show(Engine, eCarConsumables::EngineTune, racer.ConsumableEngine);
  show(PRAgent, eCarConsumables::PRAgent, racer.ConsumablePRAgent);
  show(Nitrous, eCarConsumables::Nitrous, racer.ConsumableN2O);
  show(Tyre, eCarConsumables::Tyre, racer.ConsumableTyre);
}
