// A page of cards, two in a row, which scroll away under the band with its title.
#pragma once

#include "ui/stack/vexa_carousel_screen.h"

class CardPageScreen : public VexaCarouselScreen {
 protected:
  virtual void AddCards() = 0;
  SceneObject* AddCard(const Asset<Template>& look);  // in the next free place

 private:
  void PopulateItemLists() override;

  Ref<SceneObject> mRow;  // while one of its two places is free
};
