#pragma once

/// Loads what plays videos on another thread: a tenth of a second that the first one needn't take then.
void LoadVideoPlayer();
