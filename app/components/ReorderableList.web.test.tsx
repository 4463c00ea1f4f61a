/*
 * Runs the list in a real browser and checks the order of rows after a drag and after arrow keys,
 * and where the focus ends up. `Letters` keeps the order in state, as a parent would, and the
 * tests read it back from the page.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../testing/place";
import { ReorderableList } from "./ReorderableList";

const root = emptyPlace();
const names = "ABCDEFGHIJ".split("");

const Letters = () => {
  const [items, setItems] = useState<readonly { readonly id: string }[]>(names.map((id) => ({ id })));
  // Ten rows of 60 are taller than the 300 of the box, so the list can scroll. The button stands
  // beside it at the same height and serves as the drop target.
  return (
    <div style={{ display: "flex", height: 300, width: 600 }}>
      <ReorderableList
        items={items}
        getName={({ id }) => id}
        onReorder={setItems}
        renderRow={({ id }, handle) => (
          <div role="listitem" style={{ height: 60 }}>
            {handle}
            {id}
          </div>
        )}
      />
      <button type="button" onClick={() => setItems([...items, { id: "K" }])} style={{ width: 300 }}>
        Add
      </button>
    </div>
  );
};
/**
 * The letter comes after the handle in a row, so it is the last character of the text.
 */
const order = () =>
  page
    .getByRole("listitem")
    .all()
    .map((row) => row.element().textContent.at(-1))
    .join("");
/**
 * The place in the label is left open, so the handle is still found after its row has moved.
 */
const handle = (name: string) => page.getByRole("button", { name: new RegExp(`^Move ${name},`) });

test("a row goes where it is dropped", async () => {
  root.render(<Letters />);
  // By 115: past the middle of C, not of D.
  await userEvent.dragAndDrop(handle("A"), page.getByRole("button", { name: "Add" }), {
    sourcePosition: { x: 20, y: 20 },
    targetPosition: { x: 20, y: 135 },
  });
  // The row moves by 135 - 20 = 115. Passing B leaves 55, more than half of C; passing C leaves
  // -5, so A stops before D.
  await expect.poll(order).toBe("BCADEFGHIJ");
});

test("the arrow keys move a row, stop at the ends and keep the focus on it", async () => {
  root.render(<Letters />);
  await handle("B").click();
  await userEvent.keyboard("{ArrowDown}{ArrowDown}");
  await expect.poll(order).toBe("ACDBEFGHIJ");
  await expect.element(handle("B")).toHaveFocus();
  // B is fourth, so three presses bring it to the front and the fourth must change nothing.
  await userEvent.keyboard("{ArrowUp}{ArrowUp}{ArrowUp}{ArrowUp}");
  await expect.poll(order).toBe("BACDEFGHIJ");
  await expect.element(page.getByRole("button", { name: "Move B, 1 of 10" })).toHaveFocus();
  const add = page.getByRole("button", { name: "Add" });
  await add.click();
  await expect.poll(order).toBe("BACDEFGHIJK");
  // Adding a row changes the items too, but the list must take the focus back only after a move by
  // key.
  await expect.element(add).toHaveFocus();
});
