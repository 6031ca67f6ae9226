#pragma once

class Scope;

// Each file with views makes them known.
void RegisterMemoryDetail(Scope& root);
void RegisterMemoryOrganization(Scope& root);
