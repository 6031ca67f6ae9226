/*
 * Declares the functions that register the simulation and sub content pages.
 */
#pragma once

class Scope;
void RegisterSimulationStages(Scope& root);
void RegisterSubContent(Scope& root);
