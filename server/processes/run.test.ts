/*
 * Runs cooling, reheating and holding processes on a local server whose clock stands still until a
 * test moves it. A test starts processes over the API, sends answers and submissions as tablets
 * do, with the time at which they were made, and then reads the rows that the server keeps. Much
 * of it is about answers that arrive late, in another order or from two tablets, which must lead
 * to the same end as if they had come at once. The server and its database are shared by all tests
 * here.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { WorkflowState } from "../../app/database/entities";
import { ERRORS } from "../../app/listEngine/constants";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { type ProcessName, type ProductName, productIdOf } from "../demo/content/products";
import { personIdOf } from "../demo/location";

const MINUTE = 60_000;
/**
 * In milliseconds, while the database keeps seconds. That is why now / 1000 appears wherever a
 * time is sent or compared.
 */
let now = new Date(2026, 2, 11, 9, 30).getTime();
const server = await startLocalServer({ clock: { now: () => now } });
let tom: Awaited<ReturnType<typeof signInPerson>>;

beforeEach(async () => {
  // A day later, what earlier tests left open is long overdue and can't be mistaken for something
  // that this test has started.
  now += 24 * 60 * MINUTE;
  tom = await signInPerson(server.address, personIdOf("Tom Becker"));
});

/**
 * After `now` has moved, the next look through this function already finds processes failed or a
 * step further, without a request in between. A missing row gives an empty one, so that an
 * expectation fails on its fields and not on undefined.
 */
const find = (sql: string, ...values: string[]): Row => server.database().query(sql, ...values)[0] ?? {};

const start = async (process: ProcessName, product: ProductName) => {
  const { id } = find("SELECT id FROM Workflow WHERE name = ? AND active = 1", process);
  const { workflowInstance } = await tom.mutate("createWorkflowInstance { workflowInstance { id } }", {
    productId: toGlobalId("Product", productIdOf(product)),
    workflowId: toGlobalId("Workflow", String(id)),
  });
  const globalId = (workflowInstance as { readonly id: string }).id;
  // Mutations take the global id, but the SQL in these tests needs the database's own. The newest
  // row is the right one only while starts are awaited one by one.
  const own = find("SELECT id FROM WorkflowInstance ORDER BY rowid DESC LIMIT 1").id;
  return { globalId, id: String(own) };
};

const stateOf = (id: string) => {
  const { status, currentStateNumber, lastValue, endTime } = find(
    "SELECT * FROM WorkflowInstance WHERE id = ?",
    id,
  );
  return { status, step: currentStateNumber, lastValue, endTime };
};

/**
 * Gives the newest check whatever its state. While a process goes on this is the open one, and
 * after its end the one that was closed last.
 */
const checkOf = (id: string) =>
  find("SELECT * FROM ListInstance WHERE workflowInstanceId = ? ORDER BY rowid DESC LIMIT 1", id);

const itemOf = (list: Row) =>
  find("SELECT * FROM ItemResult WHERE listInstanceId = ? AND sortOrder = 0", String(list.id));

/**
 * Changes the answer without submitting its check. Null for both temperature and time clears it.
 * The default device is looked up at each call, so it belongs to the person signed in for the
 * current test.
 */
const measure = (temperature: number | null, completionTime: number | null, list: Row, { device } = tom) =>
  device.syncUp("ItemResult", {
    ...itemOf(list),
    resultDouble: temperature,
    completionTime,
    personId: personIdOf("Tom Becker"),
  });
/**
 * Sends back the row as the caller holds it. A row fetched earlier therefore acts like the copy on
 * a tablet that was offline.
 */
const submit = (time: number, list: Row, { device } = tom) =>
  device.syncUp("ListInstance", { ...list, completionTime: time, submitTime: time });

