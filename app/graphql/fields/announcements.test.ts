import { expect, test } from "vitest";
import { fromGlobalId, toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { locationWith } from "../../testing/locationWith.node";

const [ANA, BEN] = ["a", "b"].map((letter) => letter.repeat(32)) as [string, string];
const HOUR = 3600;
const now = nowInSeconds();
const running = { shareAll: 1, expirationDate: now + HOUR };

const { query } = locationWith({
  Person: [{ id: ANA }, { id: BEN }],
  Group: [{ id: "cooks" }],
  PersonHasGroup: [{ personId: ANA, groupId: "cooks" }],
  Announcement: [
    { id: "menu", title: "New menu", ...running },
    { id: "knives", title: "Knives are sharp", ...running, shareAll: 0 },
    { id: "party", title: "Summer party", ...running, startDate: now - HOUR },
    { id: "soon", title: "Next menu", ...running, startDate: now + HOUR },
    { id: "over", title: "Old menu", ...running, expirationDate: now - HOUR },
    { id: "off", title: "No menu", ...running, active: 0 },
  ],
  AnnouncementQuestion: ["c", "a", "b"].map((id, sortOrder) => ({
    id,
    announcementId: "menu",
    prompt: id,
    sortOrder,
  })),
  AnnouncementHasGroup: [{ announcementId: "knives", groupId: "cooks" }],
  AnnouncementConfirmation: [
    { announcementId: "party", personId: ANA, completionTime: now },
    { announcementId: "menu", personId: ANA, failedAttempts: 2 },
  ],
});

const person = (id: string) => `personId: "${toGlobalId("Person", id)}"`;

test.each([
  ["", ["New menu", "Summer party"]],
  [person(ANA), ["Knives are sharp", "New menu"]],
  [person(BEN), ["New menu", "Summer party"]],
  [`${person(ANA)}, shouldShowCompleted: true`, ["Knives are sharp", "New menu", "Summer party"]],
  [`${person(ANA)}, searchString: "MENU"`, ["New menu"]],
])("the filter { %s } gives %o", async (filter, expected) => {
  const { announcements } = await query(`{ announcements(filter: { ${filter} }) { title } }`);
  expect((announcements as { title: string }[]).map(({ title }) => title).toSorted()).toEqual(expected);
});

test("questions come in the company's order", async () => {
  const { announcements } = await query(
    `{ announcements(filter: { searchString: "menu" }) { questions { prompt } } }`,
  );
  expect(announcements).toEqual([{ questions: ["c", "a", "b"].map((prompt) => ({ prompt })) }]);
});

test("a confirmation goes by its person and announcement", async () => {
  const filter = `{ announcementId: ["${toGlobalId("Announcement", "menu")}"], ${person(ANA)} }`;
  const { announcementConfirmations } = await query(
    `{ announcementConfirmations(filter: ${filter}) { id failedAttempts completionTimestamp } }`,
  );
  const [confirmation] = announcementConfirmations as { id: string }[];
  expect(confirmation).toMatchObject({ failedAttempts: 2, completionTimestamp: null });
  expect(fromGlobalId(confirmation?.id ?? "")).toEqual({
    type: "AnnouncementConfirmation",
    id: `${ANA}_menu`,
  });
  const { node } = await query(
    `{ node(id: "${confirmation?.id}") { ... on AnnouncementConfirmation { announcement { title } } } }`,
  );
  expect(node).toEqual({ announcement: { title: "New menu" } });
});
