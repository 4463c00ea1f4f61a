/*
 * Checks the plain functions behind the work order screens without drawing anything: how a
 * reference number is put together, which posts count as unread or flagged, and which templates a
 * search finds.
 */
import { expect, test } from "vitest";
import { getFlaggedPosts, getUnreadPosts } from "./components/posts";
import { getInstanceReferenceNumber } from "./components/workOrderTexts";
import { getFilteredTemplates } from "./screens/templates/getFilteredTemplates";

test("a work order has a number once the server has given one", () => {
  const template = { referenceName: "REP" };
  expect(getInstanceReferenceNumber({ referenceId: "7", template })).toBe("REP-7");
  expect(getInstanceReferenceNumber({ referenceId: null, template })).toBe("");
  expect(getInstanceReferenceNumber({ referenceId: "7", template: { referenceName: null } })).toBe("7");
});

test("posts are new to whoever neither wrote nor read them, and nobody has flagged the resolved ones", () => {
  const by = (id: string, flagType: string, ...readers: readonly string[]) => ({
    author: { id },
    flagType,
    noteReaders: readers.map((reader) => ({ reader: { id: reader } })),
  });
  // For ana, the first post is her own and the third she has read, so only the second is unread.
  // Without a person nothing is unread.
  const posts = [by("ana", "FLAGGED"), by("ben", "RESOLVED", "cleo"), by("ben", "NONE", "ana")];
  expect(getUnreadPosts(posts, "ana")).toEqual([posts[1]]);
  expect(getFlaggedPosts(posts, "ana")).toEqual([posts[0]]);
  expect([getUnreadPosts(posts, undefined), getFlaggedPosts(null, "ana")]).toEqual([[], []]);
});

test.each([
  ["", ["Door repair", "Pests"]],
  ["  ", ["Door repair", "Pests"]],
  [" REPAIR ", ["Door repair"]],
  ["door  repair", ["Door repair"]],
])("the search for %j finds the templates %j", (search, names) => {
  // The third template has "Repair" in its name but no properties, so even " REPAIR " must not
  // find it.
  const properties = [{}];
  const templates = [
    { name: "Door repair", properties },
    { name: "Pests", properties },
    { name: "Repair without items", properties: [] },
  ];
  expect(getFilteredTemplates(templates, search).map(({ name }) => name)).toEqual(names);
});