/** Answers a check with a temperature from a device, which measured it `minutesAgo`. */
const check = async (
  id: string,
  temperature: number | null,
  minutesAgo = 0,
  list = checkOf(id),
  person = tom,
) => {
  // Both the answer and the submission carry the time of measuring, not that of sending.
  const time = now / 1000 - minutesAgo * 60;
  await measure(temperature, time, list, person);
  await submit(time, list, person);
};

test("three products cool side by side: in time, with a warm check, and not looked after", async () => {
  const [stock, chowder, soup] = [
    await start("Two-stage cooling", "Veal stock"),
    await start("Two-stage cooling", "Clam chowder"),
    await start("Two-stage cooling", "Roasted tomato soup"),
  ];
  const began = now / 1000;
  // The first step is due after 120 minutes and can be made up to 30 minutes late. At minute 100
  // the 68 ends it, and the second step gets 240 minutes from then on.
  now += 100 * MINUTE;
  await check(stock.id, 68);
  await check(chowder.id, 90);
  expect(stateOf(stock.id)).toMatchObject({ status: null, step: 2, lastValue: "68" });
  expect(checkOf(stock.id)).toMatchObject({ completionTime: null, deadline: now / 1000 + 240 * 60 });
  // The chowder isn't cold enough yet, and has until the same time as before.
  expect(stateOf(chowder.id)).toMatchObject({ status: null, step: 1, lastValue: "90" });
  expect(checkOf(chowder.id)).toMatchObject({ completionTime: null, deadline: began + 120 * 60 });

  now += 51 * MINUTE;
  // It is minute 151 now, but the process ended at minute 150, when its time ran out, and not when
  // somebody looked.
  expect(stateOf(chowder.id)).toMatchObject({ status: "FAIL", endTime: began + 150 * 60 });
  expect(stateOf(soup.id)).toMatchObject({ status: "FAIL", lastValue: null });
  await check(stock.id, 40);
  expect(stateOf(stock.id)).toMatchObject({ status: "SUCCESS", step: 2, endTime: now / 1000 });
});

test("a check counts from when it was made, though its device had no connection for hours", async () => {
  const { id } = await start("Two-stage cooling", "Veal stock");
  const list = checkOf(id);
  now += 200 * MINUTE;
  expect(stateOf(id)).toMatchObject({ status: "FAIL" });
  // Minute 200 less 90 is minute 110, before the step was due at 120. The failure is taken back,
  // and the second step counts from minute 110.
  await check(id, 65, 90, list);
  expect(stateOf(id)).toMatchObject({ status: null, step: 2, endTime: null });
  expect(checkOf(id)).toMatchObject({ displayTime: now / 1000 - 90 * 60, completionTime: null });
});

