// The sky over the school, which stands for all that is still on its way.
Sky {
  Clouds { y: parent.height * 0.8; side: 420; tone: Theme.farCloud }
  Clouds { y: parent.height * 0.9; side: 300 }
}
