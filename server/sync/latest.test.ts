/*
 * Sends rows through a running local server and checks which version stands when devices write one
 * id without hearing of each other. The tests share the server but make their own random ids, so
 * their rows don't meet. The rules come from mergeLatest.
 */
import { expect, test } from "vitest";
import { connectDevice, rowsOfTable } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { randomId } from "../connection/secrets";

const server = await startLocalServer({});

test("a row that two tablets write under one id stands as the later one says, and both hear of it", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  const id = randomId();
  const said = (lastRecordedValue: number | null, updateTime: number, active = 1) => ({
    id,
    lastRecordedValue,
    updateTime,
    active,
  });
  // Order matters, as each step meets the row that the last one left standing. The repeated batch
  // ties at 50 and would win as the later arrival, but that tablet has changed no column since it
  // last sent the row. The value 43 loses because 55 is before 60.
  const steps = [
    ["the first one", a, said(41, 50), said(41, 50)],
    ["of the same second, the later arrival", b, said(42, 50), said(42, 50)],
    ["the first batch once more", a, said(41, 50), said(42, 50)],
    ["cleared since", b, said(42, 60, 0), said(42, 60, 0)],
    ["measured before, but sent later", a, said(43, 55), said(42, 60, 0)],
    ["measured since", a, said(44, 70), said(44, 70)],
    ["cleared before, but sent later", b, said(42, 65, 0), said(44, 70)],
  ] as const;
  for (const [what, device, sent, standing] of steps) {
    // Taken before sending, so that a row that loses must also bring the standing one down again.
    const before = (await device.syncDown(0)).proposedServerTimeStamp ?? 0;
    await device.syncUp("ItemTemplateSavedValue", sent);
    const news = rowsOfTable((await device.syncDown(before)).data, "ItemTemplateSavedValue");
    expect(news, what).toMatchObject([standing]);
  }
});

test("an older tablet takes an item from somebody without a new time", async () => {
  const device = await connectDevice(server.address);
  const row = {
    id: randomId(),
    itemTemplateId: "gas",
    assignedId: "ana",
    updateTime: 50,
    persist: 1,
    active: 1,
  };
  await device.syncUp("ItemAssignment", row);
  const syncedTime = (await device.syncDown(0)).proposedServerTimeStamp ?? 0;
  const ended = { ...row, persist: null, active: 0 };
  // The time stays 50 on both sides, and only an earlier one loses.
  await device.syncUp("ItemAssignment", { ...ended, syncedTime });
  expect(server.database().query("SELECT * FROM ItemAssignment WHERE id = ?", row.id)).toMatchObject([ended]);
});
