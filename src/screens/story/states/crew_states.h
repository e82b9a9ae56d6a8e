// The words in which the scripts of the crews' story are written: those that leave the strip where it is. Crews and
// members count from 0, times are in seconds, and texts are in the player's language.
#pragma once

#include "screens/story/states/base_crew_state.h"

class ConsumableItemBox;

// ---- Speech. The pane opens to that side of whoever speaks, and stays until it is faded out.
enum class SpeechButton { None, Wait };
CrewState CrewStateTalk(Portrait speaker, BaseCrewState::eSide side, std::string text,
                        SpeechButton button = SpeechButton::Wait, Portrait aboveButton = nullptr);
CrewState CrewStateAgentTalk(std::string text, Portrait aboveButton = nullptr);
CrewState CrewStateBossTalk(int crew, std::string text);  // from the right edge, without waiting
CrewState CrewStateMemberTalk(int crew, int member,
                              std::string text);  // the same, from his card at the left edge

enum class Fade { Words, Everything };
CrewState CrewStateTalkFadeOut(Portrait speaker, Fade what = Fade::Words);
CrewState CrewStateAgentTalkFadeOut(Fade what = Fade::Words);
CrewState CrewStateBossTalkFadeOut(int crew, Fade what = Fade::Words);
CrewState CrewStateTalkFadeIn(Portrait portrait, Portrait inPlaceOf);

// ---- Portraits, badges and the introduction's line
CrewState CrewStateFadeInLeader(Portrait portrait, BaseCrewState::eSide side);
CrewState CrewStateAgentFadeOut();
CrewState CrewStateFadeOutIntroText(int crew, float time);
CrewState CrewStateLogoFadeIn(int crew, float delay = 0.5f);
CrewState CrewStateLogoFadeOut(int crew);

// ---- Marks of defeat
CrewState CrewStateMarkMemberAsDefeated(int crew, int member);
CrewState CrewStateLeaderStrike(int crew, int strike, bool skipAnim);
CrewState CrewStateLeaderDefeated(Portrait leader);
CrewState CrewStateLeaderGrayOut(Portrait leader);
CrewState CrewStateLeaderCrossGrayOut(Portrait leader);  // after CrewStateLeaderDefeated
CrewState CrewStateSwapLeaderGraphic(Portrait portrait, std::string picture);  // in a camera's flash

// ---- Pictures
CrewState CrewStateShowStoryGraphic(std::string picture);
CrewState CrewStateStoryGraphicFadeOut();
CrewState CrewStateFakeBackdrop(Asset<Texture> picture, bool tiled);  // over the crews' places
CrewState CrewStateFakeBackdrop();                                    // and away again
CrewState CrewStateConsumableFadeOut(Ref<ConsumableItemBox> card);

// ---- Done at once
CrewState CrewStateAllInvisible();
CrewState CrewStateSetOffset(float offset, bool updateBackdrop);
CrewState CrewStateSetDepth(Ref<Sprite> sprite, float depth);
CrewState CrewStateShowRaceButton(int crew);  // below its leader, who is loaded
CrewState CrewStateShowNextButton(int crew);
CrewState CrewStateDestroy(Ref<Component> component);  // with its object

// ---- Waiting and leaving
CrewState CrewStateDelay(float time);
CrewState CrewStateDismissScreen();  // to the story's end
CrewState CrewStateTierUnlocked();
