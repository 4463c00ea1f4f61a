import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { NETWORK_STATUS, type NetworkStatus } from "../../core/constants";
import { updateSyncItem } from "../../state/syncInfo";
import { failing } from "../../testing/answers";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { ItemResultSummary } from "./ItemResultSummary";

const network = fakeNetwork();

const item = {
  completionTimestamp: new Date(2024, 2, 5, 14, 7).getTime() / 1000,
  resultDouble: 41,
  person: ana,
  itemTemplate: { type: "MEASUREMENT", unit: "FAHRENHEIT", text: "Fish drawer" },
  listInstance: { instanceTitle: "Morning", listTemplate: { title: "Opening" } },
};

test.each([
  ["an answer", item, ["Morning (Opening)", "Fish drawer", "Mar 05, 2024 @ 2:07 PM", "41°F | Ana Ruiz"]],
  ["one that the system gave", { ...item, person: null }, ["41°F | System Value"]],
  ["an open item", { ...item, completionTimestamp: null }, ["Incomplete"]],
  ["what is not for them", null, ["This item can only be previewed by authorized users."]],
  ["a failure", failing("No"), ["Something went wrong. The list item was not able to be displayed."]],
])("people see %s", async (_, itemResult, texts) => {
  network.answer = graphQLServer({ itemResult });
  const screen = drawScreen(<ItemResultSummary itemResultId="item" />);
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  for (const text of texts) await expect.element(page.getByText(text)).toBeVisible();
});

test("without a connection nobody is told that something went wrong, or what may have changed since", async () => {
  const { store } = drawScreen(<ItemResultSummary itemResultId="later" />);
  const setConnection = (status: NetworkStatus) =>
    store.dispatch(updateSyncItem("connectivityStatus", status));
  const offline = page.getByText(/^You’re offline\. The list item will display/);
  setConnection(NETWORK_STATUS.NONE);
  await expect.element(offline).toBeVisible();
  network.answer = graphQLServer({ itemResult: item });
  setConnection(NETWORK_STATUS.WIFI);
  await expect.element(page.getByText("Fish drawer")).toBeVisible();
  setConnection(NETWORK_STATUS.NONE);
  await expect.element(offline).toBeVisible();
});
