// All looks of popups beside each other, for those who write some: ./play --show KitPopUps.
#include <algorithm>

#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "ui/cameras/gui_camera.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"

class PopUpSheet : public Component {
 private:
  void OnStart() override {
    Screen::Resized.Add(this, &PopUpSheet::FitToScreen);
    FitToScreen();
    for (size_t i = 0; i < PopUps.size(); ++i) Show(PopUps[i], static_cast<int>(i));
  }

  void FitToScreen() {
    constexpr float kWidth = 6.4f;
    Page->SetLocalScale(std::min(1.0f, GUICamera::ScreenWorldWidth() / kWidth));
  }

  void Show(const std::string& name, int place) {
    auto* cell = new SceneObject(name, Page);
    cell->SetLocalPosition(static_cast<float>(place % Columns - 1) * Distance.x,
                           1.2f - static_cast<float>(place / Columns) * Distance.y, 0);
    cell->SetLocalScale(Scale);
    const auto popUp = std::make_shared<PopUp>(PopUp::Named(name));
    popUp->SocialAction = PopUpButtonAction([] {});  // so that the look for sharing shows its button
    if (PopUpDialogue* dialogue = PopUpManager::Build(popUp, cell)) {
      dialogue->DisableBackground();
      dialogue->DisableOutsideClickArea();
    }
  }

  Ref<SceneObject> Page;
  std::vector<std::string> PopUps;  // in rows of three
  int Columns = 3;
  Vector2 Distance{2.1f, 1.2f};
  float Scale = 0.43f;

  FIELDS(Component, Page, PopUps, Columns, Distance, Scale)
};
COMPONENT(PopUpSheet)
