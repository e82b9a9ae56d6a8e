// A car that the player wins piece by piece, with prize cards.
#pragma once

#include <string>
#include <vector>

#include "engine/base/lists.h"
#include "engine/base/reflect.h"

struct MultiplayerCarPrize {
  std::string CarDBKey;
  std::vector<int> PiecesWon;  // their numbers, from 0, each once
  int NumPiecesTotal = 10;
  int PiecesAwarded = 0;  // not yet shown on the prize screens; not stored

  int NumPiecesWon() const { return static_cast<int>(PiecesWon.size()); }
  bool IsFullyWon() const { return NumPiecesWon() == NumPiecesTotal; }
  bool IsPartiallyWon() const { return NumPiecesWon() > 0 && NumPiecesWon() < NumPiecesTotal; }
  bool HasPiece(int piece) const { return IsAmong(piece, PiecesWon); }
  void AddPiece(int piece) {
    if (!HasPiece(piece)) PiecesWon.push_back(piece);
  }
  int NextPiece() const {
    int piece = 0;
    while (HasPiece(piece)) piece++;
    return piece;
  }

  void VisitFields(FieldVisitor& fields) {
    fields("wodb", CarDBKey)("ppwo", PiecesWon)("npto", NumPiecesTotal);
  }
};
