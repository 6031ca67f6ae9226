#pragma once

class Scope;

/// Makes the windows and long-lived parts that all screens use known to the game.
void RegisterKit(Scope& root);
/// The part of it that needs no services: figures and effects in templates.
void RegisterAssetViews();
