/*
 * Runs the person and file mutations against a location filled with a few rows, and compares their
 * answers with queries, with raw rows and with the stored files. marks() tells which tables were
 * written since it was last asked, so a test that checks it must first get rid of the marks of its
 * own preparations. Steps within a test often build on the state that the step before left.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import { driveClock } from "../../testing/clock";
import { forgetMarks, insert, LOCATION_ID } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";

const ANA = "a".repeat(32);
const MENU = "1".repeat(32);
/**
 * The digits rise from COOKS to HOSTS, so sorting by groupId gives the roles in just this order.
 * The cast tells the compiler that there are exactly three strings.
 */
const [COOKS, BAR, HOSTS] = ["2", "3", "4"].map((digit) => digit.repeat(32)) as [string, string, string];
const id = toGlobalId("Person", ANA);
const roleId = (role: string) => toGlobalId("Role", role);

// The test about clocking out compares stored times with now to the second, so time must not run
// on by itself between the two.
driveClock();
/**
 * Ana starts without phone or email. Her row for HOSTS is inactive, which makes it a role that she
 * held before; COOKS is the one she holds now.
 */
const { mutate, query, rows, marks } = locationWith({
  Person: [{ id: ANA, firstName: "Ana", lastName: "Costa", pin: "1234" }],
  MobileCarrier: [{ id: "5".repeat(32), name: "north", displayName: "North", active: 1 }],
  Group: [COOKS, BAR, HOSTS].map((role) => ({ id: role, name: role })),
  PersonHasGroup: [
    { personId: ANA, groupId: COOKS },
    { personId: ANA, groupId: HOSTS, active: 0 },
  ],
  File: [{ id: MENU, name: "Menu", local: "menu.pdf" }],
  InformationSubcategory: [{ id: "6".repeat(32), title: "Recipes", categoryId: "food", shareAll: 1 }],
});

/**
 * One selection serves both the mutation and the query, so that their results can be compared
 * whole.
 */
const PROFILE = `id firstName lastName pin isActive preferredLanguage schedulingEmail schedulingSMS schedulingPush
  phoneNumbers { id number typedNumber isPrimary carrier { id displayName } } emails { id email isPrimary }
  roles { id name } profilePic { id fileURI }`;

/**
 * No person is signed in here, which works because updatePerson does not call requirePerson. The
 * favorites test has to pass ANA instead.
 */
const update = async (input: Record<string, unknown>) =>
  (await mutate(`updatePerson { person { ${PROFILE} } }`, { id, ...input }, null)).person;

test("each part of a profile can be changed alone, and the answer is what a query finds", async () => {
  const carrier = toGlobalId("MobileCarrier", "5".repeat(32));
  // The order matters: the carrier goes to the phone that an earlier step added, and switching SMS
  // off must leave the push setting of the step before. The typed "0171 2345678" is kept as it is,
  // while the number loses its space and leading zero and becomes 1712345678.
  const steps: readonly (readonly [input: object, changes: object, tables: readonly string[]])[] = [
    [{ firstName: "Anna ", pin: "4321" }, { firstName: "Anna", lastName: "Costa", pin: "4321" }, ["Person"]],
    [{ email: "ana@example.com" }, { emails: [{ email: "ana@example.com", isPrimary: true }] }, ["Email"]],
    [
      { phoneNumber: "0171 2345678" },
      { phoneNumbers: [{ number: 1712345678, typedNumber: "0171 2345678", carrier: null }] },
      ["Phone"],
    ],
    [{ mobileCarrierId: carrier }, { phoneNumbers: [{ carrier: { displayName: "North" } }] }, ["Phone"]],
    [{ phoneNumber: "", email: "" }, { phoneNumbers: [], emails: [] }, ["Email", "Phone"]],
    [
      { schedulingPush: true, schedulingSMS: true },
      { schedulingPush: true, schedulingSMS: true },
      ["Person"],
    ],
    [{ schedulingSMS: false }, { schedulingPush: true, schedulingSMS: false }, ["Person"]],
    [{ isActive: false }, { isActive: false }, ["Person"]],
  ];
  for (const [input, changes, tables] of steps) {
    const person = await update({ ...input });
    expect(person).toMatchObject(changes);
    expect(await marks()).toEqual(tables);
    // toMatchObject above looks only at the changed fields; this compares the whole profile, so a
    // field that the mutation answers differently from a query shows up as well.
    expect(await query(`{ person(id: "${id}") { ${PROFILE} } }`)).toEqual({ person });
  }
});

