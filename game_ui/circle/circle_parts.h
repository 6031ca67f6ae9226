#pragma once

class Scope;

// The other pages and windows of this folder.
void RegisterCircleWindows(Scope& root);
void RegisterCircleSupport(Scope& root);
void RegisterCircleMembers(Scope& root);
void RegisterCircleManagement(Scope& root);