test("what was measured in time counts, though nobody submits it: held food waits for that, other food goes on", async () => {
  const [stock, chowder, potatoes, soup] = [
    await start("Two-stage cooling", "Veal stock"),
    await start("Two-stage cooling", "Clam chowder"),
    await start("Hot holding", "Mashed potatoes"),
    await start("Hot holding", "Roasted tomato soup"),
  ];
  const soupList = checkOf(soup.id);
  await measure(160, now / 1000, soupList);
  now += 115 * MINUTE;
  const measured = now / 1000;
  const [stockList, chowderList, potatoList] = [stock, chowder, potatoes].map(({ id }) => checkOf(id));
  await measure(68, measured, stockList!);
  await measure(90, measured, chowderList!);
  await measure(150, measured, potatoList!);
  now += 35 * MINUTE;
  // This is minute 150 exactly. An answer that nobody has submitted counts for cooling food only
  // once the last moment has passed, so the step still waits.
  expect(stateOf(stock.id)).toMatchObject({ status: null, step: 1 });

  now += 165 * MINUTE;
  // At minute 315 the three differ: 90 was never cold enough, 150 waits for its submission because
  // the food is held, and 68 has ended the step as of minute 115.
  expect(stateOf(chowder.id)).toMatchObject({ status: "FAIL", lastValue: "90" });
  expect(stateOf(potatoes.id)).toMatchObject({ status: null, step: 1 });
  expect(stateOf(stock.id)).toMatchObject({ status: null, step: 2 });
  expect(checkOf(stock.id)).toMatchObject({ completionTime: null, deadline: measured + 240 * 60 });
  // The server has closed the check itself, with the time of the measurement and the person who
  // made it.
  expect(find("SELECT * FROM ListInstance WHERE id = ?", String(stockList!.id))).toMatchObject({
    completionTime: measured,
    submitPersonId: personIdOf("Tom Becker"),
  });
  // This goes into the check of the first step, which is over. Only what is measured in the
  // current step can move it on, so the 45 changes nothing.
  await check(stock.id, 45, 0, stockList);
  expect(stateOf(stock.id)).toMatchObject({ status: null, step: 2, lastValue: "68" });

  // Holding asks for a check every 120 minutes. Counted from the measurements at minutes 115 and
  // 0, the next would be due at 235 and 120, both before minute 315, so it is due at the moment of
  // submission.
  for (const list of [potatoList!, soupList]) await submit(now / 1000, list);
  // It would have been due already, and can still be made.
  for (const { id } of [potatoes, soup])
    expect(checkOf(id)).toMatchObject({ completionTime: null, deadline: now / 1000 });

  // Nobody knows when it was cold.
  now += 300 * MINUTE;
  // The second step was due 240 minutes after the 68 and could be made 60 minutes late, which
  // gives 300.
  expect(stateOf(stock.id)).toMatchObject({ status: "FAIL", step: 2, endTime: measured + 300 * 60 });
});

test("of what two tablets measure in one check the same decides, whichever reaches the server first", async () => {
  const priya = await signInPerson(server.address, personIdOf("Priya Raman"));
  const began = now / 1000;
  const at = (minute: number) => began + minute * 60;
  // Food that cools or heats is decided by a good value in time, even if a worse one follows: 165
  // wins over 150. Held food is decided by the bad one, so 120 wins over 150. Of two equal values
  // the earlier gives the end time.
  const cases = [
    {
      process: "Two-stage cooling",
      product: "Veal stock",
      measured: [
        [95, 90],
        [100, 68],
      ],
      end: { status: null, step: 2, lastValue: "68" },
    },
    {
      process: "Reheating",
      product: "Clam chowder",
      measured: [
        [95, 165],
        [100, 150],
      ],
      end: { status: "SUCCESS", lastValue: "165", endTime: at(95) },
    },
    {
      process: "Reheating",
      product: "Roasted tomato soup",
      measured: [
        [95, 165],
        [100, 165],
      ],
      end: { status: "SUCCESS", lastValue: "165", endTime: at(95) },
    },
    {
      process: "Hot holding",
      product: "Mashed potatoes",
      measured: [
        [95, 120],
        [100, 150],
      ],
      end: { status: "FAIL", lastValue: "120", endTime: at(95) },
    },
  ] as const;
  const runs = [];
  for (const { process, product, measured, end } of cases)
    for (const isLate of [false, true])
      for (const order of [measured, measured.toReversed()]) {
        // All runs start before the clock moves, so `at` means the same minute for each of them.
        const { id } = await start(process, product);
        const list = checkOf(id);
        const send = async (which: 0 | 1) => {
          const [minute, temperature] = order[which]!;
          // Turns the fixed minute into minutes before the present, so the answer keeps its time
          // whether it is sent at minute 101 or at minute 300. The first to be sent comes from one
          // tablet, the second from the other, and both write into the same check.
          await check(id, temperature, (now / 1000 - at(minute)) / 60, list, [tom, priya][which]);
        };
        runs.push({ id, send, isLate, end });
      }

  now += 101 * MINUTE;
  // Every run gets its first answer now. The second follows at once or, for the late runs, 199
  // minutes on, when a process may have to be opened again.
  for (const { send } of runs) await send(0);
  for (const { send, isLate } of runs) if (!isLate) await send(1);
  // By now, food that nobody has looked after has failed.
  now += 199 * MINUTE;
  for (const { send, isLate } of runs) if (isLate) await send(1);
  for (const { id, end } of runs) {
    expect(stateOf(id)).toMatchObject(end);
    const open = `SELECT deadline FROM ListInstance
      WHERE workflowInstanceId = ? AND active = 1 AND completionTime IS NULL`;
    // An ended process must leave no open check behind. The cooling one has exactly one, due 240
    // minutes after the 68 at minute 100, in whatever order the answers came.
    expect(server.database().query(open, id)).toEqual(end.status ? [] : [{ deadline: at(100 + 240) }]);
  }
});

