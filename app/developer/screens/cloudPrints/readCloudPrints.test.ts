/*
 * Writes labels and commands into a test database and reads them back through readCloudPrints, to
 * check the filter, the order and the look-up of names together.
 */
import { expect, test } from "vitest";
import { emptyDatabase } from "../../../testing/database.node";
import { readCloudPrints } from "./readCloudPrints";

const database = emptyDatabase();

test("the device's own requests come with the names of their labels, the latest first", async () => {
  // The rows below spread this and override what differs.
  const request = { type: "LabelPrintRequest", targetDeviceId: "here", data: '{"labelId":"soup"}' };
  // The rows aren't written in order of time. The two that must be left out have the latest time
  // and would come first if they got through, and the data of "other" would also fail to parse.
  await database.write({
    DateCode: [
      { id: "soup", productName: "Tomato soup" },
      { id: "salad", productName: "Lobster salad" },
    ],
    MobileAppCommand: [
      { ...request, id: "first", createTime: 100, completionTime: 110 },
      { ...request, id: "third", createTime: 300, data: '{"labelIds":["salad","gone","soup"]}' },
      { ...request, id: "second", createTime: 200, data: '{"labelId":"gone"}', errorCode: "FAILED" },
      { ...request, id: "elsewhere", createTime: 400, targetDeviceId: "there" },
      { ...request, id: "other", createTime: 400, type: "Restart", data: "not JSON" },
    ],
  });
  const read = () => readCloudPrints(database.connection, "here");
  const prints = await read();
  // Names keep the order of the request, and a request whose label is gone stays with no names.
  expect(prints.map(({ id, labelNames }) => [id, labelNames])).toEqual([
    ["third", ["Lobster salad", "Tomato soup"]],
    ["second", []],
    ["first", ["Tomato soup"]],
  ]);
  expect(prints[1]).toMatchObject({ createTime: 200, completionTime: null, errorCode: "FAILED" });
});
