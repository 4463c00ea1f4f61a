import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { DialogBox, type DialogSize } from ".";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { Text } from "../Text";
import { PanelHeader } from "./PanelHeader";

const root = emptyPlace({ fillsPage: true });

test.each<[DialogSize, number, number]>([
  ["xsmall", 1200, 300],
  ["small", 1200, 400],
  ["medium", 1200, 900],
  ["large", 1200, 1020],
  ["full", 1200, 1200],
  // With a margin on both sides.
  ["small", 390, 358],
  ["xsmall", 320, 288],
  ["full", 390, 390],
])("a %s dialog on a window of %i is %i wide", async (size, window, width) => {
  await page.viewport(window, 700);
  root.render(
    <PromisePortal.Provider>
      <DialogBox size={size} accessibilityLabel="Question">
        <Text>{"Is everything where it belongs? ".repeat(9)}</Text>
      </DialogBox>
    </PromisePortal.Provider>,
  );
  const dialog = page.getByRole("dialog", { name: "Question" });
  await expect.element(dialog).toBeVisible();
  await expect
    .poll(() => {
      const panel = page.getByText(/^Is everything/).element().parentElement;
      return panel?.offsetWidth;
    })
    .toBe(width);
});

test("a long title ends with its second line", async () => {
  root.render(
    <PromisePortal.Provider>
      <DialogBox accessibilityLabel="Clock">
        <PanelHeader title={"Maximilian-Theodor Schwarzenberger-Hohenlohe ".repeat(4)} />
      </DialogBox>
    </PromisePortal.Provider>,
  );
  const title = page.getByRole("heading", { name: /^Maximilian/ });
  await expect.element(title).toBeVisible();
  const { clientHeight } = title.element();
  expect(clientHeight / Number.parseFloat(getComputedStyle(title.element()).lineHeight)).toBe(2);
});
