// What there is to see while one scene gives way to the next.
CloudySky {
  LoadingSign {}
}
