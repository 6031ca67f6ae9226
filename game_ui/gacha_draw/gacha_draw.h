#pragma once

class Scope;

/// The window that introduces students who came in another way than by a draw: `OpenGachaBioPerformanceWindow`.
void RegisterGachaDraw(Scope& root);
