/*
 * Renders the page at phone and desktop widths and checks when the arrow stands beside the query's
 * state. Both tables go through show(), which starts the shared history and root afresh, so a case
 * doesn't depend on where the one before ended.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { Text } from "../../components";
import { createHistory, Router } from "../../router";
import { emptyPlace } from "../../testing/place";
import { RecordPage } from "./RecordPage";
import type { Query } from "./useQuery";

const root = emptyPlace();
const history = createHistory();
const error = new Error("disk I/O error");
const arrow = page.getByRole("button", { name: "Back button" });

/**
 * isBesideColumn is set in each case, so the width of the viewport decides whether it counts.
 * Without `order` the page has no record, even where the query has data.
 */
const show = (query: Partial<Query<object>>, isOnServer = false, order?: string) => {
  history.startAt("/orders/7");
  root.render(
    <Router history={history}>
      <RecordPage
        title="Orders"
        parent="/orders"
        isOnServer={isOnServer}
        isBesideColumn
        query={{ data: null, loading: false, error: null, offline: false, retry: () => {}, ...query }}
        data={order}
        loading={<Text>Loading</Text>}
        empty="Gone"
        failed="Not read"
        offline="No connection"
      >
        {(found) => found}
      </RecordPage>
    </Router>,
  );
};

test.each<[string, ...Parameters<typeof show>]>([
  ["Gone", { data: {} }],
  ["Gone", { data: {}, loading: true }],
  ["Not read", { error }],
  ["No connection", { error, offline: true }],
  ["Loading", { loading: true }, true],
])("%s: there is an arrow, and the system's way back leads there too", async (text, ...given) => {
  await page.viewport(390, 844);
  show(...given);
  await expect.element(page.getByText(text)).toBeVisible();
  await arrow.click();
  expect(history.location.pathname).toBe("/orders");
  // The click has left the record, so it is opened again for the browser's own way back.
  show(...given);
  await expect.element(arrow).toBeVisible();
  window.history.back();
  await expect.poll(() => history.location.pathname).toBe("/orders");
});

test.each<[string, number, ...Parameters<typeof show>]>([
  ["Freezer", 390, { data: {} }, true, "Freezer"],
  ["Loading", 390, { loading: true }],
  ["Gone", 1280, { data: {} }],
])("%s at a width of %i needs no bar", async (text, width, ...given) => {
  await page.viewport(width, 800);
  show(...given);
  // Waiting for the text comes first: before anything is drawn, the arrow would be missing too.
  await expect.element(page.getByText(text)).toBeVisible();
  await expect.element(arrow).not.toBeInTheDocument();
});
