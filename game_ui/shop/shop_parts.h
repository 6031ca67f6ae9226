#pragma once

class Scope;

// Each file with windows of its own makes them known.
void RegisterShopCounter(Scope& root);
void RegisterShopTop(Scope& root);
void RegisterShopSubscriptions(Scope& root);
void RegisterShopMemory(Scope& root);
void RegisterShopFlashSale(Scope& root);
