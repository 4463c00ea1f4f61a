import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../../core/globalId";
import { recentEntries } from "../../../core/logging";
import { insert, leaveLocation, openLocation } from "../../../testing/location.node";
import { idOf } from "../../../testing/people";
import { logMissingItems, missingTemplateDataMessage } from "./logMissingItems";

beforeEach(() => openLocation());
afterEach(leaveLocation);

const fieldsOf = (name: string) => recentEntries().findLast(({ signature }) => signature === name)?.fields;

test("what is stored about a list with missing items goes into the log as it is", async () => {
  const [id, found] = [toGlobalId("ListInstance", idOf("list")), toGlobalId("ItemResult", idOf("found"))];
  await insert("ListInstance", [{ id: idOf("list"), listId: idOf("gone"), instanceTitle: "Opening" }]);
  await insert("ItemResult", [{ id: idOf("found"), listInstanceId: idOf("list") }]);
  await logMissingItems({ id }, [{ id: found }, null]);
  expect(fieldsOf("fetchingItemsError")).toEqual({ listInstanceId: id, itemResults: [found, null] });
  const data = fieldsOf("missingItemData") as Readonly<Record<string, string>>;
  expect(JSON.parse(data.listInstanceData ?? "")).toMatchObject([{ instanceTitle: "Opening" }]);
  expect(JSON.parse(data.itemResultsData ?? "")).toMatchObject([{ id: idOf("found") }]);
  expect(JSON.parse(data.listTemplateData ?? "")).toEqual([]);
  expect(JSON.parse(data.itemTemplatesData ?? "")).toBe(missingTemplateDataMessage);
});
