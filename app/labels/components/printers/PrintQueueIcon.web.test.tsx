/*
 * Follows one print job through the store and reads the count from the accessible name of the
 * button.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { finishedPrint, noteWaitingLabels, submitToQueue } from "../../../printing/state/printerQueue";
import { printJobOf } from "../../../testing/labels";
import { drawScreen } from "../../../testing/screen";
import { PrintQueueIcon } from "./PrintQueueIcon";

const button = (name: string) => page.getByRole("button", { name, exact: true });

test("the button of the print queue counts a label until it has come out", async () => {
  const { store } = drawScreen(<PrintQueueIcon />);
  const soup = printJobOf("soup", "line", "Soup");
  store.dispatch(submitToQueue(soup));
  // The finished print alone doesn't take the job off the count, as the next line expects "1
  // pending".
  store.dispatch(finishedPrint(soup));
  await expect.element(button("Print queue: 1 pending")).toBeVisible();
  // Once no label of this job waits, the name loses its number. The exact match tells both names
  // apart.
  store.dispatch(noteWaitingLabels({ soup: 0 }));
  await expect.element(button("Print queue")).toBeVisible();
});
