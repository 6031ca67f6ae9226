#pragma once

#include "standin/routes.h"

// What the server does, by subject. Each adds its operations; a later one replaces a plain answer.

void AddPlainAnswers(Routes& routes);
void AddAccountAnswers(Routes& routes);

/// Everything that a new player begins with.
void BeginPlayer(Call& call);
