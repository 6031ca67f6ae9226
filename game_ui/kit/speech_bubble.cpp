/*
 * Hands the arguments to the template's properties; empty ones, as `Hide` passes, leave no text,
 * direction 4, width 456 and the position untouched.
 */
#include "game_ui/kit/speech_bubble.h"

void SpeechBubble::Apply(const Args& args) const {
  constexpr int WithoutDirection = 4;
  constexpr double DefaultMaxTextLength = 456;
  Set("direction", args.Direction ? static_cast<int>(*args.Direction) : WithoutDirection);
  Set("maximumWidth", args.MaxTextWidth.value_or(DefaultMaxTextLength));
  if (args.Position) Call("stand", {args.Position->X, args.Position->Y});
  Set("text", "");  // the same words again begin anew
  Set("text", args.Text);
}
