/*
 * Checks what creating a person and confirming an announcement leave in the database, and what the
 * mutations answer. Both tests share one seeded location and learn from `marks` which tables were
 * written. Calling it also empties it, so a result covers only the writes since the call before.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { files } from "../../platform/files";
import { locationWith } from "../../testing/locationWith.node";

const ANA = "a".repeat(32);
const COOKS = "2".repeat(32);
const NEWS = "3".repeat(32);
const personId = toGlobalId("Person", ANA);
const announcementId = toGlobalId("Announcement", NEWS);

const { mutate, query, rows, marks } = locationWith({
  Person: [{ id: ANA, firstName: "Ana" }],
  Group: [{ id: COOKS, name: "Cooks" }],
  Announcement: [{ id: NEWS }],
});
// Drops earlier marks, so that each test starts from none.
beforeEach(() => marks());

test("a new person is on the list of people, with role, address and picture", async () => {
  // Puts both pictures at the paths that the input names; each accounts for one `File` mark
  // further down.
  await files.write("captured/ben.jpg", "large");
  await files.write("captured/ben-small.jpg", "small");
  const selection = "id firstName preferredLanguage roles { name } emails { email } phoneNumbers { number }";
  const input = {
    firstName: "Ben",
    lastName: "Hall",
    pin: "4711",
    preferredLanguage: "en",
    email: "ben@example.com",
    phoneNumber: "207 555 0199",
    roleIds: [{ roleId: toGlobalId("Role", COOKS), locationId: "placeholder" }],
    profilePic: "captured/ben.jpg",
    profilePicThumbnail: "captured/ben-small.jpg",
  };
  const { person } = await mutate(`createPerson { person { ${selection} profilePic { id } } }`, input, ANA);
  // The phone number comes back without its spaces, as 2075550199, and the role takes its name
  // from the `Group` row with the same database id.
  expect(person).toMatchObject({
    firstName: "Ben",
    preferredLanguage: "en",
    roles: [{ name: "Cooks" }],
    emails: [{ email: "ben@example.com" }],
    phoneNumbers: [{ number: 2075550199 }],
    profilePic: { id: expect.any(String) as string },
  });
  expect((await marks()).toSorted()).toEqual([
    "Email",
    "File",
    "File",
    "Person",
    "Person_Has_Group",
    "Phone",
  ]);
  const { people } = await query("{ people { firstName } }");
  expect(people).toEqual([{ firstName: "Ben" }]);
});

test("what a person answers to an announcement is one row, however often", async () => {
  const confirm = async (input: object) => {
    const selection = "id completionTimestamp failedAttempts person { id } announcement { id }";
    const { announcementConfirmation } = await mutate(
      `createAnnouncementConfirmation { announcementConfirmation { ${selection} } }`,
      { personId, announcementId, ...input },
      ANA,
    );
    return announcementConfirmation;
  };
  // The id joins person and announcement, so repeated answers of the pair meet the same row.
  const id = toGlobalId("AnnouncementConfirmation", `${ANA}_${NEWS}`);
  const common = { id, person: { id: personId }, announcement: { id: announcementId } };
  // A field left out keeps its stored value, while an explicit null clears it: 900 survives the
  // third step and goes in the fourth, where the 3 attempts stay.
  for (const [input, completionTimestamp, failedAttempts] of [
    [{ failedAttempts: 2 }, null, 2],
    [{ completionTimestamp: 900 }, 900, 2],
    [{ failedAttempts: 3 }, 900, 3],
    [{ completionTimestamp: null }, null, 3],
  ] as const) {
    expect(await confirm(input)).toEqual({ ...common, completionTimestamp, failedAttempts });
    expect(await marks()).toEqual(["AnnouncementConfirmation"]);
  }
  expect(await rows("SELECT failedAttempts, completionTime FROM AnnouncementConfirmation")).toEqual([
    { failedAttempts: 3, completionTime: null },
  ]);

  vi.spyOn(console, "error").mockReturnValue();
  await expect(confirm({ personId: null })).rejects.toThrow("Person ID was null");
});
