// Ties the tyre smoke to the driven wheels of the race's cars. A device that draws plainly races without.
#pragma once

namespace RaceTyreSmoke {

void SetUp();  // for cars that stand on the line
void Step();
void Dispose();

}  // namespace RaceTyreSmoke
