import type { RefObject } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { DataGridContainer, type DataGridColumn, type DataGridRef } from "./index";

const onChange = vi.fn();
const columns: readonly DataGridColumn[] = [
  { key: "name", label: "Product", editable: true },
  { key: "amount", label: "Amount", type: "number", editable: true, placeholder: "None", onChange },
  {
    key: "unit",
    label: "Unit",
    type: "select",
    options: ["Piece", "Box", ...Array.from({ length: 9 }, (_, index) => `Unit ${index}`)],
  },
];
const data = [
  { id: "a", name: "Rice", amount: 5, unit: "Box" },
  { id: "b", name: "Bread", amount: 0, unit: "Crate" },
  { id: "c", name: "Soup 10", amount: 12, unit: "Piece" },
];

const root = emptyPlace({ fillsPage: true });
const grid: RefObject<DataGridRef | null> = { current: null };
const cell = (name: string) => page.getByRole("button", { name, exact: true });
const editor = (name: string) => page.getByRole("textbox", { name });

const draw = (rows: typeof data) =>
  root.render(
    <PromisePortal.Provider>
      <DataGridContainer ref={grid} data={rows} columns={columns} />
    </PromisePortal.Provider>,
  );

beforeEach(async () => {
  onChange.mockClear();
  await page.viewport(1000, 700);
  draw(data);
});

test("keeps what is typed beside the rows, and goes on to the next cell", async () => {
  await expect.element(cell("Bread, Amount: None")).toBeVisible();
  await cell("Product: Rice").click();
  await editor("Product").fill("Wild rice");
  await userEvent.keyboard("{Enter}");
  await expect.element(editor("Wild rice, Amount")).toHaveFocus();
  await editor("Wild rice, Amount").fill("6x");
  await userEvent.keyboard("{Enter}");
  await expect.element(editor("Product")).toHaveValue("Bread");
  await expect.element(cell("Wild rice, Amount: 6")).toBeVisible();
  expect(grid.current?.getData()[0]).toEqual({ id: "a", name: "Wild rice", amount: 6, unit: "Box" });
  expect(onChange).toHaveBeenLastCalledWith(6, expect.objectContaining({ name: "Wild rice", amount: 6 }));
  expect(grid.current?.checkHasChanges()).toBe(true);

  await cell("Product: Wild rice").click();
  await editor("Product").fill("Rice");
  await cell("Rice, Amount: 6").click();
  await editor("Rice, Amount").fill("abc");
  expect(grid.current?.getData()[0]).toMatchObject({ amount: 6 });
  await editor("Rice, Amount").fill("5");
  expect(grid.current?.checkHasChanges()).toBe(false);
});

test("what is typed stays in its row when others come in above it", async () => {
  await cell("Bread, Amount: None").click();
  await userEvent.keyboard("1");
  draw([{ id: "d", name: "Apples", amount: 1, unit: "Box" }, ...data]);
  await expect.element(cell("Product: Apples")).toBeVisible();
  await userEvent.keyboard("2");
  expect(grid.current?.getData().map(({ amount }) => amount)).toEqual([1, 5, 12, 12]);
});

test("cells without an edit, or whose edit has served, follow their row", async () => {
  const rename = (name: string) => draw(data.map((row) => (row.id === "a" ? { ...row, name } : row)));
  await cell("Product: Rice").click();
  await editor("Product").fill("Rice, wild");
  await editor("Product").fill("Rice");
  rename("Rye");
  await cell("Rye, Amount: 5").click();
  await editor("Rye, Amount").fill("6");
  await cell("Product: Rye").click();
  await editor("Product").fill("Wild rice");
  // Sorts with the edits.
  await cell("Amount").click();
  const [served] = grid.current?.getData() ?? [];
  rename("Oats");
  await cell("Wild rice, Amount: 6").click();
  await editor("Wild rice, Amount").fill("7");
  await cell("Product: Wild rice").click();
  if (served) grid.current?.dropEdits(served);
  await expect.element(cell("Product: Oats")).toBeVisible();
  await expect.element(cell("Oats, Amount: 7")).toBeVisible();
});

test("chooses from a searched menu, and shows a value that is not in it", async () => {
  await expect.element(cell("Bread, Unit: Crate")).toBeVisible();
  await cell("Rice, Unit: Box").click();
  await page.getByRole("searchbox").fill("ec pi");
  await page.getByRole("menuitem", { name: "Piece" }).click();
  await expect.element(page.getByRole("menu")).not.toBeInTheDocument();
  expect(grid.current?.getData()[0]).toMatchObject({ unit: "Piece" });
  await cell("Bread, Unit: Crate").click();
  await expect.element(page.getByRole("searchbox")).toHaveValue("ec pi");
});

test("sorts by a column and changes its width, by mouse and by keyboard", async () => {
  const names = () =>
    [...document.querySelectorAll('[aria-label^="Product: "]')].map((element) => element.textContent);
  await expect.poll(names).toEqual(["Rice", "Bread", "Soup 10"]);
  await cell("Amount").click();
  await expect.poll(names).toEqual(["Bread", "Rice", "Soup 10"]);
  await cell("Amount").click();
  await expect.poll(names).toEqual(["Soup 10", "Rice", "Bread"]);
  await cell("Amount").click();
  await expect.poll(names).toEqual(["Rice", "Bread", "Soup 10"]);

  const width = () =>
    cell("Product: Rice").element().closest('[role="cell"]')?.getBoundingClientRect().width ?? 0;
  const handle = page.getByRole("separator", { name: "Width of Product" });
  const before = width();
  handle.element().focus();
  await userEvent.keyboard("{ArrowRight}");
  expect(width()).toBe(before + 16);
  await userEvent.dragAndDrop(handle, page.getByRole("separator", { name: "Width of Unit" }));
  expect(width()).toBeGreaterThan(400);
  await userEvent.dragAndDrop(handle, page.getByRole("table"), { targetPosition: { x: 2, y: 20 } });
  expect(width()).toBe(50);
});
