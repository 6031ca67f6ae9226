/*
 * Tells the record system how large a TutorialMessageEvent is and how to construct and destroy one
 * in given memory.
 */
#include "battle/core/tutorial_message.h"

#include "api/records/type.h"

constinit const records::Type TutorialMessageEvent::record{
    .name = "TutorialMessageEvent",
    .size = sizeof(TutorialMessageEvent),
    .construct = [](void* at) { new (at) TutorialMessageEvent; },
    .destroy = [](void* at) { static_cast<TutorialMessageEvent*>(at)->~TutorialMessageEvent(); },
    .member = records::Union::event};
