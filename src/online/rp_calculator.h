// What online races are worth in respect points. Halves are rounded to the even number.
#pragma once

struct NetworkReplayBatch;

namespace RPCalculator {

double CalculateRPDouble(float winRP, float tierMultiplier, float bonusMultiplier);
int CalculateRP(float winRP, float tierMultiplier, float bonusMultiplier);
// All of a bank while every race was won. After a loss or a tie, the share that the PR agent saves.
int CalculateRP(const NetworkReplayBatch& batch, bool includeBonus);
// The newest race decides both.
float BloggerMultiplier(const NetworkReplayBatch& batch);
float BonusMultiplier(const NetworkReplayBatch& batch);

}  // namespace RPCalculator
