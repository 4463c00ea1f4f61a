import { afterEach, expect, test } from "vitest";
import { testDevice } from "../../platform/device/index.node";
import { isFlagEnabled } from "./devFlags";

afterEach(() => testDevice.set({}));

test("internal builds have flags of their own", () => {
  const read = () => [isFlagEnabled("GRAPHQL_SKIP_QUEUE"), isFlagEnabled("TEXT_TO_SPEECH")];
  expect(read()).toEqual([false, true]);
  testDevice.set({ bundleId: "app.kevra.internal" });
  expect(read()).toEqual([true, true]);
  expect(() => isFlagEnabled("NOTHING" as never)).toThrow("Dev flag 'NOTHING' does not exist.");
});