test("who is deleted on a break is clocked out, since nobody finds them any more to do it", async () => {
  const now = nowInSeconds();
  const [morning, work, lunch] = ["m", "w", "l"].map((letter) => letter.repeat(32)) as [
    string,
    string,
    string,
  ];
  // The morning punch is already closed, and the second one is still open with a break running in
  // it.
  await insert("ClockPunch", [
    { id: morning, parentId: morning, personId: ANA, clockIn: now - 900, clockOut: now - 600 },
    { id: work, parentId: work, personId: ANA, clockIn: now - 300 },
  ]);
  await insert("ShiftActivity", [{ id: lunch, clockPunchId: work, startTime: now - 60 }]);
  // Drops the marks of the inserted rows, so that the tables listed below come from the update
  // alone.
  await forgetMarks();
  await update({ isActive: false });
  expect(await marks()).toEqual(["Person", "ClockPunch", "ShiftActivity"]);
  // The closed punch keeps its own end, now - 600. Only the open one ends now, together with its
  // break.
  expect(await rows("SELECT clockOut FROM ClockPunch ORDER BY clockIn")).toEqual([
    { clockOut: now - 600 },
    { clockOut: now },
  ]);
  expect(await rows("SELECT endTime FROM ShiftActivity")).toEqual([{ endTime: now }]);
  // Makes Ana active again and clears the marks that this leaves.
  await update({ isActive: true });
  await forgetMarks();
});

test("the contacts that a person sees are changed, and coworkers see them then, also when none was marked", async () => {
  const active = { personId: ANA, primary: 0, active: 1 };
  const { write } = dbManager.connections;
  const [phones, emails] = [write.getRepository("Phone"), write.getRepository("Email")];
  // Both contacts are stored with primary 0, so nothing tells the mutation which one is meant
  // except that the person has no other.
  phones.create({ ...active, number: 2075550142 });
  emails.create({ ...active, id: "7".repeat(32), email: "ana@example.com" });
  await Promise.all([phones.save(), emails.save()]);
  const mobileCarrierId = toGlobalId("MobileCarrier", "5".repeat(32));
  // Only the phone was touched, by giving it a carrier, and so it becomes primary. The email was
  // not part of the input and stays unmarked.
  expect(await update({ mobileCarrierId })).toMatchObject({
    phoneNumbers: [{ number: 2075550142, isPrimary: true, carrier: { displayName: "North" } }],
    emails: [{ email: "ana@example.com", isPrimary: false }],
  });
  // The old address is replaced and not joined by a second one, and the changed row is now marked.
  expect(await update({ email: "ana@new.example" })).toMatchObject({
    emails: [{ email: "ana@new.example", isPrimary: true }],
  });
  expect(await update({ phoneNumber: "", email: "" })).toMatchObject({ phoneNumbers: [], emails: [] });
});

test("of two phones of which none is marked, the one that people see is changed", async () => {
  const phones = dbManager.connections.write.getRepository("Phone");
  // The phone with the higher id is created first. The update is expected to hit 2075550111, the
  // later one with the lower id, so the order of creation is not what decides.
  for (const [id, number] of [
    ["9", 2075550199],
    ["1", 2075550111],
  ] as const)
    phones.create({ id: id.repeat(32), personId: ANA, primary: 0, active: 1, number });
  await phones.save();
  expect(await update({ phoneNumber: "2075550122" })).toMatchObject({
    phoneNumbers: [
      { number: 2075550122, isPrimary: true },
      { number: 2075550199, isPrimary: false },
    ],
  });
});

test("roles come and go, and one held before gets its old row back", async () => {
  const ids = async (...roles: readonly string[]) => {
    const person = (await update({ roleIds: roles.map(roleId) })) as { roles: { id: string }[] };
    return person.roles.map((role) => role.id);
  };
  // The roles are asked for as HOSTS, BAR and come back as BAR, HOSTS, so the answer does not
  // follow the order of the input. COOKS, held until now, is dropped because no formerRoleIds
  // limit the change.
  expect(await ids(HOSTS, BAR)).toEqual([BAR, HOSTS].map(roleId));
  expect(await ids(COOKS)).toEqual([roleId(COOKS)]);
  // Three rows in all: the two from the setup and one for BAR. Giving up a role sets active to 0
  // and keeps the row, and COOKS came back by switching its old row on.
  expect(await rows("SELECT groupId, active FROM Person_Has_Group ORDER BY groupId")).toEqual([
    { groupId: COOKS, active: 1 },
    { groupId: BAR, active: 0 },
    { groupId: HOSTS, active: 0 },
  ]);
});

