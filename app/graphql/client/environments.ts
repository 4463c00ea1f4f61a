import {
  commitLocalUpdate,
  type ConcreteRequest,
  Environment,
  type IEnvironment,
  Network,
  RecordSource,
} from "relay-runtime";
import { getContextInfo, subscribe } from "../../core/context";
import { ReturnableStore } from "./formerRecords";
import { fetchQueryFunction } from "./networkLocal";
import { fetchQueryOnlineFunction, isOnlineOperation } from "./networkOnline";

/** How many queries keep their answers after their screen has closed, for the way back. */
const KEPT_QUERIES = 20;

const createStore = () => new ReturnableStore(new RecordSource(), { gcReleaseBufferSize: KEPT_QUERIES });

export const localEnvironment = new Environment({
  configName: "local",
  network: Network.create(fetchQueryFunction),
  store: createStore(),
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

/** Ids of the shifts, requests and others in which the parts of an answer stand. */
const places = new WeakMap<object, string>();
const notePlaces = (part: unknown, place: string): void => {
  if (typeof part !== "object" || part === null) return;
  places.set(part, place);
  const { id = place } = part as { readonly id?: string };
  for (const value of Object.values(part)) notePlaces(value, id);
};

/**
 * Schedules reach across locations, and the same people may have other roles elsewhere or have left. Only this location's
 * data say who somebody is here, so schedules have a store of their own. In it, each shift or request knows its people
 * for itself.
 */
const scheduleEnvironment = new Environment({
  configName: "schedule",
  network: Network.create(async (operation, variables, asked) => {
    const answer = await fetchQueryOnlineFunction(operation, variables, asked);
    notePlaces(answer, "");
    return answer;
  }),
  store: createStore(),
  getDataID: (record, type) => (type === "Person" ? `${places.get(record)} ${record.id}` : record.id),
});

export type Environments = Readonly<Record<"local" | "online" | "schedule", IEnvironment>>;

export const environments: Environments = {
  local: localEnvironment,
  online: onlineEnvironment,
  schedule: scheduleEnvironment,
};

const SCHEDULES = /schedule(Shift|Event|Availabilit)/i;

/** The environment of an operation. Those with "_online_" in their names ask the server in each. */
export const nameEnvironment = (
  { params: { name, text } }: ConcreteRequest,
  online: boolean,
): keyof Environments => {
  const asksServer = online || isOnlineOperation(name);
  if (asksServer && SCHEDULES.test(text ?? "")) return "schedule";
  return online ? "online" : "local";
};

// What a person may see depends on who they are, so a change of the person makes all kept answers outdated. Answers
// from while nobody was signed in are for everybody: they stay on screen until they are read again for the person.
let { personId } = getContextInfo();
subscribe((context) => {
  if (context.personId === personId) return;
  if (personId !== null)
    for (const environment of [localEnvironment, scheduleEnvironment])
      commitLocalUpdate(environment, (store) => store.invalidateStore());
  ({ personId } = context);
});
