#pragma once

class Scope;

void RegisterConsumption(Scope& root);
void RegisterGemDetails(Scope& root);
