/*
 * Answers GraphQL fields from sensors, alert rules and notification channels held in memory, so
 * tests can change settings and read them back. Queries put each sensor together afresh from the
 * maps, so they show what earlier mutations wrote. Every mutation takes the same path: its name is
 * noted, `before` may refuse it, the change is written once per client mutation id, and `after`
 * may lose the answer. Each opened server has maps of its own, while the constants that fill them
 * are shared, so changes replace entries with copies.
 */
import type { Fields } from "./answers";
import { ana } from "./people";

export interface Row extends Fields {
  readonly id: string;
}

export const MANAGERS = { id: "managers", name: "Managers", isActive: true, isSensorAdmin: true };
const COOKS = { id: "cooks", name: "Cooks", isActive: true, people: [{ ...ana, isActive: true }] };
const ROLES = [MANAGERS, COOKS];
/**
 * Follows the order of `ROLES`, not of `ids`, and drops unknown ids. `ids` must be an array, or
 * the mutation fails.
 */
const rolesOf = (ids: unknown) => ROLES.filter(({ id }) => (ids as readonly string[]).includes(id));

const cooler = {
  id: "cooler",
  name: "Walk-in cooler",
  isActive: true,
  userReadableId: "0000a1",
  location: { id: "L" },
};
const freezer = {
  ...cooler,
  id: "freezer",
  name: "Freezer",
  sensorTemplate: { id: "T", name: "Freezer", unitType: "FREEZER" },
};

const LISTS = ["Check the door", "Move the food"].map((title) => ({ id: title, title, isActive: true }));

/** A rule for more than 41 °F during an hour. One record tells everybody. */
export const rule = {
  id: "warm",
  name: "Walk-in cooler",
  isActive: true,
  alertType: "ALERT",
  behavior: "ABOVE",
  conditionType: "CONTINUOUS",
  readingType: "TEMPERATURE",
  reading: 5,
  unit: "F",
  duration: 3600,
  durationInterval: "HOURS",
  location: { id: "L" },
};
const everybody = {
  id: "all",
  scenarioId: "warm",
  isActive: true,
  enablePushNotification: true,
  enableEmailNotification: true,
  enableSMSNotification: true,
  roles: [MANAGERS],
};

interface SettingsServer {
  readonly rules: Map<string, Row>;
  readonly channels: Map<string, Row>;
  /** The sensors of each rule. */
  readonly places: Map<string, readonly string[]>;
  simulation: Fields;
  /** The names of all mutations that were sent, whether they succeeded or not. */
  readonly asked: string[];
  /** Called before a mutation is carried out. An error refuses it. */
  before: (name: string, input: Fields) => unknown;
  /** Called after it was carried out. An error loses the answer. */
  after: (name: string) => unknown;
  readonly channelsOf: (ruleId: string) => readonly Row[];
  readonly answers: Fields;
}

/** A server with two sensors, one of them with a rule. It carries out all changes that the settings can make. */
export const openSettingsServer = (): SettingsServer => {
  // Payloads by mutation name and client mutation id. Calls of one mutation without an id all
  // share the key that ends in "undefined", so only the first of them writes.
  const done = new Map<unknown, unknown>();
  const channelsOf = (ruleId: string) =>
    [...server.channels.values()].filter(({ scenarioId }) => scenarioId === ruleId);
  // The simulation is kept once for the server, so it shows on both sensors. A rule without an
  // entry in `places` appears on neither.
  const sensorOf = (sensor: Row) => ({
    ...sensor,
    ...server.simulation,
    scenarios: [...server.rules.values()]
      .filter(({ id }) => server.places.get(id)?.includes(sensor.id))
      .map((rule) => ({ ...rule, notifications: channelsOf(rule.id) })),
  });

  const carryOut: Readonly<Record<string, (input: Fields) => unknown>> = {
    createScenario: (input) => {
      // The id comes after the input, which therefore can't set it. "warm" is already in the map,
      // so the first new rule is "rule 1". It shows on a sensor only after
      // `addSensorDeviceToScenario`.
      const rule = {
        conditionType: "CONTINUOUS",
        ...input,
        id: `rule ${server.rules.size}`,
        isActive: true,
        location: { id: "L" },
      };
      server.rules.set(rule.id, rule);
      return { scenario: rule };
    },
    addSensorDeviceToScenario: ({ scenarioId, sensorDeviceId }) => {
      // Replaces the list, so the rule then belongs to this sensor alone.
      server.places.set(String(scenarioId), [String(sensorDeviceId)]);
      return { scenario: server.rules.get(String(scenarioId)) };
    },
    updateScenario: ({ id, listTemplateIds, ...changes }) => {
      const listTemplates = LISTS.filter((list) => (listTemplateIds as readonly string[]).includes(list.id));
      const rule = { ...server.rules.get(String(id)), ...changes, listTemplates, id: String(id) };
      server.rules.set(rule.id, rule);
      return { scenario: rule };
    },
    deactivateScenario: ({ id }) => {
      // The rule itself stays in `rules`, so the size that new ids come from never falls.
      server.places.delete(String(id));
      return { scenario: { id } };
    },
    createScenarioNotification: (input) => {
      const channel = {
        ...input,
        id: `channel ${server.channels.size}`,
        isActive: true,
        roles: rolesOf(input.roleIds),
      };
      server.channels.set(channel.id, channel);
      return { scenarioNotification: channel };
    },
    updateScenarioNotification: ({ id, ...changes }) => {
      const old = server.channels.get(String(id));
      // Other fields keep their old values, but the roles are worked out anew, so each update has
      // to send `roleIds`.
      const channel = { ...old, ...changes, id: String(id), roles: rolesOf(changes.roleIds) };
      server.channels.set(channel.id, channel);
      return { scenarioNotification: channel };
    },
    updateSensorDeviceSimulation: ({ simulation: type, simulationSensitivity }) => {
      server.simulation = { simulation: type, simulationSensitivity };
      return { sensorDevice: cooler };
    },
    deleteScenarioNotification: ({ id }) => {
      server.channels.delete(String(id));
      return { scenarioNotification: { id } };
    },
  };

  const answers: Fields = {
    listTemplates: LISTS,
    sensorDevices: () => [cooler, freezer].map(sensorOf),
    sensorDevice: ({ id }: Fields) => sensorOf(id === "cooler" ? cooler : freezer),
    roles: ROLES,
    sensorTemplateGroups: { edges: [] },
    ...Object.fromEntries(
      Object.entries(carryOut).map(([name, write]) => [
        name,
        async ({ input }: { readonly input: Fields }) => {
          server.asked.push(name);
          // An error here comes before anything is stored, so another try with the same id still
          // writes.
          await server.before(name, input);
          const key = `${name} ${String(input.clientMutationId)}`;
          if (!done.has(key)) done.set(key, write(input));
          // By now the change stands. After an error here, a repeat with the same id gets the
          // stored payload and writes nothing.
          await server.after(name);
          return done.get(key);
        },
      ]),
    ),
  };

  const server: SettingsServer = {
    rules: new Map([["warm", rule]]),
    channels: new Map([["all", everybody]]),
    places: new Map([["warm", ["cooler"]]]),
    simulation: {},
    asked: [],
    before: () => {},
    after: () => {},
    channelsOf,
    answers,
  };
  return server;
};
