/*
 * Follows the way from the button through the drawer to the print call, and then checks the
 * drawer's text once the label is gone. Printing is mocked, while the answer to the query filters
 * by id, so a drawer that asks for the wrong labels fails the test.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { createLabelPrinting } from "../printing/labelPrinting";
import { LabelsButton } from "./LabelsButton";

// Vitest moves this call above the imports, so the components get the mock.
vi.mock("../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));

const soup = { id: "soup", name: "Soup", template: { id: "t", width: 2, height: 1 } };

test("labels of an item are printed beside the checklist, and say when they are gone", async () => {
  const printLabels = vi.fn(async () => true);
  vi.mocked(createLabelPrinting).mockReturnValue({
    authenticateLabelAction: vi.fn(),
    fetchLabelDetails: async (label) => label as never,
    printLabels,
  });
  // The button without labels must draw nothing, or else two buttons would match the click below.
  const { answers, changeRows } = drawScreen(
    <>
      <LabelsButton labels={[]} />
      <LabelsButton labels={[{ id: "soup" }]} />
    </>,
    {
      answers: {
        labels: ({ filter }: { readonly filter: { readonly labelIds: readonly string[] } }) =>
          [soup].filter(({ id }) => filter.labelIds.includes(id)),
      },
    },
  );
  await page.getByRole("button", { name: "Labels" }).click();
  await page.getByRole("button", { name: "Soup" }).click();
  // Printing starts only after asynchronous steps, hence the polling.
  await expect
    .poll(() => printLabels.mock.calls)
    .toMatchObject([[{ labels: [{ id: "soup" }], source: "LISTS" }]]);
  // The new answer must be in place before the change makes the live query ask again.
  answers.labels = [];
  await changeRows();
  await expect.element(page.getByText("No labels found")).toBeVisible();
});
