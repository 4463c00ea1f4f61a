import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { usePromisePortal } from "../../../components";
import type { Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { SensorSettingsContainer } from "./SensorSettingsContainer";

// What the screen shows is what the server holds: here is a server that holds something.

driveClock();
const network = fakeNetwork();

interface Row extends Fields {
  readonly id: string;
}

const MANAGERS = { id: "managers", name: "Managers", isActive: true, isSensorAdmin: true };
const COOKS = { id: "cooks", name: "Cooks", isActive: true, people: [{ ...ana, isActive: true }] };
const ROLES = [MANAGERS, COOKS];
const rolesOf = (ids: unknown) => ROLES.filter(({ id }) => (ids as readonly string[]).includes(id));

const cooler = {
  id: "cooler",
  name: "Walk-in cooler",
  isActive: true,
  userReadableId: "A1",
  location: { id: "L" },
};
const freezer = {
  ...cooler,
  id: "freezer",
  name: "Freezer",
  sensorTemplate: { id: "T", name: "Freezer", unitType: "FREEZER" },
};

let rules: Map<string, Row>;
let channels: Map<string, Row>;
/** From a rule to its sensors. */
let places: Map<string, readonly string[]>;
/** The mutations that the server was asked for, whatever came of them. */
let asked: string[];
/** Runs before a mutation is carried out; what throws refuses it. */
let before: (name: string, input: Fields) => unknown;
/** Runs after it was carried out; what throws loses the answer. */
let after: (name: string) => unknown;
const done = new Map<unknown, unknown>();

const channelsOf = (ruleId: string) =>
  [...channels.values()].filter(({ scenarioId }) => scenarioId === ruleId);
const sensorOf = (sensor: Row) => ({
  ...sensor,
  scenarios: [...rules.values()]
    .filter(({ id }) => places.get(id)?.includes(sensor.id))
    .map((rule) => ({ ...rule, notifications: channelsOf(rule.id) })),
});

const carryOut: Readonly<Record<string, (input: Fields) => unknown>> = {
  createScenario: (input) => {
    const rule = {
      conditionType: "CONTINUOUS",
      ...input,
      id: `rule ${rules.size}`,
      isActive: true,
      location: { id: "L" },
    };
    rules.set(rule.id, rule);
    return { scenario: rule };
  },
  addSensorDeviceToScenario: ({ scenarioId, sensorDeviceId }) => {
    places.set(String(scenarioId), [String(sensorDeviceId)]);
    return { scenario: rules.get(String(scenarioId)) };
  },
  updateScenario: ({ id, ...changes }) => {
    const rule = { ...rules.get(String(id)), ...changes, id: String(id) };
    rules.set(rule.id, rule);
    return { scenario: rule };
  },
  deactivateScenario: ({ id }) => {
    places.delete(String(id));
    return { scenario: { id } };
  },
  createScenarioNotification: (input) => {
    const channel = {
      ...input,
      id: `channel ${channels.size}`,
      isActive: true,
      roles: rolesOf(input.roleIds),
    };
    channels.set(channel.id, channel);
    return { scenarioNotification: channel };
  },
  updateScenarioNotification: ({ id, ...changes }) => {
    const old = channels.get(String(id));
    const channel = { ...old, ...changes, id: String(id), roles: rolesOf(changes.roleIds) };
    channels.set(channel.id, channel);
    return { scenarioNotification: channel };
  },
  deleteScenarioNotification: ({ id }) => {
    channels.delete(String(id));
    return { scenarioNotification: { id } };
  },
};

const answers: Fields = {
  sensorDevices: () => [cooler, freezer].map(sensorOf),
  sensorDevice: ({ id }: Fields) => sensorOf(id === "cooler" ? cooler : freezer),
  roles: ROLES,
  sensorTemplateGroups: { edges: [] },
  ...Object.fromEntries(
    Object.entries(carryOut).map(([name, write]) => [
      name,
      async ({ input }: { readonly input: Fields }) => {
        asked.push(name);
        await before(name, input);
        const key = `${name} ${String(input.clientMutationId)}`;
        if (!done.has(key)) done.set(key, write(input));
        await after(name);
        return done.get(key);
      },
    ]),
  ),
};

/** Above 41 °F for an hour. Everybody is told by one record. */
const rule = {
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

const MAY_EDIT_ALERTS = {
  view: true,
  addOrReplaceDevices: false,
  renameDevices: false,
  turnOffAlerts: false,
  editAlerts: true,
  editMaps: false,
};

const button = (name: string | RegExp) => page.getByRole("button", { name });
const radio = (name: string | RegExp) => page.getByRole("radio", { name });
const shows = (text: string | RegExp) => expect.element(page.getByText(text).first()).toBeVisible();
const setting = (name: string, value: string) => button(`${name}: ${value}`);

const Menu = () => {
  const { showPortal } = usePromisePortal();
  return <button onClick={() => showPortal(SensorSettingsContainer)}>Settings</button>;
};

const open = async () => {
  const screen = drawScreen(<Menu />);
  screen.signIn({ ...ana, roles: [{ id: "R", sensorsPermissions: MAY_EDIT_ALERTS }] });
  await button("Settings").click();
  await button("Walk-in cooler").click();
  return screen;
};
const openRule = async () => {
  await open();
  await button(/Above 41°F for 1 hour/).click();
  await expect.element(setting("Duration", "1 hour")).toBeVisible();
};
const choose = async (name: string, value: string, next: string | RegExp) => {
  await setting(name, value).click();
  await radio(next).click();
};

beforeEach(async () => {
  rules = new Map([["warm", rule]]);
  channels = new Map([["all", everybody]]);
  places = new Map([["warm", ["cooler"]]]);
  asked = [];
  done.clear();
  before = after = () => {};
  network.answer = graphQLServer(answers);
  await page.viewport(1280, 800);
});

test("a change shows at once, and is saved upon what somebody else has changed meanwhile", async () => {
  await openRule();
  expect(await findFlaws(document.body)).toEqual([]);
  const line = deferred<void>();
  before = () => line.promise;
  rules.set("warm", { ...rule, reading: 3 });
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Above 37°F for 30 minutes");
  expect(rules.get("warm")).toMatchObject({ reading: 3, duration: 3600 });
  line.resolve();
  await expect.poll(() => rules.get("warm")).toMatchObject({ reading: 3, duration: 1800 });
  await shows("Above 37°F for 30 minutes");
});

test("a refused change is gone, and those before and after it are saved", async () => {
  await openRule();
  before = (_, { alertType, duration }) => {
    if (alertType === "WARNING" && duration === 1800) throw new Error("Not now");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await choose("Priority", "Critical", /^Warning/);
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  await expect.element(setting("Priority", "Critical")).toBeVisible();
  await expect.element(setting("Duration", "30 minutes")).toBeVisible();
  await choose("Range", "Above", /^Below/);
  await shows("Below 41°F for 30 minutes");
  await expect
    .poll(() => rules.get("warm"))
    .toMatchObject({ alertType: "ALERT", duration: 1800, behavior: "BELOW" });
});

test("what the server has done counts as saved, though its answer was lost", async () => {
  await openRule();
  after = () => {
    after = () => {};
    throw new Error("Lost");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Above 41°F for 30 minutes");
  await expect.poll(() => asked).toEqual(["updateScenario"]);
  await expect.element(page.getByText("Unable to save changes")).not.toBeInTheDocument();
});

test.each([1, 2, 3])(
  "nobody drops out of a rule while its channels come apart, though request %i fails",
  async (failing) => {
    const kinds = ["enablePushNotification", "enableEmailNotification", "enableSMSNotification"];
    const told = (kind: string) =>
      channelsOf("warm")
        .filter((channel) => channel[kind])
        .flatMap(({ roles }) => (roles as readonly Row[]).map(({ id }) => id));
    await openRule();
    before = () => {
      if (asked.length === failing) throw new Error("Too busy");
    };
    await button("Email Notifications: Managers").click();
    await page.getByRole("checkbox", { name: "Cooks" }).click();
    await button("Save").click();
    await shows("Unable to save changes");
    for (const kind of kinds) expect(told(kind)).toContain("managers");
    await button("Try again").click();
    await expect.element(button("Email Notifications: Cooks, Managers")).toBeVisible();
    await expect.poll(() => kinds.map(told)).toEqual([["managers"], ["managers", "cooks"], ["managers"]]);
    expect(channels.size).toBe(3);
  },
);

test("a new rule comes under its sensor, whatever somebody looks at by then, and tells the administrators", async () => {
  await open();
  const line = deferred<void>();
  before = () => line.promise;
  await button("Add alert").click();
  await button("Freezer").click();
  await shows("No alerts");
  line.resolve();
  await expect.poll(() => asked.at(-1)).toBe("addSensorDeviceToScenario");
  await expect.poll(() => places.size).toBe(2);
  await shows("No alerts");
  await button("Walk-in cooler").click();
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).toBeVisible();
  expect(channelsOf("rule 1")).toMatchObject([
    { enablePushNotification: true, roles: [MANAGERS] },
    { enableEmailNotification: true, roles: [] },
    { enableSMSNotification: true, roles: [] },
  ]);
});

test("a rule that could not be made or deleted says so; another try makes it once", async () => {
  await open();
  after = (name) => {
    if (name === "createScenario") throw new Error("Lost");
  };
  await button("Add alert").click();
  await shows("Unable to save changes");
  after = () => {};
  await button("Try again").click();
  await expect.element(button("Delete alert")).toBeVisible();
  expect(rules.size).toBe(2);

  before = () => {
    throw new Error("Not now");
  };
  await button("Delete alert").click();
  await button("Yes, delete").click();
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).toBeVisible();
  before = () => {};
  await button("Delete alert").click();
  await button("Yes, delete").click();
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).not.toBeInTheDocument();
  expect([...places]).toEqual([["warm", ["cooler"]]]);
});

test("a rule of several sensors says so before it is changed or deleted", async () => {
  places.set("warm", ["cooler", "freezer"]);
  await openRule();
  await shows(/^This alert also watches Freezer/);
  await button("Delete alert").click();
  await shows(/no longer monitor the Walk-in cooler and Freezer/);
  await button("No, cancel").click();
  expect(asked).toEqual([]);
});

test("a threshold is typed in the scale of the company, and never crosses the other one", async () => {
  rules.set("warm", { ...rule, behavior: "OUTSIDE", reading: 0, secondReading: 5 });
  await open();
  await button(/Outside 32–41°F/).click();
  const upper = page.getByRole("textbox", { name: "Upper temperature (°F)" });
  await upper.fill("32");
  await shows("The lower bound has to be below the upper one.");
  await upper.fill("50");
  await userEvent.keyboard("{Enter}");
  await shows("Outside 32–50°F for 1 hour");
  await expect.poll(() => rules.get("warm")).toMatchObject({ reading: 0, secondReading: 10 });
});

test("without a connection nothing shows that may have changed, and it comes back by itself", async () => {
  await openRule();
  network.answer = async () => {
    throw new TypeError("Failed to fetch");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  await shows("Viewing Sensors requires an internet connection.");
  network.answer = graphQLServer(answers);
  await button("Retry").click();
  await expect.element(setting("Duration", "1 hour")).toBeVisible();
});
