/*
 * Draws single controls outside the sandbox and checks what they show and which value they store.
 * `draw` keeps the value in a small component, as the sandbox would, so that each edit comes back
 * to the control as its new value.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import { type Control as ControlRecord, ControlType } from "../core/controls";
import { Control } from "./Control";

type Declared = Omit<ControlRecord, "id" | "label">;

/** Draws a control, and gives a function for the value that it has stored last. */
const draw = (control: Declared) => {
  let stored = control.value;
  const Edited = () => {
    const [value, setValue] = useState(control.value);
    // Noted at each drawing, so `getStored` gives the value that the control was last drawn with.
    stored = value;
    return <Control {...control} label="Kind" value={value} onChange={setValue} />;
  };
  const { place } = drawScreen(<Edited />);
  return { place, getStored: () => stored };
};

const button = (name: string) => page.getByRole("button", { name, exact: true });

test("of several choices each press adds one at the end, or takes it away", async () => {
  const options = [
    { label: "None", value: 0 },
    { label: "Empty", value: "" },
    { label: "Full", value: "full" },
  ];
  // The press on "None" takes away both zeros and leaves "full"; the one on "Empty" then adds ""
  // behind it. 0 and "" are real choices here, though both count as false.
  const { getStored } = draw({ type: ControlType.MultiSelect, value: [0, "full", 0], options });
  await expect.element(button("None")).toHaveAttribute("aria-pressed", "true");
  await button("None").click();
  await button("Empty").click();
  expect(getStored()).toEqual(["full", ""]);
});

test("colours are chosen by how they look, all of one value together", async () => {
  const options = [
    { label: "Sky", value: "#0078C8" },
    { label: "Sea", value: "#0078C8" },
    { label: "Warning", value: "warning", displayColor: "#FFCD00" },
  ];
  const { place, getStored } = draw({ type: ControlType.Color, value: "#0078C8", options });
  // "Sky" and "Sea" share a value, so there are two ticks at first. After "Warning" the text must
  // match a single tick.
  await expect.element(page.getByText("✓").nth(1)).toBeVisible();
  await button("Warning").click();
  await expect.element(page.getByText("✓")).toBeVisible();
  expect(getStored()).toBe("warning");
  expect(await findFlaws(place)).toEqual([]);
});

// The note's text is white on the colour of each level, so each colour is checked.
test.each(["info", "success", "warning", "error"])("a note of the level %j can be read", async (level) => {
  const { place } = draw({ type: ControlType.Info, value: { level } });
  await expect.element(page.getByText("Kind")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
});

test("a kind that nobody knows shows nothing, and a choice without options its label", async () => {
  const { place } = draw({ type: "unknown" as ControlType, value: "" });
  // Waits for the drawing first, as an empty page would also have no text.
  await expect.poll(() => place.childElementCount).toBe(1);
  expect(place.textContent).toBe("");
  draw({ type: ControlType.Select, value: "" });
  await expect.element(page.getByText("Kind")).toBeVisible();
});
