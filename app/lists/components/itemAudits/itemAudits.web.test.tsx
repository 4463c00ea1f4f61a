import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { selectRouteLocation } from "../../../router";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { drawScreen } from "../../../testing/screen";
import Lists from "../../screens/Lists";

const network = fakeNetwork();

const itemResult = {
  id: "answer",
  completionTimestamp: 30,
  resultDouble: 1,
  itemTemplate: { id: "question", text: "Door closed?", type: "YES_NO" },
  listInstance: { id: "list", completionTimestamp: 40, listTemplate: { title: "Opening" } },
  correctiveActions: [
    { id: "earlier action", createTimestamp: 20, ruleAction: { isRequired: false } },
    {
      id: "action",
      createTimestamp: new Date(2026, 2, 11, 9, 5).getTime() / 1000,
      ruleAction: { isRequired: true },
    },
  ],
  itemAudits: [
    {
      id: "second",
      completionTimestamp: 20,
      createTimestamp: new Date(2026, 2, 11, 9, 5).getTime() / 1000,
      resultDouble: 0,
      auditPerson: { firstName: "Ana", lastName: "Ruiz" },
      auditComment: "Pressed the wrong one",
    },
    {
      id: "late",
      completionTimestamp: new Date(2026, 2, 10, 8, 30).getTime() / 1000,
      createTimestamp: 50,
      resultDouble: 0,
      person: { firstName: "Chen", lastName: "Wu" },
    },
    { id: "first", completionTimestamp: 10, resultDouble: 1, person: { firstName: "Ben", lastName: "Lee" } },
  ],
};
const PATH = "/lists/listInstances/items/answer?mode=ALL";

test("an item's answers stand below each other, with who changed them, and lead back to the list", async () => {
  await page.viewport(1280, 800);
  const screen = drawScreen(<Lists />, {
    path: PATH,
    answers: { itemResult, listInstances: [{ id: "list" }] },
  });
  const texts = page.getByText(/^(Current Result|Previous Result #\d|(Required|Optional) action)$/);
  await expect
    .poll(() => texts.elements().map(({ textContent }) => textContent))
    .toEqual([
      "Current Result",
      "Required action",
      "Previous Result #3",
      "Optional action",
      "Previous Result #2",
      "Previous Result #1",
    ]);
  await expect.element(page.getByText("Changed by Ana Ruiz, Mar 11, 2026 9:05 am")).toBeVisible();
  await expect.element(page.getByText("Pressed the wrong one")).toBeVisible();
  await expect.element(page.getByText("The list was submitted without this answer.")).toBeVisible();
  await expect.element(page.getByText("Chen Wu - Mar 10, 2026 8:30am")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  await page.getByRole("button", { name: "Go back" }).click();
  const { pathname, search } = selectRouteLocation(screen.store.getState());
  expect(pathname + search).toBe("/lists/listInstances/list?mode=ALL");
});

test("a section's earlier answers say who cleared them, and show no value", async () => {
  const section = {
    ...itemResult,
    subList: { id: "below", incompleteCount: 3 },
    itemTemplate: { id: "question", text: "Kitchen", type: "SUB_LIST" },
  };
  drawScreen(<Lists />, { path: PATH, answers: { itemResult: section, listInstances: [] } });
  await expect.element(page.getByText("Changed by Ana Ruiz, Mar 11, 2026 9:05 am")).toBeVisible();
  await expect.element(page.getByText("0 / 3")).toBeVisible();
  await expect.element(page.getByText("Error")).not.toBeInTheDocument();
});

test("a stopwatch that was cleared while it ran doesn't run on among the earlier answers", async () => {
  const watch = {
    ...itemResult,
    completionTimestamp: null,
    resultDouble: null,
    itemTemplate: { id: "question", text: "Until it is hot", type: "STOPWATCH" },
    itemAudits: [{ id: "started", completionTimestamp: null, createTimestamp: 1075, resultDouble: 1000 }],
  };
  drawScreen(<Lists />, { path: PATH, answers: { itemResult: watch, listInstances: [] } });
  await expect.element(page.getByRole("button", { name: "Until it is hot 00:01:15" })).toBeVisible();
});

test("the system's way back leads to the list too, not past it", async () => {
  await page.viewport(1280, 800);
  const answers = { itemResult, listInstances: [{ id: "list" }] };
  const { history } = drawScreen(<Lists />, { path: PATH, answers }).store;
  await expect.element(page.getByText("Current Result")).toBeVisible();
  window.history.back();
  await expect.poll(() => history.location.pathname).toBe("/lists/listInstances/list");
});

test("the history of a list that has left the device comes from the server, or says why not, with a way back", async () => {
  await page.viewport(390, 844);
  drawScreen(<Lists />, { path: PATH, answers: { itemResult: null, listInstances: [] } });
  await expect.element(page.getByText("This shows as soon as there is a connection.")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Back button" })).toBeVisible();
  const answer = Promise.withResolvers<void>();
  network.answer = async (request) => {
    await answer.promise;
    return graphQLServer({ itemResult })(request);
  };
  await page.getByRole("button", { name: "Retry" }).click();
  await expect.element(page.getByRole("progressbar")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Back button" })).toBeVisible();
  answer.resolve();
  await expect.element(page.getByText("Previous Result #2")).toBeVisible();
});

test("on a phone an answer of a past list has the screen to itself", async () => {
  await page.viewport(390, 844);
  const path = "/lists/history/listInstances/items/answer";
  drawScreen(<Lists />, { path, answers: { itemResult } }).signIn();
  await expect.element(page.getByText("Previous Result #2")).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "History" })).not.toBeInTheDocument();
});
