/*
 * Checks against a running test server which rows from the live line may replace those that the
 * device has just sent. Each test starts with a finished download, uploads a row with `syncUp`,
 * then feeds `commitLiveUpdates` by hand and reads back what the device has stored.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { getTime } from "../../core/time/serverTime";
import { driveClock } from "../../testing/clock";
import { type RunningLocation, startLocation } from "../../testing/runningLocation.node";
import { commitLiveUpdates } from "./commit";
import { receiveData } from "./receive";
import { syncUp } from "./syncUp";

driveClock();
let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
  await location.download();
});
afterEach(() => location.stop());

test("a row that was on its way while a newer one was sent does not take that one's place", async () => {
  const lists = location.write.getRepository("ListInstance");
  const { id } = lists.create({ locationId: location.locationId, completionTime: 5 });
  await lists.save();
  // Read before the upload, since `syncUp` deletes the marks of what it has sent.
  const marks = await location.write.getRepository("DirtyEvent").find({ where: { itemId: id } });
  // The server's clock was a day ahead once, and the versions of its rows still are.
  location.serverClock.ahead = 86_400_000;
  location.server.database().clock.read();
  location.serverClock.ahead = 8000;
  await syncUp(location.write, marks);
  // The device's time has to follow the server's present clock, 8 seconds ahead, and not the
  // versions, which are a day ahead.
  expect(Math.abs(getTime() - location.serverClock.now())).toBeLessThan(1000);

  const receive = async (syncedTime: number, completionTime: number | null) => {
    const keys = ["id", "completionTime", "syncedTime"];
    const update = { table: "ListInstance", keys, rows: [[id, completionTime, syncedTime]] };
    await commitLiveUpdates(location.write, update, syncedTime);
    return (await lists.findOne({ where: { id } }))?.completionTime;
  };
  const [server] = location.server.database().query("SELECT syncedTime FROM ListInstance WHERE id = ?", id);
  const stored = Number(server?.syncedTime);
  // Four seconds before the stored version the row is overtaken, and 5 stays; four seconds after
  // it, 7 gets in. Either distance keeps clear of the same second, whose rows are dropped.
  expect(await receive(stored - 4, null)).toBe(5);
  expect(await receive(stored + 4, 7)).toBe(7);
});

test("an answer that was sent takes nothing from the live line before a download has brought its choices", async () => {
  const { write, server } = location;
  const answers = write.getRepository("ItemResult");
  const { id } = answers.create({ locationId: location.locationId });
  await answers.save();
  await syncUp(write, await write.getRepository("DirtyEvent").find());
  const [sent] = server.database().query("SELECT syncedTime FROM ItemResult WHERE id = ?", id);
  // Newer than the sent version, so its age can't be what holds the row back.
  const later = Number(sent?.syncedTime) + 4;
  const receive = async () => {
    const update = {
      table: "ItemResult",
      keys: ["id", "resultDouble", "syncedTime"],
      rows: [[id, 7, later]],
    };
    await commitLiveUpdates(write, update, later);
    return (await answers.findOne({ where: { id } }))?.resultDouble;
  };
  // The same update comes twice. Only the download in between, which moves the last sync time on,
  // lets it through.
  expect(await receive()).toBeNull();
  await receiveData(write);
  expect(await receive()).toBe(7);
});