test("a temperature that somebody has corrected doesn't count, unless food was as good once more after its time", async () => {
  const [potatoes, stock, chowder] = [
    await start("Hot holding", "Mashed potatoes"),
    await start("Two-stage cooling", "Veal stock"),
    await start("Reheating", "Clam chowder"),
  ];
  const [list, stockList, chowderList] = [checkOf(potatoes.id), checkOf(stock.id), checkOf(chowder.id)];
  const item = itemOf(list);
  const priya = await signInPerson(server.address, personIdOf("Priya Raman"));
  /** Sends what a tablet keeps of an answer when somebody changes it. */
  const sendCorrected = ({ listInstanceId, itemTemplateId }: Row, resultDouble: number, time: number) =>
    priya.device.syncUp("ItemAudit", {
      id: `${resultDouble}`,
      listInstanceId,
      itemTemplateId,
      resultDouble,
      completionTime: time,
      personId: personIdOf("Tom Becker"),
      auditPersonId: personIdOf("Priya Raman"),
      createTime: now / 1000,
    });

  now += MINUTE;
  const typed = now / 1000;
  await measure(165, typed, chowderList, priya);
  await measure(15, typed, list, priya);
  await tom.device.syncUp("ItemResult", { ...item, resultDouble: 150, completionTime: typed + 1 });
  await submit(typed + 1, list);
  // The 150 has only replaced the 15 of another tablet, and nothing says yet that somebody
  // corrected it. So the 15 still counts, and held food fails by it.
  expect(stateOf(potatoes.id)).toMatchObject({ status: "FAIL", lastValue: "15" });
  // The correction is made in the same minute as the 15 was typed, which is within the 5 minutes
  // of a slip. The 15 drops out and the process is open again.
  await sendCorrected(item, 15, typed);
  expect(stateOf(potatoes.id)).toMatchObject({ status: null, endTime: null, lastValue: "150" });

  // This tablet had no connection, and somebody has measured once more.
  now += 200 * MINUTE;
  expect(stateOf(stock.id)).toMatchObject({ status: "FAIL" });
  await sendCorrected(itemOf(stockList), 68, typed);
  // The 68 from minute 1 is corrected only at minute 201, after the step's last moment at 150, and
  // the 50 that stands now is good too. So the 68 stays and ends the first step.
  await check(stock.id, 50, 0, stockList, priya);
  expect(stateOf(stock.id)).toMatchObject({ status: null, step: 2, lastValue: "68" });

  expect(stateOf(chowder.id)).toMatchObject({ status: "SUCCESS", lastValue: "165", endTime: typed });
  await sendCorrected(itemOf(chowderList), 165, typed);
  // Here the value that stands last is not good. The late correction therefore removes the 165,
  // and the success it had brought turns into a failure.
  await check(chowder.id, 65, 0, chowderList, priya);
  expect(stateOf(chowder.id)).toMatchObject({ status: "FAIL", lastValue: "65" });
});

