/*
 * Drives a list from `createPages` by hand through `open`, `loadMore` and closing, to check who
 * holds its pages in the record store. The network answers from the test itself. `getPageInfo`
 * always promises a further page, so `loadMore` sends a request even after a first page without a
 * person.
 */
import {
  Environment,
  type GraphQLResponse,
  type MutableRecordSource,
  Network,
  RecordSource,
  Store,
} from "relay-runtime";
import { expect, test, vi } from "vitest";
import { deferred } from "../../testing/deferred";
import type { testPersonQuery } from "./__generated__/testPersonQuery.graphql";
import { ReturnableStore } from "./formerRecords";
import { createPages } from "./pages";
import { personQuery } from "./testPerson";

test("a page that comes after its list was left is let go of", async () => {
  const answer = deferred<GraphQLResponse>();
  const environment = new Environment({
    network: Network.create(() => answer.promise),
    store: new Store(new RecordSource()),
  });
  let held = 0;
  vi.spyOn(environment, "retain").mockImplementation(() => {
    held += 1;
    return { dispose: () => void (held -= 1) };
  });
  const pageInfo = { hasNextPage: true, endCursor: "2" };
  const list = createPages<testPersonQuery>(environment, personQuery, { id: "P" }, () => pageInfo);
  const close = list.open();
  const loaded = list.loadMore({ person: null });
  // The page is retained before its request is sent, but joins the list's own holds only after the
  // answer. So `close` finds nothing to dispose, and `read` must let go once it ends.
  await vi.waitFor(() => expect(held).toBe(1));
  close();
  answer.resolve({ data: { person: { id: "P", firstName: "Ana", lastName: "Lima" } } });
  await loaded;
  expect(held).toBe(0);
  expect(list.get().pages).toHaveLength(2);
});

test("pages that were out of sight are there again, whatever the store has dropped, and are read anew", async () => {
  let lastName = "Lima";
  const person = () => ({ id: "P", firstName: "Ana", lastName });
  const environment = new Environment({
    network: Network.create(async () => ({ data: { person: person() } })),
    store: new ReturnableStore(new RecordSource()),
  });
  const retain = vi.spyOn(environment, "retain");
  const pageInfo = { hasNextPage: true, endCursor: "2" };
  const list = createPages<testPersonQuery>(environment, personQuery, { id: "P" }, () => pageInfo);
  const end = list.keep();
  const close = list.open();
  await list.loadMore({ person: null });
  close();
  (environment.getStore().getSource() as MutableRecordSource).clear();
  const [operation] = retain.mock.lastCall ?? [];
  const read = () => operation && environment.lookup(operation.fragment).data;
  expect(read()).toEqual({ person: person() });

  lastName = "Moss";
  const leave = list.open();
  // The reload asks for both pages from the start, so the `null` person passed to `loadMore` is
  // replaced too.
  await vi.waitFor(() => expect(list.get().pages).toEqual([{ person: person() }, { person: person() }]));
  // `end` must come before `leave`: while the list is kept, closing would save the records again
  // and `read` would still find them.
  end();
  leave();
  (environment.getStore().getSource() as MutableRecordSource).clear();
  expect(read()).toBeUndefined();
});
