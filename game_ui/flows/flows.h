#pragma once

class Scope;

/// What opens windows of several features: rewards, and what the server tells by itself.
void RegisterFlows(Scope& root);