test("a temperature that somebody corrects at once was only mistyped, also where another tablet's has replaced it", async () => {
  const { id } = await start("Hot holding", "Mashed potatoes");
  const list = checkOf(id);
  const item = itemOf(list);
  const priya = await signInPerson(server.address, personIdOf("Priya Raman"));
  now += MINUTE;
  const typed = now / 1000;
  // Each entry is a device, a temperature and the seconds after the first. The 15 is already
  // replaced by the other tablet's 155 when its own person types 150 eight seconds later. If the
  // 15 still counted, the process would fail.
  const measured = [
    [tom, 15, 0],
    [priya, 155, 5],
    [tom, 150, 8],
  ] as const;
  for (const [{ device }, resultDouble, seconds] of measured)
    await device.syncUp("ItemResult", { ...item, resultDouble, completionTime: typed + seconds });
  await submit(typed + 10, list);
  expect(stateOf(id)).toMatchObject({ status: null, lastValue: "150" });
});

test("a temperature that somebody clears gives way to the last one that still stands, in each step", async () => {
  const [stock, chowder] = [
    await start("Two-stage cooling", "Veal stock"),
    await start("Two-stage cooling", "Clam chowder"),
  ];
  const mistype = async (id: string, temperature: number) => {
    // Nothing is submitted and time has not run out, so even a good value like 68 shows up as the
    // last one without ending the step. That leaves the check open for clearing it.
    await measure(temperature, now / 1000, checkOf(id));
    expect(stateOf(id)).toMatchObject({ lastValue: String(temperature) });
    await measure(null, null, checkOf(id));
  };
  await mistype(chowder.id, 68);
  expect(stateOf(chowder.id)).toMatchObject({ step: 1, lastValue: null });
  for (const [temperature, step] of [
    [90, 1],
    [68, 2],
  ] as const) {
    await check(stock.id, temperature);
    await mistype(stock.id, 50);
    // In the second round the 50 was typed in step 2, where nothing else has been measured. The
    // last value then falls back to the 68 that ended step 1.
    expect(stateOf(stock.id)).toMatchObject({ step, lastValue: String(temperature) });
  }
  // The second step ends 240 + 60 = 300 minutes after it began, so 301 is just too late for both.
  now += 301 * MINUTE;
  expect(stateOf(chowder.id)).toMatchObject({ status: "FAIL", lastValue: null });
  expect(stateOf(stock.id)).toMatchObject({ status: "FAIL", lastValue: "68" });
});

test("held food is checked again each time that it is due, until it is too cold or the last check is done", async () => {
  const [potatoes, chowder] = [
    await start("Hot holding", "Mashed potatoes"),
    await start("Hot holding", "Clam chowder"),
  ];
  now += MINUTE;
  const began = now / 1000;
  // All five are entered at the same moment. The first ends the check that is open, but the next
  // one shows only 105 minutes later, so the others come too early to end it. They do change the
  // last value, and the check stays due at minute 120.
  for (const temperature of [150, 149, 148, 147, 146]) await check(potatoes.id, temperature);
  expect(stateOf(potatoes.id)).toMatchObject({ status: null, lastValue: "146" });
  expect(checkOf(potatoes.id)).toMatchObject({ displayTime: began + 105 * 60, deadline: began + 120 * 60 });

  for (const temperature of [150, null, 145]) {
    if (temperature !== 145) now += 120 * MINUTE;
    await check(potatoes.id, temperature);
    expect(stateOf(potatoes.id)).toMatchObject({ status: null });
    // A check submitted without a temperature is followed by one that shows at once. The 145 is
    // entered there without moving the clock, and after it the next check shows in 105 minutes
    // again.
    const displayTime = now / 1000 + (temperature === null ? 0 : 105 * 60);
    expect(checkOf(potatoes.id)).toMatchObject({ displayTime, completionTime: null });
  }
  now += 120 * MINUTE;
  const lastCheck = checkOf(potatoes.id);
  await check(potatoes.id, 139);
  expect(stateOf(potatoes.id)).toMatchObject({ status: "SUCCESS", lastValue: "139" });
  // Another tablet had measured 130 in the last check a minute before the 139. For held food the
  // bad value decides, so the success is withdrawn and the end moves back by that minute.
  await check(potatoes.id, 130, 1, lastCheck, await signInPerson(server.address, personIdOf("Priya Raman")));
  expect(stateOf(potatoes.id)).toMatchObject({ status: "FAIL", lastValue: "130", endTime: now / 1000 - 60 });
  expect(stateOf(chowder.id)).toMatchObject({ status: "FAIL", lastValue: null });
  const soup = await start("Hot holding", "Clam chowder");
  await check(soup.id, 120);
  expect(stateOf(soup.id)).toMatchObject({ status: "FAIL", lastValue: "120" });
});

