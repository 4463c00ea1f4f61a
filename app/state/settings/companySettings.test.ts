/*
 * Checks that a usable PIN length is kept and others give the default, through reducer and
 * selector together.
 */
import { expect, test } from "vitest";
import { DEFAULT_PIN_LENGTH } from "../../core/constants";
import type { State } from "../../core/store/state";
import { type Settings, selectPinLength, setSettings, settingsReducer } from "./companySettings";

test.each([
  [6, 6],
  [null, DEFAULT_PIN_LENGTH],
  ["six", DEFAULT_PIN_LENGTH],
  [0, DEFAULT_PIN_LENGTH],
  [4.5, DEFAULT_PIN_LENGTH],
  [1e9, DEFAULT_PIN_LENGTH],
])("a PIN length of %s in the settings asks for %s digits", (pinLength, digits) => {
  // The reducer already drops "six" as a text; 0, 4.5 and 1e9 pass it and are refused by the
  // selector.
  const settings = settingsReducer(undefined, setSettings({ pinLength } as Partial<Settings>));
  expect(selectPinLength({ settings } as State)).toBe(digits);
});
