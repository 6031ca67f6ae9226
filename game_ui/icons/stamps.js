.pragma library

// The check marks that have been stamped already: each happens once, also when its icon scrolls away and comes back.
const done = new Set();

function isNew(stamp) {
  if (!stamp || done.has(stamp)) return false;
  done.add(stamp);
  return true;
}
