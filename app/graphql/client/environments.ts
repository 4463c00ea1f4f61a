import { commitLocalUpdate, Environment, Network, RecordSource, Store } from "relay-runtime";
import { getContextInfo, subscribe } from "../../core/context";
import { fetchQueryFunction } from "./networkLocal";
import { fetchQueryOnlineFunction } from "./networkOnline";

/** How many queries keep their answers after their screen has closed, for the way back. */
const KEPT_QUERIES = 20;

export const localEnvironment = new Environment({
  configName: "local",
  network: Network.create(fetchQueryFunction),
  store: new Store(new RecordSource(), { gcReleaseBufferSize: KEPT_QUERIES }),
});

/**
 * The local environment with another network. Two separate environments over one store each replay their optimistic
 * updates over it and throw when both have one.
 */
const onlineNetwork = Network.create(fetchQueryOnlineFunction);
export const onlineEnvironment: Environment = Object.create(localEnvironment, {
  configName: { value: "online" },
  getNetwork: { value: () => onlineNetwork },
});

// What a person may see depends on who they are, so a change of the person makes all kept answers outdated. Answers
// from while nobody was signed in are for everybody: they stay on screen until they are read again for the person.
let { personId } = getContextInfo();
subscribe((context) => {
  if (context.personId === personId) return;
  if (personId !== null) commitLocalUpdate(localEnvironment, (store) => store.invalidateStore());
  ({ personId } = context);
});
