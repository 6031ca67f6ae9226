/*
 * Lets the news window's registration include the pop-up, whose controller stays private.
 */
#pragma once

class Scope;

void RegisterNewsPop(Scope& root);
