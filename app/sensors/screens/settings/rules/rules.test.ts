/*
 * Checks how rules are made from server records and changed, without a server or any rendering.
 * Two builders give complete records, of which each test overrides just what matters to it. The
 * tests go from flattening notifications and sorting rules to changes of conditions, recipients
 * and lists, and end with the limits people type.
 */
import { expect, test } from "vitest";
import { setBehavior, setLists, setReadingType, setRoles } from "./changes";
import { type ChannelKind, getFlattenedNotifications, type ServerRule } from "./channels";
import { getNeighbour, getSimplifiedScenarios } from "./rules";
import { fillMissingReadingFields, isOutOfBounds, isValidInput } from "./thresholds";

const MANAGERS = { id: "managers", name: "Managers" };
const COOKS = { id: "cooks", name: "Cooks" };

/**
 * Builds an active record that serves the given kinds. More than one kind makes it a shared
 * record, exactly one makes it a channel's own.
 */
const record = (id: string, kinds: readonly ChannelKind[], roles = [MANAGERS]) => ({
  id,
  isActive: true,
  enablePushNotification: kinds.includes("push"),
  enableEmailNotification: kinds.includes("email"),
  enableSMSNotification: kinds.includes("sms"),
  notifyCompanyAdmins: false,
  notifyContentGroupAdmins: false,
  notifyLocationAdmins: false,
  sendReminder: false,
  roles,
});

/**
 * The given fields are spread last, so they win over these defaults. The location matters: without
 * one the rule would count as shared by many locations.
 */
const rule = (fields: Partial<ServerRule>): ServerRule => ({
  id: "rule",
  name: "Cooler",
  isActive: true,
  isSystemAlert: false,
  alertType: "ALERT",
  behavior: "ABOVE",
  conditionType: "CONTINUOUS",
  readingType: "TEMPERATURE",
  reading: 5,
  secondReading: null,
  unit: "F",
  duration: 3600,
  durationInterval: "HOURS",
  window: null,
  windowInterval: null,
  immutable: [],
  location: { id: "L" },
  contentGroup: null,
  listTemplates: [],
  notifications: [],
  ...fields,
});
/**
 * Goes through the real conversion, so that it has its three channels like the rules in the
 * settings.
 */
const [warm] = getSimplifiedScenarios([rule({})]);
// Narrows the type for the tests below, and stops the run early if the default rule were ever
// filtered out.
if (!warm) throw new Error("The rule has settings");

// The ids stand in the order push, email, sms, and undefined marks a channel that has no record
// yet. In the last case only email has a record of its own, "e". Push is the first without one and
// takes over the first shared record, "pe". SMS is left to get a new one, and "es" is surplus
// although it serves SMS.
test.each([
  { name: "no record", records: [], ids: [undefined, undefined, undefined], surplus: [] },
  {
    name: "one record for everything",
    records: [record("all", ["push", "email", "sms"])],
    ids: ["all", undefined, undefined],
    surplus: [],
  },
  {
    name: "one for each, in another order",
    records: [record("s", ["sms"]), record("p", ["push"]), record("e", ["email"])],
    ids: ["p", "e", "s"],
    surplus: [],
  },
  {
    name: "five",
    records: [["push"], ["email"], ["sms"], ["email"], ["sms"]].map((kinds, at) =>
      record(String(at), kinds as ChannelKind[]),
    ),
    ids: ["0", "1", "2"],
    surplus: ["3", "4"],
  },
  {
    name: "some that overlap",
    records: [record("pe", ["push", "email"]), record("es", ["email", "sms"]), record("e", ["email"])],
    ids: ["pe", "e", undefined],
    surplus: ["es"],
  },
])("a rule with $name has three channels", ({ records, ids, surplus }) => {
  const { notifications, notificationIdsToDelete } = getFlattenedNotifications(records);
  expect(notifications.map(({ kind }) => kind)).toEqual(["push", "email", "sms"]);
  expect(notifications.map(({ id }) => id)).toEqual(ids);
  expect(notificationIdsToDelete).toEqual(surplus);
});

test("a channel tells everybody who is told by any record on that way", () => {
  // The first two records both serve email, so that channel joins their roles and groups. The
  // third is inactive, so its managers must not turn up under SMS.
  const { notifications } = getFlattenedNotifications([
    record("all", ["push", "email"]),
    { ...record("mail", ["email"], [COOKS, MANAGERS]), notifyLocationAdmins: true, sendReminder: true },
    { ...record("old", ["sms"]), isActive: false },
  ]);
  // The reminder is one setting for the whole rule: a single active record that has it turns it on
  // for all three channels, even for SMS, which has no record.
  expect(notifications).toMatchObject([
    { roles: [MANAGERS], notifyLocationAdmins: false, sendReminder: true },
    { roles: [COOKS, MANAGERS], notifyLocationAdmins: true, sendReminder: true },
    { roles: [], sendReminder: true },
  ]);
});

test("rules stand by what they watch, and those of the system are left out", () => {
  const rules = getSimplifiedScenarios([
    rule({ id: "humid", readingType: "HUMIDITY", reading: 60 }),
    rule({ id: "warning", alertType: "WARNING" }),
    rule({ id: "battery", readingType: "BATTERY", behavior: "LOW", isSystemAlert: true }),
    rule({ id: "food", readingType: "TEMPERATURE_SIMULATED", reading: 3 }),
    rule({ id: "air", duration: 1800 }),
    rule({ id: "cold", behavior: "BELOW", reading: 0 }),
    rule({ id: "later" }),
    rule({ id: "gone", isActive: false }),
  ]);
  // Alert type counts first, then reading type, behavior, reading and duration. So "cold" follows
  // "later" despite its lower reading of 0, because BELOW ranks after ABOVE, and "air" precedes
  // "later" by 1800 against 3600.
  expect(rules.map(({ id }) => id)).toEqual(["food", "air", "later", "cold", "humid", "warning"]);
  // The first rule has none before it, so the one after it is next. Elsewhere it is the one
  // before, and a rule that stands alone has no neighbour.
  expect(getNeighbour(rules, "food")?.id).toBe("air");
  expect(getNeighbour(rules, "later")?.id).toBe("air");
  expect(getNeighbour([warm], "rule")).toBeUndefined();
});

