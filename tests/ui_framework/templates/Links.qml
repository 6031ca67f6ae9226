import QtQuick
import Game

Touch {
  width: 1920; height: 1080
  Label { objectName: "text"; x: 100; y: 100; size: 40; text: "<link=help>ここを読む</link>" }
  Touch { objectName: "elsewhere"; x: 900; y: 500; width: 100; height: 100 }
}