test.each([Number.MAX_SAFE_INTEGER, -Number.MAX_SAFE_INTEGER])(
  "a check that a device has done at %i holds up no other process",
  async (time) => {
    const [chowder, stock] = [
      await start("Hot holding", "Clam chowder"),
      await start("Two-stage cooling", "Veal stock"),
    ];
    // The check's own times are replaced as well, so the extreme number reaches the server in the
    // submitted list and not only in the answer. A time in the future is cut down to the present
    // when measurements are read, but one far in the past is kept.
    const list = { ...checkOf(chowder.id), displayTime: time, deadline: time, expireTime: time };
    await measure(150, time, list);
    await submit(time, list);
    await check(stock.id, 68);
    expect(stateOf(stock.id)).toMatchObject({ step: 2 });
  },
);

test("a process that can't go on holds up no other one", async () => {
  const [stock, potatoes] = [
    await start("Two-stage cooling", "Veal stock"),
    await start("Hot holding", "Mashed potatoes"),
  ];
  const log = vi.spyOn(console, "error").mockReturnValue();
  onTestFinished(() => log.mockRestore());
  const { sql } = server.database();
  // Beginning a step inserts into this table, so the cooling process can't reach its second step.
  // The held food fails with its 120 and needs no new step, which is why it has to end regardless.
  sql.exec("ALTER TABLE WorkflowStateInstance RENAME TO Elsewhere");
  await check(stock.id, 68);
  await check(potatoes.id, 120);
  expect([stateOf(stock.id), stateOf(potatoes.id)]).toMatchObject([{ step: 1 }, { status: "FAIL" }]);
  expect(log).toHaveBeenCalled();
  sql.exec("ALTER TABLE Elsewhere RENAME TO WorkflowStateInstance");
  // The 68 has stayed in the check. Once the table is back, the next look carries the process on
  // without another answer.
  expect(stateOf(stock.id)).toMatchObject({ step: 2 });
});

test("a process ends early when its product is sold out, and is deleted only without a temperature", async () => {
  const sold = await start("Hot holding", "Mashed potatoes");
  const mistaken = await start("Hot holding", "Clam chowder");
  await check(sold.id, 150);
  // Typed and cleared again, so no temperature stands in this process and it can be deleted.
  for (const temperature of [150, null]) await measure(temperature, now / 1000, checkOf(mistaken.id));
  const remove = (workflowInstanceId: string) =>
    tom.mutate("deleteWorkflowInstance { workflowInstanceId }", { workflowInstanceId });
  await expect(remove(sold.globalId)).rejects.toThrow(ERRORS.PROCESS_HAS_TEMPERATURE);
  const stop = (status: string) =>
    tom.mutate("stopWorkflowInstance { workflowInstance { status } }", {
      workflowInstanceId: sold.globalId,
      status,
    });
  await expect(stop("SUCCESS")).rejects.toThrow("does not end early");
  await stop("ET_SOLD_OUT");
  await expect(stop("ET_SOLD_OUT")).rejects.toThrow(ERRORS.PROCESS_HAS_ENDED);
  // Deleting twice gives the same answer, as when two tablets delete the same process one after
  // the other.
  for (const _device of ["one", "another"])
    expect(await remove(mistaken.globalId)).toEqual({ workflowInstanceId: mistaken.globalId });
  // For the sold product this is the check that would have come next. It has no answer, so it is
  // taken away.
  for (const { id } of [sold, mistaken]) expect(checkOf(id)).toMatchObject({ active: 0 });

  // Earlier tests lie at least a day back, so the filter leaves the processes of this one. The
  // deleted process is missing, and of the sold one only the check with its 150 is listed.
  const { data } = await tom.ask(
    `query ($filter: WorkflowInstancesFilter) { allWorkflowInstances(filter: $filter) {
      edges { node { status product { name } listInstances { completionTimestamp } } } } }`,
    { filter: { startedAfterTimestamp: now / 1000 } },
  );
  expect(data?.allWorkflowInstances).toEqual({
    edges: [
      {
        node: {
          status: "ET_SOLD_OUT",
          product: { name: "Mashed potatoes" },
          listInstances: [{ completionTimestamp: now / 1000 }],
        },
      },
    ],
  });
});

