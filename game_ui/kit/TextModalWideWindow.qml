import QtQuick

// Long texts have a taller sheet.
TextModalWindow { size: (vm.Body ?? "").split("\n").length > 6 ? ModalWindow.Medium : ModalWindow.SmallWide }
