import QtQuick

// The letters of every field of one line. Breaks and tabs in what is pasted don't come in, and blanks around the words go
// as soon as they have been written.
TextInput {
  id: line
  property bool isTidying: false
  signal added()                // and not yet told
  signal typed(string text)     // but not letters that the input method still turns into others
  verticalAlignment: TextInput.AlignVCenter
  color: Theme.ink
  selectionColor: Theme.brightSkyBlue
  selectByMouse: true
  clip: true
  onTextEdited: {
    if (isTidying) return
    isTidying = true
    straighten()
    added()
    isTidying = false
    if (!inputMethodComposing) typed(text)
  }

  function straighten() {
    let from = text.search(/[\t\n\r]/), to = cursorPosition
    if (from < 0 || from >= to) return
    let words = text.slice(from, to).replace(/[\t\n\r]+/g, "")
    remove(from, to)
    insert(from, words)
    cursorPosition = from + words.length
  }
  function trim() {
    let words = text.trim(), from = text.indexOf(words)
    if (words === text || readOnly) return
    remove(from + words.length, length)
    remove(0, from)
  }
}
