// What there is to see while one scene gives way to the next: the sky over the school.
Sky {
  Clouds { y: parent.height * 0.8; side: 420; tone: Theme.triumph.far }
  Clouds { y: parent.height * 0.9; side: 300 }
  LoadingSign {}
}
