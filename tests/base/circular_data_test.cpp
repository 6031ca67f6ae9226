/*
 * Checks that steps past either end of a ring go on at the other, by key and by position.
 */
#include "base/circular_data.h"

#include <gtest/gtest.h>

TEST(CircularData, GoesOnAtTheOtherEnd) {
  CircularData<int, int> ring({10, 20, 30}, [](int value) { return value; });
  EXPECT_EQ(ring.GetNext(10), 20);
  EXPECT_EQ(ring.GetNext(30), 10);
  EXPECT_EQ(ring.GetPrevious(10), 30);
  EXPECT_THROW(ring.Get(40), std::out_of_range);
  // Both values get the key 0, and duplicate keys are refused.
  EXPECT_THROW((CircularData<int, int>({1, 2}, [](int) { return 0; })), std::invalid_argument);
}

TEST(CircularData, ANeighbourIsFoundInEitherDirection) {
  const std::vector<int> ring{10, 20, 30};
  EXPECT_EQ(*Neighbour(ring, 30, 1), 10);
  EXPECT_EQ(*Neighbour(ring, 10, -1), 30);
  // 1 - 7 is -6, which wraps to position 0.
  EXPECT_EQ(*Neighbour(ring, 20, -7), 10);
  EXPECT_EQ(Neighbour(ring, 40, 1), nullptr);
}
