import { commitLocalUpdate, Environment, Network, RecordSource, Store } from "relay-runtime";
import { getContextInfo, subscribe } from "../../core/context";
import { fetchQueryFunction } from "./networkLocal";
import { fetchQueryOnlineFunction } from "./networkOnline";

/** Queries that no screen shows any more, but whose answers are kept for the way back. */
const KEPT_QUERIES = 20;

export const localEnvironment = new Environment({
  configName: "local",
  network: Network.create(fetchQueryFunction),
  store: new Store(new RecordSource(), { gcReleaseBufferSize: KEPT_QUERIES }),
});

/**
 * The same environment, but for whom it asks. Two environments of their own over one store each replay their
 * optimistic updates over it and throw when both have one.
 */
const onlineNetwork = Network.create(fetchQueryOnlineFunction);
export const onlineEnvironment: Environment = Object.create(localEnvironment, {
  configName: { value: "online" },
  getNetwork: { value: () => onlineNetwork },
});

// What a person may see depends on who they are, so nobody is shown what was read for somebody else. What is there
// while nobody is signed in is for all: it stays in place until it was read again for the person who signs in.
let { personId } = getContextInfo();
subscribe((context) => {
  if (context.personId === personId) return;
  if (personId !== null) commitLocalUpdate(localEnvironment, (store) => store.invalidateStore());
  ({ personId } = context);
});
