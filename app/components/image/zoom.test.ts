import { expect, test } from "vitest";
import { follow, getWhole } from "./zoom";

const frame = { width: 400, height: 300 };
const at = (x: number, y: number) => ({ x, y });
const WHOLE = getWhole(frame);

test("two fingers make a picture larger around the place between them", () => {
  const zoom = follow(WHOLE, frame, [at(100, 100), at(200, 100)], [at(50, 100), at(250, 100)]);
  expect(zoom).toEqual({ scale: 2, x: -150, y: -100 });
  expect(follow(zoom, frame, [at(50, 100), at(250, 100)], [at(100, 100), at(200, 100)])).toEqual(WHOLE);
});

test("a picture never leaves its frame", () => {
  const zoom = { scale: 2, x: -150, y: -100 };
  expect(follow(zoom, frame, [at(0, 0)], [at(900, 30)])).toEqual({ scale: 2, x: 0, y: -70 });
  expect(follow(zoom, frame, [at(900, 900)], [at(0, 0)])).toEqual({ scale: 2, x: -400, y: -300 });
  expect(follow(WHOLE, frame, [at(0, 0)], [at(90, 90)])).toEqual(WHOLE);
});

test("a finger that comes or goes moves nothing", () => {
  expect(follow(WHOLE, frame, [at(0, 0)], [at(0, 0), at(90, 90)])).toBe(WHOLE);
});

test("a picture that is wider than its frame can be moved to both ends", () => {
  const wide = { width: 1, height: 1, picture: { width: 1.5, height: 1 } };
  expect(getWhole(wide)).toEqual({ scale: 1, x: -0.25, y: 0 });
  expect(follow(getWhole(wide), wide, [at(0, 0)], [at(2, 2)])).toEqual({ scale: 1, x: 0, y: 0 });
  expect(follow(getWhole(wide), wide, [at(0, 0)], [at(-2, -2)])).toEqual({ scale: 1, x: -0.5, y: 0 });
});
