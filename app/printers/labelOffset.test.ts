/*
 * Checks the move by a correction of 4 in both directions, and that 17 stops at 15.
 */
import { expect, it } from "vitest";
import { getOffsetAfterFlip } from "./labelOffset";

it.each([
  [0, "Inverted", 4],
  [13, "Inverted", 15],
  [4, "Normal", 0],
  [-13, "Normal", -15],
] as const)("an offset of %i becomes another one when labels turn %s", (offset, orientation, moved) => {
  expect(getOffsetAfterFlip(offset, orientation, 4)).toBe(moved);
});
