/*
 * Tries saves against a running demo server whose answers can be lost or spoiled, and checks in
 * its database what was really written. An opening stands for one thing to be made: each try calls
 * begin() on it, commits with what that gives, and reads mayLackCorrection once the commit is
 * through. All tests share one server and its rows, so they look only at what they have added
 * themselves.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { productIdOf, type ProductName } from "../../../server/demo/content/products";
import { startSchedule } from "../../../server/graphql/schedule/testSchedule";
import { graphQLApiPath } from "../../core/constants";
import { setContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";
import type { FormattedShift } from "../../schedule/model/records";
import { sendRequest } from "../../schedule/screens/requests/sendRequest";
import { rootReducers } from "../../shell/store/rootReducers";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { openStore } from "../../testing/store";
import type { StartTimeTempLogQuery_startWorkflow_Mutation as Start } from "../../timeTemperature/screens/start/__generated__/StartTimeTempLogQuery_startWorkflow_Mutation.graphql";
import { startWorkflow } from "../../timeTemperature/screens/start/StartTimeTempLog";
import { type Commit, createIntention } from "./intention";

const { addShift, at, server, signIn } = await startSchedule();
const { device, token: graphQLToken } = await signIn("Tom Becker");
const { deviceId } = device.credentials;
const { locationId } = device;
const companyId = String(device.approved.companyId);

beforeEach(() => {
  setContextInfo({ locationId });
  openStore(rootReducers).dispatch(deviceAuthResponse({ deviceId, companyId, locationId, graphQLToken }));
  const { fetch } = globalThis;
  // Requests to the GraphQL path go to the test server, whatever host they name; others pass
  // unchanged. The real fetch is taken before the stub replaces it, or the stub would call itself.
  vi.stubGlobal("fetch", (url: string, init: RequestInit) =>
    fetch(url.endsWith(graphQLApiPath) ? server.address + graphQLApiPath : url, init),
  );
  // Vitest runs the returned function after each test, so stubs don't pile up on one another.
  return () => vi.unstubAllGlobals();
});

const [workflow] = server
  .database()
  .query("SELECT id FROM Workflow WHERE name = 'Hot holding' AND active = 1");
const start = (commit: Commit, product: ProductName) =>
  commit<Start>({
    mutation: startWorkflow,
    variables: {
      productId: toGlobalId("Product", productIdOf(product)),
      workflowId: toGlobalId("Workflow", String(workflow?.id)),
    },
    online: true,
  });
/**
 * Strikes one request only, so the next try gets its answer.
 */
const loseAnswer = () => server.faults.add({ kind: "loseAnswer", path: graphQLApiPath, times: 1 });

/** The processes that a test has started. */
const started = () => {
  const products = () =>
    server
      .database()
      .query(
        "SELECT Product.name FROM WorkflowInstance JOIN Product ON Product.id = productId ORDER BY WorkflowInstance.rowid",
      )
      .map(({ name }) => name);
  // Rows come in the order in which they were inserted, so skipping as many as there were before
  // leaves those of this test.
  const before = products().length;
  return () => products().slice(before);
};

test("what is tried again is there once, also when it was corrected meanwhile, which is told then", async () => {
  const products = started();
  const opened = createIntention();
  loseAnswer();
  await expect(start(opened.begin().commit, "Clam chowder")).rejects.toThrow("Server error");
  const same = opened.begin();
  await start(same.commit, "Clam chowder");
  // The contents are those of the lost try, so whichever of the two was written, nothing is
  // missing.
  expect(same.mayLackCorrection).toBe(false);
  const corrected = opened.begin();
  await start(corrected.commit, "Mashed potatoes");
  // The commit succeeds, but the server keeps what the first try made. The flag is how the caller
  // learns that "Mashed potatoes" may not have arrived.
  expect(corrected.mayLackCorrection).toBe(true);
  expect(products()).toEqual(["Clam chowder"]);
});

test("a trade whose answer was lost isn't refused for itself, also with another reason", async () => {
  // The index serves as the day, so the two shifts lie on days 0 and 1, each from 8 to 12.
  const [yourShift, coworkerShift] = ["Tom Becker", "Lucía Herrera"].map((name, day) => {
    const parentId = addShift(name, day, [8, 12]);
    return { parentId, startTimestamp: at(day, 8), endTimestamp: at(day, 12) } as FormattedShift;
  });
  const ask = ({ commit }: { readonly commit: Commit }, reason: string) =>
    sendRequest(commit, {
      requestType: "TRADE",
      yourShift: yourShift!,
      coworkerShift: coworkerShift!,
      reason,
    });
  const opened = createIntention();
  loseAnswer();
  await expect(ask(opened.begin(), "Concert")).rejects.toThrow("Server error");
  const corrected = opened.begin();
  // The first request may already stand at the server. This one is for the same shifts and has to
  // be accepted and not turned down as a second one.
  await ask(corrected, "My sister's concert");
  expect(corrected.mayLackCorrection).toBe(true);
});

test("what a guest network kept from the server can't be there without its correction", async () => {
  const products = started();
  const opened = createIntention();
  // Here the request never gets to the server, unlike with a lost answer, so there is no earlier
  // row that could stand in for the corrected one.
  server.faults.add({ kind: "rubbish", path: graphQLApiPath, times: 1 });
  await expect(start(opened.begin().commit, "Clam chowder")).rejects.toThrow();
  const corrected = opened.begin();
  await start(corrected.commit, "Mashed potatoes");
  expect(corrected.mayLackCorrection).toBe(false);
  expect(products()).toEqual(["Mashed potatoes"]);
});

test("what the server refuses to make it has not made before either", async () => {
  const products = started();
  const opened = createIntention();
  // The cast lets a name through that no product has, so that the server refuses it.
  const archived = "No such product" as ProductName;
  loseAnswer();
  await expect(start(opened.begin().commit, archived)).rejects.toThrow("Server error");
  // The first try left open whether something was made. This refusal settles it for both, so the
  // correction below starts with nothing behind it.
  await expect(start(opened.begin().commit, archived)).rejects.toThrow();
  const corrected = opened.begin();
  await start(corrected.commit, "Mashed potatoes");
  expect(corrected.mayLackCorrection).toBe(false);
  expect(products()).toEqual(["Mashed potatoes"]);
});

test("two openings with the same contents are two writes, two tries at the same time are one", async () => {
  const products = started();
  const opened = createIntention();
  // Three commits give two rows: the two tries of `opened` count as one, and the other opening
  // makes its own despite the same contents.
  await Promise.all(
    [opened, opened, createIntention()].map((one) => start(one.begin().commit, "Clam chowder")),
  );
  expect(products()).toEqual(["Clam chowder", "Clam chowder"]);

  const { commit } = createIntention().begin();
  await start(commit, "Clam chowder");
  // A commit belongs to one try. Using it for another product throws; a correction needs a new
  // begin().
  await expect(start(commit, "Mashed potatoes")).rejects.toThrow("One save makes one new thing");
});
