#pragma once

class Scope;

void RegisterVoiceSetting(Scope& root);