test("somebody who chooses among the roles on their screen leaves those that came or went meanwhile", async () => {
  await update({ roleIds: [COOKS, HOSTS].map(roleId) });
  // The screen knew only of COOKS. It was held and is not chosen, so it goes; BAR is new and
  // comes; HOSTS is in neither list and stays.
  const choice = { roleIds: [roleId(BAR)], formerRoleIds: [roleId(COOKS)] };
  expect(await update(choice)).toMatchObject({ roles: [{ id: roleId(BAR) }, { id: roleId(HOSTS) }] });
  // Now BAR and HOSTS are held, but the screen still believes in all three. BAR was deselected and
  // goes. COOKS is in both lists, so the person did not change it, and it stays away as it went
  // meanwhile.
  const later = { roleIds: [COOKS, HOSTS].map(roleId), formerRoleIds: [COOKS, BAR, HOSTS].map(roleId) };
  expect(await update(later)).toMatchObject({ roles: [{ id: roleId(HOSTS) }] });
});

test("a new picture lies in the location's folder, with its small one", async () => {
  await files.write("captured/face.jpg", "face");
  await files.write("captured/face-small.jpg", "small");
  const input = { profilePic: "captured/face.jpg", profilePicThumbnail: "captured/face-small.jpg" };
  const person = (await update(input)) as { profilePic: { fileURI: string } };
  expect(await files.readText(person.profilePic.fileURI)).toBe("face");
  // The small picture is a File row of its own, marked by isThumb. Its local is relative to the
  // location, which is why it needs getFullPath, while the fileURI above can be read directly.
  const [small] = await rows("SELECT local, personId FROM File WHERE isThumb = 1");
  expect(small?.personId).toBe(ANA);
  expect(await files.readText(getFullPath(String(small?.local), LOCATION_ID))).toBe("small");
});

test("a file is starred and unstarred through one row, which is the same on all devices", async () => {
  const star = (active: number) => {
    const input = { fileId: toGlobalId("CompanyFile", MENU), active };
    return mutate("updatePersonsFavoriteFiles { person { id favoriteFiles { name isActive } } }", input, ANA);
  };
  const starred = { person: { id, favoriteFiles: [{ name: "Menu", isActive: true }] } };
  expect(await star(1)).toEqual(starred);
  expect(await star(0)).toEqual({ person: { id, favoriteFiles: [] } });
  expect(await star(1)).toEqual(starred);
  const stars = await rows("SELECT id FROM Person_Has_File");
  expect(stars).toHaveLength(1);

  await dbManager.runWriteQuery("DELETE FROM Person_Has_File");
  // With the row deleted, starring must create it anew, and the same id comes out because it is
  // computed from the person and the file.
  await star(1);
  expect(await rows("SELECT id FROM Person_Has_File")).toEqual(stars);
  // Older devices gave each star an id of its own.
  await insert("PersonHasFile", [{ personId: ANA, fileId: MENU }]);
  // Two rows now stand for the same person and file. Unstarring must leave neither of them
  // showing.
  expect(await star(0)).toEqual({ person: { id, favoriteFiles: [] } });
});

test("a new file goes to the end of its folder in the library", async () => {
  const subcategoryId = toGlobalId("InformationSubcategory", "6".repeat(32));
  const names = ["Soup", "Stock"];
  // Both files are captured under the same path, so each is written just before the mutation that
  // takes it. The width 12.4 comes back as 12, and the height that was not given as null.
  for (const name of names) {
    await files.write("captured/page.png", name);
    const input = { subcategoryId, name, local: "captured/page.png", fileExtension: "png", width: 12.4 };
    const selection = "companyFile { id name fileURI fileExtension isUploaded width height html }";
    expect(await mutate(`createInformationFile { ${selection} }`, input, ANA)).toMatchObject({
      companyFile: { name, fileExtension: "png", isUploaded: false, width: 12, height: null },
    });
  }
  const { node } = await query(
    `{ node(id: "${subcategoryId}") { ... on InformationSubcategory { files { name } } } }`,
  );
  expect(node).toEqual({ files: names.map((name) => ({ name })) });
});

test.each([
  ["a role that is none", { roleIds: ["cooks"] }, "is no id of a Role"],
  ["a carrier that is none", { mobileCarrierId: roleId(BAR) }, "is no id of a MobileCarrier"],
  ["a picture that is not there", { firstName: "x", profilePic: "captured/none.jpg" }, ""],
])("%s changes nothing", async (_, input, message) => {
  // Asking for the marks also clears them, so the empty list below speaks for the refused update
  // alone.
  await marks();
  // The bad ids fail before anything is changed. The missing picture fails while it is being kept,
  // before the first name sent along with it is stored.
  await expect(update(input)).rejects.toThrow(message);
  expect(await marks()).toEqual([]);
});
