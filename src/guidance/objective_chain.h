// The forty objectives of the career, as a table: what each is called in the profile, how the profile shows that it
// is done, what the map says meanwhile, which pin it brings, and what it does on the screens.
#pragma once

#include <functional>
#include <span>
#include <string>

#include "core/question.h"
#include "handover/guidance.h"

class Objective;
class SceneObject;

// What the profile can tell. An objective of which it can tell something is a milestone.
ENUM(eObjectiveState, Complete, NotComplete, Unknown, Disabled)

enum class ObjectivePin {
  None,
  Regulation,
  Crew,
  Ladder,
  Mechanic,
  Daily,
  Restriction,
  CarSpecific,
  Manufacturer
};

struct ObjectiveRule {
  ObjectiveEnum Number;
  int UID;  // stored in profiles
  std::function<eObjectiveState()> CompletionState;
  std::function<std::string()> Line;  // a text id, or empty
  std::function<Objective*(SceneObject&)> Make;
  ObjectivePin Pin = ObjectivePin::None;  // on every tier's map, from this objective on

  // ---- Of the active player
  bool IsRecorded() const;
  bool ShouldForceCompletion() const;  // who has won the second crew race needs no more introductions
  eObjectiveState MasterCompletionState() const;
};

namespace ObjectiveChain {

// The crew races of the first tier that objectives wait for
constexpr int kFirstCrewRace = 534, kSecondCrewRace = 535, kThirdCrewRace = 536;

QUESTION(Rules, std::span<const ObjectiveRule>());  // in their order; the objectives answer it
const ObjectiveRule& Of(ObjectiveEnum objective);

}  // namespace ObjectiveChain