test("what was measured last stays on record, though the product was sold out before the check was submitted", async () => {
  const { id, globalId } = await start("Hot holding", "Mashed potatoes");
  const list = checkOf(id);
  await measure(150, now / 1000, list);
  await tom.mutate("stopWorkflowInstance { workflowInstance { status } }", {
    workflowInstanceId: globalId,
    status: "ET_SOLD_OUT",
  });
  expect(stateOf(id)).toMatchObject({ status: "ET_SOLD_OUT", lastValue: "150" });
  // The open check has an answer, so it is closed as if submitted at the moment of stopping and
  // not taken away.
  expect(checkOf(id)).toMatchObject({ id: list.id, active: 1, completionTime: now / 1000 });
});

test("a product goes only through its own processes", async () => {
  await expect(start("Hot holding", "Veal stock")).rejects.toThrow("does not go through this process");
});

test("a process whose start was never answered is not started again by the next try", async () => {
  const count = () => find("SELECT count(*) AS count FROM WorkflowInstance").count;
  const before = Number(count());
  const { id } = find("SELECT id FROM Workflow WHERE name = 'Hot holding' AND active = 1");
  const start = (clientMutationId: string, product: ProductName) =>
    tom.mutate("createWorkflowInstance { workflowInstance { id } }", {
      clientMutationId,
      productId: toGlobalId("Product", productIdOf(product)),
      workflowId: toGlobalId("Workflow", String(id)),
    });
  // A start that is refused must not use up its id: the same "a" has to work for another product
  // afterwards.
  await expect(start("a", "Lobster roll")).rejects.toThrow();
  // The process is created but its answer gets lost, once. The retry with the same id must return
  // that process, so the count rises by one. With the id "b" the same product starts a second one.
  server.faults.add({ kind: "loseAnswer", times: 1 });
  await expect(start("a", "Clam chowder")).rejects.toThrow();
  const { workflowInstance } = await start("a", "Clam chowder");
  expect(count()).toBe(before + 1);
  expect(await start("b", "Clam chowder")).not.toMatchObject({ workflowInstance });
  expect(count()).toBe(before + 2);
});

test("a process begins with its first step, also in a new version", async () => {
  const first = find("SELECT * FROM WorkflowState WHERE name = 'Cool to 70 °F'");
  const changes = new RowChanges(server.database());
  // The old first step is switched off and a copy with a new id is added as the newest row. The
  // process must still begin there, so neither id nor age may decide which step is first. Nothing
  // here undoes the change in the shared database.
  changes.update(tableOf(WorkflowState), first, { active: 0 });
  changes.insert(tableOf(WorkflowState), { ...first, id: "new version", createTime: now / 1000 });
  const { id } = await start("Two-stage cooling", "Veal stock");
  expect(checkOf(id).listId).toBe(first.listTemplateId);
});
