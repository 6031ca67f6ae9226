import QtQuick

TextModalWindow { size: ModalWindow.SmallWide }
