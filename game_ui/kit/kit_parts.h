#pragma once

class Scope;

// The files of the kit register their own.
void RegisterTextModals(Scope& root);
void RegisterTransitions();
void RegisterNotices();
