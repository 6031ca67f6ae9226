import "../kit"

// How hard a boss is: `DifficultyTag { difficulty: row.DifficultType }`.
Tag {
  property string difficulty
  readonly property var look: ({
    Easy: ["good", "EASY"], Normal: ["primary", "NORMAL"], Hard: ["danger", "HARD"], SecondHalf: ["accent", "SPECIAL"]
  })[difficulty] ?? ["plain", ""]
  tone: look[0]
  text: look[1]
}
