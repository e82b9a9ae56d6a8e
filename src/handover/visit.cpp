/*
 * Overwrites six handover records with default-made ones; a record added later needs its own line
 * here.
 */
#include "handover/visit.h"

#include "handover/dealer.h"
#include "handover/garage.h"
#include "handover/prizes.h"
#include "handover/results.h"
#include "handover/shop.h"
#include "handover/story.h"

void Handover::ForgetVisit() {
  Dealer = {};
  Garage = {};
  Prizes = {};
  Results = {};
  Shop = {};
  Story = {};
}
