// What there is to see while one scene gives way to the next. Its sign stands where that of the next scene goes on.
CloudySky {
  LoadingSign { isOverPage: true }
}
