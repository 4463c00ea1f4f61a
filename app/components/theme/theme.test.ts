import { expect, test } from "vitest";
import {
  READABLE,
  formatColor,
  getContrast,
  getForegroundColor,
  getLuminance,
  unAbbreviateHex,
} from "./color";
import { dark, light } from "./palette";
import { darkTheme, lightTheme } from "./theme";

test.each([
  { name: "light", colors: lightTheme.colors },
  { name: "dark", colors: darkTheme.colors },
])("texts of the $name theme can be read on the background and on panels", ({ colors }) => {
  for (const role of ["text", "textMuted", "primary", "placeholder", "error"] as const)
    for (const behind of ["background", "surface"] as const)
      expect(getContrast(colors[role], colors[behind]), `${role} on ${behind}`).toBeGreaterThan(READABLE);
});

test("finds a readable text colour for every shade", () => {
  const colors = [...Object.values(light), ...Object.values(dark)];
  const shades = colors.filter(
    (color) => typeof color === "string" && /^#[\dA-F]{6}$/.test(color),
  ) as string[];
  expect(shades.length).toBeGreaterThan(200);
  for (const shade of shades)
    expect(getContrast(getForegroundColor(shade), shade), shade).toBeGreaterThanOrEqual(READABLE);
});

test("reads colours in their short form and as they are stored", () => {
  expect(unAbbreviateHex("#09F")).toBe("#0099FF");
  expect(getLuminance("#09F")).toBe(getLuminance("#0099FF"));
  expect([" 0078C8", "#0078C814", "09F", "", null, "blue"].map(formatColor)).toEqual([
    "#0078C8",
    "#0078C814",
    "#0099FF",
    undefined,
    undefined,
    undefined,
  ]);
});