test("thresholds start anew where the old ones mean nothing", () => {
  // From temperature to humidity the old 5 would be read as a percentage, so the default of 50
  // replaces it.
  const humid = setReadingType("HUMIDITY", "FAHRENHEIT")(warm);
  expect(humid).toMatchObject({ reading: 50, secondReading: null, unit: "PERCENT" });
  // Going from one bound to two also resets: the 50 moves to the upper bound and the lower one
  // becomes 0.
  expect(setBehavior("OUTSIDE")(humid)).toMatchObject({ reading: 0, secondReading: 50 });
  // A reading of 7 differs from the default of 5, so a reset would show. Measured and simulated
  // temperature share a scale, and ABOVE and BELOW both have one bound, so it must survive both
  // changes.
  const kept = { ...warm, reading: 7 };
  expect(setReadingType("TEMPERATURE_SIMULATED", "CELSIUS")(kept)).toMatchObject({ reading: 7, unit: "C" });
  expect(setBehavior("BELOW")(kept)).toMatchObject({ reading: 7 });
});

test("what others have ticked or unticked since a drawer was opened stays so", () => {
  const told = (...roles: readonly (typeof COOKS)[]) => ({
    ...warm,
    ...getFlattenedNotifications([record("p", ["push"], [...roles])]),
  });
  const SERVERS = { id: "servers", name: "Servers" };
  // This is the channel as it was when the drawer opened, with managers and cooks ticked.
  const [seen] = told(MANAGERS, COOKS).notifications;
  // Against what was seen, this unticks the cooks and adds the servers and a group of
  // administrators. The servers' name has to come from the last argument, since the rule doesn't
  // have that role yet.
  const changed = setRoles(seen!, [MANAGERS.id, SERVERS.id, "notifyLocationAdmins"], [SERVERS]);
  // Meanwhile somebody else has removed the managers and added the chef. The managers stay out
  // although they are among the chosen, because they were ticked before and so are no change of
  // this person's.
  expect(changed(told(COOKS, { id: "chef", name: "Chef" })).notifications[0]).toMatchObject({
    roles: [{ name: "Chef" }, { name: "Servers" }],
    notifyLocationAdmins: true,
  });

  const [door, food, gone] = ["door", "food", "gone"].map((id) => ({
    id,
    isActive: id !== "gone",
    title: id,
  }));
  const latest = { ...warm, listTemplates: [food!, gone!] };
  // "food" was added by others after the drawer was opened and stays. "gone" is inactive and is
  // dropped, and "door" is found among the chosen lists.
  expect(setLists([], [door!])(latest).listTemplates).toEqual([food, door]);
});

// The defaults 0 and 5 are used unless they would touch or cross the given bound. Beside an upper
// bound of -18 the lower can't be 0, so it goes one degree Fahrenheit below, which is 5/9 of a
// degree Celsius.
test.each([
  { given: { reading: null, secondReading: 8 }, expected: [0, 8] },
  { given: { reading: null, secondReading: -18 }, expected: [-18 - 5 / 9, -18] },
  { given: { reading: 9, secondReading: null }, expected: [9, 9 + 5 / 9] },
  { given: {}, expected: [0, 5] },
])("a bound that is missing beside $given comes next to the other", ({ given, expected }) => {
  const { reading, secondReading } = fillMissingReadingFields({ behavior: "OUTSIDE", unit: "F", ...given });
  expect([reading, secondReading]).toEqual(expected);
});

test("what is typed is a whole number, or the beginning of one", () => {
  // The empty text and the lone sign have to pass, or nobody could clear the field or begin a
  // negative number.
  expect(["", "-", "-12", "40"].filter(isValidInput)).toHaveLength(4);
  expect(["4.5", "+4", "4-", "--4", " 4"].filter(isValidInput)).toEqual([]);
});

// Equal bounds count as crossed, so 5 is wrong as the lower one and 0 as the upper one. A lone
// sign is no number yet and is never wrong. 32 °F is 0 °C, which shows that the text is converted
// before it is compared, for simulated temperature too. With ABOVE there is no second bound to
// cross.
test.each([
  { value: "5", isSecondReading: false, isWrong: true },
  { value: "4", isSecondReading: false, isWrong: false },
  { value: "0", isSecondReading: true, isWrong: true },
  { value: "1", isSecondReading: true, isWrong: false },
  { value: "-", isSecondReading: true, isWrong: false },
  { value: "32", isSecondReading: true, isWrong: true, scale: "FAHRENHEIT" as const },
  { value: "32", isSecondReading: true, isWrong: true, scale: "FAHRENHEIT" as const, isFood: true },
  { value: "0", isSecondReading: true, isWrong: false, behavior: "ABOVE" },
])("between 0 and 5 °C, $value crosses the other bound: $isWrong", (one) => {
  const { value, isSecondReading, isWrong, scale = "CELSIUS", behavior = "OUTSIDE", isFood = false } = one;
  const readingType = isFood ? "TEMPERATURE_SIMULATED" : "TEMPERATURE";
  const selectedScenario = { behavior, readingType, reading: 0, secondReading: 5 };
  expect(isOutOfBounds({ isSecondReading, selectedScenario, temperatureScale: scale, value })).toBe(isWrong);
});
