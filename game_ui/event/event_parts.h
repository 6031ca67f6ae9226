#pragma once

class Scope;

void RegisterChallengeEvent(Scope& root);
void RegisterStoryEvent(Scope& root);
