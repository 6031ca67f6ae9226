/*
 * Declares the registration steps that RegisterCurrency runs one after another.
 */
#pragma once

class Scope;

void RegisterConsumption(Scope& root);
void RegisterCoreExchange(Scope& root);
void RegisterGemDetails(Scope& root);
