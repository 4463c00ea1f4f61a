import { expect, test } from "vitest";
import { emptyDatabase } from "../../testing/database.node";

const database = emptyDatabase();
const { write } = database;

const NEWS = { id: "news", shareAll: 1, active: 1, startDate: 1, expirationDate: 4_000_000_000 };
test.each([
  ["waits for everybody", NEWS, {}, true],
  ["has no end", { ...NEWS, expirationDate: null }, {}, false],
  ["is for a role of this person", { ...NEWS, shareAll: 0 }, {}, true],
  ["is for a role that the person lost", { ...NEWS, shareAll: 0 }, { membership: 0 }, false],
  ["was read but not confirmed", NEWS, { completionTime: null }, true],
  ["was confirmed", NEWS, { completionTime: 5 }, false],
])(
  "an announcement that %s",
  async (
    _,
    announcement,
    { membership = 1, completionTime = null }: { membership?: number; completionTime?: number | null },
    expected,
  ) => {
    await write({
      Announcement: [announcement],
      Group: [{ id: "cooks", active: 1 }],
      PersonHasGroup: [{ id: "m", personId: "ana", groupId: "cooks", active: membership }],
      AnnouncementHasGroup: [{ announcementId: "news", groupId: "cooks", active: 1 }],
      AnnouncementConfirmation: [{ id: "c", announcementId: "news", personId: "ana", completionTime }],
    });
    expect(await database.connection.getRepository("Announcement").hasAnnouncement("ana")).toBe(expected);
  },
);

test("keeps one primary address and phone, and touches only what differs", async () => {
  const configure = async (contact: { email?: string; phoneNumber?: string; mobileCarrierId?: string }) => {
    const people = database.connection.getRepository("Person");
    const owner = { personId: "eva", companyId: "company" };
    await people.configurePrimaryEmail({ ...owner, email: contact.email });
    await people.configurePrimaryPhone({ ...owner, ...contact });
    const statements = people.getQueries().length;
    await people.save();
    const [emails, phones] = database.connection.getRepositories("Email", "Phone");
    const where = { personId: "eva", primary: 1, active: 1 };
    const [email, phone] = [await emails.findOne({ where }), await phones.findOne({ where })];
    return [statements, email?.email, phone?.number, phone?.mobileCarrierId];
  };
  expect(await configure({ mobileCarrierId: "a" })).toEqual([0, undefined, undefined, undefined]);
  expect(await configure({ email: "", phoneNumber: "" })).toEqual([0, undefined, undefined, undefined]);
  const both = { email: "eva@kitchen", phoneNumber: "(555) 123-4567" };
  expect(await configure(both)).toEqual([4, "eva@kitchen", 5551234567, null]);
  expect(await configure(both)).toEqual([0, "eva@kitchen", 5551234567, null]);
  expect(await configure({ mobileCarrierId: "b" })).toEqual([2, "eva@kitchen", 5551234567, "b"]);
  expect(await configure({ email: "new@kitchen", phoneNumber: "" })).toEqual([
    4,
    "new@kitchen",
    undefined,
    undefined,
  ]);
  expect(await configure({ email: "" })).toEqual([2, undefined, undefined, undefined]);
  await expect(configure({ phoneNumber: "none" })).rejects.toThrow("digits");
});

test("a new notification brings its events and ways, each with its mark", async () => {
  await database.marks();
  const notifications = database.connection.getRepository("Notification");
  notifications.createWithMethodAndType({
    locationId: "here",
    companyId: "company",
    roleId: "cooks",
    listTemplateId: "opening",
    methods: ["1", "2"],
    types: ["7"],
  });
  await notifications.save();
  const stored = await notifications.findOne({ where: { listTemplateId: "opening" } });
  expect(stored).toMatchObject({ groupId: "cooks", active: 1 });
  expect(await database.marks()).toEqual([
    `Notification ${stored?.id}`,
    `NotificationHasType ${stored?.id}:7`,
    `NotificationHasMethod ${stored?.id}:1`,
    `NotificationHasMethod ${stored?.id}:2`,
  ]);
});

test("leaves no feature toggle changed on the device", async () => {
  await write({
    FeatureToggle: [
      { uniqueId: "SERVER", activated: 1, localActivated: 0, syncedTime: 5 },
      { uniqueId: "DEVICE", localActivated: 1 },
    ],
  });
  const toggles = database.connection.getRepository("FeatureToggle");
  toggles.revertLocalChanges();
  await toggles.save();
  expect(await toggles.find()).toEqual([
    { uniqueId: "SERVER", activated: 1, localActivated: null, syncedTime: 5 },
  ]);
});
