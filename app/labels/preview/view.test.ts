/*
 * Checks the arithmetic behind the preview without drawing anything: the size of a label, its
 * scale in an area, and how buttons and fingers change a view. Views are plain values, so the
 * tests feed each result into the next call. Angles are in radians there and are compared here as
 * whole degrees.
 */
import { expect, test } from "vitest";
import { getLabelBox } from "./labelBox";
import {
  AT_REST,
  combine,
  followFingers,
  getLastNinetyDegPoint,
  getMinLabelScaleFactor,
  limit,
  rotateCounterClockwise,
  zoomIn,
  zoomOut,
} from "./view";

const AREA = { width: 800, height: 500 };
const repeat = <Value>(times: number, change: (value: Value) => Value, value: Value): Value =>
  times === 0 ? value : repeat(times - 1, change, change(value));
/**
 * A full turn can end as -0, which `toEqual` tells apart from 0, so `|| 0` makes them the same.
 */
const degrees = (radians: number) => Math.round((radians * 180) / Math.PI) || 0;
const radians = (angle: number) => (angle * Math.PI) / 180;

test("a label is as large as its paper, and one without a size is an inch wide", () => {
  expect(getLabelBox([{}, { size: { width: 2, height: 1 } }])).toMatchObject({ width: 320, height: 160 });
  expect(getLabelBox([{ size: { width: 2, height: null } }])).toMatchObject({ width: 320, height: 320 });
  expect(getLabelBox([{ printMargin: { top: 0, right: 0.1, bottom: 0.1, left: 0.1 } }])).toEqual({
    width: 160,
    height: 160,
    paddings: { paddingTop: 0, paddingRight: 16, paddingBottom: 16, paddingLeft: 16 },
  });
  expect(getLabelBox([]).paddings.paddingLeft).toBe(8);
});

test("labels are fitted side by side", () => {
  // The height would allow (500 - 160) / 160 = 2.125, but the width only (800 - 160) / 320 = 2,
  // and the smaller one counts.
  expect(getMinLabelScaleFactor(AREA.height, AREA.width, 160, 320, 160)).toBe(2);
  expect(getMinLabelScaleFactor(AREA.height, AREA.width, 160, 640, 160)).toBe(1);
});

test("what is too large is shown at the limit, and gets smaller once it is below", () => {
  const scales = [10, 12].map((times) => repeat(times, zoomIn, AT_REST));
  // These are 1.2 to the power of 10 and of 12, so the view itself grows past the limit of 8.
  expect(scales.map(({ scale }) => Number(scale.toFixed(2)))).toEqual([6.19, 8.92]);
  const [, large = AT_REST] = scales;
  expect(limit(large, AREA).scale).toBe(8);
  // Zooming out starts from the unlimited 8.92, and 8.92 × 0.8 is 7.13. From the 8 that was shown
  // it would be 6.4.
  expect(limit(zoomOut(large), AREA).scale).toBeCloseTo(7.13, 2);
  expect(limit({ ...AT_REST, scale: 0, pan: { x: 900, y: -900 } }, AREA)).toEqual({
    scale: 0.5,
    rotation: 0,
    pan: { x: 400, y: -250 },
  });
});

test("the button turns a label to the next quarter", () => {
  const turns = [1, 2, 3, 4].map((times) => repeat(times, rotateCounterClockwise, AT_REST).rotation);
  expect(turns.map(degrees)).toEqual([-90, -180, -270, 0]);
  // 100 - 90 is 10, which goes up to the quarter at 90. From -10 it is -100, which goes up to -90.
  for (const [from, to] of [
    [100, 90],
    [-10, -90],
  ] as const)
    expect(degrees(rotateCounterClockwise({ ...AT_REST, rotation: radians(from) }).rotation)).toBe(to);
  expect(getLastNinetyDegPoint(0)).toBe(0);
});

test("two fingers enlarge, turn and move at once; one does nothing", () => {
  const before = [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
  ];
  const after = [
    { x: 5, y: 5 },
    { x: 5, y: 25 },
  ];
  // The line between the fingers grows from 10 to 20 and turns from pointing right to pointing
  // down, while its middle moves from (5, 0) to (5, 15).
  const gesture = followFingers(before, after);
  expect(gesture).toMatchObject({ scale: 2, pan: { x: 0, y: 15 } });
  expect(degrees(gesture.rotation)).toBe(90);
  expect(combine(gesture, gesture)).toMatchObject({ scale: 4, pan: { x: 0, y: 30 } });
  expect(followFingers(before.slice(1), after)).toBe(AT_REST);
});
