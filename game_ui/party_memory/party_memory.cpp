/*
 * Registers the views for memory detail and memory organization together.
 */
#include "game_ui/party_memory/party_memory.h"

#include "game_ui/party_memory/party_memory_parts.h"

void RegisterPartyMemory(Scope& root) {
  RegisterMemoryDetail(root);
  RegisterMemoryOrganization(root);
}
